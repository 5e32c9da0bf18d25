/*
 * Links the factories into a tree that follows the menu's sections. A parent owns the factories it
 * makes, and children point back to it. News of hiding runs down from the root, while log messages
 * and the question whether a branch is open run up.
 */
#include "sdk/tester_menu/elements/ElementFactory.h"

#include "sdk/foundation/core/Core.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"
#include "sdk/tester_menu/elements/RowFactory.h"

using namespace engine;

namespace Quorvane::TesterGUI::Foldouts {

// A delegating constructor can't initialise members as well, so the name is set in the body.
ElementFactory::ElementFactory(std::string panelName) : ElementFactory(std::make_shared<panels::Element>(), nullptr) {
    labelText = std::move(panelName);
}

ElementFactory::ElementFactory(std::shared_ptr<panels::Element> element, IElementFactory* parentFactory)
    : content(std::move(element)), parentFactory(parentFactory) {
    if (parentFactory) return;  // it passes the news on
    if (auto* service = Core::GetService<ITesterGUIService>())
        service->Hidden.Subscribe(this, &ElementFactory::OnHidden);
}

void ElementFactory::OnHidden() {
    Destroyed.Raise();
    // A new part may move the vector's storage, which would break an iterator. The index stays
    // valid, and as the size is read anew, a part added meanwhile is told too.
    for (size_t i = 0; i < parts.size(); ++i) parts[i]->OnHidden();  // a handler may ask for further ones
}

std::string* ElementFactory::Title() const {
    if (auto* button = dynamic_cast<panels::Button*>(content.get())) return &button->text;
    // Toggles and foldouts both hold a bool, so one cast covers them.
    if (auto* toggleOrSection = dynamic_cast<panels::ValueElement<bool>*>(content.get())) return &toggleOrSection->text;
    return nullptr;
}

std::string ElementFactory::Text() const {
    const std::string* title = Title();
    return title ? *title : "";
}

void ElementFactory::SetText(const std::string& text) {
    if (std::string* title = Title()) *title = text;
}

std::shared_ptr<panels::Foldout> ElementFactory::Foldout() const {
    return std::dynamic_pointer_cast<panels::Foldout>(content);
}

bool ElementFactory::IsExpanded() const {
    const auto section = Foldout();
    return section && section->Value();
}

void ElementFactory::SetExpanded(bool open) {
    if (const auto section = Foldout()) section->SetValue(open);
}

bool ElementFactory::IsBranchExpanded() const {
    return IsExpanded() && (!parentFactory || parentFactory->IsBranchExpanded());
}

// The message climbs to the nearest factory with a target, and that one alone logs it, under its
// own panel name. If none has a target, the root just writes the log line.
void ElementFactory::LogResult(const std::string& message) {
    if (!logTarget && parentFactory) return parentFactory->LogResult(message);
    if (logTarget) logTarget->Add(GetLabel(message));
    engine::Log::Info("[" + labelText + "] " + message);
}

IElementFactory& ElementFactory::Keep(std::unique_ptr<ElementFactory> part) {
    // The vector holds pointers, so the returned reference outlives its growth.
    return *parts.emplace_back(std::move(part));
}

IElementFactory& ElementFactory::GetSubFactory(const std::string& name) {
    return GetFactory(GetSubFoldout(name));
}

IElementFactory& ElementFactory::GetFactory(const std::shared_ptr<panels::Element>& element) {
    return Keep(std::make_unique<ElementFactory>(element, this));
}

IElementFactory& ElementFactory::GetRow(const std::string& name) {
    return Keep(std::make_unique<RowFactory>(name, this));
}

}  // namespace Quorvane::TesterGUI::Foldouts
