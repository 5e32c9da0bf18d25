/*
 * Writes the network's results as text for logs. Most kinds put their own fields first and append
 * the common part from IResult; the log-in writes its own text throughout.
 */
#include "sdk/privacy_analytics/social_network/FacebookResults.h"

#include "engine/text/Format.h"

using engine::Format;

namespace Quorvane::Facebook {

std::string IResult::ToText() const {
    return Format("{0} :: Error={1}, Cancelled={2}\nRawResult:\n{3}\n", "Result", Error, Cancelled, RawResult);
}

// Does not append IResult::ToText, since that would print RawResult in full, and a log-in's raw
// answer may carry the tokens.
std::string ILoginResult::ToText() const {
    const auto presence = [](const std::string& secret) { return secret.empty() ? "absent" : "present"; };
    return Format(
        "{0} :: IsLoggedIn={1}, UserId={2}, ExpirationTime={3}\nError={4}, Cancelled={5}\n"
        "AuthenticationToken {6}, AccessToken {7}, RawResult {8}\n",
        "LoginResult", IsLoggedIn, UserId, ExpirationTime, Error, Cancelled, presence(AuthenticationTokenString),
        presence(AccessTokenString), presence(RawResult));
}

std::string IGraphApiResult::ToText() const {
    // Shows whether a picture came, not the picture itself.
    return Format("{0} :: HasTexture={1}\n{2}", "GraphApiResult", bool(Texture), IResult::ToText());
}

std::string IShareResult::ToText() const {
    return Format("ShareResult :: PostId={0}\n{1}", PostId, IResult::ToText());
}

std::string IInviteResult::ToText() const {
    std::string recipients;
    // The separator goes before a recipient when the text already holds something: "1" and "2"
    // give "1, 2".
    for (const std::string& recipient : Recipients) recipients.append(recipients.empty() ? "" : ", ").append(recipient);
    return Format("{0} :: RequestId={1}, Recipients={2}\n{3}", "InviteResult", RequestId, recipients,
                  IResult::ToText());
}

}  // namespace Quorvane::Facebook
