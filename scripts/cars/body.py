"""The two large forms of a car: its lower body, and a cabin with windows."""
import math

from cars.mesh import Mesh, mix, steps


def curve(keys):
    """A smooth line through (place, value) pairs; a number is the same everywhere."""
    def value_at(place):
        if place <= keys[0][0]:
            return keys[0][1]
        for (a, before), (b, after) in zip(keys, keys[1:]):
            if place <= b:
                share = (place - a) / (b - a)
                return mix(before, after, share * share * (3 - 2 * share))
        return keys[-1][1]
    return value_at if isinstance(keys, list) else lambda place: keys


def drop(radius, beyond):
    """How far a round edge has fallen, so far beyond the place where it begins."""
    return radius - math.sqrt(max(0, radius ** 2 - beyond ** 2)) if beyond > 0 else 0


# Material, left and right.
RACING_STRIPES = [("White", -0.3, -0.08), ("White", 0.08, 0.3)]


class Body:
    """From rear to front, with room for its wheels.

    half_width, low and high are curves along it. edges: radii of its upper and its lower edges; ends: of its rear and
    its front, as seen from above. crown: how much higher it is in its middle. axles: where they are, with wheels at a
    height of `axle_height` that need `room` around it. more: further places where it is cut. coarse: seen from afar.
    """

    def __init__(self, rear, front, half_width, low, high, edges=(0.16, 0.07), crown=0.0, ends=(0.12, 0.14), axles=(),
                 room=0.43, axle_height=0.1, more=(), coarse=False):
        self.rear, self.front = rear, front
        self.half_width, self.low, self.high = curve(half_width), curve(low), curve(high)
        self.upper_edge, self.lower_edge = edges
        self.crown, self.ends, self.coarse = crown, ends, coarse
        self.axles, self.room, self.axle_height = axles, room, axle_height
        self.cuts = self.find_cuts(more)

    def find_cuts(self, more):
        """Places of its cross sections: close together where it is round."""
        cuts = set(more)
        end_steps, arch_steps, longest = (2, 5, 1.2) if self.coarse else (3, 6, 0.5)
        for i in range(end_steps + 1):
            away = 1 - math.sin(math.pi / 2 * i / end_steps)
            cuts |= {round(self.rear + self.ends[0] * away, 4), round(self.front - self.ends[1] * away, 4)}
        for axle in self.axles:
            cuts |= {round(axle + self.room * math.cos(math.pi * i / arch_steps), 4) for i in range(arch_steps + 1)}
            cuts |= {round(axle - self.room - 0.015, 4), round(axle + self.room + 0.015, 4)}
        line = sorted(cut for cut in cuts if self.rear <= cut <= self.front)
        filled = []
        for a, b in zip(line, line[1:]):
            filled += steps(a, b, int((b - a) / longest) + 1)[:-1]
        return filled + [line[-1]]

    def inset(self, z):
        """How much narrower it is towards its round ends."""
        for radius, from_end in zip(self.ends, (z - self.rear, self.front - z)):
            if from_end < radius:
                return radius * (1 - math.sqrt(max(0, 1 - (1 - from_end / radius) ** 2)))
        return 0

    def side(self, z):
        """Half its width."""
        return self.half_width(z) - self.inset(z)

    def round_side(self, y, z):
        """Half its width at a height, on its round upper edge too."""
        edge = self.high(z) - self.inset(z) * 0.7 - self.upper_edge
        return self.side(z) - drop(self.upper_edge, y - edge)

    def top(self, x, z):
        """How high it is."""
        inset = self.inset(z)
        flat = max(self.half_width(z) - inset - self.upper_edge, 0.05)
        arched = self.crown * (1 - min(1, abs(x) / flat) ** 2)
        return self.high(z) - inset * 0.7 + arched - drop(self.upper_edge, abs(x) - flat)

    def bottom(self, z):
        heights = [self.axle_height + math.sqrt(max(0, self.room ** 2 - (z - axle) ** 2))
                   for axle in self.axles if abs(z - axle) <= self.room + 1e-6]
        return max([self.low(z), *heights])

    def section(self, z):
        """The right half of a cross section, from its lower to its upper middle."""
        inset, wide = self.inset(z), self.side(z)
        high = self.high(z) - inset * 0.7
        low = min(self.bottom(z) + inset * 0.7, high - 0.06)
        upper, lower = min(self.upper_edge, (high - low) * 0.6), min(self.lower_edge, (high - low) * 0.3)
        line = [(0, low), (wide - lower, low), (wide, low + lower)]
        if self.coarse:
            return line + [(wide, high - upper), (wide - upper * 0.3, high - upper * 0.3), (wide - upper, high),
                           (0, high + self.crown)]
        line += [(wide - upper + upper * math.cos(angle), high - upper + upper * math.sin(angle))
                 for angle in (0, math.pi / 4, math.pi / 2)]
        return line + [((wide - upper) * 0.5, high + self.crown * 0.75), (0, high + self.crown)]

    def mesh(self, material, frame=None):
        """frame: place and size of the black box below it."""
        mesh, rows = Mesh(), []
        for z in self.cuts:
            right = self.section(z)
            rows.append([(x, y, z) for x, y in right] + [(-x, y, z) for x, y in reversed(right[1:-1])])
        mesh.rows(material, rows, reverse=True)
        for ring in (rows[0], rows[-1]):
            middle = (0, sum(y for x, y, z in ring) / len(ring), ring[0][2])
            mesh.fan(material, middle, ring, reverse=ring is rows[0])
        if frame:
            mesh.box("Black", *frame, 0)
        return mesh

    def stripe(self, mesh, material, left, right, rear, front, lift=0.012, count=None):
        """Along its top."""
        xs = steps(left, right, 2 if right - left > 0.3 else 1)
        zs = steps(rear, front, count or max(2, int((front - rear) / 0.12)))
        mesh.skin(material, lambda z, x: (x, self.top(x, z), z), zs, xs, lift)

    def bonnet(self, material, half_width, rear, front, lift, count, stripes=(), above=0.01):
        """Lies on its top. stripes: material, left and right of each; above: how far they stand out."""
        mesh = Mesh()
        self.stripe(mesh, material, -half_width, half_width, rear, front, lift, count)
        for stripe in stripes:
            self.stripe(mesh, *stripe, rear + 0.01, front - 0.01, lift + above, count)
        return mesh

    def arches(self, mesh, material, x, *form):
        """Over its wheels, from front to rear; their form as for a mesh."""
        for axle in reversed(self.axles):
            mesh.arches(material, (x, self.axle_height, axle), *form)

    def flanks(self, mesh, material, low, high, rear, front, lift=0.012, count=3):
        """A stripe along both sides."""
        for side in (1, -1):
            panel(mesh, material, side, lambda y, z: self.side(z), [low, high], steps(rear, front, count), lift)

    def doors(self, car, material, heights, lengths, size, at, handle=True, lift=0.025):
        """The right and the left one, each for an object of this size; `at`: place of the right one."""
        low, high = heights
        rear, front = lengths
        doors = {}
        for name, side in (("right", 1), ("left", -1)):
            mesh = Mesh()
            panel(mesh, material, side, self.round_side, steps(low, high, 4), steps(rear, front, 3), lift)
            if handle:
                x = self.round_side(mix(low, high, 0.7), rear) + lift + 0.01
                mesh.box("Silver", (side * x, mix(low, high, 0.68), rear + 0.2), (0.04, 0.05, 0.2))
            doors[f"{car} {name} door"] = mesh.within(size, (side * at[0], *at[1:]))
        return doors


def panel(mesh, material, side, half_width, heights, lengths, lift):
    """Follows the right (1) or left (-1) side of a body."""
    if side > 0:
        mesh.skin(material, lambda y, z: (half_width(y, z), y, z), heights, lengths, lift)
    else:
        mesh.skin(material, lambda z, y: (-half_width(y, z), y, z), lengths, heights, lift)


class Cabin:
    """Narrows upwards. half_widths and heights: below and above; rear and front: where they are below and above."""

    def __init__(self, half_widths, heights, rear, front, arc=0.04):
        self.half_widths, self.heights, self.rear, self.front, self.arc = half_widths, heights, rear, front, arc

    def at(self, across, up, ahead):
        """A point of it, from -1 (left) to 1, from 0 (below) to 1 and from 0 (rear) to 1."""
        low, high = self.heights
        return (across * mix(*self.half_widths, up), low + up * (high - low) + self.arc * (1 - across * across) * up,
                mix(mix(*self.rear, up), mix(*self.front, up), ahead))

    def put(self, mesh, material, radius, fineness, sides, band, post=0.12):
        """With windows all round.

        sides: (rear, front) of each at the side; band: how high they begin and end; post: width beside the others.
        """
        self.shell(mesh, material, radius, fineness)
        low, high = band
        for end, wide in ((0, post * 1.3 - 1), (1, 1 - post)):
            self.window(mesh, [(-wide, low, end), (wide, low, end), (wide, high, end), (-wide, high, end)], 0.09)
        for rear, front in sides:
            self.window(mesh, [(1, low, front), (1, low, rear), (1, high, rear), (1, high, front)])
            self.window(mesh, [(-1, low, rear), (-1, low, front), (-1, high, front), (-1, high, rear)])

    def shell(self, mesh, material, radius, fineness):
        width, height, length = size = (2 * self.half_widths[0], self.heights[1] - self.heights[0],
                                        self.front[0] - self.rear[0])
        mesh.box(material, (0, 0, 0), size, radius, fineness, lambda point: self.at(
            point[0] / (width / 2), (point[1] + height / 2) / height, (point[2] + length / 2) / length))

    def window(self, mesh, corners, radius=0.08, lift=0.012):
        mesh.plate("Glass", [self.at(*corner) for corner in corners], radius, lift)
