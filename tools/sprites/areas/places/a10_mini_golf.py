"""An autumn park, seen from higher up, with three lanes that wind between toys."""

from ..stock import *

area = Area(10, 'Garden')
greens, mill, rake, kiosk, loop, hazard, dragon, flags, toadstools, cart = area.plan(
    'Lay the green carpet', 'Build the windmill', 'Rake the leaves', 'Open the ticket booth', 'Bend the loop',
    'Fill the duck pond', 'Wake the dragon', 'Raise the flags', 'Plant the toadstools', 'Park the golf cart')

BACK, FLAT = 170, .58
AUTUMN = '#f2953a', '#e2583e', '#f8c244'
LANES = ('M-560 -250 C-420 -300 -300 -290 -150 -270', 'M50 -290 C200 -300 330 -270 390 -200 C430 -150 480 -125 540 -125',
         'M-290 -90 C-130 -130 0 -90 0 50')
HOLES = (-150, -270), (540, -130), (-290, -90)
GROUND = rect(0, -HIGH, 2 * WIDE, HIGH + BACK)


def park():
    return Drawing(band(BACK, HIGH, '#74c4e8', '#c8e8ec', '#ffeec4'),
                   hills((330, 290, 320, 270, 300, 340, 300), '#f4cf9c', '#eeb87c', bottom=BACK),
                   [tree(AUTUMN[i % 3], seed=i).tint('#ffe4b8', .22).at(x, BACK - 10, .56 + i * 7 % 4 * .06)
                    for i, x in enumerate(spread(-1230, 1230, 13)) if i != 6])


def lane(course, colour, kerb):
    """Laid out as seen from above and then flattened, so that it looks narrower where it runs across."""
    points = [(x, y / FLAT) for x, y in corners(outline(course)[0], 12)]
    headings = [math.degrees(math.atan2(b[1] - a[1], b[0] - a[0])) for a, b in zip(points[:1] + points, points[1:] + points[-1:])]

    def edge(reach):
        def half(path, turns):
            offsets = [around(1, reach, first=turn - 90)[0] for turn in turns]
            cap = around(12, reach, first=turns[-1] - 75, last=turns[-1] + 75)
            return [(x + u, (y + v) * FLAT) for (x, y), (u, v) in zip(path + path[-1:] * len(cap), offsets + cap)]

        return polygon(half(points, headings) + half(points[::-1], [turn + 180 for turn in headings[::-1]]))

    return Drawing(shade(edge(92)).at(4, -16), plain(edge(86), dark(kerb)).at(0, -10), solid(edge(86), kerb),
                   flat(edge(72), dark(colour, .3)),
                   flat(edge(68), blend(light(colour, .25), dark(colour, .08))).at(0, -3),
                   flat(edge(36), light(colour, .5), .18).at(0, -3))


def lawn(rx, ry):
    return Drawing(plain(smooth([(x * (1 + i % 3 * .08), y * (1 + i % 2 * .2)) for i, (x, y) in enumerate(around(9, rx, ry))]),
                         blend('#c8d060', '#a4bc4c'), '#8c9c3c'),
                   tufts(scatter(rx, int(rx / 30), -rx * .7, -ry * .6, rx * .7, ry * .4), '#6c8434'))


def gravel():
    lawns = ((-470, 60, 400, 84), (450, 50, 330, 90), (-1000, -170, 300, 100), (1020, -110, 290, 110), (760, -520, 380, 110),
             (-820, -540, 380, 110))
    shrubs = ((-760, 90, .9), (-900, -140, 1.1), (-1080, -190, .9), (660, 90, .8), (190, 110, .6), (900, -100, 1.1),
              (1100, -130, .9), (820, -540, 1.6))
    return Drawing(flat(GROUND, blend('#fbe4b0', '#e8b878')), fence(2 * WIDE, high=70).at(0, BACK - 14),
                   dots(scatter(3, 90, -WIDE, -HIGH, WIDE, 130), 4, '#d8a868'),
                   [lawn(rx, ry).at(x, y) for x, y, rx, ry in lawns],
                   [bush(AUTUMN[i % 3], CREAM).at(*place) for i, place in enumerate(shrubs)],
                   bench(BERRY).at(-730, -130, .7), fallen_leaves(scatter(2, 24, -WIDE, -HIGH, WIDE, -380)))


def fallen_leaves(points):
    return [leaf(30, AUTUMN[i % 3], .5).at(turn=i * 77).stretch(1, .6).at(x, y) for i, (x, y) in enumerate(points)]


def windmill():
    return Drawing(shadow(220), curved(taper(0, 0, 180, 112, 220, 8), CREAM), bricks(-60, 20, 60, 200, OAK, 8, 26),
                   solid(arch(0, 0, 84, 84), BERRY), flat(arch(0, 0, 60, 70), '#3a2440'),
                   plain(ellipse(0, 128, 15), SKY, NAVY), curved(arch(0, 214, 140, 84, True), ROYAL))


def sails():
    sail = Drawing(plain(rect(22, 40, 44, 116, 3), WHITE, BERRY, 4),
                   line('M0 69 H44 M0 98 H44 M0 127 H44 M22 40 V156', BERRY, 2.4), rod('M0 0 V160', WOOD, 7))
    return Drawing([sail.at(turn=turn) for turn in (35, 125, 215, 305)], ball(0, 0, 16, GOLD))


def putter(grip=BERRY):
    return Drawing(rod('M0 6 V130', STEEL, 4), rod('M0 104 V140', grip, 8), box(10, 0, 34, 13, STEEL))


def booth():
    return Drawing(shadow(260), box(0, 0, 200, 200, TEAL), plain(rect(0, 92, 150, 90, 8), '#245060', CREAM, 6),
                   [ball(x, 106, 11, c) for x, c in ((-40, WHITE), (-14, PINK), (12, GOLD), (38, SKY))],
                   box(0, 80, 190, 14, OAK), line('M-60 10 V70 M-20 10 V70 M20 10 V70 M60 10 V70', dark(TEAL), 3),
                   awning(250, GOLD, WHITE, 56, 6).at(0, 196),
                   ball(0, 276, 32, WHITE), dots([(x, 274 + y) for x, y in around(6, 18) + [(0, 0)]], 3.4, STEEL),
                   putter().at(124, 0, turn=8), putter(ROYAL).at(146, -4, turn=12))


def looping(colour=BERRY):
    track = 'M-110 4 C-10 -6 72 20 72 84 C72 170 -72 170 -72 84 C-72 20 10 -6 110 4'
    return Drawing(shadow(220), rod('M-62 0 V60 M62 0 V60', STEEL, 7), rod(track, colour, 24), line(track, GOLD, 7),
                   ball(34, 108, 11, WHITE))


def duck():
    return Drawing(gleam('M-36 0 Q0 -10 36 0', 3),
                   solid('M-36 34 Q-10 22 14 28 C44 24 36 -2 10 -2 H-10 Q-34 2 -36 34 Z', '#ffdc4a'),
                   solid('M30 46 L50 40 L30 34 Z', ORANGE, 2),
                   oval(18, 42, 17, 17, '#ffdc4a'), eye(23, 46, 3), line('M-16 16 Q-2 4 8 16', ORANGE, 2.4))


def serpent(colour=PURPLE, is_awake=True):
    def spines(points):
        return [solid('M-13 0 L0 26 L13 0 Z', GOLD, 2.4).at(x, y, turn=turn) for x, y, turn in points]

    return Drawing(shadow(330, 50),
                   spines([(36, 86, 50), (80, 112, 0), (124, 86, -50), (-32, 120, -80), (-34, 160, -70), (-56, 208, -30)]),
                   rod('M176 10 Q214 20 204 74', colour, 20), solid(HEART, GOLD).at(202, 88, .4, 190),
                   rod('M36 14 C30 120 130 120 124 14', colour, 42),
                   rod('M-50 16 C-80 70 -40 130 -66 170', colour, 52),
                   line('M-64 14 C-92 66 -58 110 -72 140', light(colour, .6), 16),
                   solid('M-96 206 L-84 246 L-72 208 Z', CREAM, 2.4),
                   solid('M-36 176 C-36 226 -106 226 -120 194 C-180 204 -186 140 -130 138 C-90 132 -36 132 -36 176 Z', colour),
                   line('M-156 156 Q-120 144 -92 160', rim_of(colour), 3.5), dot(-150, 178, 4, rim_of(colour)),
                   dot(-72, 166, 10, PINK, .8),
                   [oval(-94, 190, 13, 15, WHITE), eye(-97, 189, 7)] if is_awake
                   else line('M-108 190 Q-96 180 -84 190', INK, 3.5))


def pin(colour):
    return Drawing(plain(ellipse(0, 0, 21, 9), '#22303c', WHITE), solid('M0 150 L70 124 L0 98 Z', colour),
                   dot(22, 124, 9, WHITE), rod('M0 0 V152', WHITE, 4), ball(-40, -4, 9, WHITE))


def toadstool(colour=BERRY):
    return Drawing(shadow(110), curved(turned('M0 -4 Q30 -4 28 10 L18 80 H0'), CREAM),
                   solid(turned('M0 150 C50 150 78 110 78 80 Q60 62 0 62'), colour),
                   flat([ellipse(x, y, r, r * .8)[0] for x, y, r in ((-40, 100, 14), (4, 126, 13), (44, 96, 12), (0, 86, 9))],
                        CREAM))


def buggy():
    return Drawing(shadow(280, deep=16),
                   [putter(grip).at(0, -140).at(-116 + i * 10, 50, .9, 190 - i * 9)
                    for i, grip in enumerate((BERRY, ROYAL, GOLD))], box(-118, 54, 44, 84, BERRY, 12),
                   rod('M-86 80 V196 M88 84 L66 196', STEEL, 7), box(-62, 84, 24, 66, OAK, 10), box(-34, 78, 76, 22, OAK, 10),
                   rod('M56 84 L32 126 M20 120 L44 134', IRON, 5),
                   solid('M-104 28 V84 H4 L14 52 H44 L54 92 Q124 90 128 28 Z', SKY), ball(116, 62, 9, GLOW),
                   box(-10, 190, 200, 20, WHITE, 10),
                   [[oval(x, 26, 28, 28, IRON), ball(x, 26, 12, WHITE)] for x in (-60, 82)])


area.fixed(park())
area.fixed(cloud(below='#f8ecd8'), -330, 440, .7, idle='Drift')
area.fixed(cloud(below='#f8ecd8'), 520, 440, .8, idle='Drift')
rake.cover([flat(GROUND, blend('#b09468', '#8a7050')), broken(fence(2 * WIDE, high=70), 200, 0).at(0, BACK - 14),
            worn(fallen_leaves(scatter(1, 150, -WIDE, -HIGH, WIDE, 130)), share=.3)],
           gravel())
heap = Drawing(foliage(110, 56, AUTUMN[0], 2).at(0, 44), fallen_leaves(scatter(4, 12, -80, 10, 80, 80)),
               rod('M70 30 L130 200', WOOD, 7),
               rod(' '.join(f'M76 46 L{x} {-2 - (x - 60) * .3}' for x in range(24, 100, 14)), TEAL, 3))
rake.add(heap, -820, -520, 1.1)
rake.icon = heap

for course in LANES:
    greens.ruin(lane(course, '#8c8468', OLD_STONE), covered=True)
    greens.add(lane(course, '#4cc45c', WHITE), comes='Fade')
greens.icon = Drawing(lane('M-80 -50 C0 -40 0 40 70 50', '#4cc45c', WHITE), plain(ellipse(70, 48, 21, 9), '#22303c', WHITE),
                      ball(-70, -44, 12, WHITE))

mill.mend([stump(170, 150), plank(170).at(60, 50, turn=50), rubble(120).at(-70, -10)], windmill(), 0, 60, .9)
mill.add(sails(), 0, 262, .9, idle='Spin')
mill.icon = Drawing(windmill(), sails().at(0, 224))
kiosk.mend([broken(booth(), 190, .3), boards(190).at(0, 120)], booth(), -500, 10)
toadstools.ruin([weeds().at(-30), weeds().at(40, -10, 1.3)], -230, 70)
for x, y, size, colour in ((-210, 60, .95, BERRY), (-290, 40, .6, ORANGE), (-150, 20, .45, BERRY)):
    toadstools.add(toadstool(colour), x - 10, y + 16, size)
dragon.mend([worn(serpent(is_awake=False), share=1), crack(70).at(-60, 130), weeds().at(80, 0)], serpent(), 400, 24)
hazard.ruin([worn(pool(140, 50, '#8a7c5c')), crack(70).at(-30, 6, turn=80)], 180, -120, covered=True)
hazard.add([rod(ellipse(0, 0, 144, 54), STONE, 12), pool(140, 50), lily().at(80, -14, .8)], 180, -120, comes='Fade')
hazard.add([duck(), duck().at(-66, -6, .55)], 170, -130, idle='Bob')
hazard.icon = Drawing(pool(80, 28), duck().at(0, -6, 1.2))
for (x, y), colour in zip(HOLES, (GOLD, BERRY, ROYAL)):
    flags.mend(worn(rod('M0 0 L26 70', WHITE, 4), flat(ellipse(0, 0, 21, 9), INK)), pin(colour), x, y)
for x, y, colour in ((130, -280, ROYAL), (215, -300, BERRY), (290, -250, GOLD)):
    loop.add([shadow(60), drum(0, 0, 46, 24, colour, WHITE), dot(0, 25, 6, colour)], x, y)
loop.icon = looping()
loop.mend(broken(looping(), 70, .5), looping(), -390, -290)
cart.mend([broken(buggy(), 110, -.2).at(turn=-5), weeds().at(90, -10)], buggy().flip(), 560, -360, .85)
