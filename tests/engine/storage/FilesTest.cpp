/*
 * Tests file storage against the real file system: writing, moving, listing and deleting, paths
 * held inside a root, gzip data, asset bundles and folders left by dead processes. One helper
 * turns a thrown failure into its number, so a test can compare it with the code that callers rely
 * on. Several tests compare a complete listing of the persistent folder, so they need it empty at
 * their start. Work that ends later is driven by hand, by waiting for the workers or running
 * frames, before its result is checked.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/resource.h>
#include <zlib.h>

#include <csignal>
#include <filesystem>

#include "engine/core/Clock.h"
#include "engine/core/Threads.h"
#include "engine/storage/AssetBundle.h"
#include "engine/storage/Digest.h"
#include "engine/storage/Files.h"
#include "engine/storage/Gzip.h"
#include "engine/storage/LineWriter.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"
#include "tests/support/Frames.h"

using namespace engine;
using testing::ElementsAre;

namespace {

std::string ReadText(const std::string& path) {
    return std::string(ByteView(Files::Read(path)).AsText());
}

// Gives the code of the FileError that the call throws, or 0 when it returns normally. An
// exception of another type passes through and fails the test.
template <class Call>
int CodeOf(Call call) {
    try {
        call();
    } catch (const FileError& error) {
        return error.Code();
    }
    return 0;
}

/// No file can grow beyond this length.
struct SmallDisk {
    rlimit before{};
    void (*handler)(int);
    // Beyond the limit the system sends SIGXFSZ, which ends a process by default. Ignoring it
    // first turns the oversized write into an ordinary error that the code under test can report.
    explicit SmallDisk(rlim_t length) : handler(std::signal(SIGXFSZ, SIG_IGN)) {
        getrlimit(RLIMIT_FSIZE, &before);
        // Only the soft limit shrinks. A process without special rights could not raise a lowered
        // hard limit again, and the destructor would fail to restore it.
        const rlimit small{length, before.rlim_max};
        setrlimit(RLIMIT_FSIZE, &small);
    }
    ~SmallDisk() {
        // The limit is lifted before the signal handler returns, so that no write meets the small
        // limit with the deadly default in force.
        setrlimit(RLIMIT_FSIZE, &before);
        std::signal(SIGXFSZ, handler);
    }
};

}  // namespace

TEST(Files, AFailingWriteLeavesTheOldFileWhole) {
    const std::string path = Paths::Persistent() + "/Temp/picture.png";
    Files::Write(path, "old");
    {
        // 5000 bytes cannot fit under a limit of 1000, so this write fails. The limit ends with
        // the inner scope, before the checks.
        const SmallDisk disk(1000);
        EXPECT_THROW(Files::Write(path, std::string(5000, 'x')), FileError);
    }
    EXPECT_EQ(ReadText(path), "old");
    // The complete listing shows that the failed write left no partial or temporary file beside
    // the old one.
    EXPECT_THAT(Files::List(Paths::Persistent(), "*", true), ElementsAre("Temp/picture.png"));

    std::optional<FileError> failure;
    // A file cannot serve as a folder, so this write must fail, and it reports to the callback
    // instead of throwing. WaitIdle has to come before the check, because the callback fills a
    // local variable from later work.
    Files::WriteLater(path + "/below a file", {}, [&](std::optional<FileError> error) { failure = error; });
    Workers::WaitIdle();
    EXPECT_TRUE(failure);
}

TEST(Files, ANameWithoutAFolderMeansTheWorkingOne) {
    Files::CreateFolder(Paths::Persistent());
    const auto before = std::filesystem::current_path();
    std::filesystem::current_path(Paths::Persistent());
    Files::Write("picture.png", "new");
    // The working folder belongs to the whole process, so it is put back before the check can end
    // the test.
    std::filesystem::current_path(before);
    EXPECT_EQ(ReadText(Paths::Persistent() + "/picture.png"), "new");
}

TEST(Files, FailuresHaveTheCodesThatCallersTest) {
    const std::string folder = Paths::Persistent();
    Files::Write(folder + "/a", "a");
    Files::Write(folder + "/b", "b");
    // A missing file gives 2, but a missing folder on the way to it gives 3.
    EXPECT_EQ(CodeOf([&] { Files::Read(folder + "/missing"); }), 2);
    EXPECT_EQ(CodeOf([&] { Files::Read(folder + "/missing/file"); }), 3);
    EXPECT_EQ(CodeOf([&] { Files::Write(Paths::Packed() + "/page.html", ""); }), 5);
    EXPECT_EQ(CodeOf([&] { Files::Move(folder + "/a", folder + "/b"); }), 80);
    // Opening /dev/full succeeds and writing to it fails for lack of space, so a full disk can be
    // tested without filling one.
    EXPECT_EQ(CodeOf([&] { LineWriter("/dev/full").Add("line"); }), 112);
    EXPECT_EQ(ReadText(folder + "/b"), "b");
    EXPECT_FALSE(Files::TryRead(folder + "/missing/file"));
    // Deleting something that is not there is no error, even when its folder is missing too. The
    // move after it has to create the folder "new" by itself.
    Files::Delete(folder + "/missing/file");
    Files::Move(folder + "/a", folder + "/new/a");
    EXPECT_EQ(ReadText(folder + "/new/a"), "a");
}

TEST(Files, DeletingAFolderTouchesNothingElse) {
    SettingsStore::SetInt("coins", 5);
    SettingsStore::Save();
    const std::string outside = Paths::Cache() + "/outside";
    Files::Write(outside + "/kept", "kept");
    Files::Write(Paths::Persistent() + "/Temp/file", "file");
    // One link leads to a folder with a file in it, the other to the root of the system. The
    // listing must not show or follow either, and deleting must remove the links without touching
    // what lies behind them.
    std::filesystem::create_directory_symlink(outside, Paths::Persistent() + "/link");
    std::filesystem::create_directory_symlink("/", Paths::Persistent() + "/away");
    EXPECT_THAT(Files::List(Paths::Persistent(), "*", true), ElementsAre("Temp/file"));

    // The root itself, a detour back to it through "..", a way out through a link and a folder
    // elsewhere are all refused. Comparing the beginning of the text would let the second and
    // third through.
    for (const std::string& forbidden :
         {Paths::Root(), Paths::Root() + "/files/..", Paths::Persistent() + "/away/tmp", std::string("/nowhere")})
        EXPECT_EQ(CodeOf([&] { Files::DeleteFolder(forbidden); }), 5) << forbidden;

    Files::DeleteFolder(Paths::Persistent());
    EXPECT_FALSE(Files::FolderExists(Paths::Persistent()));
    EXPECT_EQ(ReadText(outside + "/kept"), "kept");
    EXPECT_TRUE(Files::Exists(Paths::Root() + "/settings"));
    Files::Write(Paths::Persistent() + "/new", "new");
    EXPECT_EQ(ReadText(Paths::Persistent() + "/new"), "new");
}

TEST(Files, ListsByPatternAndReadingCountsAsUse) {
    const std::string folder = Paths::Persistent();
    for (const char* name : {"b.meta", "a.meta", "a.png", "deep/c.meta", "ab.metal"})
        Files::Write(folder + "/" + name, "");
    EXPECT_THAT(Files::List(folder, "*.meta"), ElementsAre("a.meta", "b.meta"));
    // The pattern applies to the file name, not to the folders before it, so deep/c.meta matches.
    // ab.metal does not, having two characters before its dot and no "a" at its end.
    EXPECT_THAT(Files::List(folder, "?.m*a", true), ElementsAre("a.meta", "b.meta", "deep/c.meta"));
    EXPECT_THAT(Files::List(folder + "/missing"), ElementsAre());

    const DateTime longAgo = DateTime::Of(2020, 1, 1);
    // With the clock set by hand, the time that reading leaves on the file can be compared
    // exactly.
    Clock::SetUtc(DateTime::Of(2030, 5, 6, 7, 8, 9));
    Files::SetLastAccess(folder + "/a.png", longAgo);
    EXPECT_EQ(Files::LastAccess(folder + "/a.png"), longAgo);
    Files::Read(folder + "/a.png");
    EXPECT_EQ(Files::LastAccess(folder + "/a.png"), DateTime::Of(2030, 5, 6, 7, 8, 9));
}

TEST(Paths, InsideNeverLeavesTheRoot) {
    // Empty and "." parts vanish and ".." takes away the part before it: a//./b/../c becomes
    // a/b/../c and then a/c.
    EXPECT_EQ(Paths::Inside("/root/", "a//./b/../c"), "/root/a/c");
    EXPECT_EQ(Paths::Inside("/root", "..a"), "/root/..a");
    using namespace std::string_view_literals;
    // The sv suffix keeps the zero byte in the last case; as a plain C string it would end after
    // "a" and be a valid name.
    for (std::string_view relative : {"/etc/passwd"sv, "../x"sv, "a/../../x"sv, ".."sv, "a\0b"sv})
        EXPECT_FALSE(Paths::Inside("/root", relative)) << relative;
}

TEST(Gzip, UnpacksWithinTheLimitAndRefusesDamage) {
    const std::string text(100000, 'x');
    std::string packed(1000, '\0');
    z_stream stream{};
    // Adding 16 to the window bits makes zlib write a gzip header and trailer instead of its own.
    deflateInit2(&stream, 9, Z_DEFLATED, MAX_WBITS + 16, 9, Z_DEFAULT_STRATEGY);
    stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(text.data()));
    stream.avail_in = uInt(text.size());
    stream.next_out = reinterpret_cast<Bytef*>(packed.data());
    stream.avail_out = uInt(packed.size());
    deflate(&stream, Z_FINISH);
    packed.resize(stream.total_out);
    deflateEnd(&stream);

    EXPECT_EQ(ByteView(Gzip::Unpack(packed)).AsText(), text);
    // Two gzip streams in a row count as one file and unpack to both texts joined.
    EXPECT_EQ(Gzip::Unpack(packed + packed).size(), 2 * text.size());
    // The limit is one byte short of the 100000 that the text needs.
    EXPECT_THROW(Gzip::Unpack(packed, 99999), FormatError);
    EXPECT_THROW(Gzip::Unpack(packed.substr(0, packed.size() / 2)), FormatError);
    EXPECT_THROW(Gzip::Unpack("no gzip"), FormatError);
    EXPECT_EQ(Digest::Md5("abc"), "900150983cd24fb0d6963f7d28e17f72");
}

TEST(AssetBundle, LoadsOnALaterFrameAndOncePerName) {
    const std::string path = Paths::Persistent() + "/sounds";
    Files::Write(path, "bundle sounds\nbytes");
    Files::Write(path + ".bad", "sounds");
    const BundleLoad load = AssetBundle::Load(path);
    EXPECT_FALSE(load.IsDone());
    RunFrames(2);
    ASSERT_TRUE(load.Result());
    EXPECT_EQ(ByteView(load.Result()->bytes).AsText(), "bytes");
    EXPECT_EQ(AssetBundle::FindLoaded("sounds"), load.Result());

    // The name is still loaded, so a second load ends without a result, as do the damaged and the
    // missing file. Each of them still becomes done, so nobody waits forever.
    const BundleLoad again = AssetBundle::Load(path), bad = AssetBundle::Load(path + ".bad"),
                     missing = AssetBundle::Load(path + ".missing");
    RunFrames(2);
    for (const BundleLoad& failed : {again, bad, missing}) {
        EXPECT_TRUE(failed.IsDone());
        EXPECT_EQ(failed.Result(), nullptr);
    }
    load.Result()->Unload(false);
    EXPECT_EQ(AssetBundle::FindLoaded("sounds"), nullptr);
}

TEST(Paths, NextProgramClearsAwayWhatKilledOneLeft) {
    namespace fs = std::filesystem;
    const fs::path own = fs::path(Paths::Root()).parent_path(),
                   abandoned = own.parent_path() / "ramp-game-device-killed";
    fs::create_directories(abandoned / "files");
    const auto longAgo = fs::file_time_type::clock::now() - std::chrono::hours(1);
    // Both folders are made equally old, so age alone cannot explain why one goes and the other
    // stays.
    for (const fs::path& folder : {own, abandoned}) fs::last_write_time(folder, longAgo);

    const std::string program = fs::read_symlink("/proc/self/exe").string();
    // Runs this same program as a second process, whose start does the clearing. The filter leaves
    // this test out, which would otherwise start itself without end.
    ASSERT_EQ(std::system((program + " --gtest_filter=AssetBundle.* > /dev/null 2>&1").c_str()), 0);

    EXPECT_FALSE(fs::exists(abandoned));
    EXPECT_TRUE(fs::exists(own)) << "still in use";
}
