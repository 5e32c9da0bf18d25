/*
 * Follows config patches from ApplyPatch into living objects, onto the disk and across restarts.
 * The fixture packs a known config, and a new patch first takes back the previous one with the
 * help of a stored counter patch, so patches replace each other and don't add up. Restart stands
 * for the end of the process: what is loaded afterwards shows what was really stored. The last
 * test leaves patches aside and loads the packed text, its gzip form and a corrupted one.
 */
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/Json.h"
#include "tests/support/PackedConfig.h"

using namespace engine;
using Quorvane::Config::ConfigNode;
using Quorvane::Config::ConfigTools;
using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;

namespace {

// The defaults differ from the packed 10 and 20, and plane is not packed at all, so each value
// seen tells where it came from.
struct Prices : ConfigNode {
    int car = 1, boat = 1, plane = 7;
    std::string Key() const override { return "prices"; }
};
DESCRIBE(Prices, ConfigNode) {
    FIELDS(car, boat, plane);
}

const std::string packedText = R"({"prices":{"car":10,"boat":20},"extra":{"a":1}})";

struct Patches : testing::Test {
    void SetUp() override { PackConfig(packedText); }

    // Settings are saved before the restart so that entries made by a patch can be read after it.
    static void Restart() {
        SettingsStore::Save();
        World::Restart();
    }
    // Asks for the config anew on each call, so after a restart it doesn't return an object from
    // before.
    static std::shared_ptr<Prices> Now() { return ConfigTools::LoadConfig()->GetConfigNode<Prices>("prices"); }
    static std::string Whole() { return Json::GetJsonFromPropertyTree(*ConfigTools::LoadConfig()); }
    static std::string FileOf(const char* name) { return Paths::Persistent() + "/" + name; }
};

}  // namespace

TEST_F(Patches, ReachALivingObjectSurviveARestartAndAreTakenBack) {
    // Fetched before the patch, so the 11 below must have been written into an object that
    // somebody already holds.
    const auto prices = Now();
    ConfigTools::ApplyPatch(R"({"prices":{"car":11,"boat":21,"plane":8},"new":{"x":1}})", true);
    EXPECT_EQ(prices->car, 11);

    Restart();
    EXPECT_EQ(Now()->car, 11);
    EXPECT_EQ(Now()->boat, 21);

    const auto held = Now();
    // This patch doesn't mention car or plane, so both fall back, and the group "new" from the
    // first patch disappears.
    ConfigTools::ApplyPatch(R"({"prices":{"boat":22}})", true);
    EXPECT_EQ(held->car, 10);
    EXPECT_EQ(held->boat, 22);
    EXPECT_EQ(held->plane, 7) << "the class's own value, since the package has none";
    EXPECT_EQ(Whole(), R"({"prices":{"car":10,"boat":22},"extra":{"a":1}})");
    // The counter patch holds the packed 20 and not the 21 of the patch before, since it must lead
    // back to the package.
    EXPECT_EQ(ByteView(Files::Read(FileOf("lastCounterPatch.json"))).AsText(), R"({"prices":{"boat":20}})");

    // A changed package ends the stored patch: its settings and its counter patch are cleared, and
    // boat shows the new package's 6. The next counter patch is then built from the new values.
    PackConfig(R"({"prices":{"car":5,"boat":6}})");
    Restart();
    EXPECT_EQ(Now()->boat, 6);
    EXPECT_EQ(SettingsStore::GetText("Core_LastPatchId") + SettingsStore::GetText("Core_PatchedConfigHash"), "");
    EXPECT_FALSE(Files::Exists(FileOf("lastCounterPatch.json")));
    ConfigTools::ApplyPatch(R"({"prices":{"car":7}})", true);
    EXPECT_EQ(ByteView(Files::Read(FileOf("lastCounterPatch.json"))).AsText(), R"({"prices":{"car":5}})");
}

TEST_F(Patches, BringBackAGroupThatAPatchEmptied) {
    ConfigTools::ApplyPatch(R"({"extra":null,"prices":{"car":{"of":"gold"}}})", true);
    EXPECT_EQ(Whole(), R"({"extra":null,"prices":{"boat":20,"car":{"of":"gold"}}})");
    // An empty patch takes back the last one and adds nothing. The values return, but car is
    // created again and so stands behind boat.
    ConfigTools::ApplyPatch("{}", true);
    EXPECT_EQ(Whole(), R"({"prices":{"boat":20,"car":10},"extra":{"a":1}})");
}

TEST_F(Patches, OfTheSameTextCountOnce) {
    PackConfig(R"({"prices":{"car":10},"logger":{"releaseBuildFilterSettings":{"typeFilter":7}}})");  // shows all lines
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    // Plants a 12 that no patch contains. Applying the same text again would put back 11, so the
    // surviving 12 proves that the patch was skipped.
    ConfigTools::LoadConfig()->AddOrUpdateProperty("prices/car", "12");
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    EXPECT_TRUE(Journal::Has("New patch is identical to currently applied one"));
    EXPECT_EQ(ConfigTools::LoadConfig()->GetProperty("prices/car")->Value(), "12");
}

TEST_F(Patches, ThatAreNotPermanentEndWithTheProcess) {
    // With false the patch reaches the running config but is not stored.
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", false);
    EXPECT_EQ(Now()->car, 11);
    Restart();
    EXPECT_EQ(Now()->car, 10);
}

TEST_F(Patches, ThatAreDamagedOnTheDeviceAreDropped) {
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    // Cuts the stored patch off in the middle of a value. Loading then has to fall back to the
    // packed config and remove both the file and its settings entry, so the damage is met only
    // once.
    Files::Write(FileOf("lastPatch.json"), R"({"prices":{"car":)");
    Restart();
    EXPECT_EQ(Now()->car, 10);
    EXPECT_FALSE(Files::Exists(FileOf("lastPatch.json")));
    EXPECT_EQ(SettingsStore::GetText("Core_PatchedConfigHash"), "");
}

TEST_F(Patches, BeginAnewWithoutACounterPatch) {
    // The word "missing" is a signal to delete the file; the other two are written into it as
    // damaged content. In each case car and "new" can't be taken back by the counter patch, yet
    // the result must equal the package plus the second patch.
    for (const char* damage : {"", "{\"a\"", "missing"}) {
        ConfigTools::ApplyPatch(R"({"prices":{"car":11},"new":1})", true);
        if (damage == std::string("missing"))
            Files::Delete(FileOf("lastCounterPatch.json"));
        else
            Files::Write(FileOf("lastCounterPatch.json"), damage);
        ConfigTools::ApplyPatch(R"({"prices":{"boat":21}})", true);
        EXPECT_EQ(Whole(), R"({"prices":{"car":10,"boat":21},"extra":{"a":1}})") << damage;
    }
    // The stored patch would set boat to 21 and the temporary one sets it to 22. Seeing 20 after
    // the restart shows that neither is left.
    Files::Delete(FileOf("lastCounterPatch.json"));
    ConfigTools::ApplyPatch(R"({"prices":{"boat":22}})", false);
    Restart();
    EXPECT_EQ(Now()->boat, 20) << "the stored patch went with it";
}

TEST_F(Patches, ThatCannotBeSavedLeaveTheStoredOneInForce) {
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    // A folder now occupies the path with .new at its end, which makes saving fail. The running
    // config still moves on to 12, while the disk keeps the earlier patch with its 11.
    Files::CreateFolder(FileOf("lastCounterPatch.json.new/in the way"));
    ConfigTools::ApplyPatch(R"({"prices":{"car":12}})", true);
    EXPECT_TRUE(Journal::Has("Could not save patch on the disk because of I/O Exception"));
    EXPECT_EQ(Now()->car, 12);
    Restart();
    EXPECT_EQ(Now()->car, 11);
}

TEST_F(Patches, DoNotOutliveABuildWithoutDigest) {
    // Without a digest there is no way to tell that the package is still the same, so the patch
    // isn't carried over the restart.
    PackConfig(packedText, false);
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    Restart();
    EXPECT_EQ(Now()->car, 10);
    EXPECT_FALSE(ConfigTools::IsConfigFileUnchanged);
}

TEST_F(Patches, ThatAreMalformedChangeNothing) {
    // Errors are thrown from here on, so the test also shows that ApplyPatch handles malformed
    // text itself and lets nothing escape.
    Quorvane::Exceptions::Initialize(nullptr);
    ConfigTools::ApplyPatch(R"({"prices":{"car":11}})", true);
    const std::string before = Whole(), text = R"({"prices":{"car":12,"boat":"\u0041"},"list":[1,{"a":null}]})";
    // Stops before the full length, so each text tried is incomplete. Starting at 1 leaves out the
    // empty text, which would be valid.
    for (size_t length = 1; length < text.size(); ++length) {
        EXPECT_NO_THROW(ConfigTools::ApplyPatch(text.substr(0, length), true)) << length;
        ASSERT_EQ(Whole(), before) << length;
    }
    EXPECT_TRUE(Journal::Has("Unable to apply patch. Invalid json format. Details in exception:\n"));
    // This text is complete, but its repeated key has the patch refused as a whole, so not even
    // the first value gets in.
    ConfigTools::ApplyPatch(R"({"a":1,"a":2})", true);
    EXPECT_EQ(Whole(), before);
    Restart();
    EXPECT_EQ(Now()->car, 11);
}

TEST(ConfigTools, LoadsThePackedTextOrItsCompressedForm) {
    EXPECT_EQ(Json::GetJsonFromPropertyTree(*ConfigTools::LoadConfig()), "{}");
    EXPECT_TRUE(Journal::Has("Local config not found"));

    // {"a":1} with gzip
    const unsigned char packed[] = {0x1f, 0x8b, 8,    0,    0, 0,    0,    0,    2,    3, 0xab, 0x56, 0x4a, 0x54,
                                    0xb2, 0x32, 0xac, 0x05, 0, 0xaf, 0xac, 0x1b, 0x56, 7, 0,    0,    0};
    // The bytes contain zeros, so the string is built from two pointers; built from a C string it
    // would end at the first zero.
    Resources::Provide("Core/compressed_config.bytes", std::string(packed, packed + sizeof packed));
    // Passing true loads again, although an empty config was already loaded above.
    EXPECT_EQ(Json::GetJsonFromPropertyTree(*ConfigTools::LoadConfig(true)), R"({"a":1})");

    PackConfig(packedText);
    ConfigTools::LoadConfig(true);
    EXPECT_TRUE(ConfigTools::IsConfigFileUnchanged);
    Resources::Provide("Core/config.json", R"({"a":})");
    // A corrupted package is logged and thrown to the caller, unlike a damaged patch, because
    // there is nothing to fall back to.
    EXPECT_THROW(ConfigTools::LoadConfig(true), InvalidJsonFormatException);
    EXPECT_TRUE(Journal::Has("Corrupted config file. Check config.json."));
    Paths::UsePackage("");
}
