# The build follows the folders: src/FLOOR/FOLDER becomes one set of objects, all sets of a floor one library, and
# tests/FLOOR/FOLDER one test program. Sources are found by glob, so nobody has to edit a list.

# Reading headers is most of the cost of a build, so sources compile in batches that include them by a path relative
# to src/. File-local names are therefore unique within a folder.
#
# The files' own names tell where a batch ends, and its first file names it: so a new file changes one batch and leaves
# the others as they are.
set(SMALLEST_BATCH 5)
set(LARGEST_BATCH 14)

function(write_batches out folder)
    cmake_parse_arguments(arg "" "ROOT" "" ${ARGN})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE ${arg_ROOT} ${folder}/*.cpp)
    file(RELATIVE_PATH path ${CMAKE_SOURCE_DIR} ${folder})
    set(batches)
    set(text)
    set(count 0)
    foreach(source IN LISTS sources)
        string(MD5 hash "${source}")
        if(count EQUAL LARGEST_BATCH OR (NOT count LESS SMALLEST_BATCH AND hash MATCHES "^[01]"))
            write_batch(batches "${path}/${first}" "${text}")
            set(text)
            set(count 0)
        endif()
        if(count EQUAL 0)
            cmake_path(GET source FILENAME first)
        endif()
        string(APPEND text "#include \"${source}\"\n")
        math(EXPR count "${count} + 1")
    endforeach()
    if(count GREATER 0)
        write_batch(batches "${path}/${first}" "${text}")
    endif()
    set(${out} ${batches} PARENT_SCOPE)
endfunction()

function(write_batch out name text)
    set(file ${CMAKE_BINARY_DIR}/unity/${name})
    file(CONFIGURE OUTPUT ${file} CONTENT "${text}" @ONLY)
    list(APPEND ${out} ${file})
    set(${out} ${${out}} PARENT_SCOPE)
endfunction()

function(list_folders out parent)
    file(GLOB entries CONFIGURE_DEPENDS LIST_DIRECTORIES true ${parent}/*)
    set(folders)
    foreach(entry IN LISTS entries)
        if(IS_DIRECTORY ${entry})
            list(APPEND folders ${entry})
        endif()
    endforeach()
    set(${out} ${folders} PARENT_SCOPE)
endfunction()

set(GAME_FLOORS "" CACHE INTERNAL "")

# A machine without a graphics card spends most of its time drawing. Where the processor computes with eight numbers at
# a time, the loader takes this copy of the lowest floor, in which the folder that draws is compiled for that.
function(add_wide_platform objects)
    if(NOT CMAKE_SYSTEM_PROCESSOR STREQUAL "x86_64")
        return()
    endif()
    get_target_property(sources platform_draw SOURCES)
    add_library(platform_draw_wide OBJECT ${sources})
    target_compile_options(platform_draw_wide PRIVATE -march=x86-64-v3)
    target_link_libraries(platform_draw_wide PUBLIC game_libraries)
    list(TRANSFORM objects REPLACE "^platform_draw$" platform_draw_wide)
    add_library(platform_wide SHARED)
    target_link_libraries(platform_wide PRIVATE ${objects} PUBLIC game_libraries)
    set_target_properties(platform_wide PROPERTIES OUTPUT_NAME platform
                          LIBRARY_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR}/glibc-hwcaps/x86-64-v3)
    add_dependencies(platform platform_wide)
endfunction()

function(add_floor floor)
    list_folders(folders ${CMAKE_SOURCE_DIR}/src/${floor})
    set(objects)
    foreach(folder IN LISTS folders)
        write_batches(batches ${folder} ROOT ${CMAKE_SOURCE_DIR}/src)
        if(batches)
            cmake_path(GET folder FILENAME name)
            set(target ${floor}_${name})
            add_library(${target} OBJECT ${batches})
            target_link_libraries(${target} PUBLIC game_libraries)
            if(GAME_SANITIZE AND floor MATCHES "^(platform|framework|assets)$")
                target_compile_options(${target} PRIVATE -O1)  # few files, in which tests spend most of their time
            endif()
            list(APPEND objects ${target})
        endif()
    endforeach()
    if(objects)
        # Shared, so that registrations by static objects survive and every test program links in a moment.
        add_library(${floor} SHARED)
        target_link_libraries(${floor} PRIVATE ${objects} PUBLIC game_libraries ${GAME_FLOORS})
        if(floor STREQUAL "platform" AND NOT GAME_SANITIZE)
            add_wide_platform("${objects}")
        endif()
    elseif(folders)
        add_library(${floor} INTERFACE)
        target_link_libraries(${floor} INTERFACE game_libraries ${GAME_FLOORS})
    else()
        return()
    endif()
    set(GAME_FLOORS ${GAME_FLOORS} ${floor} CACHE INTERNAL "")
endfunction()

# server/host serves any test; the game's server on top of it knows all floors.
function(add_server)
    write_batches(batches ${CMAKE_SOURCE_DIR}/server/host ROOT ${CMAKE_SOURCE_DIR})
    add_library(server_host SHARED ${batches})
    target_include_directories(server_host PUBLIC ${CMAKE_SOURCE_DIR})
    target_link_libraries(server_host PUBLIC PkgConfig::HTTPLIB Threads::Threads)
    write_batches(batches ${CMAKE_SOURCE_DIR}/server/game ROOT ${CMAKE_SOURCE_DIR})
    if(batches)
        add_library(server SHARED ${batches})
        target_link_libraries(server PUBLIC server_host ${GAME_FLOORS})
        if(GAME_SANITIZE)
            target_compile_options(server PRIVATE -O1)  # whatever plays asks it all the time
        endif()
    endif()
endfunction()

# Every tools/NAME/ with a main program of its own.
function(add_programs parent)
    list_folders(folders ${CMAKE_SOURCE_DIR}/${parent})
    foreach(folder IN LISTS folders)
        file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${folder}/*.cpp)
        if(sources)
            cmake_path(GET folder FILENAME name)
            add_executable(${name} ${sources})
            target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
            target_link_libraries(${name} PRIVATE ${GAME_FLOORS})
            if(TARGET server)
                target_link_libraries(${name} PRIVATE server)
            endif()
        endif()
    endforeach()
endfunction()

# A crash names the commit, which is looked up at each build.
function(tell_commit)
    set(header ${CMAKE_BINARY_DIR}/commit/tools/Commit.h)
    add_custom_target(commit BYPRODUCTS ${header}
                      COMMAND ${CMAKE_COMMAND} -DSOURCE=${CMAKE_SOURCE_DIR} -DHEADER=${header}
                              -P ${CMAKE_SOURCE_DIR}/cmake/Commit.cmake)
    foreach(program IN LISTS ARGN)
        add_dependencies(${program} commit)
        target_include_directories(${program} PRIVATE ${CMAKE_BINARY_DIR}/commit)
    endforeach()
endfunction()

# Tests of suites whose names begin with "Long" run by themselves, as long_FOLDER_TEST, so that nobody waits for them
# after each edit, and side by side.
function(add_long_tests folder program)
    cmake_path(GET folder FILENAME name)
    file(GLOB_RECURSE sources ${folder}/*.cpp)
    foreach(source IN LISTS sources)
        file(STRINGS ${source} found REGEX "^TEST.*\\(Long")
        foreach(line IN LISTS found)
            string(REGEX REPLACE "^TEST[_A-Z]*\\(([^,]*), *([^)]*)\\).*" "\\1.\\2" test "${line}")
            string(REGEX REPLACE ".*\\." "" short "${test}")
            add_test(NAME long_${name}_${short} COMMAND ${program} --gtest_filter=${test}
                     WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
            set_tests_properties(long_${name}_${short} PROPERTIES TIMEOUT 1200 COST 350)
        endforeach()
    endforeach()
endfunction()

# The whole game takes its time, so its tests run side by side in several processes.
function(add_shards name count)
    foreach(shard RANGE 1 ${count})
        math(EXPR index "${shard} - 1")
        add_test(NAME ${name}_${shard} COMMAND test_${name} --gtest_filter=-Long* WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
        set_tests_properties(${name}_${shard} PROPERTIES TIMEOUT 1200 COST 300
                             ENVIRONMENT "GTEST_TOTAL_SHARDS=${count};GTEST_SHARD_INDEX=${index}")
    endforeach()
endfunction()

# tests/support: what several test programs and benchmarks share.
function(add_test_support)
    find_package(GTest REQUIRED)
    write_batches(batches ${CMAKE_SOURCE_DIR}/tests/support ROOT ${CMAKE_SOURCE_DIR})
    add_library(test_support SHARED ${batches})
    target_include_directories(test_support PUBLIC ${CMAKE_SOURCE_DIR})
    target_link_libraries(test_support PUBLIC platform GTest::gtest GTest::gmock)
    target_compile_definitions(test_support PUBLIC SOURCE_FOLDER="." )
    if(GAME_SANITIZE)
        target_compile_options(test_support PRIVATE -O1)  # it looks over the whole screen in each frame
    endif()
endfunction()

# tests/FLOOR/FOLDER mirrors src/FLOOR/FOLDER and links that floor with the ones below it; tests/NAME without such a
# floor (tests/play) links everything.
function(add_test_programs)
    add_library(test_main OBJECT ${CMAKE_SOURCE_DIR}/tests/Main.cpp)
    target_link_libraries(test_main PUBLIC test_support)
    list_folders(floors ${CMAKE_SOURCE_DIR}/tests)
    foreach(floor_folder IN LISTS floors)
        cmake_path(GET floor_folder FILENAME floor)
        if("${floor}" STREQUAL "support")
            continue()
        endif()
        if(TARGET ${floor})
            set(uses ${floor})
            list_folders(folders ${floor_folder})
        else()
            set(uses ${GAME_FLOORS})
            set(folders ${floor_folder})
        endif()
        foreach(folder IN LISTS folders)
            write_batches(batches ${folder} ROOT ${CMAKE_SOURCE_DIR})
            if(batches)
                file(RELATIVE_PATH name ${CMAKE_SOURCE_DIR}/tests ${folder})
                string(REPLACE "/" "_" name ${name})
                add_executable(test_${name} ${batches})
                target_link_libraries(test_${name} PRIVATE test_main test_support server_host ${uses})
                if(TARGET server AND NOT "${floor}" MATCHES "^(platform|framework|assets)$")
                    target_link_libraries(test_${name} PRIVATE server)
                endif()
                if(NOT "${name}" STREQUAL "play")
                    add_test(NAME ${name} COMMAND test_${name} --gtest_filter=-Long*
                             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
                    set_tests_properties(${name} PROPERTIES TIMEOUT 1200)
                else()
                    add_shards(${name} 16)
                endif()
                add_long_tests(${folder} test_${name})
            endif()
        endforeach()
    endforeach()
endfunction()

# Sources compile in batches, where a header can lean on those before it. This test sees to it that none does.
function(add_header_check)
    set(folders $<TARGET_PROPERTY:platform_object,INCLUDE_DIRECTORIES>)
    add_test(NAME house_headers
             COMMAND ${CMAKE_SOURCE_DIR}/cmake/headers.sh ${CMAKE_BINARY_DIR}/headers ${CMAKE_CXX_COMPILER} -std=c++20
                     "-I$<JOIN:${folders},;-I>"
             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR} COMMAND_EXPAND_LISTS)
    set_tests_properties(house_headers PROPERTIES TIMEOUT 1200 COST 400)  # what takes longest begins first
    add_custom_target(test_house_headers)  # each test has a target of its name
endfunction()

function(add_format_check)
    add_test(NAME house_format
             COMMAND bash -o pipefail -c "find bench server src tests tools -name '*.cpp' -o -name '*.h' |
                                          xargs -P4 -n99 clang-format --dry-run -Werror"
             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    add_custom_target(test_house_format)
endfunction()

# Each program is tried for a moment, so that none stops working unnoticed.
function(add_trial program)
    set(own ${CMAKE_BINARY_DIR}/trials/${program})
    add_test(NAME try_${program} COMMAND ${ARGN} WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(try_${program} PROPERTIES TIMEOUT 600
                         ENVIRONMENT "GAME_DATA_FOLDER=${own}/data;GAME_CACHE_FOLDER=${own}/cache")
endfunction()

function(add_trials_of_tools)
    set(pictures ${CMAKE_BINARY_DIR}/pictures)
    file(MAKE_DIRECTORY ${pictures})
    add_trial(check check)
    add_trial(floor floor 1 --png ${pictures}/floor.png)
    add_trial(view view Figures/toy --turn 30 --png ${pictures}/toy.png)
    add_trial(film view effect_Quake --film ${pictures}/quake.png)
    add_trial(game game --frames 30 --png ${pictures}/game.png)
    add_trial(gameserver timeout --preserve-status -s INT 30 $<TARGET_FILE:gameserver>
              ${CMAKE_BINARY_DIR}/trials/server)
    add_trial(play tests/play/script.sh $<TARGET_FILE:gameserver> $<TARGET_FILE:game>)
    # Another release lies there when the content has changed since.
    add_trial(pack bash -c "rm -rf \"$1\" && \"$0\" \"$1\" content/Data"
              $<TARGET_FILE:pack> ${CMAKE_BINARY_DIR}/trials/packed)
    add_trial(players players --duel 40 1 1)
    add_trial(voyages players --play 1 5)  # all four rounds, without a fight
    add_trial(economy tools/economy/simulate.py --runs 1)
endfunction()

function(add_benchmarks)
    find_package(benchmark REQUIRED)
    list_folders(folders ${CMAKE_SOURCE_DIR}/bench)
    foreach(folder IN LISTS folders)
        write_batches(batches ${folder} ROOT ${CMAKE_SOURCE_DIR})
        if(batches)
            cmake_path(GET folder FILENAME name)
            add_executable(bench_${name} ${batches})
            target_include_directories(bench_${name} PRIVATE ${CMAKE_SOURCE_DIR})
            target_link_libraries(bench_${name} PRIVATE benchmark::benchmark benchmark::benchmark_main test_support ${GAME_FLOORS})
            if(TARGET server)
                target_link_libraries(bench_${name} PRIVATE server)
            endif()
            if(GAME_TESTS)
                # Ten seconds tell whether it works. What it keeps to its end is no leak, and what it has no time to tidy
                # up is in nobody's way.
                add_trial(bench_${name} sh -c "rm -rf \"$1\" && mkdir -p \"$1\" && export TMPDIR=\"$1\"
                                               timeout 10 \"$0\" --benchmark_min_time=0.001 || test $? = 124"
                          $<TARGET_FILE:bench_${name}> ${CMAKE_BINARY_DIR}/trials/bench_${name}/tmp)
                set_property(TEST try_bench_${name} APPEND PROPERTY ENVIRONMENT "ASAN_OPTIONS=detect_leaks=0")
            endif()
        endif()
    endforeach()
endfunction()
