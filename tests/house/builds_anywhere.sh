#!/bin/bash
# What ./play and ./test build with also works in a folder with an odd name, after that was copied or moved, after packages
# brought other headers, and where nothing can be written. A tiny program stands for the game.
set -e
here=$PWD
away=$(mktemp -d)
trap 'chmod -R u+w "$away"; rm -rf "$away"' EXIT
chmod 755 "$away"

export PACKAGES=$away/packages
odd="$away/somebody's first (1) [2] \$HOME"
mkdir -p "$odd"/{engine,game,tools,build/media,build/generated} "$PACKAGES"
cd "$odd"
cp "$here"/tools/{set_up.sh,compile,units.cmake,bake.sh,forget_old_headers.py,packages.txt} tools
cp tools/packages.txt build
cp "$here/CMakePresets.json" .
touch game/shared.txt
{
  echo 'cmake_minimum_required(VERSION 3.25)
    project(tiny CXX)
    set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile)
    include_directories(${CMAKE_SOURCE_DIR})
    include_directories(SYSTEM $ENV{PACKAGES})
    include(tools/units.cmake)
    precompiled(engine engine/precompiled.h)
    objects(engine FROM engine PRECOMPILED engine)
    program(tool engine/main.cpp engine)
    add_custom_target(media)'
  sed -n '/^function(pack/,/^endfunction/p' "$here/CMakeLists.txt"
  echo 'pack(content tool engine)'
} >CMakeLists.txt
echo '#include "brought.h"' >engine/precompiled.h
echo 'int Answer() { return brought; }' >engine/answer.cpp
echo '#include <fstream>
  int Answer();
  int main(int, char** words) { std::ofstream(words[1]) << Answer(); }' >engine/main.cpp

# bring NUMBER: as a package does, with the date on which it was packed
bring() {
  echo "constexpr int brought = $1;" >"$PACKAGES/brought.h"
  touch -d 2020-01-01 "$PACKAGES/brought.h"
}

# expect NUMBER WHEN: a build tells of its steps, and of nothing else
expect() {
  bash -c '. tools/set_up.sh; build play content' >"$away/log" 2>&1 && [ "$(cat build/play/content.pack)" = "$1" ] &&
    ! grep -v "^\[" "$away/log" && return
  cat "$away/log"
  echo "It doesn't build $2"
  exit 1
}

bring 1
expect 1 "in a folder with an odd name"
expect 1 "at the next start"
if grep Building "$away/log"; then echo "It compiles anew at each start"; exit 1; fi

bring 1000
touch -d 2020-01-02 build/play/CMakeFiles/packages.seen  # so that packages came since
expect 1000 "after packages brought other headers"

sed -i 's/"Release"/"Debug"/' CMakePresets.json
expect 1000 "with other presets"
grep -q "BUILD_TYPE.*Debug" build/play/CMakeCache.txt || { echo "It goes on with earlier presets"; exit 1; }

cp -a . "../second"
cd ../second
sed -i 's/return/return 1 +/' engine/answer.cpp
expect 1001 "after it was copied"

cd ..
mv second third
cd third
expect 1001 "after it was moved"

chmod -R a-w .
as_somebody=$([ "$(id -u)" != 0 ] || echo setpriv --reuid 65534 --clear-groups)
$as_somebody bash -c '. tools/set_up.sh; build play content' 2>"$away/log" ||
  { cat "$away/log"; echo "It stops where nothing can be written"; false; }
