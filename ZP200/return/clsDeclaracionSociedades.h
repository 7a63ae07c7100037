#pragma once

#include "ZP200/return/clsListados.h"
#include "ZP200/return/clsTFI.h"
#include "platform/core/property.h"

#include <map>
#include <span>
#include <vector>

namespace ZP200 {

// One return while it is checked, printed and filed: the values of its objects, its boxes, its
// lists and what is known about it. Boxes are named by their counters.
class clsDeclaracionSociedades {
public:
    explicit clsDeclaracionSociedades(const objects::clsgestorObjetos &gestor);

    core::Property<QString> strModelo; // "200" or "201"
    core::Property<QString> strEjercicio;
    core::Property<QString> strIdioma; // "C" or "E"
    core::Property<bool> booSolicitudAplazamiento{false};
    core::Property<bool> booReconocimientoDeuda{false};
    core::Property<QString> strEfectivoCuenta; // how the tax is paid
    core::Property<QString> strRdoPdf;         // the result, as its box has it
    core::Property<int> intNumRepresentante{0};
    core::Property<QString> strReferenciaErrores;
    core::Property<QString> strReferenciaLibre;
    const QString &strReferenciaKVA() const { return strReferenciaKVA_; }

    // Pages that are printed only for returns with such data.
    core::Property<bool> booImp200Pag5{false};
    core::Property<bool> booImp200Pag23{false};
    core::Property<bool> booImp200Pag25{false};
    core::Property<bool> booImp201Pag12{false};
    core::Property<bool> booImprimirAnexo1{false};
    core::Property<bool> booImprimirAnexo2{false};
    core::Property<bool> booImprimirAnexo3{false};
    core::Property<bool> booImprimirAnexo4{false};

    // "1" or "2": any other value is "2".
    const QString &strProcedencia() const { return strProcedencia_; }
    void strProcedencia(const QString &valor);

    // The kind of company. Only form 200 knows the first three.
    bool booBanco() const { return booBanco_ && strModelo() == u"200"; }
    bool booAseguradora() const { return booAseguradora_ && strModelo() == u"200"; }
    bool booPatrimonial() const { return booPatrimonial_ && strModelo() == u"200"; }
    void booBanco(bool valor) { booBanco_ = valor; }
    void booAseguradora(bool valor) { booAseguradora_ = valor; }
    void booPatrimonial(bool valor) { booPatrimonial_ = valor; }
    bool booOrdinariaNormal() const
    {
        return strModelo() == u"200" && !booBanco() && !booAseguradora();
    }
    bool booSimplificada() const { return strModelo() == u"201"; }
    // "N", "B" or "A", and behind the form: "200B".
    QChar strTipo() const { return booBanco() ? u'B' : booAseguradora() ? u'A' : u'N'; }
    QString strFormulario() const { return strModelo() + strTipo(); }

    // The boxes with the headings of its activities. The simplified return has two.
    std::span<const int> epigrafes() const
    {
        static constexpr int contadores[] = {14, 15, 2004, 2005};
        return std::span(contadores).first(booSimplificada() ? 2 : 4);
    }

    // All objects with the default values of their properties. The other members for objects need
    // them.
    bool booNuevo();
    // The value of a property as its type has it; a failure is told and leaves the value.
    template<class Tipo>
    bool RecuperarValor(const QString &objeto, const QString &propiedad, Tipo &valor) const
    {
        return gestor_.RecuperarValor(objeto, propiedad, valor, instancia(objeto));
    }
    QString strValor(const QString &objeto, const QString &propiedad) const;
    core::Currency curValor(const QString &objeto, const QString &propiedad) const;
    bool AsignarValor(const QString &objeto, const QString &propiedad, const core::Value &valor);
    bool booErrorDatoObligatorio(const QString &objeto, const QString &propiedad) const;

    // The bank account of the header, in its four parts.
    static constexpr const char *CUENTA[] = {"BANCO", "SUCURSAL", "DIG_CONT", "NUM_CTA"};
    bool booHayDatosBancarios() const;
    bool booQuitarCuenta();

    // The boxes. An absent one is empty, and 0.
    QString strPartida(int contador) const;
    core::Currency curPartida(int contador) const;
    void strPartida(int contador, const QString &valor);
    bool booMarcada(int contador) const; // "X"
    const std::map<int, QString> &colColeccionPartidas() const { return partidas_; }

    // The lists, and the records that gave their rows, in their order.
    struct Fila {
        QString strTipo; // of the record: "A102"
        QString strObjeto;
        int intFila;
    };
    clsListados colListados;
    std::vector<Fila> colFilas;
    bool booExisteApartado(const QString &tipo) const; // a record of this kind
    std::vector<clsTFI> colTFI;

    // What is wrong with the return: codes of messages, some with a text behind them. Warnings
    // ("AVI") do not stop it.
    struct Error {
        QString strCodigo;
        QString strTexto;
        QString strSeparador; // between the message and the text
        QString strTipo;
    };
    std::vector<Error> colErrores;
    void ColeccionarError(const QString &codigo, const QString &texto = {},
                          const QString &separador = {}, const QString &tipo = "GRV")
    {
        colErrores.push_back({codigo, texto, separador, tipo});
    }

    // Texts by counter ("K_612"): of all objects as they are printed, or as files hold them, of the
    // header, the bar code and perhaps one more.
    bool booObtenerMAC_IMP(files::Values &mac) const;
    bool booObtenerMAC_FIC(files::Values &mac, const QString &objeto = {}) const;

    // What the bar code holds, a record a line.
    void booAlmacenarPDF(const QString &registro) { colRegistrosPDF_ += registro; }
    const QStringList &colRegistrosPDF() const { return colRegistrosPDF_; }

private:
    const objects::Instancia &instancia(const QString &objeto) const;

    const objects::clsgestorObjetos &gestor_;
    core::Collection<objects::Instancia> objetos_;
    std::map<int, QString> partidas_;
    QStringList colRegistrosPDF_;
    QString strProcedencia_ = "1";
    QString strReferenciaKVA_;
    bool booBanco_ = false;
    bool booAseguradora_ = false;
    bool booPatrimonial_ = false;
};

} // namespace ZP200
