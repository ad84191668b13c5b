"""The kingdom's colours, and how light, shade and rim follow from one of them."""

import colorsys
from functools import cache

ROYAL, NAVY, SKY, TEAL, MINT = '#4c67c9', '#22346b', '#6fb7f2', '#2fa9a6', '#9fe0c4'
GOLD, ORANGE, CORAL, BERRY, PINK = '#f9c64f', '#f59a3c', '#f47c66', '#d6405b', '#f79ab8'
PURPLE, LILAC, LEAF, LIME, PINE = '#7a4cc4', '#b89aec', '#56b450', '#8fd65e', '#2f8a58'
WHITE, CREAM, STONE, SAND, STEEL = '#fbfcff', '#fdf1d8', '#ecdfca', '#f2d9a0', '#bcc6de'
OAK, WOOD, WALNUT, CLAY, IRON = '#dba468', '#b3733f', '#7d4a32', '#dc7a4e', '#474b72'
INK, GLOW, WATER, DUST = '#2b2b52', '#ffe9a0', '#58c4ee', '#968d88'


def _parts(colour):
    return [int(colour[i:i + 2], 16) / 255 for i in (1, 3, 5)]


def _written(parts):
    return '#' + ''.join(f'{round(min(1, max(0, part)) * 255):02x}' for part in parts)


def mix(one, other, share=.5):
    return _written(a + (b - a) * share for a, b in zip(_parts(one), _parts(other)))


def light(colour, share=.25):
    return mix(colour, '#fffbe6', share)


@cache
def dark(colour, share=.2):
    """Shade is richer than what it falls on, and leans towards violet."""
    hue, saturation, value = colorsys.rgb_to_hsv(*_parts(colour))
    way = (.72 - hue + .5) % 1 - .5
    return _written(colorsys.hsv_to_rgb((hue + max(-.05, min(.05, way)) * share) % 1,
                                        min(1, saturation + share * .3), value * (1 - share)))


def rim_of(colour):
    return dark(colour, .31 if min(_parts(colour)) > .72 else .42)


def dusty(colour, share=.62):
    red, green, blue = _parts(colour)
    grey = (.3 * red + .55 * green + .15 * blue) * .72 + .11
    return mix(colour, _written((grey * 1.05, grey * .98, grey * .94)), share)
