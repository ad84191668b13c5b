#!/usr/bin/env python3
"""Draws the league's hall of shields, its arms and its knight: tools/sprites/league.py"""

from areas.colours import *
from areas.files import DOWNLOADS, save_sprite
from areas.shapes import *
from areas.stock.building import Floor, banner, bricks, column, moulding, window
from areas.stock.emblems import CLUB, CROWN, DIAMOND, HEART, SHIELD, SPADE, SPARK, STAR, badge, crown, sign
from areas.stock.lights import flame
from areas.stock.nature import band, leaf, moon, scatter

SPRITES = DOWNLOADS / 'bundles/league/sprites/VezavOrerez'
WALL, PILLAR, NIGHT, SKIN, ARMOUR = '#5a4a9c', '#9488c8', '#1a1f5c', '#ffd5b4', '#c9d3ea'
FLOOR, BAY, MIDDLE = -190, 670, -570  # where the wall ends, from one column to the next, and the bay that is seen


def save(name, left, bottom, right, top, *parts):
    save_sprite(SPRITES / name, parts, (left, bottom, right, top))


def sword():
    """Held at its origin, and pointing up."""
    return Drawing(plain(turned('M0 236 L17 204 V30 H0'), blend(WHITE, '#aab6d8', way='across'), '#5b6790'),
                   line('M0 208 V36', '#8794bd', 3), box(0, -30, 18, 54, WALNUT), ball(0, -36, 13, GOLD),
                   rod('M-42 36 Q0 16 42 36', GOLD, 12), ball(0, 26, 9, BERRY))


# ---- The hall ----

def night():
    towers = [(-110, 120, 44), (-40, 80, 60), (70, 140, 50), (130, 70, 40)]
    return Drawing(flat(rect(0, 0, 340, 520), blend(NIGHT, '#3d55b8', '#8f7fd6')), moon(44).at(60, 370),
                   [sign(SPARK, WHITE, x, y, 10 + i % 3 * 6) for i, (x, y) in enumerate(scatter(3, 22, -160, 170, 160, 490))],
                   [[flat(rect(x, 0, wide, high), '#2c2a72'), flat(taper(x, high, wide + 14, 0, 60), '#232060'),
                     flat(arch(x, high - 40, 12, 22), GLOW)] for x, high, wide in towers])


def wall_shield(number):
    field, charge, ink = [(BERRY, HEART, CREAM), (TEAL, STAR, GOLD), (CREAM, SPADE, INK), (ORANGE, DIAMOND, CREAM),
                          (LEAF, CLUB, CREAM), (ROYAL, CROWN, GOLD), (PINK, STAR, WHITE)][number % 7]
    return Drawing(shade(SHIELD, .3).at(4, -6), solid(SHIELD, GOLD), solid(SHIELD, field).at(size=.8), sign(charge, ink, 0, 2, 44))


def bay(number):
    return Drawing(window(300, 500, night(), PILLAR, 'pointed', (1, 2)).at(0, 0),
                   [wall_shield(number * 4 + i).at(x, y, .78).tint(WALL, .18)
                    for i, (x, y) in enumerate((x, y) for x in (-222, 222) for y in (20, 130))],
                   [wall_shield(number * 5 + i + 2).at(x, 640, .9).tint(WALL, .25) for i, x in enumerate(spread(-200, 200, 4))])


def plinth():
    return Drawing(shadow(380, 0, -126), drum(0, -124, 320, 24, STONE), drum(0, -100, 230, 76, STONE),
                   drum(0, -26, 280, 22, GOLD, BERRY), badge(CROWN, GOLD, 0, -96, 54))


def hall():
    floor = Floor(FLOOR)
    bays = [MIDDLE + i * BAY for i in range(-1, 4)]
    carpet = Drawing(flat(rect(MIDDLE + 110, -floor.depth, 440, floor.depth), BERRY),
                     line(' '.join(f'M{MIDDLE + 110 + x} 0 V{-floor.depth}' for x in (-196, 196)), GOLD, 9))
    return Drawing(band(FLOOR, 720, dark(WALL, .5), WALL, light(WALL, .1)),
                   bricks(-1320, FLOOR + 40, 1320, 700, dark(WALL, .22), 150, 70),
                   band(FLOOR, FLOOR + 110, dark(WALL, .2), dark(WALL, .35)), moulding(FLOOR + 104, PILLAR),
                   [bay(i).at(x, 0) for i, x in enumerate(bays)],
                   floor.tiles('#7466b4', '#4d418e', 170, diagonal=True), floor.lay(carpet),
                   [column(960, 104, PILLAR, GOLD).at(x - BAY / 2, FLOOR - 24) for x in bays],
                   glow(-620, -300, 520, GLOW, .22), plinth().at(-700, -220))


save('hall', -1320, -720, 1320, 720, hall())
save('banner', -85, -315, 85, 15, banner(BERRY, SHIELD, 130, 290), sign(STAR, BERRY, 0, -120, 34))
save('flame', -48, -6, 48, 114, flame(108))
save('sconce', -45, -120, 45, 10, curved(turned('M0 -30 H10 L5 -108 L0 -114'), WALNUT), box(0, -74, 40, 14, GOLD),
     curved(turned('M0 0 H38 Q34 -38 0 -42'), IRON), box(0, -8, 82, 14, GOLD))

# ---- The arms: the shield that is won, under a crown and over two swords ----

laurel = Drawing([leaf(62, LEAF, .36).at(x, y, turn=turn + side)
                  for (x, y), turn in zip(around(5, 142, 150, -74, -6), spread(-70, -4, 5)) for side in (-36, 22)])
save('arms', -210, -210, 210, 210, sword().at(104, -122, 1.56, 40).mirrored(), laurel.at(0, -6).mirrored(),
     Drawing(solid(SHIELD, GOLD, 2.4), solid(SHIELD, '#3a50ad', 1.8).at(size=.8), flat('M0 44 Q-18 35 -37 37 C-40 -5 -29 -30 0 -46 Z', WHITE, .12),
             solid(STAR, GOLD, 2.6).at(0, 1, .52), gleam('M-41 38 Q-43 14 -38 -4', 2.4, .8)).at(0, -26, 2.45),
     crown().at(0, 142, 1.15))

# ---- The knight. Each piece has its joint at the origin. ----

leg = Drawing(curved(rect(38, 20, 50, 100, 16), ARMOUR), oval(38, 70, 29, 19, GOLD),
              solid('M8 0 V26 Q34 50 62 32 Q90 22 90 0 Z', ARMOUR), gleam('M40 28 Q58 26 70 16', 4))
save('knight_body', -150, -280, 150, 280, leg.mirrored(), curved(turned('M0 262 Q74 258 80 200 L74 110 H0'), ARMOUR),
     solid(turned('M0 246 L50 252 L58 160 L74 84 L36 96 L0 76'), PURPLE), line('M-66 96 L-36 106 L0 88 L36 106 L66 96', GOLD, 5),
     box(0, 138, 150, 22, WALNUT), box(0, 132, 38, 34, GOLD), badge(CROWN, GOLD, 0, 202, 56),
     Drawing(solid('M46 252 C96 268 122 232 114 196 Q72 196 46 252 Z', ARMOUR), line('M60 226 Q82 200 112 200', GOLD, 6)).mirrored())
save('knight_arm', -200, -280, 200, 280, rod('M-8 -8 L-44 -52 L-78 -34', ARMOUR, 36), oval(-44, -54, 20, 20, GOLD),
     sword().at(-90, -26, 1.02, 8), oval(-90, -28, 25, 23, ARMOUR), line('M-108 -22 H-90 M-108 -34 H-90', rim_of(ARMOUR), 2.5))
save('knight_head', -120, -210, 120, 210, oval(0, 4, 58, 18, GOLD), box(0, 166, 30, 26, GOLD),
     curved(turned('M0 178 C58 178 90 140 90 86 C90 30 60 4 0 2'), ARMOUR, 3.6),
     plain(smooth([(-72, 132), (0, 132), (64, 132), (68, 16), (-4, 14), (-76, 16)]), blend('#ffc7a2', SKIN), '#6b76a0'),
     dots([(-48, 62), (40, 62)], 12, '#f58196', .55), flat('M-20 44 Q-4 18 12 44 Z', '#8a2238'),
     Drawing(solid('M0 60 C16 72 30 50 52 62 C48 34 14 38 0 52 Z', '#d9772b', 2.6)).mirrored().at(-4, 0), oval(-4, 68, 11, 9, '#ffb594'),
     solid('M-94 104 Q-4 128 94 104 L86 136 Q0 182 -86 136 Z', GOLD),
     line(' '.join(f'M{x} {124 + (60 - abs(x)) * .1} V{138 + (60 - abs(x)) * .22}' for x in spread(-52, 52, 5)), rim_of(GOLD), 6),
     ball(-88, 108, 12, ARMOUR), ball(88, 108, 12, ARMOUR), gleam('M-80 76 Q-80 50 -68 34', 5, .7))
save('knight_eyes', -45, -18, 45, 18, [[flat(ellipse(x, 2, 8, 12), INK), dot(x - 2.5, 7, 3.2, WHITE)] for x in (-26, 26)])
save('knight_plume', -150, -120, 150, 120,
     [solid(edge, colour) for edge, colour in [('M0 4 C40 50 120 30 126 -56 C96 -10 50 -30 0 4 Z', dark(BERRY, .12)),
                                               ('M-4 4 C0 90 120 96 140 8 C100 46 50 10 -4 4 Z', BERRY),
                                               ('M-8 4 C-40 80 40 130 100 88 C50 84 30 40 8 4 Z', light(BERRY, .2))]])
