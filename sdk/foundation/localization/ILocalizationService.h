#pragma once
#include <vector>

#include "engine/device/Device.h"
#include "engine/text/Font.h"
#include "sdk/foundation/core/IAsyncCoreService.h"
#include "sdk/foundation/localization/ILanguageChangeObserver.h"

namespace Quorvane::Localization {

/// Every text that the player reads, by key, in the active language. Texts come in logical order.
/// A language that is asked for by a name that nobody bears counts as none, after an error line.
class ILocalizationService : public IAsyncCoreService {
public:
    engine::Event<ILanguage*> LanguageChanged;  ///< raised when all observers have heard of the new language

    /// Null before the first switch.
    virtual ILanguage* ActiveLanguage() const = 0;
    /// Null for languages that the configuration lacks or does not support.
    virtual ILanguage* GetLanguage(const std::string& name) const = 0;
    virtual const std::vector<ILanguage*>& GetAllLanguages() const = 0;

    /// False when there is no such text: `text` is the key then.
    virtual bool TryGetString(const std::string& key, const ILanguage* language, std::string& text) const = 0;
    /// Puts values into the places {0}, {1} ... of a text that was found; throws engine::FormatError.
    virtual bool TryGetStringFormat(const std::string& key, std::string& text,
                                    const std::vector<std::string>& values) const = 0;
    /// Every text of a language.
    virtual std::vector<std::string> GetAllStrings(const ILanguage* language) const = 0;
    virtual std::vector<std::string> GetAllStrings() const = 0;

    /// For drawing from left to right.
    virtual std::string ApplyBiDi(const std::string& text) const = 0;

    /// An unknown language goes to `Exceptions::Throw`; nothing changes then.
    virtual void SetActiveLanguage(ILanguage* language) = 0;

    /// Whether a font can draw every text of a language.
    virtual bool FontSupportsLanguage(const engine::Font* font, const ILanguage* language) = 0;
    /// The font itself, or the default one when it lacks characters of the active language.
    virtual engine::Font* ValidateFontForCurrentLanguage(engine::Font* font) = 0;

    /// Registering twice counts once.
    virtual void RegisterILanguageChangeObserver(ILanguageChangeObserver* observer) = 0;
    virtual void UnregisterILanguageChangeObserver(ILanguageChangeObserver* observer) = 0;

    bool TryGetString(const std::string& key, std::string& text) const {
        return TryGetString(key, ActiveLanguage(), text);
    }
    std::string GetString(const std::string& key) const { return GetString(key, ActiveLanguage()); }
    std::string GetString(const std::string& key, const ILanguage* language) const {
        std::string text;
        TryGetString(key, language, text);
        return text;
    }
    std::string GetStringFormat(const std::string& key, const std::vector<std::string>& values = {}) const {
        std::string text;
        TryGetStringFormat(key, text, values);
        return text;
    }
    void SetActiveLanguage(const std::string& languageName) { SetActiveLanguage(GetLanguage(languageName)); }
    void SetActiveLanguage(const engine::SystemLanguageName& systemLanguage) { SetActiveLanguage(systemLanguage.name); }

    // Older forms.
    bool TryGetString(const std::string& key, const std::string& languageName, std::string& text) const {
        return TryGetString(key, GetLanguage(languageName), text);
    }
    std::string GetString(const std::string& key, const std::string& languageName) const {
        return GetString(key, GetLanguage(languageName));
    }
    std::string ApplyBiDi(const std::string& text, const ILanguage*) const { return ApplyBiDi(text); }
    std::vector<std::string> GetAllLanguageNames() const {
        std::vector<std::string> names;
        for (const ILanguage* language : GetAllLanguages()) names.push_back(language->Name());
        return names;
    }
    std::vector<std::string> GetAllLocales(const std::string& languageName) const {
        return GetAllStrings(GetLanguage(languageName));
    }
    std::vector<std::string> GetAllLocales() const { return GetAllStrings(); }
    bool ValidateFont(const engine::Font* font, const std::string& languageName) {
        return FontSupportsLanguage(font, GetLanguage(languageName));
    }
};

}  // namespace Quorvane::Localization
