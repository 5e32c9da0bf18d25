"""What is seen from behind of the truck that pulls trailers."""
from cars.details import rear_plate
from cars.mesh import Mesh


def trim():
    """A window, stripes around the cab, mudguards and lights."""
    mesh = Mesh()
    rear_plate(mesh, "Glass", (-0.85, 0.85), (3, 3.75), -0.31, 0.14, 0.03)
    stripe(mesh, "White", 2.4, 2.6)
    for z in (-1.6, -2.85):
        mesh.arches("White", (1.1, 0.55, z), 0.62, 0.46, 0.06, 30)
    mesh.box("White", (0, 0.86, -4.52), (0.5, 0.18, 0.05))
    stripe(mesh, "Yellow", 2.18, 2.38)
    mesh.boxes("BrakeLight", (0.62, 0.9, -4.52), (0.36, 0.22, 0.08), 0.03)
    mesh.boxes("Black", (1.1, 0.62, -3.62), (0.5, 0.8, 0.05))
    return mesh


def stripe(mesh, material, low, high, rear=-0.28, front=0.88):
    rear_plate(mesh, material, (-1.28, 1.28), (low, high), -0.31, 0.02, 0.02, 1)
    for x, start, end in ((1.305, rear, front), (-1.305, front, rear)):
        mesh.plate(material, [(x, low, start), (x, high, start), (x, high, end), (x, low, end)], 0.02, 0.02, 1)


def meshes():
    return {"Truck trim": trim()}
