#pragma once
#include <string>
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
    static std::string Progress(int delivered, int capacity, const char* slash);
};

/// Shrinks away before the camera that would fly through it: a sign, or what waits above people's heads.
class GivesWayToCamera : public engine::Component {
public:
    float goneAt = 11, wholeFrom = 20;  ///< metres from the camera
    float edge = 0;  ///< share of the picture at either side in which it shrinks as well, before it is cut off

    void OnStart() override { size = Host()->LocalScale(); }
    void OnLateUpdate() override;

private:
    engine::Vector3 size{1, 1, 1};
};

/// A word for the player: seen where it stands, but always as large, and never half out of the picture or behind
/// things. The next one takes its place.
class StaysInPicture : public engine::Component {
public:
    float size = 1;                     ///< of the own scale, as seen from 10 m
    engine::Vector2 room{0.29f, 0.2f};  ///< shares of the picture kept free at its sides and its upper edge

    void OnStart() override { place = Host()->LocalPosition(); }
    void OnLateUpdate() override;

private:
    /// Whether it is said, and no later word is there.
    bool IsShown();

    engine::Vector3 place;
    bool isSaid = false;
    engine::Vector2 seen{0.5f, 0.75f};  ///< where in the picture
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
