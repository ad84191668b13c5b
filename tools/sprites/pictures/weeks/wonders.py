from ..model import Week
from ..stock import *

week = Week('Wonders', 'Faraway Places', '#8a5cd4', air_balloon(GOLD))

week.add('Desert Caravan', 'The Great Pyramid was the tallest building on Earth for some 3,800 years.',
         sky(('#3f9fe0', '#b8e4f0', '#ffecb8'), 330), sun().at(-420, 660), pyramid().at(-330, 340, .75), pyramid().at(430, 340, .6),
         pyramid().at(110, 320, 1.5), land([330, 300, 340, 310], '#fbdc94', '#eeb868'),
         land([170, 250, 200, 260], '#f8c878', '#d8944c'), line('M-300 50 Q-200 70 -100 50 M40 40 Q120 56 200 36', '#c8843c', 4),
         solid(ellipse(480, 60, 210, 60), WATER), leftward(palm(), 560, 100, 1.05), fan(110).at(330, 80),
         line('M-324 266 Q-280 180 -210 200', BERRY, 3), camel(TEAL).at(-440, 80, .95), camel().at(-90, 40, 1.6),
         aloft(kitten(GREY)).at(-106, 352, .65), gulls([(-160, 700, .8), (-90, 670, .6)], WALNUT))

_fuji = Drawing(flat('M-560 0 Q-220 110 -64 340 H64 Q220 110 560 0 Z', blend('#6a7cd0', '#b8b4e8')),
                flat('M-64 341 H64 Q104 280 160 222 L104 240 L76 196 L30 236 L-10 190 L-50 238 L-100 204 L-112 244 L-160 222 Q-104 280 -64 341 Z', WHITE)).at(-120, 320)
week.add('Cherry Blossom Time', 'In Japan, a forecast tells each spring where the cherry trees will bloom next.',
         sky(('#a8c8f8', '#ffdce4'), 320), dot(110, 620, 84, '#ff8f8a'), _fuji,
         clouds((-420, 440, 1), (130, 400, .8), below='#ffdce4'), waters(322, ('#c8d4f8', '#6a9ce0'), 2), reflection(_fuji, 320, .3),
         solid('M-150 -10 Q-170 90 -330 96 Q-500 90 -620 50 V-10 Z', '#7cc868'), bush(flowers=PINK).at(-500, 20),
         lantern().at(-330, 40), swan().at(-400, 190, .8),
         solid('M120 -10 Q140 190 330 210 H620 V-10 Z', '#7cc868'), pagoda().at(390, 200, 1.25), blossom_tree().at(560, 90, .8),
         footbridge().at(-20, 50, 1.1), leftward(deer(), 300, 30, .7),
         bough('M-620 640 Q-440 690 -240 770 M-480 680 Q-440 600 -370 580', 16, WALNUT),
         blossoms([(-570, 680), (-520, 620), (-460, 720), (-430, 620), (-360, 570), (-370, 730), (-290, 720), (-230, 770),
                   (-560, 760)], radius=34), dots(scatter(3, 22, -580, 100, 580, 780), 5, '#ffb4cc'))

_palaces = Drawing(town_house(colour, 4).at(side * x, y, size)
                   for side, colours in ((-1, (SAND, PINK, CORAL)), (1, (MINT, ORANGE, GOLD)))
                   for (x, y, size), colour in zip(((250, 330, .8), (370, 290, 1.05), (535, 240, 1.35)), colours))
week.add('Gondola Serenade', 'Venice stands on more than a hundred little islands, joined by some 400 bridges.',
         sky(DAWN, 350), sun(50).at(-70, 600), waters(360, ('#9fe0d8', '#1f94a8'), 4),
         reflection(_palaces, 270, .2).inside(rect(0, 0, 1200, 240)),
         arches(420, 170, 1).at(0, 320), balustrade(420).stretch(1, .4).at(0, 496), _palaces, bunting(620, 50).at(0, 720),
         glitter(-20, 330, 230),
         gondola([aloft(bear()).at(-118, 30, .75), rod('M-124 96 L-50 -20', OAK, 5), straw_hat().at(-120, 152, .6, 6),
                  aloft(rabbit(WHITE)).at(20, 22, .62),
                  aloft(rabbit('#d9a877', rose(0, 0, 18))).at(84, 22, .62, 6)]).at(-10, 70, 1.9),
         [[curved(rect(x, 0, 28, 260, 8), WHITE),
           line(' '.join(f'M{x - 9} {y} L{x + 9} {y + 14}' for y in range(20, 240, 44)), colour, 12), ball(x, 268, 18, GOLD)]
          for x, colour in ((-540, ROYAL), (540, BERRY))])

week.add('Up with the Sun', 'The first balloon passengers, in 1783, were a sheep, a duck and a rooster.',
         sky(('#6a8ce0', '#f8b8b0', '#ffe49a'), 200), sun(70).at(250, 250), clouds((-400, 400, 1.1), (430, 460, .9), below='#ffd0c0'),
         land([250, 210, 200, 260], '#d89ca8', '#c88c98'),
         [rock_chimney('#e0a8a0').at(x, 150, .5) for x in (-300, -210, 120, 370)], land([150, 130, 150, 140], '#eab888', '#c8885c'),
         [rock_chimney().at(x, y, size) for x, y, size in ((-400, 40, .9), (-530, -10, 1.35), (400, 20, .85), (530, -10, 1.25))],
         cypress().at(280, 10, .5), cypress().at(-300, 10, .4),
         [air_balloon(*colours).at(x, y, size)
          for x, y, size,
          colours in ((-430, 520, .85, (TEAL, WHITE)), (400, 500, 1, (PURPLE, GOLD)), (220, 380, .4, (ORANGE, CREAM)),
                      (-290, 330, .35, (ROYAL, PINK)), (210, 670, .3, (LEAF, CREAM)))],
         line('M-84 380 L-190 160 M4 380 L110 160 M-116 314 H36', WALNUT, 4), glow(-40, 350, 90), flame(66).at(-40, 316),
         box(-40, 304, 40, 18, IRON), air_balloon().inside(rect(0, 54, 300, 300)).at(-40, 280, 1.85),
         aloft(sheep()).at(-140, 120, .95), leftward(aloft(rooster()), 84, 130, .95), duck('#ffdf5a').at(-40, 150, .8),
         box(-40, 80, 330, 86, WOOD, 16),
         line('M-200 108 H120 M-200 134 H120 M-140 84 V160 M-74 84 V160 M-6 84 V160 M60 84 V160', WALNUT, 3),
         box(-40, 156, 350, 16, OAK))

week.add('City of Light', 'The Eiffel Tower grows a little in summer, as its iron stretches in the warmth.',
         sky(('#1c2064', '#5a44a4', '#e888a8'), 200), starry(420, 8), firework(PINK, 120).at(-380, 630),
         firework('#7fe8f4', 100).at(400, 650), firework(GOLD, 64).at(230, 500), firework(MINT, 54).at(-190, 500),
         [town_house('#a890c0', 2 + i % 2, NAVY, True).at(x, 190, .66) for i, x in enumerate(spread(-560, 560, 13)) if abs(x) > 150],
         glow(0, 380, 340, GOLD, .45), treeline(196, '#2c4c74', 1, 22), iron_tower().at(0, 170, 1.02),
         sparkles([(0, 760, 60), (-30, 470, 26), (40, 380, 26), (-70, 250, 26)]), waters(170, ('#6a54ac', '#2c2c74'), 7),
         glitter(0, 170, 60), balustrade(1260, '#c8b8d8', 90).at(0, -10), lamp_post().at(-510, 70, 1.3), lamp_post().at(510, 70, 1.3),
         aloft(kitten(WHITE)).at(-220, 80, 1.1, -5), leftward(aloft(kitten()), -330, 80, 1.2, -5), badge(HEART, BERRY, -270, 320, 40),
         aloft(mouse(holds=rose(0, 0, 18))).at(300, 80, .7))

_palace = marble_palace().at(0, 330, 1.08)
week.add('The Marble Palace', 'The Taj Mahal can look pink at sunrise, white at noon and golden by moonlight.',
         sky(('#6fa8e8', '#f8c8d8', '#ffe8b8'), 340), sun(120).at(0, 620), clouds((-450, 660, .9), (460, 690, .8), below='#f8c8d8'),
         treeline(370, '#8ab8a0', 4, 40), band(0, 335, *GRASS), _palace,
         flat(taper(0, 0, 560, 150, 330), '#f4d4b8'), flat(taper(0, 0, 400, 100, 326), blend('#c8e4f8', '#4fb0dc')),
         reflection(_palace, 330, .3, .7).inside(taper(0, 0, 400, 100, 326)),
         [cypress().at(x, y, size).mirrored() for x, y, size in ((130, 290, .3), (190, 220, .45))], lily().at(-30, 60, 1.6),
         lily(WHITE).at(60, 140), peacock().at(-370, 30, 1.5),
         leftward(Drawing(elephant(), solid('M-76 138 Q-40 150 0 140 V76 H-76 Z', BERRY), line('M-74 88 H-2', GOLD, 6),
                          gem(GOLD).at(66, 164, .24)), 400, 40, 1.45), gulls([(-250, 730, .7), (240, 740, .6)]))
