/*
 * Opens and closes the picker with the boards and trades coins or videos for new levels. Board
 * events lead to ShowBoard and HideBoard, and isShowed keeps them from running twice and blocks
 * purchases once the panel leaves. Coins, a finished video and an unlocked vehicle all end in
 * PickNewLevels, which has CarTypeController create the level and then starts the draw. ButtonPlay
 * cuts a running draw short and starts the race.
 */
#include "game/racing/match/ChunkPicker.h"

#include "engine/text/Format.h"
#include "engine/ui/UiText.h"
#include "game/core/audio/PlaySfx.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/AnimLists.h"
#include "game/core/ui/AnimatedObject.h"
#include "game/core/ui/BoardAnim.h"
#include "game/core/ui/GuiRectAnim.h"
#include "game/economy/wallet/CoinsManager.h"
#include "game/racing/match/CarTypeButton.h"
#include "game/racing/match/CarTypeController.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

void ChunkPicker::OnCreate() {
    SceneSingleton::OnCreate();
    HideAllImmediately(panelAnims);
    HideAllImmediately(gameplayAnims);
    // On the menu this waits for FindButtons: a board shown before the buttons are listed would
    // count as one with too little choice, and isShowed would then block the real showing.
    if (!showOnMenu) FollowBoards();
    CarTypeController::CarUnlockedEvent.Subscribe(this, &ChunkPicker::HandleCarUnlocked);
}

Routine ChunkPicker::FindButtons() {
    // RefreshButtons may give this button the size of the video button and needs the designed one
    // to go back to.
    if (coinsButtonParent) coinsRectSize = UiRect::Of(coinsButtonParent)->Size();
    auto* boards = BoardManager::Instance();
    if (TQPluginsBinding::IsInReview())
        if (auto* menu = boards ? boards->GetBoard(Board::playMenu) : nullptr)
            menu->AllVideoOnBoardAreCached.Subscribe(this, &ChunkPicker::AllVideoOnMenuPlayAreCached);
    if (blinkAnim) blinkAnim->Host()->SetActive(false);
    co_await NextFrame();  // the first level and its buttons come with the start of the scene
    // The level that has just come with the scene is new already, so an earlier unlock must not
    // replace it at the first showing.
    ForceShowPickerAnimation = false;
    for (auto* button : buttonsParent->AllBelow<CarTypeButton>()) buttons.push_back(button);
    if (!showOnMenu) co_return;
    FollowBoards();
    // The current board may have been shown before the subscription, so its event is made up for
    // here.
    if (const auto* current = BoardManager::Instance()) HandleBoardShow(current->CurrentBoard());
}

// Coming and going

void ChunkPicker::FollowBoards() {
    auto* boards = BoardManager::Instance();
    if (!boards) return;
    boards->OnBoardShow.Subscribe(this, &ChunkPicker::HandleBoardShow);
    boards->OnBoardHide.Subscribe(this, &ChunkPicker::HandleBoardHide);
}

bool ChunkPicker::IsOwnBoard(Board board) const {
    return board == Board::levelSelect || (showOnMenu && board == Board::playMenu);
}

void ChunkPicker::HandleBoardShow(Board board) {
    if (IsOwnBoard(board)) ShowBoard();
    if (board == Board::gamePlay) ShowAll(gameplayAnims);
    // Set last, because ShowBoard still needs the board before this one.
    lastBoard = board;
}

void ChunkPicker::HandleBoardHide(Board board) {
    if (isShowed && IsOwnBoard(board)) HideBoard();
}

static constexpr size_t LeastChoice = 3;  // buttons

/// One that a video unlocks comes when the menu is back already.
void ChunkPicker::HandleCarUnlocked(CarTypeEnum) {
    if (isShowed && buttons.size() >= LeastChoice) PickNewLevels();
}

void ChunkPicker::ShowBoard() {
    if (std::exchange(isShowed, true)) return;
    // On the menu only the first showing of the scene, when no board came before, gets the whole
    // shuffle.
    if (showOnMenu) shortAnim = lastBoard != Board::none;
    if (buttons.size() < LeastChoice) {
        // With one or two vehicles there is nothing to choose, so the race starts by itself a
        // moment later. On the menu the panels are slid out instead, and the player starts the
        // race.
        if (!showOnMenu) return CallAfter(1 / 60.0, &ChunkPicker::ButtonPlay);
        HideAll(gameplayAnims);
        return HideAll(panelAnims);
    }
    ShowAll(gameplayAnims);
    ShowAll(panelAnims);
    RefreshButtons();
    RefreshPrices();
    if (ForceShowPickerAnimation)
        PickNewLevels();
    else
        ShowPickerAnimation();
}

void ChunkPicker::HideBoard() {
    isShowed = false;
    HideAll(gameplayAnims);
    HideAll(panelAnims);
}

// The offers

void ChunkPicker::AllVideoOnMenuPlayAreCached() {
    // Needed once only, so the handler takes itself off the event.
    if (auto* menu = BoardManager::Instance()->GetBoard(Board::playMenu))
        menu->AllVideoOnBoardAreCached.Unsubscribe(this, &ChunkPicker::AllVideoOnMenuPlayAreCached);
    RefreshButtons();
}

/// In review there is no video: the button for coins takes its place.
void ChunkPicker::RefreshButtons() {
    const bool isInReview = TQPluginsBinding::IsInReview();
    if (videoButtonParent) videoButtonParent->SetActive(!isInReview);
    if (!coinsButtonParent) return;
    const bool takesVideoPlace = isInReview && videoButtonParent;
    UiRect::Of(coinsButtonParent)->SetSize(takesVideoPlace ? UiRect::Of(videoButtonParent)->Size() : coinsRectSize);
    coinsButtonParent->SetActive(isInReview ||
                                 Utils::RemoteValue::GetParameter(COINS_BUTTON_STATE, COINS_BUTTON_STATE_VALUE));
}

int ChunkPicker::CoinsPrice() const {
    // Grows with the square of the levels bought: from 1000 coins the prices run 1000, 1125, 1500,
    // 2125. Levels for a video don't raise it, as usedPrice is counted up in ButtonCoins alone.
    return startPrice + RoundToInt(float(startPrice) / 8 * float(usedPrice) * float(usedPrice));
}

void ChunkPicker::RefreshPrices() {
    for (const auto& text : priceTexts) text->SetText(ToText(CoinsPrice(), "N0"));
}

void ChunkPicker::ButtonCoins() {
    if (!isShowed) return;  // still sliding out while the race is on
    auto* wallet = CoinsManager::Instance();
    // Kept for the whole purchase, so that the sum checked is the sum spent; CoinsPrice gives a
    // higher one as soon as usedPrice goes up.
    const int price = CoinsPrice();
    if (!wallet->HasCoins(price, true, true)) return PlaySfx(SfxManager::ClipType::buttonInactive);
    PickNewLevels();
    wallet->SpendCoins(price);
    ++usedPrice;
    RefreshPrices();
}

void ChunkPicker::ShowVideo(bool legendary) {
    if (!isShowed) return;
    // Stored before the video starts, as VideoSucces gets no argument and PickNewLevels reads the
    // choice from here.
    itsLegendaryVideo = legendary;
    TQPluginsBinding::ShowVideo(TQPluginsBinding::BonusType::chunk_picker, Handler<>(this, &ChunkPicker::VideoSucces),
                                Handler<>(this, &ChunkPicker::VideoFail));
}

void ChunkPicker::PickNewLevels() {
    ForceShowPickerAnimation = false;
    if (blinkAnim) {
        blinkAnim->SetStartPosition();
        blinkAnim->Enable();
        blinkAnim->Host()->SetActive(true);
    }
    shortAnim = false;
    // Has to come before the draw, which reads the final pictures while it runs.
    CarTypeController::Instance()->CreateLevel(itsLegendaryVideo);
    ShowPickerAnimation();
}

void ChunkPicker::ButtonPlay() {
    if (isPickingAnim) {
        StopPickerAnimation();
        // Puts the final pictures on the buttons without the rest of the shuffle. The race doesn't
        // wait for it.
        StartRoutine(PickerAnimationEndCor(), "PickerAnimationEndCor");
    }
    GameManager::Instance()->StartGameplay();
}

DESCRIBE(ChunkPicker, Component) {
    FIELDS(showOnMenu, coinsButtonParent, videoButtonParent, buttonsParent, blinkAnim, priceTexts, panelAnims,
           gameplayAnims, startPrice);
    OPERATIONS(ButtonCoins, ButtonVideo, ButtonLegendaryVideo, ButtonPlay);
}
