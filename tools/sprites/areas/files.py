"""How every drawing program writes into content/."""

import json
from pathlib import Path

from .shapes import Drawing
from .svg import written

SPRITE_TOOLS = Path(__file__).resolve().parents[1]
CONTENT = SPRITE_TOOLS.parents[1] / 'content'
SPRITES, DOWNLOADS = CONTENT / 'sprites', CONTENT / 'downloads'


def frame_of(wide, high, x=0, y=0):
    """Of that size about (x, y)."""
    return x - wide / 2, y - high / 2, x + wide / 2, y + high / 2


def square(side):
    return frame_of(side, side)


def english(text):
    return {'en': text}


def save(file, text):
    file.parent.mkdir(parents=True, exist_ok=True)
    file.write_text(text)


def save_record(file, record):
    save(file, json.dumps(record, indent=2) + '\n')


def save_sprite(path, drawing, frame, scale=1, slices=None, soft=None):
    """The part of the drawing within the frame, as path.svg. `slices`: how much of each side keeps its shape when stretched;
    `soft`: it has no edges, and more pixels than that on its longer side would show nothing more."""
    left, bottom, right, top = frame
    text = written(Drawing(drawing), frame, ((right - left) * scale, (top - bottom) * scale) if scale != 1 else None)
    marks = ''.join(f"data-{name}='{value}' " for name, value in (('slice', slices), ('soft', soft)) if value)
    save(path.with_name(path.name + '.svg'), text.replace('<svg ', '<svg ' + marks, 1))
