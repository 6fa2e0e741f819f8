#!/usr/bin/env bash
# Installs what is missing on Debian 12, then builds the whole project into a folder:
#   tools/setup.sh build/release -DCMAKE_BUILD_TYPE=Release
set -euo pipefail
cd "$(dirname "$0")/.."

packages=(
  g++ cmake ninja-build ccache mold
  qt6-base-dev qt6-svg-dev qt6-webengine-dev qt6-translations-l10n
  libsqlite3-dev zlib1g-dev liblzma-dev libzip-dev
  libssl-dev qtkeychain-qt6-dev
  libgstreamer1.0-dev libgstreamer-plugins-base1.0-dev
  gstreamer1.0-plugins-good gstreamer1.0-libav gstreamer1.0-alsa # what films and sounds play by
  qt6-multimedia-dev libshine-dev # the microphone, and what makes MP3 of it
  fonts-lato
  ffmpeg espeak-ng # films, sounds and voices of the sample book
  libgtest-dev libgmock-dev libbenchmark-dev
  curl # what downloads are measured by
  dbus-daemon # a desktop of its own for a test
)

as_root() {
  if [ "$(id -u)" = 0 ]; then "$@"; else sudo "$@"; fi
}

installed=$(dpkg-query --show --showformat='${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null || true)
missing=()
for package in "${packages[@]}"; do
  grep -qxF "installed $package" <<<"$installed" || missing+=("$package")
done

if [ ${#missing[@]} -gt 0 ]; then
  echo "Installing ${missing[*]}"
  as_root apt-get update -qq
  as_root env DEBIAN_FRONTEND=noninteractive apt-get install -qq --no-install-recommends "${missing[@]}"
fi

folder=$1
shift
cmake -S . -B "$folder" -G Ninja "$@" >/dev/null

# What plays movies with scripts. Without it they stand still, and all else works.
player="$folder/bin/movie-player"
if [ ! -d "$player/node_modules" ]; then
  # Only where there is none: Debian's can't stand beside others.
  command -v npm >/dev/null || as_root env DEBIAN_FRONTEND=noninteractive apt-get install -qq --no-install-recommends npm || true
  mkdir -p "$player"
  cp tools/movieplayer/package*.json "$player"
  (cd "$player" && npm ci --ignore-scripts --no-audit --no-fund --fetch-retries=1) \
    || { echo "The player of movies can't be installed: they will stand still."; rm -rf "$player/node_modules"; }
fi

quiet=()
[ -t 1 ] || quiet=(-- --quiet) # a log needs no line a file
cmake --build "$folder" "${quiet[@]}"
