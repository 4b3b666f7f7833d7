"""What comes with the days, for somebody who is there every day and claims it all."""
from collections import Counter
from pathlib import Path

from balance.daily import QUESTS
from balance.economy import FULL_EXPEDITION
from balance.rules import CURRENCIES, Mistake, resources, rules

QUICK_EXPEDITIONS = 3  # a day, for videos; as long as full ones. Those for energy bring less than a battle
ISLAND, SHOP, MODES = 3, 6, 10  # chapters that open them
MINES, VISITS = 3, 2  # a day, when mines are full
TICKETS = 2  # for each rush, one of them for a video
WEEK, GOOD_DAYS = 7, 5
OPEN_LATE = {QUESTS[name] for name in ("GetFreeResource", "SpendGems", "OpenChest", "SpendGameModeTicket",
                                       "UpgradeDefenderTower", "OpenFreeChest", "OpenRelic")}  # fmt: skip
CLAIMED = 0.8  # of the quests, by whoever is to see the last level of a season
LAST_DAYS = 5  # of a season
SEASONED = 100  # days, when the event of new players is long over


def wrong(file, what):
    return Mistake(f"content/{file}.yaml: {what}")


def total(rewards):
    """By currency."""
    pay = Counter()
    for reward in rewards:
        pay[reward["id"]] += reward["amount"]
    return pay


class Comeback:
    def __init__(self, economy, tables):
        self.economy, self.player, self.tables = economy, economy.player, tables
        self.daily = tables["daily_reward"]
        season = rules("battle_pass", Path("content/server"))
        self.season_days, self.season = season["battlePassSeasons"]["days"], season["battlePass"]["milestones"]
        self.gifts = [gift["holds"] for gift in rules("shop")["groups"]["free_resources"]["packs"].values()]
        self.rushes = rules("modes")

    def pay(self, chapter, day=SEASONED):
        """Of an average day, by currency."""
        pay = Counter()
        for often, part in self.parts(chapter, day):
            for number, amount in part.items():
                pay[number] += amount * often
        return pay

    def parts(self, chapter, day):
        """How often a day, and what."""
        for often, rewards in self.presents(chapter):
            grown = {number: self.economy.grown(number, amount, chapter) for number, amount in total(rewards).items()}
            yield often, grown
        if expeditions := self.player.expeditions(chapter):
            hours = FULL_EXPEDITION * (expeditions + QUICK_EXPEDITIONS)
            yield hours, total(self.tables["game_afk_collect"][chapter]["listReward"])
        if chapter >= ISLAND:
            mine = next(one for one in self.tables["buildings"] if one["GameResourceType"])
            castle = round(self.player.level("castle", chapter))
            yield MINES * VISITS, {CURRENCIES["Coin"]: mine["Levels"][castle - 1]["UnitSpawnMaxNo"]}
        if chapter >= MODES:
            for rush, table in {"gold_rush": "CoinModes", "soul_rush": "SoulModes"}.items():
                first, last = self.rushes[rush]["chapters"]
                levels = self.tables["game_mode"][table]
                level = round((chapter - first) / (last - first) * (len(levels) - 1))
                yield TICKETS, total(levels[level]["WinRewards"])
        event = self.tables["game_carnival_quest"]["QuestDay"]
        if day < len(event):
            yield 1, total(reward for quest in event[int(day)]["Quests"] for reward in quest["Rewards"])

    def presents(self, chapter):
        """Those that are written for the first chapter."""
        for present in self.daily["dailyRewards"]:
            yield 1 / len(self.daily["dailyRewards"]), present["listResources"]
        for milestone in self.daily["dailyQuestPoints"]:
            yield 1, milestone["Rewards"]
        for milestone in self.daily["weeklyQuestPoints"]:
            yield 1 / WEEK, milestone["Rewards"]
        for level in self.season:
            _, number, amount = level["freemiumReward"]
            yield 1 / self.season_days, [{"id": number, "amount": amount}]
        if chapter >= SHOP:
            yield from ((1, resources(gift)) for gift in self.gifts)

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
