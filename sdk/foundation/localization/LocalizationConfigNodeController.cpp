/*
 * Finds languages and their texts in a loaded configuration. Load must come first: it takes the
 * node, the tree of texts and the list of supported languages. Names are compared in lower case
 * through Plain, while IsSupported goes by address, so callers must pass the very objects that
 * GetLanguage returned, not copies.
 */
#include "sdk/foundation/localization/LocalizationConfigNodeController.h"

#include <algorithm>

#include "sdk/foundation/logging/Log.h"

namespace Quorvane::Localization::Configuration {

static std::string Plain(const std::string& languageName) {
    return LanguageTranslationsCollection::ConvertLanguageToConfigString(languageName);
}

void LocalizationConfigNodeController::Load(Quorvane::Config::Config& config) {
    configNode = config.GetConfigNode<LocalizationConfigNode>(LocalizationConfigNode::ConfigKey);
    const auto tree = config.GetPropertyTree(LocalizationConfigNode::ConfigKey);
    localizationPropertyTree = tree ? tree->GetPropertyTree("languageTranslationsCollection") : nullptr;
    // Load can run again, so the old pointers go first. The new ones lead into the node's own
    // vector, which must not grow or shrink while they are in use.
    languagesCache.clear();
    for (Language& language : configNode->languages)
        if (language.isSupported) languagesCache.push_back(&language);
}

Language* LocalizationConfigNodeController::Find(const std::string& name) const {
    if (!configNode) return nullptr;
    const auto bearsName = [wanted = Plain(name)](const Language& language) { return Plain(language.name) == wanted; };
    // Unsupported languages are found too, so that GetLanguage can tell one that is switched off
    // from one that is absent.
    const auto found = std::ranges::find_if(configNode->languages, bearsName);
    return found == configNode->languages.end() ? nullptr : &*found;
}

ILanguage* LocalizationConfigNodeController::GetLanguage(const std::string& name) const {
    Language* found = Find(name);
    if (found && found->isSupported) return found;
    if (found)
        Log::WarningFormat("Language `{0}` is in config, but is unsupported.", found->name);
    else
        Log::ErrorFormat("There's no language with identifier: '{0}' in the Localization Config Node.", name);
    return nullptr;
}

bool LocalizationConfigNodeController::IsSupported(const ILanguage& language) const {
    return std::ranges::find(languagesCache, &language) != languagesCache.end();
}

std::shared_ptr<PropertyTree> LocalizationConfigNodeController::GetTexts(const ILanguage& language) const {
    // Children have lower-case names: the texts of French stand under french.
    return localizationPropertyTree ? localizationPropertyTree->GetPropertyTree(Plain(language.Name())) : nullptr;
}

}  // namespace Quorvane::Localization::Configuration
