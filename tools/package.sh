#!/usr/bin/env bash
# tools/package.sh FOLDER: puts the content into the folder of a phone's package, replacing what it held, with what only phones need:
# files.txt, since a package's folders can't be listed, and certificates.pem, whom to believe on the network.
set -euo pipefail
source=$(cd "$(dirname "${BASH_SOURCE[0]}")/../content" && pwd)
rm -rf "$1/content"
mkdir -p "$1"
cp -r "$source" "$1/content"
cd "$1/content"
rm -r Showcase Scenes/Showcase.scene.json # for developers
cp /etc/ssl/certs/ca-certificates.crt certificates.pem
find . -type f ! -name '.*' ! -name certificates.pem | cut -c3- | sort >../files.txt
mv ../files.txt .
