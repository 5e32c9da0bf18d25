"""A round cab, two stacks and a bed of planks."""
from cars.body import Body, Cabin
from cars.details import grille, number_plate, rear_plate
from cars.mesh import Mesh

BODY = Body(rear=-2.7, front=2.7, half_width=[(-2.7, 1), (0.9, 1.02), (1.4, 1.05), (2.7, 0.96)], low=0.3,
            high=[(-2.7, 0.96), (1, 0.98), (2.7, 1)], edges=(0.06, 0.08), ends=(0.05, 0.2), axles=(-1.8, 1.8), room=0.5)


def hull():
    mesh = BODY.mesh("Orange", ((0, 0.38, 0), (1.4, 0.4, 5)))
    BODY.arches(mesh, "Black", 0.97, 0.49, 0.2, 0.07, 24, 0.03)
    for side in (1, -1):  # a tank, and a mudguard
        mesh.turned("Silver", (side * 0.92, 0.36, 0), [(0.0001, -0.5), (0.16, -0.5), (0.19, -0.46), (0.19, 0.46),
                                                       (0.16, 0.5), (0.0001, 0.5)], "z", 10)
        mesh.box("Black", (side * 0.62, 0.2, -2.45), (0.46, 0.34, 0.04))
    bed(mesh)
    for i in range(7):
        x = -0.84 + i * 0.28
        rear_plate(mesh, ("Red", "White")[i % 2], (x - 0.14, x + 0.14), (0.83, 0.95), -2.7, 0.01, 0.012, 1)
    number_plate(mesh, 0.62, -2.7, 0.46)
    return mesh.within((2.1, 0.7, 5.4), (0, 0.65, 0), dented=True)


def bed(mesh):
    mesh.box("DarkWood", (0, 0.98, -0.72), (2, 0.04, 3.84))
    for side in (1, -1):
        for y in (1.11, 1.34):
            mesh.box("Orange", (side * 1.02, y, -0.7), (0.08, 0.19, 3.9), 0)
        for z in (-2.5, -1.6, -0.7, 0.2, 1.1):
            mesh.box("Silver", (side * 1.03, 1.22, z), (0.11, 0.5, 0.07), 0)
    for y in (1.11, 1.34):
        mesh.box("Orange", (0, y, -2.65), (2.04, 0.19, 0.08), 0)


def cab():
    """With a spoiler, lamps and mirrors."""
    mesh = Mesh()
    cabin = Cabin(half_widths=(1.03, 0.9), heights=(0.96, 1.98), rear=(1.3, 1.34), front=(2.68, 2.5))
    cabin.put(mesh, "Orange", 0.2, 3, sides=[(0.2, 0.86)], band=(0.34, 0.84), post=0.13)
    mesh.box("White", (0, 2.06, 1.84), (1.5, 0.14, 0.9), 0.07, 2, lambda p: (p[0], p[1] * (1 - 0.5 * p[2]), p[2]))
    for x in (-0.6, -0.3, 0, 0.3, 0.6):
        mesh.ball("Yellow", (x, 2.1, 2.26), (0.15, 0.13, 0.12), 4, 8)
    mesh.boxes("Black", (1.18, 1.5, 2.5), (0.12, 0.34, 0.07), 0.03)
    mesh.bars("Silver", (0.96, 1.6, 2.46), (1.18, 1.62, 2.5), 0.02, 5)
    return mesh.within((2, 1, 1.3), (0, 1.45, 2))


def stacks():
    mesh = Mesh()
    for x in (0.9, -0.9):
        mesh.turned("Silver", (x, 0, 1.2), [(0.07, 1.5), (0.07, 1.8), (0.1, 1.82), (0.1, 2.3), (0.075, 2.34),
                                            (0.075, 2.84), (0.085, 2.84), (0.085, 2.9), (0.0001, 2.86)], columns=10)
    return mesh


def radiator():
    mesh = Mesh()
    grille(mesh, 0.7, 2.69, (0.96, 0.36, 0.05), (0.58, 0.66, 0.74, 0.82), (0.9, 0.035, 0.04))
    return mesh.within((0.882, 0.35, 0.06), (0, 0.67, 2.73))


def meshes():
    return {"Lorry": hull(), "Lorry top": cab(), "Lorry stacks": stacks(), "Lorry bonnet": radiator(),
            **BODY.doors("Lorry", "Orange", heights=(0.55, 0.93), lengths=(1.35, 2.35), size=(0.05, 0.532, 1.1),
                         at=(1.065, 0.68, 1.836))}
