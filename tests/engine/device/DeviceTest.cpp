/*
 * Sets up a simulated phone and checks what a game sees of it: language, stored data, package,
 * pages, absences, permissions and notifications. Facts and settings live in static state that the
 * tests write directly. Callbacks and due times need frames to run, while restarts and resets
 * decide which parts of that state remain.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/Notifications.h"
#include "engine/device/OnDisplay.h"
#include "engine/device/Permissions.h"
#include "engine/scene/Component.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "tests/support/Frames.h"

using namespace engine;

namespace {

struct Absence : Component {
    // Shared by the class, so a test clears it before it begins to listen.
    static inline std::string story;
    void OnPause(bool paused) override { story += paused ? "paused " : "resumed "; }
    void OnFocus(bool focused) override { story += focused ? "focused " : "unfocused "; }
};

}  // namespace

TEST(Device, NamesLanguageAndRegionOfTheLocale) {
    // Hyphen and underscore both separate the parts. For Chinese the script or region picks the
    // variant: "zh" is 6, "zh-SG" 40 and "zh-Hant-HK" 41. An unknown language gives -1 and no
    // name, but its region is still read.
    const struct {
        const char *locale, *language;
        int number;
        const char* region;
    } cases[] = {{"en-US", "English", 10, "US"},
                 {"pl_PL", "Polish", 27, "PL"},
                 {"vi", "Vietnamese", 39, ""},
                 {"zh", "Chinese", 6, ""},
                 {"zh-SG", "ChineseSimplified", 40, "SG"},
                 {"zh-Hant-HK", "ChineseTraditional", 41, "HK"},
                 {"hi-IN", "Hindi", 42, "IN"},
                 {"tlh-XX", "", -1, "XX"},
                 {"", "", -1, ""}};
    for (const auto& expected : cases) {
        Device::facts.locale = expected.locale;
        EXPECT_EQ(Device::SystemLanguage().name, expected.language) << expected.locale;
        EXPECT_EQ(Device::SystemLanguage().number, expected.number) << expected.locale;
        EXPECT_EQ(Device::Region(), expected.region) << expected.locale;
    }
}

TEST(Device, APhoneOutlivesItsProcesses) {
    const std::string file = Paths::Persistent() + "/file";
    Files::Write(file, "text");
    Device::facts.locale = "de-DE";
    SettingsStore::SetInt("saved", 1);
    // This restart keeps the settings written so far. The one below, with true, loses those
    // written since, while files and facts survive both. Reset removes settings and files and
    // restores the facts.
    Device::Restart();
    SettingsStore::SetInt("lost", 1);
    Device::Restart(true);
    EXPECT_TRUE(SettingsStore::Has("saved"));
    EXPECT_FALSE(SettingsStore::Has("lost"));
    EXPECT_TRUE(Files::Exists(file));
    EXPECT_EQ(Device::facts.locale, "de-DE");

    Device::Reset();
    EXPECT_FALSE(SettingsStore::Has("saved"));
    EXPECT_FALSE(Files::Exists(file));
    EXPECT_EQ(Device::facts.locale, "en-US");
}

TEST(Device, TakesItsNamesFromThePackage) {
    const std::string package = Paths::Root() + "/package";
    Files::Write(package + "/app.json", R"({"packageId": "com.demo.sixteen", "version": "2.0"})");
    Device::UsePackage(package);
    EXPECT_EQ(Device::facts.packageId, "com.demo.sixteen");
    EXPECT_EQ(Device::facts.version, "2.0");
    // The package file gives no product name, so this one does not come from it.
    EXPECT_EQ(Device::facts.productName, "Demo");
    Device::Reset();
    EXPECT_EQ(Device::facts.packageId, "com.demo.game");
}

TEST(Device, ShowsAPackedPageOverTheGame) {
    // The path of the picture follows the address: host, then page name with ".png". The query
    // after the question mark plays no part, so "terms?view=mobile" finds terms.png.
    const std::string package = Paths::Root() + "/package", picture = package + "/outside/pages/example.org/terms.png";
    Files::Write(picture, "");
    Device::UsePackage(package);
    Device::window.opensAddresses = true;
    Device::OpenUrl("https://example.org/terms?view=mobile");
    // Back to the defaults before the first assertion, which could leave the test early and let
    // the setting reach later tests.
    Device::window = {};
    ASSERT_EQ(OnDisplay::Items().size(), 1u);
    EXPECT_EQ(OnDisplay::Items()[0].picture, picture);
    OnDisplay::Items()[0].close();
    EXPECT_TRUE(OnDisplay::Items().empty());
}

TEST(Device, AVisitToAStoreIsAnAbsence) {
    SceneObject::Create("Player")->Add<Absence>();
    Absence::story.clear();
    RunFrames(1);
    // Losing focus counts as an absence only after an address has led out of the game, as it does
    // further down. Here no callback may come.
    Device::SetFocus(false);  // another window in front is none
    RunFrames(1);
    EXPECT_EQ(Absence::story, "");

    Device::SetFocus(true);
    Device::OpenUrl("market://details?id=com.demo.other");
    Device::SetFocus(false);
    RunFrames(2);
    Device::SetFocus(true);
    RunFrames(2);
    // Pause comes before the loss of focus, and on return resuming comes before the focus.
    EXPECT_EQ(Absence::story, "paused unfocused resumed focused ");
    EXPECT_TRUE(Journal::Has("Device.OpenUrl(\"market://details?id=com.demo.other\")"));
}

TEST(Permissions, AnswerOnTheDeviceThread) {
    std::string answers;
    // The sign after the name tells the thread: "+" on the device thread, "?" on another.
    const auto granted = [&](const std::string& name) { answers += name + (DeviceThread::IsCurrent() ? "+ " : "? "); };
    const auto denied = [&](const std::string& name) { answers += name + "- "; };
    Permissions::Decide("camera", false);
    // Nothing was decided about "notes", and it is granted; "camera" was refused beforehand.
    // Neither answer comes within the request itself.
    Permissions::Request("notes", granted, denied);
    Permissions::Request("camera", granted, denied);
    EXPECT_EQ(answers, "");
    RunFrames(1);
    EXPECT_EQ(answers, "notes+ camera- ");
}

TEST(Notifications, AreShownWhenTheirTimeHasCome) {
    Clock::SetUtc(DateTime::Of(2030, 1, 1, 12));
    // Fire times are local: 12:00 UTC is 14:00 here, so the first is due in 5 s and the second at
    // midnight, ten hours away.
    Clock::SetZone(2);
    Notifications::Schedule({.title = "soon", .fireTime = DateTime::Of(2030, 1, 1, 14, 0, 5)});
    Notifications::Schedule({.title = "later", .fireTime = DateTime::Of(2030, 1, 2)});
    EXPECT_EQ(Notifications::Pending().size(), 2u);
    RunFor(6);
    ASSERT_EQ(Notifications::Pending().size(), 1u);
    EXPECT_EQ(Notifications::Shown().front().title, "soon");
    // Clears what is on show and leaves the pending one, which the call further down removes.
    Notifications::CancelShown();
    EXPECT_TRUE(Notifications::Shown().empty());
    EXPECT_EQ(Notifications::Pending().front().title, "later");
    Notifications::CancelScheduled();
    EXPECT_TRUE(Notifications::Pending().empty());
}
