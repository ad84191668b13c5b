#!/usr/bin/env python3
"""Draws where hard, super hard and bonus levels are played: a garden by lanterns, a stormy shore, a fair: tools/sprites/tables.py

Cards lie in the middle and a floor hides what is below -350, so a place lives at its sides and in the upper right. The meadow of
plain levels is level/sky."""
from areas.files import SPRITES, save_sprite
from areas.places.a01_castle import pavilion
from pictures.stock import *

REACH, TOP = 1320, 720  # what the widest and the tallest window show


def across(drawing):
    """What was drawn as wide as a castle's area."""
    return drawing.stretch((REACH + 2) / WIDE, 1)


def sky(horizon, *colours):
    return across(band(horizon, TOP, *colours))


def save(name, drawing, is_halved):
    """Hard levels lay their place over the meadow in two halves."""
    if not is_halved:
        return save_sprite(SPRITES / 'level' / name, drawing, (-REACH, -TOP, REACH, TOP))
    for side, left in (('left', -REACH), ('right', 0)):
        save_sprite(SPRITES / 'level' / f'{name}_{side}', drawing, (left, -TOP, left + REACH, TOP))


# ---- Hard levels: the castle's garden on a summer night ----

EVENING = '#34408f'


def garden():
    def lit(thing, share=.42):
        return thing.tint(EVENING, share)

    hedges = [lit(hedge(wide, high, '#3f9e78', seed=int(x)), .5).at(x, y) for x, y, wide, high in (
        (-1060, 20, 620, 110), (-520, 6, 380, 84), (-190, 0, 210, 70), (190, 0, 210, 70), (470, 6, 340, 84), (1080, 20, 560, 110))]
    lanterns = [(-1005, 196, CORAL), (-880, 160, GOLD), (-757, 200, LILAC), (1120, 160, CORAL), (1255, 200, GOLD)]
    path = turned('M0 -14 H70 C90 -120 250 -260 330 -420 L520 -740 H0')
    return Drawing(
        sky(0, '#232a6e', '#4a46a0', '#9a68bc', '#f2a3a8'),
        dots(scatter(3, 60, -REACH, 260, REACH, 710), 2.6, WHITE, .75), sparkles([(x, y, 22) for x, y in scatter(5, 9, -REACH, 330, REACH, 700)], GLOW),
        moon(54).at(505, 420),
        Drawing(keep(), gatehouse()).tint('#6a5cb4', .72).at(-330, 60, .42),
        across(hills((110, 150, 100, 90, 110, 140, 120), '#6f6cbc', '#5a62ae', bottom=-100, edge='#8d86cf')),
        [lit(pine('#3b8a80'), .55).at(x, y, size) for x, y, size in ((-640, 70, .55), (-580, 62, .42), (470, 70, .5), (1170, 90, .6))],
        hedges,
        across(hills((20, 4, -10, -14, -8, 6, 22), '#4c9c88', '#347f78', '#2a6470', edge='#86c8a4')),
        flat(path, '#f6dca0', .12),
        tufts(scatter(8, 60, -REACH, -360, REACH, -70), '#1f5560', .5),
        glow(760, 60, 330, GLOW, .5), lit(pavilion(), .2).at(760, -40, 1.08), glow(760, 130, 150, GLOW, .5),
        lit(tree('#3f9a6c', seed=4)).at(-875, -90, 1.5), lit(tree('#3f9a6c', seed=9)).at(1130, -110, 1.7),
        [paper_lantern(colour, 46).at(x, y, .9) for x, y, colour in lanterns],
        [[glow(x, -40, 190, GLOW, .4), lamp_post(IRON, 210).at(x, -150, 1.05)] for x in (-1120, 985)],
        [lit(bush('#4aa870', colour), .3).at(x, y, size) for x, y, size, colour in (
            (-1000, -200, 1.1, PINK), (-820, -250, .85, WHITE), (920, -230, 1, WHITE), (1130, -280, 1.2, PINK), (-1180, -290, 1.3, LILAC))],
        fireflies(scatter(12, 26, -REACH, -330, REACH, 60)))


# ---- Super hard levels: the shore below the castle as a storm draws near. Nothing that falls or flashes may stand still in it. ----

def crag(points, colour='#5a5f86'):
    edge = polygon(points, 16)
    return Drawing(solid(edge, colour), Drawing(flat(edge, dark(colour, .3), .5)).at(26, -30).inside(edge))


def shore():
    gloom = '#33447c'
    thunder = [(-1100, 520, 2.6), (-640, 600, 2.4), (-180, 540, 2.2), (300, 610, 2.5), (760, 560, 2.2), (1160, 600, 2.7)]
    cliff = polygon([(600, -760), (560, -160), (640, 60), (760, 104), (1060, 100), (1400, 160), (1400, -760)], 60)
    grass = smooth([(610, 40), (740, 112), (900, 116), (1060, 108), (1420, 172), (1420, 120), (1000, 66), (790, 78)])
    beam = polygon([(836, 308), (-REACH, 560), (-REACH, 190), (836, 298)])
    return Drawing(
        sky(30, '#33427c', '#2f4078', '#5a74a8', '#c9cfc4'), band(640, TOP, '#56689c', '#56689c'),
        [cloud('#56689c', '#2c3b70').at(x, y, size) for x, y, size in thunder],
        [cloud('#6f82b2', '#41538c').at(x - 200, y - 120, size * .6).fade(.8) for x, y, size in thunder],
        flat(beam, '#fff2b8', .17),
        across(band(-TOP, 44, '#6f93b4', '#3f6a9c', '#274a80', '#1d3566')),
        ripples(scatter(2, 34, -REACH, -40, 560, 24), 30, '#dce9f4', .4),
        tall_ship().tint(gloom, .45).at(-620, 24, .55, 7),
        [Drawing(waves(0, colour, 190, shift)).stretch(2.3, 1).inside([('MLLLZ', [(-1400, -400), (1400, -400), (1400, 60), (-1400, 60)])]).at(0, y).fade(.9)
         for y, colour, shift in ((-70, '#3d6a9e', 0), (-170, '#315a90', 70), (-280, '#274c80', 20))],
        solid(cliff, '#4f5a80'), solid(grass, '#5f8f82', 2.4),
        line('M700 -40 L760 -90 L740 -160 M980 0 L930 -70 M1120 -30 L1190 -120 L1160 -190', '#3d466c', 5, .7),
        lighthouse().tint(gloom, .22).at(836, 100, 1.02), glow(836, 303, 210, GLOW, .75),
        [pine('#2f6e70').tint(gloom, .4).at(x, y, size, -7) for x, y, size in ((1010, 96, .7), (1090, 104, .95), (1200, 112, .8))],
        crag([(-1400, -760), (-1400, 90), (-1210, 130), (-1130, 30), (-1040, 10), (-960, -120), (-880, -170), (-850, -420), (-860, -760)]),
        crag([(530, -760), (560, -420), (600, -270), (690, -230), (770, -290), (860, -260), (930, -420), (950, -760)], '#525a84'))


def lightning():
    bolt = 'M26 150 L-14 44 L22 34 L-34 -84 L-4 -92 L-46 -190'
    return Drawing(glow(0, 40, 230, '#dfe8ff', .7), line(bolt, '#cfdcff', 17, .35), line(bolt, '#fff6c8', 7), line('M22 34 L70 -30 L58 -64', '#fff6c8', 4, .8))


# ---- Bonus levels: the fair ----

def big_wheel(radius=215):
    cabins = around(10, radius)
    colours = BERRY, GOLD, SKY, PURPLE, LEAF
    return Drawing(shadow(340, 0, -radius - 70), rod(f'M-120 {-radius - 70} L0 0 L120 {-radius - 70}', ROYAL, 17),
                   line(' '.join(f'M0 0 L{x} {y}' for x, y in cabins), WHITE, 6), rod(ellipse(0, 0, radius), GOLD, 10), rod(ellipse(0, 0, radius * .82), WHITE, 6),
                   ball(0, 0, 28, BERRY), sign(STAR, GOLD, 0, 0, 34),
                   [Drawing(curved('M-26 -14 H26 Q26 -46 0 -46 Q-26 -46 -26 -14 Z', colours[i % 5]), rod('M-22 -12 V12 M22 -12 V12', WHITE, 4),
                            curved(turned('M0 24 Q32 24 30 8 H0'), colours[i % 5])).at(x, y - 12) for i, (x, y) in enumerate(cabins)])


def marquee(cloth, other=CREAM, wide=250):
    r, xs = wide / 2, spread(-1, 1, 8)
    roof = [solid(polygon([(a * r * 1.12, 150), (b * r * 1.12, 150), (0, 290)]), (cloth, other)[i % 2], 2.6) for i, (a, b) in enumerate(zip(xs, xs[1:]))]
    walls = [solid(polygon([(a * r, 0), (b * r, 0), (b * r, 152), (a * r, 152)]), (other, cloth)[i % 2], 2.6) for i, (a, b) in enumerate(zip(xs, xs[1:]))]
    return Drawing(shadow(wide * 1.2), walls, plain(turned('M0 118 Q10 60 38 0 H0'), dark(cloth, .5)), roof,
                   [solid(ellipse(x * r * 1.06, 148, r / 7.2, 15), (cloth, other)[i % 2], 2.4) for i, x in enumerate(spread(-.93, .93, 7))],
                   flag(GOLD, 56).at(0, 284))


def balloons(colours, high=150):
    spots = [(-34, high), (30, high + 18), (0, high + 62)]
    return Drawing([line(f'M0 0 Q{x * .7} {y * .5} {x} {y - 30}', WALNUT, 2) for x, y in spots],
                   [[solid(ellipse(x, y, 27, 33), colour), gleam(f'M{x - 13} {y + 8} Q{x - 9} {y + 20} {x} {y + 23}', 5, .6)]
                    for (x, y), colour in zip(spots, colours)])


def fair():
    haze = '#ffe9cf'
    return Drawing(
        sky(-20, '#5ab4f2', '#a9dcf8', '#ffe6bd', '#ffd9a6'), sun(64).at(500, 400),
        [air_balloon(one, other).tint(haze, .25).at(x, y, size) for x, y, size, one, other in ((-470, 300, .42, BERRY, CREAM), (250, 330, .3, PURPLE, GOLD))],
        across(hills((90, 130, 90, 70, 90, 130, 110), '#c5e6b4', '#aedba0', bottom=-100, edge='#e2f3cc')),
        [marquee(colour, wide=230).tint(haze, .5).at(x, y, size) for x, y, size, colour in ((-560, 40, .5, ROYAL), (-420, 34, .38, BERRY), (440, 36, .42, PURPLE))],
        [tree(LEAF, seed=i).tint(haze, .4).at(x, y, .42) for i, (x, y) in enumerate(((-300, 40), (-220, 34), (300, 34), (1230, 60)))],
        across(hills((10, -30, -50, -54, -50, -30, 0), '#a4df74', '#6cc45c', '#4ea653', edge='#d6f3ae')),
        tufts(scatter(4, 70, -REACH, -360, REACH, -90)), [bloom(x, y, 8, (WHITE, PINK, GLOW)[i % 3]) for i, (x, y) in enumerate(scatter(9, 30, -REACH, -350, REACH, -110))],
        big_wheel().at(800, 200), marquee(BERRY).at(-890, -80, 1.12), marquee(ROYAL).at(-1160, -150, 1.3), marquee(PURPLE).at(1130, -150, 1.25),
        [rod(f'M{x} -170 V330', OAK, 12) for x in (-700, -1290)], [ball(x, 338, 12, GOLD) for x in (-700, -1290)],
        bunting(590, 56).at(-995, 326), fence(360, WHITE, 70).at(690, -170), fence(300, WHITE, 70).at(1140, -230),
        balloons((BERRY, GOLD, SKY)).at(-716, -160, .9), balloons((LILAC, CORAL, LEAF)).at(560, -170, .85),
        bush(LEAF, PINK).at(-1010, -240, .9), bush(LEAF, GOLD).at(980, -290, 1))


if __name__ == '__main__':
    save('garden', garden(), True)
    save('shore', shore(), True)
    save_sprite(SPRITES / 'level/lightning', lightning(), (-240, -200, 240, 280))
    save('fair', fair(), False)
