#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/panels/Button.h"
#include "engine/panels/Dropdown.h"
#include "engine/panels/Foldout.h"
#include "engine/panels/Label.h"
#include "engine/panels/Slider.h"
#include "engine/panels/TextField.h"
#include "engine/panels/Toggle.h"
#include "sdk/tester_menu/contract/ElementFactoryExtensions.h"
#include "sdk/tester_menu/contract/IBoolStatusDisplay.h"
#include "sdk/tester_menu/contract/ILogFoldout.h"
#include "sdk/tester_menu/contract/IProgressBar.h"

namespace Quorvane::TesterGUI {

/// Builds the elements of the tester menu and fills one container with them.
///
///     factory.AddLabel("Time scale");
///     factory.AddSlider("Speed", 0, 2, 1, [](float speed) { engine::Clock::SetTimeScale(speed); });
///     IElementFactory& more = factory.AddSubFactory("More");
///     more.AddButton("Clear", [&more] { more.Clear(); });
///
/// The builders, `Get...`, add nothing yet; the forms `Add...` do. The factories made by one live as long as itself.
class IElementFactory : public engine::Object, public ElementFactoryExtensions<IElementFactory> {
public:
    engine::Event<> Destroyed;  ///< each time the menu is hidden

    /// The title of a section, button or toggle that is being filled; else there is none to read or write.
    virtual std::string Text() const = 0;
    virtual void SetText(const std::string& text) = 0;

    /// What is being filled.
    virtual std::shared_ptr<engine::panels::Element> Content() const = 0;
    /// The same when it is a section, else null.
    virtual std::shared_ptr<engine::panels::Foldout> Foldout() const = 0;
    /// Whether that section is open.
    virtual bool IsExpanded() const = 0;
    virtual void SetExpanded(bool open) = 0;
    /// Whether all sections around it are open, too: somebody can see it.
    virtual bool IsBranchExpanded() const = 0;
    /// The one that made this one, or null.
    virtual IElementFactory* ParentFactory() const = 0;

    virtual void Clear() = 0;
    virtual void Add(const std::shared_ptr<engine::panels::Element>& element) = 0;
    /// Tells the outcome of an action, in the panel and in the log.
    virtual void LogResult(const std::string& message) = 0;

    // Factories for parts.

    /// Fills a closed section.
    virtual IElementFactory& GetSubFactory(const std::string& name) = 0;
    virtual IElementFactory& GetFactory(const std::shared_ptr<engine::panels::Element>& element) = 0;
    /// Fills a row from left to right, behind its name.
    virtual IElementFactory& GetRow(const std::string& name) = 0;

    // Controls. Callbacks may be empty and hear of each later change.

    virtual std::shared_ptr<engine::panels::Label> GetLabel(const std::string& text) = 0;
    virtual std::shared_ptr<engine::panels::Button> GetButton(const std::string& label,
                                                              std::function<void()> callback) = 0;

    virtual std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label,
                                                              std::function<void(bool)> callback,
                                                              bool defaultValue) = 0;
    virtual std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label, bool defaultValue,
                                                              std::function<void(bool)> callback) = 0;
    /// Remembers its value under `prefKey`.
    virtual std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label, const std::string& prefKey,
                                                              std::function<void(bool)> callback,
                                                              bool defaultValue) = 0;

    virtual std::shared_ptr<engine::panels::TextField> GetTextField(const std::string& label) = 0;
    virtual std::shared_ptr<engine::panels::TextField> GetTextField(
        const std::string& label, const std::string& initialValue,
        std::function<void(const std::string&)> onChanged) = 0;

    /// 0 to 1, at 0.
    virtual std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label) = 0;
    virtual std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float lowValue, float highValue,
                                                              float currentValue) = 0;
    /// 0 to 1 and as far beyond as the default lies.
    virtual std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float defaultValue,
                                                              std::function<void(float)> callback) = 0;
    /// Remembers its value under `prefKey`; the range reaches as far as that.
    virtual std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, const std::string& prefKey,
                                                              float defaultValue,
                                                              std::function<void(float)> callback) = 0;
    virtual std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float lowValue, float highValue,
                                                              float currentValue,
                                                              std::function<void(float)> callback) = 0;

    /// The first choice is selected.
    virtual std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                                       std::function<void(const std::string&)> callback,
                                                                       const std::vector<std::string>& choices) = 0;
    /// The first choice stands in for an unknown one.
    virtual std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                                       std::function<void(const std::string&)> callback,
                                                                       const std::vector<std::string>& choices,
                                                                       const std::string& defaultValue) = 0;
    virtual std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                                       std::function<void(const std::string&)> callback,
                                                                       const std::vector<std::string>& choices,
                                                                       int defaultValueIndex) = 0;

    // Compound elements.

    /// A closed section.
    virtual std::shared_ptr<engine::panels::Foldout> GetSubFoldout(const std::string& name) = 0;
    /// A closed section whose buttons "Cancel" and "Confirm" guard a destructive action.
    virtual std::shared_ptr<engine::panels::Foldout> GetConfirmation(const std::string& foldoutName,
                                                                     std::function<void()> confirmed) = 0;
    /// With a button that copies the value to the clipboard.
    virtual std::shared_ptr<engine::panels::Element> GetCopiableValue(const std::string& label,
                                                                      const std::optional<std::string>& value) = 0;
    virtual std::shared_ptr<engine::panels::Element> GetValueLabel(const std::string& label,
                                                                   const std::optional<std::string>& value,
                                                                   bool copyable) = 0;
    virtual std::shared_ptr<Elements::IBoolStatusDisplay> GetBoolStatus(const std::string& name, bool value) = 0;
    virtual std::shared_ptr<Elements::IProgressBar> GetProgressBar(const std::string& name) = 0;
    virtual std::shared_ptr<Foldouts::ILogFoldout> GetLogFoldout(const std::string& name) = 0;
    virtual std::shared_ptr<engine::panels::Element> GetRoundedBox() = 0;
};

}  // namespace Quorvane::TesterGUI
