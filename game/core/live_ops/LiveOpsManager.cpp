/*
 * Runs a list of live-ops missions and the panels around them. InitMissions loads the stored
 * mission and fills the texts; LiveOpsSuccess ends the gameplay and stores the next mission, and
 * after the last one FinishVariant starts the list over with the next variant. The win flag ties
 * this together: it stops a second success, makes a later failure harmless and keeps play panels
 * hidden once the mission is over.
 */
#include "game/core/live_ops/LiveOpsManager.h"

#include "engine/render/Text3D.h"
#include "engine/ui/ScrollBar.h"
#include "engine/ui/UiText.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/level/slingshot/SlingshotController.h"
#include "game/services/bridge/LocalizeString.h"
#include "game/vehicles/drawn_ramp/LineCreator.h"

using namespace engine;
using Utils::Localizations::LocalizeString;

static void Slide(const LiveOpsManager::Panels& panels, bool isIn) {
    isIn ? ShowAll(panels) : HideAll(panels);
}

float LiveOpsManager::liveOpsTimeScale() {
    return GameManager::liveOps || ProjectTypeHelper::Is({Edition08}) ? _liveOpsTimeScale.Value() : 1;
}

bool LiveOpsManager::ItsLiveOpsType(LiveOpsEnumType type) {
    const LiveOpsManager* missions = Instance();
    return missions && missions->liveOpsType == type;
}

void LiveOpsManager::OnCreate() {
    SceneSingleton::OnCreate();
    SetNormalModeGui(false);
    SetShotGui(false);
    SetPointsGui(false);
    if (outOfAmmoObject) outOfAmmoObject->SetActive(false);
}

int LiveOpsManager::missionIndex() {
    const int stored = _mi.ValueInt();
    // With three missions, a stored 4 is read as 0; the stored value itself isn't corrected here.
    return stored >= 0 && stored < missionsCount() ? stored : 0;  // an update may have shortened the list
}

void LiveOpsManager::InitMissions(bool startFrom0) {
    // Later calls do nothing, even with startFrom0 set.
    if (isInited) return;
    isInited = true;
    // Must come before the index is read below, or the old mission's parameters would be loaded.
    if (startFrom0) SetMissionIndex(0);
    currentMissionIndex = missionIndex();
    if (!missionsParameters.empty()) currentParameters = missionsParameters[currentMissionIndex];
    WriteLevel();
    UpdateMissionsTxt();
    win = allMissionsDone = false;
    if (outOfAmmoObject) outOfAmmoObject->SetActive(false);
    // OnShowBoard also refreshes the texts, so with an empty list that refresh doesn't happen
    // either.
    if (!hideGuiOnBoards.empty()) BoardManager::Instance()->OnBoardShow.Subscribe(this, &LiveOpsManager::OnShowBoard);
}

void LiveOpsManager::WriteLevel() {
    if (boostTxt)
        boostTxt->SetText(LocalizeString::GetLocalize("boost", "BOOST") + ": " +
                          std::to_string(currentParameters.boostUpgrade));
    if (missionLevelTitleTxt)
        missionLevelTitleTxt->SetText(
            LocalizeString::GetStringFormat("level_id", "LEVEL: {0}", {std::to_string(variantIndex() + 1)}));
    // Marks the missions before the current one: at index 2, marks 0 and 1 are lit. Empty slots
    // are skipped.
    for (int mission = 0; mission < int(wonMarks.size()); ++mission)
        if (wonMarks[mission]) wonMarks[mission]->SetActive(mission < missionIndex());
}

void LiveOpsManager::UpdateMissionsTxt() {
    if (!missionTxt) return;
    if (liveOpsType == LiveOpsEnumType::DrawMode) {
        missionTxt->SetText(LocalizeString::GetStringFormat(
            "target_counter", "TARGET {0}/{1}", {std::to_string(missionIndex() + 1), std::to_string(missionsCount())}));
        return;
    }
    // Outside DrawMode the text counts cars, not missions: currentCarIndex 0 of 3 cars reads
    // "1/3".
    const auto* slingshot = SlingshotController::Instance();
    missionTxt->SetText(slingshot ? std::to_string(slingshot->currentCarIndex + 1) + "/" +
                                        std::to_string(slingshot->cars.size())
                                  : "3/3");
}

void LiveOpsManager::SetNormalModeGui(bool enabled) {
    Slide(normalModeGui, enabled);
}
void LiveOpsManager::SetShotGui(bool enabled) {
    Slide(shotGui, enabled);
}
void LiveOpsManager::SetPointsGui(bool enabled) {
    Slide(pointsGui, enabled);
}
void LiveOpsManager::SetSkipGui(bool enabled) {
    Slide(skipGui, enabled);
}

void LiveOpsManager::OnShowBoard(BoardManager::Board board) {
    WriteLevel();  // the player may have changed the language
    const bool hide = std::ranges::find(hideGuiOnBoards, board) != hideGuiOnBoards.end();
    // Nothing was hidden and nothing needs hiding, so the panels are left as they are.
    if (!hide && !isGuiHidden) return;
    isGuiHidden = hide;
    // True after a win, or once gameplay has begun and ended. The normal and shot panels then stay
    // away when the board changes, while the points panel returns.
    const bool isOver = win || (GameManager::wasInGameplay && !GameManager::inGameplay);
    SetNormalModeGui(!hide && !isOver);
    SetShotGui(!hide && !isOver);
    SetPointsGui(!hide);
}

void LiveOpsManager::LiveOpsSuccess() {
    if (win || !GameManager::inGameplay) return;  // a lost mission is paid already
    // Set before the result page opens, because OnShowBoard reads it to decide which panels may
    // come back.
    win = true;
    if (outOfAmmoObject) outOfAmmoObject->SetActive(false);
    SetNormalModeGui(false);
    SetShotGui(false);
    if (auto* slingshot = SlingshotController::Instance()) {
        slingshot->blockInput = true;
        if (slingshot->slingshotTxt) slingshot->slingshotTxt->text.clear();
    }
    if (liveOpsType == LiveOpsEnumType::Slingshot2D) {
        GameManager::Instance()->EndGameplay(false);
        BoardManager::Instance()->ShowBoard(BoardManager::Board::liveOps_resultPage);
    } else {
        GameManager::Instance()->EndGameplay();
    }
    // Kept in a local because missionIndex() reads an index past the end as 0. With three
    // missions, winning index 2 gives next = 3, which finishes the variant below; asking
    // missionIndex() again would give 0 and miss the end.
    const int next = missionIndex() + 1;
    SetMissionIndex(next);
    // Listeners run after the mission index has moved on, but before FinishVariant sets
    // allMissionsDone and raises the variant.
    LevelWin.Raise();
    LineCreator::RevertLastLinesAndCreateIt = false;
    if (next >= missionsCount()) FinishVariant();
}

void LiveOpsManager::FinishVariant() {
    allMissionsDone = true;
    SetMissionIndex(0);
    // The index isn't wrapped here; it goes up by one for each finished list.
    SetVariantIndex(variantIndex() + 1);
    if (LiveOpsTimer* timer = LiveOpsTimer::Instance()) timer->SetUpLiveOpsTimer(false);
}

void LiveOpsManager::LiveOpsFailed() {
    // A failure reported after the win is ignored, so it can't throw the player out of live ops.
    if (!win) DisableLiveOpsSilent();
}

bool LiveOpsManager::IsWon() {
    const LiveOpsManager* missions = Instance();
    return missions && missions->win;
}

bool LiveOpsManager::IsLiveOpsFail() const {
    // Also true while a mission is still being played, as it only says that live ops is on and not
    // won yet.
    return GameManager::liveOps && !win;
}

void LiveOpsManager::EnableLiveOps() {
    GameManager::Instance()->ButtonLiveOps();
    SetPointsGui(true);
}

void LiveOpsManager::DisableLiveOps() {
    GameManager::Instance()->ButtonExitLiveOps(true);
    SetPointsGui(false);
}

// Differs from DisableLiveOps only in the flag given to ButtonExitLiveOps; LiveOpsFailed leaves
// this way.
void LiveOpsManager::DisableLiveOpsSilent() {
    GameManager::Instance()->ButtonExitLiveOps(false);
    SetPointsGui(false);
}

ENUM(LiveOpsEnumType, DrawMode, Slingshot2D);

DESCRIBE(LiveOpsManager::LiveOpsParameters) {
    FIELDS(engineUpgrade, boostUpgrade, rewardValue);
}

// Progress flags such as win, isInited and allMissionsDone aren't listed; InitMissions sets them.
DESCRIBE(LiveOpsManager, Component) {
    FIELDS(liveOpsType, missionLevelTitleTxt, boostTxt, missionTxt, pointsTxt, missionsParameters, hideGuiOnBoards,
           normalModeGui, shotGui, pointsGui, skipGui, outOfAmmoObject, cameraScrollbar, wonMarks);
    OPERATIONS(EnableLiveOps, DisableLiveOps, DisableLiveOpsSilent);
}
