#!/bin/bash
# What the game's code shows to a player is a text of content/texts/localization.csv: no words are handed to a label or
# a message box as they stand, and every key that is asked for is there.
exec python3 - <<'END'
import csv, glob, re, sys

keys = {row[0] for row in csv.reader(open("content/texts/localization.csv", encoding="utf-8"))}
asked = re.compile(r'\b(?:Localized|GetLocalizedValue)\(\s*"([^"]+)"\s*[,)]')
shown = re.compile(r'(?:(?:\.|->)SetText|\b(?:SetTitle|WithTitle|With(?:Yes|No)Button|ShowToast|ShowNoti|SchedulePopup'
                   r'|SetPercent|RunToPercent))\(\s*(?:Format\(\s*)?"([^"]*)"')
wrong = []
for path in sorted(glob.glob("game/**/*.cpp", recursive=True) + glob.glob("game/**/*.h", recursive=True)):
    if path.startswith("game/devtools/"):
        continue
    code = open(path, encoding="utf-8").read()
    where = lambda found: f"{path}:{code.count(chr(10), 0, found.start()) + 1}: "
    wrong += [where(one) + f"the text table has no {one[1]}" for one in asked.finditer(code) if one[1] not in keys]
    wrong += [where(one) + f'players read "{one[1]}" in their language: write Localized("ITS_KEY")'
              for one in shown.finditer(code) if re.search("[A-Za-z]{2}", re.sub(r"<[^>]*>|\{[^}]*\}", "", one[1]))]
print("\n".join(wrong))
sys.exit(bool(wrong))
END
