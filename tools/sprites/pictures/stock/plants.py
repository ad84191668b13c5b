"""Flowers, fruit and trees beyond those of the castle's garden."""

from areas.stock import *

RUST, AMBER = '#dd5f34', '#f5ab35'


def _petals(count, long, wide, colour, first=0):
    petal = flat(turned(f'M0 0 C{wide} {long * .4} {wide} {long * .9} 0 {long}'), colour)
    return plain([stroke for turn in spread(first, first + 360 - 360 / count, count)
                  for stroke in petal.at(turn=turn).shapes[0].strokes],
                 colour, dark(colour, .22), 1.8)


def _stalk(high, size=1):
    return Drawing(rod(f'M0 0 Q-8 {high / 2} 0 {high}', LEAF, 5 * size), leaf(44 * size, LEAF, .4).at(-3, high * .3, 1, 56),
                   leaf(44 * size, LEAF, .4).at(-3, high * .45, 1, -56))


def daisy(high=90, colour=WHITE):
    return Drawing(_stalk(high, .8), Drawing(_petals(10, 30, 9, colour), oval(0, 0, 9, 9, GOLD)).at(0, high))


def poppy(high=90):
    return Drawing(_stalk(high, .7), Drawing(_petals(5, 26, 24, '#ee4444'), dot(0, 0, 7, INK)).at(0, high))


def sunflower(high=220):
    return Drawing(_stalk(high, 1.7),
                   Drawing(_petals(13, 70, 16, AMBER, 14), _petals(13, 64, 16, '#ffd83e'), oval(0, 0, 30, 30, WALNUT),
                                              dots(around(10, 20) + around(5, 9), 2.6, OAK)).at(0, high))


def apple(colour='#ea4a48'):
    """About its middle."""
    return Drawing(rod('M0 16 L3 34', WALNUT, 3), leaf(24).at(3, 28, 1, -64), solid(turned('M0 19 C34 36 38 -28 8 -25 H0'), colour),
                   gleam('M-18 4 Q-18 14 -10 15', 4))


def acorn():
    """About its middle."""
    return Drawing(solid(turned('M0 10 H18 Q20 -18 0 -28'), OAK), rod('M0 22 L3 32', WALNUT, 3),
                   solid('M-22 6 C-22 32 22 32 22 6 Q0 0 -22 6 Z', WALNUT),
                   gleam('M-11 -3 Q-10 -12 -6 -16', 3))


def carrot():
    """About its middle."""
    return Drawing(fan(34, LEAF, 3, 28).at(0, 24), solid(turned('M0 28 C20 28 12 0 0 -40'), '#ff8a2a'),
                   line('M-9 12 H0 M2 -2 H7', RUST, 2)).at(turn=-24)


def strawberry():
    return Drawing(solid(turned('M0 34 C60 48 44 -24 0 -48'), '#ea3d47'), fan(30, LEAF, 5, 80, .34).at(0, 38, 1, 180),
                   rod('M0 38 L4 54', LEAF, 4),
                   dots([(-22, 10), (0, 0), (22, 10), (-13, -14), (13, -14), (0, -30)], 2.4, GLOW))


def pumpkin(colour='#f78a2a'):
    return Drawing(shadow(150), rod('M0 84 Q0 104 12 112', PINE, 10), oval(38, 46, 34, 42, dark(colour, .08)).mirrored(),
                   oval(20, 45, 30, 45, colour).mirrored(), oval(0, 44, 22, 46, light(colour, .1)), gleam('M-10 56 Q-9 72 -3 78', 4))


def maple_leaf(colour=RUST):
    return Drawing(plain(turned('M0 26 L7 12 L20 17 L16 3 L24 -3 L8 -11 L0 -9'), colour, dark(colour, .25), 1.6),
                   line('M0 -20 V14', dark(colour, .3), 1.6))


def reeds():
    return Drawing(fan(130, LEAF, 5, 24, .07),
                   [Drawing(line(f'M0 0 V{high + 16}', PINE, 3), rod(f'M0 {high - 34} V{high}', WALNUT, 11)).at(turn=turn)
                                               for high, turn in ((160, 8), (186, -4), (140, -16))])


def wheat(high=130):
    return Drawing(line(f'M0 0 V{high + 20}', '#d39a2e', 3),
                   plain([stroke for y in range(high - 36, high + 10, 12) for x in (-6, 6) for stroke in ellipse(x, y, 5, 8)],
                         '#ffd968', '#c98a26', 1.6))


def bamboo(high=800, colour='#7cc34e'):
    knots = range(70, high, 130)
    return Drawing(curved(rect(0, 0, 30, high), colour), line(' '.join(f'M-16 {y} H16' for y in knots), dark(colour, .3), 6),
                   [flat(turned('M0 0 Q16 30 0 90'), dark(colour, .15)).at(0, y, 1, side * turn)
                    for y, side in zip(knots[1::2], (1, -1, 1, -1)) for turn in (50, 84, 116)])


def acacia(colour='#6f9c3c', wood=WALNUT):
    return Drawing(rod('M0 0 Q8 80 -4 120 L-70 200 M2 100 Q40 150 84 200 M-4 120 L8 220', wood, 13),
                   [solid(f'M{x - w} {y} C{x - w} {y + 40} {x + w} {y + 48} {x + w} {y} Q{x} {y - 14} {x - w} {y} Z', colour)
                    for x, y, w in ((0, 222, 110), (-92, 196, 84), (96, 192, 88))])


def snowy_pine(colour='#2f7f72'):
    def tier(y, w):
        return Drawing(solid(f'M0 {y + 110} L{w} {y} Q0 {y - 22} {-w} {y} Z', colour),
                       flat(f'M0 {y + 112} L{w * .76} {y + 28} Q{w * .5} {y + 10} {w * .3} {y + 32} Q0 {y + 4} {-w * .3} {y + 32} '
                            f'Q{-w * .5} {y + 10} {-w * .76} {y + 28} Z', blend(WHITE, '#dbe8fb')))

    return Drawing(box(0, 0, 22, 44, WALNUT), tier(40, 88), tier(104, 68), tier(166, 46))


def bough(edge, width=34, colour=WOOD):
    return Drawing(rod(edge, colour, width), line(edge, light(colour, .3), width * .2, .6).at(0, width * .22))


def forest_trunk(wide=90, colour=WOOD):
    """From its roots to above the picture."""
    r = wide / 2
    return Drawing(curved(turned(f'M0 900 H{r * .8} L{r} 90 Q{r * 1.1} 20 {r * 1.8} 0 Q{r} -12 {r * .5} 2 Q{r * .2} -12 0 -10'),
                          colour),
                   line(' '.join(f'M{(i * 37 % 9 - 4) * r / 7} {y} V{y + 70}' for i, y in enumerate(range(50, 800, 75))),
                        dark(colour, .25), 3, .7))


def blossoms(points, colour='#ffc4d8', radius=24):
    return Drawing([leaf(radius * 1.7, LIME).at(x, y, 1, x * 7 + y) for x, y in points[::2]],
                   [bloom(x, y, radius * (1 - i % 3 * .14), light(colour, i % 2 * .5), '#f0709a') for i, (x, y) in enumerate(points)])
