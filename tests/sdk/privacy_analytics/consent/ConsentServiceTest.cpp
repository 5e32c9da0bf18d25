/*
 * Drives the consent service with views that answer from a script, and checks the order of
 * questions, the stored consents, the events and the errors. A test fills answers, starts the
 * service with a list of views and then asks; the views look up their answer at that moment and
 * note each call in steps. Answers may be replaced between two questions to the same service.
 * Loops that need a service without a past begin each round in a fresh world.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "Neighbours.h"
#include "engine/core/Describe.h"
#include "sdk/privacy_analytics/consent/IConsentView.h"

using namespace engine;
using namespace Quorvane::Privacy;
using Scripted::Entry, Scripted::StartConsents;
using testing::ElementsAre;
using testing::IsEmpty;
using enum ConsentType;
using enum ConsentStatus;

/// What the views did, and what they are to answer; without an answer they fail.
static Static<std::vector<std::string>> steps;
// The key is the complete set of kinds a view supports. SeveralView is found under Legal |
// AdvertisingIdentifier, not under one of the two.
static Static<Map<ConsentType, ConsentViewResult>> answers;

template <ConsentType kind>
class ScriptedView : public IConsentView {
public:
    ConsentType SupportedConsentTypes() const override { return kind; }
    // Noted before the view is shown, so steps also proves that a view learns the age group ahead
    // of its question.
    void SetUserUnderChildProtection(bool isUnder) override {
        steps.push_back(NameOf(kind) + (isUnder ? " for a minor" : " for an adult"));
    }
    Task<ConsentViewResult> Show() override {
        steps.push_back(NameOf(kind));
        const ConsentViewResult* answer = answers.Find(kind);
        // Throws instead of returning an error, which lets tests reach the path for exceptions
        // simply by giving no answer.
        if (!answer) throw std::runtime_error("no answer");
        const ConsentViewResult given = *answer;
        co_return given;
    }
    // Uses the same answer and leaves the same step as an ordinary question.
    Task<ConsentViewResult> ShowLegalConsentManagement() override { return Show(); }
};
class SeveralView : public ScriptedView<ConsentType(int(Legal) | int(AdvertisingIdentifier))> {};
class AgeView : public ScriptedView<AgeCompliance> {};
class LegalView : public ScriptedView<Legal> {};
class AdsView : public ScriptedView<AdvertisingIdentifier> {};
DESCRIBE(SeveralView, IConsentView) {}
DESCRIBE(AgeView, IConsentView) {}
DESCRIBE(LegalView, IConsentView) {}
DESCRIBE(AdsView, IConsentView) {}

// The entries stand in the reverse of the order in which the service asks. The age coming first in
// the tests is therefore the work of the service, not of the settings. The age view also carries a
// module name after the comma.
static std::string AllViews(bool isAutomatic = false) {
    return Entry(AdvertisingIdentifier, "AdsView", isAutomatic) + "," + Entry(Legal, "LegalView", isAutomatic) + "," +
           Entry(AgeCompliance, "AgeView, some.module", isAutomatic);
}

TEST(Consents, AreAskedForOnceAtTheStart) {
    // Has to come before StartConsents, because these views are automatic and are asked during the
    // start.
    answers = {{AgeCompliance, Consent(AgeCompliance, Granted)},
               {Legal, Consent(Legal, "service", Granted)},
               {AdvertisingIdentifier, Consent(AdvertisingIdentifier, Granted)}};
    const IConsentService& consents = StartConsents(AllViews(true));
    EXPECT_TRUE(consents.DidAskForConsent(All));
    // None is not counted as asked, even when everything else is.
    EXPECT_FALSE(consents.DidAskForConsent(None));
    EXPECT_EQ(consents.GetConsentStatus("service"), Granted);
    EXPECT_EQ(consents.GetConsentStatus("other"), Unknown);
}

TEST(Consents, FollowTheAge) {
    IConsentService& consents = StartConsents(AllViews());
    EXPECT_THAT(steps.Value(), IsEmpty()) << "nothing is asked automatically";
    // An unknown age tells the later views nothing. Granted makes the player an adult and Denied a
    // minor, and each later view hears that directly before it is shown.
    const struct {
        ConsentStatus age;
        std::vector<std::string> steps;
    } cases[] = {
        {Unknown, {"AgeCompliance", "Legal", "AdvertisingIdentifier"}},
        {Granted,
         {"AgeCompliance", "Legal for an adult", "Legal", "AdvertisingIdentifier for an adult",
          "AdvertisingIdentifier"}},
        {Denied,
         {"AgeCompliance", "Legal for a minor", "Legal", "AdvertisingIdentifier for a minor", "AdvertisingIdentifier"}},
    };
    for (const auto& [age, expected] : cases) {
        steps.clear();
        // Only the age gets an answer, so the other two views throw. Both still appear in the
        // steps, since one failing view does not keep the next from being asked.
        answers = {{AgeCompliance, Consent(AgeCompliance, age)}};
        (void)consents.AskForConsentAsync(All);
        EXPECT_EQ(steps.Value(), expected);
    }
}

TEST(Consents, AreKeptAndAnnounced) {
    IConsentService& consents = StartConsents(AllViews());
    std::vector<std::string> heard;
    consents.ConsentStatusChanged.Subscribe([&](ConsentType kind, std::string service, ConsentStatus status) {
        heard.push_back(NameOf(kind) + " " + service + " " + NameOf(status));
    });
    consents.ConsentChanged.Subscribe([&](ConsentType kind) { heard.push_back(NameOf(kind)); });
    answers = {{Legal, std::vector{Consent(Legal, "a", Granted), Consent(Legal, "b", Denied)}},
               {AdvertisingIdentifier, Consent(AdvertisingIdentifier, Granted)}};
    (void)consents.AskForConsentAsync(Legal | AdvertisingIdentifier);
    // First comes one line for each stored consent, then one for each kind, however many services
    // it has. The double space is the empty service name of the advertising consent.
    EXPECT_THAT(heard, ElementsAre("Legal a Granted", "Legal b Denied", "AdvertisingIdentifier  Granted", "Legal",
                                   "AdvertisingIdentifier"));
    EXPECT_EQ(consents.GetConsents(Legal).size(), 2);
    // A kind that was not asked gives a single entry with status Unknown, while a combination such
    // as All gives an empty list.
    EXPECT_EQ(consents.GetConsents(AgeCompliance).front().Status, Unknown);
    EXPECT_THAT(consents.GetConsents(All), IsEmpty());
    EXPECT_FALSE(consents.DidAskForConsent(All));
}

TEST(Consents, CountAsAskedForEachKindOfAViewThatAnswers) {
    const ConsentType both = Legal | AdvertisingIdentifier;
    // The kinds a view answers for are announced first, and the rest of its kinds follow. An
    // answer with an error announces nothing.
    const struct {
        ConsentViewResult answer;
        std::vector<ConsentType> changed;
    } cases[] = {
        {std::vector<Consent>(), {Legal, AdvertisingIdentifier}},  // there was nothing to ask
        {Consent(AdvertisingIdentifier, Granted), {AdvertisingIdentifier, Legal}},
        {ConsentViewResult("no network"), {}},
    };
    for (const auto& [answer, changed] : cases) {
        World::StartAfresh();
        Clock::ByHand();
        IConsentService& consents = StartConsents(Entry(both, "SeveralView"));
        std::vector<ConsentType> heard;
        consents.ConsentChanged.Subscribe([&](ConsentType kind) { heard.push_back(kind); });
        answers = {{both, answer}};
        (void)consents.AskForConsentAsync(Legal);
        // Only Legal was requested, but the view covers both kinds, so both count as asked. This
        // holds even for the answer with an error.
        EXPECT_TRUE(consents.DidAskForConsent(Legal) && consents.DidAskForConsent(AdvertisingIdentifier));
        EXPECT_EQ(heard, changed);
    }
}

TEST(Consents, SurviveAFailingView) {
    // An exception and a result without consents leave the kind open to be asked again. An error
    // that the view itself reports counts as asked. That case comes last because all rounds share
    // one service.
    const struct {
        std::optional<ConsentViewResult> answer;
        std::string error;
        bool isAsked;
    } cases[] = {
        {{}, "Exception while showing consent view.", false},
        {ConsentViewResult(), "Consent view returned invalid result: consents are missing.", false},
        {ConsentViewResult("no network"), "no network", true},
    };
    IConsentService& consents = StartConsents(AllViews());
    std::string heard;
    consents.AskForConsentFailed.Subscribe([&](std::string error) { heard = error; });
    for (const auto& [answer, error, isAsked] : cases) {
        answers = {{AdvertisingIdentifier, Consent(AdvertisingIdentifier, Granted)}};
        // Without an answer the key is missing from the map, and the view throws.
        if (answer) answers[Legal] = *answer;
        const ConsentViewResult result = consents.AskForConsentAsync(Legal | AdvertisingIdentifier).Result();
        EXPECT_EQ(heard, error);
        // The overall error is a general one; the cause stands under its kind in ConsentErrors and
        // is what the event carries.
        EXPECT_EQ(result.Error, "Error while showing consents in at least one consent view.");
        EXPECT_EQ(*result.ConsentErrors.Find(Legal), error);
        EXPECT_EQ(result.Consents->size(), 1) << "of the other view";
        EXPECT_TRUE(consents.DidAskForConsent(AdvertisingIdentifier));
        EXPECT_EQ(consents.DidAskForConsent(Legal), isAsked) << error;
    }
}

TEST(Consents, NeedFittingViews) {
    const std::string unsupported = "Unable to ask for consent. Unsupported consent type.";
    // The age view is in turn missing, of an unknown class, of a class that is no view, and of a
    // view for another kind. Only the last has an error text of its own.
    const struct {
        std::string views, error;
    } cases[] = {
        {Entry(Legal, "LegalView"), unsupported},
        {Entry(Legal, "LegalView") + "," + Entry(AgeCompliance, "NoSuchView"), unsupported},
        {Entry(Legal, "LegalView") + "," + Entry(AgeCompliance, "Quorvane.Privacy.ConsentService"), unsupported},
        {Entry(Legal, "LegalView") + "," + Entry(AgeCompliance, "LegalView"),
         "Configuration error. Invalid consent type for view."},
    };
    for (const auto& [views, error] : cases) {
        World::StartAfresh();
        Clock::ByHand();
        IConsentService& consents = StartConsents(views);
        std::string heard;
        consents.AskForConsentFailed.Subscribe([&](std::string text) { heard = text; });
        EXPECT_EQ(consents.AskForConsentAsync(Legal | AgeCompliance).Result().Error, error) << views;
        EXPECT_EQ(heard, error);
        // The request is refused as a whole before the first view is shown, although the Legal
        // view alone would fit.
        EXPECT_THAT(steps.Value(), IsEmpty());
        EXPECT_FALSE(consents.DidAskForConsent(Legal));
    }
}

TEST(Consents, ForTrackingComeFromThePhone) {
    IConsentService& consents = StartConsents(AllViews());
    // Reads the status anew each time. It follows what the phone says without a question being
    // asked, until a denied age overrides it.
    const auto tracking = [&] { return consents.GetFirstConsent(AdvertisingIdentifier).Status; };
    EXPECT_EQ(tracking(), Granted);
    Scripted::AdvertisingIds::status = Unknown;
    EXPECT_EQ(tracking(), Unknown);
    answers = {{AgeCompliance, Consent(AgeCompliance, Denied)}};
    (void)consents.AskForConsentAsync(AgeCompliance);
    EXPECT_EQ(tracking(), Denied) << "a minor is never tracked";
}

TEST(Consents, CanBeChangedLater) {
    IConsentService& consents = StartConsents(AllViews());
    answers = {{Legal, Consent(Legal, "a", Granted)}};
    EXPECT_EQ(consents.OpenConsentManagementAsync().Result().Error, "");
    EXPECT_EQ(consents.GetConsentStatus("a"), Granted);
    // A result without consents is an error here too, with a text of its own.
    answers = {{Legal, ConsentViewResult()}};
    EXPECT_EQ(consents.OpenConsentManagementAsync().Result().Error,
              "Legal consent management returned invalid result: consents are missing.");
    answers = {{Legal, ConsentViewResult("no network")}};
    EXPECT_EQ(consents.OpenConsentManagementAsync().Result().Error, "no network");
    // Neither failed attempt has touched the consent given before.
    EXPECT_EQ(consents.GetConsentStatus("a"), Granted);
}

TEST(Consents, AreUnavailableWithoutTheirSettings) {
    // Starts without any settings for consents. Both calls must still return a result instead of
    // throwing.
    BringOwnNeighbours("sdk_privacy_analytics_consent");
    auto& consents = *Core::GetService<IConsentService>();
    EXPECT_EQ(consents.GetFirstConsent(AdvertisingIdentifier).Status, Unavailable);
    EXPECT_EQ(consents.OpenConsentManagementAsync().Result().Error,
              "Unable to open consent management: legal consent view is not configured.");
}
