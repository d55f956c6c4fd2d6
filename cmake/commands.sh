#!/usr/bin/env bash
# commands.sh FOLDER: links there the commands that a new system has after ./install, so that no test passes only where
# somebody has installed more.
set -euo pipefail
folder=$1
eval "$(sed -n '/^packages=(/,/^)/p' install)"
basic=$(dpkg-query -W -f='${Priority} ${Package}\n' | sed -nE 's/^(required|important) //p')
all=$(apt-cache depends --installed --recurse --no-{recommends,suggests,conflicts,breaks,replaces,enhances} \
    "${packages[@]}" $basic | grep '^[a-z0-9]')
# Beside a game or an emulator, a library may be there for two machines; then dpkg wants to know which of them.
all=$(dpkg-query -W -f='${binary:Package}\n' $all 2>/dev/null || true)
rm -rf "$folder"
mkdir -p "$folder"
{ dpkg -L $all 2>/dev/null || true; } | grep -E '^(/usr)?/s?bin/[^/]+$' | xargs ln -sft "$folder"
# The project came with git; the others are names of whichever program was chosen, and no package has them.
ln -sft "$folder" $(type -P git awk which)
