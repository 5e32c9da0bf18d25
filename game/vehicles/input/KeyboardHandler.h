#pragma once
#include <vector>

#include "engine/core/Event.h"
#include "game/core/flow/SceneSingleton.h"

class KeyInputHandler;

/// Turns keys, of the keyboard and on the screen, into events of the game. Key codes: see engine/input/Keys.h.
class KeyboardHandler : public Utils::SceneSingleton<KeyboardHandler> {
public:
    static inline engine::Static<engine::Event<int>> DownKeyCodeEvent, HeldKeyCodeEvent, UpKeyCodeEvent;
    static inline engine::Static<bool> IsKeyDown{false};  ///< until any key goes up

    int startKeyCode = 'q';    ///< pressed once at the start; 0 = none
    bool enableOnDown = true;  ///< which of the two switch the objects of the `KeyInputEnabler`s
    bool enableOnUp = false;
    std::vector<engine::Ref<KeyInputHandler>> keys;

    static void OnDownKeyCodeEvent(int key);
    static void OnHeldKeyCodeEvent(int key);
    static void OnUpKeyCodeEvent(int key);

    void AddKey(KeyInputHandler* handler);
    bool EnableOnDown() const { return enableOnDown; }
    bool EnableOnUp() const { return enableOnUp; }
    void ReloadApplication();

    void OnCreate() override;
    void OnStart() override;
    void OnUpdate() override;
};
