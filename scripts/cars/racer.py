"""Open wheels and a large wing."""
from cars.body import Body
from cars.mesh import Mesh, mix

BODY = Body(rear=-2.2, front=2.2,
            half_width=[(-2.2, 0.5), (-1.1, 0.6), (-0.75, 0.94), (0.5, 0.92), (1, 0.48), (2.2, 0.32)], low=0.18,
            high=[(-2.2, 0.5), (-1.2, 0.6), (-0.4, 0.6), (0.5, 0.6), (1.2, 0.52), (2.2, 0.38)], edges=(0.12, 0.07),
            crown=0.03, ends=(0.06, 0.12), more=(-0.95, -0.85, 0.65, 0.8))


def hull():
    mesh = BODY.mesh("Yellow")
    for side in (1, -1):
        mesh.box("Black", (side * 0.74, 0.42, 0.6), (0.28, 0.2, 0.1), 0.04)  # takes air in
        for z in (1.5, -1.5):
            for way in (1, -1):
                mesh.bar("Steel", (side * 0.4, 0.34, z + way * 0.16), (side * 0.86, 0.14, z + way * 0.03), 0.03, 5)
    mesh.box("Black", (0, 0.4, -2.18), (0.74, 0.16, 0.08), 0.03)
    for x in (-0.22, 0.22):
        mesh.exhaust((x, 0.42, -2.26), 0.085, 0.3)
    for x in (-0.62, 0.62):
        BODY.stripe(mesh, "Black", x - 0.08, x + 0.08, -0.66, 0.4)
    return mesh.within((1.9, 0.4, 4.4), (0, 0.38, 0), dented=True)


def cockpit():
    mesh = Mesh()
    mesh.box("Black", (0, 0.62, -0.24), (0.74, 0.08, 1), 0.04)
    mesh.boxes("Yellow", (0.4, 0.68, -0.2), (0.15, 0.2, 1.1), 0.07)
    mesh.box("Yellow", (0, 0.66, 0.36), (0.86, 0.16, 0.24), 0.07)
    for side, low, high in ((1, 0.42, 0.26), (-1, 0.4, 0.24)):  # the windscreen from behind and from the front
        mesh.plate("Glass", [(side * 0.34, 0.72, low), (-side * 0.34, 0.72, low), (-side * 0.26, 0.9, high),
                             (side * 0.26, 0.9, high)], 0.05, 0.01)
    return mesh.within((1.1, 0.36, 1.4), (0, 0.76, -0.3))


def scoop():
    """For air, behind the driver."""
    def taper(point):
        x, y, z = point
        ahead = (z + 0.6) / 1.2
        return x * mix(0.25, 1, ahead), y * mix(0.45, 1, ahead) - 0.14 * (1 - ahead), z

    mesh = Mesh()
    mesh.box("Yellow", (0, 0.86, -1.28), (0.56, 0.66, 1.2), 0.14, 2, taper)
    mesh.box("Black", (0, 1.06, -0.68), (0.34, 0.18, 0.06))
    mesh.plate("Black", [(0.05, 1.16, -1.5), (-0.05, 1.16, -1.5), (-0.05, 1.2, -0.8), (0.05, 1.2, -0.8)], 0.03, 0.012)
    return mesh


def nose():
    mesh = Mesh()
    mesh.box("Yellow", (0, 0.3, 2.4), (0.6, 0.2, 0.8), 0.09, 2,
             lambda p: (p[0] * (1 - 0.45 * (p[2] + 0.4)), p[1] - 0.05 * (p[2] + 0.4), p[2]))
    return mesh


def front_wing():
    mesh = Mesh()
    mesh.box("Black", (0, 0.19, 2.3), (1.94, 0.05, 0.42),
             bend=lambda p: (p[0], p[1] + 0.04 * abs(p[0]), p[2] - 0.12 * abs(p[0])))
    mesh.boxes("Yellow", (0.95, 0.28, 2.18), (0.05, 0.26, 0.46))
    return mesh.within((1.94, 0.2, 0.2), (0, 0.26, 2.24))


def diffuser():
    mesh = Mesh()
    mesh.box("Black", (0, 0.2, -2.22), (1.2, 0.06, 0.26))
    for x in (-0.4, -0.2, 0, 0.2, 0.4):
        mesh.box("Black", (x, 0.25, -2.24), (0.03, 0.12, 0.24))
    return mesh.within((1.94, 0.2, 0.2), (0, 0.26, -2.24))


def wing():
    mesh = Mesh()
    for material, y, z, length in (("Black", 1.12, -1.95, 0.34), ("Red", 1.25, -2.15, 0.22)):
        mesh.box(material, (0, y, z), (1.86, 0.05, length), 0.022, bend=lambda p: (p[0], p[1] - 0.3 * p[2], p[2]))
    mesh.boxes("Yellow", (0.95, 1.13, -2.04), (0.05, 0.42, 0.62))
    return mesh.within((1.9, 0.08, 0.5), (0, 1.12, -2))


def bonnet():
    mesh = BODY.bonnet("Yellow", 0.3, 0.75, 1.95, 0.02, 8, [("Black", -0.1, 0.1)])
    return mesh.within((1.5, 0.04, 1.5), (0, 0.59, 1.35))


def meshes():
    return {"Racer": hull(), "Racer top": cockpit(), "Racer roof": scoop(), "Racer bonnet": bonnet(),
            "Racer nose": nose(), "Racer front": front_wing(), "Racer rear": diffuser(), "Racer wing": wing(),
            **BODY.doors("Racer", "Yellow", heights=(0.3, 0.54), lengths=(-0.4, 0.35), size=(0.05, 0.304, 1.1),
                         at=(0.965, 0.41, 0.1), handle=False)}
