# For ./check arm64, after build.sh: the tests as a phone's processor runs them, in an emulator.
libraries=$root/build/arm64-libraries
emulator=$root/build/arm64-emulator

# All of packages.txt but the tools, unpacked only: nothing in there is run by itself.
unpack_libraries() {
    local wanted
    wanted=$(grep -vxE '#.*|.*(clang|llvm|libc\+\+).*|cmake|ninja-build|ccache|mold|ca-certificates|python3' "$root/packages.txt" | paste -sd,)
    [ "$(cat "$libraries.list" 2>/dev/null)" != "$wanted" ] || return 0
    say "Unpacking the ARM libraries"
    rm -rf "$libraries"
    mkdir -p "$root/build"
    local sources=/etc/apt/sources.list.d/debian.sources
    [ -f "$sources" ] || sources=/etc/apt/sources.list
    mmdebstrap --quiet --variant=extract --architectures=arm64 --include="$wanted,libc6-dev,libgcc-12-dev,libstdc++-12-dev" \
        "$(. /etc/os-release && echo "$VERSION_CODENAME")" "$libraries" "$sources"
    rm -rf "$libraries"/{tmp,dev,var/tmp} # the emulator would look there first
    echo "$wanted" >"$libraries.list"
}

# Within 4 GB, because the software graphics driver's compiler can't reach farther on ARM.
write_emulator() {
    printf '#!/bin/sh\nexec qemu-aarch64 -R 0x100000000 -L "%s" "$@"\n' "$libraries" >"$emulator"
    chmod +x "$emulator"
}

# Some tests start themselves again. For that the kernel must know the emulator, which it can within a name space since Linux 6.7.
emulated() {
    unshare --map-root-user --mount sh -c '
        mount -t binfmt_misc none /proc/sys/fs/binfmt_misc &&
        printf %s ":arm64:M::\x7fELF\x02\x01\x01\x00\x00\x00\x00\x00\x00\x00\x00\x00\x02\x00\xb7\x00:\xff\xff\xff\xff\xff\xff\xff\x00\xff\xff\xff\xff\xff\xff\xff\xff\xfe\xff\xff\xff:$0:" \
            >/proc/sys/fs/binfmt_misc/register || echo "Tests that start themselves again will fail." >&2
        exec "$@"' "$emulator" "$@"
}
