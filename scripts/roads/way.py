"""The way of a road: pieces that follow each other, and places on it and beside it."""
import functools
import math

STEP = 5  # metres between points of the meshes
HALF_WIDTH, RAIL = 6.5, 7  # metres from the middle of the road
KERB = 0.8  # metres
CLIP = 180  # seconds: the speeds of the race are made for it
START = 8  # seconds of the clip at which the player starts
RUN_OUT = 80  # metres that the road goes on behind the goal


def straight(length, rise=0):
    return dict(length=length, turn=0, rise=rise)


def right(radius, degrees, rise=0):
    return dict(length=radius * math.radians(degrees), turn=degrees, rise=rise)


def left(radius, degrees, rise=0):
    return dict(length=radius * math.radians(degrees), turn=-degrees, rise=rise)


def ramp(length, rise):
    return dict(length=length, turn=0, rise=rise, shape="ramp")


def gap(length, rise, hop):
    """Through the air, so many metres above the straight way in the middle."""
    return dict(length=length, turn=0, rise=rise, shape="gap", hop=hop)


def bends(radius, degrees, *sides):
    """To and fro, and on in the old direction."""
    pieces = []
    for side in sides:
        pieces += [side(radius, degrees), (left if side is right else right)(radius, degrees)]
    return pieces


def height(piece, share):
    if "shape" in piece:
        return piece["rise"] * share + 4 * piece.get("hop", 0) * share * (1 - share)
    return piece["rise"] * share * share * (3 - 2 * share)


class Road:
    """Points every few metres: position, heading (degrees to the right of +z), way from the beginning."""

    def __init__(self, pieces, laps=1):
        self.round = sum(piece["length"] for piece in pieces)
        self.length = self.round * laps
        self.pieces = pieces * laps + [straight(RUN_OUT)]
        self.drawn = self.round if laps > 1 else self.length + RUN_OUT  # a ring is there only once
        self.gaps, way = [], 0
        for piece in self.pieces:
            if piece.get("shape") == "gap":
                self.gaps.append((way, way + piece["length"]))
            way += piece["length"]

    def stretches(self):
        """Short ones with road below them, in order: number, begin, end."""
        cuts = [i * STEP for i in range(int(self.drawn / STEP) + 1)]
        if self.drawn == self.round:
            cuts[-1] = self.drawn
        cuts = sorted({*cuts, *(edge for gap in self.gaps for edge in gap if edge < self.drawn)})
        for i, (begin, end) in enumerate(zip(cuts, cuts[1:])):
            if not any(a <= begin < b for a, b in self.gaps):
                yield i, begin, end

    @functools.cache
    def at(self, way):
        x = y = z = heading = 0.0
        for piece in self.pieces:
            length, turn = piece["length"], math.radians(piece["turn"])
            share = min(max(way / length, 0), 1)
            a, b = heading, heading + turn * share
            if turn:
                radius = length / turn
                x, z = x + radius * (math.cos(a) - math.cos(b)), z + radius * (math.sin(b) - math.sin(a))
            else:
                x, z = x + math.sin(a) * length * share, z + math.cos(a) * length * share
            y += height(piece, share)
            heading = b
            way -= length
            if way <= 0:
                break
        return x, y, z, math.degrees(heading)

    def beside(self, way, aside, up=0.0):
        """So many metres to the right of the road's middle."""
        x, y, z, heading = self.at(way)
        return x + aside * math.cos(math.radians(heading)), y + up, z - aside * math.sin(math.radians(heading))

    def foot(self, way, side):
        """Where the bank beside the road meets the ground."""
        height = self.at(way)[1]
        return self.beside(way, side * (HALF_WIDTH + 5 + 2 * height), -height - 0.2)

    def floor(self, way, aside):
        """How high what is beside the road stands: on it, on its bank or on the ground, as below a leap."""
        height, out = self.at(way)[1], max(abs(aside) - HALF_WIDTH, 0)
        return 0 if any(a < way < b for a, b in self.gaps) else max(height * (1 - out / (5 + 2 * height)), 0)

    def is_bend(self, way):
        return abs(self.at(way + STEP)[3] - self.at(way)[3]) > 0.1

    def race(self, share):
        """The way at a share of the race; numbers above 1 are metres of it already."""
        if share > 1:
            return share
        start = self.length * START / CLIP
        return start + (self.length - start) * share

    def is_free(self, x, z, distance):
        ways = range(0, int(self.length) + RUN_OUT, 2 * STEP)
        return all(math.hypot(x - p[0], z - p[2]) > distance for p in map(self.at, ways))
