"""Pictures as lists of filled and stroked outlines, and how they become TGA files.

An outline is a text of commands with absolute coordinates in pixels: "M x y" begins a line and "L x y", "H x", "V y" and
"C x y x y x y" go on with it as in SVG, "Z" closes it, and "A x y radius from to" adds a piece of a circle, in degrees
clockwise from three o'clock. Colours are "RRGGBB" or "RRGGBBAA"; a pair of them runs from top to bottom.
"""

import math
import re
import struct
from dataclasses import dataclass

import cairo


def circle(x, y, radius):
    return f"M{x + radius} {y} A{x} {y} {radius} 0 360 Z "


def box(left, top, right, bottom, radius=0):
    r = radius
    return (f"M{left} {top + r} A{left + r} {top + r} {r} 180 270 A{right - r} {top + r} {r} 270 360 "
            f"A{right - r} {bottom - r} {r} 0 90 A{left + r} {bottom - r} {r} 90 180 Z ")


def on_circle(x, y, radius, degrees):
    angle = math.radians(degrees)
    return f"{x + radius * math.cos(angle):.3f} {y + radius * math.sin(angle):.3f} "


def arc(x, y, radius, start, end):
    return f"M{on_circle(x, y, radius, start)} A{x} {y} {radius} {start} {end} "


def _trace(context, outline):
    for command, arguments in re.findall(r"([A-Z])([^A-Z]*)", outline):
        numbers = [float(number) for number in arguments.split()]
        if command == "M":
            context.move_to(*numbers)
        elif command == "L":
            context.line_to(*numbers)
        elif command == "H":
            context.line_to(numbers[0], context.get_current_point()[1])
        elif command == "V":
            context.line_to(context.get_current_point()[0], numbers[0])
        elif command == "C":
            context.curve_to(*numbers)
        elif command == "A":
            x, y, radius, start, end = numbers
            add = context.arc if end >= start else context.arc_negative
            add(x, y, radius, math.radians(start), math.radians(end))
        elif command == "Z":
            context.close_path()
        else:
            raise ValueError(f"Unknown command {command} in {outline}")


def _channels(color):
    return [channel / 255 for channel in bytes.fromhex(color.ljust(8, "F"))]


def _paint(color, height):
    if isinstance(color, str):
        return cairo.SolidPattern(*_channels(color))
    gradient = cairo.LinearGradient(0, 0, 0, height)
    for place, stop in enumerate(color):
        gradient.add_color_stop_rgba(place, *_channels(stop))
    return gradient


@dataclass
class Fill:
    """Takes the place of what is under it, so a translucent one stays translucent."""
    outline: str
    color: object

    def draw(self, context):
        context.set_operator(cairo.OPERATOR_SOURCE)
        context.fill()


@dataclass
class Stroke:
    outline: str
    color: object
    width: float = 1.5

    def draw(self, context):
        context.set_operator(cairo.OPERATOR_OVER)
        context.set_line_width(self.width)
        context.set_line_cap(cairo.LINE_CAP_ROUND)
        context.set_line_join(cairo.LINE_JOIN_ROUND)
        context.stroke()


@dataclass
class Picture:
    width: int
    height: int
    layers: list

    def to_tga(self, zoom=1):
        width, height = self.width * zoom, self.height * zoom
        surface = cairo.ImageSurface(cairo.FORMAT_ARGB32, width, height)
        context = cairo.Context(surface)
        context.set_antialias(cairo.ANTIALIAS_BEST)
        context.set_tolerance(0.01)
        context.scale(zoom, zoom)
        for layer in self.layers:
            _trace(context, layer.outline)
            context.set_source(_paint(layer.color, self.height))
            layer.draw(context)
        surface.flush()
        # True colour, 32 bits of which 8 are alpha, the top row first.
        head = struct.pack("<BBB9xHHBB", 0, 0, 2, width, height, 32, 0x28)
        return head + self._straight_alpha(bytearray(surface.get_data()))

    def _straight_alpha(self, pixels):
        # Invisible pixels get the colour of the outermost layer: scaling mixes them into the edges.
        outermost = self.layers[0].color if self.layers else "000000"
        invisible = bytes.fromhex(outermost if isinstance(outermost, str) else outermost[0])[2::-1]
        for at in range(0, len(pixels), 4):
            alpha = pixels[at + 3]
            if alpha == 0:
                pixels[at:at + 3] = invisible
            elif alpha < 255:
                pixels[at:at + 3] = [min(255, (value * 255 + alpha // 2) // alpha) for value in pixels[at:at + 3]]
        return bytes(pixels)
