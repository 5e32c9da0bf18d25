/*
 * Sets the tablet up, stores the line as text and passes it on to the ramp. OnCreate copies the
 * parts and reads the tutorial line; InitLineCreator, at once or when the level has loaded, then
 * brings back a line: the tutorial's before the first attempt, the stored one later. SaveLines and
 * RevertLines are a pair, joined by savedLastLines and the flag RevertLastLinesAndCreateIt.
 * Changes to the line go through InitRamp, which sends the finished parts to the ramp.
 */
#include "game/vehicles/drawn_ramp/LineCreator.h"

#include <ranges>

#include "engine/render/Camera.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/core/live_ops/LiveOpsManager.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/vehicles/drawn_ramp/DrawedRampController.h"

using namespace engine;

static constexpr char Separator = '#';  ///< between the parts of a stored line

// Two parts give x;y;length;rotation#x;y;length;rotation, which RevertLines splits at the same
// sign.
static void Append(std::string& line, const LinePart& part) {
    if (!line.empty()) line += Separator;
    line += part.GetStringValue();
}

// Setting up

void LineCreator::OnCreate() {
    SceneSingleton::OnCreate();
    HidePanelsAtOnce();
    FollowGame();
    if (clearLinesToggle) {
        clearLinesToggle->SetSilently(ClearLines());
        // Subscribed only after the stored choice is shown, since SetClearLines can wipe the
        // stored line and plays a sound.
        clearLinesToggle->changed.Subscribe(this, &LineCreator::SetClearLines);
    }
    cam3D = Camera::Main();
    SetControls(false);
    MakeParts();
    FindTutorialLine();
    // The level may have loaded before this object came to life; LevelLoaded would then come too
    // late for the first line.
    if (LevelSelectController::Instance()->IsLevelLoaded) InitLineCreator();
    LevelSelectController::LevelLoadedEvent.Subscribe(this, &LineCreator::LevelLoaded);
}

void LineCreator::FollowGame() {
    CarParameterManager::EngineUpgradeEvent.Subscribe(this, &LineCreator::EngineUpgradeEvent);
    GameManager::Instance()->OnGameplayStart.Subscribe(this, &LineCreator::GameplayStart);
    BoardManager::Instance()->OnBoardShow.Subscribe(this, &LineCreator::OnBoardShow);
    BoardManager::Instance()->OnBoardHide.Subscribe(this, &LineCreator::OnBoardHide);
}

void LineCreator::MakeParts() {
    // Both places are read before any line is laid; TakeAway and ResetLine return to them.
    partDefaultPos = UiRect::Of(linePart->Host())->AnchorOffset();
    handPointerDefaultPos = handPointer->AnchorOffset();
    lineParts = {linePart};
    // Indexes run from 0 to 30: with 30 parts finished, NextPart still needs lineParts[30].
    for (int i = 1; i <= maxLineLength; ++i) {  // one more, for the part under construction
        lineParts.push_back(Copy(linePart, linePart->Host()->Parent()));
        lineParts.back()->Host()->name = "Part_" + std::to_string(i);
    }
    for (LinePart* part : lineParts) {
        part->WakeUp();  // the tablet may be hidden
        part->Host()->SetActive(false);
    }
}

void LineCreator::FindTutorialLine() {
    if (!tutorialRamp) return;
    // Gathered even if the ramp is then hidden, as RevertDefaultLines can be asked for on later
    // levels.
    for (LinePart* part : tutorialRamp->AllBelow<LinePart>(Inactive::Include)) tutorialRampLines.push_back(part);
    tutorialRamp->SetActive(alwaysUseTutorialRamp || IsFirstLevel());
}

bool LineCreator::IsFirstLevel() {
    if (auto* liveOps = LiveOpsManager::Instance()) return liveOps->missionIndex() == 0 && liveOps->variantIndex() == 0;
    auto* levels = LevelSelectController::Instance();
    return levels->CurrentSelectedLevelIndex() == 0 && levels->CurrentVariantIndex() < 1;
}

void LineCreator::LevelLoaded(const std::string&, bool, const std::vector<SceneObject*>&) {
    isReady ? InitRamp() : InitLineCreator();  // a level picked later has a ramp of its own
}

void LineCreator::InitLineCreator() {
    if (GameManager::Instance()->AttemptsCounter() == 0)
        RevertDefaultLines(false);
    else
        RevertLines();
    InitRamp();  // an empty tablet has an empty ramp
    SetChunkText();
    // Set last, because OnUpdate ignores the finger until the line stands.
    isReady = true;
}

// The line

void LineCreator::RevertDefaultLines(bool withSound) {
    // The tutorial line is written over the stored one, so that RevertLines can lay it like any
    // other. The flag must be set, or RevertLines would refuse while clearLinesOnSucces is on.
    // Without a tutorial line the stored one stays untouched.
    if (!tutorialRampLines.empty()) {
        std::string line;
        for (LinePart* part : tutorialRampLines) {
            part->WakeUp();  // it may never have been shown
            Append(line, *part);
        }
        savedLastLines.SetString(line);
        RevertLastLinesAndCreateIt = true;
        RevertLines();
    }
    auto* sfx = SfxManager::Instance();
    if (withSound && sfx) sfx->PlaySound(SfxManager::ClipType::buttonDown, 0.5f, 1);
}

bool LineCreator::RevertLines() {
    // The flag is good for one call: SaveLines raises it at the start of a run and the line after
    // this check uses it up, so a second call in a row brings back nothing while
    // clearLinesOnSucces is on.
    if (clearLinesOnSucces && !RevertLastLinesAndCreateIt) return false;
    RevertLastLinesAndCreateIt = false;
    if (SavedLastLines().empty()) return false;
    partIndex = 0;
    for (const auto text : SavedLastLines() | std::views::split(Separator) | std::views::take(maxLineLength)) {
        LinePart& part = *lineParts[partIndex++];
        part.SetStringValue({text.begin(), text.end()});
        part.completed = true;
    }
    // Parts past the new end may still show an earlier, longer line.
    for (LinePart* part : lineParts | std::views::drop(partIndex)) {
        part->completed = false;
        part->Host()->SetActive(false);
    }
    currentPart = nullptr;
    SetControls(true);
    ContinueFrom(*lineParts[partIndex - 1]);
    InitRamp();
    SetChunkText();
    SetPulseAnim(partIndex >= Allowance());
    return true;
}

void LineCreator::SaveLines() {
    if (ClearLines() && clearLinesOnSucces) return;
    std::string line;
    // Finished parts only; with none the text is empty, and RevertLines then returns false.
    for (const LinePart* part : lineParts | std::views::take(Allowance()))
        if (part->completed) Append(line, *part);
    savedLastLines.SetString(line);
    RevertLastLinesAndCreateIt = true;
}

void LineCreator::SetClearLines(bool on) {
    clearLines.SetBool(on);
    if (on) savedLastLines.SetString("");
    if (auto* sfx = SfxManager::Instance()) sfx->PlaySound(SfxManager::ClipType::buttonDown, 1, on ? 1 : 0.925f);
}

DrawedRampController* LineCreator::RampController() {
    // Sought again on each call while none is found, as the level with the ramp may load later.
    if (!rampController) rampController = FindFirst<DrawedRampController>();
    return rampController;
}

void LineCreator::InitRamp() {
    std::vector<float> angles;
    // Parts keep their order, so angle i belongs to ramp piece i; an unfinished part is sent as
    // Undrawn, which hides its piece.
    for (const LinePart* part : lineParts)
        angles.push_back(part->completed ? part->Host()->Angles().z : DrawedRampController::Undrawn);
    if (std::ranges::any_of(lineParts, &LinePart::completed)) ShowTapAnim(false);
    if (auto* ramp = RampController()) ramp->InitRamp(angles);
}

DESCRIBE(LineCreator, Component) {
    FIELDS(clearLinesToggle, pulseNoLineAnims, startOnlyWhenChunks, clearLinesOnSucces, canvas, handPointer, linePart,
           minPartHeight, maxPartHeight, handPointerDeltaPos, playButton, trashButton, undoButton,
           alwaysUseTutorialRamp, tutorialRamp, pitchStart, pitchDelta, tabletAnim, tabletUpgradeAnim, tabletButtonAnim,
           tabletButtonTitlesAnim, tabletTutorialAnim, tabletTutorialAnim2, tapGuiAnim, drawGuiAnim, chunksText,
           videoButtonParent);
    OPERATIONS(PointerDown, PointerUp, ResetPointerStartPos, ResetLine, ShowTabletButton, StartGameplay,
               TabletChunkVideoButton, SetClearLines);
    using Call = void (LineCreator::*)();
    // Undo has two overloads; the cast picks the one without arguments.
    OPERATION_AS(Undo, Call(&LineCreator::Undo));
    OPERATION_AS(RevertDefaultLines, Call(&LineCreator::RevertDefaultLines));
}
