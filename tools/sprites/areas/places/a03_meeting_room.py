"""A parlour at tea time: sage and peach, the fire on the left and the garden window on the right."""

from ..stock import *

area = Area(3, 'Hearth')
parquet, fire, seats, paper, bay, tea, lights, piano, clock = area.plan(
    'Polish the floor', 'Light the fireplace', 'Bring in the sofa', 'Paper the walls', 'Open up the window', 'Serve the tea',
    'Hang the chandelier', 'Tune the piano', 'Wind the tall clock')

floor = Floor(-70)
SAGE, PEACH = '#9ccbb0', '#f4a08a'


def walls():
    sprig = [ellipse(x, y, 24)[0] for x, y in around(5, 30, first=90)]
    return Drawing(wall(floor.back, SAGE), stripes(floor.back, light(SAGE, .4), 130, 56, .55),
                   pattern(90, sprig, '#fff4e4', 22, 130, .9),
                   wainscot(floor.back, CREAM, 140), moulding(520, CREAM, 34))


def portrait():
    return Drawing(flat(rect(0, -80, 200, 160), blend('#8fb4f0', '#d6e6ff')), king())


def hearth():
    return Drawing(block(0, -22, 350, 14, 22, STONE), box(0, 0, 290, 210, STONE),
                   bricks(-140, 10, 140, 190, dark(STONE, .16), 16, 36),
                   solid(arch(0, 0, 196, 166), CLAY), plain(arch(0, 0, 160, 148), blend('#2e1c2c', '#6a3030'), WALNUT),
                   box(0, 196, 316, 16, dark(OAK, .1)), box(0, 210, 344, 22, OAK))


def upright():
    body = '#8a4a3c'
    return Drawing(shadow(320, deep=18), box(0, 10, 250, 226, body), plain(rect(0, 150, 214, 66, 8), dark(body, .12), GOLD, 2.4),
                   plain(rect(0, 26, 190, 60, 8), dark(body, .15), dark(body, .35)), block(0, 230, 268, 14, 16, body),
                   solid(taper(116, 0, 14, 26, 104, 5), body).mirrored(), box(0, 96, 276, 44, body), keyboard(244).at(0, 112),
                   plain(polygon([(-42, 146), (0, 142), (42, 146), (44, 200), (0, 196), (-44, 200)]), WHITE, width=2),
                   line('M0 144 V196 M-34 186 H-8 M-34 174 H-8 M-34 162 H-8 M8 186 H34 M8 174 H34', STEEL, 2.4),
                   [oval(x, 10, 8, 5, GOLD) for x in (-18, 18)],
                   candelabra().at(-76, 250, .8), vase(SKY, GOLD).at(76, 250, .85))


def tall_clock():
    return Drawing(shadow(140), box(0, 0, 116, 84, WOOD), plain(rect(0, 18, 80, 46, 6), dark(WOOD, .12), width=2),
                   box(0, 80, 90, 210, WOOD),
                   plain(arch(0, 98, 56, 176), '#4a2c34', GOLD), box(0, 284, 122, 14, WOOD), solid(arch(0, 296, 112, 128), WOOD),
                   clock_face(44).at(0, 356), badge(CROWN, GOLD, 0, 436, 44))


def tea_table():
    return Drawing(table(250, WALNUT, CREAM, 74, 50), teapot().at(-66, 92, .95), cake().at(22, 94, .85), cup().at(92, 86, .85),
                   cup().at(-22, 78, .8))


def knitting():
    def wool(x, y, colour):
        return Drawing(oval(0, 0, 28, 28, colour),
                       line('M-24 12 Q4 6 14 -22 M-14 22 Q14 14 23 -12 M-27 -2 Q-6 -4 2 -26', dark(colour, .24), 2.4)).at(x, y)

    return Drawing(shadow(170), rod('M10 70 L50 140 M20 70 L72 124', STEEL, 3), wool(-36, 72, TEAL), wool(36, 72, GOLD),
                   wool(0, 82, BERRY),
                   solid(taper(0, 0, 110, 140, 62, 14), OAK),
                   line('M-60 38 H60 M-56 18 H56 M-32 4 L-38 56 M0 4 V56 M32 4 L38 56', dark(OAK, .22), 2.4),
                   box(0, 54, 150, 14, WOOD), line('M70 40 Q80 -16 130 -6', PEACH, 3), wool(146, 14, PEACH))


polished = floor.planks('#d99c5e')
parquet.cover(shabby_floor(polished, floor, 2), polished)
parquet.icon = floor.sample(polished)
paper.cover(shabby_wall(walls(), floor.back, 4), walls())
paper.icon = wall_sample(walls(), floor.back)
paper.ruin(ladder(380).at(turn=-8), -800, -110)
paper.add(frame(120, 150, countryside(160, 160).at(0, -80)), -810, 290)
paper.add(frame(150, 100, countryside(160, 110, ('#f79a8a', '#ffe9a0')).at(0, -55)), 540, 350)
paper.add(potted(ROYAL), -810, -110, 1.1)

view = [countryside(340, 330), tower(70, 170, ROYAL).tint('#d9f1ff', .3).at(-60, 56, .42), blossom_tree().at(70, 10, .5)]
bay.mend([worn(window(300, 310, flat(rect(0, 0, 300, 310), '#56607a'), bars=(2, 2))), boards(340).at(0, 140),
          cobweb().at(-150, 230, .8)],
         window(300, 310, view, bars=(2, 2)), 130, 90)
bay.add(curtains(460, 430, PEACH), 130, 440, comes='Drop')
bay.icon = Drawing(window(300, 310, view, bars=(2, 2)), curtains(440, 370, PEACH).at(0, 350))

fire.mend([worn(hearth()), crack(110).at(-110, 200), rubble(130, '#77706e').at(0, 0), cobweb(90).at(-78, 120)], hearth(), -400,
          floor.back - 6)
logs = Drawing(glow(0, 40, 190, ORANGE, .55), flame(70).at(-36, 10), flame(64).at(38, 10), flame(108).at(0, 8),
               rod('M-52 6 L48 18 M52 4 L-40 20', WALNUT, 15))
fire.add(logs, -400, floor.back - 4, idle='Flicker')
fire.add([frame(130, 140, portrait()).at(0, 130), candle(46).at(-130), candle(30).at(-108), vase(ROYAL, WHITE).at(126, 0, .8)],
         -400, 156, comes='Drop')
fire.icon = Drawing(hearth(), logs)

clock.mend([broken(tall_clock(), 250).at(turn=4), worn(clock_face(44)).at(50, 30, turn=70)], tall_clock(), -632, floor.back - 20)
clock.add([rod('M0 0 V-110', GOLD, 3), ball(0, -116, 16, GOLD)], -632, floor.back + 240, idle='Sway')
clock.icon = Drawing(tall_clock(), ball(0, 140, 16, GOLD))

piano.mend(dust_sheet(270, 240), upright(), 540, floor.back - 50)
piano.add(stool(PEACH, WALNUT, 62), 540, floor.back - 90)

tea.ruin(puddle(260), 40, -290)
tea.add(rug(520, 135, '#5f86c8', CREAM), 30, -265, comes='Fade')
seats.mend([broken(sofa(PEACH), 150, -.14).at(turn=-3), line('M20 96 L40 106 L18 114 L42 124 L20 132 L40 142', STEEL, 4)],
           sofa('#e8707a', on=[cushion(GOLD).at(-112, 0, turn=8), cushion(CREAM, DIAMOND).at(112, 0, turn=-8)]), 110, -195, 1.1)
seats.mend(toppled(chair(), 100), sofa(TEAL, 1, back=215, on=cat().at(0, 4, .8)), -330, -330, 1.05)
tea.mend([crate(90), bucket().at(110, -6)], tea_table(), 90, -330, 1.15)
tea.add(pouffe(PEACH), 390, -315)
tea.icon = tea_table()

lights.ruin(spider(330), -170, HIGH)
lights.add(chandelier(500), -205, HIGH, .72, comes='Drop', idle='Sway')
lights.add(floor_lamp(PEACH), 780, -180, 1.1)
paper.add(potted_palm(CREAM), 860, -660, 1.5)
seats.add(knitting(), -790, -500, 1.4)
lights.icon = chandelier(130)
