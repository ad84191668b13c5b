#!/usr/bin/env python3
"""Draws the jigsaw's room, its cat and its album, and cuts the covers of the six grids: tools/sprites/jigsaw.py"""

from areas.colours import *
from areas.files import CONTENT, SPRITES, frame_of, save as save_text, save_sprite
from areas.shapes import *
from areas.stock.building import tower, window
from areas.stock.emblems import CROWN, sign
from areas.stock.lights import string_lights, table_lamp
from areas.stock.nature import moon, potted, scatter
from areas.stock.tableware import book_pile, books, cup, teapot
from pictures import stock as outdoors

WIDE, HIGH = 1320, 720  # from the middle of the widest and the highest screen
TABLE = -392            # its far edge
FELT = '#2f7d64'


def save(name, drawing, wide, high, scale=1, corners=None, soft=None):
    """What lies around the drawing's origin. With `corners`, so much of each side keeps its shape when it is stretched."""
    save_sprite(SPRITES / 'jigsaw' / name, drawing, frame_of(wide, high), scale, corners and ' '.join([str(corners)] * 4), soft)


def panel(wide, high, radius=0):
    return rect(0, -high / 2, wide, high, radius)


def sketch(*things):
    """A faded picture across the album, where no month is glued in yet."""
    frame = panel(1480, 236, 26)
    return Drawing(Drawing(*things).tint('#f3e3c2', .72).inside(rect(0, -118, 1480, 236)), line(frame, dark(CREAM, .14), 5))


# Pieces

KNOB = .25  # how far it stands out, for the shorter side of a piece


def piece(wide, high, sides):
    """`sides`, clockwise from the top: 'o' has a knob, 'i' a socket, 'f' is flat."""
    unit, corners = min(wide, high), [(-wide / 2, high / 2), (wide / 2, high / 2), (wide / 2, -high / 2), (-wide / 2, -high / 2)]
    half = [(-.11, 0), (-.04, 0), (-.04, .05), (-.075, .09), (-.16, .19), (-.08, KNOB), (0, KNOB)]
    knob = half + [(-along, out) for along, out in reversed(half[:-1])]
    letters, points = 'M', [corners[0]]
    for side, (x0, y0), (x1, y1) in zip(sides, corners, corners[1:] + corners[:1]):
        if side != 'f':
            dx, dy, way = (x1 > x0) - (x1 < x0), (y1 > y0) - (y1 < y0), 1 if side == 'o' else -1
            points += [((x0 + x1) / 2 + (along * dx - way * out * dy) * unit, (y0 + y1) / 2 + (along * dy + way * out * dx) * unit)
                       for along, out in knob]
            letters += 'LCCCC'
        letters += 'L'
        points.append((x1, y1))
    return [(letters + 'Z', points)]


def loose_piece(colour, side=60, sides='oioi'):
    return solid(piece(side, side, sides), colour, 2.6)


def lying(thing, turn):
    return Drawing(thing.at(turn=turn).tint(SHADE, 1).fade(.25).at(3, -12), thing.at(turn=turn)).stretch(1, .5)


def cover(wide, high, sides, colour):
    edge = piece(wide, high, sides)
    return Drawing(flat(edge, blend(light(colour, .14), dark(colour, .12))), line(edge, light(colour, .55), 3, .5).at(2.5, -3),
                   sign(CROWN, light(colour, .5), 0, 0, min(wide, high) * .62, .1), line(edge, dark(ROYAL, .58), 4.5))


def cut_grid(rows, columns, board=(960, 640)):
    wide, high = board[0] / columns, board[1] / rows
    margin = 2 * round(min(wide, high) * KNOB + 6)
    lines = []
    for row in range(rows):
        for column in range(columns):
            odd = (row + column) % 2
            at_edge = (row == 0, column == columns - 1, row == rows - 1, column == 0)
            sides = ''.join('f' if is_flat else kind for kind, is_flat in zip('ioio' if odd else 'oioi', at_edge))
            name = f'covers/{rows}x{columns}_{sides}'
            save(name, cover(wide, high, sides, '#5573d6' if 'o' in sides[::2] else '#4660c0'), wide + margin, high + margin)
            lines.append(f'    <use template="Popups/Jigsaw/Piece" name="Piece{row + 1}x{column + 1}" cover="{name}" '
                         f'at="{(column + .5) * wide - board[0] / 2:.4g} {board[1] / 2 - (row + .5) * high:.4g}" '
                         f'size="{wide:.4g} {high:.4g}" knobs="{margin} {margin}"/>\n')
    save_text(CONTENT / f'templates/Popups/Jigsaw/Grids/{rows}x{columns}.xml',
              '<!-- Cut by tools/sprites/jigsaw.py -->\n<object anchor="fill">\n  <PuzzlePieceLayout/>\n'
              f'  <object name="Grid" anchor="fill">\n{"".join(lines)}  </object>\n</object>\n')


# The room

def wallpaper():
    colour = '#3f3577'
    motifs = [flat(piece(34, 34, 'oioi'), light(colour, .3), .16).at(x * 160 + y % 2 * 80 - 640, y * 110 - 330, turn=20)
              for x in range(9) for y in range(7)]
    return Drawing(flat(panel(1280, 720), blend(dark(colour, .2), colour)), motifs)


def bookcase():
    rows = [books(250, 92, seed) for seed in range(6)]
    return Drawing(solid(rect(0, 0, 330, 800, 10), WALNUT), flat(rect(0, 24, 286, 750), dark(WALNUT, .5)),
                   [Drawing(row.at(0, 16), box(0, 0, 300, 16, WOOD)).at(0, 14 + 127 * level) for level, row in enumerate(rows)])


def puzzle_box():
    return Drawing(shadow(230), block(0, 0, 200, 46, 40, BERRY, dark(BERRY, .5)),
                   [lying(loose_piece(colour, 44), turn).at(x, y) for x, y, colour, turn in
                    ((-50, 64, SKY, 20), (40, 70, LIME, -30), (0, 58, GOLD, 50), (58, 56, PINK, 5))],
                   box(0, 0, 200, 46, BERRY), flat(piece(22, 22, 'oioi'), CREAM).at(0, 23))


def night_window():
    view = Drawing(flat(rect(0, -20, 320, 460), blend('#141c52', '#5a5cb8')), dots(scatter(3, 26, -130, 130, 130, 400), 2.6, GLOW),
                   moon(34).at(52, 300), flat('M-160 70 Q-50 130 40 70 Q100 40 160 80 V-20 H-160 Z', '#2c3a80'),
                   tower(50, 110).tint(NAVY, .6).at(-56, 84, .7))
    return window(250, 400, view, OAK)


def room():
    panels = [Drawing(plain(rect(x, TABLE + 18, 140, 96, 8), dark(WALNUT, .16), dark(WALNUT, .36), 3),
                      gleam(f'M{x - 60} {TABLE + 20} H{x + 60}', 3, .12)) for x in spread(-1275, 1275, 16)]
    grain = [line(f'M{x} {y} Q{x + 90} {y + 5} {x + 190} {y}', dark(WOOD, .3), 3, .35)
             for x, y in scatter(4, 26, -WIDE, -HIGH, WIDE, TABLE - 14)]
    pieces = [lying(loose_piece(colour, 52, sides), turn).at(x, y) for x, y, colour, sides, turn in (
        (-560, -505, SKY, 'oioi', 25), (-915, -515, GOLD, 'ioio', -15), (500, -512, CORAL, 'ofoi', 40), (575, -490, LIME, 'ioio', -20),
        (-300, -610, PINK, 'oiof', 10), (240, -640, SKY, 'ioio', 55), (-1110, -560, LIME, 'oioi', 70), (1100, -585, GOLD, 'oioi', 15))]
    return Drawing(
        flat(rect(0, 300, 2 * WIDE, 420), fading(SHADE, .5)),
        flat(rect(0, TABLE - 4, 2 * WIDE, 140), WALNUT), panels, box(0, TABLE + 128, 2 * WIDE + 40, 24, WOOD),
        bookcase().at(-1150, TABLE).mirrored(), potted(TEAL).at(-1150, TABLE + 800, .9), book_pile().at(1150, TABLE + 800, 1.5),
        night_window().at(745, -56, .9), box(0, 528, 2 * WIDE + 40, 54, WALNUT),
        [string_lights(640, 46, (GLOW, '#ffb3c8', '#bfeaff')).at(x, 532) for x in (-1280, -640, 0, 640, 1280)],
        flat(rect(0, -HIGH, 2 * WIDE, HIGH + TABLE), blend(dark(WOOD, .08), light(WOOD, .2))), grain,
        [line(f'M{-WIDE} {y} H{WIDE}', dark(WOOD, .42), 3, .6) for y in (TABLE - 52, TABLE - 122, TABLE - 212)],
        flat(rect(0, TABLE - 26, 2 * WIDE, 26), fading(SHADE, .4)),
        table_lamp().at(-895, TABLE - 28, 1.9), puzzle_box().at(850, -522, .85), cup().at(690, -520, 1.5), teapot().at(1120, -480, 1.6),
        pieces)


def easel():
    leg = solid('M-250 300 H-206 L-392 -530 H-444 Z', OAK)
    return Drawing(shadow(150, -418, -528, 14), shadow(150, 418, -528, 14), solid(rect(0, -460, 44, 930, 10), dark(OAK, .2)), leg.mirrored(),
                   box(0, -352, 1090, 42, OAK, 12))


def frame():
    """36 wide."""
    def ring(outer, width, colour, opacity=1):
        return line(panel(outer - width, outer - width, 10), colour, width, opacity)
    return Drawing(ring(160, 36, dark(GOLD, .52)), ring(153, 29, dark(GOLD, .14)), ring(150, 13, light(GOLD, .3)),
                   ring(104, 7, dark(GOLD, .42)), [ball(x, y, 12, BERRY) for x in (-62, 62) for y in (-62, 62)])


def plaque(wide, high, colour, radius=26, rim=GOLD):
    return Drawing(shade(panel(wide - 6, high - 10, radius), .3).at(0, -5), solid(panel(wide - 4, high - 12, radius), rim).at(0, 3),
                   solid(panel(wide - 20, high - 28, radius - 7), colour, 2.4).at(0, 3))


def banner():
    def cloth(inset):
        return polygon([(-182 + inset, 235 - inset), (182 - inset, 235 - inset), (182 - inset, -205 + inset * .7), (0, -250 + inset),
                        (-182 + inset, -205 + inset * .7)], 12)
    return Drawing(shade(cloth(0), .3).at(4, -7), solid(cloth(0), GOLD), solid(cloth(9), PURPLE, 2.4), glow(0, 40, 170, LILAC, .7))


def rail():
    return Drawing(line('M-120 -8 L0 30 L120 -8', dark(GOLD, .3), 4), ball(0, 30, 7, GOLD), rod('M-190 -10 H190', OAK, 14),
                   ball(-194, -10, 13, GOLD).mirrored())


# The cat, who sits and looks at the easel. Each part is drawn around its joint.

FUR, STRIPES = '#f5a54a', '#d9762c'


def cat_body():
    return Drawing(shadow(230, 0, -88), oval(-58, -52, 44, 40, FUR).mirrored(),
                   solid('M-46 92 C-84 40 -92 -30 -70 -90 H70 C92 -30 84 40 46 92 Z', FUR),
                   line('M-74 14 L-52 8 M-79 -16 L-56 -18 M-66 42 L-48 34', STRIPES, 8).mirrored(),
                   flat('M-34 84 C-46 30 -22 -10 0 -26 C22 -10 46 30 34 84 Z', CREAM),
                   Drawing(solid('M-48 -6 C-52 -40 -46 -60 -46 -78 H-8 C-8 -60 -6 -40 -8 -24', FUR), oval(-28, -82, 26, 15, CREAM),
                           line('M-36 -94 V-84 M-22 -94 V-84', rim_of(CREAM), 2.4)).mirrored(),
                   rod('M-44 66 Q0 38 44 66', BERRY, 11), loose_piece(GOLD, 22).at(0, 36, turn=12))


def cat_head():
    ear = Drawing(solid(polygon([(-78, 20), (-78, 96), (-18, 56)], 12), FUR), flat(polygon([(-68, 42), (-69, 78), (-40, 58)], 6), PINK))
    return Drawing(ear.mirrored(), solid('M0 64 C56 64 86 34 90 -8 C94 -52 48 -66 0 -66 C-48 -66 -94 -52 -90 -8 C-86 34 -56 64 0 64 Z', FUR),
                   line('M-18 60 L-15 42 M0 62 V38 M18 60 L15 42', STRIPES, 8), line('M-88 -4 H-72 M-87 -22 L-73 -19', STRIPES, 6).mirrored(),
                   flat(ellipse(-15, -36, 27, 21), CREAM).mirrored(), dot(-56, -28, 12, PINK, .6).mirrored(),
                   solid(polygon([(-10, -17), (10, -17), (0, -30)], 4), PINK, 2),
                   line('M0 -29 V-35 Q-8 -47 -19 -38 M0 -35 Q8 -47 19 -38', WALNUT, 3.2),
                   line('M-42 -32 L-106 -22 M-42 -40 L-104 -48', CREAM, 2.4).mirrored())


def cat_eyes():
    eye = Drawing(plain(ellipse(0, 0, 17, 19), '#c8ec7a', WALNUT, 2.6), flat(ellipse(3, 1, 10, 14), INK), dot(-1, 7, 4.6, '#ffffff'))
    return Drawing(eye.at(-36), eye.at(36))


def cat_tail():
    return Drawing(rod('M50 -80 C-40 -84 -44 -30 -26 10 C-12 44 -20 72 -44 76', FUR, 28),
                   line('M-42 -28 L-26 -34 M-30 24 L-12 18 M-22 -66 L-12 -56', STRIPES, 8), dot(-44, 76, 14, CREAM))


# The album

def desk():
    return Drawing(flat(panel(2 * WIDE, 2 * HIGH), blend(dark(WALNUT, .28), WALNUT)),
                   [line(f'M{-WIDE} {y} H{WIDE}', dark(WALNUT, .5), 5) for y in spread(-600, 600, 7)],
                   [line(f'M{x} {y} Q{x + 120} {y + 8} {x + 260} {y}', light(WALNUT, .2), 4, .3)
                    for x, y in scatter(2, 70, -WIDE, -HIGH, WIDE, HIGH)],
                   [loose_piece(colour, 70).at(x, y, turn=turn) for x, y, colour, turn in (
                       (-905, 400, SKY, 20), (-915, -380, GOLD, -25), (910, -330, CORAL, 35), (-1130, 90, LIME, 10), (1140, 180, PINK, -15))])


def album_page():
    rings = [Drawing(dot(-772, y, 11, dark(WALNUT, .4)), rod(f'M-772 {y} Q-805 {y + 26} -838 {y}', GOLD, 10)) for y in spread(-370, 370, 7)]
    return Drawing(shade(panel(1690, 960, 44), .35).at(4, -10), solid(panel(1690, 960, 44), dark(BERRY, .22), 5),
                   line(panel(1662, 932, 34), GOLD, 3, .8), solid(panel(1616, 896, 22), dark(CREAM, .1)).at(6, -8),
                   solid(panel(1616, 896, 22), CREAM), rings)


def tile(colour):
    return Drawing(solid(panel(116, 116, 22), colour), line(panel(102, 102, 16), '#ffffff', 3, .5))


def rays():
    beams = [flat(polygon([(0, 0), *around(2, 500, first=turn - 7, last=turn + 7)]), GLOW, .05).at(size=size)
             for turn in range(0, 360, 30) for size in (1, .85, .7, .55)]
    return Drawing(beams)


def sample():
    """A picture that is half uncovered."""
    view = Drawing(flat(panel(312, 208), blend('#6fbdf6', '#d9f1ff')), ball(-104, 58, 26, GOLD),
                   solid('M-170 -30 Q-60 10 40 -36 Q110 -60 170 -20 V-120 H-170 Z', LIME),
                   tower(60, 120).at(-10, -60, .62))
    return Drawing(view, [cover(104, 104, sides, ROYAL).at(x, y) for x, y, sides in ((104, 52, 'ffoi'), (104, -52, 'iffo'), (-104, -52, 'ioff'))])


def gallery():
    return Drawing([Drawing(solid(panel(40, 34, 5), GOLD), flat(panel(28, 22, 2), colour)).at(x, y)
                    for x, y, colour in ((-22, 19, SKY), (22, 19, BERRY), (-22, -19, LIME), (22, -19, PURPLE))])


for size in ((2, 3), (3, 3), (3, 4), (4, 4), (4, 5), (4, 6)):
    cut_grid(*size)
save('piece', plain(piece(62, 62, 'oioi'), blend('#ffffff', '#d9d9e6'), '#6a6a88', 4), 100, 100)
save('spotlight', flat(panel(4000, 4000), Blend('out', ((0, SHADE, .01), (.085, SHADE, .01), (.13, SHADE, .72), (1, SHADE, .72)))), 4000, 4000, .125, soft=1500)

save('wall', wallpaper(), 1280, 720)
save('room', room(), 2 * WIDE, 2 * HIGH)
save('easel', easel(), 1100, 1100)
save('frame', frame(), 160, 160, corners=52)
save('mat', [flat(panel(96, 64), blend(dark(FELT, .2), FELT))], 96, 64)
save('title', [plaque(300, 108, BERRY, 40)], 300, 108, corners=50)
save('button', plaque(140, 140, TEAL, 32), 140, 140, corners=46)
save('panel_top', rail(), 420, 80)
save('panel_bottom', plaque(140, 140, NAVY), 140, 140, corners=46)
save('prize', banner(), 380, 520)
save('prize_title', plaque(200, 84, BERRY, 32), 200, 84, corners=40)
save('prize_coins', solid(panel(150, 66, 33), dark(PURPLE, .45)), 156, 72, corners=34)
save('reward_header', plaque(140, 140, NAVY), 140, 140, corners=46)

save('cat_body', cat_body(), 250, 230)
save('cat_head', cat_head(), 220, 200)
save('cat_eyes', cat_eyes(), 116, 46)
save('cat_smile', line('M-52 -4 Q-36 18 -20 -4', WALNUT, 5).mirrored(), 116, 46)
save('cat_tail', cat_tail(), 140, 200)

save('desk', desk(), 2 * WIDE, 2 * HIGH, .5)
save('album_page', album_page(), 1720, 1000)
save('month_open', plaque(140, 140, '#5d7be0'), 140, 140, corners=46)
save('month_closed', plaque(140, 140, '#8794bd', rim=STEEL), 140, 140, corners=46)
save('week_bright', tile('#ffe9a0'), 120, 120, corners=34)
save('week_dull', tile('#c3cce4'), 120, 120, corners=34)
save('slots', [flat(panel(42, 42, 9), '#ffffff').at(x, y) for x in (-46, 0, 46) for y in (-23, 23)], 138, 92)
save('blank_1', sketch(outdoors.hills((-40, -10, -30, 0, -40, -20), '#a9d88f', '#7fbf78', bottom=-130),
                       Drawing(outdoors.keep(), outdoors.gatehouse()).at(40, -74, .31), outdoors.air_balloon().at(-330, -30, .5),
                       outdoors.air_balloon(outdoors.PURPLE, GOLD).at(430, 10, .36), outdoors.cloud().at(-560, 40, .6), outdoors.cloud().at(620, 30, .7),
                       [outdoors.tree(seed=x).at(x, -80, .36) for x in (-640, -500, -210, 300, 560)], [outdoors.pine().at(x, -90, .5) for x in (-430, 240, 660)]),
     1500, 256, .5)
save('blank_2', sketch(flat(rect(0, -130, 1500, 130), '#8fcbe8'), outdoors.ripples(outdoors.scatter(3, 26, -720, -110, 720, -20), 20),
                       outdoors.tall_ship().at(-90, -20, .36), outdoors.yacht().at(-430, -60, .42), outdoors.yacht().at(300, -50, .32),
                       outdoors.hills((-130, -130, -130, -130, -70, -20), '#b9d79a', '#8fbf7c', bottom=-130), outdoors.lighthouse().at(600, -40, .42),
                       outdoors.cloud().at(-620, 50, .6), outdoors.cloud().at(130, 60, .5)), 1500, 256, .5)
save('rays', rays(), 1000, 1000, .5)
save('sample', sample(), 312, 208)
save('gallery', gallery(), 90, 90)
