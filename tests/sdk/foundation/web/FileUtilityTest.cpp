/*
 * Checks reading, writing, moving and deleting files by a relative path and a target directory.
 * Ordinary failures come back as false or an empty optional, some with a log entry, while deleting
 * outside the folder throws. The tests look at the results, at the files themselves and at the
 * text gathered from the journal. Packaged files are held to stricter rules, as they can be read
 * but not changed.
 */
#include "sdk/foundation/web/FileUtility.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "engine/core/Journal.h"
#include "engine/core/Threads.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"

using namespace engine;
using Quorvane::Utility::FileUtility;
using enum Quorvane::Utility::TargetDirectory;

// Each entry ends with a line break, so an empty string means that nothing was logged at all, not
// even an empty message.
static std::string Logged() {
    std::string text;
    for (const auto& entry : Journal::Since(0, {Journal::Kind::Log})) text += entry.text + "\n";
    return text;
}

TEST(FileUtility, WritesReadsMovesAndDeletesWholeFiles) {
    // A missing file is a normal answer, an empty optional, and is not worth a log entry.
    EXPECT_FALSE(FileUtility::ReadTextFile("a/b.txt", PersistentDataPath));
    EXPECT_EQ(Logged(), "");

    EXPECT_TRUE(FileUtility::WriteTextFile("a/b.txt", "żółw", PersistentDataPath));
    EXPECT_TRUE(FileUtility::MoveFile("a/b.txt", "c/d.txt", PersistentDataPath));
    EXPECT_EQ(FileUtility::ReadTextFile("c/d.txt", PersistentDataPath), "żółw");

    FileUtility::WriteTextFileAsync("a/b.txt", "new", PersistentDataPath);
    // The write runs on a worker. Without this wait the move could fail because its source is
    // missing, not because its target is occupied.
    Workers::WaitIdle();
    EXPECT_FALSE(FileUtility::MoveFile("a/b.txt", "c/d.txt", PersistentDataPath));
    EXPECT_NE(Logged().find("Cannot move file to the occupied path."), std::string::npos);
    // The refused move has to leave the target as it was; the next line shows that the source was
    // still there to delete.
    EXPECT_EQ(FileUtility::ReadTextFile("c/d.txt", PersistentDataPath), "żółw");
    EXPECT_TRUE(FileUtility::DeleteFile("a/b.txt", PersistentDataPath));
    EXPECT_FALSE(FileUtility::FileExists("a/b.txt", PersistentDataPath));
}

TEST(FileUtility, AWriteThatFailsSaysSo) {
    // "file" is now a plain file, so it can't serve as the folder of "file/below", and the write
    // reports false instead of throwing.
    FileUtility::WriteTextFile("file", "x", PersistentDataPath);
    EXPECT_FALSE(FileUtility::WriteTextFile("file/below", "x", PersistentDataPath));
}

TEST(FileUtility, PathsThatLeaveTheirFolderAreRefused) {
    const std::string outside = Paths::Root() + "/secret";
    Files::Write(outside, "secret");
    // The three ways out are a leading "..", a ".." that climbs past the folder after going down
    // one level, and an absolute path.
    for (const std::string& path : {std::string("../secret"), std::string("a/../../secret"), outside}) {
        SCOPED_TRACE(path);
        EXPECT_FALSE(FileUtility::FileExists(path, PersistentDataPath));
        EXPECT_FALSE(FileUtility::ReadBinaryFile(path, PersistentDataPath));
        EXPECT_FALSE(FileUtility::WriteTextFile(path, "mine", PersistentDataPath));
        EXPECT_THROW(FileUtility::DeleteFile(path, PersistentDataPath), std::invalid_argument);
        // Read past the utility, to prove that neither the write nor the delete reached the file.
        EXPECT_EQ(ByteView(Files::Read(outside)).AsText(), "secret");
    }
}

TEST(FileUtility, PackagedFilesCanOnlyBeRead) {
    const std::string package = Paths::Root() + "/package";
    // Reading as text turns line ends into a single \n and closes the last line too, so
    // "one\r\ntwo" comes back as "one\ntwo\n".
    Files::Write(package + "/files/notes.txt", "one\r\ntwo");
    Files::Write(package + "/files/empty", "");
    Paths::UsePackage(package);
    EXPECT_EQ(FileUtility::ReadTextFile("notes.txt", StreamingAssets), "one\ntwo\n");
    EXPECT_TRUE(FileUtility::FileExists("notes.txt", StreamingAssets));
    // In the package an empty file counts as not there.
    EXPECT_FALSE(FileUtility::FileExists("empty", StreamingAssets));
    EXPECT_FALSE(FileUtility::WriteTextFile("notes.txt", "x", StreamingAssets));
    EXPECT_FALSE(FileUtility::DeleteFile("notes.txt", StreamingAssets));
    EXPECT_NE(Logged().find("You can't write to Streaming assets in runtime!"), std::string::npos);
    EXPECT_NE(Logged().find("You can't modify Streaming Assets in runtime!"), std::string::npos);
}

TEST(FileUtility, JoinsAndRewritesPaths) {
    // Joining doesn't double a slash that a part already ends with, and it skips empty parts, so
    // "a", "", "b" gives "a/b" and not "a//b".
    EXPECT_EQ(FileUtility::CombinePath({"a/", "b", "c"}), "a/b/c");
    EXPECT_EQ(FileUtility::CombinePath({"a", "", "b"}), "a/b");
    EXPECT_EQ(FileUtility::FixPathFileProtocol("/a"), "file:///a");
    // An address that already has a protocol is left as it is.
    EXPECT_EQ(FileUtility::FixPathFileProtocol("jar:file:///a"), "jar:file:///a");
    EXPECT_EQ(FileUtility::GetFilePathInBaseApk("jar:file:///app/split_config.arm.apk!/assets/x"),
              "jar:file:///app/base.apk!/assets/x");
}
