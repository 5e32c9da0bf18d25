"""What stands beside the road or flies over it, as entries of its template."""
import math
import random

from roads.effects import LONG_FLIGHT
from roads.way import RUN_OUT

NEAR = 16  # metres from the middle of the road to the first plants


def rounded(numbers):
    return [round(number, 3) + 0 for number in numbers]


def placed(template, name, at, turn=0, scale=None):
    entry = {"template": template, "name": name, "at": rounded(at), "turn": rounded((0, turn, 0))}
    if scale:
        entry["scale"] = round(scale, 2)
    return entry


def landmarks(road, recipe):
    """Something big ahead of each straight, behind the bend at its end."""
    entries, way = [], 0
    looks = recipe["landmarks"]
    for piece, following in zip(road.pieces, road.pieces[1:]):
        way += piece["length"]
        if way > road.round or piece["turn"] or abs(following["turn"]) < 50 or piece["length"] < 35:
            continue
        x, _, z, heading = road.at(way)
        ahead = (math.sin(math.radians(heading)), math.cos(math.radians(heading)))
        template, scale, room = looks[len(entries) % len(looks)]
        for far in range(45 + room, 260, 10):
            at = x + far * ahead[0], z + far * ahead[1]
            if road.is_free(*at, 14 + room):
                name = f"{template.split('/')[-1]} ahead {len(entries) + 1}"
                entries.append(placed(template, name, (at[0], 0, at[1]), heading, scale))
                break
    return entries


def plants(name, road, kinds, ends):
    """None where a kart comes to lie after a crash."""
    chance = random.Random(name)
    lying = [road.at(way + ahead)[::2] for way in ends for ahead in (10, 30, 50)]
    xs, _, zs, _ = zip(*map(road.at, range(0, int(road.length) + RUN_OUT, 20)))
    entries = []
    while len(entries) < 130:
        x, z = chance.uniform(min(xs) - 60, max(xs) + 60), chance.uniform(min(zs) - 40, max(zs) + 60)
        is_near = len(entries) < 60  # along the road, where they rush by: small, so that none reaches over it
        if is_near:
            _, y, _, _ = road.at(way := chance.uniform(0, road.length))
            x, _, z = road.beside(way, chance.choice((-1, 1)) * chance.uniform(NEAR + 2 * y, NEAR + 2 * y + 10))
        if any(math.hypot(x - a, z - b) < 24 for a, b in lying):
            continue
        if road.is_free(x, z, NEAR - 0.5 if is_near else 22):
            kind, turn = chance.choice(kinds), chance.randrange(0, 360, 15)
            scale = chance.uniform(0.7, 1.1) if is_near else chance.uniform(1, 2)
            entries.append(placed(kind, f"Plant {len(entries) + 1}", (x, 0, z), turn, scale))
    return entries


def rows(road, kinds):
    entries = []
    for thing, every, aside in kinds:
        ways = range(int(road.race(0)) + 30, int(road.round) - 20, every)
        for way in (way for way in ways if not any(a - 30 < way < b + 10 for a, b in road.gaps)):
            for side in (-1, 1) if aside else (0,):
                turn = road.at(way)[3] + (180 if side > 0 else 0)
                name = f"{thing.split('/')[-1]} in row {len(entries) + 1}"
                entries.append(placed(thing, name, road.beside(way, side * aside), turn))
    return entries


def jumps(road, lap=1):
    """The volumes before, at the beginning and at the end of each gap of a lap. Each works once."""
    entries = []
    for i, (begin, end) in enumerate(road.gaps):
        if (begin < road.round) != (lap == 1):
            continue
        landed = road.gaps[i - 1][1] + 1 if i else 0
        for kind, way in ("Ready", max(begin - 25, landed)), ("Off", begin - 1), ("Landed", end - 1):
            entries.append(placed(f"Race/Jump{kind}", f"{kind} {i + 1}", road.at(way)[:3], road.at(way)[3]))
    return entries


def flights(road, recipe):
    """What makes a long way through the air great: a hoop and slow motion at its height, something huge below."""
    shortest = LONG_FLIGHT + 25 if road.length == road.round else LONG_FLIGHT - 1
    gaps = [gap for gap in road.gaps if gap[1] - gap[0] > shortest and gap[1] < road.round]
    for i, (begin, end) in enumerate(gaps):
        x, y, z, heading = road.at((begin + end) / 2)
        yield placed("Race/Flight", f"Flight {i + 1}", (x, y, z), heading)
        yield placed(recipe.get("below", "Race/Below"), f"Below {i + 1}", (x, 0, z), heading)
