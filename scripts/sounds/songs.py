"""The songs: what each part plays. How it is written: see music.py."""

ROAD = dict(
    step=60 / 132 / 2, steps=8, form=["walk", "hills", "rest", "walk"],
    places={"marimba": 80, "whistle": 50, "steel guitar": 30, "nylon guitar": 40, "flute": 74, "glockenspiel": 96},
    sections={
        "walk": {
            "chords": "G Em C D G Em C,D G",
            "marimba": (115, """D5 . B4 D5 . G5 . . | F#5 . E5 . B4 . . . | C5 . E5 G5 . E5 . C5 | D5 . . . A4 . B4 C5 |
                                D5 . B4 D5 . G5 . A5 | B5 . G5 . E5 . . . | C5 . E5 . D5 . F#5 . | G5 . . . . . . ."""),
            "whistle": (58, """. . . . . . . . | . . . . . . B5 D6 | E6 - - - D6 - C6 - | A5 - - - . . . . |
                               . . . . . . . . | . . . . . . G5 B5 | C6 - - - A5 - - - | B5 - - - . . . ."""),
            "steel guitar": (78, "..#...#.", "G3"), "bass": (77, "1..13.5.", "E1"),
            "kick": (81, "x...x..o"), "clap": (98, "..x...x."), "hat": (78, "xoxoxoxo"), "shaker": (75, "oooxoooo"),
        },
        "hills": {
            "chords": "C G Am Em C G A7 D",
            "trumpet": (72, """E5 - G5 - E5 - C5 . | D5 - B4 - G4 - . . | C5 - E5 - A5 - G5 . | G5 - F#5 - E5 - . . |
                               E5 . G5 . C6 - B5 . | B5 - A5 G5 D5 - . . | C#5 . E5 . A5 - G5 . | F#5 - - - D5 E5 F#5 ."""),
            "marimba": (70, "1.3.2.3.", "C5"), "steel guitar": (70, "#.##.##.", "G3"), "bass": (75, "1.1.3.1.", "E1"),
            "kick": (78, "x..xx..."), "snare": (108, "..x...xo"), "hat": (75, "xoxoxoxx"), "tambourine": (61, "..x...x."),
        },
        "rest": {
            "chords": "Em C G D Em C Am D",
            "flute": (66, """E5 - - - - - G5 - | E5 - - - - - - - | D5 - - - - - B4 - | A4 - - - - - . . |
                             E5 - - - - - G5 - | A5 - - - G5 - E5 - | C5 - - - E5 - - - | D5 - - - - - . ."""),
            "nylon guitar": (78, "12345434", "E3"), "glockenspiel": (85, "......4.........", "G5"),
            "plucked bass": (68, "1-------", "E1"),
        },
    })

SEA = dict(
    step=0.25, steps=6, form=["sail", "waves", "calm", "sail"],
    places={"accordion": 76, "recorder": 52, "nylon guitar": 32, "harp": 90, "strings": 64, "pizzicato": 96},
    sections={
        "sail": {
            "chords": "D A Bm G D A G,A D",
            "accordion": (112, """D5 - E5 F#5 - A5 | E5 - C#5 A4 - . | D5 - E5 F#5 - D5 | B4 - D5 G5 - . |
                                 F#5 - A5 F#5 - D5 | E5 - F#5 E5 - C#5 | B4 - D5 C#5 - E5 | D5 - - - - ."""),
            "pizzicato": (95, "..3..3", "A4"), "nylon guitar": (54, "1.#.##", "D3"), "plucked bass": (73, "1--3--", "E1"),
            "kick": (85, "x....."), "stick": (98, "...x.."), "tambourine": (60, "x.ox.o"), "shaker": (66, "ooxoox"),
        },
        "waves": {
            "chords": "G D Em A G D Em,A D",
            "recorder": (82, """B5 - A5 G5 - B5 | A5 - F#5 D5 - . | G5 - F#5 E5 - G5 | E5 - - A4 - . |
                                B5 - A5 G5 - B5 | A5 - F#5 A5 - . | G5 - E5 C#5 - E5 | D5 - - - - ."""),
            "accordion": (56, "#--#--", "A3"), "nylon guitar": (55, "1.##.#", "D3"), "plucked bass": (70, "1.13.1", "E1"),
            "kick": (75, "x..x.."), "snare": (98, "...x.o"), "tambourine": (50, "x.xx.x"), "shaker": (69, "oxooxo"),
        },
        "calm": {
            "chords": "Bm G D A Bm G Em A",
            "flute": (66, """F#5 - - - - - | D5 - - B4 - - | A4 - - D5 - - | C#5 - - - - . |
                             F#5 - - - - - | G5 - - B5 - - | G5 - - E5 - - | C#5 - - E5 - ."""),
            "harp": (64, "123454", "B2"), "strings": (43, "#-----", "D4"), "plucked bass": (62, "1-----", "E1"),
            "triangle": (56, "x..........."),
        },
    })

RACE = dict(
    step=0.2, steps=8, form=["start", "lead", "breath", "start"],
    places={"lead": 64, "brass": 50, "rock guitar": 34, "clean guitar": 92, "pizzicato": 84, "strings": 60},
    sections={
        "start": {
            "chords": "Em Em C D Em Em C B",
            "lead": (88, """E5 . E5 G5 . E5 D5 E5 | . . B4 D5 E5 - . . | G5 . G5 E5 . C5 D5 E5 | F#5 . D5 . A4 . B4 D5 |
                            E5 . E5 G5 . E5 D5 E5 | . . B5 A5 G5 - E5 . | C5 . E5 G5 . A5 . G5 | F#5 - D#5 - B4 - . ."""),
            "rock guitar": (55, "#.##..#.", "E3"), "synth bass": (79, "11411141", "E1"),
            "kick": (87, "x...x.x."), "snare": (125, "..x...x."), "hat": (85, "xxoxxxox"),
            "crash": (83, "x" + 31 * "."),
        },
        "lead": {
            "chords": "G D Am C G D C B",
            "brass": (82, """B5 - - A5 G5 - D5 . | A5 - - G5 F#5 - D5 . | C5 . E5 . A5 . G5 E5 | G5 - - - E5 - . . |
                             B5 - - A5 G5 - B5 . | D6 - - - A5 - . . | G5 . E5 . C5 . E5 G5 | F#5 - A5 - B5 - - ."""),
            "clean guitar": (66, "1.3.4.3.", "G4"), "rock guitar": (46, "#---#-#.", "E3"),
            "synth bass": (80, "1.11.141", "E1"),
            "kick": (84, "x.x.x..x"), "snare": (110, "..x...xo"), "open hat": (66, ".x.x.x.x"), "crash": (70, "x" + 63 * "."),
        },
        "breath": {
            "chords": "Em C Am B Em C Am B",
            "pizzicato": (93, "1.345.43", "E4"), "strings": (46, "#-------", "E3"), "synth bass": (74, "1.....1.", "E1"),
            "hat": (78, "..x...x."), "kick": (70, "x......."),
            "tom": (120, 56 * "." + "o.ooxxxx"), "low tom": (124, 60 * "." + "x.xx"),
        },
    })
