#!/usr/bin/python3
"""Draws the icons of content/icons.yaml as build/media/icons/NAME.png, and all on one sheet to look at."""
import json
import math
import re
import shutil
import subprocess
import sys
from pathlib import Path

import yaml
from PIL import Image

from emblems import METALS, PARTS, Emblem

LIST = Path("content/icons.yaml")
PACKAGES = Path("build/npm/node_modules/@iconify-json")
TARGET = Path("build/media/icons")
SHEET = Path("build/media/icons.png")
WIDTH, CELL, MARGIN = 2048, 128, 2  # pixels; the margin keeps neighbours apart when an icon is drawn small
OUTLINE, LINE, TILE_LINE = "#1b2340", 9, 6  # colour, and widths in pixels: half of them shows
PICTURES, SHAPES, FLAGS = "fluent-emoji-flat", "game-icons", "circle-flags"
BADGE, ART_BADGE = 0.58, 0.44  # of the icon, in its lower right corner
ART, ART_CELL, RAYS = "art_", 256, 12  # icons that are named so are drawn large


class Mistake(Exception):
    """What is wrong in the list, and where."""

    def __init__(self, node, message):
        super().__init__(f"{LIST}:{node.start_mark.line + 1}: {message}")


def load_set(name):
    icons = json.loads((PACKAGES / name / "icons.json").read_text())
    aliases = {alias: icons["icons"][of["parent"]] for alias, of in icons.get("aliases", {}).items()}
    return icons["icons"] | aliases, icons.get("width", 16)


def read_list():
    """Name and description of every icon, each with its place in the file."""
    root = yaml.compose(LIST.read_text())
    sections = {key.value: value for key, value in root.value}
    tiles = {key.value: [colour.value for colour in value.value] for key, value in sections["tiles"].value}
    icons = {}
    for name, icon in sections["icons"].value:
        if name.value in icons:
            raise Mistake(name, f'there are two icons "{name.value}"')
        icons[name.value] = icon
    return tiles, icons


class Artist:
    def __init__(self, tiles, icons):
        self.tiles = tiles
        self.icons = icons
        self.sets = {name: load_set(name) for name in (PICTURES, SHAPES, FLAGS)}
        self.drawn = 0

    def draw(self, icon, is_art=False):
        if isinstance(icon, yaml.ScalarNode):
            return self.outlined(self.body(PICTURES, icon), 6, LINE)
        parts = {key.value: value for key, value in icon.value}
        for name, value in parts.items():
            if name not in ("picture", "shape", "flag", "emblem", "color", "tile", "turn", "badge"):
                raise Mistake(value, f'an icon has no "{name}": it has a picture, shape, flag or emblem, color, tile, turn, badge')
        badge = self.badge(parts["badge"], ART_BADGE if is_art else BADGE) if "badge" in parts else ""
        return self.main_drawing(parts, is_art) + badge

    def badge(self, name, size):
        """Another icon of the list, small."""
        if name.value not in self.icons:
            raise Mistake(name, f'there is no icon "{name.value}" for a badge')
        place = CELL * (1 - size)
        return f'<g transform="translate({place} {place}) scale({size})">{self.draw(self.icons[name.value])}</g>'

    def emblem(self, node):
        """A coat of arms; see emblems.py."""
        what = yaml.safe_load(yaml.serialize(node))
        for given, known in ((what["metal"],), METALS), (what["parts"], PARTS):
            for name in set(given) - set(known):
                raise Mistake(node, f'an emblem has no "{name}"; there are {", ".join(known)}')
        self.drawn += 1
        return Emblem(self.drawn, OUTLINE, **what).draw()

    def main_drawing(self, parts, is_art):
        if "emblem" in parts:
            return self.emblem(parts["emblem"])
        if "flag" in parts:
            return self.flag(parts["flag"])
        if "picture" in parts:
            drawing = self.body(PICTURES, parts["picture"])
        else:
            drawing = self.body(SHAPES, parts["shape"])
        colour = parts["color"].value if "color" in parts else "#ffffff"
        if is_art and "shape" in parts:
            drawing = self.lit(drawing, colour if "color" in parts else "#dfe9ff")
        drawing = f'<g color="{colour}">{drawing}</g>'
        if "turn" in parts:
            drawing = f'<g transform="rotate({parts["turn"].value} {CELL / 2} {CELL / 2})">{drawing}</g>'
        if "tile" not in parts:
            return self.outlined(drawing, 6, LINE)
        return self.tile(parts["tile"], is_art) + self.outlined(drawing, 18 if is_art else 24, TILE_LINE)

    def lit(self, drawing, colour):
        """A shape that is white at the top, and turns into its colour."""
        return (
            f'<linearGradient id="lit{self.drawn}" x2="0" y2="1"><stop stop-color="#ffffff"/>'
            f'<stop offset=".6" stop-color="{colour}"/></linearGradient>'
        ) + drawing.replace("currentColor", f"url(#lit{self.drawn})")

    def body(self, set_name, icon):
        icons, size = self.sets[set_name]
        if icon.value not in icons:
            alike = [name for name in icons if icon.value in name or name in icon.value]
            hint = f'; there are {", ".join(sorted(alike, key=len)[:6])}' if alike else ""
            raise Mistake(icon, f'{set_name} has no "{icon.value}"{hint}')
        self.drawn += 1
        # What a drawing refers to inside itself gets names of its own in the common picture.
        body = re.sub(r'(id="|url\(#|href="#)', rf"\g<1>i{self.drawn}-", icons[icon.value]["body"])
        return f'<g transform="scale({CELL / size})">{body}</g>'

    def flag(self, name):
        middle, radius = CELL / 2, CELL / 2 - 8
        drawing = self.body(FLAGS, name)
        return (
            f'<g transform="translate(8 8) scale({2 * radius / CELL})">{drawing}</g>'
            f'<circle cx="{middle}" cy="{middle}" r="{radius}" fill="none" stroke="{OUTLINE}" stroke-width="{LINE}"/>'
        )

    @staticmethod
    def outlined(drawing, room, line):
        """The drawing with `room` pixels around it, on top of its own thick dark silhouette."""
        scale = (CELL - 2 * room) / CELL
        line /= scale
        dark = re.sub(r'scale\(([\d.]+)\)">', lambda m: f'scale({m[1]})" stroke-width="{line / float(m[1])}">', drawing)
        return (
            f'<g transform="translate({room},{room}) scale({scale})">'
            f'<g stroke="{OUTLINE}" stroke-linejoin="round" stroke-linecap="round">{dark}</g>{drawing}</g>'
        )

    def tile(self, name, is_art):
        if name.value not in self.tiles:
            raise Mistake(name, f'there is no tile "{name.value}"; there are {", ".join(self.tiles)}')
        self.drawn += 1
        top, bottom = self.tiles[name.value]
        box = f'x="5" y="5" width="{CELL - 10}" height="{CELL - 10}" rx="30"'
        gloss = f'<rect x="13" y="12" width="{CELL - 26}" height="40" rx="20" fill="#ffffff" fill-opacity=".22"/>'
        return (
            f'<linearGradient id="tile{self.drawn}" x2="0" y2="1"><stop stop-color="{top}"/>'
            f'<stop offset="1" stop-color="{bottom}"/></linearGradient>'
            f'<rect {box} fill="url(#tile{self.drawn})" stroke="{OUTLINE}" stroke-width="5"/>'
        ) + (self.rays() if is_art else gloss)

    def rays(self):
        middle = CELL / 2
        angles = [math.pi * (n + 0.5) / RAYS for n in range(2 * RAYS)]
        ends = [f"{middle + CELL * math.cos(angle):.1f} {middle + CELL * math.sin(angle):.1f}" for angle in angles]
        path = "".join(f"M{middle} {middle}L{a}L{b}z" for a, b in zip(ends[::2], ends[1::2]))
        inside = f'x="7.5" y="7.5" width="{CELL - 15}" height="{CELL - 15}" rx="27.5"'
        return (
            f'<clipPath id="in{self.drawn}"><rect {inside}/></clipPath>'
            f'<radialGradient id="glow{self.drawn}"><stop stop-color="#ffffff" stop-opacity=".6"/>'
            f'<stop offset="1" stop-color="#ffffff" stop-opacity="0"/></radialGradient>'
            f'<path d="{path}" fill="#ffffff" fill-opacity=".16" clip-path="url(#in{self.drawn})"/>'
            f'<rect {inside} fill="url(#glow{self.drawn})"/>'
        )


def lay_out(names):
    """The cell of each on the sheet, the small ones first; and how high the sheet is."""
    cells, top = {}, 0
    for side, is_art in ((CELL, False), (ART_CELL, True)):
        columns = WIDTH // side
        group = [name for name in names if name.startswith(ART) == is_art]
        for number, name in enumerate(group):
            x, y = number % columns * side, top + number // columns * side
            cells[name] = x, y, x + side, y + side
        top += -(-len(group) // columns) * side
    return cells, top


def main():
    tiles, icons = read_list()
    artist = Artist(tiles, icons)
    cells, height = lay_out(icons)
    drawings, mistakes = [], []
    for name, icon in icons.items():
        x, y, right, _ = cells[name]
        side = right - x - 2 * MARGIN
        try:
            drawings.append(
                f'<svg x="{x + MARGIN}" y="{y + MARGIN}" width="{side}" height="{side}"'
                f' viewBox="0 0 {CELL} {CELL}">{artist.draw(icon, name.startswith(ART))}</svg>'
            )
        except Mistake as mistake:
            mistakes.append(str(mistake))
    if mistakes:
        sys.exit("\n".join(mistakes))
    shutil.rmtree(TARGET, ignore_errors=True)
    TARGET.mkdir(parents=True)
    drawing = f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{height}">{"".join(drawings)}</svg>'
    subprocess.run(["rsvg-convert", "-o", SHEET], input=drawing.encode(), check=True)
    sheet = Image.open(SHEET)
    for name, cell in cells.items():
        sheet.crop(cell).save(TARGET / f"{name}.png", compress_level=1)


if __name__ == "__main__":
    main()
