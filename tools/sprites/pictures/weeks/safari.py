from ..model import Week
from ..stock import *

week = Week('Safari', 'Wild Friends', '#e8923c',
            Drawing(oval(0, -14, 26, 21, CREAM), [oval(x, y, 10, 13, CREAM) for x, y in around(4, 36, 32, 20, 160)]))
SAVANNA = '#f4d470', '#d09a40'


def jungle_leaves(colour):
    return Drawing(fan(300, colour, 5, 50).at(560, -40, 1, 24),
                   [frond(330, colour).at(620, 790, 1, turn) for turn in (175, 205, 235)]).mirrored()


week.add('Tall Stories', 'A giraffe has seven bones in its neck, just as many as you have.',
         sky(SUNSET, 230), sun(170, '#fff0b0').at(130, 330),
         clouds((-380, 690, 1), (420, 720, .7), colour='#ffb898', below='#f0808a'), land([270, 240, 250, 280], '#d8785c', '#c86850'),
         [acacia().recolour(lambda _: '#9a4850').at(x, 230, size) for x, size in ((-490, .6), (220, .3))],
         land([220, 230, 210, 220], '#f0b050', '#b87034'),
         tufts(scatter(1, 24, -590, 20, 590, 200), WALNUT), acacia('#7a8434').at(430, 140, 1.9), giraffe().at(-220, 60, 1.65),
         leftward(giraffe(), 110, 50, .95), zebra().at(-470, 110, .7),
         gulls([(120, 640, .9), (190, 680, .7), (60, 690, .6)], '#7a3860'), blades('#7d4a28', 80))

week.add('The Waterhole', 'Baby elephants suck their trunks for comfort, as children suck their thumbs.',
         sky(horizon=400), clouds((-430, 680, 1), (450, 700, .8)), mountain(520, 290).at(60, 400), treeline(410, '#a8c080', 2, 22),
         land([400, 390, 400, 390], *SAVANNA), acacia().at(-470, 370, .9), leftward(giraffe(), 520, 370, .42),
         tufts(scatter(2, 20, -590, 200, 590, 370), WOOD), leftward(zebra(), 430, 220, .95), solid(ellipse(30, 60, 640, 130), WATER),
         ripples(scatter(3, 9, -450, 20, 500, 140), 34), elephant().at(-230, 150, 2.1),
         line('M28 350 C50 560 200 520 200 330 M28 350 C70 500 150 470 150 330 M28 350 C40 620 250 560 250 340', '#bdeeff', 8, .9),
         dots(scatter(4, 12, 120, 260, 290, 400), 6, '#e4f8ff'),
         leftward(aloft(elephant('#bcc2dc')), 210, 90, 1.05), ripples([(150, 88), (270, 88)], 50, opacity=.9),
         songbird(WHITE, CREAM).at(-340, 440, .7), reeds().at(-550, -20, 1.3), reeds().at(550, -30, 1.1))

_flock = Drawing(flamingo().at(-170, 150, 1.85), leftward(flamingo('#f9789c'), 170, 150, 1.85))
week.add('Flamingo Lagoon', 'Flamingos hatch grey. It is their food that slowly turns them pink.',
         sky(('#8fd8e8', '#fde0e4', '#fff0d0'), 370), sun(90).at(0, 470), land([440, 380, 370, 430], '#c8b0dc', '#d8c0e0'),
         waters(370, ('#ffe0d8', '#4fc8d0'), 3), glitter(0, 370, 240, WHITE),
         [flamingo().tint(WHITE, .3).stretch(side, 1).at(x, y, size)
          for x, y, size, side in ((-440, 320, .45, 1), (-350, 330, .38, -1), (380, 325, .42, 1), (470, 300, .52, -1))],
         ripples([(-176, 120), (176, 120), (-176, 96), (176, 96)], 40, PINK),
         line(ellipse(-176, 150, 60, 10) + ellipse(176, 150, 60, 10), WHITE, 4, .7), _flock, duck('#dcdce8').at(0, 70, .8),
         oval(-600, 40, 200, 70, SAND), palm().at(-580, 60, 1.3),
         fan(200, TEAL).at(560, -20), lily().at(350, 60, 1.5), badge(HEART, BERRY, 0, 720, 44))

week.add('Jungle Chatter', 'A toucan\'s huge beak is very light, and helps the bird to keep cool.',
         sky(('#c8f090', '#3fa878'), 0), far_trunks(0, '#58b484', 3, 8, 44), rays(100, 900, GLOW, .16, 230, 300, 5),
         treeline(130, '#2f9468', 2, 70),
         [fan(long, colour).at(x, -20) for x, long, colour in ((-220, 190, LEAF), (230, 170, TEAL), (10, 130, LIME))],
         spike(BERRY).at(130, -10, 1.7, -8), canopy((PINE, LEAF), 2, 850),
         line('M-330 800 Q-300 520 -420 420 M200 800 Q240 600 330 800', '#2a7c48', 8), bough('M620 440 Q440 420 290 460', 24, WALNUT),
         bough('M-620 230 Q-200 290 100 230 Q300 190 620 180', 44, WALNUT),
         toucan().at(-190, 270, 2.3), aloft(monkey(banana().at(size=.8))).at(230, 214, 1.35), jungle_leaves('#1f8454'),
         leftward(parrot(), 370, 452, 1.35), frog().at(-430, 262, .85),
         [bloom(x, y, 38, colour) for x, y, colour in ((-470, 90, BERRY), (-370, 40, ORANGE), (450, 70, PINK))],
         butterfly('#4ab4f8').at(90, 660, 1.9, -14), butterfly(ORANGE).at(-20, 100, 1.4, 20))

_shoot = Drawing(rod('M-20 -10 L70 50', LIME, 7), fan(46, LEAF, 3, 40).at(68, 48, 1, -50))
week.add('Bamboo Breakfast', 'A giant panda spends about twelve hours a day eating bamboo.',
         sky(('#d8f4e4', '#f8fce4')),
         [flat(arch(x, 250, wide, high, True), '#b4dccc') for x, wide, high in ((-200, 260, 400), (40, 300, 490), (270, 240, 350))],
         pagoda().tint('#d8f4e4', .45).at(150, 280, .6),
         flat(rect(0, 250, 1200, 130), fading(WHITE, 0, .9)),
         [bamboo(colour='#b4dc94').at(x, 230, .8) for x in (-440, -330, 400, 500)], land([280, 250, 270, 290], *GRASS),
         flowery(5, 220, WHITE, count=8),
         bamboo(900).at(-530, -20, 1.3, -2), bamboo(900).at(560, -20, 1.3, 3), rock().stretch(1.4, 1).at(290, 90, 1.7),
         panda(_shoot).at(-120, 70, 2.6), panda().at(290, 180, 1.25, -8),
         aloft(panda()).at(-350, 50, .85, 24), butterfly(CORAL).at(400, 470, 1.4, -20), fan(150, PINE).at(470, -20), blades())

week.add('The Royal Family', 'A lion\'s roar can be heard eight kilometres away.',
         sky(('#58a8ec', '#ffe8b0', '#ffc870'), 260), rays(-40, 400, opacity=.2), sun(150).at(-40, 480),
         clouds((-440, 660, 1), (440, 680, 1), below='#ffe0b8'), land([300, 270, 290, 310], '#c8a8a8', '#d8b898'),
         land([250, 260, 240, 250], *SAVANNA), acacia().at(470, 240, .95), giraffe().at(-510, 230, .5), elephant().at(-400, 220, .4),
         leftward(zebra(), 500, 120, .6), tufts(scatter(5, 20, -590, 20, 590, 220), WOOD),
         solid('M-330 -10 L-290 120 L-370 200 H370 L310 110 L380 -10 Z', '#b8805c'),
         line('M-290 120 L-80 100 M60 60 L310 110 M-200 30 L-20 44', WALNUT, 4), oval(0, 200, 372, 44, '#dca878'),
         lion().at(-60, 190, 2.15), crown().at(-60, 640, 1, 6), lion(False).at(220, 186, 1.5), lion(False).at(-270, 176, .85, 6),
         lion(False).at(90, 150, .75, -6), butterfly(SKY).at(-340, 400, 1.2, 20), blades('#96702c', 90))
