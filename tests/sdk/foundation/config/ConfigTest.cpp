/*
 * Checks how Config turns a property tree into typed nodes and keeps them current. Configure
 * builds the tree from JSON, GetConfigNode reads a group into an object and hands out that same
 * object on the next request, and Patch merges more JSON into objects that callers already hold.
 * ShopConfig notes its callbacks in a list, so the tests can check their order as well as the
 * resulting values.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonConfigNode.h"

using engine::Journal;
using Quorvane::PropertyTree;
using Quorvane::Config::Config;
using Quorvane::Serialization::Json::Json;
using testing::ElementsAre;

namespace Shop {

struct Item {
    std::string name = "item";
    int price = 1;
};
DESCRIBE(Item) {
    FIELDS(name, price);
}

// Offers one field of each shape a patch has to deal with: plain values, a growing list, a fixed
// array, a map and a pointer. The list of calls is absent from the description below, so JSON
// can't disturb the record.
struct ShopConfig : Quorvane::Config::ConfigNode {
    std::string currency = "coins";
    int discount = 10;
    std::vector<Item> items;
    engine::Array<int> levels;
    engine::Map<std::string, Item> offers;
    std::shared_ptr<Item> gift;
    int cache = 0;
    std::vector<std::string> calls;
    bool isOpen = true;

    std::string Key() const override { return "shop"; }
    void OnDeserialization() override { calls.push_back("read"); }
    void OnContentExternallyUpdated() override { calls.push_back("patched"); }
    // The answer comes from a field that is itself read from JSON, so a config can switch off
    // updates for its own node.
    bool WantsExternalUpdates() const override { return isOpen; }
};
DESCRIBE(ShopConfig, Quorvane::Config::ConfigNode) {
    FIELD(currency).As("money");
    FIELDS(discount, items, levels, offers, gift, isOpen);
    FIELD(cache).NotInJson();
}

// Has no Key of its own; its group is found under the class name followed by the module name.
struct OldConfig : Quorvane::Config::JsonConfigNode {
    int size = 2;
};
DESCRIBE(OldConfig, Quorvane::Config::JsonConfigNode) {
    FIELD(size);
}

}  // namespace Shop

using Shop::ShopConfig;

namespace {

std::shared_ptr<Config> Configure(std::string_view json) {
    return std::make_shared<Config>(*Json::GetPropertyTreeFromJson(json));
}
void Patch(Config& config, std::string_view json) {
    config.Update(*Json::GetPropertyTreeFromJson(json));
}

}  // namespace

TEST(Config, HandsOutOneObjectForEachGroup) {
    const auto config = Configure(R"({"shop":{"discount":20}, "nested":{"shop":{"discount":30}}})");
    const auto shop = config->GetConfigNode<ShopConfig>("shop");
    EXPECT_EQ(shop->discount, 20);
    EXPECT_EQ(shop->currency, "coins");
    EXPECT_THAT(shop->calls, ElementsAre("read"));
    EXPECT_EQ(config->GetConfigNode<ShopConfig>("shop"), shop);
    EXPECT_EQ(config->GetConfigNode<ShopConfig>("nested/shop")->discount, 30);

    EXPECT_TRUE(config->GetDeserializedPropertyTree<Shop::Item>("shop"));
    EXPECT_TRUE(Journal::Has("Requested property tree as type 'Item' is incompatible with instance cache"));
    // The first object is still held here, so its address can't have been reused: the inequality
    // proves that asking for another type replaced the cached instance.
    EXPECT_NE(config->GetConfigNode<ShopConfig>("shop"), shop);
}

TEST(Config, DefaultsWhatIsMissingOrUnreadable) {
    engine::Resources::Provide("Core/config.json",  // the log shows all lines
                               R"({"logger":{"releaseBuildFilterSettings":{"typeFilter":7}}})");
    const auto config = Configure(R"({"shape":{}})");
    const auto shop = config->GetConfigNode<ShopConfig>("shop");
    EXPECT_TRUE(shop->useThisConfig);
    EXPECT_EQ(shop->discount, 10);
    EXPECT_TRUE(Journal::Has("Could not find property tree data under shop. Defaulting values!"));
    // The mark limits the next search to newer entries. The defaulted object is cached like one
    // that was read, so a second request must not warn again.
    const uint64_t mark = Journal::Mark();
    EXPECT_EQ(config->GetConfigNode<ShopConfig>("shop"), shop);
    EXPECT_FALSE(Journal::Has("Could not find", mark));

    EXPECT_FALSE(config->GetConfigNode<Quorvane::Config::ConfigNode>("shape"));  // abstract
    EXPECT_TRUE(Journal::Has("Error while deserializing config for key shape:"));
}

TEST(Config, FindsNodesThatAreNamedAfterTheirClass) {
    const auto config = Configure(R"({"Shop.OldConfig, tests_sdk_foundation_config":{"size":5}})");
    const auto old = config->GetConfigNode<Shop::OldConfig>();
    EXPECT_EQ(old->size, 5);
    int heard = 0;
    // The subscriber copies the field when it is told, so hearing 6 proves that the values are
    // written before the event is raised.
    old->UpdatedExternally.Subscribe([&] { heard = old->size; });
    Patch(*config, R"({"Shop.OldConfig, tests_sdk_foundation_config":{"size":6}})");
    EXPECT_EQ(heard, 6);
    EXPECT_EQ(config->GetConfigNode<ShopConfig>(), nullptr);
    EXPECT_TRUE(Journal::Has("Unable to retrieve config node key for config node of type 'ShopConfig'."));
}

TEST(Config, PatchesTheObjectThatSomebodyHolds) {
    const auto config = Configure(R"({"shop":{"items":[{"name":"a"},{"name":"b"}], "levels":[1,2],
        "offers":{"day":{"price":5}}}, "other":{}})");
    const auto shop = config->GetConfigNode<ShopConfig>("shop");
    shop->UpdatedExternally.Subscribe([&] { shop->calls.push_back("told"); });
    // Lists are patched by index, written as a key. Starting from a and b, "1" changes only the
    // price of b, and "3" lengthens the list to four, which leaves a default item at index 2. Map
    // entries are merged too: day keeps its price of 5 and gains a name, while week is added.
    Patch(*config, R"({"shop":{"money":"gems", "discount":"many", "nothing":1,
        "items":{"1":{"price":7}, "3":{"name":"d"}}, "levels":{"1":9},
        "offers":{"day":{"name":"x"}, "week":{"price":8}}, "gift":{"price":3}}, "unasked":{"a":1}})");

    EXPECT_EQ(shop->currency, "gems");
    // An unreadable number overwrites the field with 0; the earlier 10 is not kept.
    EXPECT_EQ(shop->discount, 0);
    ASSERT_EQ(shop->items.size(), 4u);
    EXPECT_EQ(shop->items[1].name + std::to_string(shop->items[1].price), "b7");
    EXPECT_EQ(shop->items[2].name + shop->items[3].name, "itemd");
    EXPECT_EQ(shop->levels[1], 9);
    EXPECT_EQ(shop->offers["day"].name + std::to_string(shop->offers["day"].price), "x5");
    EXPECT_EQ(shop->offers["week"].price, 8);
    EXPECT_EQ(shop->gift->price, 3);
    // The node's own callback runs before outside subscribers, and each is called once for the
    // whole patch, however many fields it changes.
    EXPECT_THAT(shop->calls, ElementsAre("read", "patched", "told"));
    EXPECT_TRUE(Journal::Has("Could not find field `nothing` for object of type <Shop.ShopConfig>"));

    Patch(*config, R"({"shop":{"gift":null}})");
    EXPECT_EQ(shop->gift, nullptr);
    // The tree keeps the value from the earlier patch, filed under the JSON name money and not
    // under the field's name.
    EXPECT_EQ(config->GetProperty("shop/money")->Value(), "gems");
}

/// What a patch names must not reach run-time state, the memory's end or another class.
TEST(Config, RefusesPatchesThatReachTooFar) {
    const auto config = Configure(R"({"shop":{"items":[{}], "levels":[1]}})");
    const auto shop = config->GetConfigNode<ShopConfig>("shop");
    // Only item 0 is a usable target here. The cache field is kept out of JSON,
    // isUpToDateWithConfig is run-time state, offers gets a text in place of a map, and the other
    // item keys are far too large, negative or no number.
    Patch(*config, R"({"shop":{"cache":5, "isUpToDateWithConfig":false, "offers":"x",
        "items":{"2000000000":{}, "-1":{}, "word":{}, "0":{"price":4}}, "levels":{"0":8, "5":1}}})");
    EXPECT_EQ(shop->cache, 0);
    EXPECT_TRUE(shop->isUpToDateWithConfig);
    ASSERT_EQ(shop->items.size(), 1u);
    EXPECT_EQ(shop->items[0].price, 4);
    // One index beyond the end spoils the patch for the whole array: "5" doesn't fit a length of
    // 1, so the valid "0":8 is not applied either.
    EXPECT_EQ(shop->levels[0], 1);
    EXPECT_TRUE(Journal::Has("Dynamic expansion of arrays is not supported through reflection."));

    // A patch that names another class for a held object is dropped for that group, so discount
    // stays at 10 although the patch carries a 1.
    Patch(*config, R"({"shop":{"core_InstanceType":"Shop.OldConfig", "discount":1}})");
    EXPECT_EQ(shop->discount, 10);
}

TEST(Config, LeavesNodesAloneThatWantNoUpdates) {
    const auto config = Configure(R"({"shop":{"isOpen":false}})");
    const auto shop = config->GetConfigNode<ShopConfig>("shop");
    Patch(*config, R"({"shop":{"discount":1}})");
    EXPECT_EQ(shop->discount, 10);
    EXPECT_THAT(shop->calls, ElementsAre("read"));
}
