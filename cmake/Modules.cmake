# A module is one folder whose classes are always linked, so that they can be found by name: as plain objects in
# what players run, elsewhere as a library that the test programs share, which keeps them small and quick to link.
#
#   module(engine_math SOURCES Random.cpp Curve.cpp NEEDS engine_core LIBRARIES ...)
#   module_tests(engine_math SOURCES RandomTest.cpp)          a test program for that folder
#   module_objects(target engine_math game_core)              links modules with everything they need

if(CMAKE_BUILD_TYPE STREQUAL Release)
    set(MODULE_KIND OBJECT)
else()
    set(MODULE_KIND SHARED)
    add_compile_options(-fPIC)
    add_link_options(-Wl,--no-as-needed)
endif()

set(PRECOMPILED ${CMAKE_SOURCE_DIR}/engine/Precompiled.h)

add_library(precompiled OBJECT ${CMAKE_SOURCE_DIR}/engine/Precompiled.cpp)
target_include_directories(precompiled PUBLIC ${CMAKE_SOURCE_DIR})
target_precompile_headers(precompiled PRIVATE ${PRECOMPILED})

# A draft is for work on one module while others are unfinished: missing modules are left out,
# and names that nobody defines yet only fail when they are called.
option(DRAFT "link although modules or names are missing" OFF)
set(DRAFT_WITHOUT "" CACHE STRING "modules to leave out of a draft")
if(DRAFT)
    add_link_options(-Wl,--unresolved-symbols=ignore-all)
endif()

function(written_sources sources)
    if(DRAFT)
        foreach(source ${${sources}})
            if(NOT EXISTS ${CMAKE_CURRENT_SOURCE_DIR}/${source})
                list(REMOVE_ITEM ${sources} ${source})
            endif()
        endforeach()
        set(${sources} "${${sources}}" PARENT_SCOPE)
    endif()
endfunction()

function(module name)
    cmake_parse_arguments(ARG "" "" "SOURCES;NEEDS;LIBRARIES" ${ARGN})
    written_sources(ARG_SOURCES)
    if(DRAFT AND NOT ARG_SOURCES)
        return()  # nothing written yet
    endif()
    add_library(${name} ${MODULE_KIND} ${ARG_SOURCES})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
    target_precompile_headers(${name} REUSE_FROM precompiled)
    target_link_libraries(${name} PUBLIC ${ARG_LIBRARIES} Threads::Threads)
    set_property(GLOBAL PROPERTY needs_${name} "${ARG_NEEDS}")
    set_property(GLOBAL APPEND PROPERTY all_modules ${name})
endfunction()

# The named modules and all that they need, each once; needs may go in circles within a layer.
function(module_closure result)
    set(found "")
    set(open ${ARGN})
    while(open)
        list(POP_FRONT open name)
        if(NOT name IN_LIST found)
            if(name IN_LIST DRAFT_WITHOUT OR (DRAFT AND NOT TARGET ${name}))
                message(STATUS "left out of this draft: ${name}")
                continue()
            elseif(NOT TARGET ${name})
                message(FATAL_ERROR "No module ${name}")
            endif()
            list(APPEND found ${name})
            get_property(needs GLOBAL PROPERTY needs_${name})
            list(APPEND open ${needs})
        endif()
    endwhile()
    set(${result} ${found} PARENT_SCOPE)
endfunction()

function(module_objects target)
    module_closure(all ${ARGN})
    target_link_libraries(${target} PRIVATE ${all})
endfunction()

# One test program for each folder, named test_<module>; NEEDS adds modules that only the tests use.
function(module_tests name)
    cmake_parse_arguments(ARG "" "" "SOURCES;NEEDS;LIBRARIES" ${ARGN})
    written_sources(ARG_SOURCES)
    if(DRAFT AND NOT ARG_SOURCES)
        return()  # nothing written yet
    endif()
    add_executable(test_${name} ${ARG_SOURCES})
    target_precompile_headers(test_${name} REUSE_FROM precompiled)
    target_compile_definitions(test_${name} PRIVATE TEST_SOURCES="${CMAKE_CURRENT_SOURCE_DIR}" PROJECT_SOURCES="${CMAKE_SOURCE_DIR}")
    module_objects(test_${name} ${name} ${ARG_NEEDS})
    target_link_libraries(test_${name} PRIVATE ${ARG_LIBRARIES} test_support)
    add_test(NAME ${name} COMMAND test_${name} --gtest_brief=1)
endfunction()
