"""Notes as text, played by a synthesizer: short jingles and the songs.

A song has sections. In each, every part says per bar what it plays, one sign for each step:
    tune parts   notes such as F#5, "-" holds the last one, "." is a rest
    chord parts  "#" the whole chord, 1 to 6 one of its notes from the first one up; the pattern repeats
    drums        "x" loud, "o" soft; the pattern repeats
"""
import pathlib
import struct
import subprocess
import tempfile
import wave

import numpy as np

from waves import RATE

FONT = "/usr/share/sounds/sf3/MuseScore_General_Lite.sf3"
TICKS = 480  # in a beat; a beat of the file is always half a second
INSTRUMENTS = {
    "piano": 0, "celesta": 8, "glockenspiel": 9, "vibraphone": 11, "marimba": 12, "xylophone": 13, "bells": 14,
    "accordion": 21, "nylon guitar": 24, "steel guitar": 25, "clean guitar": 27, "rock guitar": 29, "bass": 33,
    "plucked bass": 32, "synth bass": 38, "strings": 48, "harp": 46, "pizzicato": 45, "timpani": 47, "brass": 61,
    "trumpet": 56, "flute": 73, "recorder": 74, "whistle": 78, "lead": 81, "woodblock": 115, "taiko": 116,
}
DRUMS = {"kick": 36, "stick": 37, "snare": 38, "clap": 39, "hat": 42, "open hat": 46, "crash": 49, "tom": 45,
         "low tom": 41, "tambourine": 54, "shaker": 70, "cowbell": 56, "triangle": 81}
DRUM_CHANNEL = 9


def key_of(note):
    """Middle C is C4."""
    return "C D EF G A B".index(note[0]) + ("#" in note) - ("b" in note[1:]) + 12 * (int(note[-1]) + 1)


def chord(name, lowest):
    """The notes of G, Em or A7 from `lowest` upwards, and the first that names the chord."""
    root = key_of(name.rstrip("m7") + "0")
    kind = name[2 if "#" in name else 1:]
    steps = {"": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10)}[kind]
    return [key for key in range(lowest, lowest + 36) if (key - root) % 12 in steps], lowest + (root - lowest) % 12


# From notes to samples

def number(value):
    """A length as MIDI files write it: seven bits a byte."""
    out = [value & 127]
    while value := value >> 7:
        out.insert(0, value & 127 | 128)
    return bytes(out)


def midi(notes, places):
    """`notes`: (instrument, start and length in seconds, key, strength up to 127)."""
    names = sorted({note[0] for note in notes if note[0] != "drums"})
    channels = {name: i + (i >= DRUM_CHANNEL) for i, name in enumerate(names)} | {"drums": DRUM_CHANNEL}
    events = [(0, 0, bytes([0xC0 | channels[name], INSTRUMENTS[name]])) for name in names]
    events += [(0, 1, bytes([0xB0 | channels[name], 10, place])) for name, place in places.items() if name in channels]
    for name, start, length, key, strength in notes:
        events.append((round(start * 2 * TICKS), 3, bytes([0x90 | channels[name], key, int(strength)])))
        events.append((round((start + length) * 2 * TICKS), 2, bytes([0x80 | channels[name], key, 0])))
    track, now = b"", 0
    for at, _, data in sorted(events):
        track += number(at - now) + data
        now = at
    track += number(2 * TICKS) + b"\xff\x2f\x00"
    return b"MThd" + struct.pack(">IHHH", 6, 0, 1, TICKS) + b"MTrk" + struct.pack(">I", len(track)) + track


def play(notes, rate=RATE, room=False, places={}):
    """Both channels of what the synthesizer makes of the notes."""
    with tempfile.TemporaryDirectory() as folder:
        score, sound = pathlib.Path(folder) / "notes.mid", pathlib.Path(folder) / "notes.wav"
        score.write_bytes(midi(notes, places))
        subprocess.run(["fluidsynth", "-niq", "-R", str(int(room)), "-C", "0", "-g", "0.5", "-r", str(rate), "-T", "wav",
                        "-O", "s16", "-F", str(sound), FONT, str(score)], check=True, stdout=subprocess.DEVNULL)
        with wave.open(str(sound)) as file:
            return np.frombuffer(file.readframes(file.getnframes()), "<i2").reshape(-1, 2) / 32768


def jingles(scores, room=4.0):
    """`scores` by name: lines of (instrument, seconds a step, notes, strength). All are played in one go."""
    notes = []
    for i, lines in enumerate(scores.values()):
        for instrument, step, text, strength in lines:
            for at, held, names in spelled(text):
                for name in names.split("+"):
                    key = DRUMS[name] if instrument == "drums" else key_of(name)
                    notes.append((instrument, i * room + at * step, held * step, key, strength))
    sound = play(notes).mean(1)
    size = int(room * RATE)
    return {name: cut(sound[i * size:(i + 1) * size]) for i, name in enumerate(scores)}


def cut(samples):
    """Without the silence around it."""
    heard = np.flatnonzero(np.abs(samples) > 0.01 * np.abs(samples).max())
    out = samples[heard[0]:heard[-1] + 1].copy()
    last = min(len(out), RATE // 20)
    out[-last:] *= np.linspace(1, 0, last)
    return out


def spelled(text):
    """Start, length and name of each note, in steps."""
    out = []
    for at, sign in enumerate(text.replace("|", " ").split()):
        if sign == "-" and out:
            out[-1][1] += 1
        elif sign not in ".-":
            out.append([at, 1, sign])
    return out


# Songs

def song(step, steps, form, sections, places):
    """One round after which it can begin anew: the second of two, so it starts with the echo of the first."""
    notes, bars = [], 0
    for section in form * 2:
        lines = sections[section]
        chords = lines["chords"].split()
        for name, (strength, *text) in ((name, line) for name, line in lines.items() if name != "chords"):
            instrument = name.split("/")[0]
            if instrument in DRUMS:
                found = drummed(text[0], len(chords) * steps)
                found = [("drums", at, 1, DRUMS[instrument], strength * loud) for at, loud in found]
            elif len(text) == 2:
                found = [(instrument, at, held, key, strength)
                         for at, held, key in accompanied(chords, steps, text[0], text[1])]
            else:
                found = [(instrument, at, held, key_of(note), strength) for at, held, note in spelled(text[0])]
            for player, at, held, key, loud in found:
                accent = 1.1 if at % steps == 0 else 1.0 if at % 2 == 0 else 0.9
                notes.append((player, (bars * steps + at) * step, held * step * 0.95, key, min(127, loud * accent)))
        bars += len(chords)
    rate = 44100
    size = round(bars * steps * step * rate) // 2
    sound = play(notes, rate, room=True, places=places)
    return sound[size:2 * size], sound[:size], rate


def drummed(pattern, length):
    pattern = pattern.replace(" ", "")
    return [(at, {"x": 1, "o": 0.6}[pattern[at % len(pattern)]])
            for at in range(length) if pattern[at % len(pattern)] != "."]


def accompanied(chords, steps, pattern, lowest):
    """A bar can have two chords: "G,A"."""
    out, pattern = [], pattern.replace(" ", "")
    for at in range(len(chords) * steps):
        names = chords[at // steps].split(",")
        keys, first = chord(names[at % steps * len(names) // steps], key_of(lowest))
        sign = pattern[at % len(pattern)]
        if sign == "-":
            for note in out:
                note[1] += note[0] + note[1] == at
        elif sign == "#":
            out += [[at, 1, key] for key in keys[:4]]
        elif sign != ".":
            out.append([at, 1, [key for key in keys if key >= first][int(sign) - 1]])
    return out
