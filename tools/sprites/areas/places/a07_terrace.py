"""High above the bay at sunset: terracotta, wisteria, and a table laid for two."""

from ..stock import *

area = Area(7, 'Shore')
tiles, rail, bath, pergola, dinner, rest, lemons, lanterns, stars, flight = area.plan(
    'Lay the tiles', 'Mend the balustrade', 'Fill the pool', 'Build the pergola', 'Set the dinner table', 'Put out the lounger',
    'Plant the lemon trees', 'Hang the lanterns', 'Set up the telescope', 'Launch the balloon')

floor = Floor(-50)
HORIZON = 130
ROSY = '#ffe4cc'
POOL = rect(270, -690, 500, 400, 70)


def bay():
    def cape(reach, high, colour):
        return flat(f'M{WIDE} {HORIZON - 6} V{HORIZON + high} '
                    f'C{WIDE - reach * .3} {HORIZON + high * 1.3} {WIDE - reach * .4} {HORIZON + high * .4} '
                    f'{WIDE - reach * .6} {HORIZON + high * .5} '
                    f'Q{WIDE - reach * .8} {HORIZON + high * .5} {WIDE - reach} {HORIZON - 6} Z', colour)

    return Drawing(band(HORIZON, HIGH, '#4a3f9c', '#9a58b4', '#f2789a', '#ffab6c', '#ffe08a'), sun(92, '#fff2b8').at(110, 170),
                   sparkles([(x, y, 16) for x, y in scatter(1, 14, -WIDE, 470, WIDE, HIGH)], GLOW),
                   band(floor.back, HORIZON, '#f79a86', '#a868b4', '#6a5cb4'), cape(900, 130, '#b866a4'),
                   cape(620, 90, '#8a509c'), cape(1000, 150, '#b866a4').flip(),
                   line(' '.join(f'M{130 - w + i % 2 * 20} {HORIZON - 8 - i * 17} H{130 + w}'
                                 for i, w in enumerate((96, 70, 84, 50, 64, 34, 40, 20))), '#ffe9a0', 6, .85),
                   gulls([(-60, 300, .8), (0, 326, .55)], '#6a3f8c'))


def parapet():
    return Drawing([balustrade(270, ROSY).at(x) for x in range(-1280, 1281, 320)],
                   [[pillar(140, 56, ROSY).at(x), ball(x, 156, 18, ROSY)] for x in range(-1120, 1121, 320)])


def old_parapet():
    return Drawing([broken(balustrade(270, ROSY), (200, 60, 40)[i % 3], (.3, -.3)[i % 2]).at(x)
                    for i, x in enumerate(range(-1280, 1281, 320))],
                   [stump(60, 90 + x % 7 * 9, '#bfb0a8', x).at(x) for x in range(-1120, 1121, 320)])


def basin(paint):
    inner = floor.lay(flat(POOL, paint))
    edge = inner.shapes[0].strokes
    return Drawing(rod(edge, ROSY, 30), plain(edge, paint, '#2f7fb0'),
                   Drawing(shade(rect(0, -198, 2 * WIDE, 60), .2),
                           line(' '.join(f'M{x} -150 V-198' for x in range(0, 700, 30)), WHITE, 2, .3)).inside(edge))


def flamingo():
    return Drawing(gleam(ellipse(0, 2, 78, 18), 4), oval(0, 16, 64, 26, PINK),
                   plain(ellipse(-4, 24, 28, 9), WATER, rim_of(PINK)), solid('M-54 24 L-80 56 L-40 38 Z', PINK),
                   rod('M44 24 C70 60 24 78 46 102', PINK, 17), ball(54, 104, 16, PINK),
                   solid('M66 112 Q92 108 86 84 L66 96 Z', CREAM, 2), flat('M80 104 Q90 98 86 84 L77 90 Z', INK),
                   eye(57, 108, 3.2))


def arbour():
    return Drawing([column(330, 30, dark(ROSY, .12)).at(x, 70) for x in (-160, 170)], box(0, 392, 420, 18, dark(WOOD, .2)),
                   [column(400, 42, ROSY).at(x) for x in (-215, 215)],
                   box(0, 398, 530, 26, WOOD), [box(x, 420, 20, 24, OAK, 4) for x in spread(-230, 230, 8)])


def wisteria():
    return Drawing([spike((LILAC, '#d9b8fa', '#9a74dc')[i % 3], 100 + i * 37 % 50).at(x, 30, turn=180)
                    for i, x in enumerate(spread(-250, 250, 12))],
                   [foliage(92, 38, '#5aa85c', x).at(x, 26 - abs(x) * .05) for x in (-190, 190, -66, 66)],
                   vine([(215 + y % 3 * 8 - 8, -y) for y in range(130, 380, 31)]))


def supper():
    return Drawing(chair(WHITE, TEAL).at(-140, 4, .92).mirrored(), round_table(210, WHITE, cloth=WHITE),
                   candelabra().at(0, 134, .8), plate().at(-62, 118), plate().at(62, 118),
                   ball(-62, 128, 10, CORAL), ball(62, 128, 10, LIME), bottle(BERRY).at(-42, 136, .75),
                   drink(GOLD).at(48, 138, .7))


def lemon_tree():
    return Drawing(rod('M0 60 V160', WOOD, 11), pot(ROYAL), line('M-30 34 L-15 22 L0 34 L15 22 L30 34', WHITE, 4),
                   foliage(80, 76, '#4aa058', 2).at(0, 205),
                   [oval(0, 0, 13, 10, '#ffe24a').at(x, y, turn=x)
                    for x, y in ((-44, 210), (-14, 248), (30, 236), (50, 196), (4, 196), (-24, 164), (28, 160))])


def telescope():
    return Drawing(shadow(150), rod('M0 130 L-56 0 M0 130 L56 0 M0 130 L8 16', WALNUT, 9),
                   Drawing(box(-84, -9, 40, 18, IRON), box(-36, -15, 80, 30, GOLD), box(40, -21, 110, 42, ROYAL),
                           box(98, -26, 20, 52, GOLD), badge(STAR, GOLD, 40, 0, 24)).at(0, 156, turn=28), ball(0, 134, 13, GOLD))


def balloon():
    def gore(wide, colour):
        return solid(turned(f'M0 250 C{wide * 1.2} 250 {wide * 1.25} 130 {wide * .26} 60 H0'), colour, 2.6)

    return Drawing(line('M-24 62 L-16 22 M24 62 L16 22', WALNUT, 2.5), flame(26).at(0, 32), gore(100, BERRY), gore(68, CREAM),
                   gore(30, TEAL), box(0, 54, 58, 11, GOLD),
                   solid(taper(0, 0, 34, 44, 26, 5), OAK), gleam('M-70 180 Q-62 220 -34 234', 6))


area.fixed(bay())
for place in ((-420, 440, 1.1), (760, 300, .9), (180, 380, .6)):
    area.fixed(cloud('#f9a8b0', '#ffd09a').stretch(1.5, .55), *place, idle='Drift')
flight.add(balloon(), 450, 128, .74, idle='Bob')

paved = Drawing(floor.tiles('#ec9a6c', '#e08658', 120, '#c06c4c'),
                floor.lay(flat([polygon([(x + u, y + v) for u, v in around(4, 24)])[0] for x in range(-1260, 1261, 240)
                                for y in range(-120, -1200, -240)], CREAM, .6)))
tiles.cover([shabby_floor(paved, floor, 3), [weeds().at(x, y, .8) for x, y in scatter(5, 12, -WIDE, -HIGH, WIDE, -100)]], paved)
tiles.icon = floor.sample(paved)
rail.ruin(old_parapet(), 0, floor.back - 8)
rail.add(parapet(), 0, floor.back - 8)
rail.icon = Drawing(balustrade(200, ROSY), Drawing(pillar(140, 56, ROSY), ball(0, 156, 18, ROSY)).at(120).mirrored())

bath.ruin([worn(basin('#8a8c88'), share=.9), puddle(240, '#7f9268').at(300, -280), rubble(120).at(200, -240)], covered=True)
water = Drawing(basin(blend('#2fa4d8', '#7ce4ec')), ripples([(130, -210), (440, -200), (160, -300), (520, -300)], 36),
                rod('M500 -196 V-130 C500 -100 520 -100 520 -140 M460 -196 V-130 C460 -100 480 -100 480 -140 M460 -170 H500',
                    STEEL, 6))
bath.add(water, comes='Fade')
bath.add(flamingo(), 330, -285, idle='Bob')
bath.icon = Drawing(rod(ellipse(0, 10, 110, 44), ROSY, 14), pool(104, 40).at(0, 10), flamingo())

for x in (-100, 640):
    lanterns.add([rod('M0 0 V500', IRON, 7), ball(0, 506, 11, GOLD), drum(0, 0, 40, 14, IRON)], x, -76)
pergola.mend([stump(46, 210, '#bfb0a8').at(-215), stump(46, 130, '#bfb0a8', 3).at(215), plank(330).at(-90, 100, turn=-36),
              rubble(120).at(200, -14)], arbour(), -380, -140)
pergola.add(wisteria(), -380, 280, comes='Drop')
pergola.icon = Drawing(arbour(), wisteria().at(0, 420))
cord = sag(740, 46, 9)
lanterns.add([line(polyline(sag(740, 46, 20)), IRON, 3),
              [paper_lantern(colour, 6).at(x, y, .76) for (x, y), colour in zip(cord[1:-1], (CORAL, GOLD, TEAL) * 3)]], 270,
             424, comes='Drop')
lanterns.icon = Drawing(paper_lantern(GOLD, 20).at(-40), paper_lantern(CORAL, 56).at(24))
dinner.mend([barrel(), toppled(chair()).at(-130, -10, .8)], supper(), -380, -175)
stars.mend([crate(80), worn(rod('M60 0 L30 120', WALNUT, 9))], telescope(), 280, -100, .95)
for x, y, size in ((-20, -110, .8), (750, -150, 1.1), (-750, -210, 1.15)):
    lemons.mend([broken(pot(), 50), dead_tree().at(0, 40, .5)], lemon_tree(), x, y, size)
rest.mend(lumber(240), [lounger(TEAL, WHITE), round_table(80, WHITE, high=80).at(-190, 0, .9), drink().at(-190, 72)], -170, -330)
tiles.pair(flower_urn(BERRY, ROSY), 860, -600, 1.6)
