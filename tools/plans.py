#!/usr/bin/python3
"""Makes a land and a template of each plan in content/plans that has changed; also tiles, and what gates show."""
import hashlib
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import yaml
from balance.campaign import Campaign
from balance.player import Player
from balance.rules import rules
from land.dressing import dress
from land.land_file import land_bytes, mesh_bytes
from land.meshes import land_meshes
from land.plan import Plan
from land.template import Template
from land.terrain import Terrain
from land.tiles import OPEN_SIDES, tile_mesh
from land.vistas import vista

PLANS = Path("content/plans")
TEMPLATES, LANDS, TILES = Path("build/generated/plans"), Path("build/media/lands"), Path("build/media/tiles")
MATERIALS, VISTAS = Path("content/materials/themes"), Path("build/media/pictures/vistas")
WHEEL = "pve/pieces/lucky_wheel"
TOOL = b"".join(file.read_bytes() for file in [Path(__file__), *sorted(Path("tools/land").glob("*.py"))])


class Plain(yaml.CSafeDumper):
    def ignore_aliases(self, data):
        return True


Plain.add_multi_representer(dict, Plain.represent_dict)  # rows and words of content/balance too
Plain.add_multi_representer(str, lambda plain, word: plain.represent_str(str(word)))


def text_of(data):
    return yaml.dump(data, Dumper=Plain, sort_keys=False, default_flow_style=None, width=160)


def put_wheel(template):
    """It finds a place beside the squad by itself."""
    template["children"].append({"extends": WHEEL})


def write(file, data):
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_bytes(data)


def write_all(folder, made):
    """Whatever else lies there goes."""
    for file in [file for file in folder.rglob("*") if file.is_file() and file not in made]:
        file.unlink()
    for file, text in made.items():
        if not file.exists() or file.read_text() != text:  # what stays the same needn't be baked again
            write(file, text.encode())


def make(key, added, has_wheel):
    """`added` are the levels and the strength that everybody there has beyond what the plan says."""
    source, target = PLANS / f"{key}.yaml", TEMPLATES / f"{key}.yaml"
    seen = hashlib.sha1(TOOL + source.read_bytes() + str((added, has_wheel)).encode()).hexdigest()
    head = f"# Made of {source}: change that. {seen}\n"
    if target.exists() and (LANDS / key).exists() and target.read_text().startswith(head):
        return
    plan = Plan(source, key)
    plan.strengthen(added)
    terrain = Terrain(plan)
    template = Template(plan, terrain)
    whole = template.whole()
    if has_wheel:
        put_wheel(whole)
    text = text_of(whole)
    props = dress(terrain, template.taken)
    write(LANDS / key, land_bytes(terrain, land_meshes(terrain, props), props))
    write(target, (head + text).encode())


def key_of(file, folder):
    return str(file.relative_to(folder).with_suffix(""))


def main():
    keys = [key_of(file, PLANS) for file in sorted(PLANS.rglob("*.yaml"))]
    for folder in (TEMPLATES, LANDS):
        for file in folder.rglob("*"):
            if file.is_file() and key_of(file, folder) not in keys:
                file.unlink()
    campaign = Campaign()
    player = Player(campaign.length())
    added = {stage.key(): stage.levels(player) | campaign.strength_of_drawn(stage) for stage in campaign.drawn}
    with_wheel = {stage.key() for stage in campaign.drawn if campaign.has_wheel(stage)}
    with ProcessPoolExecutor(4) as workers:
        list(workers.map(make, keys, [added.get(key, {}) for key in keys], [key in with_wheel for key in keys]))
    for name, sides in OPEN_SIDES.items():
        write(TILES / name, mesh_bytes(tile_mesh(sides)))
    VISTAS.mkdir(parents=True, exist_ok=True)
    for theme in (file.stem.removesuffix("_sea") for file in MATERIALS.glob("*_sea.yaml")):
        vista(*(rules(name, MATERIALS)["values"] for name in (theme, f"{theme}_sea"))).save(VISTAS / f"{theme}.png")


if __name__ == "__main__":
    main()
