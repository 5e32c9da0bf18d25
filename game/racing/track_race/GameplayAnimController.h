#pragma once
#include "engine/math/Curve.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/racing/track_race/BaseAnimController.h"

class TransformMoveOnInput;

/// The player's racer and the race itself: the road and its length, how upgrades make racers fast, the race timer and
/// what the camera looks at.
class GameplayAnimController : public BaseAnimController {
public:
    static inline engine::Static<engine::Event<float, const std::string&>> OnRaceTimerEvent;  ///< seconds, as shown

    engine::Ref<engine::SceneObject> gameAnimSampler;  ///< required; stands beside the racer and reads the road

    // Upgrades. Curves run over the share of the highest level.
    int maxUpgrade = 10, maxUpgradeAfterLoop = 10;  ///< the second once all levels were played
    int addUpgradeForFastAnim = 0;
    float speedCurveMultiplier = 1;
    engine::Curve speedCurve = engine::Curve::Linear(0, 0.1f, 1, 2);
    float steeringCurveMultiplier = 1;
    engine::Curve steeringFactorCurve = engine::Curve::Linear(0, 0.85f, 1, 1.5f);
    engine::Curve accelerationCurve = engine::Curve::Linear(0, 3, 1, 15);

    // Speed
    bool useInputToPlay = false;                      ///< fast only while the screen is held
    engine::Vector2 inputDownUpPercentage{1, 0.75f};  ///< shares of the target speed, held and released
    bool inputDownUseDefaultStartValue = false;       ///< released: of the slowest speed
    float slowDownTriggerMultiplier = 1;
    bool allowIncreaseSpeedDownhill = false;
    float increaseSpeedDownhillFactor = 1.25f;
    bool allowIncreaseSpeedUphill = false;
    float increaseSpeedUphillFactor = 0.7f;

    bool setPlayerDistanceIndicator = true;  ///< feeds the distance meter

    // Bends of the road
    int roationCurveSample = 50;
    float roationCurveAngleEpsilon = 2;                                ///< degrees per metre that count as straight
    engine::Curve rotationCurveY = engine::Curve::Linear(0, 0, 1, 0);  ///< -1..1 over the road; empty: measured

    // Camera
    bool disableCameraPosAtEnd = true;
    float cameraAngularToPosFactor = 0.1f;  ///< metres to the side for each degree per second
    bool usePlayerPosForCamera = true;      ///< follows the vehicle, else the road
    bool useCustomCameraAnimForPos = false;
    bool useCustomCameraLookAtTarget = true;
    bool usePlayerPosForCameraRot = true;
    bool useCustomCameraAnimForRot = false;
    engine::Vector3 cameraLocalPosShift;
    float cameraGamePosShiftSecondsForRot = 2;  ///< looks so far ahead, seconds of the clip

    int AllPlaceIndex = 0;  ///< racers that go for a place

    /// The scene's race, found once. There is never one in the runner race.
    static GameplayAnimController* Instance();
    static bool IsInstanceExists() { return Instance() != nullptr; }
    /// Without a search.
    static bool IsInstanceNotNull() { return bool(instance); }

    float RaceTimer() const { return raceTimer; }  ///< seconds
    const std::string& RaceTimerText() const { return raceTimerText; }
    void SetRaceTimer(float seconds);

    // The road. `percentage` is the share of the race, or of the whole clip without the start time.
    /// The object that stands there now; null without a road.
    engine::SceneObject* SampleAnimation(float percentage, bool ignoreStartTime, bool forCamera) const;
    engine::Vector3 GetAnimationPosition(float percentage, const engine::Vector3& addLocalPos = {},
                                         bool ignoreStartTime = false, bool forCamera = false) const;
    engine::Vector3 GetAnimationRotation(float percentage, const engine::Vector3& addLocalRot, bool ignoreStartTime,
                                         bool forCamera) const;
    engine::Vector3 GetAnimationRotation(float percentage, bool ignoreStartTime) const {
        return GetAnimationRotation(percentage, {}, ignoreStartTime, false);
    }
    void SetAnimationPositionAndRotation(engine::SceneObject* object, float percentage,
                                         const engine::Vector3& addLocalPos = {},
                                         const engine::Vector3& addLocalRot = {}, bool forCamera = false) const;
    float AnimDistance() const;  ///< metres
    void CalculateAnimDistance(bool force) const;
    void CalculateAnimRotation(bool force);
    float GetCurveRotation(float percentage01) const;
    float GetCurrentCurveRotation() const { return GetCurveRotation(CurrentNormalizedTimeIgnoredStartTime); }

    // What an upgrade level gives
    float GetAnimationSpeed(float upgrade, bool forOpponent, bool canUseLoop, bool canUseAddUpgrade) const;
    float GetAnimationSpeed() const;
    float GetMinAnimationSpeed(bool forOpponent) const { return GetAnimationSpeed(0, forOpponent, false, false); }
    float GetAverageAnimationSpeed(bool forOpponent) const;
    float GetMaxAnimationSpeed(bool forOpponent, bool getUnclamped) const;
    float GetAnimationAcceleration(float upgrade, bool forOpponent, bool canUseAddUpgrade) const;
    float GetAnimationAcceleration() const;
    float GetSteeringFactor(float upgrade, bool forOpponent, bool canUseAddUpgrade) const;
    float GetSteeringFactor() const;
    float currentDownhillUphillSpeedFactor() const override;

    // What the camera follows and looks at
    engine::Vector3 GetPositionForCamera(const engine::Vector3& addLocalPos) const;
    engine::Vector3 GetPositionForCameraRotation(const engine::Vector3& addLocalPos = {}) const;
    void SetCustomLookAtTargetCamera() const;

    void SelectedCar(const NewCarCounterManager::CarSettings& settings);
    void CheckAnimFields();

    void GameplayStop() override;
    void OnPlayerCrashed() override;
    void OnAnimStop(bool gameWinStatus) override;
    void SlowDown(float slowDownPercent) override;
    void SetPitStopArea(bool status, bool isPlayerAhead) override;
    void SetPreJumpStatus(bool status) override;
    void SetInGameJumpStatus(bool status) override;

    void OnCreate() override;
    void OnLateUpdate() override;

private:
    static constexpr int OpponentMaxUpgrade = 10;

    void AddCameraSampler();
    void ResumeRace();
    float HighestUpgrade(bool forOpponent, bool canUseLoop) const;
    float SignedBend(float share, float step) const;

    void ReadInput();
    void ChangeSpeedByInput(bool isFast, bool force);
    void LeadCamera() const;

    static inline engine::Static<engine::Ref<GameplayAnimController>> instance;

    float raceTimer = 0;
    std::string raceTimerText = "00:00.0";
    mutable float animDistance = 0;                  ///< 0 = not measured yet
    engine::Ref<engine::SceneObject> cameraSampler;  ///< only with a clip for the camera
};
