"""Places beside a way, and the leap where it breaks off."""
import json
import math

LEAP, RAMP, STEEP = 40, 12, 0.5  # metres along, of each ramp, and how steep this ends


def beside(place, aside):
    """So many metres to the right."""
    x, z, heading = place
    angle = math.radians(heading)
    return x + aside * math.cos(angle), z - aside * math.sin(angle), heading


def hump(way):
    """How high a vehicle is so many metres behind the foot of the ramp: it flies from one ramp to the other."""
    if not 0 < way < LEAP:
        return 0
    way, gap = min(way, LEAP - way), LEAP - 2 * RAMP
    if way < RAMP:
        return STEEP * way * way / (2 * RAMP)
    return STEEP * (RAMP / 2 + (way - RAMP) * (1 - (way - RAMP) / gap))


def slope(way):
    """Degrees upward."""
    return math.degrees(math.atan((hump(way + 0.1) - hump(way - 0.1)) / 0.2)) if 0 < way < LEAP else 0


def rounded(*numbers):
    return [int(number) if number == int(number) else number for number in (round(number, 3) for number in numbers)]


def box(name, at, scale, material, pitch=0.0, mesh="Box", **more):
    look = {"type": "MeshRenderer", "mesh": f"Shapes/{mesh}", "materials": [f"Materials/{material}"]}
    turn = {"turn": rounded(pitch, 0, 0)} if pitch else {}
    return dict(name=name, at=rounded(*at), **turn, scale=rounded(*scale), components=[look]) | more


def landing(at):
    """Dust, a hard sound, and somebody is glad."""
    calls = ("#/Dust", "ParticleSystem.Play"), ("#", "SFXPlayer.PlaySfx"), ("#", "PlayAudio.PlaySound")
    return dict(template="Road/Landing", name="Landing", at=at, components=[
        {"type": "AudioSource", "clip": "Sounds/yippee", "playOnActivate": False, "volume": 0.6},
        {"type": "PlayAudio", "audioSource": "#", "playOnStart": False},
        {"type": "AnimTrigger", "triggerEvent": [{"on": on, "call": call} for on, call in calls]}])


def write_leap(path, says, entries):
    """The way breaks off: who drives flies to the other end, faster through the air and for a while behind it."""
    end = LEAP - RAMP
    # The first gate is for who comes back in reverse gear.
    for name, way, slower in ("Calm before", 0.5, 0), ("Push", RAMP, -1.3), ("Calm behind", end + 5, 0):
        entries.append({"name": name, "at": rounded(0, hump(way), way), "components": [
            {"type": "BoxCollider", "size": [22, 6, 1.4], "centre": [0, 2, 0], "trigger": True},
            {"type": "OffroadTrigger", "offroadFactor": 0, "useDiffrentSlowDownFactor": True, "slowDownFactor": slower}]})
    entries.append(landing(rounded(0, hump(end + 4), end + 4)))
    lines = ",\n        ".join(map(json.dumps, entries))
    path.write_text(f'// {says}\n{{ "template": "Leap",\n  "objects": [\n    {{ "name": "Leap",\n      "children": [\n'
                    f'        {lines} ] }} ] }}\n')


def brook(ground=0.0):
    middle, gap = LEAP / 2, LEAP - 2 * RAMP
    return [box("Bank", (0, 0.01 - ground, middle), (30, 0.06, gap - 0.4), "Sand"),
            box("Brook", (0, 0.03 - ground, middle), (29, 0.08, gap - 2.6), "Ice")]


def write_tracks(path, places, turns, time):
    tracks = []
    for value, keys in ("position", places), ("rotation", turns):
        lines = ",\n      ".join(map(json.dumps, keys))
        tracks.append(f'    {{ "value": "{value}", "keys": [\n      {lines} ] }}')
    tracks = ",\n".join(tracks)
    path.write_text(f'{{ "asset": "AnimationClip", "length": {rounded(time)[0]}, "wrap": "Loop",\n'
                    f'  "tracks": [\n{tracks} ] }}\n')
