#!/usr/bin/env python3
"""Draws the meadow of Davi's daily puzzle, its stones and plants, and the days of the streak: tools/sprites/puzzle.py"""
from areas.stock import *
from dog import bone, write

GRASS = blend('#9bdc6c', '#74c659', '#58b350')
PAVING = ('#fbe9c0', '#f4dcb0', '#fdf1d8')


def meadow():
    wide, high, edge = 1320, 720, 470  # the lawn ends at a fence, above the table
    patches = [flat(ellipse(x, y, 150 + 40 * (i % 4), 46 + 10 * (i % 3)), '#ffffff', .08)
               for i, (x, y) in enumerate(scatter(5, 22, -wide, -400, wide, edge - 90))]
    write('puzzle/meadow', flat(rect(0, edge - 20, 2 * wide, high), blend('#6fbdf6', '#d9f1ff')),
          [tree((LEAF, PINE)[i % 2], None, i).at(x, edge - 60, .8) for i, x in enumerate(range(-1290, 1320, 215))],
          [bush(PINE).at(x, edge - 10, 1.3) for x in range(-1320, 1321, 165)],
          flat(rect(0, -high, 2 * wide, high + edge), GRASS), patches, fence(2 * wide, WHITE, 80).at(0, edge - 14),
          tufts(scatter(3, 90, -wide, -420, wide, edge - 70), opacity=.35),
          [bloom(x, y, 7, (WHITE, GOLD, WHITE)[i % 3], ORANGE) for i, (x, y) in enumerate(scatter(8, 50, -wide, -420, wide, edge - 60))],
          frame=(-wide, -high, wide, high))
    rim = 'M-1320 127 L-960 156 C-460 196 440 196 960 156 L1320 128'
    write('puzzle/footer', flat(rim + ' V-196 H-1320 Z', blend('#8a5838', '#5f3a26')),
          line(' '.join(f'M{x} {172 - (x / 960) ** 2 * 28} L{x * 1.25} -196' for x in range(-1200, 1201, 160)), '#4a2c1c', 4, .45),
          line(rim, WALNUT, 16), line(rim, OAK, 9), frame=(-1320, -196, 1320, 196))
    write('puzzle/strip', flat(rect(0, -140, 1120, 280), blend('#7cc4f6', '#e4f6ff')),
          [cloud().at(x, y, .42) for x, y in ((-300, 84), (290, 76))],
          flat('M-560 -140 V40 Q-380 90 -160 40 Q60 10 260 46 Q420 80 560 44 V-140 Z', '#b4e2a4'),
          flat('M-560 -140 V0 Q0 34 560 0 V-140 Z', GRASS), tufts(scatter(2, 22, -540, -135, 540, -80), opacity=.4),
          [bloom(x, y, 8, (WHITE, PINK, GOLD)[i % 3], ORANGE) for i, (x, y) in enumerate(scatter(4, 12, -360, -128, 360, -100))],
          frame=(-560, -140, 560, 140))


def stones():
    for kind, wide, high in (('stone', 66, 56), ('stone_up', 72, 58)):
        for number, colour in enumerate(PAVING, 1):
            x, y, skew = wide / 2, high / 2, (3, -3, 0)[number - 1]
            top = polygon([(-x + skew, -y), (x, -y + skew), (x - skew, y), (-x, y - skew)], 15)
            write(f'puzzle/{kind}_{number}', flat(rect(0, -y - 13, wide + 16, high + 22, 22), '#3f8f3c', .45),
                  Drawing(plain(top, '#c9a26c', '#96703e', 2.6)).at(0, -7), plain(top, blend('#fffaf0', colour), '#b48c54', 2.6),
                  dots([(12 * (2 - number) + 8, -9), (12 * (2 - number) - 3, -13)], 2.4, '#d9bc88'), gleam(f'M{-x + 14} {y - 11} H{-x + 32}', 4, .9))


def toadstool():
    return Drawing(shadow(60), box(0, 0, 20, 34, CREAM, 8), solid('M-34 28 C-34 72 34 72 34 28 Q0 20 -34 28 Z', BERRY),
                   dots([(-16, 40), (4, 50), (19, 36)], 5, WHITE))


def plants():
    write('puzzle/bush', bush(LEAF, PINK).at(0, -40))
    write('puzzle/berries', bush(PINE, GOLD).at(0, -40))
    write('puzzle/rock', Drawing(rock(), rock().at(62, -10, .45), fan(46, LIME, 5).at(-56, -6)).at(0, -26))
    write('puzzle/tulips', Drawing(shadow(120), [tulip(colour, high).at(x, y) for x, y, high, colour in (
        (-22, 14, 60, GOLD), (24, 16, 56, PINK), (-44, 0, 46, BERRY), (0, 0, 52, BERRY), (44, 0, 44, GOLD))]).at(0, -36))
    write('puzzle/lupins', Drawing(shadow(100), spike(LILAC, 84).at(-26), spike(PINK, 76).at(28), spike(PURPLE, 100), fan(44, LEAF)).at(0, -44))
    write('puzzle/toadstools', Drawing(toadstool().at(-14, 6), toadstool().at(32, -6, .65)).at(0, -26))
    write('puzzle/pond', pool(84, 40), ripples([(30, -12)], 20), lily().at(-26, 4, .8), fan(56, PINE, 5, 30, .12).at(72, 14))
    write('puzzle/bone', shadow(110, 0, -20), bone().at(0, 0, .75, 16))


def days():
    shield = turned('M0 62 L46 50 Q54 48 54 38 C54 -14 36 -46 0 -64')
    for suffix, colour, rim in (('', '#f2709c', GOLD), ('_locked', '#b4b2c2', '#dcdae6')):
        write(f'puzzle/day{suffix}', ball(0, 0, 48, rim), solid(ellipse(0, 0, 39), colour))
        write(f'puzzle/safe_day{suffix}', solid(shield, rim), Drawing(solid(shield, PURPLE if rim == GOLD else colour)).at(0, 1, .8))
    write('puzzle/fill', flat(rect(0, -11, 680, 22, 11), blend('#ffb0cc', '#ec5c8e')), frame=(-340, -11, 340, 11))


if __name__ == '__main__':
    for draw in (meadow, stones, plants, days):
        draw()
