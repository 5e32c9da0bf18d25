/*
 * Keeps the phone's local notifications in one list, in order of scheduling, and records each
 * change in the journal. No timer moves an entry from pending to shown: that is worked out from
 * its fire time and the local clock whenever someone asks or cancels. The list is emptied only
 * with a new phone, not with an ordinary restart of the program.
 */
#include "engine/device/Notifications.h"

#include <algorithm>

#include "engine/core/Clock.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"

namespace engine {

// They belong to the phone: a new process finds them as they were.
static std::vector<Notification> notifications;

static bool IsShown(const Notification& notification) {
    // An entry due at 12:00 counts as shown from 12:00 exactly. If the clock is set back before
    // that, it is pending again.
    return notification.fireTime <= Clock::LocalNow();
}
static bool IsPending(const Notification& notification) {
    // Defined as the exact opposite, so at any one time an entry belongs to just one of the two
    // groups.
    return !IsShown(notification);
}

// Returns copies, so the caller may go on scheduling or cancelling while it walks through the
// result.
static std::vector<Notification> Those(bool (*areWanted)(const Notification&)) {
    std::vector<Notification> found;
    std::ranges::copy_if(notifications, std::back_inserter(found), areWanted);
    return found;
}

// The channel is recorded but not kept, and Schedule does not look for it.
void Notifications::AddChannel(const NotificationChannel& channel) {
    RecordCall(Journal::Kind::Device, "Notifications.AddChannel", channel.id, channel.name, channel.description,
               channel.importance);
}

void Notifications::Schedule(const Notification& notification) {
    RecordCall(Journal::Kind::Device, "Notifications.Schedule", notification.title, notification.text,
               notification.channel);
    // Nothing is merged: scheduling the same notification twice keeps two entries. One whose time
    // has already passed counts as shown at once.
    notifications.push_back(notification);
}

void Notifications::CancelShown() {
    RecordCall(Journal::Kind::Device, "Notifications.CancelShown");
    std::erase_if(notifications, IsShown);
}

void Notifications::CancelScheduled() {
    RecordCall(Journal::Kind::Device, "Notifications.CancelScheduled");
    std::erase_if(notifications, IsPending);
}

std::vector<Notification> Notifications::Pending() {
    return Those(IsPending);
}
std::vector<Notification> Notifications::Shown() {
    return Those(IsShown);
}

static void ForgetNotifications() {
    notifications.clear();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetNotifications);

}  // namespace engine
