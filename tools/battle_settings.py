#!/usr/bin/python3
"""Settings with numbers that the tables have too, from content/balance: heroes' normal attacks, their skills for battles
without the tables, and the zones of buildings that go by settings."""
from pathlib import Path

from balance.rules import rules, slug
from plans import text_of, write_all

TARGET = Path("build/generated/battle_settings")
SLOTS = ["skill1", "skill2", "skill3", "ultimate"]
TILE = 2  # metres


def skill(hero, name, numbers):
    return {"heroId": hero["id"], "skillName": name} | {key: numbers[key] for key in numbers if key != "description"}


def kit(hero):
    attack = {"rateActiveSkill": 1, "rateDamage": 1} | hero.get("attack", {})
    skills = {slot: skill(hero, *one) for slot, one in zip(SLOTS, hero["skills"].items(), strict=True)}
    return {"HeroSkillConfig": {"normalAttack": skill(hero, "Attack", attack)} | skills}


def zones(buildings):
    throne, trap = buildings["Throne"], buildings["Desert Trap"]
    yield "throne", {"ThroneConfig": {"range": throne["range"] * TILE}}
    yield "desert_trap", {"TrapConfig": {"radius": trap["radius"] * TILE, "atkRange": trap["range"] * TILE}}


def main():
    settings = {f"{slug(name)}/skills": kit(hero) for name, hero in rules("heroes").items()}
    settings |= {f"buildings/{name}": zone for name, zone in zones(rules("buildings"))}
    head = "# Made by tools/battle_settings.py\n"
    write_all(TARGET, {TARGET / f"settings/{key}.yaml": head + text_of(one) for key, one in settings.items()})


if __name__ == "__main__":
    main()
