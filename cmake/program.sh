#!/usr/bin/env bash
# Builds what ./play, ./view and ./world start, from the project's root: cmake/program.sh LOG PROGRAM...
set -euo pipefail
log=build/play/$1.log; shift
./install
cmake/configure.sh play
build=(cmake --build --preset play --target "$@")
if [ ! -x "build/play/$1" ]; then
    echo "Building; the first time takes a while." >&2
    [ ! -t 2 ] || exec "${build[@]}" >&2  # where somebody waits, he sees how far it is
fi
"${build[@]}" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
