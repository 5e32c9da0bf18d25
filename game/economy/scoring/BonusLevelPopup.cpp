/*
 * Runs the popup that offers the bonus level and leads from its OK button towards that level. At
 * the start a routine waits until other popups are out of the way, then shows this one if
 * GameManager has chosen its type. CanShowPopup holds the rule for which attempts are due, with
 * numbers that Init takes from the remote parameters. Hide reports the popup as shown and clears
 * the shared flag.
 */
#include "game/economy/scoring/BonusLevelPopup.h"

#include "game/characters/doctor/MiniGameManager.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/live_ops/LiveOpsTimer.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/PanelsBelow.h"
#include "game/economy/offers/MysteryBoxPanel.h"
#include "game/economy/result/ResultScreenLoopNotif.h"
#include "game/economy/roster/NewCarCounterManager.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;
using Utils::RemoteValue;

void BonusLevelPopup::OnCreate() {
    SceneSingleton::OnCreate();
    // The flag is static and would otherwise carry over from an earlier instance.
    IsShowed = false;
    CollectPanels(*this, guiRectAnims, guiImageAnims);
    HideAllImmediately(guiRectAnims);
    HideAllImmediately(guiImageAnims);
    Host()->SetLocalPosition({});
}

void BonusLevelPopup::OnStart() {
    if (TQPluginsBinding::IsReady())
        Init();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &BonusLevelPopup::Init);
    StartRoutine(ShowWhenDue(), "ShowWhenDue");
}

void BonusLevelPopup::Init() {
    FIRST_ATTEMPT = RemoteValue::GetParameter("_GAME_BONUS_LEVEL_FIRST_ATTEMPT", FIRST_ATTEMPT);
    INTERVAL = RemoteValue::GetParameter("_GAME_BONUS_LEVEL_INTERVAL", INTERVAL);
}

Routine BonusLevelPopup::ShowWhenDue() {
    if (GameManager::PopupType() != GameManager::PopupTypeEnum::BonusLevel) co_return;
    while (NewCarCounterManager::IsInstanceExists() && !NewCarCounterManager::Instance()->IsInitialized)
        co_await NextFrame();
    while (MysteryBoxPanel::IsShowed || ResultScreenLoopNotif::IsShowed) co_await NextFrame();
    // The waits above can last many frames, so gameplay may have begun in the meantime; then the
    // offer is dropped.
    if (!GameManager::inGameplay && !GameManager::wasInGameplay) Show();
}

bool BonusLevelPopup::CanShowPopup() const {
    auto* game = GameManager::Instance();
    if (!game || TQPluginsBinding::IsInReview() || FIRST_ATTEMPT < 1) return false;
    if (ProjectTypeHelper::Is({Edition25}))
        if (const auto* miniGames = MiniGameManager::Instance(); miniGames && miniGames->IsMiniGameUnlocked())
            return false;
    const int later = game->AttemptsCounter() - FIRST_ATTEMPT;
    // With 4 and 10 the offer is due at attempts 4, 14 and 24. An INTERVAL of 0 leaves only the
    // first, and testing it beforehand avoids a division by zero. The test for a positive
    // difference matters too: with a first attempt of 14, attempt 4 gives -10, whose remainder by
    // 10 is also 0.
    return later == 0 || (INTERVAL > 0 && later > 0 && later % INTERVAL == 0);
}

void BonusLevelPopup::Show() {
    IsShowed = true;
    ShowAll(guiRectAnims);
    ShowAll(guiImageAnims);
}

void BonusLevelPopup::Hide() {
    GameManager::PopupTypeShowed(GameManager::PopupTypeEnum::BonusLevel);
    IsShowed = false;
    HideAll(guiRectAnims);
    HideAll(guiImageAnims);
}

void BonusLevelPopup::ButtonOk() {
    if (ProjectTypeHelper::Is({Edition25})) {
        if (auto* miniGames = MiniGameManager::Instance()) miniGames->PlayMiniGameVideoButton();
    } else if (LiveOpsTimer* timer = LiveOpsTimer::Instance()) {
        timer->OfferUnlockForVideo();
    } else {
        // This route hands over OpenLiveOps as the handler, so the popup stays open until that
        // closes it.
        TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::live_ops_unlocked,
                                    Handler<>(this, &BonusLevelPopup::OpenLiveOps));
    }
}

void BonusLevelPopup::ButtonCancel() {
    Hide();
    PlaySfx(SfxManager::ClipType::buttonDown);
}

void BonusLevelPopup::OpenLiveOps() {
    Hide();
    if (auto* game = GameManager::Instance()) game->ButtonLiveOps();
}

DESCRIBE(BonusLevelPopup, Component) {
    FIELDS(FIRST_ATTEMPT, INTERVAL, guiRectAnims, guiImageAnims);
    OPERATIONS(Show, ForceShow, Hide, ButtonOk, ButtonCancel);
}
