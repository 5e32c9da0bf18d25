#pragma once
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class Sprite;
class UiImage;
}  // namespace engine
class AnimatedObject;
class CrosspromoController;
class GuiImageAnim;
class GuiRectAnim;
class PowerIndicator;

/// The row of buttons on the play menu with which the player picks what to hit or shoot with in the next run.
/// Some are locked until a rewarded video was watched, each for one level.
class PreGameplayBoard : public Utils::SceneSingleton<PreGameplayBoard> {
public:
    static inline engine::Static<engine::Event<int>> OnButtonDownEvent;    ///< button picked
    static inline engine::Static<engine::Event<int>> OnButtonUnlockEvent;  ///< button unlocked

    bool bypassPreGameplayBoard = false;  ///< the run starts by itself
    engine::Ref<PowerIndicator> powerIndicator;
    engine::Ref<GuiRectAnim> tapToShootGuiAnim;
    bool useWeaponAnimationControllers = false;
    bool forceShootAfterClick = false;
    float forceShootAfterClickDelay = 0;  ///< seconds of game time
    bool forceHighlightLockedButtons = false;
    bool actionOnButtonDownIfSelected = false;  ///< a second tap on the picked button starts the run

    bool usePowerBar = false;
    std::vector<engine::Ref<engine::SceneObject>> powerBarPerButtonParent;
    std::vector<engine::Ref<engine::UiImage>> powerBarImageFills;
    std::vector<engine::Ref<GuiImageAnim>> powerBarImageAnims;
    float powerFactor = 1;  ///< level of the bar

    // One for each button.
    std::vector<engine::Ref<GuiRectAnim>> preGameplayButtonsGuiAnims;
    std::vector<engine::Ref<engine::SceneObject>> preGameplayButtonObjects;
    std::vector<engine::Ref<engine::SceneObject>> adBadges;  ///< none: a free button
    std::vector<engine::Ref<GuiImageAnim>> buttonHighlight;

    engine::Ref<engine::SceneObject> disableAfterStartPreGameplayState;
    std::vector<engine::Ref<engine::SceneObject>> iconsParents;  ///< the n-th child is the icon of level n
    engine::Ref<CrosspromoController> crosspromoController;
    engine::Ref<GuiRectAnim> newAvailableLabel;
    bool buttonActionOnRV = false;  ///< an unlocked button is picked at once
    bool Ed25BoardVersion = false;  ///< starts mini-games
    bool startLevelOnButtonDown = true;
    float startGameplayDelay = 0;  ///< seconds of real time
    bool disableHitObjects = true;
    bool hardcodedCenterFirstItemOnFirstAttempt = false;
    engine::Ref<engine::SceneObject> tapToPlay, fingerLoopAnim, fullScreenButton;
    engine::Ref<GuiRectAnim> tapToPlayAnim;
    std::vector<float> powerValues{1, 1.075f, 1.15f};  ///< of the first three buttons
    std::vector<engine::Ref<engine::SceneObject>> buttonSlotBgs;
    engine::Ref<GuiRectAnim> showOnStartPreGameplay;
    bool invokeFirstButtonDownOnStartPreGameplay = false;
    bool setSpriteOnButtonDown = false;
    engine::Ref<engine::UiImage> imageToSetSprite;
    std::vector<engine::Ref<engine::Sprite>> spritesToSet;
    engine::Ref<GuiRectAnim> tutorialGuiAnim;
    engine::SceneEvent<> OnButtonUnlockedEvent;

    bool isShown = false;

    void StartPreGameplay();
    /// The row lies ready as the player left it on this level.
    void PickAgain();
    /// A click picks the button.
    void PreButtonAction(int buttonIndex);
    /// The finger went down on it.
    void PreButtonActionDown(int buttonIndex);

    bool IsButtonUnlocked(int index) const;
    /// Carries no video badge.
    bool IsButtonUnlockedVisually(int index) const;
    /// By a rewarded video, or at once with `force`.
    void UnlockButton(int index, bool force);
    void UnlockedButtonCompleted();
    void UnlockedButtonFailedOrCanceled();

    void StartGameplay();
    void StartPreGameplayEdition27Kelmoran();
    void ShowTapToPlay();
    void HideButtons();
    void HideControllsOnPlayMenuBoard();

    /// The button picked last on this level. Stored.
    static int LastButtonIndex();
    static void SetLastButtonIndex(int index);

    void OnCreate() override;
    void OnStart() override;

private:
    DESCRIBED;
    static bool IsHudOn();

    // Showing the row
    void LevelLoaded(const std::string&, bool, const std::vector<engine::SceneObject*>&);
    void Refresh();
    engine::Routine PlayByItself();
    void HideBadgesOfUnlocked() const;
    void ShowLevelIcons() const;
    void FindHitObjects();
    void ArrangeFirstRun();

    // Picking a button
    void HideMiniGameHints();
    void TakePower(int buttonIndex);
    void HideRowAfter(int buttonIndex);
    void StartAfterPick();
    void Highlight(int buttonIndex);
    void SetLevelSprite(int buttonIndex);

    // Power bar
    void StartPowerBar(int buttonIndex);
    engine::Routine SwingPowerBar();
    void SetPowerBar(float level);
    void HidePowerBarImages();

    // Starting the run
    void Shoot();
    void StartRunAfter(float seconds);
    void StartRun();
    engine::Routine StartRunByItself();

    // Unlocks
    static std::string UnlockKey(int buttonIndex);
    engine::Routine RevealNewButton(int buttonIndex);
    void HideControlsRepeatedly();

    bool allowStartGameplay = false;
    int buttonIndexToUnlock = -1;
    /// Stays picked when the video for a locked one was refused, and on the next level.
    static inline engine::Static<int> pickedBefore{0};
    bool blockPreGameplayButtonDown = false;
    bool buttonDown = false;                                   ///< a press swings the power bar
    std::vector<engine::Ref<engine::SceneObject>> hitObjects;  ///< in the level, one for each button
};
