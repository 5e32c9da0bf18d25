/*
 * Turns pause and focus reports into one event for each change, through a single object kept
 * across scenes.
 */
#include "game/services/promotion/DisplayAppPauseHelper.h"

#include "engine/scene/Scenes.h"

using namespace engine;

void DisplayAppPauseHelper::InitializeBeforeSceneLoad() {
    if (pauseHelper) return;
    SceneObject* object = SceneObject::Create("[DisplayAppPauseHelper]");
    Scenes::Keep(object);
    pauseHelper = object->Add<DisplayAppPauseHelper>();
}
PROCESS_HOOK(BeforeFirstScene, DisplayAppPauseHelper::InitializeBeforeSceneLoad);

void DisplayAppPauseHelper::SetPauseState(bool paused) {
    if (IsApplicationPaused == paused) return;
    // Stored before the event, so listeners that read it see the new state.
    IsApplicationPaused = paused;
    ApplicationPausedEvent.Raise(paused);
}

DESCRIBE(DisplayAppPauseHelper, Component) {}
