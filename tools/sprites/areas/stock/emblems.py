"""Suits, crowns and cards. Each lies about its middle and is some 100 across."""

from ..colours import *
from ..shapes import *

HEART = turned('M0 22 C10 56 54 50 50 14 C47 -10 16 -28 0 -46')
SPADE = turned('M0 52 C16 32 48 18 47 -8 C45 -34 14 -34 5 -18 Q7 -38 18 -48 H0')
DIAMOND = turned('M0 52 Q16 22 40 0 Q16 -22 0 -52')
CLUB = turned('M0 50 C24 50 30 24 17 12 C42 24 58 -4 44 -22 C32 -36 12 -30 5 -16 Q7 -38 18 -48 H0')
CROWN = turned('M0 42 L22 2 L50 28 L40 -32 H0')
STAR = polygon([point for pair in zip(around(5, 54, first=90), around(5, 26, first=126)) for point in pair], 6)
SPARK = turned('M0 50 Q6 6 50 0 Q6 -6 0 -50')
SHIELD = turned('M0 56 Q22 44 46 46 C50 -6 36 -38 0 -58')
SUITS = (HEART, BERRY), (SPADE, INK), (DIAMOND, BERRY), (CLUB, INK)


def sign(edge, colour, x=0, y=0, across=100, opacity=1):
    """An emblem painted on something."""
    return flat(edge, colour, opacity).at(x, y, across / 100)


def badge(edge, colour, x=0, y=0, across=100):
    """An emblem that is a thing of its own."""
    return solid(edge, colour, 4).at(x, y, across / 100)


def crown():
    return Drawing(solid(CROWN, GOLD, 4), box(0, -40, 88, 16, GOLD),
                   [ball(x, y, 8, GOLD) for x, y in ((-50, 30), (0, 44), (50, 30))],
                   oval(0, -4, 8, 11, BERRY), ball(-24, -10, 5, SKY), ball(24, -10, 5, SKY))


def arms(colour=BERRY):
    return Drawing(solid(SHIELD, GOLD), solid(SHIELD, colour).at(size=.8), badge(CROWN, GOLD, 0, 2, 50))


def card(suit=None):
    """One of the four suits by its number, or the back."""
    paper = plain(rect(0, -66, 96, 132, 12), blend(WHITE, '#e6e9f8'), '#69719f')
    if suit is None:
        return Drawing(paper, flat(rect(0, -58, 80, 116, 8), ROYAL), sign(CROWN, GOLD, across=50))
    return Drawing(paper, [sign(*SUITS[suit % 4], *place) for place in ((0, 0, 54), (-32, 48, 17), (32, -48, 17))])


def sparkles(points, colour=WHITE):
    """Each point is (x, y, across)."""
    return Drawing(sign(SPARK, colour, *point) for point in points)
