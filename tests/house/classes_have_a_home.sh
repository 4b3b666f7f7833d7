#!/bin/bash
# A class with a FIELDS or METHODS line becomes known where the .cpp of its header is compiled, so there must be one.
homeless=$(grep -rlE '^\s*(FIELDS|METHODS)\(' engine game server tests tools --include=*.h 2>/dev/null |
  while read -r header; do [ -f "${header%.h}.cpp" ] || echo "$header needs a .cpp, if only to include it"; done)

echo "$homeless"
[ -z "$homeless" ]
