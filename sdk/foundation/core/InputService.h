#pragma once
#include "engine/core/Ref.h"
#include "engine/ui/UiInput.h"
#include "sdk/foundation/config/ConfigNode.h"
#include "sdk/foundation/core/CoreService.h"

namespace Quorvane::Input {

class InputConfig : public Quorvane::Config::ConfigNode {
public:
    static constexpr const char* ConfigKey = "inputConfig";

    bool createEventSystem = true;

    std::string Key() const override { return ConfigKey; }
};

class IInputService : public ICoreService {
public:
    /// What hands presses to the canvases; null when the settings leave that to the scenes.
    virtual engine::UiInput* EventSystem() const = 0;
};

/// Puts the handling of presses into an object that no scene load closes.
class InputService : public CoreService<IInputService> {
public:
    engine::UiInput* EventSystem() const override { return eventSystem; }

protected:
    void OnInitialize() override;
    void OnDeinitialize() override;

private:
    engine::Ref<engine::UiInput> eventSystem;
};

}  // namespace Quorvane::Input
