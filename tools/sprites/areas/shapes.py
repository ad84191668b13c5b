"""Outlines, the ways to paint them, and `Drawing`, which holds the result and is moved, cut and recoloured as a whole."""

import math
import re
from dataclasses import dataclass, replace

from .colours import GLOW, dark, light, mix, rim_of

RIM = 3.2
SHADE = '#24143c'
TILT = .3  # how high a circle that lies on the floor looks, for its width
STEPS = {'M': 1, 'L': 1, 'Q': 2, 'C': 3, 'Z': 0}


# Outlines. Each is a list of strokes (letters, points), so that + joins two. A text in SVG's M L H V Q C Z serves too.

def outline(text):
    if not isinstance(text, str):
        return text
    strokes, x, y = [], 0, 0
    for letter, rest in re.findall(r'([A-Z])([^A-Z]*)', text):
        numbers = [float(number) for number in rest.split()]
        if letter in 'HV':
            letter, numbers = 'L', [numbers[0], y] if letter == 'H' else [x, numbers[0]]
        points = list(zip(numbers[::2], numbers[1::2]))
        if len(numbers) != 2 * STEPS[letter]:
            raise ValueError(f'{letter}{rest} in {text}')
        if letter == 'M':
            strokes.append(('', []))
        strokes[-1] = (strokes[-1][0] + letter, strokes[-1][1] + points)
        x, y = points[-1] if points else (x, y)
    return strokes


def ellipse(x, y, rx, ry=None):
    return [('E', [(x, y), (x + rx, y), (x, y + (rx if ry is None else ry))])]


def polygon(points, radius=0):
    points = list(points)
    if not radius:
        return [('M' + 'L' * (len(points) - 1) + 'Z', points)]

    def towards(corner, other):
        share = min(.5, radius / (math.dist(corner, other) or 1))
        return corner[0] + (other[0] - corner[0]) * share, corner[1] + (other[1] - corner[1]) * share

    rounded = [point for i, corner in enumerate(points)
               for point in (towards(corner, points[i - 1]), corner, towards(corner, points[(i + 1) % len(points)]))]
    return [('MQ' + 'LQ' * (len(points) - 1) + 'Z', rounded)]


def polyline(points):
    points = list(points)
    return [('M' + 'L' * (len(points) - 1), points)]


def taper(x, y, below, above, high, radius=0):
    """Stands on (x, y), with one width at its foot and another at its top."""
    return polygon([(x - below / 2, y), (x + below / 2, y), (x + above / 2, y + high), (x - above / 2, y + high)], radius)


def rect(x, y, wide, high, radius=0):
    """Stands on (x, y): that is the middle of its lower edge."""
    return taper(x, y, wide, wide, high, radius)


def arch(x, y, wide, high, pointed=False):
    r, top = wide / 2, y + high
    rise = min(high, r * (1.45 if pointed else 1))
    bend = top - rise * (.14 if pointed else 0)
    return outline(f'M{x - r} {y} V{top - rise} C{x - r} {top - rise * .45} {x - r * .55} {bend} {x} {top} '
                   f'C{x + r * .55} {bend} {x + r} {top - rise * .45} {x + r} {top - rise} V{y} Z')


def turned(text):
    """A shape that is the same on both sides of x = 0, from its right half."""
    (letters, points), = outline(text)
    back = [(-x, y) for x, y in reversed(points)]
    return [(letters + 'L' + letters[:0:-1] + 'Z', points + back)]


def smooth(points):
    """A closed, soft shape inside these corners."""
    return polygon(points, 1e6)


def spread(first, last, count):
    return [first + (last - first) * i / (count - 1) for i in range(count)] if count > 1 else [(first + last) / 2]


def around(count, rx, ry=None, first=0, last=None):
    """Points on an ellipse: all the way round, or from one angle to another."""
    angles = spread(first, first + 360 - 360 / count if last is None else last, count)
    return [(rx * math.cos(math.radians(a)), (rx if ry is None else ry) * math.sin(math.radians(a))) for a in angles]


def as_curves(stroke):
    if stroke[0] != 'E':
        return stroke
    (x, y), (ax, ay), (bx, by) = stroke[1]
    k = .5523
    unit = [(1, 0), (1, k), (k, 1), (0, 1), (-k, 1), (-1, k), (-1, 0), (-1, -k), (-k, -1), (0, -1), (k, -1), (1, -k), (1, 0)]
    return 'MCCCCZ', [(x + u * (ax - x) + v * (bx - x), y + u * (ay - y) + v * (by - y)) for u, v in unit]


def corners(stroke, steps=7):
    """The stroke as straight pieces."""
    letters, points = as_curves(stroke)
    result, i = [], 0
    for letter in letters:
        count = STEPS[letter]
        if count == 1:
            result.append(points[i])
        elif count:
            for step in range(1, steps + 1):
                row, t = points[i - 1:i + count], step / steps
                while len(row) > 1:
                    row = [(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t) for a, b in zip(row, row[1:])]
                result.append(row[0])
        i += count
    return result


def _cut(stroke, window, is_filled):
    points = original = corners(stroke)
    if not is_filled and stroke[0][-1] in 'ZE':
        points = original = points + points[:1]
    runs = [points]
    area = sum(a[0] * b[1] - b[0] * a[1] for a, b in zip(window, window[1:] + window[:1]))
    for a, b in zip(window, window[1:] + window[:1]):
        def side(point):
            return ((b[0] - a[0]) * (point[1] - a[1]) - (b[1] - a[1]) * (point[0] - a[0])) * area

        kept = []
        for run in runs:
            kept.append([])
            for p, q in zip(run, run[1:] + (run[:1] if is_filled else run[-1:])):
                if side(p) >= 0:
                    kept[-1].append(p)
                if (side(p) >= 0) != (side(q) >= 0):
                    t = side(p) / (side(p) - side(q))
                    kept[-1].append((p[0] + (q[0] - p[0]) * t, p[1] + (q[1] - p[1]) * t))
                    if not is_filled and side(p) >= 0:
                        kept.append([])
        runs = [run for run in kept if len(run) > 1]
    if runs == [original]:
        return [stroke]
    return [(polygon if is_filled else polyline)(run)[0] for run in runs]


# What is drawn

@dataclass(frozen=True)
class Blend:
    way: str  # 'down', 'across' or 'out'
    stops: tuple  # (share of the way, colour, opacity)


def blend(*colours, way='down'):
    return Blend(way, tuple((share, colour, 1) for share, colour in zip(spread(0, 1, len(colours)), colours)))


def fading(colour, first, last=0, way='down'):
    return Blend(way, ((0, colour, first), (1, colour, last)))


@dataclass(frozen=True)
class Shape:
    strokes: list
    fill: str | Blend | None = None
    pen: str | None = None
    body: float = 0  # the part of the pen's width that is the thing itself, and is scaled with it
    rim: float = 0  # the part that is a rim, and changes less, so that large and small things belong together
    opacity: float = 1

    def is_glow(self):
        return isinstance(self.fill, Blend) and self.fill.stops[-1][2] == 0

    def bounds(self):
        xs, ys = zip(*(point for stroke in self.strokes for point in corners(stroke)))
        margin = (self.body + self.rim) / 2
        return min(xs) - margin, min(ys) - margin, max(xs) + margin, max(ys) + margin


class Drawing:
    """Shapes from back to front. It is made of drawings and of lists of them, at any depth; None and False are left out."""

    def __init__(self, *parts):
        self.shapes = []
        for part in parts:
            if isinstance(part, Shape):
                self.shapes.append(part)
            elif part:
                self.shapes += (part if isinstance(part, Drawing) else Drawing(*part)).shapes

    def _moved(self, move, size=1, prepare=lambda stroke: stroke):
        return Drawing(replace(shape, body=shape.body * size, rim=shape.rim * size ** .55,
                               strokes=[(letters, [move(*point) for point in points])
                                        for letters, points in map(prepare, shape.strokes)]) for shape in self.shapes)

    def at(self, x=0, y=0, size=1, turn=0):
        """Scaled and turned (degrees, against the clock) about its origin, which then goes to (x, y)."""
        cos, sin = size * math.cos(math.radians(turn)), size * math.sin(math.radians(turn))
        return self._moved(lambda u, v: (x + u * cos - v * sin, y + u * sin + v * cos), size)

    def stretch(self, across, up):
        return self._moved(lambda x, y: (x * across, y * up))

    def flip(self):
        return self.stretch(-1, 1)

    def mirrored(self):
        """Itself, and again on the other side of x = 0."""
        return Drawing(self, self.flip())

    def warp(self, move):
        return self._moved(move, prepare=as_curves)

    def inside(self, window):
        """What lies within a convex outline."""
        window = corners(outline(window)[0])
        cut = (replace(shape, strokes=[piece for stroke in shape.strokes for piece in _cut(stroke, window, bool(shape.fill))])
               for shape in self.shapes)
        return Drawing(shape for shape in cut if shape.strokes)

    def recolour(self, change):
        def changed(paint):
            if isinstance(paint, Blend):
                return Blend(paint.way, tuple((share, change(colour), opacity) for share, colour, opacity in paint.stops))
            return paint and change(paint)

        return Drawing(replace(shape, fill=changed(shape.fill), pen=changed(shape.pen)) for shape in self.shapes)

    def tint(self, colour, share):
        """For haze, dusk and lamplight."""
        return self.recolour(lambda own: mix(own, colour, share))

    def fade(self, opacity):
        return Drawing(replace(shape, opacity=shape.opacity * opacity) for shape in self.shapes)

    def bounds(self):
        """Left, bottom, right, top."""
        lefts, bottoms, rights, tops = zip(*(shape.bounds() for shape in self.shapes))
        return min(lefts), min(bottoms), max(rights), max(tops)


# Painting an outline

def flat(edge, paint, opacity=1):
    return Drawing(Shape(outline(edge), paint, opacity=opacity))


def plain(edge, paint, rim=None, width=RIM):
    """One colour or blend, with a rim."""
    return Drawing(Shape(outline(edge), paint, rim or rim_of(paint), rim=width))


def solid(edge, colour, width=RIM):
    """Lit from above, with a rim."""
    return plain(edge, blend(light(colour, .2), dark(colour, .09)), rim_of(colour), width)


def curved(edge, colour, width=RIM):
    """Round like a tower: lit from the left."""
    return plain(edge, Blend('across', ((0, colour, 1), (.25, light(colour, .32), 1), (1, dark(colour, .17), 1))),
                 rim_of(colour), width)


def line(edge, colour, width=3, opacity=1):
    return Drawing(Shape(outline(edge), pen=colour, body=width, opacity=opacity))


def rod(edge, colour, width=8):
    """A thick line with a rim: legs, poles, branches, rails."""
    return Drawing(Shape(outline(edge), pen=rim_of(colour), body=width, rim=RIM * 1.6), line(edge, colour, width))


def gleam(edge, width=5, opacity=.5):
    return line(edge, '#ffffff', width, opacity)


def shade(edge, opacity=.16):
    return flat(edge, SHADE, opacity)


# Ready bodies

def shadow(wide, x=0, y=0, deep=None):
    return shade(ellipse(x + wide * .03, y, wide / 2, deep or 5 + wide * .075), .2)


def glow(x, y, radius, colour=GLOW, strength=.6):
    return flat(ellipse(x, y, radius), Blend('out', ((0, colour, strength), (.45, colour, strength * .36), (1, colour, 0))))


def dot(x, y, radius, colour, opacity=1):
    return flat(ellipse(x, y, radius), colour, opacity)


def dots(points, radius, colour, opacity=1):
    return flat([ellipse(x, y, radius)[0] for x, y in points], colour, opacity)


def oval(x, y, rx, ry, colour):
    return solid(ellipse(x, y, rx, ry), colour, min(RIM, 1 + min(rx, ry) * .2))


def ball(x, y, radius, colour):
    return Drawing(oval(x, y, radius, radius, colour), dot(x - radius * .33, y + radius * .36, radius * .27, '#ffffff', .55))


def box(x, y, wide, high, colour, radius=6):
    """A slab seen from the front, standing on (x, y)."""
    inset = min(4 + radius * .25, high * .3)
    start = x - wide / 2 + 4 + min(radius, high / 2) * .7
    return Drawing(solid(rect(x, y, wide, high, radius), colour, min(RIM, 1.2 + min(wide, high) * .14)),
                   wide > 34 and high > 11 and gleam(f'M{start} {y + high - inset - 1} H{max(start, x + wide * .2)}',
                                                     min(5, high * .18), .38))


def block(x, y, wide, high, deep, colour, top=None, radius=5):
    """A box whose top is seen, `deep` high on the screen."""
    return Drawing(solid(taper(x, y + high - 2, wide, wide - deep * 1.1, deep + 2, radius), top or light(colour, .25)),
                   box(x, y, wide, high, colour, radius))


def drum(x, y, wide, high, colour, top=None, above=None):
    """A cylinder whose foot has its middle at (x, y); `above` is another width for its top."""
    r, s, up = wide / 2, (above or wide) / 2, y + high
    bulge = r * TILT * 1.33
    return Drawing(curved(f'M{x - s} {up} L{x - r} {y} C{x - r} {y - bulge} {x + r} {y - bulge} {x + r} {y} L{x + s} {up} Z',
                          colour),
                   solid(ellipse(x, up, s, s * TILT), top or light(colour, .25)))


def puff(circles, colour, lights=True):
    """Circles (x, y, radius) grown together under one rim: leaves, clouds, cream."""
    edge = [ellipse(*circle)[0] for circle in circles]
    return Drawing(Shape(edge, pen=rim_of(colour), rim=RIM * 2), flat(edge, blend(light(colour, .16), dark(colour, .17))),
                   lights and flat([ellipse(x - r * .2, y + r * .32, r * .52, r * .42)[0] for x, y, r in circles],
                                   light(colour, .5), .3))
