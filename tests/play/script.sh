#!/usr/bin/env bash
# Tries ./play with the real server and a stand-in for the game: script.sh GAMESERVER GAME
set -euo pipefail
server=$(realpath "$1") game=$(realpath "$2") project=$PWD
root=$(mktemp -d)
place=$root/'Zoë of the 島'  # homes are called like those who live there
end() {
    kill $(jobs -p) $(cat "$place"/*/*.browser 2>/dev/null) 2>/dev/null || true
    rm -rf "$root"
}
trap end EXIT
trap 'exit 130' INT TERM HUP
fail() { echo "FAILED: $1" >&2; exit 1; }
until_true() {  # for up to a minute: a loaded machine takes its time
    for _ in {1..600}; do if eval "$1"; then return; fi; sleep 0.1; done
    fail "$1"
}

# A project that has moved is prepared anew.
mkdir -p "$root/here/cmake"
cp "$project/cmake/configure.sh" "$root/here/cmake"
echo 'project(Moved NONE)' >"$root/here/CMakeLists.txt"
echo '{"version": 3, "configurePresets": [{"name": "play", "generator": "Ninja", "binaryDir": "build/play"}]}' \
    >"$root/here/CMakePresets.json"
(cd "$root/here" && cmake/configure.sh play)
mv "$root/here" "$root/there"
(cd "$root/there" && cmake/configure.sh play && cmake --build build/play >/dev/null) ||
    fail "a project that has moved can't be built"

# What ./play needs around it. The game opens a browser that outlives it, and tells what it was given.
mkdir -p "$place/bin"
ln -s /bin/true "$place/bin/cmake"
export PATH=$place/bin:$PATH
for user in ann ben; do
    mkdir -p "$place/$user/build/play"
    cp "$project/play" "$place/$user"
    ln -s "$project/cmake" "$project/config" "$project/content" "$place/$user"
    ln -s /bin/true "$place/$user/install"
    ln -s "$server" "$place/$user/build/play/gameserver"
    touch "$place/$user/build/play/build.ninja"
    cat >"$place/$user/build/play/game" <<'END'
#!/usr/bin/env bash
grep -m1 -o 'http://[0-9.:]*' "$GAME_SETTINGS" >"$GAME_DATA_FOLDER.address"
readlink /proc/$$/fd/9 >lock || true
echo $$ >game.pid
sleep 1000 >/dev/null 2>&1 & echo $! >>"$GAME_DATA_FOLDER.browser"
wait
END
    chmod +x "$place/$user/build/play/game"
done
open_for() {
    (cd "$place/$1" && GAME_DATA_FOLDER=$place/$1/data exec ./play "${@:2}") &
    until_true "[ -s '$place/$1/game.pid' ]"
}
address_of() { cat "$place/$1/${2:-data}.address"; }
server_of() { pgrep -P "$1" gameserver || true; }
has_ended() { ! grep -qs '^State:.[^Z]' "/proc/$1/status"; }  # in a container it may stay as a zombie
answers() { curl -s --max-time 1 -o /dev/null "$1"; }

children=()
open_for ann
ann=$!
open_for ben
ben=$!
[ "$(address_of ann)" != "$(address_of ben)" ] || fail "two players share a server"
answers "$(address_of ann)" || fail "nobody answers the game"
[ ! -s "$place/ann/lock" ] || fail "the game holds the lock: $(cat "$place/ann/lock")"

# Those who start from the same folder at the same moment have a server each.
for child in cleo dave eve finn; do
    (cd "$place/ben" && GAME_DATA_FOLDER=$place/ben/$child exec ./play) &
    children+=($!)
done
until_true "[ \$(cat '$place'/ben/{cleo,dave,eve,finn}.address 2>/dev/null | sort -u | wc -l) = 4 ]"
kill "${children[@]}"

# The server dies, and is found where it was.
kill -9 "$(server_of $ann)"
until_true "answers $(address_of ann)"

# Another server that keeps the same players is found by its folder, and replaced when it ends.
GAME_DATA_FOLDER=$place/ann/data "$server" --own-port >"$place/second" &
until_true "grep -q ' listens at ' '$place/second'"
kill $!
grep -q " listens at $(address_of ann)$" "$place/second" || fail "the server that runs already was not found"

# A second ./play is refused, or gives the first one the link.
(cd "$place/ann" && GAME_DATA_FOLDER=$place/ann/data ./play 2>/dev/null) && fail "the game opens twice"
(cd "$place/ann" && GAME_DATA_FOLDER=$place/ann/data ./play pellmoor://invite/CODE 2>/dev/null)
[ "$(cat "$place/ann/data/followed.link")" = pellmoor://invite/CODE ] || fail "the link got lost"

# Killed hard, all that it has started ends; what the game has opened may stay.
servant=$(server_of $ann)
kill -9 $ann
until_true "has_ended $servant && has_ended $(cat "$place/ann/game.pid")"
rm "$place/ann/game.pid"
open_for ann
kill $(cat "$place"/*/*.browser) $ben 2>/dev/null || true

# A Turkish player's small letters are those of everybody's addresses.
for name in ISLES isles; do
    (cd "$place/ben" && LC_ALL=tr_TR.UTF-8 GAME_DATA_FOLDER=$place/ben/far exec ./play --server "https://$name.example.org") &
    until_true "[ -d '$place/ben/far-on-https___isles.example.org' ]"
    kill $!
    wait $! || true
    until_true "flock -n '$place/ben/far-on-https___isles.example.org.lock' true"  # what it was about to start ends, too
    rm -r "$place/ben/far-on-https___isles.example.org"
done

# Where somebody else has built the game, a guest plays it, and leaves nothing there.
mkdir "$place/guest"
as_guest=()
if [ "$(id -u)" = 0 ]; then  # who may write everywhere
    as_guest=(setpriv --reuid 65534 --regid 65534 --clear-groups)
    chown 65534 "$place/guest"
    chmod a+rx "$root"
fi
if "${as_guest[@]}" [ -x "$server" ]; then
    chmod a-w "$place/ben" "$place/ben/build/play"
    (cd / && GAME_DATA_FOLDER=$place/guest/data exec "${as_guest[@]}" "$place/ben/play") 2>/dev/null &
    until_true "[ -s '$place/guest/data.address' ]"
    answers "$(address_of guest)" || fail "a guest has no server"
    kill $!
    chmod u+w "$place/ben" "$place/ben/build/play"
fi

# Without somebody who reads what they say, both go on, and no file gets it instead.
GAME_DATA_FOLDER=$place/mute "$server" --own-port >&- &
until_true "[ -s '$place/mute/gameserver/.lock' ]"
kill $!
wait $! || true
grep -qx 'http://127.0.0.1:[0-9]*' "$place/mute/gameserver/.lock" || fail "the lock holds what the server says"
GAME_DATA_FOLDER=$place/mute GAME_CACHE_FOLDER=$place/cache "$game" --frames 100 2> >(true) ||
    fail "the game ends with whoever reads its log"

# A crash tells where it was.
GAME_DATA_FOLDER=$place/data GAME_CACHE_FOLDER=$place/cache "$game" --frames 100000 2>"$place/log" &
until_true "[ -s '$place/log' ]"
kill -SEGV $!
wait $! || true
grep -q "has crashed: Segmentation fault" "$place/log" || fail "the crash left nothing: $(cat "$place/log")"
