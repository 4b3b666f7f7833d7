"""Pairs that belong together, and would drift apart if only one of them were changed."""
from pathlib import Path

from balance.rules import CURRENCIES, Mistake, rules

SERVER = Path("content/server")
NEAR = 1.3  # as dear as the other, or the other way round
BUILT_IN = {"amountGemStep": "100,200,300", "amountGetGem": 5}  # in game/backend/remote_values
FREED = {"Arthur", "Lunar"}  # in the first chapter


def check_energy():
    """It is sold in the shop, and where there is too little of it, there dearer each time."""
    tuning = BUILT_IN | rules("remote_values", SERVER)["remoteValues"]
    asked = int(tuning["amountGemStep"].split(",")[0]) / tuning["amountGetGem"]
    for group in rules("shop")["groups"].values():
        for name, pack in group["packs"].items():
            if "gems" not in pack or list(pack.get("holds", {})) != ["Stamina"]:
                continue
            price = pack["gems"] / pack["holds"]["Stamina"]
            if not 1 / NEAR < price / asked < NEAR:
                raise Mistake(
                    f"content/balance/shop.yaml: a point of energy costs {price:.1f} gems in {name}, but {asked:.1f} at the "
                    "first refill of a day: change it, or amountGetGem in server/remote_values.yaml"
                )


def check_heroes(heroes):
    """Whoever pays nothing gets them all."""
    earned = FREED | set(rules("modes")["adventure_log"]["heroes"].values())
    milestones = rules("battle_pass", SERVER)["battlePass"]["milestones"]
    shards = {level["freemiumReward"][1] - CURRENCIES["RandomShard"] for level in milestones}
    for name, hero in heroes.items():
        if name not in earned and hero["id"] not in shards:
            raise Mistake(
                f"content/balance/heroes.yaml: {name} can only be bought: name them in the adventure_log of modes.yaml, or "
                "give their shards to everybody in server/battle_pass.yaml"
            )
