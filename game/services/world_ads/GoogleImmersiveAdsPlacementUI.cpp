/*
 * Ties an ad to a board. Creation hides the panels and waits for the ads binding; from then on
 * each showing of the board asks the base class for an ad. The overrides tell the base class
 * whether the board is up, which panels come along and how the ad is laid out.
 */
#include "game/services/world_ads/GoogleImmersiveAdsPlacementUI.h"

#include "engine/ui/UiRect.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/GuiRectAnim.h"

using namespace engine;

void GoogleImmersiveAdsPlacementUI::OnCreate() {
    // Comes before Prepare, so the panels are hidden even when there is no place for an ad and the
    // setup ends there.
    for (const auto& panel : guiShow) panel->HideImmediately();
    if (!Prepare()) return;
    if (const auto* binding = Binding::Instance(); binding && Binding::IsInitialized)
        Initialize(binding->IsGoogleImmersiveAdsEnabled);
    else
        Binding::OnInitializeSuccessEvent.Subscribe(this, &GoogleImmersiveAdsPlacementUI::Initialize);
}

void GoogleImmersiveAdsPlacementUI::OnDestroy() {
    GoogleImmersiveAdsPlacement::OnDestroy();
}

void GoogleImmersiveAdsPlacementUI::Initialize(bool enabled) {
    Binding::OnInitializeSuccessEvent.Unsubscribe(this, &GoogleImmersiveAdsPlacementUI::Initialize);
    isGoogleImmersiveAdsEnabled = enabled;
    if (board) board->ShowEvent.Subscribe(this, &GoogleImmersiveAdsPlacementUI::BoardShown);
    // The board may have come up before the binding was ready; its ShowEvent is past by then, so
    // the ad is asked for here.
    if (cacheOnInitialize || (board && board->isShown)) TryShowAd(cacheOnInitialize, false);
}

bool GoogleImmersiveAdsPlacementUI::IsOnShownBoard() const {
    return isGoogleImmersiveAdsEnabled && board && board->isShown;
}

void GoogleImmersiveAdsPlacementUI::ShowPanels() {
    for (const auto& panel : guiShow) panel->Show();
}

void GoogleImmersiveAdsPlacementUI::Place(ImmersiveAd& ad) const {
    const SceneObject* place = immersivePlacementObject->Host();
    UiRect *from = UiRect::Of(place), *to = UiRect::Of(ad.Host());
    if (from && to) {
        to->SetAnchors(from->AnchorLow(), from->AnchorHigh());
        to->SetPivot(from->Pivot());
        to->SetAnchorOffset(from->AnchorOffset());
    }
    // The x scale serves for all three axes: a place scaled by 2 gives 2 * 0.65 = 1.3 with the
    // default multiplier.
    const float scale = place->LocalScale().x * scaleRequestMultiplier;
    ad.Host()->SetLocalScale({scale, scale, scale});
}

DESCRIBE(GoogleImmersiveAdsPlacementUI, GoogleImmersiveAdsPlacement) {
    FIELDS(cacheOnInitialize, scaleRequestMultiplier, board, guiShow);
}
