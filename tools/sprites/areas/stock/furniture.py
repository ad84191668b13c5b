"""Seats, tables and what else is carried into a place. A seat is about 90 high and a table 130."""

from ..colours import *
from ..shapes import *
from .emblems import HEART, sign


def cushion(colour=GOLD, emblem=HEART):
    return Drawing(solid(turned('M0 0 Q20 0 36 -4 Q30 32 36 68 Q20 63 0 64'), colour),
                   emblem and sign(emblem, light(colour, .7), 0, 32, 32))


def sofa(colour=BERRY, seats=3, legs=WALNUT, back=190, on=None):
    """With one seat, an armchair. `on` lies on the seat, between the arms."""
    half = seats * 54
    middles = spread(-half + 54, half - 54, seats)
    return Drawing(shadow(2 * half + 130, y=4, deep=22), solid(taper(half + 14, 0, 12, 24, 30, 4), legs).mirrored(),
                   solid(turned(f'M0 {back + 12} Q{half * .6} {back + 12} {half - 6} {back - 6} '
                                f'Q{half + 22} {back - 16} {half + 18} {back - 60} V60 H0'),
                         dark(colour, .08)),
                   gleam(f'M{-half + 2} {back - 28} Q{-half + 14} {back - 10} {-half * .3} {back - 2}', 6, .3),
                   dots([(x + u, y) for x in middles for u, y in ((-27, back - 40), (27, back - 40), (0, back - 66))], 4,
                        dark(colour, .32)),
                   box(0, 24, 2 * half + 30, 44, dark(colour, .1), 12),
                   [box(x, 58, 108, 42, light(colour, .1), 18) for x in middles],
                   on and Drawing(on).at(0, 94),
                   Drawing(solid(f'M{half - 2} 32 V108 C{half - 10} 150 {half + 58} 152 {half + 50} 110 '
                                 f'Q{half + 46} 98 {half + 36} 94 V32 '
                                 f'Q{half + 17} 18 {half - 2} 32 Z', colour), dot(half + 23, 117, 9, dark(colour, .2)))
                   .mirrored())


def chair(colour=OAK, seat=BERRY):
    """From the side, facing right."""
    return Drawing(shadow(130), rod('M-22 14 V80 M46 14 L42 80', dark(colour, .18), 8),
                   rod('M-46 0 L-40 84 M30 0 L28 80', colour, 9),
                   solid('M-44 84 L-60 180 C-62 214 -14 222 -16 188 L-18 94 Z', colour),
                   solid('M-38 112 L-50 180 C-50 202 -24 206 -25 186 L-26 116 Z', seat, 2), box(0, 70, 98, 14, colour),
                   box(2, 81, 94, 20, seat, 12))


def stool(seat=BERRY, legs=GOLD, high=100):
    return Drawing(shadow(90), rod(f'M-32 0 L-18 {high} M32 0 L18 {high} M-26 {high * .35} H26', legs, 6),
                   drum(0, high - 6, 76, 16, seat))


def pouffe(colour=TEAL):
    return Drawing(shadow(130), solid(taper(36, -4, 9, 16, 30, 3), WALNUT).mirrored(), drum(0, 26, 108, 30, colour),
                   [ball(x, 24 + y, 4.5, GOLD) for x, y in around(9, 53, 16, 190, 350)],
                   dots([(0, 56), (-28, 56), (28, 56), (-14, 64), (14, 64), (-14, 48), (14, 48)], 2.6, dark(colour, .3)))


def bench(colour=OAK, iron=IRON, wide=250):
    x = wide / 2 - 18
    return Drawing(shadow(wide + 40, deep=16), rod(f'M{x - 12} 14 V150', iron, 7).mirrored(),
                   [box(0, y, wide - 20, 21, colour) for y in (84, 110, 136)], block(0, 52, wide, 14, 16, colour),
                   rod(f'M{x + 8} 0 Q{x - 4} 26 {x + 4} 52 M{x + 8} 66 C{x + 26} 104 {x} 112 {x - 8} 100', iron, 7).mirrored())


def round_table(wide=190, colour=WOOD, top=None, high=125, cloth=None):
    """What stands on it has its foot at `high`."""
    r = wide / 2
    if cloth:
        hem = [(x, 46 + y) for x, y in around(7, r + 8, r * TILT, 180, 360)]
        skirt = f'M{-r} {high} L{hem[0][0]} 46 ' + ' '.join(f'Q{(a[0] + b[0]) / 2} {(a[1] + b[1]) / 2 - 14} {b[0]} {b[1]}'
                                                            for a, b in zip(hem, hem[1:]))
        cover = [curved(skirt + f' L{r} {high} Z', cloth),
                 line(' '.join(f'M{x} {y + 2} L{x * .94} {y + high - 66}' for x, y in hem[1:-1]), dark(cloth, .2), 2.5),
                 solid(ellipse(0, high, r, r * TILT), top or light(cloth, .3))]
    else:
        cover = drum(0, high - 11, wide, 11, colour, top)
    return Drawing(shadow(wide), rod(f'M0 38 C{r * .3} 44 {r * .3} 4 {r * .52} 2', colour, 9).mirrored(),
                   curved(turned(f'M0 20 Q14 24 10 44 Q22 60 9 80 V{high - 10} H0'), colour), cover)


def table(wide=260, colour=WOOD, top=None, high=120, deep=40):
    """What stands on it has its foot at `high` and half of `deep`."""
    x = wide / 2 - 22
    return Drawing(shadow(wide + 30, y=10, deep=22),
                   solid(taper(x - deep * .5, deep * .6, 9, 16, high - deep, 3), dark(colour, .22)).mirrored(),
                   solid(taper(x, 0, 11, 22, high - 20, 4), colour).mirrored(),
                   box(0, high - 34, wide - 22, 24, dark(colour, .12)),
                   block(0, high - 14, wide, 14, deep, colour, top))


def cabinet(wide=220, high=130, colour=WOOD, doors=2, top=None):
    """What stands on it has its foot at `high` and 10."""
    each = (wide - 20) / doors
    return Drawing(shadow(wide + 40, deep=14), box(wide / 2 - 22, 0, 22, 20, dark(colour)).mirrored(),
                   box(0, 12, wide, high - 20, colour),
                   [[plain(rect(x, 26, each - 14, high - 52, 7), dark(colour, .1), dark(colour, .3), 2.4),
                     ball(x, high * .52, 5, GOLD)]
                    for x in spread(-wide / 2 + 10 + each / 2, wide / 2 - 10 - each / 2, doors)],
                   block(0, high - 14, wide + 16, 14, 20, colour, top))


def shelves(wide, rows, colour=WOOD, gap=80):
    """`rows` are what stands on each shelf, from below."""
    high = len(rows) * gap + 24
    return Drawing(shadow(wide + 40, deep=12), box(0, 0, wide, high, colour),
                   flat(rect(0, 20, wide - 28, high - 34), dark(colour, .45)),
                   [[Drawing(row).at(0, 24 + i * gap), box(0, 12 + i * gap, wide - 16, 12, colour, 2)]
                    for i, row in enumerate(rows)],
                   box(0, high - 8, wide + 24, 22, colour))


def rug(rx, ry, colour=BERRY, trim=GOLD):
    """Oval, about its middle."""
    return Drawing(solid(ellipse(0, 0, rx, ry), colour), line(ellipse(0, 0, rx - 20, ry - 10), trim, 6),
                   flat([polygon([(x - 15, y), (x, y + 7), (x + 15, y), (x, y - 7)])[0]
                         for x, y in around(22, rx - 62, ry - 27)], light(colour, .6)),
                   plain(ellipse(0, 0, rx - 105, ry - 45), dark(colour, .12), trim))


def parasol(colour=BERRY, other=WHITE, high=300, wide=320):
    r = wide / 2
    xs = spread(-r, r, 7)

    def hem(x):
        return high - 16 * (1 - (x / r) ** 2)

    return Drawing(shadow(wide * .8), rod(f'M0 0 V{high + 104}', CREAM, 7), ball(0, high + 106, 8, GOLD),
                   [solid(f'M0 {high + 92} Q{a * .72} {high + 80} {a} {hem(a)} C{a} {hem(a) - 26} {b} {hem(b) - 26} {b} {hem(b)} '
                          f'Q{b * .72} {high + 80} 0 {high + 92} Z', other if i % 2 else colour, 2.6)
                    for i, (a, b) in enumerate(zip(xs, xs[1:]))])


def lounger(colour=TEAL, frame=OAK):
    """From the side, the feet to the right."""
    return Drawing(shadow(290, deep=18), rod('M-84 0 L-70 42 M104 0 L92 42 M-112 96 L-96 42', frame, 9),
                   box(6, 34, 250, 14, frame),
                   solid(polygon([(-62, 46), (132, 46), (122, 80), (-40, 80), (-98, 152), (-142, 128)], 13), colour),
                   line('M-4 50 L-2 77 M40 50 V77 M84 50 L82 77 M-80 72 L-54 92', light(colour, .8), 13, .9),
                   box(0, -14, 52, 28, CREAM, 13).at(-98, 128, turn=-48))


def frame(wide, high, picture, colour=GOLD):
    """A picture on a wall; both lie about their middles."""
    hole = rect(0, -high / 2, wide, high)
    return Drawing(shade(rect(4, -high / 2 - 21, wide + 28, high + 28, 8)), box(0, -high / 2 - 14, wide + 28, high + 28, colour),
                   Drawing(picture).inside(hole), line(hole, rim_of(colour), 3),
                   [ball(x * (wide / 2 + 7), y * (high / 2 + 7), 9, colour) for x in (-1, 1) for y in (-1, 1)])


def clock_face(radius=40, colour=GOLD):
    return Drawing(oval(0, 0, 48, 48, colour), oval(0, 0, 39, 39, CREAM), dots(around(12, 31), 2.2, WALNUT),
                   line('M-14 12 L0 0 L18 19', INK, 4), dot(0, 0, 4, BERRY)).at(size=radius / 48)


def keyboard(wide):
    """Stands on its origin, 22 high."""
    xs = spread(-wide / 2, wide / 2, int(wide / 13))
    return Drawing(plain(rect(0, 0, wide, 22, 2), WHITE, INK, 2), line(' '.join(f'M{x} 1 V21' for x in xs[1:-1]), STEEL, 1.5),
                   flat([rect(x, 9, 7, 13)[0] for i, x in enumerate(xs[1:-1]) if i % 7 not in (2, 6)], INK))
