"""Rooms, floors, walls and what is built into them."""

from random import Random

from ..colours import *
from ..shapes import *
from ..stage import HIGH, WIDE
from .emblems import CROWN, badge
from .lights import sag
from .nature import band, scatter


class Floor:
    """The ground in perspective, from the line `back` forwards. Its plan has that line at y = 0 and the player below."""

    EYE, DISTANCE = 640, 2100  # how high above the back line the eye is, and how far away

    def __init__(self, back):
        self.back = back
        self.depth = self.DISTANCE * (1 - self.EYE / (self.EYE + back + HIGH))
        self.edge = rect(0, -HIGH, 2 * WIDE, back + HIGH)

    def point(self, x, y):
        size = self.DISTANCE / (self.DISTANCE + y)
        return x * size, self.back + self.EYE * (1 - size)

    def lay(self, *plan):
        return Drawing(plan).warp(self.point).inside(self.edge)

    def _finished(self, colour, *plan):
        return Drawing(flat(self.edge, colour), self.lay(plan),
                       flat(self.edge, Blend('down', ((0, SHADE, .22), (.2, SHADE, 0), (.45, SHADE, 0), (1, SHADE, .3)))))

    def tiles(self, colour, other, side=150, joint=None, diagonal=False):
        columns, rows = range(-int(WIDE / side) - 1, int(WIDE / side) + 2), range(int(self.depth / side) + 2)
        if diagonal:
            cells = [polygon([(x + i * side, y - j * side) for x, y in around(4, side / 2)])[0] for j in rows for i in columns]
        else:
            cells = [rect(i * side, -j * side - side, side, side)[0] for j in rows for i in columns if (i + j) % 2]
        return self._finished(colour, flat(cells, other), joint and line(cells, joint, 2.5))

    def planks(self, colour, wide=84, long=380):
        random = Random(1)
        boards = [rect(i * wide, -(j + i % 3 / 3) * long, wide, long)[0]
                  for i in range(-int(WIDE / wide) - 1, int(WIDE / wide) + 2)
                  for j in range(int(self.depth / long) + 2)]
        random.shuffle(boards)
        return self._finished(colour, flat(boards[::3], light(colour, .13)), flat(boards[1::3], dark(colour, .06)),
                              line(boards, dark(colour, .24), 2.4))

    def sample(self, floor):
        """A piece of it for a task's icon."""
        edge = taper(0, self.back - 330, 420, 300, 260, 16)
        return Drawing(box(0, self.back - 352, 420, 50, WOOD, 12), floor.inside(edge), line(edge, WALNUT, 6))


def wall(bottom, colour, top=HIGH):
    return band(bottom, top, dark(colour, .16), colour, light(colour, .12))


def stripes(bottom, colour, gap=110, wide=46, opacity=1):
    return flat([rect(i * gap, bottom, wide, HIGH - bottom)[0] for i in range(-int(WIDE / gap), int(WIDE / gap) + 1)], colour,
                opacity)


def pattern(bottom, motif, colour, across=34, gap=130, opacity=1):
    """An emblem all over a wall."""
    return flat([stroke for j in range(int((HIGH - bottom) / gap * 1.4) + 1)
                 for i in range(-int(WIDE / gap) - 1, int(WIDE / gap) + 1)
                 for stroke in flat(motif, colour).at((i + j % 2 / 2) * gap, bottom + j * gap / 1.4, across / 100)
                 .shapes[0].strokes],
                colour, opacity)


def bricks(left, bottom, right, top, colour, count=12, wide=44, seed=0, opacity=.5):
    """A few stones that stand for all."""
    high = wide * .42
    return flat([rect(x, bottom + (y - bottom) // (high + 4) * (high + 4), wide, high, 4)[0]
                 for x, y in scatter(seed, count, left + wide / 2, bottom, right - wide / 2, top - high)], colour, opacity)


def moulding(y, colour, high=20):
    """A rail right across the stage."""
    return Drawing(shade(rect(0, y - 8, 2 * WIDE, 10)), solid(rect(0, y, 2 * WIDE + 20, high), colour))


def wainscot(bottom, colour, high=130, gap=165):
    panels = [rect(i * gap, bottom + 36, gap - 34, high - 56, 6)[0] for i in range(-int(WIDE / gap), int(WIDE / gap) + 1)]
    return Drawing(band(bottom, bottom + high, colour, dark(colour, .08)),
                   plain(panels, dark(colour, .07), dark(colour, .24), 2.6),
                   moulding(bottom + high - 4, light(colour, .1), 16), moulding(bottom, colour, 22))


def wall_sample(whole, bottom):
    """A piece of a wall for a task's icon, with a paint roller."""
    edge = rect(0, bottom, 340, 340, 24)
    return Drawing(whole.inside(edge), line(edge, WALNUT, 7),
                   Drawing(rod('M70 0 H92 V-46 H0 V-80', STEEL, 8), box(0, -170, 28, 96, BERRY, 12),
                           box(0, -26, 150, 54, CREAM, 18))
                   .at(80, bottom + 210, turn=20))


def window(wide, high, view, colour=WHITE, top='round', bars=(1, 2)):
    """Stands on its sill. `view` has the same origin; `top` is 'round', 'pointed' or 'flat'."""
    def edge(more):
        if top == 'flat':
            return rect(0, 0, wide + 2 * more, high + more, 6)
        return arch(0, 0, wide + 2 * more, high + more, top == 'pointed')

    grid = [f'M{x} 0 V{high}' for x in spread(-wide / 2, wide / 2, bars[0] + 2)[1:-1]]
    grid += [f'M{-wide} {y} H{wide}' for y in spread(0, high, bars[1] + 2)[1:-1]]
    return Drawing(solid(edge(16), colour),
                   Drawing(view, flat(polygon([(-wide, high * .1), (wide, high * 1.1), (wide, high * 1.3), (-wide, high * .3)]),
                                      WHITE, .14),
                           grid and rod(' '.join(grid), colour, 5)).inside(edge(0)),
                   line(edge(0), rim_of(colour), 3), box(0, -16, wide + 56, 18, colour))


def countryside(wide, high, sky=('#6fbdf6', '#d9f1ff'), land=LIME):
    """A view for a window or a picture."""
    return Drawing(flat(rect(0, 0, wide, high), blend(*sky)),
                   dots([(-wide * .2, high * .68), (-wide * .08, high * .72), (wide * .04, high * .68)], wide * .1, WHITE),
                   flat(ellipse(wide * .3, 0, wide * .6, high * .36), mix(land, sky[1], .45)),
                   flat(ellipse(-wide * .3, 0, wide * .7, high * .24), land),
                   line(f'M{wide * .24} {high * .2} V{high * .32}', WALNUT, 5),
                   dot(wide * .24, high * .36, wide * .085, dark(land, .25)))


def drape(wide, high, colour=BERRY, tie=GOLD):
    """Hangs from its origin, reaches to the right, and is gathered to the left."""
    waist = -high * .64
    return Drawing(curved(f'M0 0 H{wide} C{wide} {waist * .55} {wide * .7} {waist * .85} {wide * .36} {waist} '
                          f'Q{wide * .58} {-high * .8} {wide * .58} {-high} '
                          f'Q{wide * .44} {-high - 12} {wide * .3} {-high} Q{wide * .15} {-high - 12} 0 {-high} Z', colour),
                   line(' '.join(f'M{wide * t} -6 Q{wide * t} {waist * .62} {wide * t * .36} {waist} '
                                 f'L{wide * t * .52} {-high + 4}' for t in (.3, .62)),
                        dark(colour, .26), 3.5, .7),
                   rod(f'M0 {waist + 8} Q{wide * .2} {waist - 10} {wide * .38} {waist}', tie, 7))


def valance(wide, colour=BERRY, swags=3, deep=56, trim=GOLD):
    """Hangs from its origin."""
    r = wide / swags / 2
    return Drawing(Drawing(solid(turned(f'M0 0 H{r} V{-deep * .4} Q{r * .6} {-deep} 0 {-deep}'), colour),
                           line(f'M{-r} {-deep * .4} Q{-r * .6} {-deep} 0 {-deep} Q{r * .6} {-deep} {r} {-deep * .4}', trim, 5),
                           line(f'M{-r * .7} {-deep * .25} Q0 {-deep * .85} {r * .7} {-deep * .25}', dark(colour, .22), 3, .7))
                   .at(x)
                   for x in spread(-wide / 2 + r, wide / 2 - r, swags))


def curtains(wide, high, colour=BERRY, trim=GOLD):
    """A pair on a pole, which is the origin."""
    return Drawing(drape(wide * .3, high, colour, trim).at(-wide / 2).mirrored(), valance(wide, colour, trim=trim),
                   rod(f'M{-wide / 2 - 14} 0 H{wide / 2 + 14}', trim, 8), ball(wide / 2 + 20, 0, 11, trim).mirrored())


def column(high, wide=70, colour=STONE, trim=None):
    trim = trim or colour
    return Drawing(shadow(wide * 1.8), curved(rect(0, 20, wide, high - 40), colour),
                   line(' '.join(f'M{wide * t} 56 V{high - 60}' for t in (-.26, 0, .26)), dark(colour, .16), wide * .06, .7),
                   box(0, 0, wide * 1.44, 26, colour), box(0, 24, wide * 1.22, 15, trim, 8),
                   solid(taper(0, high - 46, wide * 1.05, wide * 1.36, 30, 8), trim), box(0, high - 20, wide * 1.5, 20, colour))


def banner(colour=ROYAL, emblem=CROWN, wide=90, high=200):
    """Hangs from its origin."""
    def cloth(inset):
        r = wide / 2 - inset
        return polygon([(-r, -inset), (r, -inset), (r, -high * .8 + inset * .5), (0, -high + inset * 1.3),
                        (-r, -high * .8 + inset * .5)])

    return Drawing(solid(cloth(0), colour), line(cloth(wide * .1), GOLD, 3), badge(emblem, GOLD, 0, -high * .42, wide * .54),
                   rod(f'M{-wide * .6} 0 H{wide * .6}', GOLD, 7), ball(0, -high - 4, wide * .07, GOLD))


def flag(colour=BERRY, high=60):
    return Drawing(solid('M0 0 Q14 8 26 0 Q38 -6 52 -2 L42 -16 L52 -30 Q38 -34 26 -28 Q14 -22 0 -30 Z', colour, 2.4)
                   .at(0, high - 6),
                   rod(f'M0 0 V{high}', GOLD, 2), ball(0, high + 2, 4.5, GOLD))


def bunting(wide, deep=50, colours=(BERRY, GOLD, SKY, WHITE)):
    points = sag(wide, deep, int(wide / 48) + 1)
    return Drawing([solid(polygon([a, b, ((a[0] + b[0]) / 2 + (b[1] - a[1]) * .8, (a[1] + b[1]) / 2 - 46)], 3),
                          colours[i % len(colours)], 2.2)
                    for i, (a, b) in enumerate(zip(points, points[1:]))], line(polyline(points), WALNUT, 3))


def awning(wide, colour=BERRY, other=WHITE, high=80, count=8):
    """Its lower edge is the origin."""
    xs = spread(-wide / 2, wide / 2, count + 1)
    return Drawing(shade(rect(0, -46, wide - 40, 46)),
                   [[solid(polygon([(a, 0), (b, 0), (b * .84, high), (a * .84, high)]), other if i % 2 else colour, 2.4),
                     solid(f'M{a} 0 C{a} -38 {b} -38 {b} 0 Z', dark(other if i % 2 else colour, .06), 2.4)]
                    for i, (a, b) in enumerate(zip(xs, xs[1:]))])


def fence(wide, colour=WHITE, high=90):
    return Drawing([box(0, y * high, wide, 11, dark(colour, .1), 3) for y in (.2, .58)],
                   solid([polygon([(x - 11, 0), (x + 11, 0), (x + 11, high - 14), (x, high), (x - 11, high - 14)], 3)[0]
                          for x in spread(-wide / 2 + 14, wide / 2 - 14, int(wide / 36))], colour, 2.4))


def balustrade(wide, colour=STONE, high=120):
    baluster = curved(turned('M0 0 H13 V8 Q6 12 9 16 C26 34 8 56 6 74 Q14 80 12 90 H0'), colour, 2.4).stretch(1, (high - 30) / 90)
    return Drawing([baluster.at(x, 14) for x in spread(-wide / 2 + 26, wide / 2 - 26, int(wide / 48))],
                   box(0, 0, wide, 16, colour, 3),
                   box(0, high - 18, wide, 20, colour, 4))


def pillar(high=140, wide=60, colour=STONE):
    """A square post, or a plinth."""
    return Drawing(box(0, 0, wide, high - 8, colour, 3),
                   plain(rect(0, 30, wide - 24, high - 62, 4), dark(colour, .06), dark(colour, .18), 2),
                   box(0, 0, wide + 12, 18, colour, 3), box(0, high - 18, wide + 18, 18, colour))


def spire(wide, high, colour=ROYAL):
    r = wide / 2
    return Drawing(curved(turned(f'M0 {high} Q{r * .35} {high * .42} {r} 4 Q{r * .6} -12 0 -12'), colour),
                   line(' '.join(f'M{-r * w} {high * t} Q0 {high * t - 20 * w} {r * w} {high * t}'
                                 for t, w in ((.2, .7), (.4, .47), (.6, .27))),
                        dark(colour, .25), 2.5, .7),
                   gleam(f'M{-r * .58} {high * .15} Q{-r * .26} {high * .42} {-r * .1} {high * .7}', 5, .4))


def tower(wide, high, roof=ROYAL, colour=CREAM, pennant=GOLD):
    """Without a roof's colour it has none."""
    return Drawing(curved(f'M{-wide / 2} {high} V0 Q0 -14 {wide / 2} 0 V{high} Z', colour),
                   bricks(-wide / 2 + 5, 14, wide / 2 - 5, high - 30, dark(colour, .2), int(high / 36), 22, high),
                   solid(arch(0, high - 104, 38, 58), dark(colour, .1), 2.2),
                   plain(arch(0, high - 100, 24, 47), blend(GLOW, GOLD), NAVY),
                   line(f'M0 {high - 100} V{high - 54} M-11 {high - 78} H11', NAVY, 2.4), box(0, high - 110, 46, 9, colour, 3),
                   roof and [curved(rect(0, high - 26, wide + 14, 28, 7), colour),
                             pennant and flag(pennant, 46).at(0, high + wide * 1.42),
                             spire(wide + 40, wide * 1.5, roof).at(0, high)])


def battlement(wide, high, colour=CREAM):
    return Drawing([box(x, high - 6, 30, 30, colour, 4) for x in spread(-wide / 2 + 12, wide / 2 - 12, int(wide / 44) + 1)],
                   solid(rect(0, 0, wide, high), colour),
                   bricks(-wide / 2 + 6, 8, wide / 2 - 6, high - 24, dark(colour, .2), int(wide * high / 3600), 24),
                   box(0, high - 14, wide + 10, 16, colour, 4))


def door(wide, high, colour=WOOD, surround=STONE):
    return Drawing(solid(arch(0, 0, wide + 30, high + 15), surround), solid(arch(0, 0, wide, high), colour),
                   Drawing(line(' '.join(f'M{x} 0 V{high}' for x in spread(-wide / 2, wide / 2, 7)[1:-1]), dark(colour, .26),
                                2.4),
                           rod(f'M{-wide} {high * .2} H{wide} M{-wide} {high * .58} H{wide}', GOLD, 5))
                   .inside(arch(0, 0, wide - 8, high - 3)),
                   line(f'M0 0 V{high}', rim_of(colour), 3.5), ball(wide * .1, high * .39, 5, GOLD).mirrored())
