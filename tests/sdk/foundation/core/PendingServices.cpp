#include "engine/core/Describe.h"
#include "sdk/foundation/assets/IApplicationMetadataService.h"
#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/localization/ILocalizationService.h"

/// Stand-ins for the services that are still being written; each goes when its header is there.
namespace Quorvane {

using Initialization::ServiceIdentifyingTypeAttribute;

#if !__has_include("sdk/foundation/assets/IAssetsService.h")
namespace Assets {
class IAssetsService : public ICoreService {};
class AssetsService : public CoreService<IAssetsService> {
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};
DESCRIBE(IAssetsService, ICoreService) {
    IS_INTERFACE;
    MARK(ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/assetsServiceType", "Quorvane.Assets.AssetsService"});
}
DESCRIBE(AssetsService, IAssetsService) { MARK(RequiredServicesAttribute{"Quorvane.Engine.IHostComponentService"}); }
}  // namespace Assets
#endif

#if !__has_include("sdk/foundation/assets/ApplicationMetadataService.h")
namespace Metadata {
class ApplicationMetadataService : public CoreService<IApplicationMetadataService> {
    void OnInitialize() override {}
    void OnDeinitialize() override {}
    const std::string& StoreApplicationIdentifier() const override { return none; }
    std::string GetPrivacyPolicyUrl(bool) override { return none; }
    std::string GetTermsOfServiceUrl(bool) override { return none; }
    std::string none;
};
DESCRIBE(IApplicationMetadataService, ICoreService) {
    IS_INTERFACE;
    MARK(ServiceIdentifyingTypeAttribute());
}
DESCRIBE(ApplicationMetadataService, IApplicationMetadataService) { MARK(RequiredServicesAttribute()); }
}  // namespace Metadata
#endif

#if !__has_include("sdk/foundation/localization/LocalizationService.h")
namespace Localization {
class LocalizationService : public AsyncCoreService<ILocalizationService> {
    void OnInitialize(std::function<void(bool)> callback) override { callback(true); }
    void OnDeinitialize(std::function<void()> callback) override { callback(); }
    ILanguage* ActiveLanguage() override { return nullptr; }
    std::string GetString(const std::string& key) override { return key; }
};
DESCRIBE(ILocalizationService, ICoreService) {
    IS_INTERFACE;
    MARK(ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/localizationServiceType",
                                 "Quorvane.Localization.LocalizationService"});
}
DESCRIBE(LocalizationService, ILocalizationService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService"});
}
}  // namespace Localization
#endif

}  // namespace Quorvane
