"""Lamps and fires. What hangs has its origin at the hook."""

from ..colours import *
from ..shapes import *


def flame(high=30):
    tongue = 'M0 0 C-42 2 -36 46 -14 66 Q-12 54 -6 52 Q-10 80 6 100 C10 70 36 56 32 26 Q28 0 0 0 Z'
    return Drawing(flat(tongue, blend('#ff7a3c', '#ffb13c')),
                   flat(tongue, blend('#ffd85a', '#fff6c8')).at(0, 3, .58)).at(size=high / 100)


def candle(high=36):
    return Drawing(glow(0, high + 12, 44), box(0, 0, 13, high, CREAM, 3), flame(25).at(0, high + 1))


def candelabra(colour=GOLD):
    return Drawing(rod('M-30 58 C-30 26 30 26 30 58 M0 6 V66', colour, 4), oval(0, 4, 18, 6, colour),
                   [candle(26).at(x, y) for x, y in ((-30, 58), (30, 58), (0, 68))])


def chandelier(drop=200, colour=GOLD):
    """Its arms hang `drop` below the hook."""
    arms = (62, 22), (128, 6)
    return Drawing(rod(f'M0 0 V{-drop + 60}', colour, 4), Drawing(
        glow(0, 30, 210, strength=.4),
        Drawing(line('M0 86 Q30 20 128 4', '#e6f6ff', 3, .8),
                [[rod(f'M0 -14 C{x * .4} -56 {x} -56 {x} {y}', colour, 6), candle().at(x, y + 4), oval(x, y + 2, 16, 6, colour)]
                 for x, y in arms],
                [solid(polygon([(x, y), (x + 8, y - 17), (x, y - 28), (x - 8, y - 17)]), '#d5f0ff', 2)
                 for x, y in ((42, -42), (82, -44), (118, -28))]).mirrored(),
        curved(turned('M0 92 Q16 80 6 62 C8 40 20 36 9 10 C36 -6 26 -36 0 -48'), colour), ball(0, -58, 10, BERRY)).at(0, -drop))


def lampshade(colour=GLOW):
    return Drawing(glow(0, 20, 150),
                   plain('M-52 0 L-30 68 Q0 74 30 68 L52 0 Q0 -12 -52 0 Z', blend(colour, light(colour, .7)), rim_of(colour)),
                   line('M-24 -2 L-14 66 M24 -2 L14 66', dark(colour, .15), 2, .6),
                   line('M-52 0 Q0 -12 52 0', dark(colour, .25), 6))


def floor_lamp(colour=GLOW, metal=GOLD):
    return Drawing(shadow(90), drum(0, 4, 64, 7, metal), rod('M0 12 V250', metal, 6), ball(0, 130, 9, metal),
                   lampshade(colour).at(0, 240))


def table_lamp(colour=GLOW, foot=TEAL):
    return Drawing(curved(turned('M0 0 H14 C32 20 14 36 5 44 V56 H0'), foot, 2.4), lampshade(colour).at(0, 52, .66))


def pendant(drop=200, colour=PINE):
    return Drawing(line(f'M0 0 V{-drop + 40}', INK, 4),
                   Drawing(glow(0, -14, 130), oval(0, -2, 17, 17, '#fff6c8'), box(0, 42, 20, 16, GOLD, 4),
                           curved(turned('M0 48 C36 48 56 28 62 0 H0'), colour), box(0, -4, 130, 8, GOLD, 4)).at(0, -drop))


def lantern(colour=IRON):
    """Stands on its origin, 86 high."""
    return Drawing(glow(0, 34, 95), plain(taper(0, 6, 30, 46, 50, 3), blend('#fffbe0', '#ffd25e'), colour, 4.5),
                   flame(24).at(0, 12),
                   ball(0, 82, 5, colour), solid(turned('M0 80 Q12 62 31 55 H0'), colour), box(0, 0, 36, 8, colour, 3))


def lamp_post(colour=IRON, high=220):
    return Drawing(shadow(70), rod(f'M0 20 V{high} M-20 {high - 22} H20', colour, 7),
                   curved(turned('M0 0 H22 V10 Q9 18 9 56 H0'), colour), lantern(colour).at(0, high))


def sag(wide, deep, count):
    """Points along a cord that hangs between two hooks on either side of the origin."""
    return [(t * wide / 2, deep * (t * t - 1)) for t in spread(-1, 1, count)]


def string_lights(wide, deep=60, colours=(GLOW,), cord=IRON):
    bulbs = sag(wide, deep, int(wide / 62) + 2)[1:-1]
    return Drawing(line(f'M{-wide / 2} 0 Q0 {-2 * deep} {wide / 2} 0', cord, 3),
                   [[glow(x, y - 15, 38, colours[i % len(colours)], .75), flat(rect(x, y - 8, 8, 9), cord),
                     dot(x, y - 16, 10, light(colours[i % len(colours)], .3)), dot(x - 1, y - 15, 5, WHITE)]
                    for i, (x, y) in enumerate(bulbs)])


def paper_lantern(colour=CORAL, drop=40):
    return Drawing(line(f'M0 0 V{-drop}', IRON, 2.5),
                   Drawing(glow(0, 0, 85, light(colour, .5)), box(0, -33, 24, 66, GOLD, 3),
                           plain(ellipse(0, 0, 32, 28), blend(light(colour, .75), colour, way='out'), rim_of(colour)),
                           line(ellipse(0, 0, 16, 28), dark(colour, .15), 2, .6)).at(0, -drop - 30))
