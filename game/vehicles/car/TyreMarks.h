#pragma once
#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Vector.h"
#include "engine/physics/Wheel.h"

namespace engine {
class ParticleSystem;
class SkidMarks;
}  // namespace engine

/// What the wheels of a vehicle leave behind where they slip: marks on the ground, dust and a squeal.
class TyreMarks {
public:
    /// One wheel more; dust may be null.
    void AddWheel(engine::Wheel& wheel, engine::ParticleSystem* dust, bool leavesMarks);
    /// The ground takes marks from now on. Widths in metres; `aside` is how far they lie outside of the wheels.
    void FindGround(float width, float aside);
    /// Each frame: `ahead` is where the wheels will be when the marks are drawn.
    void Leave(const engine::Component& vehicle, const engine::Vector3& ahead, float slipFactor);
    /// The next marks don't go on from the last ones.
    void Break();
    void Squeal() const;
    bool IsDrifting() const { return isDrifting; }

private:
    struct Track {
        engine::Ref<engine::Wheel> wheel;
        engine::Ref<engine::ParticleSystem> dust;
        bool leavesMarks = true;
        int last = -1;  ///< mark, -1 = none
    };

    std::vector<Track> tracks;
    engine::Ref<engine::SkidMarks> ground;
    float aside = 0;
    float strength = 0;  ///< of all wheels
    bool isDrifting = false;
};
