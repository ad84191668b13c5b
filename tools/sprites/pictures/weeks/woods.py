from ..model import Week
from ..stock import *

week = Week('Woods', 'Autumn Woods', '#dd6a34', acorn())

week.add('Windfall', 'A hedgehog wears about 5,000 spines, and its babies are called hoglets.',
         sky(('#ffd98a', '#fff2c8'), 300), far_trunks(300, '#f0bc78', 1), treeline(350, '#e0a458', 1),
         land([310, 290, 320, 300], '#c4b44c', '#8a8434'),
         forest_trunk(150).at(-500, 250), canopy((AMBER, RUST)),
         [apple().at(x, y, 1.2) for x, y in ((-380, 660), (-190, 720), (330, 670), (520, 640))],
         autumn_leaves(1, 20, 20, 280), toadstool().at(420, 180, 2.3), toadstool(ORANGE).at(540, 90, 1.1), snail().at(410, 516, .9),
         hedgehog(apple().at(size=1.3, turn=14)).at(-60, 110, 2.6), hedgehog(maple_leaf(AMBER).at(size=1.6)).at(-420, 60, 1.1),
         apple().at(280, 80, 1.7), apple(LIME).at(370, 50, 1.3),
         songbird().at(-390, 420, 1.1), bough('M-440 400 Q-380 420 -320 416', 14), autumn_leaves(2, 4, 520, 600, 1.2),
         blades('#6a6a2c', 50))

week.add('The Acorn Collector', 'Squirrels forget some of the nuts they bury, and so plant new trees every year.',
         sky(('#6fbdf6', '#d9f1ff'), 100), clouds((-330, 520, 1.1)), treeline(190, '#f4c880', 2, 60), treeline(100, '#e8944c', 3, 66),
         [tree(colour).tint(AMBER, .25).at(x, -60, .6) for x, colour in ((-260, RUST), (-110, LIME), (220, BERRY))],
         cottage().tint(AMBER, .2).at(50, 10, .6), treeline(0, '#c8603c', 4, 30),
         bough('M480 230 Q100 170 -200 220 Q-400 250 -560 340 M-260 230 Q-340 150 -470 140', 54), forest_trunk(290).at(500, -80),
         oval(480, 430, 84, 106, dark(WOOD, .15)), flat(ellipse(480, 428, 64, 86), '#40262a'),
         [acorn().at(x, y, 1.1, x) for x, y in ((450, 380), (510, 384), (480, 420))],
         canopy((AMBER, '#e8c040', RUST), 3), autumn_leaves(4, 6, 380, 660, 1.1),
         aloft(squirrel(acorn().at(size=1.3))).at(70, 222, 2.1), acorn().at(250, 266, 1.3, -20),
         songbird('#7a8ac8', CORAL).at(-380, 290, 1.3),
         [maple_leaf(colour).at(x, y, 2.2, x)
          for x, y, colour in ((-560, 370, RUST), (-520, 270, AMBER), (-490, 140, RUST), (-400, 110, AMBER))])

week.add('Pumpkin Patch', 'To a botanist, a pumpkin is a berry. The largest weigh more than a tonne.',
         sky(SUNSET, 360), sun(80).at(-330, 430), clouds((-380, 660, 1), (380, 620, 1.1), colour='#ffc4a8', below='#f08a8a'),
         land([400, 370, 420, 440], '#b0608a', '#8a4a78'),
         cottage().tint(PURPLE, .25).at(400, 400, .6), tree(RUST).at(530, 390, .6), land([340, 350, 330, 340], '#9a8a3c', '#5c5430'),
         rails(1300, WOOD).at(0, 310, .95),
         strewn(3, 9, (-560, 200, 560, 290), pumpkin(), pumpkin(AMBER), far=.45, near=.7), scarecrow().at(30, 140, 1.9),
         leftward(songbird(SOOT, '#55547a'), 170, 506, .9),
         vine([(x, 70 + 30 * math.sin(x / 60)) for x in range(-580, 600, 60)]), pumpkin().at(-330, 40, 2.2),
         aloft(kitten('#5a5878')).at(-370, 222, 1.05),
         pumpkin(CREAM).at(200, 40, 1.1), pumpkin().at(420, 30, 1.8), mouse().at(-70, 30, .6),
         gulls([(-170, 620, .8), (-110, 660, .6)], NAVY))

week.add('Night Owls', 'Soft fringes on their feathers let owls fly almost without a sound.',
         sky(NIGHT, 100), starry(260), glow(0, 460, 460, '#dfe6ff', .6), moon(250).at(0, 460),
         clouds((-380, 560, 1.1), (330, 360, 1), colour='#7f8ad4', below='#5a64b4'),
         firs(90, '#2f3c88', 2, 140), firs(10, '#1c2460', 3, 110), cottage(is_winter=True).tint(NAVY, .2).at(250, 10, .6),
         bough('M-520 220 Q-100 270 200 250 Q400 240 540 320 M360 254 Q440 200 520 200', 38, '#6a4a58'),
         forest_trunk(190, '#6a4a58').at(-560, -40), owl().at(-110, 268, 3.2), owl().at(120, 268, 1.8, -5),
         owl().at(260, 262, 1.3, 7),
         canopy(('#8a4a58', '#a86448'), 5, 850), line('M-340 230 V170', IRON, 3), lantern().at(-340, 80, 1.1),
         fireflies(scatter(6, 9, -400, 40, 560, 220)),
         [maple_leaf('#c8743c').at(x, y, 2, x) for x, y in ((550, 340), (530, 200), (470, 310))])


def cliff():
    return Drawing(solid('M-620 250 V690 Q-400 720 -170 660 Q-130 560 -160 480 Q-110 360 -140 250 Z', '#8f8aa8'),
                   [rock(colour).at(x, y, size)
                    for x, y, size, colour in ((-520, 520, 2, '#a09ab8'), (-250, 530, 1.6, '#847ea0'), (-380, 440, 2.1, '#aaa4c0'),
                                                           (-220, 350, 1.7, '#a09ab8'), (-540, 330, 2, '#847ea0'),
                                               (-370, 260, 2.2, '#a09ab8'))],
                   fan(70, LIME).at(-460, 520), vine([(-300 + i % 2 * 14, 650 - i * 30) for i in range(5)], colour=RUST),
                   solid('M-620 700 Q-400 740 -160 670 Q-200 630 -280 650 Q-420 620 -620 650 Z', '#a8b04c'))


week.add('At the Waterfall', 'Salmon find their way back to the stream where they hatched by its smell.',
         sky(horizon=600), firs(670, '#7cb8b0', 1, 90), flat(rect(110, 250, 400, 410), blend('#3fb0e8', '#c8f0ff')),
         ripples([(x, 652) for x in (0, 90, 180, 270)], 46, opacity=.9),
         line(' '.join(f'M{x} {650 - x * 7 % 90} V{300 + x * 13 % 140}' for x in range(-30, 260, 26)), WHITE, 7, .7),
         cliff().at(100).stretch(1.18, 1), cliff().flip().at(110),
         tree(RUST).at(-470, 650, .6), tree(AMBER).at(-250, 670, .5), tree(AMBER).at(480, 660, .55),
         waters(280, ('#8fe0f0', '#2f8fc8'), 3),
         flat([ellipse(x, 280 + x % 23, 46, 34)[0] for x in range(-70, 300, 48)], WHITE, .92), bush(RUST).at(480, 266, 1.4),
         bush(AMBER).at(-520, 270, 1.3),
         rock().stretch(2.4, 1).at(-290, 40, 2.1), walking_bear().at(-290, 150, 2.1), splash().at(220, 110, 1.4),
         leftward(fish('#f4806c', '#6a9a8a'), 130, 340, 1.15, -28),
         leftward(fish('#f4806c', '#6a9a8a'), 270, 220, .75, -44), rock().stretch(1.5, 1).at(470, 10, 1.5),
         bear(FAWN).at(470, 90, 1.1), autumn_leaves(7, 5, 20, 100))

week.add('King of the Forest', 'A stag grows a whole new pair of antlers every year.',
         sky(('#ffe9a0', '#ffd070'), 260), sun(70).at(160, 640), far_trunks(260, '#f0b468', 5, 11, 26),
         far_trunks(240, '#d08a54', 6, 6, 46), treeline(290, '#d89a48', 5),
         land([250, 270, 250, 270], '#d8b44c', '#96702c'), flat('M60 264 Q-60 160 -300 0 H260 Q120 140 160 264 Z', '#f4d890', .7),
         forest_trunk(110, WALNUT).at(-500, 170),
         forest_trunk(130, WALNUT).at(520, 150), rays(160, 800, WHITE, .16, 215, 290, 5), canopy((RUST, BERRY, AMBER), 7, 830),
         autumn_leaves(8, 18, 10, 230), autumn_leaves(9, 7, 360, 660),
         deer(True, '#b8703c').at(-130, 100, 1.75), leftward(deer(), 200, 90, 1.05), fox().at(420, 40, 1.2),
         rabbit('#c9a58a').at(-410, 50, .8), toadstool().at(-530, 20, .8),
         plain(ellipse(-500, 540, 42, 58), '#40262a', WOOD, 6), owl().at(-500, 494, .85), blades('#6f4c24', 50))
