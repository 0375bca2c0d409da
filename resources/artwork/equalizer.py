"""The equalizer's own pictures: what each type of band does, the bands' numbered discs, and their switches."""

from artwork.drawing import Fill, Picture, Stroke, arc, box, circle

SHAPE = "1F4E79"

RESPONSES = {
    "peak": "M2 12.25 H4 C10.5 12.25 10.5 3.75 13 3.75 C15.5 3.75 15.5 12.25 22 12.25 H24",
    "lowshelf": "M2 4.75 H7 C13 4.75 13 11.25 19 11.25 H24",
    "highshelf": "M2 11.25 H7 C13 11.25 13 4.75 19 4.75 H24",
    "lowslope": "M2 3.5 L11 9.6 C13 10.9 14.5 11.25 17 11.25 H24",
    "highslope": "M2 11.25 H9 C11.5 11.25 13 10.9 15 9.6 L24 3.5",
    "bandpass": "M5 13.5 C8 8 10 3.75 13 3.75 C16 3.75 18 8 21 13.5",
    "notch": "M2 3.75 H6 C11 3.75 12.5 6 13 13.5 C13.5 6 15 3.75 20 3.75 H24",
    "lowpass": "M2 4.75 H12 C17 4.75 19 8 22 13.5",
    "highpass": "M4 13.5 C7 8 9 4.75 14 4.75 H24",
    "allpass": "M2 7.75 H7 C9 7.75 9 4.5 10.6 4.5 C12.8 4.5 13.2 11 15.4 11 C17 11 17 7.75 19 7.75 H24",
}

# Each band's colour, and its digit.
BANDS = [
    ("D9483B", "M8.5 8.2 L11 6.8 V14.2"),
    ("E08A1E", arc(10.5, 8.9, 2.15, 185, 395) + "L8.3 14.1 H12.9"),
    ("3F9D3A", arc(10.4, 8.6, 1.85, 195, 450) + "H10 M10.4 10.45 A10.5 12.3 2 265 525"),
    ("2779C4", "M11.8 14.2 V6.8 L7.6 12.2 H13.2"),
    ("8A4FB8", "M12.5 6.9 H9 L8.6 10.3 A10.4 11.9 2.35 225 515"),
    ("16968C", "M11.7 6.8 C9.6 7.6 8.2 9.6 8.2 11.9 " + circle(10.5, 11.9, 2.3)),
    ("C8458F", "M8.2 6.9 H12.8 L9.8 14.2"),
    ("7F8A1C", circle(10.5, 8.55, 1.8) + circle(10.5, 12.25, 2.05)),
    ("94602F", "M9.3 14.2 C11.4 13.4 12.8 11.4 12.8 9.1 " + circle(10.5, 9.1, 2.3)),
    ("4B55B5", "M5.4 8.2 L7.4 6.8 V14.2 " + box(10.4, 6.8, 14.6, 14.2, 2.1)),
]

# The switches of a band that can be muted, heard alone and bypassed: the colour when it is on, and the letter.
SWITCHES = {
    "Mute": ("D9483B", "M3 8 V3 L5.5 6.5 L8 3 V8"),
    "Solo": ("E08A1E", "M7.2 3.2 C3 1.8 2.6 4.9 5.5 5.5 C8.4 6.1 8 9.2 3.8 7.8"),
    "Bypass": ("2779C4", "M3.6 5.4 V2.8 H5.6 C7.5 2.8 7.5 5.4 5.6 5.4 H3.6 V8.2 H5.9 C8 8.2 8 5.4 5.9 5.4"),
}
GREY = "8A929C"
OFF_DIGIT = "6B665E"  # dark enough for thin strokes to stand out by more than 3 to 1


def disc(color, *label):
    return Picture(21, 21, [Fill(circle(10.5, 10.5, 10.5), "FFFFFF"), Fill(circle(10.5, 10.5, 9.25), color), *label])


def pictures():
    for name, response in RESPONSES.items():
        yield "eq" + name, Picture(26, 16, [Stroke(response, SHAPE)])
    for number, (color, digit) in enumerate(BANDS, 1):
        yield f"eqeqpoint{number}", disc(color, Stroke(digit, "FFFFFF", 1.6))
        # Switched off it is a pale ring with a grey digit, but opaque: the curve often runs right through it.
        yield f"eqeqpoint{number}off", Picture(21, 21, [
            Fill(circle(10.5, 10.5, 9.25), "FFFFFF"), Stroke(circle(10.5, 10.5, 8.75), color + "90", 1),
            Stroke(digit, OFF_DIGIT, 1.5)])
    yield "eqeqpoint", disc(GREY)
    for name, (color, letter) in SWITCHES.items():
        for state, ground in enumerate((GREY, color)):
            yield f"MultiBand{name}{state}", Picture(11, 11, [
                Fill(box(0, 0, 11, 11, 2), ground), Stroke(letter, "FFFFFF", 1.1)])
