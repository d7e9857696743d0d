#!/usr/bin/env bash
# Draws the pictures of content/Ui: white and grey shapes that take their colours from whoever shows them.
# Needs convert (Debian: imagemagick). tools/draw_ui.sh [FOLDER]
set -euo pipefail
folder=${1:-$(dirname "${BASH_SOURCE[0]}")/../content/Ui/Shapes}
mkdir -p "$folder"

# draw NAME SIZE COMMANDS...: in units of a picture of 96 x 96, drawn large and made small, so that its edges are smooth.
draw() {
    local name=$1 size=$2
    shift 2
    convert -size 768x768 xc:none -fill white -stroke none -draw "scale 8,8 $*" -filter Box -resize "${size}x$size" \
        -channel RGB -evaluate set 100% +channel -strip -define png:exclude-chunks=date,time "PNG32:$folder/$name.png"
}
# shade NAME GRADIENT: the same shape, darker from the top down.
shade() {
    convert "$folder/$1.png" \( -size 96x96 "gradient:$2" \) -compose Multiply -composite \( "$folder/$1.png" -alpha extract \) \
        -alpha off -compose CopyOpacity -composite -strip -define png:exclude-chunks=date,time "PNG32:$folder/$1.png"
}

draw Round 96 "roundrectangle 0,0 95.9,95.9 28,28"
draw Raised 96 "roundrectangle 0,0 95.9,95.9 28,28"
shade Raised "#ffffff-#d4d4dc"
draw Ring 96 "fill none stroke white stroke-width 3 roundrectangle 1.6,1.6 94.4,94.4 26.5,26.5"
convert -size 96x96 xc:none -fill white -draw "roundrectangle 24,24 71,71 16,16" -channel A -blur 0x9 +channel \
    -channel RGB -evaluate set 100% +channel -strip -define png:exclude-chunks=date,time "PNG32:$folder/Shadow.png"

# Signs
draw Back 96 "fill none stroke white stroke-width 11 stroke-linecap round stroke-linejoin round polyline 58,22 32,48 58,74"
draw Next 96 "fill none stroke white stroke-width 11 stroke-linecap round stroke-linejoin round polyline 38,22 64,48 38,74"
draw Close 96 "fill none stroke white stroke-width 11 stroke-linecap round line 26,26 70,70 line 70,26 26,70"
draw Ask 96 "fill none stroke white stroke-width 11 stroke-linecap round stroke-linejoin round polyline 31.5,35.0 32.1,30.7 33.7,26.8 36.3,23.3 39.8,20.7 43.7,19.1 48.0,18.5 52.3,19.1 56.2,20.7 59.7,23.3 62.3,26.8 63.9,30.7 64.5,35.0 63.9,39.3 62.3,43.2 58.5,47.4 53.0,51.0 49.4,55.0 48.0,61.0 fill white stroke none circle 48,79 48,72"
draw Star 192 "stroke white stroke-width 6 stroke-linejoin round polygon 48,12 59,36 85,39 66,57 71,83 48,70 25,83 30,57 11,39 37,36"
draw Moon 192 "path 'M 60,10 A 39,39 0 1 0 86,62 A 32,32 0 0 1 60,10 Z'"
draw Flame 192 "path 'M 50,6 C 54,26 80,38 80,62 C 80,80 66,90 48,90 C 30,90 16,80 16,61 C 16,48 24,40 30,32 C 32,42 36,46 41,46 C 48,40 44,22 50,6 Z'"
draw Leaf 192 "path 'M 84,12 C 40,10 12,30 14,60 C 15,68 18,74 22,78 C 30,58 44,44 60,36 C 46,48 34,62 28,84 C 60,90 86,64 84,12 Z'"
draw Drop 192 "path 'M 48,8 C 58,28 76,42 76,62 C 76,78 64,90 48,90 C 32,90 20,78 20,62 C 20,42 38,28 48,8 Z'"
draw Stone 192 "stroke white stroke-width 6 stroke-linejoin round polygon 28,22 62,16 84,44 74,78 28,80 12,52"
