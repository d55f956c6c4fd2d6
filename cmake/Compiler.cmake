# Flags that results depend on: generated floors and computed values are the same on every machine.
add_compile_options(-fwrapv -ffp-contract=off)
add_compile_options(-ftls-model=initial-exec)  # all libraries are there from the start
add_compile_options(-Wall -Wextra -Wno-unused-parameter -Wno-missing-field-initializers)
# A Ptr to what ends with its statement is never meant; one to an object that somebody else keeps is returned often.
add_compile_options(-Werror=dangling -Werror=dangling-field -Wno-return-stack-address)
add_compile_options(-ffile-prefix-map=${CMAKE_SOURCE_DIR}/=)
add_link_options(-fuse-ld=lld)

if(GAME_SANITIZE)
    # Mostly unoptimised, and without the checks that the address sanitizer makes as well: a build costs less than half.
    add_compile_options(-fsanitize=address,undefined -fno-sanitize-recover=undefined
                        -fno-sanitize=vptr,function,null,alignment,object-size,pointer-overflow
                        -fno-omit-frame-pointer -O0 -gline-tables-only)
    add_link_options(-fsanitize=address,undefined -shared-libsan)
    # An optimised floor keeps its own inline functions, and doesn't take those of an unoptimised test.
    add_link_options(-Wl,-Bsymbolic-functions)
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-file-name=libclang_rt.asan-x86_64.so
                    OUTPUT_VARIABLE sanitizer OUTPUT_STRIP_TRAILING_WHITESPACE)
    cmake_path(GET sanitizer PARENT_PATH sanitizer_folder)
    add_link_options(-Wl,-rpath,${sanitizer_folder})
else()
    add_compile_options(-fno-omit-frame-pointer)  # the log walks the stack
    add_compile_options(-gline-tables-only)       # and a crash names its lines
endif()

# The cache serves every work tree of the project: paths count relative to the source folder.
find_program(CCACHE ccache)
if(CCACHE)
    set(CMAKE_CXX_COMPILER_LAUNCHER
        ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_MAXSIZE=20G ${CCACHE})
endif()
