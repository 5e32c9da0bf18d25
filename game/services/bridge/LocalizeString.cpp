/*
 * Looks texts up in the SDK's localization service and falls back on the caller's default. The
 * lookups go through Localization(), which gives null until the core is initialized, so they can
 * be called at any time. The random texts first draw a key and default from ShareKeys and then
 * take the same path.
 */
#include "game/services/bridge/LocalizeString.h"

#include <algorithm>

#include "engine/text/Format.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/localization/ILocalizationService.h"

using namespace engine;

namespace Utils::Localizations {

static const Quorvane::Localization::ILocalizationService* Localization() {
    return Core::IsInitialized() ? Core::Localization() : nullptr;
}

std::string LocalizeString::GetLocalize(const std::string& key, const std::string& defaultString) {
    const std::string text = Localization() ? Localization()->GetString(key) : "";
    // A text equal to its key counts as untranslated: if "ok" comes back for "ok", the caller gets
    // the default "Ok".
    return text.empty() || text == key ? defaultString : text;
}

std::string LocalizeString::GetLocalizeOrReplaceKey(const std::string& key) {
    // Called without a default, so empty means no translation; "play_now" then becomes "play now".
    std::string text = GetLocalize(key);
    if (!text.empty()) return text;
    text = key;
    std::ranges::replace(text, '_', ' ');
    return text;
}

std::string LocalizeString::GetStringFormat(const std::string& key, const std::string& defaultString,
                                            const std::vector<std::string>& values) {
    const std::string text = Localization() ? Localization()->GetStringFormat(key, values) : "";
    // The default is filled with the same values, so its places must be numbered like those of the
    // translation.
    return text.empty() || text == key ? FormatList(defaultString, values) : text;
}

static std::string Localize(void (*pick)(std::string&, std::string&)) {
    std::string key, defaultMessage;
    pick(key, defaultMessage);
    return LocalizeString::GetLocalize(key, defaultMessage);
}

std::string LocalizeString::GetRandomShareTitle() {
    return Localize(&ShareKeys::GetRandomShareTitle);
}
std::string LocalizeString::GetRandomShareText() {
    return Localize(&ShareKeys::GetRandomShareKey);
}
std::string LocalizeString::GetRandomNotificationMessage() {
    return Localize(&ShareKeys::GetRandomNotificationMessage);
}

}  // namespace Utils::Localizations
