"""What years without a king do to a place."""

from random import Random

from ..colours import *
from ..shapes import *
from ..stage import HIGH, WIDE
from .nature import fan, scatter

OLD_WOOD, OLD_STONE, WEED = '#9a8068', '#aaa39e', '#8c9c52'


def worn(*things, share=.62):
    """Faded, with its lamps out."""
    return Drawing(shape for shape in Drawing(things).shapes if not shape.is_glow()).recolour(lambda colour: dusty(colour, share))


def broken(thing, high, slope=.3):
    """Worn, and snapped off aslant at about this height."""
    return worn(thing).inside(polygon([(-2000, -2000), (2000, -2000), (2000, high + 2000 * slope), (-2000, high - 2000 * slope)]))


def toppled(thing, turn=80):
    """Worn, and fallen over without its shadow."""
    fallen = worn(shape for shape in thing.shapes if shape.fill != SHADE).at(turn=turn)
    left, bottom, right, _ = fallen.bounds()
    return Drawing(shadow(right - left, y=6), fallen.at(-(left + right) / 2, -bottom))


def crack(long=100, colour='#4a3c44'):
    """Runs downwards from its origin."""
    return line('M0 0 L-10 -22 L6 -40 L-6 -66 L4 -100 M6 -40 L28 -52 L34 -72 M-10 -22 L-30 -30', colour, 3,
                .6).at(size=long / 100)


def cobweb(reach=130):
    """Fills the corner to the right of and below its origin."""
    spokes = around(5, reach, first=0, last=-90)
    threads = [f'M0 0 L{x} {y}' for x, y in spokes]
    threads += [f'M{a[0] * t} {a[1] * t} Q{(a[0] + b[0]) * t * .41} {(a[1] + b[1]) * t * .41} {b[0] * t} {b[1] * t}'
                for t in (.34, .62, .9) for a, b in zip(spokes, spokes[1:])]
    return line(' '.join(threads), WHITE, 2.2, .7)


def spider(drop=120):
    return Drawing(line(f'M0 0 V{-drop}', WHITE, 2, .7),
                   Drawing(line('M0 0 Q20 22 28 4 M0 0 Q22 8 28 -10 M0 0 Q18 -4 20 -22', INK, 3).mirrored(), ball(0, 0, 14, IRON),
                           dots([(-5, -3), (5, -3)], 4.5, WHITE), dots([(-4, -4), (4, -4)], 2, INK)).at(0, -drop))


def weeds(colour=WEED):
    return Drawing(line('M6 0 Q10 50 24 78', dark(colour), 3), dot(25, 82, 10, '#f1eee2', .9), fan(62, colour, 7, 66, .15))


def plank(long=200, colour=OLD_WOOD):
    """About its middle."""
    r = long / 2
    return Drawing(solid(polygon([(-r, -14), (r, -14), (r - 9, -3), (r + 2, 4), (r - 4, 14), (-r + 4, 14)]), colour),
                   line(f'M{-r * .6} 3 H{r * .1} M{-r * .1} -5 H{r * .6}', dark(colour), 2),
                   dots([(-r + 16, 0), (r - 22, 0)], 3, IRON))


def boards(wide=200):
    """Nailed over something, about their middle."""
    return Drawing(plank(wide).at(0, y * wide, turn=turn) for y, turn in ((.22, -9), (-.2, -5), (0, 17)))


def dust_sheet(wide=220, high=170):
    r, cloth = wide / 2, '#d9d4d2'
    return Drawing(shadow(wide + 50, deep=18),
                   solid(f'M{-r - 12} 2 Q{-r + 4} {high * .3} {-r + 2} {high * .56} Q{-r + 4} {high * .68} {-r * .7} {high * .7} '
                         f'C{-r * .7} {high * 1.08} {r * .1} {high * 1.02} {r * .4} {high * .96} '
                         f'Q{r * .72} {high * .94} {r * .72} {high * .66} '
                         f'Q{r} {high * .64} {r} {high * .48} Q{r} {high * .2} {r + 14} 2 Q{r * .75} -14 {r * .5} 0 '
                         f'Q{r * .2} -16 {-r * .1} -2 '
                         f'Q{-r * .4} -16 {-r * .6} 0 Q{-r * .85} -10 {-r - 12} 2 Z', cloth),
                   line(f'M{-r * .7} {high * .68} Q{-r * .56} {high * .3} {-r * .6} 4 M{r * .72} {high * .64} '
                        f'Q{r * .5} {high * .3} {r * .5} 4 '
                        f'M{-r * .2} {high * .8} Q{-r * .04} {high * .4} {-r * .1} 4', dark(cloth, .2), 3.5, .7),
                   plain(rect(0, 0, 34, 30, 3), '#b9a592', width=2).at(r * .2, high * .36, turn=12))


def crate(side=110, colour=OLD_WOOD):
    r = side / 2 - 10
    return Drawing(shadow(side * 1.4), block(0, 0, side, side * .9, side * .2, colour, radius=3),
                   plain(rect(0, 11, 2 * r, side * .9 - 22), dark(colour, .16), dark(colour, .34), 2.4),
                   rod(f'M{-r + 6} 17 L{r - 6} {side * .9 - 17}', colour, 11))


def barrel(colour=OLD_WOOD):
    return Drawing(shadow(130), curved(turned('M0 -8 Q28 -8 42 4 Q62 64 42 124 H0'), colour),
                   line('M-18 -4 Q-27 60 -18 116 M18 -4 Q27 60 18 116', dark(colour, .25), 2.4),
                   line('M-48 32 Q0 10 48 32 M-49 94 Q0 72 49 94', IRON, 7), oval(0, 124, 42, 12, light(colour, .15)))


def bucket(colour='#98a0b0'):
    return Drawing(shadow(80), line('M-32 56 C-30 104 30 104 32 56', IRON, 3), drum(0, 4, 50, 52, colour, '#5f7f94', 68))


def ladder(high=300, colour=OLD_WOOD):
    return Drawing(rod(' '.join(f'M-28 {y} H28' for y in spread(36, high - 30, int(high / 48))), colour, 7),
                   rod(f'M-30 0 V{high} M30 0 V{high}', colour, 9))


def rubble(wide=200, colour=OLD_STONE, seed=0):
    random = Random(seed)
    stones = scatter(seed, int(wide / 24), -wide / 2, 0, wide / 2, 44)
    return Drawing(shadow(wide + 60, y=4),
                   [box(0, -12, random.uniform(34, 56), random.uniform(24, 34), dark(colour, random.choice((0, .08, .16))), 7)
                                           .at(x, 10 + y * (1 - abs(x) / wide * 1.9), turn=random.uniform(-28, 28))
                                            for x, y in stones])


def lumber(wide=220):
    return Drawing(shadow(wide + 20),
                   [plank(wide * long).at(x, y, turn=turn)
                    for long, x, y, turn in ((.9, -10, 14, -4), (.8, 20, 36, 17), (.6, -30, 36, -24))])


def puddle(wide=200, colour='#7f9298'):
    r = wide / 2
    return Drawing(plain(smooth([(-r * 1.2, 0), (-r * .5, r * .3), (r * .2, r * .16), (r * 1.1, r * .24), (r, -r * .18),
                                 (0, -r * .3), (-r * .5, -r * .14)]),
                         colour, dark(colour), 2.4),
                   gleam(f'M{-r * .5} {r * .06} H{-r * .1} M{r * .1} {-r * .08} H{r * .5}', 3, .35))


def dead_tree(colour='#8a7464'):
    return Drawing(shadow(150),
                   rod('M0 120 Q-50 160 -84 232 M-52 180 L-104 186 M4 150 Q50 190 70 262 M44 204 L96 216 M0 150 Q-12 230 -4 286 '
                       'M-7 236 L-36 266', colour, 11),
                   curved('M-32 0 Q-12 30 -14 150 Q0 170 14 150 Q12 30 34 0 Q0 -8 -32 0 Z', colour),
                   flat(ellipse(0, 90, 7, 12), dark(colour, .5)))


def stump(wide, high, colour=OLD_STONE, seed=0):
    """What is left of a wall, a tower or a column."""
    random = Random(seed)
    xs = spread(wide / 2, -wide / 2, max(4, int(wide / 30)))
    steps = [(x, y) for a, b in zip(xs, xs[1:]) for y in [high * random.uniform(.74, 1)] for x in (a, b + 4)]
    return Drawing(shadow(wide * 1.3, deep=12),
                   curved(polygon([(-wide / 2, 0), (wide / 2, 0), *steps, (-wide / 2, high * .66)], 3), colour),
                   flat([rect(x, y, 26, 12, 4)[0]
                         for x, y in scatter(seed, int(wide * high / 3000) + 1, -wide / 2 + 18, 8, wide / 2 - 18, high * .6)],
                        dark(colour, .22), .6), crack(high * .45).at(0, high * .72))


def bare_patch(wide=170, colour='#a5806c'):
    """Bricks where the plaster has come off, about their middle."""
    edge = polygon([(-85, -10), (-62, 34), (-20, 30), (4, 54), (60, 40), (86, 4), (56, -18), (46, -46), (-14, -36), (-50, -48)],
                   5)
    return Drawing(plain(edge, dark(colour, .25), '#cfc6bc', 4),
                   flat([rect(x, y, 38, 17, 3)[0] for y, xs in ((-32, (-30, 14)), (-11, (-52, -9, 34)), (10, (-30, 14, 54)))
                         for x in xs], colour)).at(size=wide / 170)


def shabby_wall(whole, bottom, seed=0):
    random = Random(seed)
    spots = sorted(scatter(seed, 21, -WIDE, bottom + 220, WIDE, 470))
    return Drawing(worn(whole, share=.74),
                   [(bare_patch(random.uniform(130, 220)),
                     crack(random.uniform(120, 180)).at(0, 60, turn=random.uniform(-30, 30)),
                     shade(smooth([(-130, 20), (-40, 80), (20, 40), (130, 50), (90, -50), (-50, -60)]),
                           .1))[i % 3].at(x, y)
                    for i, (x, y) in enumerate(spots)])


def shabby_floor(whole, floor, seed=0):
    hole = Drawing(plain(polygon([(-90, 8), (-40, 14), (-30, 26), (60, 22), (52, 6), (96, 0), (70, -22), (-10, -16), (-24, -26),
                                  (-76, -20)], 3), '#51443f', '#b9aca0'))
    marks = hole, crack().at(turn=80).stretch(1.7, .7), shade(ellipse(0, 0, 130, 26), .1), crack().at(turn=-100).stretch(1.3, .6)
    return Drawing(worn(whole, share=.74), [marks[i % 4].at(x, y, 1 + (floor.back - y) / 900)
                                            for i, (x, y) in enumerate(scatter(seed, 18, -WIDE, -HIGH, WIDE, floor.back - 50))])
