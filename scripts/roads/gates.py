"""Gates over the road, hoops in the air, and a fair beside it."""
import math

from roads.effects import on_road, wrecks
from roads.shapes import Mesh, add_beam, add_body
from roads.way import HALF_WIDTH, KERB, RUN_OUT

SHINING = "Glow blue", "Glow orange", "Glow pink", "Neon", "Neon pink", "Neon yellow"
SPANNING = "Race/Crane", "Race/Open barn", "Race/Narrows", "Race/Crossing", "Race/Straw rolls"  # over the whole road
STEEP = 15  # metres that a flight loses; hoops lead down there


def bend_bar(mesh, colours, road, way, deep, edges):
    """A bar across the road, a piece for each colour; edges(step) gives its inner and outer corner there."""
    for i, part in enumerate(colours):
        (a, b), (c, d) = edges(i), edges(i + 1)
        mesh.add(part, *(road.beside(way, *point) for point in (c, d, b, a)))
        mesh.add(part, *(road.beside(way + deep, *point) for point in (a, b, d, c)))
        mesh.strip(part, road, way, way + deep, a, c)
        mesh.strip(part, road, way, way + deep, d, b)


def add_ring(mesh, parts, road, way, size=8.6, deep=1.1):
    """An arch over the road; its colours take turns on the way up."""
    pieces, thick, foot = 15, 0.75, 1

    def corner(step, radius):
        angle = math.pi * step / pieces
        return radius * math.cos(angle), radius * math.sin(angle) - foot * (step in (0, pieces))

    colours = [parts[min(i, pieces - 1 - i) * 5 // 8 % len(parts)] for i in range(pieces)]
    bend_bar(mesh, colours, road, way, deep, lambda step: (corner(step, size), corner(step, size + thick)))


def add_hoop(mesh, parts, road, way, size=8.5, deep=1.2):
    """A whole ring in the air."""
    pieces, thick, up = 16, 0.8, 1.4

    def corner(step, radius):
        angle = math.tau * step / pieces
        return radius * math.cos(angle), up + radius * math.sin(angle)

    colours = [parts[i // 2 % len(parts)] for i in range(pieces)]
    bend_bar(mesh, colours, road, way, deep, lambda step: (corner(step, size), corner(step, size + thick)))


def add_frame(mesh, parts, road, way, size=8.4, deep=0.6):
    """Two posts and what lies on them, with a board in two colours."""
    post, board, other = (parts * 3)[:3]
    for side in (-1, 1):
        left, right = sorted((side * size, side * (size + 0.6)))
        add_beam(mesh, post, road, way, left, right, -1.5, 7.4, deep)
    for i in range(6):
        left = -size - 0.9 + i * (2 * size + 1.8) / 6
        add_beam(mesh, (board, other)[i % 2], road, way - 0.1, left, left + (2 * size + 1.8) / 6, 6.4, 7.9, deep + 0.2)


def add_garland(mesh, parts, road, way, size=8.6, deep=0.3):
    """Pennants on a rope between two masts."""
    for side in (-1, 1):
        left, right = sorted((side * size, side * (size + 0.3)))
        add_beam(mesh, parts[0], road, way, left, right, -1.5, 8, deep)
    count = 12
    for i in range(count):
        a, b = (2 * size * (n / count - 0.5) for n in (i, i + 1))
        up_a, up_b = (7.6 - 1.5 * (1 - (x / size) ** 2) for x in (a, b))
        middle, low = (a + b) / 2, (up_a + up_b) / 2 - 1.5
        front = (middle - 0.02, low), (a, up_a), (b, up_b), (middle + 0.02, low)
        part = parts[1 + i % (len(parts) - 1)]
        mesh.add(part, *(road.beside(way, *point) for point in front))
        mesh.add(part, *(road.beside(way + 0.02, *point) for point in reversed(front)))


def add_gable(mesh, parts, road, way, size=8.4, deep=0.7):
    """The frame of a barn: posts and a roof."""
    for side in (-1, 1):
        left, right = sorted((side * size, side * (size + 0.7)))
        add_beam(mesh, parts[0], road, way, left, right, -1.5, 5.4, deep)
        eave, ridge = (side * (size + 1.4), 4.8), (0, 9)
        low, high = (eave[0], eave[1] + 1), (0, 10.1)
        front = (eave, low, high, ridge) if side < 0 else (ridge, high, low, eave)
        part = parts[-1]
        mesh.add(part, *(road.beside(way - 0.1, *point) for point in front))
        mesh.add(part, *(road.beside(way + deep, *point) for point in reversed(front)))
        for a, b in zip(front, (*front[1:], front[0])):
            mesh.strip(part, road, way - 0.1, way + deep, a, b)
    add_beam(mesh, parts[0], road, way, -size, size, 5, 5.5, deep)


GATES = {"ring": add_ring, "frame": add_frame, "garland": add_garland, "gable": add_gable}


def add_stall(mesh, parts, road, way, side):
    """Counter, striped awning and prizes; it looks at the road."""
    near, far = side * 12.6, side * 15.4
    left, right = sorted((near, far))
    add_beam(mesh, parts[0], road, way, left, right, -0.3, 1.2, 4.6)
    add_beam(mesh, "White", road, way, *sorted((far, far + side * 0.2)), 0, 3.8, 4.6)
    for i in range(6):
        a, b = way - 0.4 + i * 0.9, way + 0.5 + i * 0.9
        low, high = (near - side * 1.3, 2.9), (far + side * 0.3, 4.3)
        for face in ((low, high), (high, low)):
            mesh.strip(parts[i % 2], road, a, b, *face)
    for i in range(4):
        x, y, z = road.beside(way + 0.7 + i, near + side * 0.6)
        add_body(mesh, ("Yellow", "Blue", "Pink", "Orange")[i], (x, y, z), 1.2, 1.9, 0.35, 0.5, 0.7)


def add_fair(mesh, flowers, tent, clear, awnings, road):
    """A tent to drive through, stalls along the first straight, and fields of flowers in stripes."""
    begin = int(road.race(0))
    for i in range(11 if tent else 0):
        add_ring(mesh, [("Red", "White", "Yellow", "White")[i % 4]], road, tent + 4 * i, deep=4)
    goal = int(road.round)
    again = [way for way in range(goal - 330, goal - 75, 9) if not any(a - 30 < way < b + 9 for a, b in road.gaps)
             and not any(a - 9 < way < b for a, b in clear)]
    for way in (*range(begin + 2, int(road.gaps[0][0]) - 28, 9), *again):
        for side in (-1, 1):
            if way in again and not all(road.is_free(*road.beside(way + at, side * 14)[::2], 12) for at in (0, 4.6)):
                continue
            add_stall(mesh, [("Red", "Blue", "Orange", "Purple")[way % 4], "White"], road, way, side)
    for way in range(begin - 20, int(road.length) + 60, 8):
        for side in (-1, 1):
            for row in range(7):  # up a slope, seen over the rails
                near, far = 13.5 + 3.2 * row, 16.7 + 3.2 * row
                corners = [road.beside(way + a, side * x) for a, x in ((0, near), (8, near), (8, far), (0, far))]
                is_stall = row < 2 and (way < begin + 84 or any(-10 < stall - way < 10 for stall in again))
                is_stall |= any(a < way < b for a, b in clear)
                if not is_stall and all(road.is_free(x, z, 12.5) for x, _, z in corners):
                    heights = [0.1 + 0.24 * (x - 13.5) for x in (near, near, far, far)]
                    corners = [(x, y, z) for (x, _, z), y in zip(corners, heights)]
                    mesh.add(flowers[(row + way // 64) % len(flowers)], *(corners if side > 0 else corners[::-1]))


def gates_of(recipe):
    """The road's own kind up to a third of the lap, and another one in each of the others."""
    kind, _, _, *looks = recipe["gates"]
    colours = list(dict.fromkeys(part for look in looks for part in look))
    mixed = [(colours[i:] + colours[:i] + ["White"])[:5] for i in range(len(colours))]
    others = recipe.get("later", [other for other in ("garland", "frame", "ring") if other != kind])
    return [(kind, looks), (others[0], mixed), (others[1], mixed)]


def make_gates(road, folder, recipe):
    """Rows of them, close behind each other on the straights: there everybody sees how fast he is."""
    _, apart, count, *_ = recipe["gates"]
    thirds = gates_of(recipe)
    gates = Mesh(False)
    closed = [(a - 12, b + 14) for a, b in road.gaps]
    closed += [(road.race(a), road.race(b)) for a, b in recipe.get("clear", [])]
    closed += [(road.race(share) - 16, road.race(share) + 16) for thing, share, x in recipe.get("things", [])
               if thing in SPANNING]
    closed += [(way - 5, way + 50) for way in wrecks(road, recipe)]  # a kart flies there after a crash
    if "open" in recipe:  # what slows down or ends a race is seen in time
        dangers = wrecks(road, recipe) + [way for thing, way, _ in on_road(road, recipe) if thing == "Race/Mud"]
        closed += [(way - recipe["open"], way + 4) for way in dangers]
    closed += [(road.round - (20 if road.length > road.round else 60), road.length + RUN_OUT)]
    way, number = 0, 0
    for piece in road.pieces:
        begin, end = max(way + 8, road.race(0) + 42), way + piece["length"] - 6
        way += piece["length"]
        if "shape" in piece or way > road.round + 1:
            continue
        every = 2 * apart if piece["turn"] else apart
        row = count if end - begin < 2 * count * apart else 2 * count
        places = [begin + i * every for i in range(row) if begin + i * every < end]
        places = [place for place in places if not any(a < place < b for a, b in closed)]
        for place in places:
            kind, looks = thirds[min(int(3 * place / road.round), 2)]
            look = looks[number % len(looks)]
            GATES[kind](gates, look, road, place)
            if "calm" not in recipe:
                gates.strip(look[number % len(look)], road, place, place + 0.4, (KERB - HALF_WIDTH, 0.057),
                            (HALF_WIDTH - KERB, 0.057))
                for part in [part for part in look if part in SHINING][:1]:  # what shines lights the road below
                    for reach in (1.2, 2.6):
                        gates.strip(f"{part} shine", road, place + 0.2 - reach, place + 0.2 + reach,
                                    (-HALF_WIDTH, 0.059), (HALF_WIDTH, 0.059))
            number += 1
    for piece, (begin, end) in zip((piece for piece in road.pieces if piece.get("shape") == "gap"), road.gaps):
        if piece["rise"] < -STEEP:
            for i, share in enumerate((0.14, 0.26, 0.38, 0.68, 0.82)):
                looks = recipe.get("hoops", thirds[0][1])
                look = looks[i % len(looks)]
                add_hoop(gates, look if len(look) > 1 else [*look, "White"], road, begin + (end - begin) * share)
    if "fair" in recipe:
        add_fair(gates, recipe["fair"], recipe.get("tent"), recipe["clear"], recipe.get("awnings", "White"), road)
    gates.write(folder / "Gates.obj")
    return gates.parts
