"""Frames, marks and dials, as style/style.xml uses them.

What takes a main colour is drawn in greys: the definition gives it that colour's hue and saturation, and keeps the
brightness. It is made pale by its alpha, so one picture can hold a strong line around a light area.
"""

from artwork.drawing import Fill, Picture, Stroke, box, circle, on_circle

TEXT = "2C2B29"
FIELD = "FFFEFC"
LINE = "C3BDB1"
LINE_UNDER_MOUSE = "9E978A"

# Greys that become the ambers.
ACCENT_LINE = "DDDDDD"
ACCENT_DARK_LINE = "B8B8B8"


def accent(percent):
    return f"F5F5F5{round(percent * 2.55):02X}"


def frame(line, fill, radius=3.5, size=(9, 9)):
    """To be cut in nine. The default size leaves one pixel between corners of 4."""
    width, height = size
    return Picture(width, height, [Fill(box(0, 0, width, height, radius), line),
                                   Fill(box(1, 1, width - 1, height - 1, radius - 1), fill)])


def button(line, top, bottom):
    return frame(line, (top, bottom), 4, (9, 22))


def frames():
    yield "panel", frame("D4D1CB", "F7F7F7", 5, (11, 11))
    shade = "M1 5 A5 5 4 180 270 A6 5 4 270 360 V22 H1 Z"
    yield "panelcaption", Picture(11, 22, [Fill(shade, ("50483808", "50483814")), Fill(box(1, 21, 10, 22), "50483830")])
    yield "windowcaption", Picture(3, 30, [Fill(box(0, 0, 3, 30), "C4C0B8"), Fill(box(1, 1, 2, 29), ("FEFEFE", "F1F1F1"))])

    yield "field", frame(LINE, FIELD)
    yield "fieldhl", frame(LINE_UNDER_MOUSE, "FFFFFF")
    yield "focus", frame(ACCENT_LINE, accent(45))
    yield "quietfocus", frame(ACCENT_LINE + "D0", accent(10))

    yield "button", button("C4C0B8", "FFFFFF", "F1F1F1")
    yield "buttonhl", button("9F9A90", "FFFFFF", "FBFBFB")
    yield "buttonfocus", frame(ACCENT_LINE, accent(45), 4)
    yield "buttonfocushl", frame(ACCENT_DARK_LINE, accent(55), 4)
    yield "buttonon", button(ACCENT_LINE, accent(46), accent(54))
    yield "buttononhl", button(ACCENT_DARK_LINE, accent(54), accent(62))

    yield "toolon", frame("A0A0A0C0", "D8D8D838")
    yield "toolonhl", frame("888888", "D8D8D850")

    yield "bar", frame(ACCENT_LINE + "B0", accent(52))
    yield "barhl", frame(ACCENT_LINE, accent(60))
    yield "barclicked", frame(ACCENT_DARK_LINE, accent(70))

    yield "selection", frame(accent(36), accent(36), 3, (7, 7))
    yield "current", frame(ACCENT_LINE + "70", accent(22), 3, (7, 7))
    yield "choice", frame(accent(52), accent(52), 3, (7, 7))

    tab = "M0 9 V4 A4 4 4 180 270 A5 4 4 270 360 V9 Z"
    inside = "M1 9 V4 A4 4 3 180 270 A5 4 3 270 360 V9 Z"
    yield "tab", Picture(9, 9, [Fill(tab, "C4C0B8"), Fill(inside, "FBFBFB")])
    yield "tabfocus", Picture(9, 9, [Fill(tab, ACCENT_LINE), Fill(inside, accent(20))])
    yield "baseline", Picture(1, 3, [Fill(box(0, 2, 1, 3), LINE)])

    # The height of a thumb's picture is the least length of the thumb.
    yield "thumb", Picture(11, 20, [Fill(box(3, 1, 8, 19, 2.5), "605C56B0")])
    yield "thumbacross", Picture(20, 20, [Fill(box(1, 3, 19, 17, 2.5), "605C56B0")])
    yield "groove", Picture(11, 11, [Fill(box(1, 1, 10, 10, 4), "50483810")])


def marks():
    def square(line, fill):
        return [Fill(box(1, 1, 15, 15, 3.25), line), Fill(box(2, 2, 14, 14, 2.25), fill)]

    def disc(line, fill):
        return [Fill(circle(8, 8, 7), line), Fill(circle(8, 8, 6), fill)]

    tick = [Stroke("M4.75 8.25 L7 10.5 L11.25 5.5", TEXT, 1.75)]
    dash = [Stroke("M5.5 8 H10.5", "77726A", 2)]
    dot = [Fill(circle(8, 8, 2.75), TEXT)]
    for name, shape, on, halo in [("check", square, tick, box(0, 0, 16, 16, 4.25)), ("radio", disc, dot, circle(8, 8, 8))]:
        focus = [Fill(halo, accent(55))]
        for state, mark in [("off", []), ("grayed", dash)]:
            yield name + state, Picture(16, 16, shape("B3AC9F", FIELD) + mark)
            yield name + state + "hl", Picture(16, 16, shape("8A8377", "FFFFFF") + mark)
            yield name + state + "focus", Picture(16, 16, focus + shape(ACCENT_LINE, "FFFFFF10") + mark)
        yield name + "on", Picture(16, 16, shape("CCCCCC", accent(76)) + on)
        yield name + "onhl", Picture(16, 16, shape("A0A0A0", accent(84)) + on)
        yield name + "onfocus", Picture(16, 16, focus + shape(ACCENT_DARK_LINE, accent(80)) + on)
    # Rows take no main colour for their marks, and may be amber themselves.
    yield "itemcheckon", Picture(16, 16, square("8A8377", FIELD) + tick)

    yield "treecollapsed", Picture(9, 9, [Fill("M2.5 0.75 L7.5 4.5 L2.5 8.25 Z", "5E5A53")])
    yield "treeexpanded", Picture(9, 9, [Fill("M0.75 2.5 L8.25 2.5 L4.5 7.5 Z", "5E5A53")])


def dials():
    def dial(line, percent, halo="00000000"):
        middle = 18.5
        ticks = "".join(f"M{on_circle(middle, middle, 15.75, angle)} L{on_circle(middle, middle, 17.5, angle)}"
                        for angle in range(135, 406, 27))
        return Picture(37, 37, [
            Stroke(ticks, "28282868", 1), Fill(circle(middle, middle, 14.5), halo), Fill(circle(middle, middle, 13.5), line),
            Fill(circle(middle, middle, 12.5), (accent(percent - 10), accent(percent + 10)))])

    # Odd sizes have a pixel in the middle for the pointer to go around.
    yield "dial", dial(ACCENT_LINE, 36)
    yield "dialhl", dial(ACCENT_DARK_LINE, 46)
    yield "dialfocus", dial(ACCENT_DARK_LINE, 46, accent(55))
    yield "pointer", Picture(7, 7, [Fill(circle(3.5, 3.5, 2.6), "484848")])
    # Nothing to see: a knob is as large as this.
    yield "knobplate", Picture(110, 37, [])


def pictures():
    yield from frames()
    yield from marks()
    yield from dials()
