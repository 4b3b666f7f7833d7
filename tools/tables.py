#!/usr/bin/python3
"""Makes the configuration tables from the rules in content/balance. --report tells how the game should feel to play."""
import hashlib
import json
import sys
from pathlib import Path

from balance.buildings import Buildings
from balance.campaign import Campaign
from balance.characters import Characters
from balance.daily import Daily
from balance.economy import Economy
from balance.event import Event
from balance.gear import Gear
from balance.loot import Loot
from balance.modes import Modes
from balance.offers import check_offers
from balance.opponents import Opponents
from balance.player import Player
from balance.relics import Relics
from balance.report import check, report
from balance.shop import Shop

TARGET = Path("build/media/tables")
PLANNED_PLAYER = Path("build/trials/tables/planned_player.json")  # no phone needs it
SKILL_STEPS = [
    {"InternalCharacterSkillId": skill, "Level1": 1, "Level2": 20, "Level3": 50, "Level4": 90} for skill in range(4)
]


def make_tables(player, economy, campaign):
    characters = Characters(player, campaign).table()
    buildings = Buildings(player, economy).table()
    gears = Gear().table(economy.gear_costs())
    loot, modes, daily = Loot(economy), Modes(economy), Daily(economy)
    return {
        "characters": characters,
        "hero_upgrade": economy.hero_upgrade(),
        "hero_upgrade_skill_levels": SKILL_STEPS,
        "generals": economy.generals(),
        "buildings": buildings,
        "building_upgrade_levels": economy.building_upgrade_levels(),
        "gears": gears,
        "chests": loot.chests(),
        "match_drop_chest_configs": loot.match_drop_chest_configs(),
        "game_drop_config": loot.game_drop_config(characters),
        "campaigns": campaign.table(economy),
        "game_mode": modes.game_mode(),
        "tower_defender": modes.tower_defender(),
        "adventure_progression": modes.adventure_progression(campaign),
        "rogue_like_config": {"ExpPerOrb": loot.plan["experience_orb"], "Experiments": []},
        "cards": [],
        "game_assets": loot.game_assets(characters, buildings, gears),
        "game_gacha": loot.game_gacha(),
        "completed_ftue_rewards": loot.tutorial(),
        "daily_reward": daily.daily_reward(),
        "game_carnival_quest": Event(player).table(),
        "game_afk_collect": daily.afk_collect(),
        "game_relic_config": Relics(economy).table(),
        "game_traning": daily.training(),
    }


def metadata(tables):
    """A table that changed has another date, so that no player keeps the old one."""
    dates = {name: hashlib.sha1(text.encode()).hexdigest()[:12] for name, text in tables.items()}
    return {"Version": "1", "DataVersion": 2, "Configs": [{"Name": name, "Date": date} for name, date in dates.items()]}


def write(name, content):
    text = content if isinstance(content, str) else json.dumps(content, separators=(",", ":"), ensure_ascii=False)
    (TARGET / name).write_text(text)
    return text


def main():
    campaign = Campaign()
    player = Player(campaign.length())
    economy = Economy(player)
    tables = make_tables(player, economy, campaign)
    if "--report" in sys.argv:
        return report(economy, tables)
    check_offers(tables)
    check(economy, tables)
    TARGET.mkdir(parents=True, exist_ok=True)
    write("versions", metadata({name: write(name, table) for name, table in tables.items()}))
    write("battle_design", campaign.designs())
    shop = Shop(tables["characters"])
    write("shop", shop.table())
    write("store_prices", shop.prices())
    write("opponents", Opponents(tables["buildings"], player, economy).table())
    write("island_modules", Opponents.modules())
    PLANNED_PLAYER.parent.mkdir(parents=True, exist_ok=True)
    PLANNED_PLAYER.write_text(json.dumps(economy.planned_player()))


if __name__ == "__main__":
    main()
