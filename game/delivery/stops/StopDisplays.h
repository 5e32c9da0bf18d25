#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "game/delivery/TrainGameManager.h"

class TrainStopTrigger;
namespace engine {
class Text3D;
class UiImage;
}  // namespace engine

/// The sign of a stop: what was delivered of its capacity.
class CompletedIndicator : public engine::Component {
public:
    engine::Ref<engine::SceneObject> transToScale;
    engine::Vector3 v0, v1;  ///< its scale when empty and when full
    engine::Ref<engine::Text3D> label;

    void SetFactor(float f);
    void SetValues(int delivered, int capacity);
    /// A stop without a capacity has nothing left to do.
    static float Share(int delivered, int capacity) { return capacity > 0 ? float(delivered) / float(capacity) : 1; }
};

/// One goal of the level on the screen: its cargo, what was delivered, and hints in small popups.
class CargoInfoPanel : public engine::Component {
public:
    engine::Ref<engine::UiImage> cargoIcon, progressFill;
    engine::Ref<engine::UiText> progressTxt;
    bool dontUseSpacesInProgressTxt = false;
    engine::Ref<engine::SceneObject> progressInfo, isCompletedObject, missingWagonObject, infoObject;
    std::vector<engine::Ref<engine::UiImage>> railcarIcons;  ///< the unit that carries the cargo
    engine::Ref<GuiRectAnim> missingPopup, completedPopup, infoPopup;
    engine::Ref<engine::UiText> missingPopupTxt, completedPopupTxt;

    bool isCompleted = false;  ///< for good
    TrainGameManager::RailcarType railcarType = TrainGameManager::RailcarType::notAssigned;
    TrainGameManager::CargoType cargoType = TrainGameManager::CargoType::none;
    bool initialized = false;

    void Init();
    void SetValues(TrainStopTrigger* stopTrigger);
    void MissingButtonDown();
    void CompletedButtonDown();
    void InfoButtonDown();

private:
    void SwitchPopup(GuiRectAnim* popup);
    void HidePopups();
    engine::Routine ShowPopupCor();
};
