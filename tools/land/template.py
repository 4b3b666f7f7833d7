"""The template of a plan: its land, floors, obstacles and bridges, and all objects that its signs stand for."""
import copy
import itertools
import re

import numpy as np

from .plan import BRIDGES, CELL, body_of

BRIDGE_HOLD = 1.25  # metres that the floor of a bridge reaches onto each bank
BRIDGE_REST = 0.6  # and its planks
SMALLEST_ISLAND = 4  # narrower floors are rims, on which nothing is placed
SHIP_SOUTH, SHIP_ROOM = 7, 3.4  # of the squad's landing: where its ship lies, and the water that it needs
OBSTACLES = {"T": ("Tree", 0.5, "Untagged"), "R": ("Rock", 1.1, "Wall")}  # name, width and tag


def numbers(*values):
    return [round(float(value), 2) + 0.0 for value in values]


def floor(name, low, size):
    x, z = low + size / 2
    return {"name": name, "extends": "map/floor", "place": numbers(x, 0, z), "size": numbers(size[0], 1, size[1])}


def scenery(figure, x, z, **more):
    return {"extends": "map/scenery", "figure": f"props/land/{figure}", "place": numbers(x, 0, z), **more}


def bridge_parts(post, width, length):
    """Along z, around the origin."""
    count = max(round(length / 2), 1)
    parts, each = [], length / count
    for z in (np.arange(count) + 0.5) * each - length / 2:
        parts.append(scenery("planks", 0, z, scale=numbers(width / 4, 1, each / 2)))
        stretch = each / 2 if post == "railing" else 1
        parts += [scenery(post, side * width / 2, z, scale=numbers(1, 1, stretch)) for side in (-1, 1)]
    return parts


class Template:
    def __init__(self, plan, terrain):
        self.plan, self.terrain = plan, terrain
        self.things = []  # (sign, object) of all that signs stand for
        self.taken = []  # (place, metres around it that stay bare)
        for sign, entry in plan.signs.items():
            if plan.option(sign, "bridge"):
                self.add_bridges(sign, entry)
            elif entry:
                self.add_things(sign, entry)

    def add(self, sign, entry, place, height, name, is_alone):
        thing = copy.deepcopy(entry)
        body = body_of(thing)
        for option in ("ground", "bridge", "room"):
            body.pop(option, None)
        name = body.get("name", name)
        number = 1 + sum(bool(re.fullmatch(name + r"\d*", body_of(other)["name"])) for _, other in self.things)
        body["name"] = name if is_alone and number == 1 else f"{name}{number}"
        body["place"] = numbers(*np.array([place[0], height, place[1]]) + body.get("place", 0))
        self.things.append((sign, thing))
        return body

    def add_things(self, sign, entry):
        places = self.plan.places(sign)
        model = entry.get("extends", "Object") if body_of(entry) is entry else next(iter(entry))
        name = "".join(word[0].upper() + word[1:] for word in model.split("/")[-1].split("_"))
        for place in places:
            self.add(sign, entry, place, self.terrain.height_at(*place), name, len(places) == 1)
            self.taken.append((place, self.plan.option(sign, "room") or 1.1))
            if body_of(entry).get("name") == "Start":
                self.taken.append(((place[0], place[1] - SHIP_SOUTH), SHIP_ROOM))

    def add_bridges(self, sign, entry):
        kind, patches = self.plan.option(sign, "bridge"), self.plan.patches(sign)
        if kind not in ("north", "east", "planks"):
            self.plan.fail(f'the bridge "{sign}" leads north or east, or is of planks')
        for cells in patches:
            middle = self.plan.middle((cells.min(0) + cells.max(0)) / 2)
            body = self.add(sign, entry, middle, 0, "Bridge", len(patches) == 1)
            decks, spans = self.plank_way(cells, middle) if kind == "planks" else self.span(kind, cells)
            body["children"] = [*decks, {"name": "Wood", "children": spans}, *body.get("children", [])]
            if sign not in BRIDGES:
                body["components"] = [{"ClipPlayer": {"clips": "rising_bridge"}}, *body.get("components", [])]
            self.taken += [(self.plan.middle(cell), 1.3) for cell in cells]

    def span(self, kind, cells):
        turn, order = (0, 1) if kind == "north" else (90, -1)
        width, length = ((np.ptp(cells, axis=0) + 1) * CELL)[::order]
        size = np.array([width, length + 2 * BRIDGE_HOLD])[::order]
        span = {"name": "Span", "turn": turn, "children": bridge_parts("railing", width, length + 2 * BRIDGE_REST)}
        return [floor("Deck", -size / 2, size)], [span]

    def plank_way(self, cells, middle):
        """A deck and a span for each run of signs in a row, reaching onto the banks that it touches."""
        planks, decks, spans = {tuple(cell) for cell in cells}, [], []
        for x, z in sorted(cell for cell in planks if (cell[0] - 1, cell[1]) not in planks):
            width = next(count for count in itertools.count(1) if (x + count, z) not in planks)
            at, size = self.plan.middle((x + (width - 1) / 2, z)), np.array([width, 1]) * CELL
            before, beyond = (self.banks(at, side * (size / 2 + 1)) for side in (-1, 1))
            low, banks = at - middle - size / 2, before + beyond
            decks.append(floor("Deck", low - before * BRIDGE_HOLD, size + banks * BRIDGE_HOLD))
            x, z = at - middle + (beyond - before) * BRIDGE_REST / 2
            parts = bridge_parts("pile", *size + banks * BRIDGE_REST)
            spans.append({"name": "Span", "place": numbers(x, 0, z), "children": parts})
        return decks, spans

    def banks(self, at, reach):
        """1 where there is land that far along x, and along z."""
        return np.array([int(self.terrain.grid.at(self.terrain.land, *at + step) < 0) for step in np.diag(reach)])

    def ground(self):
        floors = []
        for number, (low, size) in enumerate(self.terrain.floors(), 1):
            is_island = size.min() >= SMALLEST_ISLAND or number == 1
            floors.append(floor(f"island{number}" if is_island else "Rim", low, size))
        for sign, (name, width, tag) in OBSTACLES.items():
            for x, z in self.plan.places(sign):
                if self.terrain.grid.at(self.terrain.walkable, x, z) < 0.5:
                    body = {"name": name, "extends": "map/blocker", "tag": tag, "size": [width, 1, width]}
                    floors.append({**body, "place": numbers(x, 0, z)})
        return floors

    def area(self, sign):
        """Middle and size of the rectangle whose corners a sign marks."""
        corners = np.array(self.plan.places(sign))
        if len(corners) < 2:
            self.plan.fail(f'the land "{sign}" needs its sign in two opposite corners')
        return (corners.min(0) + corners.max(0)) / 2, np.ptp(corners, axis=0) + CELL

    def resolve(self, value, origin, key=None):
        """Puts places for `at x`, and names for `all x`; `origin` is the place of the object that it stands in."""
        if isinstance(value, list):
            return [self.resolve(item, origin) for item in value]
        if isinstance(value, dict):
            if "place" in value:
                value = {**value, "place": self.resolve(value["place"], origin, "place")}
                origin = origin + np.array(value["place"][::2], float)
            return {name: item if name == "place" else self.resolve(item, origin, name) for name, item in value.items()}
        asked = isinstance(value, str) and re.fullmatch(r"(at|all) (\S+)", value)
        if not asked:
            return value
        if asked[1] == "all":
            return [body_of(thing)["name"] for sign, thing in self.things if sign in asked[2]]
        places = self.plan.places(asked[2])
        if len(places) != 1:
            self.plan.fail(f'"{value}" needs that sign exactly once in the rows')
        x, z = places[0] - origin
        return numbers(x, self.terrain.height_at(*places[0]), z) if key == "place" else numbers(x, z)

    def land(self, sign, entry):
        middle, size = self.area(sign)
        land = {"extends": "pve/stages/campaign_land", "size": numbers(size[0], 4, size[1]), **(entry or {})}
        return {**land, "place": numbers(middle[0], 0, middle[1])}

    def whole(self):
        template = self.resolve(self.plan.template, np.zeros(2))
        placed = [self.land(*land) for land in self.plan.lands.items()] + [thing for _, thing in self.things]
        components = [{one: {}} if isinstance(one, str) else one for one in template.get("components", [])]
        theme = ["Landscape.Landscape.themeId"]
        for name, fields in (next(iter(one.items())) for one in components):
            if name.endswith("GameState"):
                fields.update({"themeId": self.plan.theme})
                theme.append(f"{name}.themeId")
        landscape = {"Landscape": {"shape": self.plan.key, "themes": "themes", "themeId": self.plan.theme}}
        children = [{"name": "Landscape", "components": [landscape], "children": self.ground()}]
        return {
            **template,
            "components": ["NavSurface", *components],
            "children": children + self.resolve(placed, np.zeros(2)) + template.get("children", []),
            "parameters": {**template.get("parameters", {}), "theme": theme},
        }
