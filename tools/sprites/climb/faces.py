"""The 152 other participants: townsfolk put together from skins, hair, hats and moods, and their animals."""

import itertools
import random

from areas.colours import *
from areas.shapes import *
from areas.stock.emblems import HEART, STAR, badge, crown
from looks.avatars import (BROWN, DEEP, FAIR, ROSY, SNOW, TAN, brows, cheeks, eye, eyes, face, feather, flower, lashes, laugh,
                           laughing_eye, moustache, portrait, shoulders, smile)

SKINS = FAIR, ROSY, TAN, BROWN, DEEP
HAIRS = '#3a2a30', '#6b4230', '#a5622f', '#f7c548', '#d9622b', '#dfe1f2', '#2b2b52', '#c2508a'
CLOTHS = BERRY, ROYAL, PINE, PURPLE, ORANGE, TEAL, CORAL, NAVY, LEAF
GROUNDS = SKY, GOLD, '#6fd3c0', '#ffb066', LILAC, LIME, PINK, '#8d7be0', '#ffe07a', '#7fc8f5', CORAL


# Hair: what lies behind the head, and what before it

def parted(colour):
    return solid('M-49 0 C-56 68 56 68 49 0 C38 8 22 18 12 34 C-4 18 -32 16 -49 0 Z', colour)


def fringe(colour):
    return solid('M-49 2 C-56 68 56 68 49 2 L42 20 Q0 26 -42 20 Z', colour)


def curls(colour):
    return puff([(x, y + 10, 14) for x, y in around(6, 38, 32, 18, 162)], colour)


LONG_HAIR = (lambda c: (solid(turned('M0 58 C62 58 66 0 64 -62 Q30 -74 0 -60'), c), parted(c)),
             lambda c: (solid(turned('M0 58 C58 58 66 10 60 -34 Q30 -44 0 -36'), c), fringe(c)),
             lambda c: (oval(46, 46, 20, 20, c).mirrored(), parted(c).flip()),
             lambda c: (puff([(x, y + 10, 24) for x, y in around(9, 46, 42, -30, 210)], c), curls(c)),
             lambda c: ([oval(52 + i * 2, -16 - i * 17, 13 - i, 12, c).mirrored() for i in (3, 2, 1, 0)], fringe(c)),
             lambda c: (oval(0, 64, 22, 20, c), parted(c)))
SHORT_HAIR = (lambda c: (None, parted(c)),
              lambda c: (None, curls(c)),
              lambda c: (None, solid(polygon([(-47, 8), (-52, 42), (-34, 42), (-28, 64), (-10, 52), (4, 70), (16, 52), (36, 62),
                                              (38, 42), (53, 38), (47, 8), (34, 26), (-34, 26)], 4), c)),
              lambda c: (puff([(44, 16, 13), (48, 2, 10)], c).mirrored(), None))

HATS = (lambda c: None,
        lambda c: Drawing(feather(WHITE).at(16, 50, .7, -10), solid(ellipse(0, 0, 58, 21), c).at(-4, 48, 1, 8)),
        lambda c: Drawing(ball(0, 84, 11, CREAM), solid('M-47 32 C-50 92 50 92 47 32 Z', c), box(0, 26, 102, 18, light(c, .35), 8)),
        lambda c: [flower(x, y + 8, petals, .95) for (x, y), petals in zip(around(5, 44, 40, 25, 155), itertools.cycle((WHITE, PINK)))],
        lambda c: Drawing(solid(taper(0, 40, 66, 76, 48, 6), c), box(0, 42, 70, 13, GOLD, 2), solid(ellipse(0, 39, 62, 9), dark(c, .1))),
        lambda c: Drawing(solid('M46 36 L74 44 L66 26 L74 10 Z', c), solid('M-49 20 C-52 74 52 74 49 20 Q0 36 -49 20 Z', c),
                          dots([(-26, 42), (0, 50), (26, 42)], 4, WHITE)),
        lambda c: Drawing(solid('M38 40 Q76 44 72 86 Q60 62 32 58 Z', CREAM).mirrored(), curved('M-48 28 C-48 82 48 82 48 28 Z', STEEL),
                          box(0, 24, 102, 14, c, 6)),
        lambda c: Drawing(solid('M-36 40 L6 104 L36 40 Z', c), solid(ellipse(0, 38, 68, 11), dark(c, .1)), badge(STAR, GOLD, 0, 62, 22)),
        lambda c: crown().at(0, 64, .5, 6))


def mood(dice):
    looks = dice.choice((eyes(y=-1), eyes(y=-1, iris='#2f63b8'), eyes(y=-1, iris='#2b7a4c'), laughing_eye(19).mirrored(),
                         Drawing(eye(-19, -1), laughing_eye(19, -1))))
    glasses = Drawing(line(ellipse(19, -1, 14), dice.choice((INK, BERRY, '#b97a1c')), 3).mirrored(), line('M-5 1 H5', INK, 3))
    return Drawing(looks, dice.random() < .2 and glasses), dice.choice((smile(-23), laugh(-22, .8), laugh(-21, 1)))


def person(dice, hair_of, hat, is_long):
    skin, colour = dice.choice(SKINS), dice.choice(HAIRS[:None if is_long else -1])
    behind, before = hair_of(colour)
    looks, mouth = mood(dice)
    whiskers = None if is_long else dice.choice((None, None, 'moustache', 'beard'))
    collar = dice.choice((None, solid('M0 -64 L22 -54 V-76 Z', GOLD).mirrored(), rod('M-26 -48 Q0 -70 26 -48', CREAM, 10)))
    return Drawing(behind, shoulders(dice.choice(CLOTHS), skin), collar, face(skin),
                   whiskers == 'beard' and solid(turned('M0 -16 Q30 -24 46 -8 C50 -44 24 -64 0 -68'), colour), mouth,
                   whiskers and moustache(colour, -15, .75), before, looks, lashes(y=-1) if is_long else brows(dark(colour), 15),
                   hat(dice.choice(CLOTHS)))


# Animals: fur, an ear, and what makes the face theirs

def snout(colour=CREAM):
    return Drawing(flat(ellipse(0, -22, 24, 19), colour), line('M0 -18 Q-1 -33 -12 -27', INK, 2.6).mirrored(), oval(0, -13, 8, 6, INK))


def round_ear(colour, size=17, inner=PINK):
    return Drawing(oval(42, 42, size, size, colour), dot(42, 42, size * .55, inner))


ANIMALS = ((WOOD, round_ear(WOOD, inner=SAND), snout(SAND)),
           (WHITE, round_ear(IRON, inner=INK), Drawing(flat(ellipse(23, 3, 16, 19), '#7c80a8').mirrored(), snout(WHITE))),
           (SNOW, Drawing(oval(24, 62, 14, 36, SNOW), flat(ellipse(24, 64, 7, 25), PINK)), Drawing(box(0, -40, 13, 13, WHITE, 2), snout('#ffe3ec'))),
           (PINK, solid('M16 40 Q40 70 60 60 Q62 38 48 20 Z', dark(PINK, .08)),
            Drawing(oval(0, -18, 21, 15, dark(PINK, .08)), flat(ellipse(8, -18, 3.4, 5), BERRY).mirrored())),
           (LIME, oval(30, 42, 17, 15, LIME), Drawing(laugh(-16, 1.4), dots([(-6, -8), (6, -8)], 2, PINE))),
           ('#b4b8cc', round_ear('#b4b8cc', 28), Drawing(snout(SNOW), line('M26 -20 L66 -14 M26 -26 L64 -32', WHITE, 2.2).mirrored())),
           (CLAY, solid('M18 42 L56 66 L52 18 Z', WALNUT), Drawing(dot(23, 4, 22, CREAM).mirrored(), solid('M-9 -12 H9 L0 -32 Z', GOLD))),
           (GOLD, puff([(x, y, 19) for x, y in around(7, 56, 50, -80, 80)], CLAY), snout()),
           (OAK, solid('M30 44 Q78 44 74 -22 Q52 -30 46 10 Z', WALNUT), Drawing(oval(0, -38, 8, 11, CORAL), snout())),
           ('#ffe066', solid('M0 42 Q6 70 20 66 Q14 54 12 42 Z', '#ffe066'), Drawing(oval(0, -24, 20, 9, ORANGE), oval(0, -17, 24, 9, ORANGE))),
           (CREAM, puff([(x, y, 17) for x, y in around(5, 52, 46, -15, 85)], WHITE), snout('#ffe3ec')))


def animal(dice, fur, ear, muzzle, hat):
    cloth = dice.choice(CLOTHS)
    return Drawing(shoulders(cloth), ear.mirrored(), solid(turned('M0 48 C38 48 56 20 56 -8 C56 -36 28 -48 0 -48'), fur), muzzle,
                   eyes(22, 5, 1.15), cheeks(38, -18), badge(HEART, GOLD, 0, -68, 20), hat(cloth) and Drawing(hat(cloth)).at(0, 12, .82))


def all_faces():
    dice = random.Random(152)
    figures = [person(dice, hair, hat, hair in LONG_HAIR) for hair in LONG_HAIR + SHORT_HAIR for hat in HATS[:1] * 3 + HATS]
    figures += [animal(dice, *kind, hat) for kind in ANIMALS for hat in (HATS[0], *dice.sample(HATS[1:], 2))]
    dice.shuffle(figures)
    return [portrait(GROUNDS[i % len(GROUNDS)], figure, -12, 1.1) for i, figure in enumerate(figures[:152])]


FACES = all_faces()
