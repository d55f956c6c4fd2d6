#!/usr/bin/env bash
# Prepares the build of a preset where that isn't done yet, or the project has moved since: cmake/configure.sh play
set -euo pipefail
build=build/$1 here=$(pwd -P)
[[ "$here" != *[\"\;\#\$]* ]] || {
    echo "Nothing can be built in a folder with a double quote, ; # or \$ in its name: $here" >&2
    exit 1
}
grep -qsxF "CMAKE_HOME_DIRECTORY:INTERNAL=$here" "$build/CMakeCache.txt" && [ -f "$build/build.ninja" ] && exit
cd "$here"
report=$(cmake --fresh --preset "$1" 2>&1) || { echo "$report" >&2; exit 1; }
