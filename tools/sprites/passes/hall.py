"""The ballroom, about the middle of the screen. The track covers what lies below FRONT."""

from .props import *

BACK, FRONT = 215, 80  # where the floor meets the wall


def _floor(colours):
    def spot(column, row):
        depth = 1.27 ** row
        return column * 96 * depth, BACK - 110 * (depth - 1)

    tiles = {}
    for row in range(10):
        for column in range(-15, 15):
            corners_ = [spot(column + x, row + y) for x, y in ((0, 0), (1, 0), (1, 1), (0, 1))]
            if min(abs(x) for x, _ in corners_) < WIDE:
                tiles.setdefault(colours[(column + row * (len(colours) - 1)) % len(colours)], []).extend(polygon(corners_))
    return Drawing([flat(edges, colour) for colour, edges in tiles.items()], flat(rect(0, BACK - 110, 2 * WIDE, 110), fading(SHADE, .4)))


def _bay(theme):
    view = Drawing(flat(rect(0, 0, 240, 360), blend(*theme.sky)), theme.outside)
    return Drawing(window(170, 330, view, CREAM, bars=(1, 1)), drape(74, 390, theme.cloth).at(-128, 372).mirrored(),
                   valance(270, theme.cloth, 2, 44).at(0, 380))


def hall(theme):
    wall_ = theme.wall
    bays, columns = spread(-1140, 1140, 7), spread(-950, 950, 6)
    return Drawing(flat(rect(0, BACK, 2 * WIDE, HIGH - BACK), blend(dark(wall_, .4), wall_, light(wall_, .1))), _floor(theme.floor),
                   flat(rect(0, BACK, 2 * WIDE, 56), dark(wall_, .28)), line(f'M{-WIDE} {BACK + 56} H{WIDE} M{-WIDE} {BACK} H{WIDE}', GOLD, 6),
                   [_bay(theme).at(x, BACK + 74) for x in bays],
                   [[column(HIGH - BACK + 40, 52, light(wall_, .72), GOLD).at(x, BACK - 12), badge(theme.emblem, GOLD, x, BACK + 170, 54)] for x in columns],
                   flat(rect(0, BACK - 12, 2 * WIDE, HIGH), dark(wall_, .5), .22),  # so that the guests stand out
                   [string_lights(380, 46, theme.lights).at(x, 690) for x in bays],
                   [theme.lamp.at(x, HIGH, .9) for x in (-570, 570)], theme.aside.at(-1090, FRONT + 30).mirrored(),
                   flat(ellipse(0, 130, 620, 70), fading(WHITE, .4, way='out')))


def stage(theme):
    """The theme's things on a dais."""
    return Drawing(shadow(560, 0, -24, 26), solid(rect(0, -30, 520, 40, 14), theme.cloth), line('M-250 -22 H250', GOLD, 5),
                   solid(ellipse(0, 8, 262, 26), light(theme.cloth, .3)), theme.stage.at(0, 8))
