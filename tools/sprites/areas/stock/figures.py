"""Those who move in once a place is mended. Who is seen from the side looks to the right."""

from ..colours import *
from ..shapes import *
from .emblems import crown


def eye(x, y, radius=4):
    return Drawing(dot(x, y, radius, INK), dot(x - radius * .3, y + radius * .35, radius * .38, WHITE))


def king():
    """Head and shoulders, about his face."""
    return Drawing(oval(0, -74, 58, 44, BERRY), oval(0, -14, 34, 42, WHITE), oval(0, 4, 25, 22, '#ffd9bb'),
                   solid('M0 -4 Q14 2 26 -14 Q10 -22 0 -12 Z', WHITE, 1.6).mirrored(), dots([(-10, 8), (10, 8)], 2.8, INK),
                   dot(0, -2, 5.5, '#f7ae90'), crown().at(0, 42, .5))


def cat(colour=ORANGE):
    """Asleep."""
    stripes = dark(colour, .22)
    return Drawing(solid('M-58 4 C-70 62 20 70 36 20 Q36 0 20 0 H-48 Z', colour),
                   line('M-36 44 L-30 30 M-18 50 L-15 34 M0 47 V34', stripes, 5), rod('M-56 10 Q-50 -8 -6 2', colour, 12),
                   solid('M16 34 L16 62 L34 48 H44 L62 62 L63 34 C72 -8 8 -8 16 34 Z', colour),
                   flat(ellipse(40, 13, 13, 8), CREAM),
                   line('M23 27 Q28 21 34 27 M46 27 Q52 21 57 27', INK, 2.4), dot(40, 18, 3, BERRY))


def bird(colour=SKY):
    return Drawing(line('M-2 0 V10 M6 0 V10', WALNUT, 2.4),
                   solid('M-34 34 L-12 28 Q2 28 4 38 C10 54 30 46 26 30 C26 2 -16 0 -34 34 Z', colour, 2.4),
                   solid('M-14 24 Q0 30 8 22 Q0 10 -14 24 Z', dark(colour, .16), 1.6), flat('M25 39 L36 35 L25 31 Z', ORANGE),
                   eye(17, 37, 2.8))


def gulls(points, colour=WHITE):
    """Far away. Each point is (x, y, size)."""
    return Drawing(line('M-26 6 Q-12 18 0 0 Q12 18 26 6', colour, 4.5).at(*point) for point in points)


def swan():
    return Drawing(gleam('M-62 -2 Q0 -16 58 -2', 4),
                   solid('M-62 44 Q-30 26 16 32 Q34 36 26 56 C8 96 56 112 60 84 L46 78 Q38 78 44 62 '
                       'C62 24 48 -4 10 -4 H-20 Q-54 0 -62 44 Z', WHITE),
                   solid('M-46 56 Q-4 56 18 24 Q0 4 -24 14 Q-42 26 -46 56 Z', WHITE, 2.4),
                   solid('M56 90 L76 76 L53 78 Z', ORANGE, 2), eye(48, 88, 3))


def butterfly(colour=GOLD):
    return Drawing(solid('M0 0 C6 30 34 26 22 4 C32 -12 8 -24 0 0 Z', colour, 2).mirrored(),
                   dots([(-15, 12), (15, 12)], 3.5, WHITE),
                   line('M0 -9 V10', INK, 4))


def crab():
    return Drawing(Drawing(rod('M20 12 L40 8 L44 0 M18 8 L30 0 M22 22 Q40 24 40 38 M9 28 V42', CORAL, 3),
                           solid('M40 34 C22 42 32 60 38 58 L40 46 L48 56 C56 48 52 36 40 34 Z', CORAL, 2.4),
                           oval(9, 44, 6, 6, WHITE),
                           dot(9, 44, 3, INK)).mirrored(), oval(0, 19, 28, 16, CORAL), line('M-7 19 Q0 12 7 19', INK, 2.2))
