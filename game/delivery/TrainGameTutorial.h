#pragma once
#include <string>
#include <vector>

#include "game/core/flow/SceneSingleton.h"
#include "game/level/Refs.h"

class GuiImageAnim;
class GuiRectAnim;
class Window_Confetti;
namespace engine {
class Button;
class UiImage;
class UiText;
}  // namespace engine

/// Leads new players through the first levels of the delivery game. Each step fills one board and shows the scene
/// objects that point at what is to be done; the game stands still meanwhile. Most steps come only until they are done.
class TrainGameTutorial : public Utils::SceneSingleton<TrainGameTutorial> {
public:
    /// The numbers are stored; 17 belongs to no step.
    enum class TutorialStep : int32_t {
        welcome,
        get100,
        buy_first_wagon,
        select_a_first_wagon,
        buy_second_wagon,
        low_speed,
        next_level,
        completed_level2,
        completed_level3,
        low_speed2,
        buy_first_wagon_at_level2,
        completed_level4,
        completed_level5,
        completed_level6,
        bonus,
        get250,
        rate_me,
        completed_level_universal = 18,
        buy_a_container_car,
        level3_detach_unused_wagons_intro,
        level3_detach_unused_hoppers_manage_train,
        level3_detach_unused_hoppers_button_dec,
        level3_detach_unused_hoppers_apply,
        game_completed,
        open_cabin_service_popup,
        open_cabin_service_2,
        open_cabin_service_3,
        open_cabin_service_4,
        open_cabin_service_5
    };
    /// The arrows, highlights and blockers of a step.
    struct StepObjects {
        Refs<engine::SceneObject> objects;

        // Found on first use; an object may have neither.
        Refs<GuiImageAnim> guiImageAnims;
        Refs<GuiRectAnim> guiRectAnims;
        bool initialized = false;

        void SetObjectsState(bool state);
    };
    static constexpr const char* CAN_SHOW_TUTORIAL = "TutorialStep";  ///< stored with the step's number

    bool DEBUG = false;                     ///< logs every switch of the default board object
    Refs<GuiRectAnim> forceHideOnTutorial;  ///< panels that make room for the board
    engine::Ref<GuiRectAnim> tutorialBoardAnim;
    engine::Ref<engine::UiText> tutorialLabel, tutorialMessage, tutorialButtonText;
    engine::Ref<engine::Button> tutorialButton;
    engine::Ref<engine::SceneObject> bonusUpgradeButtonObject, speedUpgradeButtonObject;
    engine::Ref<Window_Confetti> confetti;
    engine::Ref<engine::UiImage> wheelImageToDisableOnTutorialStep1, wheelImageToDisableOnTutorialStep1Mask;

    // By step number. The defaults reach up to step 24; a scene may bring its own lists.
    std::vector<StepObjects> tutorialObjects;
    std::vector<uint8_t> tutorialStepEnabledTab;                                ///< flags; none: every step comes
    Refs<engine::Button> tutorialCustomCloseButton = Refs<engine::Button>(25);  ///< closes the step like the board's
    std::vector<uint8_t> tutorialAutoNextStep;  ///< flags: the next step follows at once
    std::vector<std::string> tutorialStepsMessageLocalizationKey, tutorialStepsLabelTxt;
    std::vector<std::string> tutorialStepsButtonTxt;  ///< a key, or an amount that begins with "$"
    std::vector<int> addCoinsAtStepStart, addCoinsAtStepEnd;
    std::vector<float> tutorialStepsButtonWidth;    ///< 0: no button
    std::vector<int> setUpgradeForFreeAtStepStart;  ///< -1: none
    bool useForcedGuiAnimsTab = false;
    Refs<GuiRectAnim> forcedGuiAnimsTab;  ///< shown with the step
    bool useEnableDefaultBoardTab = false;
    std::vector<uint8_t> enableDefaultBoardTab;  ///< flags
    engine::Ref<engine::SceneObject> defaultBoardObject;
    // Keep the player's fingers off while a step is about to open.
    engine::Ref<engine::SceneObject> buyAFlatcarBlocker, cabinServicesTutorialBlocker;

    TutorialStep currentStep = TutorialStep::welcome;  ///< the last one applied
    TutorialStep nextCabinTutorial = TutorialStep::welcome;

    TrainGameTutorial();

    bool CanShowStep(TutorialStep step) const;
    static void MarkStepAsCompleted(TutorialStep step);
    /// Fills the board, which stays as it is.
    void ApplyTutorialValues(TutorialStep step);
    void ShowBoard();
    /// The arrows of a step that is over go a moment later.
    void HideBoard(bool isStepOver);
    void HideAllTutorialObjects();
    /// Fills the wallet up to the price of a wagon.
    static void PayForWagon();
    /// A lesson that waits for the player to buy a wagon is open.
    bool AsksForWagon() const;

    // Closing a step
    void TutorialButtonDown();
    void TutorialRateMeButtonDown(bool greenButton) { EndTutorial(greenButton); }
    void NextStep();
    void EndTutorial(bool markAsCompleted);
    void HideLevelCompletedTutorial();
    /// Out of the lesson about detaching wagons.
    void Skip();
    // The player did what the step asks for. Nothing while another step is the current one.
    void CloseHopperTutorial() { CloseStep(TutorialStep::select_a_first_wagon); }
    void CloseSecondHopperTutorial() { CloseStep(TutorialStep::buy_second_wagon); }
    void CloseFlatcarTutorial() { CloseStep(TutorialStep::buy_first_wagon_at_level2); }
    void CloseContainerCarTutorial() { CloseStep(TutorialStep::buy_a_container_car); }
    void CloseSpeedTutorial();
    void CloseCabinServicesTutorial();

    // Opening a step, for as long as it is to come. Delays are seconds of game time.
    void ShowSpeedTutorialLevel0(float delay);
    void ShowSpeedTutorialLevel0() { OpenIfCan(TutorialStep::low_speed); }
    void ShowSpeedTutorialLevel1(float delay);
    void ShowSpeedTutorialLevel1() { OpenIfCan(TutorialStep::low_speed2); }
    void HopperTutorial();
    void HopperSecondTutorial(float delay);
    void ShowBusUpgradeTutorial();
    void SecondBusUpgradeTutorial() { OpenIfCan(TutorialStep::buy_a_container_car); }
    void TryShowGet250Tutorial();
    void ShowGet250Tutorial() { OpenIfCan(TutorialStep::get250); }
    void TryToShowCabinServicesTutorial();
    void ShowCabinServicesTutorial();
    /// The popup of the cabin service has opened.
    void ShowNextCabinServicesTutorial();
    void NextCabinTutorial();
    /// Comes after every level, however often.
    void ShowLevelCompletedTutorial(int levelNumber);

    void OnStart() override;

private:
    void Open(TutorialStep step);
    void OpenIfCan(TutorialStep step);
    void CloseStep(TutorialStep step);
    static TutorialStep LevelCompletedStep(int levelNumber);

    // Parts of applying a step
    void WatchCustomCloseButton();
    /// Of the step before, however that one was closed.
    void ForgetCustomCloseButton();
    void ShowUpgradePanel() const;
    void ShowForcedPanel() const;
    void SwitchDefaultBoardObject() const;
    void ShowStepObjects();
    void WriteBoard() const;
    void HandleLanguage(const std::string&) { WriteBoard(); }

    // What comes at the start of each level
    engine::Routine Welcome();
    engine::Routine FlatcarAndBonusLessons();
    engine::Routine DetachWagonsLesson();
    engine::Routine ContainerCarLesson();
    engine::Routine AskForRating();

    engine::Routine WaitWithBlocker(double seconds);
    engine::Routine OpenSecondWagonLesson(float delay);
    engine::Routine WaitForRemoveWagons();
    engine::Routine HoldWheelImageBack();
};
