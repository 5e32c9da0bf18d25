/*
 * Turns the provider's raw install and deep link reports into stored data, a status and an event.
 * The lifecycle controller subscribes these handlers to the listener's events. Each handler
 * updates the static fields first and raises its event last, so a subscriber who asks the
 * controller during the event reads the new state. Because the fields are static, the values
 * outlast a single controller.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerAttributionDataController.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/logging/Log.h"

using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::Attribution::AppsFlyer {

static constexpr const char* AttributionDataName = "AppsFlyerAttributionDataController";

static IAttributionService::Data ParseObject(const std::string& text) {
    const size_t start = text.find_first_not_of(" \t\r\n");
    // Blank text makes the search return npos, which must be ruled out before indexing. Text such
    // as `[1]` or `null` is refused here too, before it is deserialized.
    if (start == std::string::npos || text[start] != '{')
        throw InvalidJsonFormatException("The conversion data is not a JSON object.");
    return Json::DeserializeFromString<IAttributionService::Data>(text);
}

void AppsFlyerAttributionDataController::OnConversionDataSuccess(const std::string& text) {
    Log::InfoFormat("{0} :: {1} :: conversionData={2}", AttributionDataName, "OnConversionDataSuccess", text);
    try {
        conversionData = ParseObject(text);
    } catch (const std::exception& error) {
        Log::WarningFormat("{0} :: {1} :: Exception while parsing conversion data={2}", AttributionDataName,
                           "OnConversionDataSuccess", error.what());
        // Data from an earlier success must not stand beside a Failed status.
        conversionData = std::nullopt;
        conversionDataStatus = ConversionStatus::Failed;
        return events.ConversionDataFailed.Raise(error.what());
    }
    conversionDataStatus = ConversionStatus::Received;
    events.ConversionDataReceived.Raise(*conversionData);
}

void AppsFlyerAttributionDataController::OnConversionDataFail(const std::string& error) {
    Log::InfoFormat("{0} :: {1} :: error={2}", AttributionDataName, "OnConversionDataFail", error);
    conversionDataStatus = ConversionStatus::Failed;
    events.ConversionDataFailed.Raise(error);
}

void AppsFlyerAttributionDataController::OnDeepLink(const DeepLinkResult& result) {
    // The status follows each result, but deepLinkData changes only on Found, so an earlier link
    // stays readable after a later miss or error.
    deepLinkDataStatus = result.status;
    switch (result.status) {
        case DeepLinkStatus::Found:
            deepLinkData = result.deepLink;
            return events.DeepLinkDataReceived.Raise(result.deepLink);
        case DeepLinkStatus::NotFound:
            return events.DeepLinkDataFailed.Raise("Deep link not found");
        default:
            return events.DeepLinkDataFailed.Raise("Deep link Error:  " + result.error);
    }
}

}  // namespace Quorvane::Attribution::AppsFlyer
