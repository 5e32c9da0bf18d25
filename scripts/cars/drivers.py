"""Drivers, who sit: the seat is at 0."""
from cars.mesh import Mesh


def helmet(mesh, colour, stripe):
    mesh.ball(colour, (0, 0.73, -0.01), (0.5, 0.52, 0.52), part=0.66)
    mesh.ball(stripe, (0, 0.73, -0.01), (0.15, 0.545, 0.55), 8, 6, part=0.66)
    mesh.ball("Black", (0, 0.72, 0.06), (0.43, 0.2, 0.46), 4, 10)


def cowboy_hat(mesh, colour, ribbon):
    def brim(point):
        """Bent up on both sides."""
        x, y, z = point
        return x, y + (1.1 * x * x if abs(x) > 0.22 else 0), z

    mesh.turned(colour, (0, 0.8, 0), [(0.0001, -0.02), (0.38, 0), (0.4, 0.025), (0.38, 0.04), (0.21, 0.03), (0.2, 0.18),
                                      (0.13, 0.24), (0.0001, 0.21)], columns=14, bend=brim)
    mesh.turned(ribbon, (0, 0.84, 0), [(0.2, -0.01), (0.215, 0), (0.212, 0.05), (0.19, 0.06)], columns=14)


def long_hair(mesh, colour, band):
    """With sunglasses."""
    mesh.ball(colour, (0, 0.74, -0.04), (0.52, 0.5, 0.5), part=0.62)
    mesh.ball(colour, (0, 0.56, -0.14), (0.5, 0.5, 0.3), 6, 10)
    mesh.box("Black", (0, 0.7, 0.2), (0.4, 0.1, 0.08), 0.03)
    mesh.turned(band, (0, 0.78, -0.02), [(0.262, -0.03), (0.272, 0), (0.262, 0.04)], columns=14)


def cap(mesh, colour, button):
    mesh.ball(colour, (0, 0.75, 0), (0.46, 0.42, 0.46), 6, part=0.52)
    mesh.box(colour, (0, 0.76, 0.26), (0.34, 0.035, 0.24))
    mesh.ball(button, (0, 0.965, 0), (0.08, 0.05, 0.08), 4, 8)


def driver(shirt, hat, *colours):
    mesh = Mesh()
    mesh.box(shirt, (0, 0.24, 0), (0.56, 0.52, 0.34), 0.14, bend=lambda p: (p[0] * (1 + 0.18 * p[1]), p[1], p[2]))
    mesh.ball("Skin", (0, 0.68, 0.02), (0.4, 0.42, 0.4), 6, 9)
    hat(mesh, *colours)
    return mesh


def arm():
    """Points up from the shoulder."""
    mesh = Mesh()
    mesh.bar("Blue", (0, 0, 0), (0, 0.42, 0), 0.09, 7, 0.075)
    mesh.ball("White", (0, 0.54, 0), (0.22, 0.25, 0.2), 5, 9)
    return mesh


def meshes():
    return {"Driver with helmet": driver("Blue", helmet, "White", "Red"),
            "Driver with cowboy": driver("Red", cowboy_hat, "Wood", "Red"),
            "Driver with hair": driver("Orange", long_hair, "Yellow", "Pink"),
            "Driver with cap": driver("White", cap, "Blue", "White"), "Arm": arm()}
