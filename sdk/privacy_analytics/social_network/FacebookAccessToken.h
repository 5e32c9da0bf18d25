/*
 * Bundles the token's text, its user, its expiry and the granted permissions into one value. There
 * are no setters, so it changes just by assignment of a whole token, and it does not check the
 * expiry itself.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace Quorvane::Plugins::Social {

/// Proof of a log-in, as the older social plug-ins hand it over.
class FacebookAccessToken {
public:
    // Gives a token with empty texts and no permissions.
    FacebookAccessToken() = default;
    FacebookAccessToken(std::string tokenString, std::string userId, engine::DateTime expirationTime,
                        std::vector<std::string> permissions)
        : tokenString(std::move(tokenString)),
          userId(std::move(userId)),
          expirationTime(expirationTime),
          permissions(std::move(permissions)) {}

    // The texts and the list are returned by reference, so they are valid no longer than the token
    // itself.
    const std::string& TokenString() const { return tokenString; }
    engine::DateTime ExpirationTime() const { return expirationTime; }
    const std::vector<std::string>& Permissions() const { return permissions; }
    const std::string& UserId() const { return userId; }

private:
    std::string tokenString, userId;
    engine::DateTime expirationTime;
    std::vector<std::string> permissions;
};

}  // namespace Quorvane::Plugins::Social
