# Shared by ./play and ./check: installs what is missing and builds.
set -e
cd "$(dirname "${BASH_SOURCE[0]}")"

packages="clang-19 libclang-rt-19-dev mold ccache ninja-build cmake pkg-config
  libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev fonts-noto-core fonts-noto-color-emoji
  libglm-dev librecast-dev libpugixml-dev nlohmann-json3-dev libsqlitecpp-dev libsqlite3-dev libfmt-dev libspdlog-dev
  libcurl4-openssl-dev libssl-dev libgtest-dev libgmock-dev libbenchmark-dev"

install_packages() {
  local stamp=build/.packages
  [ "$(cat $stamp 2>/dev/null)" = "$packages" ] && return
  local missing=""
  if ! command -v dpkg-query >/dev/null; then
    echo "Mugwell builds on Debian 12. On this system, please install what these packages hold:" $packages >&2
    exit 1
  fi
  for package in $packages; do
    dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q "install ok installed" || missing+=" $package"
  done
  if [ -n "$missing" ]; then
    local root=""
    if [ "$(id -u)" != 0 ]; then
      command -v sudo >/dev/null || { echo "Please install as root:$missing" >&2; exit 1; }
      root=sudo
    fi
    $root apt-get update -q
    DEBIAN_FRONTEND=noninteractive $root apt-get install -y -q --no-install-recommends $missing
  fi
  mkdir -p build
  echo "$packages" > $stamp
}

# build FOLDER TARGET CMAKE_OPTION...
build() {
  local folder=build/$1 target=$2
  shift 2
  install_packages
  if [ ! -f "$folder/build.ninja" ]; then
    cmake -S . -B "$folder" -G Ninja -DCMAKE_CXX_COMPILER=clang++-19 "$@"
  fi
  ninja -C "$folder" "$target"
}
