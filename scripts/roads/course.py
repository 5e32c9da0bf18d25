"""A road's files: its clip, map, meshes and templates."""
import json
import math
import struct
import zlib

from roads.crowds import make_crowds
from roads.effects import WRECK, coins, lane, on_road, toys, wrecks
from roads.gates import make_gates
from roads.scenery import flights, jumps, landmarks, placed, plants, rounded, rows
from roads.surface import make_marks, make_meshes
from roads.way import CLIP, Road

MAP = 256  # pixels and canvas units of the map
WARNING = 34  # metres from the sign to the wreck
FLYING = "Race/Balloon", "Race/Sun", "Race/Whale"  # beside the racers, however high the road is


def make_clip(road, folder):
    places, turns = [], []
    count = round(road.length / (4 if road.gaps else 10))
    for i in range(count + 1):
        way, time = road.length * i / count, CLIP * i / count
        x, y, z, heading = road.at(way)
        climb = math.degrees(math.atan2(road.at(way + 1)[1] - road.at(way - 1)[1], 2))
        places.append(rounded((time, x, y, z)))
        turns.append(rounded((time, -climb, heading, 0)))
    tracks = []
    for value, keys in ("position", places), ("rotation", turns):
        lines = ",\n      ".join(map(json.dumps, keys))
        tracks.append(f'    {{ "value": "{value}", "keys": [\n      {lines} ] }}')
    tracks = ",\n".join(tracks)
    (folder / "Scene.json").write_text(
        f'{{ "asset": "AnimationClip", "length": {CLIP},\n  "tracks": [\n{tracks} ] }}\n')


def write_picture(path, alphas):
    """In white with these alphas, row by row from the top."""
    rows = b"".join(b"\0" + b"".join(bytes((255, 255, 255, alpha)) for alpha in row) for row in alphas)
    head = struct.pack(">IIBBBBB", len(alphas[0]), len(alphas), 8, 6, 0, 0, 0)
    picture = b"\x89PNG\r\n\x1a\n"
    for kind, data in (b"IHDR", head), (b"IDAT", zlib.compress(rows, 9)), (b"IEND", b""):
        picture += struct.pack(">I", len(data)) + kind + data + struct.pack(">I", zlib.crc32(kind + data))
    path.write_bytes(picture)


def make_map(name, road, folder):
    """A picture of the road, and the map's template with the ground scaled to it."""
    points = [road.at(way)[::2] for way in range(int(road.round))]
    (west, south), (east, north) = (tuple(map(end, zip(*points))) for end in (min, max))
    scale = (MAP - 40) / max(east - west, north - south)
    middle = (west + east) / 2, (south + north) / 2
    alphas = [[0] * MAP for _ in range(MAP)]
    for x, z in points:
        x, y = MAP / 2 + (x - middle[0]) * scale, MAP / 2 - (z - middle[1]) * scale
        for row in range(int(y) - 7, int(y) + 8):
            for column in range(int(x) - 7, int(x) + 8):
                alpha = max(0, min(1, 6 - math.hypot(column + 0.5 - x, row + 0.5 - y)))
                alphas[row][column] = max(alphas[row][column], round(255 * alpha))
    write_picture(folder / "Map.png", alphas)
    dot = {"size": rounded((30 / scale, 30 / scale))}
    return {"template": "Race/Map", "name": "Map", "children": [
        {"name": "Road", "components": [{"type": "UiImage", "sprite": f"Roads/{name}/Map"}]},
        {"name": "Ground", "rect": {"at": rounded((-middle[0] * scale, -middle[1] * scale))}, "scale": round(scale, 4),
         "children": [{"name": "Rival", "rect": dot}, {"name": "Player", "rect": dot}]}]}


def shown(name, mesh, materials):
    return {"name": name, "components": [{"type": "MeshRenderer", "mesh": mesh, "materials": materials}]}


def guide(road, effects, ends):
    """A line to drive on, also through the air. It floats a metre above its points."""
    best = lane(road, effects, ends)
    points = [[round(number, 2) for number in road.beside(way, best(way), -0.86)]
              for way in range(0, int(road.round) - 10, 5)]
    return {"template": "Race/Guide line", "name": "Guide line",
            "components": [{"type": "RacePath", "wayPoints": points}]}


def make_racers(name, folder):
    clip = [{"type": "ClipPlayer", "clips": [f"Roads/{name}/Scene"]}]
    rivals = ",\n            ".join(json.dumps({"name": f"Rival {i}", "components": clip}) for i in range(1, 6))
    (folder / "Racers.json").write_text(
        '{ "template": "Racers",\n  "objects": [\n    { "template": "Race/Racers", "name": "Racers",\n'
        f'      "children": [\n        {json.dumps({"name": "Player", "components": clip})},\n'
        f'        {{ "name": "Rivals",\n          "children": [\n            {rivals} ] }} ] }} ] }}\n')


def in_gaps(road, things):
    """Those at the share -2 lie in the middle of the second gap."""
    start = road.race(0)
    for thing, share, x in things:
        if share < 0:
            begin, end = road.gaps[int(-share) - 1]
            share = ((begin + end) / 2 - start) / (road.length - start)
        yield thing, share, x


def parts(name, road, folder, recipe, passed):
    """What the road itself consists of: a mesh for each part, with its materials."""
    materials = {"Road": recipe.get("road", "Road"), "Paint": recipe.get("paint", "White"),
                 "Worn": recipe.get("worn", "Worn"), "Bank": recipe.get("slope", "Bank")}

    def part(title, mesh, named):
        return shown(title, f"Roads/{name}/{mesh}", [f"Materials/{materials.get(one, one)}" for one in named])

    surface, rails = make_meshes(road, folder, recipe)
    drivable = part("Surface", "Surface", surface)
    drivable["layer"] = "Ground"  # a kart that stops within the race stands on it
    drivable["components"].insert(0, {"type": "MeshCollider", "mesh": f"Roads/{name}/Surface"})
    yield drivable
    yield part("Marks", "Marks", make_marks(road, folder, recipe, passed))
    yield part("Rails", "Rails", rails)
    yield part("Gates", "Gates", make_gates(road, folder, recipe))
    for i, clothes in enumerate(make_crowds(road, folder, recipe), 1):
        yield part(f"Crowd {i}", f"Crowd{i}", clothes) | {"template": f"Race/Crowd {i}"}
    yield part("Left glow", "GlowLeft", ["GlowLeft"])
    yield part("Right glow", "GlowRight", ["GlowRight"])
    yield {"name": "Barriers", "components": [
        {"type": "GameplayBarriers", "leftBarrierParent": "#Left glow", "rightBarrierParent": "#Right glow",
         "alphaCurve": {"line": [0.85, 0, 1, 0.3] if "edge" in recipe else [0.6, 0, 1, 0.9]}}]}


def numbered(road, things, of=""):
    """Entries for things at (template, metres of way, metres to the right), each kind with its name."""
    return [placed(thing, f"{thing.split('/')[-1]} {of}{i}", road.beside(way, x), road.at(way)[3])
            for i, (thing, way, x) in enumerate(things, 1)]


def second_lap(road, recipe, effects):
    """Each thing on the way works once: they lie there again, and with them some new ones."""
    again = [dict(entry, name=entry["name"] + " again") for entry in flights(road, recipe) if "Flight" in entry["name"]]
    new = numbered(road, [(thing, road.round * share, x) for thing, share, x in recipe["second"]], "of lap ")
    return {"name": "Second lap", "active": False, "children": effects + again + new + jumps(road, 2)}


def beside(road, recipe):
    """The recipe's things, and the wrecks with the signs that warn of them."""
    for i, (thing, share, x) in enumerate(recipe["things"], 1):
        way = road.race(share)
        at_x, height, at_z = road.beside(way, x)
        height = height if thing in FLYING else road.floor(way, x)
        turn = 180 if thing == "Race/Stand" and x < 0 else 0  # it looks at the road
        yield placed(thing, f"{thing.split('/')[-1]} {i}", (at_x, height, at_z), road.at(way)[3] + turn)
    for i, way in enumerate(wrecks(road, recipe), 1):
        for thing, at in ("Detour", way - WARNING), ("Wreck", way):
            yield placed(f"Race/{thing}", f"{thing} {i}", road.beside(at, WRECK), road.at(at)[3])


def make_course(name, recipe, folder):
    folder.mkdir(parents=True, exist_ok=True)
    road = Road(recipe["pieces"], recipe.get("laps", 1))
    recipe = recipe | {"things": list(in_gaps(road, recipe.get("things", [])))}
    lying, ends = list(on_road(road, recipe)), wrecks(road, recipe)
    # The line leads past the left of what grazes on the right half.
    passed = lying + [(thing, road.race(share), 1.0) for thing, share, _ in recipe["things"] if thing == "Race/Flock"]
    effects = [*numbered(road, lying),
               *numbered(road, [("Race/Coin", way, x) for way, x in coins(road, recipe, lying)]),
               *numbered(road, [("Race/Toy", way, x) for way, x in toys(road, recipe, passed)])]
    goal = road.at(road.length)[3]
    children = [
        *parts(name, road, folder, recipe, passed),
        make_map(name, road, folder),
        placed("Race/Start", "Start", road.at(road.race(0) + 16)[:3], road.at(road.race(0))[3]),
        placed("Race/Goal", "Goal", road.at(road.length - 4)[:3], goal),
        placed("Race/Parking", "Parking", road.at(road.length + 2)[:3], goal),
        *effects, *flights(road, recipe), guide(road, passed, ends),
        *([second_lap(road, recipe, effects)] if road.length > road.round else []),
        *beside(road, recipe), *rows(road, recipe.get("rows", [])), *jumps(road), *landmarks(road, recipe),
        *plants(name, road, recipe["plants"], ends)]
    lines = ",\n        ".join(map(json.dumps, children))
    (folder / "Course.json").write_text(
        '{ "template": "Course",\n  "objects": [\n    { "name": "Course",\n'
        f'      "children": [\n        {lines} ] }} ] }}\n')
    make_clip(road, folder)
    make_racers(name, folder)
    print(f"{name}: {road.length:.0f} m")
