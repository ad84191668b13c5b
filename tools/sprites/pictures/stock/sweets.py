"""For the tea table, drawn to be seen from close by. Each stands on its origin."""

from areas.stock import *

from .plants import apple, strawberry


def cupcake():
    swirl = [solid(f'M{-w} {y + 8} C{-w - 8} {y + 34} {w + 8} {y + 42} {w} {y + 12} Q{w * .3} {y - 16} {-w} {y + 8} Z',
                   light(PINK, i * .12))
             for i, (y, w) in enumerate(((56, 60), (80, 46), (102, 28)))]
    sprinkles = [line('M-3 0 H3', colour, 4).at(x, y, 1, x * 9)
                 for x, y,
                 colour in ((-40, 70, WHITE), (-10, 62, GOLD), (22, 66, SKY), (44, 74, WHITE), (-22, 92, SKY), (16, 90, GOLD))]
    return Drawing(shadow(110), solid(taper(0, 0, 76, 108, 62, 8), SKY),
                   line(' '.join(f'M{x * .72} 5 L{x} 56' for x in spread(-38, 38, 5)), dark(SKY, .2), 2.6), swirl, sprinkles,
                   rod('M0 146 Q2 160 12 166', PINE, 2), ball(0, 138, 13, BERRY))


def banana():
    """About its middle."""
    return Drawing(rod('M40 22 L46 32', WALNUT, 4), solid('M-46 8 Q0 -14 42 26 C44 -28 -24 -36 -46 8 Z', '#ffdf5a'),
                   line('M-34 0 Q8 -24 36 10', dark(GOLD, .1), 2))


def heaped_fruit():
    grapes = [ball(x, y, 9, PURPLE) for x, y in ((44, 92), (60, 88), (36, 78), (52, 76), (68, 74), (60, 60), (76, 58), (72, 43))]
    return Drawing(shadow(120), banana().at(-14, 112, 1.1, 26), apple(LIME).at(14, 92), ball(-46, 80, 23, ORANGE), apple().at(-8, 76),
                   curved(turned('M0 66 H76 Q68 24 14 18 Q14 8 34 4 V0 H0'), ROYAL), line('M-62 52 H62', GOLD, 4), grapes,
                   strawberry().at(-58, 14, .3, 50))


def juice():
    slice_ = Drawing(oval(0, 0, 26, 26, ORANGE), dot(0, 0, 20, GOLD),
                     line(' '.join(f'M0 0 L{x} {y}' for x, y in around(8, 20)), CREAM, 2.4))
    return Drawing(shadow(90), rod('M8 90 L20 150 L46 160', BERRY, 6), slice_.at(-42, 120),
                   solid(taper(0, 0, 62, 84, 122, 8), '#eaf6ff'),
                   flat(taper(0, 9, 52, 71, 94, 6), blend(GOLD, '#ff8a2a')),
                   [flat(rect(0, 0, 22, 22, 5), WHITE, .55).at(x, y, 1, x) for x, y in ((-10, 76), (16, 60))],
                   gleam('M-22 22 L-27 68'))
