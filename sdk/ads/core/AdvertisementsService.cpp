/*
 * Creates, keeps and stops one controller for each kind of ad that has a controller class, and
 * makes selectors from the settings. `Initialize` makes sure there are settings entries, finds the
 * result types and hands them one by one to `AddUnit`; `GetAdUnitController` triggers this if
 * there is no list yet. The list outlives `Deinitialize`, so a stopped service still hands out its
 * controllers and does not build new ones.
 */
#include "sdk/ads/core/AdvertisementsService.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/logging/Log.h"

using engine::Type;
using engine::Types;
using Quorvane::Advertisements::Configuration::AdvertisementsConfigNode;
using Quorvane::Utility::ReflectionUtility;

namespace Quorvane::Advertisements {

static std::vector<const Type*> FindControllerTypes(const Type& adResultType) {
    auto found = ReflectionUtility::GetInheritingTypes(Types::Of<AdUnitControllerBase>());
    // Keeps the controller classes whose mark names exactly this result type, compared by address;
    // a controller for a related type does not count.
    std::erase_if(found, [&](const Type* type) { return AdResultTypeAttribute::Find(*type) != &adResultType; });
    return found;
}

std::vector<const Type*> AdvertisementsService::GetAdResultTypes() {
    auto found = ReflectionUtility::GetInheritingTypes(Types::Of<IAdResult>(), true, true);
    // Result types without a controller class are dropped here, and `CreateControllerFor` relies
    // on that.
    std::erase_if(found, [](const Type* type) { return !type->isInterface || FindControllerTypes(*type).empty(); });
    return found;
}

static std::shared_ptr<AdUnitControllerBase> CreateControllerFor(const Type& adResultType) {
    const auto types = FindControllerTypes(adResultType);
    if (types.size() > 1)
        Log::InfoFormat("[AdvertisementsService:Initialize] Multiple controller types found for {0},",
                        adResultType.name);
    // `front` needs a non-empty list, which holds because `Initialize` passes on types from
    // `GetAdResultTypes`. With several classes the first one found is used.
    auto controller = types.front()->Create<AdUnitControllerBase>();
    if (!controller)
        Log::InfoFormat("[AdvertisementsService:Initialize] Failed creating an instance of AdUnitController<{0}>",
                        adResultType.name);
    return controller;
}

void AdvertisementsService::Initialize() {
    // The flag is not reset by `Deinitialize`, so starting again after a stop does nothing.
    if (isInitialized) return;
    const auto config = AdvertisementsExtensions::ConfigNode();
    // Defaults are created just for an empty list. In a partly filled one a missing unit stays
    // missing: it still gets a controller, but `GetSelector` throws for it.
    if (config->adUnitConfigs.empty()) {
        Log::Info("[AdvertisementsService] No ad unit configurations found, creating defaults");
        config->InitializeTypes();
    }
    // The list must exist before the first controller starts. A controller that asks for another
    // unit during its own start then searches what is there so far, instead of starting the
    // service a second time.
    units.emplace();
    for (const Type* adResultType : GetAdResultTypes()) AddUnit(*adResultType);
    // Not reached when a controller's start throws. The list remains, so `GetAdUnitController`
    // will not start again by itself, while another `Initialize` begins with an empty list.
    isInitialized = true;
    if (auto* host = Core::HostComponent())
        host->ApplicationQuit().Subscribe(this, &AdvertisementsService::Deinitialize);
}

void AdvertisementsService::AddUnit(const Type& adResultType) {
    if (const auto controller = CreateControllerFor(adResultType)) {
        // Added before its start, so the controller can already be found while it initializes.
        units->push_back({&adResultType, controller});
        controller->Initialize();
    } else {
        Log::InfoFormat("[AdvertisementsService] Controller not created for {0}", adResultType.fullName);
    }
    if (units->empty()) Log::Info("[AdvertisementsService] No suitable providers found");
}

void AdvertisementsService::Deinitialize() {
    // Without a first start there is nothing to stop.
    if (!units) return;
    for (const Unit& unit : *units) unit.controller->Deinitialize();
}

IAdUnitControllerBase* AdvertisementsService::GetAdUnitController(const Type& adResultType) {
    // Asks for the list and not for `isInitialized`, which is still false while the controllers
    // are starting. The returned pointer is not owned by the caller.
    if (!units) Initialize();
    const auto found = std::ranges::find(*units, &adResultType, &Unit::adResultType);
    if (found != units->end()) return found->controller.get();
    Log::InfoFormat(
        "[AdvertisementsService:GetAdUnitController] could not find an instance of controller for result type {0}",
        adResultType.name);
    return nullptr;
}

std::shared_ptr<ISelector> AdvertisementsService::GetSelector(const Type& adResultType) {
    // The exceptions for a missing entry or an empty selector name pass through to the caller; an
    // unresolved class comes back as null and ends in the exception below.
    const Type* type = AdvertisementsExtensions::ConfigNode()->GetSelectorTypeForAdUnit(adResultType);
    if (!type) Log::ErrorFormat("[Advertisements:GetSelector] NO SELECTOR TYPE FOUND for {0}.", adResultType.name);
    const auto selector = type ? type->Create<ISelector>() : nullptr;
    if (!selector)
        throw std::runtime_error(engine::Format(
            "[AdvertisementsService:GetSelector] Failed creating selector instance of '{0}'. Please ensure selector "
            "type is set to {1}",
            type ? type->fullName : "", AdvertisementsConfigNode::PatternSelectorTypeName));
    // Set after creation, so the selector's constructor cannot know its kind of ad yet.
    selector->AdResultType = &adResultType;
    return selector;
}

void AdvertisementsService::TellFullscreenAdShown(bool isShown) {
    try {
        // An exception from a subscriber ends here with a log line, so it does not reach the code
        // that raised the ad event. The controllers have been told before.
        FullscreenAdShown.RaiseOrThrow(isShown);
    } catch (const std::exception& error) {
        Log::ErrorFormat("[AdvertisementsService:FullscreenAdShown] Exception while invoking event {0}.", error.what());
    }
}

DESCRIBE(IAdvertisementsService, ICoreService) {
    IS_INTERFACE;
}
DESCRIBE(AdvertisementsService, IAdvertisementsService) {
    MARK(RequiredServicesAttribute());
    // The services are named by strings, so renaming one of them means changing this list as well.
    MARK(InitializeAfterServicesAttribute{
        "Quorvane.Engine.IHostComponentService", "Quorvane.Attribution.IAttributionService",
        "Quorvane.Privacy.IConsentService", "Quorvane.BusinessLogic.IBusinessLogicService",
        "Quorvane.Advertisements.UserJourney.IUserJourneyService"});
}

}  // namespace Quorvane::Advertisements
