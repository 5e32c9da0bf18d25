#pragma once
#include <string>

#include "sdk/tester_menu/contract/IGetVisualElement.h"

namespace Quorvane::TesterGUI::Elements {

/// A titled bar that fills up from one side.
class IProgressBar : public IGetVisualElement {
public:
    virtual std::string Text() const = 0;
    /// An empty title is hidden.
    virtual void SetText(const std::string& text) = 0;

    virtual bool RightToLeft() const = 0;
    virtual void SetRightToLeft(bool on) = 0;

    virtual bool IsWarning() const = 0;
    virtual void SetWarning(bool on) = 0;

    /// The nearest whole percent; halves go to the even neighbour.
    virtual int Percent() const = 0;
    virtual void SetPercent(int percent) = 0;

    /// 0 to 1; other values are clamped.
    virtual float NormalizedValue() const = 0;
    virtual void SetNormalizedValue(float value) = 0;

    /// An inactive bar is dimmed.
    virtual bool IsActive() const = 0;
    virtual void SetActive(bool on) = 0;
};

}  // namespace Quorvane::TesterGUI::Elements
