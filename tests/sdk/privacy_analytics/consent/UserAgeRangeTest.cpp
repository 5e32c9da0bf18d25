/*
 * Checks how the age view turns the player's place and the phone's age signal into one consent,
 * and how the regulations are ordered and chosen. ComeFrom scripts the two Java calls involved,
 * StartConsents brings up the SDK without consent entries, and showing a UserAgeRangeConsentView
 * starts the check, which needs some frames to end. The outcome is read from the view's result,
 * the recorded phone calls and the events kept by Scripted::Analytics.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/core/World.h"
#include "sdk/privacy_analytics/consent/UserAgeRangeConfigNode.h"
#include "sdk/privacy_analytics/consent/UserAgeRangeConsentView.h"
#include "tests/support/Frames.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Quorvane::Privacy;
using namespace Quorvane::Privacy::UserAgeRange;
using Configuration::UserAgeRangeConfigNode;
using testing::ElementsAre;
using enum ConsentStatus;

/// A user of this place and with this answer of the phone.
static void ComeFrom(const std::string& country, const std::string& region, const std::string& ageSignal) {
    Java::Script("com.quorvane.privacy.usercentrics.CoreUsercentrics", "checkCountryAndRegion",
                 [=](const JavaCall& call) { call.Answer("GetLocalizationSucceeded", country, region); });
    // The second argument is the reason, which comes back as the end of the logged event, as in
    // "age_compliance_denied: why".
    Java::Script("com.halvorn.useragerange.UserAgeRangeManager", "getAgeSignal",
                 [=](const JavaCall& call) { call.Answer("UserAgeRangeCallback", ageSignal, "why"); });
}

/// The age that the phone was asked about; 0: it was not asked.
static int AskedAge() {
    const std::vector<std::string> calls = PhoneCalls("UserAgeRangeManager");
    // Reads the number right after the opening bracket of the latest call, so "getAgeSignal(13)"
    // gives 13.
    return calls.empty() ? 0 : std::stoi(calls.back().substr(calls.back().find('(') + 1));
}

TEST(AgeCompliance, DependsOnThePlace) {
    // Of these places only USTX and BR have the phone asked, for 13 and 18 years, and lower-case
    // codes match as well. Elsewhere the consent is granted without a question, even though the
    // phone would say "Denied". "Declined" still grants, "Unknown" denies, and a signal that the
    // view does not know denies without an event.
    const struct {
        const char *country, *region, *signal;
        ConsentStatus status;
        int askedAge;
        const char* event;
    } cases[] = {
        {"DE", "DEBY", "Denied", Granted, 0, ""},
        {"US", "USCA", "Denied", Granted, 0, ""},
        {"", "", "Denied", Granted, 0, ""},
        {"us", "ustx", "Granted", Granted, 13, "age_compliance_granted: why"},
        {"US", "USTX", "Denied", Denied, 13, "age_compliance_denied: why"},
        {"US", "USTX", "Declined", Granted, 13, "age_compliance_declined: why"},
        {"BR", "BRSP", "Unknown", Denied, 18, "age_compliance_unknown: why"},
        {"BR", "", "strange", Denied, 18, ""},
    };
    for (const auto& [country, region, signal, status, askedAge, event] : cases) {
        SCOPED_TRACE(std::string(country) + region + " " + signal);
        // Events and recorded calls of one case must not reach the next, because both are compared
        // as a whole below.
        World::StartAfresh();
        Clock::ByHand();
        ComeFrom(country, region, signal);
        Scripted::StartConsents("");
        UserAgeRangeConsentView view;
        const Task<ConsentViewResult> shown = view.Show();
        RunFrames(10);
        const ConsentViewResult result = shown.Result();
        ASSERT_TRUE(result.Consents && result.Consents->size() == 1);
        EXPECT_EQ(result.Consents->front().Status, status);
        // Only a refusal under the 18-year rule carries the flag: BR with "Unknown" gets
        // NoStrictAgeSignal, while USTX with "Denied" at 13 keeps None.
        const bool isRefusal = status == Denied && askedAge == 18;
        EXPECT_EQ(result.Consents->front().ContextFlags,
                  isRefusal ? ConsentContextFlags::NoStrictAgeSignal : ConsentContextFlags::None);
        EXPECT_EQ(AskedAge(), askedAge);
        EXPECT_EQ(Scripted::Analytics::events.Value(),
                  *event ? std::vector<std::string>{event} : std::vector<std::string>());
    }
}

TEST(AgeCompliance, IsCheckedOnceAtATime) {
    ComeFrom("BR", "", "Granted");
    Scripted::StartConsents("");
    UserAgeRangeConsentView view, other;
    const char* phone = "com.halvorn.useragerange.UserAgeRangeManager";
    // A check that ends by an exception must still finish its task and give up its claim, or the
    // next Show would be told that another check is running.
    Java::Script(phone, "getAgeSignal", [](const JavaCall&) { throw JavaError("not today"); });
    const Task<ConsentViewResult> failed = view.Show();
    RunFrames(5);
    EXPECT_TRUE(failed.IsDone());
    ComeFrom("BR", "", "Granted");
    // Without this the loop below could take the call of the failed check for the new one and stop
    // too early.
    Journal::Clear();
    const Task<ConsentViewResult> shown = view.Show();
    while (PhoneCalls("UserAgeRangeManager").empty()) RunFrames(1);
    // The loop ended as soon as the phone was asked, so the first check is still open here. The
    // second view gets its error at once, without a frame being run.
    EXPECT_EQ(other.Show().Result().Error, "Unable to check user age: another method is already checking it.");
    RunFrames(5);
    EXPECT_EQ(shown.Result().Error, "");
    const Task<ConsentViewResult> again = other.Show();
    RunFrames(5);
    EXPECT_EQ(again.Result().Error, "");
}

TEST(AgeCompliance, OrdersItsRegulations) {
    UserAgeRangeConfigNode node;
    // Validate drops the entry with a blank country and trims and capitalises the others: " us "
    // with "ustx " becomes US and USTX, joined to "USUSTX" by the lambda.
    node.regulations = {{"US", "", 16}, {" ", "X", 1}, {" us ", "ustx ", 13}, {"br", "", 18}};
    const auto codes = [&] {
        node.Validate();
        std::vector<std::string> found;
        for (const auto& regulation : node.regulations) found.push_back(regulation.countryCode + regulation.regionCode);
        return found;
    };
    EXPECT_THAT(codes(), ElementsAre("US", "USUSTX", "BR"));
    // With the predefined setup the order stayed as written; without it the same list is sorted,
    // which moves BR to the front and USTX before US.
    node.usePredefinedSetup = false;
    EXPECT_THAT(codes(), ElementsAre("BR", "USUSTX", "US")) << "a region goes before its country";
}

TEST(AgeCompliance, FollowsTheConfiguredRegulations) {
    // The first regulation that matches decides. In the order as written the entry for the whole
    // of US comes first and asks for 16; once sorted, the one for USTX comes first and asks for
    // 13.
    for (const auto& [isOrderKept, age] : {std::pair("true", 16), {"false", 13}}) {
        World::StartAfresh();
        Clock::ByHand();
        ComeFrom("US", "USTX", "Granted");
        Scripted::StartConsents("", Format(R"(,"UserAgeRangeConfigNode":{{"usePredefinedSetup":{0},"regulations":[)"
                                           R"({{"countryCode":"us","requiredAge":16}},)"
                                           R"({{"countryCode":"us","regionCode":"ustx","requiredAge":13}}]}})",
                                           isOrderKept));
        UserAgeRangeConsentView view;
        (void)view.Show();
        RunFrames(10);
        EXPECT_EQ(AskedAge(), age);
    }
}
