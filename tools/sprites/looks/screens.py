"""What the profile's own screens show beside the player. Each lies about its middle."""

from areas.colours import *
from areas.shapes import *
from areas.stock.emblems import DIAMOND, HEART, sign


def banner():
    cloth = turned('M0 322 H200 V-252 L0 -322')
    lattice = [sign(DIAMOND, WHITE, x + row % 2 * 36, 330 - row * 46, 74, .05) for row in range(15) for x in range(-216, 217, 72)]
    return Drawing(shade(cloth, .3).at(0, -12), solid(cloth, PURPLE, 5), Drawing(lattice).inside(cloth), plain(rect(0, -36, 332, 328, 84), blend(CREAM, SAND), GOLD, 4),
                   line('M-184 300 V-240 L0 -304 L184 -240 V300', GOLD, 5),
                   rod('M-208 320 H208', GOLD, 16), gleam('M-196 324 H60', 4), ball(212, 320, 15, GOLD).mirrored())


def pencil():
    return Drawing(box(0, 22, 30, 26, PINK, 9), solid(rect(0, -24, 30, 52), GOLD), line('M-5 -22 V22 M5 -22 V22', dark(GOLD, .15), 2),
                   box(0, 22, 32, 9, STEEL, 2), solid('M-15 -24 H15 L0 -52 Z', CREAM), flat('M-6 -42 H6 L0 -53 Z', INK)).at(turn=-45, size=1.1)


def tile(colour, emblem):
    return Drawing(box(0, -46, 92, 92, colour, 24), emblem)


def camera():
    return Drawing(box(-4, 14, 22, 13, WHITE, 4), box(0, -24, 64, 44, WHITE, 9), ball(0, -2, 14, PURPLE))


PICTURES = {'banner': (banner(), 460, 680), 'pencil': (pencil(), 100, 100),
            'follow_friends': (tile('#3f7fdc', sign(HEART, WHITE, 0, -2, 58)), 100, 100),
            'follow_pictures': (tile('#d9569c', camera()), 100, 100),
            'follow_films': (tile(BERRY, flat(polygon([(-17, 26), (28, 0), (-17, -26)], 8), WHITE)), 100, 100)}
