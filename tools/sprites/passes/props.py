"""Emblems (about their middles, some 100 across), things of the balls (on their origins), and the guests."""

from pictures.stock import *

BAT = turned('M0 12 L8 26 L13 10 Q34 14 54 34 Q60 8 50 -12 Q38 0 30 -16 Q18 -6 10 -22 L0 -30')
FLAKE = polygon([point for pair in zip(around(6, 54, first=90), around(6, 20, first=120)) for point in pair], 5)
NOTE = outline('M-10 48 Q6 30 38 26 Q44 4 30 -6 Q28 14 4 16 V-28 C4 -56 -44 -58 -44 -32 C-44 -14 -22 -10 -10 -16 Z')
MASK = turned('M0 14 Q26 30 58 30 Q56 -26 26 -26 Q10 -26 0 -10')
ANCHOR = turned('M0 52 Q16 50 14 34 L6 26 H24 V14 H6 V-30 Q24 -28 30 -14 L20 -10 L46 8 L46 -24 L39 -19 Q28 -44 0 -50')
CAP = turned('M0 52 Q12 28 14 10 Q36 44 56 4 Q36 10 34 -30 H0')
SKIN, TAN = '#fbd3b0', '#c98d62'


def diamond(colour):
    """About its middle, 120 wide."""
    facets = (('M-30 46 L-20 12 H-58 Z', .62), ('M-30 46 H30 L20 12 H-20 Z', .45), ('M30 46 L58 12 H20 Z', .18),
              ('M-58 12 H-20 L0 -56 Z', .14))
    return Drawing(plain(DIAMOND_EDGE, colour, dark(colour, .55), 9), flat(DIAMOND_EDGE, colour),
                   [flat(edge, light(colour, share)) for edge, share in facets], flat('M20 12 H58 L0 -56 Z', dark(colour, .25)),
                   flat('M-20 40 H6 L2 32 H-18 Z', WHITE, .7))


DIAMOND_EDGE = outline('M-30 46 H30 L58 12 L0 -56 L-58 12 Z')


def balloon(colour, long=150):
    return Drawing(line(f'M0 0 Q12 {long / 2} 0 {long}', WHITE, 2, .8), solid(taper(0, long - 8, 14, 4, 12), colour, 2),
                   oval(0, long + 42, 34, 42, colour), gleam(f'M-20 {long + 48} Q-18 {long + 66} -6 {long + 72}'))


def balloons(*colours):
    return Drawing(balloon(colour, 170 + 40 * (i % 2)).at(turn=turn)
                   for i, (colour, turn) in enumerate(zip(colours, spread(17, -17, len(colours)))))


def tiered_cake(icing, topper):
    def tier(y, wide):
        return Drawing(drum(0, y, wide, 58, CREAM, icing),
                       [oval(x, y + 50 - math.sqrt(1 - (2 * x / wide) ** 2) * wide * .15, 12, 13, icing)
                        for x in spread(-wide / 2 + 12, wide / 2 - 12, wide // 24)])

    return Drawing(drum(0, 0, 230, 10, GOLD), tier(14, 196), tier(76, 144), tier(136, 96), topper.at(0, 232, .8))


def lantern_pumpkin():
    face = 'M-40 52 L-26 74 L-12 52 Z M12 52 L26 74 L40 52 Z M-42 38 L-22 30 L-12 38 L0 28 L12 38 L22 30 L42 38 Q0 -6 -42 38 Z'
    return Drawing(glow(0, 50, 130, ORANGE, .5), pumpkin(), plain(face, blend('#fff3a0', '#ffc93c'), '#8a3a10', 2.5))


def ghost():
    return Drawing(solid('M-50 0 Q-36 18 -25 0 Q-12 18 0 0 Q12 18 25 0 Q36 18 50 0 C56 150 -56 150 -50 0 Z', WHITE),
                   dots([(-15, 74), (15, 74)], 7, INK), flat(ellipse(0, 52, 7, 9), INK), dots([(-28, 58), (28, 58)], 7, PINK, .7))


def jack_in_the_box():
    spring = 'M0 100 L-30 112 L30 126 L-30 140 L30 154 L0 168'
    return Drawing(shadow(170), rod(spring, STEEL, 7), box(0, 0, 140, 112, BERRY, 10), badge(STAR, GOLD, 0, 56, 76),
                   puff([(x, 172, 17) for x in spread(-42, 42, 4)], WHITE), oval(0, 214, 44, 42, SKIN),
                   badge(CAP, PURPLE, 0, 272, 124), [ball(x, y, 10, GOLD) for x, y in ((-68, 276), (0, 336), (68, 276))],
                   dots([(-16, 220), (16, 220)], 5, INK), line('M-20 198 Q0 180 20 198', '#8a2a3a', 4), ball(0, 206, 10, BERRY))


def helm():
    spokes = ' '.join(f'M0 0 L{x} {y}' for x, y in around(8, 112))
    return Drawing(shadow(130), solid(taper(0, 0, 90, 44, 160, 8), WALNUT),
                   Drawing(rod(spokes, OAK, 11), rod(ellipse(0, 0, 76), WOOD, 20), ball(0, 0, 22, GOLD)).at(0, 176))


def mirror_ball(radius=70):
    shades = WHITE, '#b9c4ea', '#8f9cd4', '#e3c6f6', '#c4ecff', '#a7b2e0'
    step, dice = radius / 3.5, Random(3)
    tiles = Drawing(flat(rect(x * step, (y - .5) * step + 1, step - 2, step - 2), dice.choice(shades))
                    for x in range(-4, 5) for y in range(-4, 5))
    return Drawing(glow(0, 0, radius * 2.2, WHITE, .5), plain(ellipse(0, 0, radius), '#5c64a0'),
                   tiles.inside(ellipse(0, 0, radius - 2)), sparkles([(-radius * .5, radius * .55, radius * .8)]))


def speaker():
    return Drawing(shadow(130), box(0, 0, 110, 190, IRON, 12),
                   [[oval(0, y, r, r, INK), oval(0, y, r * .7, r * .7, colour), ball(0, y, r * .28, INK)]
                    for y, r, colour in ((58, 42, PINK), (144, 26, SKY))])


def feathered_mask(colour=GOLD, feathers=(TEAL, PURPLE, BERRY)):
    """About its middle."""
    plume = [leaf(150, feathers[i % 3], .24).at(0, 10, turn=turn) for i, turn in enumerate((56, -56, 28, -28, 0))]
    return Drawing(plume, badge(MASK, colour, 0, 0, 210),
                   plain('M26 0 Q50 34 92 22 Q74 -24 26 0 Z', INK, WHITE).mirrored(), ball(0, 24, 13, BERRY))


def masked_stand():
    return Drawing(pillar(110, 90), rod('M0 110 V190', GOLD, 9), feathered_mask().at(0, 200))


def heap(wide, seed=0):
    dice, high = Random(seed), wide * .36
    places = [(x + dice.uniform(-4, 4), y) for y in spread(high * .8, 6, int(high / 15))
              for half in [wide * .46 * (1 - y / high) ** .7] for x in spread(-half, half, max(1, int(half / 13)))]
    return Drawing(solid(f'M{-wide / 2} 0 Q0 {high * 1.8} {wide / 2} 0 Z', GOLD), coins(places))


def vault(colour, trim):
    """About its middle, 300 wide."""
    handles = ' '.join(f'M0 0 L{x} {y}' for x, y in around(6, 56, first=30))
    return Drawing([box(x, -152, 52, 30, dark(colour, .3), 8) for x in (-92, 92)], box(0, -134, 280, 268, colour, 36),
                   solid(rect(0, -108, 228, 216, 24), dark(colour, .22)), [box(-116, y, 24, 46, trim, 8) for y in (-74, 28)],
                   [ball(x, y, 7, trim) for x in (-88, 88) for y in (-84, 84)], oval(0, 0, 84, 84, trim),
                   oval(0, 0, 70, 70, light(colour, .2)), rod(handles, trim, 10), [ball(x, y, 11, trim) for x, y in around(6, 56, first=30)],
                   ball(0, 0, 22, trim), crown().at(0, 160, .8))


def ticket(colour, trim):
    """About its middle, 240 wide; its word stands in the template."""
    edge = turned('M0 66 H104 Q120 66 120 50 V18 C96 18 96 -18 120 -18 V-50 Q120 -66 104 -66 H0')
    return Drawing(shade(edge, .3).at(0, -7), solid(edge, colour, 5), line(rect(0, -52, 176, 104, 12), trim, 4),
                   gleam('M-100 58 H-20', 4))


# The guests. A couple stands on its origin; each part has its joint on its own.

def head(skin, hair, is_lady):
    face = Drawing(oval(0, 36, 38, 37, skin), dots([(-22, 24), (22, 24)], 7, '#f2798a', .45), line('M-9 18 Q0 9 9 18', '#8a2a3a', 3.4))
    fringe = solid('M-41 34 C-52 92 52 92 41 34 Q28 44 12 60 Q-10 42 -41 34 Z', hair)
    if is_lady:
        return Drawing(oval(26, 80, 22, 20, hair), oval(0, 44, 46, 40, hair), oval(40, 20, 11, 16, hair).mirrored(), face, fringe, badge(CROWN, GOLD, -4, 86, 40))
    return Drawing(face, fringe.flip(), solid('M0 27 Q12 33 22 23 Q10 17 0 24 Q-10 17 -22 23 Q-12 33 0 27 Z', hair, 1.5))


def eyes():
    return Drawing([flat(ellipse(x, 0, 4.4, 6), INK), dot(x - 1.4, 2.2, 1.7, WHITE)] for x in (-14, 14))


def skirt(colour):
    hem = 'M-17 0 C-54 -14 -78 -70 -80 -112 Q0 -134 80 -112 C78 -70 54 -14 17 0 Z'
    return Drawing(curved(hem, colour), [oval(x, -113 - 9 * (1 - (x / 72) ** 2), 14, 9, light(colour, .7)) for x in spread(-70, 70, 7)],
                   solid('M-17 0 Q-52 -14 -66 -58 Q-20 -70 0 -14 Q20 -70 66 -58 Q52 -14 17 0 Z', light(colour, .45)),
                   bow(GOLD).at(0, -4, .7))


def leg(colour):
    return Drawing(rod('M0 0 V-72', colour, 19), oval(5, -79, 17, 9, INK))


def bodies(gown, coat, her_skin, his_skin):
    return Drawing(solid('M-84 104 L-92 56 L-56 84 Z', coat), rod('M-78 158 Q-108 132 -82 114', coat, 15),
                   rod('M-36 160 Q-8 160 -2 190', coat, 15), curved(taper(-56, 82, 58, 62, 92, 16), coat),
                   plain('M-70 172 L-56 128 L-42 172 Z', WHITE, width=1.5), line('M-82 160 L-30 104', BERRY, 8),
                   bow(GOLD).at(-56, 168, .45), rod('M38 160 Q10 162 3 192', her_skin, 10), rod('M74 160 Q98 140 108 104', her_skin, 10),
                   curved(taper(56, 120, 34, 48, 52, 12), gown), [oval(x, 163, 12, 11, light(gown, .45)) for x in (33, 79)],
                   oval(-3, 196, 9, 9, his_skin), oval(5, 198, 8, 8, her_skin))


COUPLES = ((PINK, ROYAL, (SKIN, '#f0b64a'), (TAN, '#3a2a2e')), (SKY, PINE, (TAN, '#4a2c28'), (SKIN, '#b3602f')))


def couple(number):
    """All its parts together, as the template MonthlyPass/Couple joins them."""
    gown, coat, her, his = COUPLES[number]
    return Drawing(shadow(260), leg(CREAM).at(-70, 88), leg(CREAM).at(-42, 88), skirt(gown).at(56, 128), bodies(gown, coat, her[0], his[0]),
                   head(*his, False).at(-56, 170), head(*her, True).at(56, 168), eyes().at(-54, 205), eyes().at(54, 203))
