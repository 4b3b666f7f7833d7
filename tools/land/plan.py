"""Reads a plan: rows of signs, and what its own signs mean. content/plans.md tells how one is written."""
import zlib
from collections import Counter

import numpy as np
import yaml
from balance.rules import Mistake

CELL = np.array([1.0, 2.0])  # metres across and along: a sign is about twice as high as it is wide
WATER, GRASS, FLOWERS, SAND, WAY, PAVING, THICKET, HILL = "~.,:=#%^"
TERRACES = "123"
GROUNDS = WATER + GRASS + FLOWERS + SAND + WAY + PAVING + THICKET + HILL + TERRACES
PLANTS = {"T": "tree", "R": "rock", "o": "bush"}
BRIDGES = {"|": {"bridge": "north"}, "-": {"bridge": "east"}, "_": {"bridge": "planks"}}


def body_of(entry):
    """The keys of an object, whether it is written as `Template: {...}` or as a table."""
    if len(entry) == 1 and next(iter(entry))[0].isupper():
        return next(iter(entry.values()))
    return entry


class Plan:
    def __init__(self, file, key):
        self.file, self.key = file, key
        try:
            self.template = yaml.load(file.read_text(), yaml.CSafeLoader)
        except yaml.YAMLError as error:
            self.fail(str(error))
        rows = (self.template.pop("rows", None) or self.fail('a plan needs "rows"')).splitlines()
        self.signs = {**BRIDGES, **self.legend("signs")}
        self.lands = self.legend("lands")
        self.theme = self.template.pop("theme", 1)
        self.seed = zlib.crc32(key.encode())
        width = max(map(len, rows))
        self.cells = np.array([list(row.ljust(width).replace(" ", WATER)) for row in reversed(rows)]).T  # [x, z]
        for sign in set(self.cells.flat) - {*GROUNDS, *PLANTS, *self.signs, *self.lands}:
            self.fail(f'the sign "{sign}" means nothing: say what it is under "signs"')
        self.corner = -np.array(self.cells.shape) * CELL / 2
        self.ground = self.find_ground()

    def fail(self, text):
        raise Mistake(f"{self.file}: {text}")

    def strengthen(self, added):
        for component in self.template.get("components", []):
            if "CampaignCustomDataMonster" in component:
                component["CampaignCustomDataMonster"].update(added)

    def legend(self, name):
        entries = {str(sign): entry for sign, entry in (self.template.pop(name, None) or {}).items()}
        for sign, entry in entries.items():
            if len(sign) != 1 or sign in GROUNDS or sign in PLANTS:
                self.fail(f'"{sign}" can\'t be one of the {name}: take a single letter other than T, R and o')
            if isinstance(entry, str):
                entries[sign] = {entry: {}} if entry[0].isupper() else {"extends": entry}
        return entries

    def option(self, sign, name):
        return body_of(self.signs.get(sign) or {}).get(name)

    def find_ground(self):
        """What stands somewhere stands on the ground that most of its neighbours have."""
        ground = self.cells.copy()
        for sign in self.signs:
            given = WATER if self.option(sign, "bridge") else self.option(sign, "ground")
            if given is not None:
                if str(given) not in GROUNDS:
                    self.fail(f'the ground under "{sign}" is one of {GROUNDS}')
                ground[self.cells == sign] = str(given)
        while unknown := [tuple(cell) for cell in np.argwhere(~np.isin(ground, list(GROUNDS)))]:
            around = np.pad(ground, 1, constant_values=WATER)
            for x, z in unknown:
                near = [around[x + 1 + dx, z + 1 + dz] for dx, dz in ((-1, 0), (1, 0), (0, -1), (0, 1))]
                near = [sign for sign in near if sign in GROUNDS]
                near = [sign for sign in near if sign != WATER] or (near if len(near) == 4 else [])
                if near:
                    ground[x, z] = Counter(near).most_common(1)[0][0]
            if np.array_equal(ground, around[1:-1, 1:-1]):
                ground[~np.isin(ground, list(GROUNDS))] = WATER
        return ground

    def middle(self, cell):
        return self.corner + (np.array(cell) + 0.5) * CELL

    def places(self, sign):
        """x and z of each, from the south."""
        return [self.middle((x, z)) for z, x in np.argwhere(self.cells.T == sign)]

    def patches(self, sign):
        """The cells of a sign, in groups that touch."""
        left, patches = {tuple(cell) for cell in np.argwhere(self.cells == sign)}, []
        while left:
            patch = [min(left, key=lambda cell: cell[::-1])]
            left.remove(patch[0])
            for x, z in patch:
                touching = sorted(left & {(x - 1, z), (x + 1, z), (x, z - 1), (x, z + 1)})
                patch += touching
                left -= set(touching)
            patches.append(np.array(patch))
        return patches
