#pragma once

#include "models/frame/model.h"

// Who runs the company, where it works, what it holds and who holds it.
namespace models {

// A row that names a person or an entity. What is asked is the same for all lists; what differs
// stands here.
struct Persona {
    QString registro; // the record of the row, named like its list

    // Its items. Without a kind of person only entities are named, and only their number is right.
    QString nif = "NIF";
    QString persona = "FJ";
    QString nombre = "NOMBRE";
    QString codigoLugar = "COD_PRO";
    QString noResidente = "MARCA"; // yes or no, or "X" and "R"

    // The codes of the faults.
    int otraPersona = 11; // the number is one, but of the wrong kind
    int nifIncorrecto = 11;
    int sinPersona = 3;
    int nombreFisica = 4;
    int nombreJuridica = 8;
    int provincia = 5;
    int pais = 6;
    int repetida = 9;
    int declarante = 10; // the company itself; 0: it may be named
    int porcentaje = 0;  // of PARTICIPACION, above 100
    int nominal = 0;
};

// What follows from what was typed: the code of the place, the kind of person and the mark of a
// resident. Then the checks, and last the rest of the list.
class clsPersona : public PageModel {
public:
    explicit clsPersona(const Persona &persona);

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;

private:
    Persona persona_;
};

// The windows of such rows.
extern const std::map<QString, Persona> PERSONAS;

// One establishment. The landlord and the rent belong to its key.
class clsDAT_EST_G : public PageModel {
public:
    clsDAT_EST_G();

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// The partners of a transparent entity, each with its share of the tax base.
class ClsSOCIOS : public PageModel {
protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;
};

// An entity whose operations count with those of the company. Its rows all have the same key, the
// name of their list.
class clsVolumenFila : public PageModel {
public:
    // With the kind of number that is asked for; empty for any.
    clsVolumenFila(const QString &registro, const QString &clave, const QString &tipo);

protected:
    void calcular(PageContext &c) const override;
    void validar(PageContext &c) const override;
    void referencias(References &names) const override;

private:
    QString clave_;
};

// The pages of the lists.
extern const Pages PEOPLE;

} // namespace models
