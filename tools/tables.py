#!/usr/bin/python3
"""Makes the configuration tables from the rules in content/balance."""
import json
from pathlib import Path

import yaml

RULES = Path("content/balance")
TARGET = Path("build/media/tables")
RARITIES = ["Common", "Rare", "Epic", "Legendary", "Mythic"]
CLASSES = ["Knight", "Mage", "Ranger", "Rogue", "Fighter"]
MAP_TYPES = ["Explorer", "Survival", "Defender", "Boss", "Dungeon", "Bonus", "Camp", "Escort"]
COIN, GEM, SOUL, SHARD_GEAR, RANDOM_SHARD = 1, 2, 4, 20000, 10000
HERO, CREEP = 1, 2


def rules(name):
    return yaml.safe_load((RULES / f"{name}.yaml").read_text())


def currency(which, amount):
    return {"itemCategory": 0, "id": which, "amount": round(amount)}


def nice(number):
    """A price that people can read: two digits that count."""
    digits = max(0, len(str(round(number))) - 2)
    return round(number / 10**digits) * 10**digits


# ---- who fights


def stat_rows(growth, role):
    rows = []
    for level in range(1, growth["levels"] + 1):
        factor = growth["growth"] ** (level - 1)
        health, damage = growth["health"] * role["health"] * factor, growth["damage"] * role["damage"] * factor
        rows.append({
            "Level": level,
            "Hp": round(health),
            "AttackDamage": round(damage, 1),
            "AttackSpeed": role["attack"],
            "AttackRange": role["range"],
            "CriticalHitChance": role.get("crit", 0.05),
            "CriticalDamageMultilier": 1.5,
            "MovementSpeed": role["speed"],
            "AttackProjectileSpeed": 12,
            "ItemCollectRange": 1.5,
            "DetechRange": max(role["range"] + 2, 5),
            "AttackPower": round(damage * 2 / role["attack"]),
            "HpPower": round(health / 10),
        })
    return rows


def skills(hero):
    kinds = [0, 1, 2, 3]  # GameHeroSkillType
    cooldowns = [5, 8, 12, 30]
    return [{
        "Name": name,
        "InternalCharacterSkillId": hero["id"] * 10 + position,
        "SkillType": kinds[position],
        "Levels": [{"Level": 1, "HeroLevelUnlock": 1, "TimeCountdown": cooldowns[position], "RateActiveSkill": 1,
                    "RateDamage": 1.5 + position, "RangeAttack": 4, "TimeActiveSkill": 1, "DamageRadius": 1.5}],
    } for position, name in enumerate(hero["skills"])]


def slug(name):
    return name.lower().replace(" ", "_").replace("'", "")


def characters():
    growth = rules("growth")
    roles = growth["roles"]
    table = []
    for name, hero in rules("heroes").items():
        key = slug(name)
        table.append({
            "Id": hero["id"], "Name": name, "Slug": key, "Title": hero["title"], "Story": hero["story"],
            "PrefabKey": f"heroes/{key}", "InitialRarity": RARITIES.index(hero["rarity"]), "CharacterType": HERO,
            "CharacterClasses": [CLASSES.index(one) for one in hero["classes"]],
            "LevelStats": stat_rows(growth["heroes"], roles[hero["role"]]),
            "StarStats": [{"Star": star} for star in range(1, 6)],
            "RarityStats": [{"Rarity": rarity} for rarity in range(5)],
            "Skills": skills(hero),
        } | {f"LimitBreak{step}SkillSlug": f"{key}_limit_break_{step}" for step in range(1, 6)})
    for name, monster in rules("monsters").items():
        role = roles[monster["role"]]
        table.append({
            "Id": monster["id"], "Name": name, "Slug": slug(name), "PrefabKey": f"monsters/{slug(name)}",
            "CharacterType": CREEP, "LevelStats": stat_rows(growth["monsters"], role),
            "ExpDrop": max(1, round(role["health"])), "CreepThemeIds": monster.get("themes", []),
            "ModuleSpawn": [0, 1, 2], "LimitSpawn": 10,
        })
    return sorted(table, key=lambda one: one["Id"])


# ---- what upgrades cost


def hero_upgrade():
    levels = rules("growth")["heroes"]["levels"]
    return {
        "LevelUpConfigs": [{"Level": level, "Gold": nice(100 * 1.045 ** (level - 2) * level / 2),
                            "Soul": nice(10 * 1.04 ** (level - 2) * level / 2)} for level in range(2, levels + 1)],
        "RarityUpConfigs": [{"Rarity": rarity, "Gold": 5000 * 4**rarity, "HeroShard": 20 * 2**rarity}
                            for rarity in range(1, 5)],
        "LimitBreakUpConfigs": [{"LimitBreak": step, "Gold": nice(4000 * 3 ** (step - 1)),
                                 "Soul": nice(400 * 2.6 ** (step - 1)), "HeroShard": 10 * step} for step in range(1, 6)],
        "AwakeningUpConfigs": [{"Awakening": 1, "Shard": 100, "GearLegendary": 1}],
    }


def generals():
    caps = [{"Rarity": rarity, "LimitBreak": 5, "MaxLevel": 120, "Awakening": 1} for rarity in range(5)]
    gear = [{"Rarity": rarity, "LimitBreak": 11, "MaxLevel": 120, "Awakening": 1} for rarity in range(5)]
    return {"UpgradeConfigs": caps, "UpgradeGearConfigs": gear}


def gears():
    plan = rules("gears")
    models, sets, buffs = [], [], []
    for number, (name, gear_set) in enumerate(plan["sets"].items(), 1):
        buffs.append({"id": 100 + number, "name": f"{name} Set", "typeGearBuff": -2, "value": 0.1,
                      "skillSlug": f"{slug(name)}_set"})
        sets.append({"id": number, "name": name, "buffId": 100 + number, "rarity": RARITIES.index(gear_set["rarity"])})
        for (slot, slot_number), piece in zip(plan["slots"].items(), gear_set["pieces"]):
            base = plan["base"][slot]
            models.append({
                "id": number * 10 + slot_number, "name": piece, "iconName": slug(piece), "slot": slot_number,
                "baseAttackDamage": base["attack"], "baseHp": base["health"], "increasePower": 1,
                "increaseEffectiveHP": 1, "initialRarity": RARITIES.index(gear_set["rarity"]), "gearSetId": number,
                "commonBuffId": 1, "rareBuffId": 2, "epicBuffId": 3, "legendaryBuffId": 4, "mythicBuffId": 5,
            })
    lines = [("Sharp", 11), ("Sturdy", 12), ("Keen", 8), ("Swift", 0), ("Deadly", 3)]
    for number, (name, kind) in enumerate(lines, 1):
        buffs.append({"id": number, "name": name, "typeGearBuff": kind} |
                     {f"{rarity.lower()}Value": round(0.02 * (step + 1), 2) for step, rarity in enumerate(RARITIES)})
    tiers = [0, 100, 200, 201, 202, 300, 301, 302, 303, 400, 401, 402, 403, 404]
    return {
        "gearSet": sets, "gears": models, "gearBuffs": buffs,
        "levelUpConfigs": [{"Level": level, "Resource": currency(COIN, nice(50 * 1.04 ** (level - 1) * level)),
                            "Scroll": (level + 9) // 10} for level in range(1, 121)],
        "rarityUpConfigs": [{"Rarity": rarity, "Resource": currency(COIN, 2000 * 4**rarity), "Shard": 10 * 2**rarity}
                            for rarity in range(5)],
        "limitBreakConfigs": [{"LimitBreak": step, "Shard": 5 * step, "Scroll": 10 * step} for step in range(12)],
        "awakeningConfigs": [{"Awakening": 1, "Shard": 100, "AwakeningStone": 10}],
        "mergeFomulars": [{"Base": base, "Slot1": base, "Slot2": base if base < 200 else None, "Merge": merged,
                           "SlotRequirement": 1} for base, merged in zip(tiers, tiers[1:])],
    }


# ---- where it goes


def campaigns():
    plan = rules("campaign")
    return [{
        "Level": chapter, "Name": name, "Replayable": True,
        "Routes": [{"Route": 1, "Name": name, "Rounds": [{
            "Round": stage, "Name": f"{name} {stage}", "MapType": MAP_TYPES.index(kind),
            "MapName": f"chapter_{chapter}_{stage}", "SurvivalTime": 60 + 2 * chapter if kind == "Survival" else 0,
            "FirstWinRewards": [currency(COIN, nice(300 * 1.15**chapter)), currency(GEM, 10),
                                currency(SOUL, nice(30 * 1.13**chapter))],
            "WinRewards": [currency(COIN, nice(120 * 1.15**chapter)), currency(SOUL, nice(12 * 1.13**chapter))],
            "LoseRewards": [currency(COIN, nice(30 * 1.15**chapter))],
        } for stage, kind in enumerate(plan["stages"], 1)]}],
    } for chapter, name in enumerate(plan["chapters"])]


TABLES = [characters, hero_upgrade, generals, gears, campaigns]


def main():
    TARGET.mkdir(parents=True, exist_ok=True)
    for table in TABLES:
        (TARGET / table.__name__).write_text(json.dumps(table(), separators=(",", ":")))


if __name__ == "__main__":
    main()
