#pragma once
#include <string>
#include <vector>

#include "engine/animation/ClipPlayer.h"
#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "game/racing/match/PlayerParamsClass.h"

class GameplayAnimController;
class PitStopWheel;
class PlaceListIndicatorGame;
enum class PitStopWheelEnum : int32_t;

/// A racer of the track race. No physics drives it: a recorded clip carries its object along the road, and the race
/// sets how fast that clip plays. Below the object hangs a holder, and in it the vehicle.
class BaseAnimController : public engine::Component {
public:
    static constexpr float defAnimLengthInMeters = 725;  ///< of a road on which the speed curve holds as it is

    // Of the player's racer only.
    static inline engine::Static<engine::Event<float, float>> OnAnimStartStaticEvent;  ///< target speed, its share
    static inline engine::Static<engine::Event<>> OnAnimStopStaticEvent;
    static inline engine::Static<engine::Event<>> OnGameplayEndPositionReadyStaticEvent;

    // The road
    float startTime = 0;          ///< seconds of the clip at which this racer's race starts
    float endTimeNormalized = 1;  ///< share of the clip at which the road ends
    engine::Ref<engine::ClipPlayer> gameAnim;
    std::string gameAnimName = "Scene";
    std::string customCameraAnimName = "SceneCamera";  ///< optional
    std::string gameEndAnimName = "SceneEnd";          ///< optional, follows a won race
    bool itsBackwardsNew = false;                      ///< comes the other way

    // The vehicle
    engine::Ref<engine::SceneObject> playerParent;  ///< its holder; else the racer's own object
    engine::Vector3 playerSpawnLocalPos;
    engine::Ref<engine::SceneObject> playerObject;  ///< else the holder's last child when the run starts
    std::string playerObjectName;                   ///< of the rider

    // Motion
    bool forwardIsBack = false;        ///< the clip moves the object backwards
    float endDistanceAfterAnim = 125;  ///< metres that the holder coasts on behind a road without end positions
    bool canRotateToDirection = false;
    // What doesn't turn the vehicle: moving up or down, sideways, ahead.
    bool lockRotationX = false, lockRotationY = false, lockRotationZ = false;
    float targetRotLerpSpeed = 10;
    float tresholdPosToSetRot = 0.01f;  ///< metres per frame that turn the vehicle
    bool clampInAxisY = false;
    float rotateMaxAxisY = 15;                 ///< degrees
    bool rotateUseAxisZ = false;               ///< leans into turns
    float rotateMultiplierAxisZ = -1;          ///< degrees of bank for each degree off the way
    float rotateMaxAxisZ = 10;                 ///< degrees off the way that still count
    bool useLateralSpeedCompensation = false;  ///< shorter on the inner side of a bend
    float lateralCompFactor = 3.5f;
    float lateralCompUpLerpSpeed = 8, lateralCompDownLerpSpeed = 4;
    float lateralCompMaxMultiplier = 1.2f;

    engine::Event<BaseAnimController*> OnAnimStartEvent, OnAnimStopEvent;
    engine::Event<BaseAnimController*, float> OnGameplaySpeedChangeEvent;  ///< the new target speed
    engine::Event<int, int> OnPositionChangeEvent;                         ///< old place (-1: none yet), new place
    engine::Event<bool, int> OnMetaAnimStartEvent;                         ///< stands at its end position: won, place

    // Progress
    float CurrentTime = 0;                            ///< seconds of the clip since the start
    float CurrentNormalizedTime = 0;                  ///< 0 at the player's start, 1 at the end of the road
    float CurrentNormalizedTimeIgnoredStartTime = 0;  ///< of the whole road
    bool isPlayingAnim = false;                       ///< races
    bool IsLevelEnd = false;                          ///< has finished
    float startRaceTime = 0, endRaceTime = -1;        ///< level time
    float FinishTime = -1;                            ///< race timer at the finish; -999: ended before it
    PlayerParamsClass PlayerParams;
    engine::Ref<PlaceListIndicatorGame> gamePlaceIndicator;

    // Speeds are those at which the clip plays.
    float gameplayAnimSpeed = 0;  ///< now
    float gameplayTargetSpeed = 0, currentGameplayTargetSpeed = 0;
    float gameplayMinSpeed = 0, gameplayAverageSpeed = 0, gameplayMaxSpeed = 0;
    float gameplayTargetAcceleration = 0;
    float gameplayAnimSpeedMinMaxFactor01 = 0;             ///< between the slowest and the fastest
    float gameplayAnimSpeedFromZeroFactor01 = 0;           ///< of the fastest
    float gameplayAnimSpeedFromZeroUnclampedFactor01 = 0;  ///< of the fastest, maybe above 1
    bool isGameplaySpeedChanging = false;
    bool isSlowDownActivated = false;
    float LateralSpeedMultiplier = 1;

    // What the rider and the pit lane report
    bool isInGameJumpActive = false, isInPreJumpStatus = false;
    bool isInPitStopArea = false, isPlayerAheadInPitStopArea = false;
    float pitStopSpeedFactor = 1;
    engine::Vector3 pitStopPosition;
    bool pitStopSpotCanChangeSound = false;
    std::vector<engine::Ref<PitStopWheel>> pitStopWheels;

    // Measured; angles in degrees, local ones along the own axes
    engine::Vector3 PlayerVelocity, PlayerLocalVelocity, PlayerAngularVelocity;        ///< of the vehicle
    engine::Vector3 GameplayVelocity, GameplayLocalVelocity, GameplayAngularVelocity;  ///< of the racer on the road
    float PlayerDownUpWorldAngle = 0;                                                  ///< above 0 downhill

    virtual bool itsOpponent() const { return false; }
    virtual bool itsBackwards() const { return itsBackwardsNew; }
    bool itsPlayer() const { return !itsOpponent(); }
    virtual float currentDownhillUphillSpeedFactor() const { return 1; }

    // The race
    virtual void GameplayStart();
    virtual void GameplayStop() {}
    virtual void OnPlayerCrashed();
    virtual void OnAnimStop(bool gameWinStatus);
    /// Stopped before the end.
    bool IsDestroyed() const { return isDestroyed && CurrentNormalizedTime < 0.99f; }
    int CurrentPlaceIndex() const { return place < 0 ? 0 : place; }  ///< 1 = first, 0 = no place yet
    void SetCurrentPlaceIndex(int now);
    /// Orders the racers: finished ones first, the quicker before the slower, then those on the road, then the others.
    float CurrentNormalizedTimeOrRaceTimeForPositioning() const;
    float CurrentDistance() const;  ///< metres
    float CurrentRaceTime() const;
    void PlyerNameChanged(const std::string& name) { PlayerParams.nick = name; }

    // The road clip
    float AnimLength() const;  ///< seconds up to the end of the road
    float startTimeNormalized() const;
    void GetAnimTimes();

    // Speed
    float GetGameplayAnimSpeed() const;  ///< the speed to reach
    float CurrentPitStopSpeedFactor() const;
    /// Aims at a share of the target speed or of the slowest one; the same share again only when forced.
    void ChangeIncreaseSpeedTarget(float percentage_0_1, bool useDefaultStartValueForMinSpeed, bool force);
    virtual void SlowDown(float slowDownPercent);
    virtual void SetPreJumpStatus(bool status) { isInPreJumpStatus = status; }
    virtual void SetInGameJumpStatus(bool status) { isInGameJumpActive = status; }

    // Pit stops
    virtual void SetPitStopArea(bool status, bool isPlayerAhead);
    void StartPitStop(const engine::Vector3& position, bool canChangeSound);
    void EndPitStop();
    bool IsInPitStopSpot() const { return isInPitStopSpot; }
    void InitPitStopWheels(const std::vector<engine::Ref<PitStopWheel>>& wheels);
    void RevertPitStopWheels();
    /// Null when there is none.
    PitStopWheel* GetPitStopWheel(PitStopWheelEnum wheelType) const;

    // Places. Offsets are along the right, up and forward axes; `forCamera` takes them from the road.
    engine::Vector3 AddLocalPosToTrans(const engine::SceneObject& object, const engine::Vector3& addLocalPos) const;
    engine::Vector3 AddLocalRotToTrans(const engine::SceneObject& object, const engine::Vector3& addLocalRot) const;
    engine::Vector3 GetCurrentPlayerLocalPos() const;
    engine::Vector3 GetCurrentPlayerPos() const { return Vehicle().Position(); }
    engine::Vector3 GetCurrentPlayerPos(const engine::Vector3& addLocalPos, bool forCamera) const;
    engine::Vector3 GetCurrentPlayerRot(const engine::Vector3& addLocalRot) const;
    engine::Vector3 GetCurrentGameplayPos() const { return Position(); }
    engine::Vector3 GetCurrentGameplayPos(const engine::Vector3& addLocalPos, bool forCamera) const;
    engine::Vector3 GetCurrentGameplayRot(const engine::Vector3& addLocalRot) const;
    engine::Vector3 MiniMapPosition() const;
    /// From the vehicle's right, up and forward axes to the world's.
    engine::Vector3 ConvertCurrentPlayerPosToForce(const engine::Vector3& vector) const;

    void UpdatePlayerRotation();
    void UpdateLateralSpeedCompensation();

    void OnCreate() override;
    void OnStart() override;
    void OnLateUpdate() override;

protected:
    /// Share of the way to a target that is covered in this frame.
    static float ExpDecayFactor(float speed);
    /// Null while the racer has no road.
    engine::ClipState* RoadClip() const { return gameAnim ? gameAnim->State(gameAnimName) : nullptr; }
    /// Stands at that time of the road without playing.
    void PoseAt(float clipTime);
    /// At the present speed.
    void PlayFrom(float clipTime);
    void TakeLastChildAsPlayer();
    void RefreshSpeedShares();

    bool isDestroyed = false;

private:
    struct Pose {
        engine::Vector3 position;
        engine::Quaternion localRotation;
    };
    struct Motion {
        engine::Vector3 &velocity, &localVelocity, &angularVelocity;
    };

    void Identify();
    void ReadPlayerSpeeds();
    void ApplySpeedToClip();
    void NoticeSlope();
    void ApproachTargetSpeed();
    /// The vehicle, or the racer's object while there is none.
    engine::SceneObject& Vehicle() const { return playerObject ? *playerObject : *Host(); }

    static Pose PoseOf(const engine::SceneObject& object);
    void RememberPoses();
    void MeasurePitch();
    void MeasureVelocities();
    static void Measure(const engine::SceneObject& object, Pose& before, float ahead, Motion motion);
    engine::Quaternion RotationAlong(const engine::Vector3& way);
    float LateralTarget() const;

    void DriveOnAfterEnd();
    void DriveToEndPosition();
    void ReachEndPosition();
    void CoastOn();

    mutable float animLength = -1;  ///< -1 = not read yet
    int place = -1;
    float lastGameplayTargetSpeedPercentage = -1;
    bool isInPitStopSpot = false;
    bool isDownhillFactorActivated = false, isUphillFactorActivated = false;

    Pose playerBefore, gameplayBefore;
    float currentSignedAngle = 0;

    bool isGameplayEndPositionReady = false, isGameplayEndAnimFired = false;
    engine::Vector3 gameplayEndPosition, gameplayEndLookAt;
    float gameplayEndMagnitude = 0;      ///< metres per second
    float gameplayEndTotalDistance = 0;  ///< metres
};
