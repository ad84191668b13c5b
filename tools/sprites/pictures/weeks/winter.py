from ..model import Week
from ..stock import *

week = Week('Winter', 'Winter Wonders', '#6fb7f2', snowflake())

week.add('A Friend of Snow', 'Snow crystals have six sides, because of the way water molecules join hands.',
         sky(('#6fb0ee', '#e4f0ff')), sun(50).at(-420, 680), firs(400, '#a8c8ec', 1), land([400, 360, 380, 430], *SNOW),
         cottage(roof=BERRY, is_winter=True).at(390, 380, .9),
         snowy_pine().at(550, 350, 1.1), snowy_pine().at(-520, 320, 1.4), snowy_pine().at(-370, 350, .9),
         land([260, 290, 250, 270], *SNOW), rails(380, WOOD).at(430, 220),
         snowman().at(-30, 80, 2.1), leftward(songbird(), 190, 452, 1.1), rabbit('#d9a877', carrot()).at(-340, 60, 1.3),
         fox().at(350, 50, 1.35),
         dots([(x, 40 + x % 3 * 8) for x in range(-590, -430, 28)], 7, '#a9c2ea'), snowfall())

_view = Drawing(band(0, 400, *NIGHT), moon(26).at(50, 230), flat(ellipse(0, 0, 240, 70), '#dbe8fb'), snowy_pine().at(-50, 40, .55),
                snowman().at(56, 30, .34),
                dots(scatter(1, 24, -120, 60, 120, 300), 3, WHITE))
week.add('By the Fireside', 'Cats sleep for about fifteen hours a day, most gladly somewhere warm.',
         band(230, 800, '#2c6460', '#4a8f84'), flat([rect(x, 230, 46, 570)[0] for x in range(-560, 600, 110)], WHITE, .06),
         band(0, 240, '#b3733f', '#7d4a32'), moulding(232, CREAM),
         window(230, 300, _view).at(-390, 370), curtains(330, 380).at(-390, 720), hearth().at(170, 210, 1.65),
         glow(170, 280, 380, ORANGE, .55),
         rod('M90 232 L250 246 M100 248 L244 230', WALNUT, 20), flame(110).at(120, 244), flame(120).at(220, 244),
         flame(170).at(170, 240),
         candle().at(-40, 592, 1.4), candle().at(380, 592, 1.4), clock_face(58).at(170, 670), book_pile().at(290, 594),
         bunting(480, 34).at(170, 560),
         rug(420, 96).at(-30, 110), oval(-160, 104, 200, 44, TEAL), cat().at(-160, 110, 2.7), kitten(GREY).at(150, 50, 1.1),
         knitting().at(330, 50, 1.2),
         round_table(170).at(-480, 120), teapot().at(-496, 244), cup().at(-430, 240), solid(arch(530, 226, 90, 110), '#40262a'),
         mouse().at(530, 216, .5), frame(90, 110, kitten().at(0, -50, .55)).at(530, 480))

week.add('The Snow Express', 'Switzerland\'s Glacier Express crosses 291 bridges on a single journey.',
         sky(DAWN, 330), mountain(400, 420).at(-380, 300), mountain(420, 470).at(330, 290), mountain(300, 300).at(-30, 290),
         firs(250, '#8fb0dc', 2), land([220, 150, 130, 230], *SNOW),
         flat('M-30 140 Q-140 70 -90 0 H190 Q40 70 40 138 Z', '#7fc4f0'), arches(1320, 300, 6, '#c49a88').at(0, 50),
         land([190, 60, 20, 50, 170], *SNOW),
         [smoke().at(x, y, size, 70) for x, y, size in ((330, 590, 1.8), (150, 690, 1.3))], wagon(ROYAL).at(-400, 358, 1.25),
         wagon().at(-130, 358, 1.25), locomotive().at(200, 358, 1.5),
         snowy_pine().at(-530, 20, 1.3), snowy_pine().at(-400, -10, .9), snowy_pine().at(540, 10, 1.2), leftward(deer(), 350, 30, .6),
         snowfall(2))


def floe(x, y, wide):
    top = polygon([(-wide, 0), (-wide * .7, wide * .17), (wide * .5, wide * .2), (wide, wide * .03), (wide * .6, -wide * .16),
                   (-wide * .5, -wide * .18)], 16)
    return Drawing(solid(top, '#8fd0f0').at(0, -26), plain(top, blend(WHITE, '#dcecfc'), '#a9c2ea')).at(x, y)


def iceberg():
    return Drawing(flat('M-170 0 L-120 130 L-70 110 L-10 240 L70 150 L110 170 L180 0 Z', '#f0faff'),
                   flat('M-10 240 L70 150 L110 170 L180 0 H20 L40 90 Z M-120 130 L-70 110 L-90 0 Z', '#a8d8f4'))


week.add('Penguin Parade', 'Emperor penguin fathers keep the egg warm on their feet for two months.',
         sky(('#58c0e8', '#d8f8f4'), 430), sun(46).at(60, 690), clouds((-250, 690, .8)), iceberg().at(-430, 440, 1.1),
         iceberg().flip().at(400, 440, 1.3), iceberg().at(-110, 440, .45),
         waters(445, ('#2f8fd0', '#1c5ca8'), 4), floe(420, 370, 150), leftward(seal(), 420, 360, .8), floe(-60, 170, 480),
         penguin(scarf=BERRY).at(-190, 160, 2.3, 3),
         penguin(scarf=TEAL).at(110, 170, 2, -4), penguin('#9aa2bc', GOLD).at(-30, 110, 1.1),
         penguin('#9aa2bc').at(-400, 140, .9, 10), fish(CORAL).at(250, 130, .5, 10),
         splash().at(500, 50, 1.2), aloft(penguin()).at(400, 220, .95, -140), snowfall(4))


def aurora(edge, colour, high=220):
    crest = corners(outline(edge)[0], 12)
    return Drawing(flat(polygon(crest + [(x + 20, y + up) for x, y in reversed(crest)]), colour, .13) for up in spread(24, high, 7))


_ice_bear = walking_bear('#f8f8f4', '#e8e4dc')
week.add('Northern Lights', 'Under its white-looking coat, a polar bear\'s skin is black.',
         sky(('#10164a', '#1c3c7c', '#2f7c9c'), 320), starry(380, 4), aurora('M-640 620 C-300 480 0 760 640 600', '#c47cf0', 170),
         aurora('M-640 470 C-350 640 -150 420 100 500 C300 570 450 520 640 430', '#5cf8b4'),
         [iceberg().tint(ROYAL, .45).at(x, 320, size) for x, size in ((-480, .7), (-270, .45), (520, .6))],
         land([330, 320, 340, 320], '#c4e8f4', '#8aa8e0'), igloo().at(360, 270, 1.15),
         plain(ellipse(-410, 70, 150, 40), '#2f6cac', WHITE, 8), aloft(seal()).at(-460, -10, 1.2).inside(rect(-400, 70, 150, 200)),
         ripples([(-440, 66), (-370, 66)], 36, opacity=.9),
         _ice_bear.at(-100, 120, 2.2), leftward(_ice_bear, 250, 70, 1.1), bear('#f8f8f4', '#e8e4dc').at(460, 40, .9),
         sparkles([(x, y, 22) for x, y in scatter(2, 8, -580, 20, 580, 300)]))

week.add('The Sleigh Ride', 'The eyes of Arctic reindeer turn from gold in summer to blue in winter.',
         sky(NIGHT, 380), starry(520, 6), moon(56).at(-430, 690), land([500, 450, 520, 470], '#8a9cdc', '#6a7cc4'),
         keep().tint(ROYAL, .25).at(370, 450, .55), land([400, 410, 390, 400], '#dce6fc', '#9cb0e8'),
         [cottage(walls, roof, True).at(x, y, size)
          for x, y, size, walls, roof in ((-250, 390, .75, PINK, ROYAL), (-470, 340, 1.05, CREAM, BERRY), (470, 330, 1, MINT, CLAY))],
         glow(-20, 520, 230), snowy_pine().at(-20, 340, 1.25), badge(STAR, GOLD, -20, 690, 56),
         [ball(x - 20, y, 9, (BERRY, GOLD, SKY)[i % 3])
          for i, (x, y) in enumerate(((-70, 400), (0, 392), (70, 402), (-46, 480), (40, 478), (-20, 556), (24, 560)))],
         line('M-600 80 Q-400 70 -100 84', '#8a9cdc', 6), sleigh(aloft(bear()).at(size=.8)).at(-220, 80, 1.7),
         deer(True, '#a8744c').at(200, 60, 1.3),
         line('M-146 256 Q60 170 250 240', BERRY, 5), rod('M232 252 Q260 226 286 236', BERRY, 8), ball(266, 222, 10, GOLD),
         lamp_post().at(510, 40), snowman().at(-520, 110, .6), snowfall(6))
