/*
 * Plays a square video ad into a temporary texture that rawImage displays. ShowContent fetches and
 * starts the ad, and contentAnim comes in once the ad reports through Shown that it is on.
 * currentAd ties the steps together: null means that nothing is held, and clicks and late events
 * then do nothing.
 */
#include "game/economy/offers/CrosspromoController.h"

#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/services/bridge/RemoteValue.h"

using namespace engine;

void CrosspromoController::OnCreate() {
    renderTexture = RenderTexture::Temporary(512, 512);
    rawImage->texture = renderTexture;
}

void CrosspromoController::OnDestroy() {
    DropAd();
    if (renderTexture) renderTexture->Release();
}

bool CrosspromoController::IsSwitchedOn() const {
    // Just the exact text TRUE switches the placement off; another value, lower case included,
    // leaves it on.
    return Utils::RemoteValue::GetParameter("_GAME_DISABLE_XPIG_CROSSPROMO", std::string(), true) != "TRUE";
}

void CrosspromoController::ShowContent(CrossPromoService& service) {
    currentAd = std::dynamic_pointer_cast<EmbeddedSquare>(service.GetAd(AdUnit::EmbeddedSquare));
    if (!currentAd) return;
    currentAd->Shown.Subscribe(this, &CrosspromoController::AdShown);
    const Ref<CrosspromoController> self = this;
    currentAd->Show(renderTexture, Host(), [self](EmbeddedSquare&) {
        if (self) self->AdHidden();
    });
}

void CrosspromoController::AdShown() {
    if (currentAd) currentAd->Shown.Unsubscribe(this, &CrosspromoController::AdShown);
    if (contentAnim) contentAnim->Show();
}

/// By the service: what hides it here forgets it first.
void CrosspromoController::AdHidden() {
    if (std::exchange(currentAd, nullptr)) Hide();
}

void CrosspromoController::DropAd() {
    // Emptied before Hide, so that an AdHidden call coming back from it finds null and does not
    // hide the placement again.
    const auto ad = std::exchange(currentAd, nullptr);
    if (!ad) return;
    ad->Shown.Unsubscribe(this, &CrosspromoController::AdShown);
    ad->Hide();
}

void CrosspromoController::ClickedOnXpig() {
    if (!currentAd) return;
    PlaySfx(SfxManager::ClipType::buttonDown);
    currentAd->Click();
}

DESCRIBE(CrosspromoController, CrossPromoPlacement) {
    FIELDS(boardsWithCrosspromoVideo, rawImage);
    OPERATIONS(ClickedOnXpig);
}
