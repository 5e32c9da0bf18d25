/*
 * Surrounds a waterfall source with services and controllers that a test can steer and read. A
 * test starts the SDK with StartSdk, registers a server answer made with Reply, and gives the
 * source the getter of a Units object. The source then fills the recording controllers, where the
 * test finds the entries. Consent comes from one static status, which a test can change in the
 * middle of a run.
 */
#pragma once
#include "engine/core/Journal.h"
#include "engine/net/Http.h"
#include "engine/storage/Resources.h"
#include "sdk/crosspromo/core/CrossPromoService.h"
#include "sdk/crosspromo/waterfall/CrossPromoWaterfallSource.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/CoreService.h"
#include "sdk/privacy_analytics/advertising_id/IAdvertisingIdService.h"
#include "sdk/privacy_analytics/consent/IConsentService.h"
#include "tests/support/Frames.h"
#include "tests/support/OwnNeighbours.h"

/// What stands around the waterfall source: the player's consent, the phone's advertising id, the ad units, the server.
namespace Waterfalls {

using namespace Quorvane;
using namespace Quorvane::CrossPromo;
using namespace Quorvane::CrossPromo::WaterfallSource;
using Privacy::ConsentStatus;

class Consents : public CoreService<Privacy::IConsentService> {
public:
    static inline engine::Static<ConsentStatus> status = ConsentStatus::Granted;

    // Sets the status before raising the event, so that a listener that calls GetConsents from its
    // handler already reads the new one.
    static void Answer(ConsentStatus now) {
        status = now;
        Core::GetService<Consents>()->ConsentChanged.Raise(Privacy::ConsentType::AdvertisingIdentifier);
    }

    // Whatever kind is asked for, the answer is one consent of that kind with the shared status.
    std::vector<Privacy::Consent> GetConsents(Privacy::ConsentType kind) const override { return {{kind, status}}; }
    ConsentStatus GetConsentStatus(const std::string&) const override { return {}; }
    bool DidAskForConsent(Privacy::ConsentType) const override { return false; }
    engine::Task<Privacy::ConsentViewResult> AskForConsentAsync(Privacy::ConsentType) override { return {}; }
    engine::Task<Privacy::ConsentViewResult> OpenConsentManagementAsync() override { return {}; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

/// The phone takes half a second to tell it.
class AdvertisingIds : public CoreService<AdvertisingId::IAdvertisingIdService> {
public:
    engine::Task<AdvertisingId::AdvertisingIdInfo> GetAdvertisingIdInfoAsync() override {
        co_await engine::Delay(500);
        co_return AdvertisingId::AdvertisingIdInfo{true, "phone-id"};
    }
    ConsentStatus GetCachedConsentStatus() const override { return {}; }

protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

/// Only tells the advertising id.
class IdleCrossPromoService : public CrossPromoService {
public:
    void Initialize() override {}
    void Deinitialize() override {}
};

/// Keeps what it is given.
struct AdUnitController : IAdUnitController {
    std::vector<WaterfallEntry> entries;
    // Counts the calls, because a second filling with equal entries would not show in `entries`.
    int fillings = 0;

    bool IsAvailable() const override { return true; }
    void Initialize() override {}
    void Deinitialize() override {}
    std::shared_ptr<IAd> GetAdForPlacement(const std::string&) override { return nullptr; }
    void SetWaterfallsData(std::vector<WaterfallEntry> given) override {
        entries = std::move(given);
        ++fillings;
    }
    bool IsAdAvailableForPlacement(const std::string&) override { return false; }
    void AdvanceQueue(const std::string&) override {}
};

inline const std::string ServerUrl = CrossPromoWaterfallSourceConfigNode::ProductionServerUrl;

struct Units {
    std::map<AdUnit, std::shared_ptr<AdUnitController>> controllers;

    AdUnitController& operator[](AdUnit adUnit) {
        auto& controller = controllers[adUnit];
        // The map makes a null pointer for a unit it has not seen. Filling it here lets a test
        // look at a unit that was never served and find no entries.
        if (!controller) controller = std::make_shared<AdUnitController>();
        return *controller;
    }
    IWaterfallsSource::GetAdController Getter() {
        // The left side of the comma only makes sure that the controller exists; the right side
        // returns its shared pointer. The function holds a plain pointer to this Units, which must
        // therefore outlive every use of it.
        return [this](AdUnit adUnit) { return (*this)[adUnit], controllers[adUnit]; };
    }
};

inline void StartSdk(const std::string& settings = "") {
    BringOwnNeighbours("sdk_crosspromo_waterfall");
    // The settings go in as raw text between the braces, so they have to be the inside of a JSON
    // object, such as "bannerHtmlContainer": "frame". Empty settings give an empty object.
    engine::Resources::Provide("Core/config.json", R"({"CrossPromoWaterfallSourceConfigNode": {)" + settings + "}}");
    Core::IsInitialized();
}

/// The server's answer with one app for a unit.
inline std::string Reply(const std::string& adUnit, const std::string& item, const std::string& more = "") {
    // `item` may be several objects parted by commas. `more` lands behind the queue's closing
    // bracket, inside the same unit's object, so it has to begin with a comma.
    return R"({"productId": "com.demo.game", "waterfallId": "w1", "queues": [{"adUnit": ")" + adUnit +
           R"(", "queue": [)" + item + "]" + more + "}]}";
}

inline const std::string SquareItem =
    R"({"productName": "Promoted", "assets": [{"url": "https://files.example.org/a.mp4", "adUnitFormat": "hdEmbeddedFormat"}],
        "clickTargets": {"googlePlay": {"bundleId": "com.demo.promoted"}}})";

}  // namespace Waterfalls
