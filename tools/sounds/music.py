"""The pieces of music: one night, three moods. Chords and melodies are semitones from the A below middle C."""
import functools

import numpy as np

from synthesis import RATE, echoes, glide, hertz, moments, noise, play_around, tone

D, EM, FSM, G, A, BM = (5, 9, 12, 17), (7, 10, 14, 19), (9, 12, 16, 21), (2, 10, 14, 17), (0, 12, 16, 19), (2, 9, 14, 17)
BASS = {D: -7, EM: -5, FSM: -3, G: -2, A: 0, BM: 2}


def bell(pitch, seconds):
    return tone(hertz(pitch), 3, [(1, 1, 0.7), (2, 0.45, 0.4), (3, 0.16, 0.2), (4.2, 0.08, 0.08)], 0.005)


def flute(pitch, seconds):
    """Breath over wood: it swells, trembles a little and lets go."""
    time = moments(seconds + 0.5)
    trembling = hertz(pitch) * (1 + 0.004 * np.sin(2 * np.pi * 4.6 * time) * np.minimum(1, time / 0.8))
    sound = tone(trembling, seconds + 0.5, [(1, 1, 9), (2, 0.3, 9), (3, 0.12, 9), (4, 0.04, 9)], 0.08)
    breath = noise(seconds + 0.5, 900, 2600, 9, 0.1, 3)[:time.size]
    return (sound + 0.025 * breath) * np.clip((seconds + 0.5 - time) / 0.5, 0, 1) ** 1.5


def pad(pitch, seconds):
    time = moments(seconds + 2.4)
    partials = [(1, 1, 99), (2, 0.4, 99), (3, 0.2, 99), (4, 0.08, 99)]
    sound = sum(tone(hertz(pitch) * detuned, seconds + 2.4, partials) for detuned in (0.9975, 1, 1.003))
    return sound * np.sin(np.pi / 2 * np.clip(np.minimum(time / 1.2, (seconds + 2.4 - time) / 2.2), 0, 1)) ** 2


def bass(pitch, seconds):
    return tone(hertz(pitch - 12), 2.5, [(1, 1, 1), (2, 0.6, 0.6), (3, 0.3, 0.35), (4, 0.15, 0.2)], 0.012)


def string(pitch, seconds):
    return tone(hertz(pitch - 12), 0.8, [(n, 0.9 / n, 0.24 / n ** 0.7) for n in range(1, 9)], 0.003)


def wood(pitch, seconds):
    return tone(hertz(pitch), 0.4, [(1, 1, 0.09), (3.9, 0.25, 0.025), (9.2, 0.06, 0.008)], 0.0015)


def drum(pitch, seconds):
    """Its depth is for headphones, its skin for a phone's speaker."""
    skin = tone(glide(330, 170, 0.03, 0.5), 0.5, [(1, 0.35, 0.05), (1.6, 0.2, 0.03)], 0.002)
    return tone(glide(125, 54, 0.03, 0.5), 0.5, [(1, 1, 0.11), (2, 0.3, 0.06)], 0.002) + skin


def shaker(pitch, seconds):
    return 0.5 * noise(0.12, 2500, 6000, 0.02, 0.008, 5)


class Piece:
    def __init__(self, chords, beat):
        self.chords, self.beat = chords, beat  # samples
        self.sides = np.zeros((2, len(chords) * 4 * beat))
        self.chance = np.random.default_rng(7)
        self.sample = functools.cache(lambda instrument, pitch, seconds: instrument(pitch, seconds))

    def play(self, instrument, pitch, bar, beat, strength, side=0, beats=1):
        sound = self.sample(instrument, pitch, round(beats * self.beat / RATE, 3))
        play_around(self.sides, round((bar * 4 + beat) * self.beat), sound * strength, side)

    def play_with_echo(self, instrument, pitch, bar, beat, strength, side=0, beats=1):
        self.play(instrument, pitch, bar, beat, strength, side, beats)
        self.play(instrument, pitch, bar, beat + 0.75, 0.25 * strength, -1.5 * side, beats)

    def sing(self, instrument, melody, strength, side=0.1):
        """A melody: the bars' numbers with what begins in them, as beat, pitch and beats."""
        for bar, notes in melody.items():
            for beat, pitch, beats in notes:
                self.play_with_echo(instrument, pitch, bar, beat, strength, side, beats)

    def in_the_open(self, strength, seconds):
        for side, seed in zip(self.sides, (1, 2)):
            answer = echoes(seconds, 2600, seed, 250, 0.02)
            side += strength * np.fft.irfft(np.fft.rfft(side) * np.fft.rfft(answer, side.size), side.size)
        return self.sides


def calm():
    """The camp: a slow bell picks the chords apart, a flute thinks of something."""
    piece = Piece([D, BM, G, A, D, FSM, G, A, EM, A, D, BM, G, D, EM, A, G, D, EM, BM, G, A, D, D, BM, FSM, G, D, EM, G, A, A], 40000)
    for bar, chord in enumerate(piece.chords):
        piece.play(bass, BASS[chord], bar, 0, 0.3)
        for side, pitch in zip((-0.6, 0.6, 0), chord):
            piece.play(pad, pitch, bar, -0.5, 0.045, side, 4)
        quiet = 16 <= bar < 24
        for step, part in enumerate((0, 1, 2, 3, 1, 2, 3, 2)):
            if step and piece.chance.random() < (0.55 if quiet else 0.2):
                continue  # a breath
            strength = (0.26 if step % 4 == 0 else 0.17) * piece.chance.uniform(0.8, 1)
            beat = step / 2 + piece.chance.uniform(0, 0.01)
            piece.play_with_echo(bell, chord[part] + (12 if quiet else 0), bar, beat, strength, 0.4 if step % 2 else -0.4)
    piece.sing(flute, {
        1: [(0, 21, 2), (2, 17, 2)], 3: [(0, 19, 3)], 5: [(0, 21, 1), (1, 24, 3)], 7: [(0, 19, 2), (2, 16, 2)], 8: [(2, 19, 2)],
        9: [(1, 21, 3)], 10: [(2, 17, 2)], 11: [(1, 14, 3)], 12: [(2, 17, 2)], 13: [(0, 21, 4)], 15: [(0, 19, 1), (1, 16, 3)],
        24: [(0, 14, 1), (1, 17, 3)], 25: [(0, 21, 3), (3, 19, 1)], 26: [(0, 17, 2), (2, 14, 2)], 27: [(0, 17, 4)],
        28: [(1, 19, 1), (2, 22, 2)], 29: [(0, 21, 2), (2, 17, 2)], 30: [(0, 19, 4)], 31: [(1, 16, 3)]
    }, 0.17)
    piece.sing(bell, {
        17: [(0, 33, 1), (1.5, 29, 1)], 19: [(0, 26, 1), (1.5, 29, 1)], 21: [(0, 28, 1), (1.5, 31, 1)], 22: [(0, 29, 1), (2, 33, 1)]
    }, 0.13, -0.2)
    return piece.in_the_open(0.35, 2.4)


def fight():
    """The same night, awake: a drum, plucked strings and wood. In its middle it holds its breath."""
    piece = Piece([BM, BM, G, A, BM, BM, EM, FSM, G, A, D, BM, G, EM, FSM, FSM]
                  + [BM, D, G, D, EM, BM, G, FSM, BM, BM, G, A, G, A, BM, FSM], 24000)
    for bar, chord in enumerate(piece.chords):
        for side, pitch in zip((-0.6, 0.6), chord[1:]):
            piece.play(pad, pitch, bar, -1, 0.035, side, 4)
        holds_breath = 16 <= bar < 22
        for beat in () if holds_breath else (0, 1.5, 2, 3.5) if bar % 4 == 3 else (0, 1.5, 2):
            piece.play(drum, 0, bar, beat, 0.42 if beat == 0 else 0.28)
        for step in range(8):
            if not holds_breath or step in (0, 3, 6):
                piece.play(string, BASS[chord] + (12 if step in (3, 6) else 0), bar, step / 2, 0.34 if step % 4 == 0 else 0.22, -0.1)
            if not holds_breath:
                piece.play(shaker, 0, bar, step / 2 + piece.chance.uniform(0, 0.01), 0.07 if step % 2 else 0.04, 0.5)
            if step in (0, 3, 6) or piece.chance.random() < 0.4:
                piece.play(wood, chord[(step + bar) % 3 + 1], bar, step / 2, piece.chance.uniform(0.15, 0.2), 0.45 if step % 2 else -0.45)
    piece.sing(bell, {
        4: [(0, 26, 1), (1.5, 24, 1), (3, 21, 1)], 5: [(0, 17, 1), (1.5, 19, 1), (3, 21, 1)], 6: [(0, 22, 1), (1.5, 19, 1)],
        7: [(0, 21, 1), (2, 16, 1)], 8: [(0, 17, 1), (1.5, 19, 1), (3, 21, 1)], 9: [(0, 24, 1), (2, 21, 1)],
        10: [(0, 21, 1), (1.5, 17, 1)], 11: [(0, 26, 1), (2, 21, 1)], 12: [(0, 22, 1), (1.5, 21, 1), (3, 17, 1)],
        13: [(0, 19, 1), (2, 22, 1)], 14: [(0, 21, 1), (1.5, 16, 1)], 15: [(0, 24, 1), (2, 21, 1)],
        28: [(0, 26, 1), (1.5, 29, 1), (3, 26, 1)], 29: [(0, 24, 1), (2, 28, 1)], 30: [(0, 26, 1), (1.5, 21, 1), (3, 17, 1)],
        31: [(0, 21, 1), (2, 16, 1)]
    }, 0.22)
    piece.sing(flute, {
        16: [(0, 14, 3), (3, 17, 1)], 17: [(0, 21, 4)], 18: [(0, 22, 2), (2, 21, 2)], 19: [(0, 17, 4)], 20: [(0, 19, 3), (3, 17, 1)],
        21: [(0, 14, 4)], 22: [(0, 17, 2), (2, 19, 2)], 23: [(0, 21, 4)], 25: [(0, 14, 1), (1, 17, 1), (2, 21, 2)],
        27: [(0, 19, 1), (1, 21, 1), (2, 24, 2)]
    }, 0.13)
    return piece.in_the_open(0.22, 1.6)


def great_one():
    """Something large in the dark: low strings that never rest, heavy steps, a horn far away."""
    piece = Piece([BM, BM, G, FSM] * 2 + [EM, EM, BM, BM, G, G, FSM, FSM] + [BM, D, EM, BM, G, A, FSM, FSM], 22400)
    for bar, chord in enumerate(piece.chords):
        for side, pitch in zip((-0.6, 0.6), (chord[0], chord[1])):
            piece.play(pad, pitch - 12 if pitch > 8 else pitch, bar, -1, 0.05, side, 4)
        for beat in (0, 0.75, 2, 2.75, 3.5) if bar % 2 else (0, 0.75, 2, 3):
            piece.play(drum, 0, bar, beat, 0.5 if beat in (0, 2) else 0.27)
        for step in range(16):
            pitch = BASS[chord] + (0, 12, 7, 12, 0, 12, 10 if chord in (EM, BM, FSM) else 7, 12)[step % 8]
            strength = (0.3 if step % 4 == 0 else 0.15) * piece.chance.uniform(0.85, 1)
            piece.play(string, pitch, bar, step / 4, strength, 0.25 if step % 2 else -0.25)
            if step % 4 == 2:
                piece.play(shaker, 0, bar, step / 4, 0.07, 0.5)
        if bar >= 8:
            for step in (0, 3, 6, 10, 13):
                piece.play(wood, chord[step % 3 + 1], bar, step / 4, 0.17, 0.5 if step % 2 else -0.5)
    piece.sing(flute, {
        2: [(0, 10, 3), (3, 9, 1)], 3: [(0, 9, 4)], 6: [(0, 14, 3), (3, 10, 1)], 7: [(0, 9, 4)], 16: [(0, 14, 3), (3, 16, 1)],
        17: [(0, 17, 4)], 18: [(0, 19, 3), (3, 17, 1)], 19: [(0, 14, 4)], 20: [(0, 17, 2), (2, 14, 2)], 21: [(0, 16, 4)],
        22: [(0, 21, 4)], 23: [(0, 16, 3)]
    }, 0.17)
    piece.sing(bell, {
        8: [(0, 22, 1), (1.5, 19, 1), (3, 26, 1)], 9: [(0, 22, 1), (2, 19, 1)], 10: [(0, 21, 1), (1.5, 17, 1), (3, 26, 1)],
        11: [(0, 21, 1), (2, 17, 1)], 12: [(0, 22, 1), (1.5, 17, 1), (3, 26, 1)], 13: [(0, 22, 1), (2, 17, 1)],
        14: [(0, 21, 1), (1.5, 16, 1), (3, 24, 1)], 15: [(0, 21, 1), (1, 24, 1), (2, 28, 1)]
    }, 0.2)
    return piece.in_the_open(0.2, 1.6)
