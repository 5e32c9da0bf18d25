#pragma once
#include "engine/net/Http.h"

namespace engine {

/// One request from the call that sent it to the call of its `done`.
struct HttpCall::State : std::enable_shared_from_this<State> {
    const HttpRequest request;
    const std::string trustFile = Http::trustFile;
    std::atomic<bool> isCancelled{false};
    std::atomic<bool> isDone{false};
    std::atomic<float> progress{0};
    bool isReal = false;  ///< goes over the network

    State(HttpRequest request, Http::Done done);

    /// Any thread; the first end counts.
    void End(HttpAnswer answer);
    void End(HttpAnswer::Outcome outcome, std::string error);
    void ShowProgress(float now);
    /// Its process life is over: nobody waits for it.
    bool IsForgotten() const { return life != currentLife; }

    static void ForgetAll() { ++currentLife; }

private:
    void Deliver(std::function<void()> call);
    void RunDone(const HttpAnswer& answer);

    static std::atomic<uint32_t> currentLife;
    const uint32_t life = currentLife;
    Http::Done done;
    std::atomic<bool> hasEnded{false};
    std::mutex callbacks;  ///< workers would run them side by side
};

}  // namespace engine
