/*
 * Keeps a list of secrets under one lock and shortens each where it occurs in a text.
 */
#include "sdk/foundation/logging/Secrets.h"

#include <algorithm>
#include <mutex>
#include <vector>

#include "engine/core/Static.h"

namespace Quorvane::FilteredLogger {

static std::mutex secretsLock;
static engine::Static<std::vector<std::string>> secrets;

void Secrets::Add(const std::string& secret) {
    constexpr size_t shortest = 8;
    std::lock_guard guard(secretsLock);
    // The minimum length also keeps secret.size() - shown at 4 or more in HideIn.
    if (secret.size() >= shortest && std::ranges::count(secrets.Value(), secret) == 0) secrets.push_back(secret);
}

std::string Secrets::HideIn(std::string text) {
    constexpr size_t shown = 4;
    std::lock_guard guard(secretsLock);
    // "abcdefgh12" becomes "...gh12". Searching on from at + shown moves forward after each match,
    // so the loop ends.
    for (const std::string& secret : secrets.Value())
        for (size_t at = text.find(secret); at != text.npos; at = text.find(secret, at + shown))
            text.replace(at, secret.size() - shown, "...");
    return text;
}

}  // namespace Quorvane::FilteredLogger
