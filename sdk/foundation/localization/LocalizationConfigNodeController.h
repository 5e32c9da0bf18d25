#pragma once
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/localization/LocalizationConfigNode.h"

namespace Quorvane::Localization::Configuration {

/// Languages and texts as the configuration has them.
class LocalizationConfigNodeController {
public:
    std::shared_ptr<LocalizationConfigNode> configNode;
    std::vector<ILanguage*> languagesCache;                  ///< the supported ones
    std::shared_ptr<PropertyTree> localizationPropertyTree;  ///< texts by language and key; null without any

    void Load(Quorvane::Config::Config& config);

    /// Null, after a line, for languages that are missing or not supported.
    ILanguage* GetLanguage(const std::string& name) const;
    bool IsSupported(const ILanguage& language) const;
    /// Null without a text for this language.
    std::shared_ptr<PropertyTree> GetTexts(const ILanguage& language) const;

private:
    Language* Find(const std::string& name) const;
};

}  // namespace Quorvane::Localization::Configuration
