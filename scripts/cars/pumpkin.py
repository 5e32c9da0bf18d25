"""A pumpkin to carry, in a box of 1 unit: ribbed, flat above and below, with a stem."""
import math

from cars.mesh import Mesh, circle


def pumpkin(count=8):
    mesh, rows = Mesh(), []
    for i in range(count + 1):
        wide, high = math.sin(math.pi * i / count) / 2, math.cos(math.pi * i / count) / 2
        flat = 0.75 if wide < 0.15 else 1
        ribs = [wide * (1 if j % 2 else 0.9) for j in range(20)]
        rows.append([(rib * x, high * flat, rib * z) for rib, (x, z) in zip(ribs, circle(20))])
    mesh.rows("Orange", rows)
    mesh.bar("Pine", (0, 0.34, 0), (0.05, 0.58, 0.03), 0.07, end_radius=0.05)
    return mesh


def meshes():
    return {"Pumpkin": pumpkin()}
