/*
 * Decides which hits break a bone and shows the break. WasInjury checks the limits, starts the
 * slow motion if it is still unused, and hands the bone to Blink. Several Blink routines may run
 * at a time and share activeInjuries; the last to finish gives the body its normal look back.
 * OnCreate and CharacterLoaded keep the list of bones and the body in step with the character in
 * use.
 */
#include "game/characters/ragdoll/RagdollSkeleton.h"

#include "game/characters/ragdoll/BoneBlinking.h"
#include "game/characters/ragdoll/InjuryScript.h"
#include "game/characters/ragdoll/RagdollController.h"
#include "game/characters/roster/CharacterManager.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/level/volumes/SlowMotionZone.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/cameras/CameraMove.h"
#include "game/vehicles/intro/AnimationBeginningGame.h"

using namespace engine;
using Game::Character::CharacterContaigner;
using Game::Character::CharacterManager;

namespace {

struct Limits {
    int maxInjuries;
    int maxActive;   ///< bones that blink at a time; so many may break at any speed
    float minSpeed;  ///< metres per second
};

Limits CurrentLimits() {
    if (ProjectTypeHelper::IsRagdollGroup()) return {10000, 3, 2};
    if (ProjectTypeHelper::Is({Edition11})) return {6, 3, 3.5f};
    // With these numbers the first two bones break at any speed, the third to the sixth need 5
    // metres per second, and a seventh is refused.
    return {6, 2, 5};
}

bool AllowsSlowMotion() {
    return !ProjectTypeHelper::Is({Edition28, Edition29, Edition36}) || AnimationBeginningGame::SlowMotionEnabled();
}

/// All its pieces, but not the dark hollows of the skull.
void Paint(const InjuryScript* injury, const Color& color) {
    if (!injury || !injury->boneMesh) return;
    for (MeshRenderer* piece : injury->boneMesh->Host()->AllBelow<MeshRenderer>()) {
        Material* material = piece->OwnMaterial();
        // The bone's main piece is painted whatever its colour. Red and the default boneColor both
        // have a red part above 0.5, so a painted piece isn't taken for a hollow at the next
        // blink.
        const bool isHollow = piece != injury->boneMesh && material && material->GetColor("_Color").r < 0.5f;
        if (material && !isHollow) material->SetColor("_Color", color);
    }
}

}  // namespace

void RagdollSkeleton::OnCreate() {
    WasSlowMotion = false;
    FindInjuries(*Host());
    ragdollController = Get<RagdollController>();
    CharacterManager::CharacterLoadedEvent.Subscribe(this, &RagdollSkeleton::CharacterLoaded);
    isSkeleton = true;
    // Comes after isSkeleton is set, as it may overrule that; the subscription repeats the check
    // once the plugins report in.
    FollowReview();
    TQPluginsBinding::InitializationEvent.Subscribe(this, &RagdollSkeleton::FollowReview);
}

void RagdollSkeleton::FindInjuries(const SceneObject& ragdoll) {
    injuries.clear();
    for (InjuryScript* injury : ragdoll.AllBelow<InjuryScript>(Inactive::Include)) injuries.push_back(injury);
}

/// A character that is chosen brings a body of its own.
void RagdollSkeleton::CharacterLoaded(CharacterContaigner* character) {
    if (!character->ragdollObject) return;
    FindInjuries(*character->ragdollObject);
    bodyMesh = character->ragdollObject->Below<FigureRenderer>(Inactive::Include);
    // KeepStandardMaterials fills only empty slots; without this the new body would get the former
    // character's material after a blink.
    bodyStandardMaterial = bodyStandardMaterial2 = nullptr;
    KeepStandardMaterials();
}

void RagdollSkeleton::FollowReview() {
    if (ProjectTypeHelper::Is({Edition20})) isSkeleton = !TQPluginsBinding::IsInReview();
}

void RagdollSkeleton::WasInjury(InjuryScript& injury) {
    const Limits limits = CurrentLimits();
    // The delay is set when a blink ends, so a second bone may still break while the first one
    // blinks.
    if (!Host()->IsActive() || injuriesDelay > Clock::RealTime() || injuriesCounter >= limits.maxInjuries ||
        activeInjuries >= limits.maxActive)
        return;
    if (injuriesCounter >= limits.maxActive && Speed() < limits.minSpeed) return;

    if (!WasSlowMotion && AllowsSlowMotion()) StartSlowMotion();
    // Set even where slow motion isn't allowed, and before the body is checked, so later breaks
    // don't ask again.
    WasSlowMotion = true;
    if (!bodyMesh || (ProjectTypeHelper::Is({Edition20}) && !isSkeleton)) return;
    // Blink clears isBlinking at its end but leaves isBroken set.
    injury.isBlinking = injury.isBroken = true;
    StartRoutine(Blink(&injury));
    BoneInjuredEvent.Raise(injury.boneType);
}

float RagdollSkeleton::Speed() const {
    const Body* body = ragdollController ? ragdollController->ragdollMainRigid.Get() : nullptr;
    // Without a body the speed counts as 0, so only the breaks that are free of the speed limit
    // get through.
    return body ? body->Velocity().Length() : 0;
}

Routine RagdollSkeleton::Blink(Ref<InjuryScript> injury) {
    auto* sfx = SfxManager::Instance();
    if (sfx && !GameManager::win) sfx->PlayRagdollHit(0.5f);
    ++injuriesCounter;
    ++activeInjuries;
    ShowBones(true);
    const auto show = [&](bool isRed) {
        Paint(injury, isRed ? Color::Red : boneColor);
        // The pale phase doesn't restore the body, since another bone may be blinking red at that
        // moment.
        if (isRed) ShowThroughBody(true);
    };
    co_await BlinkEverFaster(2, show);
    --activeInjuries;
    // Bones and body are shared by all blinks, so they change back only when none is left.
    if (activeInjuries <= 0) {
        ShowThroughBody(false);
        if (disableSkeleton1) ShowBones(false);
    }
    // The bone may have gone during the wait, so it is tested again.
    if (injury) injury->isBlinking = false;
    // One second of rest after a blink while up to three bones are broken, two from the fourth on.
    // Real time keeps slow motion from stretching it.
    injuriesDelay = Clock::RealTime() + (injuriesCounter > 3 ? 2 : 1);
}

void RagdollSkeleton::ShowBones(bool on) const {
    for (const InjuryScript* injury : injuries)
        if (injury && injury->boneMesh) injury->boneMesh->Host()->SetActive(on);
}

void RagdollSkeleton::ShowThroughBody(bool on) const {
    if (!bodyMesh) return;
    std::vector<Ref<Material>> materials = bodyMesh->Materials();
    const auto change = [&](size_t slot, Material* material) {
        // A slot that the body lacks, or a material that isn't set, leaves the list as it is.
        if (slot < materials.size() && material) materials[slot] = material;
    };
    change(0, on ? bodyTransparentMaterial : bodyStandardMaterial);
    if (replace2Materials) change(1, on ? bodyTransparentMateria2 : bodyStandardMaterial2);
    bodyMesh->SetMaterials(std::move(materials));
}

void RagdollSkeleton::StartSlowMotion() {
    StartRoutine(SlowMotionCoro(), "SlowMotionCoro", WhenHidden::GoOn);  // time must come back
}

Routine RagdollSkeleton::SlowMotionCoro() {
    const bool comesNear = ProjectTypeHelper::IsRagdollGroup();
    auto* sfx = SfxManager::Instance();
    if (sfx && !GameManager::win)
        sfx->PlayRandomSound({SfxManager::ClipType::brokenBone1, SfxManager::ClipType::brokenBone2});
    if (comesNear) CameraMove::ZoomIn = 0.4f;
    co_await SlowMotionZone::KeepSlow(1.5f, 0.05f);
    // The zoom goes back before time does, and only where it was changed above.
    if (comesNear) CameraMove::ZoomIn = 1;
    co_await SlowMotionZone::GiveTimeBack();
}

DESCRIBE(RagdollSkeleton::BonesJoin) {
    FIELDS(ragdollBoneNames, skeletonBoneName);
}
// The injuries and ragdollController are left out, since OnCreate looks them up.
DESCRIBE(RagdollSkeleton, Component) {
    FIELDS(skeletonSource, separator, bonesJoin, tPoseGO, bones, bodyMesh, bodyStandardMaterial,
           bodyTransparentMaterial, replace2Materials, bodyStandardMaterial2, bodyTransparentMateria2, disableSkeleton1,
           boneColor);
    OPERATIONS(StartSlowMotion, AddSkelleton, RemoveSkeleton, ChangeMaterials, Clear, ApplyRagdollSkeletonScript);
}
