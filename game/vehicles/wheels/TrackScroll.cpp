/*
 * Takes the offset from the clock instead of adding it up: at speed 0.5 it is -1.5 after 3
 * seconds. Both textures get the same one and stay aligned.
 */
#include "game/vehicles/wheels/TrackScroll.h"

#include "engine/render/Renderer.h"

using namespace engine;

void TrackScroll::OnUpdate() {
    auto* shown = Get<Renderer>();
    Material* material = shown ? shown->OwnMaterial() : nullptr;
    if (!material) return;
    const Vector2 offset(float(-Clock::Time() * scrollspeed), 0);
    material->SetOffset("_MainTex", offset);
    material->SetOffset("_BumpMap", offset);
}

DESCRIBE(TrackScroll, Component) {
    FIELDS(scrollspeed);
}
