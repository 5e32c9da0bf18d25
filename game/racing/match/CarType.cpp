/*
 * Governs when a vehicle is on the road and what the road asks of it. StartGame sets it moving,
 * Enable brings it in with position, rotation and speed handed over, and Disable takes it off.
 * RefreshChunkParameters turns the present piece of road into the target speed and height that
 * OnUpdate then approaches. EndGame starts the roll-out, at whose end OnUpdate calls Disable.
 * SetUp runs from whichever entry point comes first.
 */
#include "game/racing/match/CarType.h"

#include "engine/math/Random.h"
#include "engine/render/MeshRenderer.h"
#include "engine/render/SpriteRenderer.h"
#include "game/core/flow/GameManager.h"
#include "game/core/picture/QualityManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/racing/match/CameraFollow.h"
#include "game/racing/match/CarTypeController.h"
#include "game/racing/match/CarTypeParams.h"
#include "game/racing/match/ChunkTypeController.h"

using namespace engine;

void CarType::SetUp() {
    // Rotation, SetOpponent and others may be called before OnCreate. The flag keeps a second run
    // from appending the wheel offsets again.
    if (awaked) return;
    awaked = true;
    if (!rotateTrans) rotateTrans = Host();
    for (const auto& wheel : wheelTrans) {
        const SceneObject* marker = wheel->Child(0);
        // Pushed for each wheel, with or without a marker, so that one index fits both lists.
        wheelParticleOffset.push_back(marker ? marker->LocalPosition() : Vector3());
    }
}

Quaternion CarType::Rotation() {
    SetUp();
    return rotateTrans->LocalRotation();
}

void CarType::SetRotation(const Quaternion& rotation) {
    SetUp();
    rotateTrans->SetLocalRotation(rotation);
}

Vector3 CarType::GetWheelParticlePos(int index) {
    SetUp();
    if (index < 0 || index >= int(wheelTrans.size())) return {};
    // The marker's local offset is added without the wheel's rotation, so the spot doesn't circle
    // as the wheel turns.
    return wheelTrans[index]->Position() + wheelParticleOffset[index];
}

void CarType::SetOpponent() {
    static constexpr int PlacesBehind = 9;
    static constexpr Color Grey{0.56640625f, 0.56640625f, 0.56640625f, 1};
    SetUp();
    itsOpponent = true;
    // Inactive parts are included because they can be shown later. Call this once per copy: a
    // second call would lower the sorting orders again and, without opponentMat, darken the meshes
    // again.
    for (auto* sprite : AllBelow<SpriteRenderer>(Inactive::Include)) {
        sprite->sortingOrder -= PlacesBehind;
        if (opponentMat)
            sprite->SetMaterial(opponentMat);
        else
            sprite->color = Grey;
    }
    for (auto* mesh : AllBelow<MeshRenderer>(Inactive::Include)) {
        if (opponentMat)
            mesh->SetMaterials(std::vector(mesh->Materials().size(), opponentMat));
        else
            for (Material* material : mesh->OwnMaterials())
                material->SetColor("_Color", material->GetColor("_Color") * Grey);
    }
    for (auto* particles : AllBelow<ParticleSystem>(Inactive::Include)) particles->sortingOrder -= PlacesBehind;
    SetLocalPosition({});
    Host()->SetLocalScale({0.75f, 0.75f, 1});
}

// On the road and off it

static void EnableAll(const Refs<AnimatedObject>& anims) {
    for (const auto& anim : anims) anim->Enable();
}

void CarType::StartSounds() {
    auto* sounds = SfxManager::Instance();
    if (itsOpponent || !sounds) return;
    engineClipVolume = 0;
    sounds->PlaySound(SfxClipType::upgrade, 0.35f, Random::Shared().Range(0.95f, 1.125f));
    // The loop starts silent; UpdateEngineSound raises its volume as the speed builds.
    sounds->PlaySoundLoop(engineClip, startEndEnginePitch.x, 0);
}

void CarType::StartGame() {
    if (isMoving) return;
    isMoving = true;
    EnableAll(moveAnims);
    StartSounds();
}

void CarType::Enable(const Vector3& localPosition, const Quaternion& rotation, float velocity) {
    if (IsEnabled()) return;
    SetLocalPosition(localPosition);
    SetRotation(rotation);
    Host()->SetLocalRotation({});
    Velocity = velocity;
    heightDownAddCount = 0;
    heightDownChunkFactor = 1;
    if (auto* camera = CameraFollow::Instance(); camera && !itsOpponent) camera->SetTarget(Host());
    isEnabledvalue = 1;
    Host()->SetActive(true);
    SetEnabled(true);
    // Raised after placing and activating, since CarShadow takes its resting height in this event.
    OnEnableEvent.Raise();
    // Before StartGame the vehicle just stands on the road, and no sounds or effects start here.
    if (!isMoving) return;

    StartSounds();
    if (QualityManager::HqEnabled())
        for (const auto& particles : switchParticles) {
            // Removes what is left of an earlier entry, so the burst starts afresh.
            particles->Stop();
            particles->Clear();
            particles->Play();
        }
    for (const auto& anim : switchAnims) {
        anim->Enable();
        anim->Host()->SetActive(true);
    }
    EnableAll(moveAnims);
    EnterChunk();
}

void CarType::EnterChunk() {
    auto* road = ChunkTypeController::Instance();
    if (itsOpponent) return RefreshChunkParameters(road->OpponentCurrentChunk, nullptr, road->OpponentNextChunk);
    RefreshChunkParameters(road->CurrentChunk, nullptr, road->NextChunk);
    // Comes after the refresh, which sets the speedMultiplier passed here.
    road->CurrentChunk->SetParticles(this, speedMultiplier);
}

void CarType::Disable(bool withObject) {
    // A vehicle that was never enabled has -1 and passes, so a first Disable can still hide it.
    if (isEnabledvalue == 0) return;
    if (auto* sounds = SfxManager::Instance(); sounds && !itsOpponent) {
        if (GameManager::inGameplay) sounds->StopSound(SfxClipType::upgrade);
        sounds->StopSound(engineClip);
    }
    SetUp();
    SetChunksAnimsState(0, true);
    isEnabledvalue = 0;
    if (withObject) Host()->SetActive(false);
    SetEnabled(false);
    OnDisableEvent.Raise();
}

void CarType::FinishAnim() {
    targetHeight = 0;
    isUnderZeroHeight = false;
    // Scales the present values, so calls add up: the default of 4 becomes 2.8, and a second call
    // would make it 1.96.
    heightUpLerpFactor *= 0.7f;
    heightRotateUpFactor *= 0.7f;
}

void CarType::EndGame() {
    targetVelocity = 0;
    // OnUpdate now slows the vehicle at rate 3 and disables it once it is within 0.01 m/s of
    // standing.
    isStopping = true;
}

// The road

void CarType::RefreshChunkParameters(const ChunkType* chunk, const ChunkType*, const ChunkType* nextChunk) {
    const auto* road = ChunkTypeController::Instance();
    const ChunkType* used = road->IsCloseEnough(chunk, Position()) && nextChunk ? nextChunk : chunk;
    // With no piece to follow and the finish close, the road no longer slows, lifts or sinks the
    // vehicle.
    if (!nextChunk && road->IsCloseEnoughFinish(chunk, Position())) {
        speedMultiplier = 1;
        targetHeight = 0;
    } else {
        speedMultiplier = used->GetSpeedMultiplier(carType);
        targetHeight = used->GetTargetHeight(carType);
    }
    // At a vehicle speed of 20 and a multiplier of 0.5 the target is 10. A vehicle arriving at 20
    // then brakes at velocityDownLerpFactor and locks its wheels for 0.35 s.
    targetVelocity = CarTypeController::Instance()->VehicleSpeed() * speedMultiplier;
    isSpeedingUp = Velocity <= targetVelocity;
    wheelStopTime = isSpeedingUp ? 0 : Clock::Time() + 0.35;
    const bool isFitting = speedMultiplier >= 0.99f;
    // Sinking needs both conditions: a type that fits a lower road eases down in NextHeight
    // instead of falling.
    isUnderZeroHeight = targetHeight < 0 && !isFitting;
    heightDownChunkFactor = isFitting ? 1 : used->GetHeightSpeedFactor();
    SetChunksAnimsState(speedMultiplier, false);
    (speedMultiplier > 0.99f ? OnCorrectChunkEvent : OnWrongChunkEvent).Raise();
}

static void ShowShare(const Refs<AnimatedObject>& anims, float share) {
    for (const auto& anim : anims) {
        if (share > 0.01f) {
            anim->SetGlobalCurveMultiplier(share);
            anim->Enable();
        } else {
            anim->Disable(true);  // no hull stays crooked
        }
    }
}

// Splits the strength between the two lists: a factor of 0.7 runs the correct ones at 0.7 and the
// wrong ones at 0.3, and a factor of 1 turns the wrong ones off.
void CarType::SetChunksAnimsState(float factor, bool disableAll) {
    ShowShare(correctChunkAnims, disableAll ? 0 : factor);
    ShowShare(wrongChunkAnims, disableAll ? 0 : 1 - factor);
}

ENUM(CarTypeEnum, Mustang, Jeep, Snowmobile, MoonRover, Tank, Train, FormulaF1, Cessna, Boat, MonsterTruck, Porche,
     Lambo, YellowJeep, Hummer, SnowWRC, SnowOldCar, MarsRover, Ufo, TankWheels, TankJeep, TrainSteam, TrainSpeed,
     Nascar, Dragster, Helicopter, Jetplane, Yacht, Submarine, MonsterBus, MonsterFlameTruck);

DESCRIBE(CarTypeParams) {
    FIELDS(editorName, carType, sprite, coinsPrice);
}

DESCRIBE(CarType, Component) {
    FIELDS(carType, opponentMat, engineClip, startEndEnginePitch, engineClipMaxVolume, wheelTrans, wheelFrames,
           wheelFrameSpeed, switchParticles, switchAnims, moveAnims, correctChunkAnims, wrongChunkAnims,
           velocityUpLerpFactor, velocityDownLerpFactor, rotateTrans, rotateSpeed, rotateFactor, minRotZ, maxRotZ,
           heightUpLerpFactor, heightDownAddSpeed, heightRotateUpFactor, heightRotateDownFactor, OnEnableEvent,
           OnDisableEvent, OnCorrectChunkEvent, OnWrongChunkEvent);
}
