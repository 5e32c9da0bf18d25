/*
 * Declares the factory that builds the menu's elements around one content element. Callers ask it
 * for a control, then Add it to the content; asking alone puts nothing on screen. For a nested
 * section or a row it makes a further factory, which it owns and which points back to it, so the
 * factories form a tree. Clear empties the content and frees that part of the tree.
 */
#pragma once
#include "sdk/tester_menu/contract/IElementFactory.h"

namespace Quorvane::TesterGUI::Foldouts {

/// Gives the elements of the tester menu their look. Whoever makes a factory keeps it for as long as what it has built
/// can be touched.
class ElementFactory : public IElementFactory {
public:
    // Makes a root with an empty element as content and no parent. The name marks its log lines
    // and titles its tool section.
    explicit ElementFactory(std::string panelName = "");
    // Wraps an element that exists already. With a parent it hears of hiding through that parent,
    // without one it subscribes to the menu service itself.
    ElementFactory(std::shared_ptr<engine::panels::Element> element, IElementFactory* parentFactory);

    // Empty when the content has no title, as with a plain element. Unlike most overrides here
    // this one isn't final, so a derived factory can find its text elsewhere.
    std::string Text() const override;
    // Does nothing when the content has no title.
    void SetText(const std::string& text) override;

    std::shared_ptr<engine::panels::Element> Content() const final { return content; }
    // The content as a section, or null if it is some other element.
    std::shared_ptr<engine::panels::Foldout> Foldout() const final;
    // False for a content that isn't a section.
    bool IsExpanded() const final;
    void SetExpanded(bool open) final;
    // True only if this section and those of all its ancestors are open. One ancestor whose
    // content is not a section makes it false.
    bool IsBranchExpanded() const final;
    IElementFactory* ParentFactory() const final { return parentFactory; }

    // References got earlier from GetSubFactory, GetFactory or GetRow dangle after this, so drop
    // them first. Don't call it from a handler that still uses one of those factories.
    void Clear() final {
        content->Clear();
        parts.clear();
    }
    void Add(const std::shared_ptr<engine::panels::Element>& element) final { content->Add(element); }
    // Adds just the content of the other factory. Its owner stays the same and must keep it.
    void Add(const IElementFactory& factory) { Add(factory.Content()); }
    void LogResult(const std::string& message) final;

    // Makes a closed section and a factory for it. The section isn't in this content yet: pass the
    // result to Add. The reference holds until Clear or the end of this factory.
    IElementFactory& GetSubFactory(const std::string& name) final;
    // Shares ownership of the element, but leaves it to the caller to place it in the tree.
    IElementFactory& GetFactory(const std::shared_ptr<engine::panels::Element>& element) final;
    // Owned and placed like a sub-factory, but built as a RowFactory.
    IElementFactory& GetRow(const std::string& name) final;

    std::shared_ptr<engine::panels::Label> GetLabel(const std::string& text) final;
    // An empty callback is allowed and gives a button that does nothing by itself.
    std::shared_ptr<engine::panels::Button> GetButton(const std::string& label, std::function<void()> callback) final;
    std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label, std::function<void(bool)> callback,
                                                      bool defaultValue) final;
    std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label, bool defaultValue,
                                                      std::function<void(bool)> callback) final;
    // The key names the stored value, which wins over defaultValue as the starting state.
    std::shared_ptr<engine::panels::Toggle> GetToggle(const std::string& label, const std::string& prefKey,
                                                      std::function<void(bool)> callback, bool defaultValue) final;
    std::shared_ptr<engine::panels::TextField> GetTextField(const std::string& label) final;
    std::shared_ptr<engine::panels::TextField> GetTextField(const std::string& label, const std::string& initialValue,
                                                            std::function<void(const std::string&)> onChanged) final;
    // For callers that set the range and the value themselves; subscribe to its changed event to
    // hear of moves.
    std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label) final;
    std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float lowValue, float highValue,
                                                      float currentValue) final;
    // Has no limits to pass: it runs from 0 to 1, or further if the default lies outside.
    std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float defaultValue,
                                                      std::function<void(float)> callback) final;
    // The range follows the stored value in the same way. Use the overload with limits where the
    // range must be fixed.
    std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, const std::string& prefKey,
                                                      float defaultValue, std::function<void(float)> callback) final;
    std::shared_ptr<engine::panels::Slider> GetSlider(const std::string& label, float lowValue, float highValue,
                                                      float currentValue, std::function<void(float)> callback) final;
    std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                               std::function<void(const std::string&)> callback,
                                                               const std::vector<std::string>& choices) final;
    // A default that isn't among the choices selects the first one.
    std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                               std::function<void(const std::string&)> callback,
                                                               const std::vector<std::string>& choices,
                                                               const std::string& defaultValue) final;
    // The index counts from 0 and is passed on unchecked, so it has to fit the choices.
    std::shared_ptr<engine::panels::Dropdown> GetDropdownField(const std::string& label,
                                                               std::function<void(const std::string&)> callback,
                                                               const std::vector<std::string>& choices,
                                                               int defaultValueIndex) final;

    std::shared_ptr<engine::panels::Foldout> GetSubFoldout(const std::string& name) final;
    // Calls confirmed at each press of Confirm, not just at the first.
    std::shared_ptr<engine::panels::Foldout> GetConfirmation(const std::string& name,
                                                             std::function<void()> confirmed) final;
    std::shared_ptr<engine::panels::Element> GetCopiableValue(const std::string& name,
                                                              const std::optional<std::string>& value) final;
    // The copy button needs both copyable and a value.
    std::shared_ptr<engine::panels::Element> GetValueLabel(const std::string& name,
                                                           const std::optional<std::string>& value,
                                                           bool copyable) final;
    /// What stands in place of a value.
    std::shared_ptr<engine::panels::Label> GetValueLabel(const std::string& text);
    std::shared_ptr<Elements::IBoolStatusDisplay> GetBoolStatus(const std::string& name, bool value) final;
    std::shared_ptr<Elements::IProgressBar> GetProgressBar(const std::string& name) final;
    std::shared_ptr<ILogFoldout> GetLogFoldout(const std::string& name) final;
    std::shared_ptr<engine::panels::Element> GetRoundedBox() final;

    /// The panel's own closed section; `LogResult` writes there from now on.
    std::shared_ptr<engine::panels::Foldout> GetToolFoldout();
    /// A row that tells a state, with a button for either one.
    std::shared_ptr<engine::panels::Element> GetOnOffToggle(const std::string& parameterName, bool defaultValue,
                                                            std::function<void()> onAction,
                                                            std::function<void()> offAction);
    // Builds the row and adds it to this content at once; the result is for callers that want to
    // change it further.
    std::shared_ptr<engine::panels::Element> AddOnOffToggle(const std::string& parameterName, bool defaultValue,
                                                            std::function<void()> onAction,
                                                            std::function<void()> offAction);

protected:
    // Shared with the element tree, so it outlives this factory if the tree still holds it.
    std::shared_ptr<engine::panels::Element> content;

private:
    /// Tells those who use this factory and the ones that it has made.
    void OnHidden();
    /// Null for a content without one.
    std::string* Title() const;
    // Takes ownership and returns a reference to the same object.
    IElementFactory& Keep(std::unique_ptr<ElementFactory> part);

    // Stays empty in a factory built around an element, because only the panel constructor sets
    // it.
    std::string labelText;  ///< the panel's name
    // Set once. The parent owns this factory through its parts, so this is a way back and not
    // ownership.
    const engine::Ref<IElementFactory> parentFactory;
    // Null until GetToolFoldout; until then messages go to the parent, if there is one.
    std::shared_ptr<engine::panels::Element> logTarget;
    // In the order of their making, which is also the order in which they hear of hiding.
    std::vector<std::unique_ptr<ElementFactory>> parts;
};

}  // namespace Quorvane::TesterGUI::Foldouts
