#pragma once
#include <string>
#include <vector>

#include "engine/text/Format.h"

namespace Utils::Localizations {

/// Localized texts with a fallback.
class LocalizeString {
public:
    static std::string GetLocalize(const std::string&, const std::string& defaultString) { return defaultString; }
    static std::string GetStringFormat(const std::string&, const std::string& defaultString,
                                       const std::vector<std::string>& values) {
        return engine::FormatList(defaultString, values);
    }
};

}  // namespace Utils::Localizations
