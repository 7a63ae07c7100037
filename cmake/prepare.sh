# Read by ./run and ./test: goes to the top folder and installs the packages that are missing.
cd "$(dirname "$0")" || exit 1
export CCACHE_BASEDIR=$PWD CCACHE_NOHASHDIR=1 # copies of the tree share what is compiled

missing=()
while read -r package; do
    dpkg-query -W -f '${Status}' "$package" 2>/dev/null | grep -q ' installed$' || missing+=("$package")
done < packages.txt
if [ ${#missing[@]} -gt 0 ]; then
    echo "Installing: ${missing[*]}"
    as_root=()
    [ "$(id -u)" = 0 ] || as_root=(sudo)
    "${as_root[@]}" apt-get update -qq </dev/null &&
        "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive \
            apt-get install -y -qq --no-install-recommends "${missing[@]}" </dev/null || exit 1
fi
