"""The 50 little faces in a bubble, of those who are about to get wet: ten moods, each in five ways."""

from areas.colours import *
from areas.shapes import *
from areas.stock.emblems import HEART, STAR, badge

MOUTH, TEAR = '#8c2540', '#5fc0f5'


def drop(x, y, size=1):
    return solid(turned('M0 14 Q9 0 8 -4 Q7 -11 0 -11'), TEAR, 1.8).at(x, y, size)


def both(edge, colour=INK, width=3.6):
    return line(edge, colour, width).mirrored()


DOTS = flat(ellipse(14, 5, 4.2, 6), INK).mirrored()
WIDE = Drawing(oval(15, 7, 10, 12, WHITE), dot(14, 6, 4, INK)).mirrored()
WORRY = both('M8 23 Q16 22 24 15', INK, 3)
FROWN = line('M-12 -22 Q0 -10 12 -22', MOUTH, 4)
WAIL = flat('M-13 -26 C-12 -4 12 -4 13 -26 Q0 -22 -13 -26 Z', MOUTH)
WOBBLE = line('M-15 -19 Q-10 -12 -5 -19 Q0 -25 5 -19 Q10 -12 15 -19', MOUTH, 3.4)

MOODS = ((GOLD, Drawing(DOTS, WORRY, FROWN, drop(22, -10, .8))),
         (GOLD, Drawing(line('M17 4 V-27', TEAR, 9).mirrored(), both('M8 5 Q16 12 24 5'), WORRY, WAIL.at(0, -3, .8))),
         (GOLD, Drawing(WIDE, flat(ellipse(0, -21, 8, 11), MOUTH))),
         (CORAL, Drawing(DOTS, both('M7 12 L24 21', INK, 4), FROWN)),
         (GOLD, Drawing(both('M9 12 L21 0 M9 0 L21 12'), flat(ellipse(0, -19, 10, 7), MOUTH))),
         (SKY, Drawing(WIDE, box(0, -28, 36, 15, WHITE, 6), line('M-8 -27 V-14 M0 -27 V-14 M8 -27 V-14', STEEL, 2))),
         (LIME, Drawing(both('M8 6 H23'), WORRY, WOBBLE)),
         (GOLD, Drawing(both('M23 13 L9 6 L23 -1'), WAIL)),
         (GOLD, Drawing(both('M8 4 Q15 15 22 4'), flat('M-17 -10 H17 C15 -34 -15 -34 -17 -10 Z', MOUTH), drop(30, 18))),
         (PINK, Drawing(WIDE.at(0, -1, .9), flat(ellipse(26, -11, 7, 5), BERRY, .5).mirrored(), line('M-8 -20 H8', MOUTH, 4))))

EXTRAS = (None,
          Drawing(drop(0, 0).at(40, 30, .9, 130), drop(0, 0).at(46, 10, .7, 105)).mirrored(),
          Drawing(rod('M-38 -28 Q0 -50 38 -28', WHITE, 13), line('M-30 -32 L-20 -36 M20 -36 L30 -32 M-4 -39 H4', BERRY, 13)),
          Drawing(badge(STAR, ORANGE, -28, 38, 20), badge(STAR, ORANGE, 0, 46, 16), badge(STAR, ORANGE, 28, 38, 20)),
          Drawing(badge(HEART, BERRY, 0, 0, 34), line('M0 8 L-4 1 L3 -4 L0 -14', WHITE, 2.4)).at(35, -30, 1, -14))

BUBBLE = Drawing(plain('M-14 -56 L0 -77 L14 -56 Z', WHITE, NAVY, 4), plain(ellipse(0, 2, 65, 63), WHITE, NAVY, 4),
                 flat('M-12 -54 L0 -73 L12 -54 Z', WHITE))
EMOTICONS = [Drawing(BUBBLE, Drawing(oval(0, 0, 40, 40, colour), gleam('M-28 18 Q-22 30 -10 33', 4), mood, extra).at(0, 2, 1.08))
             for extra in EXTRAS for colour, mood in MOODS]
