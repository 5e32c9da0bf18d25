/*
 * Carries one request through a curl easy handle and gathers its answer. Prepare sets the handle
 * up from url, method, headers and hasBody, copies that a redirect may change while the call's own
 * request stays as it was. During the transfer curl calls TakeHeader, TakeBody and TakeProgress.
 * At its end the network thread asks FollowsRedirect, which prepares the next step, or else calls
 * Finish; a cancelled or late transfer gets Stop. A reason to give up that is found on the way is
 * kept in refusal and outweighs curl's own code.
 */
#include "engine/net/HttpTransfer.h"

#include <fcntl.h>

namespace engine {

namespace {

constexpr int MostRedirects = 10;
constexpr size_t LongestBody = size_t(64) << 20;  // in memory
constexpr double ProgressEvery = 0.1;

double SecondsSince(std::chrono::steady_clock::time_point time) {
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - time).count();
}

}  // namespace

HttpTransfer::HttpTransfer(std::shared_ptr<HttpCall::State> given)
    : call(std::move(given)),
      handle(curl_easy_init()),
      url(call->request.url),
      method(call->request.method),
      headers(call->request.headers),
      hasBody(call->request.body.has_value()) {
    Prepare();
}

HttpTransfer::~HttpTransfer() {
    // The handle goes first, as it still refers to the lines.
    curl_easy_cleanup(handle);
    curl_slist_free_all(lines);
}

void HttpTransfer::Prepare() {
    const HttpRequest& request = call->request;
    errorText[0] = '\0';
    // Prepare runs again for each redirect followed: the reset wipes options of the step before,
    // such as POST, but keeps open connections.
    curl_easy_reset(handle);
    // Curl must not use signals for its time limits in a program with several threads.
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, errorText);
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_URL, Url::Resolve(url, url).c_str());  // blanks and the like escaped
    if (!call->trustFile.empty()) curl_easy_setopt(handle, CURLOPT_CAINFO, call->trustFile.c_str());
    if (request.unpack) curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip, deflate");
    PrepareBody();
    PrepareHeaders();

    curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(
        handle, CURLOPT_WRITEFUNCTION,
        +[](char* data, size_t, size_t length, HttpTransfer* transfer) { return transfer->TakeBody(data, length); });
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, this);
    curl_easy_setopt(
        handle, CURLOPT_HEADERFUNCTION, +[](char* data, size_t, size_t length, HttpTransfer* transfer) {
            transfer->TakeHeader({data, length});
            return length;
        });
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, this);
    curl_easy_setopt(
        handle, CURLOPT_XFERINFOFUNCTION,
        +[](HttpTransfer* transfer, curl_off_t downAll, curl_off_t down, curl_off_t upAll, curl_off_t up) {
            // Curl names the whole before the part, TakeProgress wants the part first.
            transfer->TakeProgress(down, downAll, up, upAll);
            return 0;
        });
}

void HttpTransfer::PrepareBody() {
    if (method == "HEAD") {
        curl_easy_setopt(handle, CURLOPT_NOBODY, 1L);
    } else if (hasBody || method == "POST" || method == "PUT") {
        // Curl doesn't copy POSTFIELDS, so the bytes must outlive the transfer: a given body lives
        // in the call's request, the empty one is static.
        static const std::string none;
        const std::string& body = hasBody ? *call->request.body : none;
        curl_easy_setopt(handle, CURLOPT_POST, 1L);
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, body.data());
    }
    // Replaces only the word in the request line, so a DELETE with a body is sent like a POST
    // under that name. HEAD is left to NOBODY.
    if (method != "HEAD") curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, method.c_str());
}

void HttpTransfer::PrepareHeaders() {
    curl_slist_free_all(lines);
    // A name with nothing after the colon takes out curl's own header: no wait for 100 Continue,
    // and no form type for a body whose type the caller left open. To send a header with an empty
    // value, curl needs a semicolon in place of the colon.
    lines = curl_slist_append(nullptr, "Expect:");
    if (!headers.Has("Content-Type")) lines = curl_slist_append(lines, "Content-Type:");
    for (const auto& [name, value] : headers)
        lines = curl_slist_append(lines, (value.empty() ? name + ";" : name + ": " + value).c_str());
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, lines);
}

bool HttpTransfer::IsRedirect() const {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    const bool moves = status == 301 || status == 302 || status == 303 || status == 307 || status == 308;
    return moves && call->request.followRedirects && !answer.headers.Get("Location").empty();
}

bool HttpTransfer::FollowsRedirect(CURLcode code) {
    if (code != CURLE_OK || !IsRedirect()) return false;
    if (std::string error = TakeRedirect(answer.headers.Get("Location")); !error.empty()) {
        refusal = {Outcome::Refused, std::move(error)};
        return false;
    }
    Prepare();
    return true;
}

std::string HttpTransfer::TakeRedirect(const std::string& location) {
    const std::string target = Url::Resolve(url, location);
    // url has passed Check or this same test before, so from needs no check. From https only https
    // is allowed, from http both are.
    const auto from = Url::Parse(url), to = Url::Parse(target);
    if (!to || (to->scheme != "https" && (to->scheme != "http" || from->scheme == "https")))
        return "Redirect to " + location + " is not allowed";
    if (++redirects > MostRedirects) return "Too many redirects";

    const bool isSamePlace = to->scheme == from->scheme && to->host == from->host && to->port == from->port;
    // Gone for good: a later redirect back to the first place doesn't restore it.
    if (!isSamePlace) headers.Remove("Authorization");
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    // 301, 302 and 303 turn a POST into a GET without a body; 307 and 308 repeat it as it was.
    if (status <= 303 && method == "POST") {
        method = "GET";
        hasBody = false;
        headers.Remove("Content-Type");
    }
    url = target;
    return "";
}

size_t HttpTransfer::TakeBody(const char* data, size_t length) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    // The text of a redirect is dropped but reported as taken, or curl would end the transfer with
    // an error.
    if (IsRedirect()) return length;
    if (!call->request.saveTo.empty() && status / 100 == 2) {
        try {
            if (!file) {
                Files::Write(call->request.saveTo, "");  // with its folders
                file.emplace(call->request.saveTo, O_WRONLY);
            }
            file->Write(std::string_view(data, length));
            return length;
        } catch (const FileError& error) {
            answer.fileError = error;
            refusal = {Outcome::SaveFailed, error.what()};
            // Taking fewer bytes than given makes curl stop with an error; refusal tells Finish
            // the real reason.
            return 0;
        }
    }
    // Counts unpacked bytes, as that is what curl hands over; exactly 64 MiB still fit.
    if (answer.body.size() + length > LongestBody) {
        refusal = {Outcome::Refused, "The answer is too long"};
        return 0;
    }
    answer.body.append(data, length);
    return length;
}

void HttpTransfer::TakeHeader(std::string_view line) {
    if (line.starts_with("HTTP/")) answer.headers = {};  // of an earlier answer in the same exchange
    const size_t colon = line.find(':');
    if (colon == line.npos) return;
    std::string_view value = line.substr(colon + 1);
    while (!value.empty() && std::isspace(uint8_t(value.front()))) value.remove_prefix(1);
    while (!value.empty() && std::isspace(uint8_t(value.back()))) value.remove_suffix(1);
    answer.headers.Add(line.substr(0, colon), value);
}

void HttpTransfer::TakeProgress(curl_off_t down, curl_off_t downAll, curl_off_t up, curl_off_t upAll) {
    // Ahead of the return below, or the idle limit would miss bytes that moved between two
    // reports.
    if (down + up != moved) lastByte = std::chrono::steady_clock::now();
    moved = down + up;
    if (SecondsSince(lastProgress) < ProgressEvery) return;
    const auto share = [](curl_off_t part, curl_off_t all) { return all > 0 ? float(part) / float(all) : 0.0f; };
    const float sent = share(up, upAll), received = IsRedirect() ? 0 : share(down, downAll);
    // With an upload each direction counts half: 300 of 400 bytes sent and none received give
    // 0.375.
    const float now = std::min(upAll > 0 ? (sent + received) / 2 : received, 1.0f);
    // Progress only goes up, even when a redirect starts the counts again. A download of unknown
    // length gives 0 and so reports nothing here.
    if (now <= call->progress) return;
    lastProgress = std::chrono::steady_clock::now();
    call->ShowProgress(now);
}

HttpAnswer HttpTransfer::Finish(CURLcode code) {
    if (code == CURLE_OK && !refusal && !file) TakeBody("", 0);  // an empty answer makes an empty file
    const std::string error = errorText[0] ? errorText : curl_easy_strerror(code);
    const Outcome outcome = code == CURLE_OK                   ? Outcome::Answered
                            : code == CURLE_OPERATION_TIMEDOUT ? Outcome::TimedOut
                                                               : Outcome::NoConnection;
    HttpAnswer finished = Stop(refusal ? refusal->first : outcome);
    if (finished.outcome != Outcome::Answered) finished.error = refusal ? refusal->second : error;
    return finished;
}

std::optional<HttpTransfer::Outcome> HttpTransfer::Overdue() const {
    if (call->isCancelled || call->IsForgotten()) return Outcome::Cancelled;
    return SecondsLeft() <= 0 ? std::optional(Outcome::TimedOut) : std::nullopt;
}

double HttpTransfer::SecondsLeft() const {
    const HttpRequest& request = call->request;
    double seconds = LongestWait;
    // Prepare doesn't set start anew, so the timeout covers the redirects as well.
    if (request.timeout > 0) seconds = std::min(seconds, request.timeout - SecondsSince(start));
    if (request.idleTimeout > 0) seconds = std::min(seconds, request.idleTimeout - SecondsSince(lastByte));
    return seconds;
}

HttpAnswer HttpTransfer::Stop(Outcome outcome) {
    long status = 0;
    curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
    answer.outcome = outcome;
    answer.status = int(status);
    answer.finalUrl = url;
    if (outcome == Outcome::TimedOut) answer.error = "Timed out";
    if (outcome == Outcome::Cancelled) answer.error = "Cancelled";
    try {
        if (file) file->Close();
    } catch (const FileError& error) {
        answer.outcome = Outcome::SaveFailed;
        answer.error = error.what();
        answer.fileError = error;
    }
    // A member isn't moved on return by itself, and the body may be large. The answer is used up
    // afterwards, so a transfer is stopped only once.
    return std::move(answer);
}

}  // namespace engine
