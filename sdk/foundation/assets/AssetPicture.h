#pragma once
#include "engine/render/Texture.h"
#include "engine/scene/Component.h"

namespace Quorvane::Assets {

/// Shows a resource of the assets service on the canvas texture beside it, which stays hidden without one.
class AssetPicture : public engine::Component {
public:
    std::string resource;  ///< its identifier in the settings

    void OnStart() override;
    void OnDestroy() override { Destroy(picture.Get()); }

private:
    void Load();

    engine::Ref<engine::Texture> picture;
};

}  // namespace Quorvane::Assets
