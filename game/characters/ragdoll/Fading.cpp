/*
 * Writes the opacity into the renderers below an object, along with fixed blend and depth values.
 */
#include "game/characters/ragdoll/Fading.h"

#include "engine/render/Renderer.h"

using namespace engine;

void FadeBelow(const SceneObject& object, float alpha) {
    static const PropertyId opacity = "_Alpha", source = "_SrcBlend", target = "_DstBlend", depth = "_ZWrite";
    for (Renderer* renderer : object.AllBelow<Renderer>()) {
        // Starts from the present values, so other properties keep theirs.
        ShaderValues values = renderer->GetValues();
        values.Set(opacity, alpha);
        values.Set(source, 5.0);
        values.Set(target, 10.0);
        values.Set(depth, 0.0);
        renderer->SetValues(values);
        // Nothing here switches it on again, so a later, higher alpha alone doesn't bring it back.
        if (alpha <= 0) renderer->SetEnabled(false);  // nor does it throw a shadow
    }
}
