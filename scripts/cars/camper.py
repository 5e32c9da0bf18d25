"""A camper van of two colours, with a surfboard on its roof; its trailer is a tub or carries a canoe."""
import math

from cars.body import Body, Cabin
from cars.details import number_plate
from cars.mesh import Mesh, circle, steps

BODY = Body(rear=-2.1, front=2.1, half_width=[(-2.1, 0.92), (-1.6, 0.95), (1.5, 0.95), (2.1, 0.86)], low=0.25,
            high=0.98, edges=(0.06, 0.1), ends=(0.14, 0.3), axles=(-1.4, 1.4), room=0.42)


def hull():
    mesh = BODY.mesh("Green", ((0, 0.34, 0), (1.26, 0.36, 3.8)))
    BODY.arches(mesh, "White", 0.88, 0.41, 0.16, 0.06, 21, 0.02)
    number_plate(mesh, 0.5, -2.1)
    mesh.exhaust((0.5, 0.2, -2.16), 0.06)
    spare_wheel(mesh)
    return mesh.within((1.9, 0.7, 4.2), (0, 0.6, 0), dented=True)


def spare_wheel(mesh):
    """Its cover has a flower."""
    mesh.turned("White", (0, 0.86, -2.16), [(0.0001, -0.1), (0.26, -0.1), (0.33, -0.06), (0.35, 0), (0.33, 0.06)],
                "z", 18)
    for x, y in circle(5):
        mesh.ball("Pink", (0.13 * x, 0.86 + 0.13 * y, -2.265), (0.15, 0.15, 0.04), 4, 8)
    mesh.ball("Yellow", (0, 0.86, -2.275), (0.13, 0.13, 0.06), 4, 8)


def cabin():
    mesh = Mesh()
    upper = Cabin(half_widths=(0.93, 0.82), heights=(0.94, 1.76), rear=(-2.05, -1.93), front=(1.92, 1.62), arc=0.05)
    upper.put(mesh, "White", 0.2, 3, sides=[(0.05, 0.25), (0.28, 0.48), (0.51, 0.71), (0.75, 0.94)], band=(0.2, 0.74))
    mesh.box("Silver", (0, 0.97, -0.06), (1.93, 0.05, 4.05))
    mesh.box("Black", (-0.38, 1.8, 1), (0.6, 0.05, 0.6))
    return mesh.within((1.8, 0.8, 3.9), (0, 1.35, -0.1))


def rack():
    mesh = Mesh()
    for z in (-1.4, -0.3, 0.5):
        mesh.bar("Silver", (-0.7, 1.86, z), (0.7, 1.86, z), 0.03, 5)
    mesh.bars("Silver", (0.72, 1.88, -1.6), (0.72, 1.88, 0.6), 0.03, 5)
    return mesh


def board():
    """Pointed at both ends, its front bent up; a stripe along its middle stands out above and below."""
    mesh = Mesh()
    for material, half_width, half_height in (("Orange", 0.36, 0.045), ("White", 0.12, 0.054)):
        rows = []
        for z in steps(-1.45, 1.45, 12):
            ahead = z / 1.45
            narrow, up = math.sqrt(max(0.02, 1 - abs(ahead) ** 2.4)), 0.12 * max(0, ahead) ** 3
            rows.append([(0.3 + x * half_width * narrow, 1.93 + y * half_height + up, z - 0.3)
                         for x, y in ((-1, 0), (-0.8, 1), (0.8, 1), (1, 0), (0.8, -1), (-0.8, -1))])
        mesh.rows(material, rows)
    mesh.box("Orange", (0.3, 2.02, -1.55), (0.03, 0.2, 0.2), bend=lambda p: (p[0], p[1], p[2] - 0.4 * p[1]))
    return mesh.within((0.7, 0.08, 2.8), (0.3, 1.86, -0.3))


def grille():
    mesh = Mesh()
    for y in (0.56, 0.64, 0.72):
        mesh.box("White", (0, y, 2.1), (0.72, 0.035, 0.05))
    mesh.box("Black", (0, 0.64, 2.075), (0.78, 0.26, 0.05))
    return mesh.within((0.798, 0.35, 0.06), (0, 0.62, 2.13))


def tub():
    mesh = Mesh()
    mesh.box("Yellow", (0, 0.36, 0), (1.44, 0.14, 1.96))
    for side in (1, -1):
        mesh.box("Yellow", (side * 0.71, 0.6, 0), (0.09, 0.5, 2), 0.04)
        mesh.box("Yellow", (0, 0.6, side * 0.96), (1.44, 0.5, 0.09), 0.04)
        mesh.box("White", (side * 0.71, 0.85, 0), (0.12, 0.06, 2.03))
        mesh.box("White", (0, 0.85, side * 0.96), (1.44, 0.06, 0.12))
    mesh.arches("White", (0.82, 0, 0), 0.4, 0.28, 0.05, 10)
    mesh.boxes("BrakeLight", (0.56, 0.56, -1.01), (0.2, 0.14, 0.05))
    return mesh.within((1.5, 0.6, 2), (0, 0.6, 0))


def canoe():
    """Its skin outside and inside, a rim, three benches and a paddle."""
    def rim(z):
        """Half width and height."""
        to_end = min(1, abs(z) / 1.3)
        return 0.37 * math.sqrt(max(0, 1 - to_end ** 2.3)), 1.24 + 0.2 * to_end ** 3

    mesh = Mesh()
    lengths = [-1.3 * math.cos(math.pi * i / 14) for i in range(15)]
    outside = [(-1, 0), (-0.86, -0.18), (-0.45, -0.32), (0, -0.36), (0.45, -0.32), (0.86, -0.18), (1, 0)]
    inside = [(0.93, -0.02), (0.744, -0.12), (0, -0.2), (-0.744, -0.12), (-0.93, -0.02)]
    for material, section in (("Red", outside), ("Wood", inside)):
        rows = []
        for z in lengths:
            wide, high = rim(z)
            rows.append([(x * wide, high + y * (0.25 + 0.75 * wide / 0.37), z) for x, y in section])
        mesh.rows(material, rows, closed=False, reverse=True)
    for side in (1, -1):
        edge = [(side * wide, high, z) for (wide, high), z in ((rim(z), z) for z in lengths[::2])]
        for start, end in zip(edge, edge[1:]):
            mesh.bar("White", start, end, 0.03, 4)
    for z in (-0.55, 0, 0.55):
        mesh.box("White", (0, 1.22, z), (0.64, 0.04, 0.14))
    mesh.bar("Yellow", (-0.12, 1.3, -1), (0.14, 1.3, 0.9), 0.025, 5)
    mesh.box("Yellow", (-0.16, 1.3, -1.15), (0.2, 0.03, 0.36))
    return mesh


def meshes():
    return {"Camper": hull(), "Camper top": cabin(), "Camper rack": rack(), "Camper board": board(),
            "Camper bonnet": grille(), "Camper tub": tub(), "Camper canoe": canoe(),
            **BODY.doors("Camper", "Green", heights=(0.42, 0.9), lengths=(0.75, 1.6), size=(0.05, 0.532, 1.1),
                         at=(0.965, 0.63, 1))}
