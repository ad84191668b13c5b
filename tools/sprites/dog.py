#!/usr/bin/env python3
"""Draws Davi, and his crate, kennel, toys and yard: tools/sprites/dog.py

Every sprite has its drawing's origin in its middle. For a limb that is the joint, so Dog/Figure needs no pivots."""
import math

from areas.files import SPRITES, save_sprite
from areas.stock import *

FUR, EAR, BIB, PEN, NOSE, TONGUE = '#f3b862', '#b56a2c', '#fff4de', '#7a4420', '#3d2626', '#f4788e'
COAT, LINE = blend('#fbd08a', '#eaa850'), 4.6


def write(name, *shapes, frame=None):
    drawing = Drawing(*shapes)
    left, bottom, right, top = drawing.bounds()
    x, y = (math.ceil(max(abs(one), abs(other))) + 4 for one, other in ((left, right), (bottom, top)))
    save_sprite(SPRITES / name, drawing, frame or (-x, -y, x, y))


def fur(edge, paint=COAT):
    return plain(edge, paint, PEN, LINE)


def toes(x, y, gap=7):
    return line(f'M{x - gap} {y} V{y + 8} M{x + gap} {y} V{y + 8}', '#c99a62', 2.6)


def paw_print(colour):
    return Drawing(flat(turned('M0 10 C14 10 30 -10 26 -22 C22 -32 8 -26 0 -26'), colour),
                   Drawing(flat(ellipse(0, 0, 8.5, 12), colour).at(12, 26, turn=-10),
                           flat(ellipse(0, 0, 8, 11), colour).at(31, 9, turn=-30)).mirrored())


def bone(colour=BIB):
    half = 'M0 11 H30 C34 32 64 28 62 10 Q61 3 56 0 Q61 -3 62 -10 C64 -28 34 -32 30 -11 H0'
    return Drawing(solid(turned(half), colour), gleam('M-26 5 H20', 4, .9))


# ---- Davi ----

def head():
    skull = turned('M0 140 C48 140 76 112 80 74 C82 60 88 52 95 42 L88 40 L92 28 L84 28 C74 0 40 -10 0 -10')
    write('dog/head', fur('M-20 134 C-24 150 -14 158 -8 160 C-8 152 -4 150 0 148 C4 158 14 162 22 160 C16 152 20 144 22 134 Z', '#fbd08a'),
          fur(skull), flat(ellipse(0, 136, 18, 7), '#fbd08a'), gleam('M-56 106 Q-44 124 -24 128', 6, .45))
    write('dog/muzzle', flat(ellipse(38, 76, 27, 30), '#dc9440', .75),
          flat(turned('M0 132 C9 116 7 84 20 66 C42 60 54 44 54 26 C54 2 28 -7 0 -7'), BIB),
          flat(ellipse(64, 42, 12, 8), CORAL, .4).mirrored(),
          dots([(28, 44), (36, 39), (27, 36)], 1.7, '#d2a46c').mirrored(),
          plain(turned('M0 64 C12 64 19 61 18 54 C17 47 7 42 0 41'), blend('#5c3c3a', NOSE), NOSE, 2),
          flat(ellipse(-5, 58, 6.5, 2.8), '#ffffff', .7))

    def eye(x, wide=15, high=18):
        return Drawing(flat(ellipse(x, 0, wide + 2.5, high + 2), '#ffffff'), flat(ellipse(x * .96, 0, wide, high), NOSE),
                       flat(ellipse(x * .96, -7, wide * .68, high * .46), '#96582c'), flat(ellipse(x * .96, 0, wide * .6, high * .58), NOSE),
                       dot(x - 6, 7, 5.6, '#ffffff'), dot(x + 5, -7, 2.7, '#ffffff'))

    def pair(name, eyes, brow):
        write(f'dog/eyes_{name}', eyes, line(brow, '#a8622a', 5).mirrored(), frame=(-64, -44, 64, 44))

    pair('open', [eye(-37), eye(37)], 'M28 30 Q38 36 48 30')
    pair('sad', [eye(-37, 16, 19), eye(37, 16, 19), line('M28 -15 Q37 -21 46 -15', '#bfe6ff', 3.4).mirrored()], 'M22 36 Q34 25 54 22')
    pair('glad', line('M23 -5 Q37 18 51 -5', NOSE, 6.5).mirrored(), 'M28 30 Q38 37 48 30')
    pair('shut', line('M23 0 Q37 -15 51 0', NOSE, 5.5).mirrored(), 'M29 20 Q38 24 47 19')

    lips = line('M0 10 V0 M-31 5 C-25 -11 -6 -12 0 0 C6 -12 25 -11 31 5', NOSE, 3.8)
    jaw = plain(turned('M0 0 C6 -10 18 -11 26 -3 C25 -26 13 -33 0 -33'), '#8a2c3a', NOSE, 3)
    tongue = Drawing(plain(turned('M0 -15 Q8 -11 14 -16 C18 -36 10 -44 0 -44'), blend('#fb9aa8', TONGUE), '#b83c56', 2.6),
                     line('M0 -17 V-31', '#d4506c', 2.4))
    mouths = {'smile': lips, 'open': [jaw, tongue, lips], 'bark': [jaw, flat(ellipse(0, -25, 12, 6), TONGUE), lips],
              'sad': line('M0 10 V-2 M-19 -14 Q-8 -1 0 -2 Q8 -1 19 -14', NOSE, 3.8)}
    for name, mouth in mouths.items():
        write(f'dog/mouth_{name}', mouth, frame=(-40, -50, 40, 50))

    write('dog/ear', fur('M-14 10 C10 24 44 4 54 -42 C62 -76 56 -104 38 -108 L35 -101 L28 -107 C12 -102 8 -80 5 -58 C2 -36 -22 -14 -14 10 Z',
                         blend('#cf8640', EAR, '#9c5624')),
          line('M30 -50 Q36 -72 33 -88', '#8a4a20', 3, .6), gleam('M6 6 Q28 2 38 -20', 5, .3))


def collar():
    return Drawing(plain('M-44 146 Q0 122 44 146 L47 130 Q0 102 -47 130 Z', blend('#6f8ae6', '#3c56b4'), NAVY, 3.4),
                   dots([(-30, 130), (30, 130)], 2.8, GOLD))


def sitting():
    trunk = turned('M0 156 C34 156 48 130 52 92 C56 56 66 8 30 6 H0')
    tag = Drawing(ball(0, 106, 12.5, GOLD), paw_print('#b97a1c').at(0, 105, .21))
    body = Drawing(fur(trunk), flat(turned('M0 130 H30 C36 108 32 92 24 80 L21 86 C22 50 20 20 0 14'), BIB))
    frame = (-68, -164, 68, 164)
    write('dog/body', body, collar(), tag, frame=frame)
    write('dog/body_jacket', body,
          Drawing(solid('M12 126 L44 140 C54 116 56 80 60 44 Q36 32 12 38 Z', BERRY, 4), line('M17 116 V44', GOLD, 4),
                  rod('M14 38 Q36 32 60 44', BIB, 7)).mirrored(), rod('M-44 138 Q0 106 44 138', BIB, 17), tag, frame=frame)
    write('dog/back', fur(trunk), flat(ellipse(0, 84, 28, 36), '#dc9440', .7), collar().at(0, 4))
    arm = Drawing(flat('M-15 -8 Q-12 18 17 14 L16 -68 H-15 Z', blend('#f5c176', '#efb25e')),
                  line('M-15 -8 V-68 M17 6 C19 -20 16 -46 16 -68', PEN, LINE),
                  fur('M-15 -62 C-26 -72 -22 -88 0 -88 C22 -88 27 -72 16 -62', BIB), flat('M-13 -63 L-7 -54 L0 -60 L7 -53 L14 -63 Z', BIB), toes(0, -86))
    write('dog/arm', arm, frame=(-32, -96, 32, 96))
    write('dog/arm_jacket', arm, solid('M-16 -42 V-4 Q-12 20 19 14 V-42 Z', BERRY, 4), rod('M-15 -44 H18', BIB, 8), frame=(-32, -96, 32, 96))
    write('dog/haunch', fur(ellipse(12, -2, 32, 38)), gleam('M18 24 Q32 18 35 2', 4, .35),
          fur('M4 -40 C2 -22 28 -16 44 -21 C60 -26 60 -42 42 -42 H10 Z', BIB), toes(40, -40, 6))
    plume = 'M-8 -10 C30 -22 66 4 66 44 L72 44 C72 66 60 88 38 100 C42 86 38 76 32 70 L28 76 C30 40 22 18 -8 14 Z'
    write('dog/tail', fur(plume), flat('M38 96 C58 86 69 66 69 47 L60 56 L54 48 L47 60 L35 62 C41 74 42 84 38 96 Z', BIB))


def standing():
    trunk = Drawing(fur('M-80 2 C-80 36 -44 44 -6 42 C20 42 30 60 56 56 C76 50 84 24 80 2 C76 -28 52 -44 20 -42 '
                        'C-6 -40 -24 -33 -48 -36 C-70 -38 -80 -22 -80 2 Z'),
                    flat('M78 18 C82 -22 54 -42 20 -40 C0 -38 -14 -34 -26 -33 C0 -22 40 -26 52 18 Z', BIB),
                    flat('M-56 34 C-54 8 -8 6 0 39 Q-30 42 -56 34 Z', '#dc9440', .75))
    neck = Drawing(rod('M26 40 Q44 8 80 12', ROYAL, 12), ball(70, -2, 11, GOLD))
    frame = (-92, -66, 92, 66)
    write('dog/trunk', trunk, neck, frame=frame)
    write('dog/trunk_jacket', trunk, solid('M-44 42 Q0 42 30 52 L62 6 Q50 -26 20 -28 H-40 Q-52 4 -44 42 Z', BERRY, 4),
          rod('M-44 40 Q-52 4 -40 -26', BIB, 7), rod('M26 40 Q44 8 80 12', BIB, 15), frame=frame)
    write('dog/leg', flat('M-21 6 Q0 26 21 6 L14 -52 H-14 Z', blend('#f2b968', '#eeb05a')), line('M-21 0 Q-14 -24 -14 -52 M20 -4 Q14 -24 14 -52', PEN, LINE),
          fur('M-14 -48 C-20 -64 -14 -70 4 -70 C30 -70 30 -52 14 -48', BIB), flat('M-12 -50 L-6 -41 L0 -47 L7 -41 L12 -50 Z', BIB), toes(11, -68, 4.5))


# ---- How he arrives ----

def crate():
    nails = [(x, y) for x in (-205, 205) for y in (-135, 135)]
    write('dog/crate', box(0, -160, 460, 320, WOOD, 18), line('M-200 -62 H200 M-200 0 H200 M-200 62 H200', dark(WOOD, .35), 5),
          rod('M-190 -120 L190 120', OAK, 44), rod('M-190 120 L190 -120', OAK, 44),
          [box(0, y, 470, 56, OAK, 10) for y in (-163, 107)], [box(x, -165, 60, 330, light(OAK, .12), 12) for x in (-205, 205)],
          [ball(x, y, 11, STEEL) for x, y in nails], dots([(x, y) for x in (-140, 140) for y in (-26, 26)], 11, '#4a2a1c'),
          solid(ellipse(0, 0, 90), GOLD, 5), solid(ellipse(0, 0, 72), ROYAL, 4), paw_print(BIB).at(0, -4, 1.25),
          gleam('M-62 52 Q-44 74 -16 80', 5, .7))
    loop = Drawing(solid('M0 34 C40 124 140 124 128 66 C120 34 60 26 0 34 Z', BERRY, 5), flat('M26 44 C54 84 98 90 96 64 C90 48 56 44 26 44 Z', dark(BERRY, .35)))
    write('dog/crate_lid', box(0, -32, 510, 64, light(OAK, .15), 16), line('M-220 0 H-90 M110 -8 H210', dark(OAK, .15), 4),
          box(0, -35, 76, 70, BERRY, 6), loop.mirrored(), ball(0, 46, 27, BERRY))

    edges = (-340, -215, -75, 75, 215, 340)
    gores = [solid(f'M0 640 C{a * .6} 640 {a} 540 {a} 380 Q{(a + b) / 2} 430 {b} 380 C{b} 540 {b * .6} 640 0 640 Z', colour, 5)
             for a, b, colour in zip(edges, edges[1:], (BERRY, CREAM, ROYAL, CREAM, BERRY))]
    write('dog/parachute', line(' '.join(f'M{x} 382 L{x * .36} 0' for x in edges), CREAM, 5), gores, paw_print(GOLD).at(0, 500, 1.3),
          gleam('M-280 490 Q-240 580 -150 610', 10, .4), ball(0, 644, 16, GOLD))

    def bow(radius, sweep):
        return polyline(around(40, radius, first=90, last=90 - sweep))
    frame = (-440, -440, 440, 440)
    write('dog/gauge', line(bow(390, 172), '#b97a1c', 74), line(bow(390, 172), GOLD, 64), line(bow(390, 172), '#16224d', 46), frame=frame)
    write('dog/gauge_fill', line(bow(390, 172), '#58b846', 38), line(bow(397, 172), '#a5ec7c', 12), frame=frame)


def kennel():
    walls = polygon([(-170, 0), (-170, 220), (0, 360), (170, 220), (170, 0)], 10)
    return Drawing(shadow(450), solid(walls, CREAM, 5),
                   line(' '.join(f'M-166 {y} H166' for y in (48, 96, 144, 192)) + ' M-140 240 H140', '#dcc49a', 4),
                   [box(x, 0, 26, 226, OAK) for x in (-162, 162)],
                   solid(arch(0, 0, 212, 232), OAK, 5), plain(arch(0, 0, 176, 214), blend('#2c1a22', '#5a3626'), PEN),
                   solid(rect(0, 2, 168, 30, 14), ROYAL), box(0, -12, 380, 20, WOOD),
                   rod('M-206 206 L0 376 L206 206', dark(BERRY, .12), 50), rod('M-208 220 L0 392 L208 220', BERRY, 26),
                   gleam('M-190 240 L-20 381', 6, .4), bone().at(0, 272, .85), badge(CROWN, GOLD, 0, 432, 70))


def basket():
    write('dog/basket_back', shadow(440, 0, -128), solid(ellipse(0, 0, 190, 44), dark(WOOD, .3), 5), rod(ellipse(0, 0, 190, 44), OAK, 20))
    weave = [line(f'M{x * (1 - row * .05) - 16} {y + x * x / 1000} H{x * (1 - row * .05) + 16}', dark(OAK, .22), 7)
             for row, y in enumerate((-68, -90, -112)) for x in range(-140 + row % 2 * 28, 141, 56)]
    write('dog/basket_front', solid('M-192 0 C-150 -56 150 -56 192 0 C190 -80 170 -132 0 -134 C-170 -132 -190 -80 -192 0 Z', OAK, 5), weave,
          rod('M-192 0 C-150 -56 150 -56 192 0', light(OAK, .2), 24),
          Drawing(solid('M0 0 C30 46 76 40 70 0 C76 -40 30 -40 0 0 Z', BERRY, 4)).mirrored().at(0, -52), ball(0, -52, 16, BERRY))
    write('dog/blanket', solid('M-182 0 C-170 60 -110 70 -80 104 C-40 150 50 146 86 100 C116 66 172 60 182 0 C120 -44 -120 -44 -182 0 Z', SKY, 5),
          [paw_print(WHITE).at(x, y, .5, turn) for x, y, turn in ((-110, 26, 20), (-30, 88, -10), (10, 14, 10), (60, 72, 25), (120, 18, -20))],
          gleam('M-66 104 Q-40 128 -6 128', 6))


def bird():
    write('dog/bird', line('M-4 12 V0 H4 M8 12 V0 H16', ORANGE, 3), solid('M-20 34 L-58 46 L-50 30 L-56 22 L-16 18 Z', ROYAL),
          solid('M32 56 L50 50 L32 43 Z', GOLD, 2.4),
          solid('M-28 34 C-14 40 -12 72 14 72 C36 72 38 48 34 34 C28 4 -22 4 -28 34 Z', SKY), flat(ellipse(15, 28, 16, 14), '#ffd9a8'),
          dot(20, 55, 4.4, INK), dot(19, 57, 1.6, '#ffffff'))
    write('dog/bird_wing', solid('M4 4 C-8 14 -30 6 -40 -8 C-22 -22 6 -16 4 4 Z', ROYAL, 2.6))


# ---- His yard ----

def bowl(full):
    heap = [ball(x, y, 15, WOOD) for y, count in ((92, 3), (76, 5), (62, 6)) for x in spread(-count * 11, count * 11, count)]
    return Drawing(solid(ellipse(0, 62, 84, 17), dark(BERRY, .35)), [bone().at(26, 108, .7, 30), heap] if full else [],
                   solid('M-86 62 Q0 32 86 62 L106 8 Q0 -26 -106 8 Z', BERRY, 4), rod('M-86 62 Q0 32 86 62', light(BERRY, .25), 9),
                   paw_print(BIB).at(0, 16, .5))


def toys():
    toy_ball = Drawing(solid(ellipse(0, 66, 68), GOLD, 4),
                       Drawing(flat('M-80 70 Q0 14 80 90 V46 Q0 -24 -80 30 Z', BERRY), flat('M-80 130 Q0 84 70 140 L80 112 Q0 48 -80 104 Z', ROYAL))
                       .inside(ellipse(0, 66, 66)), dot(-26, 98, 13, '#ffffff', .55))
    tub = Drawing(puff([(-70, 104, 30), (-26, 122, 38), (28, 116, 34), (72, 102, 26)], WHITE), solid(taper(0, 0, 180, 220, 98, 14), OAK, 4),
                  line('M-54 6 L-64 92 M0 6 V92 M54 6 L64 92', dark(OAK, .25), 3), rod('M-96 26 H96', STEEL, 9), rod('M-106 74 H106', STEEL, 9),
                  [ball(x, y, r, '#cdeeff') for x, y, r in ((-60, 172, 14), (-20, 196, 9), (84, 156, 11))],
                  oval(34, 148, 26, 18, GOLD), solid('M4 178 L-14 172 L6 166 Z', ORANGE, 2), oval(18, 172, 16, 16, GOLD), dot(13, 176, 2.6, INK))
    end = Drawing([rod(f'M92 34 L{x} {y}', colour, 9) for x, y, colour in ((136, 62, CREAM), (144, 42, TEAL), (142, 22, CREAM), (130, 6, TEAL))],
                  ball(88, 34, 29, TEAL), line('M70 50 Q92 42 96 10 M86 60 Q108 48 110 22', CREAM, 7))
    rope = Drawing(rod('M-80 34 Q0 6 80 34', CREAM, 30), [line(f'M{x - 8} {8 + x * x / 450} L{x + 8} {32 + x * x / 450}', TEAL, 10) for x in range(-48, 49, 24)],
                   end.mirrored())
    hoop = Drawing([rod(f'M{x} 6 V150', WOOD, 12) for x in (-92, 92)], [box(x, 0, 56, 16, WOOD) for x in (-92, 92)], rod(ellipse(0, 150, 84), CREAM, 22),
                   [line(polyline(around(5, 84, first=turn, last=turn + 22)), PURPLE, 22).at(0, 150) for turn in range(19, 360, 60)])
    for name, thing in {'bowl': bowl(True), 'ball': toy_ball, 'tub': tub, 'rope': rope, 'hoop': hoop}.items():
        write(f'dog/{name}', shadow(200, y=4), thing)
        write(f'dog/{name}_locked', shadow(200, y=4), thing.recolour(lambda colour: dusty(colour, .95)))
    write('dog/bowl_empty', bowl(False))


def yard():
    wide, high = 1760, 730
    far = Drawing(tower(90, 220, BERRY).at(-150), tower(90, 240, BERRY).at(150), battlement(300, 170), tower(110, 300))
    stripes = [polygon([(x, 40), (x + 130, 40), (x * 1.7 + 221, -high), (x * 1.7, -high)])[0] for x in range(-1820, 1821, 260)]
    write('dog/yard', flat(rect(0, 0, 2 * wide, high), blend('#5fb4f4', '#b4e4fa', '#fff6d4')), sun(64).at(-380, 430),
          [cloud().at(x, y, size) for x, y, size in ((-1300, 400, 1.2), (-640, 330, .9), (130, 440, 1.1), (720, 350, .8), (1350, 450, 1.2))],
          far.tint('#dff0ee', .4).at(330, 170, .62),
          flat(f'M{-wide} 0 V200 Q-1200 320 -700 190 Q-300 130 100 190 Q500 230 900 170 Q1400 300 {wide} 210 V0 Z', blend('#bfe6b4', '#98d490')),
          [tree(LEAF, fruit, x).at(x, 50, size) for x, size, fruit in ((-1480, 1.3, None), (-860, 1.45, BERRY), (900, 1.3, ORANGE), (1520, 1.45, None))],
          [blossom_tree(x).at(x, 60, .95) for x in (-1150, 1220)],
          flat(rect(0, -high, 2 * wide, high + 50), blend('#9bdc6c', '#6cc255', '#4aa64a')), flat(stripes, '#ffffff', .07),
          fence(2 * wide, WHITE, 130).at(0, 36),
          [bush(LEAF, colour).at(x, 18, 1.1) for x, colour in ((-1330, GOLD), (-700, PINK), (-330, WHITE), (440, GOLD), (760, PINK), (1400, WHITE))],
          tufts(scatter(3, 60, -wide, -high, wide, -20)),
          [bloom(x, y, 10, (WHITE, PINK, GOLD)[i % 3], ORANGE) for i, (x, y) in enumerate(scatter(8, 46, -wide, -high, wide, -30))],
          frame=(-wide, -high, wide, high))


def trifles():
    write('dog/kennel', kennel())
    write('dog/paw', paw_print('#ffffff'))
    write('dog/shadow', shade(ellipse(0, 0, 100, 17), .2))
    write('dog/z', rod('M-14 16 H14 L-14 -16 H14', WHITE, 8))
    write('dog/stone', solid(rect(0, -34, 120, 54, 24), dark(STONE, .15)), solid(rect(0, -24, 120, 54, 24), STONE), gleam('M-40 20 H0', 4))


if __name__ == '__main__':
    for draw in (head, sitting, standing, crate, basket, bird, toys, yard, trifles):
        draw()
