"""Sky, land, water and all that grows."""

import math
from random import Random

from ..colours import *
from ..shapes import *
from ..stage import HIGH, WIDE
from .emblems import HEART, sign


def band(bottom, top, *colours):
    """Right across the stage: sky, sea, ground."""
    return flat(rect(0, bottom, 2 * WIDE, top - bottom), blend(*colours))


def sun(radius=70, colour='#fffbe0'):
    return Drawing(glow(0, 0, radius * 3.4, colour, .8), dot(0, 0, radius, colour))


def moon(radius=50):
    return Drawing(glow(0, 0, 150, '#dfe6ff', .5), dot(0, 0, 50, '#fff6d0'), dots([(-16, 14), (18, -16)], 10, '#eddfae'),
                   dots([(16, 20), (-18, -20)], 6, '#eddfae')).at(size=radius / 50)


def cloud(colour=WHITE, below='#d8ecfb'):
    return Drawing(flat('M-100 0 C-134 0 -132 48 -94 46 C-94 84 -46 94 -28 70 C-10 116 62 108 62 58 C84 72 106 56 104 40 '
                        'C134 38 132 0 104 0 Z', blend(colour, colour, below)))


def hills(heights, *colours, bottom=-HIGH, edge=None):
    """Land whose skyline passes softly through these heights, from the left of the stage to its right."""
    xs = spread(-WIDE, WIDE, len(heights))
    skyline = f'M{xs[0]} {heights[0]} ' + ' '.join(f'C{(a + b) / 2} {p} {(a + b) / 2} {q} {b} {q}'
                                                   for a, b, p, q in zip(xs, xs[1:], heights, heights[1:]))
    return Drawing(flat(f'{skyline} V{bottom} H{-WIDE} Z', blend(*colours)), line(skyline, edge or light(colours[0], .35), 6))


def scatter(seed, count, left, bottom, right, top):
    """Points that keep apart from each other, the farthest first."""
    random, points = Random(seed), []
    for _ in range(count):
        tries = [(random.uniform(left, right), random.uniform(bottom, top)) for _ in range(6)]
        points.append(max(tries, key=lambda p: min((math.dist(p, q) for q in points), default=0)))
    return sorted(points, key=lambda point: -point[1])


def ripples(points, wide=40, colour=WHITE, opacity=.55):
    return line(' '.join(f'M{x - wide} {y} Q{x - wide / 2} {y - wide * .2} {x} {y} Q{x + wide / 2} {y - wide * .2} {x + wide} {y}'
                         for x, y in points), colour, 4, opacity)


def leaf(long=100, colour=LEAF, wide=.3):
    """Points upwards from its stalk."""
    w = long * wide
    return Drawing(solid(turned(f'M0 0 C{w} {long * .2} {w} {long * .65} 0 {long}'), colour, min(RIM, 1.4 + long * .02)),
                   long > 44 and line(f'M0 {long * .1} V{long * .78}', light(colour, .45), 1.5 + long * .012, .8))


def fan(long=110, colour=LEAF, count=7, angle=68, wide=.24):
    """Leaves from one root."""
    turns = sorted(spread(-angle, angle, count), key=abs)
    return Drawing(leaf(long * (1 - abs(turn) / 300), dark(colour, .14) if i % 4 in (1, 2) else colour, wide).at(turn=turn)
                   for i, turn in enumerate(turns))


def tufts(points, colour=PINE, opacity=.55):
    return line(' '.join(f'M{x - 10} {y + 12} L{x - 5} {y} M{x} {y + 18} V{y} M{x + 10} {y + 12} L{x + 5} {y}'
                         for x, y in points),
                colour, 3.5, opacity)


def bloom(x, y, radius=14, colour=PINK, heart=GOLD):
    petals = Drawing(dots([(x + u, y + v) for u, v in around(5, radius * .58, first=90)], radius * .46, colour))
    return Drawing(dot(x, y - 1.5, radius * .95, dark(colour, .3), .55), petals,
                   dot(x, y, radius * .3, CLAY if colour == heart else heart))


def rose(x, y, radius=14, colour=BERRY):
    r = radius
    return Drawing(oval(x, y, r, r * .92, colour),
                   line(f'M{x - r * .5} {y} Q{x} {y - r * .8} {x + r * .5} {y} '
                        f'Q{x + r * .2} {y + r * .7} {x - r * .15} {y + r * .15}',
                        dark(colour, .28), 2.2))


def tulip(colour=BERRY, high=56):
    return Drawing(line(f'M0 0 V{high}', PINE, 4), flat('M0 0 Q-20 12 -17 38 Q-4 24 0 8 Q6 22 18 32 Q18 10 0 0 Z', LEAF),
                   solid(turned('M0 -4 C15 -4 16 12 12 25 L5 16 L0 26'), colour, 2.2).at(0, high - 4))


def spike(colour=LILAC, high=90):
    """Lavender and lupins; wisteria when turned over."""
    florets = [(side * high * (.075 - i * .011), high * (.38 + i * .095), high * (.062 - i * .004)) for i in range(7)
               for side in ((-1, 0, 1) if i < 4 else (-1, 1))]
    return Drawing(line(f'M0 0 V{high * .5}', PINE, 3.5),
                   puff(florets, colour, False),
                   dots([(x - r * .15, y + r * .25) for x, y, r in florets[::2]], high * .026, light(colour, .55)))


def bush(colour=LEAF, flowers=None, flower=bloom):
    return Drawing(shadow(170), puff([(-50, 26, 30), (52, 26, 29), (-22, 52, 36), (22, 56, 34), (0, 28, 32)], colour),
                   flowers and [flower(x, y, 12, flowers) for x, y in ((-52, 32), (-22, 64), (22, 70), (0, 32), (48, 34))])


def foliage(rx, ry, colour=LEAF, seed=0):
    """A leafy mass about its middle."""
    random, r = Random(seed), min(rx, ry) * .42
    rim = [(x, y, r * random.uniform(.85, 1.12)) for x, y in around(int(2.3 * (rx + ry - 2 * r) / r), rx - r, ry - r, 10)]
    marks = scatter(seed, int(rx * ry / 2200) + 2, -rx * .66, -ry * .6, rx * .66, ry * .3)
    return Drawing(puff(rim + [(x, 0, min(rx, ry) * .74)
                               for x in spread(-max(0, rx - ry), max(0, rx - ry), 1 + int(2 * rx / ry))], colour, False),
                   flat([ellipse(x * .86 - 3, y * .86 + 3, s * .74, s * .6)[0] for x, y, s in rim if y - x * .5 > ry * .15],
                        light(colour, .55), .33),
                   line(' '.join(f'M{x - 11} {y} Q{x} {y - 13} {x + 11} {y}' for x, y in marks), dark(colour, .3), 3, .55))


def tree(colour=LEAF, fruit=None, seed=0):
    """330 high."""
    return Drawing(shadow(190),
                   curved('M-30 0 Q-13 24 -15 100 L-52 170 H-30 L0 128 L30 175 H50 L16 100 Q14 24 32 0 Q0 -8 -30 0 Z', WOOD),
                   foliage(128, 105, colour, seed).at(0, 232),
                   fruit and [ball(x, y, 10, fruit) for x, y in scatter(seed, 8, -88, 170, 88, 292)])


def blossom_tree(seed=0):
    trunk_and_crown = tree('#f9aec6', seed=seed).shapes[:-1]
    places = [(x, y) for x, y in scatter(seed, 30, -110, 145, 110, 320) if math.hypot(x / 112, (y - 232) / 90) < 1]
    return Drawing(trunk_and_crown, [bloom(*place, 9 + i % 3 * 2.5, (WHITE, '#ffdbe6')[i % 2], PINK)
                                     for i, place in enumerate(places)])


def pine(colour=PINE):
    return Drawing(shadow(130), box(0, 0, 24, 50, WALNUT),
                   [solid(turned(f'M0 {y + 115} Q{w * .4} {y + 45} {w} {y + 8} Q{w * .5} {y - 10} 0 {y - 8}'), colour)
                    for y, w in ((40, 84), (100, 66), (156, 46))])


def cypress(colour=PINE):
    return Drawing(shadow(80), box(0, 0, 14, 30, WALNUT), curved(turned('M0 18 C60 18 40 170 0 280'), colour),
                   line('M-18 80 Q-10 68 -2 80 M6 130 Q13 118 20 130 M-14 176 Q-8 166 -2 176 M8 54 Q16 42 24 54',
                        dark(colour, .3), 3, .6))


def frond(long=200, colour=LEAF):
    """Arches away to the right."""
    return Drawing(solid('M0 0 C36 84 160 84 200 -30 L170 -18 L166 8 L152 -12 L124 -5 L122 22 L106 -3 L76 -1 L74 24 L58 -1 '
                         'Q30 -2 0 0 Z', colour),
                   line('M8 6 C56 56 140 58 186 -4', light(colour, .45), 3)).at(size=long / 200)


def palm(high=430, lean=70):
    def point(t):
        return lean * t * t, high * t

    return Drawing(shadow(170), [curved(taper(0, 0, 40 - i * 1.6, 50 - i * 1.8, high / 8 + 8, 8), '#c8935a')
                                 .at(*point(i / 8), turn=-math.degrees(math.atan(2 * lean * (i + .5) / 8 / high)))
                                 for i in range(8)],
                   Drawing([frond(long, colour).at(turn=turn).mirrored()
                            for long, colour, turn in ((170, PINE, -32), (160, LEAF, 48), (215, LEAF, 6))],
                           [ball(x, y, 17, WALNUT) for x, y in ((-18, -8), (18, -8), (0, -24))]).at(*point(1)))


def hedge(wide, high=110, colour=LEAF, seed=0):
    marks = scatter(seed, int(wide * high / 3800), -wide / 2 + 22, 20, wide / 2 - 22, high - 30)
    return Drawing(solid(rect(0, 0, wide, high, 26), dark(colour, .08)),
                   flat(rect(0, high - 25, wide - 14, 20, 12), light(colour, .3), .8),
                   line(' '.join(f'M{x - 10} {y} Q{x} {y - 12} {x + 10} {y}' for x, y in marks), dark(colour, .32), 3, .6))


def vine(points, flowers=None, colour=LEAF, flower=rose):
    """Leaves along these points, and a flower at every other one."""
    return Drawing(line(polyline(points), dark(colour, .35), 4),
                   [leaf(32, dark(colour, .15) if side > 0 else colour, .45).at(x, y, turn=i * 67 + side * 80)
                    for i, (x, y) in enumerate(points) for side in (-1, 1)],
                   flowers and [flower(x, y, 13, flowers) for x, y in points[::2]])


def pot(colour=CLAY):
    """Its soil is 70 high."""
    return Drawing(shadow(90), curved(taper(0, 0, 54, 78, 60, 8), colour), box(0, 54, 90, 20, colour))


def urn(colour=STONE):
    """Its soil is 100 high."""
    return Drawing(shadow(90), curved(turned('M0 10 H22 Q8 20 10 32 C48 38 46 66 42 92 H0'), colour), box(0, 0, 62, 14, colour),
                   line('M-22 50 Q-28 64 -26 80 M0 46 V80 M22 50 Q28 64 26 80', dark(colour, .18), 3),
                   box(0, 88, 104, 15, colour))


def potted(colour=CLAY, leaves=LEAF, long=150):
    return Drawing(fan(long, leaves, 9, 62, .2).at(0, 62), pot(colour))


def potted_palm(colour=CLAY):
    return Drawing([Drawing(line(f'M0 60 Q0 {y * .8} {x} {y}', PINE, 5), frond(long, shade).at(x, y, turn=turn)).mirrored()
                    for x, y, long, turn,
                    shade in ((4, 190, 110, 52, PINE), (10, 160, 125, 20, LEAF), (10, 115, 105, 0, LEAF))], pot(colour))


def flower_urn(flowers=PINK, colour=STONE):
    return Drawing(urn(colour), Drawing(bush(LEAF, flowers).shapes[1:]).at(0, 96, .8))


def flower_bed(wide, colours=(BERRY, GOLD, PINK), kerb=STONE, flower=tulip):
    count = int(wide / 30)
    return Drawing(shadow(wide + 40), drum(0, 6, wide, 12, kerb),
                   flat(ellipse(0, 19, wide / 2 - 12, wide * TILT / 2 - 8), WALNUT),
                   [flower(colours[(i + row) % len(colours)]).at(x, 18 + y, turn=-x / wide * 16)
                    for row, (y, reach,
                              n) in enumerate(((wide * .07, .32, count - 2), (0, .41, count), (-wide * .08, .29, count - 3)))
                    for i, x in enumerate(spread(-wide * reach, wide * reach, n))])


def rock(colour='#b4b2c2'):
    return Drawing(shadow(130), solid(polygon([(-62, -4), (-48, 42), (-8, 66), (40, 52), (64, -4)], 16), colour),
                   flat(polygon([(-42, 38), (-8, 58), (30, 48), (-6, 34)], 8), light(colour, .5), .7))


def thicket(colour=PINE, flowers=PINK):
    """Large leaves, for a lower corner of the stage."""
    return Drawing(fan(300, dark(colour, .12), 7, 70).at(-130, -20), fan(220, colour, 7, 75).at(70, -30),
                   [bloom(x, y, r, flowers) for x, y, r in ((-150, 150, 30), (-30, 90, 36), (110, 110, 26))])


def pool(rx, ry, colour=WATER):
    """Water that lies about its middle."""
    return Drawing(plain(ellipse(0, 0, rx, ry), blend(dark(colour, .14), light(colour, .3)), dark(colour, .3)),
                   ripples([(-rx * .5, -ry * .1), (rx * .45, -ry * .25), (0, -ry * .55)], rx * .13))


def lily(flower=PINK):
    return Drawing(solid('M0 0 L30 -6 C44 14 -36 20 -36 0 C-36 -12 0 -16 18 -11 Z', LEAF, 2.4),
                   flower and [leaf(24, flower, .42).at(-6, 2, turn=turn) for turn in (-65, 65, -32, 32, 0)])


def topiary(edge=HEART, colour=LEAF, tub=WHITE):
    """A suit clipped from box, 260 high."""
    return Drawing(rod('M0 60 V140', WOOD, 10), pot(tub), solid(edge, colour, 2.4).at(0, 185, 1.55),
                   sign(edge, light(colour, .5), -7, 194, 100, .35),
                   line('M-34 190 Q-26 180 -18 190 M14 196 Q22 186 30 196 M-8 166 Q0 156 8 166', dark(colour, .3), 3, .6))
