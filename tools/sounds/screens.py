"""The sounds of screens, in the same key."""
from instruments import bell, wood, body, puff, swell, melody
from synthesis import B3, D4, E4, FS4, A4, D5, E5, FS5, A5, D6, E6
from synthesis import glide, hertz, in_the_open, mix, tone


def click():
    return mix((0, wood(E5, 0.05)), (0, 0.12 * puff(0.008, 800, 3000)))


def sheet():
    return mix(
        (0, swell(puff(0.07, 900, 3800, 4), 0.035)), (0.06, 0.5 * swell(puff(0.05, 1200, 4500, 5), 0.02)), (0.11, 0.25 * wood(D5, 0.05))
    )


def cards():
    return in_the_open(melody(bell, (D5, FS5, A5), 0.1, length=0.5), 0.25, 0.6)


def perk():
    return in_the_open(
        mix((0, bell(D5, 0.7) + 0.7 * bell(A5, 0.7)), (0.08, 0.8 * bell(D6, 0.8)), (0, 0.3 * puff(0.1, 500, 2500))), 0.25, 0.7
    )


def wear():
    return mix((0, swell(puff(0.09, 500, 2200, 6), 0.04)), (0.1, 0.5 * bell(A5, 0.35)))


def improve():
    return in_the_open(mix((0, bell(D5, 0.3)), (0.1, bell(A5, 0.7))), 0.2)


def fuse():
    """Two notes that become one."""
    lower, upper = (tone(glide(hertz(pitch), hertz(A5), 0.09, 1), 1, [(1, 1, 0.3), (2, 0.3, 0.15)], 0.01) for pitch in (D5, E6))
    return in_the_open(mix((0, lower + upper), (0.3, 0.8 * bell(D6, 0.8)), (0.3, 0.5 * bell(FS5, 0.8))), 0.25, 0.7)


def too_little():
    return mix((0, body(300, 210, 0.12, 0.2)), (0.11, 0.8 * body(260, 180, 0.14, 0.2)))


def take():
    return mix((0, 0.5 * bell(E5, 0.15)), (0.045, bell(A5, 0.35)))


def acorn():
    """It rattles, cracks, and light comes out."""
    rattle = mix(*((at, 0.5 * wood(pitch, 0.05)) for at, pitch in ((0, A4), (0.06, D5), (0.12, A4), (0.17, E5), (0.23, A4))))
    return in_the_open(
        mix((0, rattle), (0.31, wood(D5, 0.09)), (0.31, 0.6 * puff(0.03, 900, 3500)), (0.36, melody(bell, (D5, A5, D6), 0.08, length=0.9))),
        0.25,
        0.8,
    )


def new_light():
    return in_the_open(
        mix(
            (0, 0.4 * swell(puff(0.3, 500, 2000), 0.25)),
            (0.1, melody(bell, (D4, A4, D5, A5), 0.12, length=1.1)),
            (0.58, 0.8 * bell(FS5, 1.2)),
        ),
        0.3,
        1,
    )


def won():
    return in_the_open(
        mix((0, melody(bell, (D4, FS4, A4, D5), 0.13, length=0.9)), (0.55, bell(FS5, 1.4) + bell(A5, 1.4) + 0.6 * bell(D5, 1.4))), 0.35, 1.1
    )


def lost():
    return in_the_open(mix((0, melody(bell, (FS4, E4, B3), 0.3, length=1.2)), (0.9, 0.7 * bell(FS4 - 12, 1.5))), 0.35, 1.1, 1600)


def heart():
    beat = mix((0, body(190, 110, 0.2, 0.15)), (0.2, 0.7 * body(170, 100, 0.22, 0.1)))
    return mix(*((at, beat) for at in (0, 1, 2)))


def boat():
    water = mix(*((at, swell(puff(0.22, 300, 1300, seed), 0.15)) for at, seed in ((0, 1), (0.35, 2))))
    creak = tone(glide(250, 330, 0.12, 0.3), 0.3, [(1, 1, 0.1), (2, 0.7, 0.08), (3, 0.5, 0.06), (4, 0.3, 0.04)], 0.05)
    return mix((0, water), (0.12, 0.25 * creak), (0.3, 0.3 * bell(D5, 0.6)))
