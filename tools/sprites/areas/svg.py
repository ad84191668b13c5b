"""Drawings as SVG text, and that text as a picture by the rasteriser that the game uses."""

import ctypes
import ctypes.util
import math
from dataclasses import replace

from .shapes import STEPS, Blend, as_curves

_WAYS = {'down': "linearGradient id='{}' x2='0%' y2='100%'", 'across': "linearGradient id='{}' x2='100%' y2='0%'",
         'out': "radialGradient id='{}' cx='50%' cy='50%' r='50%'"}


def _number(value, digits=1):
    return f'{round(value, digits) + 0.:g}'


def _upright(stroke):
    """Middle and radii, if it is an ellipse that isn't turned."""
    if stroke[0] == 'E':
        (x, y), a, b = stroke[1]
        rx, ry = math.dist((x, y), a), math.dist((x, y), b)
        is_circle = abs(rx - ry) < .01 and abs(math.dist(a, b) - rx * math.sqrt(2)) < .01
        if is_circle or abs(a[1] - y) + abs(b[0] - x) < .01:
            return x, y, rx, ry


def _path(stroke, digits):
    if oval := _upright(stroke):
        x, y, rx, ry = (round(value, digits) for value in oval)
        half = f'a{rx:g} {ry:g} 0 1 0 '
        return f'M{_number(x - rx)} {_number(-y)}{half}{2 * rx:g} 0{half}{-2 * rx:g} 0z'
    # Each step is told from the last point, which is much shorter. Rounding comes first, or the errors would add up.
    letters, points = as_curves(stroke)
    rest = [(round(x, digits), round(-y, digits)) for x, y in points]
    text, last = '', (0, 0)
    for letter in letters:
        step, rest = rest[:STEPS[letter]], rest[STEPS[letter]:]
        text += letter if letter == 'M' else letter.lower()
        text += ' '.join(f'{_number(x - last[0])} {_number(y - last[1])}' for x, y in step)
        last = step[-1] if step else last
    return text


def _geometry(strokes, digits):
    if len(strokes) == 1 and (oval := _upright(strokes[0])):
        x, y, rx, ry = (_number(value) for value in (oval[0], -oval[1], *oval[2:]))
        return f"circle cx='{x}' cy='{y}' r='{rx}'" if rx == ry else f"ellipse cx='{x}' cy='{y}' rx='{rx}' ry='{ry}'"
    return "path d='" + ''.join(_path(stroke, digits) for stroke in strokes).replace(' -', '-') + "'"


def written(drawing, frame, size=None):
    """The part of a drawing within a frame (left, bottom, right, top). What is too small to see at that size is left out."""
    left, bottom, right, top = frame
    wide, high = size or (right - left, top - bottom)
    scale = wide / (right - left)

    def is_in_frame(shape):
        x0, y0, x1, y1 = shape.bounds()
        return x1 > left and x0 < right and y1 > bottom and y0 < top

    blends, lines = {}, []
    for shape in drawing.shapes:
        x0, y0, x1, y1 = shape.bounds()
        extent = max(x1 - x0, y1 - y0) * scale
        strokes = [stroke for stroke in shape.strokes if is_in_frame(replace(shape, strokes=[stroke]))]
        if not strokes or extent < (4.5 if size else 2):
            continue
        fill = shape.fill
        if isinstance(fill, Blend):
            is_seen = extent > 14 or any(opacity < 1 for _, _, opacity in fill.stops)
            fill = f'url(#{blends.setdefault(fill, f"g{len(blends)}")})' if is_seen else fill.stops[len(fill.stops) // 2][1]
        text = _geometry(strokes, 1 if scale > .6 and extent < 700 else 0)
        text += f" fill='{fill}'" if fill else ''
        text += f" stroke='{shape.pen}' stroke-width='{_number(shape.body + shape.rim)}'" if shape.pen else ''
        text += f" opacity='{_number(shape.opacity, 2)}'" if shape.opacity < 1 else ''
        lines.append(f'<{text}/>')
    definitions = []
    for paint, name in blends.items():
        head = _WAYS[paint.way].format(name)
        stops = ''.join(f"<stop offset='{_number(share, 2)}' stop-color='{colour}'"
                        + (f" stop-opacity='{_number(opacity, 2)}'/>" if opacity < 1 else '/>')
                        for share, colour, opacity in paint.stops)
        definitions.append(f'<{head}>{stops}</{head.split()[0]}>')
    box = ' '.join(map(_number, (left, -top, right - left, top - bottom)))
    return '\n'.join([f"<svg xmlns='http://www.w3.org/2000/svg' width='{wide:g}' height='{high:g}' viewBox='{box}'>",
                      '<defs>', *definitions, '</defs>', "<g fill='none' stroke-linejoin='round' stroke-linecap='round'>",
                      *lines, '</g>', '</svg>\n'])


def photograph(text, file):
    sdl, image = (ctypes.CDLL(ctypes.util.find_library(name)) for name in ('SDL2', 'SDL2_image'))
    sdl.SDL_RWFromConstMem.restype = image.IMG_Load_RW.restype = ctypes.c_void_p
    data = text.encode()
    surface = ctypes.c_void_p(image.IMG_Load_RW(ctypes.c_void_p(sdl.SDL_RWFromConstMem(data, len(data))), 1))
    if not surface or image.IMG_SavePNG(surface, str(file).encode()):
        raise OSError(f"{file} can't be drawn")
    sdl.SDL_FreeSurface(surface)
