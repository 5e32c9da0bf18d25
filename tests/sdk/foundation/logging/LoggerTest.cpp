/*
 * Checks which log lines reach an output, and how the categories of a caller are derived. The
 * fixture clears a static notebook, the tests add their settings, and the logger writes to the
 * notebook named there by type. Rules are matched against the function that logs, so small structs
 * play the callers. The last test leaves the fixture aside and follows the SDK's own configuration
 * through the journal.
 */
#include "sdk/foundation/logging/Logger.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/core/Describe.h"
#include "engine/core/Journal.h"
#include "engine/core/World.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/config/ConfigTools.h"
#include "sdk/foundation/logging/CallerCategories.h"
#include "sdk/foundation/logging/Log.h"

using namespace engine;
using Quorvane::FilteredLogger::ILoggerOutputConfig;
using Quorvane::FilteredLogger::Severity;
using Quorvane::FilteredLogger::Config::CategoryConfig;
using testing::ElementsAre;
using testing::IsEmpty;

namespace Trial {

/// Keeps what it is given.
class Notebook : public Quorvane::FilteredLogger::Output::ILoggerOutput {
public:
    // The settings name only the type of the output and the test never holds an instance, so the
    // lines are static.
    static inline std::vector<std::string> lines;
    void Log(const std::string& message, uint32_t, Severity, const Object*) override { lines.push_back(message); }
};
DESCRIBE(Notebook, Quorvane::FilteredLogger::Output::ILoggerOutput) {}

// As it stands it lets every severity through, has no rules and leaves the built-in output on.
struct Settings : ILoggerOutputConfig {
    std::vector<CategoryConfig> categories;
    Severity typeFilter = Quorvane::FilteredLogger::EverySeverity;
    bool replacesBuiltIn = false;

    std::vector<CategoryConfig> Categories() const override { return categories; }
    Severity TypeFilter() const override { return typeFilter; }
    const Type* OutputProviderType() const override { return &Types::Of<Notebook>(); }
    bool DisableBuiltInOutput() const override { return replacesBuiltIn; }
};

/// Stands for the callers whose lines are filtered.
struct Assets {
    // A second argument, where there is one, is the priority.
    template <class... Arguments>
    static void Warn(const Arguments&... arguments) {
        Quorvane::Log::Warning(arguments...);
    }
    // The same call stands in Cache too: the category comes from the place of the call, so each
    // struct needs its own.
    static void Info(const char* text) { Quorvane::Log::Info(text); }
    static std::source_location Place() { return std::source_location::current(); }
    template <class T>
    std::vector<T> Sort(std::vector<T> list, std::source_location& place) {
        // Taken in a lambda inside a template, so the function name carries extra parts that have
        // to be cut away.
        [&] { place = std::source_location::current(); }();
        return list;
    }
};
struct Cache {
    static void Info(const char* text) { Quorvane::Log::Info(text); }
};

}  // namespace Trial

struct Homeless {
    static std::source_location Place() { return std::source_location::current(); }
};

namespace {
std::source_location FreePlace() {
    return std::source_location::current();
}

class Logger : public testing::Test {
protected:
    Logger() {
        Trial::Notebook::lines.clear();
        // Categories are switched off by one of the tests, and the notebook outlives them all, so
        // both are reset here.
        Quorvane::Log::SetAutogenerateCategories(true);
    }
    std::shared_ptr<Trial::Settings> settings = std::make_shared<Trial::Settings>();
    const std::vector<std::string>& lines = Trial::Notebook::lines;
};
}  // namespace

TEST_F(Logger, TheMostSpecificRuleDecides) {
    // The closest rule replaces the wider ones and is not combined with them. Cache has only the
    // rule for "Trial", which wants errors. A warning from Assets falls under the second rule,
    // where 4 is below 5 and 5 is enough. Info in Assets has a rule without limits, so it is shown
    // although "Trial" would hide it.
    settings->categories = {{.category = "Trial", .logTypeFilter = Severity::Error},
                            {.category = "Trial.Assets", .minimumPriority = 5},
                            {.category = "Trial.Assets.Info"}};
    Quorvane::Log::AddConfig(settings);
    Trial::Cache::Info("hidden by the rule of its namespace");
    Trial::Assets::Warn("hidden by its priority", 4);
    Trial::Assets::Warn("important", 5);
    Trial::Assets::Info("shown by the rule of its method");
    EXPECT_THAT(lines, ElementsAre("important", "shown by the rule of its method"));

    // Without categories no rule can match, so the line that was hidden for Cache before now
    // passes.
    Quorvane::Log::SetAutogenerateCategories(false);
    Trial::Cache::Info("rules are not looked at");
    EXPECT_EQ(lines.back(), "rules are not looked at");
    EXPECT_TRUE(Quorvane::Log::CanDisplayLog(Trial::Settings(), Severity::Info)) << "never added";
}

TEST_F(Logger, BuildsOnlyTheTextsThatSomebodyTakes) {
    settings->typeFilter = Severity::Error;
    Quorvane::Log::AddConfig(settings);
    bool isBuilt = false;
    // The logger takes a function in place of a text, and calls it only when an output will take
    // the line.
    const auto text = [&] {
        isBuilt = true;
        return std::string("built");
    };
    Quorvane::Log::Info(text);
    EXPECT_FALSE(isBuilt);
    Quorvane::Log::Error(text);
    Quorvane::Log::ErrorFormat("{0} of {1}", 1, "two");
    Quorvane::Log::ErrorFormat("no {0} without values");
    Quorvane::Log::ErrorFormat("a {1} too many", 1);  // must not reach the caller
    // Without values the braces are left as they are. The last format asks for a second value that
    // isn't there, and produces no line.
    EXPECT_THAT(lines, ElementsAre("built", "1 of two", "no {0} without values"));
}

TEST_F(Logger, WarnsOfSettingsAddedTwiceAndOfDoubledRules) {
    // The two rules differ in priority, but the category alone makes them duplicates.
    settings->categories = {{.category = "A", .minimumPriority = 1}, {.category = "A"}};
    Quorvane::Log::AddConfig(settings);
    EXPECT_TRUE(Journal::Has("Output config 'Trial.Settings' contains duplicate categories:\nA\nFirst found"));
    Quorvane::Log::AddConfig(settings);
    EXPECT_TRUE(Journal::Has("You are trying to load already loaded config."));
    // Had the settings been added a second time, this line would arrive twice.
    Quorvane::Log::Error("once");
    EXPECT_EQ(std::ranges::count(lines, "once"), 1);
}

TEST(CallerCategories, AreCutFromTheNameOfTheFunction) {
    using Quorvane::FilteredLogger::CallerCategories;
    std::source_location inTemplate;
    Trial::Assets().Sort<std::string>({}, inTemplate);
    EXPECT_THAT(CallerCategories(Trial::Assets::Place()), ElementsAre("Trial", "Trial.Assets", "Trial.Assets.Place"));
    EXPECT_THAT(CallerCategories(inTemplate), ElementsAre("Trial", "Trial.Assets", "Trial.Assets.Sort"));
    // Outside a namespace the class is the only category, without one for the method. A free
    // function has none.
    EXPECT_THAT(CallerCategories(Homeless::Place()), ElementsAre("Homeless"));
    EXPECT_THAT(CallerCategories(FreePlace()), IsEmpty());
}

TEST(Log, FollowsTheConfigurationAndItsPatches) {
    const auto isShown = [] {
        // The same text is logged several times, so only what came after this mark may count.
        const uint64_t mark = Journal::Mark();
        Quorvane::Log::Info("for your information");
        return Journal::Has("for your information", mark);
    };
    EXPECT_FALSE(isShown()) << "a release build shows warnings and errors";
    Quorvane::Config::ConfigTools::ApplyPatch(R"({"logger":{"releaseBuildFilterSettings":{"typeFilter":7}}})", false);
    EXPECT_FALSE(isShown()) << "an absent group can't be patched in place";

    World::StartAfresh();
    // Here the group exists from the start, so the patch that had no effect above now works, and
    // the logger follows it without a restart. A filter of 4 leaves infos out, 7 lets them in.
    Resources::Provide("Core/config.json", R"({"logger":{"releaseBuildFilterSettings":{"typeFilter":4}}})");
    EXPECT_FALSE(isShown());
    Quorvane::Config::ConfigTools::ApplyPatch(R"({"logger":{"releaseBuildFilterSettings":{"typeFilter":7}}})", false);
    EXPECT_TRUE(isShown());
    Quorvane::Config::ConfigTools::ApplyPatch(
        R"({"logger":{"releaseBuildFilterSettings":{"outputType":"Gone.Output"}}})", false);
    EXPECT_TRUE(isShown()) << "a misspelt output must not silence the SDK";
}
