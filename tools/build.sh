# Sourced by ./play and ./test: installs what is missing, builds, bakes.

JOBS=${JOBS:-$(nproc)}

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

install_missing() {
    local missing
    mkdir -p build
    missing=$(comm -23 <(sed 's/#.*//; s/ //g; /^$/d' packages.txt | sort) \
        <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' 2>/dev/null | sed -n 's/^ii  *//p' | sort -u))
    command -v npm >/dev/null || missing+=" npm" # by command: where Node.js came from elsewhere, Debian's npm refuses to install
    missing=$(echo $missing)
    if [ -n "$missing" ]; then
        local install="apt-get update -q && DEBIAN_FRONTEND=noninteractive apt-get install -y -q -o DPkg::Lock::Timeout=300 --no-install-recommends $missing"
        local telling=${install/install -y/install -y -o APT::Status-Fd=1}
        echo "Installing $(wc -w <<<"$missing") packages of packages.txt" >&2
        if [ "$(id -u)" = 0 ]; then
            step Packages build/packages.log sh -c "$telling"
        elif command -v sudo >/dev/null; then
            step Packages build/packages.log sudo sh -c "$telling"
        else
            printf 'Run this as root, then try again:\n\n  %s\n\n' "$install"
            exit 1
        fi
    fi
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
        [ -f "build/$preset/build.ninja" ] || cmake --preset "$preset" >"$log" 2>&1 || { cat "$log"; exit 1; }
        NINJA_STATUS='progress %p ' step Compiling "$log" ninja -j "$JOBS" -C "build/$preset" "$@"
        grep -a -A4 'warning: ' "$log" >&2 || true
        [ ! -x "build/$preset/bake" ] || BAKE_PROGRESS=1 step "Pictures and sounds" "$log" "build/$preset/bake"
    ) 9>"build/$preset/.lock"
}
