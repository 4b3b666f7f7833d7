"""What a gate shows of the island behind it: hills over water, in the colours of its theme."""
import numpy as np
from PIL import Image, ImageColor

SIZE = 128


def vista(land, sea):
    """From the values of the two materials."""
    y, x = np.mgrid[1 : 0 : SIZE * 1j, 0 : 1 : SIZE * 1j]

    def lay(picture, color, share):
        return picture + (np.array(ImageColor.getrgb(color)[:3]) - picture) * np.clip(share, 0, 1)[..., None]

    picture = lay(lay(np.zeros((SIZE, SIZE, 3)), sea["_TopFoamColor"], y + 1), sea["_ColorB"], y * 2 - 1)
    for number, name in enumerate(("_Lush", "_Grass", "_Dry")):
        picture = lay(picture, land[name], (0.58 - 0.08 * number + 0.05 * np.sin(x * 9 + number * 2.4) - y) * SIZE)
    picture = lay(picture, land["_RockLight"], (0.34 - y) * SIZE)
    return Image.fromarray(lay(picture, sea["_ColorA"], (0.29 + 0.01 * np.sin(x * 30) - y) * SIZE).astype(np.uint8))
