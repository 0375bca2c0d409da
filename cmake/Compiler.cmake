# Options and compiler flags for every source file of the project.
option(VALTRIX_SANITIZE "Build with AddressSanitizer and UndefinedBehaviorSanitizer" OFF)
option(VALTRIX_THREAD_SANITIZE "Build with ThreadSanitizer" OFF)
option(VALTRIX_TESTS "Build the tests" ON)
option(VALTRIX_BENCHMARKS "Build the benchmarks" OFF)
option(VALTRIX_FUZZERS "Build the fuzz programs (needs clang)" OFF)

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_POSITION_INDEPENDENT_CODE ON)

find_program(CCACHE ccache)
if(CCACHE)
    # Paths count from the top of the tree, so that every checkout shares one cache.
    set(launcher env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 ${CCACHE})
    set(CMAKE_CXX_COMPILER_LAUNCHER ${launcher})
    set(CMAKE_C_COMPILER_LAUNCHER ${launcher})
endif()

if(VALTRIX_SANITIZE)
    set(sanitizers -fsanitize=address,undefined -fno-sanitize-recover=all)
elseif(VALTRIX_THREAD_SANITIZE)
    set(sanitizers -fsanitize=thread)
endif()
if(VALTRIX_FUZZERS)
    add_compile_options(-fsanitize=fuzzer-no-link)
    link_libraries(atomic) # clang calls it for atomic structs, which g++ reads by itself
endif()
add_compile_options(${sanitizers})
add_link_options(${sanitizers})
if(VALTRIX_SANITIZE)
    # Kernels that shuffle addresses widely put movable programs where AddressSanitizer keeps its heap, now and then.
    add_link_options($<$<STREQUAL:$<TARGET_PROPERTY:TYPE>,EXECUTABLE>:-no-pie>)
endif()
if(NOT WIN32)
    add_link_options(-fuse-ld=mold) # links the large programs with sanitizers in a tenth of the time
endif()

# The warnings are ours alone: what is built from other people's sources does not link this.
add_library(valtrix_compiler INTERFACE)
target_compile_options(valtrix_compiler INTERFACE -Wall -Wextra -Werror -fvisibility=hidden)
# g++ takes a source file that is included in its directory's piece for a header, and its private types for a mistake.
target_compile_options(valtrix_compiler INTERFACE $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
# Nobody asks errno about a square root, and a loop of them is four times faster when nobody can.
target_compile_options(valtrix_compiler INTERFACE -fno-math-errno)
target_include_directories(valtrix_compiler INTERFACE ${CMAKE_SOURCE_DIR})
find_package(Threads REQUIRED)
target_link_libraries(valtrix_compiler INTERFACE Threads::Threads)
if(WIN32)
    # The compiler keeps 32-byte vectors on a stack that Windows aligns to 16 and moves them as if it were aligned to 32.
    target_compile_options(valtrix_compiler INTERFACE $<$<COMPILE_LANGUAGE:CXX>:-Wa,-muse-unaligned-vector-move>)
    target_compile_definitions(valtrix_compiler INTERFACE UNICODE _UNICODE WIN32_LEAN_AND_MEAN NOMINMAX _WIN32_WINNT=0x0601)
    # The compiler counts on the registers that its own copy of an inline function leaves alone, but the linker may keep
    # the copy of another source file, which uses others.
    add_compile_options(-fno-ipa-ra)
    add_compile_options(-Wa,-mbig-obj) # a directory in one piece has more sections than a plain object file holds
    add_link_options(-static)
    set(CMAKE_CROSSCOMPILING_EMULATOR ${CMAKE_SOURCE_DIR}/tools/wine)
endif()

if(VALTRIX_TESTS)
    enable_testing()
    add_subdirectory(/usr/src/googletest ${CMAKE_BINARY_DIR}/googletest EXCLUDE_FROM_ALL SYSTEM)
endif()
if(VALTRIX_BENCHMARKS)
    find_package(benchmark REQUIRED)
endif()
