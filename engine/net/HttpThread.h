#pragma once
#include <condition_variable>
#include <thread>

#include "engine/net/HttpTransfer.h"

namespace engine {

/// The one thread that all transfers share, with its open connections. Callbacks never run on it.
class HttpThread {
public:
    static HttpThread& Get();

    void Start(std::shared_ptr<HttpCall::State> call);
    /// Something was cancelled.
    void Wake();
    bool WaitForNext(double limit);
    /// A new process life begins.
    static void ForgetAll();

private:
    HttpThread() = default;
    void Run();
    void TakeNew();
    void TakeFinished();
    void EndOverdue();
    void End(std::unique_ptr<HttpTransfer> transfer, HttpAnswer answer);
    int MillisecondsToWait() const;
    void Join();

    std::mutex lock;
    std::condition_variable changed;
    std::vector<std::shared_ptr<HttpCall::State>> waiting;
    int ended = 0;  ///< and not yet waited for
    bool isClosing = false;
    std::thread thread;

    CURLM* multi = nullptr;
    std::map<CURL*, std::unique_ptr<HttpTransfer>> transfers;  // this thread's own
};

}  // namespace engine
