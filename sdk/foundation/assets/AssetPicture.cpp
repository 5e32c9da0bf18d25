/*
 * Hides the image at the start, waits for the SDK if it is not yet initialized, then requests the
 * texture and shows the image if one arrives. Without an assets service it stays hidden.
 */
#include "sdk/foundation/assets/AssetPicture.h"

#include "engine/core/Describe.h"
#include "engine/ui/UiTexture.h"
#include "sdk/foundation/assets/IAssetsService.h"
#include "sdk/foundation/core/Core.h"

using engine::UiTexture;

namespace Quorvane::Assets {

void AssetPicture::OnStart() {
    Get<UiTexture>()->SetEnabled(false);
    if (Core::IsInitialized())
        Load();
    else
        Core::InitializationSucceeded.Subscribe(this, &AssetPicture::Load);
}

void AssetPicture::Load() {
    Core::InitializationSucceeded.Unsubscribe(this, &AssetPicture::Load);
    auto* assets = Core::Assets();
    if (!assets) return;
    assets->LoadTexture(resource, {}, [self = engine::Ref(this)](ITextureRequest& request) {
        // The component may be gone when the request ends; its OnDestroy can no longer release
        // this texture, so it is destroyed here.
        if (!self) return Destroy(request.LoadedTexture());
        self->picture = request.LoadedTexture();
        auto* image = self->Get<UiTexture>();
        image->texture = self->picture;
        image->SetEnabled(self->picture != nullptr);
    });
}

DESCRIBE(AssetPicture, engine::Component) {
    FIELDS(resource);
    NEEDS(UiTexture);
}

}  // namespace Quorvane::Assets
