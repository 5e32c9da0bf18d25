#include "engine/net/HttpCall.h"

#include "engine/net/HttpThread.h"

namespace engine {

std::atomic<uint32_t> HttpCall::State::currentLife{0};

HttpCall::State::State(HttpRequest request, Http::Done done) : request(std::move(request)), done(std::move(done)) {}

void HttpCall::State::Deliver(std::function<void()> call) {
    auto guarded = [self = shared_from_this(), call = std::move(call)] {
        std::lock_guard guard(self->callbacks);
        if (!self->IsForgotten() && !self->isDone) call();
    };
    if (request.deliverOn == HttpRequest::Deliver::Main)
        MainQueue::Post(std::move(guarded));
    else
        Workers::Post(std::move(guarded));
}

void HttpCall::State::End(HttpAnswer answer) {
    if (hasEnded.exchange(true)) return;
    Deliver([this, answer = std::move(answer)] { RunDone(answer); });
}

void HttpCall::State::RunDone(const HttpAnswer& answer) {
    if (answer.outcome == HttpAnswer::Outcome::Answered) {
        progress = 1;
        const bool isRefusedFile = !request.saveTo.empty() && !answer.IsSuccess();
        if (request.onProgress && !isRefusedFile) request.onProgress(1);
    }
    isDone = true;
    // What the caller gave us must not live on with a network thread that is late to let go.
    const Http::Done last = std::exchange(done, nullptr);
    if (last) last(answer);
}

void HttpCall::State::End(HttpAnswer::Outcome outcome, std::string error) {
    HttpAnswer answer;
    answer.outcome = outcome;
    answer.error = std::move(error);
    answer.finalUrl = request.url;
    End(std::move(answer));
}

void HttpCall::State::ShowProgress(float now) {
    progress = now;
    if (request.onProgress) Deliver([this, now] { request.onProgress(now); });
}

void HttpCall::Cancel() const {
    if (!state) return;
    state->isCancelled = true;
    // A transfer ends on its own thread, so that its file is closed before anybody hears of it.
    if (state->isReal)
        HttpThread::Get().Wake();
    else
        state->End(HttpAnswer::Outcome::Cancelled, "Cancelled");
}

bool HttpCall::IsDone() const {
    return state && state->isDone;
}
float HttpCall::Progress() const {
    return state ? state->progress.load() : 0;
}

}  // namespace engine
