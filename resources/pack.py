"""Draws all pictures and writes the resource package that is built into the library: pack.py PACKAGE

The package holds the pictures of the equalizer and of keys, every file of files/ under its name without the ending, and
"mstyle", which is a package itself: the definition in style/style.xml, with its pictures and the fonts of style/fonts/.
"""

import struct
import sys
import zlib
from pathlib import Path
from xml.etree import ElementTree

from artwork import controls, cursors, equalizer, icons, keys

HERE = Path(__file__).parent


class Package:
    """As MResourceTable reads it."""

    def __init__(self, index):
        self.index = index
        self.entries = ElementTree.SubElement(index, "resources")
        self.data = bytearray()

    def add(self, name, content, **attributes):
        attributes.update(id=name, offset=len(self.data), size=len(content))
        ElementTree.SubElement(self.entries, "resource", {key: str(value) for key, value in attributes.items()})
        self.data += content

    def add_compressed(self, name, content, **attributes):
        self.add(name, zlib.compress(content, 9), compressed=1, **attributes)

    def add_pictures(self, pictures):
        for name, picture in pictures:
            self.add_compressed(name, picture.to_tga())
            self.add_compressed(name + "@2x", picture.to_tga(zoom=2))

    def add_files(self, paths):
        for path in sorted(paths):
            self.add(path.stem, path.read_bytes())

    def to_bytes(self):
        index = zlib.compress(ElementTree.tostring(self.index, encoding="utf-8"), 9)
        return struct.pack("<III", 0, len(index), len(self.data)) + index + self.data


def pack_style():
    style = Package(ElementTree.parse(HERE / "style/style.xml").getroot())
    style.add_pictures(controls.pictures())
    style.add_pictures(icons.pictures())
    for name, (picture, (x, y)) in cursors.CURSORS.items():
        style.add_compressed("cursor" + name, picture.to_tga(), hotx=x, hoty=y, minalpha=128)
    style.add_files(HERE.glob("style/fonts/*.ttf"))
    return style.to_bytes()


def pack_library():
    library = Package(ElementTree.Element("solution"))
    library.add_files(HERE.glob("files/*"))
    library.add_pictures(equalizer.pictures())
    library.add_pictures(keys.pictures())
    library.add("mstyle", pack_style())
    return library.to_bytes()


if __name__ == "__main__":
    Path(sys.argv[1]).write_bytes(pack_library())
