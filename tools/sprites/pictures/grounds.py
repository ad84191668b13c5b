"""What lies behind a stamp's subject. Each fills the square from -200 to 200; a subject stands at FLOOR."""

from .stock import *

FLOOR = -150
CORNER_STARS = (-160, 150, 40), (150, 166, 26), (168, 20, 32), (-170, -20, 22)


def _heavens(colours, seed):
    side = (-1) ** seed
    lights = ([moon(26).at(side * 146, 146), dots(scatter(seed, 18, -195, -40, 195, 195), 2.4, WHITE)] if colours in (NIGHT, DUSK)
              else [sun(30).at(side * 146, 144), cloud().at(-side * 150, 90 + seed % 3 * 20, .55)])
    return Drawing(band(-200, -90, colours[-1], colours[-1]), band(-91, 200, *colours), lights)


def _slope(left, right, *colours):
    return flat(f'M-200 {left} C-60 {left + 30} 60 {right - 20} 200 {right} V-200 H-200 Z', blend(*colours))


def meadow(colours=DAY, ground=GRASS):
    def draw(seed):
        side = (-1) ** seed
        far = (fence(420).at(0, -92, .9), [bush().at(x, -84, .8) for x in (-170, 180)], tree().at(-side * 160, -76, .42),
               cottage().at(-side * 156, -74, .36))[seed % 4]
        return Drawing(_heavens(colours, seed), _slope(-50 + side * 16, -50 - side * 16, light(ground[0], .4), ground[0]), far,
                       _slope(-96, -86, *ground),
                       tufts([(-130, -186), (120, -126), (40, -192)]), bloom(-168, -150, 15, WHITE), bloom(166, -172, 15, PINK))
    return draw


def forest(air, leaves):
    return lambda seed: Drawing(band(-200, 200, air, light(air, .6)),
                                flat([taper(x + seed % 3 * 14, -100, 36, 24, 300)[0] for x in (-180, -90, 70, 150)],
                                     mix(air, leaves, .35)),
                                _slope(-90, -80, light(leaves, .25), dark(leaves, .25)),
                                [foliage(100, 46, leaves, seed).at(x, 196) for x in (-170, 170)],
                                fan(76, dark(leaves, .2), 5).at(-180, -204), fan(60, dark(leaves, .2), 5).at(184, -204))


def sea(colours=DAY):
    return lambda seed: Drawing(_heavens(colours, seed), band(-200, -50, *SEA),
                                ripples([(-150, -80), (140, -104), (-120, -170), (110, -182)], 28))


def beach(colours=DAY):
    return lambda seed: Drawing(_heavens(colours, seed), band(-200, -10, *SEA), ripples([(-150, -34), (150, -40)], 22),
                                _slope(-74, -62, WHITE, WHITE), _slope(-86, -72, '#fbe6b0', '#eec27c'),
                                dots(scatter(seed, 12, -190, -195, 190, -110), 3, OAK))


def under_water(top, bottom):
    return lambda seed: Drawing(band(-200, 200, top, bottom),
                                flat('M-130 200 H-70 L-110 -200 H-220 Z M0 200 H50 L150 -200 H30 Z', WHITE, .12),
                                kelp(170, dark(top, .3)).at((-1) ** seed * 176, -190),
                                _slope(-164, -156, '#f8e4ac', '#d8b47c'),
                                bubbles([(-160, 150, 14), (-136, 176, 8), (164, 130, 11), (150, 164, 16)]),
                                coral((CORAL, GOLD, PINK)[seed % 3]).at((-1) ** seed * -160, -196, .6))


def snow(colours=DAY):
    return lambda seed: Drawing(_heavens(colours, seed), snowy_pine().at(-168, -84, .5), snowy_pine().at(172, -90, .4),
                                _slope(-84, -80, *SNOW), dots(scatter(seed, 22, -195, -80, 195, 195), 4, WHITE))


def plains(colours):
    return lambda seed: Drawing(_heavens(colours, seed), acacia().at((-1) ** seed * -150, -84, .42),
                                _slope(-84, -76, '#f4d470', '#d09a40'), tufts([(-160, -150), (160, -130), (130, -186)], WOOD))


def room(colour, cloth=None):
    """A papered wall, with a checked cloth or with floorboards."""
    def draw(seed):
        paper = (flat([rect(x, -100, 26, 300)[0] for x in range(-180, 200, 60)], WHITE, .22),
                 dots([(x + y % 120 / 2, y) for x in range(-200, 220, 60) for y in range(-60, 200, 60)], 8, WHITE, .3))[seed % 2]
        checks = cloth and Drawing(flat([polygon([(x, -96), (x + 28, -96), (x * 1.4 + 40, -200), (x * 1.4, -200)])[0]
                                         for x in range(-182, 200, 56)], cloth, .35),
                                   flat(rect(0, -134, 400, 20) + rect(0, -188, 400, 28), cloth, .35))
        return Drawing(band(-200, 200, colour, light(colour, .3)), paper, glow(0, 10, 190, WHITE, .5),
                       band(-200, -96, *((WHITE, CREAM) if cloth else (OAK, WOOD))),
                       checks or line('M-200 -96 H200 M-200 -128 H200 M-200 -170 H200', WALNUT, 2.4, .5))
    return draw


def stage(colour, curtain=BERRY):
    return lambda seed: Drawing(band(-200, 200, dark(colour, .3), colour), band(-200, -110, WOOD, WALNUT),
                                flat(taper(0, -150, 340, 70, 350), GLOW, .25), flat(ellipse(0, -150, 170, 32), GLOW, .5),
                                drape(90, 330, curtain).at(-214, 204).mirrored())


def burst(colour):
    return lambda seed: Drawing(band(-200, 200, colour, dark(colour, .2)),
                                rays(0, 0, WHITE, .14, seed * 5, seed * 5 + 330, 12).inside(rect(0, -200, 400, 400)),
                                glow(0, 0, 210, light(colour, .7), .8),
                                sparkles(CORNER_STARS, GLOW))


def starlit(colour):
    return lambda seed: Drawing(band(-200, 200, dark(colour, .55), colour), glow(0, 0, 220, light(colour, .6), .8),
                                dots(scatter(seed, 24, -195, -100, 195, 195), 2.4, WHITE),
                                sparkles(CORNER_STARS, GLOW),
                                [cloud(light(colour, .55), light(colour, .2)).at(x, -214, 1.15) for x in (-130, 130, 0)])
