"""The chapters and their stages: those that are drawn, and those that tools/chapters.py lays anew."""
from collections import Counter
from dataclasses import dataclass
from functools import cache
from pathlib import Path

from balance.rules import Mistake, rules, slug

KINDS = ["Explorer", "Survival", "Defender", "Boss", "Dungeon", "Bonus", "Camp", "Escort"]
PLANS, WHERE = Path("content/plans/pve"), "content/balance/campaign.yaml"
LEVELS_PER_CHAPTER = 2  # one with it, one half-way


@cache
def kind_of(plan):
    """Of a plan, such as chapter_1/mill_brook; and how many bosses wait on it."""
    if not (PLANS / f"{plan}.yaml").exists():
        raise Mistake(f"{WHERE}: there is no plan {PLANS}/{plan}.yaml; draw it, or name another one")
    whole = rules(plan, PLANS)
    names = [next(iter(component)) for component in whole["components"]]
    state = next((name.removesuffix("GameState") for name in names if name.endswith("GameState")), None)
    if state not in KINDS:
        raise Mistake(f"{PLANS}/{plan}.yaml: give it the game state of {', '.join(KINDS)}")
    bosses = [sign for sign, thing in whole.get("signs", {}).items() if "boss_spawner" in str(thing)]
    return state, sum(whole["rows"].count(sign) for sign in bosses)


@dataclass
class Stage:
    plan: str
    chapter: int
    place: int  # in its chapter, from 0
    count: int  # of stages there
    is_mirrored: bool = False

    def kind(self):
        return kind_of(self.plan)[0]

    def name(self):
        return self.plan.split("/")[-1]

    def key(self):
        return f"pve/chapter_{self.chapter}/{self.name()}"

    def number(self):
        """By which the battle design knows it."""
        return 10 * self.chapter + self.place + 1

    def level(self):
        """Of all who are there."""
        return 1 + LEVELS_PER_CHAPTER * self.chapter + (self.place > self.count / 2)

    def is_last(self):
        return self.place == self.count - 1

    def levels(self, player):
        """What its map adds to those of the plan."""
        return {
            "addedLevels": self.level() - 1,
            "addedBuildingLevels": round(player.level("castle", self.chapter)) - 1,
        }


class Campaign:
    def __init__(self):
        self.plan = rules("campaign")
        self.chapters = [{"name": name} | chapter for name, chapter in self.plan["chapters"].items()]
        self.drawn = [
            Stage(plan, number, place, len(chapter["stages"]))
            for number, chapter in enumerate(self.chapters)
            for place, plan in enumerate(chapter.get("stages", []))
        ]
        self.laid = []
        for number, chapter in enumerate(self.chapters):
            if "stages" not in chapter:
                self.lay(number)
        self.check()

    def length(self):
        return len(self.chapters)

    def theme(self, chapter):
        return self.plan["themes"][self.chapters[chapter]["theme"]]

    def stages_of(self, chapter):
        return [stage for stage in self.drawn + self.laid if stage.chapter == chapter]

    def has_wheel(self, stage):
        return stage.chapter > 0 and not stage.is_last() and stage.place + 1 in self.plan["wheels"]

    def strength(self, chapter):
        return self.chapters[chapter].get("strength", 1)

    def strength_of_drawn(self, stage):
        """What its map says of its units; a boss has its own document."""
        strength = self.strength(stage.chapter)
        return {"healthRate": strength, "damageRate": strength} if strength != 1 else {}

    # ---- chapters that are laid anew

    def band(self, chapter):
        first = max(first for first in self.plan["bands"] if first <= chapter)
        return first, self.plan["bands"][first]

    def band_of(self, stage):
        """With the strength of the chapter, and of the place in it. Other modes leave that out: they send line-ups of their
        own."""
        band = self.band(stage.chapter)[1]
        strength = self.strength(stage.chapter) * self.plan["rise"][stage.place]

        def as_strong(rates):
            return {key: round(strength * rates[key], 2) for key in ["health", "damage"]}

        return band | as_strong(band) | {"boss": band["boss"] | as_strong(band["boss"])}

    def bosses(self, chapter, is_last):
        """Templates: one, or one for each place of an arena for several."""
        boss = self.chapters[chapter]["boss" if is_last else "guest"]
        return boss if isinstance(boss, list) else [boss]

    def newcomers(self, chapter):
        """Units that neither a drawn plan nor an earlier chapter has sent."""
        families, sent = self.plan["units"], [one.get("units") for one in self.chapters]
        known = [family for name, family in families.items() if name not in sent or name in sent[:chapter]]
        return [unit for unit in families[sent[chapter]] if unit not in sum(known, [])]

    def lay(self, chapter):
        first, band = self.band(chapter)
        order = band["orders"][(chapter - first) % len(band["orders"])]
        for place, kind in enumerate(order):
            bosses = len(self.bosses(chapter, place == len(order) - 1)) if kind == "Boss" else None
            if place == 0:  # nobody has a card yet
                bosses = 0
            plan = self.choose(chapter, kind, bosses)
            is_mirrored = sum(one.plan == plan for one in self.drawn + self.laid) % 2 == 1
            self.laid.append(Stage(plan, chapter, place, len(order), is_mirrored))

    def choose(self, chapter, kind, bosses):
        """The plan that was seen least in this theme, and longest ago."""
        earlier = [one.plan for one in self.drawn if one.chapter < chapter and one.plan not in self.plan["only_once"]]
        known = earlier + self.plan["only_late"]
        plans = [plan for plan in known if kind_of(plan)[0] == kind and bosses in (None, kind_of(plan)[1])]
        if not plans:
            raise Mistake(f"{kind.place}: chapter {chapter} wants a stage of kind {kind}, but no plan has it: draw one")
        seen = [one for one in self.drawn + self.laid if one.chapter <= chapter]
        in_theme = Counter(one.plan for one in seen if self.theme(one.chapter) == self.theme(chapter))
        latest = dict.fromkeys(known, 0) | {one.plan: one.chapter for one in seen}
        origins = [Path(one.plan).parent for one in self.stages_of(chapter)]
        return min(
            plans,
            key=lambda one: (chapter - latest[one] < 2, in_theme[one], origins.count(Path(one).parent), latest[one]),
        )

    def check(self):
        """No stage is met twice on an island, and each island differs from the one before."""
        keys = Counter(stage.key() for stage in self.drawn + self.laid)
        if twice := [key for key, count in keys.items() if count > 1]:
            raise Mistake(f"{WHERE}: {twice[0]} is there twice; draw another plan of its kind, or change the orders")
        for chapter in range(1, self.length()):
            before, after = (self.chapters[one] for one in (chapter - 1, chapter))
            openings = [self.stages_of(one)[0].plan for one in (chapter - 1, chapter)]
            for what, is_same in {
                "theme": before["theme"] == after["theme"],
                "boss": before.get("boss", 0) == after.get("boss", 1),
                "first stage": openings[0] == openings[1],
            }.items():
                if is_same:
                    raise Mistake(f"{WHERE}: {after['name']} has the same {what} as the chapter before it; give it another")

    # ---- tables

    def table(self, economy):
        return [
            {
                "Level": number,
                "Name": chapter["name"],
                "Replayable": True,
                "ThemeId": self.theme(number),
                "Routes": [{"Route": 1, "Name": chapter["name"], "Rounds": self.rounds(economy, number)}],
            }
            for number, chapter in enumerate(self.chapters)
        ]

    def rounds(self, economy, chapter):
        first, more = self.plan["survival"]
        stages = self.stages_of(chapter)
        return [
            {
                "Round": stage.place + 1,
                "Name": f"{chapter + 1}-{stage.place + 1}",
                "MapType": KINDS.index(stage.kind()),
                "MapName": stage.key(),
                "SurvivalTime": first + more * chapter if stage.kind() == "Survival" else 0,
            }
            | economy.stage_rewards(chapter, stage.place, len(stages))
            for stage in stages
        ]

    def themes_of(self, monster):
        """Of the islands that send it."""
        return sorted(
            {
                self.theme(number)
                for number, chapter in enumerate(self.chapters)
                if slug(monster) in self.plan["units"].get(chapter.get("units"), [])
            }
        )

    def designs(self):
        return {"campaigns": [{"mapIdx": 0, "mapName": "", "addressName": ""}]}
