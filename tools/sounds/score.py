"""Plays written music.

A tune is 'C5:2 F5 G5 | A5:3 G5:1 r:2': notes and rests with their length in eighths, which holds until another is given.
Harmony is 'F | Gm C7 | F/C': the chords of a bar share it evenly.
A figure is one bar of accompaniment, written like a tune, in steps of whatever chord holds at that moment: b its bass, f the
other bass note (its fifth), 1 to 6 its notes upwards from the player's lowest, '123' three of them together, x a drum.
"""
import re
from dataclasses import dataclass

import numpy as np

import studio

CHORDS = {'': (0, 4, 7), 'm': (0, 3, 7), '7': (0, 4, 7, 10), 'm7': (0, 3, 7, 10), 'maj7': (0, 4, 7, 11), 'sus': (0, 5, 7),
          'dim': (0, 3, 6)}


@dataclass(frozen=True)
class Player:
    instrument: int
    level: float        # decibels against the tune
    side: float = 0     # -1 is left, 1 is right
    lowest: str = 'C3'  # for figures; a drummer's drum
    hold: float = 0.95  # for how much of its length a note is held


def _bars(text, eighths):
    """(beginning in eighths, length, what is written) for all but the rests"""
    length = 1
    for number, bar in enumerate(text.split('|')):
        at = 0
        for word in bar.split():
            what, _, given = word.partition(':')
            length = float(given or length)
            if what != 'r':
                yield number * eighths + at, length, what
            at += length
        assert at == eighths, f'"{bar.strip()}" has {at} eighths'


def _keys(chord, steps, lowest):
    root, kind, bass = re.fullmatch(r'([A-G][#b]?)(\w*)(?:/(.+))?', chord).groups()
    root = studio.key_of(root + '0')
    above = [key for key in range(lowest, lowest + 36) if (key - root) % 12 in CHORDS[kind]]
    for step in steps:
        if step in 'bf':
            wanted = studio.key_of(bass + '0') if bass else root + (CHORDS[kind][2] if step == 'f' else 0)
            yield lowest + (wanted - lowest) % 12
        else:
            yield lowest if step == 'x' else above[int(step) - 1]


class Piece:
    def __init__(self, quarters_a_minute, eighths=8, swing=0):
        self.eighth, self.eighths, self.swing = 30 / quarters_a_minute, eighths, swing
        self.end = 0     # in eighths
        self.notes = {}  # for each player: (beginning, length, key)

    def section(self, harmony, tunes, figures):
        """Adds bars. `tunes` are (player, tune) or (player, tune, octaves up), `figures` (player, figure)."""
        bars = [bar.split() for bar in harmony.split('|')]
        for player, tune, *octaves in tunes:
            assert tune.count('|') + 1 == len(bars), f'"{tune[:30]}..." has not {len(bars)} bars'
            for at, length, pitch in _bars(tune, self.eighths):
                self._add(player, at, length, studio.key_of(pitch) + 12 * sum(octaves))
        for player, figure in figures:
            for at, length, steps in _bars('|'.join([figure] * len(bars)), self.eighths):
                chords = bars[int(at // self.eighths)]
                chord = chords[int(at % self.eighths * len(chords) // self.eighths)]
                if len(chords) > 1:
                    steps = steps.replace('f', 'b')  # a new chord begins on its own bass
                for key in _keys(chord, steps, studio.key_of(player.lowest)):
                    self._add(player, at, length, key)
        self.end += len(bars) * self.eighths

    def _add(self, player, at, length, key):
        self.notes.setdefault(player, []).append((self.end + at, length, key))

    def _seconds(self, at):
        return (at + self.swing * (at % 2 == 1)) * self.eighth

    def _perform(self, player, chance):
        """As a person would: leaning on the beats, and never quite on time."""
        played = []
        for at, length, key in self.notes[player]:
            begin = self._seconds(at)
            accent = 0 if at % self.eighths == 0 else -1.5 if at % 2 == 0 else -3
            sound = studio.note(player.instrument, key, (self._seconds(at + length) - begin) * player.hold)
            played.append((begin + chance.uniform(0, 0.012), sound, accent + chance.uniform(-1, 1)))
        return studio.mix(*played)

    def play(self):
        """The whole piece as a stereo loop."""
        chance, seconds = np.random.RandomState(1), self.end * self.eighth
        stage = 0
        for player in self.notes:
            part = studio.band(self._perform(player, chance), 45, 11000)
            part = studio.wrapped(part * studio.gain(player.level - studio.loudness(part)), seconds)
            angle = (player.side + 1) * np.pi / 4
            stage = stage + np.outer(part, [np.cos(angle), np.sin(angle)])
        hall = np.stack([studio.echo(stage.mean(axis=1), 1.9, seed) for seed in (1, 2)], axis=1)
        return stage + studio.wrapped(hall, seconds) * studio.gain(-7)
