#!/usr/bin/python3
"""Lists every monster and every building for the developers' sandbox: pages with an item for each."""
from pathlib import Path

import yaml
from plans import text_of, write_all

CONTENT, TARGET = Path("content"), Path("build/generated/sandbox")
MONSTERS, BOSS, MONSTER = "monsters", "monsters/boss", "monsters/monster"


def line_of(key):
    """The template and all that it extends."""
    while key:
        template = yaml.safe_load((CONTENT / f"{key}.yaml").read_text())
        yield key, template
        key = template.get("extends")


def monsters():
    """Template and figure of each; bosses last. What has no figure is only there to be extended."""
    found = []
    for file in sorted((CONTENT / MONSTERS).glob("*.yaml")):
        line = dict(line_of(f"{MONSTERS}/{file.stem}"))
        figure = next((template["figure"] for template in line.values() if "figure" in template), None)
        if MONSTER in line and figure:
            found.append((BOSS in line, f"{MONSTERS}/{file.stem}", figure))
    return [(key, {"icon": figure}) for _, key, figure in sorted(found)]


def buildings():
    catalogue = yaml.safe_load((CONTENT / "settings/buildings.yaml").read_text())["BuildingDataManager"]["entries"]
    return [(entry["buildingRef"], {"icon": entry["sprite"], "text": entry["name"]}) for entry in catalogue]


def page(kind, things):
    whole = {
        "extends": f"devtools/sandbox/{kind}",
        "objects": [key for key, _ in things],
        "items": [{"SandboxItem": item} for _, item in things],
    }
    return "# Made by tools/sandbox.py\n" + text_of(whole)


def main():
    pages = {"monsters": page("monster_page", monsters()), "buildings": page("building_page", buildings())}
    write_all(TARGET, {TARGET / f"devtools/sandbox/{name}.yaml": text for name, text in pages.items()})


if __name__ == "__main__":
    main()
