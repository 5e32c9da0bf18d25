#include "engine/render/SceneLook.h"

#include "engine/core/Static.h"
#include "engine/scene/FileValue.h"
#include "engine/scene/Scenes.h"

namespace engine {

namespace {

struct ActiveLook : SceneLook {
    Ref<Scene> scene;  ///< whose look it is
};
Static<ActiveLook> active;

}  // namespace

SceneLook& SceneLook::Current() {
    Scene* scene = Scenes::Active().Get();
    if (active.scene == scene) return active;
    active = ActiveLook{{}, scene};
    if (scene && !scene->settings.empty())
        FileValue::ReadText<SceneLook>(scene->settings, "settings of scene " + scene->name, active);
    return active;
}

/// Once a frame in every build, so that no change of the active scene is missed.
static void FollowActiveScene() {
    SceneLook::Current();
}
PHASE_HOOK(Phase::Visibility, FollowActiveScene);

DESCRIBE(SceneLook::FogLook) {
    FIELDS(on, color, start, end);
}
DESCRIBE(SceneLook) {
    FIELDS(sky, ambient, fog, values);
}

}  // namespace engine
