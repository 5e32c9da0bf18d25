/*
 * Gives a factory an appending form of each builder through static polymorphism: the derived
 * factory passes itself as Factory, and Self() casts back to it without a virtual call. An Add
 * method calls the matching Get method and hands the result to one of the Append overloads, which
 * puts it into the factory's content or a given target and returns it. ExecuteEvery stands apart:
 * it ties a repeated call to the content element.
 */
#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Ref.h"
#include "engine/panels/Element.h"

namespace Quorvane::TesterGUI {

/// What every element factory can do besides: builds an element and appends it in one call. Each form takes and returns
/// what the builder of its name does: `AddLabel` those of `GetLabel`.
template <class Factory>
class ElementFactoryExtensions {
public:
    // Returns the new factory, not this one, so calls chained to the result fill the new part.
    Factory& AddSubFactory(const std::string& name) { return Append(Self().GetSubFactory(name)); }
    Factory& AddRow(const std::string& name = "") { return Append(Self().GetRow(name)); }

    auto AddLabel(const std::string& label) { return Append(Self().GetLabel(label)); }
    auto AddButton(const std::string& label, std::function<void()> callback) {
        return Append(Self().GetButton(label, std::move(callback)));
    }
    // The remaining arguments are forwarded unchanged, so their types and order pick the GetToggle
    // overload: (false, callback) and (callback, false) both work.
    template <class... Settings>
    auto AddToggle(const std::string& label, Settings&&... settings) {
        return Append(Self().GetToggle(label, std::forward<Settings>(settings)...));
    }
    template <class... Settings>
    auto AddTextField(const std::string& label, Settings&&... settings) {
        return Append(Self().GetTextField(label, std::forward<Settings>(settings)...));
    }
    template <class... Settings>
    auto AddSlider(const std::string& label, Settings&&... settings) {
        return Append(Self().GetSlider(label, std::forward<Settings>(settings)...));
    }
    // The trailing pack may be empty, a choice's text or its index, each leading to a different
    // GetDropdownField overload.
    template <class... Default>
    auto AddDropdownField(const std::string& label, std::function<void(const std::string&)> callback,
                          const std::vector<std::string>& choices, Default&&... chosen) {
        return Append(Self().GetDropdownField(label, std::move(callback), choices, std::forward<Default>(chosen)...));
    }

    auto AddSubFoldout(const std::string& name) { return Append(Self().GetSubFoldout(name)); }
    auto AddConfirmation(const std::string& foldoutName, std::function<void()> confirmed) {
        return Append(Self().GetConfirmation(foldoutName, std::move(confirmed)));
    }
    auto AddCopiableValue(const std::string& label, const std::optional<std::string>& value) {
        return Append(Self().GetCopiableValue(label, value));
    }
    auto AddValueLabel(const std::string& label, const std::optional<std::string>& value, bool copyable = false) {
        return Append(Self().GetValueLabel(label, value, copyable));
    }
    auto AddBoolStatus(const std::string& name, bool value) { return Append(Self().GetBoolStatus(name, value)); }
    auto AddProgressBar(const std::string& name) { return Append(Self().GetProgressBar(name)); }
    auto AddLogFoldout(const std::string& name) { return Append(Self().GetLogFoldout(name)); }
    auto AddRoundedBox() { return Append(Self().GetRoundedBox()); }

    // Appended to another element.

    auto AddLabelTo(const std::string& text, engine::panels::Element& target) {
        return Append(Self().GetLabel(text), target);
    }
    auto AddProgressBarTo(const std::string& text, engine::panels::Element& target) {
        return Append(Self().GetProgressBar(text), target);
    }
    auto AddButtonTo(const std::string& text, std::function<void()> callback, engine::panels::Element& target) {
        return Append(Self().GetButton(text, std::move(callback)), target);
    }
    auto AddLogFoldoutTo(const std::string& text, engine::panels::Element& target) {
        return Append(Self().GetLogFoldout(text), target);
    }

    /// At once and then repeatedly, while the menu is shown. `onlyWhenExpanded`: not while the section is out of sight.
    void ExecuteEvery(std::function<void()> toExecute, double intervalMs, bool onlyWhenExpanded = false) {
        // The handle is an engine::Ref, not a plain reference, because it is tested for null at
        // each run before the factory is asked.
        const auto run = [factory = engine::Ref<Factory>(&Self()), toExecute = std::move(toExecute), onlyWhenExpanded] {
            // Without onlyWhenExpanded the factory is not consulted at all. With it, a run that
            // falls in a closed branch is skipped, not made up for later: closed for three
            // intervals means three calls fewer.
            const bool isWanted = !onlyWhenExpanded || (factory && factory->IsBranchExpanded());
            if (isWanted && toExecute) toExecute();
        };
        Self().Content()->Schedule(run).Every(intervalMs);
    }

private:
    // Valid only if Factory itself derives from ElementFactoryExtensions<Factory>; any other
    // argument would make this cast undefined behaviour.
    Factory& Self() { return static_cast<Factory&>(*this); }

    // A part made by a sub-factory is a factory and no element, so its content is what gets added.
    Factory& Append(Factory& part) {
        Self().Add(part.Content());
        return part;
    }
    template <class Made>
    std::shared_ptr<Made> Append(std::shared_ptr<Made> made) {
        return Append(std::move(made), *Self().Content());
    }
    template <class Made>
    static std::shared_ptr<Made> Append(std::shared_ptr<Made> made, engine::panels::Element& target) {
        // Decided at compile time for each type: wrappers such as IProgressBar are added through
        // their visual element, plain elements directly. The caller gets the wrapper back either
        // way, and so keeps its own methods, such as SetPercent.
        if constexpr (requires { made->GetVisualElement(); })
            target.Add(made->GetVisualElement());
        else
            target.Add(made);
        return made;
    }
};

}  // namespace Quorvane::TesterGUI
