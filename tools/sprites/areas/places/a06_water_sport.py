"""A cove at noon: the sand runs out to the left, and the turquoise sea comes in from the right."""

from ..stock import *

area = Area(6, 'Shore')
sand, cafe, pier, boat, surf, palms, sunshade, fort, beacon, slide = area.plan(
    'Clean the beach', 'Open the beach bar', 'Mend the pier', 'Launch the sailing boat', 'Rack the surfboards',
    'Plant the palms', 'Put up the parasol', 'Build a sandcastle', 'Light the lighthouse', 'Build the water slide')

HORIZON = 190
SHORE = f'M{-WIDE} 110 C-700 110 -260 110 -170 30 C-90 -50 60 -110 260 -170 C460 -230 760 -230 {WIDE} -420'
BEACH = SHORE + f' V{-HIGH} H{-WIDE} Z'
FOAM = [point for point in corners(outline(SHORE)[0], 22) if abs(point[0]) < WIDE][::2]
STRAW = '#e8bc62'


def sea():
    return Drawing(band(HORIZON, HIGH, '#2f9cf0', '#74cdfa', '#dcf8ff'), gulls([(250, 400, 1), (310, 370, .7), (760, 330, .8)]),
                   flat(f'M{-WIDE} {HORIZON} V330 Q-1050 380 -880 280 Q-760 300 -620 {HORIZON} Z', blend('#7cc8b4', '#a4dcc8')),
                   band(-430, HORIZON, '#1f8fd8', '#28c0dc', '#62e2d8', '#8ceed8'),
                   ripples(scatter(1, 34, -300, -220, WIDE, 170), 26),
                   [rock('#9aa2c0').at(*place) for place in ((500, 160, 1.5), (400, 156, .8), (600, 150, .9))],
                   gleam('M340 150 Q500 132 670 146', 6, .8))


def beach(colours, wet):
    return Drawing(line(SHORE, '#b4f8ec', 110, .55), line(SHORE, WHITE, 34), dots(FOAM, 24, WHITE),
                   flat(BEACH, blend(*colours)), line(SHORE, wet, 20),
                   dots(scatter(2, 50, -WIDE, -HIGH, 300, -200), 3.5, wet))


def starfish(colour=CORAL):
    return Drawing(badge(STAR, colour), dots(around(5, 22, first=90) + [(0, 0)], 4, CREAM)).at(turn=15).stretch(.6, .42)


def shell():
    return Drawing(solid('M-8 0 L-28 24 C-24 50 24 50 28 24 L8 0 Z', '#ffd0d8', 2.4),
                   line('M-3 4 L-14 36 M0 4 V40 M3 4 L14 36', PINK, 2.4))


def life_ring():
    return Drawing(rod(ellipse(0, 0, 30), WHITE, 17),
                   [line(polyline(around(4, 30, first=a, last=a + 26)), BERRY, 16) for a in (32, 122, 212, 302)])


def hut():
    eaves = ' '.join(f'L{x + 14} {224 - i % 2 * 8} L{x} 204' for i, x in enumerate(spread(182, -210, 15)))
    return Drawing(shadow(420, deep=20), box(0, 0, 310, 240, '#8a5a3c'), shade(rect(0, 110, 290, 130), .3),
                   [bottle(colour).at(x, 150, .7)
                    for x, colour in zip(spread(-100, 100, 6), (LIME, CORAL, GOLD, SKY, PINK, ORANGE))], box(0, 142, 260, 9, OAK),
                   [curved(rect(x, 0, 27, 104, 6), (TEAL, WHITE)[i % 2], 2.4) for i, x in enumerate(spread(-149, 149, 12))],
                   rod('M158 0 V230', STRAW, 14).mirrored(), block(0, 98, 350, 14, 16, OAK), drink(PINK).at(-110, 118),
                   drink(LIME).at(-66, 118),
                   fan(40, LEAF, 5, 40).at(104, 160), oval(104, 142, 19, 25, GOLD),
                   line('M90 152 L114 126 M118 152 L94 126', ORANGE, 2.4), life_ring().at(0, 50, .9),
                   solid(f'M0 380 Q80 290 210 204 {eaves} Q-80 290 0 380 Z', STRAW),
                   line('M-20 320 L-60 240 M20 320 L56 240 M0 290 V236 M-80 280 L-134 232 M80 280 L134 232', dark(STRAW, .22),
                        3), flag(CORAL, 54).at(0, 372))


def jetty(colour=OAK):
    posts = spread(-200, 220, 4)
    return Drawing([[gleam(ellipse(x, -52, 24, 6), 3, .8), drum(x, -52, 22, 70, dark(colour, .2))] for x in posts],
                   [drum(x - 12, 40, 18, 44, dark(colour, .1)) for x in posts],
                   rod(' '.join(f'M{a - 12} 74 Q{(a + b) / 2 - 12} 46 {b - 12} 74' for a, b in zip(posts, posts[1:])), CREAM, 3),
                   solid(polygon([(-250, 0), (250, 0), (228, 46), (-262, 46)], 4), light(colour, .2)),
                   line(' '.join(f'M{x} 1 L{x - 16} 45' for x in spread(-218, 218, 14)), dark(colour, .22), 2.4),
                   box(0, -14, 504, 16, colour), life_ring().at(80, -16, .7))


def hull():
    return Drawing(solid('M-120 56 H140 Q110 0 70 -6 H-90 Q-116 16 -120 56 Z', BERRY), box(8, 48, 270, 13, WHITE),
                   [ball(x, 26, 8, SKY) for x in (-50, 0, 50)])


def yacht():
    return Drawing(rod('M0 50 V300', WOOD, 7), solid('M-10 290 Q-90 200 -112 80 H-10 Z', WHITE), sign(HEART, BERRY, -50, 140, 52),
                   solid('M10 270 Q120 190 128 74 Q70 92 10 78 Z', GOLD),
                   line('M16 190 Q56 196 82 186 M16 130 Q70 138 110 126', CORAL, 13), flag(ROYAL, 40).at(0, 290), hull(),
                   ripples([(-80, -4), (0, -6), (80, -4)], 42, opacity=.95))


def surfboard(colour, stripe, emblem=None):
    edge = turned('M0 0 H22 C46 80 44 170 0 236')
    return Drawing(curved(edge, colour), line('M0 6 V226', stripe, 12), emblem and badge(emblem, stripe, 0, 140, 46))


def surf_rack():
    return Drawing(shadow(230), rod('M-96 0 V120 M96 0 V120 M-108 104 H108', WOOD, 10),
                   [surfboard(*look).at(x, 0, turn=-x / 9)
                    for x, look in ((-54, (CORAL, CREAM)), (54, (PURPLE, GOLD)), (0, (GOLD, TEAL, DIAMOND)))])


def sandcastle():
    damp = '#e9b866'
    return Drawing(shadow(250), oval(0, 6, 120, 20, damp), curved(taper(0, 40, 70, 54, 100), damp),
                   spire(66, 54, damp).at(0, 140), flag(BERRY, 40).at(0, 186), battlement(130, 60, damp),
                   Drawing(curved(taper(76, 0, 58, 44, 90, 4), damp), spire(54, 42, damp).at(76, 92),
                           flat(arch(76, 48, 13, 22), dark(damp, .45))).mirrored(),
                   flat(arch(0, 0, 32, 42) + arch(0, 100, 14, 24), dark(damp, .45)), bucket(SKY).at(140, -10, .62))


def lighthouse():
    body = taper(0, 0, 92, 58, 170)
    return Drawing(curved(body, WHITE), Drawing(curved(rect(0, y, 92, 34), BERRY) for y in (32, 100)).inside(body),
                   flat(arch(0, 0, 22, 28) + arch(0, 72, 12, 20), NAVY),
                   plain(rect(0, 176, 44, 40), GLOW, NAVY), dot(0, 196, 11, WHITE), box(0, 166, 80, 13, NAVY),
                   spire(64, 40, BERRY).at(0, 220))


def water_slide():
    chute = 'M70 196 C-30 196 10 110 -70 96 C-130 86 -130 20 -210 14'
    return Drawing(gleam(ellipse(110, 0, 76, 12), 4, .8), rod('M-60 0 V80 M66 0 V196 M150 0 V270 M66 196 V270', SKY, 9),
                   rod(' '.join(f'M66 {y} H150' for y in range(30, 170, 32)), WHITE, 7),
                   rod(chute, ORANGE, 40), line(chute, '#8fe6fa', 16).at(0, 7), gleam(chute, 4, .8).at(0, 9),
                   box(108, 176, 116, 18, ROYAL), awning(130, ROYAL, WHITE, 40, 4).at(108, 270),
                   flat([ellipse(*drop)[0]
                         for drop in ((-226, 8, 22), (-250, 18, 14), (-200, 0, 16), (-262, 48, 6), (-236, 54, 7))], WHITE, .95))


def beach_ball():
    return Drawing(shadow(70), oval(0, 32, 33, 33, WHITE), flat('M0 64 C-44 60 -44 4 0 0 C-20 20 -20 44 0 64 Z', BERRY),
                   flat('M0 64 C44 60 44 4 0 0 C20 20 20 44 0 64 Z', ROYAL), dot(-12, 48, 6, WHITE, .6))


area.fixed(sea())
area.fixed(cloud(), -40, 440, .8, idle='Drift')
area.fixed(cloud(), 900, 400, 1.1, idle='Drift')
beacon.mend([broken(lighthouse(), 120, .5), crack(70).at(0, 100)], lighthouse(), 500, 226, .74)
beacon.add([glow(0, 0, 90), flat(polygon([(0, 0), (230, 34), (230, -34)]), fading(GLOW, .8, way='across')),
            flat(polygon([(0, 0), (-230, 34), (-230, -34)]), fading(GLOW, 0, .8, 'across'))],
           500, 371, comes='Fade', idle='Flicker')
boat.ruin([worn(hull(), rod('M0 50 V170', WOOD, 7)).at(0, -14, turn=20).inside(rect(0, 0, 400, 300)),
           ripples([(-20, 0), (60, 0)], opacity=.9)], 130, 90, .85)
boat.add(yacht(), 130, 90, .85, idle='Bob')

weed = line('M-40 0 Q-24 16 -8 0 Q8 -14 24 2 Q34 12 46 2 M-20 -10 Q0 4 16 -14', '#6a8450', 7)
sand.cover([beach(('#cfc0a0', '#b4a484'), '#a09478'),
            [(weed, toppled(bottle()), plank(110).stretch(1, .7), weed.flip())[i % 4].at(x, y)
             for i, (x, y) in enumerate(scatter(6, 24, -WIDE, -HIGH, 900,
                                                -330) + scatter(7, 7, -WIDE, -200, -200, 40))]],
           [beach(('#fff0bc', '#f6d488'), '#ecca84'),
            [(starfish(), shell(), starfish(LILAC))[i % 3].at(x, y)
             for i, (x, y) in enumerate(scatter(3, 12, -WIDE, -HIGH, WIDE, -400))]])
sand.add(crab(), 560, -310, 1.1, idle='Sway')
sand.icon = Drawing(oval(0, 0, 80, 26, SAND), starfish().at(-34, -2), shell().at(44, -10, .8), crab().at(0, 14))

slide.ruin([broken(ladder(200), 130).at(110, 0, turn=-12), rod('M-60 0 L-66 60 M40 0 L50 90', OLD_WOOD, 10),
            ripples([(-60, 0), (50, 0), (120, 0)], 30, opacity=.9)], 560, -150)
pier.mend([[[gleam(ellipse(x, -52, 24, 6), 3, .8), drum(x, -52, 22, high, OLD_WOOD)]
            for x, high in ((-200, 60), (-60, 80), (80, 44), (220, 66))],
           plank(190).at(-140, 16, turn=7), plank(130).at(140, -40, turn=-14)], jetty(), 110, -50, .9)
slide.add(water_slide(), 560, -150, .9)

palms.ruin(broken(palm(), 120, .5), -690, 0)
palms.add(palm(400, 80), -720, 0, idle='Sway')
palms.ruin(broken(palm(), 80, -.5), -240, 50)
palms.add(palm(340, 70), -250, 50, .8, idle='Sway')
cafe.mend([broken(hut(), 235, .22), boards(260).at(0, 150), barrel().at(170, -10, .7)], hut(), -450, -70)
for x in (-520, -390):
    cafe.add(stool(CORAL, OAK, 76), x, -112)

surf.mend([broken(surfboard(CORAL, CREAM), 110, .8).at(turn=14), toppled(surfboard(GOLD, TEAL), 86).at(0, -16, .8)],
          surf_rack(), -570, -325, .86)
seating = Drawing(parasol(BERRY, high=225, wide=300).at(-50, 26, turn=-7), lounger(ROYAL, WHITE), beach_ball().at(180, -10))
sunshade.mend([rod('M-50 20 L-10 210 M-10 210 L-90 150 M-10 210 L50 130 M-10 210 L-30 120', OLD_WOOD, 6),
               broken(lounger(), 60, -.2)], seating, -150, -325, .95)
fort.mend([solid('M-110 0 Q-60 20 -30 56 Q0 70 30 40 Q70 30 110 0 Q0 -20 -110 0 Z', '#c4b088'),
           toppled(bucket()).at(110, -10, .62)], sandcastle(), 270, -320, .95)
area.fixed(thicket(LEAF, CORAL), -900, -630)
