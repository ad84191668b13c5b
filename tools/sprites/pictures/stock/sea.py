"""What lives in the water. Who swims lies about its middle and looks to the right; what grows stands on its origin."""

from areas.stock import *

from .beasts import SOOT, bright_eye, face, skull, smile, snout


def fish(colour=GOLD, fins=None, bands=None):
    fins, edge = fins or dark(colour, .1), ellipse(0, 0, 56, 36)
    stripes = bands and [plain(f'M{x - w} 44 Q{x - w - 12} 0 {x - w} -44 H{x + w} Q{x + w - 12} 0 {x + w} 44 Z', bands, SOOT, 2)
                         for x, w in ((-32, 5), (-4, 8), (24, 5))]
    return Drawing(solid('M-46 0 C-70 40 -98 34 -84 0 C-98 -34 -70 -40 -46 0 Z', fins), solid('M-34 24 C-30 60 14 58 24 28 Z', fins),
                   solid('M-22 -28 Q-20 -56 10 -32 Z', fins), solid(edge, colour), Drawing(stripes).inside(ellipse(0, 0, 55, 35)),
                   solid('M10 -8 C-16 6 -20 -28 10 -12 Z', fins, 2), dot(36, 8, 9, WHITE), bright_eye(37, 8), smile(43, -11, 7))


def clownfish():
    return fish('#ff8a2a', bands=WHITE)


def shoal(points, colour, size=1, opacity=.6):
    """Far away."""
    return Drawing(flat('M-14 0 L-26 9 V-9 L-14 0 Q4 -16 20 0 Q4 16 -14 0 Z', colour, opacity).at(x, y, size) for x, y in points)


def pufferfish():
    spines = [point for pair in zip(around(16, 68), around(16, 50, first=11)) for point in pair]
    return Drawing(solid(polygon(spines), ORANGE, 2), solid('M50 0 Q84 26 80 -14 Z', CORAL).mirrored(), oval(0, 0, 54, 52, GOLD),
                   flat('M-51 -10 Q0 -22 51 -10 C42 -64 -42 -64 -51 -10 Z', CREAM), face(22, 12, 8), oval(0, -10, 7, 6, CORAL))


def turtle():
    skin, back = '#8fd69a', '#b9793c'
    flipper = 'M14 8 C20 -30 -20 -70 -66 -74 C-44 -46 -30 -20 -18 6 Z'
    return Drawing(solid(flipper, dark(skin, .15)).at(62, -8, .7, 50), solid(flipper, skin).at(-62, -6, .6, -36),
                   solid('M60 16 Q80 20 90 34 C116 62 158 34 142 8 C128 -10 90 -14 56 -18 Z', skin), oval(0, -8, 78, 20, CREAM),
                   solid('M-84 0 C-70 84 60 88 78 4 Q0 -18 -84 0 Z', back),
                   [solid(polygon(points, 6), light(back, .25), 2) for points in ([(-24, 54), (18, 56), (28, 28), (0, 8), (-32, 26)],
                    [(-34, 50), (-42, 24), (-70, 10), (-60, 34)], [(28, 52), (54, 34), (66, 12), (38, 26)],
                    [(-38, 17), (-10, 1), (-62, 3)], [(32, 19), (58, 5), (10, 1)])],
                   solid(flipper, skin).at(38, -12), dots([(22, -34), (8, -52), (30, -22)], 4, dark(skin, .2)),
                   bright_eye(120, 26, 6.5),
                   line('M118 8 Q130 3 141 11', INK, 2.4))


def octopus(colour='#e9709a'):
    arms = ('M30 64 C80 50 84 110 112 104 Q126 96 116 84', 'M26 54 C60 14 96 16 116 36 Q122 52 106 52', 'M16 50 C30 4 60 -6 78 4',
            'M6 50 Q4 8 24 0')
    return Drawing([rod(arm, dark(colour, .1 - i * .03), 17).mirrored() for i, arm in enumerate(arms)],
                   dots([(62, 27), (78, 22), (94, 23), (38, 14), (52, 4), (74, 72), (86, 88)], 3.4, CREAM).mirrored(),
                   solid(turned('M0 176 C70 176 72 96 42 60 Q26 42 0 42'), colour), face(22, 98, 8), smile(0, 80, 11),
                   dots([(20, 152), (36, 138), (22, 134)], 5, light(colour, .4)), gleam('M-42 132 Q-36 156 -14 163', 6))


def jellyfish(colour=PINK):
    return Drawing(line(' '.join(f'M{x} 0 C{x - 22} -40 {x + 22} -70 {x} -110 Q{x - 10} -128 {x - 2} -146' for x in (-38, -2, 36)),
                        light(colour, .5), 3, .85),
                   rod('M-18 0 C-36 -30 0 -56 -20 -96 M18 0 C0 -30 36 -60 16 -104', colour, 8),
                   solid('M-58 4 C-62 88 62 88 58 4 Q48 -12 35 0 Q23 -14 12 -2 Q0 -14 -12 -2 Q-23 -14 -35 0 Q-48 -12 -58 4 Z',
                         colour),
                   gleam('M-42 32 Q-34 54 -12 58', 6), face(18, 26, 5), smile(0, 17, 7))


def seahorse(colour=GOLD):
    return Drawing(solid('M-18 10 L-54 26 Q-62 0 -50 -22 L-16 -14 Z', CORAL),
                   solid('M-24 60 L-38 76 L-22 80 L-24 100 L-6 94 L4 110 L14 90 Z', CORAL),
                   rod('M-6 -36 C-22 -76 -4 -104 20 -98 C40 -90 30 -66 14 -74', colour, 13),
                   solid('M-18 -48 C-30 -10 -16 20 -24 52 C-28 100 28 104 36 72 L64 66 Q70 56 62 50 L16 46 C54 14 40 -30 0 -52',
                         colour),
                   line('M14 26 L28 28 M14 12 H34 M12 -2 L33 -6 M6 -16 L24 -22', dark(colour, .22), 2.6), bright_eye(14, 72),
                   dot(6, 58, 6, '#ff7d8e', .45))


def dolphin(colour='#5fa8e6'):
    return Drawing(solid('M-20 44 Q-30 70 -48 82 Q-4 84 20 48 Z', dark(colour, .08)),
                   solid('M-98 -20 Q-128 -10 -146 -30 Q-122 -34 -114 -42 Q-112 -56 -118 -72 Q-90 -60 -88 -30 Z', dark(colour, .08)),
                   solid('M-104 -28 C-70 60 70 84 104 14 Q132 8 130 -4 C90 -20 40 -14 0 -12 Q-54 -8 -94 -38 Z', colour),
                   flat('M126 -4 C90 -17 40 -12 0 -10 Q-30 -8 -56 -16 Q10 20 84 2 Z', '#e8f5ff'),
                   solid('M40 2 Q30 -34 4 -42 Q8 -18 14 4 Z', colour),
                   line('M84 6 Q98 -4 126 -1', INK, 2.2), bright_eye(76, 22, 5.5), gleam('M-30 32 Q10 52 52 44', 5, .4))


def whale(colour='#4a7fd0'):
    return Drawing(solid('M-140 56 Q-190 56 -196 104 Q-160 104 -146 84 Q-130 110 -96 108 Q-96 66 -128 56 Z', colour),
                   solid('M-146 68 C-150 -30 -60 -72 40 -70 C120 -68 156 -40 154 6 C150 90 30 92 -30 50 Q-112 -4 -124 68', colour),
                   flat('M152 -6 C146 -46 110 -67 40 -68 Q-40 -68 -88 -40 Q0 -46 56 -22 Q104 -26 152 -6 Z', '#dff0ff'),
                   line('M136 -28 Q90 -46 30 -42 M116 -46 Q70 -58 0 -54', '#a4c4ec', 2.4), line('M56 -12 Q90 -32 152 -6', INK, 2.6),
                   solid('M24 -30 Q14 -90 -40 -102 Q-36 -60 -14 -28', colour), bright_eye(62, 8, 7), dot(44, -6, 9, '#ff7d8e', .4),
                   dots([(10, 44), (28, 54), (-6, 34), (30, 38)], 4, light(colour, .45)), gleam('M64 60 Q106 60 128 36', 6, .35))


def seal(colour='#b4bdd4'):
    return Drawing(shadow(210, -10),
                   solid('M-84 16 Q-122 22 -128 56 Q-108 54 -100 42 Q-98 62 -80 68 Q-70 40 -72 20 Z', dark(colour, .1)),
                   solid('M-92 24 C-50 50 -10 50 12 100 H80 C96 30 70 0 20 0 Q-70 -4 -92 24 Z', colour),
                   dots([(-40, 26), (-22, 36), (-16, 20), (-58, 20)], 4, dark(colour, .18)),
                   solid('M24 34 Q14 4 -6 -4 Q40 -10 50 26', colour),
                   Drawing(skull(colour, 41, 36), flat(ellipse(0, -15, 19, 12), WHITE), face(18, 4, 6.5), snout(-8),
                           line('M16 -13 L46 -9 M16 -18 L44 -23', INK, 1.2).mirrored()).at(48, 104, 1, -8))


def coral(colour=CORAL):
    return rod('M0 0 V50 Q-4 90 4 126 M0 30 Q-44 36 -46 92 M-36 50 Q-66 52 -72 72 M0 46 Q42 52 42 108 M32 64 Q62 64 68 86 M0 84 Q-20 90 -22 112',
               colour, 14)


def sponges(colour=LILAC):
    return Drawing(Drawing(curved(taper(0, 0, 22, 36, high, 8), colour),
                           oval(0, high - 2, 17, 7, dark(colour, .35))).at(x, 0, 1, -x * .6)
                   for x, high in ((-22, 80), (24, 96), (0, 124), (6, 52)))


def anemone(colour=PINK):
    tips = around(13, 84, 84, 8, 172) + around(8, 52, 56, 20, 160)
    return Drawing([rod(f'M{x * .3} 0 Q{x * .5} {y * .9} {x} {y + 14}', colour if i < 13 else light(colour, .3), 12)
                    for i, (x, y) in enumerate(tips)],
                   dots([(x, y + 14) for x, y in tips], 4, WHITE, .7))


def kelp(high=300, colour='#2fae86'):
    steps = int(high / 50)
    return Drawing(line(f'M0 0 Q14 {high / 4} 0 {high / 2} Q-14 {high * .75} 0 {high}', dark(colour, .2), 5),
                   [flat('M0 0 C26 10 10 50 34 78 C-8 64 -10 26 0 0 Z', colour).stretch((-1) ** i, 1).at(0, y, 1, -16 * (-1) ** i)
                    for i, y in enumerate(spread(10, high - 10, steps * 2))])


def bubbles(points):
    """Each point is (x, y, radius)."""
    edge = [ellipse(*point)[0] for point in points]
    return Drawing(flat(edge, WHITE, .16), line(edge, WHITE, 2, .65),
                   flat([ellipse(x - r * .35, y + r * .35, r * .22)[0] for x, y, r in points], WHITE))


def scallop(colour='#fbb4c0'):
    rib = 'M0 0 L-15 88 C-16 112 16 112 15 88 Z'
    return Drawing(solid(taper(0, -8, 56, 40, 26, 6), dark(colour, .08)),
                   [solid(rib, light(colour, i // 2 % 2 * .4), 2.2).at(0, 0, 1 - abs(turn) / 420, turn)
                    for i, turn in enumerate((-54, 54, -36, 36, -18, 18, 0))])


def oyster():
    return Drawing(scallop().at(0, 18, 1.05), oval(0, 22, 70, 22, '#e886a6'), flat(ellipse(0, 27, 56, 13), '#ffe3ec'),
                   glow(0, 48, 60, WHITE),
                   ball(0, 48, 24, '#f4f4ff'))
