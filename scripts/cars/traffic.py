"""Other people's cars, seen from afar. They stand on the ground."""
from cars.body import Body, Cabin
from cars.details import grille
from cars.mesh import Mesh
from cars.side_view import sideways
from cars.wheels import plain_wheels


def finish(mesh, body, frame, bumpers, lamps, brake_lights, wheels):
    """What is below a body and at its ends.

    frame: its height and size; wheels: half their distance, and their width. The others: their place and size.
    """
    mesh.box("Black", (0, frame[0], 0), frame[1], 0)
    (x, y, z), size = bumpers
    for end in (z, -z):
        mesh.box("Silver", (x, y, end), size, 0)
    mesh.boxes("Lamp", *lamps, 0)
    mesh.boxes("BrakeLight", *brake_lights, 0)
    half, width = wheels
    plain_wheels(mesh, [(half, body.axle_height, axle) for axle in reversed(body.axles)], body.axle_height, width)
    return mesh


def saloon():
    body = Body(rear=-2, front=2, half_width=[(-2, 0.84), (-1.5, 0.92), (1.4, 0.92), (2, 0.82)], low=0.32,
                high=[(-2, 0.92), (-1.3, 1), (0.9, 0.98), (1.6, 0.92), (2, 0.8)], edges=(0.16, 0.08), crown=0.03,
                ends=(0.16, 0.22), axles=(-1.25, 1.25), room=0.47, axle_height=0.38, coarse=True)
    mesh = body.mesh("Blue")
    cabin = Cabin(half_widths=(0.8, 0.64), heights=(0.95, 1.56), rear=(-1.45, -0.95), front=(0.98, 0.4), arc=0.03)
    cabin.put(mesh, "Blue", 0.12, 1, sides=[(0.1, 0.47), (0.53, 0.88)], band=(0.12, 0.84))
    return finish(mesh, body, frame=(0.42, (1.3, 0.3, 3.6)), bumpers=((0, 0.48, 1.98), (1.7, 0.14, 0.14)),
                  lamps=((0.6, 0.7, 1.95), (0.3, 0.2, 0.1)), brake_lights=((0.62, 0.74, -1.97), (0.32, 0.18, 0.1)),
                  wheels=(0.8, 0.26))


def van():
    body = Body(rear=-2.3, front=2.3, half_width=[(-2.3, 0.96), (-2, 1), (1.8, 1), (2.3, 0.9)], low=0.34,
                high=[(-2.3, 1.3), (1.2, 1.3), (2.3, 1.12)], edges=(0.1, 0.08), crown=0.02, ends=(0.12, 0.24),
                axles=(-1.4, 1.4), room=0.5, axle_height=0.4, coarse=True)
    mesh = body.mesh("Blue")
    cabin = Cabin(half_widths=(0.99, 0.88), heights=(1.24, 2.26), rear=(-2.26, -2.16), front=(1.72, 1.1))
    cabin.put(mesh, "Blue", 0.18, 1, sides=[(0.64, 0.92)], band=(0.2, 0.76))
    body.flanks(mesh, "Yellow", 0.98, 1.2, -2, 1.5, 0.015, 2)
    return finish(mesh, body, frame=(0.44, (1.4, 0.3, 4)), bumpers=((0, 0.5, 2.28), (1.86, 0.16, 0.16)),
                  lamps=((0.66, 0.84, 2.2), (0.3, 0.24, 0.12)), brake_lights=((0.82, 0.94, -2.28), (0.18, 0.34, 0.08)),
                  wheels=(0.86, 0.26))


def coach():
    """A long bus for others to jump over: ahead is x."""
    body = Body(rear=-4.3, front=4.3, half_width=[(-4.3, 1.2), (-4, 1.25), (3.9, 1.25), (4.3, 1.16)], low=0.42,
                high=1.7, edges=(0.06, 0.12), ends=(0.16, 0.26), axles=(-2.8, 2.8), room=0.64, axle_height=0.5,
                coarse=True)
    mesh = body.mesh("Yellow")
    cabin = Cabin(half_widths=(1.24, 1.16), heights=(1.64, 2.68), rear=(-4.26, -4.16), front=(4.26, 4), arc=0.03)
    cabin.put(mesh, "Yellow", 0.14, 1, sides=[(0.03 + 0.136 * i, 0.142 + 0.136 * i) for i in range(7)],
              band=(0.1, 0.72), post=0.1)
    mesh.box("White", (0, 2.74, 0), (2.1, 0.16, 7.9), 0.06)
    for z in (-2.2, 0.2, 2.4):
        mesh.box("Silver", (0, 2.84, z), (0.9, 0.14, 0.8), 0)
    body.flanks(mesh, "White", 1.24, 1.42, -4, 3.95, 0.02, 1)
    return finish(mesh, body, frame=(0.5, (1.8, 0.4, 7.8)), bumpers=((0, 0.62, 4.3), (2.3, 0.2, 0.16)),
                  lamps=((0.85, 1, 4.24), (0.36, 0.26, 0.12)), brake_lights=((0.95, 1.05, -4.28), (0.26, 0.34, 0.1)),
                  wheels=(1.08, 0.34)).moved(sideways)


LONG_CAB = Cabin(half_widths=(1.2, 1.12), heights=(0.62, 2.84), rear=(-1, -0.96), front=(1.6, 1.44))


def long_cab():
    """Of a lorry with a long trailer."""
    mesh = Mesh()
    LONG_CAB.shell(mesh, "Blue", 0.24, 3)
    mesh.box("Blue", (0, 3, -0.1), (2, 0.5, 1.3), 0.2, 2, lambda p: (p[0], p[1] * (1 - 0.35 * p[2]), p[2]))
    return mesh


def long_cab_windows():
    mesh = Mesh()
    LONG_CAB.window(mesh, [(-0.86, 0.56, 1), (0.86, 0.56, 1), (0.84, 0.88, 1), (-0.84, 0.88, 1)], 0.1, 0.02)
    LONG_CAB.window(mesh, [(1, 0.56, 0.9), (1, 0.56, 0.42), (1, 0.86, 0.42), (1, 0.86, 0.88)], 0.08, 0.02)
    LONG_CAB.window(mesh, [(-1, 0.56, 0.42), (-1, 0.56, 0.9), (-1, 0.86, 0.88), (-1, 0.86, 0.42)], 0.08, 0.02)
    return mesh


def long_cab_front():
    """Grille, bumper and lamps; stacks and mirrors."""
    mesh = Mesh()
    grille(mesh, 1.25, 1.56, (1.3, 0.7, 0.08), (1.02, 1.18, 1.34, 1.5), (1.2, 0.06, 0.05), 0.05)
    mesh.box("Silver", (0, 0.7, 1.66), (2.5, 0.36, 0.26), 0.1, 2)
    for side in (1, -1):
        mesh.box("Lamp", (side * 0.9, 1.1, 1.58), (0.34, 0.3, 0.1), 0.045)
        mesh.turned("Silver", (side, 0, -1.1), [(0.09, 1), (0.09, 1.6), (0.13, 1.64), (0.13, 2.5), (0.09, 2.56),
                                                (0.09, 3.5), (0.0001, 3.46)], columns=10)
        mesh.bar("Silver", (side * 1.18, 2.2, 1.3), (side * 1.42, 2.2, 1.36), 0.03, 4)
        mesh.box("Black", (side * 1.44, 2.1, 1.36), (0.14, 0.5, 0.08), 0.03)
    return mesh


def meshes():
    bus = coach()
    return {"Saloon": saloon(), "Van": van(), "Coach": bus.only("Yellow"), "Coach windows": bus.only("Glass"),
            "Coach roof": bus.only("White"), "Coach wheels": bus.only("Black", "Silver", "Lamp", "BrakeLight"),
            "Long cab": long_cab(), "Long cab windows": long_cab_windows(), "Long cab front": long_cab_front()}
