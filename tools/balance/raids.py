"""What raids bring, and whether that is worth their time."""
from collections import Counter
from pathlib import Path

from balance.comeback import ISLAND
from balance.loot import FOUND, MAIN, RAID
from balance.rules import CURRENCIES, Mistake, rules

PARTS = ("castle", "outskirt", "frontier")
NEAR = 5  # bases among which a search chooses
WON, REST = 0.65, 0.5  # of the raids on them, as fights/raids_equal plays them; how far the others come
COMPARED = ("Coin", "Soul", "Wood")
LEAST, MOST = 0.7, 1.4  # of the pay that a raid's time brings in the campaign


class Raids:
    def __init__(self, economy, tables):
        self.economy, self.player, self.tables = economy, economy.player, tables
        self.spoils = rules("raids", Path("content/server"))["raids"]["spoils"]
        self.bases = [
            (one["castle_level"], sum(letter.isalpha() for part in PARTS for letter in one[part]))
            for one in rules("opponents")["opponents"]
        ]

    def pay(self, chapter):
        """Of an average raid, by currency. The server pays more for a better castle, as battles of its chapter do."""
        castle = self.player.level("castle", chapter)
        near = sorted(self.bases, key=lambda base: abs(base[0] - castle))[:NEAR]
        buildings = sum(count for _, count in near) / len(near)
        pay = Counter({number: amount for _, number, amount in self.spoils})
        for number, amount in self.chest(round(castle)).items():
            pay[number] += amount * buildings
        share = WON + (1 - WON) * REST
        return Counter({number: self.economy.grown(number, amount, chapter) * share for number, amount in pay.items()})

    def pay_of_day(self, chapter, _):
        """With all tickets, from the chapter that opens the island."""
        raids = self.player.pace["raids"] if chapter >= ISLAND else 0
        return Counter({number: amount * raids for number, amount in self.pay(chapter).items()})

    def chest(self, castle):
        """What an average building drops."""
        drops = self.tables["match_drop_chest_configs"]
        count = next(row for row in drops["DropChestCountConfigs"] if row["level"] == castle)
        weights = {rarity: drops["DropChestRarityConfigs"][0][f"dropRate{rarity}Chest"] for rarity in FOUND}
        chests = [chest for chest in self.tables["chests"] if chest["Group"] == RAID]
        pay = Counter()
        for weight, chest in zip(weights.values(), chests, strict=True):
            chance = weight / sum(weights.values()) * (count["minDropChest"] + count["maxDropChest"]) / 2
            extras = [chest[f"Bonus{number}Rate"] for number in range(6)]
            rolls = sum(number * rate for number, rate in enumerate(extras, 1)) / sum(extras)
            more = [line for line in chest["RatioConfigs"] if line["RewardPartType"] != MAIN]
            for line in chest["RatioConfigs"]:
                often = 1 if line["RewardPartType"] == MAIN else rolls / len(more)
                pay[line["Item"]["id"]] += chance * often * (line["MinAmount"] + line["MaxAmount"]) / 2
        return pay

    def worth(self, name, chapter):
        """In battles of that chapter."""
        return self.pay(chapter)[CURRENCIES[name]] / self.economy.battle(name, chapter)

    def check(self):
        minutes = self.player.pace["minutes"]
        time = minutes["raid"] / minutes["battle"]
        for chapter in range(ISLAND, self.player.chapters):
            for name in COMPARED:
                worth = self.worth(name, chapter)
                if not LEAST * time < worth < MOST * time:
                    raise Mistake(
                        f"content/server/raids.yaml: in chapter {chapter} a raid brings as much {name} as {worth:.2f} battles, "
                        f"and takes the time of {time:.2f}: change what it pays there, or the chests in balance/loot.yaml"
                    )
