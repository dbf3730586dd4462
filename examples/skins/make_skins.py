#!/usr/bin/env python3
"""Makes the skins of this folder, each from one small picture that is cut into corners, edges and a middle.

A skin of your own: add a row to SKINS and run the script. The control takes the file as it is:

    Control.VisualAppearance.Add 1, "button.obn"
    Control.Background(...) = &H1000000      ' element 1, or &H1FF8000 for the same with a tint
"""
import struct
from pathlib import Path

TRANSPARENT = (255, 0, 255)
NO_DOCK, LEFT, RIGHT, CLIENT, TOP, BOTTOM = range(6)
STRETCH = 0
RECTANGLE, CHILDREN, PIXELS = range(3)
CLIENT_PART = 2


def number(value):
    return struct.pack("<I", value & 0xFFFFFFFF)


def block(data):
    return number(len(data)) + data


def colorref(colour):
    red, green, blue = colour
    return red | green << 8 | blue << 16


class Part:
    """A rectangle of a skin. `source` is what it shows of the picture: left, top, right, bottom."""

    def __init__(self, dock=NO_DOCK, size="0", source=None, region=RECTANGLE, identifier=0, children=()):
        self.dock, self.size, self.source = dock, size, source
        self.region, self.identifier, self.children = region, identifier, children

    def data(self):
        texts = b"".join(block(text.encode()) for text in ("0", "0", self.size, self.size))
        source = b"".join(map(number, self.source or (0, 0, 0, 0)))
        return (texts + number(self.dock) + number(0) + number(self.identifier) + number(1 if self.source else 0)
                + source + number(STRETCH) + number(self.region) + 2 * number(colorref(TRANSPARENT))
                + number(len(self.children)) + b"".join(child.data() for child in self.children))


def bitmap_file(rows):
    height, width = len(rows), len(rows[0])
    padding = bytes(-3 * width % 4)
    pixels = b"".join(b"".join(bytes(reversed(pixel)) for pixel in row) + padding for row in reversed(rows))
    return (b"BM" + struct.pack("<IHHI", 54 + len(pixels), 0, 0, 54)
            + struct.pack("<IiiHHIIiiII", 40, width, height, 1, 24, 0, len(pixels), 0, 0, 0, 0) + pixels)


def mix(one, other, share):
    return tuple(round(a + (b - a) * share) for a, b in zip(one, other))


def panel(radius, border, light, top, bottom, size=48):
    """A rounded panel: its border, a line of light below the upper edge, and a gradient down to the lower one."""
    def pixel(x, y):
        def is_inside(inset):
            reach = max(radius - inset, 0)
            dx = max(inset + reach - x - 0.5, x + 0.5 - (size - inset - reach), 0)
            dy = max(inset + reach - y - 0.5, y + 0.5 - (size - inset - reach), 0)
            in_box = inset <= x < size - inset and inset <= y < size - inset
            return in_box and dx * dx + dy * dy <= reach * reach + 0.25
        if not is_inside(0):
            return TRANSPARENT
        if not is_inside(1):
            return border
        return light if y == 1 else mix(top, bottom, (y - 2) / (size - 4))
    return [[pixel(x, y) for x in range(size)] for y in range(size)]


def header(line, light, top, bottom, size=48):
    """A flat heading: a line to the right and one below."""
    def pixel(x, y):
        if y == size - 1 or (x == size - 1 and 4 <= y < size - 5):
            return line
        return light if y == 0 else mix(top, bottom, y / (size - 2))
    return [[pixel(x, y) for x in range(size)] for y in range(size)]


def cut(edge, size=48):
    """Corners keep their size, edges stretch along their side, and the middle in both directions."""
    far, text = size - edge, f"{edge}d"

    def strip(dock, top, bottom):
        return Part(dock, text, region=CHILDREN, children=(
            Part(LEFT, text, (0, top, edge, bottom), PIXELS),
            Part(RIGHT, text, (far, top, size, bottom), PIXELS),
            Part(CLIENT, source=(edge, top, far, bottom))))
    return Part(region=CHILDREN, identifier=1, children=(
        strip(TOP, 0, edge), strip(BOTTOM, far, size),
        Part(LEFT, text, (0, edge, edge, far)),
        Part(RIGHT, text, (far, edge, size, far)),
        Part(CLIENT, source=(edge, edge, far, far), identifier=CLIENT_PART)))


SKINS = {
    "header": (1, header((200, 206, 214), (255, 255, 255), (250, 251, 252), (232, 236, 241))),
    "button": (4, panel(3, (150, 160, 172), (255, 255, 255), (250, 251, 252), (222, 227, 233))),
    "pressed": (4, panel(3, (92, 124, 160), (178, 202, 228), (190, 212, 236), (212, 228, 245))),
    "selection": (3, panel(2, (125, 170, 217), (236, 245, 254), (225, 239, 253), (196, 221, 247))),
    "thumb": (6, panel(5, (158, 168, 180), (214, 220, 227), (200, 207, 216), (200, 207, 216))),
}

for name, (edge, rows) in SKINS.items():
    pictures = number(1) + number(1) + block(b"Picture1") + number(1) + block(bitmap_file(rows))
    extension = number(1003) + number(0)
    version = b"".join(map(number, (1, 0, 0, 4)))
    data = b"OVBN" + version + b"\0" + cut(edge).data() + pictures + extension
    Path(__file__).with_name(name + ".obn").write_bytes(data)
