#!/usr/bin/python3
"""Renders music.py and effects.py into content/sounds, and measures the files: tools/sounds/render.py [--pictures DIR] [NAME...]

A recipe that didn't change gives the same file, byte for byte.
"""
import argparse
import subprocess
import sys
from pathlib import Path

sys.dont_write_bytecode = True

import studio  # first, since it installs what the others need

import numpy as np
from effects import EFFECTS
from music import PIECES

FOLDER = Path(__file__).resolve().parents[2] / 'content/sounds'
CEILING = -2  # dB; the encoder overshoots a little


def play_piece(name):
    compose, loudness = PIECES[name]
    loop = compose().play()
    return studio.limited(loop * studio.gain(loudness - studio.loudness(loop)), CEILING)


def play_effect(name):
    recipe, loudness, loop = EFFECTS[name]
    sound = studio.band(np.pad(recipe(), (0, studio.frames(0.05))), 50, 12000)
    if loop:
        sound = studio.wrapped(np.pad(sound, (studio.frames(0.01), 0)), loop)
    else:
        sound = studio.trimmed(sound, -44)
        # A breath of silence at both ends takes up what the encoder smears around a sharp attack.
        sound = np.pad(studio.faded(sound, 0.001, len(sound) / studio.RATE / 5), studio.frames(0.006))
    return sound * min(studio.gain(loudness - studio.loudest(sound)), studio.gain(CEILING) / np.abs(sound).max())


def write(sound, path, quality):
    subprocess.run(['oggenc', '--quiet', '--raw', f'--raw-chan={sound.ndim}', f'--raw-rate={studio.RATE}', '--serial=1',
                    f'--quality={quality}', '-o', path, '-'], input=np.round(sound * 32767).astype('<i2').tobytes(), check=True)


def read(path, channels):
    samples = subprocess.run(['oggdec', '--quiet', '--raw', '-o', '-', path], capture_output=True, check=True).stdout
    sound = np.frombuffer(samples, '<i2') / 32768
    return sound.reshape(-1, 2) if channels == 2 else sound


def faults_of(sound, loops, loudness, wanted):
    if np.abs(sound).max() > 0.95:
        yield 'clips'
    if abs(loudness - wanted) > 1.5:
        yield f'should be {wanted:.1f} LUFS'
    if loops:
        # The step across the seam must not stand out from those around it.
        around = max(np.abs(np.diff(part, axis=0)).max() for part in (sound[:200], sound[-200:]))
        if np.abs(sound[0] - sound[-1]).max() > max(1.2 * around, 0.002):
            yield 'clicks at its seam'
    elif max(abs(sound[0]), abs(sound[-1])) > 0.004:
        yield 'clicks at an end'


def main():
    parser = argparse.ArgumentParser(description=__doc__)
    parser.add_argument('--pictures', type=Path, help='a folder for spectrograms')
    parser.add_argument('names', nargs='*', default=[*PIECES, *EFFECTS])
    options = parser.parse_args()
    FOLDER.mkdir(parents=True, exist_ok=True)
    faulty = 0
    for name in options.names:
        path, is_music = FOLDER / f'{name}.ogg', name in PIECES
        write(play_piece(name) if is_music else play_effect(name), path, 3 if is_music else 4)
        sound = read(path, 2 if is_music else 1)
        loudness = studio.loudness(sound) if is_music else studio.loudest(sound)
        faults = list(faults_of(sound, is_music or EFFECTS[name][2], loudness, (PIECES if is_music else EFFECTS)[name][1]))
        faulty += bool(faults)
        print(f'{name:32} {len(sound) / studio.RATE:6.2f} s {loudness:6.1f} LUFS  peak {20 * np.log10(np.abs(sound).max()):5.1f} dB ',
              ', '.join(faults))
        if options.pictures:
            options.pictures.mkdir(parents=True, exist_ok=True)
            view = ['rate', '4k', 'spectrogram', '-x', '1800', '-z', '50', '-Z', str(round(loudness))] if is_music else ['rate', '16k', 'spectrogram', '-x', '300', '-y', '129', '-z', '60', '-Z', '-20']
            subprocess.run(['sox', path, '-n', 'remix', '-', *view, '-t', name, '-o', options.pictures / f'{name}.png'], check=True)
    return 1 if faulty else 0


if __name__ == '__main__':
    sys.exit(main())
