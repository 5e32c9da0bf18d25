/*
 * Decides how a request gets its answer. Send checks the request, logs it and wraps it with its
 * callback in a shared call state; then an offline device, a scripted rule, the network thread or
 * a missing rule settles it, in that order. Replies of rules are reshaped into answers here and,
 * for delivery on the main thread, held back for their delay by the device thread. Fetch turns the
 * callback into a task.
 */
#include "engine/net/Http.h"

#include "engine/core/Journal.h"
#include "engine/device/Device.h"
#include "engine/device/DeviceThread.h"
#include "engine/net/HttpScript.h"
#include "engine/net/HttpThread.h"

namespace engine {

using Outcome = HttpAnswer::Outcome;

Static<bool> Http::allowReal{false};
Static<std::string> Http::trustFile;

namespace {

bool IsName(std::string_view text) {
    return !text.empty() && std::ranges::all_of(text, [](char c) {
        // strchr also finds the closing zero of its string, so a zero byte is ruled out first.
        return std::isalnum(uint8_t(c)) || (c && std::strchr("!#$%&'*+-.^_`|~", c));
    });
}

void Check(const HttpRequest& request) {
    const auto url = Url::Parse(request.url);
    if (!url || url->host.empty() || (url->scheme != "http" && url->scheme != "https"))
        throw std::invalid_argument("No web address: " + request.url);
    if (!IsName(request.method)) throw std::invalid_argument("No request method: " + request.method);
    // Unsigned, or the bytes of UTF-8 text from 0x80 up could be negative and count as control
    // characters. A tab is refused too.
    const auto isControl = [](char c) { return uint8_t(c) < 0x20 || c == 0x7F; };
    for (const auto& [name, value] : request.headers)
        if (!IsName(name) || std::ranges::any_of(value, isControl))
            throw std::invalid_argument("Header " + name + " can't be sent");
}

/// A rule's reply as if it had come from the server.
HttpAnswer AnswerOf(const HttpRequest& request, Http::Reply reply) {
    HttpAnswer answer;
    answer.outcome = reply.outcome;
    answer.finalUrl = request.url;
    if (reply.outcome != Outcome::Answered) {
        answer.error = NameOf(reply.outcome);
        if (reply.outcome == Outcome::Refused) answer.status = reply.status;  // it had arrived before
        return answer;
    }
    answer.status = reply.status;
    answer.headers = std::move(reply.headers);
    // The same split as in a real transfer: 204 / 100 is 2 and goes into the file, 404 / 100 is 4
    // and stays in the body.
    if (request.saveTo.empty() || reply.status / 100 != 2) {
        answer.body = std::move(reply.body);
        return answer;
    }
    try {
        Files::Write(request.saveTo, reply.body);
    } catch (const FileError& error) {
        answer.outcome = Outcome::SaveFailed;
        answer.error = error.what();
        answer.fileError = error;
    }
    return answer;
}

void SendToScript(const std::shared_ptr<HttpCall::State>& call, Http::Reply reply) {
    const HttpRequest& request = call->request;
    // The shorter limit wins in either order: a delay of 200 with limits 100 and 5 is cut to 100,
    // then to 5. A limit of 0 is none.
    for (double limit : {request.timeout, request.idleTimeout})
        if (limit > 0 && reply.delay > limit) reply = {.delay = limit, .outcome = Outcome::TimedOut};
    // Whoever waits on the main thread keeps the next frame away.
    if (request.deliverOn == HttpRequest::Deliver::Worker) return call->End(AnswerOf(request, std::move(reply)));
    // Read before the lambda takes the reply, since the order in which arguments are evaluated is
    // open.
    const double delay = reply.delay;
    // Its thread has the next frame's answers ready before the main thread asks for them.
    DeviceThread::Post(delay, [call, reply = std::move(reply)] {
        if (call->isCancelled) return;  // it has ended, and no file of it may come into being
        if (Device::IsOnline())
            call->End(AnswerOf(call->request, reply));
        else
            call->End(Outcome::NoConnection, "The device is offline");
    });
}

}  // namespace

HttpCall Http::Send(HttpRequest request, Done done) {
    Check(request);
    Journal::Add(Journal::Kind::Http, request.method + " " + request.url);
    auto call = std::make_shared<HttpCall::State>(std::move(request), std::move(done));
    if (!Device::IsOnline()) {
        call->End(Outcome::NoConnection, "The device is offline");
    } else if (auto reply = HttpScript::Find(call->request)) {
        SendToScript(call, std::move(*reply));
    } else if (allowReal) {
        // Not atomic, so it is set before the network thread or a caller of Cancel can see the
        // call.
        call->isReal = true;
        HttpThread::Get().Start(call);
    } else {
        call->End(Outcome::NoConnection, "No rule answers " + call->request.url);
    }
    return HttpCall(call);
}

// A request that Check refuses throws from here, before there is a task.
Task<HttpAnswer> Http::Fetch(HttpRequest request) {
    Completion<HttpAnswer> completion;
    request.deliverOn = HttpRequest::Deliver::Main;
    Send(std::move(request), [completion](const HttpAnswer& answer) { completion.Set(answer); });
    return completion.GetTask();
}

bool Http::WaitForNext(double limit) {
    return HttpThread::Get().WaitForNext(limit);
}

static void ForgetRequests() {
    HttpThread::ForgetAll();
}
RESTART_HOOK(RestartStage::Services, ForgetRequests);

}  // namespace engine
