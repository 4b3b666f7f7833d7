"""Triangles for the shader `land`, as arrays [triangle, corner, number]."""
import numpy as np

from .fields import STEP, blur, noise, smoothstep
from .terrain import SEA, TERRACE

PLACE, NORMAL, DEPTHS, COLOR = slice(0, 3), slice(3, 6), slice(6, 8), slice(8, 12)
WAY, PAVING, TONE, OPEN, SAND, BARE = range(6, 12)
CELL = 2 * STEP
AROUND = (0, 0), (0, 1), (1, 1), (1, 0)  # the corners of a cell, as its triangles run when they look up


def cut_out(grid, edge, wanted=None):
    """Triangles (x, z) that fill an outline, and the pieces of its rim."""
    edge = edge[::2, ::2]
    corners = np.stack([edge[a : edge.shape[0] - 1 + a, b : edge.shape[1] - 1 + b] for a, b in AROUND], -1)
    inside = (corners < 0).sum(-1)
    if wanted is not None:
        inside = inside * wanted[1::2, 1::2][: inside.shape[0], : inside.shape[1]]
    whole = (np.argwhere(inside == 4)[:, None] + AROUND).astype(float)
    triangles, rim = [*whole[:, [0, 1, 2]], *whole[:, [0, 2, 3]]], []
    for x, z in np.argwhere((inside > 0) & (inside < 4)).tolist():
        depths, points = corners[x, z].tolist(), []  # each point with whether the rim begins there
        for k, (a, b) in enumerate(AROUND):
            here, there, (c, d) = depths[k], depths[(k + 1) % 4], AROUND[(k + 1) % 4]
            if here < 0:
                points.append(((x + a, z + b), False))
            if (here < 0) != (there < 0):
                share = here / (here - there)
                points.append(((x + a + (c - a) * share, z + b + (d - b) * share), here < 0))
        triangles += [(points[0][0], points[k][0], points[k + 1][0]) for k in range(1, len(points) - 1)]
        rim += [(point, points[(k + 1) % len(points)][0]) for k, (point, leaves) in enumerate(points) if leaves]
    return [np.array(found, float).reshape(-1, count, 2) * CELL + grid.low for found, count in ((triangles, 3), (rim, 2))]


def unit(vectors):
    return vectors / np.maximum(np.linalg.norm(vectors, axis=-1, keepdims=True), 1e-9)


def surface(grid, flat, height, paint):
    """Corners at these places (x, z); `paint` has a field or a number for each of the numbers from WAY on."""
    x, z = flat[..., 0], flat[..., 1]
    across, along = grid.slope(height, x, z)
    normal = unit(np.stack([-across * 1.4, np.ones_like(x), -along * 1.4], -1))
    painted = [grid.at(field, x, z) if np.ndim(field) else np.full(x.shape, field) for field in paint]
    return np.concatenate([np.stack([x, grid.at(height, x, z), z], -1), normal, np.stack(painted, -1)], -1)


def band(upper, lower):
    return np.concatenate([np.stack([upper[:, 1], upper[:, 0], lower[:, 0]], 1), np.stack([upper[:, 1], lower[:, 0], lower[:, 1]], 1)])  # fmt: skip


def cliff(grid, edge, brink, foot, rough):
    """From the corners at the rim of a top down to `foot`: a lip of turf, then two layers of rock with a ledge."""
    x, top, z = np.moveaxis(brink[..., PLACE], -1, 0)
    across, along = grid.slope(edge, x, z)
    outward = unit(np.stack([across, np.zeros_like(x), along], -1))

    def ring(out, height, **numbers):
        corners = brink.copy()
        corners[..., PLACE] += outward * np.broadcast_to(out, x.shape)[..., None]
        corners[..., 1] = height
        corners[..., NORMAL] = unit(outward + [0, 0.5, 0])
        for name, value in numbers.items():
            corners[..., {"tone": TONE, "light": OPEN}[name]] = value
        return corners

    def rock(upper, lower):
        faces = band(upper, lower)
        normal = unit(np.cross(faces[:, 1, PLACE] - faces[:, 0, PLACE], faces[:, 2, PLACE] - faces[:, 0, PLACE]))
        faces[..., NORMAL] = normal[:, None]
        faces[..., TONE] += np.tile(rough(x[:, 0], z[:, 0], 0.5, len(layers)), 2)[:, None] * 0.2
        faces[..., DEPTHS], faces[..., BARE] = -3, 0
        return faces

    fringe = top - 0.24 + 0.1 * rough(x, z, 0.45, 11)
    ledge = top + (foot - top) * (0.56 + 0.16 * rough(x, z, 1.7, 12))
    upper, lower = 0.17 * rough(x, z, 0.7, 13), 0.2 * rough(x, z, 0.8, 14)
    lip = ring(0.13, fringe, tone=0.15, light=0.8)
    layers = [band(brink, lip)]
    layers.append(rock(ring(0.1, fringe + 0.04, tone=0.6, light=0.6), ring(0.24 + upper, ledge, tone=0.85, light=1)))
    layers.append(rock(ring(0.24 + upper, ledge, tone=1), ring(0.44 + lower * 0.7, ledge - 0.09, tone=1)))
    layers.append(rock(ring(0.44 + lower * 0.7, ledge - 0.09, tone=0.5), ring(0.55 + lower, foot - 0.1, tone=0.1, light=0.8)))
    return np.concatenate(layers)


def paint_of(terrain, level, shade):
    above = terrain.levels[level + 1] if level + 1 < len(terrain.levels) else 4 + 0 * terrain.land
    hills = terrain.hills * (level == 0)
    tone = 0.5 + 0.13 * terrain.noise(3.1, 5) + 0.05 * terrain.noise(1.1, 6) + 0.07 * level + 0.24 * hills
    tone -= 0.3 * smoothstep(2, 0.3, above) + 0.3 * smoothstep(0.8, -0.8, terrain.thicket)
    tone -= 0.3 * smoothstep(0, 0.15, hills) * smoothstep(0.9, 0.2, hills)
    light = 1 - 0.45 * smoothstep(1.3, 0.3, above) - shade
    light -= 0.3 * smoothstep(0, 0.15, hills) * smoothstep(1, 0.2, hills)
    bloom = np.maximum(terrain.flowers, 0.4 * smoothstep(0.25, 0.8, terrain.noise(2.4, 7)))
    if level > 0:
        return -3, -3, tone, light, 0, 1 - bloom / 2
    worn = (terrain.noise(2.3, 8) + 0.3 * terrain.noise(0.9, 9) - 0.85) * 1.3 - np.maximum(terrain.walkable + 0.8, 0)
    way = np.maximum.reduce([-terrain.way, 0.35 - terrain.paving, worn])
    return way, -terrain.paving, tone, light, 0.5 - terrain.sand / 4, 1 - bloom / 2


def land_meshes(terrain, props):
    """What is level, and what casts shadows."""
    grid, level_parts, relief = terrain.grid, [], []
    crowns = np.zeros(terrain.land.shape)
    for kind, (x, _, z), *_ in props:
        crowns[tuple(((np.array([x, z]) - grid.low) / STEP).astype(int))] += {"tree": 18, "rock": 12, "bush": 6}.get(kind, 0)
    shade = np.minimum(blur(crowns, 0.55), 0.4)
    for level, edge in enumerate(terrain.levels):
        if edge.min() >= 0:
            break
        height, paint = terrain.top(level), paint_of(terrain, level, shade)
        is_seen = terrain.levels[level + 1] > -0.6 if level + 1 < len(terrain.levels) else None
        flat, rim = cut_out(grid, edge, is_seen)
        top = surface(grid, flat, height, paint)
        is_raised = top[..., 1].min(1) > 0.3
        level_parts.append(top[~is_raised])
        relief.append(top[is_raised])
        foot = SEA if level == 0 else (level - 1) * TERRACE
        brink = surface(grid, rim, height, paint)
        relief.append(cliff(grid, edge, brink, foot, lambda x, z, size, number: noise(x, z, size, number + 20 * level)))
    flat, _ = cut_out(grid, SEA - 0.25 - terrain.beach, terrain.land > -0.6)
    level_parts.append(surface(grid, flat, terrain.beach, (-3, -3, 0.5, 1 - shade, 1, 1)))
    return np.concatenate(level_parts), np.concatenate(relief)
