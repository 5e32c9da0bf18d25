#pragma once
#include "engine/render/effects/ParticleSystem.h"
#include "engine/scene/SceneEvent.h"
#include "game/core/audio/SfxManager.h"
#include "game/level/Refs.h"
#include "game/racing/match/CarTypeEnum.h"

class AnimatedObject;
class ChunkType;

/// One vehicle of the match race, drawn with sprites. It drives itself to the right; how fast and how high depends on
/// the piece of road it is on. Each side has one of every type, and one of them at a time is on the road.
class CarType : public engine::Component {
public:
    CarTypeEnum carType{};
    engine::Ref<engine::Material> opponentMat;  ///< of the opponent's copy; without one it is grey

    // Engine
    SfxClipType engineClip = SfxClipType::engineLoop;
    engine::Vector2 startEndEnginePitch{0.7f, 1.2f};  ///< at rest and at full speed
    float engineClipMaxVolume = 0.55f;                ///< from half the target speed on

    // Wheels
    Refs<engine::SceneObject> wheelTrans;
    Refs<engine::SceneObject> wheelFrames;  ///< pictures of tracks, shown one after the other
    float wheelFrameSpeed = 0.5f;           ///< rounds of them for each metre

    // Effects
    Refs<engine::ParticleSystem> switchParticles;  ///< when it comes on the road
    Refs<AnimatedObject> switchAnims;
    Refs<AnimatedObject> moveAnims;
    Refs<AnimatedObject> correctChunkAnims, wrongChunkAnims;  ///< the stronger the better or worse it fits the road

    // Speed and tilt
    float velocityUpLerpFactor = 3, velocityDownLerpFactor = 12;
    engine::Ref<engine::SceneObject> rotateTrans;  ///< the body, which tilts as speed changes; else the own object
    float rotateSpeed = 6;
    float rotateFactor = 0.66f;        ///< degrees for each m/s still to gain
    float minRotZ = -11, maxRotZ = 8;  ///< degrees

    // Height
    float heightUpLerpFactor = 4;
    float heightDownAddSpeed = 0.45f;                                ///< m/s more in each frame of a fall
    float heightRotateUpFactor = 125, heightRotateDownFactor = 200;  ///< degrees for each metre of height in a frame

    engine::SceneEvent<> OnEnableEvent, OnDisableEvent;
    engine::SceneEvent<> OnCorrectChunkEvent, OnWrongChunkEvent;  ///< at each look at the road: the type fits or not

    float Velocity = 0;  ///< m/s

    CarTypeEnum MyCarType() const { return carType; }
    const Refs<engine::SceneObject>& WheelTrans() const { return wheelTrans; }
    /// On the road.
    bool IsEnabled() const { return isEnabledvalue == 1; }
    engine::Vector3 LocalPosition() const { return Host()->LocalPosition(); }
    void SetLocalPosition(const engine::Vector3& place) { Host()->SetLocalPosition(place); }
    engine::Vector3 WorldPosition() const { return Position(); }
    void SetWorldPosition(const engine::Vector3& place) { SetPosition(place); }
    /// Of the body, in its parent.
    engine::Quaternion Rotation();
    void SetRotation(const engine::Quaternion& rotation);
    /// Where dust and splashes of a wheel begin; zero for a wheel that isn't there.
    engine::Vector3 GetWheelParticlePos(int index);

    /// Makes a copy the opponent's: smaller, darker and behind the player's.
    void SetOpponent();
    void StartGame();
    /// Comes on the road in place of another vehicle.
    void Enable(const engine::Vector3& localPosition, const engine::Quaternion& rotation, float velocity);
    void Disable(bool withObject);
    /// Takes speed and height from the piece of road, or from the next one when that is close.
    void RefreshChunkParameters(const ChunkType* chunk, const ChunkType* previousChunk, const ChunkType* nextChunk);
    void SetChunksAnimsState(float factor, bool disableAll);
    /// Rolls out behind the finish.
    void FinishAnim();
    void EndGame();

    void OnCreate() override { SetUp(); }
    void OnUpdate() override;

private:
    void SetUp();
    void StartSounds();
    void EnterChunk();

    // Each frame
    float TiltForSpeed(float frameTime);
    void UpdateEngineSound(SfxManager& sounds, float frameTime);
    float NextHeight(float height, float frameTime);
    void Move(float tilt, float frameTime);
    void TurnWheels();
    void ShowWheelFrame(float frameTime);

    bool awaked = false;
    bool itsOpponent = false;
    int isEnabledvalue = -1;  ///< -1: not asked yet, 0 off, 1 on the road
    bool isMoving = false;
    bool isStopping = false;  ///< rolls to a stand after the race

    float speedMultiplier = 1;  ///< of this type on the present road
    float targetVelocity = 0;
    bool isSpeedingUp = false;
    float targetHeight = 0;
    bool isUnderZeroHeight = false;  ///< sinks: it doesn't fit and the road lies lower
    float heightDownChunkFactor = 1;
    int heightDownAddCount = 0;  ///< frames of falling

    float engineClipVolume = 0;
    std::vector<engine::Vector3> wheelParticleOffset;
    double wheelStopTime = 0;        ///< game time until which the wheels are locked
    float wheelFrameTimeFactor = 0;  ///< of the round of frames
};
