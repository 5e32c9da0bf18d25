/*
 * Settles which selector class serves an ad unit and where its mediation provider comes from,
 * turning class names from the settings into types. `InitializeTypes` looks up the pattern
 * selector, adds missing entries and corrects old ones; `OnValidate` repeats the locking step and
 * runs `InitializeTypes` first on a node that has not had it. `GetSelectorTypeForAdUnit` later
 * resolves the name that came out of this. Two file-wide flags are shared by all nodes, so the
 * checks that read them depend on which node set them last.
 */
#include "sdk/ads/core/AdvertisementsConfigNode.h"
#include "engine/core/Static.h"
#include "engine/text/Format.h"
#include "sdk/ads/core/AdvertisementsExtensions.h"
#include "sdk/ads/core/AdvertisementsService.h"
#include "sdk/ads/core/IMediationProviderSource.h"
#include "sdk/foundation/config/ReflectionUtility.h"
#include "sdk/foundation/logging/Log.h"

using engine::Format;
using engine::Static;
using engine::Type;

/// Which classes serve a unit.
namespace Quorvane::Advertisements::Configuration {

using UnitConfig = AdvertisementsAdUnitConfiguration;

// Stays false until a lookup succeeds, and until then no unit counts as locked. `InitializeTypes`
// can set it back to false, `OnValidate` can only raise it.
static Static<bool> patternSelectorAvailable = false;
// Kept outside the node because the static `IsSelectorLocked` has no node to ask.
static Static<bool> lockSelectorsEnabled = true;  // as the latest settings say

const Type* AdvertisementsConfigNode::FindType(std::string_view typeName) {
    // "Quorvane.Advertisements.Selectors.PatternSelector`1" is thus looked up without its last two
    // characters; a name without the ending passes unchanged.
    if (typeName.ends_with("`1")) typeName.remove_suffix(2);
    return Utility::ReflectionUtility::GetType(typeName);
}

bool AdvertisementsConfigNode::IsSelectorLocked(const std::string& adUnitResultType) {
    // Both flags must hold: locking without the pattern selector would force units onto a class
    // that cannot be found.
    return patternSelectorAvailable && lockSelectorsEnabled &&
           (adUnitResultType == "IBannerAdResult" || adUnitResultType == "IInterstitialAdResult" ||
            adUnitResultType == "IRewardedAdResult");
}

const char* AdvertisementsConfigNode::GetDefaultSelectorTypeNameFor(const std::string& adUnitResultType) {
    if (IsAppOpenAdUnit(adUnitResultType)) return AppOpenSelectorTypeName;
    return IsMoreGamesAdUnit(adUnitResultType) ? MoreGamesSelectorTypeName : PatternSelectorTypeName;
}

/// Neither of the kinds that have a selector of their own.
static bool IsOrdinary(const std::string& adUnitResultType) {
    // App open and more games units default to other selectors, so the pattern selector must not
    // be pushed on them.
    return !AdvertisementsConfigNode::IsAppOpenAdUnit(adUnitResultType) &&
           !AdvertisementsConfigNode::IsMoreGamesAdUnit(adUnitResultType);
}

bool AdvertisementsConfigNode::ShouldMigrateFirstReadySelector(const UnitConfig* config) {
    // Matches part of the name, so the namespace and the "`1" ending do not matter. An app open
    // unit is left alone, since a FirstReadySelector is its own default. Null gives false.
    return config && config->selectorType.find("FirstReadySelector") != std::string::npos &&
           IsOrdinary(config->adUnitResultType);
}

static const std::string& DisplayName(const UnitConfig& config) {
    return config.adUnitName.empty() ? config.adUnitResultType : config.adUnitName;
}

static void ForcePatternSelectorWhenLocked(UnitConfig& config) {
    // An empty name of a locked unit differs from the pattern selector too, so it is filled here
    // as well.
    if (!AdvertisementsConfigNode::IsSelectorLocked(config.adUnitResultType) ||
        config.selectorType == AdvertisementsConfigNode::PatternSelectorTypeName)
        return;
    Log::WarningFormat(
        "[AdvertisementsConfigNode] Selector for {0} is locked to PatternSelector. Resetting to default {1}.",
        DisplayName(config), AdvertisementsConfigNode::PatternSelectorTypeName);
    config.selectorType = AdvertisementsConfigNode::PatternSelectorTypeName;
}

static UnitConfig CreateUnitConfig(const Type& adResultType) {
    UnitConfig config;
    config.adUnitName = AdvertisementsExtensions::GetAdUnitName(adResultType);
    config.adUnitResultType = adResultType.name;
    config.selectorType = AdvertisementsConfigNode::GetDefaultSelectorTypeNameFor(adResultType.name);
    return config;
}

static void MoveOldSelectorOn(UnitConfig& config) {
    // One branch at most applies. Without the pattern selector a FirstReadySelector entry keeps
    // its name, as the replacement could not be resolved.
    if (patternSelectorAvailable && AdvertisementsConfigNode::ShouldMigrateFirstReadySelector(&config))
        config.selectorType = AdvertisementsConfigNode::PatternSelectorTypeName;
    else if (config.selectorType == "Quorvane.Advertisements.CrossPromoFirst`1")
        config.selectorType = "Quorvane.Advertisements.Selectors.CrossPromoFirstSelector`1";
    else if (config.selectorType == "Quorvane.Advertisements.CrossPromoLast`1")
        config.selectorType = "Quorvane.Advertisements.Selectors.CrossPromoLastSelector`1";
}

void AdvertisementsConfigNode::InitializeTypes() {
    // Set before the work, so a later `OnValidate` does not start this again.
    initializeTypesRun = true;
    // Both flags have to be set before the loop, because the migration and the locking below read
    // them.
    patternSelectorAvailable = FindType(PatternSelectorTypeName) != nullptr;
    lockSelectorsEnabled = enableSelectorLocking;
    if (!patternSelectorAvailable)
        Log::WarningFormat(
            "[AdvertisementsConfigNode] Could not find default selector type {0}. Please make sure Pattern Selector "
            "module is included.",
            PatternSelectorTypeName);

    for (const Type* adResultType : AdvertisementsService::GetAdResultTypes()) {
        // Entries are matched by the short type name. If two entries have the same one, just the
        // first is handled here.
        auto config = std::ranges::find(adUnitConfigs, adResultType->name, &UnitConfig::adUnitResultType);
        if (config == adUnitConfigs.end())
            config = adUnitConfigs.insert(config, CreateUnitConfig(*adResultType));
        else
            MoveOldSelectorOn(*config);
        // A name that cannot be resolved is emptied, so `GetSelectorTypeForAdUnit` throws its
        // message about the absent pattern selector instead of looking for a substitute.
        if (!patternSelectorAvailable && config->selectorType == PatternSelectorTypeName) config->selectorType.clear();
        ForcePatternSelectorWhenLocked(*config);
    }
}

void AdvertisementsConfigNode::OnValidate() {
    // Catches a pattern selector that became available after an earlier lookup failed. This must
    // come before the locking loop, which does nothing while the flag is false.
    if (!patternSelectorAvailable && FindType(PatternSelectorTypeName)) {
        patternSelectorAvailable = true;
        Log::InfoFormat(
            "[AdvertisementsConfigNode] PatternSelector detected. Locked ad unit selectors will default to {0}.",
            PatternSelectorTypeName);
    }
    // The constructor gets here with the flag still false, which is how a new node receives its
    // default entries.
    if (!initializeTypesRun) InitializeTypes();
    lockSelectorsEnabled = enableSelectorLocking;
    for (UnitConfig& config : adUnitConfigs) ForcePatternSelectorWhenLocked(config);
    if (!enableSelectorLocking || !patternSelectorAvailable) return;
    // Locked units already have the pattern selector after the loop above, so this warns about
    // other ordinary kinds. Their selector is reported but not changed.
    for (const UnitConfig& config : adUnitConfigs)
        if (IsOrdinary(config.adUnitResultType) && config.selectorType != PatternSelectorTypeName)
            Log::WarningFormat(
                "[AdvertisementsConfigNode] Selector for {0} is set to '{1}'. PatternSelector is required; please "
                "switch to {2}.",
                DisplayName(config), config.selectorType, PatternSelectorTypeName);
}

void AdvertisementsConfigNode::OnDeserialization() {
    // The constructor's `OnValidate` set the shared flag from the field's initial true; this takes
    // the value the node has now. Entries are not corrected here.
    lockSelectorsEnabled = enableSelectorLocking;
}

const Type* AdvertisementsConfigNode::GetSelectorTypeForAdUnit(const Type& adResultType) const {
    const auto config = std::ranges::find(adUnitConfigs, adResultType.name, &UnitConfig::adUnitResultType);
    if (config == adUnitConfigs.end())
        throw std::runtime_error(Format("No config found for type {0} in {1}", adResultType.fullName, ConfigKey));
    const std::string& name = config->selectorType;
    // An empty name is an error, with no fallback, whereas an unknown name gets one below. Both
    // texts share one argument list; the second does not use argument 0.
    if (name.empty())
        throw std::runtime_error(Format(
            patternSelectorAvailable ? "No selector type set. PatternSelector ({0}) is the default. for type {1} in {2}"
                                     : "PatternSelector not available and no selector type set for type {1} in {2}",
            PatternSelectorTypeName, adResultType.fullName, ConfigKey));

    if (const Type* type = FindType(name)) return type;
    // Tries the default of the unit's kind, then the pattern selector. An app open unit with an
    // unknown name gets FirstReadySelector if that exists, else PatternSelector; for a banner both
    // candidates are the same.
    for (const char* other : {GetDefaultSelectorTypeNameFor(config->adUnitResultType), PatternSelectorTypeName})
        if (const Type* type = FindType(other)) {
            Log::ErrorFormat(
                "[Advertisements:GetSelectorTypeForAdUnit] Could not find selector type {0}, returning default {1}",
                name, other);
            return type;
        }
    Log::ErrorFormat(
        "[Advertisements:GetSelectorTypeForAdUnit] Could not find selector type {0} and PatternSelector is not "
        "available. Please set a valid selector.",
        name);
    return nullptr;
}

const Type* AdvertisementsConfigNode::GetMediationProviderSourceType() const {
    // Having no source is a valid setting and gives null without a log line; a name that cannot be
    // used is logged.
    if (!HasExplicitMediationProviderSource()) return nullptr;
    const Type* source = FindType(mediationProviderSource);
    if (!source)
        Log::ErrorFormat(
            "[Advertisements:GetMediationProviderSourceType] Could not find mediation provider source type {0}.",
            mediationProviderSource);
    else if (!source->Is<IMediationProviderSource>())
        Log::ErrorFormat(
            "[Advertisements:GetMediationProviderSourceType] Type {0} does not implement IMediationProviderSource.",
            mediationProviderSource);
    else
        return source;
    return nullptr;
}

static std::shared_ptr<IMediationProviderSource> CreateSource(const Type& type) {
    // A creation that throws and one that yields nothing both end as null, told apart by their log
    // lines.
    try {
        if (auto source = type.Create<IMediationProviderSource>()) return source;
        Log::ErrorFormat(
            "[Advertisements:GetMediationProviderTypeForAdUnit] Created mediation provider source {0} but it was not "
            "assignable to IMediationProviderSource.",
            type.fullName);
    } catch (const std::exception& error) {
        Log::ErrorFormat(
            "[Advertisements:GetMediationProviderTypeForAdUnit] Failed to create mediation provider source {0}. {1}",
            type.fullName, error.what());
    }
    return nullptr;
}

const Type* AdvertisementsConfigNode::GetMediationProviderTypeForAdUnit(const Type& adResultType) const {
    const Type* type = GetMediationProviderSourceType();
    // A source is created for each call. Null can mean that none is set, that it could not be
    // created or that it failed, so callers cannot tell these cases apart from the result.
    const auto source = type ? CreateSource(*type) : nullptr;
    if (!source) return nullptr;
    // An exception of the source is logged and becomes null, so it does not reach the code that
    // asked for the provider.
    try {
        return source->GetProviderType(adResultType);
    } catch (const std::exception& error) {
        Log::ErrorFormat(
            "[Advertisements:GetMediationProviderTypeForAdUnit] Mediation provider source {0} failed resolving {1}. "
            "{2}",
            type->fullName, adResultType.name, error.what());
        return nullptr;
    }
}

}  // namespace Quorvane::Advertisements::Configuration
