/*
 * Records where an object has been and draws it as strips. Advance drops expired points and adds
 * one when emission begins or the object has moved far enough; AddShapes walks from newest to
 * oldest and closes a strip at each point marked begins.
 */
#include "engine/render/effects/Trail.h"

#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/Strip.h"
#include "engine/scene/MathKinds.h"

namespace engine {

static constexpr float ShortestPiece = 0.1f;  ///< metres

void Trail::Advance() {
    const double now = Clock::Time();
    while (!points.empty() && points.front().birth + time <= now) points.pop_front();
    const bool begins = !std::exchange(wasEmitting, emitting);
    if (!emitting) return;
    if (begins || points.empty() || Distance(points.back().position, Position()) >= ShortestPiece)
        points.push_back({Position(), now, begins});
}

void Trail::AddShapes(const Camera& camera, WorldShapes& shapes) const {
    const double now = Clock::Time();
    std::vector<StripPoint> strip;
    // Ties the strip to the object between recorded points. Until Advance has seen the emission
    // begin, this would join the object to the previous strip.
    if (emitting && wasEmitting) strip.push_back({Position(), startColor * gradient.Evaluate(0)});
    for (size_t i = points.size(); i-- > 0;) {
        strip.push_back({points[i].position, startColor * gradient.Evaluate(float((now - points[i].birth) / time))});
        if (!points[i].begins) continue;
        AddStrip(strip, width, camera, shapes);
        strip.clear();
    }
    // Draws what is left when a strip's beginning has already expired.
    AddStrip(strip, width, camera, shapes);
}

void Trail::AdvanceAll() {
    for (Trail* trail : FindAll<Trail>())
        if (trail->IsEnabled()) trail->Advance();
}

static void AdvanceEffects() {
    // Particle systems advance before trails in the same phase.
    ParticleSystem::AdvanceAll();
    Trail::AdvanceAll();
}
PHASE_HOOK(Phase::Effects, AdvanceEffects);

DESCRIBE(Trail, Renderer) {
    FIELDS(emitting, time, width, startColor, gradient);
    OPERATIONS(Clear);
}

}  // namespace engine
