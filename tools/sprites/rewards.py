#!/usr/bin/env python3
"""Draws the rewards that come in series: heaps of coins, chests, envelopes and what lasts for a while: tools/sprites/rewards.py"""
import re
from pathlib import Path

SPRITES = Path(__file__).resolve().parents[2] / 'content/sprites'
ROUND = "stroke-linejoin='round' stroke-linecap='round'"
STAR = 'M0 -10 L3 -3.6 L10 -3 L4.7 1.7 L6.2 8.6 L0 5 L-6.2 8.6 L-4.7 1.7 L-10 -3 L-3 -3.6 Z'


def gradient(id, top, bottom):
    return (f"<linearGradient id='{id}' x1='0%' y1='0%' x2='0%' y2='100%'><stop offset='0' stop-color='{top}'/>"
            f"<stop offset='1' stop-color='{bottom}'/></linearGradient>")


def save(name, svg):
    file = SPRITES / f'rewards/{name}.svg'
    file.parent.mkdir(exist_ok=True)
    file.write_text(svg)


def write(name, shapes, side=128):
    """Gradients may stand anywhere among the shapes."""
    lines = [line.strip() for shape in shapes for line in shape.splitlines() if line.strip()]
    defs = dict.fromkeys(line for line in lines if 'Gradient id=' in line)
    save(name, f"<svg xmlns='http://www.w3.org/2000/svg' width='{side}' height='{side}' viewBox='0 0 {side} {side}'>\n  <defs>\n" +
         ''.join(f'    {line}\n' for line in defs) + '  </defs>\n' +
         ''.join(f'  {line}\n' for line in lines if line not in defs) + '</svg>\n')


def placed(sprite, x, y, width, turn=0):
    """Another sprite, with its middle at this place."""
    svg = (SPRITES / f'{sprite}.svg').read_text()
    left, top, wide, high = map(float, re.search(r"viewBox='([^']*)'", svg)[1].split())
    inner = re.sub(r'</?(svg|defs)[^>]*>', '', svg)
    inner = re.sub(r"(id='|url\(#)", rf"\g<1>{Path(sprite).name}_", inner)
    return (f"<g transform='translate({x} {y}) rotate({turn}) scale({width / wide:.3f}) "
            f"translate({-left - wide / 2:g} {-top - high / 2:g})'>\n{inner}\n</g>")


# ---- Chests: that of the kit in other woods and metals ----

METALS = {'gold': ('#ffe08a', '#f0a92e', '#b97a1c', '#8f5a12'), 'bronze': ('#f3b27a', '#c8743a', '#8f4a1e', '#6e3512'),
          'silver': ('#f7faff', '#b3c0d9', '#7886a8', '#55618a'), 'iron': ('#b9bfcc', '#7f8799', '#565d70', '#3f4557')}
CHESTS = {'wood': ('#c08a56', '#96623a', '#6f4426', '#43280f', 'iron'), 'bronze': ('#5fb56a', '#35844a', '#276238', '#17391f', 'bronze'),
          'silver': ('#5d86e0', '#3454ad', '#27408a', '#16224d', 'silver'), 'gold': ('#ffd45e', '#ee9a1f', '#c27612', '#6b3d0c', 'gold'),
          'magic': ('#a77ae6', '#6a3fb3', '#53309a', '#2c1656', 'gold'), 'crystal': ('#b5f2ff', '#4db8e6', '#3690c2', '#1d4a86', 'silver')}

for name, (light, dark, inside, rim, metal) in CHESTS.items():
    colours = {'#e85b74': light, '#c52f4c': dark, '#a92742': inside, '#8a1d35': inside, '#4a1120': rim,
               **dict(zip(METALS['gold'], METALS[metal]))}
    for state in ('', '_open'):
        lines = (SPRITES / f'kit/chest{state}.svg').read_text().splitlines(keepends=True)
        is_coin = lambda line: "id='coin'" in line or (line.lstrip().startswith('<circle') and state)
        save(f'chest_{name}{state}', ''.join(
            line if is_coin(line) else re.sub('#[0-9a-f]{6}', lambda colour: colours.get(colour[0], colour[0]), line) for line in lines))

# ---- Coins, from a few to a treasure ----


def stack(x, y, count):
    shapes = [gradient('edge', '#f0a92e', '#d98f1f'), gradient('face', '#ffefae', '#f8c44e')]
    for i in range(count):
        left, top = x - 27 + (i * 7 % 3 - 1) * 1.5, y - i * 11
        shapes += [f"<path d='M{left} {top} v9 a27 11.5 0 0 0 54 0 v-9 Z' fill='url(#edge)' stroke='#b97a1c' stroke-width='3.5' {ROUND}/>",
                   f"<ellipse cx='{left + 27}' cy='{top}' rx='27' ry='11.5' fill='url(#face)' stroke='#b97a1c' stroke-width='3.5'/>"]
    return '\n'.join(shapes + [f"<ellipse cx='{left + 27}' cy='{top}' rx='16' ry='6.2' fill='none' stroke='#b97a1c' stroke-width='2.2' opacity='.7'/>"])


def coin(x, y, width=58, turn=0):
    return placed('icons/coin', x, y, width, turn)


def glint(x, y, size):
    return (f"<path transform='translate({x} {y}) scale({size / 10})' d='M0 -10 Q1 -1 10 0 Q1 1 0 10 Q-1 1 -10 0 Q-1 -1 0 -10 Z' "
            "fill='#fffbe6' stroke='#f0a92e' stroke-width='.7'/>")


HEAPS = [
    [stack(118, 122, 4), coin(72, 116, 72, -10)],
    [stack(96, 118, 7), stack(140, 134, 4), stack(52, 136, 3), coin(98, 140, 64, 8)],
    [placed('level/wallet', 96, 88, 128), stack(152, 150, 4), stack(38, 156, 2), coin(66, 158, 48, -12)],
    [placed('level/wallet', 128, 76, 112, 8), placed('level/wallet', 62, 94, 108, -8), stack(156, 154, 4), stack(108, 166, 3), coin(40, 160, 50)],
    [placed('rewards/chest_wood_open', 96, 84, 160), stack(158, 160, 4), stack(34, 162, 3), coin(74, 164, 46, -12), glint(160, 30, 14)],
    [stack(32, 130, 9), stack(160, 130, 8), placed('kit/chest_open', 96, 92, 156), placed('icons/crown', 96, 42, 70, -8), stack(160, 164, 4),
     stack(32, 166, 3), stack(116, 168, 2), coin(72, 166, 46, -12), glint(166, 20, 15), glint(40, 14, 10)],
]
for number, heap in enumerate(HEAPS, 1):
    write(f'coin{number}', heap, 192)

# ---- What lasts for a while ----

for name, icon in {'dice': 'lucky_dice', 'slicer': 'slicer', 'windmill': 'windmill'}.items():
    write(f'infinite_{name}', [placed(f'icons/{icon}', 60, 70, 114), placed('icons/infinite', 93, 22, 68)])
write('infinite_life', [placed('icons/heart', 64, 64, 128), placed('icons/infinite', 64, 56, 76)])

TIMES_TWO = 'M30 58 L52 82 M52 58 L30 82 M68 52 C70 36 98 36 97 54 C96 66 76 72 69 84 H99'
write('x2', [gradient('disc', '#a77ae6', '#6a3fb3'), gradient('gold', *METALS['gold'][:2]),
             "<circle cx='64' cy='64' r='62' fill='#b97a1c'/>", "<circle cx='64' cy='63' r='58' fill='url(#gold)'/>",
             "<circle cx='64' cy='64' r='50' fill='url(#disc)' stroke='#3d2170' stroke-width='4'/>",
             f"<path d='M26 50 A42 42 0 0 1 54 24' fill='none' stroke='#ffffff' stroke-width='5' {ROUND} opacity='.5'/>",
             f"<path d='{TIMES_TWO}' fill='none' stroke='#3d2170' stroke-width='19' {ROUND}/>",
             f"<path d='{TIMES_TWO}' fill='none' stroke='#ffffff' stroke-width='10' {ROUND}/>"])

# ---- Envelopes: the better one is, the more stars it has ----

ENVELOPES = {'brown': ('#e0b27c', '#bd8850', '#6f4426'), 'green': ('#93e070', '#4aa843', '#22662b'), 'blue': ('#86c4f7', '#3f86d4', '#1d4a86'),
             'purple': ('#bd98f0', '#7c4acb', '#3d2170'), 'red': ('#f5798f', '#d03853', '#7d1a30')}
for stars, (name, (light, dark, rim)) in enumerate(ENVELOPES.items(), 1):
    write(f'{name}_envelope', [
        gradient('paper', light, dark), gradient('gold', *METALS['gold'][:2]),
        f"<rect x='5' y='20' width='118' height='86' rx='12' fill='url(#paper)' stroke='{rim}' stroke-width='7'/>",
        f"<path d='M12 100 L50 62 M116 100 L78 62' fill='none' stroke='{rim}' stroke-width='4' {ROUND} opacity='.45'/>",
        f"<path d='M8 26 C10 20 14 20 18 20 H110 C114 20 118 20 120 26 L70 70 C66 74 62 74 58 70 Z' fill='{light}' stroke='{rim}' stroke-width='6' {ROUND}/>",
        f"<path d='M24 28 H62' fill='none' stroke='#ffffff' stroke-width='4' {ROUND} opacity='.55'/>",
        "<circle cx='64' cy='66' r='16' fill='url(#gold)' stroke='#8f5a12' stroke-width='4'/>",
        "<path transform='translate(64 68) scale(.3)' d='M-26 20 L-30 -18 L-13 -4 L0 -28 L13 -4 L30 -18 L26 20 Z' fill='#8f5a12'/>",
        *(f"<path transform='translate({64 + (i - (stars - 1) / 2) * 23} 19) scale(1.2)' d='{STAR}' fill='url(#gold)' stroke='#8f5a12' "
          f"stroke-width='2' {ROUND}/>" for i in range(stars))])

# ---- The red cards of the top-bar event ----

HEART, DIAMOND = 'M0 30 C-34 6 -30 -22 -13 -22 C-4 -22 0 -14 0 -9 C0 -14 4 -22 13 -22 C30 -22 34 6 0 30 Z', 'M0 -30 L23 0 L0 30 L-23 0 Z'
write('red_cards', [gradient('card', '#ffffff', '#f6e6c8'), gradient('suit', '#ff6f88', '#d83a52'), *(
    f"<g transform='translate({x} 64) rotate({turn})'><rect x='-34' y='-47' width='68' height='94' rx='10' fill='url(#card)' stroke='#7d1a30' "
    f"stroke-width='5'/><path transform='scale(.82)' d='{suit}' fill='url(#suit)' stroke='#8d1d36' stroke-width='4' {ROUND}/></g>"
    for x, turn, suit in ((46, -14, DIAMOND), (82, 12, HEART)))])
