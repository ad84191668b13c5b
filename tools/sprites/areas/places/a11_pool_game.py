"""A corner room in burgundy and oak, with a blue table set across it."""

from ..stock import *

area = Area(11, 'Hearth')
slate, balls, paper, couch, carpet, lamp, cues, cups, tank, scores = area.plan(
    'Set up the pool table', 'Rack the balls', 'Paper the walls', 'Add a leather sofa', 'Lay the green carpet',
    'Hang the table lamp', 'Fill the cue rack', 'Fill the trophy case', 'Fill the aquarium', 'Hang the scoreboard')

floor = Floor(0)
WINE, CLOTH, SLOPE = '#a83a4c', '#2f9ce0', .17
BALLS = GOLD, ROYAL, BERRY, PURPLE, INK, ORANGE, LEAF, CLAY, PINK, TEAL


def on_wall(drawing, side):
    """For what is drawn about its own origin and stands along the left (-1) or the right (1) wall."""
    return Drawing(drawing).warp(lambda x, y: (x, y - side * x * SLOPE))


def papered():
    lozenges = pattern(-90, DIAMOND, light(WINE, .3), 60, 104, .26).at(0, 220)
    half = Drawing(flat(rect(0, 0, 2 * WIDE, 1000), blend(dark(WINE, .3), WINE, light(WINE, .1))), lozenges,
                   wainscot(0, OAK, 130, 150)).inside(rect(WIDE / 2, -20, WIDE, 1100))
    return Drawing(on_wall(half, 1).mirrored(),
                   on_wall(flat(rect(-WIDE / 2, 0, WIDE, 1000), fading(SHADE, 0, .22, 'across')), -1),
                   rod(f'M0 4 V{HIGH}', OAK, 16))


def on_table(u, v, up=0):
    """From -1 to 1 along and across the cloth."""
    return u * 250 + v * 92, 150 - u * 30 + v * 68 + up


def pool_table(cloth=CLOTH):
    def top(u, v, up=0, radius=16):
        return polygon([on_table(a * u, b * v, up) for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1))], radius)

    leg = curved(turned('M0 0 H18 Q24 8 14 16 Q36 50 24 80 H0'), WALNUT)
    apron = polygon([on_table(*corner)
                     for corner in ((-1.1, -1.2), (1.1, -1.2), (1.1, 1.2), (1.1, 1.2, -48), (1.1, -1.2, -48),
                                    (-1.1, -1.2, -48))], 10)
    return Drawing(shade(top(1.1, 1.2, -112, 40), .22),
                   [leg.at(*on_table(u, v, -116)) for u, v in ((.96, .9), (-.96, -.95), (.96, -.95))], solid(apron, WALNUT),
                   shade(polygon([on_table(*corner) for corner in ((1.1, -1.2), (1.1, 1.2), (1.1, 1.2, -46), (1.1, -1.2, -46))])),
                   line(polyline([on_table(-1, -1.2, -26), on_table(1, -1.2, -26)]), GOLD, 3), solid(top(1.1, 1.2), WOOD),
                   plain(top(1, .92, radius=4), dark(cloth, .22)),
                   flat(top(.96, .8, -3, 4), blend(light(cloth, .22), cloth)),
                   [plain(ellipse(*on_table(u, v), 17, 9), INK, GOLD) for u in (-.98, 0, .98) for v in (-.92, .92)],
                   dots([on_table(u, v) for u in (-.66, -.33, .33, .66) for v in (-1.07, 1.07)], 2.6, CREAM))


def pool_ball(x, y, radius, colour):
    return Drawing(ball(x, y, radius, colour), dot(x + radius * .1, y - radius * .05, radius * .4, WHITE))


def racked():
    places = sorted((on_table(.3 + row * .12, (i - row / 2) * .27, 8) for row in range(4) for i in range(row + 1)),
                    key=lambda place: -place[1])
    return Drawing([pool_ball(x, y, 14, colour) for (x, y), colour in zip(places, BALLS)],
                   ball(*on_table(-.3, 0, 8), 14, WHITE), cue().at(*on_table(-1.3, -.1, 24), turn=-94))


def cue(butt=WALNUT):
    return Drawing(solid(taper(0, 0, 12, 5, 226, 2), SAND, 2), solid(taper(0, 0, 12, 10, 80, 2), butt, 2), dot(0, 227, 3.5, SKY))


def cue_rack(count=5):
    return Drawing(solid(arch(0, 0, 170, 270), WALNUT), flat(arch(0, 14, 142, 242), PINE),
                   [cue(BALLS[i]).at(-52 + i * 26, 14, .95) for i in range(count)], box(0, 0, 184, 22, OAK),
                   box(0, 150, 176, 12, OAK))


def showcase(is_full=True):
    medal = Drawing(box(0, 0, 30, 8, WALNUT), oval(0, 34, 26, 26, STEEL), badge(STAR, GOLD, 0, 34, 30))
    rows = [[trophy(CLAY).at(-46, 0, .8), medal.at(40)], [medal.at(-46), trophy(STEEL).at(40, 0, .85)],
            [glow(0, 40, 80), trophy().at(size=.9), pool_ball(-58, 14, 14, INK), pool_ball(58, 14, 14, BERRY)]]
    return Drawing(shelves(200, rows if is_full else [None] * 3, OAK, 94),
                   is_full and [gleam('M-70 200 L-30 270 M-70 160 L-10 266', 6, .25), badge(CROWN, GOLD, 0, 338, 60)])


def fish(colour):
    return Drawing(solid('M-14 0 L-36 14 V-14 Z', colour, 2), oval(0, 0, 22, 14, colour), line('M-4 -11 V11', WHITE, 4),
                   eye(11, 3, 3))


def aquarium():
    return Drawing(cabinet(250, 100, WALNUT, 3), glow(0, 190, 200, WATER, .4),
                   plain(rect(0, 108, 240, 150, 8), blend('#8fe8f4', '#2fa4d8'), NAVY), flat(rect(0, 110, 236, 20, 6), SAND),
                   fan(84, LEAF, 3, 16, .16).at(-84, 124), fan(60, CORAL, 5, 40, .16).at(86, 124),
                   tower(60, 130, BERRY, pennant=None).at(20, 124, .3),
                   line(ellipse(-44, 222, 5) + ellipse(-36, 238, 4), WHITE, 2), box(0, 252, 252, 18, WALNUT))


def scoreboard():
    def tally(x, y, count):
        return line(' '.join(f'M{x + i * 11} {y} V{y + 28}'
                             for i in range(min(count, 4))) + (f' M{x - 6} {y + 4} L{x + 40} {y + 24}' if count > 4 else ''),
                    WHITE, 3)

    return frame(190, 120,
                 [flat(rect(0, -60, 190, 120), '#2c4a48'), line('M0 -50 V50 M-84 14 H84', WHITE, 2.4, .7),
                  sign(CROWN, GOLD, -46, 36, 34), sign(HEART, PINK, 46, 36, 30),
                  tally(-66, -34, 5), tally(34, -34, 3)], OAK)


def table_lights():
    return Drawing(line('M-110 0 V-450 M110 0 V-476', GOLD, 4),
                   [flat(taper(x, -690 - x * .12, 210, 90, 190), fading(GLOW, .3)) for x in (-140, 0, 140)],
                   rod('M-160 -444 L160 -482', GOLD, 9), [pendant(60, PINE).at(x, -458 - x * .12, .8) for x in (-140, 0, 140)])


woven = Drawing(floor.tiles('#3c9460', '#348656', 110, diagonal=True),
                floor.lay(dots([(x, y) for x in range(-1265, 1266, 110) for y in range(-55, -1200, -110)], 7, GOLD, .55)))
carpet.cover(shabby_floor(floor.planks(WOOD), floor, 11), woven)
carpet.icon = floor.sample(woven)
paper.cover(shabby_wall(papered(), -40, 3), papered())
paper.icon = wall_sample(papered().at(-400, 100), 50)

cues.mend(on_wall(worn(cue_rack(1)).at(turn=6), -1), on_wall(cue_rack(), -1), -300, 80)
scores.mend(on_wall(worn(frame(190, 120, flat(rect(0, -60, 190, 120), IRON), OAK)).at(turn=-14), -1), on_wall(scoreboard(), -1),
            -540, 260)
cups.mend(on_wall([worn(showcase(False)), cobweb(100).at(-86, 290)], 1), on_wall(showcase(), 1), 310, -70)
tank.mend(on_wall([worn(cabinet(250, 100, WALNUT, 3)), broken(plain(rect(0, 108, 240, 150), '#b4c8cc'), 190, .3),
                   crack(70).at(-20, 180)], 1), on_wall(aquarium(), 1), 570, -130)
tank.add([fish(ORANGE).at(-40, 10), fish(GOLD).flip().at(56, 22, .8), fish(PINK).at(-20, -26, .6)], 570, 60, idle='Bob')
tank.icon = Drawing(aquarium(), fish(ORANGE).at(-30, 200, 1.4))
couch.mend(dust_sheet(300, 170), on_wall(sofa('#c8783c', 2, on=cat(STEEL).at(30, 4, .8)), -1), -530, -150, 1.05)
couch.add(floor_lamp(), -790, -200)

slate.mend([worn(pool_table('#7a8a80')), crack(110).at(-60, 180, turn=60), plank(220).at(110, 150, turn=8),
            weeds().at(-200, 150, .6)], pool_table(), -10, -300, 1.05)
balls.add(racked(), -10, -300, 1.05, comes='Drop')
balls.add([shadow(170), pool_ball(0, 90, 90, INK), sign(CROWN, INK, 9, 84, 44)], 820, -540)
balls.icon = Drawing(pool_ball((i - row / 2) * 40, -row * 35, 20, BALLS[row * 2 + i]) for row in range(3) for i in range(row + 1))
lamp.ruin(spider(400), 60, HIGH)
lamp.add(table_lights(), 0, HIGH, comes='Drop')
lamp.icon = Drawing(rod('M-120 0 H120', GOLD, 10), [pendant(70, PINE).at(x) for x in (-70, 70)])
