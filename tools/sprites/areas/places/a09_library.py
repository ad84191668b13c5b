"""A tall bay full of books on a snowy evening: walnut, bottle green and lamplight."""

from ..stock import *

area = Area(9, 'Hearth')
cases, parquet, paint, glass, desk, reading, stairs, tome, planets, lamps = area.plan(
    'Fill the bookshelves', 'Lay the parquet', 'Paint the walls', 'Glaze the tall window', 'Set up the desk',
    'Add a reading chair', 'Roll in the ladder', 'Open the magic book', 'Wind up the planets', 'Light the lanterns')

floor = Floor(-40)
BOTTLE, CORNER = '#2f7a64', 300


def slanted(drawing):
    """On the right wall, which comes towards the player; the drawing's origin is the foot of the corner."""
    return Drawing(drawing).warp(lambda x, y: (CORNER + x, 200 + (y + floor.back - 200) * (1 + x / 1500)))


def walls():
    side = slanted([flat(rect(490, 0, 980, 900), blend(dark(BOTTLE, .3), dark(BOTTLE, .12))), box(490, 0, 980, 40, WALNUT, 0)])
    return Drawing(flat(rect(0, floor.back, 2 * CORNER, HIGH - floor.back), blend(dark(BOTTLE), light(BOTTLE, .15))),
                   Drawing(pattern(80, SPARK, GOLD, 22, 90, .6), wainscot(floor.back, WOOD, 110, 120))
                   .inside(rect(0, -100, 2 * CORNER, 900)),
                   side.mirrored(), rod(f'M{CORNER} {floor.back + 8} V{HIGH}', WALNUT, 20).mirrored())


def bookcase(seed, is_full=True):
    def row(i):
        if not is_full:
            return (i + seed) % 3 == 0 and books(70, 58, i).at(i * 20 - 60) or (i + seed) % 4 == 1 and book_pile().at(30, 0, .8)
        if (i + seed) % 4 == 1:
            return [books(170, 66, seed + i).at(-38),
                    (vase(WHITE).at(size=.56), trophy().at(size=.75), book_pile().at(size=.75))[seed % 3].at(86)]
        return books(246, 66, seed * 7 + i)

    return shelves(280, [row(i) for i in range(5)], WOOD, 88)


def bookcases(seed, is_full=True):
    return slanted([bookcase(seed + i, is_full).at(x, -4) for i, x in enumerate((164, 464, 764))]).tint('#5a3028', .24)


def snowy():
    return Drawing(flat(rect(0, 0, 320, 380), blend('#232c78', '#4a5cb8', '#9cb0ec')),
                   flat(ellipse(60, 0, 240, 110), '#d5e0fa'), flat(ellipse(-80, -10, 220, 80), WHITE),
                   [pine('#6aa0a8').at(*place) for place in ((-90, 50, .5), (70, 80, .36), (110, 56, .46))],
                   dots(scatter(1, 34, -150, 70, 150, 380), 4.5, WHITE))


def owl():
    return Drawing(solid(turned('M0 0 C44 0 40 50 30 66 L32 92 L14 80 H0'), WOOD), flat(ellipse(0, 26, 20, 22), CREAM),
                   Drawing(oval(14, 60, 14, 14, CREAM), solid('M30 50 Q46 24 28 6 Q18 30 30 50 Z', WALNUT, 2),
                           rod('M8 0 H14', GOLD, 3)).mirrored(),
                   eye(-13, 60, 6.5), eye(13, 60, 6.5), flat('M-5 52 H5 L0 41 Z', ORANGE),
                   line('M-12 30 Q-6 22 0 30 Q6 22 12 30 M-6 18 Q0 10 6 18', OAK, 2.4))


def open_book():
    page = Drawing(solid('M0 -6 L88 -2 L78 78 L0 70 Z', PURPLE), solid('M0 2 Q36 18 80 6 L70 82 Q30 94 0 76 Z', CREAM, 2.4),
                   line('M14 24 Q36 32 64 26 M14 40 Q36 48 62 42 M14 56 Q34 64 58 58', OAK, 3))
    return Drawing(page.mirrored(), flat('M-5 4 V-26 L0 -20 L5 -26 V4 Z', BERRY))


def writing_desk():
    lamp = Drawing(glow(0, 50, 110), drum(0, 2, 44, 5, GOLD), rod('M0 8 V60', GOLD, 5), solid(arch(0, 54, 84, 34), '#35b878'),
                   box(0, 50, 88, 7, GOLD, 3))
    return Drawing(cabinet(110, 122, WALNUT, 1).at(112).mirrored(), box(0, 84, 130, 30, WALNUT), ball(0, 98, 5, GOLD),
                   block(0, 112, 370, 16, 48, WALNUT, BOTTLE),
                   open_book().stretch(.7, .36).at(-4, 136), lamp.at(-118, 148), book_pile().at(122, 140, .85),
                   owl().at(122, 188, .9),
                   leaf(56, WHITE).at(66, 166, turn=-12), drum(66, 152, 20, 15, NAVY))


def library_steps():
    def reach(y):
        return 84 - y * .11

    return Drawing(shadow(240), rod('M60 30 L44 380', dark(CREAM, .3), 12).mirrored(),
                   [block(0, y, 2 * reach(y), 16, 14, CREAM, BERRY) for y in range(44, 330, 56)],
                   Drawing(rod('M86 20 L48 340', CREAM, 18), rod('M92 130 L56 420 Q52 440 44 420 V350', GOLD, 6),
                           ball(88, 14, 17, GOLD)).mirrored(),
                   block(0, 326, 130, 18, 18, CREAM, BERRY), cat().at(0, 356, .85))


def lectern():
    return Drawing(shadow(140), curved(turned('M0 0 H54 Q50 18 20 24 Q8 50 20 70 Q8 100 14 130 L50 150 H0'), WALNUT),
                   badge(STAR, GOLD, 0, 70, 30))


def orrery():
    worlds = (-124, 6, 19, SKY), (104, 30, 23, CORAL), (44, -30, 14, LIME), (-56, 26, 11, LILAC)
    return Drawing(glow(0, 0, 130), [rod(ellipse(0, 0, r, r * .3), GOLD, 2.4) for r in (80, 128)], ball(0, 4, 36, GOLD),
                   [ball(*world) for world in worlds],
                   line(ellipse(0, 0, 38, 8), CREAM, 4).at(104, 30, turn=20))


laid = floor.tiles('#e0b078', '#c8905c', 130, '#a87048', diagonal=True)
parquet.cover(shabby_floor(laid, floor, 9), laid)
parquet.icon = floor.sample(laid)
paint.cover([worn(walls(), share=.74), bare_patch().at(-200, 460), bare_patch(130).at(220, 150), crack(170).at(-230, 300),
             crack(150).at(600, 620), cobweb().flip().at(290, 520)], walls())
paint.icon = wall_sample(walls(), floor.back)
tall = window(290, 350, snowy(), WOOD, bars=(0, 0))
glass.mend([worn(window(290, 350, flat(rect(0, 0, 290, 350), '#56607a'), WOOD, bars=(0, 0))), boards(320).at(0, 150)], tall, 0,
           84)
for seed, place in ((0, Drawing), (4, Drawing.flip)):
    cases.mend(place(Drawing(worn(bookcases(seed, False)), cobweb(110).at(340, 400))), place(bookcases(seed)), comes='Fade')
cases.icon = shelves(220, [books(186, 62, i) for i in range(3)])

planets.ruin(spider(380), 200, HIGH)
planets.add([line('M0 0 V-370', GOLD, 4), orrery().at(0, -420, 1.02)], 0, HIGH, comes='Drop', idle='Sway')
planets.icon = orrery()
lamps.pair([line('M0 0 V-400', IRON, 4), lantern(GOLD).at(0, -490, 1.1)], 228, HIGH, comes='Drop', idle='Sway')
lamps.pair([book_pile().at(size=1.5), book_pile((TEAL, GOLD, PURPLE)).at(4, 86, 1.3), lantern(GOLD).at(0, 160, 1.1)], 830, -600,
           1.1)
lamps.icon = lantern(GOLD)

reading.add(rug(560, 120, '#b8344c'), 0, -270, comes='Fade')
stairs.mend([ladder(300).at(turn=10), lumber(200)], library_steps(), 540, -190)
desk.mend([worn(cabinet(110, 122, WALNUT, 1)).at(-100), plank(330).at(20, 76, turn=-22), worn(book_pile()).at(130, -10)],
          writing_desk(), 0, -260)
seat = Drawing(sofa(GOLD, 1, back=240, on=cushion(BOTTLE, SPADE)), round_table(100, WALNUT, high=104).at(-160, 10),
               cup().at(-160, 110))
reading.mend(dust_sheet(200, 220), seat, -390, -300, 1.05)
reading.icon = seat
tome.mend([toppled(lectern()), worn(open_book()).stretch(.7, .3).at(60, -24)], lectern(), 330, -325)
tome.add([glow(0, 60, 150, LILAC, .8), open_book(),
          sparkles([(-50, 120, 30), (10, 146, 42), (60, 112, 24), (-10, 104, 18)], GLOW)], 330, -170, .95, idle='Bob')
tome.icon = Drawing(open_book(), sparkles([(-50, 120, 30), (10, 126, 42), (60, 112, 24)], GOLD))
