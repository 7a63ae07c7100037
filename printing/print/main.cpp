#include "platform/windows/application.h"
#include "printing/print/ClsProcesadorImpresion.h"

#include <QFileInfo>

// form-sample 20004 page.pdf                          writes a page with its test values
// form-sample 12 page.pdf REGMER/_TAB/DEF_IMP.TXT     one of other forms than those of the return
int main(int argc, char **argv)
{
    if (argc != 3 && argc != 4)
        return 2;
    const windows::Application application(argc, argv, "form-sample");
    windows::PdfPrinters printers(QString::fromLocal8Bit(argv[2]));
    const windows::PrintersScope scope(printers);
    print::ClsProcesadorImpresion impresion;
    const QString definicion =
        QString(SUITE_FOLDER "/") + (argc == 4 ? argv[3] : "MODIMP/_PRN/DEF_IMP_200.TXT");
    impresion.strRutaArchivo(QFileInfo(definicion).path() + "/../_WMF");
    if (!impresion.booCargar(definicion))
        return 1;
    const QString codigo = QString::fromLocal8Bit(argv[1]);
    for (int pagina = 1; pagina <= impresion.lngNumPaginas(); ++pagina)
        if (impresion.strCodigoPagina(pagina) == codigo &&
            impresion.strPaginaGrid(pagina).endsWith("APAISADA"))
            impresion.lngOrientacion(2);
    return impresion.ImprimirDePrueba(codigo) ? 0 : 1;
}
