"""The instruments that sounds and music are played on: recorded real ones."""
import os
import re
import subprocess
from ctypes import CDLL, c_double, c_void_p

import numpy as np

from recipes import Mistake
from synth import RATE

os.environ["OMP_NUM_THREADS"] = "1"  # all cores are busy with recipes already
FLUID = CDLL("libfluidsynth.so.3")
FLUID.new_fluid_settings.restype = FLUID.new_fluid_synth.restype = c_void_p

SOUNDFONT = "/usr/share/sounds/sf3/FluidR3Mono_GM.sf3"
# number in the General MIDI list, and the octave in which it plays chords
PLAYERS = {
    "piano": (0, 4), "celesta": (8, 5), "glockenspiel": (9, 5), "music box": (10, 5), "vibraphone": (11, 4),
    "marimba": (12, 4), "xylophone": (13, 5), "tubular bells": (14, 4), "dulcimer": (15, 4), "organ": (16, 4),
    "accordion": (21, 4), "guitar": (24, 4), "steel guitar": (25, 4), "muted guitar": (28, 4), "bass": (33, 3),
    "double bass": (32, 3), "violin": (40, 5), "cello": (42, 3), "trembling strings": (44, 4),
    "plucked strings": (45, 4), "harp": (46, 4), "timpani": (47, 3), "strings": (48, 4), "slow strings": (49, 4),
    "choir": (52, 4), "voices": (53, 4), "orchestra hit": (55, 4), "trumpet": (56, 4), "trombone": (57, 3),
    "tuba": (58, 3), "horn": (60, 4), "brass": (61, 4), "oboe": (68, 4), "bassoon": (70, 3), "clarinet": (71, 4),
    "piccolo": (72, 6), "flute": (73, 5), "recorder": (74, 5), "pan flute": (75, 5), "whistle": (78, 5),
    "ocarina": (79, 5), "sitar": (104, 4), "kalimba": (108, 4), "bagpipe": (109, 4), "fiddle": (110, 5),
    "tinkle bell": (112, 5), "steel drum": (114, 4), "taiko": (116, 3), "melodic tom": (117, 3),
    "reverse cymbal": (119, 4)}
DRUMS = {"kick": 36, "stick": 37, "snare": 38, "clap": 39, "low tom": 41, "hi-hat": 42, "open hi-hat": 46, "tom": 47,
         "crash": 49, "high tom": 50, "ride": 51, "tambourine": 54, "splash": 55, "cowbell": 56, "high bongo": 60,
         "low bongo": 61, "muted conga": 62, "conga": 63, "low conga": 64, "timbale": 65, "shaker": 70, "guiro": 73,
         "clave": 75, "woodblock": 76, "triangle": 81, "sleigh bells": 83}
DRUM_CHANNEL = 9
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(note):
    found = re.fullmatch(r"([A-G])([b#]?)(\d)", note)
    if not found:
        raise Mistake(f'"{note}" is no note; write C5 or Bb4')
    return STEPS[found[1]] + {"b": -1, "#": 1, "": 0}[found[2]] + 12 * (int(found[3]) + 1)


def play(events, length, gain, room=None):
    """Records so many samples of a score of (seconds, order, MIDI message), in stereo. A room has a level and a size."""
    settings = c_void_p(FLUID.new_fluid_settings())
    for name, on in {"dynamic-sample-loading": True, "lock-memory": False, "chorus.active": False,
                     "reverb.active": bool(room)}.items():
        FLUID.fluid_settings_setint(settings, f"synth.{name}".encode(), on)
    for name, value in zip(["sample-rate", "gain", "reverb.level", "reverb.room-size"], [RATE, gain, *(room or [])]):
        FLUID.fluid_settings_setnum(settings, f"synth.{name}".encode(), c_double(value))
    player = c_void_p(FLUID.new_fluid_synth(settings))
    if FLUID.fluid_synth_sfload(player, SOUNDFONT.encode(), False) < 0:  # False: unpacks no instrument unasked
        raise Mistake(f"{SOUNDFONT} can't be read")
    if any(message[0] & 15 == DRUM_CHANNEL for *_, message in events):
        FLUID.fluid_synth_program_change(player, DRUM_CHANNEL, 0)
    calls = {0x80: FLUID.fluid_synth_noteoff, 0x90: FLUID.fluid_synth_noteon, 0xB0: FLUID.fluid_synth_cc,
             0xC0: FLUID.fluid_synth_program_change}
    sound, done = np.zeros((length, 2), np.float32), 0
    for seconds, _, message in [*sorted(events), (length / RATE, 0, None)]:
        until, place = min(round(seconds * RATE), length), c_void_p(sound.ctypes.data)
        FLUID.fluid_synth_write_float(player, until - done, place, 2 * done, 2, place, 2 * done + 1, 2)
        done = until
        if message:
            calls[message[0] & 0xF0](player, message[0] & 15, *message[1:])
    FLUID.delete_fluid_synth(player)
    FLUID.delete_fluid_settings(settings)
    return sound


def run(*command, **options):
    done = subprocess.run([str(word) for word in command], capture_output=True, **options)
    if done.returncode:
        raise Mistake(f"{command[0]}: {done.stderr.decode().strip()}")
    return done
