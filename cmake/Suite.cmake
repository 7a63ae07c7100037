# The functions with which the folders describe themselves:
#
#   suite_library(models OUTPUT QK03_Mdl USES services)
#   suite_program(main OUTPUT JV200_2003 USES models interface dialogs backup)
#   suite_program(registry OUTPUT QKMREG03 FOLDER REGMER USES helpers) # in a folder of its own
#   suite_version(main)          # its sources know the version of the suite
#   suite_test(general)          # tests/general/*.cpp, one program, one CTest entry
#   suite_format_file(records.txt MODIMP/_TAB/F_ENT_200.TXT)
#
# A target bears the last part of its folder's name. A program is a library of all its sources and a
# small executable around main.cpp, so that tests reach everything in it.

include(${CMAKE_CURRENT_LIST_DIR}/Layers.cmake)

# Programs, and beside them the data that they read, as on an installed machine.
set(SUITE_TREE ${CMAKE_BINARY_DIR}/suite)
add_custom_target(installed ALL)

add_library(suite_options INTERFACE)
target_compile_features(suite_options INTERFACE cxx_std_20)
target_compile_options(suite_options INTERFACE -Wall -Wextra -Wpedantic -Wshadow -Werror)
target_include_directories(suite_options INTERFACE ${PROJECT_SOURCE_DIR})
target_compile_definitions(suite_options INTERFACE QT_NO_CAST_TO_ASCII QT_NO_FOREACH
    QT_NO_KEYWORDS)
if(SUITE_SANITIZE)
    target_compile_options(suite_options INTERFACE -fsanitize=address,undefined
        -fno-sanitize-recover=all -fno-omit-frame-pointer
        -g1) # lines are enough for a report, and everything builds faster
    target_link_options(suite_options INTERFACE -fsanitize=address,undefined)
endif()

function(_suite_check_arrows folder uses)
    suite_reach(${folder} reach)
    foreach(target IN LISTS uses)
        foreach(other IN LISTS SUITE_FOLDERS)
            get_filename_component(name ${other} NAME)
            if(name STREQUAL target AND NOT other IN_LIST reach)
                message(FATAL_ERROR "${folder} may not use ${other}")
            endif()
        endforeach()
    endforeach()
endfunction()

# CMake takes the word "general" in a list of libraries for one of its own.
function(_suite_link target visibility)
    list(TRANSFORM ARGN REPLACE "^general$" "suite::general")
    target_link_libraries(${target} ${visibility} ${ARGN})
endfunction()

# The library of the current folder: all sources below it but main.cpp and those of inner folders
# that describe themselves.
function(_suite_sources_library target uses)
    file(RELATIVE_PATH folder ${PROJECT_SOURCE_DIR} ${CMAKE_CURRENT_SOURCE_DIR})
    _suite_check_arrows(${folder} "${uses}")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS *.cpp *.h)
    foreach(source IN LISTS sources)
        file(RELATIVE_PATH inside ${PROJECT_SOURCE_DIR} ${source})
        suite_folder_of(${inside} owner)
        if((owner AND NOT owner STREQUAL folder) OR inside STREQUAL "${folder}/main.cpp")
            list(REMOVE_ITEM sources ${source})
        endif()
    endforeach()
    add_library(${target} STATIC ${sources})
    add_library(suite::${target} ALIAS ${target})
    _suite_link(${target} PUBLIC suite_options ${uses})
endfunction()

function(suite_library target)
    cmake_parse_arguments(PARSE_ARGV 1 LIB "" "OUTPUT" "USES")
    _suite_sources_library(${target} "${LIB_USES}")
    if(LIB_OUTPUT)
        set_target_properties(${target} PROPERTIES OUTPUT_NAME ${LIB_OUTPUT})
    endif()
endfunction()

function(suite_program target)
    cmake_parse_arguments(PARSE_ARGV 1 PROGRAM "" "OUTPUT;FOLDER" "USES")
    _suite_sources_library(${target} "${PROGRAM_USES}")
    add_executable(${target}_program main.cpp)
    target_link_libraries(${target}_program PRIVATE ${target})
    set_target_properties(${target}_program PROPERTIES OUTPUT_NAME ${PROGRAM_OUTPUT}
        RUNTIME_OUTPUT_DIRECTORY ${SUITE_TREE}/${PROGRAM_FOLDER})
    add_dependencies(${target} installed)
endfunction()

function(suite_version target)
    target_compile_definitions(${target} PRIVATE VERSION_MAYOR=${PROJECT_VERSION_MAJOR}
        VERSION_MENOR=${PROJECT_VERSION_MINOR} VERSION_REVISION=${PROJECT_VERSION_PATCH})
endfunction()

# Checks a format file of the record processor and puts it into the tree. BY_NAME is for files whose
# formats are only asked for by name.
function(suite_format_file source destination)
    cmake_parse_arguments(PARSE_ARGV 2 FORMATS "BY_NAME" "" "")
    set(file ${SUITE_TREE}/${destination})
    add_custom_command(OUTPUT ${file}
        COMMAND ${CMAKE_COMMAND} -E env ${SUITE_TEST_ENVIRONMENT}
            $<TARGET_FILE:format-check> $<$<BOOL:${FORMATS_BY_NAME}>:--by-name> ${source}
        COMMAND ${CMAKE_COMMAND} -E copy ${source} ${file}
        DEPENDS format-check ${source}
        COMMENT "Checking ${destination}" VERBATIM COMMAND_EXPAND_LISTS)
    string(MAKE_C_IDENTIFIER ${destination} target)
    add_custom_target(${target} DEPENDS ${file})
    add_dependencies(installed ${target})
endfunction()

# The tests of a folder. They link the target of the same name, if there is one, and those of USES.
function(suite_test folder)
    if(NOT SUITE_TESTS)
        return()
    endif()
    cmake_parse_arguments(PARSE_ARGV 1 TEST "" "" "USES")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/tests/${folder}/*.cpp)
    add_executable(test_${folder} ${sources})
    if(TARGET ${folder})
        _suite_link(test_${folder} PRIVATE ${folder})
    endif()
    # Whoever may use windows is tested with them.
    foreach(path IN LISTS SUITE_FOLDERS)
        get_filename_component(name ${path} NAME)
        suite_reach(${path} reach)
        if(name STREQUAL folder AND "platform/windows" IN_LIST reach OR
            folder MATCHES "^(windows|suite)$")
            target_link_libraries(test_${folder} PRIVATE support_windows)
            break()
        endif()
    endforeach()
    _suite_link(test_${folder} PRIVATE support ${TEST_USES})
    target_compile_definitions(test_${folder} PRIVATE
        TEST_FOLDER="${PROJECT_SOURCE_DIR}/tests/${folder}" PROGRAM_FOLDER="${SUITE_TREE}")
    add_dependencies(test_${folder} definitions)
    add_test(NAME ${folder} COMMAND test_${folder})
    set_tests_properties(${folder} PROPERTIES ENVIRONMENT "${SUITE_TEST_ENVIRONMENT}" TIMEOUT 300)
endfunction()

set(SUITE_TEST_ENVIRONMENT
    QT_QPA_PLATFORM=offscreen
    LSAN_OPTIONS=suppressions=${PROJECT_SOURCE_DIR}/tests/leaks.supp:print_suppressions=0
    UBSAN_OPTIONS=print_stacktrace=1)
