#!/usr/bin/python3
"""Makes a template of waves for each round of the crystal defence, of the rules in content/balance/defence.yaml."""
import math
from pathlib import Path

import yaml
from balance.campaign import LEVELS_PER_CHAPTER, Campaign
from balance.characters import MONSTER_LEVELS
from balance.player import between
from balance.rules import rules
from plans import Plain, write_all

TARGET = Path("build/generated/rounds")
PARTS = ["runner", "soldier", "archer", "assassin", "brute"]  # the columns of campaign.yaml
RANK = 1.8  # metres from those who march in front to those behind them


class Rounds:
    def __init__(self):
        self.campaign = Campaign().plan
        self.families = [chapter.get("units", "plain") for chapter in self.campaign["chapters"].values()]
        self.mode, self.plan = rules("modes")["crystal_defence"], rules("defence")

    def template(self, number):
        progress = number / (self.mode["rounds"] - 1)
        chapter = between(self.mode["chapters"], progress)
        family = self.campaign["units"][self.families[int(chapter)]]
        level = min(round(1 + LEVELS_PER_CHAPTER * chapter) + self.plan["ahead"], MONSTER_LEVELS)
        crowd = between(self.plan["crowd"], progress)
        waves = self.plan["rounds"][number % len(self.plan["rounds"])]
        groups = [{**group, "level": level} for wave in waves for group in self.groups(wave, family, crowd)]
        return {"components": ["SpawnGroupManager"], "children": [{"SpawnGroup": group} for group in groups]}

    def groups(self, wave, family, crowd):
        """One for each kind on each way, all at the same time."""
        after = wave["after"]
        for way, units in wave.items():
            if way == "after":
                continue
            x, z = self.plan["ways"][way]
            for rank, (part, count) in enumerate(units.items()):
                farther = 1 + rank * RANK / math.hypot(x, z)
                yield {
                    "after": after,
                    "place": [round(x * farther, 2), 0, round(z * farther, 2)],
                    "monsters": [f"monsters/{self.unit(family[PARTS.index(part)])}"],
                    "patches": [[[0, 0], round(count * crowd)]],
                }
                after = 0

    def unit(self, name):
        """Not those whom some squads can't reach: a round ends with its last monster."""
        return self.campaign["guards_instead"].get(name, name)


def main():
    rounds = Rounds()
    made = {}
    for number in range(rounds.mode["rounds"]):
        text = yaml.dump(rounds.template(number), Dumper=Plain, sort_keys=False, default_flow_style=None, width=160)
        made[TARGET / "pve" / "defence" / f"defender_round_{number}.yaml"] = f"# Made by tools/rounds.py\n{text}"
    write_all(TARGET, made)


if __name__ == "__main__":
    main()
