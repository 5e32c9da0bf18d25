/*
 * Generates a JSON schema from a described class and converts legacy flat object data into a
 * property tree. The schema test starts from one class and asks for the definitions of everything
 * reachable from it, with the owning type passed along for field lookups. The conversion test
 * feeds nodes that refer to each other by id and compares the nested JSON that results.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/JsonSchemaGenerator.h"
#include "sdk/foundation/config/LegacyGenericDataConverter.h"

using namespace Quorvane::Serialization::Json;
using testing::ElementsAre;

namespace Zoo {

enum class Food { Grass, Meat };
ENUM(Food, Grass, Meat);

struct Animal {
    virtual ~Animal() = default;
    virtual void Eat() = 0;
};
struct Cow : Animal {
    void Eat() override {}
};
struct Wolf : Animal {
    void Eat() override {}
};
// The fields cover a list, an enum, a pointer to an abstract base and a pointer back to the same
// class.
struct Cage {
    std::vector<int> numbers;
    Food food = Food::Grass;
    std::shared_ptr<Animal> animal;
    std::shared_ptr<Cage> next;
};
DESCRIBE(Animal) {}
DESCRIBE(Cow, Animal) {}
DESCRIBE(Wolf, Animal) {}
DESCRIBE(Cage) {
    FIELDS(numbers, food, animal, next);
}

}  // namespace Zoo

TEST(JsonSchema, DescribesAClassWithAllThatItHolds) {
    const Schema schema = JsonSchemaGenerator::Generate(engine::Types::Of<Zoo::Cage>());
    const SchemaSubject cage(engine::Types::Of<Zoo::Cage>());
    EXPECT_EQ(schema.GetFieldDefinition("Zoo.Cage")->title, "Cage");
    EXPECT_EQ(schema.GetTypeDefinition(cage)->type, "object");
    // Types are referred to by id, so a class that holds itself still gets a finite schema.
    EXPECT_THAT(schema.GetFieldDefinition("next", &cage)->possibleTypesId, ElementsAre("Zoo.Cage"));
    // Animal is abstract and therefore not offered; only its concrete classes are possible values.
    EXPECT_THAT(schema.GetFieldDefinition("animal", &cage)->possibleTypesId, ElementsAre("Zoo.Cow", "Zoo.Wolf"));
    EXPECT_TRUE(schema.GetFieldDefinition("animal", &cage)->isGeneric);
    EXPECT_TRUE(schema.GetTypeDefinitionForRef("Zoo.Wolf"));

    const SchemaSubject numbers(engine::ValueTypeOf<std::vector<int>>());
    EXPECT_THAT(schema.GetFieldDefinition("numbers", &cage)->possibleTypesId, ElementsAre("List<int>"));
    EXPECT_THAT(schema.GetFieldDefinition("any", &numbers)->possibleTypesId, ElementsAre("int"));

    const auto& food = dynamic_cast<const EnumSchemaTypeDefinition&>(*schema.GetTypeDefinitionForRef("Zoo.Food"));
    EXPECT_EQ(food.insertType, "integer");
    EXPECT_EQ(food.values, (engine::Map<std::string, std::string>{{"Grass", "0"}, {"Meat", "1"}}));
}

TEST(LegacyGenericData, BecomesATree) {
    struct : ILegacyGenericDataProvider {
        std::vector<GenericObjectNode> roots, all;
        const std::vector<GenericObjectNode>& RootGenericObjects() const override { return roots; }
        const std::vector<GenericObjectNode>& GenericObjects() const override { return all; }
    } data;
    // The root's path a/b becomes two nested groups. The reference without a name comes out under
    // key 0, and the one called type does not appear in the result.
    data.roots = {{"1", "a/b", "", "Zoo.Cow", {{"", "2"}, {"json", "3"}, {"type", "2"}}}};
    // Node 3 holds JSON text, which is unpacked: x is wrapped in core_InstanceValue, while type
    // stays a plain property.
    data.all = {data.roots[0], {"2", "", "5", "int", {}}, {"3", "", R"({"x":1,"type":"t"})", "", {}}};
    EXPECT_EQ(Json::GetJsonFromPropertyTree(*LegacyGenericDataConverter::ConvertLegacyGenericDataToContainer(data)),
              R"({"a":{"b":{"core_InstanceType":"Zoo.Cow","0":{"core_InstanceValue":"5","core_InstanceType":"int"},)"
              R"("json":{"type":"t","x":{"core_InstanceValue":1}}}}})");

    // Without node 3 the root's json reference points nowhere, and the conversion throws.
    data.all.pop_back();
    EXPECT_THROW(LegacyGenericDataConverter::ConvertLegacyGenericDataToContainer(data), std::invalid_argument);
}
