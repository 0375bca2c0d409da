# valtrix_folder(core platform/os ZLIB::ZLIB) makes the library "core" from core/*.cpp and the side of the operating
# system (core/win32 or core/posix), its tests from tests/core and its benchmarks from benchmarks/core. The word SUBFOLDERS
# is followed by folders inside it that belong to the same library, TESTED_WITH and MEASURED_WITH by further libraries and
# sources that its tests and its benchmarks need.

if(WIN32)
    set(VALTRIX_SYSTEM_SIDE win32)
    set(VALTRIX_SYSTEM_LIBRARIES ws2_32 shell32 ole32 uuid)
else()
    set(VALTRIX_SYSTEM_SIDE posix)
endif()

# The compiler spends most of its time on templates of the standard library that every file needs again, so all source
# files of a directory are compiled in one piece. These directories are not:
set(VALTRIX_FILE_BY_FILE
    platform/signal # its files are compiled for different processors
    core/text # g++ warns falsely wherever it sees the size of MString::noText
    adapter/control # each record has its own short names for its settings
    hosts hosts/effect hosts/vst2 hosts/vst3 hosts/win32 # programs bring their own entries and editors
    tools/pictures # its files have nothing to do with each other
    tests/support) # only programs that count allocations are to get its operator new
set(VALTRIX_APART "" CACHE STRING "Regular expression for further directories to compile file by file")

function(valtrix_directory_sources result directory)
    file(GLOB files CONFIGURE_DEPENDS RELATIVE ${CMAKE_SOURCE_DIR} ${CMAKE_SOURCE_DIR}/${directory}/*.cpp)
    if(NOT files OR directory IN_LIST VALTRIX_FILE_BY_FILE OR (VALTRIX_APART AND directory MATCHES "${VALTRIX_APART}"))
        list(TRANSFORM files PREPEND ${CMAKE_SOURCE_DIR}/)
        set(${result} ${files} PARENT_SCOPE)
        return()
    endif()
    # CMake's own unity files hold full paths, with which two checkouts would share nothing in the compiler cache.
    list(TRANSFORM files REPLACE ".+" "#include \"\\0\"\n")
    string(JOIN "" includes ${files})
    set(piece ${CMAKE_BINARY_DIR}/pieces/${directory}.cpp)
    file(CONFIGURE OUTPUT ${piece} CONTENT "${includes}")
    set(${result} ${piece} PARENT_SCOPE)
endfunction()

function(valtrix_sources result folder)
    valtrix_directory_sources(found ${folder})
    foreach(subfolder ${VALTRIX_SYSTEM_SIDE} ${ARGN})
        valtrix_directory_sources(more ${folder}/${subfolder})
        list(APPEND found ${more})
    endforeach()
    set(${result} ${found} PARENT_SCOPE)
endfunction()

if(VALTRIX_FUZZERS)
    enable_testing()
    add_custom_target(fuzzers)
endif()

# valtrix_test(core test_core) lets CTest run a program.
function(valtrix_test name program)
    # Tests are compiled far more often than they run: without the costly optimisations that takes a third less time.
    target_compile_options(${program} PRIVATE -Og)
    add_test(NAME ${name} COMMAND ${program})
    # The settings that developers have chosen for their own plugins don't count, and stay as they are.
    set(home ${CMAKE_BINARY_DIR}/home/${program})
    file(MAKE_DIRECTORY ${home})
    set_tests_properties(${name} PROPERTIES ENVIRONMENT HOME=${home})
endfunction()

# valtrix_use_desktop(gui/window) is for folders whose Windows tests move the real mouse, with the small host's means.
# There is one desktop, where any other program's window would take the focus or the click, so they run alone.
function(valtrix_use_desktop)
    foreach(folder ${ARGN})
        string(REPLACE "/" "_" name ${folder})
        if(WIN32 AND TARGET test_${name})
            target_link_libraries(test_${name} PRIVATE tools_host)
            set_tests_properties(${folder} PROPERTIES RUN_SERIAL ON)
        endif()
    endforeach()
endfunction()

# valtrix_use(test_core gui/draw tests/support/MTestFolder.cpp) adds libraries, also by their folders, and sources.
function(valtrix_use program)
    set(sources ${ARGN})
    list(FILTER sources INCLUDE REGEX "\\.cpp$")
    list(TRANSFORM sources PREPEND ${CMAKE_SOURCE_DIR}/)
    target_sources(${program} PRIVATE ${sources})
    set(libraries ${ARGN})
    list(FILTER libraries EXCLUDE REGEX "\\.cpp$")
    list(TRANSFORM libraries REPLACE "/" "_")
    target_link_libraries(${program} PRIVATE ${libraries})
endfunction()

function(valtrix_folder folder)
    string(REPLACE "/" "_" name ${folder})
    cmake_parse_arguments(PARSE_ARGV 1 its "" "" "SUBFOLDERS;TESTED_WITH;MEASURED_WITH")
    string(REPLACE "/" "_" uses "${its_UNPARSED_ARGUMENTS}")
    valtrix_sources(sources ${folder} ${its_SUBFOLDERS})
    if(sources)
        add_library(${name} STATIC ${sources})
        target_link_libraries(${name} PUBLIC valtrix_compiler ${uses})
    else()
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE valtrix_compiler ${uses})
    endif()

    valtrix_sources(tests tests/${folder} ${its_SUBFOLDERS})
    if(tests AND VALTRIX_TESTS)
        add_executable(test_${name} ${tests})
        target_link_libraries(test_${name} PRIVATE ${name} tests_support GTest::gmock GTest::gtest_main)
        valtrix_use(test_${name} ${its_TESTED_WITH})
        valtrix_test(${folder} test_${name})
    endif()

    valtrix_sources(benchmarks benchmarks/${folder} ${its_SUBFOLDERS})
    if(benchmarks AND VALTRIX_BENCHMARKS)
        add_executable(bench_${name} ${benchmarks})
        target_link_libraries(bench_${name} PRIVATE ${name} benchmark::benchmark_main)
        valtrix_use(bench_${name} ${its_MEASURED_WITH})
    endif()

    # Each file in tests/core/fuzz is a program of its own; the folder of the same name beside it holds its seeds.
    file(GLOB fuzzers CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${folder}/fuzz/*.cpp)
    if(VALTRIX_FUZZERS)
        foreach(source ${fuzzers})
            get_filename_component(fuzzer ${source} NAME_WE)
            add_executable(${fuzzer} ${source})
            target_link_libraries(${fuzzer} PRIVATE ${name} -fsanitize=fuzzer)
            valtrix_use(${fuzzer} ${its_TESTED_WITH})
            file(MAKE_DIRECTORY ${CMAKE_BINARY_DIR}/found/${fuzzer})
            # Each time the same inputs, so that a failure is the last change's; by hand they are always new ones.
            add_test(NAME ${fuzzer} COMMAND ${fuzzer} -seed=1 -max_total_time=3 -timeout=60
                ${CMAKE_BINARY_DIR}/found/${fuzzer} ${CMAKE_SOURCE_DIR}/tests/${folder}/fuzz/${fuzzer})
            add_dependencies(fuzzers ${fuzzer})
        endforeach()
    endif()
endfunction()
