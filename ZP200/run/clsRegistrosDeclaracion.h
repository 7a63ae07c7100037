#pragma once

#include <QStringList>

#include <array>

namespace files {
class clsProcesadorFicheros;
}

namespace ZP200 {

class clsDeclaracionSociedades;

// The records of one return as the data file has them, by type ("A04" is 4) and in their order.
class clsRegistrosDeclaracion {
public:
    static constexpr int TIPOS = 11;

    // A record that has no format is refused: an error of the return.
    bool booAlmacenarRegistro(clsDeclaracionSociedades &p_Dec,
                              const files::clsProcesadorFicheros &p_Formatos,
                              const QString &p_strRegistro);

    const QStringList &Registros(int p_intTipo) const;
    int lngNumRegistros(int p_intTipo) const
    {
        return static_cast<int>(Registros(p_intTipo).size());
    }
    int lngTotalRegistros() const;

    // The kind of company, as the cover marks it.
    bool booMarcaBanco() const { return booMarca("A03MR0028X"); }
    bool booMarcaAseguradora() const { return booMarca("A03MR0029X"); }
    bool booMarcaPatrimonial() const { return booMarca("A03MR0041X"); }

private:
    bool booMarca(const QString &registro) const;

    std::array<QStringList, TIPOS> registros_;
};

} // namespace ZP200
