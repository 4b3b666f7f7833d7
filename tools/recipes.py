"""What the makers of sounds and music share: they read recipes, and make anew only what has changed."""
import hashlib
import json
import multiprocessing
import os
import sys
from concurrent.futures import ProcessPoolExecutor
from ctypes import CDLL
from pathlib import Path

import yaml

# Memory is kept and used again: asking the system for it anew took longer than what is computed in it.
M_TRIM_THRESHOLD, M_MMAP_MAX = -1, -4
for option, value in (M_TRIM_THRESHOLD, 1 << 30), (M_MMAP_MAX, 0):
    CDLL(None).mallopt(option, value)


class Mistake(Exception):
    """Something that the writer of a recipe can mend."""


def read_recipes(folder):
    """Name, recipe and place of every entry of the files in a folder of content/."""
    found = {}
    for file in sorted(Path("content", folder).glob("*.yaml")):
        try:
            top = yaml.compose(file.read_text())
        except yaml.YAMLError as error:
            sys.exit(f"{file}:{error.problem_mark.line + 1}: {error.problem}")
        for key, value in top.value if top else []:
            place = f"{file}:{key.start_mark.line + 1}"
            if key.value in found:
                sys.exit(f"{place}: there is a {key.value} at {found[key.value][1]} already")
            found[key.value] = value.value, place
    return found


def make_one(make, recipe, place, file):
    """What is wrong with the recipe, if anything."""
    unfinished = file.with_stem(".new." + file.stem)
    try:
        make(recipe, unfinished)
    except Mistake as mistake:
        return f"{place}: {mistake}"
    unfinished.rename(file)


def make_all(scripts, recipes, folder, make):
    """Calls make(recipe, file) for each that changed since the last time, on all cores. Each is `name: recipe, place`."""
    folder.mkdir(parents=True, exist_ok=True)
    memory = folder.with_suffix(".made")
    made = json.loads(memory.read_text()) if memory.exists() else {}
    makers = b"".join(Path(script).read_bytes() for script in scripts)
    wanted, orders = {}, []
    for name, (recipe, place) in recipes.items():
        file = folder / (name if "." in name else name + ".ogg")
        state = hashlib.sha256(makers + repr(recipe).encode()).hexdigest()
        if made.get(file.name) != state or not file.exists():
            orders.append((make, recipe, place, file))
        wanted[file.name] = state

    mistakes = []
    if orders:  # threads would spend half of their time waiting for each other
        with ProcessPoolExecutor(os.cpu_count(), multiprocessing.get_context("fork")) as workers:
            results = list(workers.map(make_one, *zip(*orders)))
        for (_, _, _, file), mistake in zip(orders, results):
            if mistake:
                mistakes.append(mistake)
                del wanted[file.name]
    for file in folder.iterdir():
        if file.name not in wanted:
            file.unlink()
    memory.write_text(json.dumps(wanted))
    if mistakes:
        sys.exit("\n".join(sorted(mistakes)))
