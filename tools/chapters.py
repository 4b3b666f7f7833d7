#!/usr/bin/python3
"""Lays the stages of the chapters that nobody has drawn: templates, and the documents of their bosses, from plans of
earlier islands and the rules in content/balance/campaign.yaml."""
import json
from functools import cache
from pathlib import Path

import numpy as np
import yaml
from balance.campaign import Campaign
from balance.characters import Characters
from balance.gear import Gear
from balance.player import Player, from_chapter
from balance.rules import RARITIES, rules, slug
from land.plan import CELL, FLOWERS, GRASS, PAVING, SAND, WAY, Plan
from plans import PLANS, TEMPLATES, WHEEL, put_wheel, text_of, write_all

TARGET, BOSSES = Path("build/generated/chapters"), Path("content/texts/bosses")
NEWCOMER = {"from": 5}  # a boss of whom campaign.yaml doesn't say more
NOTHING = "-"
GATE, GOLD = "pve/campaign_gate", "pve/pieces/gold_pickup"
GATE_HALF, GATE_DEPTH = 3, 1  # signs that it takes to either side, and towards the north
GATE_ROOM = 4.5  # metres
AMBUSH, MIMIC = "pve/stages/crab_ambush", "monsters/octopus_mimic"
BATS = "monsters/vampire_bat"  # they come as a swarm
SMALLEST_SWARM, LARGEST_SWARM = 6, 16
FIRST_SURPRISE = 7  # metres north of the landing
CRAB_ROOM = 1.5  # half a side of what they need to sleep, and to land
MOST_CRABS = 7  # more would lie on top of each other
CRABS_ASIDE = [(4.5, 1.5), (-4.5, 1.5), (3.5, 4), (-3.5, 4), (0, 5.5)]  # of their landing, where they sleep


def place_for_gate(key):
    """As far north as there is room for one, and in the middle."""
    plan = ground_of(key).plan
    free = np.isin(plan.cells, [GRASS, FLOWERS, SAND, WAY, PAVING])
    cells = [
        (x, z)
        for x in range(GATE_HALF, free.shape[0] - GATE_HALF)
        for z in range(free.shape[1] - GATE_DEPTH)
        if free[x - GATE_HALF : x + GATE_HALF + 1, z : z + GATE_DEPTH].all()
    ]
    middle = free.shape[0] / 2
    x, z = plan.middle(max(cells, key=lambda cell: (cell[1], -abs(cell[0] - middle))))
    return [float(x), 0.0, float(z)]


class Ground:
    """Where a plan has room for something more."""

    def __init__(self, key):
        self.plan = Plan(PLANS / f"{key}.yaml", key)
        self.free = np.isin(self.plan.ground, [GRASS, FLOWERS, SAND, WAY, PAVING])
        places = np.stack([self.plan.middle(cell) for cell in np.ndindex(self.free.shape)]).reshape(*self.free.shape, 2)
        for sign in self.plan.signs:
            room = self.plan.option(sign, "room") or 1
            for place in self.plan.places(sign) if self.plan.signs[sign] else []:
                self.free &= np.linalg.norm(places - place, axis=2) > room

    def is_free(self, middle, half):
        """Of a square, in metres."""
        low, high = ((np.array(middle) + side - self.plan.corner) / CELL for side in (-half, half))
        low, high = np.floor(low).astype(int), np.ceil(high).astype(int)
        return (low >= 0).all() and (high <= self.free.shape).all() and self.free[low[0] : high[0], low[1] : high[1]].all()

    def places_for(self, *squares):
        """From the south. Each square is an offset and its half side; they keep away from where the squad lands."""
        middles = [self.plan.middle(cell) for cell in np.argwhere(self.free)]
        landing = min(middle[1] for middle in middles)
        return sorted(
            (
                tuple(map(float, middle))
                for middle in middles
                if middle[1] > landing + FIRST_SURPRISE
                and all(self.is_free(middle + np.array(offset), half) for offset, half in squares)
            ),
            key=lambda place: place[::-1],
        )


@cache
def ground_of(key):
    return Ground(key)


@cache
def drawn_template(key):
    return yaml.load((TEMPLATES / f"{key}.yaml").read_text(), yaml.CSafeLoader)


class Tables:
    """What everybody's strength follows from."""

    def __init__(self, campaign):
        self.campaign = campaign
        self.player = Player(campaign.length())
        self.monsters = {slug(name): monster for name, monster in rules("monsters").items()}
        self.characters = Characters(self.player, campaign)
        self.gears = Gear().models()
        self.coin_growth = rules("economy")["battle"]["Coin"]["growth"]

    @cache
    def stats(self, monster):
        return self.characters.monster(monster, self.monsters[monster])["LevelStats"]

    def boss_document(self, boss, level, band, share, harm=1):
        """As strong as the tables make it at that level, compared with the chapter that its own document is for. `share` is
        that of its health, `harm` that of its damage."""
        rule = NEWCOMER | self.campaign.plan["bosses"].get(boss, {})
        document = json.loads((BOSSES / f"{boss}.json").read_text())
        stats = self.stats(rule.get("stats", boss))
        before, now = stats[self.campaign.stages_of(rule["from"])[-1].level() - 1], stats[level - 1]
        health = share * rule.get("alone", 1) * band["boss"]["health"] * now["Hp"] / before["Hp"]
        document["level"] = level  # of those whom it calls, too
        document["hp"] = round(document["hp"] * health)
        damage = harm * band["boss"]["damage"]
        document["dmg"] = round(document["dmg"] * damage * now["AttackDamage"] / before["AttackDamage"], 1)
        thresholds = band["boss"]["phases"]
        for number, phase in enumerate(document["phases"]):
            if len(document["phases"]) == len(thresholds):  # else its skills follow other marks
                phase["hpThreshold"] = thresholds[number]
            for params in (skill["params"] for skill in phase.get("skills", [])):
                if "cooldown" in params:
                    params["cooldown"] = round(params["cooldown"] * band["boss"]["waits"], 2)
                if "illusionHP" in params:
                    params["illusionHP"] = round(params["illusionHP"] * health)
        return document

    def gear(self, chapter):
        """A piece that is worth finding there."""
        rarity = RARITIES.index(from_chapter(self.player.plan["gear"], chapter).rstrip("123"))
        pieces = [piece["id"] for piece in self.gears if piece["initialRarity"] == rarity]
        return pieces[7 * chapter % len(pieces)]


class LaidStage:
    """The template of a plan, as that of another stage."""

    def __init__(self, campaign, tables, stage):
        self.campaign, self.rules, self.tables, self.stage = campaign, campaign.plan, tables, stage
        self.theme = campaign.theme(stage.chapter)
        self.band = campaign.band_of(stage)
        self.family = self.rules["units"][campaign.chapters[stage.chapter]["units"]]
        self.newcomers = list(campaign.newcomers(stage.chapter)) if stage.place == 0 else []
        self.are_guards = False
        self.bosses = campaign.bosses(stage.chapter, stage.is_last())
        self.documents = {}
        key = f"pve/{stage.plan}"
        self.template = self.anew(drawn_template(key))
        self.template["children"] = [one for one in self.template["children"] if one.get("extends") != WHEEL]
        if campaign.has_wheel(stage):
            put_wheel(self.template)
        self.add_surprises(key)
        if stage.kind() == "Boss" and not stage.is_last():  # where it was drawn, the chapter ends there
            self.put_gate(self.change_place(place_for_gate(key)))

    def put_gate(self, place):
        """What stands close behind it makes room."""

        def hides_it(thing):
            x, _, z = np.subtract(thing.get("place", place), place)
            return thing.get("extends", "").startswith("map/") and abs(x) < GATE_HALF and abs(z) < GATE_ROOM

        children = [one for one in self.template["children"] if not hides_it(one)]
        self.template["children"] = [*children, {"extends": GATE, "place": place}]

    def add_surprises(self, key):
        """Crabs beside the way, and a chest that is none."""
        if self.stage.kind() not in self.rules["surprises"]["stages"]:
            return
        for surprise, make in {"crabs": self.crab_ambush, "mimic": self.mimic}.items():
            first, every = self.rules["surprises"][surprise]
            if self.stage.chapter >= first and (self.stage.number() - first) % every == 0:
                self.template["children"] += make(ground_of(key))

    def crab_ambush(self, ground):
        for aside in CRABS_ASIDE:
            if places := ground.places_for(((0, 0), CRAB_ROOM), (aside, CRAB_ROOM)):
                x, z = places[len(places) // 2]
                size = [2 * CRAB_ROOM, 0.0, 2 * CRAB_ROOM]
                crabs = {"name": "Crabs", "place": self.change_place([aside[0], 0.0, aside[1]])}
                crabs["components"] = [{"CrabSpawnArea": {"size": size}}]
                place = self.change_place([x, 0.0, z])
                count = min(round(5 * self.crowd()), MOST_CRABS)
                return [{"extends": AMBUSH, "place": place, "crabs": count, "children": [crabs]}]
        return []

    def mimic(self, ground):
        places = ground.places_for(((0, 0), 1.2))
        if not places:
            return []
        x, z = places[(7 * self.stage.number()) % len(places)]
        return [{"extends": MIMIC, "place": self.change_place([x, 0.0, z]), "turn": 180}]

    def anew(self, value):
        """Objects that the theme has nothing for are left out."""
        if isinstance(value, list):
            return [one for one in map(self.anew, value) if one is not None]
        if not isinstance(value, dict):
            return value
        made = {}
        for key, item in value.items():
            change = getattr(self, f"change_{key}", None)
            made[key] = change(item) if change else self.anew(item)
            if made[key] == NOTHING:
                return None
        if "boss" in made:
            self.bring_boss(made)
        if self.stage.is_mirrored and "left" in made:  # how far a camera may go
            made["left"], made["right"] = -made["right"], -made["left"]
        if made.get("extends") == GOLD:
            return self.gold(made)
        if "SpawnGroup" in made:
            return self.fit_to_units(made["SpawnGroup"])
        return made

    def fit_to_units(self, group):
        """Bats come as a swarm, and of the mighty there is one at each place."""
        units = [unit for unit, _ in group["monsters"]]
        if BATS in units:
            return {"SwarmGroup": self.swarm(group)}
        if any(self.tables.monsters.get(unit.split("/")[-1], {}).get("role") == "elite" for unit in units):
            group["patches"] = [[place, 1, *ring] for place, _, *ring in group["patches"]]
        return {"SpawnGroup": group}

    def gold(self, pickup):
        """Worth as much of a battle's pay as where it was drawn."""
        drawn_in = self.stage.plan.split("/")[0].removeprefix("chapter_")
        if "amount" not in pickup or not drawn_in.isdigit():
            return pickup
        later = self.stage.chapter - int(drawn_in)
        return pickup | {"amount": round(pickup["amount"] * self.tables.coin_growth**later)}

    def swarm(self, group):
        """One for all who would have come, where most of them would."""
        x, z = max(group["patches"], key=lambda patch: patch[1])[0]
        bats = sum(count for _, count, *_ in group["patches"])
        bats = min(max(bats, SMALLEST_SWARM), LARGEST_SWARM)
        return {key: group[key] for key in ["after"] if key in group} | {"bats": bats, "place": [x, 0.0, z]}

    # ---- one for each key that changes

    def change_place(self, place):
        return [-place[0] if self.stage.is_mirrored else place[0], *place[1:]]

    def change_name(self, name):
        """Of the parts of a landmark that is mirrored with its island."""
        return {"East": "West", "West": "East"}.get(name, name) if self.stage.is_mirrored else name

    def change_dictGearRarityWeights(self, weights):
        """Of the piece that a replay brings."""
        worn = from_chapter(self.tables.player.plan["gear"], self.stage.chapter).rstrip("123")
        least, *better = self.rules["replayed_gear"].items()
        return next((chances for rarity, chances in better if rarity == worn), least[1])

    def change_turn(self, turn):
        return -turn if self.stage.is_mirrored else turn

    def crowd(self):
        return self.band["crowd"] * self.rules["crowds"].get(self.stage.kind(), 1)

    def change_patches(self, patches):
        """Places, how many come there, and perhaps the radius of their ring."""
        crowd = self.crowd()
        return [[self.change_place(place), max(1, round(count * crowd)), *ring] for place, count, *ring in patches]

    def change_GoldPickup(self, pickup):
        return self.gold(self.anew(pickup))

    def change_bats(self, count):
        return round(count * self.crowd())

    def change_monsters(self, entries):
        """Those whose part the same unit takes become one entry."""
        weights = {}
        for entry in entries:
            unit, weight = entry if isinstance(entry, list) else (entry, 1)
            weights[self.unit(unit)] = weights.get(self.unit(unit), 0) + weight
        for unit in weights:
            if unit.split("/")[-1] in self.newcomers:  # they are met alone first
                self.newcomers.remove(unit.split("/")[-1])
                return [[unit, 1]]
        if len(weights) > 1:
            weights.pop(BATS, None)
        return [[unit, weight] for unit, weight in weights.items()]

    def change_guards(self, groups):
        self.are_guards = True
        made = self.anew(groups)
        self.are_guards = False
        return made

    def unit(self, template):
        folder, name = template.split("/")
        parts = [family.index(name) for family in self.rules["units"].values() if name in family]
        if not parts:
            return template
        unit = self.family[parts[0]]
        must_fall = self.are_guards or self.stage.kind() == "Defender"
        return f"{folder}/{dict(self.rules['guards_instead']).get(unit, unit) if must_fall else unit}"

    def change_exp(self, _):
        return -1  # their own

    def change_figure(self, figure):
        return self.rules["dressing"].get(figure, {}).get(self.theme, figure)

    change_extends = change_figure

    def change_themeId(self, _):
        return self.theme

    def change_shape(self, shape):
        return f"mirrored/{shape}" if self.stage.is_mirrored else shape

    def change_heroLevel(self, _):
        return round(self.tables.player.level("hero", self.stage.chapter))

    def change_towerHealth(self, _):
        heroes = rules("modes")["crystal_defence"]["tower"]["heroes"]
        return round(self.tables.player.strength(self.stage.chapter, "health") * heroes * self.band["damage"])

    def change_firstWinGearRewardId(self, _):
        return self.tables.gear(self.stage.chapter)

    def change_CampaignCustomDataMonster(self, fields):
        rates = {"healthRate": self.band["health"], "damageRate": self.band["damage"]}
        return {**fields, "mapIdx": self.stage.number(), **self.stage.levels(self.tables.player), **rates}

    # ---- bosses

    def bring_boss(self, spawner):
        boss = self.bosses[len(self.documents) % len(self.bosses)]
        name = f"bosses/chapter_{self.stage.chapter}/{self.stage.name()}_{len(self.documents) + 1}"
        self.documents[name] = self.document(boss)
        spawner.update({"boss": f"monsters/{boss}", "document": name})

    def document(self, boss):
        part = "twin" if len(self.bosses) > 1 else "last" if self.stage.is_last() else "guest"
        strength = self.rules["bosses"].get(boss, {}).get("strength", 1)
        health = strength * self.rules["boss_parts"][part]
        return self.tables.boss_document(boss, self.stage.level(), self.band, health, strength)


def main():
    campaign = Campaign()
    tables = Tables(campaign)
    made = {}
    for stage in campaign.laid:
        laid = LaidStage(campaign, tables, stage)
        text = text_of(laid.template)
        made[TARGET / f"{stage.key()}.yaml"] = f"# Made by tools/chapters.py of {stage.plan}\n{text}"
        made |= {TARGET / "texts" / f"{name}.json": json.dumps(one, indent=1) for name, one in laid.documents.items()}
    write_all(TARGET, made)


if __name__ == "__main__":
    main()
