"""What a place sounds like when nobody moves: water, wind, fire, and who lives there. It repeats without a seam."""
import numpy as np

from synthesis import B4, D5, E5, FS5, A5, B5, D6, FS6
from synthesis import RATE, band, glide, grains, hertz, mix, moments, noise, play_around, tone

LENGTH = 24  # seconds


class Place:
    def __init__(self, seed):
        self.sides = np.zeros((2, LENGTH * RATE))
        self.chance = np.random.default_rng(seed)

    def breeze(self, low, high, strength, swells):
        """Wind or water that comes and goes so many times."""
        turns = 2 * np.pi * swells * np.arange(self.sides.shape[1]) / self.sides.shape[1]
        for side in range(2):
            hiss = band(self.chance.standard_normal(self.sides.shape[1]), low, high)
            self.sides[side] += strength * hiss / hiss.std() * (0.65 + 0.35 * np.sin(turns + side))

    def scatter(self, seconds, strength, make):
        """About so many seconds apart, from here and there."""
        at = 0.0
        while at < LENGTH:
            sound, side = make(self.chance) * strength * self.chance.uniform(0.5, 1), self.chance.uniform(-0.8, 0.8)
            play_around(self.sides, round(at * RATE), sound, side)
            at += seconds * self.chance.uniform(0.4, 1.6)


def cricket(chance):
    pulse = np.sin(2 * np.pi * 4200 * moments(0.019)) * np.sin(np.pi * moments(0.019) / 0.019)
    return mix(*((0.034 * i, pulse) for i in range(4)))


def frog(chance):
    time = moments(0.35)
    call = tone(glide(210, 160, 0.1, 0.35), 0.35, [(1, 1, 0.2), (2, 0.8, 0.2), (3, 0.6, 0.15), (5, 0.25, 0.1)], 0.02)
    return call * (0.55 - 0.45 * np.cos(2 * np.pi * 34 * time))


def drip(chance):
    drop = tone(glide(700, chance.uniform(1200, 1600), 0.03, 0.06), 0.06, [(1, 1, 0.02)], 0.003)
    return mix(*((0.31 * i, 0.45 ** i * drop) for i in range(4)))


def glassy(*pitches):
    return lambda chance: tone(hertz(chance.choice(pitches)), 4, [(1, 1, 1.2), (2.76, 0.25, 0.4), (5.4, 0.08, 0.15)], 0.01)


def crackle(chance):
    return grains(0.05, 3, lambda dice: noise(0.012, 800, 6000, 0.002, 0.0003, int(dice.integers(1, 99))), int(chance.integers(1, 999)))


def pond():
    place = Place(2)
    place.breeze(250, 700, 0.05, 3)
    place.scatter(0.8, 0.12, cricket)
    place.scatter(5, 0.14, frog)
    place.scatter(4, 0.16, drip)
    return place.sides


def hollow():
    place = Place(5)
    place.breeze(90, 260, 0.035, 2)
    place.scatter(1.7, 0.3, drip)
    place.scatter(4, 0.09, glassy(B4, D5, FS5, B5))
    return place.sides


def ruins():
    place = Place(7)
    place.breeze(250, 520, 0.07, 4)
    place.breeze(700, 1000, 0.012, 3)
    place.scatter(3.2, 0.1, glassy(E5, FS5, A5, B5, D6, FS6))
    return place.sides


def camp():
    place = Place(8)
    place.breeze(120, 420, 0.018, 5)
    place.scatter(0.15, 0.05, crackle)
    place.scatter(1.4, 0.04, cricket)
    return place.sides
