# Shared by play, test and bench: what has to be there before the program can be built, and the build itself.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(
    g++ cmake ninja-build ccache mold pkg-config
    libbullet-dev libbox2d-dev libsdl2-dev libgles-dev libgl1-mesa-dri libopenal-dev libstb-dev
    libfreetype-dev libicu-dev fonts-dejavu-core fonts-droid-fallback fonts-nanum
    libcurl4-openssl-dev zlib1g-dev libssl-dev nlohmann-json3-dev
    libgtest-dev libgmock-dev libbenchmark-dev
)

install_missing() {
    local installed missing
    installed=$(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "${packages[@]}" 2>/dev/null || true)
    missing=()
    for package in "${packages[@]}"; do
        [[ $'\n'$installed$'\n' == *$'\n'"installed $package"$'\n'* ]] || missing+=("$package")
    done
    ((${#missing[@]})) || return 0

    local root=()
    if ((EUID != 0)); then
        if ! command -v sudo >/dev/null; then
            echo "Please install these packages as root first: ${missing[*]}" >&2
            exit 1
        fi
        root=(sudo)
    fi
    echo "Installing ${missing[*]}"
    if ! { "${root[@]}" apt-get update -qq &&
        "${root[@]}" env DEBIAN_FRONTEND=noninteractive apt-get install -qq -y --no-install-recommends "${missing[@]}" >/dev/null; }; then
        echo "These packages could not be installed: ${missing[*]}" >&2
        exit 1
    fi
}

# build Release game: builds a target, or everything, in build/release.
build() {
    local folder=build/${1,,}
    [[ -f $folder/build.ninja ]] || cmake -S . -B "$folder" -G Ninja -DCMAKE_BUILD_TYPE="$1" >/dev/null
    ninja -C "$folder" "${@:2}"
}

install_missing
