#!/usr/bin/python3
"""Plays the pieces in content/music/*.yaml and records each as build/media/music/NAME.ogg, which loops without a seam.

    tempo: 112                       # beats a minute; a bar has four
    swing: 30%                       # how much later every second quaver comes; may be left out
    order: [A, A, B 110%]            # its sections, one after the other, and how strongly they are played
    chords:                          # one for each bar
      A: C F G C
      B: Am F C/E Dm7
    parts:
      - marimba 100:                 # who plays, and how loud
          A: E5 - G5 - | F5 A5 - . | ...
      - bass 90: 1 . . 1 . . 5 .     # the same in all sections
      - kick 90: { B: x . x . }      # only there

A bar is divided evenly among what stands in it: a note, notes at once (C4+E4), steps of the bar's chord (1, 3, 5, 7, 8;
3' is an octave higher, 5, one lower), x for the whole chord or a beat of a drum, X for a strong one, - to hold on, and
. for silence. Bars are parted by |, and begin anew when there are fewer than the section has."""
import re
import sys
from itertools import cycle
from pathlib import Path

import numpy as np
import yaml

import orchestra
import synth
from orchestra import DRUM_CHANNEL, DRUMS, PLAYERS, pitch
from recipes import Mistake, make_all
from synth import RATE

BEAT = 480        # ticks
GRID = 4000       # microseconds of which a beat is a multiple: then it is a whole number of the player's steps
RINGS_ON = 6      # seconds after which nothing is left of the last note
LOUDNESS = -17    # dB, on average
PEAK = 0.85
LOWEST = 110      # hertz
QUALITY = 2
BLOCK, AROUND = 16384, 1024  # samples that are filtered at once, and those at its two ends that only help
OFF_BEAT = 0.9    # how strong a note is that doesn't fall on a beat
CHORDS = {"": (0, 4, 7, None), "m": (0, 3, 7, None), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "6": (0, 4, 7, 9), "add9": (0, 4, 7, 14), "sus": (0, 5, 7, None), "sus2": (0, 2, 7, None),
          "dim": (0, 3, 6, None), "5": (0, 7, 12, None)}
SEATS = 64, 84, 44, 100, 28, 74, 54  # of the players, 64 in the middle; who plays low sits there too


def chord_steps(chord, octave):
    """The pitches that 1, 3, 5, 7 and 8 stand for. After a slash comes what the bass plays in place of the root."""
    found = re.fullmatch(r"([A-G][b#]?)([^/]*)(?:/([A-G][b#]?))?", chord)
    if not found or found[2] not in CHORDS:
        raise Mistake(f'"{chord}" is no chord; write C, Am, G7 or C/E')
    root = pitch(found[1] + str(octave))
    steps = dict(zip("1357", (step if step is None else root + step for step in CHORDS[found[2]])))
    if found[3] and octave <= 3:
        steps["1"] = pitch(found[3] + str(octave))
    return steps | {"8": steps["1"] + 12}


class Part:
    def __init__(self, title, channels):
        name, _, strength = title.rpartition(" ")
        if name not in PLAYERS and name not in DRUMS or not strength.isdigit():
            raise Mistake(f'"{title}" is no player; write "marimba 90". There are {", ".join([*PLAYERS, *DRUMS])}')
        self.strength = int(strength)
        self.drum = DRUMS.get(name)
        self.program, self.octave = PLAYERS.get(name, (0, 0))
        self.channel = next(channels) if self.drum is None else DRUM_CHANNEL

    def pitches(self, word, chord):
        if self.drum:
            if word not in "xX":
                raise Mistake(f'a drum plays x and X, not "{word}"')
            return [self.drum]
        steps = chord_steps(chord, self.octave)
        if word in "xX":
            return [pitch for step, pitch in steps.items() if pitch and step != "8"]
        return [self.tone(note, steps) for note in word.split("+")]

    @staticmethod
    def tone(note, steps):
        step = note.rstrip("',")
        shift = 12 * (note.count("'") - note.count(","))
        return (steps.get(step) or pitch(step)) + shift

    def play(self, bar, chord, start, force):
        """Its notes in one bar: start, end, pitch, strength."""
        words, notes, sounding = bar.split(), [], []
        length = 4 * BEAT / len(words)
        for number, word in enumerate(words):
            at = start + round(number * length)
            if word == "-":
                for note in sounding:
                    note[1] = at + round(length)
                continue
            sounding = []
            if word != ".":
                accent = (1 if word == "X" or self.drum is None else 0.75) * (1 if at % BEAT == 0 else OFF_BEAT)
                strength = min(127, round(self.strength * force * accent))
                sounding = [[at, at + round(length), tone, strength] for tone in self.pitches(word, chord)]
            notes += sounding
        return notes


def sections(piece):
    """Name, chords and strength of each, in the order in which they are played."""
    for entry in piece["order"]:
        name, _, strength = entry.partition(" ")
        yield name, piece["chords"][name].split(), int(strength.rstrip("%") or 100) / 100


def perform(piece):
    """All events of the piece as (tick, order, bytes), and its length in beats."""
    events, seats = [(0, 0, bytes([0xB0 | DRUM_CHANNEL, 7, 127]))], cycle(SEATS)
    channels = iter(channel for channel in range(16) if channel != DRUM_CHANNEL)
    late = int(str(piece.get("swing", "0")).rstrip("%")) / 100 * BEAT / 3

    def when(tick):
        return tick + round(late) if tick % BEAT == BEAT // 2 else tick

    for entry in piece["parts"]:
        (title, music), = entry.items()
        part = Part(title, channels)
        if part.drum is None:
            seat = 64 if part.octave == 3 else next(seats)
            events.append((0, 0, bytes([0xC0 | part.channel, part.program])))
            events.append((0, 0, bytes([0xB0 | part.channel, 10, seat])))
        start = 0
        for name, chords, force in sections(piece):
            text = music if isinstance(music, str) else music.get(name)
            bars = text.split("|") if text else ["."]
            for number, chord in enumerate(chords):
                for begin, end, tone, strength in part.play(bars[number % len(bars)], chord, start, force):
                    events.append((when(begin), 2, bytes([0x90 | part.channel, tone, strength])))
                    events.append((when(end), 1, bytes([0x80 | part.channel, tone, 0])))
                start += 4 * BEAT
    return events, start // BEAT


def master(sound):
    """As loud as all others, without the depths that no phone plays. Goes round, so it is treated as a ring."""
    hertz, step = np.fft.rfftfreq(BLOCK, 1 / RATE), BLOCK - 2 * AROUND
    passes, heard = synth.high([LOWEST])(hertz, 0), synth.ear(hertz, 0) ** 2
    sides, power = np.empty((2, len(sound)), np.float32), []
    for start in range(0, len(sound), step):
        spectra = np.fft.rfft(sound[np.arange(start - AROUND, start + step + AROUND) % len(sound)].T) * passes
        power.append(np.sum((spectra.real ** 2 + spectra.imag ** 2) * heard) / BLOCK ** 2)
        sides[:, start:start + step] = np.fft.irfft(spectra)[:, AROUND:-AROUND][:, :len(sound) - start]
    sides *= 10 ** ((LOUDNESS - 10 * np.log10(np.mean(power))) / 20)
    sides *= synth.softening(np.pad(np.abs(sides).max(axis=0), AROUND, mode="wrap"), PEAK)[AROUND:-AROUND]
    return np.stack(sides, axis=1)


def record(recipe, to):
    """What rings on after the end is heard at the beginning."""
    piece = yaml.safe_load(recipe)
    events, beats = perform(piece)
    beat_length = round(60e6 / piece["tempo"] / GRID) * GRID
    length = beats * beat_length * RATE // 1000000
    events = [(tick / BEAT * beat_length / 1e6, order, message) for tick, order, message in events]
    sound = orchestra.play(events, length + RINGS_ON * RATE, gain=.4, room=(.5, .4))
    once = sound[:length]
    for echo in np.split(sound, range(length, len(sound), length))[1:]:
        once[:len(echo)] += echo
    orchestra.run("sox", "-R", "-t", "f32", "-r", RATE, "-c", 2, "-", "-C", QUALITY, to,
                  input=master(once).tobytes())


if __name__ == "__main__":
    if sys.argv[1:]:
        sys.exit(__doc__)
    pieces = {file.stem: (file.read_text(), file) for file in sorted(Path("content/music").glob("*.yaml"))}
    make_all([__file__, synth.__file__, orchestra.__file__], pieces, Path("build/media/music"), record)
