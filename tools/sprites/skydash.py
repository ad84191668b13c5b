#!/usr/bin/env python3
"""Draws the towers above the clouds, by day and in the dusk of XL: tools/sprites/skydash.py"""
from dataclasses import dataclass

from areas.colours import *
from areas.files import SPRITES, frame_of, save_sprite
from areas.shapes import *
from areas.stock.building import bricks, bunting, flag, tower
from areas.stock.emblems import CROWN, SPARK, STAR, crown, sign
from areas.stock.nature import bloom, bush, cloud, moon, pine, scatter, sun, tree, tufts
from pictures.stock.vehicles import air_balloon

SPAN = 620  # from one tower to the next; the rope points of SkyDash/Pillar.xml lie on the rope that is drawn here
FOOT = -585  # of a tower, behind the row of clouds in front
ROCK = '#a9795c'


def save(name, drawing, left, bottom, right=None, top=None, scale=1):
    """With two numbers: so wide and high, around the origin."""
    save_sprite(SPRITES / name, drawing, frame_of(left, bottom) if right is None else (left, bottom, right, top), scale)


@dataclass
class Theme:
    name: str
    sky: tuple
    cloud: tuple
    stone: str
    cloth: str
    grass: str
    leaves: str
    is_dusk: bool = False


DAY = Theme('Default', ('#2f86e4', '#62b6f5', '#b5e4ff', '#fff3da'), (WHITE, '#c5def8'), CREAM, ROYAL, LIME, LEAF)
DUSK = Theme('XL', ('#231a62', '#5a35a8', '#d868a8', '#ffc27c'), ('#ffe3ea', '#d596cf'), '#ffe7ac', PURPLE, '#6cc9a0', '#f79ac4', True)


# ---- The sky ----

def island(wide, grass):
    """Its meadow lies on the origin."""
    r = wide / 2
    crag = polygon([(-r, -8), (-r * .86, -r * .42), (-r * .55, -r * .56), (-r * .36, -r * .95), (-r * .1, -r * .86), (r * .08, -r * 1.25),
                    (r * .34, -r * .74), (r * .62, -r * .66), (r * .84, -r * .34), (r, -8)], r * .1)
    turf = ' '.join(f'Q{x - r / 7} {-r * .3} {x - 2 * r / 7} {-r * .1}' for x in spread(r * 1.02, -r * 1.02, 8)[:-1])
    return Drawing(solid(crag, ROCK), shade(polygon([(r * .1, -10), (r * .08, -r * 1.16), (r * .32, -r * .7), (r * .6, -r * .62), (r * .95, -10)], 8)),
                   line(f'M{-r * .7} {-r * .36} H{-r * .36} M{-r * .24} {-r * .6} H0 M{r * .3} {-r * .44} H{r * .56}', dark(ROCK, .25), 4),
                   solid(f'M{-r * 1.02} {-r * .1} Q{-r * 1.08} {r * .07} {-r * .8} {r * .07} H{r * .8} Q{r * 1.08} {r * .07} {r * 1.02} {-r * .1} {turf} Z', grass))


def cloud_bank(y, colours, seed, size=1, wide=1400):
    places = zip(spread(-wide, wide, int(wide / 62 / size)), scatter(seed, 60, 70, -30, 125, 30))
    puffs = [ellipse(x, y + lift * size, radius * size)[0] for x, (radius, lift) in places]
    return Drawing([flat([one], colours[0]) for one in puffs], flat(rect(0, -760, 2 * wide, 760 + y), blend(*colours)))


def backdrop(theme):
    haze = theme.sky[2]
    hamlet = Drawing(tower(90, 190, theme.cloth).at(-50, 0), tower(70, 130, BERRY).at(45, 0), pine().at(130, 0, .6), island(380, theme.grass))
    grove = Drawing(pine().at(-50, 0, .7), tree(theme.leaves).at(35, 0, .6), island(280, theme.grass))
    lights = Drawing([sign(SPARK, GLOW, x, y, 10 + i % 4 * 7, .85) for i, (x, y) in enumerate(scatter(4, 70, -1300, 60, 1300, 710))],
                     moon(70).at(560, 340)) if theme.is_dusk else sun(80).at(560, 340)
    rainbow = Drawing(line(polyline(around(40, radius, radius, 0, 180)), light(colour, .4), 27, .5)
                      for radius, colour in zip(spread(760, 652, 5), (BERRY, ORANGE, GOLD, LIME, LILAC))).at(-160, -400)
    far = [mix(theme.cloud[0], haze, share) for share in (.55, .3)]
    return Drawing(flat(rect(0, -300, 2660, 1030), blend(*theme.sky)), lights, not theme.is_dusk and rainbow,
                   [cloud(*theme.cloud).at(x, y, size).fade(.55) for x, y, size in ((-1120, 430, 1.3), (-560, 250, .8), (150, 560, 1), (930, 180, 1.1))],
                   hamlet.at(-760, 190, .5).tint(haze, .5), grove.at(60, 130, .4).tint(haze, .58), hamlet.flip().at(1090, 330, .36).tint(haze, .55),
                   cloud_bank(-230, (far[0], far[0]), 1, .7), cloud_bank(-340, (far[1], theme.cloud[1]), 2))


# ---- The towers. The dog's wheel runs on the origin; their feet are lost in the clouds. ----

def shaft(theme, wide):
    r = wide / 2
    corbels = [solid(arch(x, 0, 26, 34), dark(theme.stone, .08), 2.4).stretch(1, -1).at(0, -44) for x in spread(-r + 8, r - 8, int(wide / 38))]
    return Drawing(curved(rect(0, FOOT, wide, -30 - FOOT), theme.stone),
                   bricks(-r + 6, FOOT + 10, r - 6, -90, dark(theme.stone, .2), int(wide / 8), 36, wide),
                   shade(rect(0, -92, wide, 50), .12), corbels,
                   curved(rect(0, -52, wide + 44, 40, 10), theme.cloth), dots([(x, -33) for x in spread(-r, r, int(wide / 34))], 5, GOLD),
                   box(0, -18, wide + 60, 18, GOLD, 8))


def doorway(theme):
    return Drawing(solid(arch(0, -338, 142, 182), mix(theme.stone, theme.cloth, .35)),
                   plain(arch(0, -338, 112, 164), blend(NAVY, '#3a2a66'), NAVY), glow(0, -290, 56, GLOW, .7),
                   curved(taper(0, -384, 110, 170, 32, 8), dark(theme.stone, .08)), box(0, -356, 196, 20, theme.cloth, 7),
                   ball(0, -118, 36, GOLD), plain(ellipse(0, -118, 28), theme.cloth))


def perch():
    return Drawing(rod('M112 -4 V130 M92 130 H150', WOOD, 7), flag(BERRY, 0).at(112, 112, .9))


def ivy(theme):
    return [bush(theme.leaves, WHITE).at(x, y, size) for x, y, size in ((-96, -346, .36), (98, -346, .3))]


def regular_pillar(theme):
    return Drawing(perch(), shaft(theme, 200), doorway(theme), ivy(theme))


def end_pillar(theme):
    turret = Drawing(curved(rect(0, FOOT + 30, 124, -110 - FOOT), theme.stone), bricks(-56, FOOT + 40, 56, -140, dark(theme.stone, .2), 16, 30, 3),
                     tower(124, 170, BERRY, theme.stone).at(0, -150))
    return Drawing(glow(0, 120, 330, GLOW, .7), tower(170, 190, theme.cloth, theme.stone, None).at(0, -20, .72), crown().at(0, 296, .7),
                   turret.at(235, -30).mirrored(), bunting(470, 46).at(0, 10), perch(), shaft(theme, 340), doorway(theme), ivy(theme),
                   Drawing(solid('M-28 0 V-150 L0 -128 L28 -150 V0 Z', BERRY), sign(CROWN, GOLD, 0, -60, 38), rod('M-34 0 H34', GOLD, 5))
                   .at(122, -110).mirrored())


def rope_height(x):
    return -46 * max(0, 1 - ((x + SPAN / 2) / 200) ** 2)


def rope():
    points = [(x, rope_height(x) - 5) for x in spread(-SPAN + 110, -110, 25)]
    colours = BERRY, GOLD, WHITE, TEAL
    pennants = [solid(polygon([a, b, ((a[0] + b[0]) / 2, (a[1] + b[1]) / 2 - 38)], 3), colours[i % 4], 2.2)
                for i, (a, b) in enumerate(zip(points[2:-2:3], points[4::3]))]
    return Drawing(pennants, rod(polyline(points), OAK, 8),
                   line(' '.join(f'M{x - 2} {y - 3} L{x + 2} {y + 3}' for x, y in points), WALNUT, 2.2))


def warning(theme):
    """Behind the falling dog of a lost level."""
    pillar = regular_pillar(theme).at(0, 0, .42)
    torn = rod('M-280 -26 Q-200 -52 -140 -36 M280 -26 Q200 -40 176 -96', OAK, 4)
    return Drawing(flat(rect(0, -110, 910, 220), blend(*theme.sky[1:])), cloud(*theme.cloud).at(-60, 50, .5).fade(.6),
                   cloud(*theme.cloud).at(190, 40, .4).fade(.6), torn, pillar.at(-326, -22), pillar.at(326, -22),
                   cloud_bank(-128, theme.cloud, 3, .34, 470)).inside(rect(0, -110, 910, 220))


for look in DAY, DUSK:
    folder = f'Skydash/{look.name}'
    save(f'{folder}/BG', backdrop(look), 2640, 1440, scale=.5)
    save(f'{folder}/Tree', [tree(look.leaves, None if look.is_dusk else BERRY).at(-6, 0, .42), island(150, look.grass)], 200, 320)
    save(f'{folder}/Cloud', [cloud(*look.cloud).at(-120, -110, 1.9), cloud(*look.cloud).flip().at(130, -125, 1.8)], 760, 260)
    save(f'{folder}/RegularPillar', regular_pillar(look), -180, -600, 180, 180)
    save(f'{folder}/EndPillar', end_pillar(look), -360, -600, 360, 400)
    save(f'{folder}/Warning', warning(look), 900, 210)

save('Skydash/rope', rope(), -SPAN, -110, 0, 10)
save('Skydash/start', [Drawing(rod('M-90 0 V330 M90 0 V330', WHITE, 9), bunting(180, 22).at(0, 326), ball(-90, 338, 12, GOLD), ball(90, 338, 12, GOLD)).at(0, -8, 1.1),
                       island(620, LIME).at(-200, -22), tufts([(-420, -34), (-250, -44), (-120, -36)]),
                       [bloom(x, y, 9, colour) for x, y, colour in ((-460, -24, WHITE), (-330, -42, PINK), (-170, -30, WHITE))],
                       box(0, -24, 250, 24, OAK, 7)], -560, -430, 140, 390)
save('Skydash/door', [solid(arch(0, -82, 112, 164), WOOD),
                      Drawing(line('M-28 -82 V90 M0 -82 V90 M28 -82 V90', dark(WOOD, .26), 2.4), rod('M-70 -48 H70 M-70 18 H70', GOLD, 6)).inside(arch(0, -82, 106, 160)),
                      ball(34, -16, 8, GOLD)], 120, 172)
save('Skydash/balloon', air_balloon().at(0, -135), 220, 290)


# ---- The wheel, and the bird ----

def wheel():
    spokes = ' '.join(f'M0 0 L{x} {y}' for x, y in around(8, 40))
    return Drawing(rod(spokes, GOLD, 4), rod(ellipse(0, 0, 50), BERRY, 13), rod(ellipse(0, 0, 39), GOLD, 5),
                   dots(around(8, 50, first=22), 2.6, WHITE, .85), ball(0, 0, 13, ROYAL), sign(STAR, GOLD, 0, 0, 15))


save('Skydash/wheel', wheel(), 124, 124)
save('Skydash/fork', [rod('M0 0 V84', STEEL, 9), ball(0, 0, 8, STEEL), solid('M-52 92 Q0 78 52 92 Q58 74 30 68 H-30 Q-58 74 -52 92 Z', WALNUT)], 130, 200)
save('Skydash/bird', [rod('M-6 16 V2 H2 M10 16 V2 H18', ORANGE, 3), solid('M-24 44 L-60 60 L-54 42 L-24 24 Z', dark(SKY, .2)),
                      solid('M36 62 L52 56 L36 50 Z', GOLD, 2), solid('M-34 42 Q-12 48 -6 62 C6 88 42 76 39 48 C42 2 -28 -2 -34 42 Z', SKY),
                      flat('M20 48 Q30 50 36 44 C34 24 22 14 4 14 Q18 30 20 48 Z', CREAM), dot(23, 61, 4.4, INK), dot(22, 63, 1.6, WHITE)], 130, 170)
save('Skydash/wing', solid('M4 6 C-6 22 -32 16 -48 6 Q-42 -2 -36 -2 Q-36 -10 -26 -10 C-14 -20 8 -10 4 6 Z', ROYAL, 2.4), 104, 48)

save('Skydash/Skydash_Header', [cloud().at(-290, -52, .66), cloud().flip().at(290, -52, .66), solid(rect(0, -58, 580, 116, 52), GOLD),
                                solid(rect(0, -48, 560, 96, 44), '#3f8fe0'), gleam('M-236 34 H236', 7, .35)], 760, 150)

stub = Drawing(regular_pillar(DAY), solid(arch(0, -338, 112, 164), WOOD)).inside(rect(0, -420, 400, 620))
save('Skydash/tower', [stub, cloud().at(0, -470, 1.3)], -190, -480, 190, 180)
save('reward_icons/Tower_icon', [tower(110, 130, ROYAL, ORANGE, None).at(-36, -112, .78), wheel().at(50, -40, 1.15)], 250, 250, scale=.6)
