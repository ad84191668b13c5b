"""The five pieces; score.py tells how they are written. Those that play over cards keep to C and G major, as the effects do."""
from score import Piece, Player
from studio import *

HEARD_AT = -25  # LUFS
PIECES = {}     # name: (piece, loudness of its file)


def piece(name, louder=0):
    def enter(compose):
        PIECES[name] = compose, HEARD_AT + louder
        return compose
    return enter


@piece('DashBoardMusic_Clip', louder=11.5)  # the home screen plays it at a fifth of its volume
def castle_garden():
    """A waltz in F: the tune, a stroll through D minor, the tune again with a horn beside it."""
    flute, clarinet, horn = Player(FLUTE, 0, 0.15), Player(CLARINET, -0.5, -0.15), Player(HORN, -7, -0.35)
    bells = Player(GLOCKENSPIEL, -11, 0.45, hold=2)
    harp, plucks = Player(HARP, -5, -0.45, 'A3', 2.5), Player(PIZZICATO, -7, 0.4, 'A3')
    bass, strings = Player(BASS, -6, 0, 'Bb1'), Player(STRINGS, -10, 0.1, 'F3', 1)

    harmony = 'F | Am | Bb | F | Gm | Dm | G7 | C7 | F | Am | Bb | F | Gm | F/C | C7 | F'
    tune = '''C5:2 F5 G5 | A5:3 G5:1 E5:2 | F5 D5 F5 | C5:6 | Bb4:2 D5 G5 | F5:3 E5:1 D5:2 | D5 B4 D5 | C5:4 r:2 |
              C5:2 F5 G5 | A5:3 G5:1 A5:2 | Bb5 A5:1 G5 F5:2 | A5:4 F5:2 | G5 Bb5 D5 | C5:3 F5:1 A5:2 | G5:3 F5:1 E5:2 | F5:4 r:2'''
    beside = '''A3:6 | C4 | D4:4 Bb3:2 | A3 C4 F4 | D4:6 | A3 | B3:4 G3:2 | Bb3 C4 E4 |
                F4:6 | E4 | D4 | C4:2 F4 A3 | Bb3:6 | A3 | Bb3:4 G3:2 | A3:4 r:2'''
    answers = '''r:6 | r | r | r:2 A5:1 C6 F6:2 | r:6 | r | r | r:2 E6:1 D6 C6:2 |
                 r:6 | r | r | r:2 C6 F6 | r:6 | r | r | r:2 A6 F6'''
    stroll_harmony = 'Dm | Am | Bb | F | Gm | C7 | F | A7 | Dm | Am | Bb | F | Gm | G7 | Csus | C7'
    stroll = '''A4:3 D5:1 E5 F5 | E5:4 C5:2 | D5:3 F5:1 D5 Bb4 | C5:4 A4:2 | Bb4:3 A4:1 Bb4 D5 | C5:2 G4 Bb4 | A4:3 C5:1 F5:2 |
                E5:4 C#5:2 | D5:3 A4:1 D5 F5 | A5:4 E5:2 | F5:3 G5:1 F5 D5 | C5:4 F5:2 | D5:3 C5:1 Bb4:2 | B4 D5 F5 | F5:6 | E5:4 r:2'''

    waltz, ripple = [(bass, 'b:4 r:2'), (plucks, 'r:2 123 123')], (harp, '1:1 2 3 4 3 2')
    music = Piece(112, eighths=6)
    music.section(harmony, [(flute, tune), (bells, answers)], waltz)
    music.section(stroll_harmony, [(clarinet, stroll)], [(bass, 'b:6'), ripple, (strings, '123:6')])
    music.section(harmony, [(flute, tune), (horn, beside), (bells, answers)], [*waltz, ripple])
    return music


@piece('GamePlayMusic_Clip')
def afternoon_at_cards():
    """Heard for hours, so it is the slowest, and leaves the marimba to the cards: tune, its answer, a middle, a rest, tune."""
    piano, clarinet, flute = Player(PIANO, -2, 0.15, hold=1.05), Player(CLARINET, -2, -0.15), Player(FLUTE, -3, 0.25)
    celesta, cello = Player(CELESTA, -5, 0.35, hold=1.5), Player(CELLO, -9, -0.3)
    harp, plucks = Player(HARP, -5, -0.4, 'G3', 2.5), Player(PIZZICATO, -9, 0.4, 'G3')
    bass, strings = Player(BASS, -6, 0, 'A1'), Player(STRINGS, -11, 0, 'E3', 1)
    shaker = Player(DRUMS, -24, 0.5, SHAKER)

    opening = 'E5:2 G5:1 E5 D5:2 C5 | A4:3 C5:1 E5:4 | F5:2 A5:1 F5 E5:2 C5 | D5:6 r:2 |'
    asks = ('C | Am | F | G | Em | Am | Dm7 | Gsus G',
            opening + 'E5:2 G5:1 E5 B4:2 D5 | C5:3 B4:1 A4:4 | A4:1 C5 D5 F5 E5:2 C5 | D5:6 r:2')
    answers = ('C | Am | F | G | C/E | F | Dm7 G7 | C',
               opening + 'E5:2 G5:1 A5 G5:2 E5 | A5:3 G5:1 F5:2 C5 | D5:1 E5 F5:2 D5 B4 | C5:6 r:2')
    below = 'G3:4 E3 | E3 A3 | A3:6 C4:2 | B3:2 A3 G3 F3 | G3:8 | A3:4 C4 | A3 G3:2 F3 | E3:6 r:2'
    middle = ('F | G | Em | Am | Dm | Em | F | Gsus G7',
              '''A4:3 C5:1 F5:4 | D5:3 C5:1 B4:2 G4 | G4:3 B4:1 E5:4 | C5:3 B4:1 A4:4 |
                 F4:2 A4 D5:3 C5:1 | B4:2 G4 B4 E5 | C5:3 A4:1 C5:2 F5 | D5:4 B4:2 r''')
    rest = ('Am | Em | Fmaj7 | C | Dm7 | Am | Fmaj7 | Gsus G',
            'r:2 E5 A5 C6 | B5:4 G5 | r:2 C5 F5 A5 | G5:4 E5 | r:2 F5 A5 D6 | C6:4 E5 | A5:2 G5 F5 E5 | D5:6 r:2')

    flowing, slow = (harp, '1:1 2 3 2 4 3 2 3'), (harp, '1:2 3 2 4')
    walk, pad = (bass, 'b:3 r:1 f:3 r:1'), (strings, '123:4 123')
    steps = [walk, (plucks, 'r:2 123 r 123'), (shaker, 'r:1 x r x r x x x')]
    music = Piece(88)
    music.section(asks[0], [(piano, asks[1])], [walk, slow])
    music.section(answers[0], [(piano, answers[1])], [*steps, slow])
    music.section(middle[0], [(clarinet, middle[1])], [walk, flowing, pad])
    music.section(rest[0], [(celesta, rest[1])], [(bass, 'b:8'), slow, pad])
    music.section(answers[0], [(flute, answers[1]), (cello, below)], [*steps, flowing])
    return music


@piece('SkyDashBGM')
def above_the_clouds():
    """In G, with a tune that keeps climbing over a pedalling marimba; horns take the wide view in the middle."""
    flute, horn, bells = Player(FLUTE, 0, 0.15), Player(HORN, 0, -0.2), Player(GLOCKENSPIEL, -10, 0.4, hold=2)
    marimba, harp = Player(MARIMBA, -6, -0.4, 'G3'), Player(HARP, -6, 0.4, 'B3', 3)
    bass, strings = Player(BASS, -5, 0, 'A1', 0.8), Player(STRINGS, -9, 0, 'G3', 1)
    tambourine = Player(DRUMS, -21, 0.5, TAMBOURINE)

    harmony = 'G | D/F# | Em | C | G | Am | C | D | G | D/F# | Em | C | G/D | Am D7 | G | G'
    tune = '''G4:1 B4 D5 G5:3 D5:2 | F#5:3 E5:1 D5:4 | B4:1 E5 G5 B5:3 G5:2 | A5:3 G5:1 E5:4 |
              D5:3 G5 B4:2 | C5:3 E5 A5:2 | G5:2 E5:1 G5 C6:2 B5 | A5:6 r:2 |
              G4:1 B4 D5 G5:3 D5:2 | F#5:3 G5:1 A5:4 | B4:1 E5 G5 B5:3 G5:2 | C6:3 B5:1 G5:4 |
              B5:3 G5 D5:2 | E5 A5 F#5 A5 | G5:8 | r'''
    view_harmony = 'C | D | Bm | Em | C | G/B | A7 | Dsus D7'
    view = 'E4:4 G4:3 E4:1 | F#4:4 A4 | B4:4 F#4:3 A4:1 | G4:6 E4:2 | G4:4 C5:3 B4:1 | B4:4 G4 | E4:2 G4 A4 C#5 | D5:6 r:2'

    pedals = [(marimba, '1:1 3 2 3 1 3 2 4'), (bass, 'b:3 b f:2')]
    music = Piece(124)
    music.section(harmony, [(flute, tune)], pedals)
    music.section(view_harmony, [(horn, view)], [(harp, '1:1 2 3 4 5 4 3 2'), (bass, 'b:4 f'), (strings, '123:4 123')])
    music.section(harmony, [(flute, tune), (bells, tune)], [*pedals, (strings, '123:4 123'), (tambourine, 'r:2 x r x')])
    return music


@piece('DaviDailyPuzzleBGM')
def a_dogs_day_out():
    """A trot in G that swings. The clarinet runs ahead, the bassoon sniffs about, and the ocarina whistles them home."""
    clarinet, bassoon = Player(CLARINET, 0, 0.15, hold=0.75), Player(BASSOON, -1, -0.2, hold=0.6)
    ocarina, xylophone = Player(OCARINA, -2, 0.2, hold=0.85), Player(XYLOPHONE, -10, 0.45)
    guitar, bass = Player(GUITAR, -6, -0.4, 'G3', 0.6), Player(BASS, -5, 0, 'A1', 0.7)
    brush, block = Player(DRUMS, -20, 0.3, BRUSH), Player(DRUMS, -20, -0.5, LOW_BLOCK)

    harmony = 'G | G | C | G | Em | A7 | Am7 | D7 | G | G7 | C | Cm | G E7 | A7 D7 | G | G'
    tune = '''B4:1 C5 D5:2 B4 G4 | B4:1 D5 r G5:3 r:2 | E5:1 F#5 G5:2 E5 C5 | D5:4 r |
              B4:1 D5 E5:2 G5 E5 | C#5:1 E5 r A4:3 r:2 | C5:1 B4 A4 B4 C5:2 E5 | D5:4 r |
              B4:1 C5 D5:2 B4 G4 | B4:1 D5 r F5:3 r:2 | E5:1 F#5 G5:2 E5 C5 | Eb5:3 G5 Eb5:2 |
              D5 B4 G#4 B4 | A4:1 C#5 E5:2 D5 F#4 | G4:4 r | r:8'''
    wags = '''r:8 | r | r | r:4 B5:1 A5 G5:2 | r:8 | r | r | r:4 A5:1 F#5 D5:2 |
              r:8 | r | r | r | r | r | r:4 B5:1 D6 G6:2 | r:2 D6 G5 r'''
    sniff_harmony = 'C | C#dim | G/D | E7 | Am | Em | A7 | D7'
    sniff = '''E3:1 G3 C4:2 r G3 | E3:1 G3 Bb3:2 r G3 | B3:1 A3 G3 A3 B3:2 D4 | B3 G#3 E3 r |
               A3:1 B3 C4:2 r A3 | G3:1 A3 B3:2 r G3 | A3:1 G3 E3 G3 A3:2 C#4 | D4 C4 A3 F#3'''

    trot = [(bass, 'b:2 r f r'), (guitar, 'r:2 123 r 123')]
    music = Piece(116, swing=0.28)
    music.section(harmony, [(clarinet, tune), (xylophone, wags)], trot)
    music.section(sniff_harmony, [(bassoon, sniff)], [*trot, (block, 'r:2 x r x:1 x')])
    music.section(harmony, [(ocarina, tune), (xylophone, wags)], [*trot, (brush, 'x:2 x:1 x x:2 x:1 x')])
    return music


@piece('TrainRaceBGM')
def the_little_express():
    """In C, over brushes that puff and a banjo that rolls; the tune begins with the whistle's call."""
    harmonica, trumpet = Player(HARMONICA, -1.5, 0.15, hold=0.9), Player(TRUMPET, -1.5, -0.15, hold=0.8)
    clarinet, xylophone = Player(CLARINET, -1, 0.1, hold=0.85), Player(XYLOPHONE, -10, 0.4)
    banjo, accordion = Player(BANJO, -8, -0.45, 'G3', 1.5), Player(ACCORDION, -10, 0.4, 'G3', 0.45)
    tuba, brush = Player(TUBA, -5, 0, 'F1', 0.6), Player(DRUMS, -15, 0.2, BRUSH)

    harmony = 'C | C | F | C | C | Am | D7 | G7 | C | C7 | F | D7 | C/G | G7 | C | C'
    tune = '''G5:3 E5:1 G5:4 | E5:1 D5 C5 D5 E5:2 G4 | A4 C5 F5:3 D5:1 | E5:6 r:2 |
              G5:3 E5:1 G5:4 | A5:1 G5 E5 D5 C5:2 E5 | D5 A4:1 C5 D5:2 F#5 | G5:6 r:2 |
              G5:3 E5:1 G5:4 | E5:1 D5 C5 D5 E5:2 Bb4 | A4 C5 F5 A5 | A5:3 F#5:1 D5:4 |
              E5:2 G5 E5:1 D5 C5:2 | D5 F5 D5:1 C5 B4:2 | C5:6 r:2 | r:8'''
    hills_harmony = 'Am | Em | F | C | Dm | Am | D7 | G7'
    hills = '''A4:1 B4 C5 B4 A4:2 E5 | B4:4 G4 | F4:1 G4 A4 G4 F4:2 C5 | G4:4 E4 |
               D4:1 F4 A4 D5 F5:2 D5 | E5:1 D5 C5 B4 A4:2 C5 | D5:1 C5 A4 F#4 A4:2 C5 | B4 D5 F5 r'''

    wheels = [(tuba, 'b:2 r f r'), (brush, 'x:1 x x x x x x x')]
    roll, pump = (banjo, '1:1 2 3 1 2 3 1 3'), (accordion, 'r:2 123 r 123')
    music = Piece(138)
    music.section(harmony, [(harmonica, tune)], [*wheels, roll])
    music.section(hills_harmony, [(clarinet, hills)], [*wheels, pump])
    music.section(harmony, [(trumpet, tune), (xylophone, tune)], [*wheels, roll, pump])
    return music
