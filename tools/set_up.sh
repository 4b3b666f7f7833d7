# Installs what tools/packages.txt lists and this machine lacks. Read by play, test and bench: `. tools/set_up.sh`
#
# build/packages.txt is a copy of the list as of the last time, so that all this costs one comparison.

set -e

# take_turn NAME: the rest of this shell runs alone. ./play and ./test may be started side by side, and share build/.
take_turn() {
  mkdir -p build
  exec 9>"build/$1.lock"
  flock 9
}

as_root() { if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi; }

install_debian_packages() {
  local missing
  missing=$(comm -23 <(sort -u) <(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' | sed -n 's/^ii  *//p' | sort -u))
  [ -n "$missing" ] || return 0
  echo "Installing" $missing
  as_root apt-get update -qq
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends $missing >/dev/null
}

install_npm_packages() {
  command -v npm >/dev/null || echo npm | install_debian_packages
  npm install --prefix build/npm --no-save --no-audit --no-fund --loglevel=error "$@" >/dev/null
}

set_up() {
  cmp -s tools/packages.txt build/packages.txt && return
  mkdir -p build/npm
  sed -n 's/^apt //p' tools/packages.txt | install_debian_packages
  local packages
  packages=$(sed -n 's/^npm //p' tools/packages.txt)
  [ -z "$packages" ] || install_npm_packages $packages
  cp tools/packages.txt build/packages.txt
}

# build PRESET [TARGET...]
build() (
  preset=$1; shift
  take_turn "$preset"
  [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >/dev/null
  cmake --build --preset "$preset" ${1:+--target "$@"} 9>&-
)

(take_turn set_up; set_up </dev/null 9>&-)
