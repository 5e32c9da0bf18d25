#pragma once
#include <optional>
#include <string>

#include "engine/core/Containers.h"
#include "engine/core/Event.h"
#include "engine/core/Values.h"
#include "sdk/foundation/core/ICoreService.h"
#include "sdk/privacy_analytics/attribution/AdRevenueMediation.h"

namespace Quorvane::Attribution {

enum class ConversionStatus { Unspecified, Received, Failed };
enum class DeepLinkStatus { Unspecified, Found, NotFound, Error };

/// Tells which campaign an install came from, and the campaign what the player does. Main thread only.
class IAttributionService : public ICoreService {
public:
    using Data = engine::Map<std::string, engine::Value>;
    using Texts = engine::Map<std::string, std::string>;

    engine::Event<Data> ConversionDataReceived;
    engine::Event<std::string> ConversionDataFailed;
    engine::Event<Data> DeepLinkDataReceived;
    engine::Event<std::string> DeepLinkDataFailed;
    engine::Event<> AttributionProviderStarted;  ///< at most once in a run

    virtual ConversionStatus ConversionDataStatus() const = 0;
    virtual bool IsAttributionProviderStarted() const = 0;
    virtual std::string UniqueDeviceId() const = 0;
    /// Under the provider's own keys: "af_status", "media_source", "campaign", "af_ad".
    virtual std::optional<Data> ConversionData() const = 0;
    virtual DeepLinkStatus DeepLinkDataStatus() const = 0;
    virtual std::optional<Data> DeepLinkData() const = 0;

    /// Starts once the consents are known; harmless when it has started.
    virtual void StartAttributionProvider() = 0;
    virtual void SetCustomUserId(const std::string& customerUserId) = 0;
    virtual void SendEvent(const std::string& eventName, const std::optional<Texts>& parameters = {}) = 0;
    virtual void TrackPurchase(double revenue, const std::string& currency, const std::string& contentId) = 0;
    virtual void TrackCustomPurchase(double revenue, const std::string& currency, const std::string& contentId,
                                     const std::string& purchaseSource) = 0;
    virtual void LogAdRevenue(const std::string& monetizationNetwork, AdRevenueMediation mediation, double revenue,
                              const std::string& revenueCurrency, const Texts& revenueParameters) = 0;
    virtual void SetAdditionalData(const Texts& additionalData) = 0;
};

}  // namespace Quorvane::Attribution
