#!/usr/bin/env python3
"""Draws gems and shields, clouds and kites, balloons, and the railway's terraces: tools/sprites/variants.py"""
import math
import random
import sys
from pathlib import Path

sys.dont_write_bytecode = True
from cards import RANKS, SUITS

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites'


def write(name, width, height, *shapes):
    """A picture around 0 0."""
    path = SPRITES / f'{name}.svg'
    path.parent.mkdir(exist_ok=True)
    inside = ''.join(f'  {shape}\n' for shape in shapes)
    path.write_text(f"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='{height}' viewBox='0 0 {width} {height}'>\n"
                    f"<g transform='translate({width / 2:g} {height / 2:g})'>\n{inside}</g>\n</svg>\n")


def fall(name, top, bottom):
    return (f"<defs><linearGradient id='{name}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
            f"<stop offset='1' stop-color='{bottom}'/></linearGradient></defs>")


def outline(points):
    return 'M' + ' L'.join(f'{x:.1f} {y:.1f}' for x, y in points) + ' Z'


def path(d, fill, rim=None, width=3, more=''):
    stroke = f" stroke='{rim}' stroke-width='{width}' stroke-linejoin='round' stroke-linecap='round'" if rim else ''
    return f"<path d='{d}' fill='{fill}'{stroke}{more}/>"


def circle(x, y, radius, fill, more=''):
    return f"<circle cx='{x:.1f}' cy='{y:.1f}' r='{radius:.1f}' fill='{fill}'{more}/>"


def around(degrees, radius):
    """Clockwise from the top."""
    return radius * math.sin(math.radians(degrees)), -radius * math.cos(math.radians(degrees))


# ---- Gems. A shield's slots are the slices of a cake, each drawn around its own middle, 30 from that of the shield. ----

GEMS = dict(blue=('#bfeaff', '#58b9f7', '#2a74d6', '#173f86'), green=('#d5fbb4', '#6fdc5c', '#2c9e45', '#165a2c'))


def cut(points, colors):
    pale, light, deep, rim = colors
    cx, cy = (sum(values) / len(points) for values in zip(*points))
    table = [(cx + (x - cx) * .55, cy + (y - cy) * .55) for x, y in points]
    shapes = [path(outline(points), deep, rim, 3.5)]
    for i, (a, b) in enumerate(zip(points, points[1:] + points[:1])):
        towards_light = -(a[0] + b[0] - 2 * cx) - (a[1] + b[1] - 2 * cy)
        color = pale if towards_light > 22 else light if towards_light > -12 else deep
        shapes.append(path(outline([a, b, table[(i + 1) % len(table)], table[i]]), color))
    return shapes + [path(outline(table), light, pale, 1.2), circle(cx - 3, cy - 3, 2.6, '#ffffff')]


def slice_of(count, index):
    middle, half = index * 360 / count, 180 / count
    steps = 3 if count == 3 else 2
    points = [around(middle + (half - 5) * (2 * step / steps - 1), 46) for step in range(steps + 1)]
    points += [around(middle + half - 14, 17), around(middle - half + 14, 17)]
    x0, y0 = around(middle, 30)
    return [(x - x0, y - y0) for x, y in points]


for name, colors in GEMS.items():
    write(f'gems/{name}', 56, 56, circle(0, 0, 27.5, '#ffffff', " opacity='.9'"), *cut([around(i * 60, 24) for i in range(6)], colors))
    write(f'gems/emblem_{name}', 34, 34, circle(0, 0, 16, '#8f5a12'), circle(0, 0, 14, '#f6c453'), circle(0, 0, 11, colors[3]),
          circle(0, 0, 9.5, colors[1]), circle(-3, -3, 3, colors[0]))
for count in (3, 5):
    for index in range(count):
        write(f'gems/empty_{count}_{index}', 84, 84, path(outline(slice_of(count, index)), '#2a2440', '#15122a', 3))
        for name, colors in GEMS.items():
            write(f'gems/{name}_{count}_{index}', 84, 84, *cut(slice_of(count, index), colors))
for name, colors in GEMS.items():
    write(f'gems/disc_{name}', 120, 120, fall('gold', '#ffe08a', '#e8992c'), circle(0, 0, 59, '#6b3f0c'), circle(0, 0, 56.5, 'url(#gold)'),
          circle(0, 0, 51, colors[3]), circle(0, 0, 49.5, colors[1]),
          *(circle(*around(i * 30, 53.8), 1.7, '#8f5a12') for i in range(12)))

# ---- Clouds: puffs all around the cards that they hide ----


def cloud(name, corners):
    random.seed(name)
    puffs = []
    for (x0, y0), (x1, y1) in zip(corners, corners[1:] + corners[:1]):
        steps = max(1, round(math.hypot(x1 - x0, y1 - y0) / 66))
        puffs += [(x0 + (x1 - x0) * i / steps, y0 + (y1 - y0) * i / steps, random.uniform(46, 60)) for i in range(steps)]
    width, height = (2 * round(max(abs(point[axis]) for point in corners) + 84) for axis in (0, 1))

    def body(color, more=0, down=0):
        return [circle(x, y + down, radius + more, color) for x, y, radius in puffs] + [path(outline(corners), color)]

    curls = [path(f'M{x - radius * .6:.1f} {y - 6:.1f} a{radius * .62:.1f} {radius * .55:.1f} 0 0 1 {radius * 1.2:.1f} 0', 'none', '#cfe4f8', 5)
             for x, y, radius in puffs if y > 0]
    write(f'clouds/front{name}', width, height, *body('#7fb0e0', 4), *body('#d3e7fa'), *body('#ffffff', -7, -5), *curls)
    write(f'clouds/back{name}', width, height, *body('#9cc4ec', 14, 8))


def block(across, down):
    x, y = across * 54 - 28, (67 + (70 if down == 2 else 45 * (down - 1))) - 30
    return [(-x, -y), (x, -y), (x, y), (-x, y)]


for across, down in ((2, 2), (2, 3), (2, 4), (3, 2), (3, 3), (4, 2), (3, 4), (4, 3), (4, 4)):
    cloud(f'_{across}x{down}', block(across, down))
cloud('Circle', [around(i * 30, 150) for i in range(12)])
cloud('TriangleUp', [(-30, -120), (30, -120), (150, 120), (-150, 120)])
cloud('TriangleDown', [(-150, -120), (150, -120), (30, 120), (-30, 120)])

# ---- The faces of kites ----

for number, rank in enumerate(RANKS.values(), 1):
    write(f'kites/rank_{number}', 64, 64, path(rank, '#22346b', more=" transform='scale(.92)'"))


def suit(name, at='0 0', size=.78):
    return path(SUITS[name]['shape'], SUITS[name]['ink'], more=f" transform='translate({at}) scale({size})'")


for name in SUITS:
    write(f'kites/{name.title()}', 64, 64, suit(name))
for first, second, color, light in (('clubs', 'spades', 'Black', '#4b4b86'), ('diamonds', 'hearts', 'Red', '#f25a72')):
    write(f'kites/{first.title()}and{second.title()}', 64, 64, suit(first, '-13 -6', .46), suit(second, '13 6', .46))
    write(f'kites/{color}', 64, 64, fall('ink', light, SUITS[first]['deep']), circle(0, 0, 27, 'url(#ink)'),
          *(path(SUITS[name]['shape'], '#ffffff', more=f" transform='translate({x} 0) scale(.34)'") for name, x in ((first, -11), (second, 11))))

# ---- Balloons ----

BALLOON = 'M0 -66 C36 -66 58 -38 58 -4 C58 32 28 60 0 64 C-28 60 -58 32 -58 -4 C-58 -38 -36 -66 0 -66 Z'
for number, (light, deep, rim) in enumerate((('#f58196', '#d6405b', '#7d1a30'), ('#ffe08a', '#f0a92e', '#a5690f'),
                                             ('#8ccbfa', '#3378c9', '#1d4a86'), ('#a5ea80', '#3f9a3a', '#22662b'),
                                             ('#b48cf0', '#6a3fb3', '#3d2170')), 1):
    write(f'basket/balloon_{number}', 124, 152, fall('skin', light, deep), path('M0 60 L9 73 H-9 Z', deep, rim),
          path(BALLOON, 'url(#skin)', rim, 4), path('M-46 -22 C-44 -42 -30 -54 -14 -57', 'none', '#ffffff', 6, " opacity='.6'"))

# ---- The railway's terraces. The bed of the rails lies 90 above the middle. ----

for number, (light, deep, edge) in enumerate((('#8fd668', '#4fa84c', '#b5ea8c'), ('#a6dd7c', '#68b75c', '#c9f0a0')), 1):
    random.seed(number)
    crest = 'M-1320 -150' + ''.join(f' q110 {random.uniform(-44, -14) * (-.4 if i % 2 else 1):.0f} 220 0' for i in range(12))
    bushes = []
    for x in range(-1250, 1300, 190):
        x += random.uniform(-50, 50)
        bushes += [circle(x + dx, -136 + dy, radius, color) for dx, dy, radius, color in
                   ((-16, 0, 16, '#3f9a4a'), (14, 1, 14, '#3f9a4a'), (0, -8, 19, '#52b055'), (-5, -14, 8, '#7fd06e'))]
    flowers = [circle(random.uniform(-1300, 1300), random.uniform(-48, 150), 4.5, random.choice(('#ffffff', '#ffe08a', '#f9b5c4')))
               for _ in range(110)]
    write(f'train/terrace_{number}', 2640, 400, fall('grass', light, deep), path(crest + ' V200 H-1320 Z', 'url(#grass)'),
          path(crest, 'none', edge, 6), *bushes,
          "<rect x='-1320' y='-108' width='2640' height='46' fill='#a98a5c'/>",
          "<rect x='-1320' y='-108' width='2640' height='39' fill='#dcc596'/>", *flowers)
