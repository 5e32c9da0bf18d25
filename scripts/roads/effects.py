"""What lies on the road: what speeds a kart up, slows it down or ends its race, coins and toys."""
import math

from roads.way import HALF_WIDTH, STEP

WRECK = 4.6  # metres to the right of the middle: who looks ahead gets past
PAST_WRECK = -2.4  # the same of the best way there
WALKING = "Race/Snail", "Race/Hen", "Race/Tractor", "Race/Gumball", "Race/Ants", "Race/Crab", "Race/Beach ball"  # slow

# Who drives on without steering stays in the middle, where most of the mud lies.
MUD_LANES = [0, 3, -0.8, -3, 0.8]
MUD_EVERY = 90  # metres
ARROWS_APART = 45  # metres at least
KICK = 30  # metres from the start to the first arrows: all drive over them
HOME = 90  # metres before the goal: nothing slows anybody down any more
SPRINT = [(70, -1), (46, 1), (22, -1)]  # metres before the goal, and the side
AFTER_ARROWS, AFTER_LANDING = 60, 45  # metres without mud where they throw a kart: nobody loses what he has just won
IN_SIGHT = 50  # metres without arrows before what walks on the road
AFTER_BEND = 40  # metres without mud: it is seen in time
EARLY_LEAP = 260  # metres of way
LONG_FLIGHT = 60  # metres; arrows hang in the air there
FIRST_MUD = 45  # metres later than the first arrows: a newcomer has found out how to steer
COIN_ROWS = [(-3.8, 0.8), (3.8, -1), (-0.6, -1), (1, 0.9), (3.4, 0), (-3.6, 0)]  # the first, and how far to the next
TOYS_EVERY = 48  # metres from pair to pair
COINS_EVERY = 62  # metres from row to row


def bends_of(road):
    """Way to the middle, length and turn."""
    way = 0
    for piece in road.pieces:
        if abs(piece["turn"]) >= 40:
            yield way + piece["length"] / 2, piece["length"], piece["turn"]
        way += piece["length"]


def arrows_of(road):
    """On the inside of each bend, to and fro on straights and after each landing.

    As (metres of way, metres to the right).
    """
    arrows = [(way, math.copysign(3.7, turn)) for way, _, turn in bends_of(road)]
    way, side, has_landed = 0, 1, False
    for piece in road.pieces:
        if not piece["turn"] and "shape" not in piece and (piece["length"] >= 55 or has_landed):
            count = max(1, int(piece["length"] / 60))
            for i in range(count):
                side = -side
                arrows.append((way + piece["length"] * (i + 0.6) / count, 3.2 * side))
        way, has_landed = way + piece["length"], piece.get("shape") == "gap"
    apart = []
    for arrow in sorted(arrows):
        if not apart or arrow[0] - apart[-1][0] > ARROWS_APART:
            apart.append(arrow)
    return with_sprint(road, apart)


def with_sprint(road, arrows):
    """To and fro up to the goal: whoever catches them all shoots over the line."""
    if road.length > road.round:
        return arrows
    free = 0  # metres before the goal
    for piece in reversed(road.pieces[:-1]):
        if piece["turn"] or "shape" in piece:
            break
        free += piece["length"]
    sprint = [(road.length - metres, 3.2 * side) for metres, side in SPRINT if metres < free]
    return [arrow for arrow in arrows if arrow[0] < sprint[0][0] - ARROWS_APART / 2] + sprint if sprint else arrows


def wrecks(road, recipe):
    """Metres of way. Each is seen in time: none stands behind a jump or behind arrows that lead into it."""
    closed = [(a - 25, b + 70) for a, b in road.gaps]
    closed += [(way - 12, way + 55) for way, x in arrows_of(road) if x > 0]
    closed += [(road.race(a) - 10, road.race(b) + 30) for a, b in recipe.get("clear", [])]
    # In a bend to the right they would stand on the quicker side, and be seen late.
    closed += [(way - length / 2 - 5, way + length / 2 + AFTER_BEND) for way, length, turn in bends_of(road) if turn > 0]
    ways = []
    for share in recipe.get("wrecks", []):
        near = (road.race(share) + side * STEP * i for i in range(60) for side in (1, -1))
        way = next((way for way in near if road.race(0) + 150 < way < road.round - HOME
                    and not any(a < way < b for a, b in closed)), None)
        if way:
            ways.append(way)
            closed.append((way - 100, way + 100))
    return ways


def on_road(road, recipe):
    """What speeds a kart up or slows it down, as (template, metres of way, metres to the right)."""
    length = road.round
    begin = road.race(0) + 45
    things = [(road.race(share), x) for _, share, x in recipe.get("things", []) if abs(x) < HALF_WIDTH]
    things += [(way, WRECK) for way in wrecks(road, recipe)]
    arrows = [(road.race(0) + KICK, 0.0)] + [(way, x) for way, x in arrows_of(road) if begin < way < length - 20]
    arrows += [(a + (b - a) * share, 2.8 * side) for a, b in road.gaps if b - a > LONG_FLIGHT
               for share, side in ((0.36, -1), (0.72, 1))]
    # They throw nobody into what lies ahead.
    walking = [road.race(share) for thing, share, _ in recipe.get("things", []) if thing in WALKING]
    arrows = [(way, x) for way, x in arrows if all(abs(way - other) > 9 or abs(x - y) > 4 for other, y in things)
              and not any(-9 < other - way < IN_SIGHT for other in walking)]
    yield from (("Race/Arrows", way, x) for way, x in arrows)
    hidden = [(way - turn_way / 2 - 10, way + turn_way / 2 + AFTER_BEND) for way, turn_way, _ in bends_of(road)]
    way, lane = begin + recipe.get("first_mud", FIRST_MUD), 0
    way = max([way, *(b for a, b in road.gaps if a < EARLY_LEAP)])  # nobody is slowed down before the first leaps
    while way < length - HOME:
        lanes = [MUD_LANES[(lane + i) % len(MUD_LANES)] for i in range(len(MUD_LANES))]
        near = [(other, y) for other, y in arrows + things if abs(way - other) < 14]
        near += [(other, y) for other, y in arrows if 0 < way - other < AFTER_ARROWS]
        x = next((x for x in lanes if all(abs(x - y) > 3.9 for _, y in near)), None)
        is_free = x is not None and not any(a < way < b for a, b in hidden)
        is_free &= not any(road.race(a) < way < road.race(b) for a, b in recipe.get("clear", []))
        if is_free and not any(a - 30 < way < b + AFTER_LANDING for a, b in road.gaps):
            yield "Race/Mud", way, x
            way, lane = way + MUD_EVERY, lane + 1
        else:
            way += STEP


def lane(road, effects, ends):
    """The best way: over the arrows, round the mud and left of the wrecks. Metres to the right at each metre of way."""
    def wanted(way):
        near = [(abs(way - at), x, thing, at) for thing, at, x in effects if abs(way - at) < 24]
        _, x, thing, at_mud = min(near, default=(0, 0, "", 0))
        if thing == "Race/Arrows":
            return x
        if any(-8 < at - way < 30 for at in ends):
            return PAST_WRECK
        if not thing or abs(x) > 2:
            return 0
        is_left = x > 0 or any(at - 50 < way < at + 15 for at in ends)
        arrows = [side for other, place, side in effects if other == "Race/Arrows" and abs(place - at_mud) < 30]
        if arrows:  # no way from one side to the other through the mud
            is_left = arrows[0] < 0
        return -3.4 if is_left else 3.4

    return lambda way: sum(wanted(way + d) for d in range(-15, 16, 5)) / 7


def toys(road, recipe, lying):
    """In pairs on the best way: they burst when a kart drives through them."""
    best, way = lane(road, lying, wrecks(road, recipe)), road.race(0) + 58
    things = [(road.race(share), 18) for _, share, x in recipe.get("things", []) if abs(x) < HALF_WIDTH]
    things += [(way, 10) for way in wrecks(road, recipe)] + [(way, 9) for thing, way, x in lying]
    while way < road.round - 30:
        is_gap = any(a - 28 < way < b + 12 for a, b in road.gaps)
        if not is_gap and all(abs(way - other) > room for other, room in things):
            yield from ((way + 3 * i, best(way) + side) for i, side in enumerate((-0.9, 0.9)))
            way += TOYS_EVERY
        else:
            way += STEP


def coins(road, recipe, lying):
    """In short rows from one side toward the other, and on the way through the air."""
    blocked = [(way - 7, way + 7, x - 3.4, x + 3.4) for thing, way, x in lying if thing == "Race/Mud"]
    blocked += [(way - 45, way + 12, 0.5, HALF_WIDTH) for way in wrecks(road, recipe)]
    blocked += [(road.race(a), road.race(b), -HALF_WIDTH, HALF_WIDTH) for a, b in recipe.get("clear", [])]
    blocked += [(road.race(share) - 20, road.race(share) + 12, -HALF_WIDTH, HALF_WIDTH)
                for _, share, x in recipe.get("things", []) if abs(x) < HALF_WIDTH]
    blocked += [(a - 25, b + 5, -HALF_WIDTH, HALF_WIDTH) for a, b in road.gaps]

    def is_free(way, x):
        return not any(a < way < b and left < x < right for a, b, left, right in blocked)

    for i, (begin, end) in enumerate(road.gaps):
        side = 1 if i % 2 else -1
        if road.race(0) < begin < road.round:
            line = ((0.3, 0.6), (0.5, 1.8), (0.7, 3)) if end - begin < LONG_FLIGHT else (
                (0.12, 0), (0.2, -1.4), (0.47, -1.6), (0.54, 0), (0.61, 1.6), (0.84, 1.8), (0.91, 0.6))
            side = side if end - begin < LONG_FLIGHT else 1
            yield from ((begin + (end - begin) * share, side * x) for share, x in line)
    way, row = road.race(0) + 70, 0
    while way < road.round - 45:
        start, slope = COIN_ROWS[row % len(COIN_ROWS)]
        places = [(way + 6 * i, start + slope * i) for i in range(4)]
        if all(is_free(*place) for place in places):
            yield from places
            way, row = way + COINS_EVERY, row + 1
        else:
            way += STEP
