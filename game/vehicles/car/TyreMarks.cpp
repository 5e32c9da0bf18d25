/*
 * Turns wheel slip into skid marks, dust and a squeal. Wheels are added first and the ground is
 * looked up once; without a ground no marks are drawn, but dust and squeal still work. Leave then
 * measures each wheel and sums the slip into the strength that Squeal reads, so Squeal belongs
 * after it.
 */
#include "game/vehicles/car/TyreMarks.h"

#include "engine/render/effects/ParticleSystem.h"
#include "engine/render/effects/SkidMarks.h"
#include "game/core/audio/SfxManager.h"
#include "game/vehicles/car/RearWheelDrive.h"

using namespace engine;

// Sideways and forward slip add up whatever their sign: -0.5 and 0.4 give 0.9 * 0.33, about 0.3.
static float SlipOf(const Wheel& wheel) {
    if (!wheel.IsGrounded()) return 0;
    const Wheel::Ground& ground = wheel.GroundHit();
    return (std::abs(ground.sideSlip) + std::abs(ground.forwardSlip)) * 0.33f;
}

void TyreMarks::AddWheel(Wheel& wheel, ParticleSystem* dust, bool leavesMarks) {
    tracks.push_back({&wheel, dust, leavesMarks});
}

void TyreMarks::FindGround(float width, float marksAside) {
    aside = marksAside;
    ground = FindFirst<SkidMarks>();
    if (ground) ground->markWidth = width;
}

void TyreMarks::Leave(const Component& vehicle, const Vector3& ahead, float slipFactor) {
    isDrifting = false;
    strength = 0;
    for (Track& track : tracks) {
        const Wheel* wheel = track.wheel;
        if (!wheel || wheel->Above<RearWheelDrive>() != &vehicle) continue;  // went off with a trailer
        const float slip = track.leavesMarks ? SlipOf(*wheel) * slipFactor : 0;
        if (slip > 0 && ground) {
            const Vector3 side(wheel->Host()->LocalPosition().x > 0 ? aside : -aside, 0, 0);
            const Wheel::Ground& below = wheel->GroundHit();
            track.last = ground->Add(below.point + ahead + side, below.normal, slip, track.last);
        } else {
            // With no last mark, the next one starts a new trail instead of being joined across
            // the gap.
            track.last = -1;
        }
        const bool isSkidding = slip > 0.25f;
        if (isSkidding) isDrifting = true;
        if (track.dust) track.dust->emitting = isSkidding;
        strength += slip;
    }
}

void TyreMarks::Break() {
    isDrifting = false;
    strength = 0;
    for (Track& track : tracks) track.last = -1;
}

void TyreMarks::Squeal() const {
    auto* sfx = SfxManager::Instance();
    if (!sfx) return;
    // Two wheels slipping by 0.6 each give 0.3 and squeal; a sum of 1 gives just 0.25 and stops
    // the loop.
    const float volume = strength * 0.25f;
    if (volume > 0.25f) {
        sfx->PlaySoundLoop(SfxManager::ClipType::skidmarksLoop, 0.85f, 1);
        sfx->SetSoundVolume(SfxManager::ClipType::skidmarksLoop, volume);
    } else {
        sfx->StopSound(SfxManager::ClipType::skidmarksLoop);
    }
}
