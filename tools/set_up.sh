# Installs what tools/packages.txt lists and this machine lacks. Read by play, test and bench: `. tools/set_up.sh`
#
# build/packages.txt is a copy of the list as of the last time, so that all this costs one comparison.

set -e

# Somebody else's folder, or one on a disc, is taken as it is.
may_write() { mkdir -p build 2>/dev/null && [ -w build ]; }

# take_turn NAME: the rest of this shell runs alone. ./play and ./test may be started side by side, and share build/.
take_turn() {
  mkdir -p build
  exec 9>"build/$1.lock"
  flock -n 9 || { echo "Waiting for another build here" >&2; flock 9; }
}

# as_root COMMAND
as_root() {
  if [ "$(id -u)" = 0 ]; then
    sh -c "$1"
  elif sudo -n true 2>/dev/null || { command -v sudo >/dev/null && id -nG | grep -qw sudo; }; then
    sudo sh -c "$1"
  else
    su - -c "$1" </dev/tty
  fi
}
asks_for_password() { [ "$(id -u)" != 0 ] && ! sudo -kn true 2>/dev/null; }

install_debian_packages() {
  local missing
  # There are several builds of libcurl, of which a machine can have one: each will do.
  missing=$(comm -23 <(sort -u) <(dpkg-query -W -f '${db:Status-Abbrev} ${Package}\n' |
    sed -n 's/^.i  *//; T; s/^libcurl4-.*-dev$/libcurl4-openssl-dev/; p' | sort -u))
  [ -n "$missing" ] || return 0
  echo "Installing" $missing
  as_root "apt-get update -qq && DEBIAN_FRONTEND=noninteractive \
    apt-get install -o DPkg::Lock::Timeout=600 -qq -y --no-remove --no-install-recommends $(echo $missing) >/dev/null" ||
    { echo "As root, run: apt-get install" $missing >&2; return 1; }
}

install_npm() { command -v npm >/dev/null || echo npm | install_debian_packages; }

# For tools/media.sh: npm brings hundreds of small packages, which come while the compiler is at work.
install_npm_packages() {
  cmp -s tools/packages.txt build/npm/packages.txt && return
  install_npm
  mkdir -p build/npm
  npm install --prefix build/npm --no-save --no-audit --no-fund --loglevel=error \
    $(sed -n 's/^npm //p' tools/packages.txt) >/dev/null
  cp tools/packages.txt build/npm/packages.txt
}

# The headers of phones are only unpacked: installed, they would take the place of those that this machine may have.
unpack_phones() (
  take_turn phones
  cmp -s tools/packages.txt build/phones/packages.txt && return
  rm -rf build/phones.new
  mkdir -p build/phones.new/lists/partial
  cd build/phones.new
  # The machine's own lists may be old or gone, and only root renews them.
  apt="apt-get -qq -o Dir::State::Lists=./lists -o Dir::Cache=./lists -o APT::Sandbox::User=root"
  $apt update || true  # somebody else's source may be gone
  $apt download $(sed -n 's/^phones //p' ../../tools/packages.txt)
  for package in *.deb; do dpkg -x "$package" .; done
  rm -r ./*.deb lists
  cp ../../tools/packages.txt .
  rm -rf ../phones
  mv ../phones.new ../phones
)

set_up() {
  cmp -s tools/packages.txt build/packages.txt && return
  mkdir -p build
  {
    sed -n 's/^apt //p' tools/packages.txt
    ! asks_for_password || command -v npm >/dev/null || echo npm  # nobody could answer later
  } | install_debian_packages
  cp tools/packages.txt build/packages.txt
}

# prepare PRESET
prepare() {
  local seen=build/$1/CMakeFiles/packages.seen home
  home=$(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "build/$1/CMakeCache.txt" 2>/dev/null) || true  # none yet
  # What was made before the folder was moved or copied names that place.
  if [ ! -e "$seen" ] || [ CMakePresets.json -nt "$seen" ] || [ ! "$home" -ef . ]; then
    cmake --preset "$1" --fresh >/dev/null
  elif [ /var/lib/dpkg/status -nt "$seen" ]; then
    tools/forget_old_headers.py "build/$1" "$seen"
  else
    return 0
  fi
  touch "$seen"
}

# build PRESET [TARGET...]
build() (
  preset=$1; shift
  if ! may_write; then echo "Nothing can be written here, so nothing is built anew" >&2; return; fi
  take_turn "$preset"
  prepare "$preset"
  cmake --build --preset "$preset" ${1:+--target "$@"} 9>&-
)

if may_write; then (take_turn set_up; set_up </dev/null 9>&-); fi
