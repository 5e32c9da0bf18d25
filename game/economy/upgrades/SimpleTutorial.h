#pragma once
#include <array>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "engine/scene/Component.h"
#include "game/core/flow/StoredValue.h"

class GuiImageAnim;
class GuiRectAnim;
class UpgradeButton;

/// Leads a new player: a hint before the first run, the three upgrade buttons one by one before the second.
class SimpleTutorial : public engine::Component {
public:
    using Panels = std::vector<engine::Ref<GuiRectAnim>>;
    using Images = std::vector<engine::Ref<GuiImageAnim>>;
    using Objects = std::vector<engine::Ref<engine::SceneObject>>;

    static inline engine::Static<bool> IsTutorialOnScene{false};  ///< set by the first tutorial, never cleared
    static inline engine::Static<bool> IsAnyTutorialEnabled{false};
    static inline engine::Static<engine::Event<>> ShowFirstTutorialEvent, HideTutorialEvent;
    /// 0 engine, 1 boost, 2 coins.
    static inline engine::Static<engine::Event<int>> ShowSecondTutorialSteepEvent;

    Panels firstAttemptTutorial;
    // One highlight for each step of the second tutorial, and what shows during all of them.
    Panels secondAttemptTutorialRect1, secondAttemptTutorialRect2, secondAttemptTutorialRect3;
    Images secondAttemptTutorialImages1, secondAttemptTutorialImages2, secondAttemptTutorialImages3;
    Images secondAttemptTutorialImages;
    Panels secondAttemptTutorialRects;
    bool reparentMasks = false;  ///< the masks move onto the buttons
    Objects engineMasks, boostMasks, coinsMasks;
    bool hideUpgradesButtonAfterSecondTutorial = false;

    bool AllowTutorial1();
    bool AllowTutorial2();
    void SetAllowTutorial1(bool allow) { tut1.SetBool(allow); }
    void SetAllowTutorial2(bool allow) { tut2.SetBool(allow); }

    void ClickedButton_1() { Press(0); }
    void ClickedButton_2() { Press(1); }
    void ClickedButton_3() { Press(2); }
    void EnableFirstAttemptTutorial();
    void DisableFirstAttemptTutorial();
    void EnableSecondAttemptTutorial(int step);
    void DisableSecondAttemptTutorial();
    void DisableTutorials();
    void DisableUpgrdesButtonsObjects();

    void OnCreate() override;
    void OnStart() override;
    void OnDisable() override;

private:
    DESCRIBED;
    /// Null without an upgrade board.
    static UpgradeButton* ButtonOf(int step);
    static void Press(int step);
    void AddStepHandlers();
    void RemoveStepHandlers();
    void RemoveStepHandler(int step);
    void MoveMasks();
    void EngineWasPressed();
    void BoostWasPressed();
    void CoinsWasPressed();
    void GoOnTo(int step);
    void GameplayStarted();
    void HighlightStep(int shownStep);
    void TopUpWallet() const;

    static constexpr std::array StepHandlers{&SimpleTutorial::EngineWasPressed, &SimpleTutorial::BoostWasPressed,
                                             &SimpleTutorial::CoinsWasPressed};
    std::array<bool, 3> wasPressed{};  ///< by step
    int currentStep = -1;              ///< -1: none is shown
    StoredValue tut1{"tut1", 1}, tut2{"tut2", 1};
};
