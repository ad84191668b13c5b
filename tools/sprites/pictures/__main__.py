import argparse
from pathlib import Path

from areas.svg import photograph, written

from . import __doc__ as manual
from . import jigsaw, stamps
from .stock import CREAM, Drawing, flat, rect


def contact_sheet(file, cells, wide, high, columns):
    """The cells lie about their middles."""
    across, down = columns * (wide + 10), -(-len(cells) // columns) * (high + 10)
    placed = (cell.inside(rect(0, -high / 2, wide, high)).at((i % columns + .5) * (wide + 10), -(i // columns + .5) * (high + 10))
              for i, cell in enumerate(cells))
    photograph(written(Drawing(flat(rect(across / 2, -down, across, down), CREAM), placed), (0, -down, across, 0)), file)


def look(folder):
    folder.mkdir(parents=True, exist_ok=True)
    for week in jigsaw.WEEKS:
        contact_sheet(folder / f'{week.name}.png', [puzzle.drawing.at(0, -400).at(size=.55) for puzzle in week.puzzles], 660, 440, 3)
    emblems = [jigsaw.token(week) for week in jigsaw.WEEKS]
    for _, icon, frame, _ in jigsaw.THEMES.values():
        emblems += [icon().at(size=.78), *jigsaw.frames(frame).values()]
    for first in range(0, len(stamps.PACKS), 4):
        contact_sheet(folder / f'stamps_{first + 1}.png',
                      [picture for pack in stamps.PACKS[first:first + 4] for picture in pack.pictures()],
                      stamps.SIDE, stamps.SIDE, 8)
    contact_sheet(folder / 'emblems.png', emblems + [pack.icon() for pack in stamps.PACKS], 200, 200, 8)


parser = argparse.ArgumentParser(description=manual, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument('--look', type=Path, metavar='DIR')
options = parser.parse_args()
if options.look:
    look(options.look)
else:
    jigsaw.write()
    stamps.write()
