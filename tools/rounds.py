#!/usr/bin/python3
"""Makes a template of waves for each round of the crystal defence, of the rules in content/balance/defence.yaml."""
import json
import math
from pathlib import Path

from balance.campaign import LEVELS_PER_CHAPTER, Campaign
from balance.characters import MONSTER_LEVELS
from balance.player import between
from balance.rules import rules
from chapters import Tables
from plans import text_of, write_all

TARGET = Path("build/generated/rounds")
PARTS = ["runner", "soldier", "archer", "assassin", "brute"]  # the columns of campaign.yaml
ROUNDS_PER_GAME = 5
RANK = 1.8  # metres from those who march in front to those behind them


class Rounds:
    def __init__(self):
        self.tables = Tables(Campaign())
        self.campaign = self.tables.campaign.plan
        self.families = [chapter.get("units", "plain") for chapter in self.campaign["chapters"].values()]
        self.mode, self.plan = rules("modes")["crystal_defence"], rules("defence")

    def chapter(self, number):
        return between(self.mode["chapters"], number / (self.mode["rounds"] - 1))

    def level(self, number):
        return min(round(1 + LEVELS_PER_CHAPTER * self.chapter(number)) + self.plan["ahead"], MONSTER_LEVELS)

    def template(self, number):
        family = self.campaign["units"][self.families[int(self.chapter(number))]]
        crowd = between(self.plan["crowd"], number / (self.mode["rounds"] - 1))
        waves = self.plan["rounds"][number % len(self.plan["rounds"])]
        groups = [group for wave in waves for group in self.groups(wave, family, crowd)]
        if boss := self.boss(number):
            x, z = self.plan["ways"]["north"]
            always = [[f"monsters/{boss}", ".", True, self.document(number)]]
            groups.append({"after": 0, "place": [x, 0, z], "always": always})
        groups = [{**group, "level": self.level(number)} for group in groups]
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
                unit = self.unit(family[PARTS.index(part)])
                is_elite = self.tables.monsters.get(unit, {}).get("role") == "elite"
                yield {
                    "after": after,
                    "place": [round(x * farther, 2), 0, round(z * farther, 2)],
                    "monsters": [f"monsters/{unit}"],
                    "patches": [[[0, 0], count if is_elite else round(count * crowd)]],
                }
                after = 0

    def boss(self, number):
        """In the last round of a game."""
        game, place = divmod(number, ROUNDS_PER_GAME)
        rule = self.plan["bosses"]
        return rule["turns"][game % len(rule["turns"])] if number >= rule["from"] and place == ROUNDS_PER_GAME - 1 else None

    def document(self, number):
        return f"bosses/defence/{number}"

    def phases(self, number):
        band = self.tables.campaign.band(int(self.chapter(number)))[1]
        rules = self.plan["bosses"]
        return self.tables.boss_document(self.boss(number), self.level(number), band, rules["share"], rules["harm"])

    def unit(self, name):
        """Not those whom some squads can't reach: a round ends with its last monster."""
        return dict(self.campaign["guards_instead"]).get(name, name)


def main():
    rounds = Rounds()
    made = {}
    for number in range(rounds.mode["rounds"]):
        text = text_of(rounds.template(number))
        made[TARGET / f"pve/defence/defender_round_{number}.yaml"] = f"# Made by tools/rounds.py\n{text}"
        if rounds.boss(number):
            made[TARGET / f"texts/{rounds.document(number)}.json"] = json.dumps(rounds.phases(number), indent=1)
    write_all(TARGET, made)


if __name__ == "__main__":
    main()
