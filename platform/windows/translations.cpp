#include "platform/windows/translations.h"

#include "platform/core/error.h"

#include <QHash>

namespace windows {

namespace {

struct Words {
    const char *spanish;
    const char *basque;
};

const QHash<QByteArray, Words> &words()
{
    static const QHash<QByteArray, Words> words{
        {"&Undo", {"&Deshacer", "&Desegin"}},
        {"&Redo", {"&Rehacer", "&Berregin"}},
        {"Cu&t", {"Cor&tar", "E&baki"}},
        {"&Copy", {"&Copiar", "&Kopiatu"}},
        {"&Paste", {"&Pegar", "&Itsatsi"}},
        {"Delete", {"Borrar", "Ezabatu"}},
        {"&Delete", {"&Borrar", "&Ezabatu"}},
        {"Select All", {"Seleccionar todo", "Hautatu dena"}},
        {"Copy &Link Location", {"Copiar la dirección del en&lace", "Kopiatu &estekaren helbidea"}},

        {"OK", {"Aceptar", "Onartu"}},
        {"Cancel", {"Cancelar", "Utzi"}},
        {"&Cancel", {"&Cancelar", "&Utzi"}},
        {"Close", {"Cerrar", "Itxi"}},
        {"&Yes", {"&Sí", "&Bai"}},
        {"&No", {"&No", "&Ez"}},
        {"Open", {"Abrir", "Ireki"}},
        {"&Open", {"&Abrir", "&Ireki"}},
        {"Save", {"Guardar", "Gorde"}},
        {"&Save", {"&Guardar", "&Gorde"}},
        {"Save As", {"Guardar como", "Gorde honela"}},
        {"&Choose", {"&Elegir", "&Aukeratu"}},
        {"Find Directory", {"Elegir carpeta", "Aukeratu karpeta"}},
        {"Directories", {"Carpetas", "Karpetak"}},
        {"Directory:", {"Carpeta:", "Karpeta:"}},
        {"Look in:", {"Buscar en:", "Bilatu hemen:"}},
        {"&Look in:", {"&Buscar en:", "&Bilatu hemen:"}},
        {"File &name:", {"&Nombre del fichero:", "Fitxategiaren &izena:"}},
        {"Files of type:", {"Tipo de ficheros:", "Fitxategi mota:"}},
        {"Files of &type:", {"&Tipo de ficheros:", "Fitxategi &mota:"}},
        {"All Files (*)", {"Todos los ficheros (*)", "Fitxategi guztiak (*)"}},
        {"Computer", {"Equipo", "Ordenagailua"}},
        {"My Computer", {"Mi equipo", "Nire ordenagailua"}},
        {"Drive", {"Unidad", "Unitatea"}},
        {"Folder", {"Carpeta", "Karpeta"}},
        {"File Folder", {"Carpeta", "Karpeta"}},
        {"File", {"Fichero", "Fitxategia"}},
        {"%1 File", {"Fichero %1", "%1 fitxategia"}},
        {"Name", {"Nombre", "Izena"}},
        {"Size", {"Tamaño", "Tamaina"}},
        {"Type", {"Tipo", "Mota"}},
        {"Kind", {"Tipo", "Mota"}},
        {"Date Modified", {"Fecha de modificación", "Aldaketa-data"}},
        {"Back", {"Atrás", "Atzera"}},
        {"Go back", {"Atrás", "Atzera"}},
        {"Forward", {"Adelante", "Aurrera"}},
        {"Go forward", {"Adelante", "Aurrera"}},
        {"Parent Directory", {"Carpeta superior", "Goragoko karpeta"}},
        {"Go to the parent directory", {"Carpeta superior", "Goragoko karpeta"}},
        {"Create New Folder", {"Crear carpeta", "Sortu karpeta"}},
        {"Create a New Folder", {"Crear carpeta", "Sortu karpeta"}},
        {"List View", {"Lista", "Zerrenda"}},
        {"Change to list view mode", {"Ver como lista", "Ikusi zerrenda gisa"}},
        {"Detail View", {"Detalles", "Xehetasunak"}},
        {"Change to detail view mode", {"Ver con detalles", "Ikusi xehetasunekin"}},
        {"&Rename", {"Cambiar &nombre", "Aldatu &izena"}},
        {"Show &hidden files", {"Mostrar ficheros &ocultos", "Erakutsi &ezkutuko fitxategiak"}},
        {"&New Folder", {"&Nueva carpeta", "Karpeta &berria"}},
        {"Sidebar", {"Lugares", "Lekuak"}},
        {"Remove", {"Quitar", "Kendu"}},
        {"%1 already exists.\nDo you want to replace it?",
         {"%1 ya existe.\n¿Desea reemplazarlo?", "%1 badago lehendik ere.\nOrdeztu nahi duzu?"}},
        {"%1\nFile not found.\nPlease verify the correct file name was given.",
         {"%1\nNo se encuentra el fichero.\nCompruebe el nombre.",
          "%1\nEz da fitxategia aurkitu.\nEgiaztatu izena."}},
        {"%1\nDirectory not found.\nPlease verify the correct directory name was given.",
         {"%1\nNo se encuentra la carpeta.\nCompruebe el nombre.",
          "%1\nEz da karpeta aurkitu.\nEgiaztatu izena."}},
        {"Are you sure you want to delete '%1'?",
         {"¿Seguro que desea borrar «%1»?", "Ziur «%1» ezabatu nahi duzula?"}},
        {"Could not delete directory.",
         {"No se pudo borrar la carpeta.", "Ezin izan da karpeta ezabatu."}},
    };
    return words;
}

} // namespace

QString Translations::translate(const char *, const char *text, const char *, int) const
{
    const auto found = words().find(text);
    return found == words().end() ? QString()
                                  : core::inLanguage(QString::fromUtf8(found->spanish),
                                                     QString::fromUtf8(found->basque));
}

} // namespace windows
