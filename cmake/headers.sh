#!/usr/bin/env bash
# headers.sh COMPILER FLAG...: compiles each header as if it were the only one. What passed once is remembered beside the
# history, for every work tree, so only new and changed headers cost time.
set -euo pipefail
passed=$(git rev-parse --path-format=absolute --git-common-dir 2>/dev/null)/passed-headers || exit 0  # no history
mkdir -p "$passed"
compiler="$* -w -fsyntax-only -x c++ -"
export passed compiler
check() {  # HASH HEADER
    echo "#include \"${2#src/}\"" | $compiler || { echo "$2 needs its neighbours"; exit 1; }
    touch "$passed/$1"
}
export -f check
headers=$(git ls-files --cached --others --exclude-standard 'src/*.h' | while read -r header; do [ -e "$header" ] && echo "$header"; done)
paste -d ' ' <(git hash-object --stdin-paths <<<"$headers") - <<<"$headers" |
    while read -r hash header; do [ -e "$passed/$hash" ] || echo "$hash $header"; done |
    xargs -r -P 4 -L 1 bash -c 'check "$@"' -
