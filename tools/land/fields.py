"""Numbers over the ground, as arrays [x, z]. An outline is a field of distances to it, below 0 inside."""
import numpy as np

STEP = 0.25  # metres


def smoothstep(low, high, value):
    share = np.clip((value - low) / (high - low), 0, 1)
    return share * share * (3 - 2 * share)


def noise(x, z, size, seed):
    """From -1 to 1, in blots of about that size."""
    u, v = (x * 0.8 + z * 0.6) / size, (z * 0.8 - x * 0.6) / size
    i, j = np.floor(u), np.floor(v)
    a, b = smoothstep(0, 1, u - i), smoothstep(0, 1, v - j)

    def at(i, j):
        return np.sin(i * 127.1 + j * 311.7 + seed % 1000 * 7.3) * 43758.5453 % 1 * 2 - 1

    return (at(i, j) * (1 - a) + at(i + 1, j) * a) * (1 - b) + (at(i, j + 1) * (1 - a) + at(i + 1, j + 1) * a) * b


def shifts(field, axis, reach):
    """The field moved by each number of steps up to `reach`, to both sides."""
    padded = np.pad(field, [(reach, reach) if each == axis else (0, 0) for each in (0, 1)], "edge")
    for steps in range(-reach, reach + 1):
        part = slice(reach + steps, reach + steps + field.shape[axis])
        yield steps, padded[:, part] if axis else padded[part]


def blur(field, across, along=None):
    field = field.astype(np.float32)
    for axis, metres in enumerate((across, along or across)):
        reach = int(metres / STEP * 2.5) + 1
        weights = np.exp(-0.5 * (np.arange(-reach, reach + 1) * STEP / metres) ** 2)
        weights /= weights.sum()
        field = sum(moved * weights[steps + reach] for steps, moved in shifts(field, axis, reach))
    return field


def distance_to(mask, reach):
    squares = np.where(mask, 0, reach**2).astype(np.float32)
    for axis in (0, 1):
        nearest = squares.copy()
        for steps, moved in shifts(squares, axis, int(reach / STEP)):
            np.minimum(nearest, moved + (steps * STEP) ** 2, out=nearest)
        squares = nearest
    return np.sqrt(squares)


def outline(mask, reach=4):
    if not mask.any():
        return np.full(mask.shape, float(reach))
    return blur(np.where(mask, STEP / 2 - distance_to(~mask, 4), distance_to(mask, reach) - STEP / 2), 0.25)


class Grid:
    """The places that the entries of fields stand for."""

    def __init__(self, low, high):
        self.low = np.array(low, float)
        self.x, self.z = np.meshgrid(*(np.arange(a, b + STEP / 2, STEP) for a, b in zip(low, high)), indexing="ij")

    def at(self, field, x, z):
        u = np.clip((x - self.low[0]) / STEP, 0, field.shape[0] - 1.001)
        v = np.clip((z - self.low[1]) / STEP, 0, field.shape[1] - 1.001)
        i, j = u.astype(int), v.astype(int)
        a, b = u - i, v - j
        south, north = (field[i, k] * (1 - a) + field[i + 1, k] * a for k in (j, j + 1))
        return south * (1 - b) + north * b

    def slope(self, field, x, z):
        return [(self.at(field, x + a, z + b) - self.at(field, x - a, z - b)) / (2 * STEP) for a, b in np.eye(2) * STEP]
