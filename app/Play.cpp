#include "app/Play.h"

#include <cstdio>
#include <random>

#include "app/scripted/ScriptedPlay.h"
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

int PlayInWindow() {
    Random::Shared().Seed(uint64_t(std::random_device()()) << 32 | std::random_device()());
    Physics::showsBetweenSteps = true;
    Audio::OpenDevice();
    Http::allowReal = true;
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

int errors = 0;
void CountErrors(const Log::Line& line) {
    // This one comes with every start: the player's consent arrives before that service is up.
    constexpr std::string_view usual = "AndroidTikTokAppEventsService :: TikTok App Events SDK is not initialized.";
    errors += line.severity == Log::Severity::Error && !line.text.starts_with(usual);
}

template <class T>
void LoadAll(std::string_view extension) {
    for (const std::string& path : Resources::List(""))
        if (path.ends_with(extension)) Resources::Find<T>(path);
}

/// Says what is wrong with any file of the package, also with those that this game would not come across.
bool HasFaults() {
    for (const std::string& fault : Content::Check("")) Log::Error(fault);
    LoadAll<Sprite>(".png");
    LoadAll<AudioClip>(".wav");
    LoadAll<VideoClip>(".mp4");
    return errors > 0;
}

int PlayHeadless(int runs) {
    Device::facts.headless = true;
    Log::AddListener(&CountErrors);
    const int result = HasFaults() ? 1 : ScriptedPlay(runs);
    if (errors > 0) std::fprintf(stderr, "game: %d errors\n", errors);
    End();
    return errors > 0 ? 1 : result;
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
    return isForPlayer ? PlayInWindow() : options.headless ? PlayHeadless(options.runs) : SaveOnePicture(options);
}
