/*
 * Switches components on and off and supplies readable names for callbacks and components.
 */
#include "engine/scene/Component.h"

#include "engine/scene/RoutineRunner.h"
#include "engine/scene/SceneWork.h"

namespace engine {

const char* CallbackName(Callback callback) {
#define ENGINE_CALLBACK_TEXT(name) #name,
    // Made from the same list as the enum, so names and values stay in step.
    static constexpr const char* names[] = {ENGINE_CALLBACKS(ENGINE_CALLBACK_TEXT)};
#undef ENGINE_CALLBACK_TEXT
    return names[int(callback)];
}

Component::~Component() = default;

void Component::SetEnabled(bool on) {
    // Setting the same value again must not repeat Enable or Disable.
    if (isEnabled == on) return;
    isEnabled = on;
    if (on)
        SceneWork::Enable(*this);
    else
        SceneWork::Disable(*this);
}

std::string Component::Describe() const {
    const std::string kind = type ? type->name : GetType().name;
    return host ? kind + " on " + host->Path() : kind;
}

}  // namespace engine

DESCRIBE(engine::Component, engine::Object) {
    type.isAbstract = true;
    OPERATIONS(SetEnabled);
}
