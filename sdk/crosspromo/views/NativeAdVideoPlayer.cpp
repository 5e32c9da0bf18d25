/*
 * Plays embedded square ads on a UI image, one after the other. OnUpdate looks for an ad in each
 * frame while none is showing, and ShowAd lets it draw into the texture made in OnCreate. The
 * image is enabled when the ad reports that it is shown and disabled when it is hidden, after
 * which OnUpdate looks for the next.
 */
#include "sdk/crosspromo/views/NativeAdVideoPlayer.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::CrossPromo::Samples {

void NativeAdVideoPlayer::OnCreate() {
    if (placement.empty()) placement = "default";
    texture = engine::RenderTexture::Temporary(textureSize, textureSize);
    image->texture = texture;
}

void NativeAdVideoPlayer::OnUpdate() {
    auto* service = Core::GetService<CrossPromoService>();
    if (!isShowing && service && service->IsAdAvailable(AdUnit::EmbeddedSquare, placement)) ShowAd(*service);
}

void NativeAdVideoPlayer::ShowAd(CrossPromoService& service) {
    Log::Info("[CP] Show Ad");
    if (!currentAd) currentAd = service.GetAd<EmbeddedSquare>(placement);
    // isShowing is still false here, so the next frame tries again.
    if (!currentAd) return;
    isShowing = true;
    currentAd->Shown.Subscribe(this, &NativeAdVideoPlayer::OnAdShown);
    // The ad may outlive this component, so the callback holds a reference that it can test rather
    // than a bare `this`.
    currentAd->Show(texture, Host(), [self = engine::Ref(this)](EmbeddedSquare&) {
        if (self) self->OnAdHidden();
    });
}

void NativeAdVideoPlayer::OnAdShown() {
    currentAd->Shown.Unsubscribe(this, &NativeAdVideoPlayer::OnAdShown);
    image->SetEnabled(true);
}

void NativeAdVideoPlayer::OnAdHidden() {
    // Hide() in OnDestroy may call back here. Leaving at once keeps currentAd in place during that
    // call and the image untouched.
    if (isBeingDestroyed) return;
    currentAd = nullptr;
    isShowing = false;
    image->SetEnabled(false);
}

void NativeAdVideoPlayer::OnPointerClick(const engine::PointerEvent&) {
    Log::Info("[CP] Clicked an ad");
    if (currentAd) currentAd->Click();
}

void NativeAdVideoPlayer::OnDestroy() {
    isBeingDestroyed = true;
    if (currentAd) {
        currentAd->Hide();
    }
    // The image lets go of the texture before it is released, so it doesn't draw from one given
    // back. The image itself may already be gone.
    if (image) image->texture = nullptr;
    if (texture) texture->Release();
}

DESCRIBE(NativeAdVideoPlayer, engine::Component) {
    FIELDS(placement, textureSize, image);
}

}  // namespace Quorvane::CrossPromo::Samples
