#pragma once
#include <curl/curl.h>

#include "engine/net/HttpCall.h"
#include "engine/net/Url.h"
#include "engine/storage/OpenFile.h"

namespace engine {

/// One exchange over the network with all its redirects. Lives on the network thread.
class HttpTransfer {
public:
    using Outcome = HttpAnswer::Outcome;

    const std::shared_ptr<HttpCall::State> call;

    explicit HttpTransfer(std::shared_ptr<HttpCall::State> call);
    HttpTransfer(const HttpTransfer&) = delete;
    ~HttpTransfer();

    CURL* Handle() const { return handle; }
    /// Ready for the next address after an exchange has ended; false when it was the last one.
    bool FollowsRedirect(CURLcode code);
    HttpAnswer Finish(CURLcode code);

    /// Why it must end now: cancelled or too slow.
    std::optional<Outcome> Overdue() const;
    HttpAnswer Stop(Outcome outcome);
    static constexpr double LongestWait = 60;
    /// Until the next limit, or the longest wait.
    double SecondsLeft() const;

private:
    using Time = std::chrono::steady_clock::time_point;

    void Prepare();
    void PrepareBody();
    void PrepareHeaders();
    /// Takes the address of a redirect; an error text when it must not be followed.
    std::string TakeRedirect(const std::string& location);
    bool IsRedirect() const;

    size_t TakeBody(const char* data, size_t length);
    void TakeHeader(std::string_view line);
    void TakeProgress(curl_off_t down, curl_off_t downAll, curl_off_t up, curl_off_t upAll);

    CURL* handle;
    curl_slist* lines = nullptr;
    char errorText[CURL_ERROR_SIZE] = "";

    std::string url, method;
    HttpHeaders headers;
    bool hasBody;
    int redirects = 0;

    HttpAnswer answer;
    std::optional<OpenFile> file;
    std::optional<std::pair<Outcome, std::string>> refusal;  ///< our own reason to end

    const Time start = std::chrono::steady_clock::now();
    Time lastByte = start, lastProgress = start;
    curl_off_t moved = 0;
};

}  // namespace engine
