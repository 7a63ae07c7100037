#pragma once

namespace models {
class entityDeclaracion;
}

namespace windows {
class Form;
}

namespace returnwindow {

// Puts the key figures of the return into their fields of the window. Each form takes them from
// records of its own.
void mostrarResumen(models::entityDeclaracion &declaracion, const windows::Form &formulario);

} // namespace returnwindow
