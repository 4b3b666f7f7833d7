"""What comes with the days."""
from balance.rules import currency, nice, number_of, resources, rules

QUESTS = {
    "PlayPve": 0, "GetFreeResource": 1, "UpgradeHero": 2, "DefeatCreep": 3, "DestroyBuilding": 4, "Login": 6,
    "UpdateGear": 7, "SpendGems": 8, "OpenChest": 9, "ScrapGear": 10, "SpendGameModeTicket": 11,
    "UpgradeDefenderTower": 12, "SpendGold": 13, "SpendStamina": 14, "OpenFreeChest": 15, "LoseGame": 16, "OpenRelic": 17,
}  # fmt: skip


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
            "QuestType": number_of(name, QUESTS, "daily.yaml"),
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
