"""The standard icons, and the pictures of message windows.

Icons are one family: lines of 1.5 with round ends in one colour, within the inner 14 of 16 pixels. Lines at .75 (left,
top) and .25 (right, bottom) have a sharp outer edge, and two sharp edges at twice the size.
"""

from artwork.drawing import Fill, Picture, Stroke, arc, box, circle, on_circle

INK = "3A3835"

SQUARE = box(2.75, 2.75, 13.25, 13.25, 2)
RING = circle(8, 8, 6.25)
FOLDER = ("M1.75 3.75 A2.75 3.75 1 180 270 H6 L7.75 4.75 A13.25 5.75 1 270 360 A13.25 12.25 1 0 90 "
          "A2.75 12.25 1 90 180 Z ")
TRAY = "M2.75 10.25 A4.25 11.75 1.5 180 90 A11.75 11.75 1.5 90 0 V10.25 "
LENS = circle(7, 7, 5.25) + "M11 11 L14.25 14.25 "
SHEET_BEHIND = "M2.75 10.25 A4.25 4.25 1.5 180 270 H10.25 "
GEAR = "M" + " L".join(on_circle(8, 8, radius, tooth + side) for tooth in range(30, 390, 60)
                       for radius, side in [(4.5, -21), (6.4, -12), (6.4, 12), (4.5, 21)]) + " Z "

# Each icon's outline, which is stroked; with some, also a second one, which is filled.
ICONS = {
    "left": "M9.75 4 L5.75 8 L9.75 12",
    "right": "M6.25 4 L10.25 8 L6.25 12",
    "up": "M4 9.75 L8 5.75 L12 9.75",
    "down": "M4 6.25 L8 10.25 L12 6.25",
    "add": RING + "M8 5.25 V10.75 M5.25 8 H10.75",
    "delete": "M2.5 4.25 H13.5 M5.75 4 V1.75 H10.25 V4 M3.75 4.5 L4.5 14.25 H11.5 L12.25 4.5 M8 7.25 V11.25",
    "moveup": "M8 13.25 V3 M3.75 7 L8 2.75 L12.25 7",
    "movedown": "M8 2.75 V13 M3.75 9 L8 13.25 L12.25 9",
    "duplicate": "M1.75 10.25 A3.25 3.25 1.5 180 270 H10.25" + box(4.75, 4.75, 14.25, 14.25, 1.5)
    + "M9.5 7.5 V11.5 M7.5 9.5 H11.5",
    "report": box(2.75, 1.75, 13.25, 14.25, 1.5) + "M5.5 11.25 V8.75 M8 11.25 V4.75 M10.5 11.25 V7.25",
    "list": ("M6.25 3.75 H13.25 M6.25 7.75 H13.25 M6.25 11.75 H13.25",
             circle(3, 3.75, 1.1) + circle(3, 7.75, 1.1) + circle(3, 11.75, 1.1)),
    "eye": ("M1.5 8 C4.5 2.3 11.5 2.3 14.5 8 C11.5 13.7 4.5 13.7 1.5 8 Z", circle(8, 8, 2)),
    "plus": "M8 3.5 V12.5 M3.5 8 H12.5",
    "minus": "M3.5 8 H12.5",
    "mul": "M8 3.5 V12.5 M4.1 5.75 L11.9 10.25 M4.1 10.25 L11.9 5.75",
    "div": ("M3.5 8 H12.5", circle(8, 4, 1.2) + circle(8, 12, 1.2)),
    "close": "M4 4 L12 12 M12 4 L4 12",
    "maximize": box(3.75, 3.75, 12.25, 12.25, 1.25),
    "unmaximize": box(2.75, 5.75, 10.25, 13.25, 1.25) + "M5.75 2.75 A11.25 4.75 2 270 360 V10.25",
    "minimize": "M3.75 11.25 H12.25",
    "help": (arc(8, 5.5, 2.75, 185, 400) + "C9.3 8.2 8 8.3 8 9.75", circle(8, 12.9, 1.05)),
    "collapse": "M4 6.25 L8 10.25 L12 6.25",
    "load": TRAY + "M8 10 V3 M5 5.75 L8 2.75 L11 5.75",
    "save": TRAY + "M8 2.75 V9.75 M5 7 L8 10 L11 7",
    "saveas": TRAY + "M6.5 2.75 V9.75 M4 7.5 L6.5 10 L9 7.5 M12.5 2.5 V6.5 M10.5 4.5 H14.5",
    "deletefile": "M9.75 1.75 A4.25 3.25 1.5 270 180 A4.25 12.75 1.5 180 90 A11.75 12.75 1.5 90 0 V5.25 Z "
                  "M6 7 L10 11 M10 7 L6 11",
    "directory": FOLDER,
    "directoryup": FOLDER + "M8 11 V7.5 M6.1 9.1 L8 7.2 L9.9 9.1",
    "cancel": "M4 4 L12 12 M12 4 L4 12",
    "ok": "M3.25 8.5 L6.5 11.75 L12.75 4.5",
    "default": arc(8, 8, 5.25, 205, 515) + "M2.75 2.5 V6.25 H6.5",
    "enable": arc(8, 8.5, 5.25, 310, 590) + "M8 2 V7.75",
    "pencil": "M2.75 13.25 L3.4 10.1 L10.75 2.75 L13.25 5.25 L5.9 12.6 Z M9.1 4.6 L11.4 6.9",
    "selector": "M2.75 5 V2.75 H5 M11 2.75 H13.25 V5 M13.25 11 V13.25 H11 M5 13.25 H2.75 V11 "
                "M7.6 2.75 H8.4 M7.6 13.25 H8.4 M2.75 7.6 V8.4 M13.25 7.6 V8.4",
    "eraser": "M13.25 13.25 H5.25 L2 10 L9.25 2.75 L13.75 7.25 L7.75 13.25 M5.25 6.75 L9.75 11.25",
    "arrow": "M2.75 8 H13 M9 3.75 L13.25 8 L9 12.25",
    "clipboardcopy": SHEET_BEHIND + box(5.75, 5.75, 13.25, 13.25, 1.5),
    "clipboardpaste": "M5.5 3.75 A4.25 5.25 1.5 270 180 A4.25 12.75 1.5 180 90 A11.75 12.75 1.5 90 0 "
                      "A11.75 5.25 1.5 360 270 H10.5" + box(5.75, 1.75, 10.25, 5.25, 1),
    "process": GEAR + circle(8, 8, 1.75),
    "play": "M4.75 3 L12.75 8 L4.75 13 Z",
    "pause": "M5.75 3.75 V12.25 M10.25 3.75 V12.25",
    "zoomin": LENS + "M7 4.75 V9.25 M4.75 7 H9.25",
    "zoomout": LENS + "M4.75 7 H9.25",
    "zoomdefault": LENS,
    "bullet1": ("", circle(8, 8, 1.6)),
    "bullet2": ("", circle(8, 8, 2.2)),
    "bullet3": ("", circle(8, 8, 3)),
    "checkboxoff": SQUARE,
    "checkboxon": SQUARE + "M5.5 8.2 L7.3 10 L10.5 6",
    "checkboxgrayed": SQUARE + "M5.75 8 H10.25",
    "www": RING + "M2 8 H14 M8 1.75 C4.4 5 4.4 11 8 14.25 C11.6 11 11.6 5 8 1.75",
    "mail": box(1.75, 2.75, 14.25, 13.25, 1.5) + "M2.25 4.5 L8 9 L13.75 4.5",
    "phone": box(3.75, 1.75, 12.25, 14.25, 1.75) + "M7.25 11.25 H8.75",
}


def icon(outlines):
    stroked, filled = (outlines, "") if isinstance(outlines, str) else outlines
    return Picture(16, 16, [Stroke(stroked, INK), Fill(filled, INK)])


def badge(color, stroked, dot=""):
    return Picture(32, 32, [Fill(circle(16, 16, 15), color), Stroke(stroked, "FFFFFF", 3), Fill(dot, "FFFFFF")])


def pictures():
    for name, outlines in ICONS.items():
        yield "icon" + name, icon(outlines)

    yield "bitmapyes", badge("3F9D3A", "M9.5 16.5 L14 21 L22.5 11.5")
    yield "bitmapno", badge("D9483B", "M11 11 L21 21 M21 11 L11 21")
    yield "bitmapnotice", badge("1F4E79", "M16 15 V23", circle(16, 9.5, 2))
    yield "bitmapquestion", badge("1F4E79", arc(16, 12.25, 4.25, 190, 400) + "C18 16.3 16 16.5 16 18.5",
                                  circle(16, 23.5, 1.9))
    triangle = "M16 4.5 L29 27 H3 Z"
    yield "bitmapexclamation", Picture(32, 32, [
        Fill(triangle, "F3B13C"), Stroke(triangle, "F3B13C", 4),
        Stroke("M16 12 V19", "2C2B29", 3), Fill(circle(16, 24, 1.9), "2C2B29")])
