"""Relics, and what a roll for one costs."""
from balance.rules import RARITIES, nice, number_of, rules


class Relics:
    def __init__(self, economy):
        self.economy = economy
        self.plan = rules("relics")

    def table(self):
        rolls = self.plan["rolls"]
        prices = [self.price(block) for block in range(rolls["blocks"] + 1)]
        return {
            "RootPricesPerBlockes": prices[:-1],
            "NumCardPerBlock": rolls["block"],
            "DefaultPrice": prices[-1],
            "Weights": self.plan["weights"],
            "Relics": [self.relic(*relic) for relic in self.plan["relics"].items()],
        }

    def price(self, block):
        rolls = self.plan["rolls"]
        return nice(self.economy.battle("Coin", rolls["from_chapter"] + block) * rolls["battles"])

    def relic(self, name, plan):
        return {
            "Id": plan["id"],
            "GameRarity": number_of(plan["rarity"], RARITIES),
            "MaxLevel": plan["levels"],
            "Title": name,
        }
