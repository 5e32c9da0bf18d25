/*
 * Reads the number of the platform from a text resource, keeps it in a static value and translates
 * it into a name. The first request loads the file; ReloadCurrentPlatformFile reads it again at
 * any time.
 */
#include "sdk/foundation/core/Platform.h"

#include <algorithm>
#include <iterator>

#include "engine/storage/Resources.h"
#include "engine/text/Parse.h"

using namespace engine;

namespace Quorvane {

std::span<const int> Platform::AllPlatforms() {
    // Static, so that the span stays valid after the return. Windows and WSAPlayer share the value
    // 5, which is therefore listed once; the two values for an unknown platform and a missing file
    // are left out.
    static constexpr int all[] = {iOS,     tvOS,      Amazon,    Android, WSAPlayer,       macOS, WindowsStandalone,
                                  Linux,   WebGL,     SamsungTV, Switch,  DedicatedServer, PS4,   PS5,
                                  XboxOne, XboxSeries};
    return all;
}

int Platform::Current() {
    // Any negative value means not known yet. A missing file gives -2 and is looked for again at
    // the next call, while text that is no number gives 0, which stays.
    if (current < 0) ReloadCurrentPlatformFile();
    return current;
}

void Platform::ReloadCurrentPlatformFile() {
    const auto* file = Resources::Find<TextFile>(PlatformFileResourcePath);
    current = file ? ParseWhole<int>(file->text).value_or(Unknown) : MissingPlatformFile;
}

std::string Platform::GetPlatformName(int platform) {
    constexpr const char* unknown = "Unknown";
    // The index is the platform constant, so the order must follow the numbers: Switch is 12 and
    // finds "Nintendo Switch". No constant has the value 6, and its place must stay filled to keep
    // the later names in step.
    constexpr const char* names[] = {unknown,
                                     "iOS",
                                     "tvOS",
                                     "Android",
                                     "Amazon",
                                     "WSAPlayer",
                                     unknown,
                                     "macOS",
                                     "WindowsStandalone",
                                     "Linux",
                                     "WebGL",
                                     "SamsungTV",
                                     "Nintendo Switch",
                                     "Dedicated Server",
                                     "PS4",
                                     "PS5",
                                     "XboxOne",
                                     "XboxSeries"};
    return platform >= 0 && platform < int(std::size(names)) ? names[platform] : unknown;
}

}  // namespace Quorvane
