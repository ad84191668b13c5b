#!/usr/bin/env python3
"""Draws the wheel with its fairground, and the track and gifts of the daily bonus: tools/sprites/meta.py"""
import math
import random
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites'
GOLD, GOLD_EDGE = ('#ffe08a', '#f0a92e'), '#a5690f'
WOOD, WOOD_EDGE = ('#d9a066', '#b5763c'), '#6e4420'
BERRY, BLUE, GREEN, PURPLE = (('#f07088', '#c52f4c', '#7d1a30'), ('#6fb7f2', '#3378c9', '#1d4a86'),
                              ('#8fdc6c', '#3f9a3a', '#22662b'), ('#a880e6', '#6a3fb3', '#3d2170'))


def write(name, width, height, gradients, shapes, centred=False):
    defs = ''.join(f"    <linearGradient id='{id}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{colors[0]}'/>"
                   f"<stop offset='1' stop-color='{colors[1]}'/></linearGradient>\n" for id, colors in gradients.items())
    corner = f'{-width / 2:g} {-height / 2:g}' if centred else '0 0'
    file = SPRITES / f'{name}.svg'
    file.parent.mkdir(exist_ok=True)
    file.write_text(f"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='{height}' viewBox='{corner} {width} {height}'>\n" +
                    (f'  <defs>\n{defs}  </defs>\n' if defs else '') + ''.join(f'  {shape}\n' for shape in shapes) + '</svg>\n')


def paint(fill, edge=None, width=6, opacity=1):
    return (f"fill='{fill}'" + (f" stroke='{edge}' stroke-width='{width}' stroke-linejoin='round' stroke-linecap='round'" if edge else '') +
            (f" opacity='{opacity}'" if opacity != 1 else ''))


def path(d, *how, **more): return f"<path d='{d}' {paint(*how, **more)}/>"
def circle(x, y, r, *how, **more): return f"<circle cx='{x:.1f}' cy='{y:.1f}' r='{r:g}' {paint(*how, **more)}/>"
def oval(x, y, rx, ry, *how, **more): return f"<ellipse cx='{x:g}' cy='{y:g}' rx='{rx:g}' ry='{ry:g}' {paint(*how, **more)}/>"
def box(x, y, w, h, r, *how, **more): return f"<rect x='{x:g}' y='{y:g}' width='{w:g}' height='{h:g}' rx='{r:g}' {paint(*how, **more)}/>"
def group(transform, shapes): return f"<g transform='{transform}'>{''.join(shapes)}</g>"


def around(radius, degrees):
    """Clockwise from the top"""
    return radius * math.sin(math.radians(degrees)), -radius * math.cos(math.radians(degrees))


def wedge(radius, half):
    x, y = around(radius, half)
    return f'M0 0 L{-x:.1f} {y:.1f} A{radius} {radius} 0 0 1 {x:.1f} {y:.1f} Z'


def star(x, y, r, *how, **more):
    points = (around(r if i % 2 == 0 else r * 0.48, 36 * i) for i in range(10))
    return path('M' + ' L'.join(f'{x + dx:.1f} {y + dy:.1f}' for dx, dy in points) + ' Z', *how, **more)


def bunting(left, right, y, sag, count, size):
    shapes = [path(f'M{left} {y} Q{(left + right) / 2} {y + 2 * sag} {right} {y}', 'none', WOOD_EDGE, size / 14)]
    for i in range(count):
        t = (i + 0.5) / count
        lean = math.degrees(math.atan2(4 * sag * (1 - 2 * t), right - left))
        light, _, edge = [BERRY, (GOLD[0], None, GOLD_EDGE), BLUE, GREEN, PURPLE][i % 5]
        shapes.append(group(f'translate({left + (right - left) * t:.1f} {y + 4 * sag * t * (1 - t):.1f}) rotate({lean:.1f})',
                            [path(f'M{-size * 0.42:g} 0 H{size * 0.42:g} L0 {size:g} Z', light, edge, size / 16)]))
    return shapes


def tree(x, y, size, leaves, trunk='#8a5a36'):
    return group(f'translate({x} {y}) scale({size})', [box(-7, -50, 14, 50, 4, trunk), circle(0, -84, 46, leaves),
                                                       circle(-15, -98, 17, '#ffffff', opacity=0.18)])


def cloud(x, y, size):
    return group(f'translate({x} {y}) scale({size})', [path('M-80 20 a22 22 0 0 1 8 -42 a38 38 0 0 1 70 -14 a30 30 0 0 1 54 16 a21 21 0 0 1 16 40 Z', '#ffffff', opacity=0.85)])


def tent(x, y, size, cloth, stripe, edge):
    roof = [path(f'M0 -250 Q{a * 0.35} -170 {a} -120 Q{a + 30} -88 {a + 60} -120 Q{(a + 60) * 0.35} -170 0 -250 Z', [cloth, stripe][i % 2], edge, 4)
            for i, a in enumerate(range(-150, 150, 60))]
    walls = [box(a, -125, 50, 125, 0, [stripe, cloth][i % 2], edge, 4) for i, a in enumerate(range(-125, 125, 50))]
    return group(f'translate({x} {y}) scale({size})', walls + [path('M-42 0 Q-14 -50 0 -104 Q14 -50 42 0 Z', edge)] + roof +
                 [path('M0 -250 V-296', 'none', edge, 5), path('M2 -296 l44 13 l-44 13 Z', GOLD[0], GOLD_EDGE, 4)])


# ---- The wheel ----

SLOTS = 8
FIELDS = [BERRY, None, BLUE, None, PURPLE, None, GREEN, None]
write('spin/face', 660, 660, {f'field{i}': colors or ('#fffaf0', '#f6dfb0') for i, colors in enumerate(FIELDS)},
      [group(f'rotate({i * 360 / SLOTS:g})', [path(wedge(324, 180 / SLOTS), f'url(#field{i})', GOLD_EDGE, 5)]) for i in range(SLOTS)] +
      [circle(0, 0, 306, 'none', '#0f1838', 22, opacity=0.16)], centred=True)

BULBS = [around(344, 360 * (i + 0.5) / 24) for i in range(24)]
write('spin/rim', 760, 760, {'gold': GOLD},
      [circle(0, 0, 344, 'none', GOLD_EDGE, 68), circle(0, 0, 344, 'none', 'url(#gold)', 58), circle(0, 0, 344, 'none', BERRY[2], 38),
       circle(0, 0, 344, 'none', BERRY[1], 31)] + [circle(x, y, 10, '#f0c878', BERRY[2], 3) for x, y in BULBS], centred=True)
write('spin/lights', 760, 760, {}, [circle(x, y, r, color, opacity=opacity) for x, y in BULBS[::2]
                                    for r, color, opacity in [(25, '#fff2b0', 0.25), (17, '#fff2b0', 0.5), (10, '#ffffff', 1)]], centred=True)
write('spin/glow', 660, 660, {}, [path(wedge(312, 180 / SLOTS), '#fff6c8', opacity=0.3), path(wedge(312, 180 / SLOTS), 'none', '#ffffff', 11)], centred=True)
write('spin/peg', 36, 44, {'gold': GOLD}, [path('M0 -19 L15 0 L0 19 L-15 0 Z', 'url(#gold)', GOLD_EDGE, 4), path('M-1 -10 L-8 -1', 'none', '#ffffff', 3, opacity=0.8)], centred=True)
write('spin/hub', 150, 150, {'gold': GOLD, 'blue': ('#4c67c9', '#22346b')},
      [circle(0, 6, 68, '#0f1838', opacity=0.25), circle(0, 0, 64, 'url(#gold)', GOLD_EDGE), circle(0, 0, 48, 'url(#blue)', '#16224d', 4),
       path('M-26 20 L-31 -17 L-14 -3 L0 -27 L14 -3 L31 -17 L26 20 Z', 'url(#gold)', GOLD_EDGE, 4)], centred=True)
write('spin/pointer', 90, 130, {'gold': GOLD, 'berry': BERRY},
      [path('M45 124 C30 96 7 70 7 44 A38 38 0 0 1 83 44 C83 70 60 96 45 124 Z', 'url(#gold)', GOLD_EDGE), circle(45, 44, 21, 'url(#berry)', BERRY[2], 5),
       circle(38, 37, 6, '#ffffff', opacity=0.7)])
write('spin/stand', 620, 400, {'gold': GOLD, 'blue': ('#4c67c9', '#22346b')},
      [oval(310, 376, 304, 22, '#0f1838', opacity=0.25), path('M230 6 H390 C400 160 450 270 530 330 H90 C170 270 220 160 230 6 Z', 'url(#blue)', '#16224d', 8),
       box(50, 322, 520, 54, 24, 'url(#gold)', GOLD_EDGE, 7), box(76, 333, 468, 8, 4, '#ffffff', opacity=0.5)])
write('spin/watch', 320, 360, {'gold': GOLD},
      [circle(160, 30, 22, 'none', GOLD_EDGE, 15), circle(160, 30, 22, 'none', GOLD[0], 7), box(136, 44, 48, 34, 9, 'url(#gold)', GOLD_EDGE),
       circle(160, 212, 140, 'url(#gold)', GOLD_EDGE, 8), circle(160, 212, 116, '#fffaf0', '#b97a1c', 5),
       path('M52 150 A124 124 0 0 1 112 96', 'none', '#ffffff', 7, opacity=0.7)] +
      [circle(160 + x, 212 + y, 6 if hour % 3 == 0 else 3.5, '#22346b') for hour in range(12) if hour not in (3, 9) for x, y in [around(99, 30 * hour)]])
write('spin/chain', 28, 48, {}, [oval(14, 24, 9, 17, 'none', GOLD_EDGE, 9), oval(14, 24, 9, 17, 'none', GOLD[0], 4)] +
      [path(line, 'none', color, width) for line in ('M14 0 V9', 'M14 39 V48') for color, width in ((GOLD_EDGE, 10), (GOLD[0], 4))])


def fairground(name, sky, hills, cloth, stripe, planks, night):
    """Drawn at half size. It fills a long phone and a tablet; everybody sees 960 by 540 of the middle."""
    dice = random.Random(3)
    shapes = [box(-660, -360, 1320, 720, 0, 'url(#sky)')]
    shapes += [group(f'rotate({angle})', [path(wedge(900, 7.5), '#ffffff', opacity=0.05 if night else 0.13)]) for angle in range(0, 360, 30)]
    if night:
        shapes += [star(dice.uniform(-650, 650), dice.uniform(-340, 70), dice.uniform(3, 8), GOLD[0], opacity=0.85) for _ in range(90)]
    else:
        shapes += [cloud(-350, -95, 0.7), cloud(255, -20, 0.45), cloud(560, -110, 0.8), cloud(-580, -20, 0.55)]
    shapes += [path('M-660 80 Q-420 20 -180 80 T300 70 T660 60 V360 H-660 Z', hills[0]), path('M-660 130 Q-330 80 0 130 T660 115 V360 H-660 Z', hills[1])]
    shapes += [tree(x, y, size, hills[2]) for x, y, size in [(-610, 140, 0.8), (-215, 128, 0.55), (225, 150, 0.6), (620, 140, 0.85), (470, 138, 0.5)]]
    shapes += [tent(-440, 160, 0.52, BLUE[not night], stripe, BLUE[2]), tent(350, 172, 0.56, cloth[not night], stripe, cloth[2]), tent(545, 165, 0.4, GREEN[not night], stripe, GREEN[2])]
    shapes += [box(-660, 180, 1320, 180, 0, 'url(#planks)')] + [path(f'M{x} 184 L{x * 1.5} 360', 'none', WOOD_EDGE, 2, opacity=0.35) for x in range(-630, 660, 60)]
    shapes += [box(-670, 172, 1340, 14, 0, 'url(#gold)', GOLD_EDGE, 3), oval(0, 236, 250, 40, cloth[1], GOLD[1], 5)]
    shapes += bunting(-660, -330, -232, 34, 9, 30) + bunting(-330, 0, -232, 34, 9, 30) + bunting(0, 330, -232, 34, 9, 30) + bunting(330, 660, -232, 34, 9, 30)
    shapes += [path(f'M{x} -370 V-250 a33 30 0 0 0 66 0 V-370 Z', [cloth[1], stripe][i % 2], cloth[2], 3) for i, x in enumerate(range(-693, 660, 66))]
    write(name, 1320, 720, {'sky': sky, 'planks': planks, 'gold': GOLD}, shapes, centred=True)


fairground('spin/fair', ('#3f9be8', '#d8f1ff'), ('#b4dfb0', '#7fcb6e', '#4fa653'), BERRY, '#fffaf0', WOOD, night=False)
fairground('spin/fair_night', ('#1d1450', '#a25bc4'), ('#563a9c', '#402d80', '#2c2063'), PURPLE, GOLD[0], ('#8a5a52', '#5d3a3e'), night=True)


# ---- The daily bonus ----

def gift(colors):
    return [box(20, 68, 120, 84, 11, 'url(#paper)', colors[2]), box(66, 71, 28, 78, 0, 'url(#gold)'), box(23, 71, 114, 12, 0, colors[2], opacity=0.28),
            star(43, 116, 10, '#ffffff', opacity=0.4), star(117, 116, 10, '#ffffff', opacity=0.4),
            path('M80 44 C62 0 24 4 30 28 C34 44 60 46 80 46 C100 46 126 44 130 28 C136 4 98 0 80 44 Z', 'url(#gold)', GOLD_EDGE),
            path('M66 39 C56 20 43 20 44 28 C46 36 56 39 66 39 Z M94 39 C104 20 117 20 116 28 C114 36 104 39 94 39 Z', GOLD_EDGE, opacity=0.7),
            box(9, 44, 142, 32, 10, colors[0], colors[2]), box(66, 47, 28, 26, 0, 'url(#gold)'), box(20, 51, 36, 6, 3, '#ffffff', opacity=0.55),
            circle(80, 42, 10, 'url(#gold)', GOLD_EDGE, 5)]


for name, colors in [('berry', BERRY), ('blue', BLUE), ('green', GREEN), ('purple', PURPLE)]:
    write(f'daily/gift_{name}', 160, 160, {'paper': colors, 'gold': GOLD}, gift(colors))

write('daily/post', 190, 270, {'wood': WOOD, 'gold': GOLD, 'velvet': ('#5f7ade', '#2f449a')},
      [oval(95, 254, 62, 13, '#0f1838', opacity=0.22), box(78, 40, 34, 214, 10, 'url(#wood)', WOOD_EDGE, 5), box(85, 70, 6, 170, 3, '#ffffff', opacity=0.3),
       path('M52 42 H138 L112 72 H78 Z', WOOD[1], WOOD_EDGE, 5), box(70, 84, 50, 22, 9, 'url(#gold)', GOLD_EDGE, 5),
       box(12, 6, 166, 30, 15, 'url(#velvet)', '#16224d', 5), box(6, 28, 178, 19, 9, 'url(#gold)', GOLD_EDGE, 5),
       path('M58 256 l6 -22 l8 16 l7 -26 l8 28 M106 258 l8 -26 l7 18 l8 -16 l4 24', GREEN[1], GREEN[2], 3)])

SAG = 'M8 12 Q110 92 212 12'
write('daily/rope', 220, 70, {}, [path(SAG, 'none', BERRY[2], 21), path(SAG, 'none', '#e0566f', 14)] +
      [path(f'M{8 + 204 * t - 3:.1f} {12 + 160 * t * (1 - t) + 5:.1f} l6 -10', 'none', GOLD[0], 4) for t in [i / 14 for i in range(1, 14)]])
write('daily/rope_to_come', 220, 70, {}, [circle(8 + 204 * t, 12 + 160 * t * (1 - t), 4.5, '#ffffff', opacity=0.75) for t in [i / 11 for i in range(1, 11)]])
write('daily/cross', 110, 110, {}, [path('M-34 -34 L34 34 M34 -34 L-34 34', 'none', color, width)
                                    for color, width in (('#ffffff', 38), (BERRY[2], 29), ('#e8485f', 19))], centred=True)


def tower(x, width, top, roof):
    return [box(x - width / 2, top, width, 330 - top, 0, '#e8eef8', '#b3c3de', 3), path(f'M{x - width / 2 - 7} {top} L{x} {top - width * 1.3} L{x + width / 2 + 7} {top} Z', roof, '#b3c3de', 3),
            box(x - 5, top + 18, 10, 20, 5, '#b3c3de')]


dice = random.Random(5)
write('daily/garden', 1668, 700, {'sky': ('#62b3f2', '#e2f5ff'), 'lawn': ('#8fd873', '#4ba84c')},
      [box(0, 0, 1668, 700, 0, 'url(#sky)'), cloud(250, 170, 1.2), cloud(760, 140, 0.8), cloud(1130, 190, 1), cloud(1600, 150, 0.7)] +
      tower(1330, 44, 220, '#e9a3b6') + tower(1470, 44, 220, '#a3b9ee') + tower(1400, 60, 185, '#a3b9ee') +
      [path('M0 320 Q260 240 560 315 T1100 310 Q1400 250 1668 320 V700 H0 Z', '#bfe4bd')] +
      [tree(x, 372, size, '#97d09a', '#a8b08a') for x, size in [(70, 0.9), (150, 0.6), (520, 0.7), (900, 0.55), (965, 0.8), (1600, 0.8)]] +
      [path('M0 380 Q420 330 834 372 T1668 360 V700 H0 Z', 'url(#lawn)'), path('M-10 492 Q420 470 834 490 T1678 484 V566 Q1250 586 834 568 T-10 572 Z', '#f3dfb4', '#dcbd84', 5)] +
      bunting(-10, 560, 14, 40, 10, 46) + bunting(1108, 1678, 14, 40, 10, 46) +
      [shape for _ in range(34) for x, y, color in [(dice.uniform(20, 1648), dice.choice([dice.uniform(400, 460), dice.uniform(600, 685)]), dice.choice(['#ffffff', '#ffd0dc', '#fff2b0']))]
       for shape in [circle(x + dx, y + dy, 4.5, color) for dx, dy in (around(6, 72 * i) for i in range(5))] + [circle(x, y, 3.5, GOLD[1])]])

for color, paper, edge in [('yellow', ('#fff0b8', '#ffd976'), '#c98f2a'), ('green', ('#d5f7b8', '#92dd6c'), '#3f9a3a')]:
    for name, width, height in [('tile', 240, 236), ('tile_seven', 300, 492)]:
        write(f'daily/{name}_{color}', width, height, {'paper': paper},
              [box(4, 10, width - 8, height - 12, 30, edge), box(4, 4, width - 8, height - 16, 30, 'url(#paper)', edge, 5),
               path(f'M14 64 V38 Q14 14 38 14 H{width - 38} Q{width - 14} 14 {width - 14} 38 V64 Z', '#ffffff', opacity=0.5)])

# ---- What the device shows beside a reminder ----

TILE = [box(4, 4, 184, 184, 42, 'url(#tile)', '#16224d')]
write('reminders/app_icon_daily_bonus', 192, 192, {'tile': ('#4c67c9', '#22346b'), 'paper': BERRY, 'gold': GOLD}, TILE + [group('translate(24 22) scale(0.9)', gift(BERRY))])
write('reminders/spin_wheel_icon', 192, 192, {'tile': ('#4c67c9', '#22346b'), 'gold': GOLD}, TILE + [group('translate(96 96)', [
    group(f'rotate({45 * i})', [path(wedge(66, 22.5), colors[0] if colors else '#fffaf0')]) for i, colors in enumerate(FIELDS)] +
    [circle(0, 0, 68, 'none', 'url(#gold)', 12), circle(0, 0, 14, 'url(#gold)', GOLD_EDGE, 4)])])
