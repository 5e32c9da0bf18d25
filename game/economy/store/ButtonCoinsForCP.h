#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/scene/SceneEvent.h"
#include "game/services/promotion/DisplayAppEnumType.h"

class AnimatedObject;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// A button in the currency store that pays coins for visiting the page of another app.
class ButtonCoinsForCP : public engine::Component {
public:
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;
    using Texts = std::vector<engine::Ref<engine::UiText>>;

    bool appNameUpperCase = false;
    Texts appNameTxt;
    engine::Ref<engine::UiImage> appIcon;
    Texts rewardText;
    Objects notifDotContentObjects;  ///< shown until it has paid
    // Its two looks: while it offers coins, and else.
    Objects normalContentObjects, installedContentObjects;
    engine::SceneEvent<> OnNormalContentEvent, OnInstalledContentEvent;

    DisplayAppEnumType AppType() const { return appType; }
    bool ButtonInstalledState() const { return buttonInstalledState == 1; }
    bool ButtonVisibleState() const { return buttonVisibleState == 1; }

    void Init(DisplayAppEnumType app);
    void Init(DisplayAppEnumType app, int reward);
    void UpdateRewardValue(int reward);
    /// Plays the icon's animation from that share of it on, or puts it at rest.
    void SetIconAnimDeltaPercentage(bool state, float percentage);
    void SetButtonInstallState(bool isInstalled);
    void SetButtonVisibleState(bool isVisible);
    void Clicked();

    void OnCreate() override;

private:
    DisplayAppEnumType appType = DisplayAppEnumType::NONE;
    int rewardValue = -1;
    engine::Ref<AnimatedObject> iconAnim;
    int buttonInstalledState = -1, buttonVisibleState = -1;  ///< -1 = not set yet, else 0 or 1
};
