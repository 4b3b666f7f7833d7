#!/usr/bin/python3
"""Plays the pieces in content/music/*.yaml and records each as build/media/music/NAME.ogg, which loops without a seam.

    tempo: 112                       # beats a minute; a bar has four
    order: [A, A, B]                 # its sections, one after the other
    chords:                          # one for each bar
      A: C F G C
      B: Am F C Dm7
    parts:
      - marimba 100:                 # who plays, and how loud
          A: E5 - G5 - | F5 A5 - . | ...
      - bass 90: 1 . . 1 . . 5 .     # the same in all sections

A bar is divided evenly among what stands in it: a note, notes at once (C4+E4), steps of the bar's chord (1, 3, 5, 7, 8),
x for the whole chord or a beat of a drum, X for a strong one, - to hold on, and . for silence. Bars are parted by |, and
begin anew when there are fewer than the section has."""
import re
import struct
import subprocess
import sys
import tempfile
from itertools import cycle
from pathlib import Path

import yaml

from recipes import Mistake, make_all

RATE = 48000
GRID = 4000       # microseconds of which a beat is a multiple: then it is a whole number of the player's steps
LATE = 0.0007     # seconds by which all notes come, so that none falls between two steps
LOUDNESS = -19    # dB, of the whole piece, unless its peaks would rise above this:
PEAK = -1.5
BEAT = 480        # ticks
SOUNDFONT = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3"
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}
CHORDS = {"": (0, 4, 7, None), "m": (0, 3, 7, None), "7": (0, 4, 7, 10), "m7": (0, 3, 7, 10), "maj7": (0, 4, 7, 11),
          "sus": (0, 5, 7, None), "dim": (0, 3, 6, None)}
# number in the General MIDI list, and the octave in which it plays chords
PLAYERS = {"piano": (0, 4), "music box": (10, 5), "vibraphone": (11, 4), "marimba": (12, 4), "xylophone": (13, 5),
           "organ": (16, 4), "accordion": (21, 4), "guitar": (24, 4), "muted guitar": (28, 4), "bass": (33, 3),
           "strings": (48, 4), "plucked strings": (45, 4), "harp": (46, 4), "timpani": (47, 3), "choir": (52, 4),
           "trumpet": (56, 4), "horn": (60, 4), "brass": (61, 4), "oboe": (68, 4), "clarinet": (71, 4), "flute": (73, 5),
           "pan flute": (75, 5), "whistle": (78, 5), "kalimba": (108, 4), "steel drum": (114, 4)}
DRUMS = {"kick": 36, "stick": 37, "snare": 38, "clap": 39, "hi-hat": 42, "open hi-hat": 46, "tom": 47, "crash": 49,
         "tambourine": 54, "cowbell": 56, "high bongo": 60, "low bongo": 61, "muted conga": 62, "conga": 63,
         "low conga": 64, "timbale": 65, "shaker": 70, "clave": 75, "woodblock": 76, "triangle": 81}
DRUM_CHANNEL = 9
SEATS = 64, 84, 44, 100, 28, 74, 54  # of the players, 64 in the middle; who plays low sits there too


def pitch(note):
    found = re.fullmatch(r"([A-G])([b#]?)(\d)", note)
    if not found:
        raise Mistake(f'"{note}" is no note; write C5 or Bb4')
    return STEPS[found[1]] + {"b": -1, "#": 1, "": 0}[found[2]] + 12 * (int(found[3]) + 1)


def chord_steps(chord, octave):
    """The pitches that 1, 3, 5, 7 and 8 stand for."""
    found = re.fullmatch(r"([A-G][b#]?)(.*)", chord)
    if not found or found[2] not in CHORDS:
        raise Mistake(f'"{chord}" is no chord; write C, Am or G7')
    root = pitch(found[1] + str(octave))
    steps = dict(zip("1357", (step if step is None else root + step for step in CHORDS[found[2]])))
    return steps | {"8": root + 12}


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
        return [steps[note] if steps.get(note) else pitch(note) for note in word.split("+")]

    def play(self, bar, chord, start):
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
                strength = min(127, round(self.strength * (1 if word == "X" or self.drum is None else 0.75)))
                sounding = [[at, at + round(length), tone, strength] for tone in self.pitches(word, chord)]
            notes += sounding
        return notes


def perform(piece):
    """All events of the piece as (tick, order, bytes), and its length in beats."""
    events, seats = [], cycle(SEATS)
    channels = iter(channel for channel in range(16) if channel != DRUM_CHANNEL)
    sections = [(name, piece["chords"][name].split()) for name in piece["order"]]
    for entry in piece["parts"]:
        (title, music), = entry.items()
        part = Part(title, channels)
        if part.drum is None:
            seat = 64 if part.octave == 3 else next(seats)
            events.append((0, 0, bytes([0xC0 | part.channel, part.program])))
            events.append((0, 0, bytes([0xB0 | part.channel, 10, seat])))
        start = 0
        for name, chords in sections:
            text = music if isinstance(music, str) else music.get(name)
            bars = text.split("|") if text else []
            for number, chord in enumerate(chords):
                for begin, end, tone, strength in part.play(bars[number % len(bars)], chord, start) if bars else []:
                    events.append((begin, 2, bytes([0x90 | part.channel, tone, strength])))
                    events.append((end, 1, bytes([0x80 | part.channel, tone, 0])))
                start += 4 * BEAT
    return events, start // BEAT


def midi(events, beats, beat_length, rounds):
    def number(value):  # seven bits a byte, the last one without the eighth
        digits = [value & 127]
        while value := value >> 7:
            digits.append(value & 127 | 128)
        return bytes(reversed(digits))

    late = round(LATE * 1e6 / beat_length * BEAT)
    track, last = b"\0\xff\x51\x03" + beat_length.to_bytes(3, "big"), 0
    for tick, _, event in sorted((tick + turn * beats * BEAT + late, order, event)
                                 for turn in range(rounds) for tick, order, event in events):
        track += number(tick - last) + event
        last = tick
    track += b"\0\xff\x2f\0"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, BEAT) + b"MTrk" + struct.pack(">I", len(track)) + track


def run(*command):
    done = subprocess.run([str(word) for word in command], capture_output=True, text=True)
    if done.returncode:
        raise Mistake(f"{command[0]}: {done.stderr.strip()}")
    return done.stderr


def record(recipe, to):
    """Plays the piece twice and keeps the second time, which begins with the echo of the end."""
    piece = yaml.safe_load(recipe)
    events, beats = perform(piece)
    beat_length = round(60e6 / piece["tempo"] / GRID) * GRID
    length = beats * beat_length * RATE // 1000000
    with tempfile.TemporaryDirectory() as folder:
        score, played, loop = (Path(folder, name) for name in ("score.mid", "played.wav", "loop.wav"))
        score.write_bytes(midi(events, beats, beat_length, 3))
        run("fluidsynth", "-ni", "-q", "-r", RATE, "-g", 0.4, "-C", 0, "-R", 1, "-o", "synth.reverb.level=0.5",
            "-o", "synth.reverb.room-size=0.4", "-o", "synth.cpu-cores=1", "-F", played, SOUNDFONT, score)
        run("sox", "-R", played, loop, "highpass", 110, "trim", f"{length}s", f"{length}s")
        peak, loudness = map(float, re.findall(r"^(?:Pk|RMS) lev dB +(-?[\d.]+)", run("sox", loop, "-n", "stats"), re.M))
        run("sox", "-R", loop, "-C", 4, to, "vol", f"{min(LOUDNESS - loudness, PEAK - peak)}dB")


if __name__ == "__main__":
    if sys.argv[1:]:
        sys.exit(__doc__)
    pieces = {file.stem: (file.read_text(), file) for file in sorted(Path("content/music").glob("*.yaml"))}
    make_all(__file__, pieces, Path("build/media/music"), record)
