/*
 * Checks the list of installed modules and its online update check. The fixture supplies two
 * modules as a JSON resource, the panel shows them, and a click posts their versions to a scripted
 * Http answer whose entries then change each module's box. Failed answers are run through the same
 * button one after another, so the panel has to stay usable after each of them.
 */
#include "sdk/tester_menu/panels/ModuleInfoFoldout.h"

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/net/Http.h"
#include "engine/storage/Resources.h"
#include "sdk/tester_menu/contract/UIStyles.h"
#include "sdk/tester_menu/panels/VersionChecker.h"
#include "tests/sdk/tester_menu/FilledPanel.h"

using namespace engine;
using Quorvane::ModuleInfo::TesterGUI::VersionChecker;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace {

using Panel = FilledPanel<Quorvane::ModuleInfo::TesterGUI::ModuleInfoFoldout>;

// Beta is given before Alpha so that the listing has to sort them. Alpha also has a version with a
// suffix and the public stream, both of which the panel leaves out: "1.2.0/7" is shown as "1.2.0",
// while Beta keeps its stream as "2.0 / beta".
struct ModuleVersions : testing::Test {
    ModuleVersions() {
        Resources::Provide("Core/CoreModuleVersions.json", R"([
            {"id": "B", "version": "2.0", "displayName": "Beta", "subscriptionStream": "beta"},
            {"id": "A", "version": "1.2.0/7", "displayName": "Alpha", "subscriptionStream": "public"}])");
    }
};

/// The box of a module: name, value, then what the registry says.
std::vector<std::shared_ptr<panels::Label>> Texts(const Panel& panel, int module) {
    // Skips the two children that stand before the module boxes, so module 0 is child 2.
    return panel.factory.Content()->Child(2 + module)->FindAll<panels::Label>();
}

}  // namespace

TEST_F(ModuleVersions, AreListedAndCopied) {
    const Panel panel;
    EXPECT_EQ(Texts(panel, 0)[1]->text, "A 1.2.0");
    EXPECT_EQ(Texts(panel, 1)[1]->text, "B 2.0 / beta");
    panel.Press("Copy versions to clipboard");
    EXPECT_EQ(Device::Clipboard(), "Core Module Versions:\nAlpha : 1.2.0\nBeta : 2.0 / beta\n");
}

TEST_F(ModuleVersions, AreMarkedWithWhatTheRegistryKnows) {
    std::string report;
    // Keeps the request for the check below and answers with one module that isn't installed,
    // which must be passed over. From 1 January to 4 February 2024 are 34 days, 4 whole weeks; to
    // 5 February are 35 days, exactly 5. Only the second gap is mentioned in the panel.
    Http::Answer("POST", "https://modules.example.org/api/v2/modules/version-report", [&](const HttpRequest& request) {
        report = *request.body;
        return Http::Reply{.body = R"({"entries": [
            {"moduleId": "unknown"},
            {"moduleId": "A", "currentVersion": "1.2.0", "status": 0, "newerPublicVersionsCount": 2,
             "currentVersionReleaseDate": "2024-01-01T00:00:00",
             "latestNewerPublicVersionReleaseDate": "2024-02-04T00:00:00"},
            {"moduleId": "B", "status": 3, "statusDetails": "loses data", "newerPublicVersionsCount": 3,
             "currentVersionReleaseDate": "2024-01-01T00:00:00",
             "latestNewerPublicVersionReleaseDate": "2024-02-05T00:00:00"}]})"};
    });
    const Panel panel;
    const auto button = panel.Find<panels::Button>("Check online for updates");
    button->clicked.Raise();
    // Read before any time has passed, while the request is still open.
    EXPECT_EQ(button->text, "Awaiting response....");
    RunFor(0.3);

    // Unlike the list on screen, the report carries the full version "1.2.0/7" and names the
    // public stream.
    EXPECT_EQ(report,
              "{\"entries\":[\n"
              "{\n\t\"moduleId\": \"A\",\n\t\"version\": \"1.2.0/7\",\n\t\"stream\": \"public\"\n},\n"
              "{\n\t\"moduleId\": \"B\",\n\t\"version\": \"2.0\",\n\t\"stream\": \"beta\"\n}\n]}");
    EXPECT_EQ(button->style.display, false);

    // Read again after the answer, which has added labels to the boxes; the size checks stop the
    // test before an index could run past the end.
    const auto alpha = Texts(panel, 0), beta = Texts(panel, 1);
    ASSERT_EQ(alpha.size(), 3u);
    EXPECT_EQ(alpha[0]->text, "Alpha [1.2.0] (No known major issues)");
    EXPECT_EQ(alpha[1]->style.display, false);
    EXPECT_EQ(alpha[2]->text, "Module is 2 versions behind") << "34 days are 4 whole weeks";
    EXPECT_EQ(panel.factory.Content()->Child(2)->style.opacity, 0.4f);
    EXPECT_EQ(panel.factory.Content()->Child(2)->Find<panels::Button>()->style.display, false);

    ASSERT_EQ(beta.size(), 4u);
    EXPECT_EQ(beta[2]->text, "loses data");
    EXPECT_EQ(beta[2]->style.color->g, UIStyles::errorColor.g);
    EXPECT_EQ(beta[3]->text, "Module is 3 versions behind (5 weeks older than newest) ");
    // Asks that display was never set, unlike the comparison with false for Alpha, whose button is
    // hidden.
    EXPECT_FALSE(panel.factory.Content()->Child(3)->Find<panels::Button>()->style.display);
}

TEST_F(ModuleVersions, StayUnmarkedWithoutAUsableAnswer) {
    const struct {
        Http::Reply reply;
        const char *text, *logged;
    } cases[] = {
        {{.status = 404, .body = "gone"}, "No response", "returned a response with status : NotFound"},
        {{.status = 299}, "No response", "returned a response with status : 299"},
        {{.body = "{\"entries\": ["}, "No response", "Exception while deserializing response :"},
        {{.body = "null"}, "No response", "No response from installer backend."},
        {{.outcome = HttpAnswer::Outcome::TimedOut}, "Exception while getting response.", "version-report"},
    };
    size_t next = 0;
    // Captures next by reference, so this one handler serves the reply of whichever case the loop
    // has reached.
    Http::Answer("POST", VersionChecker::ServerUrl, [&](const HttpRequest&) { return cases[next].reply; });
    const Panel panel;
    const auto button = panel.Find<panels::Button>("Check online for updates");
    for (; next < std::size(cases); ++next) {
        // Limits the search to entries written after this point, so a message of an earlier case
        // can't satisfy a later one.
        const uint64_t mark = Journal::Mark();
        button->clicked.Raise();
        RunFor(0.1);
        EXPECT_EQ(button->text, cases[next].text) << next;
        EXPECT_TRUE(Journal::Has(cases[next].logged, mark)) << next;
    }
    EXPECT_FALSE(button->style.display);
}
