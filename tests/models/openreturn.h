#pragma once

#include "models/controlMainDeclaracion.h"
#include "services/clsConexionBD.h"
#include "services/clsServApp.h"
#include "tests/support/environment.h"

#include <QFile>

namespace test {

// The services over a definitions database: the installed one or another.
struct Services {
    explicit Services(const QString &definitions = PROGRAM_FOLDER "/JV200R03.MDB")
    {
        sapp.lngMaxNumObjetosCache(500); // as the program has it
        sapp.objAppBD().strOrigenDatos(definitions);
        sapp.objAppBD().booSoloLectura(true);
        EXPECT_TRUE(sapp.objAppBD().booAbrir());
        EXPECT_TRUE(sapp.Abrir("DECLARACION"));
    }
    services::clsServApp sapp;
};

// Answers what every return is asked about people: an administrator, an establishment, and that
// there are neither holdings nor holders. Without that their pages have a fault and do not close.
inline void answerLists(models::entityDeclaracion &answered)
{
    const std::pair<const char *, std::map<QString, QString>> rows[] = {
        {"REL_ADM_LST",
         {{"NIF", "45127836L"},
          {"FJ", "F"},
          {"NOMBRE", "GIL PEÑA ANA"},
          {"PROVINCIA", "ARDENIA"},
          {"COD_PRO", "53"}}},
        {"REL_EST_LST",
         {{"SIGLAS", "CL"},
          {"VIA", "MAYOR"},
          {"MUNICIPIO", "ALVERUNDA"},
          {"PROVINCIA_EST", "ARDENIA"},
          {"COD_PRO_EST", "53"},
          {"CLAVE", "PR"},
          {"COD_PRO", "000"}}},
    };
    for (const auto &[list, values] : rows) {
        const auto row = answered.objLista(list)->objAddRegistro();
        row->strValor("CLAVE_INSERCION", "1");
        for (const auto &[item, value] : values)
            row->strValor(item, value);
    }
    for (const char *page : {"REL_PAR_DEC_G", "REL_PAR_OTR_G"})
        answered.objRegistro(page)->booValor("MARCA", true);
}

// The model library as the main program starts it, and a return file that is still empty.
class OpenReturn : public support::Test {
protected:
    void SetUp() override
    {
        QFile::copy(PROGRAM_FOLDER "/_NEW/NEW.MDB", file);
        QFile::setPermissions(file, QFile::ReadOwner | QFile::WriteOwner);
        ASSERT_TRUE(control.ctrDeclaracion().controlDefRegistros().booCargar(sapp.objAppBD()));
        ASSERT_TRUE(control.ctrDeclaracion().booCagarCalculos());
        ASSERT_TRUE(control.controlDeducciones().booInicializar());
        open();
    }

    // Opens the file anew, as after a new start.
    bool open()
    {
        auto connection = std::make_shared<services::clsConexionBD>();
        connection->strOrigenDatos(file);
        control.Decla(nullptr);
        control.objWBD(nullptr);
        control.objWBD(connection);
        return connection->booAbrir() && control.Load();
    }

    services::clsRegistro &record(const QString &name)
    {
        return *control.Decla()->objRegistro(name);
    }

    const QString file = machine.path("return.mdb");
    Services services;
    services::clsServApp &sapp = services.sapp;
    models::controlMainDeclaracion control{sapp};
};

} // namespace test
