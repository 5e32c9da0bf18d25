"""Meshes of rectangles, and the bodies that they are put together from."""
import math


class Mesh:
    """Rectangles sorted by material. Corners run clockwise, as seen from the front. Where they share corners, the light
    runs smoothly over the edge."""

    def __init__(self, is_smooth=True):
        self.parts, self.is_smooth = {}, is_smooth

    def add(self, part, *corners):
        self.parts.setdefault(part, []).append(corners)

    def strip(self, part, road, begin, end, a, b):
        """From one line beside the road, (metres to the right, metres up), to the next one."""
        self.add(part, road.beside(begin, *a), road.beside(end, *a), road.beside(end, *b), road.beside(begin, *b))

    def write(self, path):
        """A new corner is told by its way from the last one, in centimetres, a known one by its number from the end."""
        lines, count, last = [], 0, (0, 0, 0)
        for part, rectangles in self.parts.items():
            lines.append(f"usemtl {part}")
            known = {}
            for corners in rectangles:
                face = ["f"]
                for x, y, z in reversed(corners):
                    corner = tuple(round(100 * number) for number in (-x, y, z))
                    if corner in known and self.is_smooth:
                        face.append(str(known[corner] - count))
                        continue
                    face.append("{},{},{}".format(*(a - b for a, b in zip(corner, last))))
                    known[corner], last = count, corner
                    count += 1
                lines.append(" ".join(face))
        path.write_text("\n".join(lines) + "\n")


def add_beam(mesh, part, road, way, left, right, low, high, deep):
    """A box across the road, or a post."""
    corners = (left, low), (left, high), (right, high), (right, low)
    mesh.add(part, *(road.beside(way, *point) for point in corners))
    mesh.add(part, *(road.beside(way + deep, *point) for point in reversed(corners)))
    for a, b in zip(corners, (*corners[1:], corners[0])):
        mesh.strip(part, road, way, way + deep, a, b)


def add_body(mesh, part, at, low, high, half, turn, narrow=1.0):
    """Four sides and a top."""
    x, y, z = at

    def corner(step, up, size):
        angle = turn + math.pi / 2 * step
        return x + size * math.cos(angle), y + up, z + size * math.sin(angle)

    for i in range(4):
        mesh.add(part, corner(i, low, half), corner(i, high, half * narrow), corner(i + 1, high, half * narrow),
                 corner(i + 1, low, half))
    mesh.add(part, *(corner(3 - i, high, half * narrow) for i in range(4)))


def add_round(mesh, part, at, turn, rings, sides=6):
    """From ring to ring, each with its height and its radius."""
    x, y, z = at

    def corner(ring, step):
        angle = turn + math.tau * (step % sides) / sides
        return x + ring[1] * math.cos(angle), y + ring[0], z + ring[1] * math.sin(angle)

    for low, high in zip(rings, rings[1:]):
        for i in range(sides):
            mesh.add(part, corner(low, i), corner(high, i), corner(high, i + 1), corner(low, i + 1))
