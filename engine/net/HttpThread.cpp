/*
 * Runs the network transfers on one thread with a curl multi handle. Start and Wake only leave
 * word, through the locked list and curl_multi_wakeup; the loop in Run then takes new calls, moves
 * bytes, hands over finished transfers, ends cancelled or late ones and sleeps. Once the loop
 * runs, the transfers belong to that thread and need no lock, while waiting, ended and isClosing
 * are shared and do.
 */
#include "engine/net/HttpThread.h"

#include <csignal>

namespace engine {

static std::atomic<bool> isStarted{false};

HttpThread& HttpThread::Get() {
    static auto* made = [] {
        isStarted = true;
        auto* thread = new HttpThread;
        curl_global_init(CURL_GLOBAL_DEFAULT);
        thread->multi = curl_multi_init();
        thread->thread = std::thread([thread] { thread->Run(); });
        std::atexit([] { Get().Join(); });
        return thread;
    }();
    return *made;
}

void HttpThread::Start(std::shared_ptr<HttpCall::State> call) {
    {
        std::lock_guard guard(lock);
        waiting.push_back(std::move(call));
    }
    Wake();
}

void HttpThread::Wake() {
    // A wakeup that comes while the loop isn't polling makes the next poll return at once, so none
    // is lost.
    curl_multi_wakeup(multi);
}

bool HttpThread::WaitForNext(double limit) {
    std::unique_lock guard(lock);
    if (!changed.wait_for(guard, std::chrono::duration<double>(limit), [&] { return ended > 0; })) return false;
    // Takes off one ended request only, so two that ended together satisfy two waits.
    --ended;
    return true;
}

void HttpThread::ForgetAll() {
    // The new life has to begin before the wakeup, or the loop could look round and find nothing
    // to end.
    HttpCall::State::ForgetAll();
    // Get() would start the thread just to tell it that there is nothing to forget.
    if (!isStarted) return;
    HttpThread& thread = Get();
    thread.Wake();
    std::lock_guard guard(thread.lock);
    thread.ended = 0;
}

void HttpThread::Run() {
    sigset_t broken;  // writing to a server that has gone is no reason to end the program
    sigemptyset(&broken);
    sigaddset(&broken, SIGPIPE);
    pthread_sigmask(SIG_BLOCK, &broken, nullptr);

    while (true) {
        TakeNew();
        int running = 0;
        curl_multi_perform(multi, &running);
        // Ahead of EndOverdue, so that a complete answer counts even when its time ran out in the
        // same round.
        TakeFinished();
        EndOverdue();
        {
            std::lock_guard guard(lock);
            if (isClosing) break;
        }
        curl_multi_poll(multi, nullptr, 0, MillisecondsToWait(), nullptr);
    }
    // Curl wants this order: handles leave the multi handle, then they are cleaned up with their
    // transfers, and the multi handle goes last.
    for (auto& [handle, transfer] : transfers) curl_multi_remove_handle(multi, handle);
    transfers.clear();
    curl_multi_cleanup(multi);
}

void HttpThread::TakeNew() {
    std::vector<std::shared_ptr<HttpCall::State>> calls;
    {
        std::lock_guard guard(lock);
        calls.swap(waiting);
    }
    for (auto& call : calls) {
        auto transfer = std::make_unique<HttpTransfer>(std::move(call));
        CURL* handle = transfer->Handle();
        curl_multi_add_handle(multi, handle);
        transfers[handle] = std::move(transfer);
    }
}

void HttpThread::TakeFinished() {
    int left = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        // Both values are copied first, as removing the handle makes the message invalid.
        CURL* handle = message->easy_handle;
        const CURLcode code = message->data.result;
        curl_multi_remove_handle(multi, handle);
        auto place = transfers.find(handle);
        if (place->second->FollowsRedirect(code)) {
            curl_multi_add_handle(multi, handle);
            continue;
        }
        std::unique_ptr<HttpTransfer> transfer = std::move(place->second);
        transfers.erase(place);
        HttpAnswer answer = transfer->Finish(code);
        End(std::move(transfer), std::move(answer));
    }
}

void HttpThread::EndOverdue() {
    for (auto place = transfers.begin(); place != transfers.end();) {
        const auto outcome = place->second->Overdue();
        if (!outcome) {
            ++place;
            continue;
        }
        curl_multi_remove_handle(multi, place->first);
        std::unique_ptr<HttpTransfer> transfer = std::move(place->second);
        place = transfers.erase(place);
        HttpAnswer answer = transfer->Stop(*outcome);
        End(std::move(transfer), std::move(answer));
    }
}

void HttpThread::End(std::unique_ptr<HttpTransfer> transfer, HttpAnswer answer) {
    const std::shared_ptr<HttpCall::State> call = transfer->call;
    // Posted before the count goes up, so that whoever WaitForNext lets go finds the call of
    // `done` already queued.
    call->End(std::move(answer));
    if (call->IsForgotten()) {
        // What its callbacks hold belongs to the main thread and must end there.
        MainQueue::Post([call] {});
        return;
    }
    std::lock_guard guard(lock);
    ++ended;
    changed.notify_all();
}

int HttpThread::MillisecondsToWait() const {
    double seconds = HttpTransfer::LongestWait;
    for (const auto& [handle, transfer] : transfers) seconds = std::min(seconds, transfer->SecondsLeft());
    // Rounded up: 0.0004 seconds would be 0 milliseconds and the loop would spin until the
    // deadline. 0.25 seconds give 251.
    return int(std::max(seconds, 0.0) * 1000) + 1;
}

void HttpThread::Join() {
    {
        std::lock_guard guard(lock);
        isClosing = true;
    }
    Wake();
    thread.join();
}

}  // namespace engine
