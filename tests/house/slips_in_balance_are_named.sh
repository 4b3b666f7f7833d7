#!/bin/bash
# Whatever is wrong in content/balance, tools/tables.py ends with the file and line to mend.
exec /usr/bin/python3 - <<'END'
import os, subprocess, sys, tempfile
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
    ("roles", "charger:", "chrger:", 'but "chrger"'),
    ("gears", "  attack_speed:", "  atack_speed:", 'but "atack_speed"'),
    ("heroes", "  rarity: Common\n", "", '"rarity" is missing'),
    ("player", "days: 120", "days: 0", "days: 0"),
]

with tempfile.TemporaryDirectory() as folder:
    here = Path(folder)
    for name in ("game", "tools"):
        (here / name).symlink_to(Path(name).resolve())
    (here / "content").mkdir()
    for one in Path("content").iterdir():
        (here / "content" / one.name).symlink_to(one.resolve())
    (here / "content/balance").unlink()
    (here / "content/balance").mkdir()
    rules = {file.stem: file.read_text() for file in Path("content/balance").glob("*.yaml")}
    rules["heroes"] = rules["heroes"].replace("movementSpeedExtra: ", "movementSpeedExtra: -")  # that is none
    for slipped, right, wrong, said in slips:
        for name, text in rules.items():
            (here / f"content/balance/{name}.yaml").write_text(text.replace(right, wrong, 1) if name == slipped else text)
        told = subprocess.run(["tools/tables.py"], cwd=here, capture_output=True, text=True).stderr
        line = rules[slipped][: rules[slipped].index(right)].count("\n") + 1
        if not any(f"content/balance/{slipped}.yaml:{near}: " in told and said in told for near in (line - 1, line, line + 1)):
            sys.exit(f"{slipped}.yaml, {wrong!r} is not told of, but:\n{told}")
END
