"""Wheels, whose axle runs along x, and the bumper that all cars have."""
import math

from cars.mesh import Mesh, block, circle


def tyre(radius=0.35, width=0.26):
    mesh, half = Mesh(), width / 2
    mesh.turned("Black", (0, 0, 0), [(radius * 0.62, -half * 0.9), (radius * 0.86, -half), (radius, -half * 0.6),
                                     (radius, half * 0.6), (radius * 0.86, half), (radius * 0.62, half * 0.9)], "x", 16)
    return mesh


def rim(radius=0.35, width=0.26):
    """With five holes on each side."""
    mesh, half = Mesh(), width / 2
    for side in (1, -1):
        face = side * half
        profile = [(0.0001, face * 0.92), (radius * 0.24, face * 0.66), (radius * 0.55, face * 0.72),
                   (radius * 0.64, face * 0.98)]
        mesh.turned("Silver", (0, 0, 0), profile[::-side], "x")
    for y, z in circle(5):
        for side in (1, -1):
            mesh.turned("Black", (side * half * 0.72, y * radius * 0.42, z * radius * 0.42),
                        [(radius * 0.13, 0), (0.0001, 0.004 * side)][::side], "x", 5)
    return mesh


def lugged_tyre(radius=0.35, half=0.15, lugs=14):
    """Of a tractor."""
    mesh = Mesh()
    mesh.turned("Black", (0, 0, 0), [(radius * 0.56, -half * 0.86), (radius * 0.8, -half), (radius * 0.92, -half * 0.8),
                                     (radius * 0.93, half * 0.8), (radius * 0.8, half), (radius * 0.56, half * 0.86)],
                "x", 18)
    for i in range(lugs):
        for side in (1, -1):
            lug(mesh, radius, half, side, math.tau * (i + 0.25 * side) / lugs)
    return mesh


def lug(mesh, radius, half, side, angle):
    """A slanting block on one half of the tread."""
    corners = []
    for x in (-half * 0.5, half * 0.5):
        for y in (radius * 0.89, radius * 1.01):
            for z in (-radius * 0.07, radius * 0.07):
                slanted = z + side * x * 0.5
                corners.append((x + side * half * 0.52, y * math.cos(angle) - slanted * math.sin(angle),
                                y * math.sin(angle) + slanted * math.cos(angle)))
    for face in ((0, 1, 3, 2), (4, 6, 7, 5), (0, 4, 5, 1), (2, 3, 7, 6), (0, 2, 6, 4), (1, 5, 7, 3)):
        mesh.add("Black", [corners[i] for i in face], [[0, 1, 2, 3]])


def plain_wheels(mesh, places, radius, width):
    """Of cars that are seen from afar, on both sides: without what is behind them."""
    half = width / 2
    for x, y, z in places:
        for side in (1, -1):
            at, face = (side * x, y, z), side * half
            mesh.turned("Black", at, [(radius * 0.94, -half), (radius, 0), (radius * 0.94, half)], "x", 10)
            mesh.turned("Black", at, [(radius * 0.6, face), (radius * 0.94, face)][::-side], "x", 10)
            mesh.turned("Silver", at, [(0.0001, face * 0.9), (radius * 0.6, face)][::-side], "x", 10)


def pair(wheel, apart):
    """Two on one axle."""
    mesh = Mesh()
    for side in (1, -1):
        mesh.put(wheel, (side * apart / 2, 0, 0))
    return mesh


def lying(mesh):
    """Its object is a cylinder, whose axle runs along y."""
    return mesh.moved(lambda x, y, z: (y, -x, z))


def meshes():
    plain = Mesh()
    plain_wheels(plain, [(0, 0, 0)], 0.5, 1)
    return {"Tyre": lying(tyre()).within((0.7, 0.26, 0.7)),
            "Lugged tyre": lying(lugged_tyre()).within((0.7, 0.26, 0.7)), "Rim": rim().within((0.3, 0.3, 0.3)),
            "Wheel": lying(plain), "Bumper": block("Steel", (0, 0, 0), (1.84, 0.2, 0.2), 0.07).within((1.84, 0.2, 0.2))}
