"""The balls of the year."""

from typing import NamedTuple

from .props import *


class Theme(NamedTuple):
    name: str
    words: tuple  # how it begins, how it ends
    wall: str
    cloth: str  # curtains and ribbons
    floor: tuple
    gem: str
    emblem: list
    sky: tuple
    outside: Drawing  # behind each window, on its sill
    stage: Drawing  # 500 wide and 340 high
    aside: Drawing  # 260 wide
    lamp: Drawing = chandelier(250)
    lights: tuple = (GLOW,)


def _stars():
    return sparkles([(-50, 250, 20), (40, 290, 14), (58, 190, 24), (-20, 160, 12)], GLOW)


def _land(colour):
    return flat('M-120 0 V70 Q-50 110 0 70 Q60 40 120 84 V0 Z', colour)


_FIREWORKS = Drawing(firework(PINK, 50).at(-30, 160), firework(GOLD, 40).at(46, 250), _land('#2a2c6a'))
_ROSES = flower_urn(BERRY)

THEMES = (
    Theme('GrandBall', ('The ballroom is open!', 'The last waltz is over.'), '#7a55c4', BERRY, (CREAM, '#d9b8e8'), '#9a63ea', CROWN,
          ('#27307e', '#8a6ad0'), _FIREWORKS,
          Drawing(harp().at(-170, 0, 1.1), candelabra().at(180, 0, 1.2), tiered_cake(PINK, crown()).at(10, -6, 1.1)), flower_urn().at(size=1.5)),
    Theme('Halloween', ('The pumpkins are lit!', 'The ghosts have gone to bed.'), '#4d3378', '#e8772a', ('#7c6aa0', '#463a6c'), '#f7902e', BAT,
          ('#1d1648', '#b2527a'), Drawing(sign(BAT, INK, 40, 210, 40), sign(BAT, INK, -40, 130, 58), _land('#241a44')),
          Drawing(cauldron().at(-160, 6), ghost().at(170, 150, 1.2, -10), lantern_pumpkin().at(10, -6, 1.8), wizard_hat().at(14, 168, .9, -8),
                  lantern_pumpkin().at(180, -4, .85)),
          Drawing(ghost().at(20, 130, 1.3, 8), lantern_pumpkin().at(size=1.3)), chandelier(250, '#5c5480'), (ORANGE, LIME, LILAC)),
    Theme('WinterBall', ('Come in from the snow!', 'The snow has melted.'), '#4f8fd0', '#c8384f', (WHITE, '#bfe2f6'), '#5fd0f2', FLAKE,
          ('#24408c', '#8fc4f0'), Drawing(_land(WHITE), snowy_pine().at(40, 50, .45), dots(scatter(2, 16, -90, 90, 90, 330), 4, WHITE)),
          Drawing(snowy_pine().at(-150, 4, 1.15), badge(STAR, GOLD, -150, 322, 46), snowman().at(40, -4, 1.08), present(BERRY).at(190, -6, .9),
                  present(GOLD, BERRY).at(-100, -12, .7)),
          Drawing(snowy_pine().at(size=1.3), present(BERRY).at(70, -6, .8)), chandelier(250, '#dcecfb'), (GLOW, SKY, PINK)),
    Theme('ValentinesBall', ('May I have this dance?', 'The last rose is given.'), '#d8608e', '#b8264a', (WHITE, '#f9c4d4'), '#f5476e', HEART,
          ('#7a4cc4', '#ffb9a0'), Drawing(sign(HEART, WHITE, -34, 170, 46, .8), sign(HEART, PINK, 42, 240, 34), _land('#a0508c')),
          Drawing(balloons(BERRY, PINK, WHITE).at(-170, 30), _ROSES.at(-170, 0, .9), topiary(HEART, BERRY).at(180, 0, 1.05),
                  tiered_cake(BERRY, badge(HEART, BERRY)).at(6, -6, 1.1)),
          topiary(HEART, BERRY).at(size=1.35), lights=(PINK, WHITE)),
    Theme('GoofyBall', ('Put on your silliest hat!', 'The jesters take a bow.'), '#2aa6a4', '#f0a22e', ('#fff0b8', '#f7a8a0'), '#7fd84a', CAP,
          ('#58b4f4', '#e2f6ff'), Drawing(_land(LIME), balloon(BERRY, 60).at(-34, 90, .7), balloon(GOLD, 60).at(40, 150, .6)),
          Drawing(balloons(GOLD, BERRY, SKY).at(170, 20), marching_drum().at(170, -4, .85), rocking_horse().at(-160, -4, .7), jack_in_the_box().at(10, -8)),
          Drawing(balloons(BERRY, GOLD, PURPLE, SKY).at(0, 40, 1.15), present(BERRY)), lights=(BERRY, GOLD, SKY, LIME)),
    Theme('CruiseBall', ('All aboard!', 'The ship is back in port.'), '#2f62b4', '#e04c50', ('#efcb94', '#dba468'), '#2fd4c0', ANCHOR,
          ('#58b4f4', '#fff0cc'), Drawing(gulls([(-40, 220, .6)]), flat(rect(0, 0, 240, 110), blend(WATER, '#2f8ad0')), tall_ship().at(16, 92, .24)),
          Drawing(potted_palm().at(-150, 0, 1.1), anchor(GOLD).at(176, -2, 1.1, -8), helm().at(20, -6, 1.1)),
          Drawing(potted_palm().at(size=1.25), anchor().at(70, -4, .7, -10)), lights=(WHITE, BERRY, SKY)),
    Theme('DiscoBall', ('Turn the music up!', 'The lights go out.'), '#3b2a8c', '#e0409c', ('#f578c8', '#5cc8f4', '#ffe070', '#9a70ec'), '#f55ad0', NOTE,
          ('#16124a', '#8a30a8'), Drawing(_stars(), [flat(rect(x, 0, 44, high), '#1c1650') for x, high in ((-66, 90), (-22, 140), (22, 70), (66, 116))]),
          Drawing(speaker().at(-180, 0, 1.1), speaker().at(180, 0, 1.1), rod('M0 0 V140', STEEL, 12), drum(0, 0, 120, 14, STEEL), mirror_ball(104).at(0, 210),
                  badge(NOTE, GOLD, -170, 280, 66), badge(NOTE, SKY, 176, 276, 56)),
          Drawing(speaker().at(size=1.35), badge(NOTE, PINK, 30, 320, 76)), Drawing(rod('M0 0 V-200', STEEL, 4), mirror_ball().at(0, -260)), (PINK, SKY, GOLD, LIME)),
    Theme('MasqueradeBall', ('Masks on, everyone!', 'The masks come off.'), '#8e2a4c', '#1f8a7a', (CREAM, '#4a3c60'), '#35c878', MASK,
          ('#171c58', '#4c67c9'), Drawing(_stars(), _land('#1c2454')),
          Drawing(candelabra().at(-180, 0, 1.25), candelabra().at(180, 0, 1.25), masked_stand().at(0, -6, .98)), masked_stand()),
    Theme('XLEvent', ('The ball goes on!', 'What a night!'), '#2c2466', '#7a34c0', ('#f9dc88', '#d9a040'), GOLD, STAR,
          ('#100e3c', '#5a34a8'), _FIREWORKS,
          Drawing(heap(260).at(-130, 0), heap(240, 1).at(140, 0), trophy().at(0, -4, 3.4), crown().at(0, 296, 1.1)),
          Drawing(heap(240), trophy().at(0, 30, 2.4))),
)
