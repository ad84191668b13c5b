"""What sets the seasons apart: wall, view, garland and badges."""

from dataclasses import dataclass

from looks.frames import BADGES
from pictures.stock import *

from .office import fan_of_stamps, parcel, pillar_box, sack
from .paper import THEMES, middle, open_album, small_stamp
from .parcels import CHESTS, ENVELOPES, chest, closed_envelope


def landscape(skies, far, near, *things):
    """1000 by 520, standing on its origin. The window shows the middle of it."""
    behind, before = things
    return Drawing(flat(rect(0, 0, 1000, 520), blend(*skies)), behind,
                   flat(ellipse(-330, 0, 520, 190), far), flat(ellipse(380, 0, 480, 220), far), before,
                   flat(ellipse(60, -70, 760, 160), blend(near, dark(near, .15))))


def post_view():
    return landscape(('#6fbdf6', '#e2f4ff'), '#a6dc9a', LIME,
                     [sun(46).at(-170, 340), cloud().at(190, 400, .6), cloud().at(-380, 420, .7), cloud().at(420, 320, .5)],
                     [keep().at(70, 66, .56), tree().at(-150, 80, .4), tree(seed=2).at(400, 130, .36), air_balloon().at(-80, 215, .38)])


def fair_view():
    tent = Drawing(box(0, 0, 220, 110, CREAM), [flat(rect(x, 2, 22, 106), BERRY) for x in (-88, -44, 44, 88)], solid(arch(0, 0, 60, 90, True), NAVY),
                   solid('M-130 106 Q-40 140 0 220 Q40 140 130 106 Z', BERRY), flat('M-44 108 Q-14 150 0 216 Q14 150 44 108 Z', CREAM), flag(GOLD, 44).at(0, 216))
    spokes = around(8, 120)
    big_wheel = Drawing(rod('M-60 -170 L0 0 L60 -170', STEEL, 8), line(' '.join(f'M0 0 L{x} {y}' for x, y in spokes), WHITE, 4), rod(ellipse(0, 0, 120), WHITE, 6),
                        [box(x, y - 30, 34, 28, colour, 10) for (x, y), colour in zip(spokes, (BERRY, GOLD, TEAL, PURPLE) * 2)], ball(0, 0, 14, GOLD))
    return landscape(('#f79a8c', '#ffe3a8'), '#c9cf7a', '#9ccb5a', [sun(60).at(0, 220), cloud(below='#ffd9c4').at(-330, 420, .7), cloud(below='#ffd9c4').at(330, 440, .6)],
                     [big_wheel.at(-100, 250, .92), tent.at(130, 76, .82), tree(ORANGE).at(390, 130, .38)])


def night_view():
    return landscape(('#1f2a66', '#6a5cc0'), '#4a55a8', '#dfe8fb',
                     [dots(scatter(3, 60, -490, 160, 490, 510), 2.2, WHITE, .85), sparkles([(-40, 400, 30), (190, 370, 22), (-330, 300, 26), (390, 440, 26)], GLOW),
                      moon(46).at(-130, 320)],
                     [keep().tint('#4a55a8', .3).at(80, 66, .54), snowy_pine().at(-170, 70, .5), snowy_pine().at(-90, 70, .34), snowy_pine().at(400, 100, .5)])


def airmail():
    cord = sag(640, 50, 9)
    return Drawing(line(polyline(sag(640, 50, 17)), WALNUT, 4),
                   [(closed_envelope(colour).at(x, y - 22, .135, turn), box(x, y - 8, 8, 18, OAK, 2))
                    for (x, y), colour, turn in zip(cord[1:-1], [*ENVELOPES.values()] * 2, (-8, 6, -4, 3, -5, 8, -6))])


@dataclass
class Season:
    name: str
    badge: str
    header: str
    wall: str
    motif: list
    view: Drawing
    garland: Drawing

    @property
    def folder(self):
        return self.name.replace(' ', '')

    def sprites(self):
        """By name: the drawing, its width and its height."""
        scenery = self.view.at(0, -230)
        poster = middle(900, 400, 22)
        arrival = Drawing(pillar_box().at(-340, -196, .78), [closed_envelope(colour, rank).at(*place) for rank, (colour, place) in enumerate(zip(
            ENVELOPES.values(), ((-210, 40, .16, 24), (-110, -110, .22, -12), (-270, 140, .13, -14), (350, 120, .18, -20), (10, -130, .26, 8))), 1)],
                          fan_of_stamps().at(250, -100, .95, -6))
        farewell = Drawing(flat(poster, '#3a2a6a', .3), sack().at(-310, -190, 1.15), parcel(150, 100).at(-130, -186), parcel(100, 70, '#e8c9a0').at(-140, -86),
                           chest(*CHESTS['Star_Chest_Box_03']).at(270, -80, .56), sparkles([(170, 10, 34), (380, -10, 26)], GLOW))
        framed = lambda front: Drawing(Drawing(scenery, front).inside(poster), rod(poster, GOLD, 6))
        pane = Drawing(window(470, 400, self.view.inside(rect(0, 0, 500, 420)), bars=(0, 0)), curtains(560, 400, self.header).at(0, 420))
        return {'wall': (Drawing(flat(middle(256, 144), blend(light(self.wall, .25), dark(self.wall, .08)))), 256, 144),
                'wallpaper': (Drawing(sign(self.motif, WHITE, x, y, 40, .22) for x, y in ((-40, 40), (40, -40))), 160, 160),
                'view': (pane.at(0, -210), 680, 500), 'garland': (self.garland.at(0, 56), 680, 140),
                'badge': (BADGES[self.badge], 128, 128), 'grand_badge': (BADGES[self.badge + '_Grand'], 128, 128),
                'start': (framed(arrival), 916, 416), 'end': (framed(farewell), 916, 416)}


def board():
    """For how to play."""
    faces = ((SKY, HEART, BERRY), (LIME, STAR, GOLD), (PINK, CROWN, GOLD), (GOLD, CLUB, PINE), (LILAC, SPARK, WHITE), (CORAL, DIAMOND, WHITE))
    places = [(x, y) for y in (62, -62) for x in (-152, -58, 58, 152)]
    return Drawing(open_album(THEMES['blue']).stretch(.256, .34), [flat(middle(80, 104, 4, *place), '#d9c9a8') for place in places],
                   [small_stamp(colour, badge(edge, ink, across=120)).at(*places[i], .385) for i, (colour, edge, ink) in zip((0, 1, 3, 4, 6, 7), faces)])


def prize(look):
    return Drawing(chest(*CHESTS[look], 80), sparkles([(-150, 150, 50), (160, 110, 38)], GLOW))


SEASONS = [
    Season('Kingdom Post', 'Badge_Kingdom', '#3f6fd8', '#8fd0c6', CROWN, post_view(), airmail()),
    Season('Royal Fair', 'Badge_Fair', '#e0485f', '#f7c98b', DIAMOND, fair_view(), bunting(640, 50)),
    Season('Starlight Mail', 'Badge_Starlight', '#7a4cc4', '#7f8fdc', STAR, night_view(), string_lights(640, 50, (GLOW, PINK, SKY))),
]
