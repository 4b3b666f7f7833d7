"""Where trees, rocks and small things stand. Which figure each is, the theme says when the stage starts."""
import numpy as np

from .fields import blur
from .plan import PLANTS
from .terrain import SEA


def dress(terrain, taken):
    """(kind, place, turn, scale, pick) of each; nothing is strewn near the places that are `taken`."""
    grid, chance, props = terrain.grid, np.random.default_rng(terrain.plan.seed), []
    standing = [(*place, room) for place, room in taken]

    def put(kind, x, z, scale, room):
        height = float(terrain.height_at(x, z)) - (0.1 if kind == "rock" else 0)
        props.append((kind, (x, height, z), chance.uniform(0, 360), scale, int(chance.integers(1 << 16))))
        standing.append((x, z, room))

    def strew(kind, where, each, room, scales=(0.8, 1.2)):
        """About one on `each` square metres."""
        spots = np.argwhere(where)
        for spot in chance.permutation(spots)[: round(len(spots) / 16 / each)]:
            x, z = grid.x[tuple(spot)], grid.z[tuple(spot)]
            others = np.array(standing).reshape(-1, 3)
            if (np.hypot(others[:, 0] - x, others[:, 1] - z) > others[:, 2] + room).all():
                put(kind, x, z, chance.uniform(*scales), room)

    for sign, kind in PLANTS.items():
        for x, z in terrain.plan.places(sign):
            put(kind, x, z, chance.uniform(1, 1.2), 0.6)

    land, shore, walkable = terrain.land, terrain.shore, terrain.walkable
    firm = land < -0.35
    for edge in terrain.levels[1:]:
        firm &= (edge < -0.35) | (edge > 0.6)
    green = firm & (np.minimum.reduce([terrain.way, terrain.paving, terrain.sand]) > 0.3)
    wild = green & (walkable > 0.3)
    sandy = ((terrain.sand < -0.3) & firm) | ((land > 0.3) & (terrain.beach > SEA + 0.25))
    open_water = blur(shore > 0, 1.5) > 0.6
    strew("tree", wild & (terrain.thicket < 0) & (terrain.room > 1), 1, 0.8, (0.85, 1.3))
    strew("tree", wild & (terrain.room > 2.5) & (terrain.noise(4, 30) > -0.1), 4.5, 0.9, (0.7, 1.15))
    strew("rock", wild, 16, 0.6, (0.6, 1.2))
    strew("bush", green & (walkable > -0.1) & (terrain.thicket < 0.3), 1.2, 0.35)
    strew("bush", green & (walkable > -0.5), 6, 0.4, (0.7, 1.1))
    strew("rock", (shore > 0) & (shore < 2.2) & open_water, 22, 0.7, (0.6, 1.4))
    strew("reed", (shore > 0) & (shore < 0.4) & (terrain.noise(3, 31) > 0.1), 2.5, 0.3)
    strew("afloat", (shore > 0.5) & (shore < 3.5), 16, 0.6, (0.7, 1.3))
    strew("flower", green & (terrain.flowers > 0.5), 2, 0.3)
    strew("flower", green, 26, 0.3)
    strew("tuft", green, 7, 0.2, (0.7, 1.1))
    strew("pebble", firm & (terrain.paving > 0) & (np.abs(terrain.way) < 0.4), 9, 0.3, (0.6, 1))
    strew("pebble", green, 45, 0.3)
    strew("shell", sandy, 9, 0.4)
    return props
