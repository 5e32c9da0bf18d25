#pragma once
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class GuiRectAnim;
namespace engine {
class Sprite;
class UiImage;
class UiText;
}  // namespace engine

/// Tells on the play menu that a vehicle was unlocked; with both buttons it is a popup in which the player chooses.
class UnlockCarNotification : public Utils::SceneSingleton<UnlockCarNotification> {
public:
    engine::Ref<GuiRectAnim> notificationAnim;
    engine::Ref<engine::UiImage> notificationImage;  ///< the vehicle
    engine::Ref<engine::UiText> notificationText;
    engine::Ref<engine::SceneObject> collectButtonContent, useButtonContent;
    std::vector<engine::Ref<GuiRectAnim>> popupAnims;  ///< more parts of the popup

    int currentUnlockedCarID = -1;

    bool CanUseAsPopup() const { return collectButtonContent && useButtonContent; }
    /// A popup stays until a button closes it, whatever the display time (seconds).
    void ShowNotification(float displayTime, int carID, engine::Sprite* carSprite, bool showUseButton);
    void HideNotification();
    void NotificationClicked();
    void ButtonCollect() { HideNotification(); }
    void ButtonUse();

    void OnStart() override;
};
