"""The mouse pointers: dark with a white rim, so that they show on anything."""

from artwork.drawing import Fill, Picture, Stroke, box, circle

DARK = "1C1B1A"
WHITE = "FFFFFF"


def solid(filled="", stroked="", width=1):
    return Picture(32, 32, [Stroke(filled, WHITE, 2), Stroke(stroked, WHITE, width + 2),
                            Fill(filled, DARK), Stroke(stroked, DARK, width)])


def outlined(outline, details=""):
    return Picture(32, 32, [Fill(outline, WHITE), Stroke(outline + details, DARK, 1)])


LEFT_RIGHT = "M6 15.5 L11 10.5 V20.5 Z M25 15.5 L20 20.5 V10.5 Z "
UP_DOWN = "M15.5 6 L20.5 11 H10.5 Z M15.5 25 L10.5 20 H20.5 Z "
HAND = ("M6.5 11.5 V3 A8 3 1.5 180 360 V7 A11 7.5 1.5 200 360 A14 8.5 1.5 200 360 A17 10 1.5 200 360 V15 "
        "C18.5 17.5 17.5 18.5 17.5 20.5 H8.5 C7.5 18 4.5 16 2.6 12.6 C1.8 10.8 3.6 9.6 4.9 11 L6.5 13 Z ")

# With the hot spots.
CURSORS = {
    "arrow": (outlined("M1.5 1.5 V17.5 L5.3 14 L8 20 L10.5 18.9 L7.9 13 H13 Z "), (1, 1)),
    "wait": (outlined("M9.5 6.5 H21.5 V10 L16.75 15.5 L21.5 21 V24.5 H9.5 V21 L14.25 15.5 L9.5 10 Z ",
                      "M9.5 7.5 H21.5 M9.5 23.5 H21.5 M13 11.5 H18 M14 12.5 H17 M13 22.5 H18"), (15, 15)),
    "cross": (solid(stroked="M15.5 6.5 V24.5 M6.5 15.5 H24.5"), (15, 15)),
    "ibeam": (solid(stroked="M15.5 8.5 V22.5 M12.5 7.5 H14.5 M16.5 7.5 H18.5 M12.5 23.5 H14.5 M16.5 23.5 H18.5"),
              (15, 15)),
    "link": (outlined(HAND, "M9.5 7 V10.5 M12.5 8 V10.5 M15.5 9 V11.5"), (8, 1)),
    "no": (solid(stroked=circle(15.5, 15.5, 7.5) + "M10.4 10.4 L20.6 20.6", width=2.5), (15, 15)),
    "pen": (outlined("M1.5 18.5 L2.7 13.7 L14.5 1.9 L18.1 5.5 L6.3 17.3 Z ", "M2.7 13.7 L6.3 17.3 M12 4.4 L15.6 8"),
            (1, 18)),
    "eraser": (outlined("M5.5 17.5 L1.5 13.5 L12.5 2.5 L18.5 8.5 L9.5 17.5 Z ", "M6 9 L12 15"), (5, 17)),
    "selection": (solid(stroked="M7.5 1.5 V13.5 M1.5 7.5 H13.5" + box(13.5, 13.5, 22.5, 20.5)), (7, 7)),
    "move": (solid("M5 15.5 L9 11.5 V19.5 Z M26 15.5 L22 19.5 V11.5 Z M15.5 5 L19.5 9 H11.5 Z M15.5 26 L11.5 22 H19.5 Z ",
                   "M9 15.5 H22 M15.5 9 V22"), (15, 15)),
    "size": (solid("M8 8 H15 L8 15 Z M23 23 H16 L23 16 Z ", "M11 11 L20 20", 1.5), (15, 15)),
    "arrowud": (solid(UP_DOWN, "M15.5 11 V20"), (15, 15)),
    "arrowlr": (solid(LEFT_RIGHT, "M11 15.5 H20"), (15, 15)),
    "hollow": (Picture(32, 32, []), (0, 0)),
}
