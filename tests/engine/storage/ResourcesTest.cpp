/*
 * Tests how resources are found by path and type, and how a package is built out of common content
 * and editions. Files provided in memory and a tiny reader for wheels let the lookup be checked
 * without real assets. The package tests write a content folder, build it into a target, point
 * Paths at that target and read the result back through Resources and Package. That order matters,
 * because the lookups are meant to answer from the package just built.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;

namespace {

struct Wheel : Asset {
    std::string tread;
};
struct SpikedWheel : Wheel {};

// Decides by the content, not by the ending: "spiked" gives the derived type, "damaged" throws,
// and other text becomes the tread of a plain Wheel. The tests use these three outcomes to check
// types and failures.
Object* ReadWheel(const PackedFile& file, const Type&) {
    if (file.content == "spiked") return Make<SpikedWheel>();
    if (file.content == "damaged") throw std::runtime_error("no tread");
    auto* wheel = Make<Wheel>();
    wheel->tread = file.content;
    return wheel;
}
RESOURCE_READER(Wheel, ReadWheel, ".wheel");
// Each description names the base of its type. The tests need that relation, since a SpikedWheel
// must also be found by asking for a Wheel.
DESCRIBE(Wheel, engine::Asset) {}
DESCRIBE(SpikedWheel, Wheel) {}

}  // namespace

TEST(Resources, FindsAFileHoweverItsPathIsWritten) {
    Resources::Provide("OpponentObject.wheel", "smooth");
    Resources::Provide("Cars/Villain Targets/x.wheel", "rough");
    Resources::Provide("Cars/Villain Targets/x.old.wheel", "worn");
    Resources::Provide("empty.txt", "");

    // Letter case, extra slashes, backslashes and the file's ending make no difference. "x" and
    // "x.old" must still stay apart, so ".old" may not be cut off as if it were an ending.
    const std::pair<const char*, const char*> cases[] = {{"/OpponentObject", "smooth"},
                                                         {"opponentobject.WHEEL", "smooth"},
                                                         {"cars\\villain targets\\x", "rough"},
                                                         {"//Cars//Villain Targets/X", "rough"},
                                                         {"Cars/Villain Targets/x.old", "worn"}};
    for (const auto& [path, tread] : cases) {
        const Wheel* wheel = Resources::Find<Wheel>(path);
        ASSERT_TRUE(wheel) << path;
        EXPECT_EQ(wheel->tread, tread) << path;
    }
    EXPECT_EQ(Resources::Find<Wheel>("cars/villain targets/x")->name, "x");
    EXPECT_EQ(Resources::Find<Wheel>("Opponent"), nullptr);
    // The ".." is not resolved, although following it would lead to a file that exists.
    EXPECT_EQ(Resources::Find<Wheel>("Cars/../OpponentObject"), nullptr);
    // An empty file is found and has empty text, which keeps it apart from a missing one.
    ASSERT_TRUE(Resources::Find<TextFile>("empty"));
    EXPECT_EQ(Resources::Find<TextFile>("empty")->text, "");
    EXPECT_EQ(Resources::Find<TextFile>("missing"), nullptr);
}

TEST(Resources, TheTypeAskedForDecides) {
    // Two files share the name Front, and only the type asked for tells which is meant.
    Resources::Provide("Front.wheel", "smooth");
    Resources::Provide("Front.txt", "about the wheel");
    Resources::Provide("Rear.wheel", "spiked");
    Resources::Provide("Spare.wheel", "damaged");

    EXPECT_EQ(Resources::Find<Wheel>("Front")->tread, "smooth");
    EXPECT_EQ(Resources::Find<TextFile>("Front")->text, "about the wheel");
    EXPECT_TRUE(Resources::Find<SpikedWheel>("Rear"));
    EXPECT_TRUE(Resources::Find<Wheel>("Rear"));

    // The mark limits the search to entries written from here on, so that older ones cannot
    // satisfy the checks.
    const uint64_t mark = Journal::Mark();
    // Front holds a plain Wheel. Asking for the derived type gives null and a journal entry, not
    // an object of the wrong type.
    EXPECT_EQ(Resources::Find<SpikedWheel>("Front"), nullptr);
    EXPECT_TRUE(Journal::Has("Front.wheel holds no SpikedWheel", mark));
    // The reader's exception does not leave Find. The caller gets null and the exception's text
    // goes to the journal.
    EXPECT_EQ(Resources::Find<Wheel>("Spare"), nullptr);
    EXPECT_TRUE(Journal::Has("no tread", mark));
}

TEST(Resources, SharesWhatItFoundAndReadsAnewWhatWasDestroyed) {
    Resources::Provide("Front.wheel", "smooth");
    const Ref<Wheel> first = Resources::Find<Wheel>("Front");
    // The same object comes back although the path is written differently, so callers share one
    // asset.
    EXPECT_EQ(Resources::Find<Wheel>("/front"), first);
    Destroy(first);
    // After this frame the destroyed wheel must not be handed out again; the next Find has to read
    // the file anew.
    RunFrames(1);
    ASSERT_TRUE(Resources::Find<Wheel>("Front"));

    // A failed search must not be remembered, or the file provided next would stay invisible.
    EXPECT_EQ(Resources::Find<TextFile>("Late"), nullptr);
    Resources::Provide("Late.txt", "here");
    EXPECT_TRUE(Resources::Find<TextFile>("Late"));
}

TEST(Resources, FindLaterAnswersOnALaterFrame) {
    Resources::Provide("Front.wheel", "smooth");
    CancelSource cancelled;
    const auto load = Resources::FindLater<Wheel>("Front");
    const auto dropped = Resources::FindLater<Wheel>("Front", cancelled.Token());
    EXPECT_FALSE(load.IsDone());
    // Cancelled while both loads are still waiting. Only the load that was given the token loses
    // its result, although both asked for the same file.
    cancelled.Cancel();
    RunFrames(2);
    ASSERT_TRUE(load.IsDone());
    EXPECT_TRUE(load.Result());
    EXPECT_FALSE(dropped.Result());
}

namespace {

/// A content folder with two editions.
struct Packaging : testing::Test {
    const std::string content = Paths::Root() + "/content", target = Paths::Root() + "/package";

    void SetUp() override {
        Write("common/app.json", R"({"packageId": "com.demo.common", "version": "1.2.0"})");
        Write("common/resources/Core/config.json", "{}");
        Write("common/resources/Level.txt", "common");
        Write("common/files/page.html", "page");
        Write("editions/Edition16/app.json", R"({"packageId": "com.demo.sixteen"})");
        // Differs from the common Level.txt in letter case, so the edition must replace that file
        // rather than add a second one beside it.
        Write("editions/Edition16/resources/level.txt", "sixteen");
        Write("editions/Edition17/resources/Other.txt", "seventeen");
    }
    void Write(const std::string& path, const std::string& text) { Files::Write(content + "/" + path, text); }
};

}  // namespace

TEST_F(Packaging, LaysTheEditionOverTheCommonContent) {
    // Edition17 goes into the target first, so that the second build has something to clear away.
    // Its Other.txt must be missing from the list below.
    Package::Build(content, "Edition17", target);
    Package::Build(content, "Edition16", target);
    Paths::UsePackage(target);

    EXPECT_EQ(Package::Fact("packageId"), "com.demo.sixteen");
    // The edition's app.json does not mention the version, so the common value shows through. A
    // fact that neither file gives reads as empty text.
    EXPECT_EQ(Package::Fact("version"), "1.2.0");
    EXPECT_EQ(Package::Fact("configDigest"), Digest::Md5(Resources::Find<TextFile>("Core/config")->text));
    EXPECT_EQ(Package::Fact("productName"), "");
    EXPECT_EQ(Resources::Find<TextFile>("Level")->text, "sixteen");
    EXPECT_THAT(Resources::List(""), ElementsAre("Core/config.json", "level.txt"));
    EXPECT_EQ(ByteView(Files::Read(Paths::Packed() + "/page.html")).AsText(), "page");
}

TEST_F(Packaging, ReplacesAPackageWhateverItHasLost) {
    // Each round takes one part out of a finished package. The next build must still accept the
    // folder as a package and make it whole again.
    for (const char* lost : {"app.json", "resources", "files/page.html"}) {
        Package::Build(content, "Edition16", target);
        std::filesystem::remove_all(target + "/" + lost);
        Package::Build(content, "Edition16", target);
        EXPECT_TRUE(std::filesystem::exists(target + "/" + lost)) << lost;
    }
    Files::DeleteFolder(target);
    Files::Write(target + "/files/page.html", "a start that was interrupted");
    // This file belongs to no package. The build has to throw and leave the folder alone, since
    // replacing it would destroy somebody's data.
    Files::Write(target + "/notes.txt", "somebody's own");
    EXPECT_THROW(Package::Build(content, "Edition16", target), FileError);
    EXPECT_TRUE(Files::Exists(target + "/notes.txt"));
}

TEST_F(Packaging, AnEditionChangesSingleSettings) {
    Write("common/resources/Core/config.json", R"({"menu": {"open": false, "size": 3}, "texts": {"go": "GO"}})");
    // Names a single setting. The objects are merged level by level, so "open" changes while its
    // neighbour "size" and the whole "texts" group stay.
    Write("editions/Edition16/resources/Core/config.json", R"({"menu": {"open": true}})");
    Package::Build(content, "Edition16", target);
    Paths::UsePackage(target);
    const std::string text = Resources::Find<TextFile>("Core/config")->text;
    for (const char* setting : {"\"open\": true", "\"size\": 3", "\"go\": \"GO\""})
        EXPECT_THAT(text, testing::HasSubstr(setting));
    // The digest covers the merged text that the program will read, not either of the two source
    // files.
    EXPECT_EQ(Package::Fact("configDigest"), Digest::Md5(text));
}

TEST_F(Packaging, KeepsTheSceneThatAnEditionsOwnIsLaidOver) {
    Write("common/resources/Scenes/Main.json", R"({"scene": "common"})");
    // With "over", the edition's scene takes the plain path and the common one is kept under
    // Common/, where the edition's scene can refer to it.
    Write("editions/Edition16/resources/Scenes/Main.json", R"({"scene": "sixteen", "over": "Common/Scenes/Main"})");
    Package::Build(content, "Edition16", target);
    Paths::UsePackage(target);
    EXPECT_THAT(Resources::Find<TextFile>("Scenes/Main")->text, testing::HasSubstr("sixteen"));
    EXPECT_THAT(Resources::Find<TextFile>("Common/Scenes/Main")->text, testing::HasSubstr("common"));
}

TEST_F(Packaging, LaysAnEditionOverTheOneThatItNamesAsItsBase) {
    Write("common/resources/Scenes/Main.json", R"({"scene": "common"})");
    Write("editions/Edition16/resources/Scenes/Main.json", R"({"scene": "sixteen", "over": "Common/Scenes/Main"})");
    // Builds a chain from Edition18 over Edition16 to the common content. Edition18 has no
    // level.txt of its own, so the one from Edition16 is found, and each replaced scene stays
    // reachable under the name of its layer.
    Write("editions/Edition18/app.json", R"({"packageId": "com.demo.eighteen", "base": "Edition16"})");
    Write("editions/Edition18/resources/Scenes/Main.json", R"({"scene": "eighteen", "over": "Edition16/Scenes/Main"})");
    Package::Build(content, "Edition18", target);
    Paths::UsePackage(target);
    EXPECT_EQ(Package::Fact("packageId"), "com.demo.eighteen");
    EXPECT_EQ(Resources::Find<TextFile>("level")->text, "sixteen");
    EXPECT_THAT(Resources::Find<TextFile>("Scenes/Main")->text, testing::HasSubstr("eighteen"));
    EXPECT_THAT(Resources::Find<TextFile>("Edition16/Scenes/Main")->text, testing::HasSubstr("sixteen"));
    EXPECT_THAT(Resources::Find<TextFile>("Common/Scenes/Main")->text, testing::HasSubstr("common"));
}

TEST_F(Packaging, RefusesWhatWouldGiveABrokenPackage) {
    Package::Build(content, "Edition16", target);
    EXPECT_THROW(Package::Build(content, "Edition99", target), std::invalid_argument);
    // An edition is a plain name. A path that leads out of the editions folder is refused, even
    // though the folder it reaches exists.
    EXPECT_THROW(Package::Build(content, "../common", target), std::invalid_argument);
    // Building into the content folder would overwrite the source itself.
    EXPECT_THROW(Package::Build(content, "Edition16", content), FileError);
    // The two editions name each other as base, so following the chain would go 18, 20, 18 and
    // never end.
    Write("editions/Edition18/app.json", R"({"base": "Edition20"})");
    Write("editions/Edition20/app.json", R"({"base": "Edition18"})");
    EXPECT_THROW(Package::Build(content, "Edition18", target), FormatError);
    Write("common/resources/Broken.json", "{ \"scene\": ");
    try {
        Package::Build(content, "Edition16", target);
        FAIL() << "a damaged file was packaged";
    } catch (const FormatError& error) {
        // The message has to name the damaged file by its path within the content, so that it can
        // be found among many.
        EXPECT_THAT(error.what(), testing::HasSubstr("common/resources/Broken.json"));
    }
    // The package from the first build is still there after the failed builds, so a failure does
    // not cost the last good one.
    EXPECT_TRUE(Files::Exists(target + "/resources/level.txt"));
}
