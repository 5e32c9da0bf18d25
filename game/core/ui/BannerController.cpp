/*
 * Decides from the board, the bridge, the number of attempts and the network whether the banner
 * may be up, and asks the bridge to show or hide it. The strip doesn't come with the request: it
 * waits for the bridge's display event, and goes on the hide event or when a request fails. Once
 * the bridge is ready, remote settings may replace the board list and the strip switch, and the
 * current board is judged again a second later.
 */
#include "game/core/ui/BannerController.h"

#include "engine/device/Device.h"
#include "engine/text/Locale.h"
#include "engine/text/Parse.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/services/bridge/RemoteValue.h"
#include "game/services/bridge/TQPluginsBinding.h"

using namespace engine;

namespace {
/// Numbers of boards with semicolons between them; nothing when any part is no number.
std::optional<std::vector<BoardManager::Board>> ParseBoards(std::string_view text) {
    // "4;12" gives two boards, while "4;x" gives nothing, so a list that is partly readable
    // doesn't replace the authored one.
    std::vector<BoardManager::Board> boards;
    for (const auto part : std::views::split(text, ';')) {
        const auto number = ParseWhole<int32_t>(std::string_view(part.begin(), part.end()));
        if (!number) return std::nullopt;
        boards.push_back(BoardManager::Board(*number));
    }
    return boards;
}
}  // namespace

void BannerController::OnCreate() {
    SceneSingleton::OnCreate();
    TQPluginsBinding::BannerDisplayEvent.Subscribe(this, &BannerController::HandleBannerDisplay);
    TQPluginsBinding::BannerHideEvent.Subscribe(this, &BannerController::HideBackground);
}

void BannerController::OnStart() {
    if (editorBannerTest) editorBannerTest->SetActive(false);
    if (bannerBG) BGImageAnim = bannerBG->Get<GuiImageAnim>();
    if (BGImageAnim) BGImageAnim->HideImmediately();
    if (auto* boards = BoardManager::Instance())
        boards->OnBoardShow.Subscribe(this, &BannerController::HandleBoardShow);
    if (TQPluginsBinding::IsReady())
        ReadRemoteSettings();
    else
        TQPluginsBinding::InitializationEvent.Subscribe(this, &BannerController::ReadRemoteSettings);
}

void BannerController::ReadRemoteSettings() {
    const std::string boards = Utils::RemoteValue::GetParameter(BOARDS_PARAMETER, "");
    if (!boards.empty())
        if (auto parsed = ParseBoards(boards)) boardsWithBanner = std::move(*parsed);
    const std::string background = Utils::RemoteValue::GetParameter(BANNER_PARAMETER, "");
    // "true" in any letter case switches the strip on and other text switches it off; without a
    // text the authored value stays.
    if (!background.empty()) showBannerBackground = Upper(background, Locale::Invariant()) == "TRUE";
    RefreshBanner(1);
}

bool BannerController::IsBoardWithBanner(BoardManager::Board board) const {
    return std::ranges::find(boardsWithBanner, board) != boardsWithBanner.end();
}

bool BannerController::CanShowBanner(BoardManager::Board board) const {
    auto* game = GameManager::Instance();
    return TQPluginsBinding::IsReady() && IsBoardWithBanner(board) && game && game->AttemptsCounter() > 1 &&
           Device::IsOnline();
}

void BannerController::RefreshBanner() {
    if (auto* boards = BoardManager::Instance()) ShowOrHide(boards->CurrentBoard());
}

void BannerController::RefreshBanner(float delay) {
    // Dropping the waiting call first makes several requests in a row end in one refresh, timed
    // from the last.
    CancelCalls(&BannerController::RefreshBanner);
    CallAfter(delay, &BannerController::RefreshBanner);
}

void BannerController::HandleBoardShow(BoardManager::Board board) {
    // A hide left over from HandleBannerDisplay would otherwise take the banner off the new board
    // up to 0.15 seconds later.
    CancelCalls(&BannerController::HideBanner);
    ShowOrHide(board);
}

void BannerController::ShowOrHide(BoardManager::Board board) {
    if (!CanShowBanner(board)) return HideBanner();
    auto* bridge = TQPluginsBinding::Instance();
    bannerIsShown = bridge && bridge->ShowBanner();
    if (!bannerIsShown) HideBackground();
}

void BannerController::HideBanner() {
    bannerIsShown = false;
    if (auto* bridge = TQPluginsBinding::Instance()) bridge->HideBanner();
    HideBackground();
}

void BannerController::HandleBannerDisplay() {
    const auto* boards = BoardManager::Instance();
    // The banner can arrive after the player has moved to a board without one. The strip then goes
    // at once and the banner shortly after.
    if (boards && CanShowBanner(boards->CurrentBoard())) return ShowBackground();
    HideBackground();
    CallAfter(0.15, &BannerController::HideBanner);
}

void BannerController::ShowBackground() {
    // From the initial -1 the first call of either kind goes through; after that a repeated call
    // changes nothing.
    if (std::exchange(isBackgroundShowed, 1) == 1) return;
    if (showBannerBackground && BGImageAnim) BGImageAnim->Show();
}

void BannerController::HideBackground() {
    if (std::exchange(isBackgroundShowed, 0) == 0) return;
    if (BGImageAnim) BGImageAnim->Hide();
}

DESCRIBE(BannerController, Component) {
    FIELDS(boardsWithBanner, bannerBG, editorBannerTest, showBannerBackground);
}
