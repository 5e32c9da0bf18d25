#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Containers.h"

namespace engine {

/// Hears where an install came from; implemented by a component. Everything is text as the service sends it.
class AttributionReceiver {
public:
    virtual ~AttributionReceiver() = default;
    virtual void OnConversionSuccess(const std::string& json) = 0;
    virtual void OnConversionFailure(const std::string& error) = 0;
    virtual void OnAppOpenSuccess(const std::string& json) = 0;
    virtual void OnAppOpenFailure(const std::string& error) = 0;
    virtual void OnDeepLink(const std::string& response) = 0;
};

struct AdRevenueRecord {
    std::string network;
    int mediation = 0;  ///< the service's number of the mediating network
    std::string currency;
    double revenue = 0;
};

/// The outside service that tells which campaign an install came from.
class Attribution {
public:
    using Texts = Map<std::string, std::string>;

    /// The receiver is an engine object; it hears nothing once it is destroyed.
    static void Init(const std::string& devKey, const std::string& storeId, AttributionReceiver* receiver);
    static void SetCustomerId(const std::string& id);
    static void SubscribeDeepLinks();
    static void SetDebug(bool on);
    /// Takes the player's choice from the device's consent text.
    static void ReadConsentText(bool on);
    static void SetAdditionalData(const Texts& data);
    static void SetInviteLink(const std::string& id);
    /// Partners that get no data; "all" is everyone.
    static void SetPartnerFilter(const std::vector<std::string>& partners);
    /// The receiver hears about the conversion 200 ms later.
    static void Start();
    static void SendEvent(const std::string& name, const std::optional<Texts>& values = {});
    static void LogAdRevenue(const AdRevenueRecord& record, const Texts& values);
    static void SetUninstallToken(const std::string& token);
    /// Always readable.
    static std::string DeviceId();

    /// How the service answers; a test changes it until the next new phone.
    struct Answers {
        std::string deviceId = "demo-device-1";
        std::string conversion = R"({"af_status":"Organic"})";
        std::string conversionError;  ///< not empty: reported in place of a conversion
    };
    static Answers answers;
};

}  // namespace engine
