#pragma once
#include <string>
#include <vector>

#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/config/ICustomJsonSerialization.h"
#include "sdk/foundation/localization/Language.h"

namespace Quorvane::Localization::Configuration {

struct TranslationKeyValue {
    std::string key, value;
};
struct LanguageTranslations {
    std::string languageName;
    std::vector<TranslationKeyValue> translationKeyValues;
};

/// All texts, as the configuration tools write them. The running game reads them straight from the configuration's
/// tree, one child for each language, so the list stays empty there.
struct LanguageTranslationsCollection : Serialization::Json::ICustomJsonSerialization {
    std::vector<LanguageTranslations> languageTranslations;

    virtual ~LanguageTranslationsCollection() = default;
    std::shared_ptr<PropertyTree> Serialize() const override;
    void Deserialize(const std::shared_ptr<PropertyTree>&) override {}

    /// What a language's texts stand under.
    static std::string ConvertLanguageToConfigString(const std::string& languageName);
};

/// A translation sheet as the configuration tools have last seen it.
struct TranslationsGoogleSheetCache {
    std::string translationsSheetUrl, translationsSheetName;
    std::vector<LanguageTranslations> languages;
};

struct FontConfiguration {
    std::string fontName;
    float lineHeightOffset = 1;  ///< added to the font's line height
    std::vector<std::string> unsupportedLanguages;
};

/// The languages and their fonts. The fields marked "tools" mean nothing to the running game.
class LocalizationConfigNode : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char *ConfigKey = "localization", *DefaultNodeFileName = "Localization Config Node";

    LocalizationConfigNode();

    bool useSystemLanguageDetectionInEditor = false;                         ///< tools
    bool markLanguagesAsSupportedInIOSBuild = true;                          ///< tools
    std::string languagesSheetUrl;                                           ///< tools
    std::string languagesDocSheetName = "languages";                         ///< tools
    std::vector<TranslationsGoogleSheetCache> translationsGoogleSheetCache;  ///< tools
    bool forceEditorLanguage = false;                                        ///< tools
    std::string activeEditorLanguage = "English";                            ///< tools
    bool forceDefaultLanguage = false;                                       ///< whatever language the device speaks
    std::string defaultLanguage = "English";         ///< where the device's language is not supported
    int googleSheetsDownloaderTimeout = 10;          ///< tools
    bool returnDebugInfoInLocalizedStrings = false;  ///< missing texts say why they are missing
    std::vector<Language> languages;                 ///< in the order of the menu
    LanguageTranslationsCollection languageTranslationsCollection;
    std::vector<FontConfiguration> fontsConfiguration;

    std::string Key() const override { return ConfigKey; }
    /// Languages are known by their address: the list stays as it was at the start.
    bool WantsExternalUpdates() const override { return false; }

    /// Null for a font without settings.
    const FontConfiguration* FontSettings(const std::string& fontName) const;
};

}  // namespace Quorvane::Localization::Configuration
