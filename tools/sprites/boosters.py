#!/usr/bin/env python3
"""Draws what comes in series: the dice's faces and its tumble, and the six pouches of a win streak: tools/sprites/boosters.py"""
import math
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites'
ROUND = "stroke-linejoin='round' stroke-linecap='round'"
GOLD = ('#ffe08a', '#f0a92e')


def write(name, width, height, gradients, shapes):
    defs = ''.join(f"    <linearGradient id='{id}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
                   f"<stop offset='1' stop-color='{bottom}'/></linearGradient>\n" for id, (top, bottom) in gradients.items())
    file = SPRITES / f'{name}.svg'
    file.parent.mkdir(exist_ok=True)
    file.write_text(f"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='{height}' viewBox='0 0 {width} {height}'>\n" +
                    (f'  <defs>\n{defs}  </defs>\n' if defs else '') + ''.join(f'  {shape}\n' for shape in shapes) + '</svg>\n')


# ---- The dice ----

CORNERS = [(-1, -1), (1, 1), (1, -1), (-1, 1)]
PIPS = {1: [(0, 0)], 2: CORNERS[:2], 3: CORNERS[:2] + [(0, 0)], 4: CORNERS, 5: CORNERS + [(0, 0)], 6: CORNERS + [(-1, 0), (1, 0)]}

for value, pips in PIPS.items():
    radius = 30 if value == 1 else 20
    write(f'boosters/dice_{value}', 256, 256, {'side': ('#a77ae6', '#6a3fb3'), 'gold': GOLD}, [
        "<rect x='16' y='28' width='224' height='224' rx='52' fill='#0f1838' opacity='0.3'/>",
        "<rect x='16' y='10' width='224' height='230' rx='52' fill='#3d2170'/>",
        "<rect x='25' y='19' width='206' height='212' rx='44' fill='#53309a'/>",
        "<rect x='25' y='19' width='206' height='198' rx='44' fill='url(#side)'/>",
        f"<path d='M40 84 V66 Q40 34 72 34 H110' fill='none' stroke='#ffffff' stroke-width='8' {ROUND} opacity='0.45'/>",
        *(f"<circle cx='{128 + x * 52}' cy='{119 + y * 53}' r='{radius}' fill='url(#gold)' stroke='#3d2170' stroke-width='5'/>"
          for x, y in pips)])

# A cube by its faces: the outward direction, two directions along the face, and its pips.
FACES = [((0, 0, 1), (1, 0, 0), (0, 1, 0), 5), ((0, 0, -1), (1, 0, 0), (0, 1, 0), 2), ((1, 0, 0), (0, 1, 0), (0, 0, 1), 3),
         ((-1, 0, 0), (0, 1, 0), (0, 0, 1), 4), ((0, 1, 0), (1, 0, 0), (0, 0, 1), 6), ((0, -1, 0), (1, 0, 0), (0, 0, 1), 1)]
FRAMES = 12


def turned(point, about_y, about_x):
    x, y, z = point
    x, z = x * math.cos(about_y) + z * math.sin(about_y), z * math.cos(about_y) - x * math.sin(about_y)
    return x, y * math.cos(about_x) - z * math.sin(about_x), z * math.cos(about_x) + y * math.sin(about_x)


for frame in range(FRAMES):
    angle = 2 * math.pi * frame / FRAMES
    rims, sides = [], []
    for *directions, value in FACES:
        out, along, up = (turned(direction, angle + .7, angle + .55) for direction in directions)
        if out[2] < .02:
            continue

        def outline(points):
            return 'M' + ' L'.join(' '.join(f'{128 + 66 * (out[i] + u * along[i] + v * up[i]):.1f}' for i in (0, 1))
                                   for u, v in points) + ' Z'
        light = max(0, min(1, .35 + .3 * out[2] - .45 * out[1] - .25 * out[0]))
        color = '#' + ''.join(f'{round(dark + (bright - dark) * light):02x}' for dark, bright in zip((83, 48, 154), (195, 160, 242)))
        square = [(-1, -1), (1, -1), (1, 1), (-1, 1)]
        rims.append(f"<path d='{outline(square)}' fill='#3d2170' stroke='#3d2170' stroke-width='24' {ROUND}/>")
        sides.append(f"<path d='{outline([(u * .93, v * .93) for u, v in square])}' fill='{color}' stroke='{color}' stroke-width='9' {ROUND}/>")
        for x, y in PIPS[value]:
            ring = [(x * .52 + .2 * math.cos(i * math.pi / 8), y * .52 + .2 * math.sin(i * math.pi / 8)) for i in range(16)]
            sides.append(f"<path d='{outline(ring)}' fill='#ffe08a'/>")
    write(f'boosters/roll_{frame + 1}', 256, 256, {}, rims + sides)

# ---- The pouches: richer from tier to tier ----

CLOTHS = [('#c98f5c', '#8a5a3a', '#5b3f2b'), ('#7fd65a', '#3f9a3a', '#22662b'), ('#6fb7f2', '#3378c9', '#1d4a86'),
          ('#ee6b82', '#c52f4c', '#7d1a30'), ('#a77ae6', '#6a3fb3', '#3d2170'), ('#ffe08a', '#f0a92e', '#a5690f')]
STAR = 'M0 -22 L6.5 -8 L21 -7 L10 3.5 L13 18 L0 10.5 L-13 18 L-10 3.5 L-21 -7 L-6.5 -8 Z'
CROWN = 'M-17 12 L-21 -12 L-9 -3 L0 -19 L9 -3 L21 -12 L17 12 Z'
HEART = 'M0 17 C-30 -4 -14 -24 0 -9 C14 -24 30 -4 0 17 Z'


def body(tier, neck):
    edge = CLOTHS[tier - 1][2]
    metal, metal_edge = ('#e85b74', '#7d1a30') if tier == 6 else ('url(#gold)', '#a5690f')
    shapes = ["<ellipse cx='100' cy='208' rx='76' ry='10' fill='#0f1838' opacity='0.22'/>",
              f"<path d='M{100 - neck} 104 C24 124 12 156 20 180 C28 204 60 206 100 206 C140 206 172 204 180 180 "
              f"C188 156 176 124 {100 + neck} 104 Z' fill='url(#cloth)' stroke='{edge}' stroke-width='7' {ROUND}/>",
              f"<path d='M34 166 C34 150 40 138 50 129' fill='none' stroke='#ffffff' stroke-width='7' {ROUND} opacity='0.4'/>"]
    if tier >= 3:
        shapes.append(f"<path d='M30 183 C44 198 156 198 170 183' fill='none' stroke='{'#d6405b' if tier == 6 else '#f6c453'}' stroke-width='5' {ROUND}/>")
    if tier >= 5:
        shapes += [f"<path transform='translate({x} 163)' d='M0 -11 L8 0 L0 11 L-8 0 Z' fill='#8fe3f5' stroke='#1d4a86' stroke-width='3' {ROUND}/>"
                   for x in (54, 146)]
    sign = HEART if tier <= 2 else STAR if tier <= 4 else CROWN
    return shapes + [f"<path transform='translate(100 158) scale(1.2)' d='{sign}' fill='{metal}' stroke='{metal_edge}' stroke-width='3.5' {ROUND}/>"]


def cord(tier, neck):
    color, edge = ('#e85b74', '#7d1a30') if tier == 6 else ('#f6c453', '#a5690f')
    x = 100 + neck - 4
    line = f'M{100 - neck} 106 Q100 120 {100 + neck} 106 M{x} 108 q16 6 14 26'
    return [f"<path d='{line}' fill='none' stroke='{edge}' stroke-width='14' {ROUND}/>",
            f"<path d='{line}' fill='none' stroke='{color}' stroke-width='7' {ROUND}/>",
            f"<circle cx='{x + 14}' cy='137' r='8' fill='{color}' stroke='{edge}' stroke-width='4'/>"]


def card(angle, is_wild):
    return (f"<g transform='translate(100 150) rotate({angle})'><rect x='-27' y='-140' width='54' height='84' rx='9' fill='#3a4270'/>"
            "<rect x='-24' y='-137' width='48' height='78' rx='7' fill='#ffffff'/>"
            f"<rect x='-20' y='-133' width='40' height='70' rx='4' fill='{'#7c4acb' if is_wild else '#3d55b3'}'/>"
            f"<path transform='translate(0 -108) scale(.72)' d='{STAR if is_wild else CROWN}' fill='url(#gold)'/></g>")


for tier, (light, dark, edge) in enumerate(CLOTHS, 1):
    colors = {'cloth': (light, dark), 'gold': GOLD}
    cloth = f"fill='url(#cloth)' stroke='{edge}' stroke-width='7' {ROUND}"
    back = [f"<ellipse cx='100' cy='76' rx='68' ry='15' fill='{edge}' stroke='{edge}' stroke-width='7'/>"]
    front = body(tier, 52) + [f"<path d='M32 76 C50 94 150 94 168 76 C170 90 160 100 152 108 Q100 120 48 108 C40 100 30 90 32 76 Z' {cloth}/>"] + cord(tier, 52)
    closed = body(tier, 26) + [f"<path d='M74 108 C62 94 52 78 58 68 Q72 62 80 72 Q100 52 120 72 Q128 62 142 68 C148 78 138 94 126 108 Z' {cloth}/>"] + cord(tier, 27)
    count = min(tier, 3)
    cards = [card((i - (count - 1) / 2) * 19, i >= count - (tier - 3)) for i in range(count)]
    write(f'pouch/back_{tier}', 200, 220, {}, back)
    write(f'pouch/front_{tier}', 200, 220, colors, front)
    write(f'pouch/closed_{tier}', 200, 220, colors, closed)
    write(f'reward_icons/Pouch_Open_{tier}', 200, 220, colors, back + cards + front)
