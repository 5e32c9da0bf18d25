#include "engine/net/Url.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Url, Parse) {
    const auto url = Url::Parse("HTTPS://Example.com:8443/a/b?x=1&y=2#part");
    ASSERT_TRUE(url);
    EXPECT_EQ(url->scheme, "https");
    EXPECT_EQ(url->host, "example.com");
    EXPECT_EQ(url->port, 8443);
    EXPECT_EQ(url->path, "/a/b");
    EXPECT_EQ(url->query, "x=1&y=2");
    EXPECT_EQ(Url::Parse("http://h")->port, 80);
    EXPECT_EQ(Url::Parse("http://h")->path, "/");
    EXPECT_EQ(Url::Parse("http://good.com:pass@bad.com/")->host, "bad.com");
    EXPECT_EQ(Url::Parse("market://details?id=com.x")->host, "details");
    for (const char* text : {"", "/a", "h.com/a", "http://", "http://h/\r\nX: y", "http://h:99999/"})
        EXPECT_FALSE(Url::Parse(text)) << text;
}

TEST(Url, Escape) {
    EXPECT_EQ(Url::Escape("aZ9-._~ /?&=+%ż"), "aZ9-._~%20%2F%3F%26%3D%2B%25%C5%BC");
    EXPECT_EQ(Url::Unescape("%20%2f%C5%BC+%4"), " /ż+%4");
    EXPECT_EQ(Url::File("/data/a b/ü.html"), "file:///data/a%20b/%C3%BC.html");
}

TEST(Url, WithPathAndResolve) {
    EXPECT_EQ(Url::WithPath("https://h:81/old/path?q=/1", "api/v2"), "https://h:81/api/v2?q=/1");
    EXPECT_EQ(Url::WithPath("https://h", "/api"), "https://h/api");
    const std::pair<const char*, const char*> cases[] = {{"/x", "https://h/x"},
                                                         {"c?d", "https://h/a/c?d"},
                                                         {"../x y", "https://h/x%20y"},
                                                         {"//o/z", "https://o/z"},
                                                         {"http://o/", "http://o/"}};
    for (const auto& [location, target] : cases) EXPECT_EQ(Url::Resolve("https://h/a/b?q=1", location), target);
}
