#pragma once

#include <QString>
#include <QStringList>

namespace helpers {

// The bar code of a return: compresses a data file and writes it as one or several PDF417 symbols,
// each a bitmap in a temporary file. The object deletes these files with itself or when it gets
// another data file, unless told to keep them.
class clsPDF {
public:
    clsPDF() = default;
    ~clsPDF();
    clsPDF(const clsPDF &) = delete;
    clsPDF &operator=(const clsPDF &) = delete;

    QString strNF_Origen() const { return strNF_Origen_; }
    void strNF_Origen(const QString &path);

    // The shape of a symbol: its rows. The columns follow from them.
    int intFormato() const { return intFormato_; }
    void intFormato(int rows) { intFormato_ = rows; }
    int intNum_Maximo_Bloques() const { return intNum_Maximo_Bloques_; }
    void intNum_Maximo_Bloques(int most) { intNum_Maximo_Bloques_ = most; }
    bool booBorrarBMPsCreados() const { return booBorrarBMPsCreados_; }
    void booBorrarBMPsCreados(bool borrar) { booBorrarBMPsCreados_ = borrar; }
    // Kept for the caller; a generation sets it to 0.
    int intContador() const { return intContador_; }
    void intContador(int contador) { intContador_ = contador; }

    bool booGenerar();
    void Borrar();

    int intNum_Bloques() const { return static_cast<int>(colBloques_.size()); }
    // The bitmap of a block, from 1; empty for one that does not exist.
    QString strNF_Bloque(int p_intInd) const { return colBloques_.value(p_intInd - 1); }

    // Why the last failed run failed: 20 the shape is not possible, 30 the data need more blocks
    // than allowed, 200 anything unexpected. A later success leaves it.
    int intError() const { return intError_; }
    bool booIniciado() const { return booIniciado_; }
    bool booGenerado() const { return booGenerado_; }

private:
    bool codificar(const QByteArray &data);

    QString strNF_Origen_;
    QStringList colBloques_;
    int intFormato_ = 58;
    int intNum_Maximo_Bloques_ = 1;
    int intContador_ = 0;
    int intError_ = 0;
    bool booBorrarBMPsCreados_ = true;
    bool booIniciado_ = false;
    bool booGenerado_ = false;
};

} // namespace helpers
