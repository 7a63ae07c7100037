#pragma once

#include "general/clsValidacion.h"

namespace general {

// Checks a tax identification number of nine characters: the NIF of a person (eight digits, or a
// kind letter and seven digits, then the control letter) or the CIF of an entity (a kind letter,
// seven digits, then the control digit or letter).
//
// The kind of number can be asked as soon as the shape is right, and so can the control characters
// that it should carry.
//
// intError: 1 too long, 2 too short, 3 an entity's number begins with a digit, 4 unknown kind
// letter, 5 a letter where a digit belongs. A wrong control character has no number of its own.
class clsValNIF : public clsValidacion {
public:
    using clsValidacion::strValor;
    // As a person's number or else as an entity's. W begins the provisional numbers of both: an
    // entity's is only found by strValorCIF.
    void strValor(const QString &text) { assign(text, Group::Any); }
    void strValorNIF(const QString &text) { assign(text, Group::Person); }
    void strValorCIF(const QString &text) { assign(text, Group::Entity); }

    // Whether numbers typed without their leading zeros get them; from the next text on.
    bool booAutoFormato() const { return autoFormat_; }
    void booAutoFormato(bool autoFormat) { autoFormat_ = autoFormat; }
    // The number is not to be tested: any text is right. A change analyses the text again.
    bool booDesconocido() const { return unknown_; }
    void booDesconocido(bool unknown);

    const QString &strLetra_Control() const { return found_.controlLetter; }
    const QString &strDigito_Control() const { return found_.controlDigit; } // entities only

    bool booPF() const { return found_.group == Group::Person; }
    bool booPFNormal() const { return isPerson(u'0'); }
    bool booPFMenorDeEdad() const { return isPerson(u'K'); }
    bool booPFResidenteEnExtranjero() const { return isPerson(u'L'); }
    bool booPFExtranjeroConNie() const { return isPerson(u'X'); }
    bool booPFExtranjeroConNieNoResidente() const { return isPerson(u'M'); }
    bool booPFExtranjeroSinNie() const { return isPerson(u'T'); }
    bool booPFProvisionalKva() const { return isPerson(u'W'); }

    bool booPJ() const { return found_.group == Group::Entity; }
    bool booPJSociedadAnonima() const { return isEntity(u'A'); }
    bool booPJSociedadLimitada() const { return isEntity(u'B'); }
    bool booPJSociedadColectiva() const { return isEntity(u'C'); }
    bool booPJSociedadComanditaria() const { return isEntity(u'D'); }
    bool booPJComunidadDeBienes() const { return isEntity(u'E'); }
    bool booPJSociedadCooperativa() const { return isEntity(u'F'); }
    bool booPJAsociacion() const { return isEntity(u'G'); }
    bool booPJComunidadDePropietarios() const { return isEntity(u'H'); }
    bool booPJEntidadNoResidente() const { return isEntity(u'N'); }
    bool booPJCorporacionLocal() const { return isEntity(u'P'); }
    bool booPJOrganismoAutonomo() const { return isEntity(u'Q'); }
    bool booPJOrganoDeLaAdministracion() const { return isEntity(u'S'); }
    bool booPJOrganismoEstatalLocal() const
    {
        return booPJCorporacionLocal() || booPJOrganismoAutonomo() ||
               booPJOrganoDeLaAdministracion();
    }
    bool booPJProvisionalKva() const { return isEntity(u'W'); }

private:
    enum class Group { Any, Person, Entity };
    struct Found {
        Group group = Group::Any;
        QChar kind; // the first character, "0" for any digit
        QString controlLetter;
        QString controlDigit;
    };

    void assign(const QString &text, Group group);
    bool analyseAsPerson();
    bool analyseAsEntity();
    bool controlCorrect() const;
    bool isPerson(QChar kind) const { return booPF() && found_.kind == kind; }
    bool isEntity(QChar kind) const { return booPJ() && found_.kind == kind; }

    bool autoFormat_ = false;
    bool unknown_ = false;
    Found found_;
};

} // namespace general
