import argparse
import importlib
from pathlib import Path

from . import __doc__ as manual
from .colours import CREAM
from .export import task_icon, task_texts, write_area, write_list, write_texts
from .shapes import Drawing, flat, rect, spread
from .svg import photograph, written


def contact_sheet(area):
    screen, count = rect(0, -540, 1920, 1080), len(area.tasks)
    ruined, half, finished = (area.picture(built).inside(screen) for built in (0, count // 2, count))
    return written(Drawing(flat(rect(0, -1260, 1920, 180), CREAM), finished, ruined.at(-480, -810, .5), half.at(480, -810, .5),
                           [task_icon(task).at(x, -1170) for task, x in zip(area.tasks, spread(-860, 860, count))]),
                   (-960, -1260, 960, 540))


parser = argparse.ArgumentParser(description=manual, formatter_class=argparse.RawDescriptionHelpFormatter)
parser.add_argument('numbers', type=int, nargs='*')
parser.add_argument('--look', type=Path, metavar='DIR')
options = parser.parse_args()

files = {int(file.stem[1:3]): file.stem for file in sorted((Path(__file__).parent / 'places').glob('a*.py'))}
chosen = options.numbers or list(files)
areas = {number: importlib.import_module(f'.places.{files[number]}', __package__).area
         for number in (chosen if options.look else files)}
if options.look:
    options.look.mkdir(parents=True, exist_ok=True)
    for number in chosen:
        photograph(contact_sheet(areas[number]), options.look / f'{number}.png')
else:
    texts = task_texts(areas)  # before anything is written
    for number in chosen:
        write_area(areas[number])
    write_list(areas)
    write_texts(texts)
