/*
 * Brings electrodes out singly and scrolls a heart trace above them. PrepareElectrodes must hide
 * all of them first, because BringNext recognises a waiting electrode by its being inactive and
 * not done. PlaceElectrodes then moves the present one each frame and treats it near its spot, and
 * FixElectrode frees the place for the next. The trace consists of pieces that wrap round to the
 * left, where isWin decides which signal they carry.
 */
#include "game/characters/doctor/ElectrodeGame.h"

#include "engine/input/Input.h"
#include "game/characters/doctor/DoctorMiniGameTarget.h"
#include "game/core/audio/AudioClipPlayer.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/utils/Vibration.h"

using namespace engine;

namespace {
constexpr float SpotRadius = 1;      ///< metres
constexpr float HeartbeatX = -3.4f;  ///< a heartbeat begins to the left of it
}  // namespace

// Electrodes

void ElectrodeGame::PrepareElectrodes() {
    for (const auto& target : allMiniGameTargets) target->Host()->SetActive(false);
    defibrilatorActiveAudio->PlayRandom();
}

bool ElectrodeGame::PlaceElectrodes() {
    if (!lastTarget) {
        BringNext();
        return true;
    }
    // Runs down only while an electrode is out and isn't refilled here, so just the first one is
    // held back.
    defDelay -= Clock::FrameTime();
    if (defDelay > 0) return false;
    if (Input::Pointer().down) electrodeActiveAudio->PlayRandom();
    MoveElectrode();
    // The distance is tested first, so an electrode charges only within reach. Leaving the spot
    // doesn't take away progress already made.
    if (PlanarDistance(*lastTarget->movableElement, *lastTarget->target) < SpotRadius && Treat(*lastTarget))
        FixElectrode();
    return true;
}

void ElectrodeGame::BringNext() {
    const auto isWaiting = [](const auto& target) { return !target->done && !target->Host()->IsActiveSelf(); };
    const auto next = std::ranges::find_if(allMiniGameTargets, isWaiting);
    // After the last electrode lastTarget stays empty and the frames pass without any treatment.
    if (next == allMiniGameTargets.end()) return;
    lastTarget = *next;
    currTargets = {lastTarget};
    lastTarget->Host()->SetActive(true);
    lastTarget->movableElement->SetPosition(defibrilattoStartPos->Position());
    electrodeActiveAudio->PlayRandom();
}

void ElectrodeGame::MoveElectrode() const {
    SceneObject& electrode = *lastTarget->movableElement;
    const bool isHeld = Input::Pointer().held;
    const Vector3 goal = isHeld ? tool->Position() + Vector3(0, 0, -2) : defibrilattoStartPos->Position();
    // At 60 frames a second the held share is 60 / 60 = 1, so the electrode is at the tool at
    // once; let go, it covers 3 / 60, a twentieth of the remaining way, per frame.
    electrode.SetPosition(Lerp(electrode.Position(), goal, Clock::FrameTime() * (isHeld ? 60 : 3)));
}

void ElectrodeGame::FixElectrode() {
    const Ref<DoctorMiniGameTarget> fixed = lastTarget;
    // Snaps onto the spot before ElementDone, which shows the coin where the electrode lies.
    fixed->movableElement->SetPosition(fixed->target->Position() + Vector3(0, 0, -1));
    fixed->PlayFinishAnimations();
    ElementDone(fixed->movableElement->Position());
    // Emptied together with currTargets, so that PlaceElectrodes brings the next electrode in the
    // following frame.
    lastTarget = nullptr;
    currTargets.clear();
    defibrilatorUseAudio->PlayRandom();
    OnDoneEvent.Raise();
    Vibration::PlayMediumVibe();
    // Every fixed electrode gives one heartbeat, even before the game is won.
    DefSignal();
    for (const auto& tween : animatonsOnEndAction) tween->Enable();
}

void ElectrodeGame::ShowElectrodeOnRing() const {
    if (lastTarget) PlaceRingAt(lastTarget->movableElement->Position());
    ShowOnRing(CurrentProgress());
}

// The heart trace

void ElectrodeGame::Defibrillator() {
    for (size_t i = 0; i < defLines.size(); ++i) {
        SceneObject& line = *defLines[i]->Host();
        if (line.LocalPosition().x > defMaxX) WrapLine(i);
        line.SetLocalPosition(line.LocalPosition() + Vector3::Right * (Clock::FrameTime() * defSpeed));
    }
}

// Puts a piece that has run out on the right behind its successor in the list, the last one behind
// the first. This keeps the trace whole only if defLines is listed from left to right, so that the
// successor is the leftmost piece.
void ElectrodeGame::WrapLine(size_t index) {
    SpriteRenderer& line = *defLines[index];
    const SceneObject& next = *defLines[(index + 1) % defLines.size()]->Host();
    const Vector3 place = line.Host()->LocalPosition();
    // With the successor at x -2.4 and a defDelta of 2.2 the piece goes to -4.6.
    line.Host()->SetLocalPosition({next.LocalPosition().x - defDelta, place.y, place.z});
    // The signal changes only here, so after a win heartbeats enter from the left piece by piece,
    // and a single one from DefSignal is gone after its round.
    line.sprite = isWin ? defLifeSignal : defNoLifeSignal;
    if (isWin) Beep();
}

void ElectrodeGame::Beep() {
    ekgAliveAudio->PlayRandom();
}

void ElectrodeGame::DefSignal() {
    SpriteRenderer* nearest = nullptr;
    const auto x = [](const SpriteRenderer& line) { return line.Host()->LocalPosition().x; };
    // Takes the rightmost piece still left of the limit: of -5.7, -3.5 and -1.3 it is the one at
    // -3.5. Without such a piece only the sound is played.
    for (const auto& line : defLines)
        if (x(*line) < HeartbeatX && (!nearest || x(*line) > x(*nearest))) nearest = line;
    if (nearest) nearest->sprite = defLifeSignal;
    ekgAliveAudio->PlayRandom();
}

DESCRIBE(ElectrodeGame, TreatmentGame) {
    FIELDS(defLines, defMaxX, defDelta, defSpeed, defLifeSignal, defNoLifeSignal, defibrilattoStartPos,
           animatonsOnEndAction, defDelay, defibrilatorActiveAudio, electrodeActiveAudio, defibrilatorUseAudio,
           ekgAliveAudio);
    OPERATIONS(Defibrillator, DefSignal);
}
