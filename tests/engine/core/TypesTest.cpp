/*
 * Describes a small family of classes and two enumerations with the macros, then asks the type
 * registry for order, creation by name, fields, marks, calls and names of values. The descriptions
 * are registered outside the tests, so the tests only read them. The last test covers statics that
 * return to their first value at a restart.
 */
#include <gmock/gmock.h>

#include "engine/core/Describe.h"
#include "engine/core/Static.h"

using namespace engine;
using testing::ElementsAre;

namespace game::garage {

struct Service {
    virtual ~Service() = default;
    virtual void Start() = 0;
};
struct Tested {
    std::string by;
};
// Described in an order that is neither that of their names nor the one listed.
struct Washer : Service {
    void Start() override { ++starts; }
    // Takes an int but adds to a float, so a call by name with 2.0f has to convert the argument
    // first.
    void Fill(int litres) { water += litres; }
    int starts = 0;
    float water = 0;
    int programme = 3;
};
DESCRIBE(Washer, Service) {
    FIELDS(water, programme);
    OPERATIONS(Start, Fill);
    MARK(Tested{"Ann"});
    // Creation accepts this earlier name as well as the present one.
    FORMERLY("Old.Garage.Washer");
}
struct DryWasher : Washer {
    int heat = 1;
};
DESCRIBE(DryWasher, Washer) {
    FIELDS(heat);
    // The field is declared in Washer but described here, so it counts among the own fields of
    // DryWasher. It is found under both names.
    FIELD(starts).As("s").Private();
}
struct Lift : Service {
    void Start() override {}
};
DESCRIBE(Lift, Service) {}
struct Alarm : Service {
    void Start() override {}
};
DESCRIBE(Alarm, Service) {}
// Start stays unimplemented, so the class is abstract: it is listed only on request and cannot be
// created.
struct PartWork : Service {};
DESCRIBE(PartWork, Service) {}
struct Stranger {};
DESCRIBE(Stranger) {}
DESCRIBE(Service) {
    IS_INTERFACE;
}
// The two listed names come first in this order; the types left over follow by name, which gives
// Lift, DryWasher, Alarm, Washer.
TYPE_ORDER("game.garage.Lift", "game.garage.DryWasher");

enum class Tool : uint8_t { Hammer = 1, Saw = 2, Both = 3 };
// As flags the names combine: "Hammer, Saw" is 1 | 2 = 3, which is Both. Part is no set of flags,
// so a list of its names is refused.
FLAGS(Tool, Hammer, Saw, Both);
enum class Part { Wheel, Door = 7 };
ENUM(Part, Wheel, Door);

}  // namespace game::garage

using namespace game::garage;

static std::vector<std::string> NamesOf(const std::vector<const Type*>& types) {
    std::vector<std::string> names;
    for (const Type* type : types) names.push_back(type->name);
    return names;
}

TEST(Types, DerivedClassesComeInDiscoveryOrderHoweverTheyAreLinked) {
    const Type& service = Types::Of<Service>();
    EXPECT_THAT(NamesOf(Types::Derived(service)), ElementsAre("Lift", "DryWasher", "Alarm", "Washer"));
    EXPECT_THAT(NamesOf(Types::Derived(service, true)),
                ElementsAre("Lift", "DryWasher", "Alarm", "PartWork", "Washer"));
}

TEST(Types, CreationByNameRefusesWhatDoesNotDeriveTheBase) {
    EXPECT_TRUE(dynamic_cast<Washer*>(Types::Create<Service>("game.garage.Washer").get()));
    EXPECT_TRUE(Types::Create<Service>("Old.Garage.Washer"));
    // The last name is refused because the namespace is missing.
    for (const char* refused : {"game.garage.Stranger", "game.garage.PartWork", "game.garage.Nothing", "Washer"})
        EXPECT_FALSE(Types::Create<Service>(refused)) << refused;
}

TEST(Types, ADerivedClassHasItsOwnFieldsFirstThenTheBases) {
    const Type& type = Types::Of<DryWasher>();
    std::vector<std::string> names;
    for (const Field& field : type.Fields()) names.push_back(field.name);
    EXPECT_THAT(names, ElementsAre("heat", "starts", "water", "programme"));
    EXPECT_EQ(type.Field("s"), type.Field("starts"));
    // Mark looks at the class itself, InheritedMark also at its bases, where Washer carries the
    // mark.
    EXPECT_FALSE(type.Mark<Tested>());
    EXPECT_EQ(type.InheritedMark<Tested>()->by, "Ann");
    EXPECT_EQ(type.module, "tests_engine_core");

    DryWasher washer;
    EXPECT_TRUE(type.Call(&washer, "Fill", {Value::Of(2.0f)}));
    // A text is not converted to a number, and a missing argument is not filled in. Both calls
    // return false and leave the water at 2.
    EXPECT_FALSE(type.Call(&washer, "Fill", {Value::Of(std::string("2"))}));
    EXPECT_FALSE(type.Call(&washer, "Fill"));
    EXPECT_EQ(washer.water, 2);
}

TEST(Types, EnumerationsReadAndWriteNamesAndNumbers) {
    EXPECT_EQ(NameOf(Part::Door), "Door");
    // A value without a name is written as its number, and reading accepts such numbers too, as
    // with 12 below.
    EXPECT_EQ(NameOf(Part(3)), "3");
    EXPECT_EQ(Parse<Part>(" Door "), Part::Door);
    EXPECT_EQ(Parse<Part>("door", true), Part::Door);
    EXPECT_EQ(Parse<Part>("12"), Part(12));
    for (const char* none : {"door", "", "1.5", "Wheel, Door"}) EXPECT_FALSE(Parse<Part>(none)) << none;
    EXPECT_EQ(NameOf(Tool(3)), "Both");
    EXPECT_EQ(Parse<Tool>("Hammer, Saw"), Tool::Both);
}

TEST(Static, IsBackAtItsFirstValueAfterARestartWhateverItHolds) {
    static Static<std::vector<int>> list({1, 2});
    // Neither an atomic nor a map of unique_ptr can be copied, so their reset cannot rest on a
    // saved copy.
    static Static<std::atomic<int>> count;
    static Static<std::map<int, std::unique_ptr<int>>> owners;
    static Static<float> speed = 1.5f;
    list.push_back(3);
    count = 5;
    owners[1] = std::make_unique<int>(1);
    speed = 2;
    World::Restart();
    EXPECT_THAT(list, ElementsAre(1, 2));
    EXPECT_EQ(count, 0);
    EXPECT_TRUE(owners.empty());
    EXPECT_EQ(speed, 1.5f);
}
