#!/bin/bash
# bake.sh TOOL FOLDER...: bakes these folders for the programs beside the tool, if anything changed since the last time.
tool=$1; shift
pack=$(dirname "$tool")/content.pack
[ -f "$pack" ] && [ -z "$(find "$@" build/media build/generated "$tool" -newer "$pack" -print -quit)" ] && exit
exec "$tool" "$pack" build/media "$@"
