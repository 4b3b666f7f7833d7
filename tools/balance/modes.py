"""What is played beside the campaign."""
from balance.loot import CHARACTER
from balance.player import between
from balance.rules import currency, nice, rules


class Modes:
    def __init__(self, economy):
        self.economy = economy
        self.plan = rules("modes")

    def chapter(self, mode, level, levels):
        first, last = mode["chapters"]
        return first + (last - first) * (level - 1) / (levels - 1)

    def rewards(self, mode, chapter):
        """For a victory and for a defeat."""
        amounts = {name: self.economy.battle(name, chapter) * battles for name, battles in mode["pays"].items()}
        win = [currency(name, nice(amount)) for name, amount in amounts.items()]
        defeat = [currency(name, nice(amount * mode.get("defeat", 0))) for name, amount in amounts.items()]
        if "gems" in mode:
            win.append(currency("Gem", mode["gems"]))
        return {"WinRewards": win, "LoseRewards": [reward for reward in defeat if reward["amount"]]}

    def levels(self, name, title):
        mode = self.plan[name]
        return [
            {"Level": level, "Name": title.format(level)}
            | self.rewards(mode, self.chapter(mode, level, mode["levels"]))
            for level in range(1, mode["levels"] + 1)
        ]

    def game_mode(self):
        return {
            "BossTowerModes": self.levels("boss_tower", "{0}"),
            "SoulModes": self.levels("soul_rush", "Soul Rush {0}"),
            "CoinModes": self.levels("gold_rush", "Gold Rush {0}"),
        }

    def tower_defender(self):
        mode = self.plan["crystal_defence"]
        rounds = [
            {
                "Round": number,
                "Name": f"Round {number}",
                "MapName": f"Defender_Round_{number}",
                "TimeWarning": mode["warning"],
                "IsSaveRound": number % 5 == 4,
            }
            | self.rewards(mode, self.chapter(mode, number + 1, mode["rounds"]))
            for number in range(mode["rounds"])
        ]
        levels = range(1, mode["tower"]["levels"] + 1)
        return {"towerRounds": rounds, "towerUpgrades": [self.tower(mode, level) for level in levels]}

    def tower(self, mode, level):
        chapter = self.chapter(mode, level, mode["tower"]["levels"])
        price = mode["tower"]["price"] if level > 1 else 0
        return {
            "Level": level,
            "Hp": nice(self.economy.player.strength(chapter, "health") * mode["tower"]["heroes"]),
            "Gold": nice(self.economy.battle("Coin", chapter) * price),
            "Wood": nice(self.economy.battle("Wood", chapter) * price),
        }

    def adventure_progression(self, campaign):
        """A medal is a completed stage."""
        plan = self.plan["adventure_log"]
        stages = [len(campaign.stages_of(chapter)) for chapter in range(campaign.length())]
        return [
            {
                "level": chapter,
                "unlockChapter": chapter,
                "unlockStage": 0,
                "amountMedal": sum(stages[:chapter]),
                "listReward": self.for_reaching(chapter, plan),
                "featureEnables": [plan["features"][chapter]] if chapter in plan["features"] else [],
            }
            for chapter in range(1, self.economy.player.chapters)
        ]

    def for_reaching(self, chapter, plan):
        coins = [currency(name, nice(self.economy.battle(name, chapter - 1) * much)) for name, much in plan["pays"].items()]
        gems = currency("Gem", nice(between(plan["gems"], (chapter - 1) / (self.economy.player.chapters - 2))))
        if chapter in plan["features"]:
            return [gems, *coins]
        if chapter in plan["heroes"]:
            hero = rules("heroes")[plan["heroes"][chapter]]["id"]
            return [{"itemCategory": CHARACTER, "id": hero, "amount": 1}, gems, *coins]
        return [currency(plan["keys"][(chapter - 1) % len(plan["keys"])], 1), gems, *coins]
