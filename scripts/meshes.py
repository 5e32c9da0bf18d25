"""What all scripts share that make meshes: a box with round edges, the dents of a car, and how a file tells them."""
import math


def rounded(point, half, radii):
    """Draws a point of a box's surface onto the same box with rounded edges. `half`: half its size."""
    inner = [max(-h + r, min(h - r, p)) for p, h, r in zip(point, half, radii)]
    away = [(p - i) / r for p, i, r in zip(point, inner, radii)]
    length = math.hypot(*away) or 1
    return [i + a / length * r for i, a, r in zip(inner, away, radii)]


def net(places, radii):
    """Points and faces of a rounded box, each point once. `places`: where the net's lines cross each axis."""
    half = [line[-1] for line in places]
    points, numbers, faces = [], {}, []

    def number(corner):
        if corner not in numbers:
            numbers[corner] = len(points) + 1
            points.append(rounded([places[axis][i] for axis, i in enumerate(corner)], half, radii))
        return numbers[corner]

    for axis in range(3):
        u, v = (axis + 1) % 3, (axis + 2) % 3
        for end in (0, len(places[axis]) - 1):
            for i in range(len(places[u]) - 1):
                for j in range(len(places[v]) - 1):
                    square = []
                    for a, b in ((0, 0), (1, 0), (1, 1), (0, 1)):
                        corner = [0, 0, 0]
                        corner[axis], corner[u], corner[v] = end, i + a, j + b
                        square.append(number(tuple(corner)))
                    faces.append(square if end else square[::-1])
    return points, faces


def bump(distance):
    """1 in the middle, 0 from a distance of 1 on, smooth between."""
    return (1 + math.cos(math.pi * min(abs(distance), 1))) / 2


def crumple(*point):
    return 0.5 + 0.5 * math.sin(17 * point[0] + 5) * math.sin(23 * point[1] + 2) * math.sin(19 * point[2] + 1)


def front(x, y, z):
    push = bump((0.5 - z) / 0.34) * (0.4 + 0.6 * bump(x / 0.75))
    return [0, push * (0.04 + 0.18 * crumple(x, y, z)), -push * (0.13 + 0.08 * crumple(y, x, z))]


def rear(x, y, z):
    push = bump((z + 0.5) / 0.25) * bump(x / 0.3)
    return [0, push * 0.08 * crumple(x, y, z), push * 0.11]


def side(sign):
    def dent(x, y, z):
        push = bump((0.5 - sign * x) / 0.5) * bump((z - 0.05) / 0.32) * (0.5 + 0.5 * crumple(x, y, z))
        return [-sign * push * 0.24, push * 0.06, 0]
    return dent


# Of a car's body in a box of 1 unit, x to the right, z to the front: one for each side from which it is hit.
DENTS = [front, side(1), rear, side(-1)]


def surface(points, faces, number="%.4f".__mod__, before=0):
    """Lines of a file. Such files are right-handed: x is mirrored, and with it the order of the corners."""
    lines = ["v " + " ".join(map(number, (-x, y, z))) for x, y, z in points]
    return lines + ["f " + " ".join(str(before + n) for n in reversed(face)) for face in faces]


def moves(points, shape, number="%.4f".__mod__, least=0.0005):
    """Lines of a file for a shape that the mesh can take: how far each point moves, if it does."""
    lines = ["shape"]
    for i, point in enumerate(points, 1):
        x, y, z = shape(*point)
        if max(abs(x), abs(y), abs(z)) >= least:
            lines.append(" ".join(["move", str(i), *map(number, (-x, y, z))]))
    return lines
