# Shared by ./play and ./check: installs missing packages and builds. Its messages go to the error stream, so that the
# standard output has only that of the program that runs afterwards.
set -e
project=$(cd "$(dirname "${BASH_SOURCE[0]}")" && pwd)

packages="clang-19 libclang-rt-19-dev clang-format-19 lld-19 ccache ninja-build cmake pkg-config
  libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev fonts-noto-core fonts-noto-color-emoji
  libglm-dev librecast-dev libpugixml-dev nlohmann-json3-dev libsqlitecpp-dev libsqlite3-dev libfmt-dev libspdlog-dev
  libcurl4-openssl-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev xvfb"

say() { echo "$@" >&2; }

fail() {
  say "$@"
  exit 1
}

install_packages() {
  local stamp=$project/build/.packages missing="" root=""
  [ "$(cat "$stamp" 2>/dev/null)" = "$packages" ] && return
  command -v dpkg-query >/dev/null ||
    fail "Mugwell builds on Debian 12. On this system, please install what these packages hold:" $packages
  for package in $packages; do
    dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q "install ok installed" || missing+=" $package"
  done
  if [ -n "$missing" ]; then
    if [ "$(id -u)" != 0 ]; then
      command -v sudo >/dev/null || fail "Please install as root:$missing"
      root=sudo
    fi
    say "Installing what the build needs:$missing"
    $root apt-get update -q >&2
    $root env DEBIAN_FRONTEND=noninteractive apt-get install -y -q --no-install-recommends $missing >&2
  fi
  mkdir -p "$project/build"
  echo "$packages" > "$stamp"
}

# build FOLDER TARGET CMAKE_OPTION...
build() {
  local folder=$project/build/$1 target=$2
  shift 2
  install_packages
  if [ ! -f "$folder/build.ninja" ]; then
    say "Building Mugwell. The first time takes some minutes; later only what has changed is built."
    cmake -S "$project" -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 --log-level=WARNING "$@" >&2
  fi
  (cd "$folder" && NINJA_STATUS="[%p, %f of %t] " ninja "$target" >&2)
}
