#pragma once
#include <array>

#include "engine/render/Renderer.h"

namespace engine {

/// The latest 1,024 marks of tyres on the ground, joined to strips.
class SkidMarks final : public Renderer {
public:
    static constexpr int Capacity = 1024;

    float markWidth = 0.3f;

    /// Joins a mark to the one with `lastId`; -1 or one that is gone begins a new strip.
    /// Without intensity nothing is added and -1 comes back, which ends the strip.
    int Add(const Vector3& position, const Vector3& normal, float intensity, int lastId);

    void AddShapes(const Camera& camera, WorldShapes& shapes) const override;

private:
    struct Mark {
        Vector3 position, normal;
        float intensity = 0;
        int last = -1;
    };
    bool IsKept(int id) const { return id >= 0 && id < nextId && id >= nextId - Capacity; }

    std::array<Mark, Capacity> marks;
    int nextId = 0;
};

}  // namespace engine
