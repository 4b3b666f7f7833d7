#!/usr/bin/python3
"""Lays the levels of the boss tower and of the two rushes: settings, and the documents of the tower's bosses, by the rules
in content/balance/modes.yaml."""
import json
from pathlib import Path

from balance.campaign import LEVELS_PER_CHAPTER, Campaign
from balance.characters import MONSTER_LEVELS
from balance.economy import Economy
from balance.modes import Modes
from balance.player import from_chapter
from balance.rules import Mistake, nice
from chapters import BOSSES, Tables
from plans import text_of, write_all

TARGET = Path("build/generated/modes")
RUSHES = {"Coin": "gold_rush", "Soul": "soul_rush"}


def asset(kind, fields):
    text = text_of({kind: fields})
    return f"# Made by tools/modes.py\n{text}"


def monster_level(chapter, ahead):
    """Of those who are there, and some more."""
    return min(round(1 + LEVELS_PER_CHAPTER * chapter) + ahead, MONSTER_LEVELS)


def rush_level(modes, mode, level):
    chapter = modes.chapter(mode, level, mode["levels"])
    rules = modes.plan["rushes"]
    return {
        "power": nice(modes.economy.player.squad_power(chapter)),
        "wavesData": [
            {"type": kind, "level": monster_level(chapter, rules["ahead"]), "autoSpawnTime": rules["every"] if place else 0}
            for place, kind in enumerate(from_chapter(rules["levels"], level))
        ],
    }


def mix(kinds):
    return {
        "dictEntries": {
            kind: {"entries": [[f"monsters/{monster}", weight] for monster, weight in monsters.items()]}
            for kind, monsters in kinds.items()
        }
    }


def lay_rushes(modes, made):
    rules = modes.plan["rushes"]
    levels = {
        resource: {
            "levels": [
                rush_level(modes, modes.plan[rush], level) for level in range(1, modes.plan[rush]["levels"] + 1)
            ]
        }
        for resource, rush in RUSHES.items()
    }
    patterns = {
        kind: {
            "wavePatterns": [f"pve/rushes/{place}" for place in wave["places"]],
            "entriesPatterns": [mix(rules["mixes"][name]) for name in wave["mixes"]],
        }
        for kind, wave in rules["waves"].items()
    }
    fields = {
        "startLevel": rules["picks"],
        "dictMonsterWeights": rules["weights"],
        "dictPatterns": patterns,
        "dictLevels": levels,
    }
    made[TARGET / "settings/rushes.yaml"] = asset("FarmTowerData", fields)


def lay_tower(modes, tables, made):
    mode, tower = modes.plan["boss_tower"], modes.plan["tower"]
    levels = []
    for level in range(1, mode["levels"] + 1):
        chapter = modes.chapter(mode, level, mode["levels"])
        band = tables.campaign.band(int(chapter))[1]
        line_up = tower["line_ups"][(level - 1) % len(tower["line_ups"])]
        rounds = []
        for place, (boss, share) in enumerate(zip(line_up, tower["shares"], strict=True), 1):
            if not (BOSSES / f"{boss}.json").exists():
                raise Mistake(f'content/balance/modes.yaml: there is no document {BOSSES}/{boss}.json')
            document = f"bosses/tower/{level}_{place}"
            phases = tables.boss_document(boss, monster_level(chapter, tower["ahead"]), band, share, tower["harm"])
            made[TARGET / f"texts/{document}.json"] = json.dumps(phases, indent=1)
            rounds.append(
                {
                    "name": str(level),
                    "isLastRound": place == len(line_up),
                    "bossAsset": f"monsters/{boss}",
                    "bossConfig": document,
                    "customScale": tower["sizes"].get(boss, 1),
                }
            )
        levels.append({"level": level, "levelData": {"listRound": rounds}})
    made[TARGET / "settings/tower.yaml"] = asset("TowerData", {"towerLevelData": levels})


def main():
    tables = Tables(Campaign())
    modes = Modes(Economy(tables.player))
    made = {}
    lay_rushes(modes, made)
    lay_tower(modes, tables, made)
    write_all(TARGET, made)


if __name__ == "__main__":
    main()
