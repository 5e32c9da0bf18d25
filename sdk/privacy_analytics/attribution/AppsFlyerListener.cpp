/*
 * Creates the listener's scene object and turns the provider's deep link response into a
 * DeepLinkResult. Make has the object kept across scenes before adding the component. Read lets no
 * InvalidJsonFormatException out, so the listener can raise its event for malformed text too.
 */
#include "sdk/privacy_analytics/attribution/AppsFlyerListener.h"

#include "engine/core/Describe.h"
#include "engine/scene/Scenes.h"
#include "sdk/foundation/config/Json.h"

using Quorvane::Serialization::Json::InvalidJsonFormatException;
using Quorvane::Serialization::Json::Json;

namespace Quorvane::Attribution::AppsFlyer {

AppsFlyerListener* AppsFlyerListener::Make() {
    engine::SceneObject* object = engine::SceneObject::Create("AppsFlyerListener");
    engine::Scenes::Keep(object);
    return object->Add<AppsFlyerListener>();
}

DeepLinkResult DeepLinkResult::Read(const std::string& response) {
    // This error text stands unless the response brings its own. It remains even in a Found
    // result, where OnDeepLink does not read it.
    DeepLinkResult result{.error = "UNEXPECTED"};
    try {
        const auto tree = Json::GetPropertyTreeFromJson(response);
        const auto status = tree->GetProperty("status");
        // Matching is exact and case-sensitive; another or absent status leaves the default in
        // place.
        if (status && status->Value() == "FOUND") result.status = DeepLinkStatus::Found;
        if (status && status->Value() == "NOT_FOUND") result.status = DeepLinkStatus::NotFound;
        if (const auto link = tree->GetPropertyTree("deepLink"))
            result.deepLink = Json::DeserializeFromPropertyTree<IAttributionService::Data>(link);
        if (const auto error = tree->GetProperty("error")) result.error = error->Value();
    } catch (const InvalidJsonFormatException&) {
        // Stays an unexpected error.
    }
    return result;
}

DESCRIBE(AppsFlyerListener, engine::Component) {}

}  // namespace Quorvane::Attribution::AppsFlyer
