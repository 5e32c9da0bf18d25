"""Cars for levels that are seen from the side: ahead is x, and z leads away from the viewer."""
from cars.body import RACING_STRIPES, Body, Cabin
from cars.mesh import Mesh, block, mix
from cars.wheels import pair, rim, tyre

BODY = Body(rear=-1.97, front=1.97, half_width=0.9, low=-0.42,
            high=[(-1.97, 0.2), (-1.5, 0.28), (1.6, 0.27), (1.97, 0.16)], edges=(0.12, 0.08), crown=0.02,
            ends=(0.2, 0.26), axles=(-1.25, 1.25), room=0.68, axle_height=-0.55)


def sideways(x, y, z):
    return z, y, -x


def hull():
    """The body, and the frame of the cabin."""
    mesh = BODY.mesh("Red")
    for low, high in ((-1.42, -1.2), (0.66, 0.36), (-0.42, -0.4)):
        mesh.bars("Red", (0.78, 0.24, low), (0.7, 0.98, high), 0.06, 5)
    mesh.bars("Red", (0.7, 0.97, -1.2), (0.7, 0.97, 0.36), 0.05, 5)
    return mesh


def glass():
    def narrow(point):
        x, y, z = point
        up = (y + 0.37) / 0.74
        return x * mix(1, 0.9, up), y, z * mix(1, 0.76, up) - 0.05 * up

    mesh = Mesh()
    mesh.box("Glass", (0, 0.6, -0.38), (1.54, 0.74, 2.02), 0.1, bend=narrow)
    return mesh


def trim():
    mesh = Mesh()
    mesh.box("Black", (0, -0.28, 0), (1.3, 0.3, 3.4), 0)
    for z in (-1.25, 1.25):
        mesh.arches("Black", (0.86, -0.55, z), 0.67, 0.16, 0.07, 14, 0.03, 9)
    for side in (1, -1):
        mesh.box("White", (side * 0.905, -0.12, 0), (0.03, 0.09, 1.1))
        mesh.box("Silver", (side * 0.92, 0.12, -0.7), (0.04, 0.05, 0.24))
        mesh.exhaust((side * 0.5, -0.36, -2), 0.07, columns=8)
    return mesh


def two(material, at, size, radius=0.05):
    """One on each side."""
    mesh = Mesh()
    mesh.boxes(material, at, size, radius)
    return mesh


def rims():
    """With their axle."""
    mesh = pair(rim(0.6, 0.44), 1.66)
    mesh.rod("Silver", (0, 0, 0), 0.08, 1.4, "x", 6)
    return mesh


def sports_car():
    """Without its wheels."""
    body = Body(rear=-1.98, front=1.98,
                half_width=[(-1.98, 0.8), (-1.4, 0.9), (-0.6, 0.84), (0.4, 0.84), (1.2, 0.89), (1.98, 0.72)], low=0.4,
                high=[(-1.98, 0.9), (-1.2, 0.96), (0.4, 0.9), (1.2, 0.88), (1.98, 0.68)], edges=(0.18, 0.08),
                crown=0.04, ends=(0.16, 0.26), axles=(-1.15, 1.15), room=0.5, axle_height=0.42)
    mesh = body.mesh("Red")
    cabin = Cabin(half_widths=(0.74, 0.56), heights=(0.88, 1.38), rear=(-1.25, -0.75), front=(0.75, 0.12), arc=0.03)
    cabin.put(mesh, "Red", 0.13, 2, sides=[(0.14, 0.5), (0.55, 0.88)], band=(0.12, 0.84))
    for material, left, right in RACING_STRIPES:
        body.stripe(mesh, material, left, right, 0.72, 1.9)
        body.stripe(mesh, material, left, right, -1.92, -1.3)
        mesh.plate(material, [(right, 1.405, -0.72), (left, 1.405, -0.72), (left, 1.405, 0.1), (right, 1.405, 0.1)],
                   0.02, 0.014, 1)
    mesh.box("Black", (0, 0.46, 0), (1.2, 0.26, 3.5), 0)
    mesh.box("Black", (0, 0.56, 1.95), (1, 0.18, 0.08), 0.03)
    for side in (1, -1):
        mesh.box("Black", (side * 0.6, 1.04, -1.78), (0.07, 0.26, 0.16), 0.03)
        mesh.exhaust((side * 0.42, 0.44, -2), 0.075, 0.3, 8)
        mesh.box("Lamp", (side * 0.58, 0.68, 1.92), (0.34, 0.14, 0.1), 0.04)
        mesh.box("BrakeLight", (side * 0.56, 0.74, -1.96), (0.42, 0.14, 0.1), 0.04)
        mesh.box("Red", (side * 0.86, 1.05, 0.55), (0.2, 0.12, 0.1), 0.04)
    mesh.box("Black", (0, 1.19, -1.82), (1.76, 0.07, 0.38), 0.03, bend=lambda p: (p[0], p[1] - 0.2 * p[2], p[2]))
    return mesh


def jeep():
    """Without its wheels, but with a spare one."""
    body = Body(rear=-1.85, front=1.85, half_width=[(-1.85, 0.88), (-1.6, 0.92), (1.4, 0.92), (1.85, 0.86)], low=0.82,
                high=[(-1.85, 1.38), (0.5, 1.42), (0.8, 1.56), (1.5, 1.54), (1.85, 1.42)], edges=(0.08, 0.06),
                crown=0.02, ends=(0.08, 0.12), axles=(-1.15, 1.15), room=0.66, axle_height=0.6)
    mesh = body.mesh("Green")
    body.arches(mesh, "Black", 0.9, 0.65, 0.24, 0.07, 20, 0.04, 8)
    cabin = Cabin(half_widths=(0.86, 0.78), heights=(1.38, 2.16), rear=(-1.72, -1.62), front=(0.6, 0.34), arc=0.02)
    cabin.put(mesh, "Green", 0.1, 2, sides=[(0.06, 0.46), (0.53, 0.92)], band=(0.14, 0.82), post=0.1)
    roof_rack(mesh)
    mesh.box("Black", (0, 0.92, 0), (1.2, 0.26, 3.4), 0)
    for z in (1.95, -1.9):
        mesh.box("Black", (0, 0.95, z), (1.86, 0.24, 0.2), 0.06)
    mesh.box("Black", (0, 1.24, 1.83), (0.9, 0.24, 0.08), 0.03)
    mesh.boxes("Lamp", (0.66, 1.25, 1.83), (0.28, 0.28, 0.1), 0.045)
    mesh.boxes("BrakeLight", (0.74, 1.2, -1.86), (0.18, 0.28, 0.08), 0.035)
    mesh.turned("Black", (0, 1.48, -1.98), [(0.2, -0.12), (0.36, -0.13), (0.42, -0.07), (0.42, 0.07), (0.36, 0.13)],
                "z", 16)
    mesh.turned("Silver", (0, 1.48, -1.98), [(0.0001, -0.1), (0.22, -0.11)], "z")
    return mesh


def roof_rack(mesh):
    mesh.box("White", (0, 2.2, -0.62), (1.66, 0.1, 2.2), 0.045)
    for x in (-0.6, -0.2, 0.2, 0.6):
        mesh.box("Wood", (x, 2.32, -0.65), (0.2, 0.05, 1.7))
    for z in (-1.4, 0.1):
        mesh.box("Black", (0, 2.28, z), (1.6, 0.05, 0.08))
    for x in (-0.5, -0.17, 0.17, 0.5):
        mesh.ball("Yellow", (x, 2.34, 0.4), (0.22, 0.2, 0.14), 5, 8)


def meshes():
    return {
        "Side car": hull().moved(sideways).within((3.9, 0.7, 1.8), (0, -0.1, 0)),
        "Side car glass": glass().moved(sideways).within((1.9, 0.75, 1.5), (-0.45, 0.6, 0)),
        "Side car panel": block("Red", (0, 0, 0), (1.4, 0.14, 1.8), 0.069).within((1.4, 0.14, 1.8)),
        **{name: mesh.moved(sideways) for name, mesh in {
            "Side car trim": trim(),
            "Side car lamps": two("Lamp", (0.62, -0.02, 1.93), (0.34, 0.26, 0.12)),
            "Side car brake lights": two("BrakeLight", (0.64, 0.04, -1.95), (0.34, 0.2, 0.1), 0.04),
            "Side car tyres": pair(tyre(0.6, 0.44), 1.66),
            "Side car rims": rims(),
            "Sports car": sports_car(),
            "Jeep": jeep(),
            "Axle tyres": pair(tyre(0.42, 0.3), 1.56),
            "Axle rims": pair(rim(0.42, 0.3), 1.56),
        }.items()},
    }
