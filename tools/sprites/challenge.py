#!/usr/bin/env python3
"""Draws the tournament ground of the vozud challenge, and the gift boxes of the boards: tools/sprites/challenge.py"""
import random
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites'
# Light, dark and rim
GOLD, WOOD, STONE = ('#ffe08a', '#f0a92e', '#a5690f'), ('#d9a066', '#b5763c', '#6e4420'), ('#fbf3e2', '#dccbb0', '#94795a')
BERRY, ROYAL, SKY = ('#f07088', '#c52f4c', '#7d1a30'), ('#6480e2', '#3a50ad', '#22346b'), ('#8fcbf7', '#3f88d6', '#1d4a86')
GREEN, PURPLE, SILVER = ('#8fdc6c', '#3f9a3a', '#22662b'), ('#a880e6', '#6a3fb3', '#3d2170'), ('#ffffff', '#c3cde0', '#66739a')
BRONZE, CREAM = ('#f7c08a', '#d07f3c', '#84481a'), ('#fffaf0', '#f1dfbf', '#b0915f')
HALF = 1320  # of the widest window


class Sheet:
    def __init__(self, name, left, top, width, height):
        self.name, self.box, self.fades, self.shapes = name, (left, top, width, height), {}, []

    def __enter__(self): return self

    def __exit__(self, *failure):
        fades = ''.join(f"<linearGradient id='{id}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
                        f"<stop offset='1' stop-color='{bottom}'/></linearGradient>" for (top, bottom), id in self.fades.items())
        file = SPRITES / f'{self.name}.svg'
        file.parent.mkdir(exist_ok=True)
        head = "<svg xmlns='http://www.w3.org/2000/svg' width='{2}' height='{3}' viewBox='{0} {1} {2} {3}'>".format(*self.box)
        file.write_text('\n  '.join([head, f'<defs>{fades}</defs>', *self.shapes]) + '\n</svg>\n')

    def add(self, shape, look, rim=5, opacity=1):
        """`look`: a colour, two for a fade, or three for a fade with a rim"""
        fill = look if isinstance(look, str) else f"url(#{self.fades.setdefault(look[:2], f'f{len(self.fades)}')})"
        edge = f" stroke='{look[2]}' stroke-width='{rim}' stroke-linejoin='round'" if len(look) == 3 and rim else ''
        self.shapes.append(f"<{shape} fill='{fill}'{edge}" + (f" opacity='{opacity}'/>" if opacity < 1 else '/>'))

    def path(self, d, *look, **more): self.add(f"path d='{d}'", *look, **more)
    def rect(self, x, y, w, h, r, *look, **more): self.add(f"rect x='{x:g}' y='{y:g}' width='{w:g}' height='{h:g}' rx='{r:g}'", *look, **more)
    def oval(self, x, y, rx, ry, *look, **more): self.add(f"ellipse cx='{x:.1f}' cy='{y:.1f}' rx='{rx:g}' ry='{ry:g}'", *look, **more)

    def line(self, d, color, width, opacity=1):
        self.shapes.append(f"<path d='{d}' fill='none' stroke='{color}' stroke-width='{width}' stroke-linecap='round' "
                           f"stroke-linejoin='round' opacity='{opacity}'/>")

    def rope(self, d, look, width):
        self.line(d, look[2], width + 9)
        self.line(d, look[0], width)

    def begin(self, transform): self.shapes.append(f"<g transform='{transform}'>")
    def end(self): self.shapes.append('</g>')

    def emblem(self, kind, x, y, size, look, rim=0):
        self.begin(f'translate({x:g} {y:g}) scale({size / 100:g})')
        self.path(EMBLEMS[kind], look, rim)
        self.end()


EMBLEMS = {
    'crown': 'M-42 32 L-50 -26 L-22 -2 L0 -42 L22 -2 L50 -26 L42 32 Z',
    'heart': 'M0 44 C-70 -6 -40 -62 0 -22 C40 -62 70 -6 0 44 Z',
    'diamond': 'M0 -48 L36 0 L0 48 L-36 0 Z',
    'spade': 'M0 -48 C70 4 36 44 6 22 L16 48 H-16 L-6 22 C-36 44 -70 4 0 -48 Z',
    'star': 'M0 -48 L14 -17 L48 -13 L23 10 L30 44 L0 27 L-30 44 L-23 10 L-48 -13 L-14 -17 Z',
}

# ---- The ground, from the back: sky, (castle), stand, (crowd), barrier and arena, (dais and figures) ----

with Sheet('challenge/sky', -HALF, -720, 2 * HALF, 720) as s:
    s.rect(-HALF, -720, 2 * HALF, 720, 0, ('#4fa4ec', '#dff3ff'))
    for radius, opacity in [(230, .14), (160, .2), (96, .9)]:
        s.oval(-300, -450, radius, radius, '#fffbe0', opacity=opacity)
    s.path(f'M-{HALF} -260 Q-1050 -350 -800 -270 T-250 -260 T400 -290 T{HALF} -250 V0 H-{HALF} Z', ('#b5dfc0', '#9fd3b0'))
    s.path(f'M-{HALF} -200 Q-900 -200 -690 -262 Q-560 -290 -400 -240 T300 -215 T{HALF} -230 V0 H-{HALF} Z', ('#8fd482', '#6dbd6a'))

with Sheet('challenge/stand', -HALF, -240, 2 * HALF, 340) as s:
    s.rect(-HALF, -130, 2 * HALF, 230, 0, ('#3a2a4e', '#7a5448'))
    for y in (-52, 2):
        s.rect(-HALF, y, 2 * HALF, 14, 0, WOOD[1], opacity=.7)
    for x in range(-HALF + 30, HALF, 330):
        s.rect(x - 11, -130, 22, 230, 4, WOOD, 4)
    for i, x in enumerate(range(-HALF, HALF, 66)):
        look = BERRY if i % 2 else CREAM
        s.path(f'M{x} -150 h66 v22 a33 27 0 0 1 -66 0 Z', (look[1], look[1], look[2]), 4)
        s.path(f'M{x + 12} -216 h66 l-12 66 h-66 Z', look[:2])
    s.line(f'M-{HALF} -216 H{HALF}', BERRY[2], 8)
    s.rope(f'M-{HALF} -150 H{HALF}', GOLD, 5)


def spectator(s, dice, x):
    skin = dice.choice([('#ffe3cb', '#ffcfae', '#b5714a'), ('#f2c79c', '#e0a878', '#9a5f34'), ('#c08a5c', '#a06c42', '#5e3a1e')])
    coat, hat = dice.sample([BERRY, ROYAL, SKY, GREEN, PURPLE, GOLD], 2)
    hair = dice.choice(['#5b3f2b', '#2b2b3c', '#d98a2b', '#f2d27a', '#e4e4ec'])
    s.begin(f'translate({x} {dice.randint(-5, 5)})')
    cheers = dice.random() < .55
    for side in dice.choice([[-1, 1], [1], [-1]]) if cheers else []:
        s.line(f'M{side * 18} 34 L{side * 33} 4', coat[2], 16)
        s.line(f'M{side * 18} 34 L{side * 33} 4', coat[0], 10)
        s.oval(side * 34, -2, 7, 7, skin, 3)
    s.path('M-27 76 V44 Q-27 20 0 20 Q27 20 27 44 V76 Z', coat, 3.5)
    s.oval(0, 0, 21, 22, skin, 3.5)
    s.path('M-22 0 Q-25 -25 0 -25 Q25 -25 22 0 Q16 -14 2 -13 Q-14 -16 -22 0 Z', hair)
    kind = dice.randrange(5)
    if kind == 0:
        s.path('M-19 -16 L4 -54 L19 -16 Z', hat, 3)
    elif kind == 1:
        s.path('M-27 -13 Q-20 -38 6 -33 Q26 -30 27 -13 Z', hat, 3)
        s.line('M10 -28 Q20 -46 32 -44', '#ffffff', 6)
    for side in (-1, 1):
        s.oval(side * 8, 0, 2.6, 3.2, '#2b2b52')
        s.oval(side * 13, 7, 4, 3, '#f58196', opacity=.6)
    if cheers:
        s.path('M-6 8 H6 Q6 17 0 17 Q-6 17 -6 8 Z', BERRY[2])
    else:
        s.line('M-5 10 Q0 14 5 10', BERRY[2], 2.5)
    s.end()


# Every other one of a row, so that neighbours jump in turns
for number in range(1, 5):
    with Sheet(f'challenge/crowd_{number}', -HALF, -65, 2 * HALF, 150) as s:
        dice = random.Random(number)
        for x in range(-HALF + 44, HALF - 40, 165):
            spectator(s, dice, x + dice.randint(-4, 4))

with Sheet('challenge/arena', -HALF, 40, 2 * HALF, 680) as s:
    dice = random.Random(7)
    s.rect(-HALF, 160, 2 * HALF, 560, 0, ('#8ed46e', '#4fa548'))
    s.path(f'M-{HALF} 236 Q0 190 {HALF} 236 V620 Q0 700 -{HALF} 620 Z', ('#f7e2b4', '#ebc488', '#cfa564'), 6)
    for _ in range(60):
        x, y = dice.uniform(-HALF, HALF), dice.uniform(260, 610)
        s.line(f'M{x:.0f} {y:.0f} h{dice.randint(14, 44)}', '#d2a868', 5, .5)
    s.rect(-HALF, 166, 2 * HALF, 26, 0, '#1d4a2a', opacity=.22)
    s.rect(-HALF - 9, 60, 2 * HALF + 18, 112, 0, WOOD)
    for x in range(-HALF, HALF, 33):
        s.line(f'M{x} 66 V168', WOOD[2], 2.5, .35)
    s.rect(-HALF - 9, 46, 2 * HALF + 18, 22, 0, WOOD)
    cloths = [(ROYAL, 'crown', GOLD), (CREAM, 'heart', BERRY), (PURPLE, 'star', GOLD), (BERRY, 'diamond', CREAM), (CREAM, 'spade', ROYAL)]
    for i, x in enumerate(range(-HALF + 112, HALF, 165)):
        cloth, kind, ink = cloths[i % len(cloths)]
        s.path(f'M{x - 48} 48 h96 v84 l-48 30 l-48 -30 Z', cloth, 4)
        s.rect(x - 52, 43, 104, 13, 6, GOLD, 3)
        s.emblem(kind, x, 102, 52, ink[:2])

with Sheet('challenge/dais', -400, -90, 800, 260) as s:
    s.oval(0, 92, 396, 74, '#7a5220', opacity=.25)
    for rx, y in [(376, 44), (336, 0)]:
        ry = rx * .2
        s.path(f'M-{rx} {y} v38 a{rx} {ry:g} 0 0 0 {2 * rx} 0 v-38 Z', (STONE[1], '#c2ab88', STONE[2]))
        s.oval(0, y, rx, ry, STONE)
    s.oval(0, -1, 300, 54, BERRY)
    s.line('M-276 -1 a276 44 0 1 0 552 0 a276 44 0 1 0 -552 0', GOLD[0], 5)

with Sheet('challenge/pedestal', -130, -24, 260, 190) as s:
    s.oval(0, 144, 126, 20, BERRY[2], opacity=.4)
    s.rect(-84, 10, 168, 116, 6, STONE)
    s.rect(-106, 118, 212, 32, 10, STONE)
    s.rect(-112, -14, 224, 34, 12, STONE)
    s.path('M-54 -16 h108 v84 l-54 32 l-54 -32 Z', ROYAL)
    s.line('M-42 -8 v69 l42 25 l42 -25 v-69', GOLD[0], 4)
    s.emblem('crown', 0, 34, 54, GOLD[:2])

with Sheet('challenge/cup', -170, -190, 340, 380) as s:
    for side in (-1, 1):
        s.rope(f'M{side * 92} -92 C{side * 176} -130 {side * 170} -10 {side * 96} 12 Q{side * 70} 22 {side * 84} 40', GOLD, 15)
    s.path('M-16 50 H16 Q14 112 56 130 H-56 Q-14 112 -16 50 Z', GOLD, 6)
    s.oval(0, 80, 30, 13, GOLD, 6)
    s.rect(-68, 124, 136, 20, 9, GOLD, 6)
    s.rect(-86, 142, 172, 42, 12, PURPLE, 6)
    s.rect(-40, 154, 80, 18, 6, GOLD[:2])
    s.path('M-66 -122 L-80 -168 L-36 -146 L0 -176 L36 -146 L80 -168 L66 -122 Z', GOLD, 6)
    for x, y in [(-80, -168), (0, -176), (80, -168)]:
        s.oval(x, y, 10, 10, BERRY, 4)
    s.path('M-102 -108 H102 C104 10 60 62 0 62 C-60 62 -104 10 -102 -108 Z', ('#ffefae', '#f0a92e', GOLD[2]), 7)
    s.path('M66 -100 H98 C98 8 58 58 0 58 C46 40 68 -10 66 -100 Z', '#d98a1c', opacity=.35)
    s.rect(-114, -126, 228, 28, 14, GOLD, 6)
    s.line('M-78 -76 Q-76 -22 -52 14', '#ffffff', 12, .7)
    s.oval(0, -28, 50, 50, ROYAL, 5)
    s.emblem('star', 0, -29, 74, GOLD[:2])

for name, look in [('berry', BERRY), ('royal', ROYAL)]:
    with Sheet(f'challenge/pennant_{name}', -4, -34, 130, 68) as s:
        s.path('M0 -28 Q34 -34 62 -18 T120 -8 Q92 12 62 10 T0 28 Z', look, 4)
        s.emblem('diamond', 26, -2, 28, GOLD[:2])

with Sheet('challenge/pole', -16, -16, 32, 170) as s:
    s.rect(-5, 0, 10, 150, 4, WOOD, 4)
    s.oval(0, 0, 11, 11, GOLD, 4)

# ---- Gift boxes: for the three winners, and for all others ----


def lid(s, paper, band, rank):
    if rank < 4:
        for side in (-1, 1):
            s.path(f'M0 -4 C{side * 50} -34 {side * 100} -30 {side * 84} -4 Z', band, 6)
    for side in (-1, 1):
        s.path(f'M0 -2 C{side * 20} -66 {side * 76} -70 {side * 66} -30 C{side * 60} -8 {side * 26} -2 0 -2 Z', band, 6)
        s.path(f'M{side * 18} -14 C{side * 28} -44 {side * 52} -48 {side * 48} -32 C{side * 44} -20 {side * 30} -16 {side * 18} -14 Z', band[2], opacity=.6)
    s.rect(-104, -4, 208, 46, 14, (paper[0], paper[0], paper[2]), 7)
    s.rect(-21, -4, 42, 46, 0, band, 5)
    s.rect(-88, 6, 52, 8, 4, '#ffffff', opacity=.6)
    s.oval(0, -8, 17, 15, BERRY if rank == 1 else band, 6)


for rank, (paper, band, pattern) in enumerate([(PURPLE, GOLD, 'crown'), (ROYAL, SILVER, 'star'), (BERRY, BRONZE, 'diamond'), (GREEN, CREAM, None)], 1):
    for is_open in (False, True):
        with Sheet(f'leaderboard/gift_{rank}' + '_open' * is_open, -128, -128, 256, 256) as s:
            s.oval(0, 114, 108, 12, '#0f1838', opacity=.22)
            if is_open:
                s.path('M-90 -6 L-72 -34 H72 L90 -6 Z', (paper[2], paper[2], paper[2]), 7)
                s.oval(0, -14, 68, 13, '#fff3bd')
            s.rect(-90, -8, 180, 122, 14, paper, 7)
            for x, y in [(-56, 40), (56, 40), (-56, 84), (56, 84)]:
                s.emblem(pattern, x, y, 32, band[0]) if pattern else s.oval(x, y, 9, 9, band[0], opacity=.8)
            s.rect(-21, -8, 42, 122, 0, band, 5)
            if is_open:
                s.begin('translate(44 -76) rotate(24) scale(0.72)')
            else:
                s.rect(-87, 0, 174, 16, 0, paper[2], opacity=.3)
                s.begin('translate(0 -40)')
            lid(s, paper, band, rank)
            s.end()

for name, look in [('online', GREEN), ('offline', ('#d5d9e4', '#a3aabd', '#5d6478'))]:
    with Sheet(f'leaderboard/{name}', -18, -18, 36, 36) as s:
        s.oval(0, 0, 17, 17, '#ffffff')
        s.oval(0, 0, 12, 12, look, 3)
        s.oval(-4, -4, 3.5, 3, '#ffffff', opacity=.7)
