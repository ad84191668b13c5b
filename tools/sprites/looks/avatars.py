"""The people and animals of the kingdom, head and shoulders. A face lies about the origin and is some 90 across."""

from areas.colours import *
from areas.shapes import *
from areas.stock.emblems import HEART, STAR, badge, crown, sign, sparkles

SIDE = 200
FAIR, ROSY, TAN, BROWN, DEEP = '#ffdcc0', '#ffcfb0', '#eab184', '#c58657', '#9c6342'
MOUTH, SNOW = '#8c2540', '#f4f5ff'
HEAD = turned('M0 48 C30 48 46 28 46 0 C46 -28 26 -46 0 -46')


def portrait(colour, figure, y=-12, size=1.0):
    rays = [flat(polygon([(0, 0), a, b]), '#ffffff', .13) for a, b in zip(around(10, 220, first=9), around(10, 220, first=27))]
    ground = Drawing(flat(rect(0, -100, SIDE, SIDE), blend(light(colour, .3), colour)), rays, dot(0, 0, 76, '#ffffff', .16))
    return Drawing(ground, figure.at(0, y, size)).inside(rect(0, -100, SIDE, SIDE, 36))


# Faces

def eye(x, y=0, size=1, iris=INK):
    return Drawing(flat(ellipse(0, 0, 6.5, 8.5), iris), iris != INK and flat(ellipse(0, 0, 3.6, 6.6), INK),
                   dot(-2, 3.4, 2.7, WHITE), dot(2.4, -3.4, 1.3, WHITE)).at(x, y, size)


def eyes(apart=19, y=0, size=1, iris=INK):
    return Drawing(eye(-apart, y, size, iris), eye(apart, y, size, iris))


def laughing_eye(x, y=0):
    return line(f'M{x - 8} {y - 2} Q{x} {y + 10} {x + 8} {y - 2}', INK, 3.6)


def lashes(apart=19, y=0):
    return line(f'M{apart + 4} {y + 5} L{apart + 11} {y + 9}', INK, 2.6).mirrored()


def brows(colour, y=16, width=3.4):
    return line(f'M12 {y} Q19 {y + 4} 27 {y - 1}', colour, width).mirrored()


def cheeks(apart=30, y=-15):
    return flat(ellipse(apart, y, 9, 6.5), '#f4697c', .38).mirrored()


def smile(y=-22, wide=11):
    return line(f'M{-wide} {y} Q0 {y - 11} {wide} {y}', MOUTH, 3.4)


def laugh(y=-20, size=1):
    edge = 'M-14 0 Q0 -3 14 0 C13 -22 -13 -22 -14 0 Z'
    inner = Drawing(dot(0, -18, 9, '#f4798a'), flat(rect(0, -5.5, 22, 6, 2), WHITE)).inside('M-14 -1 H14 C13 -22 -13 -22 -14 -1 Z')
    return Drawing(flat(edge, MOUTH), inner).at(0, y, size)


def face(skin):
    return Drawing(oval(46, -4, 8, 10, skin).mirrored(), plain(HEAD, blend(light(skin, .15), skin), dark(skin, .3)), cheeks(),
                   line('M-4 -10 Q0 -14 4 -10', dark(skin, .28), 2.8))


def shoulders(colour, skin=None):
    return Drawing(solid(turned('M0 -44 C44 -44 72 -62 78 -125 H0'), colour),
                   skin and plain(turned('M0 -30 H15 V-48 Q14 -66 0 -66'), dark(skin, .08), dark(skin, .3)))


def moustache(colour, y=-16, size=1):
    return solid('M0 2 C10 10 22 0 34 4 C32 -14 10 -16 0 -6 Z', colour, 2.4).mirrored().at(0, y, size)


def flower(x, y, colour, size=1):
    return Drawing(puff([(*point, 6) for point in around(5, 7.5, first=90)], colour, False), dot(0, 0, 4.4, GOLD)).at(x, y, size)


def feather(colour):
    return Drawing(solid('M0 0 C-12 22 -4 48 26 56 C32 30 22 8 0 0 Z', colour), line('M0 0 Q8 26 20 44', dark(colour, .2), 2))


# The twelve

def king():
    return Drawing(shoulders(BERRY), puff([(x, -60 + abs(x) * .3, 15) for x in spread(-42, 42, 5)], SNOW, False),
                   [flat(ellipse(x, -52, 2.2, 4.4), INK) for x in (-48, 48)], puff([(46, 12, 15), (49, -8, 13)], SNOW).mirrored(),
                   face(FAIR), solid(turned('M0 -16 Q30 -26 46 -8 C54 -46 26 -72 0 -80'), SNOW), laugh(-27, .85),
                   moustache(WHITE), oval(0, -9, 9, 7.5, '#f9b094'), eyes(y=5, size=.9), brows('#c9cde6', 21, 5.5),
                   crown().at(0, 65, .88))


def queen():
    hair = '#4a2c3a'
    return Drawing(solid(turned('M0 -50 Q40 -20 76 -22 Q74 -60 40 -76 H0'), CREAM),
                   puff([(x, y + 12, 25) for x, y in around(9, 46, 40, -35, 215)], hair), shoulders(PURPLE, BROWN),
                   [ball(x, y - 50, 5, WHITE) for x, y in around(7, 27, 22, 185, 355)], face(BROWN),
                   puff([(x, y + 8, 15) for x, y in around(6, 38, 32, 22, 158)], hair), ball(48, -20, 6, GOLD).mirrored(),
                   eyes(y=-1), lashes(y=-1), solid('M-11 -23 Q0 -19 11 -23 Q0 -38 -11 -23 Z', BERRY, 1.4),
                   line('M-12 -23 Q0 -29 12 -23', MOUTH, 2), crown().at(0, 76, .6))


def princess():
    hair = '#f7c548'
    plait = Drawing([oval(52 + i * 2, -22 - i * 17, 14 - i, 13, hair) for i in (3, 2, 1, 0)], badge(HEART, BERRY, 58, -68, 20))
    return Drawing(oval(0, 8, 58, 56, hair), shoulders(PINK, FAIR), plait.mirrored(), face(FAIR),
                   solid('M-50 -4 C-56 68 56 68 50 -4 C36 6 20 18 10 36 C-4 16 -32 14 -50 -4 Z', hair), gleam('M-34 34 Q-26 45 -12 48'),
                   eyes(y=-3, size=1.08, iris='#2f63b8'), lashes(y=-3), laugh(-22, .75),
                   solid(turned('M0 92 L13 68 L28 78 L32 52 Q16 58 0 58'), '#dfe6fb'), badge(HEART, BERRY, 0, 68, 17))


def knight():
    return Drawing(puff([(0, 72, 15), (16, 84, 16), (36, 84, 16), (53, 72, 14), (62, 56, 11)], BERRY), shoulders(ROYAL),
                   oval(58, -76, 28, 24, STEEL).mirrored(), badge(STAR, GOLD, 0, -76, 26),
                   curved(turned('M0 64 C40 64 58 36 58 0 C58 -34 44 -56 0 -56'), STEEL),
                   Drawing(face(TAN), eyes(y=2), brows(WALNUT, 17, 4.4), laugh(-20, .9)).inside(ellipse(0, -5, 43, 39)),
                   line(ellipse(0, -5, 43, 39), rim_of(STEEL), 3.2),
                   solid(turned('M0 60 Q36 56 60 22 L56 12 Q30 30 0 26'), light(STEEL, .3)),
                   [line(f'M{x} 35 V{50 - abs(x) * .2}', IRON, 4) for x in spread(-24, 24, 5)], ball(57, 14, 7, GOLD).mirrored())


def wizard():
    robe = '#4653c4'
    return Drawing(shoulders(robe), solid(turned('M0 30 H48 C62 0 64 -30 56 -50 H0'), '#dfe1f2'), face(ROSY),
                   solid(turned('M0 -16 Q30 -26 45 -12 C46 -56 18 -70 0 -100'), SNOW), smile(-30, 8), moustache(WHITE, -18, .9),
                   oval(0, -11, 7, 8, '#f9b094'), dot(19, 2, 14, WHITE, .55).mirrored(), eyes(y=2, size=.8),
                   line(ellipse(19, 2, 14), '#b97a1c', 3).mirrored(), line('M-5 4 H5', '#b97a1c', 3),
                   solid('M-76 24 C-60 54 60 54 76 24 C50 20 -50 20 -76 24 Z', dark(robe, .1)),
                   solid('M-42 36 C-30 70 -16 104 18 108 Q46 108 58 84 Q40 92 28 84 Q34 58 42 36 Q0 28 -42 36 Z', robe),
                   rod('M-38 41 Q0 33 38 41', GOLD, 7), badge(STAR, GOLD, -4, 66, 26), sign(STAR, GOLD, 14, 92, 13), ball(59, 80, 6, GOLD))


def jester():
    def horn(colour):
        return Drawing(solid('M0 26 V52 C14 88 66 92 80 44 Q60 58 48 24 Z', colour), ball(80, 38, 9, GOLD))

    ruff = [Drawing(solid('M-15 0 L0 -38 L15 0 Z', colour), ball(0, -38, 5, GOLD)).at(x, -46, 1, x * 1.3)
            for x, colour in ((-32, BERRY), (32, BERRY), (-16, CREAM), (16, CREAM), (0, BERRY))]
    return Drawing(shoulders(PURPLE), ruff, puff([(46, 14, 12), (52, 2, 8)], CLAY).mirrored(), face(FAIR), horn(BERRY), horn(PURPLE).flip(),
                   rod('M-46 24 Q0 38 46 24', GOLD, 10), eye(-19, 2), laughing_eye(19, 1), laugh(-19, 1.2), ball(0, -8, 7, CORAL))


def cook():
    return Drawing(shoulders(SNOW), dots([(-16, -82), (16, -82)], 4, ROYAL), solid(turned('M0 -36 H32 Q30 -56 0 -70'), BERRY),
                   oval(44, 16, 9, 14, '#3a2a30').mirrored(), face(DEEP).stretch(1.06, 1), laughing_eye(-19, 4), laughing_eye(19, 4),
                   laugh(-22, 1.05), moustache('#3a2a30', -14, .95), oval(0, -7, 9, 7, dark(DEEP, .04)),
                   puff([(-38, 68, 22), (38, 68, 22), (-14, 80, 24), (16, 80, 24), (0, 60, 26)], WHITE), box(0, 28, 88, 24, SNOW, 8))


def gardener():
    hair = '#d9622b'
    return Drawing(puff([(48, -4, 17), (56, -24, 17), (50, -44, 15)], hair).mirrored(), shoulders(CREAM, FAIR),
                   solid(rect(0, -125, 70, 52, 8), PINE), rod('M28 -76 L34 -54', PINE, 9).mirrored(), dot(27, -80, 3.6, GOLD).mirrored(),
                   solid(ellipse(0, 30, 84, 30), dark(SAND, .1)), face(FAIR),
                   puff([(x, y + 6, 14) for x, y in around(6, 38, 28, 22, 158)], hair), eyes(y=-3, iris='#2b7a4c'), lashes(y=-3),
                   dots([(25, -14), (32, -12), (30, -19)], 1.5, CLAY).mirrored(), smile(-23, 12),
                   solid('M-42 46 C-42 98 42 98 42 46 Z', SAND), rod('M-39 57 Q0 66 39 57', BERRY, 9),
                   solid('M-84 30 C-70 64 70 64 84 30 C50 46 -50 46 -84 30 Z', SAND), flower(34, 62, WHITE, 1.2), flower(53, 50, PINK, .9))


def archer():
    fur = '#f08a3a'
    ear = Drawing(solid('M14 38 Q34 80 58 82 Q66 50 48 14 Z', fur), flat('M30 40 Q40 64 52 68 Q55 48 46 30 Z', '#6b3530'))
    return Drawing(shoulders(PINE), solid(turned('M0 -40 H44 Q40 -64 0 -72'), LEAF), ear.mirrored(),
                   solid(turned('M0 46 C34 46 50 22 54 2 L68 -14 L56 -17 L60 -26 Q30 -50 0 -50'), fur),
                   flat(turned('M0 -16 C12 -14 22 -2 38 -8 Q50 -12 56 -26 Q30 -48 0 -48'), CREAM), eyes(21, 6), brows('#a5491e', 21),
                   line('M0 -22 V-28 M-16 -27 Q-8 -36 0 -28 Q10 -36 18 -24', INK, 2.8), ball(0, -18, 7.5, INK),
                   feather(BERRY).at(6, 50, .85, -8), solid('M-44 36 Q-14 84 12 72 Q30 60 36 36 Z', LEAF),
                   solid('M-54 32 Q-6 40 36 52 L40 34 Q0 26 -54 32 Z', PINE))


def cat():
    fur = '#9aa3c4'
    ear = Drawing(solid('M12 40 Q32 70 54 74 Q62 44 50 14 Z', fur), flat('M28 42 Q38 58 49 61 Q52 44 46 30 Z', PINK))
    return Drawing(shoulders(fur), flat(ellipse(0, -84, 28, 36), SNOW), ear.mirrored(),
                   solid(turned('M0 46 C38 46 60 18 60 -10 C60 -38 28 -48 0 -48'), fur),
                   line('M0 43 V26 M-13 41 L-11 29 M13 41 L11 29', dark(fur, .22), 5), line('M57 0 L46 0 M57 -11 L48 -9', dark(fur, .22), 4).mirrored(),
                   flat(ellipse(0, -26, 27, 19), SNOW), eyes(24, 2, 1.45, '#5fc26a'), cheeks(38, -20), badge(HEART, PINK, 0, -15, 14),
                   line('M0 -20 Q-1 -33 -13 -28', INK, 2.6).mirrored(), line('M32 -22 L74 -16 M32 -28 L72 -34', WHITE, 2.2).mirrored(),
                   solid('M0 -58 L30 -44 Q38 -60 30 -76 Z', BERRY).mirrored(), ball(0, -59, 9, GOLD), crown().at(2, 60, .4, -8))


def dragon():
    hide = '#5cc26a'
    wing = Drawing(solid('M36 -60 Q56 -14 92 -12 Q84 -28 94 -42 Q80 -46 84 -64 Q66 -62 60 -80 Z', ORANGE))
    horn = solid('M20 42 Q24 72 46 84 Q42 60 42 32 Z', CREAM)
    return Drawing(wing.mirrored(), shoulders(hide).stretch(.78, 1), oval(0, -92, 30, 42, SAND), line('M-22 -68 H22 M-27 -82 H27', dark(SAND, .2), 2.4),
                   horn.mirrored(), solid('M42 22 L74 30 L66 14 L76 2 L44 -6 Z', ORANGE).mirrored(), solid(taper(0, 46, 26, 2, 26, 3), ORANGE),
                   solid(turned('M0 54 C34 54 50 30 50 0 Q50 -30 0 -30'), hide), dots([(0, 40), (-12, 34), (11, 33)], 3.6, dark(hide, .15)),
                   oval(22, 12, 14, 16, WHITE).mirrored(), eyes(20, 11, 1.25), oval(0, -24, 52, 28, light(hide, .22)),
                   flat(ellipse(14, -11, 3.4, 4.4), dark(hide, .45)).mirrored(), cheeks(38, -22),
                   plain('M12 -35 L17 -44 L22 -31 Z', WHITE, dark(hide, .45), 1.6).mirrored(), line('M-28 -27 Q0 -44 28 -27', dark(hide, .5), 3.4))


def unicorn():
    return Drawing(puff([(-48, -62, 20), (-56, -34, 20), (-54, -6, 19), (-44, 22, 20)], LILAC), puff([(46, 12, 17), (52, -14, 16), (46, -40, 15)], SKY),
                   shoulders(SNOW).stretch(.66, 1), solid('M22 40 Q34 74 54 74 Q60 48 42 24 Z', SNOW).mirrored(),
                   flat('M34 44 Q40 62 49 64 Q50 50 42 38 Z', PINK).mirrored(), solid(turned('M0 52 C32 52 46 30 45 2 Q44 -40 0 -46'), WHITE),
                   oval(0, -34, 38, 24, '#ffd3e0'), flat(ellipse(13, -27, 3, 4), '#d9779c').mirrored(), smile(-39, 13),
                   eyes(22, 3, 1.15, '#6a3fb3'), lashes(23, 4), cheeks(32, -11), solid(taper(0, 46, 26, 3, 60, 3), GOLD),
                   line('M-9 62 L8 68 M-6 78 L5 83', dark(GOLD, .25), 2.4), puff([(-30, 36, 14), (-12, 42, 15), (10, 42, 12)], PINK),
                   flower(30, 40, LILAC), sparkles([(74, 66, 22), (-74, 76, 16)]))


def nobody():
    return Drawing(flat(turned('M0 -38 C44 -38 70 -58 74 -125 H0'), '#f3f6ff'), dot(0, 14, 42, '#f3f6ff'))


def camera():
    return Drawing(box(-6, 26, 50, 24, SNOW, 8), box(0, -46, 128, 84, SNOW, 16), oval(0, -4, 32, 32, IRON), ball(0, -4, 21, SKY),
                   ball(46, 22, 6, CORAL))


AVATARS = {f'Avatar_{number:02}': portrait(colour, figure(), y, size) for number, (figure, colour, y, size) in enumerate((
    (king, SKY, -16, 1), (queen, GOLD, -12, 1.02), (princess, '#6fd3c0', -10, 1.06), (knight, '#ffb066', -14, 1.02),
    (wizard, LILAC, -18, 1), (jester, LIME, -6, 1.02), (cook, CORAL, -16, 1.02), (gardener, '#7fc8f5', -8, 1.06),
    (archer, '#ffe07a', -4, 1.08), (cat, PINK, 0, 1.1), (dragon, '#8d7be0', -2, 1.04), (unicorn, TEAL, -14, 1.02)), 1)}
AVATARS['Frame_BG'] = portrait('#8fa6dd', nobody())
AVATARS['Avatar_FB_button'] = portrait('#3f7fdc', camera(), 0)
