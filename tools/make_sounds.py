#!/usr/bin/env python3
"""Writes the music, the sounds of places and the voices of bosses below content: what they are made of is all here.

    tools/make_sounds.py [FOLDER [NAME...]]     needs oggenc (Debian: vorbis-tools) for what repeats
"""
import array
import math
import pathlib
import random
import subprocess
import sys
import wave

RATE = 48000
folder = pathlib.Path(sys.argv[1] if len(sys.argv) > 1 else pathlib.Path(__file__).parent.parent / "content")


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


def mixed(*parts):
    """Sounds that begin at (seconds, strength, samples)."""
    samples = [0.0] * int(max(at * RATE + len(part) for at, strength, part in parts))
    for at, strength, part in parts:
        for i, value in enumerate(part, int(at * RATE)):
            samples[i] += strength * value
    return samples


def noise(length, low, high, seed):
    """What lies between two pitches, in hertz. It repeats without a seam: the filters hear it twice, and so know how it begins."""
    chance = random.Random(seed)
    rough = [chance.uniform(-1, 1) for _ in range(length)]
    low_part, high_part = (1 - math.exp(-2 * math.pi * pitch / RATE) for pitch in (low, high))
    first = second = third = below = 0.0
    samples = []
    for value in rough + rough:
        first += high_part * (value - first)
        second += high_part * (first - second)
        third += high_part * (second - third)
        below += low_part * (third - below)
        samples.append(third - below)
    loud = math.sqrt(sum(value * value for value in samples[length:]) / length)
    return [value / loud for value in samples[length:]]


def breeze(channels, low, high, strength, swells, seed):
    """Wind or water that comes and goes so many times."""
    length = len(channels[0])
    for side, channel in enumerate(channels):
        for i, value in enumerate(noise(length, low, high, seed + side)):
            channel[i] += value * strength * (0.65 + 0.35 * math.sin(2 * math.pi * (swells * i / length + side / 5)))


def struck(pitch, fade, *partials):  # in hertz and seconds
    return tone(pitch, fade * 5, [(1, 1, fade), *((multiple, strength, fade / multiple) for multiple, strength in partials)], 0.001)


def sliding(start, end, seconds, partials, rough=0):
    """From one pitch to another; rough trembles so many times a second."""
    samples, phase = [], 0.0
    for i in range(int(seconds * RATE)):
        part = i / (seconds * RATE)
        phase += 2 * math.pi * start * (end / start) ** part / RATE
        loud = min(1, part * 12) * (1 - part) ** 1.5 * (1 - 0.5 * (rough > 0) * (1 + math.sin(2 * math.pi * rough * i / RATE)) / 2)
        samples.append(loud * sum(strength * math.sin(phase * multiple) for multiple, strength in partials))
    return samples


def cricket():
    pulse = [math.sin(2 * math.pi * 4200 * i / RATE) * math.sin(math.pi * i / 900) for i in range(900)]
    return mixed(*((0.034 * i, 1, pulse) for i in range(4)))


def croak():
    return sliding(190, 150, 0.35, [(1, 1), (2, 0.7), (3, 0.5), (5, 0.2)], 34)


def drip():
    drop = sliding(700, 1500, 0.05, [(1, 1)])
    return mixed(*((0.31 * i, 0.45 ** i, drop) for i in range(4)))


def crackle():
    chance = random.Random(9)
    return [chance.uniform(-1, 1) * math.exp(-i / 70) for i in range(500)]


INSTRUMENTS |= {
    "cricket": lambda pitch: cricket(),
    "frog": lambda pitch: croak(),
    "drip": lambda pitch: drip(),
    "crackle": lambda pitch: crackle(),
    "glass": lambda pitch: tone(hertz(pitch), 5, [(1, 1, 1.4), (2.76, 0.3, 0.5), (5.4, 0.1, 0.2)], 0.01),
    "deep": lambda pitch: tone(hertz(pitch) / 2, 9, [(1, 1, 9), (1.004, 0.8, 9), (2, 0.45, 9), (3, 0.25, 6)], 3),
    "gong": lambda pitch: tone(hertz(pitch) / 4, 7, [(1, 1, 3), (1.48, 0.6, 2), (2.1, 0.5, 1.2), (2.9, 0.3, 0.7), (4.3, 0.15, 0.4)], 0.03),
}


def scattered(play, length, instrument, often, strength, pitches=(0,), seed=1):
    """About so many seconds apart, from here and there."""
    chance, at = random.Random(seed), 0.0
    while at < length:
        play(instrument, chance.choice(pitches), int(at), strength * chance.uniform(0.5, 1), chance.uniform(-0.8, 0.8))
        at += often * RATE * chance.uniform(0.4, 1.6)


PLACE = 24 * RATE  # samples: how long it takes until a place repeats itself


def pond():
    channels, play = sheet(PLACE)
    breeze(channels, 250, 700, 0.05, 3, 21)
    scattered(play, PLACE, "cricket", 0.8, 0.12, seed=2)
    scattered(play, PLACE, "frog", 5, 0.12, seed=3)
    scattered(play, PLACE, "drip", 4, 0.16, seed=4)
    return channels


def hollow():
    channels, play = sheet(PLACE)
    breeze(channels, 50, 170, 0.07, 2, 31)
    scattered(play, PLACE, "drip", 1.7, 0.3, seed=5)
    scattered(play, PLACE, "glass", 4, 0.09, (14, 17, 21, 26), seed=6)
    return channels


def ruins():
    channels, play = sheet(PLACE)
    breeze(channels, 250, 520, 0.07, 4, 41)
    breeze(channels, 700, 1000, 0.012, 3, 43)
    scattered(play, PLACE, "glass", 3.2, 0.1, (21, 24, 26, 29, 33), seed=7)
    return channels


def camp():
    channels, play = sheet(PLACE)
    breeze(channels, 80, 300, 0.04, 5, 51)
    scattered(play, PLACE, "crackle", 0.12, 0.25, seed=8)
    scattered(play, PLACE, "cricket", 1.4, 0.04, seed=9)
    return channels


def boss():
    """Without a beat, so that it can lie over the fight: its ground tone, a fifth, and what doesn't fit between them."""
    channels, play = sheet(32 * RATE)
    breeze(channels, 30, 80, 0.12, 4, 61)
    for second in range(0, 32, 8):
        play("deep", 2, second * RATE, 0.5, -0.2)
        play("deep", -3, (second + 3) * RATE, 0.3, 0.3)
        play("gong", 2, second * RATE, 0.7, 0)
        play("deep", 15 if second % 16 else 13, (second + 5) * RATE, 0.14, -0.5 if second % 16 else 0.5)
    return channels


def creak():
    return [mixed((0, 1, struck(120, 0.05, (2.3, 0.6), (4.2, 0.4))), (0.02, 0.4, struck(310, 0.02, (1.7, 0.5))))]


def timber():
    """It cracks faster and faster, and falls."""
    cracks, at, wait = [], 0.0, 0.16
    while wait > 0.02:
        cracks.append((at, 0.5 + at, struck(170 - 60 * at, 0.03, (2.3, 0.7), (5.1, 0.5))))
        at, wait = at + wait, wait * 0.82
    fall = [value * min(1, i / 900) * math.exp(-i / RATE / 0.35) for i, value in enumerate(noise(int(1.2 * RATE), 40, 300, 71))]
    return [mixed(*cracks, (at, 0.5, fall), (at, 1.4, drum()))]


REED = [(1, 1), (2, 0.8), (3, 0.6), (4, 0.35), (5, 0.2)]


def squawk():
    return [sliding(640, 430, 0.17, REED, 70)]


def heron_cry():
    cry = sliding(720, 300, 0.5, REED, 55)
    return [mixed((0, 1, cry), (0.38, 0.7, sliding(600, 240, 0.7, REED, 45)), (0.62, 0.25, cry))]


def clack():
    return [mixed((0, 1, struck(820, 0.018, (1.9, 0.6), (3.3, 0.3))), (0.035, 0.4, struck(980, 0.012, (1.9, 0.6))))]


def squelch():
    wet = [value * math.exp(-i / RATE / 0.05) for i, value in enumerate(noise(int(0.2 * RATE), 300, 1400, 81))]
    return [mixed((0, 1, sliding(120, 340, 0.13, [(1, 1), (2, 0.3)], 40)), (0.01, 0.25, wet))]


SOUNDS = {  # its loudest moment, and what it is
    "Audio/Click.wav": (0.5, click), "Audio/Hit.wav": (0.8, hit),
    "Audio/Calm.ogg": (0.6, calm), "Audio/Fight.ogg": (0.6, fight), "Audio/Boss.ogg": (0.6, boss),
    "Audio/Camp.ogg": (0.6, camp), "Audio/Pond.ogg": (0.6, pond), "Audio/Hollow.ogg": (0.6, hollow), "Audio/Ruins.ogg": (0.6, ruins),
    "Battle/Sounds/Creak.wav": (0.6, creak), "Battle/Sounds/Timber.wav": (0.7, timber), "Battle/Sounds/Squawk.wav": (0.5, squawk),
    "Battle/Sounds/HeronCry.wav": (0.6, heron_cry), "Battle/Sounds/Clack.wav": (0.5, clack), "Battle/Sounds/Squelch.wav": (0.6, squelch),
}
for name, (peak, make) in SOUNDS.items():
    path = folder / name
    if sys.argv[2:] and path.stem not in sys.argv[2:]:
        continue
    path.parent.mkdir(parents=True, exist_ok=True)
    written = path.with_suffix(".wav")
    write_wave(written, make(), peak)
    if path.suffix == ".ogg":
        quality = "3" if make in (calm, fight) else "-1"
        subprocess.run(["oggenc", "--quiet", "--quality", quality, "--serial", "1", "--output", path, written], check=True)
        written.unlink()
