"""What stands on the island."""
import math

from balance.characters import without_defaults
from balance.rules import nice, number_of, rules, slug

TYPES = ["Special", "Defense", "Resource", "Decoration"]
SUB_TYPES = ["None", "Spawner", "Tower", "Trap", "Boss"]
SECONDS_AN_HOUR = 3600
CASTLE = 1  # its id


class Buildings:
    def __init__(self, player, economy):
        self.player, self.economy = player, economy
        self.plan = rules("buildings")
        self.room, self.growth = self.plan.pop("room"), self.plan.pop("growth")
        self.monsters = {name: monster["id"] for name, monster in rules("monsters").items()}

    def table(self):
        return [self.building(name, one) for name, one in self.plan.items()]

    def building(self, name, one):
        price = self.economy.battle("Coin", one.get("chapter", 0)) * one.get("price", 0)
        levels = range(1, self.player.plan["castle_levels"][1] + 1)
        return {
            "Id": one["id"],
            "Name": name,
            "Slug": slug(name),
            "Purchaseable": "price" in one,
            "PrefabKey": f"buildings/{slug(name)}",
            "Description": f"BUILDING_{name.replace(' ', '')}_NOTE",
            "BuyCostCurrencyId": 1,
            "BuyCost": nice(price),
            "Width": one["size"][0],
            "Height": one["size"][1],
            "MaxNum": one.get("max", 1),
            "BuildingType": number_of(one["type"], TYPES),
            "GameResourceType": int("makes" in one),
            "SubBuildingType": number_of(one.get("sub", "None"), SUB_TYPES),
            "Levels": [without_defaults(self.level(one, level)) for level in levels],
            "SpacePoint": one.get("points", 0),
            "UnlockLevel": one.get("chapter", 0),
            "ExpDrop": one["exp"],
        }

    def grown(self, what, level):
        """What every building of that castle level has more of than its own row says."""
        steps = list(self.growth[what].items())
        for (start, first), (end, last) in zip(steps, steps[1:]):
            if level <= end:
                return first + (last - first) * (level - start) / (end - start)
        return steps[-1][1]

    def room_on(self, part, level):
        first, more = self.room[part]
        return int(first + more * (level - 1))

    def weight(self, one, level):
        """A base with most of its room taken is as strong as a squad of its chapter; a fifth of that is the castle."""
        points = sum(self.room_on(part, level) for part in self.room)
        return 0.2 if one["id"] == CASTLE else one.get("points", 0) / points

    def level(self, one, level):
        chapter = self.economy.chapter_of("castle", level)
        health = self.player.strength(chapter, "damage") * one["falls"] * self.grown("falls", level)
        damage = self.player.strength(chapter, "health") / one["kills"] if "kills" in one else 0
        damage *= self.grown("hits", level)
        row = {
            "Level": level,
            "Power": round(self.player.squad_power(chapter) * self.weight(one, level)),
            "Hp": round(health),
            "AttackDamage": round(damage),
            "AttackSpeed": one.get("attack", 0),
            "AttackRange": one.get("range", 0),
            "DamageRadius": one.get("radius", 0),
            "TowerProjectileSpeed": one.get("flight", 0),
            "DelayAttackTimeout": one.get("delay", 0),
            "TowerRotateSpeed": one.get("turns", 0),
        }
        if "spawns" in one or "defenders" in one:
            row |= self.units(one, level)
        if "makes" in one:
            row |= self.mine(one, chapter)
        if one["id"] == CASTLE:
            row |= {f"{part.capitalize()}SpacePoint": self.room_on(part, level) for part in self.room}
        return row

    def units(self, one, level):
        spawns = [
            {"CharacterId": number_of(monster, self.monsters), "Weight": weight}
            for monster, weight in one.get("spawns", {}).items()
        ]
        defenders = [
            {"CharacterId": number_of(monster, self.monsters), "SiblingIndex": place}
            for place, monster in enumerate(self.defenders(one, level))
        ]
        crowd = self.grown("crowd", level)
        return {
            "UnitSpawnInterval": round(one.get("every", 0) / crowd, 1),
            "UnitSpawnNo": math.ceil(one.get("at_once", 0) * crowd),
            "UnitSpawnMaxNo": math.ceil(one.get("most", 0) * crowd),
            "UnitSpawnLevel": level,
            "UnitSpawnIds": list(dict.fromkeys(unit["CharacterId"] for unit in spawns + defenders)),
            "UnitSpawns": spawns,
            "UnitExtends": defenders,
            "UnitSpawnRadius": 2,
            "UnitSpawnMinRadius": 2,
            "UnitSpawnMaxRadius": 5,
        }

    @staticmethod
    def defenders(one, level):
        """Of the last row that this castle level has reached."""
        rows = one.get("defenders", {})
        return rows[max(start for start in rows if start <= level)] if rows else []

    def mine(self, one, chapter):
        """Full after its hours; worth a walk after a twentieth of them."""
        full = nice(self.economy.battle("Coin", chapter) * one["full"])
        return {
            "ResourceGenerateRate": round(full / one["hours"] / SECONDS_AN_HOUR, 5),
            "UnitSpawnMaxNo": full,
            "UnitSpawnInterval": max(1, full // 20),
        }
