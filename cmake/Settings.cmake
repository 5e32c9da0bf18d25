# Compiler settings shared by every module.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
if(NOT CMAKE_BUILD_TYPE)
    set(CMAKE_BUILD_TYPE Release)
endif()

# Several rules compare single-precision products bit for bit.
add_compile_options(-ffp-contract=off -Wall -Wextra -Wno-missing-field-initializers -Wno-invalid-offsetof -Werror
    -fmacro-prefix-map=${CMAKE_SOURCE_DIR}/=)

# Release is what players and benchmarks run; Check finds memory faults and undefined behaviour.
set(CMAKE_CXX_FLAGS_RELEASE "-O2 -Wno-maybe-uninitialized")  # GCC 12 sees ghosts in std::optional
set(CMAKE_CXX_FLAGS_DEBUG "-O0 -g")
# Null pointers end in a memory fault anyway; their own checks, with those of alignment, make a program twice as large.
set(CMAKE_CXX_FLAGS_CHECK "-O0 -g1 -fsanitize=address,undefined -fno-sanitize=null,alignment -fno-sanitize-recover=undefined")
set(CMAKE_C_FLAGS_CHECK "${CMAKE_CXX_FLAGS_CHECK}")
set(CMAKE_EXE_LINKER_FLAGS_CHECK "-fsanitize=address,undefined")

find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/cmake/cached-compile ${CMAKE_SOURCE_DIR})
    add_compile_options($<$<COMPILE_LANGUAGE:CXX>:-fpch-preprocess>)
endif()
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

find_package(Threads REQUIRED)
find_package(PkgConfig REQUIRED)
