"""A recipe for every effect. What has a pitch keeps to C major, so that it agrees with the music of a level."""
from studio import *

# How loud an effect is heard at its loudest, in LUFS; the music lies at -25.
FAINT, SOFT, PLAIN, GRAND = -27, -23, -19, -16
EFFECTS = {}  # name: (recipe, loudness of its file, the seconds of a loop)


def effect(name, heard_at, recipe, played_at=1, loop=None):
    """`played_at` is the volume at which the game plays it."""
    EFFECTS[name] = recipe, heard_at - 20 * np.log10(played_at), loop


def scale(first, last):
    """The five-note scale between two notes, up or down."""
    low, high = sorted((key_of(first), key_of(last)))
    names = [letter + str(octave) for octave in range(2, 9) for letter in 'CDEGA']
    between = [name for name in names if low <= key_of(name) <= high]
    return ' '.join(between if key_of(first) == low else reversed(between))


# ---- What the recipes are made of ----

def knock(hertz, seconds=0.09):
    return unit(mix((0, ring(seconds, hertz, hertz * 2.4, hertz * 4.1)), (0, hiss(0.012, 1200, 5000), -10)))


def thud(hertz=150, seconds=0.22):
    return unit(mix((0, blip(seconds, hertz, hertz * 0.55, hertz * 0.4)), (0, knock(hertz * 1.9), -5)))


def bubble(hertz, seconds=0.08):
    return blip(seconds, hertz, hertz * 2.2, hertz * 3)


def coin(hertz=2093):
    return ring(0.28, hertz, hertz * 1.5, hertz * 2.01, hertz * 2.76)


def coins(seconds, count, seed=0):
    return scatter(seconds, count, lambda chance: coin(chance.choice([1568, 1760, 2093, 2349, 2637])), seed, ebb=-7)


def sparkle(seconds=0.5, count=7, seed=0):
    high = scale('C6', 'E7').split()
    return scatter(seconds, count, lambda chance: damped(note(GLOCKENSPIEL, chance.choice(high)), 0.5), seed)


def chime(pitches, step=0.08, seconds=0.9):
    return damped(run(GLOCKENSPIEL, pitches, step, 0.6), seconds)


def glissando(first, last, step=0.035):
    return run(HARP, scale(first, last), step, 0.6, swell=4)


def rustle(seconds, count, low=1500, high=6000, seed=0):
    return scatter(seconds, count, lambda chance: hiss(chance.uniform(0.02, 0.07), low, high, chance.randint(999)), seed, ebb=-5)


def latch():
    return unit(mix((0, ring(0.05, 1900, 3100, 4700), -3), (0.07, ring(0.09, 1250, 2300, 3900)), (0.07, knock(420), -3)))


def creak(seconds, *hertz):
    return throat(seconds, hertz, [(700, 1000), (1600, 2100)], breath=0.02, top=0.6)


def snip():
    return unit(mix((0, whoosh(0.07, 3000, 6000, top=0.9), -5), (0.065, ring(0.07, 2700, 4300, 6100)), (0.065, knock(900), -5)))


def boom(seconds, seed=0):
    rumble = through(noise(seconds, seed), (900, 220, 120, 90), 1.5) * decay(seconds)
    return unit(mix((0, unit(rumble)), (0, thud(120, seconds / 2), -2), (0, hiss(0.09, 600, 4000, seed), -7)))


def firework(seed):
    return unit(mix((0, boom(0.6, seed)), (0.16, scatter(0.7, 26, lambda chance: hiss(0.012, 2000, 7000, chance.randint(999)), seed), -8)))


def brass(*calls):
    """Each call is (seconds, chord, how long); a horn doubles the trumpets' lowest note an octave down."""
    return unit(mix(*((at, chord(TRUMPET, pitches, seconds)) for at, pitches, seconds in calls),
                    *((at, note(HORN, key_of(pitches.split()[0]) - 12, seconds), -7) for at, pitches, seconds in calls)))


def bark(hertz, seed=0):
    return throat(0.17, (hertz * 0.8, hertz * 1.25, hertz, hertz * 0.6), [(450, 950, 800, 420), (1100, 1700, 1400, 900), (2600, 2700)],
                  breath=0.16, top=0.15, seed=seed)


def pant(seconds, count):
    return unit(mix(*((i * seconds / count, whoosh(0.13, 1100 + 400 * (i % 2), 1400, width=0.6, seed=i), -4 * (i % 2))
                      for i in range(count))))


def ticks(moments, hertz):
    return unit(mix(*((at, knock(hertz * (1 + 0.12 * (i % 2)), 0.05), -3 * (i % 2)) for i, at in enumerate(moments))))


def paced(seconds, count, bend=1):
    """Moments at an even pace; with a `bend` below 1 ever faster, above 1 ever slower."""
    return seconds * (np.arange(count) / count) ** bend


def pedals(seconds, count, bend=1):
    moments = paced(seconds, count, bend)
    return mix((0, ticks(moments, 760)), *((at, whoosh(0.16, 350, 600, seed=i), -5) for i, at in enumerate(moments[::2])))


def chugs(seconds, count, bend=1):
    moments = paced(seconds, count, bend)
    return unit(mix(*((at, whoosh(0.16, 1300, 600, top=0.12, width=1.2, seed=i), -5 * (i % 2)) for i, at in enumerate(moments)),
                    *((at, thud(130, 0.1), -8) for at in moments[::2])))


def whistle(seconds):
    return unit(mix((0, chord(PAN_FLUTE, 'E5 G5 A5 C6', seconds)), (0, whoosh(seconds + 0.1, 2500, 3000, top=0.2), -15)))


# ---- Buttons and popups ----

effect('ButtonClick_Clip', FAINT, lambda: mix((0, knock(784, 0.07)), (0, damped(note(MARIMBA, 'G5'), 0.1), -4)))
effect('ButtonClick', FAINT, lambda: mix((0, knock(587, 0.07)), (0.045, knock(880, 0.05), -6)))
effect('PanelPopUpOpen_Clip', SOFT, lambda: room(mix((0, whoosh(0.2, 500, 1800), -11), (0.04, run(PIZZICATO, 'G4 C5', 0.07, 0.1))), 0.5), 0.5)
effect('PanelPopUpClose_Clip', FAINT, lambda: room(mix((0, whoosh(0.18, 1600, 450), -10), (0.02, run(PIZZICATO, 'C5 G4', 0.06, 0.1))), 0.5), 0.5)
effect('AreaLockButton_Clip', SOFT, lambda: mix((0, knock(262)), (0.1, knock(220, 0.14)), (0, rustle(0.15, 4, 2000, 4500), -14)))
effect('Pop', SOFT, lambda: mix((0, bubble(380)), (0, hiss(0.01, 800, 3000), -12)))
effect('DooberPop', SOFT, lambda: mix((0, bubble(520, 0.06)), (0.02, damped(note(MARIMBA, 'C6'), 0.2), -5)))
effect('SparklePop', PLAIN, lambda: room(mix((0, bubble(440)), (0.04, sparkle(0.25, 4, 3), -5))))

# ---- Cards ----

effect('CardDraw_Clip', FAINT, lambda: mix((0, whoosh(0.1, 1500, 3800, top=0.7), -4), (0.075, hiss(0.035, 700, 4500)), (0.075, knock(300, 0.05), -7)))
effect('Cardopen_Clip', -33, lambda: mix((0, whoosh(0.13, 1300, 3200, top=0.4)), (0.07, blip(0.08, 620, 520), -3)), 0.15)
effect('CardEnter_Clip', SOFT, lambda: mix(*((at, whoosh(0.07, 1600, 3400, top=0.25, seed=i), -abs(i - 5) * 0.7) for i, at in enumerate(paced(0.8, 14)))))
effect('CardNonMatch_Clip', SOFT, lambda: damped(run(MARIMBA, 'E3 D3', 0.11, 0.1), 0.4))
for number, pitch in enumerate('C5 D5 E5 G5 A5'.split(), 1):
    effect(f'CardMatch_Clip{number}', PLAIN - 1.5 + number / 2, lambda key=key_of(pitch): damped(room(mix(
        (0, note(MARIMBA, key)), (0, note(HARP, key), -5), (0, note(CELESTA, key + 12), -13), (0, hiss(0.03, 1500, 5000), -15))), 0.7))
effect('CardUnlock_Clip', PLAIN, lambda: room(mix((0, latch()), (0.13, chime('G5 C6', 0.07, 0.6), -4))))
effect('WildCardHighlight_Clip', SOFT, lambda: room(mix((0, run(CELESTA, 'C5 E5 G5 C6 E6', 0.05)), (0.2, sparkle(0.3, 4), -9))))
effect('Scissor_Clip', PLAIN, lambda: mix((0, snip()), (0.17, snip(), -1), (0.2, whoosh(0.22, 4000, 1500, top=0.2), -8)))
effect('Dice_Clip', PLAIN, lambda: room(mix(*((at, knock(700 + 170 * (i * 3 % 4), 0.05), -i * 0.7) for i, at in enumerate(paced(0.75, 11, 1.4)))), 0.4))
effect('BombBlast_Clip', GRAND, lambda: room(mix((0, boom(1.1)), (0, note(TIMPANI, 'C2', 0.8), -5), (0.2, rustle(0.5, 9, 700, 3000), -17))))
effect('DoorUnlockAudio', PLAIN, lambda: room(mix((0, latch()), (0.15, creak(0.35, 70, 110, 150), -10), (0.3, glissando('G4', 'G5'), -4))))
effect('GemAttachedAudio', PLAIN, lambda: room(mix((0, knock(1050, 0.04), -5), (0, chime('E6 A6', 0.05, 0.6)))))
effect('ShieldUnlockAudio', PLAIN, lambda: room(mix((0, ring(0.5, 523, 1245, 2010, 3150)), (0, hiss(0.12, 2500, 8000), -6), (0.08, sparkle(0.35, 6, 5), -5))))
effect('KiteCut', SOFT, lambda: mix((0, snip()), (0.07, damped(note(PIZZICATO, 'A5'), 0.3), -4)))
effect('KiteFlyOff', SOFT, lambda: room(mix((0, whoosh(0.9, 500, 1100, 2600, top=0.3), -3), (0.05, run(FLUTE, scale('G5', 'G6'), 0.06, 0.07)))))
effect('BasketHay', SOFT, lambda: mix((0, thud(170, 0.12), -5), (0, rustle(0.45, 18, seed=4))))
effect('TrackCollected', PLAIN, lambda: room(mix((0, knock(392)), (0.03, damped(run(XYLOPHONE, 'G5 C6', 0.07), 0.4))), 0.5))
effect('TrackBuild', SOFT, lambda: room(mix(*((at, mix((0, knock(330)), (0, ring(0.12, 1568, 2500), -7))) for at in (0, 0.14))), 0.5))

# ---- Streaks, winning and losing ----

effect('StreakFill_Clip', FAINT, lambda: mix((0, bubble(520, 0.07), -3), (0.02, damped(note(CELESTA, 'G6'), 0.25))))
effect('StreakReward_Clip', PLAIN + 1, lambda: room(mix((0, run(MARIMBA, 'C5 E5 G5 C6', 0.06)), (0.18, chime('C6 E6 G6', 0.03), -3), (0.25, sparkle(), -11))))
effect('DynamicText_Clip', SOFT, lambda: room(mix((0, whoosh(0.16, 900, 3200), -9), (0.08, chord(CELESTA, 'G5 C6 E6', 0.3, 0.03)))))
effect('WildrushFill', SOFT, lambda: room(mix((0, run(VIBRAPHONE, scale('G4', 'C6'), 0.055, 0.12, 4)), (0, whoosh(0.5, 600, 3000, top=0.8), -13))))
effect('ProgressFill', SOFT, lambda: room(run(MARIMBA, scale('C5', 'E6'), 0.06, 0.1, 3), 0.5))
effect('GameOverTrimmed_Clip', PLAIN - 1, lambda: room(mix((0, run(CLARINET, 'E4 D4', 0.22, 0.2)), (0.44, note(CLARINET, 'B3', 0.45)), (0.44, chord(PIZZICATO, 'G2 D3'), -3))))
effect('GameOver_Clip', PLAIN, lambda: room(mix(
    (0, run(CLARINET, 'E5 D5 C5 B4', 0.24, 0.22)), (0.96, note(CLARINET, 'A4', 0.8)), (0, run(BASSOON, 'C4 G#3', 0.48, 0.44), -5),
    (0.96, chord(HARP, 'A2 E3 A3 C4', 1, 0.05), -2)), 1.3))
effect('WinBast_Clip', GRAND, lambda: room(mix(
    (0, note(TIMPANI, 'C3', 0.8), -3), (0, drum(CYMBAL), -13), (0, glissando('C4', 'C7', 0.028)), (0.45, chime('C6 E6 G6 C7', 0.02, 1.2), -4)), 1.3))
effect('WinTrumpet_Clip', GRAND, lambda: room(mix(
    (0, brass((0, 'E4 G4', 0.1), (0.14, 'E4 G4', 0.1), (0.28, 'E4 G4', 0.1), (0.42, 'G4 C5', 0.32), (0.84, 'G4 D5', 0.16), (1.05, 'G4 C5 E5', 0.75))),
    (0.42, note(TIMPANI, 'G2'), -7), (1.05, note(TIMPANI, 'C3', 0.8), -5), (1.05, drum(TRIANGLE), -16)), 1.3))
effect('GameWin_Clip', GRAND, lambda: room(mix(
    (0, run(MARIMBA, 'G4 C5 E5 G5 E5 G5', 0.12)), (0.72, chord(HARP, 'C4 G4 E5 C6', 1, 0.02)), (0.72, chord(HORN, 'C4 E4 G4', 0.8), -4), (0.75, sparkle(), -9)), 1.3))
effect('WinPopup', PLAIN, lambda: room(mix((0, whoosh(0.22, 500, 2200), -9), (0.08, chord(HARP, 'C4 G4 C5 E5 G5', 0.8, 0.03)), (0.2, chime('C6'), -8))))
effect('Firework_Clip', PLAIN - 1, lambda: room(mix((0, firework(1)), (0.55, firework(2), -4), (1.2, firework(3), -2), (1.75, firework(4), -7)), 1.5))
effect('GameWinFirework_Clip', PLAIN - 1, lambda: room(mix((0, firework(5)), (0.1, sparkle(0.6, 6, 2), -14)), 1.5))
effect('FireWorkShoot_Clip', SOFT, lambda: room(mix((0, thud(200, 0.1), -4), (0, whoosh(0.6, 900, 3500, top=0.2), -3), (0.03, tone(curve(0.55, 1000, 1700, 2100)) * hump(0.55), -14))))
effect('AnimationClip', SOFT, lambda: room(mix(
    (0, run(CELESTA, 'C5 E5 G5 C6 G5 E5 D5 G5 A5 D6 A5 G5 E5 G5 C6 E6 C6 G5 D5 G5 A5 D6 A5 G5', 0.125)), (0, run(HARP, 'C4 G3 C4 G3', 0.75, 0.7), -3))), loop=3)
effect('Celebration', GRAND, lambda: room(mix(
    (0, brass((0, 'E4 C5', 0.16), (0.2, 'G4 E5', 0.16), (0.4, 'C5 G5', 0.34), (0.8, 'A4 F5', 0.16), (1, 'C5 A5', 0.16), (1.2, 'B4 G5', 0.34), (1.6, 'C5 E5 G5', 1.1))),
    (0, run(TUBA, 'C2 E2 F2 G2 C2', 0.4, 0.3), -7), (1.2, glissando('C4', 'C7', 0.025), -7), (1.6, drum(CYMBAL), -13),
    (1.3, note(APPLAUSE, 'C4', 1.8), -11)), 1.4))

# ---- Coins, stars and chests ----

effect('CoinAdded_Clip', SOFT, lambda: mix((0, coin(1568), -3), (0.06, coin(2093))))
effect('CoincollectFromTreasureBox_Clip', FAINT, lambda: mix((0, coin(2093)), (0.035, coin(2637), -5)), 0.3)
effect('CoinOutFromTreasureBox_Clip', SOFT, lambda: room(coins(0.7, 16)), 0.3)
effect('RewardToWallet_Clip', PLAIN - 2, lambda: room(mix((0, coins(0.8, 15, 2)), (0, thud(190, 0.12), -5))))
effect('PowerReward_Clip', PLAIN, lambda: room(mix((0, glissando('G4', 'G5')), (0.2, chord(VIBRAPHONE, 'C5 E5 G5 C6', 0.6)), (0.25, sparkle(seed=6), -8))))
effect('TreasureBox_Clip', SOFT, lambda: mix((0, thud(170, 0.14)), (0.02, coins(0.15, 3, 3), -14), (0.17, thud(200, 0.12), -3), (0.19, coins(0.15, 3, 4), -16)))
effect('TreasureBoxSwoosh_Clip', SOFT, lambda: whoosh(0.38, 350, 1400, 700))
effect('TreasureBoxThud_Clip', PLAIN - 2, lambda: room(mix((0, thud(130, 0.3)), (0.03, coins(0.2, 4, 5), -16)), 0.5))
effect('TreasureBoxOpen_Clip', GRAND - 1, lambda: room(mix((0, latch(), -2), (0.08, creak(0.22, 90, 160), -12), (0.15, glissando('C4', 'C6')), (0.5, chime('C6 E6 G6', 0.02), -4), (0.55, sparkle(0.7, 9), -9)), 1.2))
effect('VaultOpen', PLAIN, lambda: room(mix((0, ticks(paced(0.45, 7), 1300), -7), (0.5, latch()), (0.57, thud(110, 0.3)), (0.7, creak(0.45, 50, 85), -10), (0.85, glissando('G4', 'C6'), -4))))
effect('ScoreItemCenter_Clip', PLAIN - 2, lambda: room(mix((0, whoosh(0.25, 700, 2400, top=0.7), -8), (0.16, chord(VIBRAPHONE, 'G5 C6', 0.3)))))
effect('ScoreItemSetUp_Clip', SOFT, lambda: mix((0, bubble(440, 0.05), -5), (0, damped(run(MARIMBA, 'E5 A5', 0.05), 0.35))), 0.5)
effect('CollectItem2', SOFT, lambda: room(mix((0, run(PIZZICATO, 'E5 G5', 0.05, 0.1)), (0.1, chime('C6', seconds=0.5), -4)), 0.5))
effect('StarCollect_Clip', PLAIN, lambda: room(chime('G5 C6 G6', 0.06)))
effect('StarSparkleAudio', SOFT, lambda: room(sparkle(0.9, 13, 7), 1.2))
effect('StartToReward_Clip', PLAIN - 2, lambda: room(mix((0, whoosh(0.5, 700, 4000, top=0.7), -9), (0, run(CELESTA, scale('G5', 'C7'), 0.055, 0.2, 4)))))
effect('RightTickSignInTastPopUp_Clip', PLAIN - 1, lambda: room(mix((0, run(MARIMBA, 'G5 C6', 0.09)), (0.09, chime('E6', seconds=0.7), -6))))
effect('TaskCheckAudio', SOFT, lambda: mix((0, whoosh(0.06, 2000, 3500), -10), (0.03, damped(run(XYLOPHONE, 'E5 C6', 0.07), 0.4))))
effect('LivesAdditionAnim', PLAIN, lambda: room(mix((0, thud(140, 0.12), -4), (0.15, thud(160, 0.12), -4), (0.15, run(VIBRAPHONE, 'E5 G5 C6', 0.09, 0.4)))))
effect('MilestoneAchive', GRAND - 1, lambda: room(mix((0, run(HORN, 'G3 C4 E4', 0.11, 0.1), -2), (0.33, chord(HORN, 'C4 E4 G4', 0.5)), (0.33, chime('G5 C6 E6 G6', 0.05, 1.1), -3)), 1.2))
effect('RankUp', PLAIN, lambda: room(mix((0, run(PIZZICATO, 'C4 E4 G4 C5 E5', 0.07, 0.1, 3)), (0.35, chord(VIBRAPHONE, 'C5 G5', 0.4)), (0.35, chime('G6'), -8))))
effect('SpinWheel_Clip', SOFT, lambda: room(ticks(4.3 * (1 - (1 - np.arange(52) / 52) ** 0.45), 950), 0.4))
effect('EnvelopeSwish', SOFT - 2, lambda: whoosh(0.22, 1800, 4200, top=0.4))
effect('EnvelopeSwoosh', SOFT, lambda: mix((0, whoosh(0.45, 700, 2800, 1500)), (0.1, rustle(0.25, 6), -13)))
effect('EnvelopeOpen', PLAIN - 2, lambda: room(mix((0, rustle(0.3, 26, 1100, 5000, 2)), (0.3, run(CELESTA, 'G5 C6 E6 G6', 0.05), -3)), 0.7))

# ---- Magic and the castle ----

effect('MagicSwoosh', PLAIN - 2, lambda: room(mix((0, whoosh(0.5, 600, 4000), -3), (0.08, glissando('C5', 'C7', 0.028)))))
effect('MagicSwoosh2', PLAIN - 2, lambda: room(mix((0, whoosh(0.45, 4000, 900, top=0.3), -3), (0.02, run(CELESTA, scale('C7', 'G5'), 0.035, 0.15)))))
effect('MagicWoosh', PLAIN - 2, lambda: room(mix((0, whoosh(0.75, 300, 1500, 600)), (0.2, sparkle(0.5, 6, 8), -9))))
effect('HarpRevealAudio', PLAIN, lambda: room(mix((0, glissando('C3', 'C6', 0.05)), (0.8, chord(HARP, 'C4 G4 E5 E6', 1.2, 0.02))), 1.5))
effect('DramaticPianoAudio', PLAIN, lambda: room(mix((0, chord(PIANO, 'A2 A3 C4 E4', 0.22)), (0.3, chord(PIANO, 'F2 A3 C4 F4', 0.22)), (0.6, chord(PIANO, 'E2 G#3 B3 D4 F4', 1.2), 2)), 1.4))
effect('ObjectBuild_Clip', PLAIN, lambda: room(mix((0, ticks((0, 0.15, 0.3), 330)), (0.42, glissando('G4', 'C6', 0.03), -3), (0.66, chime('C6 E6 G6', 0.02), -4), (0.7, sparkle(seed=9), -11))))
effect('IslandUnlock_Clip', GRAND, lambda: room(mix(
    (0, latch(), -4), (0.1, glissando('G3', 'G6', 0.035), -2), (0.1, chord(HORN, 'G3 B3 D4', 0.5), -5), (0.7, chord(HORN, 'C4 E4 G4 C5', 1.1)),
    (0.7, note(BELLS, 'C5', 1.2), -6), (0.8, sparkle(0.9, 9), -11)), 1.5))
effect('Trumpet_Clip', GRAND - 1, lambda: room(brass((0, 'G4', 0.12), (0.16, 'C5', 0.12), (0.32, 'E5', 0.12), (0.48, 'E5 G5', 0.26), (0.8, 'C5 E5', 0.12), (0.96, 'C5 E5 G5', 0.8)), 1.3))
effect('KingTrumpet', GRAND - 1, lambda: room(brass((0, 'C5', 0.2), (0.27, 'C5', 0.07), (0.38, 'C5', 0.07), (0.5, 'C5 G5', 0.7)), 1.3))
effect('PlayerJump', SOFT, lambda: mix((0, blip(0.25, 260, 620, 760)), (0, whoosh(0.22, 700, 1900), -11)))
effect('PlayerDiveWater', PLAIN - 2, lambda: room(mix(
    (0, bubble(150, 0.16)), (0.02, whoosh(0.55, 2600, 1500, top=0.08, width=1.4), -2), (0.15, scatter(0.55, 10, lambda chance: bubble(chance.uniform(350, 900), 0.05)), -7)), 0.6))
effect('ZerirarGasp', SOFT, lambda: room(mix(*((i * 0.025, throat(0.42, (hertz, hertz * 1.5, hertz * 1.6), [(550, 850), (1000, 1400), (2700, 2900)], 0.55, 0.35, i * 2))
                                              for i, hertz in enumerate((150, 205, 260))))))

# ---- What is heard in a castle area, for as long as the player is at home ----


def air(seconds, *centres, gusts=3):
    """Gusts that overlap, so that a loop of this length has no lull at its seam."""
    return mix(*((i * seconds / gusts, whoosh(2 * seconds / gusts, *centres, width=1.3, seed=i)) for i in range(gusts)))


def bird(chance):
    hertz, step = chance.uniform(2400, 3600), chance.uniform(0.09, 0.16)
    return unit(mix(*((i * step, blip(0.11, hertz, hertz * chance.uniform(1.1, 1.35), hertz * 0.95), -i) for i in range(chance.randint(2, 6)))))


def cricket(hertz):
    return unit(mix(*((i * 0.045, blip(0.04, hertz, hertz)) for i in range(4))))


def crackle(chance):
    return hiss(chance.uniform(0.01, 0.04), 900, chance.uniform(2500, 5000), chance.randint(999)) * chance.uniform(0.2, 1)


AMBIENT = FAINT - 9
effect('AmbienceGarden', AMBIENT, lambda: mix((0, air(18, 420, 650, 380), -13), (0.6, room(scatter(17, 8, bird, 3, ebb=0)))), played_at=0.7, loop=18)
effect('AmbienceHearth', AMBIENT - 5, lambda: mix((0, air(12, 130, 180, 120, gusts=4), -9), (0.1, scatter(11.8, 46, crackle, 5, ebb=0))), played_at=0.7, loop=12)
effect('AmbienceShore', AMBIENT, lambda: mix((0, air(18, 260, 330, 240), -7), *((i * 6 + 0.5, whoosh(6, 450, 1300, 1900, top=0.3, width=1.5, seed=7 + i), -i)
                                                                              for i in range(3))), played_at=0.7, loop=18)
effect('AmbienceNight', AMBIENT - 3, lambda: mix((0, air(12, 250, 380, 230), -10), *((0.2 + i * 0.75, cricket(3950), -2 * (i % 3)) for i in range(16) if i % 8 < 6),
                                                 *((0.5 + i * 1.2, cricket(4400), -9) for i in range(10))), played_at=0.7, loop=12)

# ---- Trains ----

effect('TrainChooClip', PLAIN, lambda: room(mix((0, whistle(0.2)), (0.32, whistle(0.55))), 1.2))
effect('TrainMoving', SOFT, lambda: chugs(1.6, 10))
effect('TrainLevelStart', PLAIN, lambda: room(mix((0, whistle(0.45)), (0.4, chugs(1.6, 9, 0.75), -3))))
effect('TrainLastStop', PLAIN, lambda: room(mix((0, chugs(0.9, 5, 1.3), -3), (0.85, whoosh(0.8, 4200, 2800, top=0.1), -9), (0.9, damped(run(BELLS, 'G5 G5', 0.25), 1.3)))))

# ---- The dog ----

effect('DogBarkAudio', PLAIN, lambda: room(mix((0, bark(400)), (0.25, bark(370, 2), -1)), 0.5))
effect('DaviBark', PLAIN, lambda: room(bark(470, 4), 0.5))
effect('DogWalkClip', FAINT, lambda: mix(*((at, mix((0, thud(210 + 25 * (i % 3), 0.06)), (0.008, hiss(0.03, 2000, 5000, i), -9)), -3 * (i % 2))
                                           for i, at in enumerate(paced(1.6, 8))), (0.1, coin(2637), -22)), loop=1.6)
effect('DaviSnoring', FAINT, lambda: mix((0, throat(1.2, (34, 44, 38), [(260, 420), (800, 1000)], 0.06, 0.6)), (1.45, whoosh(1.1, 1500, 800, top=0.25, width=0.5), -13)), loop=3.2)
effect('DaviEating', SOFT - 2, lambda: mix(*((at, mix((0, rustle(0.12, 6, 600, 3500, i)), (0, blip(0.09, 240, 150), -5)), -3 * (i % 2))
                                             for i, at in enumerate(paced(1.8, 6)))), loop=1.8)
effect('SkyDashDogIdle', FAINT - 3, lambda: mix((0, pant(2.4, 12)), (0, whoosh(2.4, 300, 450, 300), -9), (1.2, whoosh(2.4, 350, 280, seed=1), -9)), loop=2.4)
effect('SkyDashDogIdleToForward', SOFT, lambda: mix((0, bark(520, 6), -2), (0.12, pedals(0.7, 6, 0.7))))
effect('SkyDashDogHalfPaddle', SOFT, lambda: pedals(0.6, 5))
effect('SkyDashDogFullPaddle', SOFT, lambda: mix((0, pedals(1.2, 12)), (0, whoosh(1.2, 500, 1200, 700), -10)))
effect('SkyDashDogForwardToStop', SOFT, lambda: mix((0, pedals(0.7, 6, 1.5)), (0.55, creak(0.2, 520, 430), -9), (0.72, thud(180, 0.12), -3)))
effect('SkyDashDogCelebrate', PLAIN, lambda: room(mix((0, bark(480, 8)), (0.2, bark(560, 10)), (0.3, run(XYLOPHONE, 'G5 B5 D6 G6', 0.07), -2), (0.5, sparkle(), -10))))
effect('SkyDashDogFall', SOFT, lambda: mix((0, tone(curve(1.1, 1250, 800, 480) * (1 + 0.02 * tone(curve(1.1, 7, 7)))) * hump(1.1, 0.2)), (0, whoosh(1.1, 1600, 500), -6)))
