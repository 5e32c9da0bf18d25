/*
 * Draws the three upgrade buttons of the play menu and handles the presses on them. UpdateBoard
 * writes the levels, chooses which tracks offer a video and then gives each button its face and
 * price; Press later acts on the state drawn there. The offers last in videoAdMask from one
 * drawing to the next. Board events decide whether the menu, only some buttons or nothing shows,
 * and a gain of coins redraws the buttons or marks them to be drawn on the next visit.
 */
#include "engine/audio/AudioSource.h"
#include "engine/math/Random.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/edition/ProjectTypeHelper.h"
#include "game/core/flow/GameManager.h"
#include "game/core/flow/GameTutorial.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/core/ui/PreGameplayBoard.h"
#include "game/economy/upgrades/SimpleTutorial.h"
#include "game/economy/upgrades/UpgradeBoard.h"
#include "game/economy/upgrades/UpgradeButton.h"
#include "game/economy/upgrades/UpgradeTrack.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/level/goals/HitPointAnim.h"
#include "game/services/bridge/DebugController.h"
#include "game/services/bridge/RemoteValue.h"

using namespace engine;

using Board = BoardManager::Board;
using Clip = SfxManager::ClipType;

static constexpr EditionSet TicketSoundsForTiresAndBonus{Edition23, Edition25, Edition28, Edition29, Edition36};

static bool IsPlayMenu(Board board) {
    return board == Board::playMenu || board == Board::liveOps_playMenu;
}

static bool CanOfferVideos() {
    return TQPluginsBinding::IsReady() && !TQPluginsBinding::IsInReview();
}

void CarParameterManager::WireBoard() {
    if (engineUpgradeButton)
        engineUpgradeButton->OnButtonAction.Subscribe(this, &CarParameterManager::EngineUpgradeButtonAction);
    if (tiresUpgradeButton)
        tiresUpgradeButton->OnButtonAction.Subscribe(this, &CarParameterManager::TiresUpgradeButtonAction);
    if (offlineEarningsUpgradeButton)
        offlineEarningsUpgradeButton->OnButtonAction.Subscribe(
            this, &CarParameterManager::OfflineEarningsUpgradeButtonAction);
    if (BoardManager* boards = BoardManager::Instance()) {
        boards->OnBoardShow.Subscribe(this, &CarParameterManager::HandleBoardShow);
        boards->OnBoardHide.Subscribe(this, &CarParameterManager::HandleBoardHide);
    }
    CoinsManager::CoinsChangedEvent.Subscribe(this, &CarParameterManager::CoinsChanged);
}

void CarParameterManager::FollowVideosOfPlayMenus() {
    const BoardManager* boards = BoardManager::Instance();
    if (!boards) return;
    for (Board board : {Board::playMenu, Board::liveOps_playMenu})
        if (BoardAnim* menu = boards->GetBoard(board))
            menu->AllVideoOnBoardAreCached.Subscribe(this, &CarParameterManager::AllVideoOnMenuPlayAreCached);
}

// May give null, as WireBoard allows for a scene without some of the buttons; the drawing
// functions then skip the track.
UpgradeButton* CarParameterManager::ButtonOf(Track track) const {
    return track == Engine ? engineUpgradeButton : track == Tires ? tiresUpgradeButton : offlineEarningsUpgradeButton;
}

// The number the player sees. Press and ChooseVideoOffers compare this one with the maximum, not
// the global level.
int CarParameterManager::ShownLevel(Track track) const {
    return dontResetUpgradeLabel ? GlobalLevel(track) : TuningLevel(track);
}

bool CarParameterManager::IsAffordable(Track track) const {
    CoinsManager* wallet = CoinsManager::Instance();
    return wallet && wallet->HasCoins(NextPrice(track), false, false);
}

void CarParameterManager::RefreshBoard() {
    firstUpdateBoardAfterSceneLoad = true;  // the buttons still show the levels of the other mode
    UpdateBoard(-1);
}

void CarParameterManager::UpdateBoard(int buttonDownIndex) {
    // Asked before anything is drawn: a completed row of lights pays coins.
    const bool isTrack = buttonDownIndex >= Engine && buttonDownIndex < TrackCount;
    // A pressed track brings new offers only when its next level cannot be paid. With 50 coins and
    // a next price of 60 the offers are chosen again; with 70 coins those already shown stay.
    const bool isRefresh = buttonDownIndex == -1 || (isTrack && !IsAffordable(Track(buttonDownIndex)));

    const auto write = [&](const Ref<UiText>& text, Track track) {
        if (text) text->SetText(std::to_string(ShownLevel(track)));
    };
    write(engineVal, Engine);
    write(tiresVal, Tires);
    write(offlineEarningVal, OfflineEarnings);

    // OfflineEarnings is left out because DrawLevel sets its level at every drawing, while the
    // other two may get only their label and lights there.
    if (std::exchange(firstUpdateBoardAfterSceneLoad, false))
        for (Track track : {Engine, Tires}) DrawAfterSceneLoad(track);
    for (Track track : AllTracks) DrawLevel(track, buttonDownIndex == track);
    // Has to stand between the two loops: DrawFace reads the mask chosen here, and also the
    // highest level bought, which DrawLevel may just have raised.
    ChooseVideoOffers(isRefresh);
    for (Track track : AllTracks) DrawFace(track);
}

void CarParameterManager::DrawAfterSceneLoad(Track track) {
    UpgradeButton* button = ButtonOf(track);
    if (!button) return;
    button->SetLevel(useUpgradesPerLevel ? ShownLevel(track) : HighestBought(track), false);
    button->SetLevelTxt(ShownLevel(track));
    button->SetLevelChunks(ShownLevel(track));
}

void CarParameterManager::DrawLevel(Track track, bool isPressed) {
    const int level = GlobalLevel(track);
    // New means above the highest level bought so far. If that is 5, a global level of 6 is stored
    // as the new highest and celebrated when pressed, while a level of 4 updates only the label
    // and lights, with a plain button sound. OfflineEarnings and useUpgradesPerLevel count every
    // drawing as new.
    const bool isNewLevel = track == OfflineEarnings || useUpgradesPerLevel || HighestBought(track) < level;
    // Stored before the null check, so the value is kept up to date in a scene without the button
    // too.
    if (isNewLevel && track != OfflineEarnings) SetHighestBought(track, level);
    UpgradeButton* button = ButtonOf(track);
    if (!button) return;
    if (isNewLevel) {
        button->SetLevel(ShownLevel(track), isPressed);
        if (isPressed) CelebrateLevelUp(track);
    } else {
        button->SetLevelTxt(level);
        button->SetLevelChunks(ShownLevel(track));
        if (isPressed) PlaySfx(Clip::buttonDown);
    }
}

// Needs a track whose button exists: DrawLevel has checked that before it calls this.
void CarParameterManager::CelebrateLevelUp(Track track) {
    const UpgradeButton* button = ButtonOf(track);
    if (levelUpAnim) levelUpAnim->Show(button->notificationPos);
    SfxManager* sounds = SfxManager::Instance();
    if (!sounds) return;
    // A sound set on the button goes before the rules of the editions. It is played directly on
    // its source, so the sound setting has to be asked here.
    if (button->overrideAudioEffect) {
        if (SfxManager::SfxEnabled()) button->overrideAudioEffect->Play();
    } else if (ProjectTypeHelper::Is({Edition16})) {
        sounds->PlaySound(Random::Shared().Range(0, 2) == 0 ? Clip::ticket1 : Clip::ticket2);
    } else if (track != Engine && ProjectTypeHelper::Is(TicketSoundsForTiresAndBonus)) {
        sounds->PlaySound(track == Tires ? Clip::ticket1 : Clip::ticket2);
    } else {
        const bool isQuiet = track == Engine && ProjectTypeHelper::Is({Edition18});
        sounds->PlaySound(Clip::upgrade, isQuiet ? 0.7f : 1, 1);
    }
}

void CarParameterManager::ChooseVideoOffers(bool isRefresh) {
    // With this value set, offers are chosen at every drawing and only for tracks whose own video
    // is ready. KeepOneOffer is then not called, so all three tracks may carry an offer.
    const bool isForced = Utils::RemoteValue::GetParameter("_GAME_FORCE_UPGRADE_FOR_VIDEO", false);
    if (!isForced && !isRefresh) return;  // what was offered stays
    // Emptied before the next checks, so that no old offer survives when videos cannot be shown.
    videoAdMask = {};
    if (!CanOfferVideos()) return;

    const auto hasVideo = [](Track track) { return TQPluginsBinding::IsVideoAvailable(Facts(track).video); };
    if (!isForced && std::ranges::none_of(AllTracks, hasVideo)) return;
    // An offer is for a track that is too expensive and still below the maximum: with 50 coins, a
    // price of 60 gets one and a price of 40 does not.
    for (Track track : AllTracks)
        videoAdMask[track] =
            !IsAffordable(track) && ShownLevel(track) < MaxEngineUpgradesLevels() && (!isForced || hasVideo(track));
    if (!isForced) UpgradeBoard::KeepOneOffer(videoAdMask);
}

void CarParameterManager::DrawFace(Track track) {
    using State = UpgradeButton::State;
    UpgradeButton* button = ButtonOf(track);
    if (!button) return;
    const bool isAffordable = IsAffordable(track);
    // The mask may be older than the coins in the wallet, so the price is checked again: a player
    // who has earned enough since then sees the button for coins.
    const bool isForVideo = !isAffordable && videoAdMask[track];
    // With downgradeFromLevelIndex at 10, the customize states begin once the highest level bought
    // is 9. OfflineEarnings does not get them.
    if (track != OfflineEarnings && HighestBought(track) >= downgradeFromLevelIndex - 1)
        button->SetState(isForVideo ? State::customizeForVideo : State::customizeForCoins,
                         useUpgradesPerLevel || GlobalLevel(track) < HighestBought(track));
    else
        button->SetState(isForVideo ? State::forVideo : State::forCoins);
    button->SetGray(!isAffordable && !isForVideo, false);
    button->SetPrice(NextPrice(track));
}

void CarParameterManager::Press(Track track) {
    if (ShownLevel(track) >= MaxEngineUpgradesLevels()) return;
    // Goes by the face the player saw, not by a new look at the wallet; BuyForCoins checks the
    // coins itself.
    const UpgradeButton::State state = ButtonOf(track)->state;
    if (state == UpgradeButton::State::forCoins || state == UpgradeButton::State::customizeForCoins)
        return BuyForCoins(track);
    PlaySfx(Clip::buttonDown);
    // Indexed by the track, so the entries have to keep the order of the Track enumerators.
    static constexpr std::array rewards{&CarParameterManager::AddVideoEngineReward,
                                        &CarParameterManager::AddVideoBoostReward,
                                        &CarParameterManager::AddVideoBonusReward};
    TQPluginsBinding::ShowVideo(Facts(track).video, Handler<>(this, rewards[track]));
}

void CarParameterManager::BuyForCoins(Track track) {
    // Read once, so that the price checked is also the price paid.
    const int price = NextPrice(track);
    CoinsManager* wallet = CoinsManager::Instance();
    if (!wallet->HasCoins(price, true, true)) {
        PlaySfx(Clip::buttonInactive);
        return ButtonOf(track)->PlayDontEnoughCoinsAnim(false);
    }
    // A player who has lowered the level gets it back by other controls.
    if (track != OfflineEarnings && !useUpgradesPerLevel && GlobalLevel(track) != HighestBought(track)) return;
    wallet->SpendCoins(price);
    ChangeLevel(track, 1);
    // Logged after ChangeLevel and counted one higher than the stored level: if the purchase takes
    // the global level from 3 to 4, the event carries 5.
    EventManager::LogEventUpgrade(Facts(track).boughtForCoins, GlobalLevel(track) + 1);
}

void CarParameterManager::HandleBoardShow(Board board) {
    // ShowOnPlayMenu needs the board shown before this one to tell whether the buttons are still
    // drawn.
    const Board before = std::exchange(lastBoard, board);
    if (board == Board::gamePlay || board == Board::gamePlayLO) {
        // Coins gained during the run then neither redraw the buttons nor reset lastBoard.
        CoinsManager::CoinsChangedEvent.Unsubscribe(this, &CarParameterManager::CoinsChanged);
        if (levelUpAnim) levelUpAnim->Host()->SetActive(false);  // a purchase may start the run
    }
    if (IsPlayMenu(board)) ShowOnPlayMenu(before);
}

/// Whether a tutorial points at the buttons right now.
static bool IsTeachingUpgrades() {
    const bool isAfterFirstRun = GameManager::Instance()->AttemptsCounter() > 0;
    return GameTutorial::IsThirdTutorialEnabled || (SimpleTutorial::IsAnyTutorialEnabled && isAfterFirstRun);
}

void CarParameterManager::ShowOnPlayMenu(Board before) {
    GameManager* game = GameManager::Instance();
    if (TQPluginsBinding::IsInReview()) showPlayMenuWithOnlyUpgradeButtonsAtAttemptsEnd = 0;

    // Comes before the cases below, because a tutorial needs the buttons drawn even where one of
    // them would hide the menu.
    if (IsTeachingUpgrades()) return UpdateBoard(-1);
    const bool isNewLevel = game->AttemptsPerLevel() == 0;
    // The first case that fits wins, so the order matters. With
    // showPlayMenuWithOnlyUpgradeButtonsAtAttemptsEnd at 3, a player with up to 3 ended attempts
    // gets only the buttons unless an earlier case hides the menu; a fourth goes on to the cases
    // after it.
    if (hideUpgradesButtonsOnEveryNewLevel && isNewLevel)
        HideMenu(!ProjectTypeHelper::Is({Edition25, Edition27}));
    else if (isNewLevel && ProjectTypeHelper::Is({Edition13}))
        HideMenu(false);
    else if (UpgradeBoard::IsTooEarly(*game))
        HideMenu(!ProjectTypeHelper::Is({Edition27}));
    else if (game->AttemptsEndCounter() <= showPlayMenuWithOnlyUpgradeButtonsAtAttemptsEnd)
        ShowOnlyButtons();
    else if (CanOverrideUpgrades())
        ShowOnlyEngineButton();
    else if (!UpgradeBoard::IsStillDrawnAfter(before))
        UpdateBoard(-1);
}

/// False when somebody has switched to another board meanwhile.
bool CarParameterManager::HideMenu(bool startPreGameplay) {
    BoardManager* boards = BoardManager::Instance();
    // The callers that show panels afterwards stop on false, so that these do not appear over
    // another board.
    if (!IsPlayMenu(boards->CurrentBoard())) return false;
    boards->HideControlls();
    PreGameplayBoard* board = startPreGameplay ? PreGameplayBoard::Instance() : nullptr;
    if (board) board->StartPreGameplay();
    return true;
}

static GuiRectAnim* PanelOf(const UpgradeButton* button) {
    return button ? button->Above<GuiRectAnim>() : nullptr;
}

void CarParameterManager::ShowOnlyButtons() {
    // HideMenu is asked first, so the controls are hidden even when the debug value keeps the
    // panels from showing.
    if (!HideMenu(false) || !DebugController::GetDebugValue(DebugValueType::HUD_ENABLED)) return;
    for (Track track : AllTracks)
        if (GuiRectAnim* panel = PanelOf(ButtonOf(track))) panel->Show();
}

void CarParameterManager::ShowOnlyEngineButton() {
    if (!HideMenu(false)) return;
    GuiRectAnim* panel = PanelOf(engineUpgradeButton);
    if (!panel) return;
    // Takes the panel's own x with the sign turned: for a panel at -250 the argument is 250, 0, 0.
    panel->EditPositions({-panel->Host()->LocalPosition().x, 0, 0});
    panel->Show();
}

void CarParameterManager::CoinsChanged(uint32_t oldCoins, uint32_t newCoins) {
    const BoardManager* boards = BoardManager::Instance();
    // Spending ends here, so the SpendCoins in BuyForCoins does not cause a drawing before
    // ChangeLevel has run.
    if (newCoins <= oldCoins || !boards) return;
    // One running animation is enough to skip the redraw, which would otherwise set levels on the
    // buttons in the middle of it.
    const auto isAnimating = [&](Track track) { return ButtonOf(track) && ButtonOf(track)->IsUpgradeAnimationCor(); };
    if (!IsPlayMenu(boards->CurrentBoard()))
        lastBoard = Board::none;  // the menu is drawn anew, whatever lay over it
    else if (std::ranges::none_of(AllTracks, isAnimating))
        UpdateBoard(-1);
}
