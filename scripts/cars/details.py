"""Smaller things that several cars have."""


def number_plate(mesh, y, z, width=0.42):
    """At the rear, with four letters."""
    mesh.box("White", (0, y, z - 0.01), (width, 0.15, 0.04), 0.02)
    for i in range(4):
        x, half = (i - 1.5) * width * 0.2, width * 0.06
        rear_plate(mesh, "Black", (x - half, x + half), (y - 0.045, y + 0.045), z - 0.031, 0.01, 0.004, 1)


def rear_plate(mesh, material, across, heights, z, radius, lift, fineness=2):
    """A board that is seen from behind."""
    (left, right), (low, high) = across, heights
    mesh.plate(material, [(right, low, z), (left, low, z), (left, high, z), (right, high, z)], radius, lift, fineness)


def windscreen(mesh, corners, lift):
    """Of an open cockpit: seen from both sides."""
    mesh.plate("Glass", [(x, y, z + 0.02) for x, y, z in reversed(corners)], 0.06, lift)
    mesh.plate("Glass", corners, 0.06, lift)


def grille(mesh, y, z, size, slats, slat, lift=0.03, radius=0.03):
    """Silver slats, each of the same size, stand out from what is black. slats: how high they are."""
    mesh.box("Black", (0, y, z), size, radius)
    for height in slats:
        mesh.box("Silver", (0, height, z + lift), slat, 0)


def swept(outwards, shorter, back):
    """Bends a fin: the farther out, the shorter and the farther back. outwards: how far out x and y are."""
    def bend(point):
        x, y, z = point
        out = outwards(x, y)
        return x, y, z * (1 - shorter * out) - back * out
    return bend
