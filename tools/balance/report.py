"""Plays the tables through, a day at a time: whoever spends what they earn must get on, neither too slowly nor for free."""
from balance.comeback import Comeback
from balance.economy import GEAR_PIECES, HEROES
from balance.rules import CURRENCIES, Mistake

ENOUGH = 0.85  # of the strength that a chapter is made for
SLOWEST, FASTEST = 1.4, 0.5  # when a chapter may fall, compared with the plan
TAUGHT_LEVEL = 5  # of a hero, for whoever has won chapter 0
SETTLED = 5  # days; before that everybody plays differently
COIN, SOUL, SCROLL, SHARD = (CURRENCIES[name] for name in ("Coin", "Soul", "Scroll", "RandomShard"))


class Playthrough:
    """A squad that is raised evenly. Its owner puts aside what the castle needs, and takes what the days pay or doesn't."""

    def __init__(self, player, tables, for_castle, comeback):
        self.player, self.tables, self.for_castle, self.comeback = player, tables, for_castle, comeback
        self.purse = dict.fromkeys((COIN, SOUL, SCROLL, SHARD), 0)
        self.hero = self.gear = 1
        self.limit_break = self.battles = 0
        self.hero_prices = {row["Level"]: row for row in tables["hero_upgrade"]["LevelUpConfigs"]}
        self.break_prices = {row["LimitBreak"]: row for row in tables["hero_upgrade"]["LimitBreakUpConfigs"]}
        self.gear_prices = {row["Level"]: row for row in tables["gears"]["levelUpConfigs"]}

    def strength(self, chapter, stat):
        worn = sum(
            self.player.gear_stat(slot["attack" if stat == "damage" else stat], self.gear)
            for slot in self.player.gear_slots
        )
        return self.player.plan["hero"][stat] * self.player.hero_growth(
            self.hero
        ) + worn * self.player.smooth_gear_factor(chapter)

    def is_ready(self, chapter):
        return all(
            self.strength(chapter, stat) >= ENOUGH * self.player.strength(chapter, stat)
            for stat in ("damage", "health")
        )

    def battle(self, chapter, is_first):
        rewards = "FirstWinRewards" if is_first else "WinRewards"
        for stage in self.tables["campaigns"][chapter]["Routes"][0]["Rounds"]:
            for reward in stage[rewards]:
                self.take(reward["id"], reward["amount"])
        self.battles += 1
        if self.comeback:
            for name, amount in self.comeback.pay(chapter).items():
                self.take(name, amount / self.player.runs)
        while self.raise_something():
            pass

    def take(self, name, amount):
        if name in self.purse:
            self.purse[name] += amount * (1 - self.for_castle if name == COIN else 1)

    def raise_something(self):
        gear, hero = self.gear_prices.get(self.gear + 1), self.hero_prices.get(self.hero + 1)
        if gear and self.pay({COIN: gear["Resource"]["amount"], SCROLL: gear["Scroll"]}, GEAR_PIECES):
            self.gear += 1
            return True
        price = self.break_prices.get(self.limit_break + 1)
        if price and self.hero // 20 > self.limit_break:
            paid = self.pay({COIN: price["Gold"], SOUL: price["Soul"], SHARD: price["HeroShard"]}, HEROES)
            self.limit_break += paid
            return paid
        if hero and self.pay({COIN: hero["Gold"], SOUL: hero["Soul"]}, HEROES):
            self.hero += 1
            return True
        return False

    def pay(self, price, pieces):
        if any(self.purse[name] < amount * pieces for name, amount in price.items()):
            return False
        for name, amount in price.items():
            self.purse[name] -= amount * pieces
        return True

    def day(self):
        return self.battles / self.player.runs


def play(economy, tables, comeback=None):
    """A line for each chapter: when it was won, and how."""
    player = economy.player
    squad, lines = Playthrough(player, tables, economy.plan["spent"]["castle_levels"]["Coin"], comeback), []
    for chapter in range(player.chapters):
        begin = squad.day()
        while not squad.is_ready(chapter):
            squad.battle(max(chapter - 1, 0), is_first=False)
            if squad.day() > 3 * player.plan["pace"]["days"]:
                raise Mistake(
                    f"content/balance/economy.yaml: nobody gets beyond chapter {chapter}: let battles pay more"
                )
        squad.battle(chapter, is_first=True)
        lines.append((chapter, begin, squad.day(), squad.hero, squad.gear, squad.strength(chapter, "damage")))
    return lines


def check_beginning(tables):
    """The tutorial raises the first hero with what chapter 0 has brought."""
    prices = [row for row in tables["hero_upgrade"]["LevelUpConfigs"] if row["Level"] <= TAUGHT_LEVEL]
    stages = tables["campaigns"][0]["Routes"][0]["Rounds"]
    for currency, name in ((COIN, "Gold"), (SOUL, "Soul")):
        won = sum(one["amount"] for stage in stages for one in stage["FirstWinRewards"] if one["id"] == currency)
        price = sum(row[name] for row in prices)
        if won < price:
            raise Mistake(
                f"content/balance/economy.yaml: chapter 0 brings {won} {name}, but the first levels of a hero cost {price}"
            )


def check(economy, tables):
    check_beginning(tables)
    comeback = Comeback(economy, tables)
    comeback.check()
    for claims in (None, comeback):
        for chapter, _, day, *_ in play(economy, tables, claims):
            plan = economy.player.day(chapter + 1)
            if plan > SETTLED and not FASTEST < day / plan < SLOWEST:
                raise Mistake(
                    f"content/balance/economy.yaml: chapter {chapter} falls on day {day:.0f}, not on day {plan:.0f} as "
                    f"player.yaml wants, for somebody who takes {'all' if claims else 'nothing'} that the days pay: "
                    "change what battles pay, or what is spent"
                )


def report(economy, tables):
    print("chapter  day (plan), if all is claimed  hero  gear  damage | blows: soldier brute boss | hero level in battles")
    monsters = {one["Name"]: one["LevelStats"] for one in tables["characters"]}
    prices = tables["hero_upgrade"]["LevelUpConfigs"]
    claimed = play(economy, tables, Comeback(economy, tables))
    for (chapter, _, day, hero, gear, damage), (_, _, sooner, *_) in zip(play(economy, tables), claimed):
        blows = [monsters[name][2 * chapter]["Hp"] / damage for name in ("Footman", "Chopping Bone", "Slime King")]
        earned = sum(
            reward["amount"]
            for stage in tables["campaigns"][chapter]["Routes"][0]["Rounds"]
            for reward in stage["WinRewards"]
            if reward["id"] == COIN
        )
        price = prices[min(hero, len(prices)) - 1]["Gold"] / earned
        print(
            f"{chapter:7}  {day:5.1f} ({economy.player.day(chapter + 1):5.1f}) {sooner:20.1f}  {hero:4}  {gear:4}  {damage:6.0f} |"
            f"     {blows[0]:9.1f} {blows[1]:5.1f} {blows[2]:4.0f} | {price:6.2f}"
        )
