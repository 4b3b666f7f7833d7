"""What the backend has to offer, content/server: a slip there would cost players something, or keep everybody out."""
from balance.rules import Mistake, enumeration, rules
from balance.worth import SERVER

SEASONS = {"battle_pass": "battlePassSeasons", "league": "leagueSeasons"}
GIVEN = {"Currency", "Character", "Gear", "Chest", "Gacha"}  # what the game hands over; it shows the others, too
LISTS = {"rewards", "spoils", "defended"}  # of resources
ONCE = [("notices", "notices", "id"), ("gift_codes", "giftCodes", "id"), ("gift_codes", "giftCodes", "code")]


def check_offers(tables):
    known = {
        category: {one["IId"] for one in tables["game_assets"] if one["ItemCategory"] == number}
        for category, number in enumeration("ItemCategory", "game/data/game_resource.h").items()
    }
    for category, table in {"Chest": "chests", "Gacha": "game_gacha"}.items():
        known[category] = {one["Id"] for one in tables[table]}
    for file in sorted(SERVER.glob("*.yaml")):
        for place, (category, number, amount) in resources_in(rules(file.stem, SERVER)):
            if category not in known:
                continue  # a text, or a slip that the baking tells
            if category not in GIVEN:
                raise Mistake(f"{place}: nobody can be given a {category}")
            if number not in known[category]:
                raise Mistake(f"{place}: there is no {category} {number}")
            if amount <= 0:
                raise Mistake(f"{place}: {amount} of {category} {number}: let it be 1 or more")
    for file, name in SEASONS.items():
        seasons = rules(file, SERVER)[name]
        if seasons["days"] < 1:
            raise Mistake(f'{seasons.lines["days"]}: a season has 1 day at least')
    for file, name, key in ONCE:  # of two alike nobody gets both
        seen = set()
        for one in rules(file, SERVER).get(name) or []:
            word = str(one[key]).upper()
            if word in seen:
                raise Mistake(f"{one.lines[key]}: {key} {one[key]} is there twice; take one that never was")
            seen.add(word)


def resources_in(value, place=None):
    """Each [category, number, amount], with its line. An amount that was forgotten is 0."""
    if isinstance(value, dict):
        for key, member in value.items():
            if key in LISTS and isinstance(member, list) and member and isinstance(member[0], str):
                raise Mistake(f"{value.lines[key]}: {key} needs two brackets on each side: [[Currency, 2, 30]]")
            yield from resources_in(member, value.lines[key])
    elif isinstance(value, list):
        if len(value) > 1 and isinstance(value[0], str) and all(isinstance(one, int) for one in value[1:]):
            yield place, [*value, 0][:3]
        else:
            for one in value:
                yield from resources_in(one, place)
