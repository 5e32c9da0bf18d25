/*
 * Stands in for the phone: opens addresses, keeps a clipboard, tells the loop when the player
 * leaves or returns, and records these actions in the journal. Opening an address outside the
 * program sets a flag in `state`, and the next loss of focus uses it up to send the program away.
 * Facts about the app come from the package, with defaults where it has none.
 */
#include "engine/device/Device.h"

#include <spawn.h>
#include <strings.h>
#include <sys/wait.h>
#include <unistd.h>

#include <utility>

#include "engine/core/Log.h"
#include "engine/core/Loop.h"
#include "engine/core/World.h"
#include "engine/device/CallText.h"
#include "engine/device/OnDisplay.h"
#include "engine/storage/Files.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/storage/SettingsStore.h"

namespace engine {

DeviceFacts Device::facts;
DeviceWindow Device::window;

namespace {

struct State {
    std::string clipboard;
    bool addressIsOpen = false;  ///< the player may go and look at it
} state;

template <class... Args>
void Record(std::string_view action, const Args&... arguments) {
    RecordCall(Journal::Kind::Device, "Device." + std::string(action), arguments...);
}

bool IsWebAddress(const std::string& address) {
    return strncasecmp(address.c_str(), "http://", 7) == 0 || strncasecmp(address.c_str(), "https://", 8) == 0;
}

/// The address is one argument of a program, never part of a command line. `setsid` leaves the browser on its own.
void OpenOnDesktop(const std::string& address) {
    // With --fork, setsid starts the browser in a process of its own and returns, so the waitpid
    // below collects setsid and doesn't last as long as the browser.
    const char* arguments[] = {"setsid", "--fork", "xdg-open", address.c_str(), nullptr};
    pid_t opener;
    if (const int error = posix_spawnp(&opener, arguments[0], nullptr, nullptr, const_cast<char**>(arguments), environ))
        return Log::Error("no browser can be opened: " + std::generic_category().message(error));
    waitpid(opener, nullptr, 0);
}

/// The sample's own addresses, of which the package has a picture. False for others.
bool ShowPackedPage(const std::string& address) {
    const size_t start = address.find("://") + 3;
    const auto picture =
        Paths::Inside(Paths::Package() + "/outside/pages", address.substr(start, address.find('?') - start) + ".png");
    if (!picture || !Files::Exists(*picture)) return false;
    // The page's number is known only after Add returns, but the close function is handed over
    // before that, so both share this holder.
    const auto page = std::make_shared<std::atomic<uint64_t>>(0);
    *page = OnDisplay::Add(
        {.kind = OnDisplay::Kind::Page, .text = address.substr(start), .picture = *picture, .close = [page] {
             OnDisplay::Remove(*page);
         }});
    return true;
}

void ForgetPhone() {
    // Cleared before UsePackage, which fills in only some of the facts.
    Device::facts = {};
    state = {};
    Device::UsePackage();
}
RESTART_HOOK(RestartStage::NewPhone, ForgetPhone);

}  // namespace

void Device::OpenUrl(const std::string& address) {
    Record("OpenUrl", address);
    const bool isPage = window.opensAddresses && IsWebAddress(address);
    // A packed page is shown inside the program, so the flag for leaving it stays unset.
    if (isPage && ShowPackedPage(address)) return;
    state.addressIsOpen = true;
    if (isPage) OpenOnDesktop(address);
}

void Device::SetAway(bool away) {
    // No change means no journal entry either.
    if (away == Loop::IsAway()) return;
    Record("SetAway", away);
    Loop::SetAway(away);
}

void Device::SetFocus(bool focused) {
    if (focused)
        SetAway(false);
    else if (std::exchange(state.addressIsOpen, false))
        SetAway(true);
}

std::string Device::Clipboard() {
    // A clipboard supplied by the window takes precedence over the one kept here.
    return window.clipboard ? window.clipboard() : state.clipboard;
}

void Device::SetClipboard(const std::string& text) {
    Record("SetClipboard", text);
    state.clipboard = text;
    if (window.setClipboard) window.setClipboard(text);
}

void Device::Impact(ImpactStrength strength) {
    // Indexed by the strength, so the names must stay in the order of the enum's values.
    static constexpr const char* names[] = {"Light", "Medium", "Heavy"};
    Record("Impact", names[int(strength)]);
}

void Device::UsePackage(const std::string& folder) {
    Paths::UsePackage(folder);
    // Fresh defaults, so a fact absent from the new package doesn't keep the value of the one
    // before.
    const DeviceFacts first;
    const auto take = [](std::string& fact, const char* name, const std::string& otherwise) {
        const std::string packed = Package::Fact(name);
        fact = packed.empty() ? otherwise : packed;
    };
    take(facts.packageId, "packageId", first.packageId);
    take(facts.productName, "productName", first.productName);
    take(facts.companyName, "companyName", first.companyName);
    take(facts.version, "version", first.version);
}

void Device::Reset() {
    // Reaches ForgetPhone through its NewPhone hook.
    World::StartAfresh();
}

void Device::Restart(bool killed) {
    if (killed) SettingsStore::Kill();
    World::Restart();
}

}  // namespace engine
