"""Things of the farm, the winter and the treasury. Each stands on its origin."""

from areas.stock import *

from .beasts import SOOT, face, smile

STRAW = '#f3c75a'


def beehive():
    return Drawing(shadow(150), rod('M-40 0 V30 M40 0 V30', WOOD, 10), box(0, 26, 150, 14, WOOD),
                   [solid(rect(0, y, wide, 28, 14), STRAW) for y, wide in ((128, 54), (106, 92), (84, 114), (62, 126), (40, 130))],
                   flat(arch(0, 41, 30, 32), WALNUT))


def honey_pot():
    return Drawing(rod('M10 60 L36 104', OAK, 6), curved(turned('M0 70 H26 C54 50 46 0 24 0 H0'), ORANGE), box(0, 62, 66, 14, CLAY),
                   solid('M-28 66 H28 V52 Q20 40 14 54 Q6 26 -2 54 Q-16 44 -28 54 Z', '#ffd23e', 2),
                   flat(polygon(around(6, 13)), CREAM).at(0, 22))


def hay_bale():
    return Drawing(shadow(150, 16), solid(rect(24, 0, 110, 100, 40), dark(STRAW, .1)), oval(-10, 50, 48, 50, STRAW),
                   line('M-10 50 C2 44 4 66 -12 68 C-36 64 -32 28 -8 28 C28 30 26 84 -12 86 Q-40 82 -46 56', dark(STRAW, .25), 3))


def rails(wide, colour=OAK):
    return Drawing(box(0, 30, wide, 16, colour), box(0, 74, wide, 16, colour),
                   [box(x, 0, 22, 110, dark(colour, .06)) for x in spread(-wide / 2 + 20, wide / 2 - 20, int(wide / 130) + 1)])


def straw_hat(colour=STRAW):
    return Drawing(oval(0, 0, 62, 13, colour), solid(arch(0, 2, 64, 40), colour), line('M-30 9 H30', BERRY, 8))


def scarecrow():
    return Drawing(shadow(90), rod('M0 0 V120', WOOD, 12),
                   Drawing(fan(34, STRAW, 5, 40).at(92, 176, 1, -90), fan(30, STRAW, 3, 30).at(22, 90, 1, 180)).mirrored(),
                   solid(turned('M0 200 L96 192 V160 L38 160 L46 84 H0'), ROYAL), box(-20, 100, 24, 24, GOLD, 2),
                   box(66, 166, 20, 18, BERRY, 2),
                   dots([(4, 170), (4, 146)], 4, CREAM), solid('M-26 204 L0 176 L26 204 Z', BERRY), oval(0, 230, 36, 34, SAND),
                   face(14, 232, 4.4), smile(0, 218, 13),
                   straw_hat(WOOD).at(2, 256, 1, -8))


def snowman():
    return Drawing(shadow(190), rod('M44 140 L116 184 M96 172 L122 166 M100 174 L102 200', WALNUT, 5).mirrored(),
                   oval(0, 58, 76, 62, WHITE), oval(0, 136, 56, 48, WHITE),
                   oval(0, 206, 44, 40, WHITE), dots([(0, 140), (0, 114), (0, 72)], 6, SOOT), face(16, 214, 5),
                   dots([(x, 204 + y) for x, y in around(5, 20, 17, 215, 325)], 2.4, SOOT),
                   solid('M-2 209 L38 200 L-2 196 Z', ORANGE, 2),
                   solid('M16 170 L26 116 L48 122 L36 174 Z', BERRY), solid('M-42 184 Q0 166 42 184 L46 168 Q0 146 -46 168 Z', BERRY),
                   Drawing(box(0, 0, 62, 54, SOOT), flat(rect(0, 8, 60, 11), TEAL), box(0, -3, 98, 11, SOOT)).at(-6, 238, 1, 8))


def coins(points):
    return Drawing(Drawing(oval(x, y, 13, 8, GOLD), line(ellipse(x, y + 1, 7, 3.5), dark(GOLD, .2), 1.5)) for x, y in points)


def gem(colour=SKY):
    """About its middle."""
    return Drawing(solid('M-28 32 H28 L50 6 L0 -48 L-50 6 Z', colour),
                   flat('M-28 31 H0 L-18 6 H-48 Z M0 31 L18 6 H48 L28 31 Z', WHITE, .4),
                   flat('M-18 6 H18 L0 -45 Z', WHITE, .3), sparkles([(-26, 28, 30)]))


def treasure_chest():
    return Drawing(shadow(210), solid('M-80 80 L-88 140 Q0 186 88 140 L80 80 Z', WOOD),
                   flat('M-68 84 L-74 132 Q0 168 74 132 L68 84 Z', dark(WALNUT, .3)),
                   glow(0, 100, 150), puff([(-52, 82, 22), (-20, 94, 26), (18, 96, 26), (52, 82, 22)], GOLD),
                   coins([(-40, 96), (0, 112), (-8, 92), (52, 92)]),
                   gem(BERRY).at(26, 104, .4, -14), box(0, 0, 168, 80, WOOD), line('M-80 28 H80 M-80 52 H80', WALNUT, 2),
                   box(-58, 0, 16, 80, GOLD, 3).mirrored(),
                   box(0, 70, 174, 13, GOLD), box(0, 42, 30, 34, GOLD), dot(0, 58, 5, SOOT), coins([(-84, 0), (70, -6), (96, 2)]))


def anchor(colour=STEEL):
    return Drawing(rod(ellipse(0, 152, 15), colour, 7), rod('M0 136 V8 M-34 112 H34 M-58 52 Q-44 4 0 6 Q44 4 58 52', colour, 13),
                   solid('M42 50 L66 78 L74 40 Z', colour).mirrored())


def pail(colour=SKY):
    return Drawing(rod('M10 50 L30 108', GOLD, 7), drum(0, 6, 50, 56, colour, SAND, 68), line('M-34 58 Q0 4 34 58', WHITE, 3))


def watering_can(colour=TEAL):
    return Drawing(shadow(130), rod('M-36 76 C-92 90 -86 20 -40 22', colour, 8), rod('M36 22 L88 80', colour, 11),
                   oval(0, 0, 8, 18, GOLD).at(92, 86, 1, 46),
                   drum(0, 8, 88, 78, colour, dark(colour, .3), 76), bloom(0, 36, 18, WHITE))
