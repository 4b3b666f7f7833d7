#!/usr/bin/python3
"""Fights the chapters from 7 on with squads of several strengths, as the player of content/balance/player.yaml has them,
and tells at which share of the planned strength each is won. --mend changes their strength in
content/balance/campaign.yaml until half of the tries are won with as much as tools/tables.py counts on."""
import argparse
import math
import os
import re
import subprocess
import sys
import tempfile
from collections import Counter
from concurrent.futures import ThreadPoolExecutor
from dataclasses import dataclass, field
from pathlib import Path

from balance.campaign import WHERE, Campaign
from balance.report import ENOUGH
from balance.rules import Mistake

FIRST = 7  # chapter that is laid by rules, as the home screen counts
SHOWN = [65, 75, 85, 100]  # percent of the planned strength
AROUND = [0.9, 1, 1.1]  # of what is to be enough: there a few tries tell most
TESTBED = "build/play/tests/testbed"
GAME = ["--fast", "--offscreen", "--size", "54x96"]
BATTLE = "unseen\nframe-rate 20\nwait Heroes 60\nplays mortal seeded thriftily\nenter battle 60\nfight chapter\n"
BATCH = 8  # tries for each start of the program
LARGEST_STEP = 1.25  # in a round of mending: when all tries are won, they only say "more"
TOLERANCE = 0.1  # so far from what is to be enough, a chapter has left the road
MOST_CHECKS = 96  # tries for a chapter that may or may not have


@dataclass
class Try:
    chapter: int
    percent: int  # of the planned strength
    seed: int
    is_won: bool = False
    last_stage: str = ""
    dealt: dict = field(default_factory=dict)  # percent of the squad's damage, by hero
    strength: float = 1  # of the chapter in campaign.yaml
    has_ended: bool = True


# ---- playing


def read_try(one, text):
    one.is_won = text.endswith("won")
    one.last_stage = re.findall(r"^pve/chapter_\d+/(\w+):", text, re.M)[-1]
    dealt = re.search(r"^dealt by(.*)", text, re.M)[1].split()
    one.dealt = {name.removesuffix("_in_battle"): int(share) for name, share in zip(dealt[::2], dealt[1::2])}


def play(batch, session):
    """One program plays them one after the other."""
    command = [TESTBED]
    for one in batch:
        player = f"chapter-{one.chapter}-at-{one.percent}"
        command += ["--then"] * (one is not batch[0]) + [*GAME, "--player", player, "--seed", str(one.seed)]
        command += ["--session", session]
    run = subprocess.run(command, capture_output=True, text=True)
    texts = re.findall(r".*?^(?:won|lost)$", run.stdout, re.M | re.S)
    if run.returncode == 0 and len(texts) == len(batch):
        for one, text in zip(batch, texts):
            read_try(one, text)
    elif len(batch) > 1:  # find out which
        for one in batch:
            play([one], session)
    else:
        batch[0].has_ended = False
        print(f"Left out, for it comes to no end: {' '.join(command)}\n{run.stderr}", file=sys.stderr)


def play_all(tries, programs):
    batches = [tries[start : start + BATCH] for start in range(0, len(tries), BATCH)]
    with tempfile.NamedTemporaryFile("w", suffix=".txt") as session, ThreadPoolExecutor(programs) as pool:
        session.write(BATTLE)
        session.flush()
        for done, _ in enumerate(pool.map(lambda batch: play(batch, session.name), batches), 1):
            if sys.stderr.isatty():
                print(f"\r{done * 100 // len(batches)} %", end="\r", file=sys.stderr)
    ended = [one for one in tries if one.has_ended]
    if len(ended) < 0.9 * len(tries):
        raise Mistake("too many battles come to no end")
    return ended


# ---- what the tries say


class Road:
    """How a chapter's tries depend on the squad: half are won at some strength, and more or fewer beyond it by a curve of
    some width. Weighs all such curves by how well they fit, so that few tries say little instead of something wrong."""

    MIDDLES = [math.log(0.3) + 0.01 * step for step in range(190)]
    WIDTHS = [0.03, 0.045, 0.065, 0.09, 0.12, 0.16]
    EXPECTED = 0.2  # so near to where it should be a chapter is, before any try

    def __init__(self, tries, strength):
        """Of a chapter of that strength. A squad twice as strong fares as it would in a chapter half as hard."""
        counts = Counter((math.log(one.percent / 100 * strength / one.strength), one.is_won) for one in tries)
        likely = {}
        for middle in self.MIDDLES:
            for width in self.WIDTHS:
                likely[middle, width] = -(((middle - math.log(ENOUGH)) / self.EXPECTED) ** 2) / 2 + sum(
                    -count * math.log1p(math.exp(min((middle - at) / width * (1 if is_won else -1), 500)))
                    for (at, is_won), count in counts.items()
                )
        most = max(likely.values())
        weights = {curve: math.exp(value - most) for curve, value in likely.items()}
        whole = sum(weights.values())
        middle = sum(weight * curve[0] for curve, weight in weights.items()) / whole
        self.doubt = math.sqrt(sum(weight * (curve[0] - middle) ** 2 for curve, weight in weights.items()) / whole)
        self.half = math.exp(middle)


def table(campaign, tries):
    chapters = sorted({one.chapter for one in tries})

    def row(title, cell):
        print(f"{title:>16} |" + "".join(f"{cell([one for one in tries if one.chapter == it]):>5}" for it in chapters))

    def wins(ofs, percent):
        return sum(one.is_won for one in ofs if one.percent == percent)

    def ended(ofs, place):
        stages = [stage.name() for stage in campaign.stages_of(ofs[0].chapter - 1)]
        return sum(not one.is_won and stages.index(one.last_stage) == place for one in ofs) or ""

    def dealt(ofs, hero):
        return round(sum(one.dealt.get(hero, 0) for one in ofs) / len(ofs)) or ""

    row("chapter", lambda ofs: ofs[0].chapter)
    for percent in sorted({one.percent for one in tries}):
        count = max(Counter(one.chapter for one in tries if one.percent == percent).values())
        row(f"{percent} %, of {count}", lambda ofs: wins(ofs, percent))
    for place in range(5):
        row(f"lost in stage {place + 1}", lambda ofs: ended(ofs, place))
    for hero in tries[0].dealt | tries[-1].dealt:
        row(f"{hero} deals %", lambda ofs: dealt(ofs, hero))
    roads = {it: Road([one for one in tries if one.chapter == it], campaign.strength(it - 1)) for it in chapters}
    row("half won at %", lambda ofs: round(100 * roads[ofs[0].chapter].half))
    row("give or take", lambda ofs: round(100 * roads[ofs[0].chapter].doubt))


# ---- mending


def write_strengths(strengths):
    """Into the line of each chapter; all else stays as people have written it."""
    file = Path(WHERE)
    text = file.read_text()
    for name, strength in strengths.items():
        line = re.search(rf"^  {re.escape(name)}: {{.*}}$", text, re.M)
        if not line:
            raise Mistake(f"{WHERE}: {name} has to stand in one line, for tools/measure_road.py to change it")
        said = re.sub(r", strength: [\d.]+", "", line[0])
        text = text.replace(line[0], said if strength == 1 else f"{said[:-2]}, strength: {strength:g} }}")
    file.write_text(text)


def build():
    command = ["bash", "-c", ". tools/set_up.sh; build play triable"]
    run = subprocess.run(command, stdout=subprocess.PIPE, text=True)
    if run.returncode != 0:
        raise Mistake(run.stdout[max(run.stdout.find("FAILED: "), 0) :])


def tries_of(campaign, chapters, percents, seeds):
    return [
        Try(chapter, percent, seed, strength=campaign.strength(chapter - 1))
        for chapter in chapters
        for percent in percents
        for seed in seeds
    ]


def mend(chapters, options):
    """All tries count to the end, so each round knows more than the one before."""
    tries = []
    for number in range(options.rounds):
        campaign = Campaign()
        seeds = range(1 + number * options.tries, 1 + (number + 1) * options.tries)
        percents = [round(100 * ENOUGH * share) for share in AROUND]
        latest = play_all(tries_of(campaign, chapters, percents, seeds), options.programs)
        table(campaign, latest)
        tries += latest
        strengths = {}
        for chapter in chapters:
            before = campaign.strength(chapter - 1)
            road = Road([one for one in tries if one.chapter == chapter], before)
            after = round(before * min(max(ENOUGH / road.half, 1 / LARGEST_STEP), LARGEST_STEP), 2)
            strengths[campaign.chapters[chapter - 1]["name"]] = after
            print(f"{chapter:3}: half won at {100 * road.half:.0f} %, give or take {100 * road.doubt:.0f}", end="")
            print(f"; strength {before} -> {after}", flush=True)
        write_strengths(strengths)
        build()


def check(chapter, options):
    """Few tries are enough for a chapter that is where it should be, or far from it."""
    campaign, tries = Campaign(), []
    while True:
        first = 1 + len(tries) // len(AROUND)
        percents = [round(100 * ENOUGH * share) for share in AROUND]
        tries += play_all(tries_of(campaign, [chapter], percents, range(first, first + BATCH)), options.programs)
        road = Road(tries, campaign.strength(chapter - 1))
        distance = abs(math.log(road.half / ENOUGH))
        is_clear = abs(distance - TOLERANCE) > 2 * road.doubt
        if is_clear or len(tries) >= MOST_CHECKS:
            break
    result = f"half of the tries are won at {100 * road.half:.0f} % of the plan, give or take {100 * road.doubt:.0f}"
    print(f"chapter {chapter}: {result}, after {len(tries)} tries")
    if distance > TOLERANCE:
        raise Mistake(f"that should be {100 * ENOUGH:.0f} %: run tools/measure_road.py --mend {chapter}")


def main():
    last = Campaign().length()
    words = argparse.ArgumentParser(description=__doc__)
    words.add_argument("chapters", nargs="*", type=int, metavar="CHAPTER", help=f"{FIRST} to {last}; all when none is named")
    words.add_argument("--tries", type=int, default=8, help="with each strength; 8")
    words.add_argument("--at", type=int, nargs="+", default=SHOWN, metavar="PERCENT", help="of the planned strength")
    words.add_argument("--programs", type=int, default=os.cpu_count(), help="at once; as many as there are cores")
    words.add_argument("--mend", action="store_true", help=f"changes {WHERE}")
    words.add_argument("--check", action="store_true", help="fails when a chapter has left the road; builds nothing")
    words.add_argument("--rounds", type=int, default=3, help="of mending; 3")
    options = words.parse_args()
    chapters = options.chapters or range(FIRST, last + 1)
    if not all(FIRST <= chapter <= last for chapter in chapters):
        raise Mistake(f"there are chapters {FIRST} to {last}; those before are balanced by hand")
    if options.check:
        return [check(chapter, options) for chapter in chapters]
    build()
    if options.mend:
        return mend(chapters, options)
    campaign = Campaign()
    seeds = range(1, options.tries + 1)
    table(campaign, play_all(tries_of(campaign, chapters, options.at, seeds), options.programs))


if __name__ == "__main__":
    main()
