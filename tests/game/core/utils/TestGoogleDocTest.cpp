/*
 * Sends text to made-up web addresses and reads the journal to see that both a reply and a lost
 * connection are logged.
 */
#include "game/core/utils/TestGoogleDoc.h"

#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "engine/net/Http.h"
#include "tests/support/Frames.h"

using namespace engine;

TEST(TestGoogleDoc, PostsOneFieldAndLogsTheAnswer) {
    // The reply repeats the request body, so the success line in the journal shows exactly what
    // was posted.
    Http::Answer("POST", "https://table.test",
                 [](const HttpRequest& request) { return Http::Reply{.body = *request.body}; });
    auto* table = SceneObject::Create("Table")->Add<TestGoogleDoc>();
    table->address = "https://table.test/script";
    table->Send("a&b=c");
    RunFrames(2);
    // & and = are escaped as %26 and %3D; left as they are, they would split the text into a
    // second field.
    EXPECT_TRUE(Journal::Has("Success: text=a%26b%3Dc"));
    Http::Answer("POST", "https://away.test", {{.outcome = HttpAnswer::Outcome::NoConnection}});
    table->address = "https://away.test/script";
    table->Send("a");
    RunFrames(2);
    EXPECT_TRUE(Journal::Has("Error: "));
}
