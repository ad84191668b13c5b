#!/usr/bin/env bash
# How much work a second start is: the processor time of the whole program, its server included, until the home screen can be
# used. The clock is moved by hand, so the splash's own waits take no time. Build first (tools/build); PRESET=release
# measures that build.
set -euo pipefail
cd "$(dirname "$(readlink -f "$0")")/.."
folder=$(mktemp -d)
trap 'rm -rf "$folder"' EXIT
play() {
  printf '%s\n' "$@" > "$folder/story"
  "build/${PRESET:-game}/dozarodev" --headless --no-pictures --data "$folder/data" --journey "$folder/story" \
    > "$folder/log" 2>&1 || { cat "$folder/log"; exit 1; }
}
play 'player 60' home
TIMEFORMAT='%U s in the program, %S s in the system'
for _ in 1 2 3; do time play 'until LevelBtn'; done
