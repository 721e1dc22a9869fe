# Most of a build is reading the same headers again. Three things keep that short: the sources of a
# folder are compiled as one, the commonest headers are compiled ahead, and sibling work trees
# share their results.

find_program(CCACHE ccache)
if(CCACHE)
    cmake_path(GET CMAKE_SOURCE_DIR PARENT_PATH ABOVE_ALL_WORKTREES)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env
        CCACHE_BASEDIR=${ABOVE_ALL_WORKTREES} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1
        CCACHE_SLOPPINESS=pch_defines,time_macros ${CCACHE})
endif()

# batches_of(OUT LIBRARY|TESTS FOLDER...): one source for each folder, which includes all of its own.
# A new file changes no other batch, and only neighbours can clash.
function(batches_of OUT KIND)
    list(TRANSFORM ARGN APPEND /*.cpp)
    file(GLOB_RECURSE files RELATIVE ${CMAKE_SOURCE_DIR} CONFIGURE_DEPENDS ${ARGN})
    if(KIND STREQUAL TESTS)
        list(FILTER files INCLUDE REGEX "_test\\.cpp$")
    else()
        list(FILTER files EXCLUDE REGEX "(_test|/main)\\.cpp$")
    endif()

    set(batches)
    foreach(file IN LISTS files)
        cmake_path(GET file PARENT_PATH folder)
        string(TOLOWER batches/${folder}/${KIND}.cpp batch)
        string(APPEND text_of_${batch} "#include \"${file}\"\n")
        list(APPEND batches ${batch})
    endforeach()
    list(REMOVE_DUPLICATES batches)
    foreach(batch IN LISTS batches)
        file(CONFIGURE OUTPUT ${batch} CONTENT "${text_of_${batch}}")
    endforeach()
    list(TRANSFORM batches PREPEND ${CMAKE_BINARY_DIR}/)
    set(${OUT} ${batches} PARENT_SCOPE)
endfunction()

# compile_with(TARGET HEADER OPTIMISATION). A compiled header holds the paths of its work tree, so
# ccache is told the sum of its text instead.
function(compile_with TARGET HEADER OPTIMISATION)
    set(compiled ${HEADER}${OPTIMISATION}.pch)
    if(NOT TARGET ${compiled}.made)
        get_directory_property(options COMPILE_OPTIONS)
        separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS}")
        set(compile ${CMAKE_CXX_COMPILER} ${flags} ${options} ${OPTIMISATION} -std=c++20
            -I${CMAKE_SOURCE_DIR} -x c++-header ${CMAKE_SOURCE_DIR}/tools/cmake/${HEADER})
        add_custom_command(OUTPUT ${compiled} DEPFILE ${compiled}.d
            COMMAND ${compile} -fpch-instantiate-templates -Xclang -fno-pch-timestamp
                -MD -MF ${compiled}.d -o ${compiled}
            COMMAND ${compile} -E -P -dD -fmacro-prefix-map=${CMAKE_SOURCE_DIR}=.
                | sha256sum > ${compiled}.sum)
        add_custom_target(${compiled}.made DEPENDS ${compiled})
    endif()
    add_dependencies(${TARGET} ${compiled}.made)
    target_compile_options(${TARGET} PRIVATE ${OPTIMISATION} "SHELL:-include-pch ${compiled}")
    get_target_property(sources ${TARGET} SOURCES)
    set_property(SOURCE ${sources} APPEND PROPERTY OBJECT_DEPENDS ${CMAKE_BINARY_DIR}/${compiled})
endfunction()
