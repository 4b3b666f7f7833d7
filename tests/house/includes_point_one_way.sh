#!/bin/bash
# engine/ never includes the game, and neither includes tests/; a header of the game never includes one of an area that
# game/areas.txt lists later. The backend, and whatever it shares with the game, includes nothing of the game but what
# game/shared.txt lists.
areas=$(sed 's|[ /].*||' game/areas.txt | uniq)
shared=$(sed 's|^|game/|; s|\.cpp$|.h|' game/shared.txt)

wrong=$(
  for folder in $(find game -mindepth 2 -type f | cut -d/ -f2- | sed 's|/[^/]*$||' | cut -d/ -f1,2 | sort -u); do
    grep -q "^$folder " game/areas.txt || echo "$folder is missing in game/areas.txt"
  done
  grep -rnE '^#include "(game|server)/' engine
  grep -rnE '^#include "(tests|tools)/' engine game server
  grep -rnoE --include='*.h' '^#include "game/[a-z_]+/' game/*/ | awk -F'[:/]' -v areas="$areas" '
    BEGIN { split(areas, names, "\n"); for (i in names) place[names[i]] = i }
    { from = $2; to = $(NF - 1) }
    place[to] + 0 > place[from] + 0 { print $0 ": " from " comes before " to " in game/areas.txt" }'
  grep -rnoE '^#include "game/[^"]*"' server $shared $(sed -n 's|.*\.cpp$|game/&|p' game/shared.txt) |
    grep -vF "$(sed 's|.*|"&"|' <<<"$shared")" | sed 's|$|: missing in game/shared.txt|')

echo "$wrong"
[ -z "$wrong" ]
