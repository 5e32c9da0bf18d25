#pragma once
#include <string>
#include <vector>

#include "game/services/bridge/LocalizeKeys.h"

namespace Utils::Localizations {

/// Texts in the player's language. Before the SDK runs, and without a translation, they are the caller's default.
class LocalizeString {
public:
    static std::string GetLocalize(const std::string& key, const std::string& defaultString = "");
    /// For want of a translation the key with blanks for its underscores.
    static std::string GetLocalizeOrReplaceKey(const std::string& key);
    /// Filled with the values: {0}, {1} ...
    static std::string GetStringFormat(const std::string& key, const std::string& defaultString,
                                       const std::vector<std::string>& values);

    static std::string GetRandomShareTitle();
    static std::string GetRandomShareText();
    static std::string GetRandomNotificationMessage();
};

}  // namespace Utils::Localizations
