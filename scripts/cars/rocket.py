"""A rocket on wheels."""
from cars.body import Body
from cars.details import swept, windscreen
from cars.mesh import Mesh

BODY = Body(rear=-2.5, front=2.5, half_width=[(-2.5, 0.4), (-1.6, 0.56), (1.2, 0.56), (2.5, 0.3)], low=0.2,
            high=[(-2.5, 0.6), (0, 0.72), (2.5, 0.56)], edges=(0.12, 0.08), crown=0.02, ends=(0.1, 0.14))
MIDDLE = (0, 0.88, 0)  # of the tube


def hull():
    """The frame below the tube, with its axles."""
    mesh = BODY.mesh("Steel")
    for side in (1, -1):
        for z in (1.6, -1.6):
            mesh.box("Red", (side * 0.6, 0.34, z), (0.5, 0.1, 0.34), 0.045)
            if side > 0:
                mesh.arches("Red", (0.78, 0.1, z), 0.4, 0.3, 0.05, 30, 0.01)
    return mesh.within((1.2, 0.6, 5), (0, 0.5, 0), dented=True)


def tube():
    """With two bands and a nozzle."""
    mesh = Mesh()
    for material, columns, profile in (
            ("Silver", 18, [(0.36, -2.2), (0.44, -1.6), (0.47, -0.6), (0.47, 0.8), (0.44, 1.5), (0.37, 2.1)]),
            ("Red", 18, [(0.462, -1.3), (0.476, -1.28), (0.482, -1), (0.47, -0.98)]),
            ("Red", 18, [(0.47, 1), (0.48, 1.02), (0.47, 1.22), (0.45, 1.24)]),
            ("Steel", 16, [(0.41, -2.46), (0.445, -2.46), (0.44, -2.4), (0.35, -2.14)]),
            ("Black", 16, [(0.0001, -2.38), (0.42, -2.45)])):
        mesh.turned(material, MIDDLE, profile, "z", columns)
    lying = mesh.moved(lambda x, y, z: (x, z, -y))  # as its object does
    return lying.within((0.9, 4.4, 0.9), (0, 0, -0.85))


def tip():
    mesh = Mesh()
    mesh.turned("Red", MIDDLE, [(0.37, 2.09), (0.345, 2.3), (0.26, 2.65), (0.13, 2.95), (0.04, 3.05), (0.0001, 3.06)],
                "z", 18)
    return mesh


def cockpit():
    def oval(point):
        x, y, z = point
        return x * 0.85, y, z * 1.25

    def taper(point):
        x, y, z = point
        return x * (1 + 0.6 * z), y * (1 + 1.1 * z) + 0.16 * z, z

    mesh = Mesh()
    mesh.turned("Black", (0, 1.3, 0.36), [(0.38, -0.04), (0.38, 0.02), (0.0001, 0.02)], columns=16, bend=oval)
    mesh.turned("Red", (0, 1.3, 0.36), [(0.43, -0.06), (0.43, 0.04), (0.39, 0.07), (0.36, 0.03)], columns=16, bend=oval)
    mesh.box("Silver", (0, 1.36, -0.42), (0.34, 0.4, 0.8), 0.12, 2, taper)
    windscreen(mesh, [(-0.26, 1.33, 0.8), (0.26, 1.33, 0.8), (0.2, 1.56, 0.6), (-0.2, 1.56, 0.6)], 0.012)
    return mesh


def side_fin(side):
    mesh = Mesh()
    mesh.box("Red", (side * 0.92, 0.85, -2.1), (1.1, 0.09, 0.9), 0.04,
             bend=swept(lambda x, y: side * x + 0.55, 0.45, 0.34))
    mesh.box("White", (side * 1.46, 0.85, -2.48), (0.09, 0.16, 0.62), 0.04)
    return mesh.within((1.1, 0.1, 0.9), (side * 0.95, 0.85, -2.1))


def upper_fin():
    mesh = Mesh()
    mesh.box("Red", (0, 1.7, -2.1), (0.1, 1, 0.9), 0.045, bend=swept(lambda x, y: y + 0.5, 0.45, 0.4))
    mesh.box("White", (0, 2.2, -2.52), (0.13, 0.1, 0.56), 0.04)
    return mesh.within((0.1, 1.2, 1), (0, 1.7, -2.1))


def meshes():
    return {"Rocket": hull(), "Rocket top": tube(), "Rocket tip": tip(), "Rocket cockpit": cockpit(),
            "Rocket left fin": side_fin(-1), "Rocket right fin": side_fin(1), "Rocket fin": upper_fin()}
