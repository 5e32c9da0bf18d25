/*
 * Checks the user journey's calls to the phone's AdQuality library: none before the start, then
 * the start under a known identifier, and afterwards each change passed on.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/device/Java.h"
#include "sdk/ads/mediation/MediationUserJourneyService.h"
#include "tests/support/PhoneCalls.h"

using namespace engine;
using namespace Scripted;
using Advertisements::UserJourney::Mediation::MediationUserJourneyService;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(UserJourney, StartsUnderTheBestKnownIdentifierAndFollowsItsChanges) {
    // With no identifier of its own the journey takes "device" from the attribution; a known
    // "player" goes before it.
    for (const std::string known : {"", "player"}) {
        World::StartAfresh();
        StartSdk();
        auto* journey = Core::GetService<MediationUserJourneyService>();
        journey->ChangeUserId(known);
        // Before the start a change is only remembered, and nothing reaches the phone.
        EXPECT_THAT(PhoneCalls("AdQuality"), IsEmpty());

        // Counted before the start and compared at the end, so a Java reference left open by the
        // start or the change would be noticed.
        const int refs = Java::LiveRefs();
        journey->StartUserJourney("key");
        EXPECT_EQ(journey->UserId(), known.empty() ? "device" : known);
        EXPECT_THAT(PhoneCalls("AdQualityConfig$Builder"),
                    ElementsAre("new()", "setUserId(\"" + journey->UserId() + "\")", "build()"));
        EXPECT_THAT(PhoneCalls("AdQuality"), ElementsAre("getInstance()", HasSubstr("\"key\"")));

        // Separates the calls of the change from the getInstance() of the start.
        const uint64_t mark = Journal::Mark();
        journey->ChangeUserId("other");
        EXPECT_THAT(PhoneCalls("AdQuality", mark), ElementsAre("getInstance()", R"(changeUserId("other"))"));
        EXPECT_EQ(Java::LiveRefs(), refs);
    }
}
