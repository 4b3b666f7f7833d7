#!/usr/bin/python3
"""Merges the many small files of each font package into one that the game opens in no time.

Fonts come cut into subsets for web pages. Their order matters: where two have a letter, the first gives it.
"""
import glob
import sys
from multiprocessing import Pool
from pathlib import Path

from fontTools import configLogger
from fontTools.merge import Merger
from fontTools.ttLib import TTFont

PACKAGES = Path("build/npm/node_modules/@fontsource")
TARGET = Path("build/media/fonts")
# name: package, subsets in order ("[0-9]*" for the numbered ones of large scripts), weight, whether letter pairs have kerning
FONTS = {
    "latin": ("nunito", ["latin", "latin-ext", "vietnamese", "cyrillic", "cyrillic-ext"], 900, True),
    "japanese": ("m-plus-rounded-1c", ["[0-9]*", "latin", "latin-ext", "greek", "greek-ext", "cyrillic", "cyrillic-ext", "hebrew"], 900, False),
    "chinese": ("zcool-kuaile", ["[0-9]*", "latin"], 400, False),
}
NEEDED_TABLES = {"GlyphOrder", "head", "hhea", "maxp", "OS/2", "hmtx", "cmap", "loca", "glyf", "name", "post"}


def merge(name):
    package, subsets, weight, kerned = FONTS[name]
    tables = NEEDED_TABLES | ({"GPOS", "GDEF"} if kerned else set())
    parts = []
    for subset in subsets:
        files = sorted(glob.glob(f"{PACKAGES}/{package}/files/{package}-{subset}-{weight}-normal.woff"))
        if not files:
            sys.exit(f"tools/fonts.py: the package of {package} has no subset {subset} of weight {weight}")
        for file in files:
            parts.append(f"{TARGET}/{name}.{len(parts)}.part")
            keep_tables(file, tables, parts[-1])
    merged = Merger().merge(parts)
    merged.recalcBBoxes = False  # or every letter is taken apart and put together again
    merged.save(TARGET / f"{name}.new")
    (TARGET / f"{name}.new").rename(TARGET / f"{name}.ttf")
    for part in parts:
        Path(part).unlink()


def keep_tables(file, tables, target):
    font = TTFont(file, recalcBBoxes=False)
    for tag in set(font.keys()) - tables:
        del font[tag]
    font.flavor = None
    font.save(target)


if __name__ == "__main__":
    configLogger(level="ERROR")
    TARGET.mkdir(parents=True, exist_ok=True)
    with Pool(len(FONTS)) as pool:
        pool.map(merge, FONTS, chunksize=1)
