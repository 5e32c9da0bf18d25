/*
 * Runs panels, an image fade and a row of folding panels through simulated frames, then checks
 * where they stand, which events they raise and which objects stay active. Panel builds a
 * component on a test canvas, with its fields set in the callback of Placed. Told subscribes to
 * the four events before the first Show, so their order can be compared as a list of words. Time
 * moves only through RunFor and RunFrames; 2.2 s is taken as enough for one full show or hide.
 */
#include <gmock/gmock.h>

#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/ui/Button.h"
#include "game/core/flow/GameManager.h"
#include "game/core/ui/BoardManager.h"
#include "game/core/ui/GuiImageAnim.h"
#include "game/core/ui/GuiRectSwitcher.h"
#include "tests/support/Boards.h"

using namespace engine;
using Direction = GuiRectAnim::AnimDirection;

namespace {

/// Writes down what a panel or image tells.
template <class Anim>
std::shared_ptr<std::vector<std::string>> Told(Anim* anim) {
    // Each lambda holds its own copy of the shared pointer, so the list stays valid for as long as
    // either the subscriptions or the test still need it.
    auto told = std::make_shared<std::vector<std::string>>();
    anim->OnShowStartEvent.Subscribe([told] { told->push_back("show"); });
    anim->OnShowEndEvent.Subscribe([told] { told->push_back("shown"); });
    anim->OnHideStartEvent.Subscribe([told] { told->push_back("hide"); });
    anim->OnHideEndEvent.Subscribe([told] { told->push_back("hidden"); });
    return told;
}

/// A panel of 200 x 100 units at (30, 40) on a canvas of 1080 x 1920.
GuiRectAnim* Panel(const Screen& screen, Direction direction = Direction::up, bool leavesByTheOtherSide = false) {
    return Placed<GuiRectAnim>(Element("Panel", screen).At(30, 40).Size(200, 100), [&](GuiRectAnim& anim) {
        anim.myDirection = direction;
        anim.useOppositeExitDirection = leavesByTheOtherSide;
        // Only the custom direction is expected to end at this offset: 30 + 70 gives the x of 100
        // in the table of hidden places. The four edge directions work out their places without
        // it.
        anim.hideOrDeltaPos = {70, 0};
    });
}

Vector3 Place(const Component* anim) {
    return anim->Host()->LocalPosition();
}

}  // namespace

TEST(GuiRectAnim, KeepsItsPlacesWhenTheWindowGrows) {
    const Screen screen;
    screen.canvas->Host()->Add<PanelsFollowScreen>();
    const Element element("Panel", screen);
    // Both anchors are the middle of the top edge, so the resting place moves up with the screen
    // while the offset from the anchor stays (0, -60).
    element.Rect()->SetAnchors({0.5f, 1}, {0.5f, 1});
    element.Rect()->SetAnchorOffset({0, -60});
    auto* panel = Placed<GuiRectAnim>(element, [](GuiRectAnim& anim) { anim.hideImmediatelyAtCreation = true; });
    // These frames pass at the old size, so that the window grows around a panel that has already
    // been hidden. The next two let the new size reach it.
    RunFrames(2);
    Device::facts.screenSize = {1080, 2900};
    RunFrames(2);
    EXPECT_GT(element.Rect()->WorldCorners()[0].y, 2900) << "still beyond the edge";
    panel->Show();
    RunFor(3);
    EXPECT_EQ(element.Rect()->AnchorOffset(), Vector2(0, -60));
}

TEST(GuiRectAnim, SlidesInFromItsEdgeAndOutAgain) {
    const Screen screen;
    struct {
        Direction direction;
        Vector3 hidden;
    } const cases[] = {{Direction::up, {30, 40 + 0.51f * 2020}},
                       {Direction::down, {30, 40 - 0.51f * 2020}},
                       {Direction::right, {30 + 0.51f * 1280, 40}},
                       {Direction::left, {30 - 0.51f * 1280, 40}},
                       {Direction::custom, {100, 40}}};
    for (const auto& [direction, hidden] : cases) {
        GuiRectAnim* panel = Panel(screen, direction);
        const auto told = Told(panel);
        panel->Show();
        // No frame has run since Show, so the panel must already stand at its hidden place when
        // the call returns.
        EXPECT_LT(Distance(Place(panel), hidden), 0.01f) << NameOf(direction);
        RunFor(0.1);
        EXPECT_TRUE(panel->IsAnimating());
        RunFor(2.1);
        EXPECT_FALSE(panel->IsAnimating());
        // The resting place is compared exactly, as the move has to end on it without a remainder.
        // The hidden places are products of floats and get a tolerance.
        EXPECT_EQ(Place(panel), Vector3(30, 40));
        panel->Hide();
        RunFor(2.2);
        EXPECT_LT(Distance(Place(panel), hidden), 0.01f) << NameOf(direction);
        EXPECT_THAT(*told, testing::ElementsAre("show", "shown", "hide", "hidden"));
    }
}

TEST(GuiRectAnim, MovesWhileTheGameStandsStill) {
    const Screen screen;
    // With the time scale at 0 game time stands still, so the panel can only arrive if its move is
    // driven by unscaled time.
    Clock::SetTimeScale(0);
    GuiRectAnim* panel = Panel(screen);
    panel->Show();
    RunFor(2.2);
    EXPECT_EQ(Place(panel), Vector3(30, 40));
}

TEST(GuiRectAnim, TurnsRoundInTheMiddleOfAMove) {
    const Screen screen;
    GuiRectAnim* panel = Panel(screen);
    const auto told = Told(panel);
    std::string ended;
    // Each callback belongs to its own call. Hide drops the one given here and the second Show
    // drops that of Hide, so only "shown again " is written. The events behave alike: a move that
    // was broken off raises its start but no end.
    panel->Show([&] { ended += "shown "; });
    RunFor(0.5);
    const float onTheWay = Place(panel).y;
    panel->Hide([&] { ended += "hidden "; });
    // Hide has to begin from where the panel is at that moment. A jump to the resting place, y =
    // 40, would show here before the next frame.
    EXPECT_EQ(Place(panel).y, onTheWay);
    RunFor(0.3);
    EXPECT_GT(Place(panel).y, onTheWay);
    panel->Show([&] { ended += "shown again "; });
    RunFor(2.2);
    EXPECT_EQ(Place(panel), Vector3(30, 40));
    EXPECT_EQ(ended, "shown again ");
    EXPECT_THAT(*told, testing::ElementsAre("show", "hide", "show", "shown"));

    // The panel already stands, so the callback must run inside the call; no frame passes before
    // the check.
    panel->Show([&] { ended += "at once"; });
    EXPECT_EQ(ended, "shown again at once");
}

TEST(GuiRectAnim, LeavesByTheOtherSideAndComesBackFromItsOwn) {
    const Screen screen;
    // Comes in from below and leaves at the top. With the 1030.2 units of way, it starts from 40 -
    // 1030.2 = -990.2 and ends at 40 + 1030.2 = 1070.2, which the rounded limits of -900 and 1000
    // tell apart.
    GuiRectAnim* panel = Panel(screen, Direction::down, true);
    panel->Show();
    RunFor(2.2);
    panel->Hide();
    RunFor(2.2);
    EXPECT_GT(Place(panel).y, 1000);
    panel->Show();
    EXPECT_LT(Place(panel).y, -900);
    RunFor(2.2);
    panel->HideImmediately();
    RunFrames(1);
    EXPECT_GT(Place(panel).y, 1000);  // not on its way across the screen
    EXPECT_FALSE(panel->IsAnimating());
}

TEST(GuiRectAnim, ItsButtonWorksOnlyWhileItStands) {
    const Screen screen;
    Element element = Element("Panel", screen).Size(200, 100);
    auto* button = element.With<Button>();
    auto* panel = element.With<GuiRectAnim>();
    auto* follower = Panel(screen);
    // Show and hide are passed on to the related panels. The empty entry makes sure that the walk
    // through the list steps over null.
    panel->relatedRectAnims = {follower, nullptr};
    panel->disableObjectOnHide = follower->disableObjectOnHide = true;

    panel->Show();
    // The button is off from the start of the move and comes back only on arrival, so a moving
    // panel can't be pressed.
    EXPECT_FALSE(button->interactable);
    RunFor(2.2);
    EXPECT_TRUE(button->interactable);
    EXPECT_TRUE(follower->show);
    panel->HideImmediately();
    EXPECT_FALSE(button->interactable);
    EXPECT_FALSE(panel->Host()->IsActive());
    EXPECT_FALSE(follower->Host()->IsActive());
    // The host was switched off by the hide, so showing has to switch both objects on again as
    // well as put them in place.
    panel->ShowImmediately();
    EXPECT_TRUE(button->interactable);
    EXPECT_TRUE(follower->Host()->IsActive());
    EXPECT_EQ(Place(follower), Vector3(30, 40));
}

TEST(GuiRectAnim, LetsTheFingerThroughOnItsWayOut) {
    const Screen screen;
    int behind = 0;
    Element("Behind", screen).Full().With<Button>()->clicked.Subscribe([&] { ++behind; });
    // Created after the full-size button, the panel lies over it and takes the first click.
    GuiRectAnim* panel = Panel(screen);
    panel->Host()->Add<UiImage>();
    panel->ShowImmediately();
    Click(panel);
    EXPECT_EQ(behind, 0);
    panel->Hide();
    // No frame has passed since Hide, so the panel has to let touches through from the very start
    // of its way out, not only once it has gone.
    Click(panel);
    EXPECT_EQ(behind, 1);
    panel->ShowImmediately();
    Click(panel);
    EXPECT_EQ(behind, 1);
}

TEST(GuiRectAnim, ADelayedShowIsTakenBackByAHide) {
    const Screen screen;
    Placed<GameManager>(SceneObject::Create("Game"), [](GameManager& game) { game.SetEnabled(false); });
    GuiRectAnim* panel = Panel(screen);
    panel->Show(1.5f);
    RunFor(1);
    EXPECT_FALSE(panel->show);
    // Must cancel the pending show. One more second makes 2 s since the call, beyond its delay of
    // 1.5 s, and the panel still isn't shown.
    panel->Hide();
    RunFor(1);
    EXPECT_FALSE(panel->show);
    panel->Show(1.5f);
    RunFor(1.6);
    EXPECT_TRUE(panel->show);
}

TEST(GuiRectAnim, IsOffWithoutACanvas) {
    SceneObject* lost = SceneObject::Create("Lost");
    // A panel that finds no canvas above it switches its host off and writes the host's name to
    // the journal, even though Show is called.
    lost->Add<GuiRectAnim>()->Show();
    EXPECT_FALSE(lost->IsActive());
    EXPECT_TRUE(Journal::Has("canvas==null Lost"));
}

TEST(GuiImageAnim, FadesBetweenItsColourAndNone) {
    const Screen screen;
    Element element = Element("Dimmer", screen).Full();
    auto* image = element.With<UiImage>();
    // The colour has to be set before the fade is created, because this alpha of 0.8 is what a
    // full show returns to.
    image->color = {0, 0, 0, 0.8f};
    auto* fade = Placed<GuiImageAnim>(element, [](GuiImageAnim& anim) { anim.hideImmediatelyAtCreation = true; });
    const auto told = Told(fade);
    EXPECT_EQ(image->color.a, 0);
    EXPECT_FALSE(image->IsEnabled());

    fade->Show();
    RunFor(0.4);
    const float onTheWay = image->color.a;
    EXPECT_GT(onTheWay, 0);
    fade->Hide();
    RunFor(0.2);
    EXPECT_LT(image->color.a, onTheWay);
    fade->Show();
    RunFor(2.2);
    EXPECT_FLOAT_EQ(image->color.a, 0.8f);
    // Ends the fade without a frame in between, switches the image off and still raises both the
    // start and the end event.
    fade->HideImmediately();
    EXPECT_FALSE(image->IsEnabled());
    EXPECT_THAT(*told, testing::ElementsAre("show", "hide", "show", "shown", "hide", "hidden"));

    fade->SetColor({1, 0, 0, 0.02f});  // so faint that it has arrived at once
    fade->Show();
    RunFrames(1);
    EXPECT_FALSE(fade->IsAnimating());
}

TEST(GuiRectSwitcher, FoldsItsPanelsIntoOnePoint) {
    const Screen screen;
    SceneObject* list = Element("List", screen);
    std::vector<GuiRectAnim*> panels;
    std::vector<SceneObject*> entries;
    for (int i = 0; i < 4; ++i) {
        entries.push_back(Element("Entry", list).At(0, float(i) * -100));
        panels.push_back(Placed<GuiRectAnim>(Element("Panel", entries.back()),
                                             [](GuiRectAnim& anim) { anim.myDirection = Direction::custom; }));
    }
    // Switched off before the switcher is created, so that the switcher counts three entries. The
    // folded offsets are 100 for each place among the active ones: 100, 200 and, for the last
    // entry, 300 instead of 400.
    entries[2]->SetActive(false);
    auto* switcher = Placed<GuiRectSwitcher>(list, [](GuiRectSwitcher& all) { all.defaultValue = true; });
    RunFrames(2);
    EXPECT_EQ(Place(panels[3]), Vector3(0, 0));

    switcher->SwitchToggle();
    RunFor(2.2);
    EXPECT_EQ(Place(panels[0]), Vector3(0, 100));
    EXPECT_EQ(Place(panels[1]), Vector3(0, 200));
    EXPECT_EQ(Place(panels[3]), Vector3(0, 300));  // the entry that is off leaves no gap
    switcher->SwitchToggle();
    // Unfolding gives the panels different speeds: the first gets 0.7 and the last a lower one
    // than the second. The wait is therefore 3 s and not the usual 2.2.
    EXPECT_FLOAT_EQ(panels[0]->speed, 0.7f);
    EXPECT_LT(panels[3]->speed, panels[1]->speed);
    RunFor(3);
    EXPECT_EQ(Place(panels[3]), Vector3(0, 0));
}
