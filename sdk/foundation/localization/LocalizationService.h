/*
 * Declares the service that holds the loaded settings, the active language and the observers, and
 * answers lookups from them. OnInitialize has the controller load the settings, and the other
 * methods read through it. Fonts are judged against the texts of a language, and the verdicts are
 * kept here as well.
 */
#pragma once
#include <set>
#include <unordered_map>

#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/localization/LocalizationConfigNodeController.h"
#include "sdk/foundation/localization/ObsoleteLocale.h"

namespace Quorvane::Localization {

/// Serves the texts of the configuration's group "localization". Its start never fails.
class LocalizationService : public AsyncCoreService<LocaleService> {
public:
    using ILocalizationService::ApplyBiDi;
    using ILocalizationService::SetActiveLanguage;
    using ILocalizationService::TryGetString;

    // Null until a language has been set, so callers must check.
    ILanguage* ActiveLanguage() const override { return activeLanguage.get(); }
    ILanguage* GetLanguage(const std::string& name) const override { return controller.GetLanguage(name); }
    // Refers to the controller's own list, so the reference must not outlive the service.
    const std::vector<ILanguage*>& GetAllLanguages() const override { return controller.languagesCache; }

    bool TryGetString(const std::string& key, const ILanguage* language, std::string& text) const override;
    bool TryGetStringFormat(const std::string& key, std::string& text,
                            const std::vector<std::string>& values) const override;
    std::vector<std::string> GetAllStrings(const ILanguage* language) const override;
    std::vector<std::string> GetAllStrings() const override;
    std::string ApplyBiDi(const std::string& text) const override;

    void SetActiveLanguage(ILanguage* language) override;

    // Not const, since it stores its verdict in fontSupport.
    bool FontSupportsLanguage(const engine::Font* font, const ILanguage* language) override;
    engine::Font* ValidateFontForCurrentLanguage(engine::Font* font) override;

    void RegisterILanguageChangeObserver(ILanguageChangeObserver* observer) override;
    void UnregisterILanguageChangeObserver(ILanguageChangeObserver* observer) override;

protected:
    void OnInitialize(std::function<void(bool)> callback) override;
    void OnDeinitialize(std::function<void()> callback) override;

private:
    /// Names of languages that a font was looked through for.
    struct FontValidationData {
        // The supported names are a subset of the checked ones; a name that is just in
        // checkedLanguages was searched for and failed.
        std::set<std::string> supportedLanguage, checkedLanguages;
    };

    // Call it after controller.Load, as it dereferences configNode directly.
    std::string FindStartLanguage() const;
    bool Find(const std::string& key, const ILanguage* language, const char* operation, std::string& text) const;
    bool HasAllCharacters(const engine::Font& font, const ILanguage& language) const;
    bool HasAllCharacters(const engine::Font& font, const std::string& phrase) const;
    void TellObservers();

    Configuration::LocalizationConfigNodeController controller;
    std::shared_ptr<ILanguage> activeLanguage;  // keeps the settings that it belongs to
    // May hold null entries, which are skipped when a change is told and dropped at the next
    // registration.
    std::vector<engine::Ref<ILanguageChangeObserver>> languageChangeObservers;
    std::unordered_map<uint32_t, FontValidationData> fontSupport;  // by the font's identity
};

}  // namespace Quorvane::Localization
