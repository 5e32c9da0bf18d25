/*
 * A click flips the stored value through SetValue, which updates the mark and raises `changed`;
 * the mark starts as offMark because the value starts as false.
 */
#include "engine/panels/Toggle.h"

#include "engine/core/Describe.h"

namespace engine::panels {

Toggle::Toggle(const std::string& title, const char* onMark, const char* offMark)
    : ValueElement(std::make_shared<Label>(title), false),
      onMark(onMark),
      offMark(offMark),
      mark(std::make_shared<TextElement>(offMark)) {
    AddPart(mark, "toggle-mark");
    AddPart(label);
    clicked.Subscribe([this] { SetValue(!Value()); });
}

void Toggle::ShowValue() {
    mark->text = Value() ? onMark : offMark;
}

DESCRIBE(Toggle, Element) {}

}  // namespace engine::panels
