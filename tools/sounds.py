#!/usr/bin/python3
"""Plays the recipes in content/sounds/*.yaml and records each as build/media/sounds/NAME.ogg.

A recipe is one line: layers, and then what happens to all of them.

    coin: triangle B5 70ms, then E6 350ms | echo 90ms 30%

    layer    WAVE PITCH LENGTH, in any order; what is missing is as in the layer before
             sine triangle square saw pluck, or noise pink brown
             900 is in hertz, B5 a note, 900>1400 slides; noise with a pitch is wind at that height
             350ms or 1.2s
             then: after the layer before; at 80ms: so long after the beginning; else together with the first
             50%: softer; in 40ms: swells; hold: keeps its strength; low 800, high 400: only what is below or above
    after |  echo 90ms 30%, room 40%, drive 10, wobble 8, 60%: softer than other sounds

All sounds are as loud as each other and keep above what the small speaker of a phone can play.
A name may end in .mp3. Only what has changed is made anew."""
import re
import subprocess
import sys
import tempfile
from pathlib import Path

from recipes import Mistake, make_all, read_recipes

RATE = 44100
LOUDNESS = -15  # dB, of the loudest 50 ms
PEAK = -2       # dB; what would rise above is pressed down
WAVES = {w: w for w in "sine triangle square pluck".split()} | {
    "saw": "sawtooth", "noise": "whitenoise", "pink": "pinknoise", "brown": "brownnoise"}
PITCH = re.compile(r"(\d+|[A-G]b?#?\d)(?:>(\d+|[A-G]b?#?\d))?")
TIME = re.compile(r"([\d.]+)(ms|s)")
SHARE = re.compile(r"(\d+)%")


def hertz(pitch):
    if pitch.isdigit():
        return int(pitch)
    step = "C D EF G A B".index(pitch[0]) + pitch.count("#") - pitch.count("b")
    return round(440 * 2 ** ((step - 9) / 12 + int(pitch[-1]) - 4), 2)


def seconds(word):
    found = TIME.fullmatch(word)
    if not found:
        raise Mistake(f'"{word}" is no time; write 80ms or 0.5s')
    return float(found[1]) / (1000 if found[2] == "ms" else 1)


def share(word):
    found = SHARE.fullmatch(word)
    if not found:
        raise Mistake(f'"{word}" is no share; write 40%')
    return int(found[1]) / 100


class Layer:
    """One voice of a sound, as arguments for sox."""

    def __init__(self, text, before):
        self.wave, self.pitch, self.length = (before.wave, before.pitch, before.length) if before else (None,) * 3
        self.start, self.volume, self.swell, self.hold, self.filters = 0, 1, 0.003, False, []
        words = iter(text.split())
        for word in words:
            if word in WAVES:
                self.wave, self.pitch = WAVES[word], None
            elif PITCH.fullmatch(word):
                self.pitch = [hertz(p) for p in PITCH.fullmatch(word).groups() if p]
            elif TIME.fullmatch(word):
                self.length = seconds(word)
            elif SHARE.fullmatch(word):
                self.volume = share(word)
            elif word == "then" and before:
                self.start = before.start + before.length
            elif word == "at":
                self.start = seconds(next(words, ""))
            elif word == "in":
                self.swell = seconds(next(words, ""))
            elif word == "hold":
                self.hold = True
            elif word in ("low", "high"):
                self.filters += [word + "pass", next(words, "")]
            else:
                raise Mistake(f'"{word}" means nothing in a layer')
        if not self.wave or not self.length:
            raise Mistake('the first layer needs a wave and a length, like "sine 900 60ms"')

    def tone(self):
        if "noise" not in self.wave:
            if not self.pitch:
                raise Mistake("a tone needs a pitch, like 900 or A4")
            falls = self.pitch[0] > self.pitch[-1]  # sox has no smooth fall but for sines
            return [self.wave, (":" if falls and self.wave != "sine" else "/").join(map(str, self.pitch))]
        if not self.pitch:
            return [self.wave]
        width = str(max(120, min(self.pitch) / 2))
        return [self.wave, "lowpass", width, "lowpass", width, "synth", "-n", str(self.length), "sine", "amod",
                "/".join(map(str, self.pitch)), "gain", "9"]

    def sox(self):
        fading = self.length * 0.2 if self.hold else self.length - self.swell
        fade = ["fade", "t", str(self.swell), str(self.length), str(fading)]
        if not self.hold:  # dies away like something that was struck
            fade += ["fade", "t", "0", str(self.length), str(fading)] * 2
        return ["-R", "-r", str(RATE), "-c", "1", "-n", "-p", "synth", "-n", str(self.length), *self.tone(),
                *self.filters, *fade, "vol", str(self.volume), "pad", str(self.start), "0.02"]


def treatment(text):
    """What happens to all layers: sox effects, and how loud it shall be."""
    effects, volume, words = [], 1, iter(text.replace("|", " ").split())
    for word in words:
        if SHARE.fullmatch(word):
            volume = share(word)
        elif word == "echo":
            delay, decay = seconds(next(words, "")) * 1000, share(next(words, ""))
            effects += ["pad", "0", str(delay * 3 / 1000), "echos", "0.8", "0.7", str(delay), str(decay),
                        str(delay * 2), str(decay ** 2)]
        elif word == "room":
            effects += ["pad", "0", "0.5", "reverb", str(share(next(words, "")) * 100), "60", "50", "100", "0", "0"]
        elif word == "drive":
            effects += ["overdrive", next(words, ""), "10"]
        elif word == "wobble":
            effects += ["tremolo", next(words, ""), "80"]
        else:
            raise Mistake(f'"{word}" is nothing that can happen to a sound')
    return effects, volume


def run(*command):
    done = subprocess.run(["sox", *map(str, command)], capture_output=True, text=True)
    if done.returncode:
        raise Mistake("sox: " + done.stderr.strip().splitlines()[-1])
    return done.stderr


def record(recipe, to):
    first, _, rest = recipe.partition("|")
    effects, volume = treatment(rest)
    layers = []
    for text in first.split(","):
        layers.append(Layer(text, layers[-1] if layers else None))
    with tempfile.TemporaryDirectory() as folder:
        parts = []
        for number, layer in enumerate(layers):
            parts += ["-v", 0.9 / len(layers), f"{folder}/{number}.sox"]
            run(*[parts[-1] if word == "-p" else word for word in layer.sox()])
        raw = f"{folder}/raw.sox"
        mix = ["-m"] if len(layers) > 1 else []
        quiet_end = ["reverse", "silence", 1, "0.005", "0.15%", "fade", "t", "0.01", "reverse"]
        run("-R", *mix, *parts, raw, *effects, "highpass", 200, "highpass", 160, "gain", "-n", -3, *quiet_end)
        loudest = float(re.search(r"RMS Pk dB +(-?[\d.]+)", run(raw, "-n", "stats"))[1])
        run("-R", raw, "-C", "128.2" if to.suffix == ".mp3" else "4", to, "gain", "-l", LOUDNESS - loudest - PEAK,
            "vol", f"{PEAK}dB", "vol", volume)


if __name__ == "__main__":
    if sys.argv[1:]:
        sys.exit(__doc__)
    make_all(__file__, read_recipes("sounds"), Path("build/media/sounds"), record)
