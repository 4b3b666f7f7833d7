"""What comes with the days."""
from balance.rules import currency, enumeration, nice, number_of, resources, rules

QUESTS = enumeration("QuestType", "game/progression/quests/quest_controller.h")


def milestones(points):
    """The first one only shows the points."""
    return [
        {"Id": number, "ScoreRequest": score, "Rewards": resources(rewards)}
        for number, (score, rewards) in enumerate({0: {}, **points}.items())
    ]


class Daily:
    def __init__(self, economy):
        self.economy = economy
        self.plan = rules("daily")

    def daily_reward(self):
        return {
            "dailyRewards": [
                {"day": day, "listResources": resources(present)} for day, present in enumerate(self.plan["calendar"], 1)
            ],
            "dailyQuests": [self.quest(number, *quest) for number, quest in enumerate(self.plan["quests"].items(), 1)],
            "dailyQuestPoints": milestones(self.plan["points"]["day"]),
            "weeklyQuestPoints": milestones(self.plan["points"]["week"]),
        }

    def quest(self, number, name, plan):
        often, score = plan
        return {
            "Id": number,
            "QuestType": number_of(name, QUESTS),
            "EasyValue": often,
            "NormalValue": 2 * often,
            "HardValue": 3 * often,
            "QuestScore": score,
            "QuestDiff": 0,
        }

    def afk_collect(self):
        """A row for each chapter."""
        return [
            {
                "Level": chapter + 1,
                "listReward": [
                    currency(name, max(1, nice(self.economy.battle(name, chapter) * battles)))
                    for name, battles in self.plan["away"].items()
                ],
            }
            for chapter in range(self.economy.player.chapters)
        ]

    def training(self):
        plan, levels = self.plan["training"], self.economy.player.plan["hero_levels"][1]
        return {
            "levelings": [{"level": level, "requireMinutes": self.minutes(level)} for level in range(1, levels)],
            "slots": [
                {"slotId": slot, "resourceUnlock": resources(price)[0]} for slot, price in enumerate(plan["slots"], 1)
            ],
        }

    def minutes(self, level):
        start, end = (self.economy.player.day(self.economy.chapter_of("hero", one)) for one in (level, level + 1))
        return max(5, nice((end - start) * 24 * 60 * self.plan["training"]["share"]))
