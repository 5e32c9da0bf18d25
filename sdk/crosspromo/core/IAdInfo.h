/*
 * Lets code that handles clicks and impressions read an ad's ids and addresses and mark what has
 * happened to it, without knowing the concrete type. Most texts come back as references into the
 * object, so they must not outlive it, while the address lists are returned by value.
 */
#pragma once
#include <set>
#include <string>
#include <vector>

#include "sdk/crosspromo/core/ITrackingEvents.h"

namespace Quorvane::CrossPromo {

/// What clicks and impressions need to know of a shown ad.
class IAdInfo {
public:
    virtual ~IAdInfo() = default;

    // Can be changed even through a const info. DisplayedAdInfo shares this set between its
    // copies, unlike the flags below.
    virtual std::set<std::string>& AlreadyClickedSplit() const = 0;  ///< apps of a page with several
    virtual bool IsInstalled() const = 0;
    virtual void SetIsInstalled(bool isInstalled) = 0;
    virtual const std::string& WebUrl() const = 0;
    virtual const std::string& StoreUrl() const = 0;
    virtual std::vector<std::string> Clicks() const = 0;  ///< addresses ready to be called
    virtual std::vector<std::string> Impressions() const = 0;
    virtual bool AlreadyClicked() const = 0;
    virtual void SetAlreadyClicked(bool alreadyClicked) = 0;
    // The caller doesn't own it: DisplayedAdInfo returns the bare pointer of a shared one, so keep
    // the info while using it.
    virtual ITrackingEvents* TrackingEvents() const = 0;  ///< may be null
    virtual const std::string& PlacementIdentifier() const = 0;
    virtual const std::string& AppStoreId() const = 0;
    virtual const std::string& SchemaUri() const = 0;
    virtual void SetSchemaUri(const std::string& schemaUri) = 0;
    virtual bool AlreadyImpressed() const = 0;
    virtual void SetAlreadyImpressed(bool alreadyImpressed) = 0;
    virtual const std::string& PromotedAppId() const = 0;
    virtual const std::string& BundleId() const = 0;
    virtual const std::string& VendorBundleId() const = 0;
    virtual const std::string& UtmSource() const = 0;
    virtual const std::string& AppStoreProductPageId() const = 0;
    virtual const std::string& DirectClickLink() const = 0;
    virtual const std::string& Deeplink() const = 0;
};

}  // namespace Quorvane::CrossPromo
