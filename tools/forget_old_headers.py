#!/usr/bin/env python3
"""forget_old_headers.py BUILD SEEN: deletes what was compiled from headers that packages have replaced since SEEN.

They come with the date on which they were packed, so ninja takes them for old.
"""
import functools
import os
import subprocess
import sys

build, seen = sys.argv[1:]
last_time = os.stat(seen).st_mtime


@functools.cache
def is_new(header):
    return os.path.exists(header) and os.stat(header).st_ctime > last_time


outdated = set()
for line in subprocess.run(["ninja", "-C", build, "-t", "deps"], capture_output=True, text=True).stdout.splitlines():
    if line.startswith("    /") and is_new(line.strip()):
        outdated.add(output)
    elif ": #deps " in line:
        output = line.split(": #deps ")[0]
for output in outdated:
    if os.path.exists(path := os.path.join(build, output)):
        os.remove(path)
