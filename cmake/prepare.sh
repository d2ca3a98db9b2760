# For ./run and ./test: packages and the build. Expects $root, the project's folder.

# The comment at the top of a script.
what_it_does() {
  sed -n '2,/^[^#]/s/^# \{0,1\}//p' "$1"
}

# What the app itself says to --help, read where it has it: this must not wait for a build.
app_options() {
  echo
  awk -F'"' '/^ +(return )?"  --/ { sub(/\\n$/, "", $2); print $2 }' "$root/engine/player/Options.cpp"
  awk -F'"' '/^    \{"[a-z]+", ".*&Set/ { printf "    %-13s%s\n", $2 "=", $4 }' "$root/engine/device/DeviceSettings.cpp"
}

# Installs the Debian packages of packages.txt that this machine lacks. Says nothing when all are there.
install_packages() {
  local missing
  missing=$(comm -23 <(grep -v '^#' "$root/packages.txt" | sort -u) \
    <(dpkg-query -W -f '${Package} ${db:Status-Status}\n' | sed -n 's/ installed$//p' | sort -u))
  [ -z "$missing" ] && return
  echo "Installing Debian packages:" $missing >&2
  local admin=
  if [ "$(id -u)" != 0 ]; then
    admin=sudo
    command -v sudo > /dev/null || { echo "This needs the administrator: apt-get install" $missing >&2; exit 1; }
  fi
  $admin apt-get update -qq > /dev/null
  $admin env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing > /dev/null
}

# Of what CMake and Ninja say: the problems, and first how much there is to do when that takes a while.
only_news() {
  local line told=
  while IFS= read -r line; do
    case $line in
      "["*/[0-9][0-9]*"] "*)
        [ -n "$told" ] || echo "Building what has changed, in $(expr "$line" : '[^/]*/\([0-9]*\)') steps."
        told=yes ;;
      "["*/[0-9]"] "* | "-- "* | "ninja: Entering "* | "ninja: no work "*) ;;
      *) printf '%s\n' "$line" ;;
    esac
  done >&2
}

# configure FOLDER OPTIONS: once. Ninja does it again when it has to.
configure() {
  [ -f "$1/build.ninja" ] ||
    cmake -S "$root" -B "$1" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 --log-level=NOTICE "${@:2}" >&2
}

# build FOLDER OPTIONS -- TARGETS. Standard output stays free for the app and the tests.
build() {
  local folder=$1 options=()
  shift
  # Somebody else has built it, and this account may only play.
  [ -x "$folder/bin/vornalet" ] && [ ! -w "$folder" ] && return
  while [ "$1" != -- ]; do options+=("$1"); shift; done
  shift
  if [ ! -f "$folder/.built" ]; then
    echo "Building. The first time takes some minutes." >&2
    configure "$folder" "${options[@]}"
    ninja -C "$folder" "$@" >&2
    touch "$folder/.built"
  else
    ninja -C "$folder" "$@" 2>&1 | only_news
  fi
}
