"""Three lanes that run away from the player, in orange, cream and sky blue."""

from ..stock import *

area = Area(13, 'Hearth')
lanes, pins, paint, returns, lino, seats, screens, shoes, rack, marquee = area.plan(
    'Polish the lanes', 'Set up the pins', 'Paint the walls', 'Fix the ball return', 'Lay the starry floor',
    'Bring in the seats', 'Hang the score screens', 'Fill the shoe rack', 'Stock the bowling balls', 'Light the big sign')

floor = Floor(60)
MIDDLES, LONG = (-230, 0, 230), 720
PETROL = '#2a86b8'


def mural():
    def stripe(i, colour):
        return line(f'M{WIDE} {130 + i * 40} H{640 + i * 16} Q{560 + i * 16} {130 + i * 40} {520 + i * 30} {210 + i * 30} '
                    f'L{400 + i * 46} {HIGH}', colour, 38)

    return Drawing(band(floor.back, HIGH, '#ffcf94', '#ffeec8', '#fff6dc'),
                   Drawing(stripe(i, colour) for i, colour in enumerate((BERRY, ORANGE, GOLD))).mirrored(),
                   moulding(floor.back, PETROL, 34),
                   sparkles([(x, y, 50) for x, y in ((-900, 400), (-760, 470), (820, 430), (1040, 370), (-1130, 470))], PETROL),
                   box(0, floor.back, 760, 180, PETROL, 22),
                   [plain(rect(x, floor.back, 196, 126, 14), blend('#141838', '#34407c'), GOLD, 4) for x in MIDDLES],
                   [badge(STAR, GOLD, x, floor.back + 152, 34) for x in MIDDLES])


def alley():
    def lane(x):
        return [flat(rect(x, -LONG, 204, LONG), '#5a6490'), flat(rect(x, -LONG, 164, LONG), blend('#e8a860', '#ffdc9c')),
                line(' '.join(f'M{x + u} 0 V{-LONG}' for u in spread(-62, 62, 7)), '#d09450', 2),
                flat(rect(x - 30, -LONG, 26, LONG), fading(WHITE, .4)),
                flat([polygon([(x + u - 9, -470 - abs(u)), (x + u + 9, -470 - abs(u)), (x + u, -420 - abs(u))])[0]
                      for u in (-52, -26, 0, 26, 52)], BERRY)]

    return floor.lay(plain(rect(0, -LONG - 200, 724, LONG + 200), CORAL), [lane(x) for x in MIDDLES],
                     flat(rect(0, -LONG - 196, 716, 196), '#f4c684'),
                     line(' '.join(f'M{x} {-LONG} V{-LONG - 196}' for x in range(-330, 331, 30)), '#dca460', 2),
                     line(f'M-356 {-LONG} H356', BERRY, 6),
                     dots([(x + u, -LONG - 60) for x in MIDDLES for u in (-52, -26, 0, 26, 52)], 5, WALNUT))


def skittle():
    return Drawing(curved(turned('M0 0 H10 C28 34 8 54 7 68 C16 90 10 100 0 100'), WHITE, 2.4),
                   line('M-6 62 H6 M-6 71 H6', BERRY, 4))


def ten_pins():
    return Drawing(skittle().at((i - row / 2) * 40, row * 7, .92) for row in (3, 2, 1, 0) for i in range(row + 1))


def bowl(x, y, colour, radius=30):
    return Drawing(ball(x, y, radius, colour),
                   dots([(x + u * radius, y + v * radius) for u, v in ((.15, .35), (.48, .2), (.2, -.12))], radius * .11, INK))


def ball_return(colours=(PURPLE, LIME, BERRY)):
    return Drawing(shadow(150, y=10, deep=26), solid(arch(0, 70, 110, 110), TEAL), flat(arch(0, 80, 74, 76), INK),
                   solid(taper(0, 26, 130, 104, 64, 12), STEEL),
                   [bowl(0, 108 - i * 24, colour, 28 + i * 2) for i, colour in enumerate(colours)],
                   box(0, 0, 138, 40, TEAL, 14), badge(STAR, GOLD, 0, 20, 26))


def bucket_seats():
    return Drawing(shadow(320, deep=16), rod('M-100 0 V56 M100 0 V56 M-140 56 H140 M-124 0 H-76 M76 0 H124', STEEL, 8),
                   [[solid(taper(x, 74, 76, 94, 96, 30), colour), gleam(f'M{x - 28} 140 Q{x - 26} 158 {x - 8} 158', 5),
                     box(x, 58, 96, 30, colour, 15)] for x, colour in ((-100, ORANGE), (0, CREAM), (100, ORANGE))])


def screen(is_on=True):
    marks = line('M-56 8 L-36 32 M-36 8 L-56 32 M-10 8 L10 32 M10 8 L-10 32 M36 8 L56 32', GOLD, 5)
    return Drawing(rod(f'M0 40 V{HIGH - 320}', STEEL, 8), box(0, -60, 184, 122, IRON, 16),
                   plain(rect(0, -48, 160, 98, 8), blend('#3c6cdc', '#27348a') if is_on else '#3c4054', INK),
                   is_on and [marks, line('M-72 -2 H72 M-23 -40 V42 M23 -40 V42', SKY, 2), sign(CROWN, GOLD, -46, -24, 28),
                              sign(HEART, PINK, 0, -22, 26), sign(STAR, WHITE, 46, -22, 28)])


def shoe(colour):
    return Drawing(solid('M-30 4 V34 Q-16 26 -4 34 Q8 20 26 18 Q36 14 34 4 Z', colour, 2.4),
                   flat('M-6 5 V30 Q4 20 12 19 V5 Z', CREAM), box(2, 0, 68, 7, WHITE, 3))


def shoe_rack(is_full=True):
    return shelves(250, [[shoe((BERRY, ROYAL, TEAL, ORANGE)[(i + j) % 4]).at(x)
                          for j, x in enumerate((-74, 0, 74)) if is_full or i + j == 2 and i] for i in range(3)], CREAM, 62)


def ball_rack(colours=(BERRY, ROYAL, GOLD, PINK, TEAL, PURPLE, LIME, ORANGE, SKY)):
    return Drawing(shadow(280, deep=14), solid(taper(0, 20, 236, 210, 226, 14), NAVY),
                   rod('M-120 0 L-104 210 M120 0 L104 210', STEEL, 9),
                   [bowl((i % 3 - 1) * 68, 56 + i // 3 * 72, colour, 31) for i, colour in enumerate(colours)],
                   [box(0, 16 + i * 72, 240 - i * 8, 13, PETROL) for i in range(3)])


def big_sign():
    burst = [point for pair in zip(around(12, 190, 104, 15), around(12, 140, 74, 30)) for point in pair]
    return Drawing(glow(0, 0, 240, GOLD, .6), solid(polygon(burst, 6), BERRY), solid(polygon(burst, 6), GOLD).at(size=.8),
                   dots([(x * .9, y * .9) for x, y in burst[::2]], 6, WHITE),
                   [skittle().at(x, y, .95, turn) for x, y, turn in ((-44, -36, 38), (50, -36, -40), (6, -18, -6))],
                   bowl(0, -26, ROYAL, 38))


starry = Drawing(floor.tiles('#3c3c90', '#38368a', 200),
                 floor.lay([sign((STAR, SPARK, ellipse(0, 0, 26))[i % 3], (GOLD, PINK, SKY, MINT)[i % 4], x, y, 54, .6)
                             for i, (x, y) in enumerate(scatter(1, 130, -WIDE,
                                                                -floor.depth, WIDE, -30))]))
lino.cover(shabby_floor(floor.tiles(STONE, OLD_STONE, 200), floor, 6), starry)
lino.icon = floor.sample(starry)
paint.cover([shabby_wall(mural(), floor.back + 100, 5), cobweb(90).at(-326, 184)], mural())
paint.icon = wall_sample(mural().at(-900), floor.back)
lanes.cover([worn(alley(), share=.8), plank(200).at(-260, -90, turn=14), puddle(200).at(20, -140), crack(150).at(270, 0),
             bucket().at(60, -120, .8)], alley())
lanes.icon = alley().stretch(.5, 1)
for x in MIDDLES:
    pins.mend([toppled(skittle()).at(-30), worn(skittle()).at(40, 4, .9, x / 20)], ten_pins(), x, floor.back - 14, comes='Drop')
pins.add(bowl(0, 0, BERRY, 34), 10, -110, idle='Bob')
pins.add([shadow(100), skittle().at(size=2.6), bowl(110, 50, TEAL, 64)], -860, -540)

marquee.mend(worn(big_sign(), share=.95).at(0, -6, turn=-12), big_sign(), 0, 336, .92)
for x in (-300, 300):
    screens.mend([worn(screen(False)), crack(80).at(10, 44)], screen(), x, 330, .95, comes='Drop')
screens.icon = Drawing(screen().shapes[2:])
shoes.mend(worn(shoe_rack(False)), shoe_rack(), -545, 20)
rack.mend(broken(ball_rack((IRON,)), 150, .4), ball_rack(), 550, 10)
for x in (-166, 166):
    returns.mend(broken(ball_return(()), 130, x / 400), ball_return((PURPLE, LIME, BERRY) if x < 0 else (SKY, PINK, GOLD)), x,
                 -320, .9)
seats.ruin(dust_sheet(280, 150), 590, -290)
seats.ruin(toppled(bucket_seats(), 14), -590, -290)
seats.pair(bucket_seats(), 600, -250, .9)
