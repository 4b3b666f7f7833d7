"""Who lives on the islands around, from how their bases are drawn in content/balance/opponents.yaml."""
import uuid
from pathlib import Path

from balance.buildings import CASTLE
from balance.rules import Mistake, Row, number_of, rules, settings

MODULES = ["castle", "outskirt", "frontier"]
TILE = 2  # world units
NO_PLAYER = 1


class Land:
    """The ground of a part of an island, with row 0 towards the sea that raiders come from."""

    def __init__(self, variant):
        lines = rules(variant, Path("content/map/modules"))["plan"].split()
        self.variant, self.lines = variant, lines
        self.columns, self.rows = len(lines[0]), len(lines)

    def has(self, column, row):
        return 0 <= column < self.columns and 0 <= row < self.rows and self.lines[-1 - row][column] != "."

    def landing(self, row):
        """Where a bridge in the middle of the island meets that row."""
        cells = [column for column in range(self.columns) if self.has(column, row)]
        return min(cells, key=lambda column: (abs(2 * column + 1 - self.columns), -column))

    def bridge_heads(self, module, radius):
        rows = [0] if module == "castle" else [0, self.rows - 1]
        return {
            (self.landing(row) + aside, row + along)
            for row in rows
            for aside in range(-radius, radius + 1)
            for along in range(-radius, radius + 1)
        }


class Opponents:
    def __init__(self, buildings, player, economy):
        self.plan = rules("opponents")
        self.player, self.economy = player, economy
        self.buildings = Row({one["Name"]: one for one in buildings})
        self.heroes = {name: hero["id"] for name, hero in rules("heroes").items()}
        self.ranks = Row({rank["rank"]: rank for rank in rules("league", Path("content/server"))["leagueRanks"]})
        catalogue = settings("buildings")["BuildingDataManager"]["entries"]
        self.parts = {entry["id"]: entry.get("modulesCanPlace", []) for entry in catalogue}
        self.bridge_head = settings("map_config")["MapConfig"]["forbiddenRadiusFromBridge"]

    def table(self):
        return [self.opponent(one) for one in self.plan["opponents"]]

    @staticmethod
    def modules():
        """The ground of every variant, as the game has it."""
        variants = sorted(path.stem for path in Path("content/map/modules").glob("*_*.yaml"))
        return [
            {"Id": variant, "Type": MODULES.index(variant.split("_")[0]), "Plan": Land(variant).lines}
            for variant in variants
        ]

    def opponent(self, one):
        where = f"content/balance/opponents.yaml: {one['name']}"
        lands = [Land(variant) for variant in one.get("land", self.plan["land"])]
        places, bridges = self.chain(lands)
        buildings = [
            building
            for number, (module, land) in enumerate(zip(MODULES, lands, strict=True))
            for building in self.module(one, number, module, land, f"{where}: {module}")
        ]
        self.check_numbers(buildings, one["castle_level"], where)
        for number, building in enumerate(buildings, 1):
            building["Id"] = number
        rank = self.ranks[one["rank"]]
        return {
            "MatchId": str(uuid.uuid5(uuid.NAMESPACE_DNS, one["name"])),
            "Defender": {
                "NickName": one["name"],
                "AvatarId": one["avatar"],
                "Star": self.stars(rank, one["castle_level"]),
                "Id": 0,
                "ThemeId": one["theme"],
                "Role": NO_PLAYER,
            },
            "defenderFormation": {
                "ThemeId": one["theme"],
                "CastleLevel": one["castle_level"],
                "Buildings": buildings,
                "Bridges": bridges,
            }
            | {module.capitalize(): place for module, place in zip(MODULES, places)},
        } | self.raiders(one)

    @staticmethod
    def stars(rank, castle_level):
        """Within a rank, the better castle stands higher."""
        first = rank["minStar"]
        return first + (rank.get("maxStar", first + 200) - first) * castle_level // 51

    def raiders(self, one):
        """As strong as a player with that castle."""
        chapter = self.economy.chapter_of("castle", one["castle_level"])
        level = round(self.player.level("hero", chapter))
        return {
            "Heroes": [{"HeroId": number_of(hero, self.heroes), "Level": level} for hero in one["team"]],
            "AttackPower": round(self.player.squad_power(chapter)),
        }

    def chain(self, lands):
        """The parts of the island lie one behind the other, a bridge after each."""
        places, bridges, z = [], [], 0
        for land in lands:
            z -= land.rows * TILE / 2 if places else 0
            places.append({"X": 0, "Y": z, "RemovedIndices": [], "VariantId": land.variant})
            bridge = self.plan["bridge"] * TILE
            bridges.append({"x": 0, "y": z - land.rows * TILE / 2 - bridge / 2})
            z -= land.rows * TILE / 2 + bridge
        return places, bridges

    def module(self, one, number, module, land, where):
        lines = one[module].split()
        if len(lines) != land.rows or any(len(line) != land.columns for line in lines):
            raise Mistake(f"{where}: draw {land.rows} lines of {land.columns} cells, for {land.variant}")
        taken, points, heads = set(), 0, land.bridge_heads(module, self.bridge_head)
        for row, line in enumerate(reversed(lines)):
            for column, letter in enumerate(line):
                if letter == ".":
                    continue
                building = self.buildings[self.plan["letters"][letter]]
                cells = self.cells(column, row, building)
                place = f"{where}: {building['Name']} in column {column + 1} from the left, row {row + 1} from below"
                if module.capitalize() not in self.parts[building["Id"]]:
                    raise Mistake(f"{place} may not stand on that part of the island")
                if taken & cells or not all(
                    0 < x < land.columns - 1 and 0 < y < land.rows - 1 and land.has(x, y) for x, y in cells
                ):
                    raise Mistake(f"{place} touches another one, the trees on the rim or the water")
                if heads & cells:
                    raise Mistake(f"{place} blocks a bridge")
                taken |= cells
                points += building["SpacePoint"]
                yield {"X": column, "Y": row, "BuildingId": building["Id"], "Module": number}
        room = self.buildings["Castle"]["Levels"][one["castle_level"] - 1][f"{module.capitalize()}SpacePoint"]
        if points > room:
            raise Mistake(
                f"{where}: takes {points} points of room, but has {room} at castle level {one['castle_level']}"
            )

    def check_numbers(self, buildings, castle_level, where):
        for kind in self.buildings.values():
            count = sum(building["BuildingId"] == kind["Id"] for building in buildings)
            if count > kind["MaxNum"]:
                raise Mistake(f"{where}: has {count} of {kind['Name']}, and may have {kind['MaxNum']}")
            if kind["Id"] == CASTLE and not count:
                raise Mistake(f"{where}: has no castle")
            if count and kind["UnlockLevel"] > castle_level:
                raise Mistake(f"{where}: has {kind['Name']}, which comes at castle level {kind['UnlockLevel']}")

    @staticmethod
    def cells(column, row, building):
        """The anchor is the middle cell, or the one before the middle."""

        def span(anchor, size):
            start = anchor - (size - 1) // 2
            return range(start, start + size)

        return {(x, y) for x in span(column, building["Width"]) for y in span(row, building["Height"])}
