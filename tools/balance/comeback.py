"""What comes with the days, for somebody who is there every day and claims it all."""
from collections import Counter
from pathlib import Path

from balance.daily import QUESTS
from balance.economy import FULL_EXPEDITION
from balance.rules import CURRENCIES, Mistake, rules

QUICK_EXPEDITIONS = 6  # a day, for videos and energy; as long as full ones
WEEK, GOOD_DAYS = 7, 5
OPEN_LATE = {QUESTS[name] for name in ("GetFreeResource", "SpendGems", "OpenChest", "SpendGameModeTicket",
                                       "UpgradeDefenderTower", "OpenFreeChest", "OpenRelic")}  # fmt: skip
CLAIMED = 0.8  # of the quests, by whoever is to see the last level of a season
LAST_DAYS = 5  # of a season


def wrong(file, what):
    return Mistake(f"content/{file}.yaml: {what}")


class Comeback:
    def __init__(self, economy, tables):
        self.economy, self.player, self.tables = economy, economy.player, tables
        self.daily = tables["daily_reward"]
        season = rules("battle_pass", Path("content/server"))
        self.season_days, self.season = season["battlePassSeasons"]["days"], season["battlePass"]["milestones"]

    def pay(self, chapter):
        """Of an average day, by currency."""
        pay = Counter()

        def add(rewards, times):
            for reward in rewards:
                pay[reward["id"]] += reward["amount"] * times

        for present in self.daily["dailyRewards"]:
            add(present["listResources"], 1 / len(self.daily["dailyRewards"]))
        for milestone in self.daily["dailyQuestPoints"]:
            add(milestone["Rewards"], 1)
        for milestone in self.daily["weeklyQuestPoints"]:
            add(milestone["Rewards"], 1 / WEEK)
        for level in self.season:
            _, number, amount = level["freemiumReward"]
            pay[number] += amount / self.season_days
        away, expeditions = self.tables["game_afk_collect"][chapter], self.player.expeditions(chapter)
        if expeditions:
            add(away["listReward"], FULL_EXPEDITION * (expeditions + QUICK_EXPEDITIONS))
        return pay

    # ---- what must hold

    def check(self):
        self.check_tracks()
        self.check_season()
        for chapter in range(1, self.player.chapters):
            self.check_levels(chapter)

    def scores(self, has_all):
        """Of a day's quests."""
        quests = self.daily["dailyQuests"]
        return [quest["QuestScore"] for quest in quests if has_all or quest["QuestType"] not in OPEN_LATE]

    def check_tracks(self):
        scores = self.scores(has_all=False)
        day, week = (self.daily[track][-1]["ScoreRequest"] for track in ("dailyQuestPoints", "weeklyQuestPoints"))
        if sum(scores) - max(scores) < day:
            raise wrong(
                "balance/daily",
                f"the last present of a day asks for {day} points. Without the shop there are {sum(scores)}, and one quest "
                "should be to spare",
            )
        if GOOD_DAYS * day < week:
            raise wrong("balance/daily", f"{GOOD_DAYS} good days bring {GOOD_DAYS * day} points, but a week asks for {week}")

    def check_season(self):
        asked = [level["requiredTrophy"] for level in self.season]
        if asked[0] != 0 or any(after <= before for before, after in zip(asked, asked[1:])):
            raise wrong("server/battle_pass", "the first level asks 0 trophies, and each other one more than the last")
        for has_all in (False, True):
            day = asked[-1] / (CLAIMED * sum(self.scores(has_all)))
            if not self.season_days - LAST_DAYS < day <= self.season_days:
                raise wrong(
                    "server/battle_pass", f"the last level falls on day {day:.0f} of {self.season_days}, not on one of the last"
                )

    def check_levels(self, chapter):
        """What the days pay buys one at least. A day of play brings as many as its quests ask for."""
        pay = self.pay(chapter)
        earned = pay + Counter(
            {CURRENCIES[name]: self.economy.battle(name, chapter) * self.player.runs for name in ("Coin", "Soul", "Scroll")}
        )
        hero, gear = self.prices(chapter)
        if not any(all(pay[name] >= amount for name, amount in price.items()) for price in (hero, gear)):
            raise wrong("balance/daily", f"in chapter {chapter} what a day pays buys no level of hero or gear")
        plan = rules("daily")["quests"]
        for name, price in {"UpgradeHero": hero, "UpdateGear": gear}.items():
            often = plan[name][0]
            if any(earned[one] < amount * often for one, amount in price.items()):
                raise wrong("balance/daily", f"in chapter {chapter} a day doesn't pay for {often} times {name}")

    def prices(self, chapter):
        """Of the next level of a hero, and of a piece of gear."""
        heroes, gears = self.tables["hero_upgrade"]["LevelUpConfigs"], self.tables["gears"]["levelUpConfigs"]
        hero = heroes[min(int(self.player.level("hero", chapter)), len(heroes)) - 1]
        gear = gears[int(self.player.level("gear", chapter))]
        return (
            {CURRENCIES["Coin"]: hero["Gold"], CURRENCIES["Soul"]: hero["Soul"]},
            {CURRENCIES["Coin"]: gear["Resource"]["amount"], CURRENCIES["Scroll"]: gear["Scroll"]},
        )
