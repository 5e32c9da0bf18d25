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

# The sources of a folder are compiled together, up to 24 at once and evenly shared out, which takes a fifth of the time.
# A debug build compiles each by itself: it is for work on single sources.
function(compile_together target)
    if(NOT CMAKE_BUILD_TYPE STREQUAL Debug)
        list(LENGTH ARGN count)
        math(EXPR batches "(${count} + 23) / 24")
        math(EXPR size "(${count} + ${batches} - 1) / ${batches}")
        set_target_properties(${target} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE ${size})
        target_compile_options(${target} PRIVATE -Wno-subobject-linkage)  # no other source includes these
    endif()
endfunction()

function(module name)
    cmake_parse_arguments(ARG "" "" "SOURCES;NEEDS;LIBRARIES" ${ARGN})
    add_library(${name} ${MODULE_KIND} ${ARG_SOURCES})
    target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
    target_precompile_headers(${name} REUSE_FROM precompiled)
    compile_together(${name} ${ARG_SOURCES})
    target_link_libraries(${name} PUBLIC ${ARG_LIBRARIES} Threads::Threads)
    set_property(GLOBAL PROPERTY needs_${name} "${ARG_NEEDS}")
    set_property(GLOBAL APPEND PROPERTY all_modules ${name})
endfunction()

# The named modules and all that they need, each once; needs may go in circles within a layer. The game's modules are
# one knot: each of them has its whole layer and those below, but for the services that only the program starts.
set(SERVICES_OF_PROGRAM "^sdk_(tester_menu|ads_tester|ads_google|privacy_analytics_(permissions|web_configurator))")
function(module_closure result)
    if("${ARGN}" MATCHES "game_")
        get_property(all GLOBAL PROPERTY all_modules)
        if(NOT "${ARGN}" MATCHES "sdk_tester_menu")
            list(FILTER all EXCLUDE REGEX ${SERVICES_OF_PROGRAM})
        endif()
        set(${result} ${all} PARENT_SCOPE)
        return()
    endif()
    set(found "")
    set(open ${ARGN})
    while(open)
        set(further "")
        foreach(name IN LISTS open)
            if(NOT found_${name})
                if(NOT TARGET ${name})
                    message(FATAL_ERROR "No module ${name}")
                endif()
                set(found_${name} ON)
                list(APPEND found ${name})
                get_property(needs GLOBAL PROPERTY needs_${name})
                list(APPEND further ${needs})
            endif()
        endforeach()
        set(open ${further})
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
    add_executable(test_${name} ${ARG_SOURCES})
    target_precompile_headers(test_${name} REUSE_FROM precompiled)
    compile_together(test_${name} ${ARG_SOURCES})
    target_compile_definitions(test_${name} PRIVATE TEST_SOURCES="${CMAKE_CURRENT_SOURCE_DIR}" PROJECT_SOURCES="${CMAKE_SOURCE_DIR}")
    module_objects(test_${name} ${name} ${ARG_NEEDS})
    target_link_libraries(test_${name} PRIVATE ${ARG_LIBRARIES} test_support)
    add_test(NAME ${name} COMMAND test_${name} --gtest_brief=1)
endfunction()
