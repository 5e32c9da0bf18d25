# Shared by play, test and bench: what has to be there before the program can be built, and the build itself.
set -euo pipefail
cd "$(dirname "${BASH_SOURCE[0]}")/.."

packages=(
    g++ cmake ninja-build ccache mold pkg-config
    libbullet-dev libbox2d-dev libsdl2-dev libgles-dev libgl1-mesa-dri libopenal-dev libstb-dev
    libfreetype-dev libicu-dev fonts-dosis fonts-dejavu-core fonts-droid-fallback fonts-nanum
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

# Says in one line how far the build is; whatever else the compiler writes is shown as it is.
show_progress() {
    local line percent told=-10 started=$SECONDS left
    while IFS= read -r line; do
        if [[ $line =~ ^\[([0-9]+)/([0-9]+)\]\ [A-Z] ]]; then
            percent=$((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
            ((BASH_REMATCH[2] > 20)) || continue
            if [[ -t 1 ]]; then
                left=""
                ((percent < 5)) || left=", about $(((SECONDS - started) * (100 - percent) / percent / 60 + 1)) min left"
                printf '\r  %d %%%s \033[K' "$percent" "$left"
            elif ((percent >= told + 10)); then
                echo "  $percent %"
                told=$percent
            fi
        elif [[ $line != "ninja: "* && $line != "-- "* || $line == *error* || $line == *stopped* ]]; then
            [[ -t 1 ]] && printf '\r\033[K'
            printf '%s\n' "$line"
        fi
    done
    [[ -t 1 ]] && printf '\r\033[K'
    return 0
}

# build release game "then it starts": builds a target, or all, in build/release, and says what comes next.
build() {
    local folder=build/$1
    # A project folder that was moved or copied brings a build that still reads and writes in the old place.
    if [[ -f $folder/CMakeCache.txt && ! $(sed -n 's/^CMAKE_HOME_DIRECTORY:INTERNAL=//p' "$folder/CMakeCache.txt") -ef . ]]; then
        rm -rf "$folder"
    fi
    if [[ ! -f $folder/build.ninja ]]; then
        echo "Building for the first time takes a few minutes, $3."
        cmake --preset "$1" >/dev/null
    fi
    NINJA_STATUS="[%f/%t] " ninja -C "$folder" "$2" | show_progress
}

install_missing
