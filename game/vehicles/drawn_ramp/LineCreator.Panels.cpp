/*
 * Decides what surrounds the tablet: panels, hints, the count of parts and the start of a run.
 * OnBoardShow picks the panels by the number of attempts, and ShowTabletButton swaps the tablet
 * with the upgrade panels. canStartGame links the drawing to the run: ShowTapAnim raises it once a
 * line exists, StartGameplay asks for it, and HideTapAnim lowers it. After an upgrade or a video,
 * SetChunkText and SetPulseAnim bring the display up to the new allowance.
 */
#include "game/vehicles/drawn_ramp/LineCreator.h"
#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/SfxManager.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/upgrades/CarParameterManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Board = BoardManager::Board;

static void Slide(const LineCreator::Panels& panels, bool in) {
    in ? ShowAll(panels) : HideAll(panels);
}

// OnCreate calls this before it subscribes to the boards, so OnBoardShow starts from hidden
// panels.
void LineCreator::HidePanelsAtOnce() const {
    HideAllImmediately(tabletAnim);
    for (const Panels* group :
         {&tabletUpgradeAnim, &tabletButtonAnim, &tabletButtonTitlesAnim, &tabletTutorialAnim, &tabletTutorialAnim2}) {
        for (GuiRectAnim* panel : *group)
            if (panel) panel->disableObjectOnHide = true;
        HideAllImmediately(*group);
    }
}

void LineCreator::OnBoardShow(Board board) {
    if (board != Board::playMenu || tabletAnim.empty()) return;
    const int attempts = GameManager::Instance()->AttemptsCounter();
    Slide(tabletAnim, false);
    // With no attempt yet, only the titles slide in; after one, the upgrades and the second
    // tutorial; from two on, the upgrades, the button and the titles.
    Slide(tabletUpgradeAnim, attempts > 0);
    Slide(tabletButtonAnim, attempts > 1);
    Slide(tabletButtonTitlesAnim, attempts != 1);
    Slide(tabletTutorialAnim, false);
    Slide(tabletTutorialAnim2, attempts == 1);
    FollowUpgradeButtons(attempts == 1);
    if (tabletIsShown) ShowTabletButton();
}

void LineCreator::OnBoardHide(Board board) {
    if (board != Board::playMenu || tabletAnim.empty()) return;
    PointerUp();  // a hidden board no longer hears of the finger
    for (const Panels* group : {&tabletAnim, &tabletUpgradeAnim, &tabletButtonAnim, &tabletButtonTitlesAnim,
                                &tabletTutorialAnim, &tabletTutorialAnim2})
        HideAll(*group);
}

/// At most once.
void LineCreator::FollowUpgradeButtons(bool on) {
    for (auto* pressed : {&UpgradeButton::OnButtonActionEvent, &UpgradeButton::OnPlayDontEnoughCoinsAnimEvent}) {
        pressed->Unsubscribe(this, &LineCreator::AnyUpgradeButtonsClicked);
        if (on) pressed->Subscribe(this, &LineCreator::AnyUpgradeButtonsClicked);
    }
}

// Whichever of the two events comes first ends both subscriptions and trades the tutorial for the
// titles.
void LineCreator::AnyUpgradeButtonsClicked(UpgradeButton::UpgradeButtonTypeEnum) {
    FollowUpgradeButtons(false);
    Slide(tabletTutorialAnim2, false);
    Slide(tabletButtonTitlesAnim, true);
}

void LineCreator::ShowTabletButton() {
    if (tabletAnim.empty()) return;
    // The tablet may slide away under the finger, so an unfinished part is taken back before the
    // panels move.
    PointerUp();
    if (auto* sfx = SfxManager::Instance()) sfx->PlayButtonDownSound();
    // Read from the button's panel, not flipped: while that panel shows, the tablet comes in and
    // the button goes; otherwise the reverse. Without button panels the tablet goes out.
    tabletIsShown = !tabletButtonAnim.empty() && tabletButtonAnim.front()->show;
    Slide(tabletAnim, tabletIsShown);
    Slide(tabletUpgradeAnim, !tabletIsShown);
    Slide(tabletButtonAnim, !tabletIsShown);
    Slide(tabletButtonTitlesAnim, !tabletIsShown);
    Slide(tabletTutorialAnim, false);
    Slide(tabletTutorialAnim2, false);
}

// Starting a run

void LineCreator::StartGameplay() {
    if (canStartGame || !startOnlyWhenChunks) GameManager::Instance()->StartGameplay();
}

void LineCreator::GameplayStart() {
    // Ends the stroke first, so that no part is under construction when the line is stored.
    PointerUp();
    SaveLines();
    HideTapAnim(true);
}

void LineCreator::ShowTapAnim(bool force) {
    if ((partIndex < 1 && !force) || canStartGame) return;
    // Set before the hint is looked for, so a scene without one can start too. It also keeps later
    // calls from InitRamp from showing the hint again.
    canStartGame = true;
    if (!tapGuiAnim) return;
    tapGuiAnim->Show();
    if (drawGuiAnim) drawGuiAnim->Hide();
}

void LineCreator::HideTapAnim(bool hideAll) {
    if (!canStartGame) return;
    canStartGame = false;
    if (!tapGuiAnim) return;
    tapGuiAnim->Hide();
    if (drawGuiAnim) hideAll ? drawGuiAnim->Hide() : drawGuiAnim->Show();
}

// How many parts can be drawn

/// Never more than fit into a line, whatever is stored.
int LineCreator::VideoChunkCount() {
    return Clamp(videoChunkCount.ValueInt(), 0, maxLineLength - CarParameterManager::MaxDrawRampChunks);
}

void LineCreator::SetChunkText() {
    const int allowance = CarParameterManager::AvailableDrawRampChunks();
    if (chunksText)
        chunksText->SetText(
            Format(chunkTextFormat, std::ranges::count(lineParts, true, &LinePart::completed), allowance));
    if (videoButtonParent)
        videoButtonParent->SetActive(GameManager::Instance()->AttemptsCounter() >= 2 &&
                                     allowance < CarParameterManager::MaxDrawRampChunksWithVideo);
}

void LineCreator::SetPulseAnim(bool state) {
    // OnUpdate asks for the pulse in every frame while the finger is down and the parts are used
    // up; only a change may reach the animations.
    if (state == pulseAnimState) return;
    pulseAnimState = state;
    for (AnimatedObject* anim : pulseNoLineAnims) {
        if (!anim) continue;
        anim->SetLoop(state);
        anim->Enable(!state);
    }
}

void LineCreator::EngineUpgradeEvent(int) {
    SetChunkText();
    SetPulseAnim(false);
}

void LineCreator::TabletChunkVideoButton() {
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::tablet_chunk,
                                Handler<>(this, &LineCreator::TabletChunkVideoSucces));
}

void LineCreator::TabletChunkVideoSucces() {
    // Adds to the clamped count, so a stored -3 becomes 1, not -2.
    videoChunkCount.SetInt(VideoChunkCount() + 1);
    SetChunkText();
    SetPulseAnim(false);
}
