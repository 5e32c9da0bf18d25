/*
 * Checks how the metadata service picks its privacy and terms addresses: from the localized entry
 * that fits the language of the device locale, else from the general pair. The test writes a
 * locale into the device facts and runs SystemLocaleProvider::Initialize before it asks, so one
 * service object gives different answers from case to case.
 */
#include "sdk/foundation/metadata/ApplicationMetadataService.h"

#include <gtest/gtest.h>

#include "engine/device/Device.h"
#include "engine/storage/Resources.h"
#include "sdk/foundation/metadata/SystemLocaleProvider.h"

using namespace engine;
using namespace Quorvane::Metadata;

TEST(ApplicationMetadata, ChoosesTheDocumentsByTheSystemsLanguage) {
    Resources::Provide("Core/config.json", R"({"servicesFacade":{"initializeCoreAutomatically":false},
        "core_applicationMetadata":{"privacyPolicyUrl":"all/privacy","termsOfServiceUrl":"all/terms","localizedUrls":[
            {"isoLanguageCode":"en","privacyPolicyUrl":"en/privacy","termsOfServiceUrl":"en/terms"},
            {"isoLanguageCode":"PL","privacyPolicyUrl":"pl/privacy","termsOfServiceUrl":"pl/terms"}]}})");
    ApplicationMetadataService service;
    service.Initialize();
    EXPECT_EQ(service.StoreApplicationIdentifier(), Device::facts.packageId);
    EXPECT_EQ(service.GetPrivacyPolicyUrl(false), "all/privacy") << "before the language is known";

    // "pl" finds the entry written "PL", so letter case doesn't matter; "de" has no entry and gets
    // the general address; "en" has no region part, so its region is empty.
    const struct {
        const char *locale, *privacy, *region;
    } cases[] = {{"pl-PL", "pl/privacy", "PL"}, {"de-AT", "all/privacy", "AT"}, {"en", "en/privacy", ""}};
    for (const auto& one : cases) {
        SCOPED_TRACE(one.locale);
        Device::facts.locale = one.locale;
        SystemLocaleProvider::Initialize();
        EXPECT_EQ(service.GetPrivacyPolicyUrl(false), one.privacy);
        EXPECT_EQ(SystemLocaleProvider::RegionInfo(), one.region);
    }
    // The language is still "en" from the last case, so this check depends on the order of the
    // table.
    EXPECT_EQ(service.GetTermsOfServiceUrl(true), "en/terms?layout=mobile");
}
