/*
 * Tests the asset cache by writing content files under Cache::CacheTargetDirectory together with
 * their side files, then asking the cache about versions, listings and deletions. The side file
 * holds the version, so the tests damage it, omit it or share its name to see when a cached file
 * still counts. The last test turns to AssetsUtility and checks how names and URLs become cache
 * paths.
 */
#include "sdk/foundation/assets/Cache.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "sdk/foundation/assets/AssetsUtility.h"
#include "sdk/foundation/web/FileUtility.h"

using namespace engine;
using namespace Quorvane::Assets;
using Quorvane::Utility::FileUtility;
using testing::ElementsAre;

// The content must be written first, since CreateFileMeta throws std::logic_error when there is no
// content file. The extension is passed apart from the path because the side file drops it:
// "AssetBundles/a" with ".png" gets "AssetBundles/a.meta".
static void Store(const std::string& path, uint32_t version, const std::string& extension = "") {
    FileUtility::WriteTextFile(path + extension, "content", Cache::CacheTargetDirectory);
    Cache::CreateFileMeta(path, version, "", extension);
}
static bool Exists(const std::string& path) {
    return FileUtility::FileExists(path, Cache::CacheTargetDirectory);
}

TEST(Cache, AFileCountsOnlyWithAReadableSideFileOfItsVersion) {
    Store("AssetBundles/a", 5, ".png");
    EXPECT_TRUE(Cache::IsCachedVersionUpToDate("AssetBundles/a", 5));
    EXPECT_FALSE(Cache::IsCachedVersionUpToDate("AssetBundles/a", 6));
    // A newer file than asked for will do: the stored 5 satisfies 3 but not 6, and the surplus is
    // only logged.
    EXPECT_TRUE(Cache::IsCachedVersionUpToDate("AssetBundles/a", 3));
    EXPECT_NE(Journal::Since(0, {Journal::Kind::Log}).back().text.find("version is higher than required"),
              std::string::npos);

    for (const char* damaged : {"", "{\"fileVersion\":", "no JSON"}) {
        FileUtility::WriteTextFile("AssetBundles/a.meta", damaged, Cache::CacheTargetDirectory);
        EXPECT_FALSE(Cache::IsCachedVersionUpToDate("AssetBundles/a", 5)) << damaged;
    }
    FileUtility::WriteTextFile("AssetBundles/b", "content", Cache::CacheTargetDirectory);
    EXPECT_FALSE(Cache::ContainsFile("AssetBundles/b"));
    EXPECT_THROW(Cache::CreateFileMeta("AssetBundles/none", 1, "", ""), std::logic_error);
}

TEST(Cache, DeletingTakesTheSideFileAndEmptyFoldersButNothingOfOthers) {
    Store("AssetBundles/shop/banner", 1, ".png");
    Store("AssetBundles/icon", 1);
    EXPECT_THAT(Cache::GetFilesInDirectory("AssetBundles"),
                ElementsAre("AssetBundles/icon", "AssetBundles/shop/banner.png"));

    Cache::DeleteFile("AssetBundles/shop/banner.png", true);
    EXPECT_FALSE(Exists("AssetBundles/shop/banner.meta"));
    EXPECT_FALSE(FileUtility::DirectoryExists("AssetBundles/shop", Cache::CacheTargetDirectory));

    // Without its extension this name becomes "AssetBundles/icon", whose side file belongs to the
    // file stored above and has to stay.
    Cache::DeleteFile("AssetBundles/icon.large", true);  // another resource, which was never there
    EXPECT_TRUE(Cache::ContainsFile("AssetBundles/icon"));
}

TEST(AssetsUtility, NamesStayInTheCache) {
    EXPECT_EQ(AssetsUtility::CombineUri("http://a/b//", "/c"), "http://a/b/c");
    EXPECT_THROW(AssetsUtility::CombineUri("", "c"), std::invalid_argument);
    EXPECT_EQ(AssetsUtility::GetFilePathInCache("/shop/a"), "AssetBundles/shop/a");
    for (const char* name : {"../a", "shop/../../a", "..", ".", ""})
        EXPECT_THROW(AssetsUtility::GetFilePathInCache(name), std::invalid_argument) << name;

    // Both URLs end in star.png, so the part after "star_" has to differ by more than the file
    // name.
    const std::string star = AssetsUtility::GetTemporaryCachePathForUrl("https://a.example/icons/star.png");
    EXPECT_TRUE(star.starts_with("Temp/star_")) << star;
    EXPECT_NE(star, AssetsUtility::GetTemporaryCachePathForUrl("https://b.example/icons/star.png"));
}
