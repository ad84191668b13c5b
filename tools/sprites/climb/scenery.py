"""The lake, with the gatehouse on the left, the castle on the right and what floats between them; the king's body and things."""

from areas.colours import *
from areas.shapes import *
from areas.stock import building, figures, nature
from areas.stock.emblems import CROWN, DIAMOND, HEART, STAR, SUITS, arms, badge, sign, sparkles

# The middle of each deck and how large things are there: the quay, the six that float, the castle's terrace
PLATFORMS = ((-690, -265, 1), (-235, -360, 1), (175, -375, 1), (590, -350, 1), (300, -150, .9), (-150, -135, .9), (40, 65, .8),
             (440, 50, .76))
DOOR, CANNON = (-705, -200), (858, -262)
WIDE, HIGH, HORIZON = 1320, 720, 185
WALL, SHALLOW, DEEP_WATER = '#f3e6d0', '#a5e6f5', '#2b8fd6'


def foam(x, y, rx, ry):
    return Drawing(flat(ellipse(x, y - 8, rx + 34, ry + 16), '#1f6fb8', .22), flat(ellipse(x, y, rx + 16, ry + 7), WHITE, .55))


def pier(x, y, rx, ry, high, top):
    """Masonry that stands in the water; (x, y) is the middle of its paving."""
    side = f'M{-rx} 0 V{-high} C{-rx} {-high - ry * 1.33} {rx} {-high - ry * 1.33} {rx} {-high} V0 Z'
    joints = [line(f'M{u} {v - row * high / 2} V{v - (row + 1) * high / 2}', dark(STONE, .3), 2.4)
              for row in (0, 1) for u, v in around(11, rx, ry, 196 + row * 7, 338 + row * 7)]
    course = line(polyline((u, v - high / 2) for u, v in around(30, rx, ry, 180, 360)), dark(STONE, .3), 2.4)
    return Drawing(foam(0, -high, rx, ry), curved(side, dark(STONE, .08)), joints, course, solid(ellipse(0, 0, rx, ry), top),
                   line(ellipse(0, 0, rx - 22, ry - 9), dark(top, .12), 3)).at(x, y)


def reeds(x, y, size=1):
    stalks = [Drawing(line(f'M{u} 0 Q{u * 1.3} 50 {u * 2} {high}', PINE, 4), rod(f'M{u * 1.8} {high - 16} L{u * 2.1} {high + 10}', WALNUT, 8))
              for u, high in ((-12, 96), (2, 124), (14, 84))]
    return Drawing(foam(0, 2, 24, 5), nature.fan(86, LEAF, 6, 38, .1), stalks).at(x, y, size)


def far_shore():
    def ridge(heights, colour):
        points = list(zip(spread(-WIDE - 200, WIDE + 200, len(heights)), heights))
        return flat(smooth([(-WIDE - 400, HORIZON - 90), *points, (WIDE + 400, HORIZON - 90)]), blend(light(colour, .15), colour))

    woods = [(nature.pine() if i % 3 else nature.tree(seed=i)).at(x, HORIZON + 2, .17 + i * 7 % 5 * .022).tint('#bfe6f0', .3)
             for i, x in enumerate((-1270, -1200, -1120, -1040, -760, -430, -385, -330, -180, -135, 110, 160, 215, 1030, 1090, 1180, 1260))]
    return Drawing(flat(rect(0, HORIZON - 10, 2 * WIDE, HIGH), blend('#4fa8f2', '#8fd0fa', '#e6f6ff')), glow(170, 440, 340, '#fffbe0', .8),
                   dot(170, 440, 62, '#fffbe0'), ridge((300, 470, 290, 380, 260, 400, 300, 480, 330), '#a9c8ee'),
                   ridge((330, 250, 320, 230, 300, 220, 280, 340, 260, 320), '#8fd39a'), woods)


def water():
    return Drawing(flat(rect(0, -HIGH, 2 * WIDE, HIGH + HORIZON), blend(SHALLOW, WATER, '#3fa9e6', DEEP_WATER)),
                   flat(rect(0, HORIZON - 26, 2 * WIDE, 26), fading('#4fae9a', .45)), line(f'M{-WIDE} {HORIZON} H{WIDE}', SAND, 7),
                   [line(f'M{170 - wide} {y} H{170 + wide}', WHITE, 5, .55) for y, wide in ((158, 70), (140, 44), (122, 22))])


def castle():
    return Drawing(building.tower(84, 250, BERRY, WALL).at(-105, 20), building.tower(84, 230, BERRY, WALL).at(115, 20),
                   building.tower(112, 290, ROYAL, WALL, BERRY).at(0, 10), building.battlement(440, 140, WALL),
                   building.tower(96, 175, ROYAL, WALL).at(235, -4).mirrored(), building.battlement(170, 185, light(WALL)).at(0, -4),
                   building.door(92, 116, BERRY, GOLD).at(0, -4), arms().at(0, 150, .36),
                   building.banner(PURPLE, CROWN, 48, 92).at(138, 122).mirrored())


def island():
    return Drawing(nature.tree(seed=3).at(960, 70, .62), nature.cypress().at(335, 84, .5), castle().at(640, 92, .86),
                   pier(620, 46, 350, 66, 62, light(SAND, .3)), flat(taper(640, -14, 120, 78, 106), BERRY),
                   line('M586 -12 L604 90 M694 -12 L676 90', GOLD, 4), building.bunting(190, 22).at(410, -12),
                   nature.rock().at(965, -62, .7), nature.bush(flowers=PINK).at(960, 20, .5))


def cannon():
    barrel = Drawing(ball(58, 0, 11, IRON), solid('M-70 -26 L40 -32 Q66 0 40 32 L-70 26 Z', ROYAL), box(-68, -32, 18, 64, GOLD, 7),
                     box(6, -32, 12, 64, GOLD, 4), gleam('M-50 15 H-10'))
    wheel = Drawing(oval(0, 0, 30, 30, WOOD), line('M-22 0 H22 M0 -22 V22 M-16 -16 L16 16 M-16 16 L16 -16', WALNUT, 4), ball(0, 0, 8, GOLD))
    return Drawing(pier(0, 0, 105, 28, 22, LIME), barrel.at(-10, 62, 1, -16), wheel.at(4, 26), beach_ball().at(72, 20, .42))


def gatehouse():
    bank = smooth([(-1700, 10), (-800, -40), (-430, -150), (-520, -260), (-1000, -330), (-1150, -520), (-1700, -600)])
    x, y = DOOR
    return Drawing(line(bank, WHITE, 40, .45), plain(bank, blend(LIME, LEAF), SAND, 18), nature.tree(seed=1).at(-1050, -110, 1.05),
                   nature.blossom_tree(2).at(-1240, -120, .95), building.battlement(520, 140, WALL).at(-1120, y),
                   building.battlement(300, 235, WALL).at(x, y), building.tower(100, 215, BERRY, WALL).at(160, 0).mirrored().at(x, y - 4),
                   solid(arch(x, y - 4, 172, 192), GOLD), flat(arch(x, y - 4, 144, 176), blend(NAVY, '#4c3a7a')),
                   building.bunting(210, 18).at(x, y + 226), pier(*PLATFORMS[0][:2], 250, 72, 44, light(SAND, .3)),
                   nature.bush(flowers=GOLD).at(-1010, -250, .7), nature.tufts([(-1100, -300), (-1220, -380), (-1280, -270), (-1170, -440)]))


def backdrop():
    lilies = ((-500, -500, .9, PINK), (-620, -470, .6, WHITE), (860, -450, .9, WHITE), (1100, -300, .8, PINK), (-330, 40, .5, PINK),
              (40, -620, 1, PINK), (640, -640, .9, WHITE), (-700, -650, 1, WHITE), (1180, -560, 1, PINK))
    return Drawing(far_shore(), water(), island(), gatehouse(), cannon().at(*CANNON, .9),
                   [nature.lily(colour).at(x, y, size) for x, y, size, colour in lilies],
                   reeds(-905, -520, 1.15), reeds(-840, -545, .85), reeds(930, -535, 1.2), reeds(1150, -110, .8), reeds(-410, -150, .6))


def glitter(seed):
    """Two of them come and go in turn, on the open water."""
    points = nature.scatter(seed, 46, -WIDE, -HIGH, WIDE, HORIZON - 40)
    return nature.ripples([(x, y) for x, y in points if not (x < -380 and y > -560) and not (220 < x < 1030 and y > -240)], 46, WHITE, .6)


# What floats. Each lies about the middle of its deck, which is 350 by 104.

DECK = ellipse(0, 0, 175, 52)


def disc(colour, top, high=30):
    return drum(0, -high, 350, high, colour, top)


def log_raft():
    logs = [Drawing(rod(f'M{x * .84} 38 L{x} -38', OAK if i % 2 else WOOD, 44), oval(x, -44, 23, 22, SAND), line(ellipse(x, -44, 11), OAK, 2.6))
            for i, x in sorted(enumerate(spread(-156, 156, 8)), key=lambda log: -abs(log[1]))]
    return Drawing(logs, rod('M-164 26 H164 M-174 -8 H174', CREAM, 4))


def lily_pad():
    return Drawing(disc(PINE, LIME, 22), line(' '.join(f'M0 0 L{x:.0f} {y:.0f}' for x, y in around(14, 158, 45)), LEAF, 3),
                   line(ellipse(0, 0, 166, 48), light(LIME, .4), 5), nature.bloom(-156, -22, 24, PINK))


def tub():
    planks = Drawing(line(' '.join(f'M{x} -60 L{x * .85} 60' for x in spread(-150, 150, 8)), dark(OAK, .2), 2.6)).inside(DECK)
    return Drawing(disc(WOOD, OAK, 38), planks, rod(polyline((x, y - 20) for x, y in around(24, 175, 52, 180, 360)), STEEL, 7))


def lifebelt():
    stripes = [flat(polygon([(x, y) for x, y in edge] + [(x, y - 32) for x, y in edge[::-1]]), BERRY)
               for edge in (around(5, 173, 52, first, first + 20) for first in (196, 238, 282, 324))]
    return Drawing(disc(WHITE, WHITE, 34), stripes, solid(ellipse(0, 0, 146, 41), CORAL), sign(STAR, WHITE, across=110, opacity=.5).stretch(1.5, .5))


def card_table():
    suits = [sign(*suit, across=22).at(x, y - 17) for suit, (x, y) in zip(SUITS, around(4, 175, 52, 215, 325))]
    return Drawing(disc(CREAM, PURPLE, 34), suits, line(ellipse(0, 0, 156, 44), GOLD, 4), sign(HEART, LILAC, across=100).stretch(1.4, .5))


def coin():
    milling = line(' '.join(f'M{x:.0f} {y - 5:.0f} V{y - 28:.0f}' for x, y in around(22, 174, 52, 192, 348)), dark(GOLD, .25), 3)
    return Drawing(disc(dark(GOLD, .06), GOLD, 34), milling, line(ellipse(0, 0, 148, 42), dark(GOLD, .2), 4),
                   sign(CROWN, dark(GOLD, .2), across=110).stretch(1.4, .55))


def beach_ball():
    gores = [flat(polygon([(0, 0), *around(6, 49, first=first, last=first + 60)]), colour) for first, colour in ((0, BERRY), (120, GOLD), (240, ROYAL))]
    return Drawing(dot(0, 0, 50, WHITE), gores, line(ellipse(0, 0, 50), NAVY, 4), ball(0, 0, 10, WHITE))


def swim_ring():
    return Drawing(foam(0, -12, 40, 8), rod('M-44 4 Q0 -26 44 4', WHITE, 20), line('M-34 -2 L-26 -6 M26 -6 L34 -2 M-3 -11 H3', BERRY, 20))


def door_leaf():
    """The right one, about its hinge."""
    return building.door(144, 176, WOOD, GOLD).inside(arch(0, 0, 148, 179)).inside(rect(40, 0, 80, 200)).at(-72, 0)


# The king. His head is that of the tutorials; arms hang from their shoulder.

def robe():
    ermine = [flat(ellipse(x, 12, 2.6, 5), INK) for x in spread(-80, 80, 7)]
    return Drawing(shadow(220), oval(30, 0, 26, 12, WALNUT).mirrored(), solid(turned('M0 186 H48 C86 150 100 70 104 10 H0'), BERRY),
                   solid(turned('M0 180 H34 C62 140 66 70 58 12 H0'), ROYAL), box(0, 14, 20, 160, GOLD, 3), box(0, 76, 126, 22, WALNUT, 5),
                   box(0, 70, 36, 34, GOLD, 8), box(0, 0, 214, 24, WHITE, 11), ermine,
                   puff([(x, 170 - 16 * (1 - abs(x) / 56), 19) for x in spread(-56, 56, 6)], WHITE, False))


def arm():
    return Drawing(rod('M0 0 V-56', BERRY, 36), oval(0, -86, 19, 19, '#ffdcc0'), box(0, -74, 46, 20, WHITE, 9))


def sceptre():
    return Drawing(rod('M0 -26 V110', GOLD, 9), ball(0, 112, 10, GOLD), badge(DIAMOND, BERRY, 0, 138, 46))


# For the popups and the icon

def poster(is_open):
    """The castle from nearer, by day or closed for the night."""
    rafts = [Drawing(foam(0, -34, 175, 52), raft()).at(x, y, size)
             for raft, x, y, size in ((coin, 120, 10, .62), (lifebelt, -130, 70, .5), (lily_pad, -150, -70, .72))]
    view = Drawing(far_shore(), water(), glitter(1), island(), rafts, figures.swan().at(930, -110, .6), reeds(-340, -130))
    if not is_open:
        view = Drawing(view.tint('#2a2470', .52), dot(170, 440, 62, '#fffbe0'), glow(170, 440, 170, '#fffbe0', .4),
                       sparkles([(-260, 480, 26), (-90, 400, 18), (10, 520, 22), (350, 500, 18), (900, 490, 26), (-200, 340, 14)]),
                       [glow(x, y, 44) for x, y in ((640, 284), (438, 174), (842, 174), (550, 260), (739, 242))])
    window = rect(0, -250, 1040, 500, 34)
    return Drawing(view.at(-232, -146, .72).inside(window), line(window, GOLD, 8))


def quit_icon():
    return Drawing(foam(0, -32, 72, 22), lifebelt().at(0, -14, .48),
                   building.flag(BERRY, 70).at(-10, -14, 1.5))


def home_icon():
    return Drawing(flat(ellipse(0, -64, 98, 32), WATER), castle().at(0, -66, .335))


FULL = -WIDE, -HIGH, WIDE, HIGH
RAFTS = log_raft, lily_pad, tub, lifebelt, card_table, coin
PICTURES = {'lake': (backdrop(), FULL), 'ripple': (nature.ripples([(0, 0)], 70, WHITE, .8), (-50, -15, 50, 15)),
            'foam': (foam(0, 0, 175, 52), (-220, -80, 220, 80)), 'ball': (beach_ball(), (-54, -54, 54, 54)),
            'swim_ring': (swim_ring(), (-80, -50, 80, 20)), 'door': (door_leaf(), (-74, 0, 4, 180)),
            'drop': (solid(turned('M0 16 Q11 0 10 -5 Q8 -14 0 -14'), '#d8f4ff', 2), (-16, -16, 16, 18)),
            'swan': (figures.swan(), (-110, -30, 110, 150)), 'robe': (robe(), (-120, -30, 120, 200)), 'arm': (arm(), (-30, -110, 30, 30)),
            'sceptre': (sceptre(), (-30, -40, 30, 170)), 'icon': (home_icon(), (-100, -100, 100, 100)),
            'open': (poster(True), (-525, -255, 525, 255)), 'closed': (poster(False), (-525, -255, 525, 255))}
PICTURES |= {f'platform_{number}': (raft(), (-190, -100, 190, 70)) for number, raft in enumerate(RAFTS, 1)}
