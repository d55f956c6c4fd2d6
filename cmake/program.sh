#!/usr/bin/env bash
# Builds what ./play, ./view and ./world start, from the project's root: cmake/program.sh LOG PROGRAM...
set -euo pipefail
log=build/play/$1.log; shift
./install
cmake/configure.sh play
[ -x "build/play/$1" ] || echo "Building; the first time takes a few minutes." >&2
cmake --build --preset play --target "$@" >"$log" 2>&1 || { cat "$log" >&2; exit 1; }
