"""The instruments that sounds and music are played on: recorded real ones."""
import re
import struct
import subprocess
import tempfile
from pathlib import Path

from recipes import Mistake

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
BEAT = 480  # ticks
STEPS = {"C": 0, "D": 2, "E": 4, "F": 5, "G": 7, "A": 9, "B": 11}


def pitch(note):
    found = re.fullmatch(r"([A-G])([b#]?)(\d)", note)
    if not found:
        raise Mistake(f'"{note}" is no note; write C5 or Bb4')
    return STEPS[found[1]] + {"b": -1, "#": 1, "": 0}[found[2]] + 12 * (int(found[3]) + 1)


def midi(events, beat_length):
    """A score of (tick, order, bytes), as a file; the length of a beat is in microseconds."""
    def number(value):  # seven bits a byte, the last one without the eighth
        digits = [value & 127]
        while value := value >> 7:
            digits.append(value & 127 | 128)
        return bytes(reversed(digits))

    track, last = b"\0\xff\x51\x03" + beat_length.to_bytes(3, "big"), 0
    for tick, _, event in sorted(events):
        track += number(tick - last) + event
        last = tick
    for channel in range(16):  # a note that nobody ends would be recorded for ever
        track += bytes([0, 0xB0 | channel, 123, 0])
    track += b"\0\xff\x2f\0"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, BEAT) + b"MTrk" + struct.pack(">I", len(track)) + track


def play(events, beat_length, rate, to, *options):
    """Records a score, in stereo; raw samples when the file isn't called .wav."""
    with tempfile.NamedTemporaryFile(suffix=".mid") as score:
        score.write(midi(events, beat_length))
        score.flush()
        kind = [] if Path(to).suffix == ".wav" else ["-T", "raw", "-O", "float"]
        run("fluidsynth", "-ni", "-q", "-r", rate, "-C", 0, "-o", "synth.cpu-cores=1", *kind,
            "-o", "synth.dynamic-sample-loading=1", *options, "-F", to, SOUNDFONT, score.name)


def run(*command, **options):
    done = subprocess.run([str(word) for word in command], capture_output=True, **options)
    if done.returncode:
        raise Mistake(f"{command[0]}: {done.stderr.decode().strip()}")
    return done
