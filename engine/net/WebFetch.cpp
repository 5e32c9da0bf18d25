/*
 * Fetches one address and turns the low-level answer into a result that can be polled or awaited
 * through Done. The constructor either queues a file read or sends an HTTP request, and both ways
 * meet in End, which sets answer and result before it raises the event. Both callbacks hold a Ref
 * and do nothing once the fetch is gone.
 */
#include "engine/net/WebFetch.h"

#include "engine/device/DeviceThread.h"
#include "engine/net/Url.h"
#include "engine/render/Texture.h"
#include "engine/text/Text.h"

namespace engine {

WebFetch::WebFetch(std::string url, double timeoutSeconds, HttpHeaders headers) {
    if (timeoutSeconds < 0) throw std::invalid_argument("A negative time-out");
    const auto parts = Url::Parse(url);
    if (parts && parts->scheme == "file") {
        RunLater(0, [self = Ref<WebFetch>(this), path = Url::Unescape(parts->path)] {
            if (self) self->End(ReadFile(path));
        });
        return;
    }
    HttpRequest request;
    request.url = std::move(url);
    request.timeout = timeoutSeconds;
    // Has to be read before the headers are moved away on the next line. A caller who names an
    // encoding gets the bytes still packed.
    request.unpack = !headers.Has("Accept-Encoding");
    request.headers = std::move(headers);
    call = Http::Send(std::move(request), [self = Ref<WebFetch>(this)](const HttpAnswer& answer) {
        if (self) self->End(answer);
    });
}

WebFetch::~WebFetch() {
    call.Cancel();
}

HttpAnswer WebFetch::ReadFile(const std::string& path) {
    HttpAnswer read;
    try {
        read.body = ByteView(Files::Read(path)).AsText();
    } catch (const FileError& error) {
        // A file that cannot be read thus ends as ConnectionError in End.
        read.outcome = HttpAnswer::Outcome::NoConnection;
        read.error = error.what();
    }
    return read;
}

void WebFetch::End(HttpAnswer given) {
    answer = std::move(given);
    switch (answer.outcome) {
        case HttpAnswer::Outcome::Answered:
            // An answer of 404 becomes ProtocolError with the text "HTTP status 404"; its body and
            // headers stay readable.
            result = answer.status >= 400 ? Outcome::ProtocolError : Outcome::Success;
            if (result == Outcome::ProtocolError) answer.error = "HTTP status " + std::to_string(answer.status);
            break;
        case HttpAnswer::Outcome::Refused:
        case HttpAnswer::Outcome::SaveFailed:
            result = Outcome::DataError;
            break;
        default:
            result = Outcome::ConnectionError;
    }
    Done.Raise();
}

float WebFetch::Progress() const {
    return IsDone() ? 1 : call.Progress();
}
std::string WebFetch::Text() const {
    return engine::Text::Decode(answer.body);
}
Texture* WebFetch::Picture() {
    // Only a decoded picture is kept, so bytes that are no picture are tried again at each call.
    if (!picture) picture = Texture::Decode(ByteView(answer.body));
    return picture;
}

ENUM(WebFetch::Outcome, Running, Success, ConnectionError, ProtocolError, DataError);

}  // namespace engine
