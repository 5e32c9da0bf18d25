#pragma once
#include "engine/panels/Label.h"
#include "sdk/tester_menu/contract/IProgressBar.h"

namespace Quorvane::TesterGUI {
class IElementFactory;
}

namespace Quorvane::TesterGUI::Elements {

class ProgressBar : public engine::panels::Element, public IProgressBar {
public:
    ProgressBar(IElementFactory& factory, const std::string& name);

    std::string Text() const override { return label->text; }
    void SetText(const std::string& text) override;
    bool RightToLeft() const override { return rightToLeft; }
    void SetRightToLeft(bool on) override;
    bool IsWarning() const override { return isWarning; }
    void SetWarning(bool on) override;
    int Percent() const override;
    void SetPercent(int percent) override { SetNormalizedValue(float(percent) / 100); }
    float NormalizedValue() const override { return normalizedValue; }
    void SetNormalizedValue(float value) override;
    bool IsActive() const override { return isActive; }
    void SetActive(bool on) override;
    std::shared_ptr<Element> GetVisualElement() override { return shared_from_this(); }

private:
    const std::shared_ptr<engine::panels::Label> label;
    const std::shared_ptr<engine::panels::Label> boxParent;  ///< the whole length
    const std::shared_ptr<Element> box;                      ///< the part that is filled
    bool rightToLeft = false, isWarning = false, isActive = true;
    float normalizedValue = 0;
};

}  // namespace Quorvane::TesterGUI::Elements
