"""Gear, and how pieces are merged."""
from balance.rules import GEAR_SLOTS, RARITIES, TIERS, Mistake, names_in, number_of, rules, settings, slug

BUFFS = {
    "AttackSpeed": 0, "MovementSpeed": 1, "CooldownReduce": 2, "CritDamage": 3, "ExpCollectInBattle": 4, "Evasion": 5,
    "BlockRate": 6, "SkillChance": 7, "CritChance": 8, "AttackDamagePoint": 9, "HealthPoint": 10,
    "AttackDamagePercent": 11, "HealthPercent": 12,
}  # fmt: skip
SKILL_BUFF, FIRST_SET_BUFF = -2, 100
SAME = ["None", "SameItem", "SameSlot"]


class Gear:
    def __init__(self):
        self.plan = rules("gears")

    def table(self, costs):
        self.check_ids()
        self.check_scrap()
        return {
            "gearSet": self.sets(),
            "gears": self.models(),
            "gearBuffs": self.buffs(),
            "mergeFomulars": self.merges(),
        } | costs

    def sets(self):
        return [
            {
                "id": one["id"],
                "name": name,
                "buffId": FIRST_SET_BUFF + one["id"],
                "rarity": number_of(one["rarity"], RARITIES),
            }
            for name, one in self.plan["sets"].items()
        ]

    def models(self):
        return [
            self.model(one["id"], slot, piece, one["rarity"])
            for one in self.plan["sets"].values()
            for slot, piece in zip(self.plan["slots"], one["pieces"], strict=True)
        ]

    def model(self, set_number, slot, name, rarity):
        base, better = self.plan["slots"][slot], self.plan["rarities"][rarity]
        lines = [number_of(buff, list(self.plan["buffs"])) + 1 for buff in base["buffs"]]
        return {
            "id": set_number * 10 + GEAR_SLOTS[slot],
            "name": name,
            "iconName": f"gear/{slug(name)}",
            "description": f"GEAR_{''.join(filter(str.isalnum, name))}_NOTE",
            "slot": GEAR_SLOTS[slot],
            "baseAttackDamage": round(base["attack"] * better, 1),
            "baseHp": round(base["health"] * better),
            "increasePower": 5,
            "increaseEffectiveHP": 10,
            "initialRarity": RARITIES.index(rarity),
            "gearSetId": set_number,
        } | {f"{line.lower()}BuffId": buff for line, buff in zip(RARITIES, lines, strict=True)}

    def buffs(self):
        lines = [
            {"id": number, "name": buff["name"], "typeGearBuff": number_of(buff["type"], BUFFS)}
            | {f"{rarity.lower()}Value": value for rarity, value in zip(RARITIES, buff["values"], strict=True)}
            for number, buff in enumerate(self.plan["buffs"].values(), 1)
        ]
        effects = names_in("gear_sets")
        return lines + [
            {
                "id": FIRST_SET_BUFF + one["id"],
                "name": name,
                "typeGearBuff": SKILL_BUFF,
                "value": 1,
                "skillSlug": effects[one["effect"]],
            }
            for name, one in self.plan["sets"].items()
        ]

    def merges(self):
        def recipe(base, merged):
            rule = self.plan["merges"][base]
            materials = [TIERS[tier] for tier in rule["with"]] + [None]
            return {
                "Base": TIERS[base],
                "Slot1": materials[0],
                "Slot2": materials[1],
                "Merge": TIERS[merged],
                "SlotRequirement": number_of(rule["same"], SAME),
            }

        return [recipe(base, merged) for base, merged in zip(list(TIERS), list(TIERS)[1:])]

    def check_ids(self):
        """Players' gear is known by them: without its set it would be gone, and under another's id become something else."""
        sets = self.plan["sets"]
        for number, name in enumerate(sorted(sets, key=lambda one: sets[one]["id"]), 1):
            if sets[name]["id"] != number:
                missing = min(set(range(1, len(sets) + 1)) - {one["id"] for one in sets.values()})
                raise Mistake(
                    f"{sets.lines[name]}: no set has the id {missing}. If one was taken out, bring it back; else give it to "
                    "the new one. All others keep theirs, or what players wear becomes something else"
                )

    def check_scrap(self):
        """Rarer gear brings more, yet merging before scrapping brings nothing."""
        rows = {row["rarity"]: row for row in settings("gear_scrap")["GearScrapData"]["dataScrap"]}
        if list(rows) != list(TIERS):
            raise Mistake("content/settings/gear_scrap.yaml: name each rarity once, from Common to Mythic4")
        for (base, paid), (merged, more) in zip(rows.items(), list(rows.items())[1:]):
            for kind in ("shard", "scrollSmith"):
                pieces = paid[kind] + sum(rows[material][kind] for material in self.plan["merges"][base]["with"])
                if not paid[kind] < more[kind] <= pieces:
                    raise Mistake(
                        f"content/settings/gear_scrap.yaml: {kind} of {merged} must be more than {paid[kind]}, as {base} "
                        f"brings, and no more than {pieces}, as the pieces bring that are merged into it"
                    )
