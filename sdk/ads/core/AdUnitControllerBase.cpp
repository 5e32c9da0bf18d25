/*
 * Builds the unit's list of providers and answers questions about their state. Initialize() gets
 * the settings and providers through GetProviders(), where FilterProviderTypes() removes unwanted
 * dummy and mediation classes, then stores the list with a selector and may start the first
 * preparation. Preparing and showing work on that list and on currentProvider, which is changed
 * through SetCurrentProvider(). Deinitialize() empties the list and stops further preparations.
 */
#include "sdk/ads/core/AdUnitControllerBase.h"

#include "engine/core/Describe.h"
#include "sdk/ads/core/AdResultTypeAttribute.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/AdvertisementsService.h"
#include "sdk/ads/core/ClassName.h"
#include "sdk/ads/core/ICrossPromoProvider.h"
#include "sdk/ads/core/ProviderCapabilities.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/logging/Log.h"

using engine::Type;
using engine::Types;
using Quorvane::Advertisements::Configuration::AdvertisementsConfigNode;

/// The unit and its providers.
namespace Quorvane::Advertisements {

AdState AdUnitControllerBase::State() const {
    return currentProvider ? currentProvider->State() : AdState::Default;
}

// The flag covers the time between the call to the provider and its first state. The state is
// asked too, in case the provider is on screen while the flag is down.
bool AdUnitControllerBase::IsOnScreen() const {
    return isCurrentlyShowing || State() == AdState::WillShow || State() == AdState::Showing;
}

bool AdUnitControllerBase::IsReady() const {
    if (currentProvider && currentProvider->IsReady()) return true;
    // Any provider will do, not just the current one: Show() then runs an immediate selection that
    // can pick it. So true doesn't mean that Prepare() has finished.
    if (std::ranges::any_of(providers, [](const auto& provider) { return provider->IsReady(); })) return true;
    Log::InfoFormat("[{0}] isReady returning false, as no provider is ready (current provider: {1})", GetType().name,
                    ClassName(currentProvider));
    return false;
}

bool AdUnitControllerBase::IsProviderReady(const Type& providerType, bool includeDerivedTypes) const {
    return AdvertisementsExtensions::IsProviderReady(this, &providerType, includeDerivedTypes);
}

bool AdUnitControllerBase::DebugProviderStateChanges() {
    return AdvertisementsExtensions::ConfigNode()->debugProviderStateChanges;
}

void AdUnitControllerBase::SetCurrentProvider(std::shared_ptr<IAdUnitProvider> provider) {
    // Logging has to come before the move, which empties the parameter. States are not subscribed
    // here: that is up to ListenTo().
    if (provider != currentProvider && DebugProviderStateChanges()) {
        if (provider)
            Log::InfoFormat("[{0}] Changing current provider to {1} isReady={2}", GetType().name, ClassName(provider),
                            provider->IsReady());
        else
            Log::InfoFormat("[{0}] Changing current provider to null", GetType().name);
    }
    currentProvider = std::move(provider);
}

void AdUnitControllerBase::Initialize() {
    // Must run before the other Initialize(), since GetProviders() also sets prepareOnInitialize,
    // which that one reads.
    AdUnitProviders found = GetProviders();
    auto* service = Core::GetService<AdvertisementsService>();
    Initialize(std::move(found), service ? service->GetSelector(AdResultType()) : nullptr);
}

void AdUnitControllerBase::Initialize(AdUnitProviders suppliedProviders, std::shared_ptr<ISelector> selector) {
    // Supplied providers aren't initialized here; that is up to the caller, as GetProviders() does
    // it for its own.
    providers = std::move(suppliedProviders);
    currentSelector = std::move(selector);
    if (!currentSelector)
        Log::ErrorFormat("[Advertisements:{0}:Initialize] Selector returned from service was null.", GetType().name);
    else if (prepareOnInitialize)
        StartPreparing("initialPlacement");
}

void AdUnitControllerBase::Deinitialize() {
    for (const auto& provider : providers) provider->Deinitialize();
    // With the list empty, a later PrepareInternal() stops before it replaces the cancel source,
    // and HandlePrepareFailed() plans no retry.
    providers.clear();
    CancelPreparing();
    // CancelPreparing() has nothing to mark when no preparation has made a source yet, so
    // RunDelayedExecutions() needs this flag as well.
    prepareOnFinished = false;
}

AdUnitProviders AdUnitControllerBase::GetProviders() {
    const auto config = AdvertisementsExtensions::ConfigNode();
    const auto settings = config->GetConfigForAdUnit(AdResultType());
    prepareOnInitialize = settings.autoPrepare;
    prepareOnFinished = settings.AutoPrepareOnFinished();
    retryPrepareOnFailed = settings.autoRetryOnPrepareFailed;

    auto types = Utility::ReflectionUtility::GetInheritingTypes(Types::Of<IAdUnitProvider>());
    std::erase_if(types, [&](const Type* type) { return AdResultTypeAttribute::Find(*type) != &AdResultType(); });

    AdUnitProviders made;
    for (const Type* type :
         FilterProviderTypes(std::move(types), *config, AdResultType(), config->useDummyProvidersOnDevice)) {
        // One try per class: a provider that fails to be made or initialized is left out and the
        // rest still load.
        try {
            if (const auto provider = type->Create<IAdUnitProvider>()) {
                provider->Initialize();
                made.push_back(provider);
            }
        } catch (const std::exception& error) {
            Log::ErrorFormat("[{0}] Exception when initializing provider {1} {2}", GetType().name, type->name,
                             error.what());
        }
    }
    return made;
}

// A dummy counts as mediation unless it is also a cross-promo or bidding provider, so a configured
// source filters it like a real mediation class.
bool AdUnitControllerBase::IsMediationProviderType(const Type& type) {
    const bool standsInForMediation =
        type.Is<IDummyProvider>() && !type.Is<ICrossPromoProvider>() && !type.Is<IBiddingProvider>();
    return type.Is<IMediationProvider>() || standsInForMediation;
}

/// The class that the configured source names for this kind of ad; null without a usable one.
static const Type* FindMediationProviderType(const AdvertisementsConfigNode& config, const Type& adResultType) {
    const Type* source = config.GetMediationProviderSourceType();
    if (!source) {
        Log::ErrorFormat(
            "[Advertisements:GetProviders] Mediation provider source '{0}' could not be resolved for {1}. "
            "Only non-mediation providers will be loaded.",
            config.mediationProviderSource, adResultType.name);
        return nullptr;
    }
    const Type* provider = config.GetMediationProviderTypeForAdUnit(adResultType);
    if (!provider) {
        Log::WarningFormat(
            "[Advertisements:GetProviders] Mediation provider source '{0}' does not provide a mediation "
            "provider for {1}. Only non-mediation providers will be loaded.",
            source->fullName, adResultType.name);
        return nullptr;
    }
    const Type& contract = Types::Of<IAdUnitProvider>();
    if (provider->Is(contract) && AdResultTypeAttribute::Find(*provider) == &adResultType) return provider;
    Log::ErrorFormat(
        "[Advertisements:GetProviders] Provider type '{0}' returned by mediation source '{1}' is not "
        "assignable to {2}<{3}>. Only non-mediation providers will be loaded.",
        provider->fullName, source->fullName, contract.fullName, adResultType.name);
    return nullptr;
}

// Take mediation classes A and B and a cross-promo class C, none of them dummies. A source that
// names A leaves A and C; a source that names nothing usable leaves C alone; with no source
// configured all three stay.
std::vector<const Type*> AdUnitControllerBase::FilterProviderTypes(std::vector<const Type*> providerTypes,
                                                                   const AdvertisementsConfigNode& config,
                                                                   const Type& adResultType, bool useDummyProviders) {
    const bool hasSource = config.HasExplicitMediationProviderSource();
    // Some ads come from the maker's own apps only: no mediation is missing there.
    const bool isMediated =
        std::ranges::any_of(providerTypes, [](const Type* type) { return IsMediationProviderType(*type); });
    // Asked only when the list holds a mediation class, so that units without one don't log a
    // missing source.
    const Type* chosen = hasSource && isMediated ? FindMediationProviderType(config, adResultType) : nullptr;
    if (!hasSource && isMediated)
        Log::InfoFormat(
            "[Advertisements:GetProviders] No mediation provider source configured for {0}; using legacy "
            "implicit mediation provider loading.",
            adResultType.name);

    std::erase_if(providerTypes, [&](const Type* type) {
        // Dummies go first, whatever the source says. When they are allowed and a source is set,
        // one that counts as mediation must still be the chosen class or derive from it.
        if (type->Is<IDummyProvider>() && !useDummyProviders) return true;
        return hasSource && IsMediationProviderType(*type) && !(chosen && type->Is(*chosen));
    });
    return providerTypes;
}

DESCRIBE(AdUnitControllerBase) {}

}  // namespace Quorvane::Advertisements
