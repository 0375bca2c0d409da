# Sourced by every command at the top of the tree: installs what the machine lacks (and costs milliseconds when
# nothing is missing), starts Wine, and knows the folders. Callers run under `set -eu`.

top=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)
if [ ! -w "${HOME:-}" ]; then # some build servers have none, or one for reading only; ccache writes there
    export HOME=$top/build/home
    mkdir -p "$HOME"
fi
cache=${VALTRIX_CACHE:-${XDG_CACHE_HOME:-$HOME/.cache}/valtrix} # outlives the tree: the libraries built for Windows
export VALTRIX_CACHE=$cache
: "${JOBS:=$(nproc)}"

packages_native=(
    g++ mold cmake ninja-build ccache googletest python3-cairo
    zlib1g-dev libpng-dev libfreetype-dev libflac-dev libmpg123-dev fonts-dejavu-core
)
packages_windows=(
    "${packages_native[@]}"
    g++-mingw-w64-x86-64-posix libz-mingw-w64-dev
    wine wine64 xvfb
    xz-utils bzip2 patch
)
packages_fuzz=("${packages_native[@]}" clang libclang-rt-14-dev)
packages_bench=(
    "${packages_native[@]}"
    libbenchmark-dev libfftw3-dev libpugixml-dev libpixman-1-dev libeigen3-dev
)

# need PACKAGE... installs the Debian packages that are missing.
need()
{
    local missing
    missing=$(comm -23 <(printf '%s\n' "$@" | sort -u) \
        <(dpkg-query -W -f '${db:Status-Status} ${Package}\n' "$@" 2>/dev/null | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    echo "Installing" $missing
    local apt=(env DEBIAN_FRONTEND=noninteractive apt-get -o DPkg::Lock::Timeout=600 -o Acquire::Retries=3)
    [ "$(id -u)" = 0 ] || apt=(sudo "${apt[@]}")
    local log pause
    log=$(mktemp)
    if "${apt[@]}" --version >"$log" 2>&1 </dev/null; then # or sudo refuses, and would do so again
        # A mirror may be out of order for a moment, and another source than Debian's for good.
        for pause in 10 20 30 0; do
            "${apt[@]}" update >"$log" 2>&1 </dev/null || true
            if "${apt[@]}" install -y --no-install-recommends $missing >>"$log" 2>&1 </dev/null; then
                rm -f "$log"
                return 0
            fi
            sleep "$pause"
        done
    fi
    tail -n 40 "$log"
    echo "These packages could not be installed:" $missing
    return 1
}

# build PRESET [TARGET...] configures and builds; it prints warnings and errors, not every step.
build()
{
    local preset=$1
    shift
    local folder=$top/build/$preset
    mkdir -p "$folder"
    if [ ! -f "$folder/build.ninja" ]; then
        [ "$preset" != windows ] || "$top/tools/windows-libraries" >/dev/null # here it can say what it does
        (cd "$top" && cmake --preset "$preset") >"$folder/configure.log" 2>&1 || {
            cat "$folder/configure.log"
            return 1
        }
    fi
    echo "Building $preset"
    ninja -C "$folder" -j "$JOBS" --quiet "$@" 2>&1 | sed "/^-- /d; /^ninja: no work/d"
    [ "${PIPESTATUS[0]}" = 0 ] || return 1
    echo "Built $preset after $SECONDS s"
}

# wine_environment names the Wine prefix of this checkout. The user's home lies in it, since Wine makes Windows' folders
# for documents and music out of that: what a plugin stores there must not land among the developer's own files.
wine_environment()
{
    export WINEPREFIX=${1:-${WINEPREFIX:-$top/build/windows/wine}} WINEDEBUG=${WINEDEBUG:--all}
    export WINEDLLOVERRIDES=${WINEDLLOVERRIDES:-"mscoree=;mshtml=;winemenubuilder.exe=d;winedbg.exe=d"}
    export LC_ALL=C.UTF-8 # Wine refuses file names that the locale can't write
    export HOME=$WINEPREFIX/home
    mkdir -p "$HOME"
}

# start_wine gives Windows programs that private Wine prefix with one server, and a display that nobody sees. Both end
# with the calling script, except for a server that other commands of this tree still need. Starting a program then takes
# a fraction of a second.
start_wine()
{
    wine_environment "$@"
    trap stop_wine EXIT
    local number
    number=$(mktemp)
    exec 8>"$WINEPREFIX/.used"
    flock --shared 8 # the display keeps this lock for as long as it lives
    Xvfb -displayfd 3 -screen 0 1600x1200x24 -nolisten tcp 3>"$number" >/dev/null 2>&1 &
    display_process=$!
    exec 8>&-
    while [ ! -s "$number" ]; do
        kill -0 "$display_process" 2>/dev/null || { echo "Xvfb did not start" >&2; return 1; }
        sleep 0.05
    done
    DISPLAY=:$(cat "$number")
    export DISPLAY
    rm -f "$number"

    own_server=
    wineserver --persistent && own_server=1 # fails when one runs already, which is as good
    [ -f "$WINEPREFIX/.complete" ] || set_up_wine
}

set_up_wine()
{
    echo "Setting up Wine" >&2
    local try
    for try in 1 2 3; do
        # Wine takes a prefix with this file for a finished one, even if making it was interrupted.
        [ -z "$own_server" ] || rm -f "$WINEPREFIX/.update-timestamp"
        # The display has no window manager, for which Wine would wait two seconds whenever a window goes.
        if timeout 600 wineboot --init && timeout 60 wine reg add 'HKCU\Software\Wine\X11 Driver' /v Managed /d N /f; then
            touch "$WINEPREFIX/.complete"
            return 0
        fi >/dev/null 2>&1
        wineserver --kill || true
        wineserver --persistent && own_server=1
    done
    echo "Wine could not be set up" >&2
    return 1
}

stop_wine()
{
    [ -z "${display_process:-}" ] || { kill "$display_process" && wait "$display_process"; } 2>/dev/null || true
    [ -n "${own_server:-}" ] || return 0
    flock --nonblock "$WINEPREFIX/.used" wineserver --kill 2>/dev/null || {
        flock "$WINEPREFIX/.used" wineserver --kill >/dev/null 2>&1 & # as soon as no other command uses it
    }
}
