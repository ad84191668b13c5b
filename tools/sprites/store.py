#!/usr/bin/env python3
"""Draws the market stall of the store, its tiles in all colours, and the props of the offers: tools/sprites/store.py"""
import math
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites/shop'
ROUND = "stroke-linejoin='round' stroke-linecap='round'"
GOLD = ('#ffe08a', '#f0a92e')
BERRY = ('#e85b74', '#c52f4c')


def write(name, width, height, shapes, slices='', **gradients):
    defs = ''.join(f"<linearGradient id='{id}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
                   f"<stop offset='1' stop-color='{bottom}'/></linearGradient>" for id, (top, bottom) in gradients.items())
    head = f"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='{height}' viewBox='0 0 {width} {height}'"
    lines = ([f'<defs>{defs}</defs>'] if defs else []) + shapes
    (SPRITES / f'{name}.svg').write_text(head + (f" data-slice='{slices}'>\n" if slices else '>\n') +
                                         ''.join(f'  {line}\n' for line in lines) + '</svg>\n')


def box(x, y, width, height, radius, fill, opacity=1):
    return f"<rect x='{x}' y='{y}' width='{width}' height='{height}' rx='{radius}' fill='{fill}' opacity='{opacity}'/>"


# ---- The stall ----

def stripe(x, fill, hem):
    flap = f'M{x} 0 H{x + 110} V104 A55 42 0 0 1 {x} 104 Z'
    return [f"<path d='{flap}' transform='translate(0 14)' fill='#0f1838' opacity='0.35'/>",
            f"<path d='{flap}' transform='translate(0 5)' fill='#b97a1c'/>", f"<path d='{flap}' transform='translate(0 2)' fill='#f6c453'/>",
            f"<path d='M{x} 0 H{x + 110} V98 A55 42 0 0 1 {x} 98 Z' fill='{hem}'/>", box(x, 0, 110, 88, 0, fill)]


write('awning', 220, 164, [*stripe(0, 'url(#red)', '#b52a46'), *stripe(110, 'url(#cream)', '#ecd6ae'),
                           box(0, 0, 220, 18, 0, '#b97a1c'), box(0, 3, 220, 10, 0, '#f6c453')],
      red=('#c52f4c', '#ee6880'), cream=('#f0dcb6', '#fffaf0'))
write('wall', 160, 160, [box(0, 0, 160, 160, 0, '#22346b'), "<path d='M80 0 L160 80 L80 160 L0 80 Z' fill='#273b78'/>",
                         "<path d='M62 92 L59 68 L71 77 L80 62 L89 77 L101 68 L98 92 Z' fill='#31478c'/>"])
write('counter', 240, 110, [box(0, 0, 240, 110, 0, '#5e3a1e'), box(0, 30, 240, 80, 0, 'url(#wood)'), box(0, 4, 240, 20, 0, '#dba56a'),
                            box(0, 24, 240, 12, 0, '#43280f', 0.45)], '20 40 20 20', wood=('#a8703f', '#80502a'))

# ---- Tiles and tags ----

LOOKS = {'gold': ('#ffd86b', '#f08f2e', '#9a5410'), 'magic': ('#b287f0', '#6a3fb3', '#3d2170'), 'blue': ('#86cdfa', '#3378c9', '#1d4a86'),
         'berry': ('#f27a90', '#c52f4c', '#7d1a30'), 'green': ('#9fe27a', '#3f9a3a', '#22662b')}

for look, (light, dark, rim) in LOOKS.items():
    write(f'tile_{look}', 200, 210, [box(0, 10, 200, 200, 38, '#0f1838', 0.45), box(0, 0, 200, 200, 38, '#b97a1c'),
                                     box(0, 0, 200, 197, 38, '#f6c453'), box(7, 7, 186, 183, 31, rim), box(10, 10, 180, 176, 28, 'url(#face)'),
                                     box(44, 16, 112, 5, 2.5, '#ffffff', 0.4)], '48 48 48 58', face=(light, dark))

write('tag', 200, 58, [box(0, 4, 200, 54, 27, '#0f1838', 0.35), box(0, 0, 200, 54, 27, '#f6c453'), box(4, 4, 192, 46, 23, 'url(#berry)'),
                       box(28, 8, 144, 4, 2, '#ffffff', 0.35)], '30 28 30 29', berry=BERRY)


def rosette(outer, inner, down=0):
    return 'M' + ' L'.join(f'{100 + radius * math.sin(i * math.pi / 14):.1f} {98 + down - radius * math.cos(i * math.pi / 14):.1f}'
                           for i, radius in enumerate([outer, inner] * 14)) + ' Z'


write('seal', 200, 204, [f"<path d='{rosette(92, 79, 8)}' fill='#0f1838' opacity='0.35'/>",
                         f"<path d='{rosette(92, 79)}' fill='url(#gold)' stroke='#b97a1c' stroke-width='6' {ROUND}/>",
                         "<circle cx='100' cy='98' r='70' fill='url(#berry)' stroke='#7d1a30' stroke-width='4'/>",
                         f"<path d='M44 82 A58 58 0 0 1 88 41' fill='none' stroke='#ffffff' stroke-width='6' {ROUND} opacity='0.4'/>"],
      gold=GOLD, berry=BERRY)

# ---- Props ----

write('cushion', 420, 150, [
    "<ellipse cx='210' cy='132' rx='180' ry='16' fill='#0f1838' opacity='0.3'/>",
    *(f"<path d='M{x} 62 L{x - 15} 122 Q{x} 132 {x + 15} 122 Z' fill='url(#gold)' stroke='#b97a1c' stroke-width='4' {ROUND}/>" for x in (24, 396)),
    f"<path d='M26 58 Q100 6 210 8 Q320 6 394 58 Q350 132 210 130 Q70 132 26 58 Z' fill='url(#berry)' stroke='#7d1a30' stroke-width='6' {ROUND}/>",
    f"<path d='M28 60 Q210 122 392 60' fill='none' stroke='#f6c453' stroke-width='8' {ROUND}/>",
    f"<path d='M70 46 Q104 28 150 24' fill='none' stroke='#ffffff' stroke-width='7' {ROUND} opacity='0.35'/>",
    *(f"<circle cx='{x}' cy='60' r='12' fill='url(#gold)' stroke='#b97a1c' stroke-width='4'/>" for x in (24, 396))], gold=GOLD, berry=BERRY)

SHIELD = 'M160 10 Q226 46 300 44 V190 Q296 306 160 366 Q24 306 20 190 V44 Q94 46 160 10 Z'
write('shield', 320, 384, [
    f"<path d='{SHIELD}' transform='translate(0 14)' fill='#0f1838' opacity='0.3'/>",
    f"<path d='{SHIELD}' fill='url(#gold)' stroke='#b97a1c' stroke-width='8' {ROUND}/>",
    f"<path d='{SHIELD}' transform='translate(160 186) scale(0.86) translate(-160 -186)' fill='url(#royal)' stroke='#16224d' stroke-width='7' {ROUND}/>",
    f"<path d='M56 150 V80 Q100 78 136 62' fill='none' stroke='#ffffff' stroke-width='8' {ROUND} opacity='0.35'/>"],
    gold=GOLD, royal=('#5d7ae0', '#27408a'))

write('hourglass', 160, 200, [
    f"<path d='M34 24 Q32 76 72 100 Q32 124 34 176 H126 Q128 124 88 100 Q128 76 126 24 Z' fill='#d8efff' stroke='#1d4a86' stroke-width='6' {ROUND}/>",
    "<path d='M48 58 H112 Q104 80 80 94 Q56 80 48 58 Z M42 174 Q48 146 80 134 Q112 146 118 174 Z' fill='url(#gold)'/>",
    f"<path d='M80 94 V136' stroke='#f0a92e' stroke-width='4' {ROUND}/>",
    *(f"<rect x='16' y='{y}' width='128' height='22' rx='11' fill='#b97d48' stroke='#5e3a1e' stroke-width='5'/>" for y in (6, 172))], gold=GOLD)
