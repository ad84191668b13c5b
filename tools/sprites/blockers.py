#!/usr/bin/env python3
"""Draws what lies on special cards into content/sprites/specials: locks, the bomb, ice, the pirate, the mirror, arrows, cloths.

What covers a whole card is drawn in the card's own 130 by 176, and leaves its upper left corner with rank and suit free."""

from pathlib import Path

FOLDER = Path(__file__).resolve().parents[2] / 'content/sprites/specials'
FOLDER.mkdir(exist_ok=True)

GRADIENTS = dict(
    gold=('#ffe08a', '#f0a92e'), steel=('#f4f7ff', '#a9b4d0'), iron=('#8793b8', '#4a5378'), night=('#5a5a94', '#1d1d3c'),
    berry=('#f0647c', '#b52f4a'), green=('#8fe06a', '#3f9a3a'), skin=('#ffe3cb', '#ffc9a3'), beard=('#f08a3c', '#c4561e'),
    sea=('#8ccbfa', '#3378c9'), ice=('#e9fbff', '#7cc8f2'), paper=('#fffaf0', '#f6e6c8'), velvet=('#62629e', '#26264c'))


def draw(name, box, *parts):
    body = '\n'.join('  ' + part for part in parts)
    used = ''.join(f"    <linearGradient id='{key}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
                   f"<stop offset='1' stop-color='{bottom}'/></linearGradient>\n"
                   for key, (top, bottom) in GRADIENTS.items() if f'url(#{key})' in body)
    _, _, width, height = box.split()
    head = f"<svg xmlns='http://www.w3.org/2000/svg' width='{width}' height='{height}' viewBox='{box}'>\n"
    (FOLDER / f'{name}.svg').write_text(head + (f'  <defs>\n{used}  </defs>\n' if used else '') + body + '\n</svg>\n')


def paint(fill, rim, width, opacity):
    text = f"fill='{f'url(#{fill})' if fill in GRADIENTS else fill}'"
    if rim:
        text += f" stroke='{rim}' stroke-width='{width}' stroke-linejoin='round' stroke-linecap='round'"
    return text + (f" opacity='{opacity}'" if opacity != 1 else '')


def path(outline, fill='none', rim=None, width=3, opacity=1):
    return f"<path d='{outline}' {paint(fill, rim, width, opacity)}/>"


def line(outline, color, width, opacity=1):
    return path(outline, 'none', color, width, opacity)


def oval(x, y, rx, ry, fill, rim=None, width=3, opacity=1):
    return f"<ellipse cx='{x}' cy='{y}' rx='{rx}' ry='{ry}' {paint(fill, rim, width, opacity)}/>"


def disc(x, y, r, fill, rim=None, width=3, opacity=1):
    return oval(x, y, r, r, fill, rim, width, opacity)


def box(x, y, wide, high, radius, fill, rim=None, width=3, opacity=1):
    return f"<rect x='{x}' y='{y}' width='{wide}' height='{high}' rx='{radius}' {paint(fill, rim, width, opacity)}/>"


def at(x, y, *parts, turn=0, size=1):
    return f"<g transform='translate({x} {y}) rotate({turn}) scale({size})'>{''.join(parts)}</g>"


def spark(x, y, size, color='#ffffff'):
    return at(x, y, path('M0 -10 Q1.5 -1.5 10 0 Q1.5 1.5 0 10 Q-1.5 1.5 -10 0 Q-1.5 -1.5 0 -10 Z', color), size=size)


CARD = '-10 -10 150 196'  # with room for what reaches over the edge

# ---- Locks ----

LINK = box(-11, -7, 22, 14, 7, 'none', '#39415f', 8) + box(-11, -7, 22, 14, 7, 'none', '#c9d2ea', 4)
JOINT = line('M-7 0 H7', '#39415f', 9) + line('M-7 0 H7', '#eef2fb', 4.5)


def chain(x, y, turn, links):
    return at(x, y, *(at(26 * i, 0, LINK) for i in range(links)), *(at(26 * i + 13, 0, JOINT) for i in range(links - 1)), turn=turn)


def padlock(shackle):
    return (line(shackle, '#39415f', 14) + line(shackle, '#dfe5f5', 7) +
            box(-30, -17, 60, 49, 13, 'iron', '#272d47', 4) + box(-21, -11, 42, 5, 2.5, '#ffffff', opacity=.45) +
            disc(0, 9, 15, 'gold', '#8f5a12') + disc(0, 5, 5, '#4a2f10') + path('M-2.5 6 h5 l2.5 12 h-10 Z', '#4a2f10') +
            ''.join(disc(x, 24, 2.4, '#c9d2ea') for x in (-21, 21)))


draw('lock', CARD,
     box(3, 3, 124, 170, 16, 'none', '#39415f', 9), box(3, 3, 124, 170, 16, 'none', '#9aa6c8', 4),
     chain(8, 160, -42, 7), chain(6, 100, 27, 6),
     at(70, 128, box(-29, -12, 62, 50, 14, '#16224d', opacity=.3), padlock('M-17 -14 V-26 a17 17 0 0 1 34 0 V-14')))
draw('lock_open', '-50 -65 115 115', padlock('M17 -14 V-36 a17 17 0 0 1 34 0 V-28'))
draw('chain_link', '-16 -16 32 32', LINK)

LEAF = path('M0 15 C-17 6 -13 -11 0 -18 C13 -11 17 6 0 15 Z', 'green', '#22662b') + line('M0 19 V-8 M0 6 L-6 0 M0 1 L6 -5', '#22662b', 2)
draw('leaf', '-20 -21 40 42', LEAF)
VINE = 'M65 3 H20 Q3 3 3 20 V156 Q3 173 20 173 H65'
for name, side in (('vine_left', 'translate(0 0)'), ('vine_right', 'translate(130 0) scale(-1 1)')):
    draw(name, CARD, f"<g transform='{side}'>", line(VINE, '#22662b', 11), line(VINE, '#6cc24e', 6),
         *(at(x, y, LEAF, turn=turn, size=.5) for x, y, turn in ((46, 0, -60), (0, 58, -30), (6, 100, 40), (0, 140, -40), (40, 174, 70))),
         '</g>')
draw('vine_knot', '-30 -30 60 60', disc(0, 0, 26, 'green', '#22662b', 4), disc(0, -4, 7, '#17471d'), path('M-3 -2 h6 l4 17 h-14 Z', '#17471d'))

# ---- The bomb ----

draw('bomb', '-52 -66 110 116',
     oval(2, 41, 34, 7, '#16224d', opacity=.25),
     line('M22 -40 C28 -54 36 -44 44 -54', '#5b3f2b', 8), line('M22 -40 C28 -54 36 -44 44 -54', '#e8cf9a', 4),
     at(19, -35, box(-12, -9, 24, 18, 5, 'gold', '#8f5a12'), turn=28),
     disc(0, 0, 42, 'night', '#12122a', 4), line('M-31 -12 A33 33 0 0 1 -10 -31', '#ffffff', 6, .5),
     line('M33 12 A35 35 0 0 1 14 32', '#8a8ad0', 4, .4))
draw('bomb_frame', CARD, box(3, 3, 124, 170, 16, 'none', '#12122a', 10), box(3, 3, 124, 170, 16, 'none', '#ffd23c', 5.5),
     *(line(f'M{x - 2} {y + 3} l4 -6', '#12122a', 5) for x in (3, 127) for y in range(26, 160, 18)),
     *(line(f'M{x - 3} {y + 2} l6 -4', '#12122a', 5) for y in (3, 173) for x in range(29, 110, 18)))
draw('alarm', CARD, box(-3, -3, 136, 182, 22, 'none', '#ff3b4e', 12, .35), box(3, 3, 124, 170, 16, '#ff3b4e', opacity=.16),
     box(3, 3, 124, 170, 16, 'none', '#f0263c', 7))
draw('smoke', '-34 -32 68 64',
     path('M-16 22 C-34 20 -32 -4 -20 -6 C-22 -26 4 -32 12 -16 C32 -18 36 10 22 14 C18 28 -6 30 -16 22 Z', '#ffffff', '#b4b4c8', 2.5),
     line('M-12 16 Q2 24 14 12 M18 8 Q26 2 22 -6', '#d6d6e4', 3.5))

# ---- Ice ----

draw('ice', CARD,
     box(-2, -2, 134, 180, 18, '#8fdcff', opacity=.42),
     path('M-2 120 L34 100 L62 124 L96 84 L132 104 V160 Q132 178 114 178 H16 Q-2 178 -2 160 Z', 'ice', opacity=.72),
     line('M34 100 L40 178 M62 124 L40 178 M62 124 L92 178 M96 84 L92 178 M96 84 L112 20', '#ffffff', 2, .75),
     path('M70 4 H96 L58 84 L46 58 Z', '#ffffff', opacity=.35),
     box(-2, -2, 134, 180, 18, 'none', '#2f86c9', 8), box(-2, -2, 134, 180, 18, 'none', '#d9f6ff', 4),
     path('M52 -6 H116 Q137 -6 136 16 L131 44 L124 16 L116 34 L108 13 L98 26 L90 11 L80 19 L70 8 Q50 10 52 -6 Z', '#ffffff', '#6db9e8', 2.5),
     at(88, 138, *(at(0, 0, line('M0 -23 V23 M-7 -19 L0 -12 L7 -19 M-7 19 L0 12 L7 19', color, width), turn=turn)
                   for color, width in (('#2f86c9', 8), ('#ffffff', 4)) for turn in (0, 60, 120))),
     spark(22, 146, 1), spark(108, 62, .8))
CRACKS = 'M66 92 L48 66 L54 40 L40 2 M66 92 L96 70 L104 46 L130 36 M66 92 L92 116 L130 128 M66 92 L62 130 L74 176 M66 92 L32 108 L0 100 M62 130 L28 160'
draw('ice_cracks', CARD, line(CRACKS, '#2f86c9', 6), line(CRACKS, '#ffffff', 3))
draw('shard', '-16 -20 32 40', path('M-2 -17 L13 -2 L4 17 L-13 6 Z', 'ice', '#4fa3dd', 2.5), path('M-2 -12 L2 0 L-8 5 Z', '#ffffff'))

# ---- The mirror ----

CREST = path('M-24 4 C-20 -8 -10 -4 -8 -8 C-4 -16 4 -16 8 -8 C10 -4 20 -8 24 4 C12 10 -12 10 -24 4 Z', 'steel', '#3d2170') + disc(0, -1, 5.5, '#b98af5', '#3d2170', 2)
draw('mirror_frame', '-14 -18 158 212',
     box(4, 4, 122, 168, 14, '#a8dcff', opacity=.3),
     path('M8 150 L122 40 V72 L22 168 H8 Z M46 168 L122 92 V104 L58 168 Z', '#ffffff', opacity=.5),
     box(0, 0, 130, 176, 18, 'none', '#3d2170', 14), box(0, 0, 130, 176, 18, 'none', '#a883e8', 9), box(-1, -1, 130, 176, 18, 'none', '#e9dcff', 2.5),
     at(72, 0, CREST, size=1.15), at(65, 176, CREST, turn=180, size=1.15),
     *(disc(x, y, 5.5, 'steel', '#3d2170', 2.5) for x in (0, 130) for y in (88,)),
     *(disc(x, y, 6.5, 'steel', '#3d2170', 2.5) for x in (4, 126) for y in (4, 172)), spark(104, 34, 1.3), spark(88, 54, .7))

# ---- Cards that climb or fall: a frame with a window, behind which a strip of arrows runs ----

ARROW = 'M0 -42 L33 -8 H20 V34 Q20 40 14 40 H-14 Q-20 40 -20 34 V-8 H-33 Z'
for way, color, light, edge, turn in (('up', 'green', '#7fd65a', '#22662b', 0), ('down', 'berry', '#f0647c', '#7d1a30', 180)):
    draw(f'{way}_frame', CARD, box(3, 3, 124, 170, 16, 'none', edge, 10), box(3, 3, 124, 170, 16, 'none', light, 5.5),
         at(97, 38, path(ARROW, color, edge, 4.5), turn=turn),
         at(24, 144, path(ARROW, color, edge, 9), turn=turn, size=.46))  # for a card whose right half is covered
    draw(f'{way}_arrows', '-18 -52 36 104', *(at(0, y, line('M-11 5 L0 -5 L11 5', '#ffffff', 6.5), turn=turn) for y in (-39, -13, 13, 39)))

# ---- Cloths: a curtain with the suits that lift it ----

SUITS = dict(
    spades='M0 -30 C10 -12 30 -4 30 10 C30 24 10 24 4 14 C5 24 8 28 12 31 L-12 31 C-8 28 -5 24 -4 14 C-10 24 -30 24 -30 10 C-30 -4 -10 -12 0 -30 Z',
    diamonds='M0 -30 L22 0 L0 30 L-22 0 Z',
    hearts='M0 28 C-34 4 -30 -24 -13 -24 C-4 -24 0 -16 0 -11 C0 -16 4 -24 13 -24 C30 -24 34 4 0 28 Z',
    clubs='M0 -30 A13 13 0 0 1 11 -9 A13 13 0 1 1 4 13 C5 24 8 28 12 31 L-12 31 C-8 28 -5 24 -4 13 A13 13 0 1 1 -11 -9 A13 13 0 0 1 0 -30 Z')
HEM = 'M-4 174 Q8 186 22 177 Q36 188 51 177 Q65 188 79 177 Q94 188 108 177 Q122 186 134 174'
for color, cloth, edge, ink, suits in (('red', 'berry', '#7d1a30', '#d83a52', ('diamonds', 'hearts')),
                                       ('black', 'velvet', '#16162f', '#2b2b52', ('spades', 'clubs'))):
    draw(f'cloth_{color}', CARD, path(HEM + ' L131 0 H-1 Z', cloth, edge, 4),
         line('M24 8 Q20 90 22 174 M52 8 Q50 90 51 174 M78 8 Q80 90 79 174 M106 8 Q110 90 108 174', edge, 5, .35),
         line('M11 30 Q8 90 9 166 M38 30 Q35 90 36 168 M65 30 V168 M92 30 Q95 90 94 168 M119 30 Q122 90 121 166', '#ffffff', 5, .14),
         line(HEM, '#8f5a12', 8), line(HEM, '#f6c453', 4.5),
         path('M-2 0 H132 V14 Q110 42 87 16 Q65 42 43 16 Q20 42 -2 14 Z', cloth, edge),
         line('M-2 14 Q20 42 43 16 Q65 42 87 16 Q110 42 132 14', '#f6c453', 3.5),
         box(-4, -5, 138, 10, 5, 'gold', '#8f5a12', 2.5), *(disc(x, 0, 6.5, 'gold', '#8f5a12', 2.5) for x in (-2, 132)))
    medal = lambda suit: disc(0, 0, 39, 'gold', '#8f5a12') + disc(0, 0, 33, 'paper') + at(0, 0, path(SUITS[suit], ink), size=.82)
    for suit in suits:
        draw(f'cloth_{suit}', '-55 -60 110 120', at(0, 0, medal(suit), size=1.12))
    draw(f'cloth_both_{color}', '-55 -60 110 120', at(-20, -25, medal(suits[0]), size=.8), at(20, 25, medal(suits[1]), size=.8))

# ---- The pirate: his parts are joined in Specials/Pirate.xml ----

SKIN, NAVY = '#b5714a', '#16162f'
draw('pirate_frame', CARD, box(3, 3, 124, 170, 16, 'none', '#2e1c12', 11), box(3, 3, 124, 170, 16, 'none', '#a8693a', 6.5),
     *(line(f'M{x - 2.5} {y + 2} l5 -4', '#e8cf9a', 3) for x in (3, 127) for y in (52, 58, 64, 112, 118, 124)),
     *(disc(x, y, 5, 'gold', '#8f5a12', 2) for x in (7, 123) for y in (7, 169)))
draw('pirate_porthole', '-54 -54 108 108', disc(0, 2, 51, '#16224d', opacity=.3), disc(0, 0, 52, '#fffaf0', '#2e1c12'),
     disc(0, 0, 39, 'sea', '#2e1c12', 2), line('M-36 10 q6 -6 12 0 t12 0 t12 0 t12 0 t12 0 t12 0', '#ffffff', 2.5, .6))
draw('pirate_ring', '-54 -54 108 108', disc(0, 0, 45.3, 'none', '#f0263c', 11), disc(0, 0, 47, 'none', '#ff8a8a', 2.5))
draw('pirate_body', '-32 -18 64 40', path('M-28 8 C-28 -20 28 -20 28 8 Q0 30 -28 8 Z', 'berry', '#7d1a30'),
     path('M-10 -12 H10 L8 18 H-8 Z', '#ffffff'), line('M-8 -2 H8 M-7 6 H7 M-7 14 H7', '#3378c9', 3), disc(-16, 4, 2.4, '#f6c453'), disc(16, 4, 2.4, '#f6c453'))
draw('pirate_head', '-34 -28 68 64',
     disc(-25, 0, 6, 'skin', SKIN, 2), disc(25, 0, 6, 'skin', SKIN, 2), disc(-27, 10, 4.5, 'none', '#f6b22e', 2.5),
     oval(0, -2, 24, 23, 'skin', SKIN, 2.5),
     path('M-24 0 C-18 10 -10 6 0 6 C10 6 18 10 24 0 C28 18 18 26 12 27 L6 33 L0 29 L-6 33 L-12 27 C-18 26 -28 18 -24 0 Z', 'beard', '#8a3a12', 2.5),
     path('M-11 13 Q0 16 11 12 Q9 23 0 23 Q-9 23 -11 13 Z', '#7d1a30'), path('M-9 13.5 Q0 16 9 12.7 L8 17 Q0 19.5 -8 17.5 Z', '#ffffff'),
     box(2, 14.5, 4, 4.5, 1, '#f6c453'), line('M-22 -16 L23 0', NAVY, 2.5), path('M3 -10 H19 C20 4 3 4 3 -10 Z', '#2b2b52', NAVY, 2),
     oval(0, 4, 6, 5, '#ffb08f', '#d9835e', 2))
draw('pirate_eye', '-8 -8 16 16', oval(0, 0, 5.5, 6, '#ffffff', SKIN, 1.2), disc(-.6, .6, 3.4, '#2b2b52'), disc(-1.8, -.8, 1.2, '#ffffff'))
draw('pirate_brow', '-10 -6 20 12', line('M-6 -1 Q0 -3 6 1', '#a8461a', 4))
draw('pirate_hat', '-44 -36 88 48',
     path('M22 -20 C26 -34 38 -36 41 -32 C40 -22 34 -16 26 -14 Z', 'berry', '#7d1a30', 2),
     path('M-40 -6 C-30 -6 -26 -30 0 -30 C26 -30 30 -6 40 -6 C36 8 24 8 0 3 C-24 8 -36 8 -40 -6 Z', 'night', NAVY),
     line('M-36 -2 C-30 5 -20 4 0 0 C20 4 30 5 36 -2', '#f6c453', 2.5),
     line('M-10 -17 L10 -7 M10 -17 L-10 -7', '#ffffff', 2.6), disc(0, -17, 6.5, '#ffffff'), box(-3.5, -13, 7, 5, 1.5, '#ffffff'),
     disc(-2.5, -17, 1.7, NAVY), disc(2.5, -17, 1.7, NAVY))
SLEEVE = line('M0 0 V-14', '#7d1a30', 15) + line('M0 0 V-14', '#e0506a', 10) + box(-8, -20, 16, 7, 3, 'gold', '#8f5a12', 2)
HOOK = 'M0 -20 V-27 C-11 -28 -11 -43 0 -43 Q7 -43 8 -36'
draw('pirate_hook', '-14 -48 28 58', line(HOOK, '#39415f', 7), line(HOOK, '#eef2fb', 3.5), SLEEVE)
draw('pirate_sabre', '-14 -72 28 82', path('M-3 -30 C-5 -46 -4 -58 5 -69 C11 -56 8 -42 4 -30 Z', 'steel', '#39415f', 2.2), SLEEVE,
     disc(0, -24, 6, 'skin', SKIN, 2), box(-9, -33, 18, 5, 2.5, 'gold', '#8f5a12', 1.8))
