from ..model import Week
from ..stock import *

week = Week('Reef', 'The Coral Reef', '#2fb9c0', clownfish())


def fizz(seed, count=14):
    return bubbles([(x, y, 6 + i * 5 % 12) for i, (x, y) in enumerate(scatter(seed, count, -580, 200, 580, 780))])


def far_reef(y, colour):
    return Drawing(treeline(y, colour, 3, 50),
                   [coral().recolour(lambda _: colour).at(x, y + 10, size)
                    for x, size in ((-470, 1.5), (-130, .9), (230, 1.1), (500, 1.6))])


def sea_bed(heights, *colours):
    return Drawing(land(heights, *(colours or ('#f8e4ac', '#d8b47c'))),
                   dots(scatter(2, 26, -590, 8, 590, min(heights) - 10), 3, WOOD, .35))


week.add('Home, Sweet Anemone', 'A coat of slime lets clownfish snuggle into an anemone without being stung.',
         deep('#4fd8e4', '#1f7cc8'), far_reef(220, '#2f94cc'), shoal(scatter(1, 12, 220, 590, 540, 740), WHITE),
         sea_bed([120, 150, 110, 140]), kelp(480).at(-540, 80), coral(GOLD).at(480, 90, 1.9),
         rock('#9a84c4').stretch(2, 1).at(-20, 30, 2), anemone().at(-20, 110, 3.1), sponges().at(-420, 40, 1.4),
         clownfish().at(-140, 500, 2.4, -6), leftward(clownfish(), 240, 440, 1.5, -8),
         clownfish().at(20, 270, .8, 12), starfish().at(330, 50, 1.7), shell().at(-280, 20), fizz(1))

week.add('Turtle Travels', 'Sea turtles can cross an ocean, and come back to nest near the beach where they hatched.',
         deep('#8ff0d8', '#1fa8b4', '#16709c'), far_reef(120, '#1c88a4'),
         shoal(scatter(2, 16, -560, 560, -200, 740), GLOW, opacity=.8), sea_bed([90, 50, 70, 120]),
         turtle().at(20, 440, 2.7, 10), turtle().at(-400, 340, .9, 18), turtle().at(-210, 200, .7, 12),
         fish(GOLD, ROYAL).at(440, 300, .8, 10), fish(GOLD, ROYAL).at(330, 220, .55, 10),
         kelp(300).at(560, 60), coral().at(-500, 40, 1.4), sponges(ORANGE).at(450, 40, 1.1), anemone(LILAC).at(-330, 10, .9),
         coral(PINK).at(180, 10, .8), crab().at(0, 16, .9), fizz(2))

week.add('The Treasure Keeper', 'An octopus has three hearts and blue blood, and tastes with its arms.',
         deep('#3f8fe0', '#3a3c9c'), tall_ship().recolour(lambda _: '#3560b4').at(330, 190, 1.15, -16), far_reef(140, '#34489c'),
         sea_bed([190, 160, 180, 150], '#d8c8a8', '#9a84a0'), kelp(520).at(-550, 120),
         anchor().at(-440, 110, 1.4, 14), octopus().at(-130, 100, 2.4), crown().at(-110, 548, 1.2, -10),
         gem(MINT).at(160, 390, .9, -14), treasure_chest().at(330, 60, 1.75), coins(scatter(3, 9, -300, 20, 160, 80)),
         leftward(pufferfish(), 450, 600, .9), fish(PINK, PURPLE).at(-400, 640, .7), coral().at(560, 10, 1.2),
         starfish(GOLD).at(-500, 40, 1.4), fizz(3))

week.add('Lanterns of the Deep', 'Jellyfish were drifting through the seas long before there were dinosaurs, or even trees.',
         band(0, 800, '#22348c', '#0e1240'), far_reef(90, '#1a2060'), dots(scatter(4, 60, -590, 10, 590, 790), 2.5, MINT, .6),
         flat('M-130 430 L600 640 V120 Z', GLOW, .13), submarine().at(-320, 440, 1.55, -3),
         [[glow(x, y, 150 * size, colour, .6), jellyfish(colour).at(x, y, size, x % 24 - 12)] for x, y, size, colour in
          ((200, 440, 2.1, PINK), (470, 620, 1.1, '#7fe8f4'), (470, 270, .95, LILAC), (-60, 690, .7, GOLD), (-60, 200, .8, MINT),
           (-470, 710, .5, LILAC))],
         [[glow(x, 50, 130, colour, .5), thing(colour).at(x, -6, 1.1)]
          for x, thing, colour in ((-500, coral, '#5cf0d0'), (-300, anemone, '#c47cf0'), (330, sponges, '#5cb4f8'))],
         bubbles([(-570, 480, 12), (-550, 530, 17), (-575, 580, 10)]))

week.add('Seahorse Waltz', 'Many seahorse couples greet each other with a dance every morning.',
         deep('#c8f4c8', '#4fc4a8', '#2a8c94'),
         [kelp(high, '#4ab8a0').at(x, 60) for x, high in ((-360, 560), (-60, 300), (340, 600))], sea_bed([110, 130, 100, 120]),
         kelp(640, '#2a9458').at(-520, 20, 1.15),
         kelp(600, '#2a9458').at(520, 20, 1.2), glow(0, 470, 330, WHITE, .4), seahorse().at(-170, 430, 2.3),
         leftward(seahorse(PINK), 170, 430, 2.3),
         bubbles([(x * 1.6, 700 + y * 1.5, 9) for x, y in corners(HEART[0], 4)]), seahorse(ORANGE).at(-380, 260, .7),
         leftward(seahorse(LILAC), 390, 300, .6), oyster().at(0, 30, 1.2),
         coral(BERRY).at(-330, 20, 1), anemone(GOLD).at(320, 20, .9), fizz(5, 8))

week.add('Song of the Whale', 'Humpback whales learn new songs from each other, and the hits spread across oceans.',
         sky(DAWN, 660), sun(44).at(330, 690), clouds((-400, 720, .6)), yacht().at(-120, 664, .36),
         Drawing(deep('#4fc8f0', '#1c58b0'), far_reef(100, '#2468b8')).inside(rect(0, 0, 1220, 660)),
         line('M-600 660 ' + ' '.join(f'Q{x + 40} 646 {x + 80} 660' for x in range(-600, 600, 80)), WHITE, 7),
         shoal(scatter(6, 14, 340, 460, 570, 620), WHITE), whale().at(-50, 400, 2.4, 3), whale('#7fb0ec').at(330, 200, .95, 10),
         sea_bed([70, 40, 30, 60]), coral().at(-520, 30, 1.5), sponges().at(-380, 10, 1), anemone().at(-230, 0, .8),
         coral(GOLD).at(540, 20, 1), clownfish().at(-60, 90, .55), turtle().at(-470, 270, .5, 10),
         bubbles([(150, 600, 14), (180, 630, 9), (440, 300, 10), (460, 340, 14)]))
