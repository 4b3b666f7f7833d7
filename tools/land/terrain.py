"""The lie of the land that a plan means: outlines, heights, and where one can walk."""
import numpy as np

from .fields import STEP, Grid, blur, noise, outline, shifts, smoothstep
from .plan import CELL, FLOWERS, HILL, PAVING, SAND, TERRACES, THICKET, WATER, WAY

SEA = -1.2  # height of the water
SEA_AROUND = 7  # metres; beyond it all is deep
TERRACE = 1.15  # height of each
HILL_HEIGHT = 2.1
BEACH_SLOPE = 0.52
CLIFF_FOOT = 0.5  # how far a cliff stands out below its edge


def reaching_out(ground):
    """With the nearest land in place of all water, so that what lies at a coast runs up to its very edge."""
    land = np.argwhere(ground != WATER)
    reached = ground.copy()
    for cell in np.argwhere(ground == WATER):
        reached[tuple(cell)] = ground[tuple(land[(((land - cell) * CELL) ** 2).sum(1).argmin()])]
    return reached


class Terrain:
    def __init__(self, plan):
        self.plan = plan
        if (plan.ground == WATER).all():
            plan.fail("there is no land")
        self.grid = Grid(plan.corner - SEA_AROUND, -plan.corner + SEA_AROUND)
        self.wet = np.pad(plan.ground, 3, constant_values=WATER)
        self.dry = reaching_out(self.wet)
        self.land = outline(self.share(self.wet != WATER) > 0.46)
        self.way, self.paving, self.sand, self.thicket = (self.outline_of(sign) for sign in (WAY, PAVING, SAND, THICKET))
        self.flowers = self.share(self.dry == FLOWERS)
        rises = self.outline_of(TERRACES + HILL + THICKET)
        self.walkable = np.maximum(self.land, -rises)
        self.room = self.room_to_the_north()
        self.levels = [self.land]
        for level in range(1, len(TERRACES) + 1):
            self.levels.append(self.terrace(level))
        self.hills = self.raise_hills()
        self.beach = self.lay_beach()
        self.shore = outline((self.land < CLIFF_FOOT) | (self.beach > SEA), SEA_AROUND)

    def noise(self, size, number):
        return noise(self.grid.x, self.grid.z, size, self.plan.seed + number)

    def share(self, cells):
        """How much of the surroundings of each place these cells are, with lines that stray a little."""
        places = self.grid.x + 0.42 * self.noise(2.6, 1), self.grid.z + 0.6 * self.noise(2.6, 2)
        indices = [
            np.clip(np.floor((place - self.plan.corner[axis]) / CELL[axis]).astype(int) + 3, 0, cells.shape[axis] - 1)
            for axis, place in enumerate(places)
        ]
        return blur(cells[tuple(indices)], 0.55, 0.85)

    def outline_of(self, signs):
        return outline(self.share(np.isin(self.dry, list(signs))) > 0.47)

    def room_to_the_north(self):
        """Metres to where one walks. The camera looks down at 45 degrees: what is higher than that hides somebody."""
        room = np.full(self.land.shape, 6.0)
        for steps, moved in shifts(self.walkable < -0.3, 1, int(6 / STEP)):
            if steps >= 0:
                room = np.where(moved, np.minimum(room, steps * STEP), room)
        return room

    def terrace(self, level):
        wanted = self.outline_of(TERRACES[level - 1 :]) + 0.3
        return outline((wanted < 0) & (self.levels[-1] < -CLIFF_FOOT) & (self.room > level * TERRACE - 0.3))

    def raise_hills(self):
        mound = np.sin(np.clip(-self.outline_of(HILL) / 3.4, 0, 1) * np.pi / 2) * HILL_HEIGHT * (1 + 0.25 * self.noise(3, 3))
        return blur(np.minimum(mound, self.room * 0.8), 0.4) * smoothstep(0, 0.7, self.walkable)

    def lay_beach(self):
        sandy = smoothstep(0.05, 0.75, blur(self.sand < 0, 1.1))
        return -0.03 - np.maximum(self.land, 0) * BEACH_SLOPE * (1 + 0.15 * self.noise(3, 4)) - (1 - sandy) * 1.6

    def top(self, level):
        return self.hills if level == 0 else np.full(self.land.shape, level * TERRACE)

    def height_at(self, x, z):
        """Of ground or water."""
        x, z = np.asarray(x), np.asarray(z)
        height = np.maximum(self.grid.at(self.beach, x, z), SEA)
        for level, edge in enumerate(self.levels):
            top = self.grid.at(self.hills, x, z) if level == 0 else level * TERRACE
            height = np.where(self.grid.at(edge, x, z) < 0, np.maximum(top, height), height)
        return height

    def floors(self):
        """Rectangles (low corner, size) that fill all where one walks, the largest first."""
        free = self.walkable[1::2, 1::2] < 0.05
        found = []
        while free.any():
            x, z, width, length = largest_rectangle(free)
            free[x : x + width, z : z + length] = False
            if width * length > 1:
                found.append((self.grid.low + np.array([x, z]) * 2 * STEP, np.array([width, length]) * 2 * STEP))
        return found


def largest_rectangle(free):
    counted = np.cumsum(free, 1)
    lengths = counted - np.maximum.accumulate(np.where(free, 0, counted), 1)  # of the run that ends in each cell
    best, width = (0, 0, 0, 0), 1
    while lengths.any():
        x, z = np.unravel_index(lengths.argmax(), lengths.shape)
        if width * lengths[x, z] > best[2] * best[3]:
            best = x, z - lengths[x, z] + 1, width, lengths[x, z]
        lengths, width = np.minimum(lengths[:-1], lengths[1:]), width + 1
    return best
