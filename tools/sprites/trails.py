#!/usr/bin/env python3
"""Draws the cinema of the movie night, and the islands of the endless treasures: tools/sprites/trails.py"""

from areas.colours import *
from areas.files import SPRITES, frame_of, save_sprite
from areas.shapes import *
from areas.stock.building import column, drape, valance
from areas.stock.emblems import CROWN, SPARK, STAR, badge, sign
from areas.stock.figures import crab, gulls
from areas.stock.nature import cloud, moon, palm, pine, ripples, rock, scatter, sun

WIDE, HIGH = 1320, 720


def save(name, drawing, wide, high, scale=1):
    """What lies around the drawing's origin."""
    save_sprite(SPRITES / name, drawing, frame_of(wide, high), scale)


def centred(wide, high, radius=0, x=0, y=0):
    return rect(x, y - high / 2, wide, high, radius)


def across(bottom, top, *colours):
    return flat(rect(0, bottom, 2 * WIDE + 20, top - bottom), blend(*colours))


# ---- The cinema ----

VELVET, DUSK, FILM = '#c52f4c', '#2a1856', '#1d1538'


def popcorn():
    corn = puff([(-44, 132, 26), (-14, 152, 28), (22, 150, 27), (48, 128, 24), (2, 126, 30), (4, 178, 20)], '#fff3c4')
    tub = taper(0, 0, 92, 136, 124, 10)
    stripes = Drawing(flat(polygon([(x * .68 - 9, 0), (x * .68 + 9, 0), (x + 13, 124), (x - 13, 124)]), BERRY) for x in (-52, 0, 52))
    return Drawing(shadow(130), corn, dots([(-30, 146), (10, 168), (34, 140), (-4, 138)], 5, GOLD), solid(tub, WHITE),
                   stripes.inside(tub), line(tub, rim_of(BERRY)), ball(0, 62, 25, GOLD), sign(STAR, BERRY, 0, 61, 34))


def reel():
    return Drawing(oval(0, 0, 54, 54, STEEL), dots(around(5, 29), 13, FILM), ball(0, 0, 9, GOLD))


def projector():
    return Drawing(shadow(170), rod('M0 100 L-58 0 M0 100 L58 0 M0 100 V6', WOOD, 10),
                   solid(polygon([(60, 132), (122, 112), (122, 188), (60, 168)], 7), GOLD),
                   box(-6, 98, 156, 98, ROYAL, 20), ball(-26, 146, 22, GOLD), dots([(30, 132), (30, 160)], 7, GLOW))


def clapper():
    def teeth(y):
        bar = centred(104, 22, 5, y=y)
        return Drawing(solid(bar, WHITE), Drawing(flat(polygon([(x, y - 11), (x + 16, y - 11), (x + 28, y + 11), (x + 12, y + 11)]), INK)
                                                  for x in range(-58, 50, 32)).inside(bar), line(bar, INK))

    return Drawing(box(0, -50, 104, 66, IRON, 10), badge(STAR, GOLD, 0, -21, 44), teeth(12), teeth(0).at(-3, 42, turn=15))


def guest(kind):
    """Seen from behind, above the back of a seat."""
    hair = (WALNUT, ORANGE, INK, '#e8c060', WHITE)[kind % 5]
    head = Drawing(oval(-40, 104, 10, 14, '#f2b48c').mirrored(), oval(0, 112, 42, 44, hair), gleam('M-24 132 Q-14 146 2 147', 6, .3))
    extra = [ball(0, 166, 19, hair), oval(-50, 132, 17, 22, hair).mirrored(), badge(CROWN, GOLD, 0, 170, 66),
             Drawing(solid(turned('M0 214 L32 144 H0'), TEAL), ball(0, 216, 9, GOLD)), None,
             solid('M0 150 L-34 170 V130 Z', PINK).mirrored()][kind % 6]
    return Drawing(head, extra).tint(DUSK, .3)


def seats(y, size, offset, guests, dusk):
    seat = Drawing(solid(arch(0, -140, 190, 236), VELVET), line('M-40 60 V-140 M40 60 V-140', dark(VELVET, .3), 4, .7),
                   gleam('M-66 44 Q-54 74 -22 80', 7, .28), dot(0, 70, 7, GOLD))
    return Drawing(Drawing(i in guests and guest(guests[i]), seat.tint(DUSK, dusk)).at(offset + i * 204 * size, y, size)
                   for i in range(-9, 10))


def cinema():
    holes = [centred(30, 20, 6, x, y)[0] for x in range(-WIDE, WIDE + 1, 56) for y in (26, -346)]
    return Drawing(
        across(-HIGH, HIGH, '#3b2478', DUSK, '#1b1040'),
        [sign(SPARK, GLOW, x, y, 18 + i % 3 * 9, .5) for i, (x, y) in enumerate(scatter(5, 46, -WIDE, 120, WIDE, HIGH))],
        glow(0, 250, 900, '#ffd98a', .4),
        box(0, 74, 1110, 356, GOLD, 34), plain(centred(1066, 314, 22, y=252), blend('#fffbe8', '#ffdf9e'), '#a5690f', 5),
        [Drawing(drape(330, 700, VELVET).at(-1010, 750), column(720, 150, '#6a3fb3', GOLD).at(-1170, 50)).mirrored()],
        valance(2 * WIDE + 40, VELVET, 12, 70).at(0, 590), across(590, HIGH, dark(VELVET), VELVET),
        across(44, 84, OAK, WOOD), line(f'M{-WIDE} 84 H{WIDE}', GOLD, 6),
        projector().at(-770, 72, 1.15), flat('M-630 205 L-533 150 V390 L-630 286 Z', '#fff3c4', .25), popcorn().at(835, 68, .8),
        across(-370, 48, '#2c2150', FILM), flat(holes, '#ffe9a0', .85), line(f'M{-WIDE} 48 H{WIDE} M{-WIDE} -370 H{WIDE}', '#0f0a22', 5),
        seats(-520, .78, 0, {-6: 4, -4: 0, -3: 5, -1: 3, 0: 2, 2: 1, 4: 6, 5: 9, 7: 7}, .28),
        seats(-690, 1.05, 107, {-4: 1, -2: 10, 1: 0, 3: 5}, .5))


def film_frame(colour, inner):
    return Drawing(solid(centred(244, 322, 28), colour, 4), plain(centred(216, 294, 18), blend(*inner), rim_of(colour), 3),
                   flat(rect(0, 96, 196, 40, 14), '#ffffff', .2))


def bulbs(wide, high, phase):
    points = ([(x, y) for y in (high / 2, -high / 2) for x in spread(-wide / 2, wide / 2, 25)[phase::2]] +
              [(x, y) for x in (-wide / 2, wide / 2) for y in spread(-high / 2, high / 2, 9)[2 - phase:-1:2]])
    return Drawing([Drawing(glow(x, y, 24, '#fff2b0', .9), dot(x, y, 7, '#ffffff')) for x, y in points])


def beam():
    """Its long sides are in pieces, as a drawn line strays from a steep slope over hundreds of pixels."""
    edge = [(10 + 12 * i, -400 + 80 * i) for i in range(11)]
    return flat(polygon([*edge, *((-x, y) for x, y in reversed(edge))]), Blend('down', ((0, '#fff3c4', .01), (1, '#fff3c4', .55))))


def lamp():
    """A searchlight seen from behind. It turns about the drawing's origin."""
    return Drawing(shadow(96, 0, -66), rod('M-34 -62 H34 M0 -62 V-44 M-42 4 Q-42 -44 0 -44 Q42 -44 42 4', GOLD, 10),
                   ball(0, 0, 36, IRON), oval(0, 0, 17, 17, STEEL))


def premiere():
    """The red carpet, between its ropes."""
    post = Drawing(shadow(90), drum(0, 0, 70, 12, GOLD), rod('M0 14 V150', GOLD, 13), ball(0, 166, 22, GOLD))
    ropes = Drawing(rod('M-560 -190 Q-640 -330 -720 -250 Q-820 -420 -900 -310', VELVET, 12),
                    post.at(-560, -300, .75), post.at(-720, -400), post.at(-900, -500, 1.25))
    return Drawing(across(-HIGH, HIGH, '#16224d', '#3b2478', DUSK),
                   [sign(SPARK, GLOW, x, y, 16 + i % 4 * 9, .7) for i, (x, y) in enumerate(scatter(8, 60, -WIDE, -200, WIDE, HIGH))],
                   across(-HIGH, -250, '#2c2150', FILM), plain(taper(0, -HIGH - 10, 1900, 900, 480), blend('#e2506a', VELVET), GOLD, 10),
                   ropes.mirrored())


save('movie/cinema', cinema(), 2 * WIDE, 2 * HIGH, .5)
save('movie/premiere', premiere(), 2 * WIDE, 2 * HIGH, .5)
save('movie/frame', film_frame(STEEL, ('#7e96e8', ROYAL)), 252, 330)
save('movie/frame_golden', film_frame(GOLD, ('#fff6d0', '#ffc95e')), 252, 330)
save('movie/frame_spent', film_frame(IRON, ('#40386c', '#2c2150')), 252, 330)
save('movie/bulbs_a', bulbs(1088, 334, 0), 1140, 390)
save('movie/bulbs_b', bulbs(1088, 334, 1), 1140, 390)
save('movie/beam', beam(), 260, 800, .5)
save('movie/lamp', lamp(), 110, 150)
save('movie/reel', reel(), 116, 116)
save('movie/clapper', clapper(), 128, 136)
save('movie/popcorn', popcorn().at(0, -96), 160, 220)


# ---- The islands ----

STOPS = [(-680, -205), (-340, -95), (0, -205), (340, -95), (680, -205)]  # as in the popup's template


def island(wide, top, side):
    edge = smooth([(x * (1 + i % 2 * .13), y * (1 + i % 3 * .12)) for i, (x, y) in enumerate(around(9, wide / 2, wide * .16, 12))])
    return Drawing(flat(ellipse(0, -26, wide * .6, wide * .19), '#ffffff', .3), Drawing(solid(edge, side)).at(0, -20), solid(edge, top))


def ship(sail):
    return Drawing(rod('M0 30 V236 M-74 30 V170', WALNUT, 8), solid('M6 70 Q96 76 104 64 Q122 140 84 210 Q40 216 6 208 Q30 140 6 70 Z', sail),
                   sign(CROWN, GOLD, 66, 142, 56), solid('M-70 70 H-18 Q-6 112 -20 156 H-70 Q-56 112 -70 70 Z', sail),
                   solid('M3 238 L52 226 L3 214 Z', BERRY),
                   solid('M-128 70 H-84 V48 H96 L150 70 Q126 -6 76 -10 H-84 Q-124 10 -128 70 Z', WOOD), line('M-116 34 H122', GOLD, 6),
                   dots([(x, 12) for x in (-50, 0, 50)], 8, WALNUT), flat(ellipse(0, -10, 130, 12), '#ffffff', .6))


def heap():
    return Drawing(solid('M-70 0 Q-40 50 0 56 Q44 48 72 0 Q0 -14 -70 0 Z', GOLD),
                   [oval(x, y, 13, 9, light(GOLD)) for x, y in scatter(2, 7, -40, 4, 40, 34)], badge(STAR, BERRY, 26, 48, 30))


def snowman():
    return Drawing(shadow(110), rod('M-30 92 L-74 122 M30 92 L72 128', WALNUT, 5), ball(0, 40, 46, WHITE), ball(0, 106, 32, WHITE),
                   rod('M-24 80 Q0 68 24 80 M16 76 L22 50', BERRY, 10), dots([(-11, 114), (11, 114)], 4, INK),
                   solid('M-2 108 L26 101 L-2 98 Z', ORANGE, 2), badge(CROWN, GOLD, 0, 148, 46))


def seascape(sky, sea, land, side, plant, above, extra):
    return Drawing(across(150, HIGH, *sky), above, across(-HIGH, 190, *sea), line(f'M{-WIDE} 190 H{WIDE}', light(sea[0], .5), 5),
                   [Drawing(island(wide, land, side), plant.at(-wide * .1, 0, wide / 900), plant.flip().at(wide * .15, 4, wide / 1200))
                    .at(x, 184).tint(sky[-1], .3) for x, wide in ((-1130, 360), (-760, 300), (1150, 320))],
                   ripples(scatter(4, 64, -WIDE, -HIGH, WIDE, 160), 46),
                   island(620, land, side).at(-1110, -500), plant.at(-1130, -500, 1.35), plant.flip().at(-1250, -540, 1.1),
                   island(660, land, side).at(1090, -520), plant.flip().at(1120, -510, 1.3), rock().at(1250, -560),
                   heap().at(880, -510), extra)


def way(land, side, dash):
    """From island to island, and on beyond the horizon."""
    feet = [(x, y - 178) for x, y in STOPS] + [(1020, -273), (1360, -380)]
    steps = [(a[0] + (b[0] - a[0]) * t, a[1] + (b[1] - a[1]) * t - 52) for a, b in zip(feet, feet[1:]) for t in spread(0, 1, 9)]
    return Drawing(dots(steps, 8, dash, .9), [island(330, land, side).at(*foot) for foot in sorted(feet[:5], key=lambda p: -p[1])])


def sign_board(wood, paper):
    return Drawing(solid(centred(272, 340, 32), wood, 4), plain(centred(240, 308, 20), blend(*paper), rim_of(wood), 3),
                   dots([(x, y) for x in (-120, 120) for y in (-154, 154)], 6, GOLD), gleam('M-96 162 H20', 5, .4))


def scroll(cloth):
    roll = Drawing(curved(centred(56, 168, 22), SAND), ball(0, 88, 13, GOLD), ball(0, -88, 13, GOLD))
    return Drawing(solid('M-420 66 Q0 92 420 66 V-66 Q0 -44 -420 -66 Z', cloth, 4), line('M-392 52 Q0 76 392 52 M-392 -50 Q0 -30 392 -50', GOLD, 4),
                   roll.at(-420).mirrored())


def treasure_map(paper, cross):
    return Drawing(solid('M-52 -40 L-18 -30 L18 -42 L52 -32 V42 L18 32 L-18 44 L-52 34 Z', paper), shade('M-18 -30 L18 -42 V32 L-18 44 Z', .1),
                   dots([(-38, -18), (-27, -6), (-14, -10), (-2, -6), (8, 3)], 3.6, WALNUT), rod('M20 4 L40 26 M40 4 L20 26', cross, 6)).at(turn=8)


ICE, FROST = '#f4faff', '#9cc8ee'
SUMMER = seascape(('#4fa8f0', '#d9f1ff'), ('#58d0e8', '#1f8fd0'), SAND, '#d9a566', palm(),
                  [sun().at(820, 470), gulls([(-700, 440), (-620, 480), (600, 360)]),
                   [cloud().at(x, y, size) for x, y, size in ((-900, 330, 1.2), (-420, 230, .7), (1120, 300, 1), (-1150, 560, 1), (360, 600, .9))]],
                  crab().at(-880, -505, 1.1))
AURORA = Drawing(flat(f'M{-WIDE} {y} C-700 {y + 200} -300 {y - 90} 200 {y + 60} C700 {y + 200} 1000 {y} {WIDE} {y + 70} V{y + 330} H{-WIDE} Z',
                      Blend('down', ((0, colour, .01), (1, colour, .55)))) for y, colour in ((330, LILAC), (230, MINT)))
WINTER = seascape(('#1b2a6c', '#5c86d8'), ('#4f8fd8', '#22448c'), ICE, FROST, pine('#3f9a8a').at(size=1.5),
                  [AURORA, moon().at(820, 460), dots(scatter(7, 70, -WIDE, 230, WIDE, HIGH), 4, '#ffffff', .8)], snowman().at(-880, -515, .9))

for theme, scene, land, side, wood, paper, cloth in (('summer', SUMMER, SAND, '#d9a566', WOOD, ('#fffaf0', '#f2d9a0'), BERRY),
                                                     ('winter', WINTER, ICE, FROST, ROYAL, ('#ffffff', '#cfe6fb'), PURPLE)):
    save(f'treasures/{theme}_sea', scene, 2 * WIDE, 2 * HIGH, .5)
    save(f'treasures/{theme}_way', way(land, side, '#ffffff').at(0, 360), 2 * WIDE, 400, .5)
    save(f'treasures/{theme}_board', sign_board(wood, paper), 280, 348)
    save(f'treasures/{theme}_scroll', scroll(cloth), 910, 210)
    save(f'treasures/{theme}_map', treasure_map(paper[1], BERRY), 120, 112)
save('treasures/ship', ship(CREAM).at(-10, -112), 300, 280)
