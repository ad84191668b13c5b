from ..model import Week
from ..stock import *

week = Week('Farm', 'Summer on the Farm', '#d9484a', chick())

week.add('Good Morning!', 'Roosters have an inner clock: they know that dawn is near even in the dark.',
         sky(DAWN, 340), rays(-40, 360, opacity=.2), sun(190).at(-20, 480), clouds((-420, 640, 1), (420, 680, .9), below='#ffd0c0'),
         land([400, 350, 340, 400], '#c4dc8a', '#9ac868'), barn().at(400, 340, .8), tree().at(-480, 350, .75),
         hay_bale().at(-320, 330, .5),
         land([290, 310, 280, 300], *GRASS), flowery(2, 200, count=12), rails(1260).at(0, 170, 1.3), box(-4, 170, 110, 142, WOOD, 12),
         aloft(rooster()).at(-20, 308, 2.4),
         leftward(hen(), 350, 50, 1.5), hen('#d9955a').at(-400, 70, 1.3), chick().at(-200, 50), chick().at(-60, 30, 1.1, -20),
         leftward(chick(), 150, 40, 1.1),
         dots(scatter(1, 16, -20, 20, 110, 60), 3.5, GOLD), blades(high=50), sunflower().at(560, -20, 1.3, 4),
         poppy().at(-550, -10, 1.6))

week.add('Alpine Pasture', 'Cows have best friends, and are calmer when they are together.',
         sky(), clouds((-450, 690, .9), (430, 710, .8)), mountain(380, 330).at(-350, 380), mountain(360, 300).at(400, 380),
         mountain(420, 410).at(40, 380),
         firs(410, '#5aa890', 1, 80), land([440, 380, 360, 450], '#b4e474', '#7cc858'), cottage(roof=WALNUT).at(420, 380, .85),
         pine().at(560, 370, .8),
         pine().at(-540, 390, .75), cow(COCOA).at(-360, 350, .55), land([300, 320, 270, 250], *GRASS),
         flowery(3, 250, WHITE, GLOW, SKY, count=28),
         cow().at(-150, 70, 2.2), leftward(cow(FAWN), 270, 70, 1.35), butterfly(GOLD).at(-230, 470, 1.3, -14),
         rock().at(-500, 60, 1.3), blades(), daisy().at(530, -10, 1.5),
         songbird().at(-500, 136, .8))

week.add('Mud Bath', 'Pigs hardly sweat. A roll in the mud keeps them cool, and works as sun cream.',
         sky(), clouds((150, 690, 1), (480, 620, .7)), treeline(470, '#8fd0a0', 4), land([430, 440, 420, 430], *GRASS),
         barn().at(-330, 380, 1.35),
         tree(fruit=BERRY).at(440, 400, 1.1), rails(700).at(250, 350, .95), aloft(hen()).at(110, 434, .7),
         hay_bale().at(-520, 320, .9), tufts(scatter(2, 18, -590, 20, 590, 330)),
         solid(smooth([(-560, 150), (-300, 320), (200, 300), (580, 220), (460, 10), (-380, 0)]), '#a06c48'),
         gleam('M-380 90 Q-300 60 -200 60 M220 56 Q320 60 380 90', 7, .25),
         pig(True).at(-60, 140, 2.3), splash('#d0a078').at(300, 110, 1.9), leftward(aloft(pig(True)), 310, 190, 1.1, -16),
         pig().at(-370, 110, 1.05),
         aloft(chick()).at(-110, 384, .9), pail(STEEL).at(520, 30, 1.2), apple().at(-520, 50, 1.2), blades(high=46))

week.add('Among the Sunflowers', 'Young sunflowers follow the sun all day, and turn back to the east overnight.',
         sky(('#2f93ea', '#a8e0ff'), 300), clouds((0, 690, .9), (-470, 720, .6)),
         land([340, 370, 330, 350], '#e8c83c', '#6fa844', '#4f9f44'),
         [[dots(heads, 6 + row * 3, '#ffe96a'), dots(heads, 2.5 + row * 1.4, WALNUT)]
          for row in range(5)
          for heads in [[(x + row * 13, 330 - row * (16 + row * 4) + x % 7) for x in range(-640, 600, 24 + row * 9)]]],
         band(0, 200, '#6fb446', '#2f8444'),
         [sunflower().at(x, 40 + i % 2 * 30, .85) for i, x in enumerate(spread(-540, 540, 7))], sunflower().at(-400, -60, 2.6, 4),
         sunflower(260).at(400, -70, 2.5, -3),
         hay_bale().at(-10, -30, 1.9), aloft(mouse(holds=wheat(60).at(0, -30, .9, -14))).at(10, 150, 1.7),
         straw_hat().at(6, 400, .8, 8),
         ladybird().at(-300, 440, .6, 30), bee().at(180, 600, 1.1, 10), trail('M130 590 C40 520 -40 640 -140 570'), blades(high=90))


def lavender_rows():
    def row(x):
        steps = spread(0, 1, 12)
        tussocks = [ellipse(x * (.3 + t * t * 1.1) + 60, 420 - 420 * t * t, 16 + 84 * t * t, 10 + 66 * t * t)[0] for t in steps]
        return Drawing(flat(tussocks, blend('#c4a6f4', '#7a4cc4')),
                       dots([(x * (.3 + t * t * 1.1) + 60 + u * (10 + 60 * t * t), 425 - (390 + abs(u) * 30) * t * t)
                             for t in steps[3:] for u in (-1, -.3, .4, 1)],
                            4.5, '#e4d4ff', .8))

    return Drawing(band(0, 430, '#b8d070', '#6fa850'), [row(x) for x in (-1500, 1500, -1150, 1150, -830, 830, -540, 540, -290, 290)])


week.add('Lambs in Lavender', 'Sheep can remember the faces of fifty other sheep for two years.',
         sky(('#8aa6f0', '#f8d0e4', '#fff0c8'), 430), sun(56).at(-330, 580), clouds((60, 690, .9), (-480, 700, .6), below='#f8d0e4'),
         land([500, 460, 520, 470], '#b4b4ec', '#c8c0ec'), lavender_rows(), cottage(SAND).at(330, 420, .8),
         cypress().at(460, 410, .85), cypress().at(530, 410, .65),
         cypress().at(200, 420, .55), tree().at(-490, 420, .5), sheep().at(40, 330, .5), sheep().at(-70, 80, 2.1),
         leftward(sheep(), 260, 50, 1.15),
         aloft(sheep('#6a6480')).at(-370, 170, .95, 18), butterfly(GOLD).at(-200, 480, 1.3, 14),
         [spike().at(x, -14, size, -x / 60) for x, size in ((-570, 2.4), (-510, 1.9), (-440, 1.5), (570, 2.5), (500, 2), (440, 1.4))])

_cart = Drawing(line('M100 50 H210', IRON, 7), hay_bale().at(-54, 80, .9), pumpkin().at(64, 84, .7), aloft(hen()).at(-56, 168, .6),
                box(0, 44, 240, 56, WOOD),
                line('M-116 72 H116', WALNUT, 2.4), wheel(-64, 34), wheel(64, 34))
week.add('Bringing In the Hay', 'Horses can doze standing up: their legs lock in place all by themselves.',
         sky(('#58b0f0', '#c8ecff', '#fff0b8'), 420), sun(56).at(440, 710), clouds((-330, 670, 1.2), (60, 720, .7)),
         land([520, 470, 500, 540], '#a6d88a', '#8cc870'),
         windmill().at(-470, 490, .45), barn().at(400, 500, .36), tree().at(490, 510, .36),
         land([440, 470, 430, 410], '#ffe488', '#eeb444'),
         line('M-600 400 Q0 440 600 370 M-600 340 Q0 390 600 310 M-600 260 Q0 330 600 240', '#d9a03c', 4, .6),
         hay_bale().at(-270, 410, .5), hay_bale().at(-110, 420, .4),
         leftward(horse(), 500, 300, .75), land([170, 190, 170, 150], '#e8c690', '#c99a60'), _cart.at(-320, 100, 1.45),
         tractor(driver=aloft(bear()).at(size=.62)).at(130, 80, 1.7), smoke().flip().at(290, 414, .9),
         gulls([(-80, 610, .8), (-10, 640, .6)], WALNUT),
         [wheat().at(x, -30, 1.1 + (x / 600) ** 2 * .5, x % 17 - 8) for x in (-580, -540, -495, 470, 510, 550, 590)],
         poppy().at(430, -20, 1.2), mouse().at(-130, 10, .5))
