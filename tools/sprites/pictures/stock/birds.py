"""Birds. They stand or swim on their origin, and look to the right."""

from areas.stock import *

from .beasts import SOOT, bright_eye, face


def _legs(high=24, colour=ORANGE):
    return rod(f'M-8 {high} V2 H4 M12 {high} V2 H24', colour, 4)


def _wing(x, y, colour, size=1):
    return solid('M22 8 C10 26 -22 20 -42 10 Q-36 0 -28 0 Q-28 -10 -16 -10 C0 -22 28 -12 22 8 Z', colour, 2.6).at(x, y, size)


def songbird(colour=WOOD, breast='#f0703c'):
    return Drawing(_legs(20, WOOD), solid('M-30 56 L-76 74 L-70 54 L-30 32 Z', dark(colour, .12)),
                   solid('M44 80 L62 73 L44 66 Z', GOLD, 2),
                   solid('M-42 54 Q-14 62 -6 80 C8 112 52 96 48 62 C52 4 -34 -2 -42 54 Z', colour),
                   flat('M20 84 Q40 92 46 66 C48 36 30 18 4 17 Q20 44 14 62 Q12 78 20 84 Z', breast),
                   _wing(-10, 46, dark(colour, .14), .8), bright_eye(29, 77, 4.6))


def chick(colour='#ffdf5a'):
    return Drawing(_legs(14), solid('M30 56 L46 50 L30 44 Z', ORANGE, 2), line('M8 72 L4 84 M12 72 L15 83', dark(colour, .2), 3),
                   solid('M-34 44 Q-18 40 -12 50 C-10 84 38 80 34 46 C40 0 -30 -4 -34 44 Z', colour),
                   _wing(-2, 30, dark(colour, .06), .5),
                   bright_eye(20, 55, 4), dot(14, 44, 5, '#ff7d8e', .4))


def hen(colour=WHITE, tail=None):
    return Drawing(shadow(110), _legs(34), tail, puff([(24, 138, 9), (37, 143, 10), (49, 136, 8)], BERRY, False),
                   oval(61, 96, 6, 11, BERRY),
                   solid('M56 120 L76 111 L56 103 Z', GOLD, 2),
                   solid('M-66 112 Q-52 116 -46 104 Q-20 70 8 92 C8 146 64 146 58 100 C74 10 -70 -6 -66 112 Z', colour),
                   _wing(-2, 60, dark(colour, .1)), bright_eye(42, 116, 4.6))


def rooster():
    plume = 'M0 0 C-6 70 -70 84 -84 26 C-58 56 -30 40 -18 -10 Z'
    return Drawing(hen('#d96a34',
                       [solid(plume, colour).at(-38, 78, 1, turn)
                        for colour, turn in ((TEAL, -26), (ROYAL, 0), (PINE, 26), (TEAL, 52))]),
                   solid('M11 104 L4 78 L20 84 L28 68 L38 82 L54 72 L52 96 Q32 106 11 104 Z', GOLD, 2), _wing(-4, 56, PINE))


def duck(colour=WHITE, head=None):
    head = head or colour
    return Drawing(gleam('M-74 0 Q0 -18 70 0', 4), solid('M-66 56 Q-30 36 20 44 C64 54 64 -4 20 -4 H-20 Q-60 0 -66 56 Z', colour),
                   solid('M52 80 Q70 78 82 72 Q74 60 50 64 Z', ORANGE, 2.4),
                   solid('M14 44 Q18 54 10 66 C-2 108 66 112 56 68 Q46 56 48 42 Q30 34 14 44 Z', head),
                   _wing(-6, 24, dark(colour, .1)), bright_eye(40, 80, 4.8))


def penguin(colour=SOOT, scarf=None):
    return Drawing(shadow(110), Drawing(oval(0, -30, 11, 36, colour).at(38, 98, 1, 28), oval(20, 5, 17, 7, ORANGE)).mirrored(),
                   solid(turned('M0 150 C40 150 40 110 46 80 C60 20 36 6 0 6'), colour),
                   flat(turned('M0 118 C8 142 38 130 29 98 C48 36 32 11 0 11'), blend(WHITE, '#e2e9f8')), face(14, 114, 4.6),
                   solid('M-9 106 Q0 112 9 106 L0 94 Z', ORANGE, 2),
                   scarf and [solid('M14 86 L18 46 L36 50 L30 88 Z', scarf),
                              solid('M-42 96 Q0 80 42 96 L45 82 Q0 64 -45 82 Z', scarf)])


def puffin():
    return Drawing(shadow(90), _legs(), solid('M-56 30 Q-20 70 -14 110 C-10 156 52 152 46 104 C62 30 10 4 -56 30 Z', SOOT),
                   flat('M44 88 C54 36 22 18 -14 23 Q14 50 14 84 Z', WHITE), flat(ellipse(24, 116, 22, 20), WHITE),
                   solid('M42 134 Q70 130 80 108 Q64 94 42 98 Z', '#f4603c', 2.4),
                   flat('M42 133 L52 131 Q56 112 51 98 L42 99 Z', GOLD),
                   line('M44 111 L78 109', dark(CORAL, .4), 1.6), _wing(0, 0, '#55547a').at(-8, 60, .9, 48), bright_eye(27, 119, 4.6))


def gull():
    """In the air."""
    wing = Drawing(solid('M14 4 Q22 48 -8 62 L-62 78 Q-36 50 -18 2 Z', '#e6ecf8'), flat('M-62 78 L-36 70 L-44 58 Z', SOOT))
    return Drawing(wing.at(14, 0, .85, -34), solid('M50 10 L72 3 L50 0 Z', GOLD, 2),
                   solid('M-64 6 L-30 6 Q0 14 22 12 C36 30 60 16 52 0 C30 -26 -20 -20 -60 -8 Z', WHITE), wing,
                   bright_eye(41, 10, 3.2))


def flamingo(colour='#fb8fae'):
    return Drawing(rod('M-4 120 V0 M8 120 L44 76 L-2 66', dark(colour, .12), 4),
                   rod('M36 146 C84 170 20 214 30 256 C36 284 66 280 68 262', colour, 15),
                   solid('M-72 122 C-50 190 50 190 50 140 C46 104 -20 104 -72 122 Z', colour), _wing(-6, 144, dark(colour, .1), 1.1),
                   solid('M70 272 Q98 262 88 230 Q80 248 64 252 Z', CREAM, 2.4), flat('M91 252 Q92 240 88 230 L80 243 Z', SOOT),
                   oval(58, 266, 17, 15, colour), bright_eye(61, 269, 3.8))


def toucan():
    beak = 'M30 126 C80 142 126 120 132 84 Q84 94 32 92 Z'
    return Drawing(solid('M-30 40 L-52 -40 L-22 -42 L0 24 Z', SOOT), _legs(20, SKY),
                   solid('M-38 30 C-40 80 -26 138 12 136 C50 132 50 70 34 40 C20 8 -24 6 -38 30 Z', SOOT),
                   flat('M30 128 C-6 132 -6 70 20 62 Q44 62 42 92 Z', '#fff3b0'), solid(beak, '#ffa92e'),
                   flat('M108 116 Q128 102 131 85 L106 90 Z', BERRY), line('M34 104 Q84 108 128 87', dark(ORANGE, .4), 2),
                   _wing(0, 0, '#55547a').at(-14, 58, .9, 62), dot(17, 111, 9, SKY), bright_eye(17, 111, 5))


def parrot(colour='#ea3d47'):
    return Drawing(solid('M-26 40 L-62 -70 L-4 20 Z', ROYAL), solid('M-18 30 L-36 -84 L6 20 Z', colour), _legs(20, STEEL),
                   solid('M-30 30 C-34 80 -20 140 16 138 C52 134 46 70 34 44 C20 8 -18 6 -30 30 Z', colour),
                   flat(ellipse(26, 112, 14, 16), WHITE),
                   solid('M38 124 C66 126 68 96 52 84 Q50 98 38 98 Z', CREAM, 2.4),
                   [_wing(0, 0, tint).at(x, y, size, 68)
                    for tint, x, y, size in ((ROYAL, -14, 46, 1.1), (GOLD, -9, 64, .85), (colour, -6, 78, .6))],
                   bright_eye(26, 115, 4.6))


def peacock():
    def feather(long):
        return Drawing(solid(turned(f'M0 {long} C34 {long} 22 {long * .6} 0 0'), '#35b08a', 2), dot(0, long - 24, 12, GOLD),
                       dot(0, long - 25, 7, ROYAL))

    blue = '#2f7be0'
    return Drawing(shadow(150),
                   [feather(long).at(0, 44, 1, turn) for long, count in ((160, 11), (112, 8)) for turn in spread(-92, 92, count)],
                   _legs(30).at(-5), line('M0 134 V154 M0 134 L-11 151 M0 134 L11 151', NAVY, 2),
                   dots([(0, 156), (-12, 153), (12, 153)], 4, blue),
                   solid(turned('M0 140 C24 140 20 112 13 100 C14 76 36 66 28 40 Q20 20 0 20'), blue),
                   dots([(-8, 123), (8, 123)], 5.6, WHITE),
                   bright_eye(-8, 123, 3.4), bright_eye(8, 123, 3.4), solid('M-5 116 H5 L0 105 Z', GOLD, 1.6))


def nest(inside=None):
    twigs = 'M-74 36 Q-20 10 50 30 M-56 18 Q10 0 62 22 M-30 36 Q30 22 78 42 M-86 46 L-60 34 M66 30 L92 50 M-40 8 Q0 18 30 6'
    eggs = [Drawing(oval(0, 0, 19, 25, '#9fe3e6'), dots([(-6, 10), (7, 4), (2, 15)], 2, TEAL)).at(x, 54, 1, -x / 2)
            for x in (-34, 34, 0)]
    return Drawing(oval(0, 46, 76, 17, WALNUT), inside or eggs, solid('M-80 46 Q0 22 80 46 C76 -18 -76 -18 -80 46 Z', WOOD),
                   line(twigs, OAK, 3.4))
