#pragma once
#include "engine/scene/Component.h"
#include "game/services/promotion/SocialTypeEnum.h"

namespace Utils::Socials {

/// Opens the maker's page on one social site; hidden where that isn't wanted.
class SocialButton : public engine::Component {
public:
    SocialTypeEnum socialType = SocialTypeEnum::NONE;
    bool setParentObjectState = true;                     ///< shows and hides the parent instead of itself
    engine::Ref<engine::SceneObject> customParentObject;  ///< or this one

    void ButtonClicked();
    void SocialIsReady();

    void OnStart() override;
};

}  // namespace Utils::Socials
