"""Toys, instruments, and the things of wizards and kings. Each stands on its origin."""

from areas.stock import *

from .beasts import SOOT, face, horse, smile
from .land import aloft


def bow(colour=BERRY):
    return Drawing(Drawing(solid('M0 0 L12 -30 L24 -22 Z', colour, 2), solid('M0 0 C30 34 44 -18 0 0 Z', colour, 2.4)).mirrored(),
                   ball(0, 0, 6, colour))


def present(colour=TEAL, ribbon=GOLD):
    return Drawing(box(0, 0, 100, 76, colour), dots([(-32, 16), (-26, 46), (30, 24), (34, 50)], 5, WHITE, .6),
                   box(0, 68, 114, 24, colour),
                   solid(rect(0, 0, 20, 92), ribbon, 2), bow(ribbon).at(0, 96, 1.3))


def kite():
    return Drawing(line('M0 -70 C-10 -120 -60 -70 -90 -120', WALNUT, 2.4),
                   [bow(colour).at(x, y, .45, -30) for x, y, colour in ((-18, -94, GOLD), (-50, -96, SKY), (-82, -110, BERRY))],
                   solid('M0 70 L54 16 L0 -70 L-54 16 Z', BERRY), flat('M0 68 L52 16 H0 Z M0 16 H-52 L0 -67 Z', GOLD),
                   line('M0 68 V-68 M-52 16 H52', WALNUT, 2.4)).at(turn=-24)


def spinning_top():
    return Drawing(rod('M0 90 V128', OAK, 9), ball(0, 132, 11, BERRY),
                   curved(turned('M0 102 Q50 100 68 66 Q50 30 14 18 L0 0'), ROYAL),
                   line('M-64 66 Q0 44 64 66', GOLD, 11), line('M-42 88 Q0 76 42 88 M-36 36 Q0 26 36 36', WHITE, 5)).at(turn=10)


def rocking_horse():
    return Drawing(aloft(horse(WHITE, BERRY, PINK, dots([(-56, 50), (-40, 30), (-62, 28), (40, 30)], 6, STEEL))).at(0, 18),
                   solid('M-34 166 Q-8 152 20 166 V130 Q-8 104 -34 130 Z', ROYAL),
                   rod('M-134 52 C-90 0 90 0 134 52', BERRY, 15))


def mitten(colour=BERRY):
    return Drawing(solid('M-28 24 C-50 130 44 134 32 70 C64 84 62 44 28 24 Z', colour), sign(HEART, WHITE, -2, 70, 30),
                   box(0, 0, 68, 28, WHITE, 10))


def cocoa():
    return Drawing(line('M-18 104 C-34 124 -4 128 -18 150 M16 104 C0 124 30 128 16 150', WHITE, 5, .8),
                   rod('M40 64 C82 70 78 18 40 22', BERRY, 9), drum(0, 10, 84, 70, BERRY, WALNUT),
                   [box(x, 76, 18, 16, colour, 5) for x, colour in ((-18, WHITE), (2, PINK), (20, WHITE))],
                   sign(STAR, WHITE, 0, 34, 38))


def ice_skate():
    return Drawing(rod('M-56 4 H66 Q88 6 84 24 M-34 4 V26 M44 4 V26', STEEL, 6),
                   solid('M-50 28 L-46 130 H6 Q6 76 52 66 Q76 56 70 28 Z', PINK), box(10, 22, 126, 11, WALNUT),
                   line('M-10 106 L6 108 M-8 92 L10 96 M-2 78 L16 86 M10 66 L26 76', WHITE, 4),
                   puff([(x, 130, 11) for x in (-42, -27, -12, 2)], WHITE))


def snowflake():
    return Drawing(rod(' '.join(f'M0 0 L{x} {y}' for x, y in around(6, 46, first=90)), WHITE, 5),
                   [rod('M-11 38 L0 27 L11 38', WHITE, 3.5).at(turn=turn) for turn in range(0, 360, 60)], oval(0, 0, 9, 9, WHITE))


def bell():
    return Drawing(ball(6, 8, 13, dark(GOLD, .2)), curved(turned('M0 116 C44 116 30 50 58 26 Q60 12 0 12'), GOLD),
                   line('M-46 36 Q0 24 46 36', dark(GOLD, .25), 3), bow().at(0, 118, 1.2)).at(turn=10)


def marching_drum():
    return Drawing(drum(0, 16, 130, 76, BERRY, CREAM), line('M-62 74 L-42 8 L-20 66 L0 2 L20 66 L42 8 L62 74', WHITE, 3),
                   rod('M-65 86 C-60 62 60 62 65 86 M-65 16 C-60 -10 60 -10 65 16', GOLD, 7),
                   Drawing(rod('M14 104 L74 150', OAK, 6), ball(12, 102, 9, WHITE)).mirrored())


def trumpet():
    return Drawing(rod(rect(-10, -34, 96, 34, 17), GOLD, 8),
                   [[rod(f'M{x} -30 V22', GOLD, 7), box(x, 22, 14, 7, WHITE, 3)] for x in (-28, -10, 8)], rod('M-92 0 H40', GOLD, 9),
                   solid('M30 6 Q76 8 92 40 V-40 Q76 -8 30 -6 Z', GOLD), oval(92, 0, 10, 40, dark(GOLD, .2)),
                   oval(-94, 0, 5, 10, STEEL)).at(turn=24)


def xylophone():
    return Drawing(rod('M-92 42 L92 20 M-92 -42 L92 -20', WOOD, 9),
                   [[box(x, -high / 2, 24, high, colour), dots([(x, high / 2 - 15), (x, 15 - high / 2)], 3, WHITE)]
                    for x, high, colour in zip(spread(-72, 72, 6), spread(112, 70, 6), (BERRY, ORANGE, GOLD, LEAF, SKY, PURPLE))],
                   rod('M16 10 L84 -74', OAK, 5), ball(14, 12, 11, WHITE)).at(turn=10)


def gramophone():
    return Drawing(shadow(150), box(0, 0, 120, 46, WOOD), sign(DIAMOND, GOLD, 0, 22, 24), oval(0, 50, 52, 9, SOOT),
                   rod('M-44 50 C-66 76 -56 100 -34 110', GOLD, 9),
                   solid('M-40 112 Q0 140 6 194 L70 98 Q10 110 -32 100 Z', GOLD),
                   Drawing(oval(0, 0, 26, 60, ORANGE), flat(ellipse(-4, 0, 9, 20), WALNUT)).at(40, 146, 1, 33))


def harp():
    return Drawing(shadow(150),
                   line(' '.join(f'M{x} {24 + (x + 30) * 1.1} V{182 - (x + 30) * .3}' for x in range(-30, 62, 13)), WHITE, 2.4),
                   solid('M-40 12 L66 152 L82 142 L-4 10 Z', WOOD),
                   rod('M-48 186 C-10 216 10 140 74 154', GOLD, 14), rod('M-48 10 V190', GOLD, 13), ball(-48, 200, 12, GOLD),
                   box(-22, 0, 90, 16, GOLD))


def melody():
    """About its middle."""
    return Drawing(line(' '.join(f'M-110 {y} C-40 {y + 30} 40 {y - 20} 110 {y + 16}' for y in range(-50, 40, 20)), WHITE, 2.4, .7),
                   rod('M-52 -40 V50 M14 -26 V64', GOLD, 7), solid('M-56 34 V56 L18 72 V50 Z', GOLD), oval(-68, -42, 20, 15, GOLD),
                   oval(-2, -28, 20, 15, GOLD), rod('M74 -60 V20 Q78 0 96 -8', PINK, 7), oval(59, -62, 19, 14, PINK))


def chessmen():
    def piece(colour, top):
        return Drawing(shadow(80), top, curved(turned('M0 92 H12 Q12 40 28 18 H0'), colour), box(0, 84, 48, 11, colour),
                       box(0, 0, 72, 20, colour, 8))

    knight = Drawing(solid('M-28 18 C-40 80 -20 118 4 120 L10 134 L18 116 Q36 106 50 78 L36 66 L12 78 Q10 50 30 18 Z', IRON),
                     dot(18, 100, 3.4, WHITE), box(0, 0, 76, 20, IRON, 8))
    king = piece(CREAM, [rod('M0 130 V156 M-10 146 H10', CREAM, 6), curved(taper(0, 92, 28, 48, 38, 8), CREAM)])
    return Drawing(knight.at(-66, 12), piece(IRON, ball(0, 114, 26, IRON)).at(70, 12, .7), king)


def potion(colour='#f0589c'):
    return Drawing(glow(0, 50, 110, colour), box(0, 116, 24, 26, OAK), solid(turned('M0 120 H15 V94 C72 72 58 0 0 0'), '#dff0ff'),
                   flat(turned('M0 62 H44 C52 28 30 6 0 6'), blend(light(colour), colour)),
                   dots([(-12, 30), (14, 44), (6, 74), (20, 24)], 5, WHITE, .7), box(0, 112, 42, 10, '#dff0ff'),
                   gleam('M-36 48 Q-34 70 -20 80', 5, .9))


def wand():
    return Drawing(glow(36, 110, 90), rod('M-50 0 L30 100', LILAC, 9), bow(PINK).at(4, 66, .8, -38), badge(STAR, GOLD, 36, 112, 84),
                   face(9, 0, 3.4).at(36, 114),
                   sparkles([(-30, 120, 26), (76, 50, 22), (-44, 76, 16)], GLOW))


def wizard_hat():
    return Drawing(oval(0, 18, 88, 22, ROYAL),
                   solid('M-50 24 Q-30 100 0 146 Q40 166 70 124 Q44 130 30 120 Q34 70 50 24 Q0 4 -50 24 Z', ROYAL),
                   line('M-44 34 Q0 16 44 34', GOLD, 11),
                   [sign(STAR, GLOW, *place) for place in ((-12, 62, 28), (16, 88, 18), (8, 122, 16))], ball(72, 118, 9, GOLD))


def cauldron():
    return Drawing(glow(0, 110, 120, LIME), [flame(high).at(x, -8) for x, high in ((-34, 36), (34, 36), (0, 40))],
                   rod('M40 30 L54 0', SOOT, 10).mirrored(), oval(0, 62, 68, 50, IRON),
                   puff([(-34, 106, 16), (-6, 112, 20), (28, 108, 18)], LIME), box(0, 90, 132, 16, IRON, 8),
                   gleam('M-52 66 Q-50 44 -34 32', 5, .3),
                   [ball(*place, LIME) for place in ((-20, 150, 8), (16, 164, 11), (40, 140, 6))])


def crystal_ball():
    return Drawing(glow(0, 90, 140, PINK), curved(taper(0, 0, 104, 64, 36, 6), GOLD),
                   plain(ellipse(0, 90, 62), blend('#e4d4ff', '#8fb4f8', '#d86cd8'), PURPLE),
                   line('M-34 70 C-10 44 44 62 30 96 C18 116 -12 104 -2 86', WHITE, 4, .6), sparkles([(-20, 100, 26), (26, 118, 18)]),
                   gleam('M-48 104 Q-40 132 -14 140', 6, .8))


def key():
    return Drawing(rod('M0 30 V-76 M0 -68 H28 M0 -46 H22 M-12 16 H12', GOLD, 11), rod(HEART, GOLD, 16).at(0, 56, .62)).at(turn=36)


def goblet():
    return Drawing(curved(turned('M0 70 H8 Q6 20 36 8 V0 H0'), GOLD), ball(0, 46, 12, GOLD),
                   curved(turned('M0 138 H46 C48 84 26 64 0 62'), GOLD), oval(0, 138, 46, 9, '#a82c50'),
                   oval(0, 102, 10, 13, BERRY), ball(-27, 108, 6, TEAL).mirrored())


def sword():
    return Drawing(curved(turned('M0 130 L11 110 V-50 H0'), STEEL), rod('M0 -52 V-86', WALNUT, 9), rod('M-26 -52 H26', GOLD, 9),
                   ball(0, -92, 9, GOLD))


def monarch():
    """The king down to his robe's hem, with his sceptre."""
    return Drawing(solid(turned('M0 110 C50 110 70 60 78 0 H0'), BERRY), solid(turned('M0 90 H14 L20 0 H0'), WHITE),
                   dots([(-6, 14), (7, 34)], 3, INK),
                   puff([(x, 92 - abs(x) * .2, 17) for x in (-46, 46, -24, 24)], WHITE), dots([(-46, 80), (46, 80)], 3, INK),
                   rod('M68 16 L80 126', GOLD, 6), badge(STAR, GOLD, 82, 138, 34),
                   oval(72, 54, 11, 11, '#ffd9bb'),
                   puff([(-34, 140, 14), (34, 140, 14), (-28, 112, 16), (28, 112, 16), (-16, 88, 16), (16, 88, 16), (0, 76, 16),
                         (0, 106, 26)], WHITE, False),
                   oval(0, 138, 33, 29, '#ffd9bb'), face(13, 142, 4.4), smile(0, 112, 7),
                   solid('M0 128 Q16 134 32 118 Q12 108 0 120 Z', WHITE, 1.8).mirrored(), dot(0, 130, 6, '#f7ae90'),
                   crown().at(0, 184, .7))
