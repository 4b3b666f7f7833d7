"""Reads YAML so that whatever goes wrong with it later still names its file and line, and the cure."""
import sys
from collections import Counter, deque
from difflib import get_close_matches
from functools import cache

import yaml

RULES = "content/balance"
WORDS = (  # what the rules have besides numbers
    "boss castle effect from frontier guest icon key makes name outskirt product rank rarity role same stats sub theme type"
    " units"
).split()


class Mistake(Exception):
    """What is wrong in the rules, and what would be right."""


@cache
def is_slip(word, meant):
    """With its letters in another order, or one too many or too few."""
    ours, theirs = Counter(word), Counter(meant)
    return len(word) > 2 and ((ours - theirs) + (theirs - ours)).total() < 2


class Row(dict):
    """A map of a file. Whoever asks it for what it lacks learns where the slip is."""

    lines = {}  # where each key stands
    words = Counter()  # of all files
    latest = deque(maxlen=6)  # what was read last: place, key, value

    def __getitem__(self, key):
        value = super().__getitem__(key)
        if key in self.lines:
            self.latest.append((self.lines[key], key, value))
        return value

    def __missing__(self, key):
        """Of two words that are nearly the same, the rarer one is the slip."""
        near = next(iter(get_close_matches(str(key), map(str, self), 1)), None)
        place = self.said(key)
        if near in self.lines and not (place and self.words[key] <= self.words[near]):
            raise Mistake(f'{self.lines[near]}: there is no "{near}"; did you mean "{key}"?')
        if place:
            cure = f'did you mean "{near}"?' if near else f"there are {', '.join(map(str, self))}"
            raise Mistake(f'{place}: there is no "{key}"; {cure}')
        raise Mistake(f'{next(iter(self.lines.values()), RULES)}: "{key}" is missing')

    def __contains__(self, key):
        """What may be left out may be misspelt all the same."""
        if self.meant_by(key) and not self.said(key):
            self.__missing__(key)
        return super().__contains__(key)

    def get(self, key, default=None):
        return self[key] if key in self else default

    def __or__(self, other):
        both, lines = Row({**self, **other}), getattr(other, "lines", {})
        for key, place in lines.items():
            if meant := self.meant_by(key):
                raise Mistake(f'{place}: there is no "{key}"; did you mean "{meant}"?')
        both.lines = self.lines | lines
        return both

    def __ror__(self, other):
        return Row(other) | self

    def meant_by(self, key):
        """Which of its own keys, by one that is none."""
        if not super().__contains__(key):
            return next((one for one in self if is_slip(str(key), str(one))), None)

    @classmethod
    def said(cls, name):
        """Where a file names it, if that was read just now."""
        for place, _, value in reversed(cls.latest):
            if name == value or isinstance(value, (list, dict)) and name in list(value):
                return getattr(value, "lines", {}).get(name, place)


def check(place, name, value):
    """Of the rules. What is named by a number or by one letter may be a word, too."""
    is_change = str(name).endswith("Extra")  # of what a hero has: a skill may also slow its hero down
    if isinstance(value, (int, float)) and value < 0 and not is_change:
        raise Mistake(f'{place}: "{name}" is {value}; no rule goes below 0')
    is_word = not isinstance(name, str) or len(name) == 1 or any(name == word or is_slip(name, word) for word in WORDS)
    if isinstance(value, str) and not is_word:
        raise Mistake(f'{place}: "{name}" should be a number, not "{value}"')


class Loader(yaml.CSafeLoader):
    def row(self, node):
        row = Row()
        yield row
        row.lines = {}
        for key, value in node.value:
            name, place = self.construct_object(key), f"{key.start_mark.name}:{key.start_mark.line + 1}"
            if name in row.lines:
                raise Mistake(f'{place}: "{name}" is there twice')
            row.lines[name] = place
            row[name] = self.construct_object(value)
            if place.startswith(RULES):
                check(place, name, row[name])
            Row.words.update([name, value.value] if isinstance(value, yaml.ScalarNode) else [name])


Loader.add_constructor("tag:yaml.org,2002:map", Loader.row)


def read(path):
    with open(path) as file:
        return yaml.load(file, Loader)


def tell(kind, error, trace):
    """What ends a tool names the file to mend. For a value that can't be reckoned with it is one of those read last."""
    if isinstance(error, Mistake):
        text = str(error)
    elif isinstance(error, yaml.MarkedYAMLError):
        text = f"{error.problem_mark.name}:{error.problem_mark.line + 1}: {error.problem}"
    else:
        sys.__excepthook__(kind, error, trace)
        read = [f"{place}: {key}: {value}".splitlines()[0][:100] for place, key, value in reversed(Row.latest)]
        text = "\n".join(["It may be one of these values, which were read last:", *list(dict.fromkeys(read))[:3]])
    print(text, file=sys.stderr)


sys.excepthook = tell
