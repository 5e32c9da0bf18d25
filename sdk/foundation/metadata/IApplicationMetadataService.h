#pragma once
#include <string>

#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Metadata {

/// Facts about the app: its identifier in the store and the addresses of its documents.
class IApplicationMetadataService : public ICoreService {
public:
    virtual const std::string& StoreApplicationIdentifier() const = 0;
    virtual std::string GetPrivacyPolicyUrl(bool shouldGetMobileView = false) = 0;
    virtual std::string GetTermsOfServiceUrl(bool shouldGetMobileView = false) = 0;
};

}  // namespace Quorvane::Metadata
