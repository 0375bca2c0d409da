"""Frames, marks and dials, as style/style.xml uses them.

Ambers and greens are drawn as they look by default. The definition changes only their hue, so they stand out as much
with any other main colour, and white stays white. Neutral greys are those that it warms.
"""

from artwork.drawing import Fill, Picture, Stroke, box, circle, on_circle

TEXT = "2C2B29"
FIELD = "FFFFFD"
LINE = "C3BDB1"
DARK_LINE = "9E978A"
NEUTRAL_LINE = "C4C0B8"

PALE_AMBER = "FCE8C4"
AMBER = "F9D18B"
DEEP_AMBER = "F5C26A"
STRONG_AMBER = "F4B648"
AMBER_LINE = "DD9A22"
DARK_AMBER_LINE = "B97A0A"


def frame(line, fill, radius=3.5, size=(9, 9), ring=None):
    """To be cut in nine: the default size leaves one pixel between corners of 4. A ring inside the line is the focus."""
    width, height = size
    colors = [line, ring, fill] if ring else [line, fill]
    return Picture(width, height, [Fill(box(inset, inset, width - inset, height - inset, radius - inset), color)
                                   for inset, color in enumerate(colors)])


def button(line, top, bottom, ring=None):
    return frame(line, (top, bottom), 4, (9, 22), ring)


def frames():
    yield "panel", frame("D4D1CB", "F8F9F8", 5, (11, 11))
    shade = "M1 5 A5 5 4 180 270 A6 5 4 270 360 V22 H1 Z"
    yield "panelcaption", Picture(11, 22, [Fill(shade, ("70604008", "70604018")), Fill(box(1, 21, 10, 22), "D4D1CB")])
    # The rim is the window's, dark enough to part it from the windows that it lies on.
    yield "windowcaption", Picture(3, 30, [Fill(box(0, 0, 3, 30), "8F897E"), Fill(box(1, 29, 2, 30), NEUTRAL_LINE),
                                           Fill(box(1, 1, 2, 29), ("FEFEFE", "F1F2F1"))])

    # A menu's window is square and opaque, so its frame is square too.
    yield "menu", Picture(13, 13, [Fill(box(0, 0, 13, 13), "B3AFA7"), Fill(box(1, 1, 12, 12), "FDFDFD")])

    yield "field", frame(LINE, FIELD)
    yield "fieldhl", frame(DARK_LINE, "FFFFFF")
    yield "fieldfocus", frame(AMBER_LINE, FIELD, ring=AMBER)
    yield "quietfocus", frame("E3AE4F", FIELD)

    yield "button", button(NEUTRAL_LINE, "FFFFFF", "F1F2F1")
    yield "buttonhl", button(DARK_LINE, "FFFFFF", "FCFBF8")
    yield "buttonfocus", button(AMBER_LINE, "FFFFFF", "F3F0EA", AMBER)
    yield "buttonfocushl", button(DARK_AMBER_LINE, "FFFFFF", "FCFBF8", AMBER)
    yield "buttondown", button(DARK_LINE, "E2DED5", "EAE7E0")
    yield "buttonon", button(AMBER_LINE, "FAD694", "F8CD82")
    yield "buttononhl", button(DARK_AMBER_LINE, AMBER, DEEP_AMBER)
    yield "buttononfocus", button(DARK_AMBER_LINE, "FAD694", "F8CD82", STRONG_AMBER)
    yield "defaultbutton", button("CE8C16", "F6BD58", "F3B13C")
    yield "defaultbuttonhl", button(DARK_AMBER_LINE, "F8C66C", "F5BA50")
    yield "defaultbuttonfocus", button("A06A08", "F6BD58", "F3B13C", AMBER_LINE)
    yield "defaultbuttonclicked", button("A06A08", "E2A22C", "E6A835")

    # Shades of whatever lies behind them, unless they are on.
    for state, fill in [("", "70604010"), ("hl", "70604020"), ("down", "70604040"), ("on", AMBER), ("onhl", DEEP_AMBER)]:
        yield "flat" + state, Picture(9, 9, [Fill(box(0, 0, 9, 9, 3.5), fill)])

    yield "toolon", frame("7DB874", "DFF0DB")
    yield "toolonhl", frame("4A9A3E", "D2EBCD")

    yield "bar", frame("E2A945", AMBER)
    yield "barhl", frame(AMBER_LINE, "F7C978")
    yield "barfocus", frame(AMBER_LINE, AMBER, ring=STRONG_AMBER)
    # Only its corners show, as a tick above and one below the value's text.
    yield "baredge", Picture(9, 9, [Fill(box(0, 0, 9, 9, 3.5), AMBER_LINE), Fill(box(0, 4, 9, 5), AMBER_LINE + "00")])
    yield "barclicked", frame(DARK_AMBER_LINE, DEEP_AMBER)

    # The current row lies over the selection, and both together are the amber of a choice.
    yield "selection", frame("FBE0AE", "FBE0AE", 3, (7, 7))
    yield "current", frame(AMBER_LINE + "70", STRONG_AMBER + "50", 3, (7, 7))
    yield "choice", frame(AMBER, AMBER, 3, (7, 7))

    def tab(line, fill):
        return Picture(9, 9, [Fill("M0 9 V4 A4 4 4 180 270 A5 4 4 270 360 V9 Z", line),
                              Fill("M1 9 V4 A4 4 3 180 270 A5 4 3 270 360 V9 Z", fill)])

    yield "tab", tab(NEUTRAL_LINE, "F9FAF9")
    yield "tabhl", tab("70604014", "70604000")
    yield "tabfocus", tab(AMBER_LINE, "FAF8F4")
    yield "baseline", Picture(1, 3, [Fill(box(0, 2, 1, 3), LINE)])

    # The height of a thumb's picture is the least length of the thumb.
    yield "thumb", Picture(11, 20, [Fill(box(3, 2, 8, 18, 2.5), "6A6252B0")])
    yield "thumbacross", Picture(20, 20, [Fill(box(2, 3, 18, 17, 2.5), "6A6252B0")])
    yield "groove", Picture(11, 11, [Fill(box(1, 1, 10, 10, 4), "70604012")])


def marks():
    def square(line, fill):
        return [Fill(box(1, 1, 15, 15, 3.25), line), Fill(box(2, 2, 14, 14, 2.25), fill)]

    def disc(line, fill):
        return [Fill(circle(8, 8, 7), line), Fill(circle(8, 8, 6), fill)]

    tick = [Stroke("M4.75 8.25 L7 10.5 L11.25 5.5", TEXT, 1.75)]
    dash = [Stroke("M5.5 8 H10.5", "77726A", 2)]
    dot = [Fill(circle(8, 8, 2.75), TEXT)]
    for name, shape, on, halo in [("check", square, tick, box(0, 0, 16, 16, 4.25)), ("radio", disc, dot, circle(8, 8, 8))]:
        focus = [Fill(halo, AMBER)]
        for state, mark in [("off", []), ("grayed", dash)]:
            yield name + state, Picture(16, 16, shape("B3AC9F", FIELD) + mark)
            yield name + state + "hl", Picture(16, 16, shape("8A8377", "FFFFFF") + mark)
            yield name + state + "focus", Picture(16, 16, focus + shape(AMBER_LINE, FIELD) + mark)
        # No stronger than a bar: turned blue, a stronger amber is too dark behind the mark.
        yield name + "on", Picture(16, 16, shape("CE8C16", AMBER) + on)
        yield name + "onhl", Picture(16, 16, shape("A06A08", "FBDFAE") + on)
        yield name + "onfocus", Picture(16, 16, focus + shape(DARK_AMBER_LINE, AMBER) + on)

    yield "treecollapsed", Picture(9, 9, [Fill("M2.5 0.75 L7.5 4.5 L2.5 8.25 Z", "5E5A53")])
    yield "treeexpanded", Picture(9, 9, [Fill("M0.75 2.5 L8.25 2.5 L4.5 7.5 Z", "5E5A53")])


def dials():
    def dial(line, face, halo="A0988800"):
        middle = 18.5
        ticks = "".join(f"M{on_circle(middle, middle, 16.25, angle)} L{on_circle(middle, middle, 17.9, angle)}"
                        for angle in range(135, 406, 27))
        discs = [(15, halo), (14, line), (13, "FFFFFF"), (11.25, face)]
        return Picture(37, 37, [Stroke(ticks, DARK_LINE, 1)]
                       + [Fill(circle(middle, middle, radius), color) for radius, color in discs])

    # Odd sizes have a pixel in the middle, so that the needle is sharp when it stands upright.
    yield "dial", dial("B3AC9F", (PALE_AMBER, AMBER))
    yield "dialhl", dial("8A8377", ("FBDFAE", DEEP_AMBER))
    yield "dialfocus", dial(AMBER_LINE, ("FBDFAE", DEEP_AMBER), AMBER)
    # Nothing to see: a knob is as large as this.
    yield "knobplate", Picture(110, 37, [])


def pictures():
    yield from frames()
    yield from marks()
    yield from dials()
