/*
 * Checks which board is seen, what listeners are told of it, and who receives a press of the back
 * key. The board tests drive the manager with normal switches, queued boards and ad breaks, and
 * compare a shared log of events. The key tests let close buttons write into one string, so it
 * shows both who was pressed and in which order. Static flags of other screens can hold a press
 * back. Presses also depend on time, so the tests run the clock between them.
 */
#include <gmock/gmock.h>

#include "engine/core/Journal.h"
#include "engine/device/Java.h"
#include "engine/ui/Button.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BackButtonHandler.h"
#include "game/core/ui/GetButtonDelay.h"
#include "game/core/ui/QuestionPopup.h"
#include "game/economy/offers/FortuneWheelPopup.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "sdk/foundation/localization/Label.h"
#include "sdk/tester_menu/document/TesterGUIDocumentHandler.h"
#include "tests/support/Boards.h"
#include "tests/support/RemoteConfig.h"

using namespace engine;
using Board = BoardManager::Board;
using Quorvane::TesterGUI::TesterGUIDocumentHandler;
using testing::ElementsAre;

namespace {

/// A close button of 100 x 100 units that writes its name down when pressed.
Button* CloseButton(const char* name, SceneObject* parent, std::string& pressed) {
    auto* button = Element(name, parent).Size(100, 100).With<Button>();
    button->clicked.Subscribe([&pressed, name] { pressed += name; });
    return button;
}

// Both events go into one list, which makes their order relative to each other visible. The
// handlers share ownership of it, so it stays alive as long as either the test or a subscription
// holds it.
std::shared_ptr<std::vector<std::string>> Told(const Boards& boards) {
    auto told = std::make_shared<std::vector<std::string>>();
    boards.manager->OnBoardHide.Subscribe([told](Board board) { told->push_back("-" + NameOf(board)); });
    boards.manager->OnBoardShow.Subscribe([told](Board board) { told->push_back("+" + NameOf(board)); });
    return told;
}

}  // namespace

TEST(BoardManager, ShowsOneBoardAfterAnotherAndTellsOfIt) {
    const Boards boards({Board::playMenu, Board::settings, Board::levelSelect});
    const auto told = Told(boards);
    boards.manager->ShowBoard(Board::playMenu);
    boards.manager->ShowAsNextBoard(Board::levelSelect);
    boards.manager->ShowBoard(Board::settings);  // the queued one follows at once
    // Settings is shown and hidden within one call, as the queue is served straight away. The
    // first hide names none, because no board was up before.
    EXPECT_THAT(*told, ElementsAre("-none", "+playMenu", "-playMenu", "+settings", "-settings", "+levelSelect"));
    EXPECT_TRUE(boards.manager->CurrentBoardIs(Board::levelSelect, true));
    boards.manager->HideControlls();
    // The second argument also asks for the controls to be shown; the board itself is still the
    // current one.
    EXPECT_FALSE(boards.manager->CurrentBoardIs(Board::levelSelect, true));

    boards.manager->ShowBoard(Board::rateMe);  // has no board
    // Asking for a board that does not exist must leave the current one in place.
    EXPECT_TRUE(boards.manager->CurrentBoardIs(Board::levelSelect));
}

TEST(BoardManager, SwitchedInTheMiddleOfAMoveTheLastBoardStands) {
    const Boards boards({Board::playMenu, Board::settings});
    // A switch every 0.15 s cuts into moves that are still running. Leftovers of an older move
    // could shift the last board or switch it off, so its position and both active states are
    // checked after everything has settled.
    for (Board board : {Board::playMenu, Board::settings, Board::playMenu, Board::settings, Board::playMenu}) {
        boards.manager->ShowBoard(board);
        RunFor(0.15);
    }
    RunFor(2.2);
    EXPECT_EQ(boards.Panel(Board::playMenu)->Host()->LocalPosition(), Vector3::Zero);
    EXPECT_TRUE(boards.Panel(Board::playMenu)->Host()->IsActive());
    EXPECT_FALSE(boards.Panel(Board::settings)->Host()->IsActive());
}

TEST(BoardManager, AnAdBreakLiesOverTheBoard) {
    const Boards boards({Board::playMenu, Board::resultPage, Board::adBreak});
    boards.manager->ShowBoard(Board::resultPage);
    // Lets the opening move finish. The page is then still when the break begins, and the check
    // after the break shows that it did not play its move again.
    RunFor(2.2);
    const auto told = Told(boards);
    boards.manager->ShowAdBreakBoard();
    EXPECT_TRUE(BackButtonHandler::IsWaitingScreen);
    EXPECT_TRUE(boards.IsSeen(Board::adBreak) && boards.IsSeen(Board::resultPage));
    boards.manager->HideAdBreakBoard();
    EXPECT_FALSE(boards.IsSeen(Board::adBreak));
    EXPECT_FALSE(boards.Panel(Board::resultPage)->IsAnimating());
    EXPECT_THAT(*told, ElementsAre("-resultPage", "+adBreak", "-adBreak", "+resultPage"));

    boards.manager->HideControlls();
    boards.manager->ShowAdBreakBoard();
    boards.manager->HideAdBreakBoard();
    // Controls hidden before the break must not be brought back by its end.
    EXPECT_FALSE(boards.manager->CurrentBoardIs(Board::resultPage, true)) << "the page comes back as it was";
}

TEST(BoardManager, ABoardThatComesWithinAnAdBreakStays) {
    const Boards boards({Board::gamePlay, Board::resultPage, Board::adBreak});
    boards.manager->ShowBoard(Board::gamePlay);
    boards.manager->ShowAdBreakBoard();
    // The result page replaces the board under the break and ends the break's own board too. The
    // late call to hide the break must then not restore the gameplay board it once covered.
    boards.manager->ShowBoard(Board::resultPage);
    EXPECT_FALSE(boards.IsSeen(Board::gamePlay) || boards.IsSeen(Board::adBreak));
    boards.manager->HideAdBreakBoard();
    EXPECT_TRUE(boards.manager->CurrentBoardIs(Board::resultPage));
}

TEST(BoardManager, WithoutAnAdBreakBoardTheWaitingScreenSpeaksOfIt) {
    Boards boards({Board::playMenu});
    const Element waiting = Element("Waiting", boards).Full();
    auto* label = Element("Text", waiting).With<Quorvane::UI::Label>();
    label->SetLocalizedStringKey("wait_a_moment");
    // A second manager takes over the boards of the first and adds the waiting screen, which was
    // not among the boards asked for above.
    auto* manager = Placed<BoardManager>(SceneObject::Create("More"), [&](BoardManager& all) {
        all.boards = boards.manager->boards;
        all.boards[size_t(Board::waitForPM)] = static_cast<SceneObject*>(waiting)->Add<BoardAnim>();
    });
    manager->ShowBoard(Board::playMenu);
    manager->ShowAdBreakBoard();
    EXPECT_EQ(label->LocalizedStringKey(), "ad_break");
    EXPECT_TRUE(boards.IsSeen(Board::playMenu));
    manager->ShowBoard(Board::waitForPM);
    // The label was changed for the ad break, so an ordinary wait has to get its own text back.
    EXPECT_EQ(label->LocalizedStringKey(), "wait_a_moment");
}

TEST(BoardAnim, LeavesOutWhatTheLiveOpsModeHides) {
    const Boards boards({Board::gamePlay});
    BoardAnim* board = boards[Board::gamePlay];
    auto* levels = Element("Levels", board->Host()).Size(100, 100).With<GuiRectAnim>();
    // The lists contain a null entry on purpose: showing and hiding must step over it.
    board->controllsAnims = board->liveOpsHideAnims = {levels, nullptr};
    board->Show();
    EXPECT_TRUE(levels->show);
    board->Hide();
    // Set while the board is hidden, so the next Show has to look at the mode anew. The board
    // itself still appears, just without its levels.
    GameManager::liveOps = true;
    board->Show();
    EXPECT_FALSE(levels->show);
    EXPECT_TRUE(boards.IsSeen(Board::gamePlay));
}

TEST(BoardManager, ASecondBackPressQuits) {
    const Boards boards({Board::playMenu, Board::settings});
    boards.manager->ShowBoard(Board::settings);
    const uint64_t start = Journal::Mark();
    PressBack();
    // The settings board is up, so this press must neither leave a message nor count as the first
    // of two.
    EXPECT_FALSE(Journal::Has("runOnUiThread"));
    boards.manager->ShowBoard(Board::playMenu);
    std::string pressed;
    CloseButton("offer", boards, pressed)->Host()->Add<BackButtonHandler>();
    // A handler ignores presses shortly after it appears, so the offer needs this time before it
    // can answer.
    RunFor(0.5);
    PressBack();
    RunFor(0.5);
    EXPECT_EQ(pressed, "offer");
    EXPECT_FALSE(Journal::Has("Toast.makeText", start)) << "the press was for the offer over the menu";
    // The offer has had its press and no longer takes this one, which therefore reaches the menu
    // and brings the message.
    PressBack();
    RunFor(0.1);
    EXPECT_TRUE(Journal::Has("Toast.makeText", start));
    // With the 0.1 s before, 2.1 s have passed since the message, which is too long to count as a
    // second press. The later gap of 1.5 s is short enough and quits.
    RunFor(2);
    PressBack();  // too late: asks again
    EXPECT_TRUE(boards.manager);
    EXPECT_TRUE(Loop::IsRunning());
    RunFor(1.5);
    PressBack();
    EXPECT_FALSE(Loop::IsRunning());
}

TEST(BackButtonHandler, PressesTheCloseButtonOfTheScreenOpenedLast) {
    const Screen screen;
    std::string pressed;
    auto* first = CloseButton("first ", screen, pressed);
    auto* second = CloseButton("second ", screen, pressed);
    first->Host()->Add<BackButtonHandler>();
    second->Host()->Add<BackButtonHandler>();
    PressBack();  // too early after they appeared
    EXPECT_EQ(pressed, "");
    RunFor(0.5);
    QuestionPopup::IsShowed = true;
    PressBack();
    EXPECT_EQ(pressed, "") << "a popup lies over them";
    QuestionPopup::IsShowed = false;
    FortuneWheelPopup::IsShowed = true;  // has no close button while it turns
    PressBack();
    EXPECT_EQ(pressed, "");
    FortuneWheelPopup::IsShowed = false;
    TesterGUIDocumentHandler::isVisible = true;
    PressBack();
    EXPECT_EQ(pressed, "") << "the key closes the menu for testers";
    TesterGUIDocumentHandler::isVisible = false;
    // A locked button on top blocks the press; it is not handed down to the first screen.
    second->interactable = false;
    PressBack();
    EXPECT_EQ(pressed, "");
    second->interactable = true;
    PressBack();
    // Right after a click the press is lost for the first screen as well, so one quick double
    // press cannot close two screens.
    PressBack();  // too early after the click
    EXPECT_EQ(pressed, "second ");
    RunFor(0.5);
    BackButtonHandler::IsWaitingScreen = true;
    PressBack();
    EXPECT_EQ(pressed, "second ");
    BackButtonHandler::IsWaitingScreen = false;
    PressBack();
    // The second handler has been served, so the turn passes to the one opened before it.
    EXPECT_EQ(pressed, "second first ");
}

TEST(BackButtonHandler, ReachesThePageOverABoardThatComesBack) {
    const Boards boards({Board::settings, Board::waitForPM});
    boards.manager->ShowBoard(Board::settings);
    std::string pressed;
    CloseButton("board", boards[Board::settings]->Host(), pressed)->Host()->Add<BackButtonHandler>();
    CloseButton("page", boards, pressed)->Host()->Add<BackButtonHandler>();
    boards.manager->ShowBoard(Board::waitForPM);  // a video
    // Coming back makes the board's handler the newest one. By age alone it would get the press,
    // but the page lies over the board and has to come first.
    boards.manager->ShowBoard(Board::settings);
    RunFor(0.5);
    PressBack();
    EXPECT_EQ(pressed, "page");
}

TEST(BackButtonHandler, AnAlternativeStandsInForAClosedScreen) {
    const Screen screen;
    std::string pressed;
    auto* usual = CloseButton("usual ", screen, pressed);
    auto* other = CloseButton("other ", screen, pressed);
    auto* handler = usual->Host()->Add<BackButtonHandler>();
    // The alternative was added later and would normally go first. While the handler it stands in
    // for is still open it must hold back, and it gets its turn after that one's click.
    Placed<BackButtonHandler>(other->Host(), [&](BackButtonHandler& one) { one.itsAlternativeFor = {handler}; });
    RunFor(0.5);
    PressBack();
    EXPECT_EQ(pressed, "usual ");
    RunFor(0.5);
    PressBack();
    EXPECT_EQ(pressed, "usual other ");
}

TEST(GetButtonDelay, LocksItsButtonForAWhile) {
    ProvideRemoteValues({{"_GAME_END_GET_BUTTON_DELAY", "3"}});
    TQPluginsBinding::isInReview = false;
    const Screen screen;
    Element element = Element("Get", screen).Size(200, 100);
    auto* button = element.With<Button>();
    Element content = Element("Countdown", element);
    auto* timer = Element("Seconds", content).With<UiText>();
    Placed<GetButtonDelay>(element, [&](GetButtonDelay& delay) {
        delay.content = static_cast<SceneObject*>(content);
        delay.timer = timer;
    });
    // With game time standing still, a countdown on scaled time would not end; the button must be
    // unlocked by real time.
    Clock::SetTimeScale(0);  // as after the last shot of a slingshot
    std::string seen = timer->Text();
    // Adds the text whenever it differs from the last character noted, so 3, 2, 1 becomes "321".
    // This works for single digits and needs a text at the start. The limit of 5 s keeps a lock
    // that stays from hanging the test.
    for (; !button->interactable && Clock::RealTime() < 5; RunFrames(1))
        if (timer->Text() != seen.substr(seen.size() - 1)) seen += timer->Text();
    EXPECT_EQ(seen, "321");
    // The button opens about a quarter of a second after the 3 seconds have been counted.
    EXPECT_NEAR(Clock::RealTime(), 3.25, 0.1);
    EXPECT_FALSE(static_cast<SceneObject*>(content)->IsActive());
}
