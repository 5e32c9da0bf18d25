"""A small open car."""
from cars.body import RACING_STRIPES, Body
from cars.details import number_plate
from cars.mesh import Mesh

BODY = Body(rear=-1.8, front=1.8, half_width=[(-1.8, 0.8), (-1.2, 0.9), (1.1, 0.9), (1.8, 0.78)], low=0.2,
            high=[(-1.8, 0.72), (-1.25, 0.82), (0.7, 0.82), (1.35, 0.76), (1.8, 0.62)], edges=(0.17, 0.07), crown=0.035,
            ends=(0.2, 0.24), axles=(-1.4, 1.4), room=0.41)


def hull():
    mesh = BODY.mesh("Red", ((0, 0.3, 0), (1.24, 0.34, 3.2)))
    BODY.arches(mesh, "Red", 0.86, 0.4, 0.16, 0.085, 15, 0.02)
    for stripe in RACING_STRIPES:
        BODY.stripe(mesh, *stripe, -1.72, -1.12)
    BODY.flanks(mesh, "White", 0.3, 0.4, -0.93, 0.93)
    number_plate(mesh, 0.47, -1.8)
    for x in (-0.52, -0.36, 0.36, 0.52):
        mesh.exhaust((x, 0.22, -1.86), 0.055)
    mesh.box("Black", (0, 0.46, 1.77), (0.8, 0.16, 0.06))
    return mesh.within((1.8, 0.6, 3.6), (0, 0.5, 0), dented=True)


def seats():
    """With what is around them, and the windscreen."""
    mesh = Mesh()
    mesh.box("Black", (0, 0.85, -0.3), (1.36, 0.06, 1.5))
    mesh.boxes("Red", (0.71, 0.87, -0.28), (0.16, 0.16, 1.66), 0.07)
    mesh.box("Red", (0, 0.87, 0.52), (1.5, 0.16, 0.3), 0.07)
    for x in (-0.35, 0.35):
        mesh.box("White", (x, 1.02, -0.82), (0.54, 0.5, 0.17), 0.07, bend=lambda p: (p[0], p[1], p[2] - 0.2 * p[1]))
        mesh.box("White", (x, 1.32, -0.89), (0.3, 0.16, 0.12))
    for side in (-1, 1):
        mesh.bar("Silver", (side * 0.64, 0.9, 0.6), (side * 0.56, 1.3, 0.34), 0.035)
    mesh.bar("Silver", (-0.56, 1.3, 0.34), (0.56, 1.3, 0.34), 0.035)
    mesh.plate("Pane", [(0.63, 0.9, 0.6), (-0.63, 0.9, 0.6), (-0.55, 1.3, 0.34), (0.55, 1.3, 0.34)], 0.03, 0.005)
    return mesh.within((1.5, 0.56, 2), (0, 1.08, -0.25))


def folded_roof():
    mesh = Mesh()
    mesh.box("White", (0, 0.93, -1.1), (1.48, 0.24, 0.34), 0.1)
    mesh.box("White", (0, 1.03, -1.05), (1.36, 0.14, 0.24), 0.06)
    return mesh


def lounge():
    """For a rider: one wide seat instead of two."""
    mesh = Mesh()
    mesh.box("Black", (0, 0.84, -0.25), (1.36, 0.06, 1.44))
    mesh.boxes("Red", (0.71, 0.86, -0.25), (0.16, 0.15, 1.7), 0.07)
    mesh.box("Red", (0, 0.85, 0.56), (1.5, 0.13, 0.26), 0.06)
    mesh.box("White", (0, 0.86, -0.52), (1.26, 0.14, 0.66), 0.06, 2)
    return mesh


def lounge_back():
    def lean(point):
        x, y, z = point
        return x, y, z - 0.22 * y

    mesh = Mesh()
    mesh.box("White", (0, 1.08, -0.95), (1.3, 0.54, 0.2), 0.09, 2, lean)
    for x in (-0.22, 0.22):
        mesh.box("Red", (x, 1.08, -0.945), (0.05, 0.5, 0.215), bend=lean)
    mesh.box("Red", (0, 0.87, -1.1), (1.5, 0.15, 0.22), 0.07)
    return mesh


def bonnet():
    mesh = BODY.bonnet("Red", 0.66, 0.68, 1.55, 0.02, 6, RACING_STRIPES, 0.012)
    return mesh.within((1.512, 0.05, 0.936), (0, 0.815, 1.116))


def meshes():
    return {"City": hull(), "City top": seats(), "City roof": folded_roof(), "City bonnet": bonnet(),
            "Lounge": lounge(), "Lounge back": lounge_back(),
            **BODY.doors("City", "Red", heights=(0.42, 0.74), lengths=(-0.45, 0.65), size=(0.05, 0.456, 1.1),
                         at=(0.915, 0.53, 0.1))}
