/*
 * Tests that settings keep their type and exact value, and that they survive the ways a program
 * can end. Most tests change values, let some time or an event pass, then kill the process and
 * start again, so that what is read afterwards must come from the file. Others put damaged content
 * or a folder where the file belongs, to see what is saved from it.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <limits>

#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/scene/Component.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

std::string StorePath() {
    return Paths::Root() + "/settings";
}

/// The system ends the process and the player starts the game again.
void DieAndStartAgain() {
    // Kill has to come before the restart, so that changes not yet saved are lost instead of being
    // written by an orderly end.
    SettingsStore::Kill();
    World::Restart();
}

// Each callback leaves its own key, so a test can tell after a restart which of them ran and were
// still saved.
struct LastWords : Component {
    void OnPause(bool paused) override { SettingsStore::SetInt("paused", paused); }
    void OnQuit() override { SettingsStore::SetInt("quit", 1); }
    void OnDestroy() override { SettingsStore::SetInt("destroyed", 1); }
};

}  // namespace

TEST(SettingsStore, AnotherTypeReadsAsTheDefaultAndStays) {
    SettingsStore::SetInt("coins", 7);
    EXPECT_EQ(SettingsStore::GetText("coins", "none"), "none");
    EXPECT_EQ(SettingsStore::GetFloat("coins", 0.5f), 0.5f);
    EXPECT_EQ(SettingsStore::GetInt("coins"), 7);
    SettingsStore::SetText("coins", "many");
    EXPECT_EQ(SettingsStore::GetInt("coins", -1), -1);
    EXPECT_TRUE(SettingsStore::Has("coins"));
    EXPECT_FALSE(SettingsStore::Has("gems"));

    const uint64_t mark = Journal::Mark();
    SettingsStore::SetText("coins", "many");
    // Setting a value that is already there still makes exactly one entry.
    EXPECT_EQ(Journal::Since(mark, {Journal::Kind::Store}).size(), 1u);
}

TEST(SettingsStore, KeepsEveryValueExactly) {
    const float tiny = std::numeric_limits<float>::denorm_min();
    // The file has one setting per line with tabs between its parts. Tabs and line breaks in a key
    // or text must therefore be escaped, and a written backslash followed by n must not come back
    // as a line break.
    SettingsStore::SetText("", "two\nlines\twith \\n and ü");
    SettingsStore::SetText("tab\tand\nline", "");
    SettingsStore::SetFloat("tiny", tiny);
    SettingsStore::SetFloat("minus", -0.1f);
    SettingsStore::SetInt("least", std::numeric_limits<int32_t>::min());
    ASSERT_TRUE(SettingsStore::Save());
    DieAndStartAgain();
    EXPECT_EQ(SettingsStore::GetText(""), "two\nlines\twith \\n and ü");
    EXPECT_TRUE(SettingsStore::Has("tab\tand\nline"));
    EXPECT_EQ(SettingsStore::GetFloat("tiny"), tiny);
    EXPECT_EQ(SettingsStore::GetFloat("minus"), -0.1f);
    EXPECT_EQ(SettingsStore::GetInt("least"), std::numeric_limits<int32_t>::min());
}

TEST(SettingsStore, AKilledProcessLosesOnlyTheLastMoment) {
    SceneObject::Create("Player")->Add<LastWords>();
    SettingsStore::SetInt("old", 1);
    RunFor(1);
    SettingsStore::SetInt("new", 1);
    // One second was enough for "old" to be saved without a call to Save; a tenth of a second is
    // too short for "new".
    RunFor(0.1);
    DieAndStartAgain();
    EXPECT_TRUE(SettingsStore::Has("old"));
    EXPECT_FALSE(SettingsStore::Has("new"));
    EXPECT_FALSE(SettingsStore::Has("destroyed"));
}

TEST(SettingsStore, LeavingQuittingAndSceneLoadsSave) {
    SceneObject::Create("Player")->Add<LastWords>();
    // OnPause sets its key while the program is leaving, so the save must come after the callbacks
    // to include it.
    Loop::SetAway(true);
    RunFrames(1);
    DieAndStartAgain();
    EXPECT_EQ(SettingsStore::GetInt("paused"), 1);

    SceneObject::Create("Player")->Add<LastWords>();
    Loop::Quit();
    RunFrames(1);
    DieAndStartAgain();
    EXPECT_TRUE(SettingsStore::Has("quit"));
    EXPECT_TRUE(SettingsStore::Has("destroyed"));

    SettingsStore::SetInt("before", 1);
    Scenes::Load("Next");
    RunFrames(1);
    DieAndStartAgain();
    EXPECT_TRUE(SettingsStore::Has("before"));
}

TEST(SettingsStore, DamageCostsOneLineAndAnUnreadableFileIsKept) {
    // The second line is damaged because "many" is no whole number, the third because it has no
    // parts. The lines around them are still read, including the last one, which has no line
    // break.
    Files::Write(StorePath(), "i\tcoins\t5\ni\tgems\tmany\nnonsense\nt\tname\tAnn");
    EXPECT_EQ(SettingsStore::GetInt("coins"), 5);
    EXPECT_EQ(SettingsStore::GetText("name"), "Ann");
    EXPECT_FALSE(SettingsStore::Has("gems"));
    EXPECT_TRUE(Journal::Has("line 3 of the settings is damaged"));
    EXPECT_EQ(Files::Length(StorePath() + ".broken"), Files::Length(StorePath()));

    World::StartAfresh();
    // Writing below the store's path turns that path into a folder, which cannot be read as
    // settings. It is moved aside with its content, and that frees the path for the save at the
    // end.
    Files::Write(StorePath() + "/no file", "");
    EXPECT_FALSE(SettingsStore::Has("coins"));
    EXPECT_TRUE(Files::Exists(StorePath() + ".broken/no file"));
    SettingsStore::SetInt("coins", 6);
    EXPECT_TRUE(SettingsStore::Save());
}

TEST(SettingsStore, AFailedSaveKeepsTheChangePending) {
    SettingsStore::SetInt("coins", 5);
    // A folder in the file's place makes the save fail. No setting is changed afterwards, so the
    // value can only arrive if the store tries again by itself in the time below.
    Files::CreateFolder(StorePath());
    EXPECT_FALSE(SettingsStore::Save());
    Files::DeleteFolder(StorePath());
    RunFor(10.5);
    DieAndStartAgain();
    EXPECT_EQ(SettingsStore::GetInt("coins"), 5);
}
