"""Writes what game/map/land/land_shape.cpp reads."""
import struct

import numpy as np

from .fields import STEP
from .meshes import CELL, COLOR, DEPTHS, NORMAL, PLACE

STEPS_PER_METRE = 256
PIECE = np.array([8, 8])  # metres; what no camera sees isn't drawn
CORNER = np.dtype([("place", "<i2", 3), ("normal", "i1", 4), ("uv", "i1", 2), ("color", "u1", 4)])


def listed(array):
    return struct.pack("<I", len(array)) + array.tobytes()


def mesh_bytes(triangles):
    numbers = triangles.reshape(-1, triangles.shape[-1])
    corners = np.zeros(len(numbers), CORNER)
    corners["place"] = np.round(numbers[:, PLACE] * STEPS_PER_METRE)
    corners["normal"][:, :3] = np.round(numbers[:, NORMAL] * 127)
    corners["uv"] = np.round(np.clip(numbers[:, DEPTHS] * 32, -127, 127))
    corners["color"] = np.round(np.clip(numbers[:, COLOR], 0, 1) * 255)
    unique, indices = np.unique(corners.view("V16"), return_inverse=True)
    return listed(unique) + listed(indices.astype("<u2"))


def land_bytes(terrain, meshes, props):
    shore = terrain.shore[1::2, 1::2]
    data = struct.pack("<4f2i", *terrain.grid.low + STEP - CELL / 2, *np.array(shore.shape) * CELL, *shore.shape)
    data += listed(np.round(shore.T.flatten() * STEPS_PER_METRE).astype("<i2"))
    pieces = []
    for casts_shadow, triangles in enumerate(meshes):
        squares = np.floor(triangles[:, :, [0, 2]].mean(1) / PIECE) @ [1, 1000]
        pieces += [struct.pack("<I", casts_shadow) + mesh_bytes(triangles[squares == one]) for one in np.unique(squares)]
    data += struct.pack("<I", len(pieces)) + b"".join(pieces) + struct.pack("<I", len(props))
    return data + b"".join(struct.pack("<12s5fI", kind.encode(), *place, *rest) for kind, place, *rest in props)
