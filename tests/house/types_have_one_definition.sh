#!/bin/bash
# Two classes of one name in one namespace become one when the program is linked, and corrupt memory. Those that only one
# .cpp file knows can lie in a nameless namespace, or be called by a name of their own.
find engine game server tests tools -name '*.h' -o -name '*.cpp' 2>/dev/null | sort | xargs awk '
  FNR == 1 { depth = 0 }
  /^namespace .*{$/ { names[++depth] = $2 == "{" ? FILENAME : $2 }
  /^}  \/\/ namespace/ { --depth }
  /^(struct|class|enum class|union) [A-Za-z_0-9]+ .*{/ {
    name = $2 == "class" ? $3 : $2
    path = ""
    for (i = 1; i <= depth; i++) path = path names[i] "::"
    path = path name
    if (path in seen) { print FILENAME ":" FNR ": " path " is also defined in " seen[path]; wrong = 1 }
    seen[path] = FILENAME ":" FNR
  }
  END { exit wrong }'
