# Sourced by ./play and ./test: installs what is missing, builds, bakes.

JOBS=${JOBS:-$(nproc)}

install_missing() {
    local missing
    missing=$(comm -23 <(sed 's/#.*//; s/ //g; /^$/d' packages.txt | sort) \
        <(dpkg-query -W -f='${db:Status-Abbrev} ${Package}\n' 2>/dev/null | sed -n 's/^ii  *//p' | sort -u))
    command -v npm >/dev/null || missing+=" npm" # by command: where Node.js came from elsewhere, Debian's npm refuses to install
    missing=$(echo $missing)
    if [ -n "$missing" ]; then
        local install="apt-get update -q && DEBIAN_FRONTEND=noninteractive apt-get install -y -q -o DPkg::Lock::Timeout=300 --no-install-recommends $missing"
        if [ "$(id -u)" = 0 ]; then
            sh -c "$install"
        elif command -v sudo >/dev/null; then
            echo "Installing: $missing"
            sudo sh -c "$install"
        else
            printf 'Run this as root, then try again:\n\n  %s\n\n' "$install"
            exit 1
        fi
    fi
    if ! cmp -s package-lock.json node_modules/.installed; then
        npm ci --loglevel=error --no-progress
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
        if [ -t 1 ]; then
            ninja -j "$JOBS" -C "build/$preset" --quiet "$@"
        else
            ninja -j "$JOBS" -C "build/$preset" "$@" >"$log" 2>&1 || { cat "$log"; exit 1; }
        fi
        [ ! -x "build/$preset/bake" ] || "build/$preset/bake"
    ) 9>"build/$preset/.lock"
}
