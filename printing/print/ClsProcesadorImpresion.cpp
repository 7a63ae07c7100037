#include "printing/print/ClsProcesadorImpresion.h"

#include "platform/core/notices.h"
#include "platform/core/steps.h"
#include "platform/core/text.h"

namespace print {
namespace {

const QString imprimirDocumento = "Imprimir Documento";

// The name of the documents that begin while one operation runs.
class Titulo {
public:
    Titulo(QString &titulo, const QString &nuevo)
        : titulo_(titulo), anterior_(std::exchange(titulo, nuevo))
    {
    }
    ~Titulo() { titulo_ = anterior_; }
    Titulo(const Titulo &) = delete;
    Titulo &operator=(const Titulo &) = delete;

private:
    QString &titulo_;
    QString anterior_;
};

} // namespace

void ClsProcesadorImpresion::strImpresora(const QString &nombre)
{
    strImpresora_ = core::trimmed(nombre);
}

void ClsProcesadorImpresion::TipoLetra(const QString &nombre)
{
    const QString letra = core::trimmed(nombre);
    documento_.strTipoLetra = letra.isEmpty() ? "COURIER" : letra;
}

void ClsProcesadorImpresion::TamañoLetra(const QString &puntos)
{
    core::Steps::silent().run(
        [&] { documento_.dblTamañoLetra = puntos.isEmpty() ? 0 : core::Value(puntos).toDouble(); });
}

void ClsProcesadorImpresion::strRutaArchivo(const QString &carpeta)
{
    strRutaArchivo_ = core::trimmed(carpeta);
}

bool ClsProcesadorImpresion::booCargar(const QString &fichero)
{
    paginas_.clear();
    core::Steps steps("Carga del procesador de impresión");
    return steps.run([&] {
        for (const DefinitionLine &linea : readDefinition(fichero, strSeparadorFicheroCarga())) {
            if (linea.kind == DefinitionLine::Page) {
                clsPagina pagina(linea);
                const QString codigo = pagina.strCodigo();
                paginas_.add(std::move(pagina), codigo);
                continue;
            }
            clsPagina &pagina = paginas_[paginas_.count()];
            clsCampoImpresion campo = clsCampoImpresion::deLinea(linea);
            if (campo.strPagina() != pagina.strCodigo()) {
                core::notices().plain(
                    QString("El código del campo '%1' no coincide con el de la página")
                        .arg(campo.strDescripcion()));
                return steps.fail();
            }
            pagina.AgregarCampo(std::move(campo));
        }
    }) && steps.ok();
}

int ClsProcesadorImpresion::lngNumCampos(const QString &codigo) const
{
    const clsPagina *pagina = paginas_.find(codigo);
    return pagina ? pagina->lngNumCampos() : 0;
}

QString ClsProcesadorImpresion::strCodigoPagina(int pagina) const
{
    return core::Steps::silent().value([&] { return paginas_[pagina].strCodigo(); });
}

QString ClsProcesadorImpresion::strPaginaGrid(int pagina) const
{
    return core::Steps("Grid Página").value([&] { return paginas_[pagina].strPropiedadesGrid(); });
}

QString ClsProcesadorImpresion::strCamposGrid(const QString &pagina, int campo) const
{
    return core::Steps("Grid Campos").value([&] {
        return paginas_[pagina].strPropiedadesCampos(campo);
    });
}

bool ClsProcesadorImpresion::booInicializarImpresora()
{
    const QStringList nombres = windows::printers().names();
    if (nombres.isEmpty())
        return false;
    for (const QString &nombre : nombres)
        if (!strImpresora_.isEmpty() && core::sameText(core::trimmed(nombre), strImpresora_)) {
            documento_.strImpresora = nombre;
            break;
        }
    EstablecerOrientacion();
    return true;
}

void ClsProcesadorImpresion::EstablecerOrientacion()
{
    documento_.apaisado(lngOrientacion() == 2);
}

const clsPagina *ClsProcesadorImpresion::buscar(const QString &codigo,
                                                const QString &operacion) const
{
    const clsPagina *pagina = nullptr;
    core::Steps steps(operacion);
    if (!steps.run([&] { pagina = &paginas_[codigo]; }))
        core::notices().inform(
            {}, QString("No se encuentra la página cuyo código es '%1'").arg(codigo));
    return pagina;
}

bool ClsProcesadorImpresion::MAC_ImprimirPagina(const files::Values &datos, const QString &pagina,
                                                bool imprimirSiempre, bool nuevaHoja)
{
    const clsPagina *hoja = buscar(pagina, imprimirDocumento);
    if (!hoja)
        return false;
    if (!imprimirSiempre && !hoja->booImprimible(datos))
        return true;
    bool ok = !nuevaHoja || hoja->ImprimirPreImpreso(documento_, strRutaArchivo_);
    ok = hoja->ImprimirCampos(documento_, datos) && ok;
    documento_.nuevaPagina();
    return ok;
}

bool ClsProcesadorImpresion::ImprimirPagina(const files::Values &datos, const QString &pagina,
                                            const QString &titulo, bool imprimirSiempre,
                                            bool nuevaHoja)
{
    const Titulo scope(documento_.strTitulo, titulo);
    return MAC_ImprimirPagina(datos, pagina, imprimirSiempre, nuevaHoja);
}

bool ClsProcesadorImpresion::MAC_ImprimirListado(const files::Values &datos, files::Values &lista,
                                                 const QString &pagina, int maximo,
                                                 const QString &titulo)
{
    const Titulo scope(documento_.strTitulo, titulo);
    const clsPagina *hoja = buscar(pagina, imprimirDocumento);
    if (!hoja || maximo < 1)
        return false;
    if (lista.isEmpty() || !hoja->booImprimible(datos))
        return true;
    bool ok = true;
    while (!lista.isEmpty()) {
        ok = hoja->ImprimirPreImpreso(documento_, strRutaArchivo_) && ok;
        ok = hoja->ImprimirFilas(documento_, datos, lista, maximo) && ok;
        documento_.nuevaPagina();
    }
    return ok;
}

bool ClsProcesadorImpresion::COL_ImprimirAnexo(std::vector<CeldaAnexo> &celdas,
                                               const QString &pagina, const QString &titulo)
{
    const Titulo scope(documento_.strTitulo, titulo);
    const clsPagina *hoja = buscar(pagina, imprimirDocumento);
    if (!hoja)
        return false;
    bool ok = hoja->ImprimirPreImpreso(documento_, strRutaArchivo_);
    for (CeldaAnexo &celda : celdas) {
        if (anexos_ == Anexos::SiempreTexto)
            celda.strTipo = "T";
        ok = clsCampoImpresion::deAnexo(celda).ImprimirAnexo(documento_, celda.strValor) && ok;
    }
    celdas.clear();
    documento_.nuevaPagina();
    return ok;
}

bool ClsProcesadorImpresion::ImprimirDePrueba(const QString &pagina)
{
    const clsPagina *hoja = buscar(pagina, "Impresión de prueba");
    if (!hoja || !booInicializarImpresora())
        return false;
    bool ok = hoja->ImprimirPreImpreso(documento_, strRutaArchivo_);
    ok = hoja->ImprimirPrueba(documento_) && ok;
    return documento_.finalizar() && ok;
}

} // namespace print
