#include "ZP200/dll/print/ClsProcesadorImpresion.h"
#include "platform/windows/application.h"

// form-sample 20004 page.pdf     writes a page of the forms with its test values
int main(int argc, char **argv)
{
    if (argc != 3)
        return 2;
    const windows::Application application(argc, argv, "form-sample");
    windows::PdfPrinters printers(QString::fromLocal8Bit(argv[2]));
    const windows::PrintersScope scope(printers);
    print::ClsProcesadorImpresion impresion;
    impresion.strRutaArchivo(FORMS_FOLDER "/_WMF");
    if (!impresion.booCargar(FORMS_FOLDER "/_PRN/DEF_IMP_200.TXT"))
        return 1;
    const QString codigo = QString::fromLocal8Bit(argv[1]);
    for (int pagina = 1; pagina <= impresion.lngNumPaginas(); ++pagina)
        if (impresion.strCodigoPagina(pagina) == codigo &&
            impresion.strPaginaGrid(pagina).endsWith("APAISADA"))
            impresion.lngOrientacion(2);
    return impresion.ImprimirDePrueba(codigo) ? 0 : 1;
}
