"""A walled garden on a spring morning, around a pond."""

from ..stock import *

area = Area(5, 'Garden')
lawn, pond, bridge, hedges, roses, glasshouse, swing, suits, beds, swans = area.plan(
    'Mow the lawn', 'Fill the pond', 'Build the bridge', 'Trim the hedges', 'Plant the rose arch', 'Glaze the greenhouse',
    'Hang the swing', 'Clip the topiaries', 'Plant the flower beds', 'Welcome the swans')

floor = Floor(40)
BOX, GLASS = '#3f9e58', '#c4f0ec'
BANK = smooth([(-470, -250), (-340, -170), (-110, -200), (-150, -60), (150, -60), (110, -200), (300, -170), (450, -210),
               (400, -350), (60, -380), (-120, -350), (-380, -380)])


def distance():
    towers = Drawing(tower(90, 220, BERRY).at(-150), tower(90, 240, BERRY).at(150), battlement(300, 170), tower(110, 300))
    return Drawing(band(floor.back, HIGH, '#7fd0f0', '#c4eef0', '#fff6cc'), sun(60).at(190, 380),
                   towers.tint('#dff0ee', .55).at(-225, 140, .5),
                   hills((230, 180, 200, 150, 170, 220, 190), '#bfe6b4', '#a4d89c', bottom=floor.back),
                   [foliage(110, 90, '#8ccf8c', x).tint('#cdeec4', .3).at(x, 190) for x in (-1200, -1020, -820, 800, 1000, 1190)])


def mown():
    strips = [rect(x, -floor.depth, 110, floor.depth)[0] for x in range(-1320, 1321, 220)]
    return Drawing(flat(floor.edge, blend('#a6e072', '#5fba54')), floor.lay(flat(strips, '#f4ffb0', .2)),
                   [bloom(x, y, 9, WHITE) for x, y in scatter(3, 26, -WIDE, -HIGH, WIDE, -60)])


def mower():
    return Drawing(rod('M-20 50 L-100 170 H-130', STEEL, 9), box(0, 24, 150, 50, BERRY, 20), box(10, 70, 70, 30, IRON, 10),
                   [[ball(x, 24, 26, IRON), dot(x, 24, 9, GOLD)] for x in (-48, 50)],
                   fan(70, LIME).at(110))


def shears():
    return Drawing(solid('M-4 -10 Q-16 50 26 100 L8 0 Z', STEEL), rod('M0 0 L-22 -64', BERRY, 13)).mirrored()


def hedge_wall():
    return Drawing(hedge(WIDE - 80, 130, BOX).at(WIDE / 2 + 70),
                   [[hedge(84, 160, BOX).at(x), puff([(x, 190, 38)], BOX)] for x in (760, 1120)]).mirrored()


def water():
    return Drawing(line(BANK, '#e9dcb4', 30), plain(BANK, blend('#3fa8dc', '#8fe2f4'), '#2f7fb0'),
                   ripples([(-300, -226), (260, -316), (0, -216), (-110, -320)], 34),
                   [rock().at(*place) for place in ((-420, -250, .5), (-382, -216, .34), (405, -290, .55), (356, -326, .36))],
                   lily().at(-320, -270, 1.2), lily(None).at(-256, -316), lily(WHITE).at(160, -330, 1.2),
                   Drawing(fan(90, PINE, 5, 30, .1),
                           [[line(f'M0 0 L{x} {y}', PINE, 3), box(x, y, 11, 30, WALNUT, 5)] for x, y in ((-14, 80), (12, 96))])
                   .at(400, -215))


def footbridge(colour=BERRY):
    def rise(x):
        return 70 * (1 - (x / 190) ** 2)

    def rail(shade):
        return Drawing(rod('M-176 70 Q0 196 176 70 M-176 40 Q0 166 176 40', shade, 8),
                       [[rod(f'M{x} {rise(x)} V{rise(x) + 72}', shade, 10), ball(x, rise(x) + 80, 9, GOLD)]
                        for x in spread(-176, 176, 5)])

    return Drawing(shade(ellipse(0, -14, 170, 22)), rail(dark(colour, .2)).at(0, 44, .92),
                   solid('M-196 0 Q0 140 196 0 L178 44 Q0 172 -178 44 Z', OAK),
                   line(' '.join(f'M{x} {rise(x)} L{x * .92} {rise(x) * .92 + 44}' for x in spread(-165, 165, 12)),
                        dark(OAK, .25), 2.4),
                   solid('M-198 2 Q0 142 198 2 V-22 H160 Q0 104 -160 -22 H-198 Z', colour), rail(colour))


ARCH = [(-84, y) for y in range(10, 170, 32)] + [(x, y + 170)
                                                 for x, y in around(9, 84, first=180,
                                                                    last=0)] + [(84, y) for y in range(138, 0, -32)]


def rose_arch():
    return Drawing(fence(150, WHITE, 84), rod(polyline(ARCH), WHITE, 20), vine(ARCH, BERRY),
                   [rose(x + 10, y + 6, 11, PINK) for x, y in ARCH[1::2]])


def greenhouse(pane=GLASS, plants=True):
    body, dome = rect(0, 30, 330, 150), turned('M0 300 C90 300 150 250 168 180 H0')
    bars = ' '.join(f'M{x} 30 V180 Q{x * .85} 280 {x * .15} 298' for x in (-110, -55, 55, 110))
    return Drawing(shadow(400, deep=16), flat(body + dome, blend(light(pane, .5), pane)),
                   plants and Drawing(potted_palm().at(0, 40, .85), tree(LEAF, ORANGE).at(-110, 20, .42),
                                      bush(LEAF, PINK).at(110, 36, .6)).tint(pane, .25),
                   gleam('M-130 200 Q-110 256 -60 278 M-150 110 L-120 160', 9, .7), rod(body + dome, WHITE, 7),
                   rod(bars + ' M-165 110 H-55 M55 110 H165', WHITE, 4),
                   box(0, 0, 346, 40, CLAY), bricks(-165, 2, 165, 40, dark(CLAY), 9, 30), box(0, 172, 350, 14, WHITE),
                   plain(arch(0, 0, 76, 150), blend(pane, MINT), rim_of(TEAL)),
                   rod(arch(0, 3, 76, 150) + outline('M0 3 V150 M-38 60 H38'), TEAL, 6),
                   box(0, 296, 60, 16, WHITE), ball(0, 324, 12, GOLD))


def oak(colour=WOOD):
    return Drawing(shadow(260),
                   curved('M-62 0 Q-26 40 -30 200 Q-40 300 -130 330 L-260 344 L-310 384 L-250 366 L-170 366 L-190 430 L-140 366 '
                          'Q-50 356 -10 310 '
                          'Q-6 400 -36 480 L10 420 L50 490 Q26 400 34 300 L150 430 L126 370 '
                          'Q40 260 36 180 Q32 40 66 0 Q0 -14 -62 0 Z', colour),
                   line('M-6 60 Q-12 120 -4 170 M14 150 V220', dark(colour, .25), 3))


def oak_crown():
    return Drawing(foliage(150, 90, dark(LEAF, .12), 1).at(130, 420), foliage(150, 80, dark(LEAF, .06), 2).at(-210, 430),
                   foliage(210, 120, LEAF, 3).at(-30, 490),
                   [ball(x, y, 12, BERRY) for x, y in scatter(5, 12, -270, 410, 180, 500)], bird().flip().at(-90, 358))


def swing_seat():
    return Drawing(rod('M-46 0 V-250 M46 0 V-250', SAND, 4), cushion(PINK).at(0, -248, .7), box(0, -264, 130, 17, WHITE),
                   vine([(-46, y) for y in (-60, -90, -120)], WHITE, flower=bloom),
                   vine([(46, y) for y in (-130, -160, -190)], WHITE, flower=bloom))


area.fixed(distance())
area.fixed(cloud(below='#e4f4ec'), -620, 430, .9, idle='Drift')
area.fixed(cloud(below='#e4f4ec'), -130, 440, .7, idle='Drift')
lawn.cover([flat(floor.edge, blend('#b4b474', '#7f9050')),
            [flat(ellipse(x, y, 130, 26), '#9a8660', .6) for x, y in scatter(2, 12, -WIDE, -HIGH, WIDE, 0)],
            tufts(scatter(1, 110, -WIDE, -HIGH, WIDE, 10), '#66743c', .8),
            [weeds().at(x, y) for x, y in scatter(4, 14, -WIDE, -HIGH, WIDE, -40)]], mown())
lawn.icon = mower()

hedges.ruin([[foliage(120, 60 + x % 37, '#86905a', x).at(side * x, 50 + x % 37),
              dead_tree().at(side * x + 60, 10, .6 if x % 3 else .4)] for side in (-1, 1) for x in (230, 440, 690, 911, 1160)])
hedges.add(hedge_wall(), 0, floor.back - 20)
hedges.icon = Drawing(hedge(240, 130, BOX), shears().at(50, 130, turn=40))
roses.mend([broken(rod(polyline(ARCH), WHITE, 14), 190, .7), broken(fence(150), 60).at(turn=-6), vine(ARCH[:5], colour=WEED)],
           rose_arch(), 0, 14, 1.1)

for (edge, _), x in zip(SUITS, (-255, -150, 150, 255)):
    suits.mend([worn(pot(WHITE)), dead_tree().at(0, 64, .4)], topiary(edge, LIME), x * 1.08, -40 if abs(x) > 200 else -14, .66)
glasshouse.mend([broken(greenhouse('#8a9c98', False), 210, -.35), boards(130).at(0, 80), crack().at(-100, 170),
                 weeds().at(130, -6)], greenhouse(), -510, -60, 1.08)

swing.mend(worn(oak()), oak(), 620, -90, comes='Fade')
swing.ruin(line('M0 0 Q6 -80 -4 -150', OLD_WOOD, 5), 400, 260)
swing.add(swing_seat(), 430, 256, comes='Drop', idle='Sway')
swing.add(oak_crown().at(0, -350), 620, 260)
swing.icon = Drawing(swing_seat().at(0, 0), rod('M-120 0 H120', WOOD, 22), foliage(130, 50).at(0, 40))

pond.ruin([plain(BANK, blend('#7c6c50', '#9a8864'), '#6a5a44'), puddle(260, '#7f9268').at(-180, -270),
           crack(120).at(200, -230, turn=80), toppled(bucket()).at(270, -300),
           rock().at(-420, -250, .5), weeds().at(400, -215)], covered=True)
pond.add(water(), comes='Fade')
bridge.mend([broken(footbridge(OLD_WOOD), 40, -.5), lumber(170).at(100, -30)], footbridge(), 0, -140)
swans.add(swan(), -190, -285, .95, idle='Bob')
swans.add(swan().flip(), 240, -280, .9, idle='Bob')
swans.add([swan().tint(GOLD, .35).at(x, 0, .34) for x in (-50, 0, 50)], 20, -280, idle='Bob')

for x, y, colours, flower in ((-570, -300, (LILAC, PURPLE, PINK), spike), (570, -310, (BERRY, GOLD, WHITE), tulip)):
    beds.mend([worn(drum(0, 6, 230, 12, STONE, WALNUT)), weeds().at(-50, 14), weeds().at(40, 10, 1.2)],
              flower_bed(230, colours, flower=flower), x, y)
beds.add(butterfly(), -400, -130, idle='Bob')
for side in (-1, 1):
    beds.add([spike(colour, high).at(x, turn=-x / 9)
              for x, high, colour in ((-90, 210, PINK), (-30, 270, LILAC), (40, 240, WHITE),
                                      (100, 190, PURPLE))] + [fan(150, LEAF, 9, 80)],
             side * 840, -600)
