"""The symbols of the keyboard on the screen. Only their shapes count: they are painted in a colour of the style."""

from artwork.drawing import Fill, Picture, Stroke, box

INK = "000000"

KEYS = "".join(box(x, y, x + 2, y + 1, 0.3) for y in (3, 5) for x in (4, 7, 10, 13))


def pictures():
    yield "keykeyboard", Picture(19, 11, [
        Stroke(box(1.5, 0.5, 17.5, 10.5, 2), INK, 1), Fill(KEYS + box(6, 7, 13, 8, 0.3), INK)])
    yield "keybackspace", Picture(20, 9, [Stroke("M18 4.25 H2.25 M5.5 1 L2 4.25 L5.5 7.5", INK)])
    yield "keyenter", Picture(24, 12, [Stroke("M20.25 1 A18.25 5.25 2 0 90 H4.25 M7.5 4 L4 7.25 L7.5 10.5", INK)])
