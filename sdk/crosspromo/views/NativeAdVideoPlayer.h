#pragma once
#include "engine/ui/UiTexture.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/views/EmbeddedSquare.h"

namespace Quorvane::CrossPromo::Samples {

/// Shows how a game hosts an embedded square.
class NativeAdVideoPlayer : public engine::Component {
public:
    std::string placement;  ///< empty: "default"
    int textureSize = 512;  ///< pixels of each side
    engine::Ref<engine::UiTexture> image;

    void OnCreate() override;
    void OnUpdate() override;
    void OnPointerClick(const engine::PointerEvent& event) override;
    void OnDestroy() override;

private:
    void ShowAd(CrossPromoService& service);
    void OnAdShown();
    void OnAdHidden();

    engine::Ref<engine::RenderTexture> texture;
    std::shared_ptr<EmbeddedSquare> currentAd;
    bool isShowing = false, isBeingDestroyed = false;
};

}  // namespace Quorvane::CrossPromo::Samples
