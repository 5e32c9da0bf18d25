#pragma once
#include <string>
#include <vector>

#include "engine/core/DateTime.h"

namespace engine {

struct NotificationChannel {
    std::string id, name, description;
    int importance = 3;  ///< none 0, low 2, default 3, high 4
};

struct Notification {
    std::string title, text, icon, channel;
    DateTime fireTime;          ///< local time
    bool inForeground = false;  ///< shown also while the game runs
};

/// The phone's local notifications. They outlive the process; one whose time has come counts as shown.
class Notifications {
public:
    static void AddChannel(const NotificationChannel& channel);
    static void Schedule(const Notification& notification);
    static void CancelShown();
    static void CancelScheduled();

    /// Not shown yet, in order of scheduling.
    static std::vector<Notification> Pending();
    static std::vector<Notification> Shown();
};

}  // namespace engine
