/*
 * Turns the contacts of a ragdoll part into sounds and, if wanted, hit points. PlayHitSound drops
 * contacts with the vehicle, reports the others to listeners, and goes on only during play and
 * once its interval has passed. PlayThud then picks a groan or a thud.
 */
#include "game/characters/ragdoll/RagdollSoundController.h"
#include "game/core/edition/ProjectTypeHelper.h"

#include "game/characters/ragdoll/HitPoints.h"
#include "game/characters/ragdoll/RagdollAudio.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/utils/Touched.h"
#include "game/vehicles/VehicleLayers.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;
using Clip = SfxManager::ClipType;

static constexpr EditionSet ClangsFirst{Edition11, Edition17, Edition20, Edition21, Edition23, Edition25, Edition28};
static constexpr EditionSet Mute{Edition29, Edition33, Edition35, Edition36, Edition38, Edition40};
static constexpr EditionSet WithAllThuds =
    (ProjectTypeHelper::RagdollGroup | EditionSet{Edition17}).Without({Edition29, Edition36});

void RagdollSoundController::OnStart() {
    ughRandomPitch = RearWheelDrive::BoostStartSoundPitch();
    if (ProjectTypeHelper::Is(RagdollController::RaceGroup)) maxHitSoundInterval = 0.5f;
}

void RagdollSoundController::PlayHitSound(const Contact& contact) {
    if (Touched(contact).layer == VehicleLayers::CarLayerValue()) return;
    // Raised before the tests below, so listeners also get the hits that stay silent because they
    // follow too soon.
    OnRagollHitEvent.Raise(contact);
    if (!GameManager::inGameplay || Clock::Time() < allowNextHitSoundTime) return;
    // At 0.15 a hit at 10 seconds silences this part until 10.15; other parts keep their own time.
    allowNextHitSoundTime = Clock::Time() + maxHitSoundInterval;

    if (auto* sfx = SfxManager::Instance()) {
        // The exchange stands first, so the first hit is used up in editions without a clang, too.
        if (std::exchange(firstHit, false) && ProjectTypeHelper::Is(ClangsFirst))
            sfx->PlaySound(Clip::hitmetal, 0.7f, 1);
        if (!ProjectTypeHelper::Is(Mute)) PlayThud(*sfx);
    }
    const bool speaks = ProjectTypeHelper::IsRagdollGroup() && !ProjectTypeHelper::Is({Edition29, Edition36});
    if (RagdollAudio::Ins && speaks) RagdollAudio::Ins->Rc_onHitAction();
    if (addHitPoints) ShowHitPoints(contact);
}

/// Or now and then a groan.
void RagdollSoundController::PlayThud(SfxManager& sfx) const {
    Random& random = Random::Shared();
    // About one hit in six groans.
    if (random.Range(0, 100) < 16)
        return sfx.PlaySound(Clip::ragdollHitUgh, 1, random.Range(ughRandomPitch.x, ughRandomPitch.y));
    const Clip last = ProjectTypeHelper::Is(WithAllThuds) ? Clip::ragdollHit7 : Clip::ragdollHit3;
    // The cast relies on ClipType listing the thuds one after another.
    const auto thud = Clip(random.Inclusive(int(Clip::ragdollHit1), int(last)));
    sfx.PlaySound(thud, 1, random.Range(0.95f, 1.05f));
}

DESCRIBE(RagdollSoundController, Component) {
    FIELDS(maxHitSoundInterval, addHitPoints, myRagdollController);
}
