#pragma once
#include <string>
#include <vector>

#include "game/delivery/TrainGameManager.h"

class TrainResultPageSuitcase;
class TrainStopTrigger;
namespace engine {
class UiImage;
class UiText;
}  // namespace engine

/// Pays out what a stop has earned: at once, or several times as much for a video. The vehicle drives on afterwards.
class TrainResultPage : public Utils::SceneSingleton<TrainResultPage> {
public:
    engine::Ref<engine::SceneObject> resultPageBoardTrans;
    engine::Ref<GuiRectAnim> resultPageBoardAnim;
    engine::Ref<GuiRectAnim> getButtonObjectAnim, multiplierButtonObjectAnim;
    engine::Ref<GuiRectAnim> continueButtonObjectAnim;     ///< offered after an ad break
    engine::Ref<GuiRectAnim> getButtonObjectInReviewAnim;  ///< stays hidden here
    engine::Ref<engine::UiImage> cargoImage;
    engine::Ref<engine::SceneObject> cargoGuysParent;  ///< one child for each kind of cargo: its workers
    engine::Ref<engine::UiImage> cargoGuysImage;       ///< one picture in place of them
    engine::Ref<engine::UiText> cargoProgressText;
    engine::Ref<engine::UiImage> progressFill;
    engine::Ref<engine::UiText> descriptionText;
    std::vector<engine::Ref<engine::UiText>> getButtonValueText;
    engine::Ref<engine::UiText> ticketsEarningsText, onboardServicesEarningsText;  ///< planes and ships
    engine::Ref<engine::UiText> multiplierButtonValueText;
    engine::Ref<TrainResultPageSuitcase> suitcase;
    int multiplier = 3;  ///< of the earnings, for a video
    engine::Ref<engine::SceneObject> multiplierButtonObject;
    engine::Ref<engine::UiText> distanceValueText, passengersValueText;  ///< planes and ships
    float getButtonDelay = 2;                                            ///< seconds of real time after the page

    bool firstTimeAtThisLevelAndSession = true, secondTimeAtThisLevelAndSession = false;
    int currentAllEarnings = 0;

    /// After an ad break when one is due there.
    void BeforeShowBoard(TrainStopTrigger* stopTrigger);
    void ShowBoard(TrainStopTrigger* stopTrigger);
    void ButtonMultiplier();
    void ButtonGet();
    void RVSuccess();
    void RVCancelOrFail();
    void HideBoard();
    void UpdatePanel(TrainGameManager::CargoType cargoSpriteType, int delivered, int capacity);
    void SetDistanceAndPassengersTexts(float distance, int passengers);
    /// Whether the earnings wait to be taken: from before the page slides in until it is closed.
    bool IsOpen() const { return isOpen; }
    static bool IsOnScreen();

    void OnCreate() override;
    void OnStart() override;

private:
    engine::Routine ShowBoardAfterAd(engine::Ref<TrainStopTrigger> stopTrigger);
    engine::Routine SlideIn();
    engine::Routine OfferToContinue();
    void ShowCargo(TrainGameManager::CargoType cargo);
    int SumUpEarnings();
    void Pay(int coins);
    void CheckDeliveryStatus();

    bool isOpen = false;
    bool hadAdBreak = false;  ///< behind the plain button; the next press pays
    engine::RoutineHandle buttonsRoutine;
};
