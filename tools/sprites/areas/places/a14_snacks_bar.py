"""A sweet shop of a bar, in strawberry, mint and vanilla."""

from ..stock import *

area = Area(14, 'Hearth')
bar, tiles, paint, stools, cakes, popcorn, canopy, menu, ices, gum = area.plan(
    'Build the counter', 'Tile the floor', 'Paint the walls', 'Line up the stools', 'Bake the cakes', 'Start the popcorn cart',
    'Put up the awning', 'Hang the menu', 'Serve the ice cream', 'Fill the gumball machine')

floor = Floor(-80)
ROSE, PISTACHIO, COCOA = '#ffb8cc', '#7cd8bc', '#8a5238'
SWEETS = BERRY, GOLD, SKY, LIME, LILAC, ORANGE, WHITE


def walls():
    drips = ' '.join(f'C{x} {y} {x + 80} {y} {x + 80} 480' for i, x in enumerate(range(-WIDE, WIDE, 80))
                     for y in [(400, 510, 430, 520)[i % 4]])
    grid = ' '.join([f'M{x} {floor.back} V90' for x in range(-WIDE, WIDE, 56)] + [f'M{-WIDE} {y} H{WIDE}' for y in (-24, 32)])
    return Drawing(band(floor.back, HIGH, '#f898b8', ROSE, '#ffd4dc'), pattern(130, ellipse(0, 0, 50), WHITE, 22, 110, .5),
                   plain(f'M{-WIDE} {HIGH} V480 {drips} V{HIGH} Z', CREAM, OAK),
                   [line('M-9 0 H9', SWEETS[i % 6], 8).at(x, y, turn=i * 50)
                    for i, (x, y) in enumerate(scatter(1, 50, -WIDE, 520, WIDE, HIGH))],
                   band(floor.back, 90, light(PISTACHIO, .3), PISTACHIO), line(grid, WHITE, 3, .7), moulding(86, WHITE, 18),
                   moulding(floor.back, WHITE, 16))


def counter():
    return Drawing(shadow(700, deep=20), box(0, 0, 620, 150, CREAM, 20),
                   [flat(rect(x, 20, 30, 126), '#f8708c') for x in spread(-270, 270, 10)], box(0, 0, 630, 24, STEEL, 10),
                   oval(0, 84, 50, 50, PISTACHIO), badge(CROWN, GOLD, 0, 84, 56),
                   block(0, 142, 660, 22, 36, PISTACHIO, WHITE, 10))


def doughnut(icing=PINK):
    return Drawing(oval(0, 0, 40, 38, OAK),
                   solid(smooth([(x * (1 + i % 2 * .2), y * (1 + i % 2 * .2) + 2) for i, (x, y) in enumerate(around(14, 30))]),
                         icing, 2), plain(ellipse(0, 2, 10), COCOA),
                   [line('M-3 0 H3', SWEETS[i], 3.5).at(x, y + 2, turn=i * 70) for i, (x, y) in enumerate(around(7, 22))])


def cupcake(icing):
    return Drawing(solid(taper(0, 0, 26, 38, 22, 3), SKY, 2), puff([(-10, 28, 10), (10, 28, 10), (0, 38, 11)], icing, False),
                   ball(0, 52, 5, BERRY))


def tiered_cake():
    return Drawing(drum(0, 2, 50, 14, WHITE), plate(150).at(0, 18), drum(0, 26, 116, 42, COCOA, PINK),
                   drum(0, 70, 80, 36, PINK, CREAM), drum(0, 108, 46, 28, CREAM, PINK),
                   [ball(x, 66 + y, 7, WHITE) for x, y in around(7, 52, 15, 185, 355)], ball(0, 148, 11, BERRY))


def burger():
    return Drawing(box(0, 0, 84, 18, OAK, 9), box(0, 15, 90, 15, COCOA, 7), flat('M-44 32 H44 L22 18 L8 28 L-16 18 Z', GOLD),
                   rod('M-42 35 Q-30 27 -20 35 Q-8 27 2 35 Q14 27 22 35 Q34 27 42 35', LIME, 5),
                   solid(arch(0, 38, 86, 38), OAK), dots([(-18, 58), (2, 66), (20, 56)], 2.6, CREAM))


def milkshake(colour=PINK):
    return Drawing(line('M6 60 L18 104', BERRY, 5), puff([(-12, 68, 11), (12, 68, 11), (0, 78, 12)], WHITE, False),
                   ball(-2, 94, 6, BERRY), curved(turned('M0 0 H16 Q4 8 8 14 Q22 40 22 64 H0'), colour, 2.4))


def cone(scoops=(PINK, PISTACHIO, COCOA)):
    wafer = polygon([(0, 0), (44, 120), (-44, 120)], 8)
    return Drawing(solid(wafer, OAK),
                   line(' '.join(f'M{x} 0 L{x + 120} 120 M{-x} 0 L{-x - 120} 120' for x in range(-150, 10, 26)), dark(OAK), 2.4)
                   .inside(wafer),
                   [puff([(0, 146 + i * 52, 44 - i * 3)] + [(x, 122 + i * 52, 15) for x in (-34, -12, 12, 34)], colour)
                    for i, colour in enumerate(scoops)], scoops and ball(0, 296, 13, BERRY))


def freezer():
    return Drawing(shadow(290, deep=16), plain(taper(0, 110, 240, 210, 76, 14), '#e0f6ff', '#7fa5c4'),
                   [puff([(x - 12, 124, 16), (x + 12, 124, 16), (x, 140, 17)], colour)
                    for x, colour in zip(spread(-81, 81, 4), (PINK, GOLD, PISTACHIO, COCOA))],
                   gleam('M-90 150 L-74 174 M-66 150 L-50 174', 5, .9),
                   box(0, 0, 250, 120, LILAC, 16), box(0, 0, 256, 20, STEEL, 8),
                   [cone((colour,) * 3).at(x, 28, .26) for x, colour in ((-60, PINK), (0, CREAM), (60, PISTACHIO))])


def popcorn_cart(is_full=True):
    kernel = Drawing(dots([(-6, -4), (7, -3), (0, 6)], 10.5, '#e0a030'), dots([(-6, -4), (7, -3), (0, 6)], 8.5, '#fff6d0'))
    heap = scatter(1, 30, -56, 146, 56, 196) + [(-30, 226), (24, 232), (44, 216)]
    return Drawing(shadow(230), rod('M-80 110 H-124 M-60 50 V0', GOLD, 7), plain(rect(0, 134, 150, 130), '#f8c070', OAK),
                   is_full and [glow(0, 210, 120),
                                [kernel.at(x, y, turn=i * 70) for i, (x, y) in enumerate(heap)]],
                   rod('M75 134 V264', GOLD, 7).mirrored(), box(0, 44, 170, 94, BERRY, 10),
                   [flat(rect(x, 48, 17, 84), WHITE) for x in (-54, -18, 18, 54)], awning(196, BERRY, WHITE, 44, 6).at(0, 274),
                   ball(0, 326, 11, GOLD),
                   Drawing(rod(ellipse(0, 0, 42), GOLD, 7),
                           line(' '.join(f'M{x} {y} L{-x} {-y}' for x, y in around(4, 40, first=0, last=135)), GOLD, 4),
                           ball(0, 0, 9, BERRY)).at(40, 44))


def gumballs(is_full=True):
    return Drawing(shadow(120), curved(turned('M0 0 H48 Q44 16 14 22 V80 H0'), BERRY), oval(0, 196, 62, 62, '#e0f6ff'),
                   is_full and [oval(x, y, 12, 12, SWEETS[(i * 3 + j) % 7])
                                for j, (y, n) in enumerate(((214, 4), (194, 5), (174, 4), (156, 3)))
                                for i, x in enumerate(spread(-11 * n + 11, 11 * n - 11, n))],
                   gleam('M-44 214 Q-36 240 -14 246', 7, .9), curved(taper(0, 76, 92, 74, 70, 10), BERRY),
                   ball(0, 120, 13, STEEL), flat(arch(0, 82, 26, 20), INK), solid(arch(0, 250, 56, 22), BERRY),
                   ball(0, 276, 8, GOLD))


def menu_board():
    return frame(420, 130,
                 [flat(rect(0, -70, 420, 140), '#54384c'), burger().at(-140, -22, .9), doughnut().at(0, 14, .9),
                  milkshake(PISTACHIO).at(140, -26, .8),
                  [[ball(x + (i - (n - 1) / 2) * 22, -44, 8, GOLD) for i in range(n)]
                   for x, n in ((-140, 3), (0, 1), (140, 2))]], WHITE)


chequered = floor.tiles('#fff8ec', '#a4dcd0', 100)
tiles.cover(shabby_floor(chequered, floor, 4), chequered)
tiles.icon = floor.sample(chequered)
paint.cover(shabby_wall(walls(), floor.back, 8), walls())
paint.icon = wall_sample(walls(), -20)
paint.add(doughnut(), -510, 310, 1.9, comes='Drop')
paint.add(doughnut(COCOA), -810, 250, 1.4, comes='Drop')
paint.add(doughnut(SKY), 810, 290, 1.5, comes='Drop')

menu.mend(worn(frame(420, 130, flat(rect(0, -70, 420, 140), IRON), WHITE), crack(110).at(60, 60)).at(0, -10, turn=-7),
          menu_board(), 0, 215, comes='Drop')
menu.icon = frame(150, 130, [flat(rect(0, -70, 160, 140), '#54384c'), burger().at(0, -46, 1.25)], WHITE)
canopy.ruin([rod('M-330 60 L-300 0 L120 -10', OLD_WOOD, 8), worn(awning(200, PINK, WHITE, 70, 3)).at(-200, -30, turn=-8)], 0, 350)
canopy.pair([rod('M0 0 V470', WHITE, 14), line(' '.join(f'M-6 {y} L6 {y + 14}' for y in range(10, 440, 34)), BERRY, 7)], 322,
            -120)
canopy.add(awning(720, '#f8607c', WHITE, 84, 10), 0, 346, comes='Drop')
canopy.icon = awning(260, '#f8607c', WHITE, 110, 5)

ices.ruin([dust_sheet(240, 150), toppled(cone(())).at(40, -20)], 470, -130)
ices.add(cone(), 490, 30, 1.15)
ices.add(freezer(), 470, -130)
bar.mend([worn(counter()), crack(110).at(-170, 140), boards(170).at(170, 74), cobweb(80).at(-306, 140)], counter(), 0, -200)
cakes.add(tiered_cake(), -200, -22, comes='Drop')
cakes.add([plate(150), [cupcake(colour).at(x, 4) for x, colour in ((-44, PINK), (0, CREAM), (44, LILAC))]], -10, -22,
          comes='Drop')
cakes.add([plate(110), burger().at(0, 4, .9), milkshake().at(90, -2)], 160, -22, comes='Drop')
popcorn.mend([broken(popcorn_cart(False), 230, .4).at(turn=4), cobweb(70).at(-70, 210)], popcorn_cart(), -500, -250, 1.15)
stools.ruin(toppled(stool()), -150, -310)
stools.ruin(worn(stool()), 120, -300)
for x in (-240, -100, 100, 240):
    stools.add([shadow(90), drum(0, 2, 64, 6, STEEL), rod('M0 10 V90', STEEL, 10), drum(0, 86, 92, 10, STEEL),
                drum(0, 96, 92, 16, BERRY)], x, -310)
gum.mend([broken(gumballs(False), 190, .5), crack(40).at(-10, 190)], gumballs(), 600, -350, .85)
gum.add([Drawing(rod('M0 0 V200', WHITE, 8), oval(0, 240, 60, 60, colour),
                 line(polyline((i * .9 * math.cos(i / 4), 240 + i * .9 * math.sin(i / 4)) for i in range(58)), WHITE, 9))
         .at(turn=turn)
         for colour, turn in ((SKY, 20), (BERRY, -12))] + [pot(PISTACHIO).at(size=1.3)], 850, -620)
