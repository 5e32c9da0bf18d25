#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"

class GuiRectAnim;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// A wheel with six units: once a day the player stops it and gets the unit under the pointer.
class SpinTheTrain : public Utils::SceneSingleton<SpinTheTrain> {
public:
    using Images = std::vector<engine::Ref<engine::UiImage>>;

    engine::Ref<GuiRectAnim> spinTheTrainBoardAnim;
    engine::Ref<engine::SceneObject> rotateTrans;                          ///< the wheel
    bool freezePriceImagesRotation = false;                                ///< its pictures stay upright
    Images priceImages;                                                    ///< one for each sector of 60 degrees
    Images priceImagesHi;                                                  ///< highlights, likewise
    engine::Ref<engine::SceneObject> stopButtonIconOn, stopButtonIconOff;  ///< optional
    engine::Ref<engine::UiImage> currentPriceImage;                        ///< what is under the pointer
    engine::Ref<engine::SceneObject> priceTrans;                           ///< grows when it is won
    engine::Vector3 priceTransStartScale{1, 1, 1};
    engine::Ref<engine::SceneObject> priceRays;
    engine::Ref<engine::UiText> winText;
    engine::Ref<engine::SceneObject> exitButtonObject;
    float speed = 180;  ///< degrees per second
    engine::Ref<GuiRectAnim> congratulationsRectAnim, stopButtonRectAnim, returnTomorrowRectAnim;
    engine::Ref<engine::SceneObject> notification;  ///< on the opening button while today's spin is free
    engine::Ref<engine::SceneObject> buttonParent;  ///< the opening button

    std::vector<int> priceRailcarType;  ///< catalogue index of the unit in each sector
    int currentPriceRailcarIndex = -1;  ///< the sector that `currentPriceImage` shows
    bool initialized = false;           ///< the sectors were filled once
    engine::Quaternion qi;              ///< upright
    int currentIndex = -1;              ///< the sector under the pointer

    bool WasUsedToday() const;
    /// On the day on which the wheel was stopped: the unit is given a moment later.
    void SetUsedToday();
    bool AllowToShowButton() const;
    void SetAllowToShowButton(bool allow);
    void ShowBoard();
    void HideBoard();
    void StopButtonDown();
    void ExitButtonDown();
    void ComeBackTomorrowButtonDown();
    void InitializePrices();
    /// The sector under the pointer when the wheel stands at that angle.
    static int GetPriceIndex(float angle);

    void OnStart() override;
    void OnUpdate() override;
    void OnPause(bool paused) override;

private:
    void ShowStopButtonIcon(bool on, bool off) const;
    void PointAt(int index);
    engine::Routine Win();
    engine::Routine GrowPrice();
    void Award(int prize);

    bool isTurning = false;
    std::string dayOfSpin;
    engine::RoutineHandle winRoutine;
};
