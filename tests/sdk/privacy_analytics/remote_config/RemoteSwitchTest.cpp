/*
 * Reads a switch and a list out of a shared map of remote values and compares the results with
 * tables of sample texts.
 */
#include "sdk/privacy_analytics/remote_config/RemoteSwitch.h"

#include <gtest/gtest.h>

using namespace Quorvane::Firebase;

static IFirebaseRemoteConfigService::SharedValues ValuesWith(const std::string& text) {
    return std::make_shared<const IFirebaseRemoteConfigService::Values>(
        IFirebaseRemoteConfigService::Values{{"key", text}});
}

TEST(RemoteSwitch, IsOnForTrueInAnyLetterCase) {
    for (const char* text : {"TRUE", "true", "True"}) EXPECT_EQ(ReadSwitch(ValuesWith(text), "key"), true) << text;
    // Only the word itself counts: "1" and the empty text read as false, and the leading blank in
    // " true" is not trimmed away.
    for (const char* text : {"false", "1", "", " true"}) EXPECT_EQ(ReadSwitch(ValuesWith(text), "key"), false) << text;
    // A missing key or map gives no value rather than false, so a caller can tell "off" from "not
    // set".
    EXPECT_FALSE(ReadSwitch(ValuesWith("true"), "other").has_value());
    EXPECT_FALSE(ReadSwitch(nullptr, "key").has_value());
}

TEST(RemoteSwitch, ReadsListsWithoutBlanksAndEmptyPieces) {
    const struct {
        const char* text;
        std::vector<std::string> pieces;
    } cases[] = {{"a,b", {"a", "b"}}, {" a b ,, \t,c,", {"a b", "c"}}, {"", {}}, {" , ", {}}};
    // In " a b ,, \t,c," the blanks around a piece go, the one inside "a b" stays, and pieces left
    // empty are dropped.
    for (const auto& [text, pieces] : cases) EXPECT_EQ(ReadList(ValuesWith(text), "key"), pieces) << text;
    EXPECT_FALSE(ReadList(ValuesWith("a"), "other").has_value());
    EXPECT_FALSE(ReadList(nullptr, "key").has_value());
}
