"""Animals with fur, and the small ones that crawl. They stand on their origin; who is seen from the side looks to the right."""

from areas.stock import *

ROSY, FAWN, COCOA, SOOT, GREY = '#fbb5bd', '#d9955a', '#8f5a3a', '#3b3a58', '#aab2cc'


def bright_eye(x, y, radius=6):
    return Drawing(flat(ellipse(x, y, radius * .88, radius * 1.08), INK), dot(x - radius * .25, y + radius * .4, radius * .36, WHITE))


def face(gap=18, y=0, radius=6):
    return Drawing(flat(ellipse(-gap - radius * 1.5, y - radius * 2.2, radius * 1.3, radius * .8) +
                        ellipse(gap + radius * 1.5, y - radius * 2.2, radius * 1.3, radius * .8), '#ff7d8e', .42),
                   bright_eye(-gap, y, radius), bright_eye(gap, y, radius))


def snout(y, colour=INK, size=1):
    return Drawing(line('M0 0 V-7 M-9 -8 Q-4 -14 0 -7 Q4 -14 9 -8', INK, 2),
                   flat(turned('M0 5 C10 5 7 -1 0 -4'), colour)).at(0, y, size)


def smile(x, y, wide=10):
    return line(f'M{x - wide} {y} Q{x} {y - wide * .9} {x + wide} {y}', INK, 2.4)


def ear(x, y, turn, long, wide, colour, inner=ROSY):
    edge = turned(f'M0 {long} C{wide} {long * .85} {wide} {long * .2} {wide * .2} 0 H0')
    return Drawing(solid(edge, colour), flat(edge, inner).at(0, long * .16, .62)).at(x, y, 1, turn)


def round_ears(x, y, radius, colour, inner):
    return Drawing(oval(x, y, radius, radius, colour), dot(x, y, radius * .55, inner)).mirrored()


def skull(colour, wide=46, high=40):
    return solid(turned(f'M0 {high} C{wide * .6} {high} {wide * .92} {high * .5} {wide} {-high * .15} '
                        f'C{wide * 1.04} {-high * .8} {wide * .5} {-high} 0 {-high}'), colour)


def standing(colour, leg=40, thick=24, hoof=None, marks=None):
    """A body on four legs, whose back is `leg` and 88 high."""
    def near(x):
        return f'L{x + thick / 2} 6 Q{x + thick / 2} 0 {x} 0 Q{x - thick / 2} 0 {x - thick / 2} 6 L{x - thick / 2 - 3} {leg}'

    edge = (f'M-80 {leg + 40} C-82 {leg + 96} -40 {leg + 90} 0 {leg + 87} C40 {leg + 92} 76 {leg + 88} 72 {leg + 40} '
            f'Q68 {leg + 14} {43 + thick / 2} {leg} {near(40)} Q-10 {leg - 10} {-52 + thick / 2} {leg + 2} {near(-58)} '
            f'Q-80 {leg + 18} -80 {leg + 40} Z')
    feet = (-30, 4), (60, 4), (-58, 0), (40, 0)
    hooves = [hoof and solid(rect(x, y - 1, thick + 1, 13, 4), hoof, 2.4) for x, y in feet]
    return Drawing(shadow(190, -4), [solid(rect(x, y, thick, leg + 30, 7), dark(colour, .15)) for x, y in feet[:2]], hooves[:2],
                   solid(edge, colour), marks and marks.at(0, leg).inside(ellipse(-4, leg + 42, 73, 45)), hooves[2:],
                   gleam(f'M-64 {leg + 64} Q-54 {leg + 79} -26 {leg + 78}', 5, .35))


def sitting(colour, belly=CREAM, limbs=None, holds=None):
    """A body from the front, for a head at 120."""
    limbs = limbs or colour
    return Drawing(shadow(130), solid(turned('M0 104 C36 104 54 50 48 24 Q42 0 0 0'), colour), flat(ellipse(0, 40, 28, 33), belly),
                   Drawing(oval(0, 0, 17, 20, limbs), flat(ellipse(0, -4, 8, 9), belly), dots([(-8, 9), (0, 12), (8, 9)], 2.8, belly))
                   .at(38, 16, 1, -25).mirrored(), holds and holds.at(0, 44), oval(0, 0, 11, 22, limbs).at(29, 64, 1, -38).mirrored())


def rabbit(colour='#f1e2d2', holds=None):
    head = Drawing(ear(-17, 28, 10, 86, 22, colour), ear(17, 28, -24, 82, 22, colour), skull(colour, 44, 37),
                   flat(ellipse(0, -17, 19, 14), WHITE), face(19, 1), snout(-10, '#ee7f96'),
                   line('M30 -16 L56 -12 M30 -21 L54 -26', dark(colour, .35), 1.4).mirrored())
    return Drawing(puff([(-50, 26, 14), (-58, 36, 10)], WHITE), sitting(colour, WHITE, holds=holds), head.at(0, 116, 1, -5))


def bear_head(colour, muzzle, patches=None):
    return Drawing(round_ears(35, 32, 16, patches or colour, patches or muzzle), skull(colour, 50, 42),
                   patches and Drawing(flat(ellipse(0, 0, 13, 17), patches).at(21, 1, 1, 28), dot(19, 3, 7.5, WHITE)).mirrored(),
                   flat(ellipse(0, -18, 20, 16), muzzle), face(19, 3, 5.5), snout(-12, INK, 1.2))


def bear(colour=COCOA, belly='#e9c598', holds=None):
    return Drawing(sitting(colour, belly, holds=holds), bear_head(colour, belly).at(0, 122, 1, 5))


def walking_bear(colour=COCOA, muzzle='#e9c598'):
    return Drawing(oval(-80, 88, 11, 11, colour), standing(colour, 28, 36), bear_head(colour, muzzle).at(70, 104, 1, -6))


def panda(holds=None):
    return Drawing(sitting(WHITE, '#e4e4f0', SOOT, holds), bear_head(WHITE, WHITE, SOOT).at(0, 122, 1.05, -7))


def mouse(colour='#c9a58a', holds=None):
    return Drawing(rod('M-40 12 C-100 0 -70 70 -104 76', ROSY, 4), sitting(colour, holds=holds),
                   Drawing(round_ears(38, 36, 28, colour, ROSY), skull(colour, 42, 35), face(16, -1), snout(-14, '#ee7f96'),
                           line('M24 -17 L56 -12 M24 -22 L54 -28', INK, 1.2).mirrored()).at(0, 114, 1, 6))


def squirrel(holds=None, colour='#e07b39'):
    tail = Drawing(solid('M-24 8 C-110 0 -124 70 -104 116 C-150 110 -150 200 -84 200 C-20 200 -24 130 -40 100 Z', colour),
                   line('M-62 30 C-100 70 -52 120 -64 156 Q-76 184 -104 166', light(colour, .45), 11, .8))
    return Drawing(tail, sitting(colour, holds=holds),
                   Drawing(ear(24, 24, -14, 44, 17, colour).mirrored(), skull(colour, 43, 36), flat(ellipse(0, -18, 26, 16), CREAM),
                           face(19, 2), snout(-10)).at(2, 116, 1, -6))


def monkey(holds=None):
    skin = '#f6cfa4'
    return Drawing(rod('M40 14 C110 0 110 80 84 84 Q64 80 78 62', COCOA, 9), sitting(COCOA, skin, holds=holds),
                   Drawing(round_ears(48, 0, 16, COCOA, skin), skull(COCOA, 45, 41),
                           flat(turned('M0 14 C14 36 44 20 30 -6 C44 -26 20 -37 0 -37'), skin), face(15, 4, 5.5),
                           dots([(-3, -9), (3, -9)], 1.8, INK), smile(0, -17, 14)).at(0, 122, 1, 8))


def lion(has_mane=True):
    fur = '#f4b654'
    mane = has_mane and Drawing(puff([(0, 0, 54)] + [(x, y, 22) for x, y in around(12, 54)], '#c2632c', False))
    return Drawing(rod('M40 12 Q92 6 88 62', fur, 7), oval(88, 68, 10, 14, '#c2632c'), sitting(fur),
                   Drawing(mane, round_ears(33, 31, 13, fur, CLAY), skull(fur), flat(ellipse(0, -19, 21, 15), CREAM), face(19, 4),
                           snout(-11, WALNUT, 1.3)).at(0, 128 if has_mane else 120))


def kitten(colour=ORANGE):
    return Drawing(rod('M36 12 C96 4 70 60 92 84', colour, 12), sitting(colour),
                   Drawing(Drawing(solid('M12 34 L42 58 L44 10 Z', colour), flat('M24 33 L38 46 V22 Z', ROSY)).mirrored(),
                           skull(colour, 47, 37), line('M0 35 V22 M-11 33 L-9 23 M11 33 L9 23', dark(colour, .25), 4),
                           flat(ellipse(0, -18, 18, 13), CREAM), face(20, 0, 6.5), snout(-11, '#ee7f96'),
                           line('M32 -15 L60 -10 M32 -21 L58 -26', dark(colour, .5), 1.4).mirrored()).at(0, 116, 1, 7))


def cow(patch=SOOT):
    marks = flat(smooth([(-70, 96), (-20, 100), (-14, 50), (-56, 36)]) + smooth([(0, 44), (40, 50), (44, -4), (-12, 0)])
                 + ellipse(-64, 20, 14, 12), patch)
    head = Drawing(ear(32, 16, -78, 38, 17, patch).mirrored(), solid('M14 34 Q34 40 30 60 Q46 44 30 26 Z', CREAM).mirrored(),
                   skull(WHITE, 40, 42), flat(smooth([(4, 42), (36, 34), (42, -6), (6, -6)]), patch), dot(18, 8, 8, WHITE),
                   oval(0, -26, 37, 22, ROSY), bright_eye(-18, 8), bright_eye(18, 8), dots([(-13, -20), (13, -20)], 3.6, '#b8566c'),
                   smile(0, -33, 9))
    return Drawing(rod('M-76 104 Q-102 96 -96 56', WHITE, 5), oval(-96, 50, 7, 12, patch), oval(-20, 36, 17, 13, ROSY),
                   standing(WHITE, 38, 25, SOOT, marks), solid(arch(70, 62, 26, 32), GOLD), ball(70, 60, 4, GOLD),
                   head.at(72, 134, 1, -6))


def pig(is_muddy=False):
    flap = solid('M14 34 Q40 58 54 34 Q48 18 36 18 Z', dark(ROSY, .07)).mirrored()
    return Drawing(rod('M-78 76 C-106 70 -108 100 -94 96 C-84 90 -100 78 -110 86', ROSY, 4),
                   standing(ROSY, 18, 24, '#c9707e', is_muddy and flat(ellipse(-30, 2, 50, 22) + ellipse(-44, 44, 11, 8)
                                                                      + ellipse(-14, 34, 6, 5), COCOA, .85)),
                   Drawing(skull(ROSY), flap, face(21, 6, 5.5), oval(0, -11, 18, 13, '#f78fa2'),
                           dots([(-6, -11), (6, -11)], 3, '#a8465e'), smile(0, -28, 8)).at(56, 76, 1, -7))


def sheep(wool=WHITE, skin='#f0cfae'):
    fleece = [(0, 74, 46)] + [(x, 74 + y, 23) for x, y in around(11, 58, 32)]
    return Drawing(shadow(170), [solid(rect(x, 0, 14, 50, 5), SOOT) for x in (-44, -22, 22, 44)], puff(fleece, wool),
                   Drawing(ear(24, 10, -105, 36, 14, skin).mirrored(), skull(skin, 30, 34), face(13, -2, 4.6),
                           snout(-16, '#c9707e', .8),
                           puff([(-17, 26, 13), (0, 32, 16), (17, 26, 13)], wool)).at(62, 100, 1.1, -8))


def _neck(colour, muzzle, mane, marks=None):
    """A horse's neck and head, from the shoulder."""
    edge = 'M-34 0 C-22 40 -14 92 24 98 C48 100 62 76 80 58 C92 40 70 24 54 34 Q42 40 32 42 Q30 10 34 -20'
    return Drawing(solid('M22 104 C-24 116 -44 60 -56 4 Q-40 -4 -20 10 Z', mane), ear(14, 90, 14, 32, 12, colour),
                   flat(edge + ' Q0 -30 -34 0 Z', blend(light(colour, .2), light(colour, .08))), marks,
                   line(edge, rim_of(colour), 3.2),
                   flat('M66 70 L79 57 C89 41 70 26 55 36 Q52 56 66 70 Z', muzzle), dot(74, 52, 2.6, INK),
                   line('M60 43 Q65 38 72 40', INK, 2), bright_eye(38, 72), solid('M14 100 Q40 112 52 88 Q30 84 14 100 Z', mane))


def horse(colour='#c27a44', mane=WALNUT, muzzle='#f0cfae', marks=None, neck_marks=None):
    return Drawing(solid('M-72 128 C-124 140 -108 70 -124 40 C-84 44 -84 84 -76 104 Z', mane), standing(colour, 58, 20, SOOT, marks),
                   _neck(colour, muzzle, mane, neck_marks).at(38, 130))


def zebra():
    def stripe(x, y, long, turn=0):
        return flat(f'M-6 0 Q-6 {-long / 2} 2 {-long} Q3 {-long / 2} 7 0 Z', SOOT).at(x, y, 1, turn)

    return Drawing(horse(WHITE, SOOT, '#6a6888', Drawing(stripe(x, 92, 70 + x % 17) for x in range(-64, 30, 19)),
                         [stripe(-27 + y * .27, y, 44, 70) for y in (12, 32, 52, 72)]),
                   line(' '.join(f'M{x - 8} {y} H{x + 6}' for x in (-58, 40) for y in (24, 38, 52)), SOOT, 4.5))


def unicorn():
    return Drawing(horse(WHITE, LILAC, ROSY, sign(STAR, GOLD, -44, 46, 30)), line('M40 226 Q4 214 -4 150', PINK, 7),
                   line('M-86 126 Q-106 110 -106 64', PINK, 7), solid('M66 230 L96 282 L82 224 Z', GOLD, 2.4))


def deer(has_antlers=False, colour=FAWN):
    antler = rod('M14 28 C20 60 50 62 54 104 M24 52 L12 80 M42 70 L70 74 M50 86 L34 106', '#f0dcb4', 6).mirrored()
    spots = not has_antlers and dots([(-54, 62), (-34, 70), (-12, 66), (-42, 50), (-20, 48), (6, 56)], 4.5, CREAM)
    head = Drawing(has_antlers and antler, ear(24, 18, -58, 48, 19, colour, CREAM).mirrored(),
                   solid(turned('M0 36 C30 36 42 10 32 -10 Q18 -38 0 -38'), colour), flat(ellipse(0, -23, 15, 13), CREAM),
                   face(16, 2),
                   snout(-19))
    return Drawing(ear(-72, 124, 50, 34, 15, colour, WHITE), standing(colour, 62, 14, WALNUT, spots).stretch(.9, 1),
                   solid('M16 140 L34 190 H70 L64 106', colour), flat('M50 176 H68 L63 108 Q42 134 50 176 Z', CREAM),
                   head.at(54, 200, 1.1, -6))


def giraffe():
    fur, spot = '#f8c85c', '#c9762e'

    def patches(points, radius):
        return flat([polygon([(x + u, y + v) for u, v in around(5, radius, first=x * 7)], 4)[0] for x, y in points], spot)

    head = Drawing(Drawing(rod('M10 24 L14 48', fur, 6), ball(14, 52, 7, spot), ear(22, 14, -68, 34, 13, fur)).mirrored(),
                   skull(fur, 29, 31), oval(0, -23, 26, 18, CREAM), bright_eye(-13, 6, 5), bright_eye(13, 6, 5),
                   dots([(-8, -18), (8, -18)], 2.4, spot), smile(0, -27, 9))
    return Drawing(rod('M-62 160 Q-82 140 -78 104', fur, 4), oval(-78, 98, 6, 11, spot),
                   standing(fur, 96, 18, WALNUT, patches([(-56, 56), (-22, 70), (-30, 32), (6, 44), (44, 28), (-62, 20)], 15))
                   .stretch(.8, 1), rod('M12 190 L42 330', spot, 9), solid('M6 176 L44 340 H72 L57 140', fur),
                   patches([(38, 186), (44, 220), (48, 252), (54, 284)], 12), head.at(62, 344, 1.15, -10))


def camel(cloth=BERRY):
    fur = '#dfa660'
    return Drawing(rod('M-78 124 Q-96 110 -90 76', fur, 5), oval(-10, 150, 46, 48, fur), standing(fur, 72, 17, WOOD),
                   solid('M-56 160 Q-50 200 -10 200 Q30 200 36 160 V116 H-56 Z', cloth), line('M-54 130 H34 M-54 142 H34', GOLD, 4),
                   dots([(x, 110) for x in spread(-52, 32, 6)], 5, GOLD), ear(92, 218, 40, 22, 10, fur),
                   solid('M52 146 C90 132 80 180 84 206 C88 236 126 232 146 216 C160 200 140 188 116 192 C120 130 100 96 56 100',
                         fur),
                   bright_eye(110, 213, 5), line('M128 202 Q136 197 147 201', INK, 2), line('M124 225 L120 193', cloth, 4))


def elephant(colour=GREY):
    flap = Drawing(solid('M26 30 C70 70 108 30 92 -14 C80 -54 44 -46 30 -20 Z', colour),
                   flat('M44 20 C72 44 90 20 80 -10 C72 -34 52 -30 44 -14 Z', ROSY, .75))
    nose = 'M-15 -4 C-20 -60 0 -88 36 -80 C60 -74 68 -52 66 -36 L50 -34 C48 -62 14 -72 15 -4'
    return Drawing(rod('M-92 110 Q-112 96 -106 62', colour, 5), standing(colour, 30, 38).at(size=1.2),
                   dots([(x + u, 6) for x in (-70, 48) for u in (-12, 0, 12)], 5, CREAM),
                   Drawing(flap.mirrored(), skull(colour, 48, 48),
                           solid('M20 -28 Q24 -52 40 -56 Q32 -42 32 -26 Z', CREAM, 2).mirrored(),
                           solid(nose, dark(colour, .02)), line('M-8 -22 H8 M-6 -34 H9 M-3 -46 L11 -44', dark(colour, .25), 2),
                           face(24, 8)).at(64, 128, 1, -4))


def hedgehog(carries=None):
    def quills(radius, colour):
        rows = zip(around(13, radius, radius * .95, 20, 186), around(13, radius * .8, radius * .76, 27, 193))
        return solid(polygon([(40, -6)] + [point for pair in rows for point in pair], 3), colour).at(-8, 20)

    skin = '#f6d9b0'
    return Drawing(shadow(170), oval(-34, 7, 13, 8, skin), oval(30, 7, 13, 8, skin), quills(84, WALNUT), quills(60, '#a8704a'),
                   solid('M26 66 C56 76 66 46 96 40 C92 14 50 4 24 12 C6 24 8 56 26 66 Z', skin), oval(26, 64, 9, 10, skin),
                   ball(96, 40, 7, SOOT), bright_eye(56, 44, 5.5), dot(46, 30, 7, '#ff7d8e', .4), smile(70, 27, 8),
                   carries and carries.at(-20, 104))


def frog(colour='#6cc84a'):
    half = Drawing(oval(0, 0, 17, 27, colour).at(42, 26, 1, -28), oval(52, 5, 18, 6, colour))
    return Drawing(half.mirrored(), oval(0, 36, 37, 34, colour), flat(ellipse(0, 30, 22, 25), '#eef7c0'),
                   Drawing(rod('M25 44 L19 8', colour, 9), oval(19, 4, 11, 5, colour), oval(25, 98, 17, 17, colour)).mirrored(),
                   oval(0, 74, 47, 28, colour), dots([(-25, 99), (25, 99)], 12, WHITE), bright_eye(-24, 99, 7), bright_eye(24, 99, 7),
                   line('M-26 74 Q0 52 26 74', INK, 2.6), dots([(-34, 70), (34, 70)], 6, '#ff7d8e', .5))


def snail(colour=CORAL):
    skin = '#f3dca8'
    return Drawing(rod('M46 52 L40 76 M56 52 L64 76', skin, 3), ball(40, 78, 4, skin), ball(64, 78, 4, skin),
                   solid('M-62 0 Q-30 22 28 20 C26 66 72 66 68 32 Q66 0 36 0 Z', skin), oval(-8, 46, 38, 36, colour),
                   line('M-8 46 C2 40 6 60 -10 62 C-32 60 -28 26 -6 26 C26 28 26 72 -8 74', dark(colour, .3), 3.4),
                   bright_eye(54, 42, 4), smile(58, 31, 6))


def bee():
    """In the air."""
    return Drawing(plain(ellipse(0, 20, 12, 22), '#eaf8ff', SKY, 2).at(-6, 12, 1, 28),
                   plain(ellipse(0, 20, 12, 22), WHITE, SKY, 2).at(2, 12, 1, -12),
                   flat('M-30 5 L-44 0 L-30 -5 Z', SOOT), oval(0, 0, 34, 24, '#ffd23e'),
                   line('M-19 30 Q-25 0 -19 -30 M-2 30 Q-8 0 -2 -30', SOOT, 8).inside(ellipse(0, 0, 30, 20)),
                   line('M20 19 Q22 32 31 34', SOOT, 2), bright_eye(20, 4, 4.4), smile(22, -7, 6))


def painted_butterfly(colour=ORANGE):
    """From above, about its middle."""
    upper, lower = 'M2 4 C14 70 96 84 84 30 Q72 -4 2 -2 Z', 'M2 -2 C80 6 78 -62 42 -62 Q12 -56 2 -2 Z'
    half = Drawing(solid(lower, WALNUT), flat(lower, GOLD).at(5, -5, .76), solid(upper, WALNUT),
                   flat(upper, blend(GOLD, colour)).at(4, 3, .8),
                   line('M8 6 L56 46 M8 6 L66 24 M8 -8 L42 -42', WALNUT, 2),
                   dots([(64, 54), (76, 45), (78, 31), (58, -44), (47, -56)], 3, WHITE),
                   line('M2 30 Q6 52 18 58', SOOT, 2), dot(18, 58, 3, SOOT))
    return Drawing(half.mirrored(), oval(0, -8, 7, 30, SOOT), ball(0, 26, 9, SOOT))


def ladybird():
    """From above, about its middle."""
    return Drawing(line('M22 14 L38 22 M26 0 H42 M22 -14 L36 -26 M6 40 Q8 54 18 54', SOOT, 3).mirrored(), oval(0, 28, 18, 16, SOOT),
                   oval(0, -2, 30, 31, '#ea3d47'), line('M0 28 V-32', SOOT, 2.4),
                   dots([(12, 12), (19, -5), (10, -19)], 5.4, SOOT).mirrored(), dots([(-8, 36), (8, 36)], 3.6, WHITE),
                   gleam('M-23 8 Q-20 19 -11 23', 3.5))


def dragon(colour='#4fbf8a'):
    wing = Drawing(solid('M30 80 Q60 150 122 150 Q106 128 118 106 Q94 106 94 80 Q70 90 44 56 Z', ORANGE),
                   line('M36 76 L116 108 M36 76 L112 144', dark(ORANGE, .25), 2))
    return Drawing(wing.mirrored(), solid('M30 4 Q104 -6 108 52 Q84 26 40 40 Z', colour), badge(HEART, ORANGE).at(110, 58, .3, 170),
                   sitting(colour, '#f6f0b4'), line('M-18 52 H18 M-20 38 H20 M-17 24 H17', '#d8c878', 2.4),
                   Drawing(solid('M14 34 Q22 60 38 68 Q40 44 34 26 Z', CREAM).mirrored(),
                           ear(40, 8, -66, 28, 12, colour, ORANGE).mirrored(),
                           skull(colour), oval(0, -19, 31, 19, light(colour, .3)), face(21, 10, 6.5),
                           dots([(-10, -12), (10, -12)], 2.6, INK),
                           smile(0, -23, 14)).at(0, 124, 1, 5))
