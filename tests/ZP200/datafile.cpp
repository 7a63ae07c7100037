/*
 * Builds data files in memory, one text line for each record, and writes them out for the tests. A
 * record starts from the defaults in the installed format table and then gets its named fields.
 * The changing methods work on the same list of lines and return the object, so chained calls take
 * effect in the order they are written. Two ready returns share a company header and differ in
 * form, bank account and amounts; tests take one of them and alter it.
 */
#include "tests/ZP200/datafile.h"

#include "platform/core/textfile.h"

DataFile::DataFile() = default;

const files::clsProcesadorFicheros &DataFile::formats()
{
    // The table is read at the first use and then shared by all objects until the program ends.
    static const auto loaded = [] {
        auto result = std::make_unique<files::clsProcesadorFicheros>();
        result->booFormatos_Cargar(PROGRAM_FOLDER "/MODIMP/_TAB/F_ENT_200.TXT");
        return result;
    }();
    return *loaded;
}

void DataFile::put(QString &record, const QString &type, const QString &field)
{
    // Fields of A03 records go by their bare names. Elsewhere the name carries the number of the
    // record type without its leading zero: NIF in A042A1 becomes F4E_NIF, and in A111 it becomes
    // F11E_NIF.
    const bool box = type.startsWith("A03");
    const QString prefix = box ? QString() : QString("F%1E_").arg(type.mid(1, 2).toInt());
    // The text is split at the first '=' only, so a value may itself contain one, and "CPD_DC="
    // sets an empty value.
    formats().booFTO_AsignarValor(record, field.section(u'=', 1),
                                  prefix + field.section(u'=', 0, 0), {}, 0, type);
}

DataFile &DataFile::add(const QString &type, const QStringList &fields)
{
    QString record = formats().strGenerarRegistroValDefecto(type);
    // Fields are set in the order given, so a later one replaces an earlier one of the same name.
    for (const QString &field : fields)
        put(record, type, field);
    lines_ += record;
    return *this;
}

DataFile &DataFile::line(const QString &record)
{
    lines_ += record;
    return *this;
}

DataFile &DataFile::change(const QString &type, const QString &field)
{
    // Stops at the first match, so later records of the type keep their values. Without a match
    // nothing changes.
    for (QString &line : lines_)
        if (line.startsWith(type)) {
            put(line, type, field);
            break;
        }
    return *this;
}

DataFile &DataFile::amount(int box, qint64 cents)
{
    // Sign and size are separate fields: -60000 becomes SIGNO=- and VALOR=60000. This adds a
    // record and replaces none, so a box that already has an amount must be removed first.
    return add("A03IM", {QString("PARTIDA=%1").arg(box), cents < 0 ? "SIGNO=-" : "SIGNO=+",
                         QString("VALOR=%1").arg(qAbs(cents))});
}

DataFile &DataFile::remove(const QString &beginning)
{
    // The beginning may reach into the box number, which has four digits behind the type:
    // "A03IM0305" takes out box 305 alone, "A03IM" would take out the amounts of all boxes.
    lines_.removeIf([&](const QString &line) { return line.startsWith(beginning); });
    return *this;
}

QString DataFile::write(const QString &path) const
{
    core::writeLines(path, lines_);
    return path;
}

static DataFile company(const QString &form, const QStringList &more = {})
{
    // Ends with the A03 records, so that callers can add their amounts behind them and the
    // administrator last, which keeps the record types in ascending order.
    DataFile file;
    file.add("A01", QStringList{"MODELO=" + form,
                                "EJERCICIO=2003",
                                "REFERENCIA=Ref-2003",
                                "FECHA_INICIO=01012003",
                                "FECHA_FIN=31122003",
                                "DEC_CIF=B24681355",
                                "RAZON_SOCIAL=Peña y Goñi, S.L.",
                                "SIGLAS=CL",
                                "VIA_PUBLICA=Mayor",
                                "NUMERO=12",
                                "PISO=3",
                                "MANO=B",
                                "TELEFONO=943123456",
                                "NOM_MUN=KORBEL",
                                "COD_MUN=069",
                                "NOM_PROV=ARDENIA",
                                "COD_POSTAL=20001",
                                "PER_NIF=45127836L",
                                "PER_NOM=Ane Goñi",
                                "PER_TELEFONO=943123457",
                                "ACT_DES_PRI=Artes gráficas",
                                "ORIGEN=1",
                                "IDIOMA=C",
                                "MONEDA=E",
                                "FIR_LOCALIDAD=KORBEL",
                                "FIR_DIA=1",
                                "FIR_MES=julio",
                                "FIR_ANO=2004"} +
                        more);
    file.add("A02", {"NIF=45127836L", "NOMBRE=Ane Goñi", "FECHA=05032001", "NOTARIA=Korbel"});
    file.add("A03EP", {"PARTIDA=14", "EPIGRAFE=1842"});
    file.add("A03MR", {"PARTIDA=22", "MARCA=X"});
    file.add("A03TX", {"PARTIDA=5901", "DESC_PARTIDA=053"});
    return file;
}

static void administrator(DataFile &file)
{
    // A return without this record is refused with code 204.
    file.add("A042A1",
             {"NIF=45127836L", "FJ=F", "NOMBRE_RS=Ane Goñi", "NOM_PROV=ARDENIA", "COD_PROV=53"});
}

DataFile ordinaryReturn()
{
    DataFile file = company("200");
    // Whole euros, turned into cents below. The boxes agree in pairs, 272 with 251, 306 with 337
    // and 305 with 394; breaking a pair gives the codes 200, 201 and 202.
    for (const auto &[box, euros] : {std::pair(272, 270000),
                                     {251, 270000},
                                     {306, 500000},
                                     {337, 500000},
                                     {305, 70000},
                                     {394, 70000},
                                     {471, 1000},
                                     {480, 24000}})
        file.amount(box, euros * 100);
    administrator(file);
    return file;
}

DataFile simplifiedReturn()
{
    DataFile file = company(
        "201", {"CPD_ENTIDAD=1234", "CPD_SUCURSAL=5678", "CPD_DC=01", "CPD_CUENTA=0123456789"});
    // The same pairs must agree here. The negative 480 is the refund, which is why this return
    // also names a bank account.
    for (const auto &[box, euros] : {std::pair(272, 10000),
                                     {251, 10000},
                                     {306, 60000},
                                     {337, 60000},
                                     {305, 7000},
                                     {394, 7000},
                                     {471, 3600},
                                     {480, -600}})
        file.amount(box, euros * 100);
    administrator(file);
    return file;
}
