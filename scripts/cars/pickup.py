"""A work-horse with an open bed; its driver looks out of the roof."""
from cars.body import Body, Cabin
from cars.details import grille, number_plate, rear_plate
from cars.mesh import Mesh

BODY = Body(rear=-2.25, front=2.25, half_width=[(-2.25, 0.9), (-1.9, 0.94), (1.7, 0.95), (2.25, 0.88)], low=0.25,
            high=[(-2.25, 0.84), (0.9, 0.86), (1.5, 0.88), (1.9, 0.87), (2.25, 0.78)], edges=(0.1, 0.07), crown=0.015,
            ends=(0.08, 0.16), axles=(-1.5, 1.5), room=0.46)


def hull():
    mesh = BODY.mesh("Blue", ((0, 0.34, 0), (1.3, 0.36, 4.1)))
    BODY.arches(mesh, "Black", 0.9, 0.45, 0.18, 0.08, 19, 0.03)
    BODY.flanks(mesh, "White", 0.5, 0.62, -2.05, -1.97, count=1)
    BODY.flanks(mesh, "White", 0.5, 0.62, -1.02, 1.02)
    bed(mesh)
    number_plate(mesh, 0.6, -2.25, 0.4)
    mesh.exhaust((0.56, 0.26, -2.31), 0.075)
    grille(mesh, 0.6, 2.22, (0.86, 0.22, 0.08), (0.54, 0.6, 0.66), (0.82, 0.025, 0.03), 0.04, 0.04)
    return mesh.within((1.9, 0.6, 4.5), (0, 0.55, 0), dented=True)


def bed(mesh):
    mesh.box("Wood", (0, 0.86, -1.22), (1.66, 0.05, 1.9))
    mesh.boxes("Blue", (0.88, 1, -1.2), (0.12, 0.38, 2))
    mesh.box("Blue", (0, 1, -2.18), (1.8, 0.38, 0.12))
    mesh.boxes("Silver", (0.88, 1.19, -1.2), (0.1, 0.05, 1.96))
    rear_plate(mesh, "White", (-0.62, 0.62), (0.9, 1.1), -2.245, 0.06, 0.01)
    for x in (-0.36, -0.12, 0.12, 0.36):
        rear_plate(mesh, "Blue", (x - 0.07, x + 0.07), (0.95, 1.05), -2.26, 0.02, 0.006)


def cab():
    """With lamps on its roof and a roll bar behind."""
    mesh = Mesh()
    cabin = Cabin(half_widths=(0.84, 0.7), heights=(0.82, 1.52), rear=(-0.26, -0.12), front=(1.2, 0.78))
    cabin.put(mesh, "Blue", 0.13, 3, sides=[(0.08, 0.46), (0.54, 0.9)], band=(0.2, 0.84))
    mesh.box("White", (0, 1.56, 0.33), (1.34, 0.1, 0.92), 0.05, 2)
    mesh.box("Black", (0, 1.61, 0.22), (0.72, 0.05, 0.6))
    for x in (-0.48, -0.16, 0.16, 0.48):
        mesh.ball("Yellow", (x, 1.67, 0.72), (0.2, 0.18, 0.14), 5, 8)
    mesh.bars("Silver", (0.76, 0.9, -0.36), (0.66, 1.66, -0.3), 0.05)
    mesh.bar("Silver", (-0.66, 1.66, -0.3), (0.66, 1.66, -0.3), 0.05)
    return mesh.within((1.6, 0.62, 1.3), (0, 1.16, 0.45))


def bonnet():
    mesh = BODY.bonnet("Blue", 0.74, 1.2, 2.05, 0.025, 5, [("White", -0.2, 0.2)])
    return mesh.within((1.596, 0.05, 1.17), (0, 0.865, 1.395))


def meshes():
    return {"Pickup": hull(), "Pickup top": cab(), "Pickup bonnet": bonnet(),
            **BODY.doors("Pickup", "Blue", heights=(0.36, 0.8), lengths=(-0.05, 1), size=(0.05, 0.456, 1.1),
                         at=(0.965, 0.58, 0.5))}
