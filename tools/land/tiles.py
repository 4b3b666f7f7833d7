"""The pieces of ground of the player's island, 2 m wide, with the cliffs of the stages on their open sides."""
import numpy as np

from .fields import Grid, noise, smoothstep
from .meshes import cliff, cut_out, surface
from .terrain import SEA

FRONT, RIGHT, BEHIND, LEFT = (0, 1), (1, 0), (0, -1), (-1, 0)
OPEN_SIDES = {
    "inner": [], "edge": [FRONT], "corner": [FRONT, RIGHT], "neck": [LEFT, RIGHT], "tip": [LEFT, FRONT, RIGHT],
    "alone": [LEFT, FRONT, RIGHT, BEHIND],
}  # fmt: skip
ROUND = 0.8
PAINT = -3, -3, 0.5, 1, 0, 0.94


def tile_mesh(sides):
    grid = Grid((-1, -1), (1, 1))
    wide = Grid((-2, -2), (2, 2))

    def edge_on(grid):
        beyond = [np.maximum(grid.x * x + grid.z * z - 0.99 + ROUND, 0) ** 2 for x, z in sides]
        return np.sqrt(sum(beyond, np.zeros(grid.x.shape))) - ROUND

    def rough(x, z, size, number):  # smooth where it meets the next piece
        to_seam = np.full(x.shape, 1.0)
        for a, b in {FRONT, RIGHT, BEHIND, LEFT} - set(sides):
            to_seam = np.minimum(to_seam, 1 - x * a - z * b)
        return noise(x, z, size, number) * smoothstep(0, 0.4, to_seam)

    level = np.zeros(grid.x.shape)
    if not sides:
        return surface(grid, np.array([[(-1, -1), (-1, 1), (1, 1)], [(-1, -1), (1, 1), (1, -1)]], float), level, PAINT)
    flat, rim = cut_out(grid, edge_on(grid))
    walls = cliff(wide, edge_on(wide), surface(grid, rim, level, PAINT), SEA, rough)
    return np.concatenate([surface(grid, flat, level, PAINT), walls])
