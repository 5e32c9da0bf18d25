/*
 * Answers for the social network without reaching it. Calls are recorded with their arguments, and
 * those with a callback get the prepared `answers` later through RunLater. Log-in, sharing and
 * requests go through ShowPage, which first tells the game that it is hidden and visible again.
 * Init supplies the function for that, so it belongs before them.
 */
#include "engine/outside/SocialNetwork.h"

#include "engine/core/Clock.h"
#include "engine/core/Enums.h"
#include "engine/core/Static.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/DeviceThread.h"

namespace engine {

ENUM(SocialNetwork::Permissions, Read, Publish);
ENUM(SocialNetwork::GraphMethod, Get, Post, Delete);

namespace {

// Init's delayed step sets `isReady`, LogIn and LogOut set `isLoggedIn`, and ShowPage calls
// `visibility`.
struct State {
    bool isReady = false, isLoggedIn = false;
    std::function<void(bool)> visibility;
};
Static<State> state;

/// A page of the network covers the game, and its answer comes when it has closed.
void ShowPage(std::function<void()> answer) {
    RunLater(0, [answer = std::move(answer)] {
        // A copy, so that a handler which calls Init again cannot replace the function while it
        // runs. The game hears true, then false, and only then gets its answer.
        const auto visibility = state.visibility;
        if (visibility) visibility(true);
        if (visibility) visibility(false);
        answer();
    });
}

void ForgetSocialAnswers() {
    // Back to what the constructor sets, which also drops `onInit`.
    SocialNetwork::answers = {};
}
RESTART_HOOK(RestartStage::NewPhone, ForgetSocialAnswers);

}  // namespace

SocialNetwork::Answers SocialNetwork::answers;
SocialNetwork::Answers::Answers() {
    // By default everything succeeds. Expiry and permissions stay open here, since LogIn fills
    // them in for each call.
    logIn.access = SocialAccess{"demo-access", "demo-user", {}, {}};
    share.postId = "demo-post-1";
    request.requestId = "demo-request-1";
}

void SocialNetwork::Init(const SocialNetworkOptions& options, std::function<void(bool)> visibility,
                         std::function<void()> done) {
    RecordSdkCall("SocialNetwork.Init", options.appId, options.clientToken, options.cookie, options.logging,
                  options.status, options.xfbml, options.frictionlessRequests, options.authResponse, options.locale);
    // Runs before anything is stored: if it throws, the caller gets the exception, the former
    // `visibility` stays and `done` is not called.
    if (answers.onInit) answers.onInit();
    state.visibility = std::move(visibility);
    RunLater(0, [done = std::move(done)] {
        // Set before `done`, so that the callback already finds IsReady true.
        state.isReady = true;
        if (done) done();
    });
}

bool SocialNetwork::IsReady() {
    return state.isReady;
}
bool SocialNetwork::IsLoggedIn() {
    return state.isLoggedIn;
}

void SocialNetwork::Activate() {
    RecordSdkCall("SocialNetwork.Activate");
}
// Events and purchases have no effect beyond their record, which is where their values can be
// checked.
void SocialNetwork::LogEvent(const std::string& name, std::optional<float> valueToSum,
                             const std::optional<Values>& parameters) {
    RecordSdkCall("SocialNetwork.LogEvent", name, valueToSum, parameters);
}
void SocialNetwork::LogPurchase(float amount, const std::string& currency, const std::optional<Values>& parameters) {
    RecordSdkCall("SocialNetwork.LogPurchase", amount, currency, parameters);
}

void SocialNetwork::LogIn(const std::vector<std::string>& permissions, Permissions kind,
                          std::function<void(const SocialLogIn&)> done) {
    RecordSdkCall("SocialNetwork.LogIn", permissions, NameOf(kind));
    ShowPage([permissions, done = std::move(done)] {
        // A copy, so that the expiry and permissions of this log-in do not end up in `answers`.
        SocialLogIn result = answers.logIn;
        // An answer without access also ends an earlier log-in.
        state.isLoggedIn = result.access.has_value();
        if (result.access) {
            constexpr double sixtyDays = 60 * 86400;
            // Counted from the moment of the answer: 60 times 86400 is 5184000 seconds.
            result.access->expires = Clock::UtcNow() + TimeSpan::Seconds(sixtyDays);
            // All permissions asked for are granted, whatever list the prepared access holds.
            // `kind` is merely recorded.
            result.access->permissions = permissions;
        }
        if (done) done(result);
    });
}

void SocialNetwork::LogOut() {
    RecordSdkCall("SocialNetwork.LogOut");
    // Takes effect at once and leaves `answers` as it is, so the next log-in can succeed again.
    state.isLoggedIn = false;
}

// No page opens, so `visibility` stays silent. Query, method and form do not influence the answer,
// which is the same for every call.
void SocialNetwork::CallGraph(const std::string& query, GraphMethod method, const Map<std::string, std::string>& form,
                              std::function<void(const SocialGraphAnswer&)> done) {
    RecordSdkCall("SocialNetwork.CallGraph", query, NameOf(method), form);
    RunLater(0, [done = std::move(done)] {
        if (done) done(answers.graph);
    });
}

void SocialNetwork::ShareLink(const std::string& link, const std::string& title, const std::string& description,
                              const std::optional<std::string>& photo, std::function<void(const SocialShare&)> done) {
    RecordSdkCall("SocialNetwork.ShareLink", link, title, description, photo);
    ShowPage([done = std::move(done)] {
        // Read when the page has closed, so a change of `answers` made before then still counts.
        if (done) done(answers.share);
    });
}

void SocialNetwork::RequestApp(const std::string& message, std::function<void(const SocialRequest&)> done) {
    RecordSdkCall("SocialNetwork.RequestApp", message);
    ShowPage([done = std::move(done)] {
        if (done) done(answers.request);
    });
}

// This switch and the two below are recorded but change nothing else: LogEvent goes on recording
// with either setting.
void SocialNetwork::SetAutoLog(bool on) {
    RecordSdkCall("SocialNetwork.SetAutoLog", on);
}
void SocialNetwork::SetTracking(bool on) {
    RecordSdkCall("SocialNetwork.SetTracking", on);
}
void SocialNetwork::SetDataOptions(const std::vector<std::string>& options) {
    RecordSdkCall("SocialNetwork.SetDataOptions", options);
}

}  // namespace engine
