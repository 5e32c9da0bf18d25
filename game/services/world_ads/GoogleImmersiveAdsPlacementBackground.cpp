/*
 * Fits a frame to the ad under the same parent, by multiplying the parent's extra size by the ad's
 * local scale and adding the border on both sides.
 */
#include "game/services/world_ads/GoogleImmersiveAdsPlacementBackground.h"

#include "engine/outside/ImmersiveAds.h"
#include "engine/ui/UiRect.h"

using namespace engine;

void GoogleImmersiveAdsPlacementBackground::UpdateRectTrans() {
    Log::Error("[ZENTOR] [UpdateRectTrans]");
    const SceneObject* parent = Host()->Parent();
    const auto* ad = parent ? parent->Below<ImmersivePlacement>(Inactive::Include) : nullptr;
    UiRect *rect = UiRect::Of(Host()), *around = UiRect::Of(parent);
    if (!ad || !rect || !around) {
        Log::Error("[ZENTOR] [GoogleImmersiveAdsPlacementBackground] Error: it needs an ad beside it on a canvas");
        return SetEnabled(false);
    }
    // The scale is read at each call, so a later change of it needs another call. With an extra
    // width of 400, a scale of 0.5 and a border of 19, the frame gets 200 + 38 = 238.
    const Vector3 scale = ad->Host()->LocalScale();
    const Vector2 size = around->ExtraSize();
    rect->SetAnchorOffset({0, border});
    rect->SetExtraSize({size.x * scale.x + 2 * border, size.y * scale.y + 2 * border});
}

DESCRIBE(GoogleImmersiveAdsPlacementBackground, Component) {
    FIELDS(border);
    OPERATIONS(UpdateRectTrans);
}
