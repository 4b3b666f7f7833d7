"""Reads YAML so that whatever goes wrong with it later still names its file and line."""
import sys
from collections import Counter, deque
from functools import cache

import yaml

RULES = "content/balance"
WORDS = (  # what the rules have besides numbers
    "boss castle effect from frontier guest icon key makes name outskirt product rank rarity role same stats sub theme type"
    " units"
).split()


class Mistake(Exception):
    """What is wrong in the rules, and where."""


class Word(str):
    """Of a file, which knows its line."""


@cache
def is_slip(word, other):
    """With its letters in another order, or one too many or too few."""
    ours, theirs = Counter(word), Counter(other)
    return len(word) > 2 and ((ours - theirs) + (theirs - ours)).total() < 2


class Row(dict):
    """A map of a file. Whoever asks it for what it lacks learns where the slip is."""

    lines = {}  # where each key stands
    latest = deque(maxlen=6)  # what was read last: place, key, value

    def __getitem__(self, key):
        value = super().__getitem__(key)
        if key in self.lines:
            self.latest.append((self.lines[key], key, value))
        return value

    def __missing__(self, key):
        """Of two words of files that are nearly the same, either may be the slip: both lines are told."""
        words = [one for one in (key, self.near(key)) if isinstance(one, Word)]
        if not words:
            raise Mistake(f'{next(iter(self.lines.values()), RULES)}: "{key}" is missing')
        raise Mistake("\n".join(f'{word.place}: {says} "{word}"' for word, says in zip(words, ("there is no", "but"))))

    def __contains__(self, key):
        """What may be left out may be misspelt all the same."""
        if not isinstance(key, Word) and self.near(key):
            self.__missing__(key)
        return super().__contains__(key)

    def get(self, key, default=None):
        return self[key] if key in self else default

    def __or__(self, other):
        for key in other:
            if self.near(key):
                self.__missing__(key)
        both = Row({**self, **other})
        both.lines = self.lines | getattr(other, "lines", {})
        return both

    def __ror__(self, other):
        return Row(other) | self

    def near(self, key):
        """One of its own keys, by one that is none."""
        if not super().__contains__(key):
            return next((one for one in self if is_slip(str(key), str(one))), None)


def check(place, name, value):
    """Of the rules. What is named by a number or by one letter may be a word, too."""
    if value is None:
        raise Mistake(f'{place}: "{name}" has no value')
    is_change = str(name).endswith("Extra")  # of what a hero has: a skill may also slow its hero down
    if isinstance(value, (int, float)) and value < 0 and not is_change:
        raise Mistake(f'{place}: "{name}" is {value}; no rule goes below 0')
    is_word = not isinstance(name, str) or len(name) == 1 or name in WORDS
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

    def word(self, node):
        word = Word(node.value)
        word.place = f"{node.start_mark.name}:{node.start_mark.line + 1}"
        return word

    def day(self, node):
        try:
            return self.construct_yaml_timestamp(node)
        except ValueError:
            raise Mistake(f"{self.word(node).place}: no calendar has {node.value}") from None


Loader.add_constructor("tag:yaml.org,2002:map", Loader.row)
Loader.add_constructor("tag:yaml.org,2002:str", Loader.word)
Loader.add_constructor("tag:yaml.org,2002:timestamp", Loader.day)


def read(path):
    with open(path) as file:
        return yaml.load(file, Loader) or Row()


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
