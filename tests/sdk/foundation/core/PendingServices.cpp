/*
 * Supplies a minimal localization service, with its service descriptions, only while the
 * preprocessor can't find the header of the real one. The service starts and stops at once, has no
 * active language and answers each key with the key itself. The descriptions give the interface a
 * configuration key with a default type name.
 */
#include "engine/core/Describe.h"
#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/localization/ILocalizationService.h"

/// Stand-ins for the services that are still being written; each goes when its header is there.
namespace Quorvane {

using Initialization::ServiceIdentifyingTypeAttribute;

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
    // This concerns order alone: the list of required services above is empty.
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService"});
}
}  // namespace Localization
#endif

}  // namespace Quorvane
