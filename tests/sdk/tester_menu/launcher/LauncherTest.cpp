/*
 * Opens the tester menu in two ways, by dragging a finger through screen corners and by clicking a
 * button of the game, and reads the outcome from the static TesterGUIDocumentHandler::isVisible.
 * The corner tests hand a sequence to StartSdk as a piece of JSON and then call Drag, whose places
 * use a y axis that grows upwards.
 */
#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/ui/Button.h"
#include "sdk/tester_menu/launcher/OpenTesterGUIButton.h"
#include "tests/sdk/tester_menu/Menu.h"

using namespace engine;
using Quorvane::TesterGUI::TesterGUIDocumentHandler;
using Quorvane::TesterGUI::Launcher::OpenTesterGUIButton;

namespace {

constexpr Vector2 topLeft{150, 1700}, bottomLeft{200, 400}, topRight{800, 1600}, bottomRight{850, 350},
    middle{500, 1000};

/// From the middle of the screen through these places.
void Drag(const std::vector<Vector2>& places) {
    Finger finger;
    finger.At(middle.x, middle.y).Down();
    for (Vector2 place : places) finger.MoveTo(place.x, place.y);
    finger.Up();
}

}  // namespace

TEST_F(Menu, OpensWhenOneDragVisitsTheCornersInOrder) {
    // Corners may be given by number or by name; 0 stands for the top left here, as the first case
    // shows.
    const std::string corners = R"("launcherConfiguration": {"sequence": [0, "BottomRight", "TopRight"]})";
    const struct {
        const char* what;
        std::vector<std::vector<Vector2>> drags;
        bool opens;
        std::string general = "";
    } cases[] = {
        {"in order", {{topLeft, bottomRight, topRight}}, true},
        {"through the middle", {{topLeft, middle, bottomRight, middle, topRight}}, true},
        {"resting in a corner", {{topLeft, {100, 1900}, bottomRight, topRight}}, true},
        {"after a wrong corner, from the first one on", {{topLeft, bottomLeft, topLeft, bottomRight, topRight}}, true},
        {"with a wrong corner between", {{topLeft, bottomLeft, bottomRight, topRight}}, false},
        {"too few", {{topLeft, bottomRight}}, false},
        {"in two drags", {{topLeft, bottomRight}, {topRight}}, false},
        {"switched off", {{topLeft, bottomRight, topRight}}, false, R"("disableTesterGUI": true)"},
    };
    // The two cases with a wrong corner differ by one place: topLeft, bottomLeft, topLeft,
    // bottomRight, topRight holds a full run from its second topLeft on, but without that second
    // visit the run is broken.
    for (const auto& one : cases) {
        SCOPED_TRACE(one.what);
        World::Restart();
        StartSdk(one.general, corners);
        for (const auto& drag : one.drags) Drag(drag);
        EXPECT_EQ(TesterGUIDocumentHandler::isVisible, one.opens);
        if (one.opens) Service().Hide();
    }
}

TEST_F(Menu, FollowsTheScreenWhenItTurns) {
    StartSdk("", R"("launcherConfiguration": {"sequence": ["TopLeft", "BottomRight", "TopRight"]})");
    // Set after the start, so the corners must follow the current size. The first place, 390 of
    // 2000 across and 810 of 1000 up, lies at 19.5% and 81%.
    Device::facts.screenSize = {2000, 1000};
    Drag({{390, 810}, {1610, 190}, {1610, 810}});
    EXPECT_TRUE(TesterGUIDocumentHandler::isVisible);
}

TEST_F(Menu, IgnoresCornersWhenTooFewAreConfigured) {
    StartSdk("", R"("launcherConfiguration": {"sequence": [0, 3]})");
    EXPECT_TRUE(Journal::Has("[TesterGUILauncherService] Not starting, sequence too short"));
    Drag({topLeft, bottomRight});
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
}

TEST_F(Menu, OpensWithAButtonOfTheGame) {
    StartSdk();
    SceneObject* object = SceneObject::Create("Open");
    auto* button = object->Add<Button>();
    object->Add<OpenTesterGUIButton>();
    RunFrames(1);
    EXPECT_FALSE(TesterGUIDocumentHandler::isVisible);
    button->clicked.Raise();
    EXPECT_TRUE(TesterGUIDocumentHandler::isVisible);
}
