/*
 * Slides a train along a line by a factor from outside and turns the wagons that pass the end of
 * the track into falling pieces. `OnStart` builds the piece lists and switches the component off;
 * the first `UpdateAnim` switches it on again. `UpdateAnim` only sets flags for falling and for
 * the broken barrier, and `OnUpdate` acts on them in each frame, moving the pieces and lowering
 * the multiplier.
 */
#include "game/vehicles/hud/EndScreenTrainAnim.h"

#include "engine/math/Random.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/economy/result/MultiplierIndicator.h"

using namespace engine;

void EndScreenTrainAnim::OnStart() {
    Random& random = Random::Shared();
    multiplierIndicator = Above<MultiplierIndicator>();
    multiplierTxt->SetText("x6");
    for (SceneObject* wagon : trainParent->Children()) {
        const float fall = random.Range(0.9f, 1.1f), spin = random.Range(0.9f, 1.1f);
        wagons.push_back({wagon, {0, -90 * fall, 0}, {0, 0, -40 * spin}, {}, {}});
    }
    for (SceneObject* piece : barrierParent->Children()) {
        // The integer range leaves out its upper end, so it gives 0 or 1 and the sign is -1 or 1.
        // A piece thus flies up or down at 90 to 198 units, never nearly level.
        const float lift = random.Range(0.5f, 1.1f) * float(2 * random.Range(0, 2) - 1);
        const float speed = random.Range(0.8f, 1.2f);
        barrier.push_back({piece, {240 * speed, 180 * lift, 0}, {0, 0, 180 * random.Range(-1.0f, 1.0f)}, {}, {}});
    }
    // Comes after the loop, so `wagons` keeps the original order that `LowerMultiplier` counts by,
    // though the first wagon is now the last child.
    if (SceneObject* first = trainParent->Child(0)) first->SetIndex(trainParent->ChildCount() - 1);
    multiplierIndicator->powerMultiplierIndex = currentMultiplierIndex;
    SetEnabled(false);
}

void EndScreenTrainAnim::UpdateAnim(float animFactor) {
    SetEnabled(true);
    trainParent->SetLocalPosition(Lerp(animPosition0, animPosition1, animFactor));
    for (Piece& wagon : wagons) {
        const float x = wagon.object->Position().x;
        if (!wagon.falling && x > fallTrigger->Position().x) {
            wagon.falling = true;
            if (&wagon == &wagons.back()) {
                allowLoopSound = false;
                CallAfter(0.5, &EndScreenTrainAnim::StopSound);
            }
        }
        // Whichever wagon gets here first breaks the barrier; the flag keeps the horn to one
        // sound.
        if (!barrierAnim && x > barrierTrigger->Position().x) {
            barrierAnim = true;
            PlaySfx(SfxManager::ClipType::carHitHorn);
        }
    }
}

void EndScreenTrainAnim::OnUpdate() {
    const float time = Clock::FrameTime();
    for (size_t i = 0; i < wagons.size(); ++i) {
        Piece& wagon = wagons[i];
        if (!wagon.falling) continue;
        LowerMultiplier(int(i));
        // Covers a part of the remaining difference, about 0.05 at 60 frames a second, so a wagon
        // tips over gently. Barrier pieces get their full speed at once.
        wagon.currentVelocity = Lerp(wagon.currentVelocity, wagon.velocity, 3 * time);
        wagon.currentSpin = Lerp(wagon.currentSpin, wagon.spin, 3 * time);
        wagon.Fly(wagon.currentVelocity * time, wagon.currentSpin * time);
    }
    if (!barrierAnim) return;
    for (const Piece& piece : barrier) piece.Fly(piece.velocity * time, piece.spin * time);
}

/// By one in each frame until it fits the wagons that are left.
void EndScreenTrainAnim::LowerMultiplier(int wagon) {
    // With six wagons, the first may leave the index at 4, where it starts, and the second brings
    // it to 3. The last gives -1, which the clamp below holds at 0.
    if (currentMultiplierIndex <= int(wagons.size()) - 2 - wagon) return;
    currentMultiplierIndex = std::max(currentMultiplierIndex - 1, 0);
    multiplierIndicator->powerMultiplierIndex = currentMultiplierIndex;
    multiplierTxt->SetText("x" + std::to_string(multiplierIndicator->GetCurrentMultiplier()));
}

void EndScreenTrainAnim::Piece::Fly(const Vector3& by, const Vector3& turn) const {
    object->Move(by, Space::World);
    object->Turn(turn);
}

// Leaves this component enabled, so pieces already flying go on.
void EndScreenTrainAnim::Stop() {
    redSemafor->SetActive(true);
    for (AnimatedObject* animation : animatedObjectsToStop)
        if (animation) animation->Disable();
}

void EndScreenTrainAnim::StopSound() {
    if (auto* sfx = SfxManager::Instance()) sfx->StopSound(SfxManager::ClipType::blender);
}

DESCRIBE(EndScreenTrainAnim, engine::Component) {
    FIELDS(animPosition0, animPosition1, trainParent, fallTrigger, barrierParent, barrierTrigger, multiplierTxt,
           redSemafor, animatedObjectsToStop);
}
