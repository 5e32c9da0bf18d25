#pragma once
#include "engine/panels/Label.h"

namespace engine::panels {

/// The base of all kinds that hold a value and have a title.
template <class T>
class ValueElement : public Element {
public:
    const std::shared_ptr<Label> label;  ///< shows the title
    std::string& text;                   ///< the title
    /// (previous, now). Raised inside the write, attached or not, and only when the value differs. It does not travel:
    /// an element hears nothing of the values below it.
    Event<T, T> changed;

    const T& Value() const { return value; }
    /// A handler of `changed` may set the value again.
    void SetValue(T now);
    void SetSilently(T now);

protected:
    ValueElement(std::shared_ptr<Label> shown, T first)
        : label(std::move(shown)), text(label->text), value(std::move(first)) {}

    /// What is kept of a value that is written.
    virtual T Allowed(T wanted) const { return wanted; }
    /// Brings the parts of the kind in line with the value.
    virtual void ShowValue() {}
    std::string* OwnText() override { return &text; }

private:
    T value;
    int nesting = 0;  ///< handlers of `changed` that set the value again
};

extern template class ValueElement<bool>;
extern template class ValueElement<float>;
extern template class ValueElement<std::string>;

}  // namespace engine::panels
