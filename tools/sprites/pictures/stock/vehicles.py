"""What rolls, floats and flies. Each goes to the right."""

from areas.stock import *

from .beasts import SOOT
from .keepsakes import present


def wheel(x, radius, hub=GOLD, tyre=SOOT):
    return Drawing(oval(0, 0, radius, radius, tyre), oval(0, 0, radius * .62, radius * .62, hub),
                   line(' '.join(f'M0 0 L{u} {v}' for u, v in around(8, radius * .58)), dark(hub, .3), 2.4),
                   ball(0, 0, radius * .2, hub)).at(x, radius)


def tractor(colour='#e2483e', driver=None):
    return Drawing(shadow(310, 10), rod('M84 120 V186 L94 194', IRON, 9), driver and driver.at(-56, 106),
                   rod('M-108 120 V226 M2 120 L-6 226', IRON, 6),
                   box(-56, 222, 140, 16, CREAM), solid('M-110 50 V126 H0 L10 134 H124 Q142 132 142 110 V50 Z', colour),
                   line('M92 76 V114 M106 76 V114 M120 76 V114', dark(colour, .35), 4), ball(144, 112, 10, GLOW),
                   gleam('M20 122 H80'),
                   dots([(x - 66, y + 64) for x, y in around(16, 62)], 7, SOOT), wheel(-66, 62),
                   rod('M-138 92 C-116 152 -16 152 6 88', colour, 11), wheel(100, 38))


def locomotive(colour=PINE):
    return Drawing(solid(taper(70, 110, 22, 42, 56, 4), SOOT), box(70, 160, 48, 12, GOLD), solid(arch(14, 112, 32, 32), GOLD),
                   solid(rect(30, 50, 150, 68, 24), colour),
                   line('M-4 52 V116 M44 52 V116', GOLD, 5), gleam('M-20 104 H84'), box(-66, 44, 78, 116, BERRY),
                   plain(arch(-66, 98, 44, 46), GLOW, GOLD),
                   box(-66, 156, 98, 14, SOOT), solid('M96 50 L136 8 H92 Z', BERRY), box(0, 36, 216, 16, SOOT), glow(112, 92, 60),
                   ball(110, 92, 10, GLOW),
                   wheel(-62, 34, BERRY), wheel(14, 24, BERRY), wheel(66, 24, BERRY), rod('M-54 26 H70', STEEL, 4))


def wagon(colour=BERRY):
    return Drawing(line('M-104 40 H104', SOOT, 6), box(0, 30, 184, 104, colour), box(0, 130, 200, 16, WHITE, 8),
                   line('M-90 58 H90', GOLD, 4),
                   [plain(arch(x, 74, 36, 42), GLOW, GOLD) for x in (-56, 0, 56)], wheel(-52, 20), wheel(52, 20))


def sleigh(driver=None):
    return Drawing(rod('M-104 4 H84 C128 6 128 52 104 46 M-56 4 V30 M46 4 V30', GOLD, 6), present().at(-46, 84, .6, 10),
                   driver.at(24, 56) if driver else present(PURPLE, PINK).at(22, 70, .55, -8),
                   solid('M-112 140 C-70 140 -76 82 -20 78 H40 Q70 80 76 106 Q102 110 98 84 Q92 28 50 28 H-56 C-104 30 -92 100 -112 140 Z', BERRY),
                   line('M-76 76 Q-70 44 -40 46 H48 Q72 48 78 72', GOLD, 4))


def tall_ship():
    def mast(x, high, wide):
        sheets = [(86, wide, high * .34), (96 + high * .34, wide * .76, high * .25), (104 + high * .59, wide * .5, high * .15)]
        return Drawing(rod(f'M0 50 V{high + 50}', WALNUT, 7), flag(BERRY, 36).at(0, high + 40),
                       [[solid(f'M{-w / 2} {y} Q{-w / 2 + 20} {y + h / 2} {-w * .44} {y + h} H{w * .44} Q{w / 2 + 26} {y + h / 2} {w / 2} {y} '
                               f'Q8 {y + 18} {-w / 2} {y} Z', CREAM), rod(f'M{-w / 2} {y + h} H{w / 2}', WALNUT, 4)]
                        for y, w, h in sheets]).at(x)

    return Drawing(line('M-190 104 L-118 296 L0 376 L112 316 L258 112', WALNUT, 1.6), mast(-118, 250, 96), mast(112, 270, 104),
                   mast(0, 330, 136),
                   sign(CROWN, BERRY, 8, 148, 56), solid('M146 262 Q216 190 246 116 L178 112 Q176 190 146 262 Z', WHITE),
                   rod('M160 72 L262 112', WALNUT, 6),
                   solid('M-196 110 H-116 V72 Q10 52 130 72 L196 88 Q176 10 124 -10 H-150 Q-190 30 -196 110 Z', WOOD),
                   rod('M-184 54 Q0 26 180 58', BERRY, 9), line('M-164 16 Q0 0 152 18', WALNUT, 2),
                   [oval(x, y, 7, 7, GLOW) for x, y in ((-174, 88), (-142, 88))],
                   dots([(x, 26) for x in spread(-110, 110, 6)], 6, SOOT))


def fishing_boat(colour=BERRY):
    return Drawing(rod('M50 40 V190 M50 150 L116 110', WOOD, 5), flag(GOLD, 30).at(50, 186), box(-50, 124, 20, 36, SOOT),
                   box(-36, 44, 92, 80, WHITE),
                   box(-36, 120, 108, 12, colour), oval(-56, 92, 12, 12, SKY), oval(-18, 92, 12, 12, SKY),
                   solid('M-124 54 Q10 40 136 76 Q122 16 84 -4 H-100 Q-122 20 -124 54 Z', colour),
                   rod('M-124 54 Q10 40 136 76', WHITE, 7),
                   [line(ellipse(x, 26, 10), WHITE, 6) for x in (-60, 0, 60)], gleam('M-140 -4 Q0 -20 124 -4', 5))


def gondola(aboard=None):
    return Drawing(aboard, solid('M-216 96 Q-170 40 -90 38 H90 Q170 40 204 112 L218 108 Q200 0 90 -4 H-90 Q-190 0 -216 96 Z', SOOT),
                   line('M-190 58 Q-150 26 -90 26 H90 Q160 26 192 66', GOLD, 4),
                   rod('M210 104 Q204 134 228 138 M208 92 H230 M204 78 H226', STEEL, 5),
                   gleam('M-170 -2 Q0 -24 170 -2', 5))


def submarine():
    return Drawing(rod('M10 90 V130 H36', STEEL, 9), box(0, 50, 76, 46, ORANGE, 12), solid('M-96 0 L-140 44 V-44 Z', ORANGE),
                   oval(-150, 0, 7, 30, STEEL),
                   oval(0, 0, 124, 64, '#ffd23e'), gleam('M-76 34 Q-30 56 30 52', 6),
                   [[oval(x, 0, 22, 22, ORANGE), ball(x, 0, 15, '#8fe8f4')] for x in (-56, 0, 56)], ball(122, 0, 12, GLOW))


def air_balloon(one=BERRY, other=CREAM):
    def gore(share):
        return turned(f'M0 270 C{130 * share} 270 {128 * share} 140 {60 * share} 90 L{24 * share} 56 H0')

    return Drawing(line('M-22 58 L-16 24 M22 58 L16 24', WALNUT, 2), flame(26).at(0, 30), box(0, 0, 40, 26, WOOD),
                   solid(gore(1), one),
                   [flat(gore(share), blend(light(colour, .2), dark(colour, .08)))
                    for share, colour in ((.76, other), (.48, one), (.17, other))],
                   box(0, 52, 52, 10, one), gleam('M-80 200 Q-70 240 -36 254', 6, .4))
