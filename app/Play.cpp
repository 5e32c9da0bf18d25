#include "app/Play.h"

#include <cstdio>

#include "engine/device/Device.h"
#include "engine/input/Input.h"
#include "engine/render/Render.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiRect.h"

using namespace engine;

namespace {

constexpr double frameTime = 1.0 / 60;

void UseEdition(const std::string& edition, const std::string& package) {
    Package::Build(PROJECT_FOLDER "/content", edition, package);
    Device::UsePackage(package);
}

int PlayInWindow() {
    Render::Open(Render::Start::Window, 540, 960, Package::Fact("productName"));
    Loop::Run();
    Render::Close();
    return 0;
}

/// Frames of even length until that much game time has passed or the game ends. False when its time stands still.
bool RunUntil(double seconds) {
    Clock::ByHand();
    const double patience = seconds + 60;  // pauses of the game are fine, an endless one is not
    double passed = 0;
    do {
        Loop::Step(frameTime);
        passed += frameTime;
    } while (Loop::IsRunning() && Clock::Time() < seconds && passed < patience);
    return passed < patience;
}

void End() {
    if (!Loop::IsRunning()) return;
    Loop::Quit();
    Loop::Step(frameTime);
}

int SaveOnePicture(const Options& options) {
    if (!Render::Open(Render::Start::Offscreen)) return 1;
    const bool isInTime = RunUntil(options.at);
    if (!isInTime) Log::Error("the game's time stands still before the picture");
    const bool isSaved = isInTime && Render::SavePicture(options.picture);
    End();
    Render::Close();
    return isSaved ? 0 : 1;
}

/// Taps the first button of the scene, as a player would to begin.
void TapToStart() {
    const Button* button = FindFirst<Button>();
    if (!button) return;
    Input::Feed(InputEvent::Press(0, UiRect::Of(button->Host())->ToScreen() + Vector2(0, 1)));
    Loop::Step(frameTime);
    Input::Feed(InputEvent::Release(0));
}

int errors = 0;
void CountErrors(const Log::Line& line) { errors += line.severity == Log::Severity::Error; }

int PlayHeadless() {
    constexpr double limit = 20;
    Device::facts.headless = true;
    Log::AddListener(&CountErrors);
    RunUntil(1);
    TapToStart();
    RunUntil(limit);
    const char* how = Loop::IsRunning() ? "was stopped" : "ended by itself";
    std::printf("The run %s after %.1f seconds of game time, with %d errors.\n", how, Clock::Time(), errors);
    End();
    return errors == 0 ? 0 : 1;
}

}  // namespace

int Play(const Options& options) {
    const bool isForPlayer = !options.headless && options.picture.empty();
    if (isForPlayer) {
        UseEdition(options.edition, PROJECT_FOLDER "/package/" + options.edition);
    } else {
        World::StartAfresh();  // repeatable, and the player's progress stays as it is
        UseEdition(options.edition, Paths::Root() + "/package");
    }
    Scenes::Load(Package::Fact("firstScene"));
    return isForPlayer ? PlayInWindow() : options.headless ? PlayHeadless() : SaveOnePicture(options);
}
