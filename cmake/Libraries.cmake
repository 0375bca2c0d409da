# The libraries that the product calls, as ZLIB::ZLIB, PNG::PNG, Freetype::Freetype, FLAC::FLAC and mpg123::mpg123.
# Linux builds use Debian's packages. Windows builds use Debian's zlib and the others from a cache folder, which the
# first configure run fills.
if(WIN32)
    execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/windows-libraries
        OUTPUT_VARIABLE VALTRIX_WINDOWS_LIBRARIES OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
    # Whoever empties the cache or changes what is in it gets it filled again by the next build.
    set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS
        ${VALTRIX_WINDOWS_LIBRARIES}/lib/libpng16.a ${CMAKE_SOURCE_DIR}/tools/windows-libraries)
endif()

find_package(ZLIB REQUIRED)

function(valtrix_library target header library)
    string(REGEX REPLACE "::.*" "" name ${target})
    set(folders /usr/include /usr/include/${CMAKE_LIBRARY_ARCHITECTURE} /usr/lib/${CMAKE_LIBRARY_ARCHITECTURE})
    if(WIN32)
        set(folders ${VALTRIX_WINDOWS_LIBRARIES}/include ${VALTRIX_WINDOWS_LIBRARIES}/lib)
    endif()
    # Looked for anew each time: the cache folder's name changes with the versions in it.
    unset(${name}_INCLUDE CACHE)
    unset(${name}_FILE CACHE)
    find_path(${name}_INCLUDE ${header} PATHS ${folders} PATH_SUFFIXES freetype2 NO_DEFAULT_PATH NO_CMAKE_FIND_ROOT_PATH REQUIRED)
    find_library(${name}_FILE ${library} PATHS ${folders} NO_DEFAULT_PATH NO_CMAKE_FIND_ROOT_PATH REQUIRED)
    add_library(${target} UNKNOWN IMPORTED GLOBAL)
    set_target_properties(${target} PROPERTIES
        IMPORTED_LOCATION ${${name}_FILE} INTERFACE_INCLUDE_DIRECTORIES ${${name}_INCLUDE})
endfunction()

valtrix_library(PNG::PNG png.h png16)
valtrix_library(Freetype::Freetype ft2build.h freetype)
valtrix_library(FLAC::FLAC FLAC/all.h FLAC)
valtrix_library(mpg123::mpg123 mpg123.h mpg123)
target_link_libraries(PNG::PNG INTERFACE ZLIB::ZLIB)
target_link_libraries(Freetype::Freetype INTERFACE ZLIB::ZLIB)
if(WIN32)
    target_compile_definitions(FLAC::FLAC INTERFACE FLAC__NO_DLL)
    target_link_libraries(mpg123::mpg123 INTERFACE shlwapi)
endif()

# Only to compare with.
if(VALTRIX_BENCHMARKS)
    find_package(pugixml REQUIRED)
    add_library(pixman INTERFACE)
    target_include_directories(pixman SYSTEM INTERFACE /usr/include/pixman-1)
    target_link_libraries(pixman INTERFACE pixman-1)
endif()
