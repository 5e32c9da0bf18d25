"""A school bus."""
from cars.body import Body, Cabin
from cars.details import grille, number_plate, rear_plate
from cars.mesh import Mesh, block

BODY = Body(rear=-3.2, front=3.2, half_width=[(-3.2, 1.02), (-2.9, 1.05), (2.6, 1.05), (3.2, 0.94)], low=0.3, high=1.22,
            edges=(0.05, 0.1), ends=(0.14, 0.24), axles=(-2.1, 2.1), room=0.5)


def hull():
    mesh = BODY.mesh("Yellow", ((0, 0.4, 0), (1.4, 0.44, 5.8)))
    BODY.arches(mesh, "Black", 0.97, 0.49, 0.2, 0.06, 24, 0.03)
    for y in (0.66, 0.98):
        BODY.flanks(mesh, "Black", y, y + 0.06, -3, 2.7, 0.014, 5)
    rear_plate(mesh, "Orange", (-0.42, 0.42), (0.42, 1.2), -3.2, 0.05, 0.02)  # a door
    number_plate(mesh, 0.6, -3.22, 0.46)
    mesh.exhaust((0.7, 0.26, -3.28), 0.07)
    mesh.box("Silver", (0.32, 0.86, -3.24), (0.05, 0.16, 0.05))  # its handle
    return mesh.within((2.1, 0.9, 6.4), (0, 0.75, 0), dented=True)


def cabin():
    mesh = Mesh()
    upper = Cabin(half_widths=(1.04, 1.02), heights=(1.18, 1.92), rear=(-3.16, -3.1), front=(2.78, 2.62), arc=0)
    upper.put(mesh, "Yellow", 0.1, 2, sides=[(0.03 + 0.159 * i, 0.16 + 0.159 * i) for i in range(6)], band=(0.14, 0.76),
              post=0.08)
    return mesh.within((2.04, 0.6, 5.9), (0, 1.5, -0.2))


def roof():
    """With two hatches and the lamps that stop the others."""
    mesh = Mesh()
    mesh.box("Yellow", (0, 1.9, -0.2), (2.08, 0.06, 5.9))
    for z in (-2.4, 2.3):
        mesh.box("White", (0, 1.92, z), (1.7, 0.05, 0.5))
    for side in (1, -1):
        for z in (-3.14, 2.7):
            mesh.ball("Red", (side * 0.7, 1.9, z), (0.24, 0.18, 0.12), 5, 8)
        mesh.ball("Orange", (side * 0.42, 1.9, -3.14), (0.18, 0.15, 0.1), 5, 8)
    return mesh


def front():
    mesh = Mesh()
    mesh.box("Yellow", (0, 0.82, 3.34), (1.7, 0.72, 0.66), 0.16, 2)
    grille(mesh, 0.74, 3.66, (0.9, 0.34, 0.06), (0.64, 0.74, 0.84), (0.84, 0.04, 0.04))
    return mesh


def radiator():
    """Seen when the front has fallen off."""
    mesh = block("Silver", (0, 0.77, 3.23), (0.88, 0.45, 0.06))
    return mesh.within((0.882, 0.45, 0.06), (0, 0.77, 3.23))


def meshes():
    return {"Bus": hull(), "Bus top": cabin(), "Bus roof": roof(), "Bus front": front(), "Bus bonnet": radiator(),
            **BODY.doors("Bus", "Yellow", heights=(0.42, 1.16), lengths=(2, 2.65), size=(0.05, 0.684, 1.1),
                         at=(1.065, 0.78, 2.176), handle=False)}
