# The package for the machines of users: the installed tree in /opt/jv200, and the libraries that it
# needs there. What they wrote into INSTALACION.INI stays when a newer one is installed.

# Who tries the suite in the build folder leaves locks there and, if it is shared, returns and letters.
install(DIRECTORY ${SUITE_TREE}/ DESTINATION /opt/jv200 USE_SOURCE_PERMISSIONS
    REGEX "/suite/([.]|DATOS|_Usuarios|INTERNET|R_MERCAN|INSTALANDO|JV200W03|QK03RED|QKVX03)[^/]*$" EXCLUDE
    REGEX "-lock$" EXCLUDE)
install(FILES ${CMAKE_CURRENT_LIST_DIR}/JV200_2003.desktop DESTINATION /usr/share/applications)
install(FILES platform/windows/icons/program.svg RENAME jv200.svg
    DESTINATION /usr/share/icons/hicolor/scalable/apps)
file(WRITE ${CMAKE_BINARY_DIR}/conffiles "/opt/jv200/INSTALACION.INI\n")
# What is installed is for every user, whoever may read it here.
file(WRITE ${CMAKE_BINARY_DIR}/rights.cmake
    "execute_process(COMMAND chmod -R go=rX \${CPACK_TEMPORARY_INSTALL_DIRECTORY})\n")

set(CPACK_GENERATOR DEB)
set(CPACK_PRE_BUILD_SCRIPTS ${CMAKE_BINARY_DIR}/rights.cmake)
set(CPACK_PACKAGE_CONTACT "root@localhost")
set(CPACK_PACKAGE_DESCRIPTION_SUMMARY "Corporate income tax returns of 2003, forms 200 and 201")
set(CPACK_DEBIAN_FILE_NAME DEB-DEFAULT)
set(CPACK_DEBIAN_PACKAGE_SHLIBDEPS ON)
set(CPACK_DEBIAN_PACKAGE_DEPENDS "fonts-dejavu-core, fonts-urw-base35")
# Firefox first: cups brings a browser without windows, which would take its place.
# The part of Qt for Wayland is for desktops without X11.
set(CPACK_DEBIAN_PACKAGE_RECOMMENDS "firefox-esr | www-browser, cups, qt6-wayland, xdg-utils")
set(CPACK_DEBIAN_PACKAGE_CONTROL_EXTRA ${CMAKE_BINARY_DIR}/conffiles)
include(CPack)
