/*
 * Keeps tyre marks in a ring and draws a quad from each mark back to the one before it. Ids count
 * up while id % Capacity gives the slot, so IsKept has to approve an id before its slot is read.
 */
#include "engine/render/effects/SkidMarks.h"

#include "engine/render/WorldShapes.h"

namespace engine {

static constexpr float Lift = 0.02f;  ///< metres above the ground, so that the ground doesn't cover them

int SkidMarks::Add(const Vector3& position, const Vector3& normal, float intensity, int lastId) {
    // Written this way round, the test also turns NaN away.
    if (!(intensity > 0)) return -1;
    const int id = nextId++;
    // nextId has already gone up, so IsKept refuses the very mark overwritten here: id 1024 takes
    // the slot of id 0.
    marks[id % Capacity] = {position + normal * Lift, normal, Clamp01(intensity), IsKept(lastId) ? lastId : -1};
    return id;
}

void SkidMarks::AddShapes(const Camera&, WorldShapes& shapes) const {
    for (int id = std::max(nextId - Capacity, 0); id < nextId; ++id) {
        const Mark& mark = marks[id % Capacity];
        if (!IsKept(mark.last)) continue;
        const Mark& before = marks[mark.last % Capacity];
        const Vector3 side = Normalized(Cross(mark.normal, mark.position - before.position)) * (markWidth / 2);
        const Color color = Color::Black.WithAlpha(mark.intensity), old = Color::Black.WithAlpha(before.intensity);
        shapes.Quad({before.position - side, {0, 0}, old}, {before.position + side, {1, 0}, old},
                    {mark.position + side, {1, 1}, color}, {mark.position - side, {0, 1}, color});
    }
}

DESCRIBE(SkidMarks, Renderer) {
    FIELDS(markWidth);
}

}  // namespace engine
