/*
 * Runs the assets service against a real server on the loopback address and a cache on disk, and
 * checks what is downloaded, kept, renewed and deleted. StartProcess plays a new start of the app:
 * the settings change, while the files of the earlier start stay. A test sets `reply`, loads
 * something, and then looks at the requests the server saw and the files that are left. Pictures
 * are told apart by their width alone. Since the network is real, a download has to be waited for
 * before frames can finish it.
 */
#include "sdk/foundation/assets/AssetsService.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/storage/Files.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/core/Core.h"
#include "tests/support/Frames.h"
#include "tests/support/LoopbackServer.h"

using namespace engine;
using namespace Quorvane::Assets;
using testing::ElementsAre;
using testing::IsEmpty;
using Status = AssetsRequestStatusCode;

namespace {

/// A picture file that is so many pixels wide.
std::string PictureOf(int width) {
    const auto png = Make<Texture>(width, 1)->EncodePng();
    return {png.begin(), png.end()};
}

/// The started SDK with one resource, "banner", and the server that has it.
class Assets : public testing::Test {
protected:
    // The members, among them the server, are ready before this body runs, so the settings can
    // already hold the server's address.
    Assets() { StartProcess(1); }

    /// A new start of the app, which asks for this version of the banner. `more`: further resources.
    void StartProcess(int requiredVersion, const std::string& more = "") {
        World::Restart();
        Http::allowReal = true;
        // `more` is put behind the banner inside the resources array, so it has to begin with a
        // comma.
        Resources::Provide("Core/config.json", R"({"CoreAssets":{"serverConfig":{"url":")" + server.Url() + R"("},
            "resources":[{"identifier":"banner","defaultVariant":{"serverRelativePath":"banner.php",
                "requiredVersion":)" + std::to_string(requiredVersion) +
                                                   "}}" + more + "]}}");
        Core::Initialize();
        ASSERT_TRUE(Core::IsInitialized());
    }
    static void FinishDownload() {
        // First the real answer has to come in; the two frames then let the service deal with it.
        EXPECT_TRUE(Http::WaitForNext(10));
        RunFrames(2);
    }
    /// 0 when the banner can't be had.
    int WidthOfBanner() {
        const size_t before = server.Requests().size();
        const auto request = Core::Assets()->LoadTexture("banner");
        // A cached banner is done at once. Waiting then would fail, as no answer is on its way.
        if (!request->IsDone()) FinishDownload();
        // The difference is 0 when the cache served the banner and 1 after a download.
        requests = server.Requests().size() - before;
        EXPECT_TRUE(request->IsDone());
        EXPECT_EQ(request->IsSuccessful(), request->LoadedTexture() != nullptr);
        lastStatus = request->StatusCode();
        return request->IsSuccessful() ? request->LoadedTexture()->Width() : 0;
    }
    static std::vector<std::string> Cached() { return Files::List(Paths::Persistent(), "*", true); }

    LoopbackServer::Reply reply{.body = PictureOf(1), .headers = {{"Content-Type", "image/png"}}};
    // The server reads `reply` afresh for each request, so a test changes the answer by assigning
    // to it. `reply` stands first because the server's function uses it.
    LoopbackServer server{[this](const auto&) { return reply; }};
    size_t requests = 0;  ///< of the last load
    int lastStatus = 0;
};

}  // namespace

TEST_F(Assets, AreDownloadedOnceAndRenewedWhenTheirVersionRises) {
    EXPECT_EQ(WidthOfBanner(), 1);
    EXPECT_EQ(requests, 1u);
    // The ending comes from the Content-Type of the answer: the path on the server is
    // "banner.php".
    EXPECT_THAT(Cached(), ElementsAre("AssetBundles/banner.meta", "AssetBundles/banner.png"));

    // The server has a new picture now, but the required version is still 1, so the old one is
    // served without asking.
    reply.body = PictureOf(2);
    StartProcess(1);
    EXPECT_EQ(WidthOfBanner(), 1);
    EXPECT_EQ(requests, 0u);

    StartProcess(2);
    EXPECT_FALSE(Core::Assets()->IsResourceUpToDate("banner"));
    EXPECT_EQ(WidthOfBanner(), 2);
    EXPECT_EQ(requests, 1u);

    reply = {.body = PictureOf(3)};  // now without a kind, so under another name
    StartProcess(3);
    EXPECT_EQ(WidthOfBanner(), 3);
    // The file under the former name, banner.png, is gone, so a change of ending leaves no second
    // copy.
    EXPECT_THAT(Cached(), ElementsAre("AssetBundles/banner", "AssetBundles/banner.meta"));
}

TEST_F(Assets, ABrokenDownloadIsNeverServed) {
    // The server stops after half of the body. Neither the piece nor a meta file may stay, or the
    // next load could take it for the banner.
    reply.sent = reply.body.size() / 2;
    EXPECT_EQ(WidthOfBanner(), 0);
    EXPECT_THAT(Cached(), IsEmpty());

    // Assigning a whole reply also puts `sent` back to its default, so this answer arrives
    // complete.
    reply = {.status = 500, .body = "trouble"};
    EXPECT_EQ(WidthOfBanner(), 0);
    EXPECT_EQ(lastStatus, Status::ServerError);
    EXPECT_THAT(Cached(), IsEmpty());

    // The download itself succeeds here; it is the decoding that fails, hence the other status.
    reply = {.body = "no picture"};
    EXPECT_EQ(WidthOfBanner(), 0);
    EXPECT_EQ(lastStatus, Status::ResourceLoadFailed);
}

TEST_F(Assets, NamesThatLeaveTheCacheAreRefused) {
    const std::string outside = Paths::Persistent() + "/lastPatch.json";
    Files::Write(outside, "{}");
    // Both ways out are tried: through the identifier and through the path on the server. The
    // latter matters because a copy kept under that path is taken over, as the shop in a later
    // test shows.
    StartProcess(1, R"(,{"identifier":"../lastPatch.json","defaultVariant":{"serverRelativePath":"x"}},
                        {"identifier":"older","defaultVariant":{"serverRelativePath":"../lastPatch.json"}})");
    auto& assets = *Core::Assets();
    EXPECT_THROW(assets.DeleteCachedResource("../lastPatch.json"), std::invalid_argument);
    EXPECT_THROW(assets.DownloadResource("../lastPatch.json"), std::invalid_argument);
    EXPECT_THROW(assets.LoadTexture("older"), std::invalid_argument);
    // The file has outlived both the clean-up at the start and the refused calls.
    EXPECT_TRUE(Files::Exists(outside));
    EXPECT_THAT(server.Requests(), IsEmpty());
}

TEST_F(Assets, AVariantIsNamedOrOneOfTheDefaults) {
    StartProcess(1, R"(,{"identifier":"car","variants":[{"identifier":"sd","serverRelativePath":"sd"},
                                                        {"identifier":"hd","serverRelativePath":"hd"}]})");
    auto& assets = *Core::Assets();
    EXPECT_THROW(assets.LoadTexture("truck"), std::invalid_argument);
    // The car has variants but no default one, so a load without a name is refused until
    // AddDefaultVariant supplies "hd".
    EXPECT_THROW(assets.LoadTexture("car"), std::invalid_argument);
    EXPECT_THROW(assets.LoadTexture("car", "4k"), std::invalid_argument);
    assets.AddDefaultVariant("hd");
    assets.LoadTexture("car");
    FinishDownload();
    EXPECT_EQ(server.Requests().back().path, "/hd");
    // Each variant is judged by itself: having "hd" does not make "sd" up to date.
    EXPECT_TRUE(assets.IsResourceUpToDate("car", "hd"));
    EXPECT_FALSE(assets.IsResourceUpToDate("car", "sd"));
}

TEST_F(Assets, OnlyOneDownloadOfAVariantRunsAndItCanBeCancelled) {
    // One byte is sent and then nothing more, which keeps the download running for as long as the
    // test needs it.
    reply.stalls = true;
    reply.sent = 1;
    auto& assets = *Core::Assets();
    std::vector<int> ends;
    const auto first = assets.LoadTexture(
        "banner", {}, [&](auto& request) { ends.push_back(request.StatusCode()); },
        [](auto& request) {
            if (request.Progress() == 1) request.CancelDownload();
        });
    // A second load does not join the first; it comes back at once with a status of its own.
    EXPECT_EQ(assets.LoadTexture("banner")->StatusCode(), Status::AlreadyDownloading);
    // Starts at -1, so that a callback that did not run within the call would be noticed.
    int refused = -1;
    assets.DownloadResource("banner", {}, {}, {}, [&](auto& request) { refused = request.StatusCode(); });
    EXPECT_EQ(refused, Status::AlreadyDownloading);

    assets.CancelDownload("banner");
    // The request is done as soon as it is cancelled, before the web request beneath it has ended.
    EXPECT_TRUE(first->IsDone());
    FinishDownload();
    // Both codes come from the one request, whose callback runs twice, in this order.
    EXPECT_THAT(ends, ElementsAre(Status::ClientClosedRequest, Status::WebRequestCanceled));
    EXPECT_FALSE(assets.IsDownloadingResource("banner"));
}

TEST_F(Assets, TemporaryFilesAreKeptByAddressUntilNobodyUsesThem) {
    const std::string url = server.Url("/icons/star.png");
    std::string place;
    const auto download = [&](uint32_t version) {
        const size_t before = server.Requests().size();
        place.clear();
        Core::Assets()->DownloadTemporaryResource(url, version, {},
                                                  [&](auto& request) { place = request.DestinationPath(); });
        // With a kept file the callback has already run within the call and set `place`; otherwise
        // the download has to be waited for.
        if (place.empty()) FinishDownload();
        return server.Requests().size() - before;
    };
    EXPECT_EQ(download(1), 1u);
    EXPECT_TRUE(place.ends_with(".png") && Files::Exists(place)) << place;
    EXPECT_EQ(download(1), 0u);
    EXPECT_EQ(download(2), 1u);
    // The address alone decides the place, so version 2 lies where version 1 did.
    EXPECT_EQ(Core::Assets()->GetCachedTemporaryResourcePath(url), place);

    const auto daysAgo = [](double days) { return Clock::UtcNow() - TimeSpan::Seconds(days * 86400); };
    // Eight days without use are enough for the next start to delete the file, unless something
    // touches it before.
    Files::SetLastAccess(place, daysAgo(8));
    EXPECT_EQ(download(2), 0u);  // serving it is a use
    StartProcess(1);
    EXPECT_TRUE(Files::Exists(place));
    // This time nothing uses the file before the start, so it goes and leaves nothing behind.
    Files::SetLastAccess(place, daysAgo(8));
    StartProcess(1);
    EXPECT_THAT(Cached(), IsEmpty());
}

TEST_F(Assets, TheStartDeletesWhatTheSettingsNoLongerName) {
    WidthOfBanner();
    // No resource in the settings is called "old", so the picture and its meta file both have to
    // go.
    Files::Write(Paths::Persistent() + "/AssetBundles/old/a.jpg", "x");
    Files::Write(Paths::Persistent() + "/AssetBundles/old/a.meta", R"({"fileVersion":1,"fileExtension":".jpg"})");
    const std::string cut = Paths::Persistent() + "/AssetBundles/banner.1.part";
    Files::Write(cut, "x");
    // The banner is still in the settings, so its name alone does not condemn this piece; it is
    // made eight days old as well.
    Files::SetLastAccess(cut, Clock::UtcNow() - TimeSpan::Seconds(8 * 86400));
    StartProcess(1);
    EXPECT_THAT(Cached(), ElementsAre("AssetBundles/banner.meta", "AssetBundles/banner.png"));
}

TEST_F(Assets, APackagedCopyAndOneInAnOlderPlaceNeedNoNetwork) {
    // This copy lies under the shop's path on the server instead of its identifier.
    Files::Write(Paths::Persistent() + "/AssetBundles/web/shop", PictureOf(6));
    Files::Write(Paths::Persistent() + "/AssetBundles/web/shop.meta", R"({"fileVersion":1})");
    // The packaged car has version 3 and only 2 is required, so the copy in the package will do.
    StartProcess(1, R"(,{"identifier":"car","defaultVariant":{"requiredVersion":2,"streamingAssetsPath":"car.png",
                          "versionInStreamingAssets":3}},
                        {"identifier":"shop","defaultVariant":{"requiredVersion":1,"serverRelativePath":"/web/shop"}})");
    const std::string package = Paths::Root() + "/package";
    Files::Write(package + "/files/car.png", PictureOf(5));
    Paths::UsePackage(package);
    const auto car = Core::Assets()->LoadTexture("car");
    RunFrames(5);
    ASSERT_TRUE(car->IsSuccessful()) << car->Error();
    EXPECT_EQ(car->LoadedTexture()->Width(), 5);
    // No frame runs between this load and the stop, so the request is still open when the SDK ends
    // and has to be finished as failed.
    const auto late = Core::Assets()->LoadTexture("car");
    EXPECT_EQ(Core::Assets()->LoadTexture("shop")->LoadedTexture()->Width(), 6);
    // Loading the shop has put it under its identifier, where later loads look.
    EXPECT_TRUE(Files::Exists(Paths::Persistent() + "/AssetBundles/shop"));
    Core::Deinitialize();
    EXPECT_TRUE(late->IsDone() && !late->IsSuccessful()) << "nothing loads once the SDK has stopped";
    EXPECT_THAT(server.Requests(), IsEmpty());
}

TEST_F(Assets, BundlesAreLoadedOnceAndFoundInMemory) {
    reply = {.body = "bundle cars\ncontent"};
    StartProcess(1, R"(,{"identifier":"cars","defaultVariant":{"resourceName":"cars","serverRelativePath":"cars"}})");
    const auto first = Core::Assets()->LoadBundle("cars");
    FinishDownload();
    // After the download the bundle still has to be loaded, which takes further frames.
    RunFrames(3);
    ASSERT_TRUE(first->IsSuccessful()) << first->Error();
    const auto second = Core::Assets()->LoadBundle("cars");
    // Done without a single frame in between, and with the same bundle object, so it came from
    // memory.
    EXPECT_TRUE(second->IsSuccessful());
    EXPECT_EQ(second->Bundle(), first->Bundle());
}
