"""The castle from outside, in the afternoon sun."""

from ..stock import *

area = Area(1, 'Garden')
castle, path, gazebo, fountain, garden, beauty = area.plan(
    'Build Castle', 'Lay the path', 'Set up gazebo', 'Fountain Setup', 'Cultivate Garden', 'Beautify Area')

GATE = -110  # where the castle stands


def mountain(wide, high):
    peak = polygon([(-wide, 0), (0, high), (wide, 0)], 36)
    snow = polygon([(-wide, high), (-wide * .3, high * .66), (-wide * .13, high * .72), (-wide * .04, high * .6),
                    (wide * .1, high * .72),
                    (wide * .3, high * .64), (wide, high)])
    return Drawing(flat(peak, blend('#93b4ea', '#b9dcf4')),
                   Drawing(flat(snow, '#f4f9ff'),
                           flat(f'M0 {high} L{wide * .1} {high * .6} L{-wide * .05} {high * .35} L{wide * .25} 0 H{wide} Z',
                                ROYAL, .13)).inside(peak))


def land():
    far = [(-1150, 40, .42), (-1080, 30, .3), (-700, 22, .36), (-640, 12, .46), (-585, 8, .3), (600, 44, .3), (880, 46, .42),
           (940, 44, .3), (1180, 20, .4)]
    return Drawing([mountain(wide, high).at(x, 20)
                    for x, wide, high in ((-1100, 330, 230), (-520, 300, 210), (-780, 340, 300), (760, 320, 220),
                                          (1090, 360, 290))],
                   hills((90, 60, 40, 70, 50, 90, 60), '#a5dcae', '#8fd08c', bottom=-160),
                   flat(smooth([(300, 10), (620, 36), (900, 12), (820, -50), (460, -56)]), blend('#bfeafc', '#7cccf4')),
                   ripples([(640, 2), (740, -14)], 22),
                   [pine().tint('#a5dcae', .4).at(*place) for place in far],
                   hills((-20, -70, -60, -20, -60, -80, -30), '#94da6c', '#5cb858', '#3f9a50'),
                   flat(ellipse(0, -130, 470, 66), LIME, .5),
                   tufts(scatter(1, 60, -WIDE, -HIGH, WIDE, -130)),
                   [bloom(x, y, 9, (WHITE, GLOW)[i % 2]) for i, (x, y) in enumerate(scatter(2, 30, -WIDE, -HIGH, WIDE, -170))],
                   [tree(seed=x).at(x, y, size)
                    for x, y, size in ((-1010, -110, .8), (-1180, -190, 1.05), (1040, -130, .9), (1200, -220, 1.1))])


def keep():
    return Drawing(tower(84, 250, ROYAL).at(-168, 26), tower(84, 262, BERRY).at(168, 26),
                   tower(104, 290, BERRY, pennant=SKY).at(-72, 20),
                   tower(112, 312, ROYAL, pennant=BERRY).at(62, 20))


def gatehouse():
    return Drawing(shadow(680, deep=24), battlement(440, 140), battlement(156, 190).at(0, -4), door(92, 122).at(0, -4),
                   arms().at(0, 156, .52),
                   banner(ROYAL, HEART, 44, 84).at(-132, 112).mirrored(), tower(96, 170, BERRY).at(-246, -4),
                   tower(96, 170, ROYAL).at(246, -4))


def castle_ruin():
    return Drawing(stump(84, 220, seed=1).at(-168, 26), worn(tower(112, 312, None, OLD_STONE)).at(62, 20),
                   broken(spire(152, 168), 70, .5).at(62, 326, turn=-7), rod('M40 380 L66 470 L92 400', OLD_WOOD, 6),
                   stump(104, 270, seed=2).at(-72, 20), stump(440, 140, seed=3),
                   worn(battlement(156, 170, OLD_STONE), door(92, 122)).at(0, -4),
                   boards(130).at(0, 56), stump(96, 170, seed=5).at(-246, -4), stump(96, 110, seed=7).at(246, -4),
                   cobweb(80).at(80, 120),
                   vine([(-200, 6), (-190, 36), (-204, 62), (-186, 92), (-160, 108)], colour=WEED), bird(IRON).at(-70, 262),
                   rubble(130).at(170, -20), rubble(110, seed=2).at(-150, -22), weeds().at(-300, -12), weeds().at(306, -10, .8))


ROAD = turned(f'M0 {GATE} H56 C60 -170 110 -200 124 -280 C140 -380 230 -520 300 {-HIGH - 20} H0')


def paving():
    rows = [(GATE - 16 - 19 * i - 1.25 * i * i, .62 + i * .075, 54 + i * 9 + i * i * .36) for i in range(16)]
    cobbles = [rect(x, y - 10 * size, 46 * size, 20 * size, 9 * size)[0] for y, size, reach in rows
               for x in spread(-reach + 26 * size, reach - 26 * size, int(reach / 27 / size + .3))]
    return Drawing(plain(ROAD, blend('#ecd09a', '#e3bf86'), '#b98f58', 6), plain(cobbles[::2], '#fbeccb', '#cfa86e', 2),
                   plain(cobbles[1::2], '#f4dcae', '#cfa86e', 2),
                   box(0, GATE - 14, 140, 14, STONE))


def pavilion():
    roof = turned('M0 340 C16 290 110 300 150 214 Q80 194 0 194')
    return Drawing(shadow(330), drum(0, 4, 290, 14, STONE), drum(0, 20, 256, 12, WHITE, '#f6e6c8'),
                   rod('M54 56 V210', '#d5d9ec', 10).mirrored(), fence(210, '#e4e6f4', 56).at(0, 50),
                   round_table(90, WHITE, high=100).at(0, 34, .7), teapot().at(0, 102, .55),
                   Drawing(rod('M112 26 V210 M112 160 Q108 196 66 200', WHITE, 12)).mirrored(),
                   curved(roof, TEAL), line('M0 330 Q-20 270 -62 200 M0 330 Q20 270 62 200', dark(TEAL, .25), 3),
                   [solid(ellipse(x, 196 + (x / 140) ** 2 * 16, 19, 14), WHITE, 2.4) for x in spread(-132, 132, 8)],
                   line('M-148 216 Q0 184 148 216', GOLD, 9), ball(0, 344, 11, GOLD),
                   vine([(-112, 30), (-120, 62), (-106, 92), (-118, 124), (-108, 154)], BERRY),
                   vine([(114, 30), (106, 62), (118, 92)], BERRY))


def basin(water=WATER):
    return Drawing(shadow(340), drum(0, 10, 300, 38, STONE), pool(128, 33, water).at(0, 49),
                   [sign(edge, dark(STONE, .25), x, y, 20)
                    for (edge, _), (x, y) in zip(SUITS, ((-104, -3), (-36, -14), (36, -14), (104, -3)))])


def bowls():
    return Drawing(curved(turned('M0 40 H28 Q10 60 14 100 Q76 104 88 140 H0'), STONE), oval(0, 140, 88, 19, STONE),
                   flat(ellipse(0, 140, 76, 13), WATER),
                   curved(turned('M0 136 H14 Q6 160 9 180 Q40 184 48 206 H0'), STONE), oval(0, 206, 48, 11, STONE),
                   crown().at(0, 232, .55))


def jets():
    streams = 'M0 206 C6 270 62 260 66 104 M80 98 Q110 90 112 8'
    return Drawing(line(streams, '#8fdcf8', 10, .85), gleam(streams, 3.5, .9),
                   dots([(112, 6), (100, 2), (124, 4), (66, 102)], 8, WHITE, .9),
                   dots([(76, 210), (92, 170), (126, 70)], 4, '#d9f6ff')).mirrored()


def rainbow():
    return Drawing(line(polyline(around(40, radius, first=-4, last=184)), colour, 20)
                   for radius, colour in zip(range(520, 0, -19), ('#f9a3b8', '#ffcb96', '#fff0a6', '#aeeab4', '#b4b4f8')))


area.fixed([band(-20, HIGH, '#4aa8f2', '#7cc6f8', '#d4f0ff'), sun().at(560, 350)])
beauty.add(rainbow(), 0, -10, comes='Fade')
for place in ((-560, 330, 1), (330, 400, .7), (-1000, 480, 1.2), (900, 400, .9)):
    area.fixed(cloud(), *place, idle='Drift')
area.fixed(land())

path.ruin([flat(ROAD, '#9a9a58', .75), puddle(150, '#8a7c5c').at(10, -250), puddle(220, '#8a7c5c').at(-30, -440),
           [rock().at(*place) for place in ((-60, -190, .3), (84, -300, .4), (-96, -330, .3))], weeds().at(50, -190, .6),
           weeds().at(-40, -310, .8)], covered=True)
path.add(paving(), comes='Fade')
path.icon = paving().inside(rect(0, -340, 400, 240))

beauty.ruin(dead_tree(), -410, -60, .9)
beauty.ruin(dead_tree().flip(), 405, -64, .75)
beauty.add(blossom_tree(3), -410, -60, .92)
beauty.add(blossom_tree(4), 405, -64, .85)

castle.ruin(castle_ruin(), 0, GATE)
castle.add(keep(), 0, GATE)
castle.add(gatehouse(), 0, GATE)
castle.icon = Drawing(keep(), gatehouse())

gazebo.mend([worn(drum(0, 4, 290, 14, STONE)), rod('M-112 20 L-100 170 M110 20 L124 110 M50 44 L40 140', OLD_WOOD, 12),
             lumber().at(10, 10),
             broken(fence(150), 50).at(-40, 44), weeds().at(-130, -10), weeds().at(100, -24, .8)], pavilion(), -510, -235, .95)
fountain.mend([worn(basin('#7f9268')), stump(44, 80).at(0, 44), crack(44).at(-50, 14), rubble(90).at(130, -34),
               weeds().at(-60, 40, .8)],
              [basin(), bowls()], 500, -235)
fountain.add(jets(), 500, -189, comes='Fade', idle='Flicker')

for side in (-1, 1):
    garden.ruin([flat(ellipse(0, 8, 110, 30), '#8a7c5c'), weeds().at(-50, 6), weeds().at(20, 14, 1.2), weeds().at(66, -4, .7)],
                side * 255, -312)
garden.pair(bush(LEAF, WHITE), 180, -134, .55)
garden.pair(bush(LEAF, PINK), 290, -146, .72)
garden.pair(flower_bed(210), 255, -312)
garden.icon = flower_bed(170)

beauty.pair(lamp_post(NAVY), 128, -262, .5)
beauty.add(butterfly(), -300, -180, .9, idle='Bob')
beauty.add(butterfly(PINK), 610, -70, .9, idle='Bob')
beauty.icon = Drawing(blossom_tree(3), lamp_post(NAVY).at(110, -10, .7))

area.fixed(thicket(), -915, -556)
area.fixed(thicket(flowers=GOLD).flip(), 915, -556)
