"""Those who cheer beside the road."""
import math
import random

from roads.effects import bends_of
from roads.shapes import Mesh, add_body, add_round
from roads.way import RAIL

STEPS = [(1.2, 1.0), (2.7, 2.1), (4.2, 3.2)]  # of a stand: metres outwards and up


def add_fan(mesh, kind, clothes, road, way, x, up, chance):
    """Somebody who cheers, or something that sways."""
    at = road.beside(way, x, up)
    turn = math.pi / 4 - math.radians(road.at(way)[3])
    size = chance.uniform(0.9, 1.15)
    part = chance.choice(clothes)
    if kind == "balloon":
        up = chance.uniform(1.5, 6)
        add_body(mesh, part, at, up, up + 0.9 * size, 0.3, turn, 2.6)
        add_body(mesh, part, at, up + 0.9 * size, up + 1.6 * size, 0.78, turn, 0.5)
        add_body(mesh, "White", at, up - 2, up, 0.03, turn)
        return
    skin = {"person": "Skin", "glow": "Skin", "alien": "Green"}.get(kind, part)
    big = 1.3 if kind == "alien" else 1.15 if kind == "bear" else 1

    def add_rings(part, *rings):
        add_round(mesh, part, at, turn, [(height * size, radius * size) for height, radius in rings])

    add_rings(part, (0, 0.36), (0.55, 0.48), (1.05, 0.4), (1.22, 0.12))
    add_rings(skin, (1.15, 0.2 * big), (1.2 + 0.18 * big, 0.34 * big), (1.2 + 0.42 * big, 0.32 * big),
              (1.2 + 0.6 * big, 0.001))
    if kind in ("person", "glow"):
        hair = chance.choice(("Black", "DarkWood", "Wood", "Yellow"))
        add_rings(hair, (1.5, 0.37), (1.72, 0.33), (1.88, 0.001))

    def front(part, corners):
        mesh.add(part, *(road.beside(way - 0.45 * size, x + a * size, up + b * size) for a, b in corners))

    for side in (-1, 1):
        arm = [(0.3, 0.85), (0.75, 1.75), (0.95, 1.7), (0.45, 0.75)]
        corners = [(side * a, b) for a, b in arm]
        front("Neon" if kind == "glow" else skin, corners if side > 0 else corners[::-1])
        if kind == "bear":
            front(part, [(side * 0.3 + a, b) for a, b in ((-0.14, 1.65), (-0.14, 1.95), (0.14, 1.95), (0.14, 1.65))])
    if kind != "alien":
        for eye in (-0.15, 0.15):
            front("Black", [(eye - 0.05, 1.34), (eye - 0.05, 1.48), (eye + 0.05, 1.48), (eye + 0.05, 1.34)])
    if kind == "alien":
        front("White", [(-0.2, 1.4), (-0.2, 1.75), (0.2, 1.75), (0.2, 1.4)])
        front("Black", [(-0.08, 1.48), (-0.08, 1.68), (0.08, 1.68), (0.08, 1.48)])


def make_crowds(road, folder, recipe):
    """Two of them, which hop in turns: at the start, outside the bends and before the goal."""
    kind, clothes = recipe["crowd"]
    crowds, chance = (Mesh(), Mesh()), random.Random(folder.name + " crowd")
    closed = [(a - 5, b + 5) for a, b in road.gaps]
    closed += [(road.race(a), road.race(b)) for a, b in recipe.get("clear", [])]
    closed += [(road.race(share) - 14, road.race(share) + 14) for _, share, x in recipe.get("things", []) if abs(x) > 7]
    places = [(way, side) for way in range(int(road.race(0)) + 6, int(road.race(0)) + 110, 2) for side in (-1, 1)]
    places += [(way, side) for way in range(int(road.round) - 70, int(road.round) - 4, 2) for side in (-1, 1)]
    for middle, length, turn in bends_of(road):
        side = -1 if turn > 0 else 1
        places += [(int(middle + d), side) for d in range(-int(min(length / 2, 36)), int(min(length / 2, 36)), 2)]
    nearest = RAIL + (3 if "edge" in recipe else 2)
    for way, side in places:
        way += chance.uniform(-0.7, 0.7)
        x = side * (nearest + chance.uniform(0, 2.2))
        if way > road.round - 3 or any(a < way < b for a, b in closed) or road.at(way)[1] > 1 and kind != "balloon":
            continue
        add_fan(chance.choice(crowds), kind, clothes, road, way, x,
                road.floor(way, x) - road.at(way)[1] + 0.8, chance)
    for middle, side, x in ((road.race(share), math.copysign(1, x), x) for thing, share, x in recipe.get("things", [])
                            if thing == "Race/Stand"):
        for row, (aside, top) in enumerate(STEPS):
            for seat in range(10):
                if chance.random() < 0.75:
                    way, seat_x = middle - 9.4 + 2 * seat + row % 2, x + side * aside
                    add_fan(chance.choice(crowds), kind, clothes, road, way, seat_x,
                            road.floor(middle, x) - road.at(way)[1] + top, chance)
    for number, crowd in enumerate(crowds):
        crowd.write(folder / f"Crowd{number + 1}.obj")
    return [crowd.parts for crowd in crowds]
