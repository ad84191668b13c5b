from ..model import Week
from ..stock import *

week = Week('Meadow', 'Spring Meadow', '#6cc84a', bloom(0, 0, 40, WHITE))

week.add('The Rabbit Family', 'A happy rabbit leaps and twists in mid-air. The jump has a name: a binky.',
         sky(), sun().at(-420, 690), clouds((-120, 640, 1), (200, 700, .7)), land([470, 510, 440, 480], '#b6e6b0', '#9ad89a'),
         cottage().at(-400, 470, .5), tree().at(-510, 460, .5), land([400, 370, 420, 520], *GRASS), blossom_tree().at(450, 440, 1.15),
         solid('M250 266 C320 470 560 470 640 266 Z', LEAF), solid(arch(430, 266, 170, 140), WOOD),
         flat(arch(430, 268, 130, 116), '#4a2c28'),
         bush(flowers=WHITE).at(290, 250, .7), bush(flowers=GLOW).at(570, 246, .8), rabbit('#c9a58a').at(430, 266, .52),
         fence(420).at(-390, 350, .9), flowery(1, 320), rabbit(WHITE, carrot().at(size=1.1)).at(-90, 90, 2.15),
         rabbit('#d9a877').at(170, 70, 1.3, -4), leftward(rabbit(GREY, bloom(0, 8, 22, PINK)), -340, 70, 1.2),
         butterfly(ORANGE).at(170, 520, 1.8, -20), trail('M190 490 C280 420 300 560 360 470'), butterfly(SKY).at(-300, 560, 1.2, 20),
         blades(), daisy().at(-520, 0, 1.9, -6), tulip().at(-450, -6, 1.7), daisy().at(520, -10, 1.9, 8), poppy().at(410, -10, 1.5),
         snail().at(300, 30, .7))

week.add('Ducklings in a Row', 'Ducklings peep to one another while they are still inside their eggs.',
         sky(horizon=520), clouds((-250, 700, .8), (330, 720, .7)), treeline(590, '#8fd0a0', 2), land([540, 560, 530, 550], *GRASS),
         waters(500, ('#8fdcf0', '#2f9fc8'), 2), reflection(footbridge().at(130, 500, 1.25), 490, .2),
         footbridge().at(130, 500, 1.25),
         bush(flowers=PINK).at(-150, 496, 1.1), bush(flowers=WHITE).at(420, 492, 1.2), tree(LIME).at(-470, 480, 1.1),
         reeds().at(550, 440),
         duck('#c9996a', '#2f9a6a').at(-300, 410, .8), duck().at(250, 200, 2.2),
         [duck('#ffdf5a').at(x, y, size) for x, y, size in ((-370, 270, .8), (-210, 220, .9), (-40, 180, 1))],
         lily().at(380, 90, 1.4), lily(WHITE).at(90, 60, 2), oval(-300, 60, 130, 34, LEAF), frog().at(-300, 56, 1.1),
         lily().at(-110, 40, 1.4),
         reeds().at(-540, -20, 2.1), reeds().at(550, -40, 1.9), fish(ORANGE).at(240, 90, .6, 14).tint(WATER, .25),
         butterfly(PINK).at(-90, 400, 1.2, 16))


def tulip_rows():
    colours = BERRY, GOLD, PINK, PURPLE, ORANGE, WHITE, BERRY, GOLD, PINK
    rows = [flat(polygon([(x * .36 - 32, 370), (x * .36 + 32, 370), (x * 1.5 + 120, 0), (x * 1.5 - 120, 0)]),
                 blend(light(colour, .2), mix(colour, PINE, .6), PINE))
            for x, colour in zip(spread(-800, 800, 9), colours)]
    cup = flat('M-12 26 L-5 18 L0 28 L5 18 L12 26 Q16 0 0 0 Q-16 0 -12 26 Z', WHITE)
    heads = [plain([cup.at(x * (.36 + 1.14 * t) + u * (22 + 80 * t), 364 - 370 * t + u * u * 6, .35 + t * 1.5).shapes[0].strokes[0]
                    for u in (-1, -.33, .33, 1)],
                   light(colour, .1), dark(colour, .25), 1 + t * 1.4)
             for t in (share ** 1.5 for share in spread(.14, 1, 11)) for x, colour in zip(spread(-800, 800, 9), colours)]
    return Drawing(band(0, 372, '#7cc860', '#3f9a48'), rows, heads)


week.add('Tulip Fields', 'Cut tulips keep growing in the vase, and bend towards the light.',
         sky(horizon=370), clouds((-380, 620, 1.4), (-60, 700, .8), (470, 560, .9)), treeline(385, '#86c8a4', 3, 26),
         windmill().at(-420, 372, .4),
         cottage().at(-200, 372, .45), tulip_rows(), bush().at(90, 340), bush().at(370, 340, 1.1), windmill().at(230, 326, .98),
         gulls([(-180, 560, 1), (-110, 590, .7)]),
         [tulip(colour).at(x, -20, size, x / 60)
          for x, size, colour in ((-540, 4, GOLD), (-430, 3.2, BERRY), (-330, 2.4, PINK), (540, 3.8, BERRY),
                                                                         (430, 2.9, PURPLE), (340, 2.2, GOLD))],
         rabbit(WHITE, tulip().at(0, -20, .8)).at(-60, 20, 1.15), bee().at(-390, 320, .9, 14))

week.add('Busy Bees', 'Honeybees dance to tell their sisters the way to the best flowers.',
         sky(('#8fd2fa', '#fff4c0'), 380), sun().at(0, 640), rays(0, 640, first=180, last=360),
         land([420, 450, 410, 440], '#c4e88a', '#8fd060'),
         [blossom_tree(i).at(x, 410, size) for i, (x, size) in enumerate(((-470, 1.1), (-240, .6), (260, .55), (490, 1)))],
         land([330, 300, 340, 310], *GRASS),
         beehive().at(430, 280, .9), flowery(4, 280, GLOW, WHITE), beehive().at(150, 110, 2.3),
         bear(holds=honey_pot().at(0, -34, .7)).at(-230, 70, 1.9),
         trail('M130 230 C-60 300 120 480 -60 560', WALNUT), leftward(bee(), -110, 580, 1.7, -10), bee().at(330, 560, 1.2, 14),
         bee().at(-420, 420, .8),
         leftward(bee(), 400, 200, .9), blades(), [spike(colour).at(x, -10, size, x / 70) for x, size, colour in
                                                   ((-560, 2.6, LILAC), (-490, 2, PINK), (560, 2.6, LILAC), (500, 1.9, PINK))],
         daisy().at(400, -30, 1.3))

week.add('The Blossom Nest', 'Blue tits may bring their hungry chicks hundreds of caterpillars a day.',
         sky(('#7cc6f8', '#d9f1ff', '#ffe6ee'), 0), sun().at(30, 620), clouds((-300, 600, 1.1)),
         land([130, 150, 110, 130], '#b6e6b0', '#9ad89a'),
         Drawing(land([60, 80, 50, 70], *GRASS), cottage().at(-260, 50, .42), sheep().at(10, 30, .3), leftward(sheep(), 110, 20, .3),
                 [blossom_tree().at(x, 40, size) for x, size in ((-500, .45), (-390, .34), (300, .36))]).tint(WHITE, .25),
         bough('M640 560 Q420 620 200 740 M420 630 Q380 720 400 810', 20),
         bough('M-640 330 Q-300 200 0 230 Q300 260 640 330 M-380 270 Q-460 420 -520 660 M380 280 Q470 160 560 130', 40),
         nest([chick().at(-6, 40, .85, 14), leftward(chick(), -44, 18, .75, -10), chick().at(42, 18, .75, 14)]).at(0, 220, 2.1),
         songbird('#4a9ae8', '#ffe05a').at(-290, 262, 2), leftward(songbird('#4a9ae8', '#ffe05a'), 310, 286, 2.1),
         rod('M182 440 Q170 420 184 404 Q196 388 180 376', LIME, 8),
         blossoms([(-520, 670), (-560, 590), (-460, 570), (-510, 480), (-570, 350), (-480, 270), (-400, 210), (-200, 180), (190, 200),
                   (450, 190), (540, 110),
                   (570, 190), (520, 330), (560, 570), (470, 640), (390, 760), (370, 660), (280, 690), (200, 750)], radius=40),
         dots(scatter(5, 14, -400, 20, 400, 780), 6, '#ffc4d8'), butterfly(LILAC).at(-110, 660, 1.7, 16),
         ladybird().at(-120, 206, .4, -80))

_castle = Drawing(keep().at(0, 340, .72), gatehouse().at(0, 310, .75))
week.add('Rainbow Castle', 'Seen from high in the air, a rainbow can be a whole circle.',
         sky(), rainbow().at(0, 290, .98), clouds((-480, 400, 1.3), (490, 420, 1.2), (-470, 690, .7), (480, 700, .8)),
         land([380, 330, 380, 340, 390], '#a6e08a', '#6fc45c'),
         _castle, blossom_tree().at(-400, 290, .7), blossom_tree(1).at(400, 290, .75), tree().at(540, 290, .6),
         tree(LIME).at(-540, 290, .55),
         waters(276, ('#9fe0f4', '#3fa6dc'), 6), reflection(_castle, 290, .14, .5).inside(rect(0, 0, 1200, 274)),
         swan().at(-100, 90, 1.7), leftward(swan(), 160, 90, 1.7),
         badge(HEART, PINK, 30, 270, 34), swan().tint(GREY, .4).at(-290, 100, .7), swan().tint(GREY, .4).at(-390, 130, .6),
         lily().at(370, 60, 1.6),
         thicket().at(-520, -40, .7), reeds().at(550, -30, 1.6), gulls([(-270, 640, .9), (270, 600, .8)]))
