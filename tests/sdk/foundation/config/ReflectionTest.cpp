/*
 * Looks up described classes by base class and by stored name, and checks when errors are thrown
 * or merely reported. A small filter hierarchy provides two interfaces, an abstract class and two
 * concrete ones, so each search option changes the result by a known class. The order of calls
 * matters in the later tests, where the first type query or a change of settings alters what
 * follows.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/config/ReflectionUtility.h"

using namespace Quorvane;
using engine::Type;
using engine::Types;
using Quorvane::Utility::ReflectionUtility;
using testing::ElementsAre;

namespace Plugins {

struct IFilter {
    virtual void Run() = 0;
};
struct ICoarseFilter : IFilter {};
// Still abstract because Run has no body yet, so searches list it only when abstract classes are
// requested.
struct Filter : ICoarseFilter {};
struct Sieve : Filter {
    void Run() override {}
};
struct FineSieve : Sieve {};
DESCRIBE(IFilter) {
    IS_INTERFACE;
}
DESCRIBE(ICoarseFilter, IFilter) {
    IS_INTERFACE;
}
DESCRIBE(Filter, ICoarseFilter) {}
DESCRIBE(Sieve, Filter) {
    FORMERLY("Plugins.Net");
}
DESCRIBE(FineSieve, Sieve) {}

}  // namespace Plugins

static std::vector<std::string> Names(const std::vector<const Type*>& types) {
    std::vector<std::string> names;
    for (const Type* type : types) names.push_back(type->name);
    return names;
}

TEST(ReflectionUtility, FindsWhatDerivesAClass) {
    const Type& filter = Types::Of<Plugins::IFilter>();
    // The queried base is left out by default, and names come back sorted. The first flag adds
    // abstract classes, the second adds interfaces.
    EXPECT_THAT(Names(ReflectionUtility::GetInheritingTypes(filter)), ElementsAre("FineSieve", "Sieve"));
    EXPECT_THAT(Names(ReflectionUtility::GetInheritingTypes(filter, true)),
                ElementsAre("Filter", "FineSieve", "Sieve"));
    EXPECT_THAT(Names(ReflectionUtility::GetInheritingTypes(filter, true, true)),
                ElementsAre("Filter", "FineSieve", "ICoarseFilter", "Sieve"));
    // Excluding what derives from FineSieve drops FineSieve itself as well, while includeBaseType
    // lets Sieve in, so one name remains.
    EXPECT_THAT(Names(ReflectionUtility::GetInheritingTypes(
                    Types::Of<Plugins::Sieve>(),
                    {.excludingDerivingFrom = {&Types::Of<Plugins::FineSieve>()}, .includeBaseType = true})),
                ElementsAre("Sieve"));
}

TEST(ReflectionUtility, ReadsStoredNames) {
    const Type* sieve = &Types::Of<Plugins::Sieve>();
    // The module part after the comma does not have to match, and a former name resolves like the
    // current one.
    for (const char* name : {"Plugins.Sieve", "Plugins.Sieve, any_module", "Plugins.Net", "Plugins.Net, old_module",
                             "Plugins.Sieve, m, Version=1.2.3.4, Culture=neutral, PublicKeyToken=null"})
        EXPECT_EQ(ReflectionUtility::GetTypeIncludingFormerNames(name), sieve) << name;
    EXPECT_EQ(ReflectionUtility::GetType("Plugins.Net"), nullptr);
    EXPECT_EQ(ReflectionUtility::GetTypeIncludingFormerNames(""), nullptr);

    ReflectionUtility::AddFormerTypeName(*sieve, "Plugins.Grid");
    EXPECT_TRUE(ReflectionUtility::CreateInstance<Plugins::IFilter>("Plugins.Grid"));
    // A former name can be registered once; repeating it throws even for the same class.
    EXPECT_THROW(ReflectionUtility::AddFormerTypeName(*sieve, "Plugins.Grid"), std::invalid_argument);

    EXPECT_EQ(ReflectionUtility::GetTypeIncludingFormerNames("Plugins.Box`1[[Plugins.Sieve]]"), nullptr);
    EXPECT_TRUE(engine::Journal::Has("Generic types names are required to have assembly name specified"));
}

TEST(ReflectionUtility, IgnoresModulesOnlyBeforeTheFirstQuestion) {
    EXPECT_TRUE(ReflectionUtility::TryRegisterIgnoredAssembly("tests_sdk_foundation_config"));
    // This query finds nothing because the ignored module holds the filters. It also closes
    // registration, so the next attempt is refused and logged.
    EXPECT_TRUE(ReflectionUtility::GetInheritingTypes(Types::Of<Plugins::IFilter>()).empty());
    EXPECT_FALSE(ReflectionUtility::TryRegisterIgnoredAssembly("late"));
    EXPECT_TRUE(engine::Journal::Has("Failed to register assembly 'late' to be ignored"));
}

TEST(Exceptions, FollowTheSetting) {
    int unthrown = 0;
    Exceptions::WouldThrow.Subscribe([&](const std::exception&) { ++unthrown; });
    const auto fail = [] { Exceptions::Throw(std::out_of_range("too far")); };
    fail();
    EXPECT_EQ(unthrown, 1);
    EXPECT_TRUE(engine::Journal::Has("Exception has not been thrown! too far"));

    Exceptions::Initialize(nullptr);
    EXPECT_THROW(fail(), std::out_of_range);

    const auto diagnostics = Serialization::Json::Json::GetPropertyTreeFromJson(R"({"throwExceptions":"False"})");
    Exceptions::Initialize(diagnostics);
    fail();
    EXPECT_EQ(unthrown, 2);
    diagnostics->AddOrUpdateProperty("throwExceptions", "TRUE");
    EXPECT_THROW(fail(), std::out_of_range);
    // From here on changes to the settings are no longer followed, and the last state, throwing,
    // stays in force.
    Exceptions::Deinitialize();
    diagnostics->AddOrUpdateProperty("throwExceptions", "false");
    EXPECT_THROW(fail(), std::out_of_range);
}
