"""What karts drive on, with its marks and its edges."""
import math
import random

from roads.effects import lane, wrecks
from roads.shapes import Mesh
from roads.way import HALF_WIDTH, KERB, RAIL


def add_block(mesh, part, road, way, side, chance, height):
    """A heap beside the road: stones, bales."""
    long, wide, high = chance.uniform(2.2, 3.4), chance.uniform(1.2, 2.2), chance.uniform(0.6, 1.5) * height
    inner, outer = sorted((side * RAIL, side * (RAIL + wide)))
    a, b = way - long / 2, way + long / 2
    for low, up in ((inner, 0), (inner, high)), ((inner, high), (outer, high)), ((outer, high), (outer, 0)):
        mesh.strip(part, road, a, b, low, up)
    front = [road.beside(a, *corner) for corner in ((inner, 0), (inner, high), (outer, high), (outer, 0))]
    mesh.add(part, *front)


def add_puff(mesh, part, road, way, side, chance, height):
    """A round one: clouds, sweets."""
    wide, high = chance.uniform(1.7, 2.7), chance.uniform(1.1, 2.1) * height
    middle = side * (RAIL + wide * 0.8)

    def corner(ring, step):
        out, up = (1, 0.97, 0.8, 0.45, 0.001)[ring], (-0.3, 0.35, 0.7, 0.94, 1)[ring]
        angle = math.radians(30 * (step % 12))
        return road.beside(way + wide * out * math.sin(angle), middle + wide * out * math.cos(angle), high * up)

    for ring in range(4):
        for a, b in zip(range(12), range(1, 13)):
            mesh.add(part, corner(ring, a), corner(ring + 1, a), corner(ring + 1, b), corner(ring, b))


def add_rock(mesh, part, road, way, side, chance, height):
    """A boulder with edges; crystals stand up between them."""
    is_crystal = part == "Crystal"
    wide, high = (0.45, chance.uniform(2.2, 3.6)) if is_crystal else (chance.uniform(1.3, 2), chance.uniform(0.9, 1.9))
    middle, lean = side * (RAIL + 0.4 + wide), chance.uniform(-0.5, 0.5)
    rough = [chance.uniform(0.75, 1.1) for _ in range(6)]

    def corner(ring, step):
        out, up = ((0.7, 1, 0.001) if is_crystal else (1.1, 0.85, 0.4))[ring], (-0.2, 0.6, 1)[ring]
        out, angle = wide * out * rough[step % 6], math.radians(60 * step)
        return road.beside(way + out * math.sin(angle) + lean * up, middle + out * math.cos(angle), high * height * up)

    for ring in range(2):
        for i in range(6):
            mesh.add(part, corner(ring, i), corner(ring + 1, i), corner(ring + 1, i + 1), corner(ring, i + 1))
    for i in (0, 3):
        mesh.add(part, *(corner(2, i + step) for step in (3, 2, 1, 0)))


def make_meshes(road, folder, recipe):
    is_round = recipe.get("puffs", False)
    surface, rails, glow = Mesh(), Mesh(is_round), {-1: Mesh(), 1: Mesh()}
    add_heap = add_puff if is_round else add_rock if "rocks" in recipe else add_block
    stripes = recipe.get("stripes", ["Road"])
    chance = random.Random(folder.name)
    ends = wrecks(road, recipe)
    kerb = recipe.get("kerb", ["Red", "Paint"])
    w = HALF_WIDTH
    for i, begin, end in road.stretches():
        line = kerb[i % len(kerb)]
        for number, stripe in enumerate(stripes):
            a, b = (2 * w * n / len(stripes) - w for n in (number, number + 1))
            part = stripes[(number + i) % len(stripes)] if recipe.get("checked") else stripe
            surface.strip(part, road, begin, end, (a, 0.04), (b, 0.04))
        if "bank" not in recipe:
            surface.add("Bank", road.foot(begin, -1), road.foot(end, -1), road.beside(end, -w), road.beside(begin, -w))
            surface.add("Bank", road.beside(begin, w), road.beside(end, w), road.foot(end, 1), road.foot(begin, 1))
        if i % 4 < 2 and "checked" not in recipe and "calm" not in recipe:  # wide bands that rush by
            surface.strip("Band", road, begin, end, (-w, 0.05), (w, 0.05))
        for edge in (-w, w - KERB):
            surface.strip(line, road, begin, end, (edge, 0.06), (edge + KERB, 0.06))
        if i % 2:
            surface.strip("Paint", road, begin, end - 1, (-0.15, 0.06), (0.15, 0.06))
        elif "calm" not in recipe:
            for lane_edge in (-3.1, 2.9):
                surface.strip("Paint", road, begin, begin + (end - begin) * 0.6, (lane_edge, 0.06),
                              (lane_edge + 0.2, 0.06))
        for side, light in zip((-1, 1), recipe.get("lights", [])):
            tube = [(side * x, y) for x, y in ((w - 0.06, 0.05), (w, 0.32), (w + 0.2, 0.32), (w + 0.26, -0.1))]
            for low, high in zip(tube, tube[1:]):
                rails.strip(light, road, begin, end, *((low, high) if side > 0 else (high, low)))
            for inner in (w - 1.5, w - 2.9):
                a, b = sorted((side * inner, side * (w - KERB)))
                surface.strip(f"{light} shine", road, begin, end, (a, 0.058), (b, 0.058))
        for side in (-1, 1):
            a, b = sorted((side * RAIL, side * (RAIL + 0.3)))
            if "edge" in recipe:
                # Low where the camera looks on while a kart lies there after a crash.
                height = 0.3 if any(0 < begin - way < 50 for way in ends) else 1
                add_heap(rails, chance.choice(recipe["edge"]), road, (begin + end) / 2, side, chance, height)
            else:
                part = recipe.get("rails", ["Paint", "Red"])[i % 2]
                rails.strip(part, road, begin, end, (a, 0), (a, 0.8))
                rails.strip(part, road, begin, end, (a, 0.8), (b, 0.8))
                rails.strip(part, road, begin, end, (b, 0.8), (b, 0))
                is_seen = not any(0 < begin - way < 50 for way in ends)
                if is_seen and (i // 8 + side) % 3 and "boards" in recipe:
                    board = recipe["boards"][i // 2 % len(recipe["boards"])]
                    low, high = (side * (RAIL + 0.9), 0.3), (side * (RAIL + 1.1), 2)
                    for face in ((low, high), (high, low)):
                        rails.strip(board, road, begin + 0.15, end - 0.15, *face)
                    if "pictures" in recipe and end - begin > 4:
                        add_picture(rails, recipe["pictures"][board], i // 2 + side, road, (begin + end) / 2, side)
            low, high = (side * (RAIL - 0.1), 0.1), (side * (RAIL - 0.1), 0.5)
            glow[side].strip("Glow", road, begin, end, *((low, high) if side > 0 else (high, low)))
    surface.write(folder / "Surface.obj")
    rails.write(folder / "Rails.obj")
    glow[-1].write(folder / "GlowLeft.obj")
    glow[1].write(folder / "GlowRight.obj")
    return surface.parts, rails.parts


def fan(points):
    """A round shape, or a star: rectangles around the middle."""
    return [((0, 0), *(points[(i + j) % len(points)] for j in range(3))) for i in range(0, len(points), 2)]


def around(corners, *sizes):
    """Points in a circle that stand at these distances from its middle in turns."""
    return [(sizes[i % len(sizes)] * math.sin(-math.tau * (i - len(sizes) + 1) / corners),
             sizes[i % len(sizes)] * math.cos(-math.tau * (i - len(sizes) + 1) / corners)) for i in range(corners)]


ARROW = [((-0.5, -0.55), (-0.05, -0.55), (0.45, 0), (0, 0)), ((0, 0), (0.45, 0), (-0.05, 0.55), (-0.5, 0.55))]
SWEET = fan(around(8, 0.45)) + [((-0.3, 0), (-0.8, -0.4), (-0.8, 0), (-0.8, 0.4)), ((0.3, 0), (0.8, 0.4), (0.8, 0),
                                                                                (0.8, -0.4))]
PICTURES = [ARROW, fan(around(10, 0.3, 0.7)), SWEET]  # metres to the right and up, counterclockwise


def add_picture(mesh, part, number, road, way, side):
    """Three times the same on a board that looks at the road."""
    for middle in (-1.5, 0, 1.5):
        for shape in PICTURES[number % len(PICTURES)]:
            corners = [(way + middle + x, 1.15 + y) for x, y in (shape if side > 0 else shape[::-1])]
            mesh.add(part, *(road.beside(at, side * (RAIL + 0.83 + 0.2 * (up - 0.3) / 1.7), up) for at, up in corners))


def add_lying(mesh, part, road, way, x, length, width, turn):
    """Something flat on the road: long ones have four corners, others six."""
    count = 4 if length > 1.5 * width else 6
    corners = []
    for i in range(count):
        angle = math.tau * (i + 0.5) / count
        # A rectangle's corners lie on its sides' ends.
        along, aside = (length * math.cos(angle), width * math.sin(angle))
        if count == 4:
            along, aside = along / math.sqrt(2), aside / math.sqrt(2)
        else:
            along, aside = along / 2, aside / 2
        c, s = math.cos(turn), math.sin(turn)
        corners.append(road.beside(way + along * c - aside * s, x + along * s + aside * c, 0.054))
    mesh.add(part, *corners[:4])
    if count == 6:
        mesh.add(part, corners[3], corners[4], corners[5], corners[0])


def make_marks(road, folder, recipe, lying):
    """What a road shows of its use: the dark line of all who raced here before, seams, and what lies about."""
    marks, chance = Mesh(), random.Random(folder.name + " marks")
    line = lane(road, lying, wrecks(road, recipe))
    every = recipe.get("seams", 0)
    parts, length, width, apart = recipe.get("strewn", (["Patch"], 3, 2, 9))
    for _, begin, end in road.stretches():
        a, b = line(begin), line(end)
        for wheel in (-1.5, 0.6):
            marks.add("Worn", road.beside(begin, a + wheel, 0.055), road.beside(end, b + wheel, 0.055),
                      road.beside(end, b + wheel + 0.9, 0.055), road.beside(begin, a + wheel + 0.9, 0.055))
        way = math.ceil(begin / every) * every if every else end
        while way < end - 0.2:
            marks.strip("Seam", road, way, way + 0.14, (-HALF_WIDTH, 0.053), (HALF_WIDTH, 0.053))
            way += every
        for _ in range(int((end - begin) / apart + chance.random())):
            size, x = chance.uniform(0.6, 1.3), chance.uniform(1 - HALF_WIDTH, HALF_WIDTH - 1)
            if "calm" in recipe and abs(x) < 4.6:
                continue
            turn = 0 if length > 2 else chance.uniform(0, math.pi)  # long ones lie along the road
            add_lying(marks, chance.choice(parts), road, chance.uniform(begin + 1, end - 1), x, length * size,
                      width * size, turn)
    marks.write(folder / "Marks.obj")
    return marks.parts
