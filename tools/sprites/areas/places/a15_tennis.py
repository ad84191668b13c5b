"""The royal court on the day of the final: blue and white, with flags over the stands."""

from ..stock import *

area = Area(15, 'Garden')
court, net, stands, royal, umpire, rest, machine, scores, floods, prize = area.plan(
    'Paint the court', 'Put up the net', 'Fill the stands', 'Raise the royal box', "Add the umpire's chair",
    "Set the players' bench", 'Load the ball machine', 'Hang the scoreboard', 'Put up the floodlights', 'Show the golden cup')

floor = Floor(50)
FELT, FENCE = '#dcf04c', '#1f7a5c'
NET = -130


def grounds():
    return Drawing(band(floor.back, HIGH, '#58a0f0', '#9cd0fa', '#ffeccc'), sun(56).at(-760, 400),
                   [cypress().tint('#c4e4d8', .3).at(x, 100, .8 + x % 5 * .06) for x in range(-1250, 1300, 123) if abs(x) > 600])


def surface():
    lines = 'M-330 -110 H330 V-1000 H-330 Z M-260 -110 V-1000 M260 -110 V-1000 M-260 -270 H260 M-260 -740 H260 M0 -270 V-740'
    return Drawing(flat(floor.edge, blend('#f09a68', '#cc5c3c')),
                   dots(scatter(5, 120, -WIDE, -HIGH, WIDE, 30), 3.5, '#b8502f', .4),
                   floor.lay(flat(rect(0, -1000, 660, 890), blend('#5ab0f4', '#3474d0')),
                        flat([rect(x, -1000, 66, 890)[0]
                              for x in range(-297, 330, 132)], WHITE, .06), line(lines, WHITE, 7)),
                   band(floor.back, floor.back + 70, light(FENCE, .1), FENCE), moulding(floor.back + 64, WHITE, 10),
                   [sign(SUITS[i % 4][0], WHITE, x, floor.back + 32, 34, .85) for i, x in enumerate(spread(-1200, 1200, 17))])


def tennis_ball(x, y, radius=13):
    return Drawing(ball(0, 0, 20, FELT), line('M-13 14 Q-2 0 -13 -14 M13 14 Q2 0 13 -14', WHITE, 2.6)).at(x, y, radius / 20)


def racket(colour=BERRY):
    head = ellipse(0, 104, 32, 42)
    return Drawing(line(' '.join(f'M{d} 60 V150 M-40 {104 + d} H40' for d in range(-36, 37, 9)), WHITE, 1.8).inside(head),
                   rod(head + outline('M-14 66 L0 40 L14 66'), colour, 6), rod('M0 0 V42', INK, 9))


def netting(half=450, dip=10):
    edge = f'M{-half} 8 V100 Q0 {100 - 2 * dip} {half} 100 V8 Z'
    mesh = ' '.join([f'M{x} 8 V{100 - dip * (1 - (x / half) ** 2)}' for x in range(-half, half, 18)]
                    + [f'M{-half} {y} H{half}' for y in range(8, 96 - dip, 16)])
    return Drawing(shade(rect(0, -22, 2 * half, 22), .14), flat(edge, NAVY, .2), line(mesh, NAVY, 2, .75),
                   rod(f'M{-half} 100 Q0 {100 - 2 * dip} {half} 100 M0 6 V{100 - dip}', WHITE, 8),
                   Drawing(box(half, -4, 20, 118, FENCE), ball(half, 122, 12, GOLD)).mirrored())


def spectator(number):
    random = Random(number)
    skin, hair = random.choice(('#ffd9bb', '#f0b888', '#b87a50')), random.choice((WALNUT, GOLD, INK, CLAY, STEEL))
    shirt = random.choice((BERRY, ROYAL, GOLD, TEAL, PINK, PURPLE))
    return Drawing(number % 3 == 0 and [line('M-14 16 L-25 44 M14 16 L25 44', shirt, 8), dots([(-26, 47), (26, 47)], 5, skin)],
                   plain(arch(0, 0, 42, 28), shirt, width=2), dot(0, 42, 17, hair),
                   plain(ellipse(0, 37, 14, 13), skin, width=1.5),
                   dots([(-5, 39), (5, 39)], 2, INK), line('M-4 32 Q0 28 4 32', INK, 1.6))


def stand(wide=520, has_flags=True):
    def row(i):
        places = spread(-wide / 2 + 36 + i * 28, wide / 2 - 36 - i * 28, int(wide / 60) - i)
        return [[spectator(j * 7 + i + has_flags * 40).at(x, i * 62 + 26) for j, x in enumerate(places)],
                box(0, 0, wide, i * 62 + 30, dark(CREAM, .1 * i), 3)]

    return Drawing(has_flags and [rod(f'M{wide / 2 - 6} 0 V240', WHITE, 6).mirrored(), bunting(wide - 12, 24).at(0, 236)],
                   box(0, 0, wide, 130, ROYAL), row(1), row(0))


def royal_box(guest=None):
    return Drawing(flat(rect(0, 60, 240, 180), blend('#7d1a30', BERRY)), sofa(GOLD, 1, back=220).at(0, 40, .66), guest,
                   drape(64, 170, ROYAL).at(-120, 236).mirrored(), column(240, 22, WHITE, GOLD).at(128).mirrored(),
                   box(0, 0, 290, 90, WHITE), valance(280, BERRY, 3, 48).at(0, 84), arms(ROYAL).at(0, 44, .62),
                   curved(turned('M0 320 Q50 270 164 244 H0'), ROYAL), valance(328, ROYAL, 6, 28).at(0, 246),
                   crown().at(0, 334, .5))


def high_chair():
    return Drawing(shadow(160), rod('M-56 0 L-34 170 M56 0 L34 170 M-50 44 H50 M-45 86 H45 M-40 128 H40', WHITE, 9),
                   box(0, 176, 80, 76, FENCE, 16), box(0, 162, 104, 22, WHITE), rod('M48 180 V214 H34', WHITE, 6).mirrored(),
                   cushion(GOLD).at(0, 184, .7))


def players_bench():
    return Drawing(bench(WHITE, FENCE, 230), box(-56, 90, 50, 68, PINK, 5), line('M-79 104 H-33', WHITE, 5),
                   bottle(SKY).at(10, 74, .7), bottle(ORANGE).at(38, 74, .7), racket().at(116, -8, turn=14),
                   racket(ROYAL).at(150, -10, turn=-6))


def launcher(is_loaded=True):
    return Drawing(shadow(180),
                   is_loaded and [tennis_ball(x, y, 15) for x, y in ((-14, 186), (16, 188), (-32, 168), (0, 166), (32, 168))],
                   plain(taper(0, 110, 64, 110, 56, 6), '#d5e6ff', IRON),
                   Drawing(box(40, -22, 100, 44, STEEL), box(92, -28, 20, 56, GOLD)).at(10, 74, turn=26),
                   box(0, 24, 120, 92, BERRY, 22), badge(STAR, GOLD, 0, 76, 44),
                   [[oval(x, 22, 23, 23, IRON), ball(x, 22, 9, WHITE)] for x in (-40, 40)])


def scoreboard(is_set=True):
    rows = (28, HEART, PINK, 4), (-28, SPADE, SKY, 3)
    return Drawing(rod('M80 0 V170', IRON, 10).mirrored(),
                   Drawing(box(0, -68, 240, 136, FENCE, 14), line(rect(0, -58, 220, 116, 8), WHITE, 3),
                   is_set and [[badge(edge, colour, -80, y, 36), [tennis_ball(-34 + i * 36, y, 14) for i in range(count)]]
                               for y, edge, colour, count in rows], is_set and clock_face(28).at(0, 88)).at(0, 210))


def floodlight(is_on=True, high=360):
    return Drawing(rod(f'M0 0 V{high}', STEEL, 11), Drawing(is_on and glow(0, 36, 170, WHITE, .8), box(0, 0, 124, 80, IRON, 12),
                                                            [oval(x, y, 15, 15, '#fffbe0' if is_on else OLD_STONE)
                                                             for x in (-38, 0, 38) for y in (22, 58)]).at(0, high, turn=10))


def golden_cup():
    return Drawing(shadow(170), pillar(90, 110, WHITE), tennis_ball(0, 44, 17), glow(0, 170, 150), trophy().at(0, 88, 1.7),
                   badge(CROWN, BERRY, 0, 190, 40))


area.fixed(grounds())
area.fixed(cloud(), -330, 440, .8, idle='Drift')
area.fixed(cloud(), 840, 430, 1, idle='Drift')
for x, place in ((-250, Drawing.flip), (250, Drawing)):
    floods.mend(place(worn(floodlight(False, 290)).at(turn=-12)), place(floodlight(high=270)), x, 100, .9)
floods.icon = floodlight(high=90)
scores.mend(worn(scoreboard(False)).at(turn=6), scoreboard(), 500, 160, .9)
for x in (-430, 430):
    stands.ruin([stump(480, 100, seed=x), lumber(240).at(x / 5, 20)], x, 120)
stands.add(stand(), -430, 120, .95)
stands.add(stand(has_flags=False), 430, 120, .95)
stands.icon = stand(200)
court.cover([shabby_floor(surface(), floor, 7), [weeds().at(x, y) for x, y in scatter(2, 18, -WIDE, -HIGH, WIDE, 0)]], surface())
court.icon = Drawing(solid(taper(0, 0, 300, 200, 200, 14), '#4a94e8'),
                     line('M-124 16 H124 L84 186 H-84 Z M-104 106 H104 M0 50 V156 M-116 50 H116 M-92 156 H92', WHITE, 5),
                     tennis_ball(100, 30, 34))
royal.mend([broken(royal_box(), 150, .5), boards(200).at(0, 50)], royal_box(king().at(0, 146, .85)), 0, 60)

umpire.mend(toppled(ladder(200), 70), high_chair(), -545, NET - 20)
net.mend([worn(netting(dip=70)), rod('M200 40 L230 -10 L280 20', OLD_STONE, 3)], netting(), 0, NET)
net.icon = netting(110)
rest.mend(broken(bench(), 80, .3), players_bench(), 580, -170, .9)
machine.mend([crate(100), worn(tennis_ball(80, 10))], launcher(), -400, -335)
machine.add([tennis_ball(0, 0, 17), gleam('M-26 -10 L-70 -34 M-20 -22 L-50 -40', 4, .8)], -210, -170, idle='Bob')
machine.add([[tennis_ball(x, y, 26) for x, y in ((-24, 132), (26, 134), (-46, 104), (0, 104), (46, 104), (130, 24))],
             solid(taper(0, 0, 110, 150, 100, 10), WHITE), line('M-64 66 H64 M-58 34 H58', FENCE, 8)], -830, -560)
prize.mend(rubble(150), golden_cup(), 400, -345)
prize.add(sparkles([(-70, 0, 36), (66, 40, 44), (40, -50, 24)]), 400, -150, comes='Fade', idle='Flicker')
prize.add(flower_urn(GOLD, WHITE), 850, -600, 1.5)
