#!/usr/bin/python3
"""Lists where developers can jump to in the campaign, and the squad that each chapter expects by the rules in
content/balance/player.yaml."""
from pathlib import Path

from balance.campaign import Campaign
from balance.player import Player
from plans import text_of, write_all

TARGET = Path("build/generated/chapter_jumps")


def jumps(campaign):
    """To the first and the last stage of each chapter."""
    for number, chapter in enumerate(campaign.chapters, 1):
        for stage in (1, len(campaign.stages_of(number - 1))):
            yield {"name": f"{number}-{stage} {chapter['name']}", "rpgLevel": number, "rpgRound": stage}


def squads(player):
    for chapter in range(player.chapters):
        yield {
            "chapterMin": chapter + 1,
            "chapterMax": chapter + 1,
            "numHero": player.squad(chapter),
            "levelRequest": round(player.level("hero", chapter)),
        }


def asset(kind, field, rows):
    text = text_of({kind: {field: list(rows)}})
    return f"# Made by tools/chapter_jumps.py\n{text}"


def main():
    campaign = Campaign()
    data = [{"id": number, **jump} for number, jump in enumerate(jumps(campaign))]
    settings = {
        "complete_chapter_shortcut": asset("CompleteChapterShortcut", "data", data),
        "data_chapter_cheat_config": asset("DataChapterCheatConfig", "cheatData", squads(Player(campaign.length()))),
    }
    write_all(TARGET, {TARGET / f"settings/{name}.yaml": text for name, text in settings.items()})


if __name__ == "__main__":
    main()
