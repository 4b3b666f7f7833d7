"""Coats of arms: a shield of some metal, richer with everything that is laid around it."""
import math

METALS = {  # light, middle, dark
    "iron": ("#e4ecfa", "#a9b8d2", "#66769a"),
    "oak": ("#e0aa70", "#a9713d", "#6b4123"),
    "bronze": ("#ffd0a0", "#d98548", "#8a4a22"),
    "silver": ("#ffffff", "#c3d3ee", "#7387b0"),
    "gold": ("#fff3a6", "#ffc52e", "#c87708"),
}
PARTS = ("sun", "swords", "small_wings", "large_wings", "laurel", "plate", "planks", "chevron", "star", "gem", "studs", "crown")
WIDE = {"sun", "small_wings", "large_wings", "laurel"}  # a shield without them has more room

SHIELD = "M64 {top}C{a} {b} {c} {d} {left} {d}L{left} 60C{left} 84 {e} 99 64 {bottom}C{f} 99 {right} 84 {right} 60L{right} {d}C{g} {d} {h} {b} 64 {top}Z"
CROWN = "M44 27L40 9L52 17L64 3L76 17L88 9L84 27Q64 33 44 27Z"


def shield(inset):
    left = 33 + inset
    return SHIELD.format(
        top=23 + inset * 1.1, bottom=109 - inset * 1.35, left=left, right=128 - left, d=32 + inset, b=30 + inset,
        a=56, c=44 + inset / 2, e=48 + inset / 3, f=80 - inset / 3, g=84 - inset / 2, h=72,
    )


class Emblem:
    """`parts` say what belongs to it, from back to front; `field` and `jewel` are two colours each."""

    def __init__(self, number, outline, metal, field, parts, jewel=()):
        self.number = number
        self.metal = METALS[metal]
        self.field = field
        self.jewel = jewel
        self.outline = outline
        self.parts = parts

    def draw(self):
        drawing = "".join(getattr(self, part)() for part in self.parts)
        if not WIDE.intersection(self.parts):
            drawing = f'<g transform="translate(-12.8 -12.8) scale(1.2)">{drawing}</g>'
        return self.gradients() + drawing

    def gradients(self):
        """What the parts are filled with. In front of a sun, wings are white."""
        light, middle, dark = self.metal
        feather = METALS["silver"] if "sun" in self.parts else self.metal
        return (
            self.gradient("metal", 0.6, {0: light, 0.45: middle, 0.55: light, 0.7: middle, 1: dark})
            + self.gradient("field", 0, dict(enumerate(self.field)))
            + self.gradient("feather", 0, dict(zip((0, 0.6, 1), feather)))
            + f'<radialGradient id="sun{self.number}"><stop offset=".55" stop-color="#fffbe0"/>'
            '<stop offset="1" stop-color="#ff9d2e"/></radialGradient>'
        )

    def gradient(self, name, slant, colours):
        stops = "".join(f'<stop offset="{place}" stop-color="{colour}"/>' for place, colour in colours.items())
        return f'<linearGradient id="{name}{self.number}" x2="{slant}" y2="1">{stops}</linearGradient>'

    def shape(self, path, fill, line=4, more=""):
        return (
            f'<path d="{path}" fill="{fill}" stroke="{self.outline}" stroke-width="{line}" stroke-linejoin="round" {more}/>'
        )

    def both_sides(self, drawing):
        return drawing + f'<g transform="matrix(-1 0 0 1 128 0)">{drawing}</g>'

    # ---- what lies behind the shield

    def sun(self):
        points = []
        for n in range(40):
            angle, reach = math.pi * n / 20, (62, 47, 55, 47)[n % 4]
            points.append(f"{64 + reach * math.sin(angle):.1f} {64 - reach * math.cos(angle):.1f}")
        return self.shape("M" + "L".join(points) + "Z", f"url(#sun{self.number})", 4)

    def wings(self, feathers):
        """Each feather is a leaf that leans outward; the lowest is the shortest."""
        drawing = ""
        for n in range(feathers):
            length, turn, y = 45 - n * 5, 32 + n * 25, 60 + n * 8
            leaf = f"M0 7C{-length * 0.3} 9 {-length * 0.9} 5 {-length} -5C{-length * 0.75} -12 {-length * 0.3} -11 0 -7Z"
            drawing = (
                f'<g transform="translate(44 {y}) rotate({58 - turn})">'
                + self.shape(leaf, f"url(#feather{self.number})", 4)
                + "</g>"
                + drawing
            )
        return self.both_sides(drawing)

    def small_wings(self):
        return self.wings(2)

    def large_wings(self):
        return self.wings(4)

    def laurel(self):
        drawing = self.shape("M62 118C36 114 20 96 16 70", "none", 7)
        for n, (x, y, turn) in enumerate([(50, 116, 10), (37, 109, 32), (26, 98, 52), (19, 84, 72), (16, 69, 92)]):
            for side in (1, -1):
                drawing += (
                    f'<g transform="translate({x} {y}) rotate({turn + 38 * side})">'
                    + self.shape("M0 0C-4 -8 -14 -9 -20 -3C-15 4 -6 5 0 0Z", "#7fd858" if side > 0 else "#4fb344", 3)
                    + "</g>"
                )
        return self.both_sides(drawing)

    def swords(self):
        sword = (
            self.shape("M-3.5 34L-3.5 -38L0 -48L3.5 -38L3.5 34Z", "#eaf1ff", 3.5)
            + self.shape("M-12 27L12 27L12 33L-12 33Z", f"url(#metal{self.number})", 3.5)
            + self.shape("M-3.5 32L3.5 32L3.5 46L-3.5 46Z", "#8a4a22", 3.5)
        )
        return self.both_sides(f'<g transform="translate(64 62) rotate(42) scale(1.2)">{sword}</g>')

    # ---- the shield

    def plate(self):
        return (
            self.shape(shield(0), f"url(#metal{self.number})", 5)
            + self.shape(shield(8), f"url(#field{self.number})", 3)
            + f'<path d="M64 34C56 38 50 41 43.5 41.5L43.5 60C43.5 79 53 90 64 96Z" fill="#ffffff" fill-opacity=".2"/>'
        )

    def planks(self):
        lines = "M53 38L53 89M64 33L64 95M75 38L75 89"
        nails = "".join(f'<circle cx="{x}" cy="{y}" r="2.6" fill="#f2d9b4" stroke="{self.outline}" stroke-width="1.6"/>'
                        for x, y in [(47, 47), (81, 47), (47, 68), (81, 68)])
        return f'<path d="{lines}" stroke="#5b3519" stroke-width="2.6" stroke-opacity=".7"/>' + nails

    def chevron(self):
        return self.shape("M47 62L64 49L81 62L81 73L64 60L47 73Z", f"url(#metal{self.number})", 3)

    def star(self):
        points = [(64 + 18 * r * math.sin(math.pi * n / 5), 63 - 18 * r * math.cos(math.pi * n / 5)) for n, r in enumerate([1, 0.5] * 5)]
        return self.shape("M" + "L".join(f"{x:.1f} {y:.1f}" for x, y in points) + "Z", f"url(#metal{self.number})", 3)

    def gem(self):
        top, bottom = self.jewel
        return (
            self.shape("M52 46L76 46L85 59L64 86L43 59Z", bottom, 3.5)
            + f'<path d="M53 48L75 48L72 59L56 59Z" fill="{top}"/><path d="M56 59L72 59L64 82Z" fill="{top}" fill-opacity=".65"/>'
            + '<path d="M53 48L62 48L56 59L46 59Z" fill="#ffffff" fill-opacity=".75"/>'
        )

    # ---- above it

    def crown(self):
        jewels = "".join(f'<circle cx="{x}" cy="{y}" r="{r}" fill="{colour}" stroke="{self.outline}" stroke-width="2"/>'
                         for x, y, r, colour in [(64, 21, 4, "#ff5a6e"), (52, 22, 2.8, "#58c8ff"), (76, 22, 2.8, "#58c8ff")])
        return self.shape(CROWN, f"url(#metal{self.number})", 4) + jewels

    def studs(self):
        return "".join(f'<circle cx="{x}" cy="{y}" r="4" fill="{self.metal[0]}" stroke="{self.outline}" stroke-width="2.5"/>'
                       for x, y in [(37, 37), (91, 37), (64, 105)])
