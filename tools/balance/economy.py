"""What battles pay, and what upgrades cost."""
from collections import Counter

from balance.rules import CURRENCIES, FOLDER, RARITIES, Mistake, currency, nice, rules

LIMIT_BREAK_STEP = 20  # hero levels
SLOTS = 4  # of gear, for each hero
FULL_EXPEDITION = 8  # hours
CATCHING_UP, ALL_OPEN = 8, 8  # chapters
GROWING = {CURRENCIES[name]: name for name in ("Coin", "Wood", "Soul", "Scroll")}


class Economy:
    def __init__(self, player):
        self.player = player
        self.plan = rules("economy")
        self.log = rules("modes")["adventure_log"]["pays"]

    def battle(self, name, chapter):
        income = self.plan["battle"][name]
        return income["first"] * income["growth"] ** chapter

    def grown(self, number, amount, chapter):
        """Presents, packs and raids are written for the first chapter; the game lets them grow with what battles pay."""
        name = GROWING.get(number)
        return amount * self.battle(name, chapter) / self.battle(name, 0) if name else amount

    def earned(self, name, start, end):
        """Between two points of the campaign: with each new chapter, and day by day."""
        middle, days = (start + end) / 2, self.player.day(end) - self.player.day(start)
        once = self.plan["first_win"] - 1 + self.log.get(name, 0)
        gifts = self.plan["gifts"] * min(middle / ALL_OPEN, 1)
        return self.battle(name, middle) * (once * (end - start) + (self.player.runs + gifts) * days)

    def price(self, purpose, name, start, end, shared_by=1):
        return max(1, nice(self.earned(name, start, end) * self.plan["spent"][purpose][name] / shared_by))

    def heroes(self, chapter):
        """Who share what is earned there. Whoever joins the squad catches up on the way."""
        joined = list(self.player.plan["squad"])
        return 2 + min(max(chapter - joined[-1], 0) / CATCHING_UP, 1)

    def chapter_of(self, kind, level):
        """When the player should have that level."""
        first, last = self.player.plan[f"{kind}_levels"]
        return (level - first) / (last - first) * (self.player.chapters - 1)

    def level_price(self, kind, name, level, pieces=0):
        """Of the castle, or of one of the `pieces` that each hero has."""
        start, end = self.chapter_of(kind, level - 1), self.chapter_of(kind, level)
        return self.price(f"{kind}_levels", name, start, end, self.heroes(end) * pieces or 1)

    def planned_player(self):
        """What players have when a chapter falls, and what they have earned by then."""
        rows, earned = self.player.table(), Counter()
        for chapter, row in enumerate(rows):
            row |= {"coins": round(earned["Coin"]), "souls": round(earned["Soul"])}
            for name in ("Coin", "Soul"):
                earned[name] += self.earned(name, chapter, chapter + 1)
        return rows

    # ---- tables

    def hero_upgrade(self):
        levels = self.player.plan["hero_levels"][1]
        return {
            "LevelUpConfigs": [
                {
                    "Level": level,
                    "Gold": self.level_price("hero", "Coin", level, 1),
                    "Soul": self.level_price("hero", "Soul", level, 1),
                }
                for level in range(2, levels + 1)
            ],
            "RarityUpConfigs": [
                {"Rarity": rarity, "Gold": 5000 * 5**rarity, "HeroShard": 20 * 2**rarity}
                for rarity in range(1, len(RARITIES))
            ],
            "LimitBreakUpConfigs": [self.limit_break(step) for step in range(1, levels // LIMIT_BREAK_STEP)],
            "AwakeningUpConfigs": [{"Awakening": 1, "Shard": 200, "GearLegendary": 1}],
        }

    def limit_break(self, step):
        start, end = (self.chapter_of("hero", level * LIMIT_BREAK_STEP) for level in (step - 1, step))
        start = max(start, 0)
        heroes = self.heroes(end)
        cost = {name: self.price("limit_breaks", name, start, end, heroes) for name in ("Coin", "Soul", "RandomShard")}
        return {"LimitBreak": step, "Gold": cost["Coin"], "Soul": cost["Soul"], "HeroShard": cost["RandomShard"]}

    def generals(self):
        levels = self.player.plan["hero_levels"][1]
        return {
            "UpgradeConfigs": [
                {"Rarity": rarity, "LimitBreak": levels // LIMIT_BREAK_STEP - 1, "MaxLevel": levels, "Awakening": 1}
                for rarity in range(len(RARITIES))
            ],
            "UpgradeGearConfigs": [
                {"Rarity": rarity, "LimitBreak": 11, "MaxLevel": 120, "Awakening": 1} for rarity in range(len(RARITIES))
            ],
        }

    def building_upgrade_levels(self):
        return [
            {
                "Level": level,
                "Gold": self.level_price("castle", "Coin", level),
                "Wood": self.level_price("castle", "Wood", level),
            }
            for level in range(2, self.player.plan["castle_levels"][1] + 1)
        ]

    def gear_costs(self):
        """Of common models; the game adds to it for better ones. Level 1 and no limit break are what a piece has for nothing."""
        levels = [{"Level": 1, "Resource": currency("Coin", 0), "Scroll": 0}]
        levels += [
            {
                "Level": level,
                "Resource": currency("Coin", self.level_price("gear", "Coin", level, SLOTS)),
                "Scroll": self.level_price("gear", "Scroll", level, SLOTS),
            }
            for level in range(2, 121)
        ]
        return {
            "levelUpConfigs": levels,
            "rarityUpConfigs": [
                {"Rarity": rarity, "Resource": currency("Coin", 2000 * 5**rarity), "Shard": 10 * 2**rarity}
                for rarity in range(len(RARITIES))
            ],
            "limitBreakConfigs": [{"LimitBreak": step, "Shard": 5 * step, "Scroll": 10 * step} for step in range(12)],
            "awakeningConfigs": [{"Awakening": 1, "Shard": 200, "AwakeningStone": 10}],
        }

    def stage_rewards(self, chapter, stage, count):
        """The three lists of a stage: first win, win, defeat. What is too little to share comes with the last stage."""
        if count not in self.plan["stages"]:
            raise Mistake(f"{FOLDER}/economy.yaml: say under `stages` how the {count} stages of chapter {chapter} share")
        share, is_last = self.plan["stages"][count][stage], stage == count - 1
        win, first, defeat = [], [currency("Gem", self.plan["first_win_gems"][count][stage])], []
        for name in self.plan["battle"]:
            whole = self.battle(name, chapter)
            amount = whole * share if whole >= 20 else whole if is_last else 0
            for rewards, factor in ((win, 1), (first, self.plan["first_win"]), (defeat, self.plan["defeat"])):
                if amount * factor >= 1:
                    rewards.append(currency(name, nice(amount * factor)))
        return {"FirstWinRewards": first, "WinRewards": win, "LoseRewards": defeat}
