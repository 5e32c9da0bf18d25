/*
 * Starts the whole core around the business logic service and checks what it reports when ads,
 * purchases and remote values change. Start takes a settings fragment, and the tests then raise
 * events on the doubles for the ad units, the store and the remote config. The service turns those
 * events into calls on the receivers, which write to one shared list. Reading the list empties it,
 * so each expectation covers only what came since the read before. What the service must find
 * while starting, such as a broken ad service or a known install source, is set before Start.
 */
#include "sdk/privacy_analytics/business_logic/BusinessLogicService.h"

#include <gmock/gmock.h>

#include "Receivers.h"
#include "engine/core/Describe.h"
#include "engine/storage/Resources.h"
#include "engine/storage/SettingsStore.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/StateEventBase.h"
#include "sdk/privacy_analytics/business_logic/BasicAnalyticsTracking.h"
#include "tests/support/ScriptedRemoteConfig.h"

using namespace Receivers;
using namespace Quorvane::Advertisements;
using testing::ElementsAre;
using testing::IsEmpty;

namespace BusinessLogicServiceTest {

/// An ad unit whose events the test raises.
template <class Interface, class Result>
class Unit : public Interface, public engine::Object {
public:
    // Stays null unless a test sets it. The banner test puts an OwnApps here, and its clicks are
    // then reported as cp_click instead of mediation_click.
    std::shared_ptr<IAdUnitProvider> provider;

    AdState State() const override { return {}; }
    bool IsReady() const override { return true; }
    bool IsShowing() const override { return false; }
    std::shared_ptr<IAdUnitProvider> CurrentProvider() const override { return provider; }
    const AdUnitProviders& Providers() const override { return none; }
    void Initialize() override {}
    void Initialize(AdUnitProviders, std::shared_ptr<ISelector>) override {}
    void Deinitialize() override {}
    void Prepare(const std::string&) override {}
    void Prepare(std::function<void(bool)>, const std::string&) override {}
    void Show(const std::string&, const std::string&) override {}
    void Show(std::function<void(Result&)>, const std::string&, const std::string&) override {}

    // Ends a show the way a real unit would. The fixed place "garage" is what comes back as
    // ad_location in the expected lines, and the outcome has to be set before subscribers see the
    // result.
    void Finish(bool success) {
        Result result("garage");
        result.WasSuccess = success;
        this->Finished.Raise(result);
    }

private:
    AdUnitProviders none;
};

class Banner : public Unit<IBannerController, IBannerAdResult> {
public:
    void Hide() override {}
    void Destroy() override {}
};

// Only its type matters to the test: a click on a unit with this provider counts as cross
// promotion.
class OwnApps : public StateEventBase, public ICrossPromoProvider {
public:
    std::shared_ptr<IAdResult> CurrentResult() override { return {}; }
    void Initialize() override {}
    void Deinitialize() override {}
    void Prepare(const std::string&) override {}
    void Show(const std::string&, const std::string&) override {}
    bool IsReady() override { return true; }
    double ExpectedRevenue() override { return 0; }
    void AddTrackingParameter(const std::string&, const std::string&) override {}
    bool IsOfflineFill() const override { return false; }
};

class Ads : public Receiver<IAdvertisementsService> {
public:
    Unit<IRewardedController, IRewardedAdResult> rewarded;
    Unit<IInterstitialController, IInterstitialAdResult> interstitial;
    Banner banner;
    // Static, because a test has to set it before Start creates the service object.
    static inline engine::Static<bool> areBroken = false;

    // The banner is the answer for every type other than the two checked first, so a new kind of
    // ad unit needs its own check above the last line.
    IAdUnitControllerBase* GetAdUnitController(const engine::Type& type) override {
        if (areBroken) throw std::runtime_error("wrong settings");
        if (type.Is<IRewardedAdResult>()) return &rewarded;
        if (type.Is<IInterstitialAdResult>()) return &interstitial;
        return &banner;
    }
};

class Store : public Receiver<BusinessLogic::IStoreService> {};

DESCRIBE(Ads, IAdvertisementsService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(Store, ICoreService) {
    MARK(RequiredServicesAttribute());
}
DESCRIBE(OwnApps, StateEventBase) {}

}  // namespace BusinessLogicServiceTest

namespace {

class Business : public testing::Test {
protected:
    // The argument is the inside of the businessLogic object: an empty text gives
    // {"businessLogic":{}}. Neighbours and config are in place before the first service is
    // requested. The last call throws away what was heard during the start, so that tests see only
    // their own events.
    void Start(const std::string& settings) {
        BringOwnNeighbours("sdk_privacy_analytics_business_logic");
        engine::Resources::Provide("Core/config.json", R"({"businessLogic":{)" + settings + "}}");
        service = Core::GetService<BusinessLogic::IBusinessLogicService>();
        ads = Core::GetService<BusinessLogicServiceTest::Ads>();
        Heard();
    }

    BusinessLogic::IBusinessLogicService* service = nullptr;
    BusinessLogicServiceTest::Ads* ads = nullptr;
};

}  // namespace

TEST_F(Business, HearsOfEachShowOnce) {
    Start(R"("mmpMediationClickedEvents":true,"mmpCrossPromotionClickedEvents":true)");
    ads->rewarded.Ready.Raise();
    ads->rewarded.WillShow.Raise();
    ads->rewarded.Clicked.Raise();
    ads->rewarded.Clicked.Raise();
    ads->rewarded.Finish(true);
    // Two clicks within one show give a single mediation_click. Success of a rewarded ad is told
    // twice, as ad and as ad_video.
    EXPECT_THAT(Heard(), ElementsAre(R"(analytics ad_fill ad_type="rewarded")", "attribution mediation_click",
                                     R"(analytics ad ad_type="rewarded" ad_location="garage")",
                                     R"(analytics ad_video ad_location="garage")"));

    ads->interstitial.Ready.Raise();
    ads->interstitial.WillShow.Raise();
    ads->interstitial.Finish(false);
    // This click comes after the end of the show and must leave no line.
    ads->interstitial.Clicked.Raise();
    EXPECT_THAT(Heard(), ElementsAre(R"(analytics ad_fail ad_type="interstitial" ad_location="garage")"));

    ads->banner.provider = std::make_shared<BusinessLogicServiceTest::OwnApps>();
    // There is no WillShow here, and both clicks count: the limit of one click per show does not
    // hold for cross promotion.
    ads->banner.Clicked.Raise();
    ads->banner.Clicked.Raise();
    EXPECT_THAT(Heard(), ElementsAre("attribution cp_click", "attribution cp_click"));

    // The ad is still open when the core goes down, and an unfinished show must not be reported as
    // a result.
    ads->rewarded.WillShow.Raise();
    Core::Deinitialize();
    EXPECT_THAT(Heard(), IsEmpty());
}

TEST_F(Business, TakesOverAnInstallSourceThatIsKnownAlready) {
    // Must precede Start: no conversion event is raised here, so the service can learn of the
    // source only by looking at the status itself. The expected "net" is the media_source that
    // Campaigns returns.
    Campaigns::status = Attribution::ConversionStatus::Received;
    Start("");
    EXPECT_EQ(engine::SettingsStore::GetText(BusinessLogic::BasicAnalyticsTracking::AdSourceKey), "net");
}

TEST_F(Business, GoesOnWithoutAdsThatCannotStart) {
    // Asking for an ad unit now throws. The start has to survive that, and purchases have to be
    // tracked all the same.
    BusinessLogicServiceTest::Ads::areBroken = true;
    Start("");
    EXPECT_TRUE(Core::IsInitialized());
    service->TrackCustomPurchase(5, "USD", "car");
    EXPECT_THAT(HeardBy("friends"), ElementsAre("custom_iap_fb_sdk"));
}

TEST_F(Business, CountsPurchasesOfThisPlayerAndRenewals) {
    Start("");
    auto* store = Core::GetService<BusinessLogicServiceTest::Store>();
    // Four updates that must not count: one not completed, one restored, a completed subscription
    // on the wrong event, and a subscription not completed. The third is left to
    // SubscriptionUpdated, which counts it below; counting it here too would report it twice.
    store->PurchaseUpdated.Raise({.baseCost = "1"});
    store->PurchaseUpdated.Raise({.baseCost = "1", .isCompleted = true, .isRestored = true});
    store->PurchaseUpdated.Raise({.baseCost = "1", .isCompleted = true, .isSubscription = true});
    store->SubscriptionUpdated.Raise({.baseCost = "1", .isSubscription = true});
    EXPECT_THAT(Heard(), IsEmpty());
    store->PurchaseUpdated.Raise({.baseCost = "1", .isCompleted = true});
    EXPECT_THAT(HeardBy("friends"), ElementsAre("custom_iap_fb_sdk"));
    store->SubscriptionUpdated.Raise({.baseCost = "1", .isCompleted = true, .isSubscription = true});
    EXPECT_THAT(HeardBy("friends"), ElementsAre("custom_iap_fb_sdk"));
}

TEST_F(Business, TakesRemoteValuesUnlessTheSettingsForbidIt) {
    // Makes one click and tells how many lines attribution got from it. It captures by reference,
    // so after the second Start it uses the new ads pointer.
    const auto clicks = [&] {
        ads->banner.Clicked.Raise();
        return HeardBy("attribution").size();
    };
    ScriptedRemoteConfig::Provide({{"MEDIATION_CLICK_MMP", "true"}});
    Start(R"("importFirebaseConfig":false)");
    // The remote value is true, but the settings forbid taking it over, so the click stays
    // unreported.
    EXPECT_EQ(clicks(), 0u);

    engine::World::Restart();
    Start("");  // the first fetch fails
    EXPECT_EQ(clicks(), 0u);
    ScriptedRemoteConfig::Provide({{"MEDIATION_CLICK_MMP", "true"}});
    auto* remote = Core::GetService<ScriptedRemoteConfig>();
    // The event is raised by hand with the key that changed. The same click that gave 0 lines
    // before now gives 1, without a new start.
    remote->RemoteConfigUpdated.Raise(remote->RemoteConfig(), {"MEDIATION_CLICK_MMP"});
    EXPECT_EQ(clicks(), 1u);
}
