#pragma once
#include <functional>
#include <string>

namespace engine {

/// What the player allows the program to do, by the platform's names ("android.permission.POST_NOTIFICATIONS").
/// Everything is granted unless a test says otherwise. Any thread.
class Permissions {
public:
    using Answer = std::function<void(const std::string& name)>;

    static bool IsGranted(const std::string& name);
    /// One of the two is called later, on the phone's own thread.
    static void Request(const std::string& name, Answer granted, Answer denied);

    /// The player's own decision, in place of the default.
    static void Decide(const std::string& name, bool isGranted);
};

}  // namespace engine
