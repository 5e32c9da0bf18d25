#pragma once
#include "game/services/world_ads/GoogleImmersiveAdsPlacement.h"

class BoardAnim;
class GuiRectAnim;

/// An ad on a board, shown each time the board is.
class GoogleImmersiveAdsPlacementUI : public GoogleImmersiveAdsPlacement {
public:
    bool cacheOnInitialize = false;  ///< an ad is fetched before the board first shows
    float scaleRequestMultiplier = 0.65f;
    engine::Ref<BoardAnim> board;
    std::vector<engine::Ref<GuiRectAnim>> guiShow;  ///< panels that come with the ad

    void OnCreate() override;
    void OnDestroy() override;

private:
    void Initialize(bool enabled);
    void BoardShown() { TryShowAd(false, false); }

    engine::ImmersiveKind Kind() const override { return engine::ImmersiveKind::Canvas; }
    bool IsOnShownBoard() const override;
    bool CanShow() const override { return IsOnShownBoard(); }
    void ShowPanels() override;
    void Place(engine::ImmersiveAd& ad) const override;
};
