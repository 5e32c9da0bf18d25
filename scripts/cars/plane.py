"""A plane with an open cockpit and two wings."""
import math

from cars.body import Body
from cars.details import swept, windscreen
from cars.mesh import Mesh, between, circle

BODY = Body(rear=-2.1, front=2.05, half_width=[(-2.1, 0.1), (-0.6, 0.46), (0.6, 0.54), (2.05, 0.5)],
            low=[(-2.1, 0.62), (0.2, 0.16), (2.05, 0.14)], high=[(-2.1, 0.82), (-0.8, 1.04), (1.2, 1.08), (2.05, 1.04)],
            edges=(0.3, 0.3), crown=0.03, ends=(0.06, 0.1))


def cowling():
    """Around the engine, with its seven cylinders; and the legs of the wheels."""
    mesh = Mesh()
    mesh.turned("Silver", (0, 0.6, 0), [(0.47, 2), (0.52, 2.05), (0.5, 2.26), (0.38, 2.36)], "z", 18)
    mesh.turned("Black", (0, 0.6, 0), [(0.38, 2.35), (0.0001, 2.3)], "z", 16)
    for x, y in circle(7):
        mesh.rod("Steel", (0.25 * x, 0.6 + 0.25 * y, 2.33), 0.07, 0.1, "z", 7)
    mesh.ball("Red", (0, 0.6, 2.44), (0.26, 0.26, 0.36), 6)
    for side in (1, -1):
        for x, z in ((0.3, 1.4), (0.12, -1.4)):
            mesh.bar("Silver", (side * x, 0.45, z), (side * 0.72, 0.1, z), 0.045)
    return mesh


def propeller():
    mesh = Mesh()
    for side in (1, -1):
        mesh.box("Wood", (side * 0.56, 0, 0), (1.06, 0.2, 0.06), bend=lambda p, side=side: (
            p[0], p[1] * (1 - 0.5 * abs(side * p[0] - 0.1)), p[2] + 0.12 * p[1] * side))
    mesh.boxes("Yellow", (1.08, 0, 0), (0.1, 0.12, 0.062))
    return mesh.within((2.2, 0.2, 0.08))


def cockpit():
    def oval(point):
        x, y, z = point
        return x, y, z * 1.15

    mesh = Mesh()
    at = (0, 1.05, -0.35)
    mesh.turned("Black", at, [(0.34, -0.06), (0.34, 0.05), (0.0001, 0.05)], columns=14, bend=oval)
    mesh.turned("Wood", at, [(0.4, -0.05), (0.4, 0.05), (0.36, 0.09), (0.32, 0.04)], columns=14, bend=oval)
    windscreen(mesh, [(0.26, 1.1, 0.08), (-0.26, 1.1, 0.08), (-0.2, 1.34, -0.06), (0.2, 1.34, -0.06)], 0.01)
    return mesh


def tail_fin():
    mesh = Mesh()
    mesh.box("White", (0, 1.35, -1.8), (0.1, 0.95, 0.8), 0.045, bend=swept(lambda x, y: y + 0.47, 0.3, 0.16))
    mesh.box("Red", (0, 1.62, -1.86), (0.115, 0.16, 0.62), 0)
    return mesh


SECTION = [(0.5, 0), (0.46, 0.3), (0.25, 0.5), (-0.1, 0.34), (-0.5, 0.05), (-0.5, -0.08), (-0.1, -0.3), (0.3, -0.4),
           (0.46, -0.25)]  # of a wing, (z, y)


def wing_skin(mesh, material, rows):
    faces = between(len(rows), len(SECTION))
    mesh.add(material, [point for row in rows for point in row], [[last, *others] for *others, last in faces])


def wing(tip=0.08):
    """In a box of 1 unit: thick in front, round at its tips."""
    mesh, rows = Mesh(), []
    right = [0.2, 0.5 - tip, 0.5 - tip * 0.4, 0.5 - tip * 0.1, 0.5]
    for x in [-x for x in reversed(right)] + right:
        outwards = max(0, (abs(x) - (0.5 - tip)) / tip)
        length, thickness = math.sqrt(max(0.02, 1 - outwards ** 2)), 1 - 0.5 * outwards
        rows.append([(x, y * thickness, z * length) for z, y in SECTION])
    wing_skin(mesh, "White", rows)
    return mesh


def striped_wing():
    mesh = wing()
    for left, right in ((0.33, 0.4), (-0.4, -0.33)):
        wing_skin(mesh, "Red", [[(x, (y + 0.03) * 1.12, z * 1.024) for z, y in SECTION] for x in (left, right)])
    return mesh


def meshes():
    return {"Fuselage": BODY.mesh("Red").within((1.1, 0.8, 4), (0, 0.6, 0), dented=True), "Cowling": cowling(),
            "Propeller": propeller(), "Cockpit": cockpit(), "Tail fin": tail_fin(), "Wing": wing(),
            "Striped wing": striped_wing()}
