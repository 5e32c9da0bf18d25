/*
 * Finds the enabled input component and passes questions about pointers and selection on to
 * PointerStep. Current doesn't look at acceptInput.
 */
#include "engine/ui/UiInput.h"

#include "engine/ui/PointerStep.h"

namespace engine {

UiInput* UiInput::Current() {
    for (UiInput* input : FindAll<UiInput>())
        if (input->IsEnabled()) return input;
    return nullptr;
}

bool UiInput::IsPointerOver(int id) {
    return PointerStep::IsOver(id);
}

UiControl* UiInput::Selected() {
    return PointerStep::Selected();
}

DESCRIBE(UiInput, Component) {
    FIELDS(acceptInput);
}

}  // namespace engine
