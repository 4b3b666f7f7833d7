"""Bases to raid without a connection, from how they are drawn in content/balance/opponents.yaml."""
import uuid

from balance.rules import Mistake, rules

MODULES = ["castle", "outskirt", "frontier"]
TILE = 2  # world units
NO_PLAYER = 1


class Opponents:
    def __init__(self, buildings):
        self.plan = rules("opponents")
        self.buildings = {one["Name"]: one for one in buildings}

    def table(self):
        return [self.opponent(one) for one in self.plan["opponents"]]

    def opponent(self, one):
        places, bridges = self.chain()
        buildings = [building for number, module in enumerate(MODULES) for building in self.module(one, number, module)]
        for number, building in enumerate(buildings, 1):
            building["Id"] = number
        return {
            "MatchId": str(uuid.uuid5(uuid.NAMESPACE_DNS, one["name"])),
            "Defender": {"NickName": one["name"], "AvatarId": 0, "Id": 0, "ThemeId": one["theme"], "Role": NO_PLAYER},
            "defenderFormation": {
                "ThemeId": one["theme"],
                "CastleLevel": one["castle_level"],
                "Buildings": buildings,
                "Bridges": bridges,
            }
            | {module.capitalize(): place for module, place in zip(MODULES, places)},
        }

    def chain(self):
        """The parts of the island lie one behind the other, a bridge after each."""
        places, bridges, z = [], [], 0
        for module in MODULES:
            _, rows = self.plan["modules"][module]["size"]
            z -= rows * TILE / 2 if places else 0
            places.append({"X": 0, "Y": z, "RemovedIndices": [], "VariantId": self.plan["modules"][module]["variant"]})
            bridge = self.plan["bridge"] * TILE
            bridges.append({"x": 0, "y": z - rows * TILE / 2 - bridge / 2})
            z -= rows * TILE / 2 + bridge
        return places, bridges

    def module(self, one, number, module):
        where = f"content/balance/opponents.yaml: {one['name']}: {module}"
        lines = one[module].split()
        columns, rows = self.plan["modules"][module]["size"]
        if len(lines) != rows or any(len(line) != columns for line in lines):
            raise Mistake(f"{where}: draw {rows} lines of {columns} cells")
        taken, points = set(), 0
        for row, line in enumerate(reversed(lines)):
            for column, letter in enumerate(line):
                if letter == ".":
                    continue
                building = self.buildings[self.plan["letters"][letter]]
                cells = self.cells(column, row, building)
                if taken & cells or not all(0 < x < columns - 1 and 0 < y < rows - 1 for x, y in cells):
                    raise Mistake(
                        f"{where}: {building['Name']} in column {column + 1} from the left, row {row + 1} from below "
                        "touches another one or the trees on the rim"
                    )
                taken |= cells
                points += building["SpacePoint"]
                yield {"X": column, "Y": row, "BuildingId": building["Id"], "Module": number}
        room = self.buildings["Castle"]["Levels"][one["castle_level"] - 1][f"{module.capitalize()}SpacePoint"]
        if points > room:
            raise Mistake(
                f"{where}: takes {points} points of room, but has {room} at castle level {one['castle_level']}"
            )

    @staticmethod
    def cells(column, row, building):
        """The anchor is the middle cell, or the one before the middle."""

        def span(anchor, size):
            start = anchor - (size - 1) // 2
            return range(start, start + size)

        return {(x, y) for x in span(column, building["Width"]) for y in span(row, building["Height"])}
