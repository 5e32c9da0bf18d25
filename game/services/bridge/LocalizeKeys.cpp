/*
 * Draws a random key together with its English text from the paired arrays of ShareKeys, and hands
 * both back through the reference arguments.
 */
#include "game/services/bridge/LocalizeKeys.h"

#include "engine/math/Random.h"

using namespace engine;

namespace Utils::Localizations {

// One count is deduced from both arrays, so a key added without its default doesn't compile.
template <size_t count>
static void PickOne(const char* const (&keys)[count], const char* const (&defaults)[count], std::string& key,
                    std::string& defaultMessage) {
    // One draw serves both arrays; two draws could join a key to another key's text.
    const int index = Random::Shared().Range(0, int(count));
    key = keys[index];
    defaultMessage = defaults[index];
}

void ShareKeys::GetRandomShareTitle(std::string& key, std::string& defaultMessage) {
    PickOne(ShareTitle_Keys, ShareTitle_Defaults, key, defaultMessage);
}
void ShareKeys::GetRandomShareKey(std::string& key, std::string& defaultMessage) {
    PickOne(ShareMessages_Keys, ShareMessages_Defaults, key, defaultMessage);
}
void ShareKeys::GetRandomNotificationMessage(std::string& key, std::string& defaultMessage) {
    PickOne(NotificationMessages_Keys, NotificationMessages_Defaults, key, defaultMessage);
}

}  // namespace Utils::Localizations
