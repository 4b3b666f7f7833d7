"""The player of content/balance/player.yaml at any point of the campaign, counted in chapters won."""
import math
from collections import Counter

from balance.rules import TIERS, rules, settings


def from_chapter(steps, chapter):
    return [value for start, value in steps.items() if start <= chapter][-1]


def between(levels, progress):
    return levels[0] + (levels[1] - levels[0]) * progress


class Player:
    def __init__(self, chapters):
        self.plan = rules("player")
        self.gear_slots = rules("gears")["slots"].values()
        scales = settings("gear_merge_scale")["GearRarityStatScaleDatas"]["gearRarityStatScales"]
        self.merge_factors = {TIERS[tier]: factor for tier, factor in scales}
        self.chapters = chapters
        self.pace = self.plan["pace"]
        self.runs = self.pace["runs"]
        self.slowing = math.log(self.pace["days"]) / math.log(chapters / self.pace["first_day"])
        self.curves = {}

    # ---- when, and how far

    def day(self, chapter):
        """By when so many are won. Each takes longer than the one before."""
        return (chapter / self.pace["first_day"]) ** self.slowing

    def falls_on(self, chapter):
        """The day on which the chapter is won. Each takes a battle."""
        return max(self.day(chapter + 1), (chapter + 1) / self.runs)

    def level(self, kind, chapter):
        return between(self.plan[f"{kind}_levels"], min(chapter / (self.chapters - 1), 1))

    def squad(self, chapter):
        return from_chapter(self.plan["squad"], chapter)

    def expeditions(self, chapter):
        return from_chapter(self.plan["expeditions"], chapter)

    # ---- how strong

    def hero_growth(self, level):
        return self.plan["hero"]["growth"] ** (level - 1)

    def gear_stat(self, base, level):
        """As the game computes it: rounded up with each level."""
        if base not in self.curves:
            curve = [math.ceil(base)]
            while len(curve) <= 121:
                curve.append(math.ceil(curve[-1] * 1.05))
            self.curves[base] = curve
        curve, whole = self.curves[base], int(level)
        return curve[whole - 1] + (curve[whole] - curve[whole - 1]) * (level - whole)

    def gear_factor(self, tier):
        return math.prod(factor for step, factor in self.merge_factors.items() if step <= TIERS[tier])

    def gear_step(self, chapter):
        """The rarity that is worn there, the next one, and the share of the pieces that have it already."""
        steps = list(self.plan["gear"].items()) + [(self.chapters + 4, list(self.plan["gear"].values())[-1])]
        for (start, tier), (end, next_tier) in zip(steps, steps[1:]):
            if chapter < end:
                return tier, next_tier, (chapter - start) / (end - start)
        return steps[-1][1], steps[-1][1], 0

    def smooth_gear_factor(self, chapter):
        """Pieces rise one by one, so the way from one rarity to the next has no step."""
        tier, next_tier, share = self.gear_step(chapter)
        return self.gear_factor(tier) ** (1 - share) * self.gear_factor(next_tier) ** share

    def strength(self, chapter, stat, behind=0):
        """Health or damage of an average hero with what it wears, with both so many levels behind the plan."""
        gear_level = max(self.level("gear", chapter) - behind, 1)
        worn = sum(
            self.gear_stat(slot[{"damage": "attack"}.get(stat, stat)], gear_level) for slot in self.gear_slots
        )
        hero = self.plan["hero"][stat] * self.hero_growth(self.level("hero", chapter) - behind)
        return hero + worn * self.smooth_gear_factor(chapter)

    def squad_power(self, chapter, behind=0):
        """As the game counts it: a blow's damage weighs as much as five of health."""
        health, damage = (self.strength(chapter, stat, behind) for stat in ("health", "damage"))
        return self.squad(chapter) * (health + 5 * damage)

    # ---- what the tests dress players by

    def gear_tiers(self, chapter):
        """Of each piece that the squad wears."""
        tier, next_tier, share = self.gear_step(chapter)
        pieces = self.squad(chapter) * len(self.gear_slots)
        risen = round(share * pieces)
        return [TIERS[tier]] * (pieces - risen) + [TIERS[next_tier]] * risen

    def share(self, chapter, behind):
        """Of the planned strength that is left so many levels behind."""
        damage, health = (
            self.strength(chapter, stat, behind) / self.strength(chapter, stat) for stat in ("damage", "health")
        )
        return (damage + health) / 2

    def relics(self, chapter):
        """The levels of each, when chance is fair."""
        relics, weights = (rules("relics")[key] for key in ("relics", "weights"))
        alike = Counter(relic["rarity"] for relic in relics.values())
        first, each = (self.plan["falls"]["relics"][key] for key in ("from", "levels"))
        levels = Counter()

        def turn(name):
            rarity = relics[name]["rarity"]
            return weights[rarity] / alike[rarity] / (levels[name] + 0.5)

        for _ in range(round(max(chapter - first, 0) * each)):
            if left := [name for name, relic in relics.items() if levels[name] < relic["levels"]]:
                levels[max(left, key=turn)] += 1
        return dict(levels)

    def table(self):
        """What players have when a chapter falls."""
        return [self.row(chapter) for chapter in range(self.chapters)]

    def row(self, chapter):
        planned, strength = self.level("hero", chapter), from_chapter(self.plan["falls"]["strength"], chapter)
        behind = next(tenth / 10 for tenth in range(1200) if self.share(chapter, tenth / 10) <= strength)
        return {
            "day": round(self.falls_on(chapter), 1),
            "heroes": self.squad(chapter),
            "heroLevel": max(planned - behind, 1),
            "gearLevel": max(self.level("gear", chapter) - behind, 1),
            "gearTiers": self.gear_tiers(chapter),
            "power": round(self.squad_power(chapter, behind)),
            "strength": strength,
            "relics": self.relics(chapter),
            "strengthByLevel": [
                round(self.share(chapter, planned - level), 3) for level in range(1, self.plan["hero_levels"][1] + 1)
            ],
        }
