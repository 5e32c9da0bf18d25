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

/// The phone: facts, actions and its life from one process to the next.
class Device {
public:
    /// Settable between frames, read from any thread.
    static DeviceFacts facts;
};

}  // namespace engine
