/*
 * Moves the multiplier's needle frame by frame and updates what hangs on it: the power bar, the
 * slot, the reward text and the sounds. The shared state is positionFactor, which runs from 0 to 1
 * and which curves turn into angle, offset, speed and slot. One of three motions applies: a train
 * that waits for the video offer, a mixer with two delays, or a plain sweep that starts over at
 * the end. Train and mixer run once and then stay stopped until blenderStoped is cleared.
 */
#include "game/economy/result/MultiplierIndicator.h"
#include "engine/core/Clock.h"
#include "engine/math/Random.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/UIRadarTarget.h"
#include "game/economy/result/Blender.h"
#include "game/economy/result/ResultScreenManager.h"
#include "game/vehicles/hud/EndScreenTrainAnim.h"

using namespace engine;
using ClipType = SfxManager::ClipType;

void MultiplierIndicator::OnUpdate() {
    // Bar and needle are drawn from the position that the last frame left; the motion below
    // advances it for the next one.
    DrawPowerBar();
    PlaceNeedle();
    if (endScreenTrainAnim) {
        RunTrain();
    } else if (indicatorBlenderTrans) {
        // During the mixer's first delay the radar targets and the reward text stay as they are.
        if (!RunMixer()) return;
    } else {
        SweepNeedle();
    }
    for (int i = 0; i < int(radarTargets.size()); ++i)
        if (radarTargets[i]) radarTargets[i]->State(i == powerMultiplierIndex);
    SetRewardValue();
}

float MultiplierIndicator::TotalAnimationSpeed() const {
    return animSpeed * globalAnimSpeed * animSpeedMultiplierCurve.Evaluate(positionFactor);
}

/// The topmost lit image is at full strength; those below it fade out, those further down stay as they are.
void MultiplierIndicator::DrawPowerBar() {
    const int count = int(indicatorImages.size());
    if (count == 0) return;
    const auto setAlpha = [this](int i, float alpha) {
        if (indicatorImages[i]) indicatorImages[i]->color.a = alpha;
    };
    const float level = indicatorAlphaTargetCurve.Evaluate(positionFactor);
    const float low = minMaxAlpha.x, full = minMaxAlpha.y;
    // With four images and a level of 0.6, image 3 starts at 0.75 and is cleared, and image 2, at
    // 0.5, becomes the top. Image 3 then gets (0.6 - 0.5) * 4 = 0.4 of full strength.
    int top = count - 1;
    while (top >= 0 && float(top) / float(count) > level) setAlpha(top--, 0);
    // Only a level below 0 gets here, as image 0 starts at 0.
    if (top < 0) return;
    setAlpha(top, full);
    if (top + 1 < count) setAlpha(top + 1, full * Clamp01((level - float(top) / float(count)) * float(count)));
    // With a fadeOutCount of 2, the image below the top lies halfway between full and low, and the
    // next one at low.
    for (int k = 1; k <= fadeOutCount && k <= top; ++k)
        setAlpha(top - k, Lerp(full, low, float(k) / float(fadeOutCount)));
}

void MultiplierIndicator::PlaceNeedle() {
    if (indicatorRotateTrans)
        indicatorRotateTrans->SetLocalRotation(Quaternion::Euler(0, 0, indicatorRotateCurve.Evaluate(positionFactor)));
    Vector3 position = restPosition;
    if (indicatorMoveTrans) {
        position.x = indicatorMoveCurve.Evaluate(positionFactor);
        indicatorMoveTrans->SetLocalPosition(position);
    }
    if (indicatorBlenderTrans) {
        // Set back first, or the x of the other node would carry over when this one moves along y.
        position = restPosition;
        (blenderXAxis ? position.x : position.y) = indicatorBlenderMoveYCurve.Evaluate(positionFactor);
        indicatorBlenderTrans->SetLocalPosition(position);
    }
}

void MultiplierIndicator::PickSlot() {
    // The index curve must be keyed in the unit chosen here: offset, angle or plain position. If
    // both flags are set, the offset wins.
    const float along = useSimplePositionToPowerIndexConversion   ? indicatorMoveCurve.Evaluate(positionFactor)
                        : useSimpleRotationToPowerIndexConversion ? indicatorRotateCurve.Evaluate(positionFactor)
                                                                  : positionFactor;
    // A curve value of 1.6 gives slot 2. The result is not limited to the slots that exist, so its
    // users have to check or clamp it.
    powerMultiplierIndex = RoundToInt(powerMultiplierIndexCurve.Evaluate(along));
}

void MultiplierIndicator::SweepNeedle() {
    // Picked before the position advances, so the slot belongs to the needle as it was drawn in
    // this frame.
    PickSlot();
    // Wraps at 1 and keeps the surplus: 0.98 plus a step of 0.05 goes on at 0.03.
    positionFactor = Remainder(positionFactor + Clock::FrameTime() * TotalAnimationSpeed(), 1);
}

bool MultiplierIndicator::IsVideoOffered() {
    const auto* results = ResultScreenManager::Instance();
    return results && results->IsVideoButtonShown();
}

void MultiplierIndicator::RunTrain() {
    if (!IsVideoOffered() || blenderStoped) return;
    positionFactor += Clock::FrameTime() * TotalAnimationSpeed();
    endScreenTrainAnim->UpdateAnim(positionFactor);
    // Leaves before the calls below, which would start the loop sound and the mixer again after
    // the stop.
    if (positionFactor >= 1) return StopMixer();
    StartMixer();
    PlayCustomBlenderAmbientSound();
    auto* sounds = SfxManager::Instance();
    if (sounds && endScreenTrainAnim->allowLoopSound)
        sounds->PlaySoundLoop(ClipType::blender, 1, ProjectTypeHelper::IsRagdollGroup() ? 0 : 0.66f);
    if (blender) blender->Mix();
}

bool MultiplierIndicator::RunMixer() {
    PickSlot();
    // This delay runs down whether or not the video is offered; the second one starts only once
    // the checks below let it.
    blenderAnimationDelay -= Clock::FrameTime();
    if (blenderAnimationDelay > 0) return false;
    if (blenderStoped || !(isInofflineEarnings || IsVideoOffered())) return true;
    // A negative value means that the time is not set yet. At level time 12 with a delay of 1.5,
    // the needle moves after 13.5.
    if (blenderDelay < 0) blenderDelay = Clock::LevelTime() + showBlenderTransDelay;
    if (Clock::LevelTime() > blenderDelay) {
        StartMixer();
        positionFactor += Clock::FrameTime() * TotalAnimationSpeed();
        PlayCustomBlenderAmbientSound();
    }
    if (positionFactor >= 1) {
        StopMixer();
        if (auto* sounds = SfxManager::Instance()) sounds->StopSound(ClipType::blender);
    } else if (blender) {
        // Also reached during the second delay, so mixer and sounds run before the needle moves.
        PlayMixerSounds();
        blender->Mix();
    }
    return true;
}

void MultiplierIndicator::PlayMixerSounds() {
    static constexpr EditionSet OwnSounds = ProjectTypeHelper::RagdollGroup.Without({Edition20});
    auto* sounds = SfxManager::Instance();
    if (!sounds) return;
    const auto* boards = BoardManager::Instance();
    const bool isOnResultPage = boards && boards->CurrentBoardIs(BoardManager::Board::resultPage);
    const bool hasOwnSounds = ProjectTypeHelper::Is(OwnSounds);
    // The coin sound has a single chance: the flag is cleared even where the sound is left out,
    // and the loop begins with the next call.
    if (std::exchange(allowCoinAudio, false)) {
        if (!hasOwnSounds || !isOnResultPage) sounds->PlayTossingCoins(14);
        return;
    }
    // Edition20 is tested first because it is not in OwnSounds and would otherwise get the 0.5 of
    // the editions outside that set. Those inside it are heard on the result page only.
    const float volume = ProjectTypeHelper::Is({Edition20}) ? 0 : !hasOwnSounds ? 0.5f : isOnResultPage ? 1 : 0;
    sounds->PlaySoundLoop(ClipType::blender, 1, volume);
}

void MultiplierIndicator::StartMixer() {
    // Called on each frame of a run; only the first call gets past this and raises the event.
    if (std::exchange(blenderStarted, true)) return;
    PlayCustomBlenderSound();
    BlenderStartEvent.Raise();
}

void MultiplierIndicator::StopMixer() {
    // Set before the event is raised, so a listener that comes back to the indicator finds it
    // stopped.
    blenderStoped = true;
    if (blender) blender->StopMixer();
    StopCustomBlenderSounds();
    BlenderStopEvent.Raise();
}

void MultiplierIndicator::SilenceMixer() {
    if (!endScreenTrainAnim && !indicatorBlenderTrans) return;
    // A run that reached its end has raised the stop event already and must not raise it twice.
    if (!blenderStoped) StopMixer();
    if (auto* sounds = SfxManager::Instance()) {
        // Asked before the loop is stopped below, as the closing sound belongs only to a loop that
        // is still playing.
        if (endScreenTrainAnim && sounds->IsPlaying(ClipType::blender))
            sounds->PlaySound(ClipType::resultPageMultiplierAnimStop);
        sounds->StopSound(ClipType::blender);
    }
    if (endScreenTrainAnim) endScreenTrainAnim->Stop();
}

void MultiplierIndicator::SetRewardValue() {
    // A reward of -1 means that none has been set.
    if (!rewardValueText || currentRewardValue == -1) return;
    const int goal = currentRewardValue * GetCurrentMultiplier();
    if (!graduallyChangeRewardValueText) return rewardValueText->SetText(ToText(goal, "N0"));
    // The first value and the end of a run jump to the goal. In between, the number closes a
    // quarter of the gap per second: a frame of 0.02 s takes 5 off a gap of 1000.
    if (tmpRewardValue == -1 || positionFactor >= 1)
        tmpRewardValue = float(goal);
    else
        tmpRewardValue = Lerp(tmpRewardValue, float(goal), Clock::FrameTime() * 0.25f);
    rewardValueText->SetText(ToText(tmpRewardValue, "N0"));
}

void MultiplierIndicator::PlayCustomBlenderSound() {
    if (useCustomBlenderSounds && customSoundLoop) customSoundLoop->InvokePlaySfx();
}

void MultiplierIndicator::StopCustomBlenderSounds() {
    if (useCustomBlenderSounds && customSoundLoop) customSoundLoop->StopSfx();
}

void MultiplierIndicator::PlayCustomBlenderAmbientSound() {
    const int count = int(customSoundAmbients.size());
    if (!useCustomBlenderSounds || count == 0 || positionFactor >= 0.75f) return;
    Random& random = Random::Shared();
    // The first call plays nothing and only sets the time for the first sound.
    if (customSoundNextTime > 0) {
        if (Clock::Time() < customSoundNextTime) return;
        int next = random.Range(0, count);
        // A shift by 1 to count - 1 places cannot end on the same sound: with three sounds and the
        // last one at 2, shifts of 1 and 2 give 0 and 1.
        if (count > 1 && next == customSoundAmbientIndex) next = (next + random.Range(1, count)) % count;
        customSoundAmbientIndex = next;
        // Sounds without an entry in the volume list play at 1.
        const float volume = next < int(customSoundVolumes.size()) ? customSoundVolumes[next] : 1;
        const float pitch = random.Range(customAmbientsPitchMinMax.x, customAmbientsPitchMinMax.y);
        if (auto* sounds = SfxManager::Instance()) sounds->PlaySound(customSoundAmbients[next], volume, pitch);
    }
    customSoundNextTime = Clock::Time() + random.Range(customAmbientsOffsetMinMax.x, customAmbientsOffsetMinMax.y);
}
