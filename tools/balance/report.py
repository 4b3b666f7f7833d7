"""Plays the tables through, a day at a time: whoever spends what they earn must get on, neither too slowly nor for free."""
from collections import Counter

from balance.comeback import Comeback
from balance.economy import LIMIT_BREAK_STEP, SLOTS
from balance.loot import CURRENCY
from balance.raids import Raids
from balance.rules import CURRENCIES, Mistake, rules
from balance.worth import check_energy, check_heroes

ENOUGH = 0.74  # of the strength that a chapter is made for: then half of the tries are won
SLOWEST, FASTEST = 1.25, 0.75  # when a chapter may fall, compared with the plan
SLOWEST_ALONE = 2.1  # the same for whoever only fights
SLOWEST_FORWARD = 1.55  # for whoever never goes back to a chapter that was won: a defeat pays half as much
TAUGHT_LEVEL = 5  # of a hero, for whoever has won chapter 0
LOST_STAGE = 3  # of five, by squads that are too weak
SOONEST_FALL = 1  # minutes that a battle takes at least, with the way there, when somebody wants to lose it
SETTLED = 5  # days; before that everybody plays differently
COIN, SOUL, SCROLL, SHARD = (CURRENCIES[name] for name in ("Coin", "Soul", "Scroll", "RandomShard"))
# What lies on the way, as a share of what the battle pays again and again: measured in 80 battles of 16 chapters, without
# the sets of gear that bring more.
FOUND = {COIN: 0.37, SOUL: 0.04, SCROLL: 0.15, SHARD: 0.84}


def stages_of(tables, chapter):
    return tables["campaigns"][chapter]["Routes"][0]["Rounds"]


class Hero:
    """With four pieces of gear, which are raised evenly."""

    level = gear = 1
    limit_break = 0


class Playthrough:
    """Raises whoever is weakest, and puts aside what the castle needs."""

    def __init__(self, economy, tables, pays):
        self.player, self.tables, self.pays = economy.player, tables, pays
        self.for_castle = economy.plan["spent"]["castle_levels"]["Coin"]
        self.purse, self.squad, self.battles = Counter(), [], 0
        self.hero_prices = {row["Level"]: row for row in tables["hero_upgrade"]["LevelUpConfigs"]}
        self.break_prices = {row["LimitBreak"]: row for row in tables["hero_upgrade"]["LimitBreakUpConfigs"]}
        self.gear_prices = {row["Level"]: row for row in tables["gears"]["levelUpConfigs"]}

    def day(self):
        return self.battles / self.player.runs

    def strength(self, chapter, stat):
        """Of an average hero, among as many as the chapter is made for."""

        def of(hero):
            worn = sum(
                self.player.gear_stat(slot["attack" if stat == "damage" else stat], hero.gear)
                for slot in self.player.gear_slots
            )
            base = self.player.plan["hero"][stat] * self.player.hero_growth(hero.level)
            return base + worn * self.player.smooth_gear_factor(chapter)

        return sum(map(of, self.squad)) / self.player.squad(chapter)

    def is_ready(self, chapter):
        while len(self.squad) < self.player.squad(chapter):
            self.squad.append(Hero())
        return all(
            self.strength(chapter, stat) >= ENOUGH * self.player.strength(chapter, stat)
            for stat in ("damage", "health")
        )

    def battle(self, chapter, is_first):
        for stage in stages_of(self.tables, chapter):
            self.clear(stage, "FirstWinRewards" if is_first else "WinRewards")
        if is_first and self.pays:
            self.claim_log(chapter + 1)
        self.pass_time(chapter)

    def lose(self, chapter):
        *cleared, lost = stages_of(self.tables, chapter)[:LOST_STAGE]
        for stage in cleared:
            self.clear(stage, "WinRewards")
        for reward in lost["LoseRewards"]:
            self.take(reward["id"], reward["amount"])
        self.pass_time(chapter)

    def clear(self, stage, pay):
        for reward in stage[pay]:
            self.take(reward["id"], reward["amount"])
        for reward in stage["WinRewards"]:
            self.take(reward["id"], reward["amount"] * FOUND.get(reward["id"], 0))

    def pass_time(self, chapter):
        for pay in self.pays:
            for number, amount in pay(chapter, self.day()).items():
                self.take(number, amount / self.player.runs)
        self.battles += 1
        self.spend()

    def claim_log(self, chapter):
        for level in self.tables["adventure_progression"]:
            for reward in level["listReward"] if level["unlockChapter"] == chapter else []:
                if reward["itemCategory"] == CURRENCY:
                    self.take(reward["id"], reward["amount"])

    def take(self, number, amount):
        self.purse[number] += amount * (1 - self.for_castle if number == COIN else 1)

    def spend(self):
        while self.raise_gear() or self.raise_hero():
            pass

    def raise_gear(self):
        hero = min(self.squad, key=lambda one: one.gear)
        price = self.gear_prices.get(hero.gear + 1)
        if not price or not self.pay({COIN: price["Resource"]["amount"] * SLOTS, SCROLL: price["Scroll"] * SLOTS}):
            return False
        hero.gear += 1
        return True

    def raise_hero(self):
        hero = min(self.squad, key=lambda one: one.level)
        price = self.break_prices.get(hero.limit_break + 1)
        if price and hero.level // LIMIT_BREAK_STEP > hero.limit_break:
            is_paid = self.pay({COIN: price["Gold"], SOUL: price["Soul"], SHARD: price["HeroShard"]})
            hero.limit_break += is_paid
            return is_paid
        price = self.hero_prices.get(hero.level + 1)
        if not price or not self.pay({COIN: price["Gold"], SOUL: price["Soul"]}):
            return False
        hero.level += 1
        return True

    def pay(self, price):
        if any(self.purse[number] < amount for number, amount in price.items()):
            return False
        self.purse.subtract(price)
        return True


def play(economy, tables, *pays, goes_back=True):
    """A line for each chapter: when it was won, and how. Of `pays` each says what a day brings besides battles. Whoever
    doesn't go back to grow loses the new chapter instead, until it falls."""
    game, lines = Playthrough(economy, tables, pays), []
    for chapter in range(economy.player.chapters):
        while not game.is_ready(chapter):
            game.battle(max(chapter - 1, 0), is_first=False) if goes_back else game.lose(chapter)
            if game.day() > 3 * economy.player.pace["days"]:
                raise Mistake(
                    f"content/balance/economy.yaml: nobody gets beyond chapter {chapter}: let battles pay more"
                )
        game.battle(chapter, is_first=True)
        lines.append((chapter, game.day(), game.squad[0].level, game.squad[0].gear, game.strength(chapter, "damage")))
    return lines


def players(economy, tables):
    """Whom the plan holds for."""
    comeback, raids = Comeback(economy, tables), Raids(economy, tables)
    return {
        "takes all that the days pay, and never raids": play(economy, tables, comeback.pay),
        "takes all that the days pay, and raids with every ticket": play(economy, tables, comeback.pay, raids.pay_of_day),
    }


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


def check_defeats(economy, tables):
    """Whoever falls at once, again and again, earns less than whoever plays on."""
    for chapter in range(1, economy.player.chapters):
        stages = stages_of(tables, chapter)
        won = sum(one["amount"] for stage in stages for one in stage["WinRewards"] if one["id"] == COIN)
        fallen = sum(one["amount"] for one in stages[0]["LoseRewards"] if one["id"] == COIN)
        if fallen / SOONEST_FALL > won / economy.player.pace["minutes"]["battle"]:
            raise Mistake(
                f"content/balance/economy.yaml: in chapter {chapter} it pays to fall at once: lower `defeat`, or what the "
                "first of its `stages` pays"
            )


def check_pace(economy, who, lines, slowest):
    for chapter, day, *_ in lines:
        plan = economy.player.day(chapter + 1)
        if plan > SETTLED and not FASTEST < day / plan < slowest:
            raise Mistake(
                f"content/balance/economy.yaml: chapter {chapter} falls on day {day:.0f}, not on day {plan:.0f} as "
                f"player.yaml wants, for somebody who {who}: change what battles pay, or what is spent"
            )


def check(economy, tables):
    check_beginning(tables)
    comeback = Comeback(economy, tables)
    comeback.check()
    Raids(economy, tables).check()
    check_energy()
    check_heroes(rules("heroes"))
    check_defeats(economy, tables)
    check_pace(economy, "takes nothing that the days pay", play(economy, tables), SLOWEST_ALONE)
    forward = play(economy, tables, comeback.pay, goes_back=False)
    check_pace(economy, "never goes back to a chapter that was won", forward, SLOWEST_FORWARD)
    for who, lines in players(economy, tables).items():
        check_pace(economy, who, lines, SLOWEST)


def report(economy, tables):
    """Chapters count as on the home screen."""
    without, raiding = players(economy, tables).values()
    raids = Raids(economy, tables)
    monsters = {one["Name"]: one["LevelStats"] for one in tables["characters"]}
    prices = tables["hero_upgrade"]["LevelUpConfigs"]
    print("         won on day                     |             |        | blows until they fall  | worth in battles")
    print("chapter  plan  without raids  with raids | hero  gear  | damage | soldier  brute  boss   | hero level  raid")
    for (chapter, day, hero, gear, damage), (_, sooner, *_) in zip(without, raiding):
        blows = [monsters[name][2 * chapter]["Hp"] / damage for name in ("Footman", "Chopping Bone", "Slime King")]
        price = prices[min(hero, len(prices)) - 1]["Gold"] / economy.battle("Coin", chapter)
        print(
            f"{chapter + 1:7} {economy.player.falls_on(chapter):5.1f} {day:14.1f} {sooner:11.1f} | {hero:4} {gear:5}  | {damage:6.0f} |"
            f" {blows[0]:7.1f} {blows[1]:6.1f} {blows[2]:5.0f}   | {price:10.2f} {raids.worth('Coin', chapter):5.2f}"
        )
