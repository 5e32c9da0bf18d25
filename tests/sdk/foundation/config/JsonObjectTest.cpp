/*
 * Tests the way between described classes and JSON text. The Garage types supply the cases, and
 * their DESCRIBE blocks decide which fields are written, under which name, and whether the
 * concrete class goes along. The tests write objects, read texts, or do both and compare, covering
 * exact round trips, tolerance for odd values, limits on which classes a text may create, classes
 * that map themselves and generic data kept by a config node.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/ICustomJsonSerialization.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonMarks.h"
#include "sdk/foundation/config/SerializedConfigNode.h"

using namespace Quorvane;
using namespace Quorvane::Serialization::Json;
using engine::Journal;
using testing::ElementsAre;

namespace Garage {

// Green is 5 and not 1, so a mix-up between an enumerator's value and its position would show in
// the written text.
enum class Colour { Red, Green = 5 };
enum class Fuel { Petrol, Power };
ENUM(Colour, Red, Green);
ENUM(Fuel, Petrol, Power);
// With this mark Fuel is written as "Petrol"; Colour has none and is written as a number, such as
// 5 for Green.
SERIALIZE_TO_JSON_AS_STRING(Fuel);

// Part can be created itself, which makes it the fallback when a text names a class that doesn't
// fit.
struct Part {
    virtual ~Part() = default;
    virtual void Turn() {}
    int weight = 1;
    bool operator==(const Part& other) const { return weight == other.weight; }
};
struct Wheel : Part {
    float radius = 0.5f;
};
struct Engine : Part {
    void Turn() override {}
    Fuel fuel = Fuel::Petrol;
};
// Abstract, so reading one needs the name of a concrete class in the text.
struct Shape {
    virtual ~Shape() = default;
    virtual float Area() const = 0;
};
struct Square : Shape {
    float side = 1;
    float Area() const override { return side * side; }
};

// These defaults differ from the values Car gives its plan, so a test can tell a newly made Plan
// from one that was filled in place.
struct Plan {
    std::string name = "plan";
    int steps = 2;
    bool operator==(const Plan&) const = default;
};

struct Car {
    std::string title = "Car";
    int32_t power = 100;
    double price = 9.5;
    bool isFast = true;
    Colour colour = Colour::Green;
    char16_t grade = u'A';
    int64_t mileage = 1;
    uint64_t chassis = 0;
    engine::DateTime built;
    engine::TimeSpan range;
    std::optional<std::string> owner;
    std::vector<std::vector<int>> gears;
    engine::Array<float, 2> torque;
    engine::Map<Colour, Plan> plans;
    engine::Map<std::string, std::vector<std::string>> notes;
    std::vector<std::shared_ptr<Part>> parts;
    std::shared_ptr<Shape> shape;
    Plan plan{"changed", 7};
    int secret = 3;
    int noted = 4;
    int cached = 5;
    engine::Event<> sold;
};

DESCRIBE(Part) {
    FIELD(weight);
    // Makes elements of a list carry their class name. Shape lacks the mark, so a Square in a list
    // of shapes is written as its bare fields, while one in the shape field of a Car still gets
    // the name.
    MARK(EncodeInstanceTypeToJsonAttribute());
}
DESCRIBE(Wheel, Part) {
    FIELD(radius);
}
DESCRIBE(Engine, Part) {
    FIELD(fuel);
    // Texts that still say "Garage.Motor" are read as an Engine.
    FORMERLY("Garage.Motor");
}
DESCRIBE(Shape) {}
DESCRIBE(Square, Shape) {
    FIELD(side);
}
DESCRIBE(Plan) {
    FIELDS(name, steps);
}
DESCRIBE(Car) {
    FIELD(title).As("t");
    FIELDS(power, price, isFast, colour, grade, mileage, chassis, built, range, owner, gears, torque, plans, notes);
    // The event is described like the others, yet it leaves no entry in the written text.
    FIELDS(parts, shape, plan, sold);
    // A private field is neither written nor read: a 9 in the text leaves secret at 3. InJson
    // lifts that for noted, and AsText puts its number in quotes, giving "4".
    FIELD(secret).Private();
    FIELD(noted).Private().InJson().AsText();
    FIELD(cached).NotInJson();
}

/// A class that maps itself.
struct Words : ICustomJsonSerialization {
    std::string all;
    std::shared_ptr<PropertyTree> Serialize() const override {
        auto tree = std::make_shared<PropertyTree>();
        tree->AddProperty("all", all);
        return tree;
    }
    // Reading appends a mark that writing doesn't, so "c" becomes "c!" and shows that this method
    // did the work.
    void Deserialize(const std::shared_ptr<PropertyTree>& tree) override {
        all = tree->GetProperty("all")->Value() + "!";
    }
};
DESCRIBE(Words, ICustomJsonSerialization) {}

struct Node : Config::SerializedConfigNode {
    std::shared_ptr<Shape> shape;
    std::string Key() const override { return "node"; }
};
DESCRIBE(Node, Config::SerializedConfigNode) {
    FIELD(shape).With(GenericObjectAttribute());
}

}  // namespace Garage

using namespace Garage;

template <class T>
static T Read(std::string_view json) {
    return Json::DeserializeFromString<T>(json);
}

TEST(JsonObject, GoesToTextAndBackUnchanged) {
    Car car;
    car.title = "A \"fast\" \\ one, żółw";
    car.power = -12;
    car.price = 0.1;
    car.isFast = false;
    car.colour = Colour::Red;
    car.mileage = std::numeric_limits<int64_t>::min();
    // This value, 18446744073709551615, has no exact double, so the comparison would fail if whole
    // numbers passed through floating point.
    car.chassis = std::numeric_limits<uint64_t>::max();
    car.built = engine::DateTime::Of(2024, 5, 31, 10, 20, 30);
    // The seconds make 1 day, 1 hour, 1 minute and 1.5 seconds, so each unit and the fraction take
    // part.
    car.range = engine::TimeSpan::Seconds(90061.5);
    car.owner = "Ann";
    car.gears = {{1, 2}, {}, {3}};
    car.torque = engine::Array<float, 2>(2, 3);
    // Sets the last cell of two rows by three columns; swapped dimensions would move it or lose
    // it.
    car.torque(1, 2) = 1.5f;
    car.plans[Colour::Green] = {"green", 1};
    // A slash separates steps in property paths, so this key checks that it stays one name and
    // doesn't become a nested group.
    car.notes["a/b"] = {"x", ""};
    car.parts = {std::make_shared<Wheel>(), std::make_shared<Engine>(), std::make_shared<Part>()};
    static_cast<Wheel&>(*car.parts[0]).radius = 0.25f;
    static_cast<Engine&>(*car.parts[1]).fuel = Fuel::Power;
    car.shape = std::make_shared<Square>();
    car.noted = 8;

    const std::string text = Json::SerializeToString(car, true);
    const Car read = Read<Car>(text);
    // Equal texts alone would not notice a value lost in writing, as both sides would lack it. The
    // comparisons below therefore check the fields against the original object.
    EXPECT_EQ(Json::SerializeToString(read, true), text);
    EXPECT_EQ(read.title, car.title);
    EXPECT_EQ(read.mileage, car.mileage);
    EXPECT_EQ(read.chassis, car.chassis);
    EXPECT_EQ(read.built, car.built);
    EXPECT_EQ(read.range, car.range);
    EXPECT_EQ(read.torque, car.torque);
    EXPECT_EQ(read.gears, car.gears);
    EXPECT_EQ(read.plans, car.plans);
    EXPECT_EQ(read.notes, car.notes);
    EXPECT_EQ(dynamic_cast<Wheel&>(*read.parts.at(0)).radius, 0.25f);
    EXPECT_EQ(dynamic_cast<Engine&>(*read.parts.at(1)).fuel, Fuel::Power);
    EXPECT_TRUE(dynamic_cast<Square*>(read.shape.get()));
    EXPECT_EQ(read.noted, 8);
}

TEST(JsonObject, WritesFieldsByTheirMarks) {
    EXPECT_EQ(Json::SerializeToString(Car()),
              R"({"t":"Car","power":100,"price":9.5,"isFast":true,"colour":5,"grade":65,"mileage":1,"chassis":0,)"
              R"("built":"0001-01-01T00:00:00","range":"00:00:00","owner":null,"gears":[],"torque":[],"plans":{},)"
              R"("notes":{},"parts":[],"shape":null,"plan":{"name":"changed","steps":7},"noted":"4"})");
    // The class name comes first, then the fields of the derived class, then the inherited ones.
    EXPECT_EQ(Json::SerializeToString(std::vector<std::shared_ptr<Part>>{std::make_shared<Engine>()}),
              R"([{"core_InstanceType":"Garage.Engine, tests_sdk_foundation_config","fuel":"Petrol","weight":1}])");
    Car car;
    car.shape = std::make_shared<Square>();
    EXPECT_NE(Json::SerializeToString(car).find(R"("shape":{"core_InstanceType":"Garage.Square, )"), std::string::npos);
    EXPECT_EQ(Json::SerializeToString(std::vector<std::shared_ptr<Shape>>{car.shape}), R"([{"side":1}])");
}

TEST(JsonObject, KeepsConstructorValuesAndForgivesTheRest) {
    // Unknown entries are skipped and single values are read generously: "1,234.5" may hold a
    // thousands separator, and " TRUE " may have spaces and capitals. What can't be read at all
    // becomes zero, so "12abc" gives 0, neither 12 nor the constructor's 100, and "Purple" gives
    // Red, whose value is 0.
    const Car car = Read<Car>(R"({"unknown":{"x":1}, "title":"name", "t":"alias", "power":"12abc", "price":"1,234.5",
        "isFast":" TRUE ", "colour":"Purple", "grade":"66", "secret":9, "cached":9, "plan":{"steps":3},
        "plans":{"Green":{"steps":4}, "0":{}, "Purple":{}}, "gears":[[1,"x"],5]})");
    EXPECT_EQ(car.title, "alias");
    EXPECT_EQ(car.power, 0);
    EXPECT_EQ(car.price, 1234.5);
    EXPECT_TRUE(car.isFast);
    EXPECT_EQ(car.colour, Colour::Red);
    EXPECT_EQ(car.grade, u'B');
    EXPECT_EQ(car.secret, 3);
    EXPECT_EQ(car.cached, 5);
    EXPECT_EQ(car.plan, (Plan{"plan", 3}));  // a new one, without what the car put there
    // Both "0" and "Purple" end up as Red, so three keys in the text leave two entries in the map.
    EXPECT_EQ(car.plans, (engine::Map<Colour, Plan>{{Colour::Green, {"plan", 4}}, {Colour::Red, {}}}));
    // The 5 is no list and turns into an empty one, which stands first; in the other list "x"
    // turns into 0.
    EXPECT_THAT(car.gears, ElementsAre(ElementsAre(), ElementsAre(1, 0)));  // plain values first
    EXPECT_TRUE(Journal::Has("Can't parse and match type for field: power with value '12abc'"));
    EXPECT_TRUE(Journal::Has("Can't parse and match type for field: colour with value 'Purple'"));
}

TEST(JsonObject, ReadsNullAsNothingOrAsText) {
    // A null is not the same as a missing entry: power becomes 0 and doesn't keep its 100.
    const char* text = R"({"t":null, "power":null, "owner":null})";
    EXPECT_EQ(Read<Car>(text).title, "");
    EXPECT_EQ(Read<Car>(text).power, 0);
    EXPECT_EQ(Read<Car>(text).owner, std::nullopt);
    EXPECT_EQ(Json::DeserializeFromString<Car>(text, StringNullTreatment::NullToString).title, "null");
}

/// The text may choose among the classes that fit, and no other.
TEST(JsonObject, MakesOnlyClassesThatDeriveTheWantedOne) {
    using Held = std::shared_ptr<Part>;
    // Only the class name before the first comma has to match; the module and version behind it
    // may be anything.
    EXPECT_TRUE(
        dynamic_cast<Engine*>(Read<Held>(R"({"core_InstanceType":"Garage.Engine, x, Version=1.0.0.0"})").get()));
    EXPECT_TRUE(dynamic_cast<Engine*>(Read<Held>(R"({"core_InstanceType":"Garage.Motor"})").get()));
    Quorvane::Exceptions::Initialize(nullptr);  // errors are thrown
    for (const char* other : {"Garage.Car", "Garage.Square", "Garage.Nothing", "Garage.Box`1[[Garage.Engine]]"}) {
        // The weight stands before the class name, so the result also shows that the name needn't
        // come first and that fields are still read after a name is refused.
        const Held part = Read<Held>(R"({"weight":5, "core_InstanceType":")" + std::string(other) + "\"}");
        // A dynamic_cast would accept derived classes too; typeid insists on a plain Part.
        EXPECT_TRUE(part && typeid(*part) == typeid(Part) && part->weight == 5) << other;
    }
}

TEST(JsonObject, LetsClassesMapThemselves) {
    Words words;
    words.all = "a b";
    EXPECT_EQ(Json::SerializeToString(words), R"({"all":"a b"})");
    EXPECT_EQ(Read<Words>(R"({"all":"c"})").all, "c!");
}

TEST(JsonObject, ReadsAnyObjectAsMapsAndLists) {
    const char* text = R"({"a":"1","b":null,"c":["x",{"d":"2"}]})";
    const auto any = Read<engine::Value>(text);
    // Objects are held as this exact map type, and the cast from an untyped pointer is valid only
    // as long as that holds.
    const auto& map = *static_cast<engine::Map<std::string, engine::Value>*>(any.Data());
    EXPECT_EQ(map.Count(), 3u);
    // The null keeps its key, which is why the count is 3, but its value is empty.
    EXPECT_FALSE(*map.Find("b"));
    EXPECT_EQ(Json::SerializeToString(any), text);
}

TEST(JsonObject, WritesGenericDataOfItsOwner) {
    Node node;
    EXPECT_EQ(node.GetGenericData("shape/side"), nullptr);
    // Looking up creates nothing, as the null above shows. This call makes the whole path, so the
    // next line can fetch shape and give it a class.
    node.GetOrCreateGenericData("shape/side")->AddProperty("core_InstanceValue", "4");
    node.GetGenericData("shape")->AddProperty("core_InstanceType", "Garage.Square, old");
    // The pointer in node is still null; the output comes from the generic data alone. The
    // outdated module name is replaced by the present one, and the text "4" is written as a number
    // because side is a float.
    EXPECT_EQ(JsonSerializer::Serialize(node, "", {typeid(Config::DontSerializeToConfig)}),
              R"({"shape":{"core_InstanceType":"Garage.Square, tests_sdk_foundation_config","side":4}})");
}
