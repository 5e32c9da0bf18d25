/*
 * Turns the drag of a finger into a chain of straight parts. PointerDown notes the origin of the
 * drag, OnUpdate then stretches the current part toward the pen, and once the pen is further away
 * than maxPartHeight, the part is finished and NextPart begins another. PointerUp takes the
 * unfinished one back. partIndex counts the parts begun, so the latest is lineParts[partIndex -
 * 1], and a null currentPart means that the next stroke must begin a new one.
 */
#include "game/vehicles/drawn_ramp/LineCreator.h"
#include "engine/input/Input.h"
#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/ui/CanvasExtensions.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/upgrades/CarParameterManager.h"

using namespace engine;

/// How many parts can be placed.
int LineCreator::Allowance() {
    return CarParameterManager::AvailableDrawRampChunks();
}

Vector2 LineCreator::PointerPos() const {
    return CanvasExtensions::ScreenToCanvas(canvas, Input::Pointer().position, cam3D);
}

/// Degrees by which a part that begins there reaches for the pen.
float LineCreator::TowardPen(const LinePart& part) const {
    const Vector2 away = Normalized((part.Position() - handPointer->Position()).XY());
    // With the pen straight above, away is (0, -1) and -90 + 90 gives 0, an upright part; with the
    // pen to the right it is 180 + 90 = 270.
    return std::atan2(away.y, away.x) * ToDegrees + 90;
}

void LineCreator::PointerDown() {
    if (pointerDown) return;
    pointerDown = true;
    ResetPointerStartPos();
    SetControls(false);
}

void LineCreator::ResetPointerStartPos() {
    handPointerStartPos = handPointer->AnchorOffset();
    mouseStartPos = PointerPos();
}

/// Puts the pen to the end of a part, where the next one begins.
void LineCreator::ContinueFrom(const LinePart& part) {
    handPointer->SetPosition(part.GetEndWorldPos());
    ResetPointerStartPos();
    currentPartPos0 = PenTip();
}

void LineCreator::OnUpdate() {
    if (!isReady || !pointerDown) return;
    // An allowance of 3 lets partIndex reach 4: three finished parts and the one begun when the
    // third was finished. From then on the pen stands still and the pulse runs.
    if (partIndex <= Allowance())
        DrawPart();
    else
        SetPulseAnim(true);
    if (!currentPart || Distance(currentPartPos0, PenTip()) <= maxPartHeight) return;
    // The pen goes back to the part's end first, as NextPart starts at its tip. At 60 units with a
    // maximum of 55, the extra 5 are dropped.
    ContinueFrom(*currentPart);
    NextPart();
}

void LineCreator::DrawPart() {
    handPointer->SetAnchorOffset(handPointerStartPos + PointerPos() - mouseStartPos);
    if (!currentPart) NextPart();
    const float length = Clamp(Distance(currentPartPos0, PenTip()), minPartHeight, maxPartHeight);
    currentPart->SetPos(currentPartPos0, length, TowardPen(*currentPart));
}

void LineCreator::NextPart() {
    if (auto* sfx = SfxManager::Instance())
        sfx->PlaySound(SfxManager::ClipType::resultPageTick, 0.7f, pitchStart + pitchDelta * float(partIndex));
    Vibration::PlayMediumVibe();
    if (partIndex <= Allowance()) {
        const Ref<LinePart> previous = currentPart;
        currentPart = lineParts[partIndex++];
        currentPart->Host()->SetActive(true);
        currentPartPos0 = PenTip();
        if (previous) {
            previous->completed = true;
            // The new part has no place of its own yet, so it borrows the direction of the
            // previous one until DrawPart aims it.
            currentPart->SetPos(currentPartPos0, minPartHeight, TowardPen(*previous));
        }
    } else {
        currentPart = lineParts[Allowance() - 1];
        currentPart->Host()->SetActive(true);
        currentPart->completed = true;
    }
    InitRamp();
    SetChunkText();
}

/// A part stays only when the next one has begun.
void LineCreator::PointerUp() {
    if (!pointerDown) return;
    pointerDown = false;
    // The part under construction doesn't count: two begun with one finished give 1, which wakes
    // the buttons.
    const int placed = currentPart ? partIndex - 1 : partIndex;
    if (placed > 0) SetControls(true);
    if (currentPart) Undo(false);
}

void LineCreator::Undo(bool sound) {
    if (partIndex < 1) return;
    TakeAway(*lineParts[--partIndex]);
    if (partIndex < 1) return ResetLine();
    auto* sfx = SfxManager::Instance();
    if (sound && sfx) sfx->PlaySound(SfxManager::ClipType::buttonDown, 0.5f, 1);
    ContinueFrom(*lineParts[partIndex - 1]);
    // Makes the next DrawPart begin a part at the pen instead of stretching the one just taken
    // away.
    currentPart = nullptr;
    InitRamp();
    SetChunkText();
    if (partIndex < Allowance()) SetPulseAnim(false);
}

void LineCreator::ResetLine() {
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(SfxManager::ClipType::buttonDown, 0.5f, 1);
    SetControls(false);
    for (LinePart* part : lineParts) TakeAway(*part);
    currentPart = nullptr;
    partIndex = 0;
    handPointer->SetAnchorOffset(handPointerDefaultPos);
    InitRamp();
    HideTapAnim(false);
    SetChunkText();
    SetPulseAnim(false);
}

void LineCreator::TakeAway(LinePart& part) const {
    part.completed = false;
    part.Host()->SetActive(false);
    part.rectTrans->SetAnchorOffset(partDefaultPos);
}

void LineCreator::SetControls(bool interactable) const {
    for (Button* control : {playButton.Get(), trashButton.Get(), undoButton.Get()})
        if (control) control->interactable = interactable;
}
