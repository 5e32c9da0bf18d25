"""What sounds are made of: blows on things that ring, engines, voices, noise, and how loud it all is.

A sound is an array of samples. Filters work in a circle, so a loop has no seam that would have to be hidden.
"""
import numpy as np

RATE = 32000


def count(seconds):
    return round(seconds * RATE)


def curve(points, samples):
    """A value, or one for each sample between (share of the length, value) points."""
    if np.isscalar(points):
        return np.full(samples, float(points))
    shares, values = zip(*points)
    return np.interp(np.linspace(0, 1, samples), shares, values)


def noise(seconds, seed):
    return np.random.default_rng(seed).standard_normal(count(seconds))


def tone(seconds, pitch, loud=1, overtones=(1,)):
    """Hertz and loudness may be curves; the overtones follow the pitch."""
    turns = np.cumsum(curve(pitch, count(seconds))) / RATE
    wave = sum(part * np.sin(2 * np.pi * turns * (i + 1)) for i, part in enumerate(overtones))
    return wave * curve(loud, len(wave))


def fade(samples, seconds, rise=0.002):
    """Sinks to a third in so many seconds, after a short rise."""
    time = np.arange(len(samples)) / RATE
    return samples * np.exp(-time / seconds) * np.clip(time / rise, 0, 1)


def mix(*parts):
    """Each part is an array, or (its start in seconds, an array)."""
    parts = [part if isinstance(part, tuple) else (0, part) for part in parts]
    out = np.zeros(max(count(start) + len(part) for start, part in parts))
    for start, part in parts:
        out[count(start):count(start) + len(part)] += part
    return out


def shape(samples, bands, loops=False):
    """`bands` gives decibels at some pitches, with straight lines between them."""
    padded = samples if loops else np.concatenate([samples, np.zeros(RATE // 2)])
    pitch = np.log2(np.fft.rfftfreq(len(padded), 1 / RATE) + 1)
    gain = np.interp(pitch, np.log2(np.array(list(bands)) + 1), list(bands.values()))
    return np.fft.irfft(np.fft.rfft(padded) * 10 ** (gain / 20), len(padded))[:len(samples)]


def struck(blows, tones):
    """What rings like `tones` after `blows`."""
    size = len(blows) + len(tones)
    return np.fft.irfft(np.fft.rfft(blows, size) * np.fft.rfft(tones, size), size)[:len(blows)]


# Things that are hit

MATERIALS = {  # hertz from and to, number of tones, seconds that the lowest rings, how fast high ones fade, noise
    "metal": (170, 6500, 44, 0.34, 0.45, 0.5),
    "plate": (420, 9000, 26, 0.5, 0.4, 0.2),
    "wood": (190, 3400, 18, 0.05, 0.5, 0.55),
    "glass": (1900, 12000, 30, 0.16, 0.3, 0.25),
    "stone": (110, 2600, 26, 0.045, 0.5, 0.9),
    "body": (90, 2200, 18, 0.045, 0.35, 0.9),
}


def body_of(material, dice, size=1.0):
    """The uneven tones in which a thing of this material rings; twice the size is an octave lower."""
    low, high, tones, ring, damping, _ = MATERIALS[material]
    time = np.arange(count(min(1.2, 6 * ring * size))) / RATE
    out = np.zeros(len(time))
    for pitch in np.geomspace(low, high, tones) * dice.uniform(0.93, 1.07, tones):
        fading = ring * size * (low / pitch) ** damping
        strength, phase = dice.uniform(0.3, 1), dice.uniform(0, 6)
        out += strength * np.exp(-time / fading) * np.sin(2 * np.pi * pitch / size * time + phase)
    return out / np.sqrt(np.mean(out[:RATE // 20] ** 2))


def crash(material, seed, seconds=0.6, blows=12, spread=0.09, size=1.0, thump=0.0, bits=0, bits_of=None):
    """Many small blows at once, a thump below them, and bits that fall afterwards."""
    dice = np.random.default_rng(seed)
    hits = np.zeros(count(seconds))
    starts = np.concatenate([[0], np.sort(dice.uniform(0, 1, blows - 1) ** 2 * spread)])
    hits[(starts * RATE).astype(int)] = dice.uniform(0.35, 0.8, blows) * np.exp(-starts / spread)
    hits[0] = 1.2
    burst = fade(dice.standard_normal(len(hits)), 0.03 + spread / 2, 0.001)
    low, high = MATERIALS[material][:2]
    burst = shape(burst, {low / 4 / size: -30, low / size: -4, 900: 0, high / size: -6, 3 * high / size: -30})
    out = struck(hits, body_of(material, dice, size)) + 2 * MATERIALS[material][5] * burst
    if thump:
        out += 3 * thump * fade(tone(seconds, [(0, 170 / size), (0.12, 90 / size), (1, 48)]), 0.07 * size)
    later = np.zeros(len(hits))
    for start in dice.uniform(0.1, 0.75, bits) * seconds:
        later[int(start * RATE)] = dice.uniform(0.1, 0.4) * (1 - start / seconds)
    if bits:
        out += struck(later, body_of(bits_of or material, dice, 0.45 * size))
    out[:10] *= np.linspace(0, 1, 10)
    return fade_out(echo(out, dice), 0.08)


def echo(samples, dice):
    """The walls of a street."""
    out = samples.copy()
    for delay, part in zip(dice.uniform(0.03, 0.11, 4), (0.16, 0.12, 0.09, 0.06)):
        start = int(delay * RATE)
        if start < len(out):
            out[start:] += part * samples[:len(out) - start]
    return out


def fade_out(samples, seconds):
    samples = samples.copy()
    last = min(count(seconds), len(samples))
    samples[len(samples) - last:] *= np.linspace(1, 0, last) ** 2
    return samples


# Engines

def engine(strokes, cylinders, seed, pipe=1.0, rough=0.5, hiss=0.25, seconds=1.2, bright=1.0):
    """So many strokes a second; each cylinder has its own strength and lateness, and all blow through one pipe."""
    dice = np.random.default_rng(seed)
    total = max(1, round(strokes * seconds / cylinders)) * cylinders
    size = count(seconds)
    strength, late = dice.uniform(0.8, 1.2, cylinders), dice.uniform(-0.04, 0.04, cylinders)
    starts = (np.arange(total) + np.tile(late, total // cylinders) + dice.normal(0, 0.006, total)) % total / total
    power = np.tile(strength, total // cylinders) * dice.normal(1, 0.05, total)
    order = np.arange(size // 2 + 1)
    hertz = order / seconds
    blows = (power[:, None] * np.exp(-2j * np.pi * starts[:, None] * order)).sum(0)
    ringing = 0.4 / (1 + 1j * hertz / 120)
    for pitch, part, sharp in ((95, 0.8, 2), (210, 0.9, 2.5), (430, 1, 3), (900, 0.9 * bright, 4),
                               (1700, 0.65 * bright, 5), (3100, 0.35 * bright, 5)):
        share = hertz / (pitch * pipe)
        ringing = ringing + part * 1j * share / sharp / (1 - share ** 2 + 1j * share / sharp)
    pulses = np.fft.irfft(blows * ringing / (1 + (hertz / 5000) ** 4), size)
    pulses /= np.std(pulses)
    swell = np.fft.irfft(blows / (1 + 1j * hertz / strokes) / (1 + (hertz / (12 * strokes)) ** 2), size)
    swell = np.clip(swell / np.abs(swell).max(), 0, None)
    air = shape(dice.standard_normal(size), {100: -40, 500 * pipe: 0, 2500: -3, 6000: -14, 15000: -40}, loops=True)
    mixed = np.tanh((0.2 + 0.8 * rough) * (pulses + 4 * hiss * swell * air / np.std(air)))
    return shape(mixed, {20: -30, 45: -3, 90: 0, 4000: 0, 9000: -14, 15000: -40}, loops=True)


def hum(pitches, seconds=1.2, beat=3):
    """Even tones that fit the loop; `pitches` gives hertz and strength. Their strength swings a little."""
    time = np.arange(count(seconds)) / RATE
    out = np.zeros(len(time))
    for i, (pitch, part) in enumerate(pitches):
        swing = 1 + 0.2 * np.sin(2 * np.pi * (round(beat * seconds) + i) / seconds * time + i)
        out += part * swing * np.sin(2 * np.pi * round(pitch * seconds) / seconds * time + 2.1 * i * i)
    return out


def wind(seconds, seed, bands, swing=0.15):
    """Noise that goes round in a circle and swells a little."""
    time = np.arange(count(seconds)) / count(seconds)
    air = shape(noise(seconds, seed), bands, loops=True)
    return air * (1 + swing * np.sin(2 * np.pi * time) + 0.6 * swing * np.sin(6 * np.pi * time + 1))


# Voices

VOWELS = {  # the three pitches that a mouth lets through best
    "a": (850, 1300, 2800), "e": (560, 1900, 2700), "i": (330, 2300, 3100), "o": (520, 900, 2700),
    "u": (350, 800, 2500), "m": (260, 1100, 2300),
}


def voice(seconds, pitch, vowels, loud, seed=0, mouth=1.0, breath=0.06, tremble=0.0):
    """`vowels` gives (share of the length, vowel) points; a smaller mouth than 1 is a larger one's octave."""
    dice = np.random.default_rng(seed)
    size = count(seconds)
    time = np.arange(size) / RATE
    wobble = np.interp(time, np.linspace(0, seconds, 12), dice.normal(0, 0.012, 12))
    hertz = curve(pitch, size) * (1 + wobble + tremble * np.sin(2 * np.pi * 9 * time))
    turns = np.cumsum(hertz) / RATE
    formants = [curve([(share, VOWELS[vowel][i] * mouth) for share, vowel in vowels], size) for i in range(3)]

    def passes(at):
        return sum(part / (1 + ((at - peak) / (width * mouth)) ** 2)
                   for peak, part, width in zip(formants, (1, 0.65, 0.35), (90, 120, 180))) + 0.015

    out = np.zeros(size)
    for overtone in range(1, int(9000 / hertz.min())):
        at = hertz * overtone
        out += passes(at) * np.sin(2 * np.pi * turns * overtone) * (at < 9000) / overtone ** 0.6
    air = shape(dice.standard_normal(size), {300: -40, 1200: -6, 3000: 0, 7000: -8, 14000: -30})
    return (out + breath * 4 * air) * curve(loud, size)


# Loudness

def ear(hertz):
    """How well pitches are heard: the K curve of ITU-R BS.1770, from its two filters at 48 kHz."""
    z = np.exp(-2j * np.pi * hertz / 48000)
    shelf = (np.polyval([1.19839281085285, -2.69169618940638, 1.53512485958697], z)
             / np.polyval([0.73248077421585, -1.69065929318241, 1], z))
    return shelf * np.polyval([1, -2, 1], z) / np.polyval([0.99007225036621, -1.99004745483398, 1], z)


def loudness(samples):
    """LUFS of the loudest 0.4 seconds; ten less sounds half as loud."""
    window = count(0.4)
    padded = np.concatenate([samples, np.zeros(window)])
    heard = np.fft.irfft(np.fft.rfft(padded) * ear(np.fft.rfftfreq(len(padded), 1 / RATE)), len(padded))
    energy = np.concatenate([[0], np.cumsum(heard ** 2)])
    return -0.691 + 10 * np.log10(max(1e-12, ((energy[window:] - energy[:-window]) / window).max()))


def levelled(samples, goal):
    """As loud as wanted; peaks are bent instead of cut off, and leave room for what sounds at the same time."""
    top = 0.97 if goal > -12 else 0.6
    samples = samples / np.abs(samples).max()
    low, high = 0.001, 300.0
    for _ in range(24):
        gain = (low * high) ** 0.5
        low, high = (gain, high) if loudness(bent(gain * samples, top)) < goal else (low, gain)
    return bent(gain * samples, top)


def bent(samples, top):
    size = np.abs(samples) / top
    return top * np.where(size < 0.5, size, 0.5 + 0.5 * np.tanh(2 * size - 1)) * np.sign(samples)
