/*
 * Simplifies a triangle surface by moving one place at a time onto a neighbour, which removes the
 * triangles between the two. The constructor joins vertices at equal positions into places, fixes
 * the border and queues the cheapest move of each place. GoOn takes moves from the queue, checks
 * their full cost with Settle and AddedBy, and either carries them out or queues them again at the
 * higher cost. The members matches and settled are scratch results shared between methods, so the
 * order of calls matters. Versions mark queued moves that later changes have made stale.
 */
#include "engine/render/Coarsening.h"

#include <algorithm>
#include <map>

namespace engine {

namespace {

constexpr uint32_t none = ~0u;

float SquaredDistance(const Vector3& p, const Vector3& a, const Vector3& b) {
    const Vector3 way = b - a;
    // The lower bound on the length keeps a segment of no length from dividing by zero.
    return (a + way * Clamp01(Dot(p - a, way) / std::max(way.SquaredLength(), 1e-20f)) - p).SquaredLength();
}

float SquaredDistance(const Vector3& p, const Vector3& a, const Vector3& b, const Vector3& c, const Vector3& normal) {
    const auto isInside = [&](const Vector3& from, const Vector3& to) {
        return Dot(Cross(to - from, p - from), normal) >= 0;
    };
    // The normal must follow the winding a, b, c, or the inside test is reversed. It needn't have
    // unit length: a point 2 above the plane with a normal of length 3 gives 6 * 6 / 9 = 4, the
    // squared height.
    if (isInside(a, b) && isInside(b, c) && isInside(c, a)) {
        const float height = Dot(p - a, normal);
        return height * height / normal.SquaredLength();
    }
    return std::min({SquaredDistance(p, a, b), SquaredDistance(p, b, c), SquaredDistance(p, c, a)});
}

}  // namespace

int Coarsening::Face::CornerAt(uint32_t place) const {
    for (int i = 0; i < 3; ++i)
        if (places[size_t(i)] == place) return i;
    return -1;
}

// The mesh is kept by reference, so it must outlive this object with its vertices unchanged.
Coarsening::Coarsening(const Mesh& mesh, std::span<const uint32_t> triangles) : mesh(mesh) {
    const auto isBefore = [](const Vector3& a, const Vector3& b) {
        return std::tie(a.x, a.y, a.z) < std::tie(b.x, b.y, b.z);
    };
    // Positions have to be exactly equal to become one place; there is no tolerance.
    std::map<Vector3, uint32_t, decltype(isBefore)> known(isBefore);
    for (size_t i = 0; i + 2 < triangles.size(); i += 3) {
        Face face;
        for (size_t k = 0; k < 3; ++k) {
            face.vertices[k] = triangles[i + k];
            const Vector3& at = mesh.vertices[face.vertices[k]];
            const auto [place, isNew] = known.try_emplace(at, uint32_t(places.size()));
            if (isNew) places.push_back({at, {}});
            face.places[k] = place->second;
        }
        const auto& [a, b, c] = face.places;
        // A triangle with two corners at one place has no area. Its places stay in the list, where
        // a place without faces simply finds no move.
        if (a == b || b == c || c == a) continue;
        for (const uint32_t place : face.places) places[place].faces.push_back(uint32_t(faces.size()));
        faces.push_back(face);
    }
    // Has to come before the first FindMove, which skips fixed places.
    FixEnds();
    for (uint32_t place = 0; place < places.size(); ++place) FindMove(place);
}

/// An edge that only one triangle has.
void Coarsening::FixEnds() {
    std::map<std::pair<uint32_t, uint32_t>, int> sides;
    for (const Face& face : faces)
        for (size_t i = 0; i < 3; ++i) ++sides[std::minmax({face.places[i], face.places[(i + 1) % 3]})];
    // Edges are counted without direction, so an inner edge shared by two triangles counts 2. Of a
    // lone triangle all three places become fixed.
    for (const auto& [edge, count] : sides)
        if (count == 1) places[edge.first].isFixed = places[edge.second].isFixed = true;
}

void Coarsening::FindMove(uint32_t from) {
    Place& place = places[from];
    // Raised before the moves are computed: older queued moves of this place become stale, while
    // the new one carries the current version.
    ++place.version;
    if (place.isFixed) return;
    Move best;
    for (const uint32_t number : place.faces) {
        const Face& face = faces[number];
        // The next corner of each face is enough, since around an inner place with consistent
        // winding every neighbour is the next corner of some face. Move's operator< is reversed,
        // so std::max picks the cheapest.
        best = std::max(best, MoveTo(from, face.places[size_t(face.CornerAt(from) + 1) % 3]));
    }
    if (best.cost < std::numeric_limits<float>::infinity()) moves.push(best);
}

/// Its cost is infinite when a vertex has no counterpart there, or a triangle would turn over. What was removed before
/// isn't asked yet.
Coarsening::Move Coarsening::MoveTo(uint32_t from, uint32_t to) {
    // Also fills matches, which ShadingMissed reads below.
    if (!MatchVertices(from, to)) return {};
    const Vector3 &before = places[from].at, &after = places[to].at;
    float nearest = std::numeric_limits<float>::infinity();
    const Face* next = nullptr;
    for (const uint32_t number : places[from].faces) {
        const Face& face = faces[number];
        // A face that has both places collapses with the move, so it can't carry the surface
        // afterwards.
        if (face.CornerAt(to) >= 0) continue;
        const auto [b, c] = OtherCorners(face, from);
        const Vector3 old = Cross(b - before, c - before), now = Cross(b - after, c - after);
        const float turn = Dot(old, now);
        // The second test refuses a turn whose cosine is below 0.2, about 78 degrees. Squaring
        // saves the roots, and is valid because turn is positive here.
        if (turn <= 0 || turn * turn < 0.04f * old.SquaredLength() * now.SquaredLength()) return {};
        if (const float distance = SquaredDistance(before, after, b, c, now); distance < nearest) {
            nearest = distance;
            next = &face;
        }
    }
    // Every face would vanish, so no surface would be left to measure against.
    if (!next) return {};
    // A first estimate for this place alone. GoOn adds what was removed earlier when the move
    // reaches the top of the queue.
    return {from, to, places[from].version, std::max(std::sqrt(nearest), ShadingMissed(from, to, *next))};
}

std::pair<Vector3, Vector3> Coarsening::OtherCorners(const Face& face, uint32_t place) const {
    const auto corner = size_t(face.CornerAt(place));
    return {places[face.places[(corner + 1) % 3]].at, places[face.places[(corner + 2) % 3]].at};
}

/// Finds the faces beside which all that was removed would lie. Gives the greatest distance.
float Coarsening::Settle(const Move& move) {
    const Place& from = places[move.from];
    const Vector3& after = places[move.to].at;
    // Places removed earlier are measured again from where they first were, so the error can't
    // creep up unnoticed over many small moves.
    std::vector<uint32_t> removed{move.from};
    for (const uint32_t face : from.faces)
        removed.insert(removed.end(), faces[face].removed.begin(), faces[face].removed.end());
    settled.clear();
    float most = 0;
    for (const uint32_t place : removed) {
        float nearest = std::numeric_limits<float>::infinity();
        for (const uint32_t number : from.faces) {
            if (faces[number].CornerAt(move.to) >= 0) continue;
            const auto [b, c] = OtherCorners(faces[number], move.from);
            const float distance = SquaredDistance(places[place].at, after, b, c, Cross(b - after, c - after));
            if (distance >= nearest) continue;
            // The first face found adds the entry and nearer ones redirect it, so each removed
            // place ends up with one face.
            if (nearest == std::numeric_limits<float>::infinity()) settled.emplace_back(place, number);
            settled.back().second = number;
            nearest = distance;
        }
        most = std::max(most, nearest);
    }
    return std::sqrt(most);
}

/// How far the surface would reach beyond the one at the beginning: it may fill the space between two points of a star.
float Coarsening::AddedBy(const Move& move) const {
    const Place& from = places[move.from];
    const Vector3& after = places[move.to].at;
    float before = 0, most = 0;
    for (const uint32_t number : from.faces) {
        // What was added earlier counts in full on top of the new part, even from a face that
        // vanishes: 0.02 before and 0.01 now give 0.03.
        before = std::max(before, faces[number].added);
        if (faces[number].CornerAt(move.to) >= 0) continue;
        // The middle of a new edge stands for the new surface, as that is where it can bridge a
        // hollow.
        const Vector3 middle = (after + OtherCorners(faces[number], move.from).first) * 0.5f;
        float nearest = std::numeric_limits<float>::infinity(), height = -nearest;
        for (const uint32_t old : from.faces) {
            const auto [b, c] = OtherCorners(faces[old], move.from);
            const Vector3 normal = Cross(b - from.at, c - from.at);
            nearest = std::min(nearest, SquaredDistance(middle, from.at, b, c, normal));
            height = std::max(height, Dot(middle - from.at, Normalized(normal)));
        }
        // A middle clearly behind every old face cuts into the body instead of adding to it, and
        // that loss is left to Settle.
        const bool isInside = height < -0.1f * std::sqrt(nearest);  // behind all of them
        if (!isInside) most = std::max(most, nearest);
    }
    return before + std::sqrt(most);
}

/// How much the light would change where a place was, as a distance that one notices as well.
float Coarsening::ShadingMissed(uint32_t from, uint32_t to, const Face& face) const {
    if (mesh.normals.empty()) return 0;
    const auto corner = size_t(face.CornerAt(from));
    const uint32_t vertex = face.vertices[corner], second = face.vertices[(corner + 1) % 3],
                   third = face.vertices[(corner + 2) % 3];
    const Vector3 &a = places[to].at, ab = mesh.vertices[second] - a, ac = mesh.vertices[third] - a,
                  way = places[from].at - a, up = Cross(ab, ac);
    const float area = std::max(up.SquaredLength(), 1e-20f);
    // Weights of the second and third corner at the spot of the triangle nearest the old place,
    // found as shares of its area. They are clamped because that spot may lie outside the
    // triangle.
    const float b = Clamp01(Dot(Cross(way, ac), up) / area), c = Clamp01(Dot(Cross(ab, way), up) / area);
    const Vector3 now =
        mesh.normals[MatchOf(vertex)] * std::max(1 - b - c, 0.0f) + mesh.normals[second] * b + mesh.normals[third] * c;
    // Normals that differ by 0.5 over a move of 0.2 metres count as a distance of 0.1.
    return Distance(now, mesh.normals[vertex]) * way.Length();
}

/// Sharp edges and seams of a picture have several vertices at one place: each must find its own in the triangles
/// between the two.
bool Coarsening::MatchVertices(uint32_t from, uint32_t to) {
    // The triangles on the edge between the two places give the pairs. Along a seam both sides
    // have such a triangle, so vertices 7 and 9 might become 12 and 15. Away from the seam one of
    // them finds no partner and the move is refused.
    matches.clear();
    for (const uint32_t number : places[from].faces) {
        const Face& face = faces[number];
        if (const int other = face.CornerAt(to); other >= 0)
            matches.emplace_back(face.vertices[size_t(face.CornerAt(from))], face.vertices[size_t(other)]);
    }
    return std::ranges::all_of(places[from].faces, [&](uint32_t number) {
        const Face& face = faces[number];
        return MatchOf(face.vertices[size_t(face.CornerAt(from))]) != none;
    });
}

uint32_t Coarsening::MatchOf(uint32_t vertex) const {
    const auto match = std::ranges::find(matches, vertex, &std::pair<uint32_t, uint32_t>::first);
    return match == matches.end() ? none : match->second;
}

// Settle must have run for this same move just before, since settled is used here.
void Coarsening::Carry(const Move& move, float added) {
    // Filled again because other moves have overwritten matches since this one was computed.
    MatchVertices(move.from, move.to);
    Place &from = places[move.from], &to = places[move.to];
    for (const uint32_t number : from.faces) {
        Face& face = faces[number];
        if (face.CornerAt(move.to) >= 0) {
            face.isGone = true;
            for (const uint32_t place : face.places)
                if (place != move.from) std::erase(places[place].faces, number);
            continue;
        }
        const auto corner = size_t(face.CornerAt(move.from));
        face.vertices[corner] = MatchOf(face.vertices[corner]);
        face.places[corner] = move.to;
        // Nothing is lost: Settle has already gathered these places, and they are handed out again
        // after the loop.
        face.removed.clear();
        face.added = added;
        to.faces.push_back(number);
    }
    for (const auto& [place, face] : settled) faces[face].removed.push_back(place);
    from.faces.clear();
    // The emptied place isn't among those visited below, so its queued moves have to be made stale
    // here.
    ++from.version;
    std::vector<uint32_t> around;
    for (const uint32_t face : to.faces)
        around.insert(around.end(), faces[face].places.begin(), faces[face].places.end());
    std::ranges::sort(around);
    around.erase(std::ranges::unique(around).begin(), around.end());
    // The shapes around these places have changed, so their old moves no longer hold.
    for (const uint32_t place : around) FindMove(place);
}

// Can be called again with a greater distance and continues from there, as dearer moves stay in
// the queue.
void Coarsening::GoOn(float distance) {
    while (!moves.empty() && moves.top().cost <= distance) {
        Move move = moves.top();
        moves.pop();
        if (move.version != places[move.from].version) continue;
        const float added = AddedBy(move), missed = std::max(Settle(move), added);
        if (missed <= move.cost) {
            Carry(move, added);
        } else {
            // Cheaper moves now get their turn first. A move queued at 0.01 that turns out to miss
            // 0.03 waits behind one of 0.02; if nothing around it changes, the next check finds
            // 0.03 again and carries it out.
            move.cost = missed;
            moves.push(move);
        }
    }
}

std::vector<uint32_t> Coarsening::Triangles() const {
    std::vector<uint32_t> triangles;
    // Faces keep their index when they vanish, because places refer to them by number, so they are
    // skipped here.
    for (const Face& face : faces)
        if (!face.isGone) triangles.insert(triangles.end(), face.vertices.begin(), face.vertices.end());
    return triangles;
}

}  // namespace engine
