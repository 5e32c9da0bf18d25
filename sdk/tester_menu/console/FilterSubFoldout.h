#pragma once
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Output {

/// A group of texts in the console's panel, each with a toggle of its own; the whole group is switched on and off.
class FilterSubFoldout : public Elements::IGetVisualElement {
public:
    engine::Event<> onChanged;  ///< of what `CurrentFilter` gives

    explicit FilterSubFoldout(IElementFactory& factory) : factory(factory) {}
    FilterSubFoldout(const FilterSubFoldout&) = delete;

    virtual std::vector<std::string> GetFilterOptions() const = 0;
    virtual std::string Name() const = 0;
    /// Builds the group.
    std::shared_ptr<engine::panels::Element> GetVisualElement() override;

    /// The ticked texts; none while the group is off.
    virtual std::vector<std::string> CurrentFilter() const;

protected:
    bool IsEnabled() const { return enableToggle->Value(); }
    virtual void OnEnabled(bool on);

    IElementFactory& factory;
    std::shared_ptr<engine::panels::Foldout> content;
    std::shared_ptr<engine::panels::Toggle> enableToggle;
    std::vector<std::shared_ptr<engine::panels::Toggle>> createdToggles;  ///< one for each option
};

}  // namespace Quorvane::TesterGUI::Output
