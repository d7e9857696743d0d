"""What sounds are made of. All of them are lists of samples between -1 and 1; pitches are semitones from the A below middle C."""
import numpy as np

RATE = 48000
A3, B3, D4, E4, FS4, A4, B4, D5, E5, FS5, A5, B5, D6, E6, FS6, A6 = (0, 2, 5, 7, 9, 12, 14, 17, 19, 21, 24, 26, 29, 31, 33, 36)


def hertz(semitones):
    return 220 * 2 ** (np.asarray(semitones) / 12)


def moments(seconds):
    return np.arange(round(seconds * RATE)) / RATE


def glide(start, end, seconds, length):
    """A frequency that has gone most of its way after so many seconds."""
    return end + (start - end) * np.exp(-moments(length) / seconds)


def tone(frequency, length, partials, attack=0.002):
    """A struck tone of one frequency or of one for each sample. Partials: (multiple, strength, seconds to a third of it)."""
    time = moments(length)
    turns = np.cumsum(np.broadcast_to(frequency, time.shape)) / RATE
    sound = sum(strength * np.sin(2 * np.pi * multiple * turns) * np.exp(-time / fade) for multiple, strength, fade in partials)
    return sound * np.minimum(1, time / attack) * np.minimum(1, (length - time) / min(0.03, length / 4))


def band(sound, low, high):
    """What lies between two frequencies."""
    spectrum, at = np.fft.rfft(sound), np.fft.rfftfreq(sound.size, 1 / RATE)
    return np.fft.irfft(spectrum / np.sqrt(1 + (low / np.maximum(at, 1)) ** 4) / np.sqrt(1 + (at / high) ** 6), sound.size)


def noise(length, low, high, fade, attack=0.001, seed=1):
    """A hiss between two frequencies."""
    hiss = band(np.random.default_rng(seed).standard_normal(round(length * RATE)), low, high)
    time = moments(length)
    return hiss / hiss.std() * np.minimum(1, time / attack) * np.exp(-time / fade)


def grains(length, count, make, seed=1):
    """Many small sounds, more of them at the beginning: crackling, rattling, pouring."""
    chance = np.random.default_rng(seed)
    return mix(*((length * chance.random() ** 1.7, make(chance) * chance.uniform(0.3, 1)) for _ in range(count)))


def mix(*parts):
    """Sounds together, each after so many seconds."""
    parts = [(round(at * RATE), np.asarray(sound)) for at, sound in parts]
    whole = np.zeros(max(at + sound.size for at, sound in parts))
    for at, sound in parts:
        whole[at : at + sound.size] += sound
    return whole


def play_around(sides, start, sound, side):
    """From the left (-1) to the right (1). What sounds on past the end is heard at the beginning, so it repeats without a seam."""
    at = (start + np.arange(sound.size)) % sides.shape[1]
    np.add.at(sides[0], at, sound * np.sqrt(0.5 - side / 2))
    np.add.at(sides[1], at, sound * np.sqrt(0.5 + side / 2))


def echoes(length, darkness, seed, low=200, attack=0.012):
    """How the night answers a click: dense, soft and ever darker."""
    return noise(length, low, darkness, length / 5, attack, seed) / np.sqrt(RATE * length / 10)


def in_the_open(sound, strength=0.25, length=0.5, darkness=2500):
    answer = echoes(length, darkness, 2)
    size = sound.size + answer.size
    far = np.fft.irfft(np.fft.rfft(sound, size) * np.fft.rfft(answer, size), size)
    return mix((0, sound), (0, strength * far))


def heard(sound):
    """As an ear, and a phone's small speaker, takes it at a low level: hardly anything below 200 hertz."""
    at = np.fft.rfftfreq(sound.shape[-1], 1 / RATE) ** 2
    weight = 1.26 * 12194**2 * at**2 / ((at + 20.6**2) * np.sqrt((at + 107.7**2) * (at + 737.9**2)) * (at + 12194**2))
    return np.fft.irfft(np.fft.rfft(sound) * weight, sound.shape[-1])


def loudness(sound, window=0.05):
    """Of its loudest moment, as a part of full loudness."""
    power = np.cumsum(np.append(0, np.mean(np.atleast_2d(heard(sound)) ** 2, axis=0)))
    size = min(round(window * RATE), power.size - 1)
    return np.sqrt(np.max(power[size:] - power[:-size]) / round(window * RATE))
