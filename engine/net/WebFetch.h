#pragma once
#include <cstdint>
#include <string>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/net/Http.h"

namespace engine {

class Texture;

/// One GET that is looked at frame by frame; file:// addresses too. Destroying it cancels it.
class WebFetch : public Object {
public:
    enum class Outcome { Running, Success, ConnectionError, ProtocolError, DataError };

    /// A timeout of 0 is none; a negative one throws std::invalid_argument.
    explicit WebFetch(std::string url, double timeoutSeconds = 0, HttpHeaders headers = {});
    ~WebFetch() override;

    bool IsDone() const { return result != Outcome::Running; }
    float Progress() const;
    int64_t Status() const { return answer.status; }
    const std::string& Error() const { return answer.error; }
    Outcome Result() const { return result; }
    const std::string& Bytes() const { return answer.body; }
    const HttpHeaders& Headers() const { return answer.headers; }
    std::string Text() const;
    /// The same one at each call; null when the bytes are no picture.
    Texture* Picture();

    Event<> Done;

private:
    static HttpAnswer ReadFile(const std::string& path);
    void End(HttpAnswer given);

    HttpCall call;
    HttpAnswer answer;
    Outcome result = Outcome::Running;
    Ref<Texture> picture;
};

}  // namespace engine
