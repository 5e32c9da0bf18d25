/*
 * Loads the selected vehicle from its template and points the camera, speed lines and points at
 * it. Load clears the old vehicle and starts the template loader, which answers through CarLoaded
 * or CarLoadedFail; a failure falls back to the first entry. A rider whose character comes from
 * the CharacterManager gets its body later, so CharacterLoaded finishes the aiming. IsCarLoaded
 * tells whether carScript may be used in the meantime.
 */
#include "game/economy/roster/NewCarCounterManager.h"
#include "engine/physics/Body.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/ragdoll/RagdollSimpleController.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/TemplateLoader.h"
#include "game/economy/scoring/PointsManager.h"
#include "game/level/volumes/StartingPlayerLocation.h"
#include "game/racing/track_race/GameplayAnimController.h"
#include "game/racing/track_race/ReviveController.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/car/RearWheelDrive.h"
#include "game/vehicles/hud/SpeedParticlesController.h"

using namespace engine;

using Game::Character::CharacterManager;

/// The speed lines follow the character, not what it rides.
static constexpr EditionSet SpeedOfCharacterCounts =
    ProjectTypeHelper::RagdollGroup | ProjectTypeHelper::FlyingGroup | ProjectTypeHelper::RacingGroup;

RearWheelDrive* NewCarCounterManager::CarScript() const {
    // While a load is running, callers get null even if the old script can still be reached.
    return IsCarLoaded ? carScript.Get() : nullptr;
}

void NewCarCounterManager::Load(const CarSettings& entry) {
    // Cleared before anything is unloaded or raised, so listeners of BeforeSelectedCarEvent don't
    // get the outgoing vehicle from CarScript.
    IsCarLoaded = false;
    templateLoader->Unload();
    currentCarName = entry.name;
    BeforeSelectedCarEvent.Raise(entry);
    templateLoader->templatePath = "Cars/" + entry.name;
    templateLoader->Load(Handler<SceneObject*>(this, &NewCarCounterManager::CarLoaded),
                         Handler<>(this, &NewCarCounterManager::CarLoadedFail));
}

/// It takes part in the next physics step already: elsewhere it would set off volumes that it never drives to.
void NewCarCounterManager::CarCopied(SceneObject* instance) {
    // With a custom position the start is ignored here, and CarLoaded sets the local position
    // instead.
    const auto* start = useCustomPlayerSpawnPos ? nullptr : StartingPlayerLocation::Instance();
    if (start) instance->SetPose(start->Position(), start->Rotation());
}

void NewCarCounterManager::CarLoaded(SceneObject* instance) {
    carScript = instance->Get<RearWheelDrive>();
    // A template without the driving script counts as a failed load.
    if (!carScript) return CarLoadedFail();
    IsCarLoaded = true;
    const CarSettings& entry = SelectedCarSettings();
    carScript->Init(entry);
    carScript->SelectCar();
    if (useCustomPlayerSpawnPos) instance->SetLocalPosition(playerSpawnLocalPos);
    FollowWithCamera();
    FollowBody();
    // Raised after the flag, setup and position are in place, so listeners find a vehicle that is
    // ready to use.
    SelectedCarEvent.Raise(entry);
    PlaceCameraAfterRevive();
}

/// The first entry always works: without it no run could start, now and at every later launch.
void NewCarCounterManager::CarLoadedFail() {
    IsCarLoaded = false;
    Log::Error("No vehicle in " + templateLoader->templatePath);
    // Entry 0 is not retried when it fails itself, which would repeat forever. The fallback is
    // deferred, so it doesn't start a new load from inside the loader's callback.
    if (SelectedCarID() != 0) CallAfter(0, &NewCarCounterManager::LoadFirstCar);
}

void NewCarCounterManager::LoadFirstCar() {
    // Another load may have begun or succeeded since the call was scheduled; that choice is kept.
    if (!IsCarLoaded && !templateLoader->IsLoading) ChangeCar(0, false);
}

static SceneObject* WinningRagdollOf(const RearWheelDrive& car) {
    // Inactive ragdolls are searched too, and the first that can trigger the win is taken. Without
    // one the vehicle itself is followed.
    for (auto* ragdoll : car.AllBelow<RagdollSimpleController>(Inactive::Include))
        if (ragdoll->canTriggerWin) return ragdoll->Host();
    return car.Host();
}

/// Null until the rider has its body.
static SceneObject* BodyOf(const RagdollController& rider) {
    return rider.ragdollMainRigid ? rider.ragdollMainRigid->Host() : nullptr;
}

void NewCarCounterManager::FollowWithCamera() {
    CameraMove* camera = CameraMove::Instance();
    if (!camera) return;
    const RagdollController* rider = carScript->ragdollController;
    if (ProjectTypeHelper::Is({Edition09})) {
        camera->target = WinningRagdollOf(*carScript);
    } else if (!rider) {
        camera->target = carScript->Host();
    } else if (rider->useCharacterManager) {
        // Removing the handler first keeps a single subscription however many vehicles are loaded.
        // The camera target is left alone until the character arrives.
        CharacterManager::CharacterLoadedEvent.Unsubscribe(this, &NewCarCounterManager::CharacterLoaded);
        CharacterManager::CharacterLoadedEvent.Subscribe(this, &NewCarCounterManager::CharacterLoaded);
    } else {
        camera->target = BodyOf(*rider);
    }
}

static void FollowWithSpeedLines(const RearWheelDrive& car) {
    const RagdollController* rider = car.ragdollController;
    if (auto* speedLines = SpeedParticlesController::Instance())
        speedLines->bodyRigid =
            rider && ProjectTypeHelper::Is(SpeedOfCharacterCounts) ? rider->ragdollMainRigid : car.rigid;
}

void NewCarCounterManager::CharacterLoaded(Game::Character::CharacterContaigner*) {
    CameraMove* camera = CameraMove::Instance();
    // The event can arrive when the vehicle is gone or has no rider, and then there is nothing to
    // aim at.
    const RagdollController* rider = carScript ? carScript->ragdollController.Get() : nullptr;
    if (!rider) return;
    FollowWithSpeedLines(*carScript);
    if (!camera) return;
    camera->target = BodyOf(*rider);
    // Repeated here because the call in CarLoaded came before this target was known.
    PlaceCameraAfterRevive();
}

void NewCarCounterManager::FollowBody() {
    Body* body = carScript->rigid;
    // Done before the check for a body, since the speed lines may follow the rider instead. The
    // camera and the points keep their previous target if the vehicle has none.
    FollowWithSpeedLines(*carScript);
    if (!body) return;
    if (CameraMove* camera = CameraMove::Instance()) camera->targetRigid = body;
    if (PointsManager* points = PointsManager::Instance()) points->ChangeTargetTrans(body);
}

void NewCarCounterManager::PlaceCameraAfterRevive() {
    CameraMove* camera = CameraMove::Instance();
    if (camera && GameplayAnimController::IsInstanceNotNull() && ReviveController::ItsRevive)
        camera->SetPositionForGameplayAfterRevive();
}

void NewCarCounterManager::UpdateTemplateLoaderParent(SceneObject* parent, const Vector3& localPosition,
                                                      bool useCustomPosition) {
    if (!templateLoader) return;
    templateLoader->SetTemplateParent(parent);
    // Stored before any load starts below, because CarCopied and CarLoaded read both values to
    // place the new instance.
    playerSpawnLocalPos = localPosition;
    useCustomPlayerSpawnPos = useCustomPosition;
    SceneObject* car = templateLoader->LoadedObject;
    if (!car && templateLoader->IsLoaded) return Load(SelectedCarSettings());  // it went with the level before
    // A vehicle that is still loading is skipped here and gets its position in CarLoaded.
    if (!useCustomPosition || !car) return;
    // The parent has to be set first, as the local position is relative to it.
    if (car->Parent() != parent) car->SetParent(parent);
    car->SetLocalPosition(localPosition);
}

void NewCarCounterManager::TeleportAtTheEnd() {
    if (RearWheelDrive* car = CarScript()) car->TeleportAtTheEnd();
}
