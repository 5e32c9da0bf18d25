/*
 * Checks which provider classes an ad unit ends up with. The first test passes a fixed list of
 * types to the filter together with various settings; the second lets a unit find its providers by
 * their marks, create them and initialize them. Both rely on the descriptions below, which mark
 * the providers for an ad kind of these tests' own, so that providers of other tests stay out of
 * the results.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "ScriptedAds.h"
#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdvertisementsConfigNode.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/IMediationProviderSource.h"
#include "sdk/ads/core/ProviderCapabilities.h"

using namespace engine;
using namespace Quorvane::Advertisements;
using testing::ElementsAre;

namespace TestAds {

/// A kind of ad that no other test knows.
struct IQuizAdResult : IAdResult {};

struct Mediated : ScriptedProvider, IMediationProvider {};
struct OtherMediated : ScriptedProvider, IMediationProvider {};
struct Dummy : ScriptedProvider, IDummyProvider {};
struct Plain : ScriptedProvider {};
// Is found like the others but throws when initialized, so the unit has to drop it and carry on.
struct Broken : ScriptedProvider {
    void Initialize() override { throw std::runtime_error("no key"); }
};

// Names one mediation class for each kind of ad it knows and null for the rest. For banners it
// names OtherMediated, which is marked for quiz ads, to create a mismatch on purpose.
struct Source : IMediationProviderSource {
    const Type* GetProviderType(const Type& adResultType) const override {
        if (&adResultType == &Types::Of<IQuizAdResult>()) return &Types::Of<Mediated>();
        if (&adResultType == &Types::Of<IBannerAdResult>()) return &Types::Of<OtherMediated>();
        return nullptr;
    }
};

// Gives the controller template a result to fall back on; everything else is the base class's
// behaviour.
class QuizUnit : public AdUnitController<IQuizAdResult> {
    std::shared_ptr<IAdResult> GetDefaultResult() const override { return std::make_shared<IQuizAdResult>(); }
};

DESCRIBE(IQuizAdResult, IAdResult) {
    // Described as an interface although the struct can be instantiated, which QuizUnit does.
    IS_INTERFACE;
}
DESCRIBE(Mediated, StateEventBase, IMediationProvider) {
    MARK(AdResultTypeAttribute::For<IQuizAdResult>());
}
DESCRIBE(OtherMediated, StateEventBase, IMediationProvider) {
    MARK(AdResultTypeAttribute::For<IQuizAdResult>());
}
DESCRIBE(Dummy, StateEventBase, IDummyProvider) {
    MARK(AdResultTypeAttribute::For<IQuizAdResult>());
}
DESCRIBE(Plain, StateEventBase) {
    MARK(AdResultTypeAttribute::For<IQuizAdResult>());
}
DESCRIBE(Broken, StateEventBase) {
    MARK(AdResultTypeAttribute::For<IQuizAdResult>());
}
DESCRIBE(Source, IMediationProviderSource) {}

}  // namespace TestAds

using namespace TestAds;

/// The settings choose the mediation's class; test providers stand in for the mediation, too.
TEST(ProviderTypes, AreThoseThatTheSettingsAllow) {
    ConfigureAds();
    const Type &mediated = Types::Of<Mediated>(), &other = Types::Of<OtherMediated>(), &dummy = Types::Of<Dummy>(),
               &plain = Types::Of<Plain>(), &quiz = Types::Of<IQuizAdResult>();
    // Builds a new configuration for each call, so no case inherits the source of an earlier one.
    // Broken is not in the list, since filtering creates no providers.
    const auto choose = [&](const std::string& source, const Type& adResultType, bool useDummyProviders) {
        Configuration::AdvertisementsConfigNode config;
        config.mediationProviderSource = source;
        return AdUnitControllerBase::FilterProviderTypes({&mediated, &other, &dummy, &plain}, config, adResultType,
                                                         useDummyProviders);
    };
    EXPECT_THAT(choose(" ", quiz, false), ElementsAre(&mediated, &other, &plain));
    EXPECT_THAT(choose("", quiz, true), ElementsAre(&mediated, &other, &dummy, &plain));
    // A named source decides among the mediation classes: OtherMediated goes because the source
    // answers Mediated for quiz ads. Dummy goes too, even though dummy providers are asked for.
    EXPECT_THAT(choose("TestAds.Source", quiz, true), ElementsAre(&mediated, &plain));
    // The source answers null for interstitials, so both mediation classes go. Plain stays despite
    // its quiz mark, so the filter itself does not compare that mark with the kind of ad.
    EXPECT_THAT(choose("TestAds.Source", Types::Of<IInterstitialAdResult>(), false), ElementsAre(&plain));
    EXPECT_THAT(choose("TestAds.Source", Types::Of<IBannerAdResult>(), false), ElementsAre(&plain))
        << "a class for another kind of ad";
    // A source class that cannot be found counts like one that answers null, and raises no error.
    EXPECT_THAT(choose("TestAds.Missing", quiz, false), ElementsAre(&plain));
}

TEST(ProviderTypes, AreFoundByTheirKindOfAdAndLeftOutWhenTheyFail) {
    ConfigureAds();
    QuizUnit unit;
    unit.Initialize();
    std::vector<const Type*> found;
    // Asks for the dynamic type of the object, as the pointers themselves are of a base type.
    for (const auto& provider : unit.Providers()) found.push_back(&Types::Of(typeid(*provider)));
    // Broken is missing because its Initialize threw, and Dummy because these settings do not ask
    // for dummy providers.
    EXPECT_THAT(found, ElementsAre(&Types::Of<Mediated>(), &Types::Of<OtherMediated>(), &Types::Of<Plain>()));
}
