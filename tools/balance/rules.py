"""Reads content/balance, and has what all tables need: names to numbers, prices, JSON records."""
import re
from pathlib import Path

from balance.rows import Mistake, Row, read

FOLDER = Path("content/balance")
RARITIES = ["Common", "Rare", "Epic", "Legendary", "Mythic"]
TIERS = Row({
    "Common": 0, "Rare": 100, "Epic": 200, "Epic1": 201, "Epic2": 202, "Legendary": 300, "Legendary1": 301,
    "Legendary2": 302, "Legendary3": 303, "Mythic": 400, "Mythic1": 401, "Mythic2": 402, "Mythic3": 403, "Mythic4": 404,
})  # fmt: skip
GEAR_SLOTS = {"Weapon": 1, "Helmet": 2, "Armor": 3, "Boot": 4}
CURRENCIES = Row({
    "Coin": 1, "Gem": 2, "Wood": 3, "Soul": 4, "DefenderTicket": 5, "Stamina": 6, "TowerTicket": 7,
    "GoldRushTicket": 8, "SoulRushTicket": 9, "Star": 1000, "LeaguePoint": 1001, "AdventurePoint": 1003,
    "RandomShard": 10000, "Scroll": 30000, "SilverKey": 40001, "ObsidianKey": 40002,
})  # fmt: skip


def rules(name, folder=FOLDER):
    return read(folder / f"{name}.yaml")


def settings(name):
    return rules(name, Path("content/settings"))


def names_in(folder):
    """Of the settings there, each by itself."""
    return Row({file.stem: file.stem for file in Path("content/settings", folder).rglob("*.yaml")})


def enumeration(name, header):
    """The names of an ENUM of the game, with their numbers."""
    names, number = {}, -1
    for entry in re.search(rf"ENUM\({name},([^)]*)\)", Path(header).read_text())[1].split(","):
        entry, _, said = entry.partition("=")
        number = int(said) if said else number + 1
        names[entry.strip()] = number
    return names


def number_of(name, names):
    return Row(names if isinstance(names, dict) else {one: number for number, one in enumerate(names)})[name]


def slug(name):
    """ "Hunter's Bow" as hunters_bow"""
    return name.lower().replace(" ", "_").replace("'", "")


def currency(name, amount):
    return {"itemCategory": 0, "id": CURRENCIES[name], "amount": round(amount)}


def resources(amounts):
    return [currency(name, amount) for name, amount in amounts.items()]


def nice(amount):
    """A price that is easy to read: its first two digits count, the rest are zeros."""
    unit = 10 ** max(0, len(str(round(amount))) - 2)
    return round(amount / unit) * unit


def upper(record):
    """With the names as the tables have them: rateDamage as RateDamage."""
    return {key[0].upper() + key[1:]: value for key, value in record.items()}
