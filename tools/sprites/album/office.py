"""The post office in which the album is kept, and the owl who runs it."""

from areas.stock import *

from .paper import BRASS, middle, post_horn, small_stamp
from .parcels import ENVELOPES, closed_envelope

FEATHERS, DOWN = '#a9764f', '#f6e3c2'


def parcel(wide=130, high=90, colour='#dcb27a'):
    return Drawing(box(0, 0, wide, high, colour), line(f'M0 2 V{high - 2} M{2 - wide / 2} {high / 2} H{wide / 2 - 2}', BERRY, 5),
                   plain(middle(wide * .26, high * .26, 2, wide * .26, high * .76), WHITE, STEEL, 1.5),
                   line(f'M0 {high} C-34 {high + 34} -34 {high - 4} 0 {high} C34 {high + 34} 34 {high - 4} 0 {high}', BERRY, 5))


def pillar_box():
    return Drawing(shadow(190), drum(0, 6, 164, 40, IRON), curved(rect(0, 30, 144, 290, 6), BERRY), solid(arch(0, 318, 160, 56), BERRY),
                   box(0, 300, 176, 26, BERRY, 12), ball(0, 384, 14, GOLD), flat(middle(96, 20, 8, 0, 260), INK),
                   closed_envelope('#fdf1d8').at(6, 276, .15, 8), post_horn().at(0, 180, .9), box(0, 70, 84, 56, CREAM),
                   line('M-26 108 H26 M-26 90 H10', DUST, 4))


def sack():
    return Drawing(shadow(190), [closed_envelope(colour).at(x, 176, .2, turn) for colour, x, turn in zip(ENVELOPES.values(), (-34, 0, 36), (30, 80, -24))],
                   solid('M-62 160 C-70 110 -112 60 -88 18 Q-78 0 0 0 Q78 0 88 18 C112 60 70 110 62 160 Z', SAND), box(0, 146, 144, 26, dark(SAND, .08), 13),
                   post_horn(dark(SAND, .25)).at(0, 72, .8))


def room():
    """What stands before the wall in every season, about the stage's middle."""
    return Drawing(band(-HIGH, -520, dark(OAK, .2), OAK), wainscot(-520, '#9a6440', 300), moulding(560, '#9a6440', 30),
                   pillar_box().at(1110, -600, 1.5), potted().at(-1120, -236, 1.3), clock_face(78).at(1110, 250),
                   frame(170, 210, small_stamp(TEAL, badge(HEART, BERRY, across=110)).at(size=.62)).at(-1110, 250))


def cabinet_():
    """About the middle of its three shelves, which are 300 apart."""
    wood = '#a4693d'
    boards = [Drawing(flat(middle(1160, 60, 0, 0, y + 120), fading(SHADE, .4)), box(0, y - 150, 1180, 58, light(wood, .12), 4)) for y in (300, 0, -300)]
    return Drawing(shade(middle(1250, 1230, 20, -8, -50), .25), solid(middle(1216, 1240, 14, 0, -60), wood, 5),
                   flat(middle(1160, 900), blend('#59341f', '#6d4228')), line(' '.join(f'M{x} -450 V450' for x in spread(-435, 435, 7)), '#4a2a18', 3, .6),
                   boards, [box(x, -452, 30, 904, wood, 4) for x in (-593, 593)],
                   [(box(x, -640, 360, 160, light(wood, .1), 12), ball(x, -560, 14, GOLD)) for x in (-390, 0, 390)],
                   box(0, 448, 1236, 138, wood, 12), plain(middle(1190, 104, 14, 0, 516), dark(wood, .2), dark(wood, .4)), box(0, 580, 1264, 28, light(wood, .14), 12),
                   parcel(190, 110).at(-440, 608), parcel(120, 76, '#e8c9a0').at(-270, 608), potted(long=110).at(470, 608, .85),
                   book_pile().at(250, 608, 1.2))


def counter():
    """Its top edge is the origin; it reaches to the left."""
    wood = '#b3733f'
    return Drawing(solid(rect(-170, -500, 1020, 480, 6), wood, 5),
                   [plain(rect(x, -330, wide, 264, 14), dark(wood, .12), dark(wood, .34)) for x, wide in ((10, 590), (-500, 330))],
                   flat(middle(1016, 40, 0, -170, -50), fading(SHADE, .35)), block(-164, -40, 1050, 34, 34, light(wood, .15), '#e6b87c', 10),
                   box(-170, -500, 1030, 120, dark(wood, .1)))


def letters():
    """The one that the owl is stamping, on a few others."""
    return Drawing([Drawing(plain(middle(120, 70, 4), WHITE if i == 2 else CREAM, '#b9a27a', 2.4),
                            i == 2 and (flat(middle(26, 30, 1, 38, 12), BERRY), line('M-44 -4 H4 M-44 -20 H-10', DUST, 5))).stretch(1, .42).at(x, y)
                    for i, (x, y) in enumerate(((-8, 0), (7, 6), (0, 12)))])


def dome():
    """For the badge; it stands on its origin."""
    return Drawing(glow(0, 160, 150, GLOW, .7), shadow(220, y=4), drum(0, 14, 210, 26, GOLD), drum(0, 40, 180, 8, BERRY),
                   Drawing(flat(arch(0, 40, 190, 250), '#dff4ff', .3), line(arch(0, 40, 190, 250), '#ffffff', 4, .85)),
                   gleam('M-72 150 V196 Q-68 246 -30 266', 9, .7), ball(0, 302, 15, GOLD))


def owl_body():
    scallops = ' '.join(f'M{x - 13} {y} Q{x} {y - 17} {x + 13} {y}' for y, xs in ((112, (-28, 0, 28)), (82, (-42, -14, 14, 42)), (52, (-28, 0, 28))) for x in xs)
    return Drawing(solid(turned('M0 200 C70 200 104 130 98 70 C94 20 60 4 0 4'), FEATHERS, 4.5), oval(0, 86, 68, 76, DOWN), line(scallops, dark(DOWN, .2), 4),
                   solid('M-74 172 C-122 140 -124 70 -98 34 C-74 60 -62 120 -74 172 Z', dark(FEATHERS, .16), 4),
                   rod('M62 172 Q10 110 -78 66', WALNUT, 13), box(-70, 20, 70, 56, BERRY, 12), box(-70, 52, 74, 26, dark(BERRY, .1), 10), ball(-70, 52, 6, GOLD),
                   [oval(side * 34 + x, 6, 9, 12, ORANGE) for side in (-1, 1) for x in (-14, 14, 0)])


def owl_head():
    """About its neck."""
    tuft = solid('M50 116 Q96 122 112 156 Q120 104 92 76 Z', dark(FEATHERS, .12), 4)
    return Drawing(tuft.mirrored(), solid(ellipse(0, 56, 104, 80), FEATHERS, 4.5), puff([(-42, 52, 50), (42, 52, 50)], DOWN, False),
                   dot(42, 54, 33, WHITE).mirrored(), rod(ellipse(42, 54, 35), GOLD, 4).mirrored(), dot(74, 16, 12, PINK, .55).mirrored(),
                   solid(turned('M0 44 Q16 42 15 28 Q10 12 0 2'), ORANGE),
                   Drawing(solid('M-62 0 L-76 46 Q0 76 76 46 L62 0 Z', ROYAL, 4), box(0, -2, 130, 20, BERRY), solid('M-68 0 Q0 -34 68 0 Z', NAVY),
                           post_horn().at(0, 38, .4)).at(0, 118, 1, 5))


def owl_eyes():
    return Drawing(dot(39, 0, 20, INK), dot(39, 0, 12, '#15152e')).mirrored(), dots([(-46, 8), (32, 8)], 6.5, WHITE)


def owl_wing():
    """About the shoulder, with the rubber stamp."""
    stamp = Drawing(box(0, 0, 62, 12, INK, 3), box(0, 10, 68, 20, OAK), solid(taper(0, 28, 24, 14, 46), BERRY), ball(0, 82, 19, BERRY))
    return Drawing(stamp.at(96, -142), solid('M-16 16 C30 26 96 -20 116 -74 Q102 -70 98 -76 Q92 -92 84 -84 Q70 -96 62 -84 C20 -80 -20 -40 -16 16 Z', dark(FEATHERS, .12), 4),
                   line('M26 -26 Q60 -44 82 -76 M14 -42 Q40 -62 62 -78', dark(FEATHERS, .32), 3))


def redeem_board():
    return Drawing(shade(middle(500, 150, 34, 0, -8), .3), solid(middle(500, 150, 34), GOLD, 5), solid(middle(476, 126, 26), PURPLE),
                   gleam('M-200 48 H40', 7, .3))


def round_button(emblem):
    return Drawing(shade(ellipse(0, -4, 46), .3), oval(0, 1, 46, 46, GOLD), oval(0, 1, 38, 38, ROYAL), emblem)


def info_button():
    return round_button([dot(0, 21, 7, WHITE), line('M0 4 V-20', WHITE, 12)])



def fan_of_stamps():
    faces = ((SKY, badge(HEART, BERRY, across=120), '#eef2fb'), (LIME, badge(STAR, GOLD, across=130), '#eef2fb'), (BERRY, crown().at(size=1.2), BRASS))
    return Drawing(small_stamp(*face).at(x, y, .6, turn) for face, x, y, turn in zip(faces, (-105, 105, 0), (-12, -12, 10), (18, -18, 0)))
