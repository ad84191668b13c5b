from ..model import Week
from ..stock import *

week = Week('Seaside', 'By the Sea', '#f47c66', anchor(WHITE))
BEACH = '#fbe6b0', '#eec27c'

week.add('The Sandcastle', 'A crab that outgrows its shell climbs out of it, and grows a roomier one.',
         sky(horizon=470), sun().at(470, 700), clouds((-330, 660, 1.1), (130, 720, .6)), waters(480), yacht().at(330, 460, .45),
         land([330, 370, 340, 310], WHITE, WHITE), land([305, 350, 315, 290], *BEACH),
         dots(scatter(1, 40, -590, 10, 590, 280), 2.5, OAK), parasol().at(-450, 220, 1.15, -8), sandcastle().at(-20, 130, 2.2),
         crab().at(-340, 60, 2.2), crab().at(160, 30, 1.1, 8),
         beach_ball().at(470, 180, 1.6), starfish().at(470, 70, 1.9), shell().at(-110, 30, 1.2), shell().at(-540, 40, 1, 20),
         leftward(gull(), 260, 620, .9))

week.add('Beach Huts', 'A seal\'s whiskers can feel the trail that a fish has left in the water.',
         sky(('#7cc6f8', '#fff0dc'), 480), clouds((-400, 700, .8), (380, 710, .9)), land([540, 510, 550, 520], '#c4dc8a', '#e8dc9c'),
         land([450, 440, 450, 440], *BEACH),
         [beach_hut(colour).at(x, 410, 1.3) for x, colour in zip(spread(-470, 470, 5), (BERRY, TEAL, ORANGE, ROYAL, PINK))],
         bunting(600, 40).at(-300, 760), bunting(600, 40).at(300, 760),
         life_ring().at(350, 430, .8), waves(70, '#5fd0e4', 200), seal().at(-170, 130, 2.1), aloft(beach_ball()).at(-60, 418, 1.4),
         leftward(seal('#eeeae4'), 260, 130, 1.3),
         pail(BERRY).at(480, 220, 1.1), starfish(ORANGE).at(-490, 300, 1.3), shell().at(120, 330, .8), crab().at(480, 100))

week.add('Puffin Cliff', 'A baby puffin is called a puffling. Its parents can bring a dozen fish in one beakful.',
         sky(horizon=400), clouds((-80, 680, 1), (330, 640, .9)), waters(410, ('#2f7fd0', '#2fb4c8'), 2),
         rock().stretch(1.6, 1).at(450, 380, 1.5), rock().at(330, 372, .8), lighthouse().at(450, 462, .7),
         fishing_boat().at(440, 220, .55), solid('M-620 260 H230 Q290 170 250 110 L310 -10 H-620 Z', '#8f8aa8'),
         [rock(colour).at(x, y, size)
          for x, y, size, colour in ((190, 50, 1.6, STEEL), (20, 10, 1.9, '#a09ab8'), (290, -14, 1.5, '#847ea0'),
                                                                   (-200, -20, 2, STEEL), (-440, -20, 2.1, '#a09ab8'))],
         splash().at(400, 10, 1.3),
         solid('M-620 380 Q-300 330 -60 300 Q200 290 260 240 Q250 170 120 160 Q-200 70 -620 90 Z', '#7cc858'),
         tufts(scatter(1, 14, -580, 130, 60, 290)), puffin().at(-470, 320, 1),
         puffin().at(-230, 170, 2.7), [fish(STEEL).at(x, 440, .3, 80 + x / 3) for x in (-74, -52)], leftward(puffin(), 110, 200, 1.8),
         chick('#7a7894').at(-430, 130, 1.2),
         [bloom(x, y, 17, PINK) for x, y in ((-560, 150), (-520, 110), (-90, 150), (-40, 170), (210, 210), (-570, 260), (-330, 120))],
         gull().at(100, 620, .9), gulls([(-400, 690, 1), (-330, 730, .7)]))

_quay = Drawing(town_house(colour, floors, roof).at(x, 330, 1.05) for x, colour, floors, roof in zip(
    spread(-525, 375, 7), (CORAL, GOLD, SKY, PINK, MINT, ORANGE, LILAC), (3, 4, 3, 2, 4, 3, 2),
    (NAVY, CLAY, BERRY, TEAL, CLAY, ROYAL, BERRY)))
week.add('Harbour Colours', 'Gulls patter their feet on the grass like rain, to bring the worms up.',
         sky(), clouds((-100, 710, .7), (450, 680, 1)), land([560, 600, 520, 420], '#a6d8a0', '#8cc888'), _quay,
         waters(290, ('#58c0dc', '#1f7cb4'), 5), reflection(_quay, 310, .2).inside(rect(0, 0, 1200, 280)),
         box(0, 276, 1240, 56, '#b4aec0'), bricks(-600, 280, 600, 320, IRON, 14), lighthouse().at(530, 330, .9),
         awning(130, high=40, count=5).at(-375, 400), life_ring().at(-130, 296, .55),
         fishing_boat().at(60, 90, 1.8), yacht().at(450, 130, .7), jetty().at(-470, 70, 1.1), kitten().at(-400, 120, 1.05),
         pail().at(-520, 120, .8), fish(STEEL).at(-524, 180, .35, 70), leftward(gull(), -250, 250, .8))

week.add('The Lighthouse', 'Neighbouring lighthouses flash in different rhythms, so sailors can tell where they are.',
         sky(DUSK, 280), starry(540), moon(36).at(-470, 700),
         clouds((-300, 420, 1.1), (500, 470, .8), colour='#e8a0b8', below='#a870b8'), waters(290, ('#8a6cc0', '#22346b'), 6),
         glitter(-300, 290, 150, '#ffc4a8'),
         flat('M190 640 L-600 760 V500 Z', GLOW, .3), flat('M190 640 L-600 690 V570 Z', GLOW, .25),
         flat('M190 640 L600 710 V570 Z', GLOW, .25), yacht().tint(PURPLE, .2).at(-220, 180, .75),
         solid('M-70 60 L0 190 L120 240 H440 L560 190 L620 60 Z', '#6a6494'),
         solid('M10 200 Q100 270 260 260 Q480 270 550 200 Q300 170 10 200 Z', '#4f9a70'), cottage(roof=ROYAL).at(400, 226, .8),
         pane(400, 324, True, 27, 35),
         lighthouse().at(190, 220, 2.05), glow(190, 640, 150, GLOW, .9), waves(90, '#3f54a8', 170), rock('#7a74a0').at(-470, 10, 2),
         aloft(seal()).at(-466, 120, .8), waves(36, '#2c3c88', 210, 70), gulls([(-80, 470, 1), (-10, 430, .7)]))

week.add('Full Sail', 'Each bottlenose dolphin has a whistle of its own, which works like a name.',
         sky(('#3f9ff0', '#b8e8ff', '#fff4d0'), 300), sun().at(-440, 660), clouds((-330, 480, 1.3), (440, 640, 1.3), (500, 400, .7)),
         waters(310), oval(-470, 312, 110, 20, SAND), palm().at(-490, 316, .32),
         waves(240, '#2fa4dc', 130), tall_ship().at(60, 168, 1.46, 3), waves(200, '#2590d4', 170, 60), splash().at(-500, 110, 1.2),
         dolphin().at(-380, 200, 1.15, 14), waves(110, '#1f7cc4', 200, 20),
         dolphin().at(390, 140, 1.05, -14), waves(44, '#1c68b4', 240, 110), gull().at(-200, 700, .7),
         gulls([(330, 740, .8), (400, 520, .7)]))
