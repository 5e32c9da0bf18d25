/*
 * Parses JSON into a configuration tree, queries or changes it, and prints it back, so that one
 * string comparison covers structure, order and value kinds together. Refusals show up as null or
 * false results plus a journal entry. Change announcements are gathered by a listener, which has
 * to be attached before the change under test.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Journal.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/Json.h"

using namespace Quorvane;
using engine::Journal;
using Quorvane::Serialization::Json::Json;
using testing::ElementsAre;

namespace {

std::shared_ptr<PropertyTree> Tree(std::string_view json) {
    return Json::GetPropertyTreeFromJson(json);
}
std::string Text(const PropertyTree& tree) {
    return Json::GetJsonFromPropertyTree(tree);
}

/// Writes down what a tree and its properties announce.
struct Listener {
    std::vector<std::string> heard;

    // Subscribes to the tree and to the properties it holds at this moment. Child trees need a
    // Follow of their own, and properties added later are not heard. The callbacks copy the names
    // but point to this listener, so it must still exist whenever the tree changes.
    void Follow(const std::string& name, PropertyTree& tree) {
        tree.ObjectChanged.Subscribe([=, this] { heard.push_back(name); });
        for (const auto& [key, property] : tree.Properties())
            property->ValueChangedFrom.Subscribe([=, this](const std::string& now, const std::string& before) {
                heard.push_back(key + ": " + before + " -> " + now);
            });
    }
};

}  // namespace

TEST(PropertyTree, PathsLeadThroughChildrenAndLiteralKeysGoFirst) {
    const auto tree = Tree(R"({"a/b":"own", "a":{"b":{"c":1}}})");
    EXPECT_TRUE(tree->ContainsPropertyKey("a/b/c"));
    EXPECT_EQ(tree->GetProperty("a/b/c")->Value(), "1");
    EXPECT_EQ(tree->GetProperty("a/b")->Value(), "own");
    EXPECT_EQ(tree->GetPropertyTree("a/x"), nullptr);
    EXPECT_FALSE(Journal::Has("cannot be resolved"));
    // A missing last step, as in a/x, stays quiet. A missing step on the way is logged with the
    // rest of the path, here x/y.
    EXPECT_EQ(tree->GetPropertyTree("a/x/y"), nullptr);
    EXPECT_TRUE(Journal::Has("Requested path x/y cannot be resolved in property tree "));
}

TEST(PropertyTree, GivesADefaultOnceAndKeepsIt) {
    PropertyTree tree;
    const auto made = tree.GetProperty("group/speed", "5");
    EXPECT_EQ(tree.GetProperty("group/speed", "6"), made);
    EXPECT_EQ(Text(tree), R"({"group":{"speed":"5"}})");
}

TEST(PropertyTree, RefusesAKeyThatIsTaken) {
    const auto tree = Tree(R"({"text":1, "group":{}})");
    EXPECT_EQ(tree->AddProperty("group", "x"), nullptr);
    EXPECT_EQ(tree->AddProperty("text", "x"), nullptr);
    EXPECT_FALSE(tree->AddPropertyTree("text", std::make_shared<PropertyTree>()));
    EXPECT_TRUE(Journal::Has("A property with the same key 'group' already exists in the property tree. Consider"));
    EXPECT_TRUE(Journal::Has("A property tree with the same key 'text' already exists in the property tree."));
    EXPECT_EQ(Text(*tree), R"({"text":1,"group":{}})");
}

TEST(PropertyTree, MergesAPatchAndAnnouncesFromTheInsideOut) {
    const auto tree = Tree(R"({"a":1, "b":2, "inner":{"c":3}, "list":[1,2,3]})");
    Listener listener;
    listener.Follow("tree", *tree);
    listener.Follow("inner", *tree->GetPropertyTree("inner"));

    // Only real changes are announced: a stays 1 and is silent, b goes from 2 to 5. Arrays merge
    // by index, so [9] over [1,2,3] gives [9,2,3].
    tree->Update(*Tree(R"({"a":1, "b":5, "inner":{"c":4, "d":null}, "list":[9], "new":true})"));
    EXPECT_EQ(Text(*tree), R"({"a":1,"b":5,"new":true,"inner":{"c":4,"d":null},"list":[9,2,3]})");
    EXPECT_THAT(listener.heard, ElementsAre("c: 3 -> 4", "inner", "b: 2 -> 5", "tree"));
}

TEST(PropertyTree, MergesTextsOverGroupsOnlyAsNull) {
    const struct {
        const char *tree, *patch, *result;
    } cases[] = {{R"({"a":1})", R"({"a":{"b":2}})", R"({"a":{"b":2}})"},
                 {R"({"a":{"b":2}})", R"({"a":null})", R"({"a":null})"},
                 {R"({"a":{"b":2}})", R"({"a":"text"})", R"({"a":{"b":2}})"}};
    for (const auto& [text, patch, result] : cases) {
        const auto tree = Tree(text);
        tree->Update(*Tree(patch));
        EXPECT_EQ(Text(*tree), result) << patch;
    }
    EXPECT_TRUE(
        Journal::Has("The change from PropertyTree to Property is not supported for values other than 'null'!"));
}

TEST(PropertyTree, AnnouncesAgainAfterAMergeThatFailed) {
    // Starting without settings makes errors really throw, which the EXPECT_THROW below relies on.
    Exceptions::Initialize(nullptr);
    const auto tree = Tree(R"({"a":{"b":{}}})");
    Listener listener;
    listener.Follow("tree", *tree);
    EXPECT_THROW(tree->Update(*Tree(R"({"a/b":null})")), std::invalid_argument);
    tree->AddProperty("later", "1");
    // The single entry shows both that the failed merge announced nothing and that announcements
    // work again afterwards.
    EXPECT_THAT(listener.heard, ElementsAre("tree"));
}
