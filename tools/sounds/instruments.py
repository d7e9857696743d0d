"""What short sounds are played on: wood, glass, small bells and the night air."""
import numpy as np

from synthesis import RATE, glide, hertz, mix, moments, noise, tone


def bell(pitch, length=0.6):
    return tone(hertz(pitch), length * 1.6, [(1, 1, length / 3), (2, 0.35, length / 5), (2.98, 0.18, length / 9), (5.4, 0.05, length / 30)])


def wood(pitch, length=0.09):
    return tone(hertz(pitch), length * 2, [(1, 1, length / 4), (2.57, 0.45, length / 9), (4.95, 0.15, length / 25)], 0.0008)


def glass(pitch, length=0.2):
    return tone(hertz(pitch), length * 1.6, [(1, 1, length / 4), (2.76, 0.3, length / 9), (5.4, 0.1, length / 25)], 0.0008)


def body(start, end, length, hardness=0.3):
    """Something soft is struck: heard by its overtones where a speaker has no depth."""
    thud = tone(glide(start, end, length / 5, length), length, [(1, 1, length / 4), (2, 0.6, length / 6), (3.1, 0.35, length / 9)], 0.001)
    return mix((0, thud), (0, hardness * noise(length, 400, 2200, length / 14)))


def puff(length, low=300, high=1800, seed=1):
    return noise(length * 2.5, low, high, length / 2, 0.004, seed)


def swell(sound, seconds):
    """Grows softly instead of being struck."""
    return sound * np.sin(np.pi / 2 * np.minimum(1, moments(sound.size / RATE) / seconds)) ** 2


def melody(instrument, pitches, step, **options):
    return mix(*((i * step, instrument(pitch, **options)) for i, pitch in enumerate(pitches)))
