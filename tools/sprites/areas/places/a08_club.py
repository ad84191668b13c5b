"""The king's jazz club: deep teal and brass, a shell of a stage, and a floor that shines in colours."""

from ..stock import *

area = Area(8, 'Hearth')
stage, dance, walls, curtain, piano, drums, bass, booths, tables, mirrors, spots = area.plan(
    'Build the stage', 'Lay the dance floor', 'Gild the walls', 'Hang the curtain', 'Roll in the grand piano',
    'Set up the drums', 'Bring the double bass', 'Upholster the booths', 'Set the tables', 'Hang the mirror ball',
    'Turn on the spotlights')

floor = Floor(-70)
DEEP, VELVET = '#17707c', '#e0523f'
BOARDS = -50  # where the band stands


def sunburst(radius, colour=GOLD):
    rays = around(9, radius, first=0, last=180)
    return Drawing(solid(polygon([(0, 0), a, ((a[0] + b[0]) * .56, (a[1] + b[1]) * .56), b], 6), light(colour, i % 2 * .5), 2.2)
                   for i, (a, b) in enumerate(zip(rays, rays[1:])))


def gilded():
    bays = (-1130, -860, -590, 590, 860, 1130)
    return Drawing(wall(floor.back, DEEP), stripes(floor.back, GOLD, 54, 2, .3), wainscot(floor.back, '#15455c', 130, 135),
                   [[plain(polygon([(x + u, y)
                                    for u, y in ((-90, 100), (90, 100), (90, 400), (56, 400), (56, 436), (0, 480), (-56, 436),
                                                 (-56, 400), (-90, 400))]), blend('#0f4658', '#1c8a8c'), GOLD, 5),
                     glow(x, 300, 170), line(f'M{x - 14} 130 V270 M{x} 116 V270 M{x + 14} 130 V270', GOLD, 4),
                     sunburst(58).at(x, 276)] for x in bays], moulding(540, GOLD, 16), moulding(58, GOLD, 7))


OPENING = arch(0, BOARDS + 20, 800, 440)


def proscenium():
    edge = corners(arch(0, BOARDS + 20, 846, 463)[0], 8)
    bulbs = edge[1:-1]
    return Drawing(solid(arch(0, floor.back, 892, 526), GOLD), plain(OPENING, blend('#1a1848', '#3a2c74'), rim_of(GOLD)),
                   dots(bulbs, 14, ORANGE), dots(bulbs, 10, '#fffbe6'),
                   shadow(980, y=-170, deep=50), solid('M-470 -40 V-100 C-440 -200 440 -200 470 -100 V-40 Z', '#15455c'),
                   solid('M-450 -10 H450 L474 -44 C440 -146 -440 -146 -474 -44 Z', OAK),
                   line('M-472 -48 C-440 -148 440 -148 472 -48', GOLD, 8),
                   line(' '.join(f'M{x * .9} -12 L{x} {-116 + (x / 460) ** 4 * 40 + (x / 460) ** 2 * 22}'
                                 for x in spread(-400, 400, 13)), dark(OAK, .2), 2.4),
                   [sunburst(24).at(x, -166 + (x / 460) ** 4 * 36 + (x / 460) ** 2 * 26) for x in spread(-390, 390, 7)])


def velvet():
    folds = [curved(rect(x, BOARDS + 38, 52, 460), VELVET, 2) for x in spread(-390, 390, 16)]
    return Drawing(folds, flat(rect(0, 150, 820, 280), fading(SHADE, .5)), sunburst(96).at(0, 168),
                   solid(arch(0, 166, 92, 48), DEEP), badge(CLUB, GOLD, 0, 188, 34)).inside(OPENING)


def grand():
    return Drawing(shadow(300, deep=16), solid('M-140 132 L96 262 Q150 250 120 204 L-20 132 Z', WHITE),
                   flat('M-104 140 L94 248 Q128 240 108 210 L-24 140 Z', '#cfd4ec'), rod('M70 132 L96 230', GOLD, 4),
                   [[solid(taper(x, y + 8, 10, 24, 80 - y, 4), WHITE), ball(x, y + 6, 7, GOLD)]
                    for x, y in ((10, 14), (-124, 0), (116, 4))], rod('M-50 80 V26 M-62 22 H-38', GOLD, 5),
                   solid('M-146 80 H110 Q146 80 146 108 Q146 138 104 138 H-146 Z', WHITE), line('M40 92 H120', GOLD, 3),
                   box(-56, 74, 192, 16, WHITE), keyboard(176).at(-56, 90))


def drum_kit():
    def cymbal(x, y, turn):
        return [rod(f'M{x - 22} 0 L{x} 26 L{x + 22} 0 M{x} 26 V{y}', STEEL, 3), oval(0, 0, 42, 8, GOLD).at(x, y, turn=turn)]

    return Drawing(shadow(260, deep=14), cymbal(-104, 176, -12), cymbal(104, 196, 14),
                   rod('M-104 0 L-84 70 L-64 0 M66 0 V50 M112 0 V50', STEEL, 3), drum(-84, 72, 72, 26, TEAL, WHITE),
                   drum(88, 44, 68, 56, TEAL, WHITE),
                   drum(0, 0, 58, 34, TEAL, WHITE).at(-32, 122, turn=12), drum(0, 0, 58, 34, TEAL, WHITE).at(32, 122, turn=-12),
                   oval(0, 60, 64, 64, TEAL), oval(0, 60, 52, 52, CREAM),
                   dots([(x, y + 60) for x, y in around(8, 58)], 4, GOLD), badge(CROWN, GOLD, 0, 60, 58))


def double_bass():
    body = turned('M0 20 C84 16 82 90 52 112 Q30 130 48 152 C66 190 30 212 0 216')
    return Drawing(shadow(140),
                   Drawing(rod('M0 0 V24', STEEL, 4), curved(body, '#c8703a'),
                           line('M24 88 C36 92 14 126 27 132', INK, 3.5).mirrored(), rod('M0 200 V306', WALNUT, 12),
                           flat(taper(0, 130, 20, 12, 166) + taper(0, 32, 8, 22, 48), INK),
                           ball(0, 314, 11, WALNUT), dots([(-14, 296), (14, 288)], 5, GOLD), box(0, 98, 30, 7, CREAM, 2),
                           line('M-6 78 L-3 296 M0 78 V296 M6 78 L3 296', CREAM, 1.2)).at(turn=-9))


def microphone():
    return Drawing(drum(0, 2, 50, 5, STEEL), rod('M0 8 V150', STEEL, 4), box(0, 146, 28, 44, STEEL, 13),
                   line('M-9 160 H9 M-9 168 H9 M-9 176 H9', IRON, 2.4))


def booth(colour='#f2a93c'):
    return Drawing(shadow(330, deep=20),
                   [solid(arch(0, 0, 66, 190 - abs(turn)), dark(colour, abs(turn) / 300)).at(-turn * 2.6, 40, turn=turn * .5)
                    for turn in (-36, 36, -18, 18, 0)],
                   box(0, 0, 290, 50, dark(colour, .18), 12), box(0, 42, 300, 40, colour, 20), line('M-140 10 H140', GOLD, 5))


def cocktails():
    return Drawing(round_table(170, GOLD, cloth=WHITE), table_lamp(PINK, GOLD).at(0, 128, .8), drink(CORAL).at(-52, 116, .9),
                   drink(LIME).at(54, 116, .9))


def mirror_ball():
    random = Random(2)
    facets = [flat(rect(x, y, 14, 14), random.choice((WHITE, '#d5e6ff', '#a8b8e8', '#ffc4e4', '#a4ecf0')))
              for x in range(-56, 57, 16) for y in range(-63, 57, 16)]
    return Drawing(glow(0, 0, 150, WHITE, .5), oval(0, 0, 58, 58, '#8a94c8'),
                   Drawing(facets, shade('M-60 -60 H60 V60 Q50 -40 -60 -40 Z', .2)).inside(ellipse(0, 0, 56)),
                   box(0, 54, 20, 12, GOLD),
                   sparkles([(-30, 30, 50), (50, -26, 30)]))


def spotlight(colour):
    """Shines downwards."""
    return Drawing(curved(taper(0, -62, 66, 42, 76, 8), IRON), oval(0, -62, 33, 11, light(colour, .5)), ball(0, -12, 8, GOLD))


shining = Drawing(floor.tiles('#1c3c5c', '#16304e', 130),
                  floor.lay([plain(rect(i * 130, -j * 130 - 130, 122, 122, 10),
                                   blend(light(colour, .4), colour, dark(colour), way='out'), GOLD, 3) for j in range(2, 9)
                             for i in range(-2, 3)
                             for colour in [('#f0609a', '#f8b444', '#30c4c8', '#9070e8')[(i + j * 2) % 4]]]))
dance.cover(shabby_floor(floor.planks(WALNUT), floor, 8), shining)
dance.icon = floor.sample(shining.at(0, 110))
walls.cover(shabby_wall(gilded(), floor.back, 2), gilded())
walls.icon = wall_sample(gilded().at(-650), 110)

stage.ruin([worn(proscenium(), share=.85), cobweb(170).at(-330, 226, turn=-14), cobweb(130).at(170, 374, turn=-70),
            plank(300).at(-200, -140, turn=5), plank(220).at(260, -130, turn=-9)], covered=True)
stage.add(proscenium(), comes='Fade')
curtain.ruin(worn(solid('M-200 360 L-190 120 L-160 190 L-140 60 L-110 210 L-80 170 L-50 406 Q-130 398 -200 360 Z', VELVET)))
curtain.add(velvet(), comes='Fade')
curtain.icon = curtains(300, 260, VELVET)
for x, turn, colour in ((-420, 30, PINK), (420, -30, GLOW)):
    spots.add([flat(taper(0, -500, 300, 56, 440), fading(light(colour, .4), .5)).at(turn=turn),
               spotlight(colour).at(turn=turn)], x, 380, comes='Fade', idle='Sway')
    spots.add(rod(f'M0 0 V{HIGH - 380}', IRON, 7), x, 390, comes='Fade')
spots.icon = Drawing(flat(taper(0, -150, 130, 60, 90), GOLD, .55), spotlight(GLOW)).at(turn=30)

drums.mend([barrel().at(size=.8), toppled(bucket()).at(80)], drum_kit(), 50, BOARDS - 10)
piano.mend(dust_sheet(260, 150), grand(), -250, BOARDS - 26, .98)
bass.mend([crate(90), toppled(microphone()).at(-40, -16)], double_bass(), 280, BOARDS - 26)
bass.add(microphone(), 190, BOARDS - 56)
mirrors.ruin(spider(330), 0, HIGH)
mirrors.add([line('M0 0 V-320', STEEL, 4), mirror_ball().at(0, -366)], 0, HIGH, comes='Drop', idle='Sway')
mirrors.icon = mirror_ball()

booths.ruin(broken(booth(), 130, .3), 590, -230)
booths.ruin(dust_sheet(280, 180), -590, -230)
booths.pair(booth(), 590, -230)
tables.ruin(toppled(round_table(150), 70), 480, -335)
tables.ruin(rubble(160), -480, -335)
tables.pair(cocktails(), 500, -330)
walls.pair(potted_palm(GOLD).tint(DEEP, .2), 870, -670, 1.5)
