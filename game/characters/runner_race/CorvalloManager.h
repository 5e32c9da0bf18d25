#pragma once
#include <vector>

#include "engine/math/Curve.h"
#include "game/characters/runner_race/CorvalloRaritySettings.h"
#include "game/characters/runner_race/ThirdPersonController.h"
#include "game/core/flow/SceneSingleton.h"

namespace engine {
class AudioSource;
class Button;
}  // namespace engine
namespace Quorvane::UI {
class Label;
}
class ChangePlayerPlaceAnim;
class CorvalloProgressBar;
class FloatingJoystick;
class FortuneWheelPopup;

/// The runner race: the player against runners that find their way themselves, on foot from the start to the level's
/// goal. It prepares the race, runs its clock, steers by buttons, knows what upgrades and skins are worth and plays
/// the music. It works per frame from the start of the run on.
class CorvalloManager : public Utils::SceneSingleton<CorvalloManager> {
public:
    using Rarity = CorvalloRarity;
    enum class ControllMode : int32_t { Joystick, Buttons };

    static constexpr int MAX_OPPONENT_COUNT = 4;

    std::vector<int> pointsForPlace;  ///< at the goal; the first entry is for a runner without a place
    engine::Ref<CorvalloProgressBar> progressBar;
    std::vector<engine::Ref<ChangePlayerPlaceAnim>> changePlayerPlaceAnims;
    engine::Ref<Quorvane::UI::Label> timeLabel;
    engine::Ref<engine::SceneObject> lotteryButtonObject;  ///< shown when a spin can be paid
    engine::Ref<FortuneWheelPopup> fortuneWheelPopup;

    // Over upgrade levels 0 to 200: metres, and metres per second
    engine::Curve jumpUpgradeCurve, springUpgradeCurve, moveUpgradeCurve;
    engine::Curve motionSpeedToAnimSpeedCurve;  ///< over the share of full speed

    // Steering
    ControllMode controlMode = ControllMode::Joystick;
    engine::Ref<engine::SceneObject> buttonsParent;
    engine::Ref<FloatingJoystick> joystick;
    engine::Ref<engine::Button> jumpButtonWithJoystick;
    float inputSmoothSpeed = 7.5f;  ///< share of the change per second
    float turnSpeedDegPerSec = 180;
    float inputDeadzone = 0.025f;  ///< shorter inputs are none

    // Skins
    std::vector<engine::Color> rarityColors;  ///< by rarity
    std::vector<Rarity> skinRarity;           ///< by roster index
    engine::Ref<CorvalloRaritySettings> corvalloRaritySettings;

    // Music; none: the level's object "LevelMusic" or "LevelAmbient"
    engine::Ref<engine::AudioSource> menuMusic, levelMusic, levelAmbient;
    float levelMusicVolume = 0.66f;

    int AllPlaceIndex = 0;  ///< runners that take part

    /// The player's runner and its input; null while there is none.
    ThirdPersonController* CurrentPlayerController();
    RunnerInputs* CurrentPlayer();
    /// Of the player's runner where a control names none: that runner comes to life after the controls.
    static RunnerInputs* InputOr(RunnerInputs* named);

    // What upgrades are worth, with percents of a skin's advantage.
    float GetMoveSpeed(int upgrade) const;
    float GetSprintSpeed(int upgrade, int extraPercent) const;
    float GetJumpHeight(int upgrade, int extraPercent) const;

    // By roster index; a skin without an entry is a common one without an advantage.
    Rarity GetRarity(int characterIndex) const;
    engine::Color GetRarityColor(int characterIndex) const;
    CorvalloRaritySettings::RarityAdvantage GetRarityAdvantage(int characterIndex) const;

    // The race
    void ReinitOnGameplayStart();
    void SetOpponentState(bool state);
    /// Once new opponents have come to life.
    void SetOpponentStateWithDelay(bool state);
    /// Player 0 is the player's runner.
    void SetProgressBarProgress(const engine::Vector3& pos, int playerID);
    float GetDistanceToFinish(const engine::Vector3& position) const;
    /// Along the ground; 0 for who has arrived.
    float GetDistanceToFinishForPositioning(const ThirdPersonController& runner) const;
    void AddFinishPoints();
    float RaceTimer() const { return raceTimer; }  ///< seconds
    void SetRaceTimer(float seconds);

    // The buttons work during the race.
    void ButtonForwardDown(bool isPressed) { Hold(buttonForward, isPressed); }
    void ButtonBackwardDown(bool isPressed) { Hold(buttonBackward, isPressed); }
    void ButtonLeftDown(bool isPressed) { Hold(buttonLeft, isPressed); }
    void ButtonRightDown(bool isPressed) { Hold(buttonRight, isPressed); }
    void ButtonJumpAction();
    /// Always with the joystick.
    bool IsForwardButtonDown() const { return controlMode == ControllMode::Joystick || buttonForward; }
    bool IsAnyButtonDown() const { return buttonForward || buttonBackward || buttonLeft || buttonRight; }
    void UpdateMoveByButtons();

    // Music
    void UpdateMusic();
    void SetMenuMusicVolume(float volume);
    /// The first start of the mode on a device is still to come.
    static bool needToDisableMusic();
    static void SetNeedToDisableMusic(bool need);

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;

private:
    void LevelLoaded(const std::string& name, bool success, const std::vector<engine::SceneObject*>& roots);
    void PrepareRace();
    void FindFinish();
    void FollowPlayer();
    void OnGameplayStart();
    void OnGameplayStop();
    void ApplyUpgrades(ThirdPersonController& player) const;
    engine::Routine SwitchOpponentsLater(bool state);

    void Hold(bool& button, bool isPressed);
    void TurnByButtons(engine::SceneObject& body);
    static engine::Vector2 Heading(const engine::SceneObject& body);

    engine::Routine StartMusic();
    void UpdateRaceMusic();
    void UpdateMenuMusic();
    engine::Routine FadeMenuMusic();

    std::vector<CorvalloRaritySettings::RarityAdvantage> rarityAdvantagesPerSkin;  ///< none without a range
    engine::Ref<ThirdPersonController> currentPlayerController;
    engine::Vector3 startPosition, finishPosition;  ///< on the ground plane
    float raceTimer = 0;

    bool buttonRight = false, buttonLeft = false, buttonForward = false, buttonBackward = false;
    engine::Vector2 currentInput;
    float lockedYaw = 0;  ///< the heading kept while no button turns
    bool yawLocked = false;

    bool isMenuMusicVolumeSet = false;  ///< the menu music fades or has faded out
};
