/*
 * Runs localization from start to stop: it loads the settings, picks a language, looks up texts
 * and tells observers of a change. SetActiveLanguage sets the language at the start and later on;
 * it stores the language and its culture before observers run, since they may read them back.
 * Single lookups share Find, which supplies a text to show even when it reports failure. Observers
 * are told when they join and leave, and stopping the service makes the registered ones leave.
 */
#include "sdk/foundation/localization/LocalizationService.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Text.h"
#include "sdk/foundation/config/Exceptions.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/ObsoleteModule.h"
#include "sdk/foundation/core/ServiceAttributes.h"
#include "sdk/foundation/localization/TextUtility.h"
#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization {

static constexpr const char* UnknownLanguage =
    "Language to set is null, or the used language identifier is incorrect and the language is not defined in Config";

void LocalizationService::OnInitialize(std::function<void(bool)> callback) {
    engine::VisualOrder(" ");  // reads its tables, so that the first label need not
    controller.Load(*Core::Config());
    if (!controller.configNode->languages.empty()) {
        const std::string identifier = FindStartLanguage();
        Log::InfoFormat("Starting localization with language identifier '{0}'.", identifier);
        if (ILanguage* language = GetLanguage(identifier))
            SetActiveLanguage(language);
        else
            Log::Error(UnknownLanguage);
    }
    callback(true);
}

// Tries the device's language unless the default is forced, then the configured default, then a
// supported name that contains "english", then the first supported language. With the device on
// French, a default of Polish and just German and English (US) supported, the result is English
// (US). It is empty when no language is supported.
std::string LocalizationService::FindStartLanguage() const {
    const auto& node = *controller.configNode;
    std::string identifier = node.forceDefaultLanguage ? "" : engine::Device::SystemLanguage().name;
    if (identifier.empty()) identifier = node.defaultLanguage;
    Log::InfoFormat("Resolved initial language identifier: '{0}'.", identifier);
    Log::InfoFormat("Language identifier after save: '{0}'.", identifier);
    if (GetLanguage(identifier)) return identifier;

    identifier = node.defaultLanguage;
    if (!GetLanguage(identifier)) {
        const auto& languages = GetAllLanguages();
        const auto isEnglish = [](const ILanguage* language) {
            return engine::Lower(language->Name(), engine::Locale::Invariant()).find("english") != std::string::npos;
        };
        auto chosen = std::ranges::find_if(languages, isEnglish);
        if (chosen == languages.end()) chosen = languages.begin();
        identifier = chosen == languages.end() ? "" : (*chosen)->Name();
    }
    Log::InfoFormat("Language identifier after fallback: '{0}'.", identifier);
    return identifier;
}

void LocalizationService::OnDeinitialize(std::function<void()> callback) {
    // Goes through a copy, because unregistering erases from the list itself.
    for (ILanguageChangeObserver* observer : std::vector(languageChangeObservers))
        if (observer) UnregisterILanguageChangeObserver(observer);
    engine::Locale::Speak(nullptr);
    callback();
}

// Writes text on every path; the result tells whether it is a translation. For the key "play"
// missing in French, text becomes "play", or "key not found in lang French / play" when the
// settings ask for debug information. The empty key is tested before the null language.
bool LocalizationService::Find(const std::string& key, const ILanguage* language, const char* operation,
                               std::string& text) const {
    const bool explains = controller.configNode && controller.configNode->returnDebugInfoInLocalizedStrings;
    if (key.empty()) {
        text = explains ? "key is empty" : "";
        return false;
    }
    if (!language) {
        Log::WarningFormat("Language passed to '{0}' is null.", operation);
        text = explains ? "language is null / " + key : key;
        return false;
    }
    const auto texts = controller.GetTexts(*language);
    if (const auto found = texts ? texts->GetProperty(key) : nullptr) {
        text = found->Value();
        return true;
    }
    Log::WarningFormat("Key '{0}' not found in localization data for '{1}'", key, language->Name());
    text = explains ? "key not found in lang " + language->Name() + " / " + key : key;
    return false;
}

bool LocalizationService::TryGetString(const std::string& key, const ILanguage* language, std::string& text) const {
    return Find(key, language, "TryGetString", text);
}

bool LocalizationService::TryGetStringFormat(const std::string& key, std::string& text,
                                             const std::vector<std::string>& values) const {
    // A fallback from Find is handed back without the values filled in.
    if (!Find(key, ActiveLanguage(), "TryGetStringFormat", text)) return false;
    text = engine::FormatList(text, values);
    return true;
}

std::vector<std::string> LocalizationService::GetAllStrings(const ILanguage* language) const {
    std::vector<std::string> all;
    if (const auto texts = language ? controller.GetTexts(*language) : nullptr)
        for (const auto& [key, text] : texts->Properties()) all.push_back(text->Value());
    return all;
}

std::vector<std::string> LocalizationService::GetAllStrings() const {
    // Looked up anew by name, so the list is empty if the controller does not find the active
    // language among the supported ones.
    return activeLanguage ? GetAllStrings(GetLanguage(activeLanguage->Name())) : std::vector<std::string>();
}

std::string LocalizationService::ApplyBiDi(const std::string& text) const {
    return Utility::TextUtility::ToVisualOrder(text);
}

void LocalizationService::SetActiveLanguage(ILanguage* language) {
    if (!language) return Exceptions::Throw(std::invalid_argument(std::string("language: ").append(UnknownLanguage)));
    // Compares pointers. Choosing the active language again ends here, and observers hear nothing.
    if (language == ActiveLanguage()) return;
    if (!controller.IsSupported(*language))
        return Log::ErrorFormat("Attempting to set language '{0}' but it is not defined in Config", language->Name());
    // Points at the language but shares ownership of configNode, so the settings live on while
    // this language is active.
    activeLanguage = {controller.configNode, language};
    engine::Locale::Speak(&language->CultureInfo());
    TellObservers();
    LanguageChanged.Raise(GetLanguage(language->Name()));
}

void LocalizationService::TellObservers() {
    // The copy lets observers register or unregister while they are being told. One that is taken
    // off during the round is still visited.
    for (const auto& observer : std::vector(languageChangeObservers)) {
        // Caught for each observer on its own, so that one failure does not keep the change from
        // the rest.
        try {
            if (observer) observer->OnLanguageChanged(ActiveLanguage());
        } catch (...) {
            engine::Log::Failure("change of language");
        }
    }
}

void LocalizationService::RegisterILanguageChangeObserver(ILanguageChangeObserver* observer) {
    const engine::Ref kept = observer;
    std::erase(languageChangeObservers, nullptr);
    if (std::ranges::find(languageChangeObservers, kept) == languageChangeObservers.end())
        languageChangeObservers.push_back(kept);
    // Called even if the observer was already in the list, which holds it once. The pointer must
    // not be null.
    observer->OnRegisteredToLanguageChanges();
}

void LocalizationService::UnregisterILanguageChangeObserver(ILanguageChangeObserver* observer) {
    // Taken off before it is told. An observer that was not in the list is told all the same.
    std::erase(languageChangeObservers, engine::Ref(observer));
    observer->OnUnregisteredFromLanguageChanges();
}

DESCRIBE(ILocalizationService, ICoreService) {
    IS_INTERFACE;
    MARK(Initialization::ServiceIdentifyingTypeAttribute());
    MARK(ServiceTypeKeyAttribute{"servicesFacade/servicesConfig/localizationServiceType",
                                 "Quorvane.Localization.LocalizationService"});
    MARK(Initialization::ServiceInitializationConfigurationAttribute{true});
}
DESCRIBE(LocalizationService, LocaleService) {
    MARK(RequiredServicesAttribute());
    MARK(InitializeAfterServicesAttribute{"Quorvane.Logging.ILoggerConfiguratorService", "Quorvane.Data.IDataService"});
}

}  // namespace Quorvane::Localization

namespace Quorvane {
OBSOLETE_MODULE(ILocaleModule, Localization::ILocalizationService);
}
