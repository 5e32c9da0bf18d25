/*
 * Collects key reports and raises them as static events for the game. In each frame it asks its
 * registered buttons to look at their keys; touches come in directly through the static methods.
 */
#include "game/vehicles/input/KeyboardHandler.h"

#include "engine/input/Keys.h"
#include "game/core/flow/SceneLoader.h"
#include "game/vehicles/input/KeyInputHandler.h"

using namespace engine;

void KeyboardHandler::OnDownKeyCodeEvent(int key) {
    IsKeyDown = true;
    DownKeyCodeEvent.Raise(key);
}

void KeyboardHandler::OnHeldKeyCodeEvent(int key) {
    IsKeyDown = true;
    HeldKeyCodeEvent.Raise(key);
}

void KeyboardHandler::OnUpKeyCodeEvent(int key) {
    // One flag serves all keys: releasing one clears it even if another is down, until that one
    // reports being held.
    IsKeyDown = false;
    UpKeyCodeEvent.Raise(key);
}

void KeyboardHandler::AddKey(KeyInputHandler* handler) {
    keys.push_back(handler);
}

void KeyboardHandler::ReloadApplication() {
    GameCore::Utils::SceneLoader::ReloadApplication();
}

void KeyboardHandler::OnCreate() {
    Clock::SetFrameRate(60);
    Clock::SetTimeScale(1);
    SceneSingleton::OnCreate();
}

void KeyboardHandler::OnStart() {
    if (startKeyCode == Keys::None) return;
    // Waits for `OnStart`, since `KeyInputEnabler` subscribes in `OnCreate`.
    OnDownKeyCodeEvent(startKeyCode);
    OnUpKeyCodeEvent(startKeyCode);
}

void KeyboardHandler::OnUpdate() {
    // An index survives a key being added during the loop; an iterator might not.
    for (size_t i = 0; i < keys.size(); ++i)
        if (keys[i]) keys[i]->FollowKey();
}

DESCRIBE(KeyboardHandler, Component) {
    FIELDS(startKeyCode, enableOnDown, enableOnUp);
    OPERATIONS(ReloadApplication);
}
