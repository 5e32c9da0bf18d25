/*
 * Holds the network's answers as plain data for the game's handlers. FacebookService fills the
 * common part and then the fields of the special kind, so a handler gets a finished copy without
 * the network library's own types.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/DateTime.h"
#include "engine/core/Values.h"
#include "engine/render/Texture.h"

namespace Quorvane::Facebook {

/// What every answer of the network holds.
struct IResult {
    std::string Error;
    bool Cancelled = false;
    engine::Map<std::string, engine::Value> ResultDictionary;
    std::string RawResult;

    // Virtual, like ToText, so that a result can be logged or deleted through IResult.
    virtual ~IResult() = default;
    /// For logs.
    virtual std::string ToText() const;
};

struct ILoginResult : IResult {
    // Taken from the network's state when the answer comes, not from the answer itself, so an
    // earlier log-in can keep it true after a cancelled attempt.
    bool IsLoggedIn = false;
    std::string AuthenticationTokenString, UserId, AccessTokenString;
    engine::DateTime ExpirationTime;
    std::vector<std::string> Permissions;

    /// Tokens only show as present or absent.
    std::string ToText() const override;
};

struct IGraphApiResult : IResult {
    std::vector<engine::Value> ResultList;
    engine::Ref<engine::Texture> Texture;

    std::string ToText() const override;
};

struct IShareResult : IResult {
    std::string PostId;

    std::string ToText() const override;
};

struct IInviteResult : IResult {
    std::string RequestId;
    std::vector<std::string> Recipients;

    std::string ToText() const override;
};

}  // namespace Quorvane::Facebook
