#!/bin/bash
# Whatever is wrong in content/balance, tools/tables.py ends with the file and line to mend; and so it does with slips in
# content/server that would cost players something.
exec /usr/bin/python3 - <<'END'
import subprocess, sys, tempfile
from concurrent.futures import ThreadPoolExecutor
from pathlib import Path

slips = [  # file, what stands there, a slip, and what is said of it
    ("monsters", "role: soldier", "roel: soldier", '"roel" should be a number, not "soldier"'),
    ("monsters", "role: soldier", "role: soldeir", 'there is no "soldeir"'),
    ("monsters", "role: soldier }", "role: soldier", "did not find expected"),
    ("monsters", "kills: 450", "kills: -450", "no rule goes below 0"),
    ("player", "runs: 12", "runs: twelve", '"runs" should be a number, not "twelve"'),
    ("player", "raids: 5", "raids:", '"raids" has no value'),
    ("heroes", "power_strike,", "power_strik,", 'there is no "power_strik"'),
    ("buildings", "points: 4", "pionts: 4", 'there is no "pionts"'),
    ("economy", "defeat: ", "first_win: 2\ndefeat: ", '"first_win" is there twice'),
    ("shop", "Coin: 400", "Coim: 400", 'there is no "Coim"'),
    ("shop", "once: yes", "until: 2027-02-01", "packs have no `until`"),
    ("shop", "gems: 60", "gems: 0", "Pile of Coins has `gems: 0`"),
    ("shop", "Coin: 2000 ", "Coin: 0 ", "Pile of Coins holds 0 of something"),
    ("shop", "{ Coin: 2000 }", "{}", "Pile of Coins holds nothing"),
    ("shop", "2026-01-05T", "2026-13-05T", "from: 2026-13-05T"),
    ("loot", "[72, 25, 3, 0]", "[172, 25, 3, 0]", "the chances of the Silver Chest are no 100 % together"),
    ("roles", "charger:", "chrger:", 'but "chrger"'),
    ("gears", "  attack_speed:", "  atack_speed:", 'but "atack_speed"'),
    ("gears", "  Quarry:", "  # Quarry:", "no set has the id 3"),
    ("heroes", "  rarity: Common\n", "", '"rarity" is missing'),
    ("player", "days: 120", "days: 0", "days: 0"),
    ("league", "days: 28", "days: 0", "a season has 1 day at least"),
    ("notices", "[Currency, 1, 500]", "[Currency, 1, -500]", "-500 of Currency 1"),
    ("gift_codes", "[Currency, 4, 100]", "[Currency, 44, 100]", "there is no Currency 44"),
    ("gift_codes", "[Currency, 4, 100]", "[Theme, 2, 1]", "nobody can be given a Theme"),
    ("gift_codes", "[Currency, 4, 100]", "[Chest, 99, 1]", "there is no Chest 99"),
    ("gift_codes", "[Currency, 4, 100]", "[Currency, 4]", "0 of Currency 4"),
    ("gift_codes", "[[Currency, 2, 100]]", "[Currency, 2, 100]", "rewards needs two brackets"),
    ("gift_codes", "id: 2", "id: 1", "id 1 is there twice"),
    ("gift_codes", "FIRSTWINTER", "Gullsong", "code Gullsong is there twice"),
    ("gift_codes", "2025-03-01", "2025-13-01", "no calendar has 2025-13-01"),
]

files = {file.stem: file for part in ("balance", "server") for file in Path("content", part).glob("*.yaml")}
rules = {name: file.read_text() for name, file in files.items()}
rules["heroes"] = rules["heroes"].replace("movementSpeedExtra: ", "movementSpeedExtra: -")  # that is none


def unnamed(slip):
    slipped, right, wrong, said = slip
    with tempfile.TemporaryDirectory() as folder:
        here = Path(folder)
        for one in (Path("game"), Path("tools"), *Path("content").iterdir()):
            (here / one).parent.mkdir(exist_ok=True)
            if one.name not in ("balance", "server"):
                (here / one).symlink_to(one.resolve())
        for name, text in rules.items():
            (here / files[name]).parent.mkdir(exist_ok=True)
            (here / files[name]).write_text(text.replace(right, wrong, 1) if name == slipped else text)
        told = subprocess.run(["tools/tables.py"], cwd=here, capture_output=True, text=True).stderr
    line = rules[slipped][: rules[slipped].index(right)].count("\n") + 1
    if not any(f"{files[slipped]}:{near}: " in told and said in told for near in (line - 1, line, line + 1)):
        return f"{slipped}.yaml, {wrong!r} is not told of, but:\n{told}"


with ThreadPoolExecutor(4) as pool:
    sys.exit("\n".join(filter(None, pool.map(unnamed, slips))) or 0)
END
