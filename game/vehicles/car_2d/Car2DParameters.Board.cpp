/*
 * Draws the upgrade buttons of the play menu and carries out what a press on them does.
 * UpdateBoard is the way in: it sets the levels, decides which tracks are offered for a video and
 * then draws each face from that decision. A press leads either to a purchase with coins or to a
 * video whose reward handler upgrades later; both end in Upgrade, which draws the board again.
 * Board changes and coin gains also lead here, and lastBoard tells whether a redraw can be
 * skipped.
 */
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/utils/Vibration.h"
#include "game/economy/upgrades/UpgradeBoard.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/vehicles/car_2d/Car2DParameters.TrackFacts.h"

using namespace engine;

using Board = BoardManager::Board;
using Clip = SfxManager::ClipType;

// May return null. The drawing methods skip a track without a button, but Press and BuyForCoins
// rely on one; OnCreate subscribes the press handlers only to buttons that are set.
UpgradeButton* Car2DParameters::ButtonOf(Track track) const {
    return track == Engine ? engineUpgradeButton : track == Boost ? boostUpgradeButton : earningsUpgradeButton;
}

// Without a wallet nothing is affordable.
bool Car2DParameters::IsAffordable(Track track) const {
    CoinsManager* wallet = CoinsManager::Instance();
    return wallet && wallet->HasCoins(NextPrice(track), false, false);
}

void Car2DParameters::UpdateBoard() {
    for (Track track : AllTracks)
        if (UpgradeButton* button = ButtonOf(track)) button->SetLevel(ShownLevel(track), false);
    // Must run before the faces are drawn, since DrawFace reads videoAdMask.
    ChooseVideoOffers();
    for (Track track : AllTracks) DrawFace(track);
}

/// One of the upgrades that are too dear can be had for a video, or all of them.
void Car2DParameters::ChooseVideoOffers() {
    // Cleared first, so that no old offer survives the early return when videos are not ready.
    videoAdMask = {};
    if (!TQPluginsBinding::IsReady()) return;
    for (Track track : AllTracks)
        videoAdMask[track] =
            ButtonOf(track) && !IsAffordable(track) && TQPluginsBinding::IsVideoAvailable(Facts(track).video);
    if (!Utils::RemoteValue::GetParameter(FORCE_UPGRADE_FOR_VIDEO, false)) UpgradeBoard::KeepOneOffer(videoAdMask);
}

void Car2DParameters::DrawFace(Track track) const {
    UpgradeButton* button = ButtonOf(track);
    if (!button) return;
    const bool isAffordable = IsAffordable(track);
    // Coins win over a video. With 300 coins, a price of 200 shows the coin face; a price of 500
    // shows the video face if the mask has the track, else a gray coin face.
    const bool isForVideo = !isAffordable && videoAdMask[track];
    button->SetState(isForVideo ? UpgradeButton::State::forVideo : UpgradeButton::State::forCoins);
    button->SetGray(!isAffordable && !isForVideo, false);
    button->SetPrice(NextPrice(track));
}

void Car2DParameters::CelebrateLevelUp(Track track) const {
    const UpgradeButton* button = ButtonOf(track);
    if (levelUpAnim && button) levelUpAnim->Show(button->notificationPos);
    Vibration::PlayMediumVibe();
    PlaySfx(Clip::upgrade);
}

void Car2DParameters::Press(Track track) {
    // Indexed by Track, so the order must stay that of the enum: engine, boost, offline earnings.
    static constexpr std::array rewards{&Car2DParameters::AddVideoEngineReward, &Car2DParameters::AddVideoBoostReward,
                                        &Car2DParameters::AddVideoBonusReward};
    // For engine and boost this is the level on the selected game level, so a track that is full
    // here can still be bought elsewhere.
    if (ShownLevel(track) >= MaxUpgradesLevels) return;
    switch (ButtonOf(track)->state) {
        case UpgradeButton::State::forCoins:
            return BuyForCoins(track);
        case UpgradeButton::State::forVideo:
            PlaySfx(Clip::buttonDown);
            // Nothing is upgraded yet; the handler does it through AddVideoReward.
            return TQPluginsBinding::ShowVideo(Facts(track).video, Handler<>(this, rewards[track]));
        default:
            PlaySfx(Clip::buttonInactive);
    }
}

void Car2DParameters::BuyForCoins(Track track) {
    UpgradeButton& button = *ButtonOf(track);
    const int price = button.price;
    CoinsManager* wallet = CoinsManager::Instance();
    if (!wallet || !wallet->HasCoins(price, true, true)) {
        PlaySfx(Clip::buttonInactive);
        return button.PlayDontEnoughCoinsAnim(false);
    }
    PlaySfx(Clip::buttonDown);
    // Spent before Upgrade, which redraws the board: with 500 coins and a price of 300, the next
    // prices must be measured against the 200 left.
    wallet->SpendCoins(price);
    Upgrade(track);
    EventManager::LogEventUpgrade(Facts(track).boughtForCoins, GlobalLevel(track) + 1);
}

void Car2DParameters::HandleBoardShow(Board board) {
    const Board before = std::exchange(lastBoard, board);
    if (board == Board::playMenu) ShowOnPlayMenu(before);
    if (board == Board::gamePlay || board == Board::gamePlayLO) {
        // OnCreate made this subscription, so coins earned during the run no longer redraw the
        // menu.
        CoinsManager::CoinsChangedEvent.Unsubscribe(this, &Car2DParameters::CoinsChanged);
        if (levelUpAnim) levelUpAnim->Host()->SetActive(false);  // a purchase may start the run
    }
}

void Car2DParameters::ShowOnPlayMenu(Board before) {
    GameManager* game = GameManager::Instance();
    if (!game) return;
    if (UpgradeBoard::IsTooEarly(*game) || (hideUpgradesButtonsOnEveryNewLevel && game->AttemptsPerLevel() == 0)) {
        BoardManager* boards = BoardManager::Instance();
        if (boards->CurrentBoard() == Board::playMenu) boards->HideControlls();
    } else if (!UpgradeBoard::IsStillDrawnAfter(before)) {
        UpdateBoard();
    }
}

void Car2DParameters::CoinsChanged(uint32_t oldCoins, uint32_t newCoins) {
    const BoardManager* boards = BoardManager::Instance();
    const auto isAnimating = [](const UpgradeButton* button) { return button && button->IsUpgradeAnimationCor(); };
    // Only gains matter here. A purchase lowers the sum, and Upgrade redraws the board for it
    // anyway.
    if (newCoins <= oldCoins || !boards) return;
    if (boards->CurrentBoard() != Board::playMenu)
        lastBoard = Board::none;  // the menu is drawn anew, whatever lay over it
    else if (!isAnimating(engineUpgradeButton) && !isAnimating(earningsUpgradeButton))
        UpdateBoard();
}
