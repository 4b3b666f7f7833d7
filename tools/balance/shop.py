"""The catalogue of the shop as it comes with the game."""
from balance.rules import CURRENCIES, Mistake, currency, rules

PRODUCT = "qv.varnholt."
GEMS, APP_STORE, VIDEO = 0, 1, 2
NEVER, DAILY = 1, 2  # whether it can be bought again
CHARACTER, GACHA = 1, 9
PERIOD = 1
SHARD = " Shard"


class Shop:
    def __init__(self, characters):
        self.plan = rules("shop")
        self.heroes = {one["Name"]: one["Id"] for one in characters if "Title" in one}
        self.ids = set()

    def table(self):
        return {
            "ListPackFullSize": [self.pack(*pack) for pack in self.plan["full_size"].items()],
            "ListPackGridGroups": [self.group(*group) for group in self.plan["groups"].items()],
        }

    def group(self, key, plan):
        group = {"Name": plan["name"], "GroupKey": key, "Packs": [self.pack(*pack) for pack in plan["packs"].items()]}
        if "turns" not in plan:
            return group
        hours = plan["turns"]["hours"]
        length = f"{hours // 24}.{hours % 24:02}:00:00"
        return group | {"Refresh": PERIOD, "PeriodStartDay": plan["turns"]["from"], "PeriodDuration": length}

    def pack(self, name, plan):
        if plan["id"] in self.ids:
            raise Mistake(f"content/balance/shop.yaml: {name}: the id {plan['id']} is taken")
        self.ids.add(plan["id"])
        kind = VIDEO if "video" in plan else GEMS if "gems" in plan else APP_STORE
        price = currency("Gem", plan.get("gems", 0))
        pack = {
            "Id": plan["id"],
            "Name": name,
            "ProductId": PRODUCT + plan.get("product", f"pack{plan['id']}"),
            "PriceType": kind,
            "PriceNormal": currency(plan["key"], 1) if "key" in plan else price,
            "AltPriceNormal": price,
            "ListReward": self.contents(name, plan),
            "RefreshPeriod": NEVER if "once" in plan else DAILY if kind == VIDEO or "days" in plan else 0,
            "Limit": 1 if "once" in plan else plan.get("limit", 0),
            "PeriodDays": plan.get("days", []),
        }
        if "chapter" in plan:
            pack |= {"ConditionTrigger": "chapter", "ConditionData": {"chapter": str(plan["chapter"])}}
        return pack

    def contents(self, name, plan):
        if "opens" in plan:
            return [{"itemCategory": GACHA, "id": plan["opens"], "amount": 1}]
        return [self.reward(name, what, amount) for what, amount in plan["holds"].items()]

    def reward(self, pack, what, amount):
        if what in CURRENCIES:
            return currency(what, amount)
        hero = self.heroes.get(what.removesuffix(SHARD))
        if not hero:
            raise Mistake(f'content/balance/shop.yaml: {pack}: there is no "{what}"')
        if what.endswith(SHARD):
            return {"itemCategory": 0, "id": CURRENCIES["RandomShard"] + hero, "amount": amount}
        return {"itemCategory": CHARACTER, "id": hero, "amount": amount}
