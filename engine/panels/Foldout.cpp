/*
 * Keeps a toggle and a content element in step with one open-or-closed value: a change of the
 * header sets the value, and `ShowValue` writes it to both.
 */
#include "engine/panels/Foldout.h"

#include "engine/core/Describe.h"

namespace engine::panels {

Foldout::Foldout(const std::string& title) : Foldout(std::make_shared<Toggle>(title, "▼", "▶")) {}

Foldout::Foldout(std::shared_ptr<Toggle> shown)
    : ValueElement(shown->label, true), header(std::move(shown)), content(std::make_shared<Element>()) {
    AddPart(header, "foldout-header");
    header->Child(0)->AddClass("foldout-mark");
    AddPart(content, "foldout-content");
    header->changed.Subscribe([this](bool, bool now) { SetValue(now); });
    ShowValue();
}

// Somebody else may still hold the header.
Foldout::~Foldout() {
    // The subscription captured a bare `this`, which a surviving header would still call.
    header->changed.Clear();
}

void Foldout::ShowValue() {
    header->SetSilently(Value());
    content->style.display = Value();
}

DESCRIBE(Foldout, Element) {}

}  // namespace engine::panels
