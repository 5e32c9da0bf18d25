"""High above its tractor's tyres, with flames and a roll cage."""
from cars.body import Body
from cars.details import number_plate
from cars.mesh import Mesh

BODY = Body(rear=-1.9, front=1.9, half_width=[(-1.9, 0.86), (-1.4, 0.94), (1.2, 0.95), (1.9, 0.84)], low=0.75,
            high=[(-1.9, 1.3), (-0.8, 1.36), (0.8, 1.36), (1.3, 1.34), (1.9, 1.2)], edges=(0.12, 0.08), crown=0.02,
            ends=(0.12, 0.18), axles=(-1.45, 1.45), room=0.78, axle_height=0.25)


def hull():
    mesh = BODY.mesh("Purple")
    BODY.arches(mesh, "Black", 1.06, 0.77, 0.34, 0.06, 38, 0.02)
    mesh.box("Black", (0, 0.66, 0), (0.9, 0.3, 3.3), 0)
    side_flames(mesh)
    rear_flames(mesh)
    number_plate(mesh, 1.03, -1.9)
    for x in (0.46, -0.46):
        mesh.exhaust((x, 0.84, -1.98), 0.085)
    return mesh.within((1.9, 0.6, 3.8), (0, 1.05, 0), dented=True)


def side_flames(mesh):
    """From the front wheels back."""
    for side in (1, -1):
        for y, length in ((0.87, 1.15), (1, 1.5), (1.13, 1.1)):
            for material, share, lift in (("Orange", 1, 0.014), ("Yellow", 0.55, 0.02)):
                x, half, tip = side * 0.955, 0.075 * share, 0.62 - length * share
                low, high = [(x, y - half, 0.62), (x, y, tip)], [(x, y + 0.004, tip), (x, y + half, 0.62)]
                mesh.plate(material, low[::side] + high[::side], 0.002, lift, 1)


def rear_flames(mesh, rear=-1.78):
    """From the rear over its back."""
    for x, length in ((-0.54, 0.55), (-0.27, 0.75), (0, 0.9), (0.27, 0.75), (0.54, 0.55)):
        for material, share, lift in (("Orange", 1, 0.02), ("Yellow", 0.55, 0.03)):
            half, tip = 0.13 * share, rear + length * share
            low, high = BODY.top(x, rear), BODY.top(x, tip)
            mesh.plate(material, [(x - half, low, rear), (x - 0.004, high, tip), (x + 0.004, high, tip),
                                  (x + half, low, rear)], 0.002, lift, 1)


def seat():
    """With what is around it, and the posts of the cage."""
    mesh = Mesh()
    mesh.box("Black", (0, 1.38, -0.2), (1.4, 0.06, 1.5))
    mesh.boxes("Purple", (0.76, 1.42, -0.2), (0.2, 0.18, 1.8), 0.08)
    for z in (0.66, -1.06):
        mesh.box("Purple", (0, 1.42, z), (1.6, 0.18, 0.24), 0.08)
    mesh.box("Pink", (0, 1.62, -0.66), (0.62, 0.56, 0.16), 0.07, 2, lambda p: (p[0], p[1], p[2] - 0.15 * p[1]))
    for side in (1, -1):
        mesh.bar("Silver", (side * 0.72, 1.44, 0.66), (side * 0.62, 1.96, 0.3), 0.05)
        mesh.bar("Silver", (side * 0.74, 1.44, -1), (side * 0.62, 1.98, -0.86), 0.05)
    return mesh.within((1.6, 0.56, 1.7), (0, 1.62, -0.2))


def cage():
    """Its upper part, with lamps."""
    mesh = Mesh()
    mesh.bars("Silver", (0.62, 1.97, -0.86), (0.62, 1.96, 0.3), 0.05)
    for z in (-0.86, 0.3):
        mesh.bar("Silver", (-0.62, 1.97, z), (0.62, 1.97, z), 0.05)
    for x in (-0.45, -0.15, 0.15, 0.45):
        mesh.turned("Yellow", (x, 2.1, -0.86), [(0.0001, -0.06), (0.11, -0.05), (0.125, 0.02), (0.06, 0.07),
                                                  (0.0001, 0.08)], "z", 10)
    return mesh


def bonnet():
    mesh = BODY.bonnet("Purple", 0.74, 0.72, 1.7, 0.02, 6)
    return mesh.within((1.596, 0.05, 0.988), (0, 1.365, 1.178))


def meshes():
    return {"Giant": hull(), "Giant top": seat(), "Giant roof": cage(), "Giant bonnet": bonnet(),
            **BODY.doors("Giant", "Purple", heights=(1.06, 1.3), lengths=(-0.4, 0.4), size=(0.05, 0.456, 1.1),
                         at=(0.965, 1.08, 0.1))}
