/*
 * Checks that crash collection on the phone follows the consent for one id, and which reports
 * reach the phone. The tests start ScriptedConsent, give answers or use the crash service, and
 * compare the recorded FCrashlytics calls in their order.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/device/Java.h"
#include "sdk/privacy_analytics/crash_reporting/IFirebaseCrashlyticsService.h"
#include "tests/support/PhoneCalls.h"
#include "tests/support/ScriptedConsent.h"

using namespace engine;
using enum Quorvane::Privacy::ConsentStatus;
using Quorvane::Privacy::ConsentType;
using testing::ElementsAre;
using testing::IsEmpty;

static constexpr const char* analyticsId = "42vRvlulK96R-F";

static std::vector<std::string> Calls(uint64_t mark = 0) {
    return PhoneCalls("FCrashlytics", mark);
}

TEST(CrashReporting, BeginsWithTheConsent) {
    auto* consents = ScriptedConsent::Start();
    // The same id is granted here, but for another consent type, so collection must not be
    // switched on yet.
    consents->Answer({{analyticsId, Granted}}, ConsentType::AdvertisingIdentifier);
    EXPECT_THAT(Calls(), IsEmpty()) << "not the legal consent";
    consents->Answer({{analyticsId, Granted}});
    consents->Answer({{analyticsId, Denied}});
    EXPECT_THAT(Calls(),
                ElementsAre("setCrashlyticsCollectionEnabled(true)", "setCrashlyticsCollectionEnabled(false)"));
}

TEST(CrashReporting, KeepsAnAnswerFromBeforeTheStart) {
    auto* consents = ScriptedConsent::Start({{analyticsId, Granted}});
    // The answer known at the start is applied once, and this later one adds no call. In the test
    // above, which starts without an answer, later answers do switch collection.
    consents->Answer({{analyticsId, Denied}});
    EXPECT_THAT(Calls(), ElementsAre("setCrashlyticsCollectionEnabled(true)"));
}

TEST(CrashReporting, IsMissedByNobody) {
    // Without the Java class the service must still be there, and a call to it must pass without
    // an exception.
    Java::Remove("com.halvorn.sdk.firebase.FCrashlytics");
    ScriptedConsent::Start({{analyticsId, Granted}});
    auto* reports = Core::GetService<Quorvane::Firebase::IFirebaseCrashlyticsService>();
    EXPECT_NO_THROW(reports->SetCustomKey("car", "truck"));
}

TEST(CrashReporting, SendsTextsButNoErrorObjects) {
    ScriptedConsent::Start();
    auto* reports = Core::GetService<Quorvane::Firebase::IFirebaseCrashlyticsService>();
    reports->SetCustomKey("level", 3);
    reports->SetCustomKey("car", "truck");
    reports->SetCustomKey("won", true);
    // The exception object leaves no trace among the calls; only the text does. Five reports
    // therefore make four calls.
    reports->LogException(std::runtime_error("object"));
    reports->LogException("text");
    EXPECT_THAT(Calls(), ElementsAre("setCustomKey(\"level\", 3)", "setCustomKey(\"car\", \"truck\")",
                                     "setCustomKey(\"won\", true)", "reportException(\"text\")"));
}
