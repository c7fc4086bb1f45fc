# Sourced by ./play and ./test: installs what is missing, builds, bakes.

JOBS=${JOBS:-$(nproc)}

# Where ccache is installed: only so does it keep what a precompiled header goes into. Clones beside each other share it.
export CCACHE_BASEDIR=${CCACHE_BASEDIR:-$(dirname "$PWD")} CCACHE_NOHASHDIR=1 CCACHE_PCH_EXTSUM=1 CCACHE_IGNOREOPTIONS=-Xclang
export CCACHE_SLOPPINESS=pch_defines,time_macros

# step NAME LOG COMMAND...: says how far the command is, once it takes a while, and keeps its lines to the log unless it fails.
# It knows the progress lines of ninja and apt.
step() {
    local name=$1 log=$2
    shift 2
    "$@" 2>&1 | {
        local line percent shown= from=$((SECONDS + 2)) # quick steps pass in silence
        while IFS= read -r line; do
            if [[ $line =~ ^progress\ *([0-9]+)% ]]; then percent=${BASH_REMATCH[1]}
            elif [[ $line =~ ^dlstatus:[0-9]+:([0-9]+) ]]; then percent=$((BASH_REMATCH[1] / 2))
            elif [[ $line =~ ^pmstatus:.*:([0-9]+)\.[0-9]+: ]]; then percent=$((50 + BASH_REMATCH[1] / 2))
            else printf '%s\n' "$line"; continue
            fi
            ((SECONDS >= from)) || continue
            if [ -t 2 ]; then printf '\r%s: %d%%\e[K' "$name" "$percent" >&2
            elif [ "$shown" != $((percent / 20)) ]; then echo "$name: $percent%" >&2
            fi
            shown=$((percent / 20))
        done >"$log"
        if [ -n "$shown" ] && [ -t 2 ]; then echo >&2; fi
    } || { cat "$log"; exit 1; }
}

# Clang 19 is had on Debian 12 and 13 and on Ubuntu 24.04; elsewhere the newest that is there does as well.
clang_version() {
    if command -v clang++-19 >/dev/null || apt-cache show clang-19 &>/dev/null; then
        echo 19
    else
        apt-cache pkgnames clang- | sed -n 's/^clang-\([0-9]*\)$/\1/p' | sort -n | tail -n 1
    fi
}

missing_packages() {
    CLANG=$(clang_version)
    comm -23 <(sed "s/#.*//; s/ //g; /^$/d; s/-19$/-$CLANG/" packages.txt | sort) \
        <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' 2>/dev/null | sed -n 's/^ii  *//p' | sort -u)
    command -v npm >/dev/null || echo npm # by command: where Node.js came from elsewhere, Debian's npm refuses to install
}

install_missing() {
    mkdir -p build
    if [ -n "$(missing_packages)" ]; then
        local root=
        if [ "$(id -u)" != 0 ]; then
            root=sudo
            command -v sudo >/dev/null && sudo true || { printf 'Run this as root, then try again:\n\n  apt-get install --no-install-recommends %s\n\n' "$(missing_packages | xargs)"; exit 1; }
        fi
        step "Package lists" build/packages.log $root apt-get update -q # a new system has none, and then knows of no clang
        echo "Installing $(missing_packages | wc -l) packages of packages.txt" >&2
        step Packages build/packages.log $root env DEBIAN_FRONTEND=noninteractive apt-get install -y -q -o APT::Status-Fd=1 \
            -o DPkg::Lock::Timeout=300 --no-install-recommends $(missing_packages)
    fi
    CLANG=$(clang_version)
    if ! cmp -s package-lock.json node_modules/.installed; then
        echo "Fetching icons and fonts" >&2
        step Icons build/packages.log npm ci --loglevel=error --no-progress
        cp package-lock.json node_modules/.installed
    fi
}

# build PRESET TARGET...: two runs in one folder wait for each other.
build() {
    local preset=$1 log=build/$1/build.log
    shift
    mkdir -p "build/$preset"
    (
        flock 9
        install_missing
        [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" -D CMAKE_CXX_COMPILER=clang++-$CLANG >"$log" 2>&1 || { cat "$log"; exit 1; }
        # A system update's headers are older than what was built of the former ones: ninja keeps that, and clang refuses it.
        local header=CMakeFiles/precompiled.dir/cmake_pch.hxx.pch
        (cd "build/$preset" && [ -z "$(find $(ninja -t deps $header | grep ' /usr/') -cnewer $header 2>/dev/null)" ] || rm $header)
        NINJA_STATUS='progress %p ' step Compiling "$log" ninja -j "$JOBS" -C "build/$preset" "$@"
        grep -a -A4 'warning: ' "$log" >&2 || true
        [ ! -x "build/$preset/bake" ] || BAKE_PROGRESS=1 step "Pictures and sounds" "$log" "build/$preset/bake"
    ) 9>"build/$preset/.lock"
}
