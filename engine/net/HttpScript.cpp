/*
 * Answers requests from an ordered list of rules, each a method, an address prefix and a function
 * that makes the reply. Reply lists, functions, JSON rules and folders of files all end up as such
 * a function in HttpScript::Add. Http::Send asks Find, which takes the first rule that fits, so a
 * narrow prefix has to be added before a wider one. One lock guards the list, as rules may be
 * added on one thread and looked up on another.
 */
#include "engine/net/HttpScript.h"

#include <nlohmann/json.hpp>
#include <regex>

#include "engine/core/Enums.h"
#include "engine/core/FormatError.h"
#include "engine/core/Log.h"
#include "engine/core/World.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"

namespace engine {

using Json = nlohmann::json;

namespace {

struct Rule {
    std::string method, urlPrefix;
    HttpScript::Answering answer;
};

struct Rules {
    std::mutex lock;
    std::vector<Rule> list;
} rules;

Http::Reply ReadReply(const Json& json) {
    Http::Reply reply;
    reply.status = json.value("status", 200);
    reply.delay = json.value("delay", 0.0);
    // JSON other than a string is sent as its text: {"a": 1} becomes {"a":1}, while "a" becomes a
    // without the quotes.
    if (const auto body = json.find("body"); body != json.end())
        reply.body = body->is_string() ? body->get<std::string>() : body->dump();
    // A named copy, as items() only refers to its object and a temporary could be gone before the
    // loop ran.
    const Json headers = json.value("headers", Json::object());
    for (const auto& [name, value] : headers.items()) reply.headers.Set(name, value.get<std::string>());
    const std::string outcome = json.value("outcome", "Answered");
    const auto parsed = Parse<HttpAnswer::Outcome>(outcome);
    if (!parsed) throw FormatError("no outcome is called " + outcome);
    reply.outcome = *parsed;
    return reply;
}

std::string ContentTypeOf(std::string_view name) {
    return name.ends_with(".html") ? "text/html" : name.ends_with(".gif") ? "image/gif" : "image/png";
}

/// The files of one folder beside the packaged rules, by the names that follow the address.
HttpScript::Answering FilesOf(const std::string& folder, const std::string& url) {
    return [place = Paths::Package() + "/outside/" + folder + "/", length = url.size()](const HttpRequest& request) {
        // Find has matched the prefix, so the address is at least this long. With a prefix ending
        // in "img/", an address ending in "img/a.png" leaves "a.png".
        const std::string name = request.url.substr(length);
        if (name.find('/') != name.npos || !Files::Exists(place + name)) return Http::Reply{.status = 404};
        const Bytes file = Files::Read(place + name);
        return Http::Reply{.body = {file.begin(), file.end()}, .headers = {{"Content-Type", ContentTypeOf(name)}}};
    };
}

}  // namespace

void HttpScript::Add(std::string_view method, std::string_view urlPrefix, Answering answer) {
    std::lock_guard guard(rules.lock);
    rules.list.push_back({std::string(method), std::string(urlPrefix), std::move(answer)});
}

std::optional<Http::Reply> HttpScript::Find(const HttpRequest& request) {
    Answering answer;
    {
        std::lock_guard guard(rules.lock);
        const auto rule = std::ranges::find_if(rules.list, [&](const Rule& rule) {
            return (rule.method.empty() || rule.method == request.method) && request.url.starts_with(rule.urlPrefix);
        });
        if (rule == rules.list.end()) return {};
        // Copied so that it runs without the lock: the function may add rules itself, which would
        // lock the same mutex twice, and the list may change meanwhile.
        answer = rule->answer;
    }
    return answer(request);
}

void Http::Answer(std::string_view method, std::string_view urlPrefix, std::vector<Reply> replies) {
    // With no replies, size() - 1 below would wrap round to the largest number.
    if (replies.empty()) throw std::invalid_argument("A rule needs a reply");
    // Copies of the function share their place in the list.
    auto next = std::make_shared<std::atomic<size_t>>(0);
    HttpScript::Add(method, urlPrefix, [next, replies = std::move(replies)](const HttpRequest&) {
        // With two replies the calls take index 0, 1, 1 and so on.
        return replies[std::min(next->fetch_add(1), replies.size() - 1)];
    });
}

void Http::Answer(std::string_view method, std::string_view urlPrefix,
                  std::function<Reply(const HttpRequest&)> answer) {
    HttpScript::Add(method, urlPrefix, std::move(answer));
}

void Http::LoadRules(std::string_view json) {
    try {
        const Json list = Json::parse(json, nullptr, true, true);
        // Rules take effect one by one: those before a broken one stay.
        for (const Json& rule : list) {
            const std::string method = rule.value("method", ""), url = rule.at("url");
            if (rule.contains("folder")) {
                Answer(method, url, FilesOf(rule["folder"], url));
                continue;
            }
            std::vector<Reply> replies;
            // Without "answers" there is one empty object, which ReadReply turns into a 200 with
            // no body.
            const Json answers = rule.value("answers", Json::array({Json::object()}));
            for (const Json& reply : answers) replies.push_back(ReadReply(reply));
            Answer(method, url, std::move(replies));
        }
    } catch (const Json::exception& error) {
        throw FormatError(std::string("Rules of the scripted server: ") + error.what());
    }
}

void Http::LoadPackagedRules() {
    const std::string place = Paths::Package() + "/outside/server.json";
    try {
        // The mark is replaced in the raw text before parsing, so it works in addresses, bodies
        // and headers alike.
        if (const auto rules = Files::TryRead(place))
            LoadRules(std::regex_replace(std::string(rules->begin(), rules->end()), std::regex("\\$packageId\\$"),
                                         Package::Fact("packageId")));
    } catch (...) {
        Log::Failure(place);
    }
}

static void ForgetRules() {
    std::lock_guard guard(rules.lock);
    rules.list.clear();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetRules);

ENUM(HttpAnswer::Outcome, Answered, NoConnection, TimedOut, Cancelled, Refused, SaveFailed);

}  // namespace engine
