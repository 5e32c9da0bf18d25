/*
 * Sets the defaults of the localization settings, describes their fields for storage, and writes
 * the translations as a tree. The tree gets a child for each named language, and
 * ConvertLanguageToConfigString makes the child's name; whoever looks for texts must build the
 * name with the same function.
 */
#include "sdk/foundation/localization/LocalizationConfigNode.h"

#include <algorithm>

#include "engine/core/Describe.h"
#include "sdk/foundation/config/JsonDisplayFidelityAttribute.h"
#include "sdk/foundation/localization/LocalizationSelectors.h"

using namespace Quorvane::Serialization::JsonSchema;

namespace Quorvane::Localization::Configuration {

std::shared_ptr<PropertyTree> LanguageTranslationsCollection::Serialize() const {
    auto tree = std::make_shared<PropertyTree>();
    for (const LanguageTranslations& language : languageTranslations) {
        // Entries without a language name or a key are skipped, as no lookup could ask for them.
        // English with the text Stop for cancel becomes a child english that holds cancel = Stop.
        if (language.languageName.empty()) continue;
        auto texts = std::make_shared<PropertyTree>();
        for (const auto& [key, value] : language.translationKeyValues)
            if (!key.empty()) texts->AddProperty(key, value);
        tree->AddPropertyTree(ConvertLanguageToConfigString(language.languageName), texts);
    }
    return tree;
}

std::string LanguageTranslationsCollection::ConvertLanguageToConfigString(const std::string& languageName) {
    // Invariant rules give the same name on every device: by Turkish ones, Italian would begin
    // with a dotless i and its texts would not be found.
    return engine::Lower(languageName, engine::Locale::Invariant());
}

LocalizationConfigNode::LocalizationConfigNode() {
    // A node that nothing was read into still has one language, the one that defaultLanguage
    // names.
    Language english;
    english.name = english.translatedName = "English";
    english.cultureInfoName = "en-US";
    languages.push_back(english);
    fontsConfiguration.push_back({"Arial", 0.94873f, {}});
}

const FontConfiguration* LocalizationConfigNode::FontSettings(const std::string& fontName) const {
    // The match is exact, case included, unlike that of language names, and the first of two equal
    // names wins. The pointer leads into the vector, so it must not be kept across changes to
    // that.
    const auto found = std::ranges::find(fontsConfiguration, fontName, &FontConfiguration::fontName);
    return found == fontsConfiguration.end() ? nullptr : &*found;
}

DESCRIBE(TranslationKeyValue) {
    FORMERLY("Quorvane.Localization.LocaleRecord");
    FIELDS(key, value);
}
DESCRIBE(LanguageTranslations) {
    FORMERLY("Quorvane.Localization.LocaleLanguageData");
    FIELDS(languageName, translationKeyValues);
}
// Lists no fields, because Serialize builds this type's tree by itself.
DESCRIBE(LanguageTranslationsCollection, Serialization::Json::ICustomJsonSerialization) {}
DESCRIBE(TranslationsGoogleSheetCache) {
    FORMERLY("Quorvane.Localization.LocaleDoc");
    FIELDS(translationsSheetUrl, translationsSheetName);
    FIELD(languages).NotInJson();
}
DESCRIBE(FontConfiguration) {
    FIELDS(fontName, lineHeightOffset, unsupportedLanguages);
}
DESCRIBE(LocalizationConfigNode, Quorvane::Config::ConfigNode) {
    FORMERLY("Quorvane.Localization.LocaleConfigNode");
    MARK(JsonDisplayFidelityAttribute{DisplayFidelityLevel::All});
    FIELDS(useSystemLanguageDetectionInEditor, markLanguagesAsSupportedInIOSBuild);
    FIELD(languagesSheetUrl).NotInJson();
    FIELD(languagesDocSheetName).NotInJson();
    FIELD(translationsGoogleSheetCache).NotInJson();
    FIELD(forceEditorLanguage);
    FIELD(activeEditorLanguage).With(LanguageSelectorAttribute());
    FIELD(forceDefaultLanguage);
    FIELD(defaultLanguage).With(LanguageSelectorAttribute());
    FIELDS(googleSheetsDownloaderTimeout, returnDebugInfoInLocalizedStrings, languages, languageTranslationsCollection,
           fontsConfiguration);
}

}  // namespace Quorvane::Localization::Configuration
