/*
 * Builds a short list of key and text pairs that tell which ad, attribution and cross-promotion
 * modules are installed, with the versions looked up in CoreModuleInfo. Small static helpers make
 * the texts, and GetAdditionalData joins them in a fixed order for the coroutine in the header to
 * return.
 */
#include "sdk/privacy_analytics/business_logic/BusinessLogicAttributionAdditionalDataSource.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/core/CoreModuleInfo.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/business_logic/MainMediation.h"

using Quorvane::ModuleInfo::CoreModuleInfo;

namespace Quorvane::BusinessLogic {

using Source = BusinessLogicAttributionAdditionalDataSource;

/// Empty for a module that is not there.
static std::string VersionOf(const std::string& moduleId) {
    const std::string* version = CoreModuleInfo::Versions().Find(moduleId);
    return version ? *version : "";
}

// The main mediation wins if both modules are there: its version 1.2.3 gives "1.2.3 IS". Without
// it the text ends in " AL", and is just that if applovin_max is missing too.
static std::string DescribeAds() {
    return CoreModuleInfo::HasKey(MainMediationModuleId) ? VersionOf(MainMediationModuleId) + " IS"
                                                         : VersionOf("applovin_max") + " AL";
}

/// With a code of what selects between mediation and cross-promotion.
static std::string DescribeCrossPromotion() {
    const char* selector = CoreModuleInfo::HasKey("tqsdk_selector")                    ? "tq"
                           : CoreModuleInfo::HasKey("advertisements_pattern_selector") ? "pt"
                                                                                       : "-";
    // A missing module gives "-" here instead of VersionOf's empty text, so the result keeps its
    // two parts: "2.0 pt", or "- -" with none of the three modules.
    const std::string version = CoreModuleInfo::HasKey("cross_promotion") ? VersionOf("cross_promotion") : "-";
    return version + " " + selector;
}

Source::AdditionalData Source::GetAdditionalData() {
    constexpr const char *className = "BusinessLogicAttributionAdditionalDataSource",
                         *operation = "GetAdditionalDataAsync";
    AdditionalData data;
    try {
        data.emplace_back("ads", DescribeAds());
        data.emplace_back("af", VersionOf("appsflyer_sdk"));
        data.emplace_back("cp", DescribeCrossPromotion());
        // Logs the pair added last, so "cp" has to stay directly before this line.
        Log::InfoFormat("{0} :: {1} :: cp :: {2}", className, operation, data.back().second);
    } catch (const std::exception& error) {
        // Pairs added before the exception stay in the list and are still returned.
        Log::ErrorFormat("{0} :: {1} :: Error while sending AppsFlyer Additional Metadata.\n{2}", className, operation,
                         error.what());
    }
    return data;
}

DESCRIBE(BusinessLogicAttributionAdditionalDataSource, Attribution::IAttributionAdditionalDataSource) {}

}  // namespace Quorvane::BusinessLogic
