"""The seven-day event."""
from balance.daily import milestones
from balance.rules import CURRENCIES, enumeration, nice, number_of, resources, rules

QUESTS = enumeration("DayCarnivalQuestType", "game/data/profile/carnival_quest.h")
GROWTH = {"Coin": 1.3, "Soul": 1.3}  # from day to day


class Event:
    def __init__(self, player):
        self.player = player
        self.plan = rules("event")

    def table(self):
        days = range(self.plan["days"])
        return {
            "Packs": [self.pack(day, place, pack) for day in days for place, pack in enumerate(self.plan["packs"], 1)],
            "QuestDay": [{"Day": day, "Quests": self.quests(day)} for day in days],
            "QuestPoints": milestones(self.plan["points"]),
        }

    def quests(self, day):
        goals = [(name, often * (day + 1), score) for name, (often, score) in self.plan["quests"].items()]
        goals.append(("ClearChapter", self.chapter(day + 1), self.plan["chapters"]["points"]))
        return [
            {
                "Id": 100 * day + place,
                "Score": score,
                "ValueGet": goal,
                "Day": day,
                "Rewards": self.grown(self.plan["pays"], day),
                "CarnivalQuestType": number_of(name, QUESTS),
            }
            for place, (name, goal, score) in enumerate(goals, 1)
        ]

    def chapter(self, day):
        won = [chapter for chapter in range(self.player.chapters) if self.player.day(chapter) <= day]
        return max(1, won[-1] - self.plan["chapters"]["slower"])

    @staticmethod
    def grown(amounts, day):
        return resources({name: nice(amount * GROWTH.get(name, 1) ** day) for name, amount in amounts.items()})

    def pack(self, day, place, plan):
        return {
            "Id": 100 * day + place,
            "Day": day,
            "LimitTimeBuy": plan["buys"],
            "PriceType": 0,
            "CurrencyType": CURRENCIES["Gem"],
            "Price": plan["price"],
            "PriceFake": plan["worth"],
            "PackId": f"event_{day}_{place}",
            "Rewards": self.grown(plan["holds"], day),
        }
