#include "app/Play.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <mutex>
#include <random>
#include <set>

#include "app/TextCheck.h"
#include "app/scripted/DistancePlayer.h"
#include "app/scripted/ScreenPlayer.h"
#include "app/scripted/ScriptedPlay.h"
#include "app/scripted/Steps.h"
#include "engine/audio/Audio.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/VideoPlayer.h"
#include "engine/device/Device.h"
#include "engine/math/Random.h"
#include "engine/net/Http.h"
#include "engine/physics/Physics.h"
#include "engine/render/Render.h"
#include "engine/render/Sprite.h"
#include "engine/scene/SceneFiles.h"
#include "engine/storage/Package.h"
#include "engine/storage/Paths.h"
#include "engine/storage/Resources.h"

using namespace engine;

namespace {

constexpr double frameTime = 1.0 / 60;

void UseEdition(const std::string& edition, const std::string& package) {
    Package::Build(PROJECT_FOLDER "/content", edition, package);
    Device::UsePackage(package);
    Http::LoadPackagedRules();
}

/// "de_DE.UTF-8" is "de-DE"; empty for "C".
std::string DesktopLocale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
        const char* value = std::getenv(name);
        if (!value || !*value) continue;
        std::string locale(value, std::strcspn(value, ".@"));
        std::ranges::replace(locale, '_', '-');
        return locale == "C" || locale == "POSIX" ? "" : locale;
    }
    return "";
}

int PlayInWindow(const SceneLoad& firstScene) {
    Random::Shared().Seed(uint64_t(std::random_device()()) << 32 | std::random_device()());
    Physics::showsBetweenSteps = true;
    if (!Render::Open(Render::Start::Window, 540, 960, Package::Fact("productName"))) {
        std::fputs("game: without a display there are --headless, --screens, --film and --picture; see --help\n",
                   stderr);
        return 3;
    }
    if (const Texture* cover = Resources::Find<Texture>("Ui/Loading")) Render::ShowStill(*cover);
    Audio::OpenDevice();
    Http::allowReal = true;
    Loop::Step();
    const bool hasBegun = firstScene.Scene().IsOpen();
    if (hasBegun) Loop::Run();
    Render::Close();
    return hasBegun ? 0 : 1;
}

/// Frames of even length until a player would have waited so long, or the game ends.
void RunFor(double seconds) {
    Clock::ByHand();
    for (double passed = 0; Loop::IsRunning() && passed < seconds; passed += frameTime) Loop::Step(frameTime);
}

void End() {
    if (!Loop::IsRunning()) return;
    Loop::Quit();
    Loop::Step(frameTime);
}

int SaveOnePicture(const Options& options) {
    if (!Render::Open(Render::Start::Offscreen)) return 1;
    RunFor(options.at);
    const bool isSaved = Render::SavePicture(options.picture);
    End();
    Render::Close();
    return isSaved ? 0 : 1;
}

/// Only true faults reach the terminal, each once: the rest stands in the log files and in the testers' console.
std::atomic<int> errors = 0;
void TellFault(const Log::Line& line) {
    // The phone's system is reported as an error with every start so that it stands in the crash reports, and a vehicle
    // may well come to rest on what it has flattened.
    constexpr std::string_view system = "[ZENTOR] OperatingSystem: ", flattened = "[ZENTOR] IS STILL IN THE CAR";
    if (line.severity != Log::Severity::Error || line.text.starts_with(system) || line.text == flattened) return;
    static std::mutex lock;
    static std::set<std::string> told;
    std::lock_guard guard(lock);
    if (!told.insert(line.text).second) return;
    ++errors;
    std::fprintf(stderr, "game: %s\n", line.text.c_str());
}

template <class T>
void LoadAll(std::string_view extension) {
    for (const std::string& path : Resources::List(""))
        if (path.ends_with(extension)) Resources::Find<T>(path);
}

/// Says what is wrong with any file of the package, also with those that this game would not come across.
bool HasFaults() {
    for (const std::string& fault : Content::Check("")) Log::Error(fault);
    CheckTexts();
    LoadAll<Sprite>(".png");
    LoadAll<AudioClip>(".wav");
    LoadAll<AudioClip>(".ogg");
    LoadAll<VideoClip>(".mp4");
    return errors > 0;
}

int PlayHeadless(const Options& options) {
    Device::facts.headless = true;
    if (!options.film.empty()) {
        if (!Render::Open(Render::Start::Offscreen)) return 1;
        scripted::Film(options.film, options.every);
    }
    const int result = options.distances > 0                 ? MeasureDistances(options.distances)
                       : HasFaults() && options.film.empty() ? 1  // a film shows what there is
                       : options.screens                     ? !PlayScreens()
                                                             : ScriptedPlay(options.runs);
    if (errors > 0) std::fprintf(stderr, "game: %d errors\n", errors.load());
    End();
    Render::Close();
    return errors > 0 ? 1 : result;
}

}  // namespace

int Play(const Options& options) {
    Log::ShowFrom(Log::Severity::Nothing);
    Log::AddListener(&TellFault);
    const bool isHeadless = options.headless || options.screens || options.distances > 0 || !options.film.empty();
    const bool isForPlayer = !isHeadless && options.picture.empty();
    if (isForPlayer) {
        UseEdition(options.edition, PROJECT_FOLDER "/package/" + options.edition);
    } else {
        World::StartAfresh();  // repeatable, and the player's progress stays as it is
        if (options.luck > 0) Random::Shared().Seed(options.luck);
        UseEdition(options.edition, Paths::Root() + "/package");
    }
    const std::string locale = isForPlayer && options.locale.empty() ? DesktopLocale() : options.locale;
    if (!locale.empty()) Device::facts.locale = locale;
    const SceneLoad firstScene = Scenes::Load(Package::Fact("firstScene"));
    return isForPlayer ? PlayInWindow(firstScene) : isHeadless ? PlayHeadless(options) : SaveOnePicture(options);
}
