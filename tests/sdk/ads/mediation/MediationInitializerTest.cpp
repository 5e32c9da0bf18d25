/*
 * Checks when the outside mediation is started and what it is told before that.
 * EnsureMediationIsInitialized is called with scripted consents and attribution around it; answers
 * and events then arrive one by one, and the journal shows which calls each of them set free. The
 * settings on privacy have to come before Start, so the tests compare the calls in order.
 */
#include "sdk/ads/mediation/MediationInitializer.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/core/Threads.h"
#include "engine/device/Java.h"
#include "engine/text/Format.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Scripted;
using Advertisements::Mediation::MediationInitializer;
using Privacy::ConsentContextFlags;
using testing::ElementsAre;
using testing::IsEmpty;
using enum ConsentStatus;
using enum ConsentType;

static std::vector<std::string> Calls(uint64_t mark = 0) {
    // The prefix is cut off, so the calls read as "SetCcpa(true)".
    return MediationCalls("AdMediation.", mark);
}

TEST(MediationInitializer, StartsAtOnceWithoutConsentsAndAttribution) {
    ConfigureMediation();
    std::vector<int> heard;
    MediationInitializer::EnsureMediationIsInitialized([&] { heard.push_back(1); });
    // The second call joins the start already under way: both callbacks wait, but there is one
    // Start.
    MediationInitializer::EnsureMediationIsInitialized([&] { heard.push_back(2); });
    // The key is "invalid" because ConfigureMediation gives no appKey, and the user is null
    // because no attribution service can name the device.
    EXPECT_THAT(Calls(), ElementsAre("SetCcpa(true)", "SetDebug(false)", R"(SetMeta("is_test_suite", "enable"))",
                                     R"(Start("invalid", null))"));
    EXPECT_THAT(heard, IsEmpty());
    RunFor(0.2);
    // Once the mediation runs, a callback is called at once, without another frame.
    MediationInitializer::EnsureMediationIsInitialized([&] { heard.push_back(3); });
    EXPECT_THAT(heard, ElementsAre(1, 2, 3));
    EXPECT_TRUE(MediationInitializer::IsMediationInitialized());
}

TEST(MediationInitializer, WaitsForEveryAnswerAndForTheAttribution) {
    // Set before the SDK starts, so that it finds the attribution still pending.
    Attributions::isStarted = false;
    StartSdk();
    MediationInitializer::EnsureMediationIsInitialized();
    // Taken after the request, so what that call itself told the mediation is left out.
    const uint64_t mark = Journal::Mark();
    Consents::Answer({Legal, Granted});
    Consents::Answer({AdvertisingIdentifier, Denied});
    // Two of three answers are not enough, and a refusal counts as an answer just like a grant.
    EXPECT_THAT(Calls(mark), IsEmpty());
    Consents::Answer({AgeCompliance, Granted});
    // The last answer releases the privacy settings, but Start still waits for the attribution.
    EXPECT_THAT(Calls(mark), ElementsAre("SetCcpa(false)"));
    EXPECT_THAT(PhoneCalls("AdSettings"), ElementsAre("setDataProcessingOptions([], 0, 0)"));
    Core::GetService<Attributions>()->AttributionProviderStarted.Raise();
    EXPECT_THAT(Calls(mark), ElementsAre("SetCcpa(false)", R"(Start("key", "device"))"));
}

TEST(MediationInitializer, AFailedQuestionIsPassedOverOnlyWhenItWasAsked) {
    StartSdk();
    // Answered beforehand, which leaves the questions about age and data open.
    Consents::Answer({AdvertisingIdentifier, Granted});
    MediationInitializer::EnsureMediationIsInitialized();
    const uint64_t mark = Journal::Mark();
    auto& failed = Core::GetService<Consents>()->AskForConsentFailed;
    // The event does not say which question failed. Nothing has been asked yet, so the open
    // questions stay open.
    failed.Raise("no view");
    EXPECT_THAT(Calls(mark), IsEmpty());
    Consents::asked = AgeCompliance;
    failed.Raise("no view");
    EXPECT_THAT(Calls(mark), IsEmpty()) << "the question about data is still open";
    // Now both open questions count as asked, so the failure settles them and the start goes
    // ahead.
    Consents::asked = All;
    failed.Raise("no view");
    EXPECT_THAT(Calls(mark), ElementsAre("SetCcpa(true)", R"(Start("key", "device"))"));
}

TEST(MediationInitializer, TellsOfChildren) {
    for (const bool isStrict : {true, false}) {
        World::StartAfresh();
        StartSdk();
        Consents::Answer({AdvertisingIdentifier, Granted});
        // A refused age question means a child only where the signal is strict. With
        // NoStrictAgeSignal the call of SetCoppa is missing.
        Consents::Answer(
            {AgeCompliance, Denied, isStrict ? ConsentContextFlags::None : ConsentContextFlags::NoStrictAgeSignal});
        Consents::Answer({Legal, Denied});
        MediationInitializer::EnsureMediationIsInitialized();
        std::vector<std::string> told;
        // Lets SetCcpa, SetCoppa and SetGdpr through and drops SetDebug, SetMeta and Start.
        for (const std::string& call : Calls())
            if (call.starts_with("SetC") || call.starts_with("SetG")) told.push_back(call);
        std::vector<std::string> expected{"SetCcpa(true)", "SetGdpr(false)"};
        if (isStrict) expected.push_back("SetCoppa(true)");
        EXPECT_EQ(told, expected);
        EXPECT_THAT(PhoneCalls("AdSettings"), IsEmpty());
    }
}

TEST(MediationInitializer, StartsAlsoWhenTheUserJourneyFails) {
    // Without this Java class the user journey cannot start, and the mediation has to start all
    // the same.
    Java::Remove(Java::AdQuality);
    StartSdk();
    for (const ConsentType kind : {AdvertisingIdentifier, AgeCompliance, Legal}) Consents::Answer({kind, Granted});
    MediationInitializer::EnsureMediationIsInitialized();
    RunFor(0.2);
    EXPECT_TRUE(MediationInitializer::IsMediationInitialized());
}

TEST(MediationInitializer, ReportsPaidImpressionsOnTheMainThread) {
    StartSdk();
    for (const ConsentType kind : {AdvertisingIdentifier, AgeCompliance, Legal}) Consents::Answer({kind, Granted});
    MediationInitializer::EnsureMediationIsInitialized();
    std::vector<std::string> heard;
    Core::GetService<Ads>()->AdImpression.Subscribe([&](const Advertisements::IAdImpressionInfo& info) {
        // Checked inside the handler, so it counts only if the handler runs; the list compared at
        // the end makes sure that it did.
        EXPECT_TRUE(IsMainThread());
        heard.push_back(Format("{0} {1} {2} {3} {4} {5}", info.Mediation(), info.Placement(), info.Revenue(),
                               info.AdNetwork(), info.AdFormat(), info.AdUnitId()));
    });
    // Lets the start finish before the ads are loaded.
    RunFor(0.2);
    // An impression without a price is still reported, with 0 as its revenue.
    AdMediation::answers.revenues["b"] = std::nullopt;
    for (const char* id : {"a", "b"}) {
        MediatedAd ad(AdFormat::Interstitial, id);
        ad.Load();
        RunFor(0.4);
        ad.Show("menu");
        RunFor(0.2);
    }
    EXPECT_THAT(heard, ElementsAre("Mediation menu 0.02 demo-network Interstitial a-1",
                                   "Mediation menu 0 demo-network Interstitial b-1"));
}
