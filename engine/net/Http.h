#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/core/Static.h"
#include "engine/core/Task.h"
#include "engine/storage/Files.h"

namespace engine {

/// Header lines in order; names are compared without regard to case.
class HttpHeaders {
public:
    HttpHeaders() = default;
    HttpHeaders(std::initializer_list<std::pair<std::string, std::string>> lines);

    /// Replaces what the name had.
    void Set(std::string_view name, std::string_view value);
    void Remove(std::string_view name);
    /// One more line of that name.
    void Add(std::string_view name, std::string_view value);
    bool Has(std::string_view name) const;
    /// Repeated lines joined with ", "; empty when absent.
    std::string Get(std::string_view name) const;

    auto begin() const { return lines.begin(); }
    auto end() const { return lines.end(); }

private:
    std::vector<std::pair<std::string, std::string>> lines;
};

struct HttpRequest {
    enum class Deliver { Main, Worker };

    std::string url;
    std::string method = "GET";
    HttpHeaders headers;
    std::optional<std::string> body;  ///< one of 0 bytes is a body
    double timeout = 100;             ///< seconds for the whole exchange; 0 = none
    double idleTimeout = 0;           ///< ends it when no byte moved for so many seconds; 0 = none
    bool followRedirects = true;      ///< at most 10
    bool unpack = false;              ///< accepts and unpacks gzip and deflate
    /// A 2xx body goes into this file; any other stays in the answer. A broken download leaves its part.
    std::string saveTo;
    Deliver deliverOn = Deliver::Main;      ///< thread of `done` and `onProgress`
    std::function<void(float)> onProgress;  ///< 0..1, at most 10 times a second and at the end
};

struct HttpAnswer {
    enum class Outcome {
        Answered,      ///< any status, 404 and 500 included
        NoConnection,  ///< unknown name, refused, certificate, broken off, device offline
        TimedOut,
        Cancelled,
        Refused,    ///< a redirect that is not allowed, or too much for memory
        SaveFailed  ///< `saveTo` could not be written
    };

    Outcome outcome = Outcome::Answered;
    int status = 0;  ///< 0 when none arrived
    HttpHeaders headers;
    std::string body;
    std::string finalUrl;
    std::string error;                   ///< for every outcome but Answered
    std::optional<FileError> fileError;  ///< of a failed `saveTo`

    bool IsSuccess() const { return outcome == Outcome::Answered && status >= 200 && status < 300; }
};

/// A request on its way; copies share it.
class HttpCall {
public:
    struct State;

    HttpCall() = default;
    explicit HttpCall(std::shared_ptr<State> state) : state(std::move(state)) {}

    /// `done` still comes, with Cancelled, unless it is on its way already.
    void Cancel() const;
    /// `done` has been called.
    bool IsDone() const;
    /// 0..1; 1 at the end of an answer.
    float Progress() const;

private:
    std::shared_ptr<State> state;
};

/// Requests over the network, or answered by rules without any traffic.
class Http {
public:
    using Done = std::function<void(const HttpAnswer&)>;

    /// `done` comes exactly once, never inside this call. Throws std::invalid_argument for anything but an absolute
    /// http or https address and for control characters in headers. Any thread.
    static HttpCall Send(HttpRequest request, Done done);
    /// The answer on the main thread.
    static Task<HttpAnswer> Fetch(HttpRequest request);

    /// What a rule answers.
    struct Reply {
        int status = 200;
        std::string body;
        HttpHeaders headers;
        double delay = 0;  ///< seconds of the clock
        HttpAnswer::Outcome outcome = HttpAnswer::Outcome::Answered;
    };
    /// From now on requests with this method ("" = any) whose address begins so are answered without any traffic. The
    /// first fitting rule counts; its replies are used in order, the last one again and again.
    static void Answer(std::string_view method, std::string_view urlPrefix, std::vector<Reply> replies);
    static void Answer(std::string_view method, std::string_view urlPrefix,
                       std::function<Reply(const HttpRequest&)> answer);
    /// Rules as JSON: [{"method": "GET", "url": "https://...", "answers": [{"status": 200, "body": {...} or "text",
    /// "headers": {}, "delay": 0, "outcome": "TimedOut"}]}]. Everything but "url" may be left out. A "folder"
    /// of the package in place of answers serves its files, by the names that follow the address.
    static void LoadRules(std::string_view json);

    /// The rules of the package's outside/server.json; "$packageId$" stands for the app's own id.
    static void LoadPackagedRules();

    /// Whether requests without a rule go to the network; else they end as NoConnection. Off at first: only players
    /// go online.
    static Static<bool> allowReal;
    /// One more certificate to trust, a PEM file.
    static Static<std::string> trustFile;
    /// Until a request over the network has ended, so that the next frame calls its `done`. Each ended one counts for
    /// one call; false after `limit` seconds.
    static bool WaitForNext(double limit);
};

}  // namespace engine
