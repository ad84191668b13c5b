"""Under the roof at night: plum bricks, lamplight on green baize, and the moon in a round window."""

from ..stock import *

area = Area(4, 'Night')
baize, seats, roof, carpet, moonlight, lamps, bar, music, darts, neon, pinball = area.plan(
    'Set up the poker table', 'Pull up the chairs', 'Mend the roof', 'Lay the carpet', 'Glaze the round window',
    'Hang the lamps', 'Stock the bar', 'Plug in the jukebox', 'Hang the dartboard', 'Light the neon sign',
    'Fix the pinball machine')

floor = Floor(-70)
PLUM, BAIZE, BEAM = '#74407e', '#2fa568', '#8a5238'
NIGHT = blend('#1c2466', '#4a4fb0')


def slope():
    """The right side of the roof."""
    side = polygon([(170, HIGH), (WIDE, -70), (WIDE, HIGH)])
    return Drawing(flat(side, blend('#3a2140', '#5a3348')),
                   Drawing(line(' '.join(f'M{170 + d} {HIGH} L{WIDE + d} -70' for d in range(70, 1100, 70)), '#2e1934', 3),
                           rod(' '.join(f'M{x} {y} L{x + 700} {y + 500}' for x, y in ((450, 510), (730, 300), (1010, 92))),
                               dark(BEAM, .25), 34)).inside(side),
                   rod(f'M150 {HIGH + 15} L{WIDE} -70', BEAM, 44))


def attic():
    return Drawing(wall(floor.back, PLUM), bricks(-1100, 40, 1100, HIGH, light(PLUM, .16), 110, 70, 1, .6),
                   bricks(-1100, 40, 1100, HIGH, dark(PLUM, .25), 70, 70, 2),
                   glow(0, 150, 520, '#ffb37a', .3), wainscot(floor.back, '#5c3550', 110, 120))


def rafters():
    return Drawing(slope().mirrored(), box(0, 500, 980, 40, BEAM))


def porthole(view):
    return Drawing(oval(0, 0, 150, 150, BEAM), Drawing(view).inside(ellipse(0, 0, 128)), line(ellipse(0, 0, 128), GOLD, 7),
                   rod('M-126 0 H126 M0 -126 V126', BEAM, 6))


def night():
    return Drawing(flat(rect(0, -130, 260, 260), NIGHT), moon(36).at(52, 54),
                   sparkles([(-60, 70, 22), (-90, 24, 14), (-24, 34, 12), (90, -24, 16), (-26, 102, 12)], GLOW),
                   Drawing(tower(70, 170).at(-130, -40), tower(80, 200), tower(70, 150).at(150, -50)).tint('#1a1c52', .8)
                   .at(-20, -150, .42))


def chips(x, y, count, colour):
    return Drawing([drum(x, y + i * 7, 30, 6, colour),
                    line(f'M{x - 8} {y + i * 7 - 3} V{y + i * 7 + 1} M{x + 8} {y + i * 7 - 3} V{y + i * 7 + 1}', WHITE, 3)]
                   for i in range(count))


def poker_table():
    return Drawing(shadow(560, y=14, deep=44),
                   Drawing(curved(turned('M0 0 H44 Q40 16 18 22 Q34 50 18 90 H0'), BEAM).at(140)).mirrored(),
                   solid(ellipse(0, 108, 272, 80), dark(BEAM, .15)), solid(ellipse(0, 130, 280, 82), BEAM),
                   gleam('M-246 150 Q-190 196 -80 204', 5, .3),
                   plain(ellipse(0, 132, 244, 64), blend(light(BAIZE, .22), BAIZE), GOLD),
                   line(ellipse(0, 132, 178, 42), CREAM, 2.4, .6),
                   [card(i).stretch(.46, .34).at(x, 128) for i, x in enumerate(spread(-100, 100, 5))],
                   [card().at(turn=turn).stretch(.34, .2).at(x, y)
                    for x, y, turn in ((-20, 178, 10), (4, 177, -12), (-14, 86, 14), (12, 86, -10))],
                   chips(-190, 132, 5, BERRY), chips(-160, 112, 3, ROYAL), chips(186, 134, 6, GOLD), chips(156, 110, 3, IRON),
                   chips(116, 166, 2, BERRY))


def counter():
    return Drawing(shadow(380, deep=16), box(0, 0, 320, 150, BEAM), plain(rect(0, 24, 284, 104, 10), '#b83456', GOLD),
                   Drawing(line(' '.join(f'M{x} 24 L{x + 104} 128 M{x} 128 L{x + 104} 24' for x in range(-260, 160, 52)),
                                '#8c2446', 2.4)).inside(rect(0, 27, 278, 98)),
                   block(0, 146, 350, 18, 26, OAK), drink().at(-100, 174), drink(PINK).at(-56, 172), fruit_bowl().at(96, 172))


def bottle_shelf():
    return Drawing([bottle(colour).at(x, 12)
                    for x, colour in zip(spread(-104, 104, 7), (PINE, GOLD, BERRY, SKY, ORANGE, LIME, LILAC))],
                   box(0, 0, 270, 14, OAK, 3))


def jukebox():
    def tube(wide, high):
        return polyline(corners(arch(0, 24, wide, high)[0]))

    return Drawing(shadow(230, deep=14), glow(0, 170, 230, PINK, .4), solid(arch(0, 0, 196, 290), BEAM),
                   rod(tube(164, 250), '#ffb43c', 16), gleam(tube(164, 250), 4, .7),
                   rod(tube(126, 230), '#ff6f9c', 10), plain(arch(0, 160, 100, 82), '#bff0ff', NAVY), dot(0, 192, 28, INK),
                   dot(0, 192, 9, BERRY),
                   box(0, 130, 112, 28, STEEL), dots([(x, 143) for x in spread(-38, 38, 5)], 5.5, BERRY),
                   plain(rect(0, 30, 98, 92, 10), '#4a2848', GOLD),
                   line('M-30 36 V116 M-15 36 V116 M15 36 V116 M30 36 V116 M0 36 V116', GOLD, 3), badge(HEART, TEAL, 0, 76, 46),
                   box(0, 0, 208, 26, STEEL), badge(CROWN, GOLD, 0, 292, 50))


def notes():
    return Drawing(Drawing(flat(ellipse(0, 0, 11, 8), colour), line('M9 2 V38 Q14 26 24 24', colour, 4)).at(x, y, turn=turn)
                   for x, y, turn, colour in ((0, 0, 12, GLOW), (-36, 44, -8, PINK)))


def dartboard():
    def ring(radius, colours):
        edge = around(20, radius, first=9)
        return [flat([polygon([(0, 0), edge[i - 1], edge[i]])[0] for i in range(start, 20, 2)], colour)
                for start, colour in enumerate(colours)]

    dart = Drawing(rod('M0 0 L34 22', STEEL, 3), solid('M28 18 L38 40 L56 36 L50 18 Z', GOLD, 2))
    return Drawing(oval(0, 0, 84, 84, BEAM), dot(0, 0, 72, INK), ring(64, (BERRY, BAIZE)), ring(56, (INK, CREAM)),
                   ring(38, (BERRY, BAIZE)), ring(31, (INK, CREAM)),
                   dot(0, 0, 11, BAIZE), dot(0, 0, 6, BERRY), dart, dart.at(-30, 26, turn=20))


def suits_sign():
    return Drawing(plain(rect(0, -52, 340, 104, 24), '#2a1840', GOLD, 4),
                   [Drawing(glow(0, 0, 110, colour, .55), line(edge, colour, 12), line(edge, light(colour, .85), 4.5))
                    .at(x, 0, .62)
                    for (edge, _), x, colour in zip(SUITS, spread(-117, 117, 4), ('#ff5c8a', '#4cd4ff', '#ffb43c', '#6cf09a'))])


def machine():
    return Drawing(shadow(220, y=14, deep=26), rod('M-58 40 V130 M58 40 V130', dark(STEEL), 8),
                   rod('M-82 0 L-76 90 M82 0 L76 90', STEEL, 10),
                   box(0, 186, 146, 130, ROYAL, 12), plain(rect(0, 200, 120, 102, 8), blend('#ff8a5c', '#ffd86a'), NAVY),
                   badge(STAR, WHITE, 0, 262, 62),
                   flat(rect(0, 206, 84, 20, 5), INK), dots([(x, 216) for x in spread(-28, 28, 5)], 4, LIME),
                   solid(taper(0, 112, 190, 140, 80, 5), ROYAL),
                   plain(taper(0, 120, 162, 122, 64, 4), blend('#7ad8f0', '#d5f6ff'), NAVY, 2),
                   [drum(x, y, 26, 8, colour) for x, y, colour in ((-28, 162, BERRY), (28, 164, GOLD), (0, 146, PURPLE))],
                   rod('M-40 134 L-14 126', BERRY, 4).mirrored(),
                   ball(44, 142, 6, STEEL), box(0, 70, 192, 46, ROYAL), [badge(STAR, GOLD, x, 92, 28) for x in (-50, 0, 50)],
                   ball(78, 92, 8, BERRY))


def dice():
    """Large enough to sit on."""
    def die(colour, pips):
        return Drawing(shadow(170), solid(rect(0, 0, 124, 140, 24), light(colour, .3)), box(0, 0, 124, 116, colour, 22),
                       dots([(x * 32, 58 + y * 30) for x, y in pips], 11, CREAM))

    return Drawing(die(BERRY, ((-1, -1), (1, 1), (0, 0), (-1, 1), (1, -1))).at(-70, 24),
                   die(TEAL, ((-1, -1), (0, 0), (1, 1))).at(60, 0, .85))


woven = Drawing(floor.tiles('#2c4a86', '#33579a', 150, diagonal=True),
                floor.lay([sign(SUITS[(i + j) % 4][0], GOLD, i * 300 + j % 2 * 150, -150 - j * 150, 56, .5)
                           for i in range(-4, 5) for j in range(6)]))
carpet.cover(shabby_floor(floor.planks(WOOD), floor, 5), woven)
carpet.icon = floor.sample(woven)
hole = plain(polygon([(-90, 0), (-50, 50), (-10, 36), (30, 70), (96, 20), (60, -6), (70, -44), (0, -30), (-40, -56)]), NIGHT,
             OLD_WOOD, 8)
roof.cover([shabby_wall(attic(), floor.back, 7), worn(rafters()),
            [[hole.at(x, y), sparkles([(x, y + 10, 20)], GLOW)] for x, y in ((-760, 420), (840, 360))],
            cobweb(150).at(-440, 498)], [attic(), rafters()])
roof.icon = Drawing(plain(polygon([(-150, 0), (0, 150), (150, 0)]), PLUM),
                    rod('M-170 -10 L0 160 L170 -10 M-160 0 H160', BEAM, 24), porthole(night()).at(0, 62, .3))

moonlight.mend([worn(porthole(flat(rect(0, -130, 260, 260), NIGHT))), boards(310)], porthole(night()), 0, 275)
neon.mend(worn(suits_sign(), share=.95).tint('#4a4048', .5).at(0, -10, turn=9), suits_sign(), -435, 288, .86)
darts.mend(plank(150).at(turn=-24), dartboard(), 430, 330, .92)

bar.add(bottle_shelf(), -470, 112, comes='Drop')
bar.mend([barrel().at(-90), crate().at(40), toppled(bottle()).at(130, -10), barrel().at(36, 100, .7)], counter(), -470, -125)
for x in (-570, -440):
    bar.add(stool(TEAL), x, -185)
bar.icon = counter()
music.mend(dust_sheet(190, 270), jukebox(), 385, -110)
music.add(notes(), 270, 130, idle='Bob')
pinball.mend([crate(130), crate(90).at(10, 124, turn=6)], machine(), 590, -280, 1.05)

seats.ruin(toppled(chair(), -95), -340, -320)
seats.ruin(broken(chair(), 130).flip(), 330, -300)
seats.pair(sofa(BERRY, 1, back=250), 125, -215, .85)
seats.pair(chair(BEAM, BERRY).flip(), 325, -315, 1.15)
baize.mend([worn(round_table(300)).at(0, 6, turn=-12),
            [worn(card(i)).at(turn=i * 50).stretch(.4, .2).at(x, y)
             for i, (x, y) in enumerate(((-150, 0), (-100, -14), (170, 4)))]],
           poker_table(), 0, -345)

lamps.ruin(spider(240), 220, 500)
lamps.pair(pendant(290, BAIZE), 222, 502, .9, comes='Drop', idle='Sway')
lamps.pair(string_lights(560, 30, (GLOW, PINK, SKY)).at(turn=-36), 770, 256, comes='Fade')
lamps.icon = pendant(110, BAIZE)
seats.add(dice(), -800, -520)
bar.add([barrel(WOOD), lantern().at(0, 124)], 840, -600, 1.4)
