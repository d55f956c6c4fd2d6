#!/usr/bin/env bash
# headers.sh FOLDER COMPILER FLAG...: compiles each header as if it were the only one. What passed once is remembered
# beside the history, for every work tree, so only new and changed headers cost time.
#
# Each header is a module: nothing that was included before it is seen in it, and whoever includes it reads the finished
# module in FOLDER instead of the text. So all together cost a thirtieth of what they cost one by one.
set -euo pipefail
passed=$(git rev-parse --path-format=absolute --git-common-dir 2>/dev/null)/passed-headers || exit 0  # no history
modules=$1
shift
[ -e "$modules/whole" ] || rm -rf "$modules"  # who ended a run early left modules that don't fit together
mkdir -p "$passed" "$modules"

headers=$(git ls-files --cached --others --exclude-standard 'src/*.h' | while read -r header; do [ ! -e "$header" ] || echo "$header"; done)
# These include each other, and only together are they whole.
pairs='platform/scene/Component.h platform/scene/SceneObject.h
assets/loader/ResourceContent.h assets/loader/ResourceManager.h'

write_module() {  # HEADER...: named by the first
    echo "module ${1//[!a-zA-Z0-9]/_} {"
    printf "header \"$PWD/src/%s\"\n" "$@"
    echo "export * }"
}
write_library() {  # what the headers include of the standard library
    local folder
    folder=$(echo '#include <vector>' | "$@" -x c++ -E - | sed -n 's|^# 1 "\(.*\)/vector" .*|\1|p' | head -1)
    echo "module std [system] {"
    sed -n 's|^#include <\([a-z_]*\)>.*|\1|p' $headers | sort -u | while read -r name; do
        [ ! -e "$folder/$name" ] || echo "explicit module $name { header \"$folder/$name\" export * }"
    done
    echo "}"
}
{
    write_library "$@"
    while read -r pair; do write_module $pair; done <<<"$pairs"
    grep -vxFf <(tr ' ' '\n' <<<"$pairs" | sed 's|^|src/|') <<<"$headers" | while read -r header; do write_module "${header#src/}"; done
} >"$modules/module.map"

new=$(paste -d ' ' <(git hash-object --stdin-paths <<<"$headers") - <<<"$headers" |
    while read -r hash header; do [ -e "$passed/$hash" ] || echo "$hash $header"; done)
[ -n "$new" ] || exit 0
rm -f "$modules/whole"
sed 's|.* src/\(.*\)|#include "\1"|' <<<"$new" |
    "$@" -w -fsyntax-only -ferror-limit=0 -x c++ -fmodules -fmodules-cache-path="$modules" \
        -fmodule-map-file="$modules/module.map" -Xclang -fmodules-local-submodule-visibility - ||
    { echo "A header needs its neighbours, or includes itself by way of another."; exit 1; }
(cd "$passed" && cut -d ' ' -f 1 <<<"$new" | xargs touch)
touch "$modules/whole"
