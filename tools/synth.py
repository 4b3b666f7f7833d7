"""Sound as rows of numbers: waves, things that are struck, noise, filters, rooms. Used by sounds.py."""
import numpy as np

RATE = 48000
FRAME, HOP, TOGETHER = 1024, 256, 64  # samples that a filter works on at once; its settings may slide

# Overtones as parts of the pitch, how strong each is, and how long it rings as a part of the whole.
STRUCK = {
    "string": ([1, 2, 3, 4, 5, 6, 7, 8, 10, 12], [1, .7, .5, .4, .3, .25, .2, .15, .1, .08],
               [1, .8, .65, .5, .4, .35, .3, .25, .2, .15]),
    "wood": ([1, 2.6, 4.2, 6.1], [1, .45, .25, .15], [1, .45, .25, .15]),
    "metal": ([1, 1.51, 2.76, 3.9, 5.4, 6.7, 8.9], [1, .5, .8, .5, .6, .4, .4], [1, .7, .8, .5, .45, .35, .25]),
    "bell": ([.5, 1, 1.19, 1.5, 2, 2.51, 3.01, 4.2], [.4, 1, .5, .3, .7, .3, .35, .2],
             [1, .9, .6, .5, .6, .4, .35, .25]),
    "glass": ([1, 2.32, 4.25, 6.63], [1, .5, .35, .2], [1, .6, .4, .25]),
    "drum": ([1, 1.59, 2.14, 2.65, 3.16], [1, .6, .4, .3, .2], [1, .55, .4, .3, .25]),
    "stone": ([1, 1.34, 1.83, 2.41, 3.2, 4.6], [1, .9, .8, .7, .6, .4], [1, .8, .6, .5, .35, .25]),
}
VOWELS = {"ah": (730, 1090, 2440), "oh": (500, 850, 2400), "ee": (300, 2250, 3000)}


def slide(pitches, count):
    """From the first to the last of them, by equal steps for the ear."""
    return np.geomspace(pitches[0], pitches[-1], max(count, 1))


def turns(hertz):
    return np.cumsum(hertz) / RATE


def wave(kind, pitches, count):
    """Built from its overtones, so that none comes back as a false tone."""
    hertz = slide(pitches, count)
    phase = 2 * np.pi * turns(hertz)
    overtones = [1] if kind == "sine" else range(1, min(60, int(18000 / hertz.min())) + 1, 1 if kind == "saw" else 2)
    sound = np.zeros(count)
    for n in overtones:
        strength = {"sine": 1, "saw": .6 / n, "square": .9 / n, "triangle": (-1) ** (n // 2) / n ** 2}[kind]
        sound += strength * np.sin(n * phase) * (n * hertz < 18000)
    return sound


def struck(kind, pitches, count):
    time = np.arange(count) / count
    phase = 2 * np.pi * turns(slide(pitches, count))
    return sum(strength * np.sin(ratio * phase) * np.exp(-6 * time / ring)
               for ratio, strength, ring in zip(*STRUCK[kind]) if ratio * max(pitches) < 18000)


def noise(kind, pitches, count, chance):
    """White, or softer towards the heights; with a pitch only what lies around it."""
    sound = chance.standard_normal(count) * .4
    if kind != "noise":
        sound = shape(sound, lambda hertz, _: (200 / np.maximum(hertz, 30)) ** (.5 if kind == "pink" else 1)) * 3
    if pitches:
        sound = shape(sound, around(pitches)) * 2.5
    return sound


# ---- filters: how much of a frequency passes, at a moment between 0 and 1

def at(pitches, moment):
    return pitches[0] * (pitches[-1] / pitches[0]) ** moment


def low(pitches):
    return lambda hertz, moment: (1 + (hertz / at(pitches, moment)) ** 4) ** -.5


def high(pitches):
    return lambda hertz, moment: (1 + (at(pitches, moment) / np.maximum(hertz, 1)) ** 4) ** -.5


def around(pitches):
    return lambda hertz, moment: np.exp(-(np.log2(np.maximum(hertz, 1) / at(pitches, moment)) / .4) ** 2)


def vowel(name):
    return lambda hertz, _: .04 + sum(np.exp(-((hertz - middle) / (60 + middle / 12)) ** 2) / (1 + number)
                                      for number, middle in enumerate(VOWELS[name]))


def shape(sound, passes):
    window = np.hanning(FRAME + 1)[:-1] ** .5
    padded = np.pad(sound, (FRAME, FRAME + HOP))
    frames = np.lib.stride_tricks.sliding_window_view(padded, FRAME)[::HOP]
    hertz, result = np.fft.rfftfreq(FRAME, 1 / RATE)[None, :], np.zeros(len(padded))
    steady = passes(hertz, 0) if np.array_equal(passes(hertz, 0), passes(hertz, 1)) else None
    for first in range(0, len(frames), TOGETHER):
        starts = np.arange(first, min(first + TOGETHER, len(frames))) * HOP
        moments = np.clip((starts - FRAME / 2) / max(len(sound), 1), 0, 1)[:, None]
        spectra = np.fft.rfft(frames[first:first + TOGETHER] * window)
        spectra *= passes(hertz, moments) if steady is None else steady
        for start, frame in zip(starts, np.fft.irfft(spectra, FRAME) * window):
            result[start:start + FRAME] += frame
    return result[FRAME:FRAME + len(sound)] * HOP * 2 / FRAME


# ---- what happens to a whole sound

def longer(sound, seconds):
    return np.pad(sound, (0, int(seconds * RATE)))


def echo(sound, delay, share):
    result = longer(sound, 4 * delay)
    for turn in range(1, 5):
        start = int(turn * delay * RATE)
        result[start:start + len(sound)] += sound * share ** turn
    return result


def room(sound, share, chance):
    """The larger the share, the larger the room."""
    length = .4 + 1.6 * share
    time = np.arange(int(length * RATE)) / RATE
    answer = chance.standard_normal(len(time)) * np.exp(-6.9 * time / length) * np.minimum(time / .012, 1)
    answer = shape(answer, lambda hertz, moment: low([5000, 1500])(hertz, moment) * high([350])(hertz, moment))
    answer *= 1.1 * share / np.sqrt(np.sum(answer ** 2))
    size = len(sound) + len(answer)
    handy = 1 << size.bit_length()  # other sizes take many times as long
    answered = np.fft.irfft(np.fft.rfft(sound, handy) * np.fft.rfft(answer, handy), handy)
    return longer(sound, length)[:size - 1] + answered[:size - 1]


def drive(sound, decibels):
    return np.tanh(sound / np.abs(sound).max() * 10 ** (decibels / 20))


def ear(hertz, _):
    """A filter: what reaches an ear that misses what a phone can't play."""
    return high([400])(hertz, 0) * (1 + .6 * np.exp(-np.log2(np.maximum(hertz, 1) / 3500) ** 2))


def loudness(sound):
    """Of its loudest tenth of a second, in dB."""
    sums, window = np.cumsum(shape(longer(sound, .1), ear) ** 2), RATE // 10
    return 10 * np.log10((sums[window:] - sums[:-window]).max() / window + 1e-12)


def softening(strength, peak):
    """How far to turn down each moment, so that none is stronger than that."""
    block, reach = RATE // 1000, 5
    blocks = np.pad(strength, (0, -len(strength) % block)).reshape(-1, block).max(axis=1)
    need = np.pad(np.minimum(1, peak / np.maximum(blocks, 1e-9)), 2 * reach, constant_values=1)
    lowest = np.lib.stride_tricks.sliding_window_view(need, 2 * reach + 1).min(axis=1)
    smooth = np.convolve(lowest, np.hanning(2 * reach + 1) / reach, mode="valid")
    return np.interp(np.arange(len(strength)), (np.arange(len(smooth)) + .5) * block, smooth)
