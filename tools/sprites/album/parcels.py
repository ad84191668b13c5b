"""Envelopes and chests, in the parts and frames from which the game opens them."""

import math

from areas.stock import *

from .paper import middle

ENVELOPES = {'Brown': '#d3a068', 'Green': '#6cc756', 'Blue': '#5fa5e8', 'Purple': '#9a6ede', 'Red': '#e4536e'}
ENVELOPE = 520, 640
HINGE, FOOT, HALF = 30, -290, 240
FLAPS = {'Flap_01': 0, 'Flap_02': 30, 'Flap_03': 52, 'Flap_03_1': 72, 'Flap_04': 100, 'Flap_05': 120, 'Flap_06': 138, 'Flap_07': 156,
         'Flap_08': 180}  # how far each is turned up


def flap(colour, angle):
    reach = -215 * math.cos(math.radians(angle))

    def edge(inset):
        half, tip = HALF - inset * 2.2, reach - math.copysign(min(inset * 1.4, abs(reach) / 2), reach)
        return f'M{-half} {HINGE} H{half} L{half - 8} {HINGE + tip * .16} L34 {HINGE + tip * .95} Q0 {HINGE + tip * 1.05} -34 {HINGE + tip * .95} ' \
               f'L{8 - half} {HINGE + tip * .16} Z'

    if angle < 90:
        return Drawing(shade(edge(0), .2).at(0, -8), solid(edge(0), light(colour, .14), 6), line(edge(12), GOLD, 3, .9),
                       solid(middle(2 * HALF - 4, 8, 4, 0, HINGE - 1), light(colour, .3), 3))
    return Drawing(solid(edge(0), colour, 6), flat(edge(12), CREAM), sign(CROWN, colour, 0, HINGE + reach * .38, abs(reach) * .3, .45))


def envelope_parts(rank, colour):
    side = solid(f'M{HALF} {HINGE} V{FOOT + 16} Q{HALF} {FOOT} {HALF - 16} {FOOT} H0 V-170 Z', dark(colour, .05), 6)
    front = Drawing(side.mirrored(), solid(polygon([(-HALF, FOOT), (HALF, FOOT), (0, -104)], 26), colour, 6),
                    [badge(STAR, GOLD, x, -250, 46) for x in spread(-27 * (rank - 1), 27 * (rank - 1), rank)])
    back = Drawing(shade(middle(2 * HALF, 320, 16, 4, -142), .3), solid(middle(2 * HALF, 320, 16, 0, -130), dark(colour, .34), 6))
    seal = Drawing(puff([(*point, 17) for point in around(10, 38)] + [(0, 0, 40)], GOLD, False), line(ellipse(0, 0, 37), dark(GOLD, .25), 4),
                   sign(CROWN, dark(GOLD, .42), 0, 0, 48), gleam('M-40 20 Q-32 40 -12 46'))
    return {'Envelope_Back': back, 'Envelope_front': front, 'Emblem': seal.at(0, -160),
            **{name: flap(colour, angle) for name, angle in FLAPS.items()}}


def closed_envelope(colour, rank=0):
    """About its middle, 480 wide."""
    parts = envelope_parts(rank or 1, colour)
    return Drawing(parts[name] for name in ('Envelope_Back', 'Envelope_front', 'Flap_01', 'Emblem')).at(0, 130)


def gold_tag():
    return Drawing(line('M0 70 Q-20 100 -50 104', BERRY, 5), solid(polygon([(-52, -76), (52, -76), (52, 40), (0, 84), (-52, 40)], 12), GOLD, 5),
                   dot(0, 56, 8, dark(GOLD, .5)), badge(STAR, WHITE, 0, -16, 76))


CHEST = 400, 440
CHESTS = {'Star_Chest_Box_01': ('#b9804a', '#e0935a', 1), 'Star_Chest_Box_02': ('#4a74d4', '#dfe6f6', 2), 'Star_Chest_Box_03': ('#d6405b', GOLD, 3),
          'Grand_ChestBox_Gold': ('#f7b536', '#ffe9a0', 0), 'Grand_ChestBox_Crystal': ('#63cdf0', '#e8dcff', 0)}  # wood, metal, stars


def chest(wood, metal, stars, angle=0):
    """One without stars wears the crown."""
    rim, edge, turn = -40, 150, math.radians(angle)
    lip, dome = rim + 190 * math.sin(turn) ** 1.4, 120 * math.cos(turn) + 14
    bands = lambda bottom, high: [solid(rect(x, bottom, 36, high, 6), metal) for x in (-104, 104)]
    lid = Drawing(solid(f'M{-edge} 0 C{-edge} {dome * .9} {-edge + 20} {dome} {-edge + 70} {dome} H{edge - 70} C{edge - 20} {dome} {edge} {dome * .9} {edge} 0 Z',
                        wood, 6),
                  line(f'M{-edge + 6} {dome * .5} H{edge - 6}', dark(wood, .22), 3), bands(0, dome + 2), gleam(f'M-70 {dome * .82} H10', 7),
                  box(0, -8, 2 * edge + 14, 26, metal, 9),
                  [badge(STAR, GOLD, x, 0, 52).stretch(1, dome / 134).at(0, dome * .55) for x in spread(-26 * (stars - 1), 26 * (stars - 1), stars)]
                  if stars else crown().at(size=.8).stretch(1, dome / 134).at(0, dome * .56))
    inside = angle and Drawing(solid(taper(0, rim, 2 * edge - 24, 2 * edge, lip - rim, 8), dark(wood, .45), 5),
                               flat(taper(0, rim, 2 * edge - 64, 2 * edge - 44, max(4, lip - rim - 24), 8), dark(BERRY, .15)),
                               glow(0, rim + 20, 60 + angle * 1.3, GLOW, .95).inside(rect(0, rim, 2 * edge, 240)))
    heap = angle > 40 and Drawing([ball(x, rim + 10 + y, 24, GOLD) for x, y in ((-104, 0), (100, 2), (-62, 16), (58, 18), (-20, 28), (22, 30), (0, 4))],
                                  badge(STAR, GOLD, -48, rim + 48, 50), badge(STAR, GOLD, 62, rim + 50, 40))
    body = Drawing(solid(taper(0, -190, 2 * edge - 26, 2 * edge, 150, 14), wood, 6), line('M-140 -92 H140 M-136 -140 H136', dark(wood, .22), 3),
                   bands(-190, 148), box(0, -198, 2 * edge - 10, 26, metal, 9), box(0, rim - 20, 2 * edge + 14, 24, metal, 9),
                   dots([(x, y) for x in (-104, 104) for y in (-88, -140)], 5, dark(metal, .35)))
    lock = Drawing(solid(SHIELD, metal, 5).at(0, -76, .72), (dot(0, -66, 9, INK), flat(taper(0, -94, 14, 6, 26), INK)) if stars else oval(0, -72, 17, 22, BERRY))
    return Drawing(inside, heap, body, lid.at(0, lip + 8), lock)


def chest_parts(look):
    frames = {'icn_open_treasure' + (f' ({i})' if i else ''): chest(*look, angle) for i, angle in enumerate((14, 30, 48, 66, 80))}
    return {'Base': shade(ellipse(4, -194, 186, 22), .3), 'icn_front_treasure': chest(*look), **frames}
