/*
 * Keeps the identifier and the configuration that the address getters read, both filled in by
 * OnInitialize.
 */
#pragma once
#include <memory>

#include "sdk/foundation/core/CoreService.h"
#include "sdk/foundation/metadata/ApplicationMetadataConfigNode.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"

namespace Quorvane::Metadata {

/// Chooses the documents by the language of the phone's system.
class ApplicationMetadataService : public CoreService<IApplicationMetadataService> {
public:
    static constexpr const char* MobileViewUrlSuffix = "?layout=mobile";

    const std::string& StoreApplicationIdentifier() const override { return storeApplicationIdentifier; }
    std::string GetPrivacyPolicyUrl(bool shouldGetMobileView) override;
    std::string GetTermsOfServiceUrl(bool shouldGetMobileView) override;

protected:
    void OnInitialize() override;
    void OnDeinitialize() override {}

private:
    // Null when no entry fits. Otherwise it points into the list inside config, so it must not be
    // kept across a change of that list.
    const Configuration::LocalizedPrivacyPolicyUrls* FindLocalizedUrls() const;

    // Empty until OnInitialize.
    std::string storeApplicationIdentifier;
    // Starts as a default node because the getters dereference it without a check, even before
    // OnInitialize.
    std::shared_ptr<Configuration::ApplicationMetadataConfigNode> config =
        std::make_shared<Configuration::ApplicationMetadataConfigNode>();
};

}  // namespace Quorvane::Metadata
