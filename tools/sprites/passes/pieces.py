"""Each picture of a theme, under its name in the theme's record, and those that all themes share."""

from typing import NamedTuple

from .hall import BACK, hall, stage
from .props import *


class Picture(NamedTuple):
    drawing: Drawing
    wide: float
    high: float
    y: float = 0  # of its middle
    slices: str = ''  # for a panel that is stretched


def _slab(wide, high, radius, inset=0):
    return rect(0, -high / 2 + inset, wide - 2 * inset, high - 2 * inset, max(2, radius - inset))


def panel(wide, high, radius, paint, trim=GOLD, rim=8, *inside):
    """With a rim and a shadow; the shadow takes 8 of its height."""
    high -= 8
    body = Drawing(shade(_slab(wide, high, radius), .4).at(0, -8), flat(_slab(wide, high, radius), dark(trim, .35)),
                   flat(_slab(wide, high, radius, 2), trim).at(0, 1), flat(_slab(wide, high, radius, rim), paint), inside)
    across, upright = min(radius + 8, wide / 2 - 1), min(radius + 8, high / 2 - 1)
    return Picture(body.at(0, 4), wide, high + 8, slices=f'{across:g} {upright:g} {across:g} {upright + 8:g}')


def _lit(colour):
    return blend(light(colour, .2), dark(colour, .15))


def _bar(colour):
    return Picture(Drawing(flat(_slab(80, 32, 16), _lit(colour)), gleam('M-26 8 H26', 5, .4)), 80, 32, slices='18 15 18 15')


def header(theme, emblem_size=70):
    tail = Drawing(solid('M250 34 H372 L344 -8 L372 -52 H250 Z', dark(theme.cloth, .25), 4)).mirrored()
    plate = turned('M0 66 Q150 66 300 50 Q320 48 320 28 V-30 Q320 -50 300 -50 Q150 -58 0 -58')
    return Picture(Drawing(tail, shade(plate, .35).at(0, -8), solid(plate, GOLD, 4), flat(plate, _lit(theme.cloth)).stretch(.975, .87),
                           gleam('M-250 40 Q-120 50 20 50', 5, .35), badge(theme.emblem, GOLD, 318, 2, emblem_size).mirrored()), 760, 150)


def container(theme, colour, trim, state):
    face = {'Unachieved': _lit(dark(colour, .12)), 'Unclaimed': blend(light(colour, .75), light(colour, .2)),
            'Claimed': _lit(dusty(dark(colour, .2), .7))}[state]
    trim = {'Unachieved': trim, 'Unclaimed': '#8fe86a', 'Claimed': dusty(trim)}[state]
    return panel(210, 210, 34, face, trim, 9, sign(theme.emblem, WHITE, 0, 4, 150, .16), gleam('M-70 82 H10', 5, .35))._replace(slices='')


def stone(colour, trim):
    edge = polygon(around(8, 46, first=22.5), 8)
    return Picture(Drawing(shade(edge, .4).at(0, -4), solid(edge, trim), solid(edge, colour).at(size=.8), gleam('M-22 16 Q-16 26 -4 28', 4)), 96, 100)


def holder(colour):
    """As the frames of the home screen's other icons."""
    return panel(136, 144, 36, _lit(light(colour, .1)), GOLD, 7)._replace(slices='')


def medallion(colour):
    return Picture(Drawing(dot(0, -6, 66, SHADE, .35), oval(0, 3, 66, 66, GOLD), oval(0, 3, 58, 58, colour)), 136, 144)


def pill(colour):
    return panel(124, 50, 21, blend(dark(colour, .45), dark(colour, .62)), GOLD, 4)


def postcard(theme, *figures, dusk=0):
    """A look into the hall, 1000 by 440."""
    view = Drawing(hall(theme).at(0, -BACK * .9 - 70, .9).tint('#141040', dusk), figures)
    return Picture(Drawing(view.inside(_slab(990, 430, 30)), line(_slab(990, 430, 30), GOLD, 8)), 1000, 440)


def treasure(theme):
    return Drawing(heap(300).at(0, -4), treasure_chest().at(0, 20, 1.1), diamond(theme.gem).at(-116, 30, .55, 16),
                   diamond(theme.gem).at(120, 26, .45, -20))


def gauge(share, colour):
    """The arc of the bank's offer, which passes through the places of its pointer."""
    arc = [(x, y - 152) for x, y in around(41, 250, first=156, last=24)]
    return rod(polyline(arc[:max(2, round(40 * share) + 1)]), colour, 34)


def of_theme(theme):
    wall_, gem_ = theme.wall, diamond(theme.gem)
    deep, gifts = dark(wall_, .5), Drawing(present(theme.cloth).at(-70, 0, 1.1), present(SKY, WHITE).at(76, 0, .9), present(GOLD, BERRY).at(6, -10, 1.35))
    tiles = {f'{state}RewardContainer{row}': container(theme, *colours, state) for state in ('Unachieved', 'Unclaimed', 'Claimed')
             for row, colours in (('Free', ('#5f9fe6', '#dcecfb')), ('VIP', ('#f2a93c', '#ffe9a0')))}
    return tiles | dict(
        Gem=Picture(gem_, 128, 128, -4), GemMask=Picture(flat(DIAMOND_EDGE, WHITE), 128, 128, -4), GemBG=medallion(deep),
        IconHolder=holder(wall_), IconHolderBase=pill(wall_), TimerPanel=pill(theme.cloth),
        BG=Picture(hall(theme), 2 * WIDE, 2 * HIGH), MOTDImage=Picture(stage(theme), 580, 430, 160),
        BGPattern=Picture(Drawing(sign(theme.emblem, WHITE, -40, 40, 44), sign(SPARK, WHITE, 40, -40, 26)), 160, 160),
        HeaderBG=header(theme), PopupHeaderBG=header(theme, 52), Progress=_bar(light(theme.gem, .1)),
        ProgressBG=panel(100, 52, 22, dark(wall_, .7), GOLD, 4), TicketBG=panel(160, 160, 34, _lit(dark(wall_, .2)), light(wall_, .35), 5),
        UnachievedMilestoneBG=stone('#6a72a0', STEEL), AchievedMilestoneBG=stone(dark(theme.gem, .12), GOLD),
        BonusBankBG=panel(240, 240, 44, _lit(wall_)), BonusBankBGHeader=panel(200, 96, 36, _lit(theme.cloth), GOLD, 6),
        BonusBankPopupBG=panel(240, 254, 50, blend(wall_, deep), GOLD, 11), BonusBankAmountBubbleBG=panel(120, 60, 24, CREAM, GOLD, 5),
        BonusBankProgressBG=Picture(gauge(1, dark(wall_, .65)), 540, 220, 20),
        EventStartContentImage=postcard(theme, stage(theme).at(0, -170, .9), couple(0).at(-350, -196, .95), couple(1).flip().at(350, -196, .95)),
        EventEndContentImage=postcard(theme, theme.aside.at(-350, -190, .85).mirrored().tint('#141040', .3), glow(0, -60, 300),
                                      treasure(theme).at(0, -190, 1.35), dusk=.5),
        PrePurchaseContentImage=Picture(Drawing(stage(theme).at(0, 70, .95), couple(0).at(-110, -70, .8)), 560, 520, 170),
        PrePurchaseSpecialRewardsImage=Picture(gifts, 280, 220, 75), PrePurchaseRewardsImage=Picture(treasure(theme), 320, 260, 100),
        HTPRewardsImage=Picture(Drawing(gifts.at(70, 110, .9), treasure(theme).at(-20, 0)), 380, 300, 125),
        PanelBG=panel(200, 210, 38, blend(light(wall_, .15), deep), GOLD, 7), PanelContentImage=Picture(stage(theme), 580, 430, 160))


def splash_of(theme):
    garland = Drawing([string_lights(660, 70, theme.lights).at(x, 0) for x in spread(-990, 990, 4)],
                      [badge(theme.emblem, GOLD, x, -24, 76) for x in spread(-1320, 1320, 5)])
    return dict(Center=Picture(garland, 2640, 160, -50), Left=Picture(stage(theme), 580, 430, 160), Right=Picture(theme.aside, 400, 430, 185))


def shared():
    pictures = dict(
        vault=Picture(vault('#7c8fc8', GOLD), 320, 380, 26), vault_xl=Picture(vault('#5a3aa8', GOLD), 320, 380, 26),
        bank_full=panel(240, 240, 44, blend('#f2b640', '#c97a1c'), '#fff0b0'), holder_full=holder('#e8a030'), holder_full_base=pill('#e8a030'),
        holder_open=holder('#62c84a'), pill_open=panel(124, 50, 21, _lit('#4fb040'), GOLD, 4), heap=Picture(heap(420), 440, 180, 80),
        ticket_free=Picture(ticket('#5f9fe6', '#dcecfb'), 256, 156), ticket_vip=Picture(Drawing(ticket('#f5b238', '#fff3c0'), crown().at(-92, 70, .55, 22)), 256, 210),
        ticket_xl=Picture(Drawing(ticket('#7a34c0', GOLD), crown().at(-92, 70, .55, 22)), 256, 210),
        xl_label=Picture(Drawing(solid(polygon([p for pair in zip(around(12, 60), around(12, 49, first=15)) for p in pair], 4), GOLD),
                                 oval(0, 0, 43, 43, '#7a34c0')), 128, 128),
        eyes=Picture(eyes(), 48, 16), leg=Picture(leg(CREAM), 56, 200), floor_shadow=Picture(shadow(260), 290, 60))
    for step in range(11):
        pictures[f'gauge_{step * 10}'] = Picture(gauge(step / 10, GOLD), 540, 220, 20)
    for number, (gown, coat, her, his) in enumerate(COUPLES, 1):
        pictures |= {f'skirt_{number}': Picture(skirt(gown), 190, 280), f'bodies_{number}': Picture(bodies(gown, coat, her[0], his[0]), 240, 180, 130),
                     f'lady_{number}': Picture(head(*her, True), 110, 220), f'lord_{number}': Picture(head(*his, False), 110, 220)}
    return pictures
