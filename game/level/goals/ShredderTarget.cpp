/*
 * Starts shredding when a vehicle enters and from then on swallows whatever else comes in. The
 * static flags tell other code how far it is: IsDone stays set once a vehicle is in, IsShredding
 * falls when holder 0 has arrived. OnCreate resets both.
 */
#include "game/level/goals/ShredderTarget.h"

#include "game/core/audio/SfxManager.h"
#include "game/level/HitSound.h"
#include "game/level/PlayerTests.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

void ShredderTarget::OnCreate() {
    MakeHolders();
    IsDone = IsShredding = false;
}

void ShredderTarget::OnTriggerEnter(Collider& other) {
    // The vehicle itself goes through the overload below, which opens the shredder for loose
    // objects.
    if (isShreddingEnabled)
        ShreddIt(other);
    else if (RearWheelDrive* vehicle = VehicleOf(other))
        ShreddIt(vehicle);
}

void ShredderTarget::ShreddIt(RearWheelDrive* vehicle) {
    IsDone = IsShredding = isShreddingEnabled = true;
    PlayHitSound(clipsOnTrigger, clipsPitchRandom);
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySoundLoop(SfxManager::ClipType::shredderLoop);
    Swallow(*vehicle->rigid);
    vehicle->PrepareForShredd(shredderEndPosition->Position(), shredderEndPosition->Rotation());
}

bool ShredderTarget::HasArrived(float distance, const Vector3& scale) const {
    // With an end scale of 0.15 in z, a holder stops below 0.2 and nearer than 0.5 to the end
    // point.
    return distance < 0.5f && scale.z - shredderEndScale.z < 0.05f;
}

void ShredderTarget::HolderStopped(int index) {
    if (index == 0) IsShredding = false;
    // Loose objects that arrive before the vehicle leave the loop sound running; holder 0 ends it.
    if (IsShredding) return;
    if (auto* sfx = SfxManager::Instance()) sfx->StopSound(SfxManager::ClipType::shredderLoop);
}

DESCRIBE(ShredderTarget, Component) {
    FIELDS(clipsOnTrigger, clipsPitchRandom, shredderEndPosition, shredderObjectCount, shredderEndScale,
           shredderPosSpeed, shredderScaleSpeed);
}
