#!/bin/bash
unformatted=$(find engine game server tests tools -name '*.h' -o -name '*.cpp' 2>/dev/null |
  xargs -P4 -n25 clang-format-19 --dry-run 2>&1 | sed -n 's/^\([^ :]*\):[0-9].*/\1/p' | sort -u)

[ -z "$unformatted" ] || echo "Mend with: clang-format-19 -i" $unformatted
[ -z "$unformatted" ]
