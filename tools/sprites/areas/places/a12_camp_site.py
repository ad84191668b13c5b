"""A glade by a mountain lake at night, lit by the fire in its middle."""

from ..stock import *

area = Area(12, 'Night')
tent, fire, glade, logs, wagon, canoe, lookout, picnic, lights, guest = area.plan(
    'Pitch the tent', 'Light the campfire', 'Clear the glade', 'Roll up the log seats', 'Paint the caravan', 'Launch the canoe',
    'Build the tree house', 'Lay out the picnic', 'String up the lights', 'Invite the fox')

DUSK, FIR = '#27348a', '#1f6a6c'
SKYLINE = (60, 30, 0, -30, 0, 30, 60)


def night():
    peaks = [(-WIDE, 150), (-1000, 330), (-760, 220), (-480, 360), (-230, 210), (-40, 300), (200, 190), (520, 340), (800, 210),
             (1060, 320), (WIDE, 180), (WIDE, 140), (-WIDE, 140)]
    aurora = (f'M{-WIDE} 380 Q-1050 370 -900 430 C-600 560 -400 330 -80 410 C200 480 400 380 700 470 Q1000 540 {WIDE} 450 '
              f'V640 H{-WIDE} Z')
    return Drawing(band(140, HIGH, '#10164a', '#2c3c98', '#5a62bc', '#b48cd0'),
                   [flat(aurora, fading('#5cf0c0', 0, .14)).at(0, y) for y in (-30, -10, 10, 30)],
                   dots(scatter(1, 70, -WIDE, 280, WIDE, HIGH), 2.6, WHITE, .85),
                   sparkles([(x, y, 22) for x, y in scatter(2, 12, -WIDE, 340, WIDE, HIGH)], GLOW), moon(50).at(130, 360),
                   flat(polygon(peaks, 14), blend('#2c347c', '#1e2866')),
                   [flat(polygon([(x, y - 4), (x + 62, y - 40), (x + 22, y - 34), (x, y - 58), (x - 22, y - 34),
                                  (x - 64, y - 42)], 5), '#c4d0fa') for x, y in peaks[1:10:2]],
                   band(-60, 150, '#5a7cd0', '#2a4a9c'),
                   line(' '.join(f'M{130 - w} {136 - i * 18} H{130 + w}' for i, w in enumerate((44, 60, 36, 48, 24, 30))),
                        '#fff6d0', 5, .6),
                   flat(f'M230 122 Q300 160 400 156 H{WIDE} V104 Q500 100 230 122 Z', '#1c4468').mirrored(),
                   [pine(FIR).tint(DUSK, .45).at(side * x, 130, .5 + x % 7 * .05) for side in (-1, 1)
                    for x in range(330, 1300, 85)])


def clearing(*colours):
    return Drawing(hills(SKYLINE, *colours), tufts(scatter(3, 60, -WIDE, -HIGH, WIDE, -70), dark(colours[1], .3)),
                   [pine(FIR).tint(DUSK, .15).at(side * x, y, size) for side in (-1, 1)
                    for x, y, size in ((1180, 10, 1.7), (800, 0, 1.5), (980, -60, 1.9))])


def pavilion():
    return Drawing(shadow(420, deep=22), line('M-76 130 L-220 4 M76 130 L220 4', SAND, 3),
                   solid(turned('M0 270 Q70 130 176 0 H0'), ORANGE),
                   line('M-8 250 Q-50 130 -118 4 M8 250 Q50 130 118 4', CREAM, 16),
                   plain(turned('M0 200 Q30 80 76 0 H0'), blend('#ffd25e', '#fff6c8'), CLAY), cushion(TEAL).at(0, 6, .7),
                   solid('M0 200 Q30 80 76 0 Q96 40 84 76 Q40 110 0 200 Z', light(ORANGE, .4)).mirrored(),
                   flag(BERRY, 56).at(0, 264), box(220, -10, 10, 26, OAK).mirrored())


def fireplace():
    return Drawing([rock('#9a94b4').at(x, y, .42) for x, y in around(5, 84, 24, 20, 160)],
                   flat(ellipse(0, 4, 76, 20), '#40283c'), rod('M-54 0 L40 34 M54 0 L-40 34', WALNUT, 18))


def hearth_stones():
    return Drawing(rock('#d0a8a0').at(x, y - 4, .44) for x, y in around(5, 88, 24, 190, 350))


def kettle():
    return Drawing(rod('M-96 0 L-84 200 M96 0 L84 200 M-104 186 H104', WOOD, 7),
                   line('M0 186 V164 M-26 134 Q0 190 26 134', IRON, 3), solid(turned('M0 92 C44 92 42 128 30 138 H0'), IRON),
                   oval(0, 138, 32, 7, GOLD))


def log_seat():
    return Drawing(shadow(220), box(0, 0, 190, 56, WOOD, 22), line('M-40 36 H30 M-10 18 H60', dark(WOOD), 3),
                   oval(-78, 28, 20, 28, SAND), line(ellipse(-78, 28, 9, 14), OAK, 3))


def guitar():
    return Drawing(solid(turned('M0 0 C50 0 44 46 26 58 C38 84 22 96 0 96'), OAK), box(0, 70, 13, 84, WALNUT, 2),
                   box(0, 150, 20, 26, OAK), dot(0, 58, 12, INK), box(0, 22, 28, 7, WALNUT, 2),
                   line('M-3 26 V160 M3 26 V160', CREAM, 1.2))


def caravan():
    wheel = Drawing(rod(ellipse(0, 0, 40), GOLD, 8),
                    rod(' '.join(f'M{x} {y} L{-x} {-y}' for x, y in around(4, 38, first=0, last=135)), GOLD, 3),
                    ball(0, 0, 9, BERRY))
    pane = Drawing(glow(0, 36, 100),
                   window(56, 70, flat(rect(0, 0, 56, 70), blend('#fff6c8', '#ffd25e')), CREAM, bars=(1, 1)).at(size=.85))
    return Drawing(shadow(360, deep=18), box(96, 240, 24, 60, IRON), box(96, 294, 38, 12, IRON),
                   solid(taper(0, 56, 290, 320, 196, 10), BERRY), line('M-146 96 H146', GOLD, 6),
                   [bloom(x, 76, 11, CREAM) for x in (-130, -56, 56, 130)], pane.at(100, 126).mirrored(),
                   door(66, 136, TEAL, GOLD).at(0, 62),
                   solid('M-182 216 Q0 262 182 216 Q176 250 150 262 Q0 300 -150 262 Q-176 250 -182 216 Z', TEAL),
                   wheel.at(100, 40).mirrored(), box(0, 28, 70, 13, OAK), box(0, 2, 84, 13, OAK))


def boat():
    return Drawing(rod('M10 20 L60 84', OAK, 5), oval(0, 0, 11, 24, OAK).at(68, 94, turn=-38),
                   solid(turned('M0 -4 H70 Q132 0 130 58 Q110 32 70 32 H0'), CORAL),
                   line('M-90 16 L-70 24 L-50 10 L-30 24 L-10 10 L10 24 L30 10 L50 24 L70 10 L90 20', CREAM, 4),
                   lantern().at(-60, 32, .55), ripples([(-60, -6), (50, -6)], 50))


def trunk():
    return Drawing(shadow(170),
                   curved('M-50 0 Q-24 40 -26 200 L-90 290 H-60 L0 240 L60 290 H90 L26 200 Q24 40 52 0 Q0 -12 -50 0 Z', WALNUT),
                   foliage(190, 120, '#2f8a70', 3).at(0, 400))


def tree_house():
    return Drawing(box(0, 10, 170, 120, OAK), line('M-82 40 H82 M-82 70 H82 M-82 100 H82', dark(OAK), 2.4), glow(0, 84, 110),
                   plain(ellipse(0, 88, 27), GLOW, WALNUT, 6), line('M0 62 V114 M-26 88 H26', WALNUT, 4),
                   solid(polygon([(-116, 118), (0, 196), (116, 118)], 10), ROYAL), fence(230, SAND, 48).at(0, 8),
                   box(0, -6, 250, 18, WOOD), ladder(250, SAND).at(-70, -226, .9))


def hamper():
    blanket = Drawing(flat(rect(0, 0, 6, 4), CREAM),
                      flat([rect(i - 2.5, j, 1, 1)[0] for i in range(6) for j in range(4) if (i + j) % 2], BERRY),
                      line(rect(0, 0, 6, 4), rim_of(BERRY), 3))
    return Drawing(blanket.warp(lambda x, y: (x * (46 - y * 2.4), y * 20)), rod('M-92 90 C-90 150 -20 150 -18 90', OAK, 6),
                   bottle().at(-72, 64, turn=12), solid(taper(-55, 40, 84, 100, 54, 8), OAK),
                   line('M-98 58 H-12 M-100 76 H-10', dark(OAK), 2.4), cake(CREAM).at(50, 36, .8), ball(-10, 20, 12, LIME),
                   cup().at(96, 12, .8))


def fox():
    fur = '#f2803a'
    return Drawing(shadow(120), solid('M-10 4 C-90 -10 -104 60 -76 96 C-66 56 -40 44 -10 40 Z', fur),
                   flat('M-76 94 Q-92 70 -88 50 L-76 58 L-66 50 L-62 64 Q-72 76 -76 94 Z', WHITE),
                   solid(turned('M0 0 H32 Q40 50 18 90 H0'), fur), flat(turned('M0 22 Q20 50 16 84 H0'), CREAM),
                   box(13, -2, 16, 26, WALNUT).mirrored(),
                   solid(turned('M0 132 L14 130 L38 160 L40 118 L52 98 Q24 78 0 72'), fur),
                   flat('M22 130 L34 148 L35 122 Z', WALNUT).mirrored(),
                   flat(turned('M0 88 Q16 110 48 98 Q24 80 0 74'), CREAM), eye(-17, 110), eye(17, 110), dot(0, 84, 6, INK))


area.fixed(night())
canoe.ruin([broken(boat(), 30, .2).at(turn=-6)], -30, 30, .85)
canoe.add(boat(), -30, 36, .85, idle='Bob')
glade.cover([clearing('#4c6468', '#364650'),
             [weeds('#5c7860').at(x, y, 1.2) for x, y in scatter(5, 22, -WIDE, -HIGH, WIDE, -100)], lumber().at(-700, -420),
             rock('#7a7c98').at(720, -380)],
            [clearing('#3c9078', '#24605c'),
             flat(smooth([(-480, -230), (-200, -110), (240, -110), (480, -240), (240, -400), (-240, -400)]), '#b08a68', .75),
             [bloom(x, y, 9, '#c4d0fa') for x, y in scatter(6, 22, -WIDE, -HIGH, WIDE, -420)]])
glade.icon = Drawing(oval(0, 0, 120, 34, LEAF), pine().at(-40, 0, .8), pine(LEAF).at(50, -10, .55), bloom(0, -14, 14, WHITE))

area.fixed(trunk(), -590, -30)
lookout.mend([plank(200).at(turn=-10), plank(110).at(-20, 50, turn=60)], tree_house(), -590, 196)
wagon.mend([broken(caravan(), 230, -.2).at(0, -4, turn=-4), boards(150).at(-10, 120)], caravan(), 450, -100, 1.05)
tent.mend([rod('M-110 0 L0 170 L60 0', OLD_WOOD, 8),
           worn(solid('M-170 0 Q-90 40 -40 110 L-10 60 L30 80 Q80 20 170 0 Z', ORANGE))], pavilion(), -320, -120)
lights.add([rod('M0 0 V370', WOOD, 9)], 236, -90)
lights.add(string_lights(700, 60, (GLOW, PINK, MINT)).at(turn=-3), -114, 290, comes='Drop')
lights.add([[glow(x, y, 26, '#e4ff8a', .9), dot(x, y, 4, '#f8ffd0')] for x, y in scatter(3, 6, -120, -60, 120, 60)], 790, -330,
           comes='Fade', idle='Bob')
lights.icon = Drawing(string_lights(190, 40, (GOLD, PINK)).at(0, 70), lantern().at(0, -90))

fire.add(glow(0, 0, 400, '#ffa84c', .6).stretch(1, .6), 0, -230, comes='Fade')
logs.ruin(lumber(190), 230, -230)
logs.add([log_seat(), guitar().at(70, -8, .85, -18)], 230, -235)
logs.add([log_seat().flip(), rod('M10 50 L90 130', OAK, 3), box(0, 0, 20, 24, WHITE).at(84, 122, turn=-45)], -230, -290)
fire.mend(worn(fireplace(), hearth_stones()), [kettle(), fireplace()], 0, -270)
fire.add([flame(70).at(-30), flame(66).at(32), flame(116)], 0, -266, idle='Flicker')
fire.add(hearth_stones(), 0, -270)
fire.icon = Drawing(fireplace(), flame(150), hearth_stones())
picnic.mend([toppled(bucket()), toppled(bottle()).at(70, -6)], hamper(), 480, -335)
guest.ruin(foliage(80, 50, '#4c6458').at(0, 40), -480, -310)
guest.add(fox(), -480, -310, 1.1)
area.fixed(thicket(FIR, LILAC).tint(DUSK, .2), -900, -630)
