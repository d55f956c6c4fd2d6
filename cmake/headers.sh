#!/usr/bin/env bash
# headers.sh MEMORY COMPILER FLAG...: compiles headers by themselves, each as if it were the only one. Those that this
# branch changes are enough, since main holds only such that passed; HEADERS=all takes every one. What passed once is
# remembered in the folder MEMORY.
set -euo pipefail
memory=$1; shift
mkdir -p "$memory"
if [ "${HEADERS:-}" = all ]; then
    headers=$(git ls-files 'src/*.h')
else
    base=$(git merge-base main HEAD 2>/dev/null) || exit 0  # a copy without history
    headers=$(git diff --name-only --diff-filter=d "$base" -- 'src/*.h')
fi
check() {
    local memory=$1 header=$2; shift 2
    local passed=$memory/$(git hash-object "$header")
    [ -e "$passed" ] && return
    echo "#include \"${header#src/}\"" | "$@" -w -fsyntax-only -x c++ - || { echo "$header needs its neighbours"; exit 1; }
    touch "$passed"
}
export -f check
printf '%s' "$headers" | xargs -r -P 4 -I HEADER bash -c 'check "$@"' - "$memory" HEADER "$@"
