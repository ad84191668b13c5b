#!/usr/bin/python3
"""Records what the real program sends to the sound card while a level is won, and says what is on it: tools/sounds/record.py DIR

Needs a built game. It takes a few minutes of real time; DIR gets the recordings, logs and a spectrogram.
"""
import os
import subprocess
import sys
from pathlib import Path

sys.dont_write_bytecode = True

import studio  # first, since it installs what the others need

import numpy as np
from scipy import signal
from render import FOLDER, read

GAME = FOLDER.parents[1] / 'build/game/dozarodev'
# The recording begins anew with each start of the game.
PLAYER, SWITCH_OFF = 'player 5\n', 'until ZovOrazi\nplay 1\nwait 3\ntap PauseBtn\ntap MusicToggle\ntap SoundToggle\nclose\n'
WIN = 'until ZovOrazi\nwait 6\nplay\nuntil NextBtn\nwait 2\n'


def record(story, path):
    path.with_suffix('.journey').write_text(story)
    drivers = {'SDL_VIDEODRIVER': 'dummy', **os.environ, 'SDL_AUDIODRIVER': 'disk', 'SDL_DISKAUDIOFILE': str(path)}
    with path.with_suffix('.log').open('w') as log:
        subprocess.run([GAME, '--journey', path.with_suffix('.journey')], env=drivers, check=True, stdout=log, stderr=log)
    return np.fromfile(path, '<i2').reshape(-1, 2) / 32768


def moments_of(name, recording, channels=1, seconds=0.25, likeness=0.6):
    """When the recording looks like the beginning of this file."""
    clip = read(FOLDER / f'{name}.ogg', channels)
    clip = (clip if channels == 1 else clip.mean(axis=1))[:studio.frames(seconds)]
    energy = signal.fftconvolve(recording ** 2, np.ones(len(clip)), 'valid').clip(1e-6)
    alike = signal.correlate(recording, clip, 'valid') / np.sqrt(energy * (clip ** 2).sum())
    return signal.find_peaks(alike, likeness, distance=studio.frames(0.3))[0] / studio.RATE


def main(folder):
    folder.mkdir(parents=True, exist_ok=True)
    stereo = record(PLAYER + WIN, folder / 'on.raw')
    heard = stereo.mean(axis=1)
    print(f'{len(heard) / studio.RATE:.0f} s, {studio.loudness(stereo):.1f} LUFS, peak {20 * np.log10(np.abs(stereo).max()):.1f} dB')
    subprocess.run(['sox', '-t', 's16', '-r', '44100', '-c', '2', folder / 'on.raw', '-n', 'remix', '-', 'rate', '6k', 'spectrogram',
                    '-x', '1800', '-z', '55', '-Z', '-20', '-o', folder / 'on.png'], check=True)
    found = {'DashBoardMusic_Clip': moments_of('DashBoardMusic_Clip', heard, 2, 0.3, 0.9),
             'GamePlayMusic_Clip': moments_of('GamePlayMusic_Clip', heard, 2, 4),
             **{name: moments_of(name, heard, seconds=1, likeness=0.4) for name in ('WinBast_Clip', 'WinTrumpet_Clip')}}
    for name, moments in found.items():
        print(name, 'at', *(f'{moment:.1f}' for moment in moments))
    matches = ''.join(step for _, step in sorted((at, step) for step in '12345' for at in moments_of(f'CardMatch_Clip{step}', heard)))
    print('matches:', matches)

    silent = record(PLAYER + SWITCH_OFF + WIN, folder / 'off.raw')
    print(f'with both switches off: {len(silent) / studio.RATE:.0f} s, {np.count_nonzero(silent)} samples that are not 0')
    return 0 if all(map(len, found.values())) and '12345' in matches and len(silent) and not silent.any() else 1


if __name__ == '__main__':
    sys.exit(main(Path(sys.argv[1]).resolve()) if len(sys.argv) == 2 else __doc__)
