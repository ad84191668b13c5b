"""Instruments, noises and a room to play them in. A sound is an array of samples; the same call always gives the same sound."""
import ctypes
import functools
import re
import subprocess
from pathlib import Path

subprocess.run([Path(__file__).resolve().parents[1] / 'install', 'libfluidsynth3', 'fluid-soundfont-gm', 'vorbis-tools', 'sox',
                'python3-numpy', 'python3-scipy'], check=True)

import numpy as np
from scipy import ndimage, signal

RATE = 44100
SOUND_FONT = b'/usr/share/sounds/sf2/FluidR3_GM.sf2'

# General MIDI programs
PIANO, CELESTA, GLOCKENSPIEL, VIBRAPHONE, MARIMBA, XYLOPHONE, BELLS = 0, 8, 9, 11, 12, 13, 14
ACCORDION, HARMONICA, GUITAR, BASS, CELLO, PIZZICATO, HARP, TIMPANI, STRINGS = 21, 22, 24, 32, 42, 45, 46, 47, 49
TRUMPET, TUBA, HORN, BASSOON, CLARINET, FLUTE, PAN_FLUTE, OCARINA = 56, 58, 60, 70, 71, 73, 75, 79
BANJO, APPLAUSE = 105, 126
# The drum kit with brushes, and its keys
DRUMS = 128
BRUSH, CYMBAL, TAMBOURINE, LOW_BLOCK, TRIANGLE, SHAKER = 38, 49, 54, 77, 81, 82


def frames(seconds):
    return round(seconds * RATE)


def times(seconds):
    return np.arange(frames(seconds)) / RATE


def gain(decibels):
    return 10 ** (decibels / 20)


def key_of(name):
    """The MIDI key of 'C4', 'F#5' or 'Bb3'; a number stands for itself."""
    if not isinstance(name, str):
        return name
    letter, sign, octave = re.fullmatch(r'([A-G])([#b]?)(\d)', name).groups()
    return 'C D EF G A B'.index(letter) + {'#': 1, 'b': -1, '': 0}[sign] + 12 * (int(octave) + 1)


# ---- Instruments ----

@functools.cache
def _library():
    fluid = ctypes.CDLL('libfluidsynth.so.3')
    fluid.new_fluid_settings.restype = fluid.new_fluid_synth.restype = fluid.fluid_synth_get_sfont.restype = ctypes.c_void_p
    fluid.fluid_set_log_function(2, None, None)  # no warnings: it has one for each channel whenever a font is taken back
    settings = ctypes.c_void_p(fluid.new_fluid_settings())
    for switch in (b'synth.reverb.active', b'synth.chorus.active', b'synth.lock-memory'):
        fluid.fluid_settings_setint(settings, switch, 0)
    fluid.fluid_settings_setint(settings, b'synth.polyphony', 16)
    keeper = ctypes.c_void_p(fluid.new_fluid_synth(settings))
    fluid.fluid_synth_sfload(keeper, SOUND_FONT, 1)
    return fluid, settings, ctypes.c_void_p(fluid.fluid_synth_get_sfont(keeper, 0))


@functools.cache
def _recording(instrument, key, seconds):
    fluid, settings, sound_font = _library()
    synth = ctypes.c_void_p(fluid.new_fluid_synth(settings))  # a used one would play a little differently
    font = fluid.fluid_synth_add_sfont(synth, sound_font)

    def listen(length):
        count = -(-frames(length) // 64) * 64  # whole blocks of the synthesizer
        sides = np.zeros((2, count), np.float32)
        left, right = (ctypes.c_void_p(side.ctypes.data) for side in sides)
        fluid.fluid_synth_write_float(synth, count, left, 0, 1, right, 0, 1)
        return sides.mean(axis=0, dtype=float)

    fluid.fluid_synth_program_select(synth, 0, font, *((128, 40) if instrument == DRUMS else (0, instrument)))
    fluid.fluid_synth_noteon(synth, 0, key, 92)
    held = listen(seconds)
    fluid.fluid_synth_noteoff(synth, 0, key)
    ringing = listen(2)
    fluid.fluid_synth_remove_sfont(synth, sound_font)
    fluid.delete_fluid_synth(synth)
    # A harp would ring on into the next chord, and the top of a glockenspiel hurts after a while.
    sound = np.concatenate([held, ringing * np.exp(-np.arange(len(ringing)) / frames(0.4))])
    if instrument == GLOCKENSPIEL:
        sound = band(sound, 300, 3500)
    assert sound.any(), f'instrument {instrument} has no key {key}'
    return faded(trimmed(sound / np.abs(sound).max(), -60), 0, 0.02)


def note(instrument, pitch, seconds=0.4):
    """One note, held for so long and left to ring. Like all single sounds here it peaks at 1."""
    return _recording(instrument, key_of(pitch), round(seconds, 2))


def drum(key):
    return note(DRUMS, key, 1)


def chord(instrument, pitches, seconds=0.6, roll=0):
    return unit(run(instrument, pitches, roll, seconds))


def run(instrument, pitches, step, seconds=0.3, swell=0):
    """Notes one after another, the last `swell` decibels louder than the first."""
    pitches = pitches.split()
    return unit(mix(*((i * step, note(instrument, pitch, seconds), swell * i / len(pitches)) for i, pitch in enumerate(pitches))))


# ---- Noises ----

def band(sound, low, high):
    return signal.sosfilt(signal.butter(2, [low, high], 'bandpass', fs=RATE, output='sos'), sound, axis=0)


def curve(seconds, *values):
    """Passes through the values at even distances."""
    return np.interp(np.linspace(0, len(values) - 1, frames(seconds)), range(len(values)), values)


def decay(seconds, attack=0.002):
    """Rises at once and has died away at the end."""
    t = times(seconds)
    return np.minimum(t / attack, 1) * np.exp(-5 * t / seconds) * (1 - t / seconds)


def hump(seconds, top=0.5):
    """Swells until the part `top` of its time and ebbs again."""
    return np.sin(np.pi * np.interp(times(seconds) / seconds, [0, top, 1], [0, 0.5, 1])) ** 2


def noise(seconds, seed=0):
    return np.random.RandomState(seed).standard_normal(frames(seconds))


def tone(hertz):
    return np.sin(2 * np.pi * np.cumsum(hertz) / RATE)


def hiss(seconds, low, high, seed=0):
    """A short burst of noise: paper, a brush, a spark."""
    return unit(band(noise(seconds, seed), low, high) * decay(seconds))


def through(sound, centres, width):
    """What a filter lets through whose centre moves through these frequencies; `width` is in octaves."""
    hertz, when, spectrum = signal.stft(sound, RATE, nperseg=256)
    centre = np.interp(np.linspace(0, len(centres) - 1, len(when)), range(len(centres)), np.log2(centres))
    spectrum *= np.exp(-((np.log2(hertz[:, None] + 1) - centre) / width) ** 2)
    return signal.istft(spectrum, RATE)[1][:len(sound)]


def whoosh(seconds, *centres, top=0.5, width=0.8, seed=0):
    return unit(through(noise(seconds, seed), centres, width) * hump(seconds, top))


def blip(seconds, *hertz):
    """A tone that glides and dies: rising it is a bubble, low and falling a thud."""
    return unit(tone(curve(seconds, *hertz)) * decay(seconds))


def ring(seconds, *partials):
    """Something struck, whose higher partials die sooner."""
    return unit(mix(*((0, blip(seconds / (1 + i / 2), hertz, hertz), -3 * i) for i, hertz in enumerate(partials))))


def throat(seconds, pitches, formants, breath=0.2, top=0.2, seed=0):
    """A voice: a rough buzz that follows `pitches`, through a mouth each of whose formants moves on its own way."""
    waver = ndimage.gaussian_filter1d(noise(seconds, seed), 60)
    phase = np.cumsum(curve(seconds, *pitches) * (1 + 0.03 * waver / waver.std())) / RATE
    buzz = sum(np.sin(2 * np.pi * n * phase) / n ** 0.8 for n in range(1, 25))
    source = buzz * (1 - breath) + noise(seconds, seed + 1) * 3 * breath
    return unit(sum(through(source, way, 0.45) * 0.7 ** i for i, way in enumerate(formants)) * hump(seconds, top))


def scatter(seconds, count, make, seed=0, ebb=-12):
    """`make(chance)` at random moments, ever softer: sparks, coins, crumbs."""
    chance = np.random.RandomState(seed)
    moments = (np.arange(count) + chance.uniform(0, 0.8, count)) / count
    moments[0] = 0
    return unit(mix(*((at * seconds, make(chance), ebb * at + chance.uniform(-4, 0)) for at in moments)))


# ---- Putting together ----

def unit(sound):
    return sound / np.abs(sound).max()


def mix(*parts):
    """Each part is (seconds, sound) or (seconds, sound, decibels)."""
    total = np.zeros(max(frames(part[0]) + len(part[1]) for part in parts))
    for at, sound, *level in parts:
        total[frames(at):frames(at) + len(sound)] += sound * gain(sum(level))
    return total


def trimmed(sound, below):
    """Without the ends that stay so many decibels below its peak."""
    heard = np.flatnonzero(np.abs(sound) > np.abs(sound).max() * gain(below))
    return sound[heard[0]:heard[-1] + 1]


def faded(sound, start, end):
    t = np.arange(len(sound)) / RATE
    return sound * np.clip(t / max(start, 1e-9), 0, 1) * np.clip(t[::-1] / end, 0, 1) ** 2


def damped(sound, seconds):
    """Stopped by a hand, so that it is over after so long."""
    return faded(sound[:frames(seconds)], 0, seconds * 0.6)


def wrapped(sound, seconds):
    """A loop of this length: what rings on past its end sounds over its beginning."""
    length = frames(seconds)
    loop = np.zeros((length, *sound.shape[1:]))
    for at in range(0, len(sound), length):
        piece = sound[at:at + length]
        loop[:len(piece)] += piece
    return loop


def echo(sound, seconds, seed=0):
    """What a wooden hall gives back of a sound, about as loud as the sound itself. Highs die sooner."""
    t = times(seconds)
    air = noise(seconds, seed)
    answer = band(air, 200, 1800) * np.exp(-7 * t / seconds) + 0.5 * band(air, 1800, 7000) * np.exp(-12 * t / seconds)
    answer *= np.clip((t - 0.012) / 0.02, 0, 1)
    return signal.fftconvolve(sound, answer / np.sqrt((answer ** 2).sum() * 8))


def room(sound, seconds=0.9, level=-11):
    return mix((0, sound), (0, echo(sound, seconds), level))


def limited(loop, ceiling):
    """Turns a stereo loop down, smoothly, around the few peaks that would pass the ceiling."""
    allowed = np.minimum(1, gain(ceiling) / (np.abs(loop).max(axis=1) + 1e-9))
    reach = frames(0.03)
    return loop * ndimage.uniform_filter1d(ndimage.minimum_filter1d(allowed, 2 * reach, mode='wrap'), reach, mode='wrap')[:, None]


# ---- Measuring ----

def _power(sound, window):
    """As the ear weighs it (ITU-R BS.1770), in overlapping windows. One channel is heard from both sides."""
    shelf = signal.lfilter([1.53084, -2.65098, 1.16908], [1, -1.66366, 0.71260], sound, axis=0)
    weighed = signal.lfilter([1, -2, 1], [1, -1.98917, 0.98920], shelf, axis=0) ** 2
    power = weighed.sum(axis=1) if sound.ndim == 2 else 2 * weighed
    return ndimage.uniform_filter1d(power, frames(window), mode='constant')[::frames(0.01)].clip(1e-14)


def loudness(sound):
    """Of a piece, without its rests, in LUFS."""
    power = _power(sound, 0.4)
    power = power[power > power.max() * 1e-4]
    return 10 * np.log10(power[power > power.mean() / 10].mean()) - 0.691


def loudest(sound):
    """Of an effect: its loudest fifth of a second, in LUFS."""
    return 10 * np.log10(_power(sound, 0.2).max()) - 0.691
