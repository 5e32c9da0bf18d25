#pragma once
#include <vector>

#include "game/services/bridge/TQPluginsBinding.h"

namespace Utils::UI {

/// Shows one group of objects until a rewarded video can be offered, then another.
class VideoContentEnabler : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    bool showOnEnableDisable = false;  ///< awaits the video while it is enabled
    Objects videoContents;             ///< shown while the video is awaited
    Objects hideWhenLoading;           ///< shown otherwise
    TQPluginsBinding::BonusType videoType = TQPluginsBinding::BonusType::none;
    float videoCacheInterval = 0.2f;  ///< seconds between two questions

    void StartCheckingVideo();
    void HideVideoContent();
    void SetObjects(const Objects& objects, bool state);

    void OnEnable() override;
    void OnDisable() override;
    void OnUpdate() override;

private:
    bool isSwitching = false;
    bool checkingVideo = false;
    double videoCacheTime = 0;
};

}  // namespace Utils::UI
