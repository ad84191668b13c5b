"""The throne hall, where the king does his thinking: royal blue, marble and gold, the same on both sides."""

from ..stock import *

area = Area(2, 'Hearth')
throne, marble, lights, walls, glass, carpet, guards, study = area.plan(
    'Raise the throne', 'Lay the marble floor', 'Hang the chandelier', 'Paint the great hall', 'Mend the stained glass',
    'Roll out the red carpet', 'Polish the armour', 'Set up chess and globe')

floor = Floor(-50)
MARBLE = '#f3eee8'


def hall():
    bays = (-1160, -780, -390, 390, 780, 1160)
    return Drawing(wall(floor.back, '#4f68c8'), pattern(110, CROWN, '#6f88e0', 34, 120, .7), wainscot(floor.back, MARBLE, 120),
                   plain(arch(0, floor.back, 380, 560), blend('#1f2d66', '#33489c'), GOLD, 10),
                   [plain(arch(x, 86, 250, 430, True), blend('#33489c', '#4058b4'), '#8fa4ee', 5) for x in bays])


def colonnade():
    return Drawing([column(640, 62, MARBLE, GOLD).at(x, floor.back - 14) for x in (-970, -590, 590, 970)],
                   moulding(570, MARBLE, 44), moulding(560, GOLD, 12))


def stained(emblem, colour):
    random = Random(3)
    panes = [plain(polygon([(x + u, y + v) for u, v in around(4, 28, 40)]),
                   random.choice(('#9fe2ff', '#c9f2ff', '#ffe9a0', '#9fe2ff', '#c9b4ff')), '#5a6ab0', 2.4)
             for j, y in enumerate(range(0, 361, 40)) for x in range(-84 + j % 2 * 28, 100, 56)]
    return window(160, 310, [panes, plain(ellipse(0, 165, 62), '#fff6d0', GOLD, 8), badge(emblem, colour, 0, 165, 80)], MARBLE,
                  'pointed', (0, 0))


def dais():
    return Drawing(shadow(560, deep=20), block(0, 0, 500, 24, 30, MARBLE), block(0, 40, 400, 24, 40, MARBLE))


def seat():
    back = turned('M0 300 C30 300 34 272 62 268 C96 262 88 220 78 200 V80 H0')
    return Drawing(solid(back, GOLD), solid(back, BERRY).at(0, 26, .82),
                   dots([(0, 230), (-30, 200), (30, 200), (0, 170), (-30, 140), (30, 140)], 4.5, GOLD), crown().at(0, 318, .72),
                   solid('M62 50 H90 Q100 24 86 12 Q98 0 84 0 H68 Q76 24 62 50 Z', GOLD).mirrored(),
                   box(0, 40, 184, 32, GOLD, 10), badge(DIAMOND, SKY, 0, 54, 30),
                   box(0, 68, 150, 38, BERRY, 18), Drawing(box(88, 64, 24, 66, GOLD, 8), ball(90, 136, 20, GOLD)).mirrored())


def canopy():
    return Drawing(flat(rect(0, -400, 250, 400), blend('#d9d4ec', WHITE)),
                   [sign(SPADE, INK, x, y, 13, .8) for j, y in enumerate(range(-380, -40, 44))
                    for x in range(-100 + j % 2 * 25, 110, 50)],
                   drape(110, 410).at(-178).mirrored(), valance(370, BERRY, 3, 62), box(0, -6, 392, 24, GOLD, 10))


def knight(plume=BERRY):
    return Drawing(shadow(150), block(0, 0, 120, 22, 18, MARBLE), rod('M-66 30 V330', WALNUT, 6),
                   solid('M-66 370 L-56 334 L-58 322 Q-20 330 -26 288 Q-44 304 -62 298 H-70 L-76 334 Z', STEEL),
                   Drawing(curved(rect(19, 40, 28, 100, 10), STEEL), ball(19, 88, 13, STEEL), solid(arch(23, 28, 42, 22), STEEL),
                           rod('M42 204 L58 166 L62 150', STEEL, 18)).mirrored(),
                   curved(taper(0, 118, 84, 60, 34, 8), STEEL), curved(turned('M0 146 H28 Q50 190 38 222 H0'), STEEL),
                   box(0, 144, 66, 11, GOLD),
                   Drawing(oval(43, 212, 21, 17, GOLD)).mirrored(), ball(-64, 152, 12, STEEL),
                   solid('M0 288 C-8 336 54 340 56 282 Q40 304 16 284 Z', plume), curved(arch(0, 220, 64, 76), STEEL),
                   plain(rect(0, 246, 50, 18, 8), INK, GOLD), line('M-10 228 V238 M0 227 V238 M10 228 V238', IRON, 3),
                   arms(ROYAL).at(48, 128, .8))


def scrap():
    return Drawing(worn(block(0, 0, 120, 22, 18, MARBLE), curved(rect(-19, 30, 28, 90, 10), STEEL),
                        curved(turned('M0 0 H28 Q50 44 38 76 H0'), STEEL).at(30, 30, turn=-50),
                        Drawing(curved(arch(0, 0, 64, 76), STEEL), flat(rect(0, 26, 50, 18, 8), INK)).at(-50, -6, turn=60),
                        arms().at(70, 20, .7, -30)),
                   rod('M-70 10 L10 220', OLD_WOOD, 6))


def chess():
    def man(colour, is_king):
        return Drawing(curved(turned('M0 0 H14 Q4 12 5 30 H0'), colour, 2),
                       badge(CROWN, colour, 0, 38, 26) if is_king else ball(0, 34, 8, colour))

    squares = Drawing(flat(rect(0, 0, 6, 4), CREAM),
                      flat([rect(i - 2.5, j, 1, 1)[0] for i in range(6) for j in range(4) if (i + j) % 2], WALNUT))
    return Drawing(pouffe(BERRY).at(-120, 10, .85), round_table(200, WOOD),
                   squares.warp(lambda x, y: (x * (24 - y * 1.2), 108 + y * 9.5)),
                   [man(colour, is_king).at(x, y)
                    for x, y, colour,
                    is_king in ((-44, 134, IRON, False), (-12, 136, IRON, True), (48, 128, WHITE, False),
                                (18, 114, WHITE, True))])


def globe():
    lands = Drawing(flat(smooth([(-60, 40), (-14, 54), (-4, 20), (-30, 4), (-6, -20), (-24, -56), (-44, -10)]), LIME),
                    flat(smooth([(10, 50), (64, 40), (70, -4), (44, 0), (36, -44), (10, -10), (24, 16)]), LIME))
    return Drawing(shadow(150), rod('M0 50 C24 54 26 6 52 2', WOOD, 9).mirrored(),
                   curved(turned('M0 26 Q16 34 9 54 Q20 70 7 92 H0'), WOOD),
                   Drawing(oval(0, 0, 66, 66, SKY), lands.inside(ellipse(0, 0, 64)), gleam('M-48 20 Q-40 44 -16 52', 6),
                           rod(polyline(around(14, 78, first=-100, last=100)), GOLD, 7)).at(0, 168, turn=-18),
                   book_pile().at(100, -4, .9))


tiled = floor.tiles(MARBLE, '#a9b8e6', 190, '#8b98c8', diagonal=True)
marble.cover(shabby_floor(tiled, floor), tiled)
marble.icon = floor.sample(tiled)
walls.cover([shabby_wall(hall(), floor.back), worn(colonnade())], [hall(), colonnade()])
walls.pair(banner(BERRY, HEART, 110, 250), 780, 400, comes='Drop')
walls.icon = wall_sample(Drawing(hall(), colonnade()).at(-660), 10)

for x, emblem, colour in ((-390, HEART, BERRY), (390, SPADE, ROYAL)):
    glass.mend([worn(window(160, 310, flat(rect(0, 0, 160, 310), '#4a5068'), MARBLE, 'pointed')), boards(210).at(0, 130)],
               stained(emblem, colour), x, 110)

throne.ruin(cobweb(170), -186, 400)
throne.add(canopy(), 0, 390, comes='Drop')
area.fixed(dais(), 0, -140)
runner = Drawing(flat(rect(0, -floor.depth, 210, floor.depth - 255), blend('#c2304c', '#e04a62')),
                 line(f'M-88 -255 V{-floor.depth} M88 -255 V{-floor.depth}', GOLD, 9),
                 [sign(DIAMOND, GOLD, 0, y, 80, .85) for y in range(-380, -1200, -150)])
carpet.ruin([lumber(200).at(20, -290), puddle(220).at(-60, -420)])
carpet.add([floor.lay(runner),
            [[flat(taper(0, y, below, above, high), colour),
              line(f'M{below * .42} {y} L{above * .42} {y + high}', GOLD, 8).mirrored()]
             for y, high, below, above,
             colour in ((-142, 26, 238, 238, '#a82642'), (-116, 16, 238, 224, BERRY),
                        (-100, 24, 224, 224, '#a82642'),
                        (-76, 36, 224, 200, BERRY))]], comes='Fade')
carpet.icon = Drawing(solid(taper(0, 0, 220, 150, 130), BERRY), line('M90 4 L62 128', GOLD, 8).mirrored(),
                      sign(DIAMOND, GOLD, 0, 56, 56), box(0, 116, 176, 56, BERRY, 26))
throne.mend(dust_sheet(200, 250), seat(), 0, -66, 1.05)
throne.icon = seat()

guards.ruin(scrap(), 290, -170)
guards.ruin(scrap().flip(), -290, -170)
guards.pair(knight().flip(), 285, -175, .92)

lights.ruin(spider(330), 230, HIGH)
lights.ruin(toppled(chandelier(100), 24), 740, -330, .9)
for x in (-590, 590):
    lights.add(chandelier(500), x, HIGH, .8, comes='Drop', idle='Sway')
lights.icon = chandelier(130)

study.mend([crate().at(-50), barrel().at(70, -10, .9)], chess(), -470, -315, 1.1)
study.mend([rubble(170), bucket().at(-40, -20)], globe(), 480, -315, 1.1)
walls.pair(flower_urn(WHITE, GOLD), 780, -130, 1.1)
lights.pair([shadow(90), drum(0, 4, 64, 8, GOLD), rod('M0 12 V110', GOLD, 7), ball(0, 60, 10, GOLD), candelabra().at(0, 104)],
            850, -620, 1.7)
