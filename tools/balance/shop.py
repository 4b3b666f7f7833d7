"""The catalogue of the shop as it comes with the game, and the prices of the app store."""
import re
from datetime import datetime
from itertools import pairwise
from pathlib import Path

from balance.characters import HERO
from balance.rules import CURRENCIES, Mistake, currency, rules

PRODUCT = "qv.varnholt."
GEMS, APP_STORE, VIDEO = 0, 1, 2
NEVER, DAILY = 1, 2  # whether it can be bought again
GACHA = 9
FIELDS = "id product price gems key video once chapter days limit holds opens".split()  # of a pack
UNLOCKING = {"premiumpass", "passlevels"}  # they hold nothing
PERIOD = 1
SHARD = " Shard"


class Shop:
    def __init__(self, characters):
        self.plan = rules("shop")
        self.heroes = {one["Name"]: one["Id"] for one in characters if one["CharacterType"] == HERO}
        self.taken = set()

    def table(self):
        check_names(self.packs())
        return {
            "ListPackFullSize": [self.pack(*pack) for pack in self.plan["full_size"].items()],
            "ListPackGridGroups": [self.group(*group) for group in self.plan["groups"].items()],
        }

    def packs(self):
        packs = dict(self.plan["full_size"])
        for group in self.plan["groups"].values():
            packs |= group["packs"]
        return packs

    def prices(self):
        asked = {product(plan): plan["price"] for plan in self.packs().values() if "price" in plan}
        crossed_out = {PRODUCT + name: price for name, price in self.plan["crossed_out"].items()}
        return {name: f"${price:.2f}" for name, price in (asked | crossed_out).items()}

    def take(self, pack, *names):
        """Profiles and preferences go by them: no two may meet."""
        for name in names:
            if name in self.taken:
                raise wrong(pack, f'"{name}" is taken')
            self.taken.add(name)

    def group(self, key, plan):
        check_worth(plan["packs"])
        if key.startswith("character"):
            check_heroes(plan["packs"])
        packs = [self.pack(*pack, "turns" in plan) for pack in plan["packs"].items()]
        group = {"Name": plan["name"], "GroupKey": key, "Packs": packs}
        if "turns" not in plan:
            return group
        hours = plan["turns"]["hours"]
        length = f"{hours // 24}.{hours % 24:02}:00:00"
        start = datetime.fromisoformat(str(plan["turns"]["from"])).replace(tzinfo=None)  # a zone would shift it
        return group | {"Refresh": PERIOD, "PeriodStartDay": start.isoformat(), "PeriodDuration": length}

    def pack(self, name, plan, takes_turns=False):
        check_fields(name, plan)
        self.take(name, plan["id"], product(plan), name, name + "_Purchased")
        kind = VIDEO if "video" in plan else GEMS if "gems" in plan else APP_STORE
        if kind == APP_STORE and "price" not in plan:
            raise wrong(name, "it has no price")
        if any((field in plan) != takes_turns for field in ("days", "limit")):
            raise wrong(name, "daily special packs, and only they, have `days` and a `limit`")
        price = currency("Gem", plan.get("gems", 0))
        pack = {
            "Id": plan["id"],
            "Name": name,
            "ProductId": product(plan),
            "PriceType": kind,
            "PriceNormal": currency(plan["key"], 1) if "key" in plan else price,
            "AltPriceNormal": price,
            "ListReward": self.contents(plan),
            "RefreshPeriod": NEVER if "once" in plan else DAILY if kind == VIDEO or "days" in plan else 0,
            "Limit": 1 if "once" in plan else plan.get("limit", 0),
            "PeriodDays": plan.get("days", []),
        }
        if "chapter" in plan:
            pack |= {"ConditionTrigger": "chapter", "ConditionData": {"chapter": str(plan["chapter"])}}
        return pack

    def contents(self, plan):
        if "opens" in plan:
            return [{"itemCategory": GACHA, "id": plan["opens"], "amount": 1}]
        return [self.reward(what, amount) for what, amount in plan["holds"].items()]

    def reward(self, what, amount):
        hero = what.endswith(SHARD) and self.heroes.get(what.removesuffix(SHARD))
        if not hero:
            return currency(what, amount)
        return {"itemCategory": 0, "id": CURRENCIES["RandomShard"] + hero, "amount": amount}


def product(plan):
    return PRODUCT + plan.get("product", f"pack{plan['id']}")


def wrong(pack, what):
    return Mistake(f"content/balance/shop.yaml: {pack}: {what}")


def check_fields(pack, plan):
    """Nobody pays for nothing, gets it for nothing, or waits for an end that never comes."""
    for field, value in plan.items():
        if field not in FIELDS:
            raise Mistake(f"{plan.lines[field]}: {pack}: packs have no `{field}`, only {', '.join(FIELDS)}")
        if field in ("price", "gems", "limit") and value == 0:
            raise Mistake(f"{plan.lines[field]}: {pack} has `{field}: 0`: let it be more")
        if field == "holds" and not value and plan.get("product") not in UNLOCKING:
            raise Mistake(f"{plan.lines[field]}: {pack} holds nothing")
        if field == "holds" and 0 in value.values():
            raise Mistake(f"{plan.lines[field]}: {pack} holds 0 of something: let it be more, or take that out")


def check_names(packs):
    """A pack's name is also a key of preferences and profile, like many a word that the code has in quotes."""
    code = [*Path("game").rglob("*.cpp"), *Path("game").rglob("*.h")]
    words = {word for file in code for word in re.findall(r'"([^"\n]*)"', file.read_text())}
    for name in packs.keys() & words:
        raise wrong(name, "the code may keep something else under this name")


def check_heroes(packs):
    for name, plan in packs.items():
        if not any(what.endswith(SHARD) for what in plan["holds"]):
            raise wrong(name, "a hero's pack needs shards, by which the screens know whose it is")


def check_worth(packs):
    """Of packs that hold the same things, a dearer one gives at least as much of each for its price."""
    kinds = {}
    for name, plan in packs.items():
        price = plan.get("gems") or plan.get("price")
        if price and "holds" in plan:
            kinds.setdefault(("gems" in plan, frozenset(plan["holds"])), []).append((price, name, plan["holds"]))
    for kind in kinds.values():
        for (least, cheaper, fewer), (price, name, holds) in pairwise(sorted(kind, key=lambda one: one[0])):
            for what, amount in holds.items():
                if amount / price < fewer[what] / least:
                    raise wrong(name, f"it gives less {what} for its price than {cheaper}")
