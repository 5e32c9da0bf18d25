/*
 * Checks the tablet on which the player draws a line that becomes the ramp. A drag is cut into
 * parts of fixed length, the parts are counted against a limit, and their angles tilt the ramp's
 * nested pieces. The line is also stored as text, so it can return after a lost run, on the next
 * level or from damaged settings. Tests draw through a simulated finger or pass in a stored line,
 * then compare the counter and the tilts.
 */
#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "engine/render/Camera.h"
#include "engine/storage/SettingsStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiText.h"
#include "game/core/levels/LevelSelectController.h"
#include "game/vehicles/drawn_ramp/DrawedRampController.h"
#include "game/vehicles/drawn_ramp/LineCreator.h"
#include "tests/support/Boards.h"
#include "tests/support/SmallEconomy.h"

using namespace engine;

namespace {

/// A tablet over the whole screen with one canvas unit for each pixel, and the ramp behind it.
/// Parts are 50 long; the pen is its own tip and begins at the middle.
struct Tablet {
    LineCreator* lines;

    // The text and the flag must both be set before LineCreator starts, since the line is restored
    // then. Without an argument neither is touched, so whatever an earlier tablet left behind
    // applies.
    explicit Tablet(const std::string& storedLine = "") {
        GameManager::Instance()->SetAttemptsCounter(1);
        if (!storedLine.empty()) {
            SettingsStore::SetText("SavedLastLines", storedLine);
            LineCreator::RevertLastLinesAndCreateIt = true;
        }
        SceneObject::Create("Camera")->Add<Camera>()->Host()->tag = "MainCamera";
        PlaceRamp();
        lines = Placed<LineCreator>(SceneObject::Create("Tablet"), [&](LineCreator& made) { Furnish(made); });
        RunFrames(1);
    }

    /// Straight on from where the pen stands.
    void Draw(Vector2 direction, int length, void (LineCreator::*begin)() = &LineCreator::PointerDown) const {
        Finger finger;
        finger.At(540, 960).Down();
        (lines->*begin)();
        // The finger moves in steps of 10 pixels, so a part of 50 fills up over several moves as
        // it would in a real drag.
        for (int way = 0; way <= length; way += 10)
            finger.MoveTo(540 + direction.x * float(way), 960 + direction.y * float(way));
        lines->PointerUp();
        finger.Up();
    }
    /// Another level, picked from the list, comes in place of this one.
    void LoadNextLevel() {
        Destroy(ramp);
        // The frame lets the old ramp disappear before its successor is placed, so the event finds
        // the new one alone.
        RunFrames(1);
        PlaceRamp();
        LevelSelectController::LevelLoadedEvent.Raise("Next", true, {});
    }
    std::string Count() const { return lines->chunksText->Text(); }
    /// Of the pieces that are shown, in degrees.
    std::string Tilts() const {
        // Starts at the first child, so the ramp's own piece is not listed; a line of three parts
        // gives two numbers. An empty text means that no child is shown.
        std::string tilts;
        for (SceneObject* piece = ramp->Child(0); piece && piece->IsActive(); piece = piece->Child(0))
            tilts += std::to_string(RoundToInt(piece->Angles().x)) + " ";
        return tilts;
    }

private:
    // Runs as a member initialiser, before the constructor's body, which already needs the opened
    // game and its GameManager.
    static Screen OpenScreen() {
        SmallEconomy().Open();
        return Screen();
    }
    void PlaceRamp() {
        ramp = SceneObject::Create("Ramp");
        SceneObject* piece = ramp;
        for (int i = 0; i < 12; ++i) piece = SceneObject::Create("Piece", piece);
        // 13 is the ramp itself plus the 12 pieces nested below it.
        ramp->Add<DrawedRampController>()->partsCount = 13;
    }
    void Furnish(LineCreator& made) {
        UiRect* part = Element("Part", screen).Size(12, 50);
        // The pivot at the bottom centre makes a part turn about its beginning, and the end marker
        // is anchored to the top centre, where the next part joins on.
        part->SetPivot({0.5f, 0});
        UiRect* end = Element("End", part->Host()).Size(1, 1);
        end->SetAnchors({0.5f, 1}, {0.5f, 1});
        made.linePart = part->Host()->Add<LinePart>();
        made.linePart->endPos = end;
        made.canvas = screen.canvas;
        made.handPointer = Element("Pen", screen).Size(1, 1).Rect();
        made.handPointerDeltaPos = {};
        made.maxPartHeight = 50;
        made.trashButton = Element("Trash", screen).With<Button>();
        made.undoButton = Element("Undo", screen).With<Button>();
        made.chunksText = Element("Count", screen).With<UiText>();
    }

    Screen screen = OpenScreen();
    SceneObject* ramp;
};

constexpr Vector2 Up(0, 1), Right(1, 0);

}  // namespace

TEST(Tablet, FullPartsStayAndTiltTheRamp) {
    Tablet tablet;
    EXPECT_EQ(tablet.Count(), "0/8");
    tablet.Draw(Right, 40);
    EXPECT_EQ(tablet.Count(), "0/8") << "too short";
    EXPECT_FALSE(tablet.lines->undoButton->interactable);
    // 130 pixels hold two parts of 50; the remaining 30 are dropped when the finger lifts.
    tablet.Draw(Right, 130);
    EXPECT_EQ(tablet.Count(), "2/8");
    tablet.Draw(Up, 70);
    EXPECT_EQ(tablet.Count(), "3/8") << "the line goes on";
    EXPECT_EQ(tablet.Tilts(), "90 0 ") << "the ramp's own piece counts, too";
    tablet.lines->Undo();
    EXPECT_EQ(tablet.Count(), "2/8");
    tablet.lines->ResetLine();
    EXPECT_EQ(tablet.Count(), "0/8");
    EXPECT_FALSE(tablet.lines->trashButton->interactable);
}

TEST(Tablet, EveryLevelThatIsLoadedGetsTheDrawnRamp) {
    Tablet tablet;
    EXPECT_EQ(tablet.Tilts(), "") << "nothing is drawn";
    tablet.Draw(Up, 170);
    const std::string drawn = tablet.Tilts();
    // 170 pixels made three parts, so there are two tilts to carry over to the new ramp.
    tablet.LoadNextLevel();
    EXPECT_EQ(tablet.Tilts(), drawn);
}

TEST(Tablet, VideosAllowMoreParts) {
    Tablet tablet;
    // 700 pixels would be 14 parts, but the line stops at the limit of 8. One video raises it to
    // 9, and the next drag adds just that one part.
    tablet.Draw(Right, 700);
    EXPECT_EQ(tablet.Count(), "8/8");
    tablet.lines->TabletChunkVideoSucces();
    tablet.Draw(Right, 700);
    EXPECT_EQ(tablet.Count(), "9/9");
    EXPECT_EQ(SettingsStore::GetInt("VideoChunkCount", 0), 1);
}

TEST(Tablet, ALostRunKeepsTheLineAndAWonOneClearsIt) {
    Tablet().Draw(Right, 170);
    GameManager::Instance()->StartGameplay();
    // The test stores no line itself: starting the gameplay must have saved the three parts and
    // asked for their return.
    EXPECT_EQ(Tablet().Count(), "3/8");
    GameManager::Instance()->StartGameplay();
    LineCreator::RevertLastLinesAndCreateIt = false;  // what goals do
    EXPECT_EQ(Tablet().Count(), "0/8");
}

TEST(Tablet, ReadsLinesOfAnyLanguage) {
    const struct {
        // The last number of a part is its angle and the ramp shows 360 minus it: 20.4 gives
        // 339.6, rounded to 340. A decimal comma reads like a point, and a part that cannot be
        // read lies flat at 0.
        const char* stored;
        const char* tilts;
    } cases[]{{"0;0;50;270#0;50;50;10.5#1;2;50;20.4", "350 340 "},
              {"0;0;50;270#0,5;50;50;10,4#1;2;50;20,4", "350 340 "},
              {"0;0;50;270#0;50;broken#1;2;50;20", "0 340 "}};
    for (const auto& [stored, tilts] : cases) {
        World::StartAfresh();
        Tablet tablet(stored);
        EXPECT_EQ(tablet.Count(), "3/8") << "a broken part still counts";
        EXPECT_EQ(tablet.Tilts(), tilts) << stored;
    }
}

// A negative number of videos leaves the basic limit of 8, and a huge one ends at 30. Stored parts
// beyond the limit are cut off, as with 40, while 28 stay and leave room for two more.
TEST(Tablet, KeepsDamagedValuesWithinALine) {
    const struct {
        int videos, storedParts;
        const char *count, *drawn;
    } cases[]{{-20, 1, "1/8", "8/8"}, {2000000000, 40, "30/30", "30/30"}, {2000000000, 28, "28/30", "30/30"}};
    for (const auto& [videos, storedParts, count, drawn] : cases) {
        World::StartAfresh();
        SettingsStore::SetInt("VideoChunkCount", videos);
        std::string line = "0;0;50;270";
        for (int i = 1; i < storedParts; ++i) line += "#0;0;50;270";
        Tablet tablet(line);
        EXPECT_EQ(tablet.Count(), count);
        tablet.Draw(Right, 700);
        EXPECT_EQ(tablet.Count(), drawn);
        GameManager::Instance()->StartGameplay();
        // Parts are joined by '#', so there is one more part than separators. stoi stops at the
        // slash and reads 30 from "30/30".
        EXPECT_EQ(std::ranges::count(LineCreator::SavedLastLines(), '#') + 1, std::stoi(drawn));
    }
}

// Pressing begins a new part and lifting drops it for being too short; the finished parts before
// it must survive that.
TEST(Tablet, ATapTakesNoPartAway) {
    Tablet tablet("0;0;50;270#50;0;50;270");
    tablet.lines->PointerDown();
    tablet.lines->PointerUp();
    EXPECT_EQ(tablet.Count(), "2/8");
    EXPECT_TRUE(tablet.lines->undoButton->interactable);
}
