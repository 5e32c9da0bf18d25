#include "engine/net/WebFetch.h"

#include <gtest/gtest.h>

#include "engine/net/Url.h"
#include "engine/render/Texture.h"
#include "engine/storage/Paths.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(WebFetch, IsLookedAtFrameByFrame) {
    Http::Answer("GET", "https://a/", {{.body = "\xEF\xBB\xBFtext"}, {.status = 404, .body = "none"}});
    WebFetch good("https://a/", 5, {{"X-A", "1"}}), bad("https://a/"), none("https://b/");
    int heard = 0;
    good.Done.Subscribe([&] { heard += good.IsDone(); });
    EXPECT_EQ(good.Result(), WebFetch::Outcome::Running);
    RunFrames(1);
    EXPECT_EQ(heard, 1);
    EXPECT_EQ(good.Result(), WebFetch::Outcome::Success);
    EXPECT_EQ(good.Text(), "text");
    EXPECT_EQ(good.Picture(), nullptr);
    EXPECT_EQ(good.Progress(), 1);
    EXPECT_EQ(bad.Result(), WebFetch::Outcome::ProtocolError);
    EXPECT_EQ(bad.Status(), 404);
    EXPECT_EQ(bad.Bytes(), "none");
    EXPECT_EQ(none.Result(), WebFetch::Outcome::ConnectionError);
    EXPECT_THROW(WebFetch("https://a/", -1), std::invalid_argument);
}

TEST(WebFetch, ReadsFilesToo) {
    const std::string path = Paths::Cache() + "/a picture.png";
    Files::Write(path, Texture(2, 3).EncodePng());
    WebFetch found(Url::File(path)), missing(Url::File(path + "x"));
    EXPECT_FALSE(found.IsDone());
    RunFrames(1);
    ASSERT_TRUE(found.Picture());
    EXPECT_EQ(found.Picture()->Height(), 3);
    EXPECT_EQ(missing.Result(), WebFetch::Outcome::ConnectionError);
    EXPECT_TRUE(missing.Bytes().empty());
}

TEST(WebFetch, DestroyingItEndsIt) {
    Http::Answer("", "https://a/", {{.delay = 1}});
    auto fetch = std::make_unique<WebFetch>("https://a/");
    bool isHeard = false;
    fetch->Done.Subscribe([&] { isHeard = true; });
    fetch.reset();
    RunFrames(2, 1);
    EXPECT_FALSE(isHeard);
}
