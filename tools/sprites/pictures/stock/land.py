"""Skies, grounds and weather, as wide as a jigsaw picture: x from -600 to 600, y from 0 to 800."""

from areas.stock import *

from .plants import AMBER, RUST, maple_leaf

DAY = '#49a9f2', '#8fd2fa', '#e2f6ff'
DAWN = '#7fa6ee', '#fbc0c0', '#ffe9a8'
SUNSET = '#7a4cb0', '#f2707a', '#ffb04e', '#ffe58a'
DUSK = '#2c3484', '#8a5cc0', '#fba08a'
NIGHT = '#141a4e', '#2a3a8c', '#5a6cc4'
GRASS, SNOW, SEA = ('#9ade62', '#4fae4a'), (WHITE, '#c6d9f6'), ('#2f9fe0', '#5fd8e4')


def sky(colours=DAY, horizon=300):
    return Drawing(band(0, horizon + 1, colours[-1], colours[-1]), band(horizon, 800, *colours))


def land(heights, *colours):
    return hills(heights, *colours, bottom=0).stretch(610 / WIDE, 1)


def clouds(*places, colour=WHITE, below='#d8ecfb'):
    return Drawing(cloud(colour, below).at(*place) for place in places)


def starry(bottom=400, seed=1):
    return Drawing(dots(scatter(seed, 50, -590, bottom, 590, 790), 2, WHITE, .8),
                   sparkles([(x, y, 20) for x, y in scatter(seed + 1, 9, -570, bottom + 40, 570, 780)], GLOW))


def rays(x, y, colour=WHITE, opacity=.14, first=0, last=180, count=9):
    half = (last - first) / count / 4
    return flat([polygon([(x, y)] + [(x + u, y + v) for u, v in around(2, 1500, None, turn - half, turn + half)])[0]
                 for turn in spread(first, last, count)], colour, opacity)


def snowfall(seed=0):
    return Drawing(dots(scatter(seed, 50, -600, 0, 600, 800), 3, WHITE, .8),
                   dots(scatter(seed + 1, 24, -600, 0, 600, 800), 5.5, WHITE, .9))


def treeline(y, colour, seed=0, radius=44):
    random = Random(seed)
    return Drawing(flat(rect(0, 0, 1220, y), colour),
                   flat([ellipse(x, y + random.uniform(-.3, .5) * radius, radius * random.uniform(.7, 1.2))[0]
                         for x in range(-600, 640, int(radius * 1.2))], colour))


def firs(y, colour, seed=0, high=120):
    random = Random(seed)
    fir = flat(turned('M0 1 L.16 .62 H.08 L.24 .3 H.14 L.32 -.1 H0'), colour)
    return Drawing(flat(rect(0, 0, 1220, y + high * .36), colour),
                   flat([fir.at(x, y, high * random.uniform(.75, 1.15)).shapes[0].strokes[0]
                         for x in range(-600, 640, int(high * .36))], colour))


def far_trunks(y, colour, seed=0, count=9, wide=34):
    random = Random(seed)
    return flat([taper(x + random.uniform(-40, 40), y, wide * random.uniform(.8, 1.5), wide * .7, 800)[0]
                 for x in spread(-560, 560, count)], colour)


def canopy(colours, seed=0, y=800):
    """Leaves that hang into the picture from above, lowest in its corners."""
    return Drawing(foliage(150, 76, colours[i % len(colours)], seed + i).at(x, y + 24 - abs(x) * .13)
                   for i, x in enumerate((0, -200, 210, -390, 400, -570, 570)))


def strewn(seed, count, area, *things, far=.6, near=1):
    """Things in turn within (left, bottom, right, top), larger towards the front."""
    _, bottom, _, top = area
    return Drawing(things[i % len(things)].at(x, y, near + (far - near) * (y - bottom) / (top - bottom))
                   for i, (x, y) in enumerate(scatter(seed, count, *area)))


def flowery(seed, top, *colours, count=22):
    return Drawing(tufts(scatter(seed + 9, 20, -590, 10, 590, top)),
                   strewn(seed, count, (-590, 10, 590, top), *(bloom(0, 0, 13, colour) for colour in colours or (WHITE, PINK, GLOW))))


def blades(colour=PINE, high=70, seed=0):
    """Grass along the lower edge, tallest in the corners."""
    random = Random(seed)

    def blade(x):
        top, lean = high * random.uniform(.5, 1) * (.5 + (x / 600) ** 2), random.uniform(-26, 26)
        return f'M{x - 9} -2 Q{x - 6} {top * .6:.0f} {x + lean:.0f} {top:.0f} Q{x + 5} {top * .5:.0f} {x + 10} -2 Z'

    return flat(' '.join(map(blade, range(-600, 610, 15))), colour)


def autumn_leaves(seed, count, bottom, top, size=.9):
    return Drawing(maple_leaf((RUST, AMBER, BERRY)[i % 3]).at(x, y, size, i * 67)
                   for i, (x, y) in enumerate(scatter(seed, count, -590, bottom, 590, top)))


def waters(top, colours=SEA, seed=0):
    return Drawing(band(0, top, *colours), ripples(scatter(seed, 12, -580, top * .55, 580, top - 14), 18, opacity=.35),
                   ripples(scatter(seed + 1, 9, -580, 10, 580, top * .55), 36, opacity=.4))


def glitter(x, top, bottom, colour=GLOW):
    """The sun's or the moon's path on water."""
    return line(' '.join(f'M{x - w + i % 3 * 12} {y} H{x + w}' for i, y in enumerate(range(top - 10, bottom, -20))
                         for w in [40 + i * 5 + i % 2 * 26]),
                colour, 6, .6)


def reflection(drawing, y, opacity=.25, squash=.6):
    """Of what stands above the water line y."""
    return Drawing(shape for shape in drawing.shapes if shape.fill and not shape.is_glow() and shape.bounds()[3] - shape.bounds()[1] > 36) \
        .at(0, -y).stretch(1, -squash).at(0, y).fade(opacity)


def waves(y, colour, long=150, shift=0):
    crest = f'M{-750 + shift} {y} ' + ' '.join(f'Q{x + long * .6} {y - long * .3} {x + long} {y}'
                                               for x in range(-750 + shift, 700, long))
    return Drawing(flat(crest + ' V0 H-750 Z', blend(colour, dark(colour, .2))), line(crest, WHITE, 7, .8))


def splash(colour=WHITE):
    return Drawing(line(ellipse(0, 0, 56, 10), colour, 4, .7),
                   [flat(turned('M0 20 Q12 58 0 60'), colour, .9).at(turn=turn) for turn in (-56, -28, 0, 28, 56)])


def deep(*colours):
    """Under water, with light from above."""
    return Drawing(band(0, 800, *colours), rays(-160, 1150, WHITE, .09, 240, 316, 6),
                   ripples(scatter(3, 9, -600, 750, 600, 795), 60, opacity=.25))


def fireflies(points, colour='#eaff8a'):
    return Drawing([glow(x, y, 26, colour, .7) for x, y in points], dots(points, 4, '#fffde0'))


def firework(colour, radius=90):
    return Drawing(glow(0, 0, radius * 1.4, colour, .4),
                   line(' '.join(f'M{x * .3} {y * .3} L{x * .85} {y * .85}' for x, y in around(14, radius)), colour, 4),
                   dots(around(14, radius) + around(14, radius * .62, first=13), 3.6, light(colour, .6)))


def trail(edge, colour=WHITE):
    """The dotted way that an insect flew."""
    return dots(corners(outline(edge)[0], 9), 2.6, colour, .85)


def aloft(drawing):
    """Without the shadow that it casts on a floor."""
    return Drawing(shape for shape in drawing.shapes if shape.fill != SHADE)


def leftward(drawing, x, y, size=1, turn=0):
    return drawing.flip().at(x, y, size, turn)
