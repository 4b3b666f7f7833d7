#!/bin/bash
# bake.sh TOOL FOLDER...: bakes these folders for the programs beside the tool, if anything changed since the last time.
tool=$1; shift
pack=$(dirname "$tool")/content.pack
[ -f "$pack" ] && [ -z "$(find "$@" build/media build/generated "$tool" -newer "$pack" -print -quit)" ] && exit
# What another pack has read of the same files needn't be read again.
[ -f "$pack.yaml" ] || cp "$(dirname "$tool")/../content.pack.yaml" "$pack.yaml" 2>/dev/null || true
exec "$tool" "$pack" build/media "$@"
