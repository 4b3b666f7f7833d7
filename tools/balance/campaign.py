"""The chapters, and who waits on their maps."""
from balance.rules import number_of, rules

KINDS = ["Explorer", "Survival", "Defender", "Boss", "Dungeon", "Bonus", "Camp", "Escort"]


class Campaign:
    def __init__(self):
        self.plan = rules("campaign")
        self.monsters = {name: monster["id"] for name, monster in rules("monsters").items()}

    def length(self):
        return len(self.plan["chapters"])

    def stages_of(self, chapter):
        turns = self.plan["stages"]
        return (turns[(chapter - 1) % len(turns)] if chapter else self.plan["first_stages"]) + ["Boss"]

    def table(self, economy):
        return [
            {
                "Level": chapter,
                "Name": name,
                "Replayable": True,
                "ThemeId": self.plan["themes"][self.plan["chapters"][name]["theme"]]["id"],
                "Routes": [
                    {
                        "Route": 1,
                        "Name": name,
                        "Rounds": [
                            self.stage(economy, chapter, stage, kind)
                            for stage, kind in enumerate(self.stages_of(chapter))
                        ],
                    }
                ],
            }
            for chapter, name in enumerate(self.plan["chapters"])
        ]

    def stage(self, economy, chapter, stage, kind):
        first, more = self.plan["survival"]
        return {
            "Round": stage + 1,
            "Name": f"{chapter + 1}-{stage + 1}",
            "MapType": number_of(kind, KINDS, f"campaign.yaml: chapter {chapter}"),
            "MapName": self.map_name(chapter, stage, kind),
            "SurvivalTime": first + more * chapter if kind == "Survival" else 0,
        } | economy.stage_rewards(chapter, stage)

    def map_name(self, chapter, stage, kind):
        """Maps of survival count by themselves: when one is missing, the first of its kind stands in."""
        kinds = [one for earlier in range(chapter + 1) for one in self.stages_of(earlier)]
        number = chapter * 5 + stage
        same = [one == "Survival" for one in kinds[: number + 1]]
        return f"Survival_level_{sum(same)}" if kind == "Survival" else f"Rpg_Level_{len(same) - sum(same)}"

    def designs(self):
        """The maps of the first chapter, as the tools of level designers would export them."""
        return {"campaigns": [self.design(0, stage, kind) for stage, kind in enumerate(self.stages_of(0))]}

    def design(self, chapter, stage, kind):
        name, level = self.map_name(chapter, stage, kind), 2 * chapter + 1 + (stage > 2)
        theme = self.plan["themes"][list(self.plan["chapters"].values())[chapter]["theme"]]
        boss = list(self.plan["chapters"].values())[chapter]["boss"]
        entries = [
            {"characterId": self.monsters[monster], "weight": weight} for monster, weight in theme["monsters"].items()
        ]
        groups = [
            {
                "spawnGroupId": group,
                "level": level,
                "expDrop": -1,
                "spawnEntries": entries,
                "guaranteedSpawnEntries": [],
                "spawnPoints": [{"x": 6 * x, "y": 0, "z": 12 * group} for x in (-1, 0, 1)],
                "numSpawn": 8 + 4 * group,
            }
            for group in range(1, 4)
        ]
        return {
            "mapIdx": chapter * 5 + stage + 1,
            "mapName": name,
            "addressName": name,
            "sceneBuildings": [],
            "sceneMonsters": [],
            "spawnMonsters": [],
            "spawnBuildings": [],
            "bossSpawners": [
                {"characterId": self.monsters[boss], "spawnGroupId": 4, "bossConfigJson": "", "level": level}
            ]
            if kind == "Boss"
            else [],
            "spawnGroups": groups,
            "dropOnBonuses": [],
        }
