#!/usr/bin/env python3
"""Draws the train race and writes the records of its three stations: tools/sprites/trainrace.py"""

import hashlib
import json
from dataclasses import dataclass

from areas.files import CONTENT, save
from areas.stock import *
from areas.svg import written

BUNDLES = CONTENT / 'downloads/bundles'
HORIZON, FINISH, PLATFORM = 205, 330, 392
SNOW, SANDSTONE, CACTUS = '#f2f6ff', '#e08a52', '#4fa86a'


def emblem(edge, x, y, size, colour):
    return solid(edge, colour, 5).at(x, y, size / 100)


# ---- Trains. They stand on y = 0 and head right. ----

WHEELS = (-232, 20), (-98, 20), (-18, 31), (48, 21), (96, 21)  # place and radius, as in the template TrainRace/Wheels


def wheel():
    return Drawing(plain(ellipse(0, 0, 30), IRON), plain(ellipse(0, 0, 23), dark(BERRY, .45)),
                   line(' '.join(f'M0 0 L{x} {y}' for x, y in around(8, 22)), CORAL, 5), line(ellipse(0, 0, 23), BERRY, 5),
                   ball(0, 0, 8, GOLD))


def engine(colour, trim):
    return Drawing(
        solid(polygon([(104, 40), (122, 40), (136, 8), (108, 8)], 3), trim), line('M114 34 L117 13 M121 30 L127 13', rim_of(trim), 2.5),
        curved(taper(86, 90, 22, 36, 34, 3), IRON), box(86, 120, 46, 13, GOLD, 5),
        solid(arch(48, 90, 28, 24), GOLD), gleam('M42 102 Q43 108 48 109', 3),
        solid(rect(120, 62, 18, 22, 5), GOLD), dot(125, 73, 6, '#fffbe0'),
        solid(rect(106, 44, 26, 52, 13), IRON),
        solid(rect(54, 40, 100, 58, 8), colour), gleam('M22 88 H96', 6), shade(rect(54, 42, 96, 12, 4)),
        [solid(rect(x, 39, 7, 60, 3), GOLD, 2) for x in (36, 74)],
        solid(rect(-20, 34, 70, 82, 6), colour),
        plain(arch(-20, 72, 40, 34), blend('#e6f6ff', '#9fd4f7'), rim_of(colour)), gleam('M-30 80 L-18 98', 5, .8),
        solid('M-64 112 H24 V120 Q-20 138 -64 120 Z', trim), gleam('M-52 121 Q-34 127 -18 127', 3),
        box(30, 26, 178, 15, trim, 5))


def wagon(colour, trim):
    return Drawing(rod('M-66 32 H-52', IRON, 7), solid(rect(-165, 22, 208, 50, 9), colour),
                   plain(rect(-165, 28, 196, 37, 7), dark(colour, .5), rim_of(colour), 1.5), box(-165, 67, 216, 8, trim, 4))


def train(colour, trim):
    return Drawing(wagon(colour, trim), engine(colour, trim))


def on_wheels(drawing, wheels):
    return Drawing(drawing, [wheel().at(x, radius, radius / 31) for x, radius in wheels])


def rails():
    """One sleeper's length, to be repeated."""
    return Drawing(flat(rect(0, -24, 70, 34), '#3a2a30', .16), solid(polygon([(-8, 10), (16, 10), (8, -20), (-18, -20)], 3), WOOD, 2.4),
                   flat(rect(0, 2, 70, 5), '#69708f'), flat(rect(0, -11, 70, 11), '#565c7c'), flat(rect(0, -6, 70, 5), '#dfe5f4'))


def buffer_stop():
    return Drawing(shadow(60, 4, -4), solid(polygon([(-4, -8), (34, -8), (8, 52), (-4, 52)], 3), WALNUT), box(-6, 24, 20, 36, BERRY, 5),
                   flat(rect(-6, 37, 17, 10), WHITE))


def signal():
    return Drawing(shadow(90), box(0, 0, 50, 22, STONE), curved(rect(0, 20, 16, 250, 4), WHITE), ball(0, 278, 13, GOLD),
                   solid(rect(-62, 218, 130, 30, 6), BERRY), flat(rect(-98, 220, 16, 26), WHITE), ball(0, 233, 9, IRON),
                   box(0, 120, 48, 82, IRON, 20), glow(0, 180, 70, '#ff6a70', .8), ball(0, 180, 14, '#ff5560'),
                   dot(0, 143, 13, '#2c5a48'))


def ticket(colour):
    edge = 'M-56 34 H56 V12 C42 12 42 -12 56 -12 V-34 H-56 V-12 C-42 -12 -42 12 -56 12 Z'
    ink = dark(colour, .5)
    return Drawing(shade(edge, .25).at(2, -5), solid(edge, colour, 4.5), flat(rect(0, -25, 74, 50, 7), CREAM),
                   flat(rect(-15, -10, 20, 27, 2) + rect(7, -10, 38, 17, 6) + taper(16, 4, 7, 12, 14) + rect(-15, 15, 26, 5, 2), ink),
                   flat(rect(-15, 3, 10, 9, 2), CREAM), dots([(-15, -13), (3, -14), (18, -14)], 6.5, ink),
                   gleam('M-48 28 H-20', 3)).at(turn=14)


def marker(colour):
    edge = turned('M0 84 C24 84 38 68 38 48 C38 28 14 14 0 -4')
    return Drawing(solid(edge, GOLD, 4), solid(ellipse(0, 47, 27), colour), emblem(CROWN, 0, 47, 38, GOLD),
                   gleam('M-28 62 Q-22 76 -8 78', 4))


def badge_of(colour, *parts):
    return Drawing(plain(ellipse(0, 0, 28), WHITE, rim_of(colour)), solid(ellipse(0, 0, 23), colour, 1), parts)


# ---- The chest. It stands on its origin. ----

def chest_back(colour):
    coins = [(-70, 110), (66, 112), (-36, 120), (34, 122), (0, 128), (-52, 104), (-12, 108), (20, 106), (52, 103)]
    return Drawing(shadow(270, 0, 2), solid(taper(0, 96, 224, 196, 34, 5), dark(colour, .55)),
                   [oval(x, y, 22, 13, GOLD) for x, y in coins])


def chest_front(colour):
    return Drawing(solid(taper(0, 0, 204, 226, 102, 10), colour), line('M-104 36 H104 M-107 68 H107', dark(colour, .25), 3),
                   solid(polygon([(-86, 0), (-62, 0), (-66, 100), (-92, 100)]), GOLD).mirrored(), box(0, 88, 236, 17, GOLD),
                   box(0, -2, 214, 15, GOLD), dots([(x, y) for x in (-76, 76) for y in (28, 52, 76)], 3.5, dark(GOLD, .35)),
                   solid(ellipse(0, 66, 31), GOLD), wheel().at(0, 66, .72))


def chest_lid(colour, frame):
    dome = Drawing(solid('M-116 0 C-116 96 -70 88 0 88 C70 88 116 96 116 0 Z', colour),
                   line('M-110 44 H110', dark(colour, .25), 3),
                   solid('M-92 0 C-92 50 -88 74 -78 84 L-54 88 C-64 70 -66 44 -66 0 Z', GOLD).mirrored(), gleam('M-44 72 H30', 7),
                   box(0, 0, 240, 17, GOLD), emblem(DIAMOND, 0, 42, 44, WATER))
    if frame == 0:
        return dome.at(0, 103)
    lift, dome_high = [(16, .96), (56, .7), (104, .36), (136, .14)][frame - 1]
    inside = Drawing(solid(taper(0, 126, 196, 236, lift - 18, 4), GOLD),
                     frame > 2 and solid(taper(0, 136, 168, 204, lift - 40, 6), dark(BERRY, .15))) if frame > 1 else None
    return Drawing(inside, glow(0, 122, 70 + 20 * frame, GLOW, .9), dome.stretch(1, dome_high).at(0, 103 + lift))


def closed_chest(colour):
    return Drawing(shadow(270, 0, 2), chest_lid(colour, 0), chest_front(colour))


# ---- Boards ----

def board(wide, high, colour, face):
    return Drawing(shade(rect(3, -high / 2 - 9, wide, high, 30), .25), solid(rect(0, -high / 2, wide, high, 30), GOLD, 4),
                   plain(rect(0, -high / 2 + 10, wide - 20, high - 20, 21), face, rim_of(colour)),
                   [ball(x * (wide / 2 - 28), 0, 6, GOLD) for x in (-1, 1)])


def sign_board(colour):
    return board(460, 112, colour, blend(colour, dark(colour, .25)))


def hanging_board(colour):
    return Drawing(rod('M170 40 V300', IRON, 7).mirrored(), sign_board(colour), ball(170, 56, 11, GOLD).mirrored())


def pedestal(colour):
    return Drawing(shadow(330, 0, -14), drum(0, 0, 270, 20, STONE), drum(0, 22, 210, 62, colour), drum(0, 84, 290, 20, STONE))


# ---- The three places ----

def clock(x, y, radius):
    return Drawing(solid(ellipse(x, y, radius), GOLD), plain(ellipse(x, y, radius * .8), WHITE, dark(GOLD, .3), 2),
                   dots([(x + u, y + v) for u, v in around(12, radius * .66)], radius * .045, INK),
                   line(f'M{x - radius * .3} {y + radius * .25} L{x} {y} L{x + radius * .3} {y + radius * .46}', INK, radius * .1))


def pane(x, y, wide, high, glass, frame=WHITE):
    return Drawing(plain(arch(x, y, wide + 12, high + 10), frame), flat(arch(x, y + 5, wide, high), glass),
                   line(f'M{x} {y + 5} V{y + high + 4} M{x - wide / 2} {y + high * .55} H{x + wide / 2}', frame, 4))


def luggage():
    return Drawing(shadow(150), box(0, 0, 124, 54, WALNUT, 9), line('M-34 2 V52 M34 2 V52', GOLD, 7), box(-8, 54, 88, 40, TEAL, 8),
                   rod('M-22 95 Q-8 112 6 95', WALNUT, 5), dot(10, 72, 9, CREAM))


def platform(colour, kerb):
    """Beside the finish line, from the station house to the front."""
    squares = [rect(FINISH + 8 - 16 * (row % 2) - 30, y, 16, 16)[0] for row, y in enumerate(range(-720, 130, 16))]
    joints = ' '.join(f'M{PLATFORM + 40} {y} H{WIDE}' for y in range(-700, 150, 76))
    joints += ' '.join(f' M{x + 70 * (row % 2)} {y} V{y + 76}' for row, y in enumerate(range(-700, 70, 76))
                       for x in range(PLATFORM + 110, WIDE, 140))
    middle, wide = (PLATFORM + WIDE + 40) / 2, WIDE + 40 - PLATFORM
    return Drawing(flat(rect(FINISH - 30, -720, 32, 864), WHITE, .85), flat(squares, INK, .8),
                   shade(rect(PLATFORM - 8, -740, 28, 900, 10), .2),
                   plain(rect(middle, -740, wide, 910, 14), blend(light(colour, .2), dark(colour, .06)), rim_of(colour)),
                   line(joints, dark(colour, .14), 3, .7), solid(rect(PLATFORM + 16, -740, 32, 910, 12), kerb))


def cottage():
    sky = blend('#dff3ff', '#8cc8f5')
    return Drawing(
        shadow(560, 0, 0, 16), box(150, 190, 44, 120, CLAY), solid(rect(0, 0, 470, 180, 4), CREAM), box(0, 0, 482, 30, STONE),
        solid(taper(0, 168, 540, 400, 96, 10), BERRY), line('M-236 200 H236 M-214 232 H214', dark(BERRY, .2), 3),
        [Drawing(pane(x, 56, 56, 76, sky), flower_bed(80).at(x, 34, .62)) for x in (-160, 160)],
        solid(polygon([(-88, 0), (88, 0), (88, 236), (0, 312), (-88, 236)], 4), light(CREAM, .4)),
        rod('M-106 226 L0 320 L106 226', BERRY, 20), clock(0, 228, 42), door(84, 124, LEAF),
        awning(170, BERRY, WHITE, 40, 6).at(0, 128), flag(GOLD).at(0, 326))


def windmill():
    sail = Drawing(rod('M0 0 V96', WOOD, 5), plain(rect(13, 22, 24, 74, 2), WHITE), line('M2 46 H24 M2 70 H24', OAK, 2))
    return Drawing(curved(taper(0, 0, 92, 56, 140, 4), CREAM), solid(arch(0, 136, 68, 44, True), BERRY), solid(arch(0, 0, 26, 42), WOOD),
                   [sail.at(0, 140, 1, 25 + 90 * k) for k in range(4)], ball(0, 140, 8, GOLD))


def viaduct(colour, behind):
    return Drawing(solid(rect(0, 0, 520, 92), colour), [flat(arch(x, 0, 62, 68), behind) for x in spread(-208, 208, 6)],
                   box(0, 86, 540, 13, colour, 3))


def meadow():
    return Drawing(
        band(HORIZON, HIGH, '#58aef3', '#d4f0ff'), sun(60).at(-800, 470),
        hills([330, 390, 310, 370, 400, 330, 380], '#b4dfc8', '#a5d8b4'), viaduct(STONE, '#a9dab8').tint('#cfe9e0', .3).at(-130, 222),
        hills([300, 320, 285, 215, 235, 300, 280], '#9bd884', '#7cc768'), windmill().at(-610, 275, .95),
        [tree(colour, fruit, x).at(x, y, size) for x, y, size, colour, fruit in
         [(-1130, 220, .8, LEAF, None), (-900, 210, .62, LIME, BERRY), (-790, 225, .42, LEAF, None), (-430, 215, .4, LEAF, None),
          (250, 205, .5, LIME, None), (380, 190, .72, LEAF, BERRY), (1060, 180, .95, LEAF, None)]],
        hills([HORIZON] * 3, '#8fd66c', '#4faa4c'), fence(2800).at(-460, 168, .6),
        tufts(scatter(3, 70, -WIDE, -700, 270, 130)),
        [bloom(x, y, 9, [WHITE, PINK, GOLD][i % 3]) for i, (x, y) in enumerate(scatter(5, 70, -WIDE, -700, 270, 130))],
        platform(STONE, GOLD), cottage().at(690, 120, .95), lamp_post().at(432, 112, .8), flower_urn().at(950, 70, .7),
        luggage().at(1080, -200))


def cactus():
    return Drawing(shadow(70), rod('M0 56 H-30 Q-38 56 -38 66 V96', CACTUS, 20), rod('M0 78 H28 Q36 78 36 88 V118', CACTUS, 20),
                   curved(arch(0, 0, 34, 150), CACTUS), line('M-6 10 V132 M7 10 V132', dark(CACTUS, .2), 2), bloom(0, 150, 10))


def mesa(wide, high, colour):
    w = wide / 2
    edge = polygon([(-w * 1.5, 0), (-w * 1.06, high * .4), (-w, high), (w * .1, high), (w * .2, high * .88), (w, high * .88),
                    (w * 1.08, high * .38), (w * 1.5, 0)], 8)
    return Drawing(flat(edge, blend(light(colour, .12), dark(colour, .08))),
                   shade(polygon([(w * .55, high * .87), (w * .98, high * .87), (w * 1.08, high * .38), (w * 1.48, 0), (w * .8, 0)]), .12),
                   line(f'M{-w * .96} {high * .72} H{w * .96} M{-w} {high * .5} H{w}', light(colour, .3), 6, .6))


def water_tower():
    return Drawing(rod('M-50 0 L-36 130 M50 0 L36 130 M-47 20 L39 110 M47 20 L-39 110', WALNUT, 8), curved(rect(0, 126, 124, 92, 8), WOOD),
                   line('M-61 148 H61 M-61 196 H61', IRON, 5), solid(polygon([(-74, 216), (74, 216), (0, 262)], 5), TEAL),
                   rod('M-60 140 L-106 120 V104', STEEL, 10))


def mission():
    wall, glass = '#fbe0b4', blend('#3d5f8c', '#27406b')
    return Drawing(
        shadow(560, 0, 0, 16), solid(rect(0, 0, 490, 170, 6), wall), solid(taper(0, 156, 540, 480, 52, 8), CLAY),
        line(' '.join(f'M{x} 160 L{x * .92} 204' for x in range(-240, 241, 30)), dark(CLAY, .22), 3),
        [pane(x, 34, 48, 86, glass, TEAL) for x in (-200, -134, 134, 200)],
        solid(turned('M0 340 C40 340 52 312 54 290 C80 290 94 270 94 240 V0 H0'), light(wall, .35)),
        plain(arch(0, 262, 48, 56), '#7a4a52'), solid('M-17 272 C-10 280 -16 304 0 304 C16 304 10 280 17 272 Z', GOLD),
        clock(0, 204, 40), door(92, 132, TEAL, CLAY), box(0, 0, 504, 16, CLAY),
        [bunting(150, 22, (TEAL, GOLD, BERRY, WHITE)).at(x, 156) for x in (-170, 170)])


def canyon():
    return Drawing(
        band(HORIZON, HIGH, '#8a6fd0', '#f590a0', '#ffd98a'), sun(96, '#fff0b8').at(-430, 300),
        [mesa(wide, high, '#e59a96').at(x, HORIZON) for x, wide, high in [(-1120, 260, 190), (-170, 190, 105), (120, 90, 150), (1150, 300, 240)]],
        [mesa(wide, high, '#d9744e').at(x, HORIZON - 4) for x, wide, high in [(-850, 250, 250), (-620, 64, 170), (420, 200, 230)]],
        hills([215, 226, 206, 220, 210, 222], '#f7d08e', '#e8a560'),
        [cactus().at(x, y, size) for x, y, size in [(-1100, 170, 1), (-900, 172, .9), (-540, 190, .55), (-270, 180, .7), (40, 195, .45)]],
        water_tower().at(270, 175, .85), ripples(scatter(2, 46, -WIDE, -700, 240, 140), 36, '#c9834a', .4),
        [rock(SANDSTONE).at(x, y, .16) for x, y in scatter(7, 26, -WIDE, -700, 260, 150)],
        platform('#eab58a', TEAL), mission().at(690, 120, .95), lamp_post(WALNUT).at(432, 112, .8),
        Drawing(cactus().at(0, 60, .6), pot()).at(950, 60, .8), luggage().at(1080, -200))


def peak(wide, high, colour):
    w = wide / 2
    cap = [(0, high), (w * .36, high * .64), (w * .17, high * .7), (w * .05, high * .56), (-w * .12, high * .7), (-w * .38, high * .62)]
    return Drawing(flat(polygon([(-w, 0), (0, high), (w, 0)], 6), blend(colour, light(colour, .15))), flat(polygon(cap, 4), SNOW),
                   shade(polygon([(0, high), (w, 0), (w * .2, 0), (w * .05, high * .56)]), .18))


def snowy_pine():
    tiers = [(0, 150, 100), (62, 116, 90), (118, 80, 84)]
    return Drawing(box(0, -14, 20, 24, WALNUT), [
        Drawing(solid(polygon([(-wide / 2, y), (wide / 2, y), (0, y + high)], 6), '#2c7a72'),
                flat(polygon([(-wide * .3, y + high * .4), (-wide * .1, y + high * .5), (0, y + high * .36), (wide * .14, y + high * .5),
                              (wide * .3, y + high * .4), (0, y + high)], 4), SNOW)) for y, wide, high in tiers])


def snowman():
    return Drawing(shadow(100), oval(0, 40, 46, 42, SNOW), oval(0, 102, 32, 30, SNOW), rod('M-26 78 Q0 66 26 78 M16 74 L22 48', BERRY, 9),
                   dots([(-12, 108), (10, 108), (0, 50), (0, 30)], 4, INK), solid(polygon([(-2, 103), (-2, 94), (-30, 96)]), ORANGE, 2),
                   box(0, 126, 44, 30, INK), box(0, 122, 66, 8, INK))


def terminus():
    wall, lit = '#d9d2ee', blend('#fff3c0', '#ffc45e')
    return Drawing(
        shadow(580, 0, 0, 16), solid(rect(0, 0, 440, 176, 4), wall), solid(taper(0, 170, 460, 400, 56, 8), ROYAL),
        solid(taper(0, 210, 420, 396, 20, 9), SNOW), [pane(x, 40, 46, 92, lit) for x in (-146, 146)],
        [Drawing(tower(84, 214, ROYAL, wall), pane(0, 120, 26, 48, lit), pane(0, 40, 26, 48, lit)).at(x, 0) for x in (-232, 232)],
        solid(arch(0, 0, 216, 306), light(wall, .4)), line('M-106 212 C-96 334 96 334 106 212', SNOW, 16),
        glow(0, 80, 170, GLOW, .6), pane(0, 0, 124, 156, lit, GOLD), clock(0, 228, 44), emblem(CROWN, 0, 340, 66, GOLD))


def summit():
    aurora = 'M-1280 470 C-900 640 -640 360 -260 470 C60 560 300 470 640 560 V720 C300 640 60 720 -260 640 C-640 540 -900 780 -1280 640 Z'
    return Drawing(
        band(HORIZON, HIGH, '#1a2460', '#3c4aa6', '#8f86d8'), flat(aurora, fading('#6ff0c8', 0, .5)),
        dots(scatter(1, 70, -WIDE, 300, WIDE, 710), 2.6, WHITE, .9), moon(44).at(-640, 455),
        [peak(wide, high, '#6673c4').at(x, HORIZON) for x, wide, high in [(-1150, 620, 300), (-420, 520, 220), (-60, 380, 130), (1100, 640, 360)]],
        [peak(wide, high, '#4d59a8').at(x, HORIZON) for x, wide, high in [(-820, 560, 270), (320, 560, 290)]],
        hills([225, 208, 228, 206, 222, 210], '#e4ebff', '#a9b8ec'),
        [snowy_pine().at(x, y, size) for x, y, size in [(-1120, 185, 1), (-930, 180, .85), (-830, 196, .55), (-520, 198, .5),
                                                        (-440, 190, .68), (150, 198, .5), (330, 185, .8), (1100, 180, 1.1)]],
        snowman().at(-220, 175, .62), ripples(scatter(2, 40, -WIDE, -700, 240, 140), 44, WHITE, .6),
        platform('#bdb8e2', SNOW), terminus().at(690, 116, .92), glow(432, 318, 110, GLOW, .7), lamp_post().at(432, 112, .8),
        snowy_pine().at(960, 50, .7), luggage().at(1080, -200), dots(scatter(9, 90, -WIDE, -700, WIDE, 700), 4, WHITE, .7))


@dataclass
class Station:
    scenery: Drawing
    colour: str  # of its boards, its chest and the player's train
    trim: str
    rivals: str
    ticket: str


STATIONS = [Station(meadow(), BERRY, GOLD, '#4f9be0', CORAL), Station(canyon(), TEAL, GOLD, '#7f74d6', TEAL),
            Station(summit(), PURPLE, GOLD, '#3f8fb5', PURPLE)]
TRAIN, CHEST = (-280, 0, 140, 140), (-160, -30, 160, 290)


def write_station(number, station):
    bundle, colour = BUNDLES / f'trainrace_station_{number}', station.colour

    def sprite(name, drawing, frame):
        path = f'TrainRace/Station{number}/{name}'
        save(bundle / f'sprites/{path}.svg', written(drawing, frame))
        return path

    def built_in(name, drawing, frame):
        """The home screen's icon needs these before any download."""
        save(CONTENT / f'sprites/trainrace/{name}_{number}.svg', written(drawing, frame))
        return f'trainrace/{name}_{number}'

    ticket_icon = built_in('ticket', ticket(station.ticket), (-68, -68, 68, 68))
    record = {
        'Station': number,
        'TrainPlayerBody': sprite('train', train(colour, station.trim), TRAIN),
        'StationBackground': sprite('background', station.scenery, (-WIDE, -HIGH, WIDE, HIGH)),
        'StationBoard': sprite('board', hanging_board(colour), (-240, -70, 240, 290)),
        'StationNameBoard': sprite('name_board', sign_board(colour), (-240, -70, 240, 70)),
        'RewardPanel': sprite('panel', board(500, 180, colour, blend('#fffaf0', '#f6e6c8')), (-260, -104, 260, 104)),
        'RewardPillar': sprite('pillar', pedestal(colour), (-180, -50, 180, 160)),
        'StationChestBox': sprite('chest', closed_chest(colour), CHEST),
        'ChestBoxBase': sprite('chest_back', chest_back(colour), CHEST),
        'ChestBoxBaseFront': sprite('chest_front', chest_front(colour), CHEST),
        'ChestBoxLidFrames': [sprite(f'lid_{frame}', chest_lid(colour, frame), CHEST) for frame in range(5)],
        'ChestReward': sprite('chest_open', Drawing(chest_back(colour), chest_lid(colour, 4), chest_front(colour)), CHEST),
        'PositionMarker': sprite('marker', marker(colour), (-48, -8, 48, 88)),
        'TicketIcon': ticket_icon,
        'TicketSpriteAsset': ticket_icon,
        'OpponentsToken': sprite('rival', train(station.rivals, STEEL), TRAIN),
        'DashboardIcon': built_in('engine', on_wheels(engine(colour, station.trim), WHEELS[2:]), (-70, -6, 140, 140)),
        'TimerBackground': sprite('timer', Drawing(
            solid(rect(0, -29, 240, 58, 29), GOLD), plain(rect(0, -23, 228, 46, 23), dark(colour, .55))), (-124, -32, 124, 32)),
    }
    name = f'TrainRaceStationConfig_{number}'
    save(bundle / f'records/{name}.json', json.dumps(record, indent=2) + '\n')
    save(bundle / 'bundle.json', '{ "Labels": ["TrainRace"] }\n')
    return {'AssetGUID': hashlib.sha256(name.encode()).hexdigest()[:32]}


def main():
    catalog = {f'station{number}Config': write_station(number, station) for number, station in enumerate(STATIONS, 1)}
    save(CONTENT / 'TrainRace/TrainRaceStationCatalog.json', json.dumps(catalog, indent=2) + '\n')
    for name, drawing, frame in [('wheel', wheel(), (-32, -32, 32, 32)), ('rails', rails(), (-30, -26, 30, 14)),
                                 ('buffer', buffer_stop(), (-30, -16, 40, 64)), ('signal', signal(), (-135, -15, 75, 295)),
                                 ('cloud', cloud(), (-135, -5, 135, 105)),
                                 ('smoke', Drawing(dots([(-10, -6), (12, -4), (0, 10)], 18, WHITE)), (-32, -32, 32, 32))]:
        save(BUNDLES / f'trainrace/sprites/TrainRace/{name}.svg', written(drawing, frame))
    for name, drawing in [('start', badge_of(LEAF, flat(polygon([(-8, -13), (14, 0), (-8, 13)], 3), WHITE))),
                          ('failed', badge_of(BERRY, line('M-9 -9 L9 9 M9 -9 L-9 9', WHITE, 7)))]:
        save(CONTENT / f'sprites/trainrace/badge_{name}.svg', written(drawing, (-31, -31, 31, 31)))


if __name__ == '__main__':
    main()
