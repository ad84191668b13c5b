"""Houses and landmarks. Each stands on its origin."""

from areas.places.a10_mini_golf import sails
from areas.stock import *


def pane(x, y, is_lit=False, wide=34, high=44):
    return Drawing(plain(arch(x, y, wide, high), '#ffe07a' if is_lit else '#5f8fd6', WHITE, 4),
                   line(f'M{x} {y} V{y + high} M{x - wide / 2} {y + high * .45} H{x + wide / 2}', WALNUT if is_lit else WHITE, 2.4))


def smoke(colour=WHITE):
    return Drawing(dot(x, y, radius, colour, .75 - y / 260)
                   for x, y, radius in ((0, 12, 11), (10, 36, 16), (30, 66, 22), (62, 96, 28)))


def cottage(walls=CREAM, roof=CLAY, is_winter=False):
    eaves = 'M-122 104 L0 214 L122 104'
    return Drawing(is_winter and glow(0, 50, 190, GLOW, .45), box(62, 140, 28, 70, CLAY), smoke().at(62, 212),
                   solid('M-100 0 V120 L0 208 L100 120 V0 Z', walls),
                   line('M-98 108 H98 M-50 108 V160 M50 108 V160 M-96 4 V110 M96 4 V110', WALNUT, 6),
                   rod(eaves, roof, 22), is_winter and line(eaves, WHITE, 22).at(0, 12), solid(arch(0, 0, 44, 76), roof),
                   dot(12, 34, 3, GOLD),
                   [pane(x, y, is_winter) for x, y in ((-60, 38), (60, 38), (0, 122))],
                   not is_winter and [[box(x, 24, 46, 13, WOOD), dots([(x + u, 40) for u in (-15, -5, 5, 15)], 5.5, BERRY)]
                                      for x in (-60, 60)])


def town_house(colour, floors=3, roof=CLAY, is_lit=False):
    high = 30 + floors * 72
    return Drawing(solid(rect(0, 0, 140, high), colour), solid(polygon([(-80, high), (0, high + 70), (80, high)], 6), roof),
                   dot(0, high + 26, 10, CREAM),
                   [pane(x, 26 + floor * 72, is_lit, 30) for floor in range(floors) for x in (-34, 34) if floor or x > 0],
                   solid(arch(-32, 0, 38, 70), dark(roof, .2)))


def barn():
    red = '#d9484a'
    return Drawing(shadow(340), solid('M-140 0 V140 L-92 226 L0 270 L92 226 L140 140 V0 Z', red),
                   line(' '.join(f'M{x} 4 V{232 - abs(x) * .7}' for x in range(-112, 120, 28)), dark(red, .16), 2.4),
                   rod('M-154 128 L-98 232 L0 280 L98 232 L154 128', WHITE, 14),
                   plain(rect(0, 2, 140, 120), dark(red, .14), WHITE, 8),
                   line('M0 2 V122 M-70 2 L0 122 L70 2 M-70 122 L0 2 L70 122', WHITE, 6),
                   plain(arch(0, 160, 58, 64), WALNUT, WHITE, 7),
                   flat('M-25 164 Q0 204 25 164 Z', GOLD))


def windmill():
    return Drawing(curved(taper(0, 0, 180, 100, 270, 6), '#b8664a'), line('M-76 70 H76 M-62 170 H62 M-58 210 H58', '#8f4a38', 2.4),
                   solid(arch(0, 0, 44, 70), PINE),
                   pane(0, 140, False, 28, 38), fence(210, WHITE, 36).at(0, 96), box(0, 88, 220, 12, WALNUT),
                   solid(arch(0, 264, 122, 76), IRON),
                   sails().at(0, 290, 1.25))


def beach_hut(colour):
    return Drawing(shadow(170), solid('M-66 0 V130 L0 178 L66 130 V0 Z', WHITE),
                   flat([rect(x, 2, 16, 166 - abs(x) * .74)[0] for x in (-50, -17, 17, 50)], colour),
                   rod('M-78 124 L0 182 L78 124', dark(colour, .1), 12), box(0, 0, 54, 100, colour), oval(0, 70, 13, 13, '#dff4ff'))


def igloo():
    return Drawing(glow(50, 30, 150), solid('M-130 0 C-130 170 130 170 130 0 Q0 -16 -130 0 Z', '#eef6ff'),
                   line('M-122 42 Q0 24 122 42 M-98 84 Q0 68 98 84 M-54 116 Q0 108 54 116 M-80 0 L-76 36 M-24 -6 V32 M-52 36 L-46 76 M4 76 V110 M-66 80 L-50 114 '
                        'M62 80 L48 114', '#a9c2ea', 2.6), solid(arch(48, -10, 96, 90), WHITE),
                   plain(arch(48, -10, 58, 66), blend(GLOW, ORANGE), '#a9c2ea'))


def arches(wide, high, count, colour=STONE):
    """A bridge, seen through below its arches."""
    span = wide / count
    edge = f'M{-wide / 2} {high} V0 ' + ' '.join(
        f'H{x - span * .38} V{high - 40 - span * .38} C{x - span * .38} {high - 40 + span * .12} {x + span * .38} {high - 40 + span * .12} '
        f'{x + span * .38} {high - 40 - span * .38} V0' for x in spread(-wide / 2 + span / 2, wide / 2 - span / 2, count))
    return Drawing(solid(f'{edge} H{wide / 2} V{high} Z', colour),
                   bricks(-wide / 2, high - 40, wide / 2, high - 14, dark(colour, .2), count * 4, 26),
                   box(0, high - 8, wide + 12, 16, light(colour, .2)))


def pyramid():
    return Drawing(plain('M-250 0 L0 270 L70 -10 Z', blend('#ffe2a0', '#f3bd6c'), '#c98a48'),
                   plain('M70 -10 L0 270 L250 10 Z', '#d8924e', '#b87438'),
                   line(' '.join(f'M{-250 * t} {270 - 270 * t} L{70 * t} {270 - 280 * t} L{250 * t} {270 - 260 * t}'
                                 for t in spread(.16, .88, 7)), '#b87438', 2, .5))


def pagoda():
    def storey(y, w):
        return Drawing(solid(rect(0, y, w, 66), '#e2483e'),
                       flat([rect(x * w, y + 14, w * .18, 34)[0] for x in (-.28, 0, .28)], CREAM),
                       solid(turned(f'M0 {y + 92} H{w * .36} Q{w * .6} {y + 62} {w * .5 + 56} {y + 72} Q{w * .5 + 36} {y + 52} {w * .5} {y + 54} H0'), '#3f5a7c'),
                       dot(w * .5 + 48, y + 56, 5, GOLD).mirrored())

    return Drawing(rod('M0 350 V440 M-12 384 H12 M-9 400 H9 M-6 416 H6', GOLD, 5), [storey(i * 88, 160 - i * 24) for i in range(4)],
                   box(0, -16, 210, 20, STONE))


def iron_tower(colour='#e9a648'):
    lattice = 'M-112 10 L-70 60 L-84 110 M-88 40 L-100 66 L-50 112 M-58 140 L-18 190 L-40 236 M-26 140 L-48 190 L-12 236 M-28 270 L22 320 L-16 370 L12 420 L-9 470 L7 510'
    return Drawing(solid(turned('M0 540 H10 C16 330 50 150 140 0 H84 C66 104 10 92 0 94'), colour),
                   flat('M-24 140 H24 L10 236 H-10 Z', dark(colour, .45)),
                   line(lattice, dark(colour, .35), 2.6).mirrored(), box(0, 116, 176, 20, colour), box(0, 244, 96, 16, colour),
                   rod('M0 560 V604', colour, 3),
                   solid(arch(0, 530, 34, 38), colour))


def marble_palace():
    marble, shadowed = '#fff6f0', '#c9a8c8'
    onion = Drawing(rod('M0 150 V190', GOLD, 4), curved(turned('M0 160 C20 124 92 116 80 46 Q74 16 60 0 H0'), marble))
    kiosk = Drawing(solid(rect(0, 0, 52, 34), marble), flat(arch(-12, 2, 14, 26) + arch(12, 2, 14, 26), shadowed),
                    onion.at(0, 34, .4))
    return Drawing(Drawing(curved(taper(290, 20, 38, 26, 250), marble), [box(290, y, 46, 9, marble, 3) for y in (100, 184, 264)],
                           kiosk.at(290, 272, .6),
                           kiosk.at(118, 176)).mirrored(), curved(rect(0, 180, 124, 56), marble), onion.at(0, 232),
                   solid(rect(0, 20, 360, 160), marble),
                   flat([arch(x, y, 36, 56, True)[0] for x in (-150, -98, 98, 150) for y in (32, 108)], shadowed),
                   solid(rect(0, 20, 132, 190), marble),
                   plain(arch(0, 20, 90, 156, True), shadowed, GOLD), flat(arch(0, 20, 38, 66, True), '#7a5a94'),
                   box(0, 0, 650, 24, marble))


def rock_chimney(colour='#eab48a'):
    return Drawing(curved('M-70 0 Q-34 90 -20 210 H20 Q36 90 74 0 Z', colour),
                   solid('M-38 204 Q-8 262 4 258 Q24 240 38 204 Q0 192 -38 204 Z', dark(colour, .3)),
                   flat(arch(6, 10, 28, 44) + arch(-12, 90, 15, 24) + arch(8, 140, 13, 20), '#7a4458'))
