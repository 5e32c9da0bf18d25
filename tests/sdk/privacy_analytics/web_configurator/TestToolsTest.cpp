/*
 * Tries the tools that testers use: a panel for downloads, a report of when a diff came into
 * force, the upload of the stored patch, and a hidden menu opened by a drag through the corners.
 * The first three run against the scripted server and are judged by labels or by the requests
 * sent. The menu is driven by a simulated finger and counts as shown when something is drawn.
 * Remote values switch the report, the upload and the menu's upload on.
 */
#include "AppWithServer.h"
#include "engine/core/Clock.h"
#include "engine/core/Journal.h"
#include "engine/panels/ScreenDraw.h"
#include "sdk/foundation/web/FileUtility.h"
#include "sdk/privacy_analytics/web_configurator/DiffDownloadDurationTestHandler.h"
#include "sdk/privacy_analytics/web_configurator/RemoteConfigTesterGui.h"
#include "sdk/privacy_analytics/web_configurator/SecretTestMenu.h"
#include "sdk/privacy_analytics/web_configurator/UploadConfig.h"
#include "tests/sdk/tester_menu/FilledPanel.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace Quorvane::WebConfigurator;
using namespace Quorvane::WebConfigurator::Testing;
using Quorvane::Utility::FileUtility;
using Quorvane::Utility::TargetDirectory;
using Quorvane::Web::WebRequest;
using testing::ElementsAre;
using testing::IsEmpty;

using TestTools = AppWithServer;

// The platform and version have to match the device, since uploads go to the route that ends in
// this uuid.
static const std::string knownVersion =
    std::string(AppWithServer::atOnce) +
    R"(, "platformVersionConfigs": [{"platformName": "Android", "versionName": "1.0.0",
        "platformVersionConfigUuid": "v1"}])";

TEST_F(TestTools, ThePanelDownloadsAndShowsWhatCameOfIt) {
    // A fixed time makes the times in the labels predictable.
    Clock::SetUtc(DateTime::Of(2024, 5, 31, 10, 20, 30));
    Start();
    const FilledPanel<RemoteConfigTesterGui> panel;
    const auto shows = [&](const char* text) { return panel.Find<panels::Label>(text) != nullptr; };
    EXPECT_TRUE(shows("Tester Mode Status: Off"));
    EXPECT_TRUE(shows("Download status: : Unknown"));
    EXPECT_TRUE(shows("Apply status: : Unknown"));
    panel.Press("Toggle Tester Mode");
    EXPECT_TRUE(shows("Tester Mode Status: On"));
    EXPECT_TRUE(Service().TesterMode());

    panel.Press("Download remote config");
    EXPECT_TRUE(shows("Download status: : Downloading... (Started 10:20:30 AM)"));
    RunFrames(3);
    EXPECT_TRUE(shows("Download status: : Success (10:20:30 AM)"));
    // Downloading does not apply anything: the second status changes only with the call below, and
    // even an empty diff counts as applied.
    EXPECT_TRUE(shows("Apply status: : Unknown"));
    Service().ApplyConfigDiff("");
    EXPECT_TRUE(shows("Apply status: : Success (10:20:30 AM)"));
    reply = {.status = 500};
    panel.Press("Download remote config");
    RunFrames(3);
    EXPECT_TRUE(shows("Download status: : Failure (10:20:30 AM)"));
}

TEST_F(TestTools, TheServerLearnsWhenADiffIsInForce) {
    // The month comes first in the header, so "5/6/2024" is the 6th of May, and leading zeros and
    // the "UTC" may be left out. A header without a time or with dots cannot be read. An empty
    // body means that no report is expected.
    const struct {
        const char *isOn, *header, *body;
    } cases[] = {
        {"true", "05/31/2024 10:20:30 UTC", R"({"modificationTimeStamp":"2024-05-31T10:20:30"})"},
        {"true", "5/6/2024 9:20:30", R"({"modificationTimeStamp":"2024-05-06T09:20:30"})"},
        {"true", "05/31/2024", ""},
        {"true", "31.05.2024 10:20:30", ""},
        {"true", "", ""},
        {"false", "05/31/2024 10:20:30", ""},
    };
    for (const auto& [isOn, header, body] : cases) {
        SCOPED_TRACE(header);
        World::StartAfresh();
        Restart();
        Provide({{"SEND_TIME_DIFF", isOn}});
        reply.headers.Set("ModificationTimeStamp", header);
        const auto download = std::make_shared<WebRequest>(std::string(address) + "diff");
        download->DispatchEventsInMainThread = true;
        // The callback refers to this object and to `download`, so both must live until the frames
        // have run.
        DiffDownloadDurationTestHandler handler;
        download->Send([&] { handler.TrySendDiffDownloadReport(*download); });
        RunFrames(3);
        // Just the download itself so far: the header is noted, but the report waits until a diff
        // is applied.
        EXPECT_EQ(requests.size(), 1u);
        // Two diffs are applied but one report is expected, for "d1": the first one uses up the
        // noted time.
        for (const char* diff : {"d1", "d2"})
            Service().ApplyConfigDiff(std::string(R"({"diffInfo":{"diffUuid":")") + diff + R"("}})");
        RunFrames(3);
        ASSERT_EQ(requests.size(), *body ? 2u : 1u);
        if (!*body) continue;
        EXPECT_EQ(Asked().back(), "test/upload-time-diff/d1");
        EXPECT_EQ(requests.back().body, body);
    }
}

TEST_F(TestTools, AStoredPatchIsUploadedOnceForEachInstall) {
    // The values must be there before Initialize, which decides by them whether to upload.
    const auto start = [&] {
        Provide({{"SEND_CONFIG", "True"}});
        UploadConfig::Initialize();
        RunFrames(3);
    };
    Start(knownVersion);
    // Applying stores the patch, and the upload sends exactly this text.
    Service().ApplyConfigDiff(R"({"trial":{"value":"web"}})");
    start();
    EXPECT_THAT(Asked(), ElementsAre("test/upload-config-diff/v1"));
    EXPECT_EQ(requests.back().headers.Get("Content-Type"), "application/octet-stream");
    EXPECT_EQ(requests.back().body, R"({"trial":{"value":"web"}})");
    // The stored mark of the upload survives the restart, so nothing is sent again.
    Restart(knownVersion);
    start();
    EXPECT_THAT(Asked(), IsEmpty());

    // A new install has neither the mark nor a patch. The attempt finds no file and still sets the
    // mark, which is why the patch applied after the next restart is not sent.
    World::StartAfresh();
    Restart(knownVersion);
    start();
    EXPECT_TRUE(Journal::Has("lastPatch.json\" is read as null"));
    Restart(knownVersion);
    Service().ApplyConfigDiff(R"({"trial":{"value":"web"}})");
    start();
    EXPECT_THAT(Asked(), IsEmpty()) << "a failed attempt counts";
}

// The hidden menu

static constexpr Vector2 topLeft{100, 1900}, topRight{900, 1900}, bottomRight{900, 100}, middle{500, 1000};

// The finger goes down in the middle, outside the corners, so the corners touched are just the
// given places. The last frame lets the menu draw.
static void Drag(const std::vector<Vector2>& places) {
    Finger finger;
    finger.At(middle.x, middle.y).Down();
    for (Vector2 place : places) finger.MoveTo(place.x, place.y);
    finger.Up();
    RunFrames(1);
}
// Takes any drawing for the menu, so a test that uses this must have nothing else on the screen.
static bool IsShown() {
    return !ScreenDraw::Commands().empty();
}

TEST_F(TestTools, ADragThroughTheCornersShowsTheMenu) {
    // Fits the places above: each corner lies 100 away from two edges, and y grows upwards.
    Device::facts.screenSize = {1000, 2000};
    // Corners can be named "ul" or "TL". The sequence may follow other corners, but one in between
    // breaks it: top left, bottom right, top right does not open "TL;TR". A move within a corner
    // counts once, so "BR;BR" needs the finger to leave and come back.
    const struct {
        const char* sequence;
        std::vector<Vector2> places;
        bool opens;
    } cases[] = {
        {"ul;ur", {topLeft, topRight}, true},
        {"TL;TR", {bottomRight, topRight, topLeft, topRight}, true},
        {"TL;TR", {topLeft, bottomRight, topRight}, false},
        {"BR;BR", {bottomRight, {950, 50}}, false},
        {"BR;BR", {bottomRight, middle, bottomRight}, true},
        {"TL;XX", {topLeft}, false},
        {";", {topLeft}, false},
    };
    for (const auto& [sequence, places, opens] : cases) {
        SCOPED_TRACE(sequence);
        World::Restart();
        auto* menu = SceneObject::Create("SecretMenu")->Add<SecretTestMenu>();
        menu->sequence = sequence;
        RunFrames(1);
        Drag(places);
        EXPECT_EQ(IsShown(), opens);
        // The same drag again hides an open menu. Where the menu stayed closed, this shows that
        // lifting the finger forgets the progress: otherwise the second visit to the bottom right
        // would complete "BR;BR".
        Drag(places);
        EXPECT_FALSE(IsShown());
    }
    // Both messages come from the last two cases, which have no usable sequence and so can never
    // open the menu.
    EXPECT_TRUE(Journal::Has("Sequence is empty!"));
    EXPECT_TRUE(Journal::Has("Sequence is invalid."));
}

TEST_F(TestTools, TheMenuUploadsTheStoredPatch) {
    Device::facts.screenSize = {1000, 2000};
    Start(knownVersion);
    // SEND_CONFIG is not given, so Initialize uploads nothing by itself, and the one request below
    // comes from the button.
    Provide({{"ENABLE_SEND_CONFIG_MENU", "true"}});
    UploadConfig::Initialize();
    Service().ApplyConfigDiff(R"({"trial":{"value":"web"}})");
    SceneObject::Create("Second")->Add<SecretTestMenu>();
    RunFrames(1);
    const auto menus = FindAll<SecretTestMenu>();
    // A further menu added to the scene must not stay beside another, or one drag would reach
    // both.
    ASSERT_EQ(menus.size(), 1u);
    menus[0]->ShowSecretMenu();
    RunFrames(1);
    // The buttons are near the lower edge, and x picks one: 400 uploads and leaves the menu open,
    // 600 closes it.
    const auto press = [](float x) {
        Finger().At(x, 100).Down().Up();
        RunFrames(3);
    };
    press(400);
    EXPECT_THAT(Asked(), ElementsAre("test/upload-config-diff/v1"));
    EXPECT_TRUE(IsShown());
    press(600);
    EXPECT_FALSE(IsShown());
}
