"""A mesh and the forms that it is put together from.

Places are (x to the right, y up, z ahead), in metres. Each form takes its material first. What bends a form moves its
points while its middle is still at 0.
"""
import math

from meshes import DENTS, moves, net, surface


def mix(a, b, share):
    return a + (b - a) * share


def steps(start, end, count):
    """Places from start to end, with as many steps between."""
    return [mix(start, end, i / count) for i in range(count + 1)]


def plus(point, way, times=1):
    return [p + w * times for p, w in zip(point, way)]


def minus(a, b):
    return [p - q for p, q in zip(a, b)]


def unit(way):
    length = math.hypot(*way) or 1
    return [w / length for w in way]


def cross(a, b):
    return [a[1] * b[2] - a[2] * b[1], a[2] * b[0] - a[0] * b[2], a[0] * b[1] - a[1] * b[0]]


def circle(count):
    """Sine and cosine of as many angles."""
    return [(math.sin(math.tau * i / count), math.cos(math.tau * i / count)) for i in range(count)]


def between(rows, columns, closed=True, reverse=False):
    """Faces from each row of points to the next.

    closed: a row's end meets its start. reverse: for rows from below to above, or from rear to front.
    """
    faces = []
    for row in range(rows - 1):
        here, there = row * columns, (row + 1) * columns
        for i in range(columns if closed else columns - 1):
            k = (i + 1) % columns
            a, b, c, d = here + i, there + i, there + k, here + k
            faces.append([a, d, c, b] if reverse else [a, b, c, d])
    return faces


def block(*box):
    """A mesh of one box."""
    mesh = Mesh()
    mesh.box(*box)
    return mesh


class Mesh:
    def __init__(self):
        self.parts = {}  # of each material: points, and faces that count them from 0
        self.dented = False  # whether it takes other shapes in a crash

    def add(self, material, points, faces):
        all_points, all_faces = self.parts.setdefault(material, ([], []))
        before = len(all_points)
        all_points.extend(points)
        all_faces.extend([before + i for i in face] for face in faces)

    def put(self, other, at):
        for material, (points, faces) in other.parts.items():
            self.add(material, [plus(point, at) for point in points], faces)

    def moved(self, move):
        """The same with other points. `move` makes them of x, y and z."""
        mesh = Mesh()
        for material, (points, faces) in self.parts.items():
            mesh.add(material, [move(*point) for point in points], faces)
        return mesh

    def only(self, *materials):
        mesh = Mesh()
        mesh.parts = {material: part for material, part in self.parts.items() if material in materials}
        return mesh

    def within(self, size, at=(0, 0, 0), dented=False):
        """For an object that has this size and place in its template. A mesh that can be dented fills its 1 unit."""
        mesh = self.moved(lambda *point: [(p - a) / s for p, a, s in zip(point, at, size)])
        mesh.dented = dented
        return mesh

    def write(self, path):
        lines, all_points = [], []
        for material, (points, faces) in self.parts.items():
            lines.append(f"usemtl {material}")
            lines += surface(points, faces, lambda value: "%.4g" % (round(value, 4) + 0), len(all_points) + 1)
            all_points += points
        inside = [[max(-0.5, min(0.5, p)) for p in point] for point in all_points]
        for dent in DENTS if self.dented else []:
            lines += moves(inside, dent, "%.3g".__mod__, 0.001)
        path.write_text("\n".join(lines) + "\n")

    def rows(self, material, rows, closed=True, reverse=False):
        """A skin over rows of points."""
        self.add(material, [point for row in rows for point in row], between(len(rows), len(rows[0]), closed, reverse))

    def fan(self, material, middle, ring, reverse=False):
        """Triangles from a point to a ring around it."""
        count = len(ring)
        faces = [[0, i + 1, (i + 1) % count + 1] for i in range(count)]
        self.add(material, [middle, *ring], [face[::-1] for face in faces] if reverse else faces)

    def box(self, material, at, size, radius=0.05, fineness=1, bend=None):
        """With round edges, but for a radius of 0 or where it is too thin for them to be seen."""
        half = [s / 2 for s in size]
        if radius == 0 or fineness == 1 and min(size) < 0.07:
            return self.sharp_box(material, at, half, bend)
        radii = [min(radius, h * 0.98) for h in half]
        places = []
        for h, r in zip(half, radii):
            edge = [-h + r * (1 - math.cos(math.pi / 2 * i / fineness)) for i in range(fineness)] + [-h + r]
            places.append(edge + [-place for place in reversed(edge)])
        points, faces = net(places, radii)
        self.add(material, [plus(at, bend(point) if bend else point) for point in points],
                 [[number - 1 for number in face] for face in faces])

    def boxes(self, material, at, size, radius=0.05):
        """One on each side."""
        for side in (1, -1):
            self.box(material, (side * at[0], *at[1:]), size, radius)

    def sharp_box(self, material, at, half, bend):
        """Each side has its own corners."""
        for axis in range(3):
            u, v = (axis + 1) % 3, (axis + 2) % 3
            for end in (1, -1):
                square = []
                for a, b in ((-1, -1), (1, -1), (1, 1), (-1, 1)):
                    corner = [0, 0, 0]
                    corner[axis], corner[u], corner[v] = end * half[axis], a * half[u], b * half[v]
                    square.append(plus(at, bend(corner) if bend else corner))
                self.add(material, square, [[0, 1, 2, 3][::end]])

    def ball(self, material, at, size, rows=7, columns=12, part=1):
        """`part`: how much of it there is, from above."""
        lines = []
        for i in range(rows + 1):
            angle = math.pi * part * i / rows
            wide, high = math.sin(angle), math.cos(angle)
            lines.append([plus(at, (size[0] / 2 * wide * x, size[1] / 2 * high, size[2] / 2 * wide * z))
                          for x, z in circle(columns)])
        self.rows(material, lines)

    def turned(self, material, at, profile, axis="y", columns=12, bend=None):
        """Around an axis, from a line of (distance from it, place along it). A point that stands twice is an edge."""
        rows = []
        for distance, along in profile:
            ring = [(distance * a, along, distance * b) for a, b in circle(columns)]
            if axis != "y":
                ring = [(y, z, x) if axis == "x" else (z, x, y) for x, y, z in ring]
            rows.append([plus(at, bend(point) if bend else point) for point in ring])
        faces = between(len(rows), columns, reverse=True)
        edges = [i for i in range(len(rows) - 1) if rows[i] == rows[i + 1]]
        self.add(material, [point for row in rows for point in row],
                 [face for i, face in enumerate(faces) if i // columns not in edges])

    def rod(self, material, at, radius, length, axis="z", columns=8):
        half = length / 2
        self.turned(material, at, [(0.0001, -half), (radius, -half), (radius, -half), (radius, half), (radius, half),
                                   (0.0001, half)], axis, columns)

    def exhaust(self, at, radius, length=0.34, columns=10):
        """A pipe that is black inside, as seen from behind."""
        self.rod("Silver", at, radius, length, "z", columns)
        end, inner = -length / 2, radius * 0.68
        self.turned("Black", at, [(0.0001, end - 0.012), (inner, end - 0.012), (inner, end - 0.012), (inner, end)],
                    "z", columns)

    def bar(self, material, start, end, radius, columns=6, end_radius=None):
        """With round ends."""
        ahead = unit(minus(end, start))
        across = unit(cross(ahead, [0, 1, 0] if abs(ahead[1]) < 0.9 else [1, 0, 0]))
        up = cross(ahead, across)
        last = end_radius or radius
        rows = []
        for middle, along, wide in ((start, -radius, 0.05 * radius), (start, -radius * 0.5, radius * 0.86),
                                    (start, 0, radius), (end, 0, last), (end, last * 0.5, last * 0.86),
                                    (end, last, 0.05 * last)):
            middle = plus(middle, ahead, along)
            rows.append([plus(plus(middle, across, wide * b), up, wide * a) for a, b in circle(columns)])
        self.rows(material, rows, reverse=True)

    def bars(self, material, start, end, radius, columns=6):
        """One on each side."""
        for side in (1, -1):
            self.bar(material, (side * start[0], *start[1:]), (side * end[0], *end[1:]), radius, columns)

    def plate(self, material, corners, radius=0.05, lift=0.015, fineness=2):
        """A board with round corners that stands out a little; in front is where its corners run counter-clockwise."""
        a, b, c, d = corners
        width = (math.dist(a, b) + math.dist(d, c)) / 2
        height = (math.dist(b, c) + math.dist(a, d)) / 2
        out = unit(cross(minus(c, a), minus(d, b)))
        r = min(radius, width * 0.49, height * 0.49)

        def at(across, up):
            return [mix(mix(a[i], b[i], across), mix(d[i], c[i], across), up) for i in range(3)]

        outline = []
        for x, y, start in ((width - r, r, -90), (width - r, height - r, 0), (r, height - r, 90), (r, r, 180)):
            for i in range(fineness + 1):
                angle = math.radians(start + 90 * i / fineness)
                outline.append(at((x + r * math.cos(angle)) / width, (y + r * math.sin(angle)) / height))
        top = [plus(point, out, lift) for point in outline]
        self.fan(material, plus(at(0.5, 0.5), out, lift), top)
        self.rows(material, [top, [plus(point, out, -0.02) for point in outline]])

    def skin(self, material, surface_at, us, vs, lift=0.015, depth=0.03):
        """Follows a surface a little above it, with an edge around. Outside is where u, v and it are right-handed."""
        grid = [[surface_at(u, v) for v in vs] for u in us]
        last_u, last_v = len(us) - 1, len(vs) - 1

        def out(i, j):
            along_u = minus(grid[min(i + 1, last_u)][j], grid[max(i - 1, 0)][j])
            along_v = minus(grid[i][min(j + 1, last_v)], grid[i][max(j - 1, 0)])
            return unit(cross(along_u, along_v))

        top = [[plus(point, out(i, j), lift) for j, point in enumerate(row)] for i, row in enumerate(grid)]
        self.rows(material, top, closed=False)
        edge = [(i, 0) for i in range(last_u)] + [(last_u, j) for j in range(last_v)]
        edge += [(i, last_v) for i in range(last_u, 0, -1)] + [(0, j) for j in range(last_v, 0, -1)]
        self.rows(material, [[top[i][j] for i, j in edge],
                             [plus(top[i][j], out(i, j), -depth - lift) for i, j in edge]])

    def arches(self, material, at, radius, width, thickness, start, out=0.0, count=7):
        """Rounded bars over the wheels of an axle. `start`: degrees above the ground where they begin and end."""
        x, y, z = at
        inner, outer = x - width / 2, x + width / 2 + out
        profile = [(inner, radius), (outer, radius), (outer, radius + thickness * 0.7),
                   (outer - 0.05, radius + thickness), (inner, radius + thickness)]
        ring = list(range(len(profile)))
        faces = between(count + 1, len(profile), reverse=True)
        faces += [ring[::-1], [count * len(profile) + i for i in ring]]
        for side in (1, -1):
            points = []
            for angle in map(math.radians, steps(start, 180 - start, count)):
                points += [[side * across, y + r * math.sin(angle), z + r * math.cos(angle)] for across, r in profile]
            self.add(material, points, [face[::side] for face in faces])
