#pragma once
#include <array>
#include <limits>
#include <queue>

#include "engine/render/Mesh.h"

namespace engine {

/// Takes triangles out of a surface, first those that are missed least. What is left has vertices of the mesh as they
/// are, so that light and pictures stay right.
class Coarsening {
public:
    /// Of some triangles of a mesh: three vertex numbers each. Where they end nothing moves, so that the surface can go
    /// on beside them.
    Coarsening(const Mesh& mesh, std::span<const uint32_t> triangles);

    /// As far as nothing lies farther than that from where it was.
    void GoOn(float distance);
    std::vector<uint32_t> Triangles() const;

private:
    /// All vertices at one place.
    struct Place {
        Vector3 at;
        std::vector<uint32_t> faces;
        bool isFixed = false;
        uint32_t version = 0;  ///< rises when something changes around it
    };
    struct Face {
        std::array<uint32_t, 3> vertices, places;
        std::vector<uint32_t> removed;  ///< places that were where it lies now
        float added = 0;                ///< how far it lies beyond what was there
        bool isGone = false;

        int CornerAt(uint32_t place) const;  ///< -1: it has none there
    };
    /// What would be missed if one place moved to its neighbour.
    struct Move {
        uint32_t from = 0, to = 0, version = 0;
        float cost = std::numeric_limits<float>::infinity();

        bool operator<(const Move& o) const { return cost > o.cost; }  // the cheapest comes first
    };

    void FixEnds();
    void FindMove(uint32_t from);
    Move MoveTo(uint32_t from, uint32_t to);
    std::pair<Vector3, Vector3> OtherCorners(const Face& face, uint32_t place) const;
    float Settle(const Move& move);
    float AddedBy(const Move& move) const;
    float ShadingMissed(uint32_t from, uint32_t to, const Face& face) const;
    void Carry(const Move& move, float added);
    bool MatchVertices(uint32_t from, uint32_t to);
    uint32_t MatchOf(uint32_t vertex) const;

    const Mesh& mesh;
    std::vector<Place> places;
    std::vector<Face> faces;
    std::priority_queue<Move> moves;
    std::vector<std::pair<uint32_t, uint32_t>> matches;  ///< vertices that would become others
    std::vector<std::pair<uint32_t, uint32_t>> settled;  ///< removed places and the faces where they would lie
};

}  // namespace engine
