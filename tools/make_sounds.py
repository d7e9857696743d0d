#!/usr/bin/env python3
"""Writes the sounds of content/Audio: what they are made of is all here.

    tools/make_sounds.py [FOLDER]     needs oggenc (Debian: vorbis-tools) for the music
"""
import array
import math
import pathlib
import random
import subprocess
import sys
import wave

RATE = 48000
folder = pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else pathlib.Path(__file__).parent.parent / "content/Audio")


def write_wave(path, channels, peak):
    loudest = max(max(map(abs, channel)) for channel in channels)
    samples = array.array("h", [round(value * peak / loudest * 32767) for moment in zip(*channels) for value in moment])
    with wave.open(str(path), "wb") as file:
        file.setnchannels(len(channels))
        file.setsampwidth(2)
        file.setframerate(RATE)
        file.writeframes(samples.tobytes())


def tone(pitch, seconds, partials, attack):
    """A struck or swelling tone. Partials: (multiple of the pitch, strength, seconds to a third of it)."""
    samples = [0.0] * int(seconds * RATE)
    for multiple, strength, fade in partials:
        step = 2 * math.pi * pitch * multiple / RATE
        decay = math.exp(-1 / (fade * RATE))
        for i in range(len(samples)):
            samples[i] += strength * math.sin(step * i)
            strength *= decay
    for i in range(int(attack * RATE)):
        samples[i] *= 0.5 - 0.5 * math.cos(math.pi * i / (attack * RATE))
    release = int(0.3 * seconds * RATE)
    for i in range(release):
        samples[-1 - i] *= 0.5 - 0.5 * math.cos(math.pi * i / release)
    return samples


def hertz(semitones):  # from the A below middle C
    return 220 * 2 ** (semitones / 12)


BEAT = 40000  # samples: 72 beats a minute
D, EM, FSM, G, A, BM = (5, 9, 12, 17), (7, 10, 14, 19), (9, 12, 16, 21), (2, 10, 14, 17), (0, 12, 16, 19), (2, 9, 14, 17)
BASS = {D: -7, EM: -5, FSM: -3, G: -2, A: 0, BM: 2}
BARS = [D, BM, G, A, D, FSM, G, A, EM, A, D, BM, G, D, EM, A]
MELODY = [  # bar, beat, tone, beats
    (1, 0, 21, 2), (1, 2, 17, 2), (3, 0, 19, 3), (5, 0, 21, 1), (5, 1, 24, 3), (7, 0, 19, 2), (7, 2, 16, 2),
    (8, 2, 19, 2), (9, 1, 21, 3), (10, 2, 17, 2), (11, 1, 14, 3), (12, 2, 17, 2), (13, 0, 21, 4), (15, 0, 19, 1), (15, 1, 16, 3),
]


INSTRUMENTS = {
    "bell": lambda pitch: tone(hertz(pitch), 3, [(1, 1, 0.8), (2, 0.55, 0.5), (3, 0.2, 0.25), (4.2, 0.12, 0.1)], 0.006),
    "voice": lambda pitch: tone(hertz(pitch), 4, [(1, 1, 1.6), (2, 0.35, 1), (3, 0.15, 0.6)], 0.05),
    "pad": lambda pitch: tone(hertz(pitch) * 1.002, 5, [(1, 1, 9), (0.996, 0.8, 9), (2, 0.25, 9)], 1.3),
    "bass": lambda pitch: tone(hertz(pitch) / 2, 3.5, [(1, 1, 1.6), (2, 0.3, 0.6)], 0.02),
    "string": lambda pitch: tone(hertz(pitch) / 2, 0.5, [(1, 1, 0.2), (2, 0.5, 0.12), (3, 0.3, 0.07)], 0.004),
    "wood": lambda pitch: tone(hertz(pitch), 0.5, [(1, 1, 0.12), (3.9, 0.3, 0.03), (9.2, 0.1, 0.01)], 0.002),
    "drum": lambda pitch: drum(),
    "shaker": lambda pitch: shaker(),
}


def sheet(length):
    """An empty piece of so many samples, and what plays on it. What sounds on past the end is heard at the beginning, so it repeats without a seam."""
    left, right = array.array("d", bytes(8 * length)), array.array("d", bytes(8 * length))
    known = {}

    def play(instrument, pitch, at, strength, side):
        samples = known.get((instrument, pitch)) or known.setdefault((instrument, pitch), INSTRUMENTS[instrument](pitch))
        in_left, in_right = strength * math.sqrt(0.5 - side / 2), strength * math.sqrt(0.5 + side / 2)
        for i, value in enumerate(samples, at):
            i %= length
            left[i] += value * in_left
            right[i] += value * in_right

    return (left, right), play


def calm():
    channels, play = sheet(len(BARS) * 4 * BEAT)
    chance = random.Random(7)
    for bar, chord in enumerate(BARS):
        start = bar * 4 * BEAT
        play("bass", BASS[chord], start, 0.38, 0)
        for side, pitch in zip((-0.6, 0.6, 0), chord):
            play("pad", pitch, start - BEAT // 2, 0.1, side)
        for step, part in enumerate((0, 1, 2, 3, 1, 2, 3, 2)):
            if step and chance.random() < 0.2:
                continue  # a breath
            at = start + step * BEAT // 2 + chance.randrange(400)
            strength = (0.3 if step % 4 == 0 else 0.2) * chance.uniform(0.8, 1)
            play("bell", chord[part], at, strength, 0.4 if step % 2 else -0.4)
            play("bell", chord[part], at + 3 * BEAT // 4, strength * 0.25, -0.7 if step % 2 else 0.7)  # its echo
    for bar, beat, pitch, beats in MELODY:
        at = (bar * 4 + beat) * BEAT
        play("voice", pitch, at, 0.28 + 0.02 * beats, 0.1)
        play("voice", pitch, at + 3 * BEAT // 2, 0.07, -0.5)
    return channels


def drum():
    samples, phase = [], 0.0
    for i in range(int(0.35 * RATE)):
        seconds = i / RATE
        phase += 2 * math.pi * (52 + 70 * math.exp(-seconds / 0.025)) / RATE
        samples.append(min(1, i / 60) * math.sin(phase) * math.exp(-seconds / 0.09))
    return samples


def shaker():
    chance = random.Random(5)
    samples, before = [], 0.0
    for i in range(int(0.09 * RATE)):
        noise = chance.uniform(-1, 1)
        samples.append((noise - before) * min(1, i / 500) * math.exp(-i / RATE / 0.018))
        before = noise
    return samples


FIGHT_BEAT = 24000  # samples: 120 beats a minute
FIGHT_BARS = [BM, BM, G, A, BM, BM, EM, FSM, G, A, D, BM, G, EM, FSM, FSM]
FIGHT_MELODY = [  # bar, beat, tone
    (4, 0, 26), (4, 1.5, 24), (4, 3, 21), (5, 0, 17), (5, 1.5, 19), (5, 3, 21), (6, 0, 22), (6, 1.5, 19), (7, 0, 21), (7, 2, 16),
    (8, 0, 17), (8, 1.5, 19), (8, 3, 21), (9, 0, 24), (9, 2, 21), (10, 0, 21), (10, 1.5, 17), (11, 0, 26), (11, 2, 21),
    (12, 0, 22), (12, 1.5, 21), (12, 3, 17), (13, 0, 19), (13, 2, 22), (14, 0, 21), (14, 1.5, 16), (15, 0, 24), (15, 2, 21),
]


def fight():
    """The calm piece's night, awake: a drum, plucked strings and wood under the same bells."""
    channels, play = sheet(len(FIGHT_BARS) * 4 * FIGHT_BEAT)
    chance = random.Random(11)
    for bar, chord in enumerate(FIGHT_BARS):
        start = bar * 4 * FIGHT_BEAT
        for side, pitch in zip((-0.6, 0.6), chord[1:]):
            play("pad", pitch, start - FIGHT_BEAT, 0.07, side)
        for beat in (0, 1.5, 2, 3.5) if bar % 4 == 3 else (0, 1.5, 2):
            play("drum", 0, start + int(beat * FIGHT_BEAT), 0.6 if beat == 0 else 0.42, 0)
        for step in range(8):
            at = start + step * FIGHT_BEAT // 2
            play("string", BASS[chord] + (12 if step in (3, 6) else 0), at, 0.42 if step % 4 == 0 else 0.28, -0.1)
            play("shaker", 0, at + chance.randrange(200), 0.09 if step % 2 else 0.05, 0.5)
            if step in (0, 3, 6) or chance.random() < 0.4:
                play("wood", chord[(step + bar) % 3 + 1], at, chance.uniform(0.16, 0.22), 0.45 if step % 2 else -0.45)
    for bar, beat, pitch in FIGHT_MELODY:
        at = int((bar * 4 + beat) * FIGHT_BEAT)
        play("bell", pitch, at, 0.24, 0.1)
        play("bell", pitch, at + 3 * FIGHT_BEAT // 4, 0.06, -0.5)
    return channels


def click():
    wood = tone(hertz(28), 0.06, [(1, 1, 0.008), (2.7, 0.5, 0.004)], 0.0008)
    return [wood]


def hit():
    """A falling thud under a short burst of noise."""
    chance = random.Random(3)
    samples, phase, noise = [], 0.0, 0.0
    for i in range(int(0.25 * RATE)):
        seconds = i / RATE
        phase += 2 * math.pi * (55 + 130 * math.exp(-seconds / 0.03)) / RATE
        noise += 0.25 * (chance.uniform(-1, 1) - noise)
        end = min(1, (0.25 - seconds) / 0.05)
        samples.append(min(1, i / 40) * end * (math.sin(phase) * math.exp(-seconds / 0.07) + 1.2 * noise * math.exp(-seconds / 0.02)))
    return [samples]


folder.mkdir(parents=True, exist_ok=True)
write_wave(folder / "Click.wav", click(), 0.5)
write_wave(folder / "Hit.wav", hit(), 0.8)
for name, piece in (("Calm", calm), ("Fight", fight)):
    written = folder / f"{name}.wav"
    write_wave(written, piece(), 0.6)
    subprocess.run(["oggenc", "--quiet", "--quality", "3", "--serial", "1", "--output", folder / f"{name}.ogg", written], check=True)
    written.unlink()
