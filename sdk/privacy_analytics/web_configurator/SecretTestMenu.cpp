#include "sdk/privacy_analytics/web_configurator/SecretTestMenu.h"

#include <regex>

#include "engine/core/Describe.h"
#include "engine/panels/ScreenDraw.h"
#include "engine/scene/Scenes.h"
#include "engine/text/Locale.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/privacy_analytics/web_configurator/UploadConfigDiffService.h"

using namespace engine;
using Quorvane::TesterGUI::Launcher::ScreenCorner;

namespace Quorvane::WebConfigurator::Testing {

void SecretTestMenu::OnCreate() {
    if (FindAll<SecretTestMenu>(Inactive::Include).size() > 1) return Destroy(Host());
    Scenes::Keep(Host());
}

void SecretTestMenu::OnStart() {
    ReadSequence();
    ScreenDraw::Allow(this, !hidden);
}

void SecretTestMenu::ReadSequence() {
    std::string codes = Upper(sequence, Locale::Invariant());
    if (!codes.ends_with(';')) codes += ';';
    for (const auto& [other, code] : {std::pair("UL", "TL"), {"DL", "BL"}, {"DR", "BR"}, {"UR", "TR"}})
        codes = std::regex_replace(codes, std::regex(other), code);

    std::smatch found;
    if (!std::regex_search(codes, found, std::regex("(TL;|TR;|BL;|BR;)+")))
        Log::Error("Sequence is empty! You must enter a sequence!");
    else if (found.str() != codes)
        Log::Error("Sequence is invalid. Not possible to unlock screen with this sequence.");
    else
        expected = codes;
}

static const char* CodeOf(ScreenCorner corner) {
    switch (corner) {
        case ScreenCorner::TopLeft:
            return "TL;";
        case ScreenCorner::BottomLeft:
            return "BL;";
        case ScreenCorner::TopRight:
            return "TR;";
        case ScreenCorner::BottomRight:
            return "BR;";
        default:
            return "";
    }
}

void SecretTestMenu::OnUpdate() {
    const auto [isNew, corner] = drag.Follow(CornerSize);
    if (isNew) entered.clear();
    if (!corner) return;
    entered += CodeOf(*corner);
    if (expected.empty() || !entered.ends_with(expected)) return;
    entered.clear();
    drag.Forget();
    hidden ? ShowSecretMenu() : HideSecretMenu();
}

void SecretTestMenu::ShowSecretMenu() {
    hidden = false;
    ScreenDraw::Allow(this, true);
}

void SecretTestMenu::HideSecretMenu() {
    hidden = true;
    ScreenDraw::Allow(this, false);
}

void SecretTestMenu::OnDisable() {
    if (!hidden) HideSecretMenu();
}

void SecretTestMenu::OnDrawScreen() {
    const auto [width, height] = Device::facts.screenSize;
    const Vector2 size{0.2f * width, 0.1f * height};
    if (ScreenDraw::Button({0.3f * width, 0.9f * height, size.x, size.y}, "Upload Config Diff File"))
        UploadConfigDiffService::UploadWhenRunning();
    if (ScreenDraw::Button({0.5f * width, 0.9f * height, size.x, size.y}, "Exit Secret Menu")) HideSecretMenu();
}

DESCRIBE(SecretTestMenu, engine::Component) {
    FIELDS(sequence);
}

}  // namespace Quorvane::WebConfigurator::Testing
