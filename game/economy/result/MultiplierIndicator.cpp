/*
 * Sets up the result multiplier, starts and stops its needle and tells which multiplier it stands
 * on. Preparation happens once and leaves the updates off; StartCounter switches them on, and
 * StopCounter switches them off and lets the needle slide to the middle of a slot. Remote values
 * may come after the setup and then change the type, the last multiplier and the objects shown.
 * With a type of 0 or below there is no needle, and starting and stopping return early. The slot
 * index ties it together: updates set it, coming to rest may correct it, and the reward is
 * multiplied by its value.
 */
#include "game/economy/result/MultiplierIndicator.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "engine/ui/UiImage.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxPlayHandler.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/UIRadarTarget.h"
#include "game/economy/result/Blender.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "game/vehicles/hud/EndScreenTrainAnim.h"

using namespace engine;
using Utils::RemoteValue;

// Setting up

/// At the start or at the first use, whichever comes first.
void MultiplierIndicator::Prepare() {
    if (started) return;
    started = true;
    // Read before anything moves the node, because PlaceNeedle builds its positions from this one.
    if (const SceneObject* node = indicatorBlenderTrans ? indicatorBlenderTrans : indicatorMoveTrans)
        restPosition = node->LocalPosition();
    if (indicatorImagesParent)
        for (UiImage* image : indicatorImagesParent->AllBelow<UiImage>(Inactive::Include))
            indicatorImages.push_back(image);
    WriteLabels();
    SetAllActive(inputBlockers, false);
    SetAllActive(enableOnSpecialMultiplier, false);
    SetAllActive(disableOnSpecialMultiplier, false);
    // Uses the local type for now, so the right objects show even if the remote values come later.
    RefreshMultiplierObjects(multiplierTypeID);
    if (TQPluginsBinding::IsReady())
        ReadRemoteValues();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &MultiplierIndicator::ReadRemoteValues);
    // StartCounter calls this first and enables the component last; the other way round the needle
    // would not move.
    SetEnabled(false);
}

void MultiplierIndicator::WriteLabels() {
    // If the two lists differ in length, no label can be matched to its value, and all of them are
    // switched off.
    const bool fits = multiplierTexts.size() == multiplierValues.size();
    for (size_t i = 0; i < multiplierTexts.size(); ++i) {
        UiText* label = multiplierTexts[i];
        if (!label) continue;
        if (fits)
            label->SetText("X" + std::to_string(multiplierValues[i]));
        else
            label->SetEnabled(false);
    }
}

void MultiplierIndicator::ReadRemoteValues() {
    TQPluginsBinding::InitializationEvent.Unsubscribe(this, &MultiplierIndicator::ReadRemoteValues);
    multiplierTypeID = RemoteValue::GetParameter("_GAME_END_MULTIPLIER_TYPE", multiplierTypeID);
    specialMultiplierInterval =
        RemoteValue::GetParameter("_GAME_END_SPECIAL_MULTIPLIER_INTERVAL", specialMultiplierInterval);
    specialMultiplierValue = RemoteValue::GetParameter("_GAME_END_SPECIAL_MULTIPLIER_VALUE", specialMultiplierValue);
    // Has to follow the reads above, as it compares the remote interval and value.
    isSpecialMultiplier = OffersSpecialSlot();
    if (isSpecialMultiplier) {
        specialMultiplierAttempt = 0;
        // Replaces the value of the last slot, so GetCurrentMultiplier pays the special one there.
        // OffersSpecialSlot has made sure that both lists have a last entry.
        multiplierValues.back() = specialMultiplierValue;
        if (UiText* label = multiplierTexts.back()) label->SetText("X" + std::to_string(specialMultiplierValue));
    }
    SetAllActive(enableOnSpecialMultiplier, isSpecialMultiplier);
    SetAllActive(disableOnSpecialMultiplier, !isSpecialMultiplier);
    RefreshMultiplierObjects(multiplierTypeID);
    MultiplierTypeChangedEvent.Raise(multiplierTypeID);
    // Clears an earlier stop, so that the train or the mixer can run.
    blenderStoped = false;
}

/// Counts the page when it could have one.
bool MultiplierIndicator::OffersSpecialSlot() {
    // Pages that cannot have the slot are not counted. An interval of 0 must be caught here, as it
    // is the divisor below, and a last value that is already as high gains nothing.
    if (multiplierTexts.empty() || multiplierValues.empty() || specialMultiplierInterval <= 0 ||
        multiplierValues.back() >= specialMultiplierValue)
        return false;
    // With an interval of 3 and a count of 0, two pages return false and the third true; the
    // caller then sets the count back to 0.
    ++specialMultiplierAttempt;
    return specialMultiplierAttempt % specialMultiplierInterval == 0;
}

void MultiplierIndicator::RefreshMultiplierObjects(int typeID) {
    // Prepare and the remote values both come here; the second call changes nothing unless the
    // type differs.
    if (typeID == lastTypeID) return;
    lastTypeID = typeID;
    // An unknown type is remembered, but speed and objects stay as they were.
    if (typeID < 0 || typeID > 3) return;
    static constexpr float speeds[] = {0, 0.33f, 0.5f, 0.75f};
    const bool hasNeedle = typeID > 0;
    // The speed is in sweeps per second before the other factors: type 2 gives 0.5, so a sweep
    // takes two seconds where those are 1.
    if (hasNeedle) animSpeed = speeds[typeID];
    for (Component* component : defaultComponents)
        if (component) component->SetEnabled(!hasNeedle);
    SetAllActive(defaultObjects, !hasNeedle);
    SetAllActive(indicatorObjects, hasNeedle);
}

// Starting and stopping

void MultiplierIndicator::StartCounter(int rewardValue) {
    // Stored first, because the start below writes the reward text from it. The argument there
    // must be a bool: an int would call this overload again without end.
    currentRewardValue = rewardValue;
    StartCounter(false);
}

void MultiplierIndicator::StartCounter(bool isContinueAfterVideoFail) {
    // The needle stays where it stopped, and only the input is released.
    if (isContinueAfterVideoFail && dontRestartAnimationAfterCancelOrFailRV) return DisableInputBlockers();
    Prepare();
    if (multiplierTypeID <= 0) return;
    // A needle still sliding to its rest would be moved by the routine and by the updates at once.
    StopRoutine(finalMove);
    for (const Anims* anims : {&multiplierAnims, &collectAnims})
        for (AnimatedObject* anim : *anims)
            if (anim) anim->Disable(true);
    DisableInputBlockers();
    for (AnimatedObject* anim : animationsToEnabledWithMultiplierAnim)
        if (anim) anim->Enable();
    // The reward text below multiplies by the slot before the first update has picked one.
    if (!endScreenTrainAnim) PickSlot();  // the train keeps the slot that it shows
    SetRewardValue();
    SetEnabled(true);
}

void MultiplierIndicator::StopCounter(bool playIndexAnim) {
    if (multiplierTypeID <= 0) return;
    StopRoutine(finalMove);
    // ComeToRest uses the node without a test, so it is started only when there is one.
    if (RestingNode()) finalMove = StartRoutine(ComeToRest(), "ComeToRest", WhenHidden::GoOn);
    for (AnimatedObject* anim : multiplierAnims)
        if (anim) playIndexAnim ? anim->SetSpeed(multiplierAnimNormalSpeed) : anim->Disable(true);
    // The slot comes from a curve and may lie outside the list.
    if (playIndexAnim && powerMultiplierIndex >= 0 && powerMultiplierIndex < int(multiplierAnims.size()))
        if (AnimatedObject* anim = multiplierAnims[powerMultiplierIndex]) anim->Enable();
    for (AnimatedObject* anim : collectAnims)
        if (anim) playIndexAnim ? anim->Enable() : anim->Disable(true);
    if (indicatorBlenderTrans && blender) blender->StopMixer();
    BackButtonHandler::IsWaitingScreen = true;
    SetAllActive(inputBlockers, true);
    for (AnimatedObject* anim : animationsToEnabledWithMultiplierAnim)
        if (anim) anim->Disable();
    // From here on only the routine moves the needle.
    SetEnabled(false);
    SilenceMixer();
    // The gradual text may still lag behind its goal, and no further update will bring it there,
    // so the final amount is written now.
    if (graduallyChangeRewardValueText && rewardValueText && currentRewardValue != -1)
        rewardValueText->SetText(ToText(currentRewardValue * GetCurrentMultiplier(), "N0"));
}

void MultiplierIndicator::DisableInputBlockers() {
    // The same test as in StopCounter, which puts the blockers on: without a needle there are none
    // of its own to take off.
    if (multiplierTypeID <= 0) return;
    SetAllActive(inputBlockers, false);
    BackButtonHandler::IsWaitingScreen = false;
}

int MultiplierIndicator::GetCurrentMultiplier() const {
    // Without values the reward is paid unchanged. Otherwise a slot past the end counts as the
    // last one.
    if (multiplierValues.empty()) return 1;
    return multiplierValues[Clamp(powerMultiplierIndex, 0, int(multiplierValues.size()) - 1)];
}

/// What moves to the middle of its slot in the end; may be null.
SceneObject* MultiplierIndicator::RestingNode() const {
    return indicatorMoveTrans ? indicatorMoveTrans : indicatorBlenderTrans;
}

float& MultiplierIndicator::RestingAxis(Vector3& position) const {
    // The reference points into the caller's vector, so writing to it changes that position.
    return indicatorMoveFinallyUseY ? position.y : position.x;
}

/// When the needle has gone more than a quarter of the way there.
void MultiplierIndicator::GoToNeighbourSlot(float place) {
    const auto& rests = indicatorMoveFinallyPos;
    const int slot = powerMultiplierIndex;
    // With rests at 0 and 100, the mark on the way from slot 1 to slot 0 is 75: a needle at 70
    // goes over, one at 80 stays.
    const auto quarterWayTo = [&](int next) { return rests[slot] + (rests[next] - rests[slot]) * 0.25f; };
    // The second half of the run tries only the slot before, the first half only the one after.
    // The comparisons expect the rests to ascend.
    if (positionFactor >= 0.5f) {
        if (slot > 0 && place < quarterWayTo(slot - 1)) --powerMultiplierIndex;
    } else if (slot + 1 < int(rests.size()) && quarterWayTo(slot + 1) < place) {
        ++powerMultiplierIndex;
    }
}

Routine MultiplierIndicator::ComeToRest() {
    const int count = int(multiplierValues.size());
    // Without one rest for each value, the needle stays where it is and the slot is left alone.
    if (count == 0 || int(indicatorMoveFinallyPos.size()) != count) co_return;
    // Clamped before it is used as an index into the rests, here and in GoToNeighbourSlot.
    powerMultiplierIndex = Clamp(powerMultiplierIndex, 0, count - 1);
    const Ref<SceneObject> node = RestingNode();
    Vector3 position = node->LocalPosition();
    float& place = RestingAxis(position);
    if (!indicatorMoveFinallyOnlyCenter) GoToNeighbourSlot(place);
    const float rest = indicatorMoveFinallyPos[powerMultiplierIndex];
    // Each step covers a share of what is left, 16% for a frame of 0.02 s, and so never quite
    // arrives. Within 0.05 the loop ends and the exact rest is set.
    while (std::fabs(rest - place) > 0.05f) {
        place = Lerp(place, rest, Clock::FrameTime() * 8);
        node->SetLocalPosition(position);
        co_await NextFrame();
    }
    place = rest;
    node->SetLocalPosition(position);
}

DESCRIBE(MultiplierIndicator, Component) {
    FIELDS(multiplierTypeID, specialMultiplierInterval, specialMultiplierValue, multiplierValues, multiplierTexts,
           globalAnimSpeed, animSpeed, animSpeedMultiplierCurve, powerMultiplierIndexCurve,
           useSimplePositionToPowerIndexConversion, useSimpleRotationToPowerIndexConversion, indicatorRotateTrans,
           indicatorRotateCurve, indicatorMoveTrans, indicatorMoveCurve, indicatorImagesParent, fadeOutCount,
           minMaxAlpha, indicatorAlphaTargetCurve, indicatorMoveFinallyPos, indicatorMoveFinallyOnlyCenter,
           indicatorMoveFinallyUseY, indicatorBlenderTrans, indicatorBlenderMoveYCurve, blenderXAxis, blender,
           showBlenderTransDelay, blenderAnimationDelay, isInofflineEarnings, useCustomBlenderSounds, customSoundLoop,
           customSoundAmbients, customSoundVolumes, customAmbientsPitchMinMax, customAmbientsOffsetMinMax);
    FIELDS(BlenderStartEvent, BlenderStopEvent, endScreenTrainAnim, dontRestartAnimationAfterCancelOrFailRV,
           graduallyChangeRewardValueText, inputBlockers, defaultComponents, defaultObjects, indicatorObjects,
           enableOnSpecialMultiplier, disableOnSpecialMultiplier, multiplierAnims, collectAnims,
           animationsToEnabledWithMultiplierAnim, multiplierAnimNormalSpeed, radarTargets, rewardValueText);
    OPERATIONS(DisableInputBlockers);
}
