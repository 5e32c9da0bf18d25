#pragma once
#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Containers.h"
#include "engine/core/DateTime.h"
#include "engine/core/Ref.h"
#include "engine/core/Values.h"

namespace engine {

class Texture;

/// What every answer of the network holds.
struct SocialResult {
    std::string error;
    bool isCancelled = false;
    Map<std::string, Value> fields;
    std::string raw;  ///< the whole answer as JSON
};

struct SocialAccess {
    std::string token, userId;
    DateTime expires;
    std::vector<std::string> permissions;
};

struct SocialLogIn : SocialResult {
    std::optional<SocialAccess> access;
    std::optional<std::string> authenticationToken;
};

struct SocialGraphAnswer : SocialResult {
    std::vector<Value> list;
    Ref<Texture> picture;
};

struct SocialShare : SocialResult {
    std::string postId;
};

struct SocialRequest : SocialResult {
    std::string requestId;
    std::vector<std::string> recipients;
};

struct SocialNetworkOptions {
    std::string appId, clientToken;
    bool cookie = true, logging = true, status = true, xfbml = false, frictionlessRequests = true;
    std::optional<std::string> authResponse;
    std::string locale = "en_US";
};

/// The outside network of friends: app events for its campaigns, log-in, sharing.
class SocialNetwork {
public:
    using Values = Map<std::string, Value>;
    enum class Permissions { Read, Publish };
    enum class GraphMethod { Get, Post, Delete };

    /// `visibility` hears true when a page of the network is about to hide the game and false when it has closed.
    static void Init(const SocialNetworkOptions& options, std::function<void(bool isHidden)> visibility,
                     std::function<void()> done);
    static bool IsReady();
    static bool IsLoggedIn();

    /// The game has come to the front.
    static void Activate();
    static void LogEvent(const std::string& name, std::optional<float> valueToSum = {},
                         const std::optional<Values>& parameters = {});
    static void LogPurchase(float amount, const std::string& currency, const std::optional<Values>& parameters = {});

    static void LogIn(const std::vector<std::string>& permissions, Permissions kind,
                      std::function<void(const SocialLogIn&)> done);
    static void LogOut();
    static void CallGraph(const std::string& query, GraphMethod method, const Map<std::string, std::string>& form,
                          std::function<void(const SocialGraphAnswer&)> done);
    static void ShareLink(const std::string& link, const std::string& title, const std::string& description,
                          const std::optional<std::string>& photo, std::function<void(const SocialShare&)> done);
    static void RequestApp(const std::string& message, std::function<void(const SocialRequest&)> done);

    static void SetAutoLog(bool on);
    static void SetTracking(bool on);
    /// An empty list: no restricted use of data.
    static void SetDataOptions(const std::vector<std::string>& options);

    /// How the network answers; a test changes it until the next new phone.
    struct Answers {
        std::function<void()> onInit;  ///< may throw, as a wrong set-up does
        SocialLogIn logIn;             ///< the permissions asked for are filled in
        SocialGraphAnswer graph;
        SocialShare share;
        SocialRequest request;
        Answers();
    };
    static Answers answers;
};

}  // namespace engine
