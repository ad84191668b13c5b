"""Stamps, the covers of their packs and the open album. Each lies about its middle."""

from areas.stock import *

THEMES = {'red': '#d9485f', 'blue': '#4a7fd8', 'green': '#4faa52', 'pink': '#ee7fae', 'teal': '#2aa7a8', 'violet': '#8659d0'}
SILVER, BRASS = '#eef2fb', '#ffd45e'
STAMP = 230, 300


def middle(wide, high, radius=0, x=0, y=0):
    return rect(x, y - high / 2, wide, high, radius)


def perforated(wide, high, step=23):
    corners_ = [(-wide / 2, -high / 2), (wide / 2, -high / 2), (wide / 2, high / 2), (-wide / 2, high / 2)]
    text, r = f'M{-wide / 2} {-high / 2}', step * .27
    for (x0, y0), (x1, y1) in zip(corners_, corners_[1:] + corners_[:1]):
        long = abs(x1 - x0) + abs(y1 - y0)
        u, v, count = (x1 - x0) / long, (y1 - y0) / long, round(long / step)
        for i in range(count):
            x, y = x0 + u * (i + .5) * long / count, y0 + v * (i + .5) * long / count
            text += (f' L{x - u * r} {y - v * r} C{x - u * r - v * r * 1.3} {y - v * r + u * r * 1.3}'
                     f' {x + u * r - v * r * 1.3} {y + v * r + u * r * 1.3} {x + u * r} {y + v * r}')
        text += f' L{x1} {y1}'
    return outline(text + ' Z')


def blank(colour):
    edge = perforated(222, 288)
    rim = '#a86d14' if colour == BRASS else '#7d88a8'
    return Drawing(shade(edge, .22).at(0, -4), plain(edge, blend(light(colour, .5), dark(colour, .1)), rim, 2.6))


def stamp_frame(colour):
    return Drawing(blank(colour), flat(middle(194, 194, 4, y=31), dark(colour, .36)))


def post_horn(colour=GOLD):
    return Drawing(rod(ellipse(-4, -6, 20, 18), colour, 7), rod('M-46 14 Q-30 -8 -4 -24 Q20 -22 30 0', colour, 7),
                   solid('M20 -10 Q28 8 26 32 L58 8 Q40 2 30 -16 Z', colour), ball(-47, 16, 6, colour))


def stamp_back(colour):
    inner = BERRY if colour == BRASS else ROYAL
    return Drawing(blank(colour), solid(middle(188, 254, 8), inner), line(middle(168, 234, 6), colour, 3, .8),
                   [sign(DIAMOND, colour, x, y, 20, .5) for x in (-62, 62) for y in (-94, 94)],
                   oval(0, 0, 62, 62, dark(inner, .2)), line(ellipse(0, 0, 54), colour, 3), post_horn(colour).at(-3, 0, .82))


def missing():
    return Drawing(flat(middle(200, 200), blend('#d5d3e2', '#bfbdd3')), line(ellipse(0, 0, 66), '#aaa8c4', 5),
                   dots(around(24, 78), 2.6, '#aaa8c4'), sign(CROWN, '#aaa8c4', 0, -2, 76))


def rating_star(colour):
    return solid(STAR, colour, 9)


def name_plate(colour):
    return plain(middle(194, 64, 8), blend(colour, dark(colour, .14)), dark(colour, .36), 2)


def small_stamp(colour, emblem, metal=SILVER):
    """For pictures in which stamps lie about."""
    return Drawing(blank(metal), solid(middle(182, 248, 6), colour), dot(0, 0, 72, WHITE, .28), emblem)


def cover(colour):
    corner = solid('M112 110 H74 L112 72 Z', GOLD, 2.6)
    return Drawing(solid(middle(226, 218, 12, 5, -3), dark(colour, .3)), plain(middle(216, 206, 6, 7, 0), CREAM, '#c9ae7c', 2),
                   Drawing(solid(middle(228, 222, 12), colour), corner, corner.stretch(1, -1),
                           flat(middle(26, 218, 8, -99), dark(colour, .2)), line('M-84 108 V-108', light(colour, .35), 2.5),
                           line('M-110 80 H-88 M-110 68 H-88 M-110 -80 H-88 M-110 -68 H-88', GOLD, 4),
                           dot(12, 28, 74, light(colour, .38)), line(ellipse(12, 28, 74), light(colour, .7), 3),
                           gleam('M-70 100 H-20', 5, .4),
                           flat(middle(222, 46, 0, 0, -76), dark(colour, .38), .9),
                           line('M-111 -53 H111 M-111 -99 H111', GOLD, 2.6)).at(-4, 2))


def open_album(colour):
    def leaf_(drop):
        return f'M0 {396 - drop} Q60 {428 - drop} 240 {424 - drop} H{818 + drop} Q{832 + drop} {424 - drop} {832 + drop} {408 - drop} ' \
               f'V{-404 - drop} Q{832 + drop} {-418 - drop} {818 + drop} {-418 - drop} H240 Q60 {-410 - drop} 0 {-426 - drop * .5} Z'

    flourish = Drawing(line('M0 0 H-70 M0 0 V-70', colour, 5, .55), sign(DIAMOND, colour, -16, -16, 22, .55))
    half = Drawing([plain(leaf_(drop), '#efdcb4', '#bfa16c', 2) for drop in (11, 6)], plain(leaf_(0), blend('#fffaf0', '#f6e6c8'), '#bfa16c', 2),
                   flourish.at(814, 406), flourish.stretch(1, -1).at(814, -400))
    return Drawing(shade(middle(1712, 880, 34, 0, -8), .35), solid(middle(1712, 876, 34), colour, 6),
                   line(middle(1696, 860, 28), GOLD, 3), half.mirrored(),
                   flat(middle(140, 820, 0, 0, -6), Blend('across', ((0, '#8a6a34', 0), (.5, '#8a6a34', .34), (1, '#8a6a34', 0)))),
                   [line(f'M-13 {y} Q0 {y + 7} 13 {y}', dark(colour, .1), 6) for y in spread(-320, 320, 5)])


def header_cloth():
    """White, to be tinted; `header_trim` lies over it."""
    tail = plain('M-275 43 H-170 V-35 H-275 L-253 4 Z', '#b4b4b4', '#b4b4b4', 1)
    return Drawing(tail.mirrored(), shade(middle(440, 114, 24, 0, -7), .3), flat(middle(444, 110, 20, 0, 5), blend('#ffffff', '#d6d6d6')))


def header_trim():
    tail = Drawing(rod('M-228 43 H-275 L-253 4 L-275 -35 H-228', GOLD, 4))
    return Drawing(tail.mirrored(), rod(middle(444, 110, 22, 0, 5), GOLD, 6), flat(middle(432, 38, 15, 0, 35), WHITE, .18))
