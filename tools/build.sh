# Shared by ./play and ./check: installs what is missing, configures once, builds.
root=$(cd "$(dirname "${BASH_SOURCE[0]}")/.." && pwd)

say() { printf '\033[1m%s\033[0m\n' "$*" >&2; }

# install_packages [MORE...]: those that packages.txt has for the running command, and more
install_packages() {
    local wanted missing
    wanted=$(awk -v command="./${0##*/}" '/^#/ { listed = index($0, command); next } listed' "$root/packages.txt"; for package; do echo "$package"; done)
    command -v dpkg-query >/dev/null || { say "This is no Debian: please see that these are there: $(echo $wanted)"; return 0; }
    missing=$(comm -23 <(sort <<<"$wanted") <(dpkg-query -W -f='${db:Status-Status} ${Package}\n' | sed -n 's/^installed //p' | sort -u))
    [ -n "$missing" ] || return 0
    say "Installing" $missing
    local as_root=
    [ "$(id -u)" = 0 ] || as_root=sudo
    local install="$as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq --no-install-recommends $missing"
    $install >/dev/null 2>&1 && return # the lists of packages may still be good
    $as_root apt-get update -qq
    $install >/dev/null
}

# build PRESET TARGET...
build() {
    local preset=$1 folder="$root/build/$1"
    shift
    if [ ! -f "$folder/build.ninja" ]; then
        say "Configuring build/$preset"
        (cd "$root" && cmake --preset "$preset" >"$root/.configure.log" 2>&1) || { cat "$root/.configure.log" >&2; exit 1; }
        rm -f "$root/.configure.log"
    fi
    say "Building $*"
    NINJA_STATUS='[%f/%t] ' ninja -C "$folder" "$@" >&2
}
