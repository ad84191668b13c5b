"""Small things that stand on tables and shelves."""

from random import Random

from ..colours import *
from ..shapes import *
from .nature import bloom, leaf


def plate(wide=60, colour=WHITE):
    return oval(0, 2, wide / 2, wide * .13, colour)


def cup(colour=WHITE):
    return Drawing(plate(44, colour), rod('M12 20 C28 22 24 6 10 9', colour, 2),
                   solid(turned('M0 3 Q15 3 15 25 H0'), colour, 2.2),
                   flat(ellipse(0, 24, 12, 3), WALNUT))


def teapot(colour=WHITE, pattern=ROYAL):
    return Drawing(rod('M-24 42 C-56 50 -50 12 -24 14', colour, 4), solid('M24 12 Q44 16 50 46 H41 Q36 30 24 32 Z', colour, 2.4),
                   ball(0, 57, 5, GOLD), solid(turned('M0 0 H16 C40 14 34 52 0 53'), colour), bloom(0, 25, 12, pattern))


def cake(icing=PINK):
    return Drawing(plate(92), drum(0, 10, 68, 30, OAK, icing), line('M-33 24 Q0 6 33 24', CREAM, 5),
                   [ball(x, y, 6, BERRY) for x, y in ((0, 50), (-19, 44), (19, 44))])


def bottle(colour=PINE):
    return Drawing(curved(turned('M0 0 H10 Q14 0 14 5 V40 Q14 50 5 56 V74 H0'), colour, 2.2), flat(rect(0, 14, 24, 19), CREAM),
                   box(0, 70, 11, 9, GOLD, 2))


def drink(colour=ORANGE):
    return Drawing(line('M2 10 L8 52 L18 58', BERRY, 3), plain(taper(0, 0, 20, 28, 42, 3), '#e9f8ff', '#7fa5c4', 2),
                   flat(taper(0, 3, 16, 22, 29), colour), oval(-13, 42, 8, 8, GOLD))


def vase(colour=SKY, flowers=PINK):
    heads = (-26, 84), (26, 86), (0, 104), (0, 76)
    return Drawing([leaf(46, LEAF).at(0, 44, turn=turn) for turn in (-62, 62)],
                   line(' '.join(f'M0 40 L{x} {y}' for x, y in heads), PINE, 3),
                   [bloom(x, y, 17, flowers) for x, y in heads],
                   curved(turned('M0 0 H12 C32 20 20 36 9 44 L14 54 H0'), colour, 2.4))


def fruit_bowl(colour=WHITE):
    return Drawing([ball(x, y, 13, fruit) for x, y, fruit in ((0, 42, LIME), (-20, 30, BERRY), (20, 30, ORANGE))],
                   solid(turned('M0 0 H16 Q38 8 42 28 H0'), colour, 2.4))


def books(wide, high=58, seed=0, colours=(BERRY, ROYAL, PINE, GOLD, PURPLE, TEAL, CLAY)):
    """A row of spines. Those of one colour are one shape, since a library has hundreds."""
    random, x, spines, bands = Random(seed), -wide / 2, {}, []
    while (thick := random.uniform(16, 26)) + x < wide / 2:
        tall = high * random.uniform(.74, 1)
        spines.setdefault(random.choice(colours), []).extend(rect(x + thick / 2, 0, thick - 1, tall))
        bands.append(f'M{x + 4} {tall * .76} H{x + thick - 4} M{x + 4} {tall * .22} H{x + thick - 4}')
        x += thick
    return Drawing([plain(edges, colour, width=2) for colour, edges in spines.items()], line(' '.join(bands), GLOW, 2.4))


def book_pile(colours=(ROYAL, BERRY, PINE)):
    return Drawing([plain(rect(i % 2 * 9 - 4, i * 19, 84 - i * 7, 19, 4), colour, width=2.4),
                    flat(rect(i % 2 * 9, i * 19 + 5, 70 - i * 7, 9), CREAM)] for i, colour in enumerate(colours))


def trophy(colour=GOLD):
    return Drawing(rod('M20 70 C48 76 42 44 16 42', colour, 3).mirrored(),
                   curved(turned('M0 12 H14 Q3 20 5 32 Q28 40 26 80 H0'), colour, 2.4),
                   box(0, 0, 44, 15, WALNUT, 3))
