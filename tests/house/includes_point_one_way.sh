#!/bin/bash
# engine/ never includes the game; a header of the game never includes one of an area that game/areas.txt lists later.
areas=$(sed 's/ .*//' game/areas.txt)

wrong=$(
  for folder in game/*/; do
    [ -d "$folder" ] && ! grep -qx "$(basename "$folder")" <<<"$areas" && echo "$folder is missing in game/areas.txt"
  done
  grep -rnE '^#include "(game|server)/' engine
  grep -rnoE --include='*.h' '^#include "game/[a-z_]+/' game | awk -F'[:/]' -v areas="$areas" '
    BEGIN { split(areas, names, "\n"); for (i in names) place[names[i]] = i }
    { from = $2; to = $(NF - 1) }
    place[to] + 0 > place[from] + 0 { print $0 ": " from " comes before " to " in game/areas.txt" }')

echo "$wrong"
[ -z "$wrong" ]
