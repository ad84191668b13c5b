"""Writes an area's files into content/."""

import json
import math
import re
import shutil

from .catalogue import BUILT_IN, CATALOGUE, text_key
from .colours import dusty
from .files import CONTENT, save
from .shapes import Drawing
from .stage import STAGE
from .svg import written

ICON = 160
GALLERY, GALLERY_FRAME = (400, 300), (-640, -450, 640, 510)
LONGEST_TEXT = 26


def task_icon(task):
    """Fitted into a square about the origin."""
    emblem = Drawing(shape for shape in task.emblem().shapes if not shape.is_glow())
    left, bottom, right, top = emblem.bounds()
    return emblem.at(-(left + right) / 2, -(bottom + top) / 2).at(size=(ICON - 8) / max(right - left, top - bottom))


def _frame(piece):
    """Tight about the piece, and no further than the stage reaches unless the piece moves."""
    left, bottom, right, top = piece.drawing.bounds()
    frame = math.floor(left - 1), math.floor(bottom - 1), math.ceil(right + 1), math.ceil(top + 1)
    if piece.idle:
        return frame
    return tuple(limit(own, stage - at)
                 for limit, own, stage, at in zip((max, max, min, min), frame, STAGE, (piece.x, piece.y) * 2))


def _spot(pieces):
    """Where the sparks fly: at the largest piece that no icon covers."""
    boxes = [piece.placed().bounds() for piece in pieces]
    left, bottom, right, top = max(boxes, key=lambda b: (abs(b[0] + b[2]) / 2 < 680, (b[2] - b[0]) * (b[3] - b[1])))
    return f'{(left + right) / 2:.0f} {min(330, max(-260, (bottom + top) / 2)):.0f}'


def _scene(area, folder, bundle):
    """Writes the sprites, one for all pieces that look the same, and gives the template."""
    sprites = {}

    def use(kind, piece, **settings):
        left, bottom, right, top = frame = _frame(piece)
        owner = f'{kind.lower()}_{area.tasks.index(piece.task) + 1}' if piece.task else 'fixed'
        letter = chr(ord('a') + sum(name.startswith(owner + '_') for name in sprites.values()))
        name = sprites.setdefault(written(piece.drawing, frame), f'{owner}_{letter}')
        order = next(i for i, other in enumerate(area.pieces) if other is piece)
        settings = dict(sprite=f'areas/{bundle}/{name}', order=order, at=f'{piece.x:g} {piece.y:g}',
                        pivot=f'{-left / (right - left):.4g} {-bottom / (top - bottom):.4g}', **settings,
                        idle=piece.idle, pace=piece.idle and f'{.8 + order * 7 % 9 * .05:.2f}')
        return f'<use template="Areas/{kind}" ' + ' '.join(f'{key}="{value}"'
                                                           for key, value in settings.items() if value is not None) + '/>'

    lines = [use('Fixed', piece) for piece in area.pieces if not piece.task]
    lines += [use('Ruin', piece, task=area.tasks.index(piece.task) + 1, goes='Covered' if piece.is_covered else None)
              for piece in area.pieces if piece.is_ruin]
    for task in area.tasks:
        pieces = task.pieces()
        lines.append(f'<use template="Areas/Task" spot="{_spot(pieces)}">')
        step = min(.15, .6 / len(pieces))
        lines += ['  ' + use('Piece', piece, comes=piece.comes, after=f'{i * step:.2f}' if i else None)
                  for i, piece in enumerate(pieces)]
        lines.append('</use>')
    for text, name in sprites.items():
        save(folder / f'{name}.svg', text)
    return ('<!-- Written by tools/sprites/areas. -->\n' f'<use template="Areas/Area" ambience="{area.ambience}">\n'
            + ''.join(f'  {line}\n' for line in lines) + '</use>\n')


def write_area(area):
    entry = CATALOGUE[area.number]
    bundle = entry.bundle
    folder = CONTENT / ('built-in' if area.number <= BUILT_IN else 'downloads/areas/v2') / bundle
    sprites = folder / 'sprites/areas' / bundle
    shutil.rmtree(sprites, ignore_errors=True)
    save(folder / f'templates/Areas/{bundle}.xml', _scene(area, sprites, bundle))

    rows = []
    for number, (task, stars) in enumerate(zip(area.tasks, entry.stars, strict=True), 1):
        save(sprites / f'task_{number}.svg', written(task_icon(task), (-ICON / 2, -ICON / 2, ICON / 2, ICON / 2)))
        rows.append({'RequireStar': stars, 'Icon': f'areas/{bundle}/task_{number}'})
    record = {'AreaID': area.number, 'AreaName': entry.name, 'StaticParts': f'Areas/{bundle}',
              'AreaBackground': f'areas/{bundle}/{"fixed_a" if (sprites / "fixed_a.svg").exists() else "piece_1_a"}',
              'Animations': rows}
    save(folder / f'records/{bundle}.json', json.dumps(record, indent=2) + '\n')

    for state, picture in (('disable', area.picture(0).recolour(lambda colour: dusty(colour, 1))),
                           ('enable', area.picture(len(area.tasks) // 2)), ('complete', area.picture(len(area.tasks)))):
        save(CONTENT / f'sprites/AreaIcons/{area.number}_{state}.svg', written(picture, GALLERY_FRAME, GALLERY))


def write_list(areas):
    """The game ends before the first area that isn't drawn."""
    rows = []
    for number, entry in CATALOGUE.items():
        if number not in areas:
            break
        rows.append({'BundleID': entry.bundle_id,
                     'BundleData': {'BundleName': entry.bundle, 'AreaId': number, 'KnownAlias': entry.name, 'BundleIndex': number,
                                    'TotalTasks': len(entry.stars)}, 'BundleVersion': 1, 'BundleURL': ''})
    file = CONTENT / 'defaults/castle_areas.json'
    save(file, json.dumps(json.loads(file.read_text()) | {'Areas': rows}, indent=2) + '\n')


def task_texts(areas):
    """All areas' tasks by the key of their text, which some of them share."""
    texts = {}
    for area in areas.values():
        for number, task in enumerate(area.tasks, 1):
            key = text_key(area.number, number)
            if texts.setdefault(key, task.text) != task.text:
                raise SystemExit(f'Area {area.number}, task {number}: "{task.text}" must read "{texts[key]}", '
                                 f'since another task has that text under the same key, {key}')
            if len(task.text) > LONGEST_TEXT:
                raise SystemExit(f'Area {area.number}, task {number}: "{task.text}" is longer than {LONGEST_TEXT} characters')
    return texts


def write_texts(texts):
    """Only the tasks' table changes; the rest of the file keeps its layout."""
    file = CONTENT / 'strings/en.json'
    table = '"upgrade_task": ' + json.dumps(texts, indent=2).replace('\n', '\n  ')
    file.write_text(re.sub(r'"upgrade_task": \{[^}]*\}', lambda _: table, file.read_text()))
