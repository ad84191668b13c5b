"""Frames, name plates and badges. Each lies about its middle."""

from areas.colours import *
from areas.shapes import *
from areas.stock.emblems import CROWN, DIAMOND, HEART, SPARK, STAR, SUITS, badge, crown, sign

from .avatars import flower

OPENING, OUTSIDE, REACH = 116, 150, 188
MIDDLE = (OPENING + OUTSIDE) / 4
CORNER = MIDDLE - 7
SILVER = '#cfd8ec'


def square(side, radius):
    return rect(0, -side / 2, side, side, radius)


def ring(colour):
    """The hole runs the other way round, which leaves it empty."""
    (letters, points), = square(OPENING, 24)
    edge = square(OUTSIDE, 40) + [(letters, [(-x, y) for x, y in points])]
    return Drawing(shade(edge, .22).at(0, -4), plain(edge, blend(light(colour, .32), dark(colour, .12)), rim_of(colour)),
                   gleam('M-69 20 V38 Q-69 69 -38 69 H-10', 3.4, .55))


def four(drawing):
    return Drawing(drawing.at(turn=turn) for turn in (0, 90, 180, 270))


def at_corners(drawing):
    return Drawing(drawing.at(x, y) for x in (-CORNER, CORNER) for y in (-CORNER, CORNER))


def leaf(x, y, turn, colour=LIME, size=1):
    return solid('M0 0 Q-11 12 0 26 Q11 12 0 0 Z', colour, 2.2).at(x, y, size, turn)


def wood():
    grain = four(line('M-30 69 H4 M-8 63 H30', dark(WOOD, .22), 1.8))
    return Drawing(ring(WOOD), grain, at_corners(ball(0, 0, 6, STEEL)))


def royal():
    return Drawing(ring(ROYAL), line(square(MIDDLE * 2, 32), GOLD, 3), at_corners(badge(DIAMOND, GOLD, across=26)))


def hearts():
    return Drawing(ring(PINK), four(dots([(x, MIDDLE) for x in spread(-36, 36, 5)], 3, WHITE)),
                   badge(HEART, BERRY, across=38).at(-58, 60, 1, 20), badge(HEART, BERRY, across=24).at(-30, 72, 1, -12),
                   badge(HEART, BERRY, across=30).at(60, -58, 1, -18))


def ivy():
    sprig = Drawing(leaf(-58, 60, -80), leaf(-58, 60, 170), leaf(-36, 66, -110, LEAF, .85), leaf(-66, 36, 200, LEAF, .85),
                    flower(-59, 59, WHITE, 1.15))
    return Drawing(ring(PINE), sprig, sprig.at(turn=180), flower(60, 60, PINK, .8), flower(-60, -60, PINK, .8))


def battlements():
    stone = '#b4b8cc'
    return Drawing([box(x, 66, 22, 20, stone, 4) for x in spread(-48, 48, 4)], ring(stone),
                   four(line(' '.join(f'M{x} 59 V74' for x in (-32, 0, 32)), dark(stone, .25), 2.2)))


def candy():
    stripes = four(Drawing(flat(f'M{x - 7} 59.6 H{x + 2} L{x + 8} 73.4 H{x - 1} Z', BERRY) for x in spread(-36, 36, 5)))
    return Drawing(ring('#fff3f3'), stripes, at_corners(ball(0, 0, 9, '#5fd0a8')))


def night():
    return Drawing(ring(PURPLE), four(Drawing(sign(SPARK, GLOW, x, MIDDLE, across) for x, across in ((-24, 11), (2, 7), (26, 11)))),
                   solid('M8 20 C-26 22 -28 -22 4 -21 Q16 -20 21 -9 C-2 -16 -10 8 8 20 Z', GOLD, 2.6).at(-58, 60),
                   badge(STAR, GOLD, 60, 60, 24), badge(STAR, GOLD, -60, -60, 22), badge(STAR, GOLD, 60, -60, 22))


def lifebelt():
    return Drawing(ring('#3dbbd6'), four(Drawing(box(0, 56, 30, 21, WHITE, 5), line('M-5 58 V75 M5 58 V75', STEEL, 1.8))),
                   badge(STAR, CORAL, across=36).at(-59, -58, 1, 18), ball(62, 60, 7, '#d8f6ff'), ball(74, 74, 4.5, '#d8f6ff'))


def suits():
    places = (-CORNER, CORNER), (CORNER, CORNER), (CORNER, -CORNER), (-CORNER, -CORNER)
    return Drawing(ring(BERRY), [Drawing(oval(0, 0, 16, 16, WHITE), sign(*suit, across=19)).at(*place) for suit, place in zip(SUITS, places)])


def laurel(colour):
    return Drawing(leaf(x, y, turn, colour) for x, y, turn in ((72, 4, -18), (72, -14, -30), (70, -32, -42), (65, -50, -60),
                                                              (54, -64, -92), (38, -69, -120))).mirrored()


def vip():
    return Drawing(laurel(GOLD), ring(GOLD), line(square(MIDDLE * 2, 32), dark(GOLD, .18), 1.8), at_corners(ball(0, 0, 7, BERRY)),
                   badge(DIAMOND, BERRY, 0, -67, 28), crown().at(0, 72, .38))


def xl_vip():
    wing = Drawing(leaf(68, y, turn, colour, size) for y, turn, colour, size in
                   ((-28, -66, LILAC, 1), (-14, -48, '#e6d8ff', 1.2), (0, -32, LILAC, 1.5), (14, -18, '#e6d8ff', 1.9)))
    return Drawing(wing.mirrored(), ring('#9a45d8'), line(square(OUTSIDE - 3, 39), GOLD, 3.4), line(square(OPENING + 2, 25), GOLD, 3.4),
                   at_corners(badge(DIAMOND, '#6fe6f2', across=28)), badge(STAR, GOLD, 0, -68, 34), badge(STAR, GOLD, 27, -68, 19).mirrored(),
                   crown().at(0, 70, .43))


def jigsaw():
    knobs = four(Drawing(oval(0, 79, 9, 9, SILVER)))
    seam = line('M28 59 V63 C38 59 38 74 28 70 V74', dark(SILVER, .3), 2)
    return Drawing(knobs, ring(SILVER), four(Drawing(seam, seam.at(-60))))


def plate(colour, edge, jewel):
    shape = polygon([(-78, 0), (-60, -28), (60, -28), (78, 0), (60, 28), (-60, 28)], 9)
    return Drawing(solid(shape, edge), plain(polygon([(-71, 0), (-57, -22), (57, -22), (71, 0), (57, 22), (-57, 22)], 6),
                                             blend(light(colour, .15), dark(colour, .12)), dark(colour, .25), 1.6),
                   badge(DIAMOND, jewel, 60, 0, 22).mirrored())


def medal(colour, metal, emblem):
    """What the badges of all collections share."""
    tail = solid('M6 -20 L18 -62 L29 -50 L44 -54 L32 -14 Z', colour)
    return Drawing(tail.mirrored(), Drawing(puff([(*point, 12) for point in around(12, 40)], metal, False), oval(0, 0, 42, 42, metal),
                                            oval(0, 0, 35, 35, colour), emblem).at(0, 8))


def big_top(cloth, stripe):
    return Drawing(box(0, -20, 40, 20, cloth, 2), flat(arch(0, -19, 13, 16, True), stripe), solid('M-26 -2 Q-8 6 0 25 Q8 6 26 -2 Z', cloth, 2.4),
                   flat('M-8 -1 Q-2 9 0 22 Q2 9 8 -1 Z', stripe))


def twinkle():
    return Drawing(glow(0, 0, 44, WHITE), sign(SPARK, WHITE))


FRAMES = {f'Frame_Basic_{number:02}': frame() for number, frame in
          enumerate((wood, royal, hearts, ivy, battlements, candy, night, lifebelt, suits), 1)}
FRAMES |= {'Frame_VIP_01': vip(), 'Frame_XL_VIP': xl_vip(), 'JigsawFrameFallback': jigsaw()}
PLATES = {'vip': plate('#eda42c', '#ffe08a', BERRY), 'xl': plate('#8a3fd0', GOLD, '#6fe6f2')}
BADGES = {'Badge_Kingdom': medal(ROYAL, SILVER, badge(CROWN, SILVER, 0, 0, 48)),
          'Badge_Kingdom_Grand': medal(BERRY, GOLD, crown().at(0, 0, .48)),
          'Badge_Fair': medal(TEAL, SILVER, big_top(SILVER, ROYAL)), 'Badge_Fair_Grand': medal(PINE, GOLD, big_top(GOLD, BERRY)),
          'Badge_Starlight': medal(NAVY, SILVER, badge(STAR, SILVER, 0, -1, 50)),
          'Badge_Starlight_Grand': medal(PURPLE, GOLD, [badge(STAR, GOLD, 0, -1, 52), sign(SPARK, WHITE, 17, 17, 20)])}
