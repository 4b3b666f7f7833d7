#!/usr/bin/python3
"""Plays the recipes in content/sounds/*.yaml and records each as build/media/sounds/NAME.ogg.

A recipe is one line: layers, and then what happens to all of them.

    coin: metal B5 70ms, then E6 350ms | echo 90ms 30%

    layer    VOICE PITCH LENGTH, in any order; what is missing is as in the layer before
             waves: sine triangle square saw; noise pink brown: with a pitch, what lies around it
             struck: string wood metal bell glass drum stone
             instruments: harp, trumpet, taiko, crash ... all that music has, see orchestra.py
             another sound by its name: thud. up 3, down 5: in half tones
             900 is in hertz, B5 a note, 900>1400 slides, C5+E5 sounds together; 350ms or 1.2s
             C5 E5 G5 every 80ms: one after the other, each as long as LENGTH says
             x5 every 80ms: again and again; x20 within 900ms: by chance, no two quite alike
             then: after the layer before, which needs a length; at 80ms: so long after the beginning
             50%: softer; in 40ms: swells; hold: keeps its strength
             low 800, high 400, around 600: only what is below, above, near; low 300>4000 slides; ah oh ee: as if sung
    after |  echo 90ms 30%, room 40%, drive 10, wobble 8, 60%: softer than other sounds, loop 20s: goes round for ever

All sounds are as loud as each other and keep above what the small speaker of a phone can play.
A name may end in .mp3. Only what has changed is made anew."""
import re
import sys
import zlib
from pathlib import Path

import numpy as np

import orchestra
import synth
from recipes import Mistake, make_all, read_recipes
from synth import RATE

LOUDNESS = -14  # dB, of the loudest tenth of a second
PEAK = 0.8
LOWEST, HIGHEST = 170, 9000  # hertz; a phone plays nothing below, and ears tire above
RING, LONGEST_RING = 4, 3  # how long an instrument rings on, as a part of the note, and in seconds
LATEST_END = 0.001  # what is softer than this part of the loudest moment is cut off

WAVES = "sine triangle square saw".split()
NOISES = "noise pink brown".split()
INSTRUMENTS = {*orchestra.PLAYERS, *orchestra.DRUMS} - {*WAVES}
VOICES = [*WAVES, *NOISES, *synth.STRUCK, *INSTRUMENTS]
WORD = re.compile("|".join(sorted((re.escape(voice) + r"(?!\S)" for voice in VOICES), key=len, reverse=True)) + r"|\S+")
NOTE = r"(?:\d+|[A-G]b?#?\d)"
PITCH = re.compile(rf"{NOTE}(?:[>+]{NOTE})*")


def hertz(note):
    return float(note) if note.isdigit() else 440 * 2 ** ((orchestra.pitch(note) - 69) / 12)


def hertzes(words):
    if not PITCH.fullmatch(words):
        raise Mistake(f'"{words}" is no pitch; write 900, B5 or 900>1400')
    return [hertz(note) for note in words.split(">")]


def measure(word, form, example):
    found = re.fullmatch(form, word)
    if not found:
        raise Mistake(f'"{word}" should be like {example}')
    return float(found[1])


def seconds(word):
    return measure(word, r"([\d.]+)m?s", "80ms or 0.5s") / (1000 if word.endswith("ms") else 1)


def share(word):
    return measure(word, r"(\d+)%", "40%") / 100


class Layer:
    """One voice of a sound."""

    def __init__(self, text, before, others):
        self.voice, self.pitches, self.length = None, [], 0
        if before:
            self.voice, self.pitches, self.length = before.voice, before.pitches, before.length
        self.others, self.start, self.volume, self.swell, self.hold = others, 0, 1, .002, False
        self.filters, self.turns, self.every, self.within, self.shift = [], 1, 0, 0, 0
        words, own_pitches = iter(WORD.findall(text)), []
        for word in words:
            if word in VOICES or word in others:
                self.voice, self.pitches = word, []
                self.length = 0 if word in others else self.length
            elif PITCH.fullmatch(word):
                own_pitches.append(word)
            elif re.match(r"[\d.]+m?s", word):
                self.length = seconds(word)
            elif word.endswith("%"):
                self.volume = share(word)
            elif re.fullmatch(r"x\d+", word):
                self.turns = int(word[1:])
            elif word == "then" and before and before.length:
                self.start = before.end()
            elif word == "hold":
                self.hold = True
            elif word in ("at", "in", "every", "within"):
                setattr(self, {"at": "start", "in": "swell"}.get(word, word), seconds(next(words, "")))
            elif word in ("up", "down"):
                self.shift = int(next(words, "0")) * (1 if word == "up" else -1)
            elif word in ("low", "high", "around"):
                self.filters.append(getattr(synth, word)(hertzes(next(words, ""))))
            elif word in synth.VOWELS:
                self.filters.append(synth.vowel(word))
            else:
                raise Mistake(f'"{word}" means nothing in a layer')
        self.pitches = own_pitches or self.pitches
        if not self.voice or not self.length and self.voice not in others:
            raise Mistake('the first layer needs a voice and a length, like "sine 900 60ms"')

    def end(self):
        return self.start + self.length + self.every * (max(1, len(self.pitches)) * self.turns - 1) + self.within

    def sounding(self):
        """How long a real instrument is heard."""
        return self.length + self.every * max(0, len(self.pitches) - 1) + min(.05 + self.length * RING, LONGEST_RING)

    def times(self, chance):
        """When each turn begins, and how it differs from the others."""
        if self.within:
            return [((turn + chance.uniform()) * self.within / self.turns, chance.uniform(.92, 1.08),
                     chance.uniform(.5, 1)) for turn in range(self.turns)]
        return [(turn * self.every * max(1, len(self.pitches)), 1, 1) for turn in range(self.turns)]

    def play(self, chance):
        if self.voice in INSTRUMENTS:
            once = self.performed
        elif self.voice in self.others:
            once = mix(self.others[self.voice], self.others)
            once = faded(once[:int(self.length * RATE)], .002, True) if self.length else once
        else:
            once = together((self.every * number, self.tone(pitch, chance))
                            for number, pitch in enumerate(self.pitches or [""]))
        sound = together((self.start + at, changed(once, higher * 2 ** (self.shift / 12)) * volume)
                         for at, higher, volume in self.times(chance))
        for passes in self.filters:
            sound = synth.shape(sound, passes)
        return sound / max(np.abs(sound).max(), 1e-9) * self.volume

    def tone(self, pitch, chance):
        count = int(self.length * RATE)
        if self.voice in NOISES:
            sound = synth.noise(self.voice, hertzes(pitch) if pitch else [], count, chance)
        elif not pitch:
            raise Mistake(f"{self.voice} needs a pitch, like 900 or A4")
        else:
            make = synth.wave if self.voice in WAVES else synth.struck
            sound = sum(make(self.voice, hertzes(note), count) for note in pitch.split("+"))
        return faded(sound, self.swell, self.hold)

    def score(self, start):
        """The notes for a real instrument, from that moment on, in ms."""
        program, drum = orchestra.PLAYERS.get(self.voice, (0, 0))[0], orchestra.DRUMS.get(self.voice)
        channel, events = (orchestra.DRUM_CHANNEL, []) if drum else (0, [(start, 0, bytes([0xC0, program]))])
        for number, chord in enumerate(self.pitches or ["C4"]):
            begin = start + 1 + round(number * self.every * 1000)
            for note in chord.split("+"):
                key = drum or orchestra.pitch(note)
                events += [(begin, 2, bytes([0x90 | channel, key, 110])),
                           (begin + round(self.length * 1000), 1, bytes([0x80 | channel, key, 0]))]
        return events


def perform(layers):
    """Plays those on real instruments, all in one go: fetching an instrument takes longer than playing it."""
    starts, events = [0], []
    for layer in layers:
        events += layer.score(starts[-1])
        starts.append(starts[-1] + round(layer.sounding() * 1000))
    if not events:
        return
    events = [(ms / 1000, order, message) for ms, order, message in events]
    sound = orchestra.play(events, starts[-1] * RATE // 1000, gain=1).mean(axis=1)
    for layer, start, end in zip(layers, starts, starts[1:]):
        part = without_end(sound[start * RATE // 1000:end * RATE // 1000])
        layer.performed = faded(part, layer.swell, True)


def without_end(sound):
    """Up to where nothing can be heard any more."""
    return sound[:np.flatnonzero(np.abs(sound) > LATEST_END * np.abs(sound).max())[-1] + 1]


def faded(sound, swell, hold):
    """Dies away like something that was struck, unless it is held."""
    count, rise = len(sound), max(1, int(swell * RATE))
    time = np.arange(count)
    falls, bend = (count * .2, 1) if hold else (max(1, count - rise), 3)
    rises = np.minimum(1, time / rise) ** (1 if swell < .01 else 1.5)
    return sound * rises * np.minimum(1, (count - time) / falls) ** bend


def changed(sound, higher):
    """Higher, and shorter by as much."""
    if higher == 1:
        return sound
    return np.interp(np.arange(0, len(sound) - 1, higher), np.arange(len(sound)), sound)


def together(placed):
    placed = [(int(at * RATE), sound) for at, sound in placed]
    result = np.zeros(max(at + len(sound) for at, sound in placed))
    for at, sound in placed:
        result[at:at + len(sound)] += sound
    return result


def mix(recipe, others):
    """All layers and what happens to them; its loudest point is 1, or less when it shall be softer."""
    chance = np.random.default_rng(zlib.crc32(recipe.encode()))
    first, _, rest = recipe.partition("|")
    layers = []
    for text in first.split(","):
        layers.append(Layer(text, layers[-1] if layers else None, others))
    perform([layer for layer in layers if layer.voice in INSTRUMENTS])
    sound, volume = together((0, layer.play(chance)) for layer in layers), 1
    words = iter(rest.replace("|", " ").split())
    for word in words:
        if word.endswith("%"):
            volume = share(word)
        elif word == "echo":
            sound = synth.echo(sound, seconds(next(words, "")), share(next(words, "")))
        elif word == "room":
            sound = synth.room(sound, share(next(words, "")), chance)
        elif word == "drive":
            sound = synth.drive(sound, float(next(words, "0")))
        elif word == "wobble":
            sound = sound * (.6 + .4 * np.sin(2 * np.pi * float(next(words, "0")) * np.arange(len(sound)) / RATE))
        elif word == "loop":
            count = int(seconds(next(words, "")) * RATE)
            rounds = np.split(sound, range(count, len(sound), count))
            sound = sum(np.pad(part, (0, count - len(part))) for part in rounds)
        else:
            raise Mistake(f'"{word}" is nothing that can happen to a sound')
    return sound / np.abs(sound).max() * volume


def record(recipe, to):
    text, others = recipe
    sound = mix(text, others)
    volume, loops = np.abs(sound).max(), "loop" in text
    around = RATE if loops else 0  # what goes round is treated with a second of itself on both sides
    sound = np.pad(sound, around, mode="wrap")
    sound = synth.shape(synth.shape(sound, synth.high([LOWEST])), synth.low([HIGHEST]))
    sound *= 10 ** ((LOUDNESS - synth.loudness(sound)) / 20)
    sound *= synth.softening(np.abs(sound), PEAK) * volume
    if loops:
        sound = sound[around:-around]
    else:
        sound = without_end(sound)
        sound[-200:] *= np.linspace(1, 0, len(sound[-200:]))
    quality = "128.2" if to.suffix == ".mp3" else 1 if loops else 4
    orchestra.run("sox", "-R", "-t", "f32", "-r", RATE, "-c", 1, "-", "-C", quality, to,
                  input=sound.astype("<f4").tobytes())


def with_others(recipes):
    """Each recipe together with those that it is made of, so that it is made anew when one of them changes."""
    texts = {name: text for name, (text, _) in recipes.items() if "." not in name}

    def parts(name, around=()):
        if name in around:
            sys.exit(f"{recipes[name][1]}: {name} is a part of itself")
        found = {}
        for word in re.findall(r"[\w.]+", recipes[name][0]):
            if word in texts and word not in VOICES:
                found |= {word: texts[word]} | parts(word, (*around, name))
        return found

    return {name: ((text, parts(name)), place) for name, (text, place) in recipes.items()}


if __name__ == "__main__":
    if sys.argv[1:]:
        sys.exit(__doc__)
    recipes = with_others(read_recipes("sounds"))
    make_all([__file__, synth.__file__, orchestra.__file__], recipes, Path("build/media/sounds"), record)
