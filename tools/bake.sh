#!/bin/bash
# Bakes content/ for the programs in a build folder, if anything changed since the last time.
pack=$1/content.pack
[ -f "$pack" ] && [ -z "$(find content build/media "$1/content_tool" -newer "$pack" -print -quit)" ] && exit
exec "$1/content_tool" content build/media "$pack"
