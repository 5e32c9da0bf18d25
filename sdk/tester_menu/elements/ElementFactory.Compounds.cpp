/*
 * Builds the menu's larger pieces, such as sections, confirmations, named values and on/off rows,
 * out of the simple controls and the style classes. What a method returns still has to be added
 * somewhere by the caller; AddOnOffToggle does that itself. Click handlers hold plain pointers to
 * elements of the same tree, which therefore have to live as long as the buttons.
 */
#include "sdk/tester_menu/elements/ElementFactory.h"
#include "engine/device/Device.h"
#include "sdk/tester_menu/contract/UIStyles.h"
#include "sdk/tester_menu/elements/BoolStatusDisplay.h"
#include "sdk/tester_menu/elements/LogFoldout.h"
#include "sdk/tester_menu/elements/ProgressBar.h"

using namespace engine;

namespace Quorvane::TesterGUI::Foldouts {

using Styles::UIStyles;

// The arguments go to the constructor of Kind as const references, so they are copied there and
// not moved.
template <class Kind, class... Args>
static std::shared_ptr<Kind> Make(const char* className, const Args&... args) {
    auto made = std::make_shared<Kind>(args...);
    made->AddClass(className);
    return made;
}

static std::shared_ptr<panels::Foldout> MakeClosed(const std::string& title, const char* className) {
    auto section = Make<panels::Foldout>(className, title);
    section->SetValue(false);
    return section;
}

std::shared_ptr<panels::Foldout> ElementFactory::GetToolFoldout() {
    auto section = MakeClosed(labelText, UIStyles::toolbarFoldout);
    // From here on LogResult of this factory, and of those below it without a target of their own,
    // adds its messages to this section.
    logTarget = section;
    return section;
}

std::shared_ptr<panels::Foldout> ElementFactory::GetSubFoldout(const std::string& name) {
    return MakeClosed(name, UIStyles::subFoldout);
}

// Opening the section is the first step and pressing Confirm the second. Confirm runs only the
// callback and leaves the section open; a callback that wants it closed has to do so.
std::shared_ptr<panels::Foldout> ElementFactory::GetConfirmation(const std::string& name,
                                                                 std::function<void()> confirmed) {
    auto section = GetSubFoldout(name);
    // The section owns the button and the button owns this handler, so a shared_ptr here would
    // form a cycle and the section would never be freed.
    const auto cancel = GetButton("Cancel", [section = section.get()] { section->SetValue(false); });
    cancel->AddClass(UIStyles::cancelButton);
    const auto confirm = GetButton("Confirm", std::move(confirmed));
    confirm->AddClass(UIStyles::confirmButton);
    section->Add(cancel);
    section->Add(confirm);
    return section;
}

std::shared_ptr<panels::Element> ElementFactory::GetCopiableValue(const std::string& name,
                                                                  const std::optional<std::string>& value) {
    return GetValueLabel(name, value, true);
}

// The name and the copy button share a row, with the value below it. An absent value gives "no
// value" and no button, whereas an empty string counts as a value and gets both an empty label and
// a button.
std::shared_ptr<panels::Element> ElementFactory::GetValueLabel(const std::string& name,
                                                               const std::optional<std::string>& value, bool copyable) {
    auto box = Make<panels::Element>(UIStyles::valueBoxClass);
    const auto row = std::make_shared<panels::Element>();
    row->style.direction = panels::Direction::Row;
    row->Add(Make<panels::Label>(UIStyles::dimText, name));
    box->Add(row);
    box->Add(value ? GetLabel(*value) : GetValueLabel("no value"));
    if (value && copyable) {
        // The handler has its own copy of the text, so it copies what was shown when the box was
        // built.
        const auto copy = GetButton("Copy", [text = *value] { Device::SetClipboard(text); });
        copy->AddClass(UIStyles::valueCopyClass);
        row->Add(copy);
    }
    return box;
}

std::shared_ptr<panels::Label> ElementFactory::GetValueLabel(const std::string& text) {
    return Make<panels::Label>(UIStyles::valueDescriptionClass, text);
}

std::shared_ptr<Elements::IBoolStatusDisplay> ElementFactory::GetBoolStatus(const std::string& name, bool value) {
    return std::make_shared<Elements::BoolStatusDisplay>(name, value);
}

std::shared_ptr<Elements::IProgressBar> ElementFactory::GetProgressBar(const std::string& name) {
    return std::make_shared<Elements::ProgressBar>(*this, name);
}

std::shared_ptr<ILogFoldout> ElementFactory::GetLogFoldout(const std::string& name) {
    return std::make_shared<LogFoldout>(*this, name, false);
}

std::shared_ptr<panels::Element> ElementFactory::GetRoundedBox() {
    return Make<panels::Element>(UIStyles::roundedBox);
}

std::shared_ptr<panels::Element> ElementFactory::GetOnOffToggle(const std::string& parameterName, bool defaultValue,
                                                                std::function<void()> onAction,
                                                                std::function<void()> offAction) {
    // The row's factory stays in parts until Clear, which is why the handlers below may refer to
    // it.
    IElementFactory& row = GetRow(parameterName);
    const auto on = Make<panels::Button>(UIStyles::onClass, "On");
    const auto off = Make<panels::Button>(UIStyles::offClass, "Off");
    // Only paints the state: the button of the current state is opaque, the other at 0.4, and
    // "God" with true would read "God : True".
    const auto show = [&row, parameterName, on = on.get(), off = off.get()](bool isOn) {
        on->style.opacity = isOn ? 1 : 0.4f;
        off->style.opacity = isOn ? 0.4f : 1;
        row.SetText(parameterName + (isOn ? " : True" : " : False"));
    };
    show(defaultValue);
    const auto connect = [&show](panels::Button& button, const std::function<void()>& action, bool isOn) {
        // The caller's action is subscribed ahead of the repaint. Without an action the button
        // still changes the shown state. Pressing the button of the current state runs its action
        // again.
        if (action) button.clicked.Subscribe(action);
        // Takes a copy of show, since the local one ends with this method while the button lives
        // on.
        button.clicked.Subscribe([show, isOn] { show(isOn); });
    };
    connect(*on, onAction, true);
    connect(*off, offAction, false);

    const auto gap = std::make_shared<panels::Element>();
    // Takes up the free width, which pushes both buttons to the end of the row.
    gap->style.width = panels::Percent(100);
    row.Add(gap);
    row.Add(on);
    row.Add(off);
    return row.Content();
}

std::shared_ptr<panels::Element> ElementFactory::AddOnOffToggle(const std::string& parameterName, bool defaultValue,
                                                                std::function<void()> onAction,
                                                                std::function<void()> offAction) {
    auto row = GetOnOffToggle(parameterName, defaultValue, std::move(onAction), std::move(offAction));
    Add(row);
    return row;
}

}  // namespace Quorvane::TesterGUI::Foldouts
