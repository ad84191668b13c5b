"""The jigsaw's themes, and the files of their weeks, icons and profile frames."""

from areas.files import DOWNLOADS, english, save, save_record, square
from areas.svg import written
from looks.frames import REACH, SILVER, four, ring

from .model import fitted
from .stock import *
from .weeks import farm, meadow, reef, safari, seaside, winter, wonders, woods

PICTURE, WALL = (-600, 0, 600, 800), (-640, -360, 640, 360)
PIECE = ('M-44 40 H-12 C-26 68 22 68 8 40 H40 V8 C68 22 68 -26 40 -12 V-44 H8 C20 -22 -24 -22 -12 -44 H-44 V-12 '
         'C-24 -22 -24 18 -44 8 Z')
FRAME = '''<object name="{name}" size="{side} {side}">
  <FrameView frameId="{name}"/>
  <object name="Outline" size="172 172" active="no"> <Image sprite="kit/rounded"/> </object>
  <object name="ActiveFrame" anchor="fill"> <Image sprite="jigsaw/frames/{name}"/> </object>
  <object name="InactiveFrame" anchor="fill" active="no"> <Image sprite="jigsaw/frames/{name}_dull"/> </object>
</object>
'''


def token(week):
    return Drawing(shade(PIECE, .25).at(0, -5),
                   plain(PIECE, blend(light(week.colour, .3), dark(week.colour, .1)), dark(week.colour, .55), 5),
                   gleam('M-36 20 V32 H-24', 4, .7), fitted(week.motif, 54, 54).at(5, 6)).at(-6, -4, 1.04)


def wallpaper(week):
    paper = mix(dark(week.colour, .55), NAVY, .4)
    motif = fitted(week.motif, 64, 64).tint(light(paper, .1), .9)
    return Drawing(band(-360, 360, paper, dark(paper, .25)),
                   [motif.at(x + row % 2 * 128, y, 1, (-1) ** row * 14) for row, y in enumerate(range(-280, 360, 140))
                    for x in range(-576, 640, 256)])


def medallion(view, front):
    return Drawing(oval(0, 0, 116, 116, GOLD), view.inside(ellipse(0, 0, 102)), line(ellipse(0, 0, 102), rim_of(GOLD), 3), front)


def countryside_icon():
    return medallion(Drawing(band(-110, 110, *DAY), dot(-56, 52, 20, GLOW), flat(ellipse(0, -120, 190, 92), blend(*GRASS)),
                             cottage().at(8, -46, .56)),
                     [sunflower(120).at(-76, -116, .52, 10), aloft(hen()).at(66, -118, .56)])


def voyage_icon():
    return medallion(Drawing(band(-110, 110, *DAY), band(-110, -44, *SEA), tall_ship().at(-8, -56, .36)),
                     [starfish().at(-74, -88, 1.1), life_ring().at(78, -84, .8)])


def countryside_frame(metal, is_gold):
    ears = Drawing(wheat(60).at(-66, -66, .9, turn) for turn in (2, -90))
    flower = Drawing(sunflower(0).shapes[-5:]).at(size=.36) if is_gold else bloom(0, 0, 19, WHITE)
    return Drawing(ring(metal),
                   ears.mirrored() if is_gold else [leaf(30, LIME).at(-62, -62, 1, turn).mirrored() for turn in (4, -94)],
                   flower.at(-62, -62).mirrored(), [leaf(28).at(-60, 62, 1, turn) for turn in (-84, 176)], flower.at(-61, 61, .85),
                   songbird().flip().at(58, 54, .4) if is_gold else ladybird().at(62, 62, .36, 40))


def voyage_frame(metal, is_gold):
    rope = four(line(' '.join(f'M{x - 3} 61 L{x + 3} 72' for x in range(-36, 40, 12)), dark(metal, .25), 2))
    surf = solid('M-78 -56 Q-62 -70 -48 -56 Q-34 -72 -16 -60 Q0 -72 16 -60 Q34 -72 48 -56 Q62 -70 78 -56 Q80 -82 50 -82 H-50 Q-80 -82 -78 -56 Z', WATER, 2.4)
    return Drawing(ring(metal), rope, surf, starfish().at(-62, -66, .7), shell().at(62, -82, .65), life_ring().at(-61, 61, .5),
                   dolphin().at(44, 62, .32, -22) if is_gold else anchor().at(70, 42, .26, 20), is_gold and gem(SKY).at(0, -72, .3))


THEMES = {'Countryside': ('A Country Year', countryside_icon, countryside_frame, (meadow.week, farm.week, woods.week, winter.week)),
          'Voyage': ('The Grand Voyage', voyage_icon, voyage_frame, (seaside.week, reef.week, safari.week, wonders.week))}
WEEKS = [week for *_, weeks in THEMES.values() for week in weeks]


def frames(draw):
    return {'Silver': draw(SILVER, False), 'Gold': draw(GOLD, True)}


def _write_week(week):
    folder, sprites = DOWNLOADS / f'puzzles/{week.name}/1', f'jigsaw/{week.name}'
    drawn = {number: written(puzzle.drawing, PICTURE) for number, puzzle in enumerate(week.puzzles, 1)}
    for name, text in (drawn | {'token': written(token(week), square(128)), 'wall': written(wallpaper(week), WALL)}).items():
        save(folder / f'sprites/{sprites}/{name}.svg', text)
    puzzles = [{'Order': number, 'Image': f'{sprites}/{number}', 'Title': english(puzzle.title), 'Trivia': english(puzzle.trivia)}
               for number, puzzle in enumerate(week.puzzles, 1)]
    save_record(folder / f'records/{week.name}_1.json',
                {'DooberIcon': f'{sprites}/token', 'theme': {'DashboardIcon': f'{sprites}/token', 'Background': f'{sprites}/wall'},
                 'content': {'Title': english(week.title), 'Puzzle': puzzles}})


def write():
    for theme, (title, icon, frame, weeks) in THEMES.items():
        for week in weeks:
            _write_week(week)
        folder = DOWNLOADS / f'bundles/jigsaw_{theme}'
        save(folder / f'sprites/jigsaw/{theme}/icon.svg', written(icon(), square(256)))
        save_record(folder / f'records/{theme}.json',
                    {'ThemeIcon': f'jigsaw/{theme}/icon', 'ThemeTitle': {'Identifier': theme, 'Title': english(title)},
                     'PuzzleSetTitles': [{'Identifier': week.name, 'Title': english(week.title)} for week in weeks]})
        folder = DOWNLOADS / f'bundles/jigsaw_frames_{theme}'
        for tier, drawing in frames(frame).items():
            name = f'Frame{theme}{tier}'
            save(folder / f'sprites/jigsaw/frames/{name}.svg', written(drawing, square(REACH)))
            save(folder / f'sprites/jigsaw/frames/{name}_dull.svg',
                 written(drawing.recolour(lambda colour: dusty(colour, .9)), square(REACH)))
            save(folder / f'templates/{name}.xml', FRAME.format(name=name, side=REACH))
