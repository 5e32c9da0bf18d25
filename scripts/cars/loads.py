"""What cars carry: each fits into a box of 1 unit, so that a template gives it its size."""
from cars.mesh import Mesh


def bale():
    """Straw, tied twice."""
    mesh, size = Mesh(), (0.62, 0.4, 0.8)
    mesh.box("Yellow", (0, 0, 0), size, 0.06)
    for z in (-0.2, 0.2):
        mesh.box("Wood", (0, 0, z), (size[0] + 0.015, size[1] + 0.015, 0.045), 0.02)
    return mesh.within(size)


def crate():
    """With a frame, and a board across its front and its rear."""
    mesh, beam = Mesh(), 0.1
    mesh.box("Wood", (0, 0, 0), (0.94, 0.94, 0.94), 0.01)
    for axis in range(3):
        for a in (-1, 1):
            for b in (-1, 1):
                at, size = [0, 0, 0], [beam, beam, beam]
                at[(axis + 1) % 3], at[(axis + 2) % 3], size[axis] = a * (0.5 - beam / 2), b * (0.5 - beam / 2), 1
                mesh.box("DarkWood", at, size, 0)
    for side in (-1, 1):
        board = [(-0.4, -0.46), (-0.3, -0.46), (0.4, 0.46), (0.3, 0.46)]
        mesh.plate("DarkWood", [(side * x, y, side * 0.475) for x, y in board], 0.01, 0.012, 1)
    return mesh


def parcel():
    """With a ribbon and a bow."""
    mesh = Mesh()
    mesh.box("White", (0, 0, 0), (1, 1, 1))
    mesh.box("Red", (0, 0, 0), (0.18, 1.015, 1.015), 0)
    mesh.box("Red", (0, 0, 0), (1.015, 1.015, 0.18), 0)
    for x in (0.13, -0.13):
        mesh.ball("Red", (x, 0.53, 0), (0.28, 0.14, 0.16), 4, 6)
    return mesh


def suitcase():
    """Lies on its side."""
    mesh = Mesh()
    mesh.box("Red", (0, 0, 0), (0.8, 0.32, 0.5), 0.07)
    for x in (-0.22, 0.22):
        mesh.box("White", (x, 0, 0), (0.08, 0.335, 0.515), 0)
    mesh.box("White", (0, 0, -0.26), (0.26, 0.07, 0.05))
    return mesh.within((0.8, 0.32, 0.55))


def meshes():
    return {"Bale": bale(), "Crate": crate(), "Parcel": parcel(), "Suitcase": suitcase()}
