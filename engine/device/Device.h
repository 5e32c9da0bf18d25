#pragma once
#include <functional>
#include <set>
#include <string>

#include "engine/math/Shapes.h"

namespace engine {

enum class Platform { Android, Desktop, Apple };
enum class Network { None, Local, Carrier };
enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

struct GraphicsFacts {
    std::string name = "Demo GPU", interface = "OpenGLES3", details = "OpenGL ES 3.0";
    int memoryMb = 2048;
    int shaderLevel = 50;
    bool compute = false;
    int largestTexture = 4096;
};

/// What the program knows about the phone. The program presents itself as an Android phone.
struct DeviceFacts {
    Platform platform = Platform::Android;
    bool inEditor = false, debugBuild = false, running = true, headless = false;
    std::string packageId = "com.demo.game", productName = "Demo", companyName = "Halvorn", version = "1.0.0";
    std::string installer = "com.android.vending", osText = "AndroidOS 14 / API-34 (DEMO/1)";
    std::string model = "Demo D1", deviceName = "Demo phone";
    int memoryMb = 8192;
    GraphicsFacts graphics;
    Vector2 screenSize{1080, 1920};  ///< pixels
    float dpi = 420;
    Rect safeArea{0, 0, 1080, 1920};  ///< pixels, y from the bottom
    Orientation screenOrientation = Orientation::Portrait, deviceOrientation = Orientation::Portrait;
    bool rotatesToPortrait = true, rotatesToUpsideDown = true, rotatesToLandscapeLeft = true,
         rotatesToLandscapeRight = true;
    bool keepsScreenOn = false;  ///< else the system's setting
    std::string locale = "en-US";
    float battery = 0.8f;  ///< -1 = unknown
    Network network = Network::Local;
    std::set<std::string> installedApps;  ///< package identifiers
};

/// A language as the phone's system names it.
struct SystemLanguageName {
    std::string name;  ///< empty for one that the system has no name for
    int number = -1;   ///< stored and compared by callers
};

enum class ImpactStrength { Light, Medium, Heavy };

/// What a desktop window adds to the phone's actions. Empty without one.
struct DeviceWindow {
    bool opensAddresses = false;  ///< web addresses go to the desktop's browser
    std::function<std::string()> clipboard;
    std::function<void(const std::string&)> setClipboard;
};

/// The phone: facts, actions and its life from one process to the next.
class Device {
public:
    /// Settable between frames, read from any thread.
    static DeviceFacts facts;
    static DeviceWindow window;

    static bool IsOnline() { return facts.network != Network::None; }
    /// From `facts.locale`.
    static SystemLanguageName SystemLanguage();
    /// Two capital letters, may be empty.
    static std::string Region();

    static void OpenUrl(const std::string& address);
    /// The player leaves the game or comes back; heard in the next frame.
    static void SetAway(bool away);
    /// For the window. Losing the focus counts as leaving only after an address was opened: a visit to a store.
    static void SetFocus(bool focused);
    static std::string Clipboard();
    static void SetClipboard(const std::string& text);
    static bool HasHaptics() { return true; }
    static void Impact(ImpactStrength strength);

    /// The program's package from now on, and the facts it brings. Empty: the one beside the program.
    static void UsePackage(const std::string& folder = "");

    /// A new phone: nothing is stored, all at its defaults. Every test begins with it.
    static void Reset();
    /// A new process on the same phone: folders and settings stay. Killed: unsaved settings are lost.
    static void Restart(bool killed = false);
};

}  // namespace engine
