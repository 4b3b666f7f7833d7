"""What battles pay, and what upgrades cost."""
from balance.rules import FOLDER, RARITIES, Mistake, currency, nice, rules

LIMIT_BREAK_STEP = 20  # hero levels
HEROES, GEAR_PIECES = 3, 12  # that a player keeps up to date
FULL_EXPEDITION = 8  # hours


class Economy:
    def __init__(self, player):
        self.player = player
        self.plan = rules("economy")
        self.away = rules("daily")["away"]

    def battle(self, name, chapter):
        income = self.plan["battle"][name]
        return income["first"] * income["growth"] ** chapter

    def battles(self, name, chapter):
        """Of a day: as many as bring what fights and expeditions do."""
        return self.player.runs + FULL_EXPEDITION * self.player.expeditions(chapter) * self.away.get(name, 0)

    def earned(self, name, start, end):
        """Between two points of the campaign."""
        middle, days = (start + end) / 2, self.player.day(end) - self.player.day(start)
        return self.battle(name, middle) * self.battles(name, middle) * days

    def price(self, purpose, name, start, end, shared_by=1):
        return max(1, nice(self.earned(name, start, end) * self.plan["spent"][purpose][name] / shared_by))

    def chapter_of(self, kind, level):
        """When the player should have that level."""
        first, last = self.player.plan[f"{kind}_levels"]
        return (level - first) / (last - first) * (self.player.chapters - 1)

    def level_price(self, kind, name, level, shared_by=1):
        return self.price(
            f"{kind}_levels", name, self.chapter_of(kind, level - 1), self.chapter_of(kind, level), shared_by
        )

    # ---- tables

    def hero_upgrade(self):
        levels = self.player.plan["hero_levels"][1]
        return {
            "LevelUpConfigs": [
                {
                    "Level": level,
                    "Gold": self.level_price("hero", "Coin", level, HEROES),
                    "Soul": self.level_price("hero", "Soul", level, HEROES),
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
        cost = {name: self.price("limit_breaks", name, start, end, HEROES) for name in ("Coin", "Soul", "RandomShard")}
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
                "Resource": currency("Coin", self.level_price("gear", "Coin", level, GEAR_PIECES)),
                "Scroll": self.level_price("gear", "Scroll", level, GEAR_PIECES),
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
