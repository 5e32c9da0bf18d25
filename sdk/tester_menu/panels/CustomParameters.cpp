/*
 * Finds the parameters in the open scenes and gives each a label and a slider that writes back to
 * it. When there are none, the panel hides itself.
 */
#include "sdk/tester_menu/panels/CustomParameters.h"

#include "engine/scene/Find.h"
#include "sdk/tester_menu/contract/ICustomParameter.h"

using namespace engine;

namespace Quorvane::TesterGUI {

static void AddParameter(IElementFactory& factory, ICustomParameter& parameter) {
    // A parameter must also be a Component, whose object gives the label its name; otherwise the
    // cast throws.
    const auto& component = dynamic_cast<const Component&>(parameter);
    factory.AddLabel("[" + component.ObjectName() + "] " + parameter.ParameterName());

    const auto slider = std::make_shared<panels::Slider>();
    const auto [low, high] = parameter.Range();
    slider->SetLow(low);
    slider->SetHigh(high);
    slider->changed.Subscribe([changed = Ref<ICustomParameter>(&parameter)](float, float value) {
        if (changed) changed->SetValue(value);
    });
    // A value above the range starts at its upper end: 12 in a range up to 10 shows as 10.
    slider->SetValue(std::min(parameter.Value(), high));
    factory.Add(slider);
}

void CustomParameters::FillContent(IElementFactory& factory) {
    const std::vector<ICustomParameter*> parameters = FindAll<ICustomParameter>();
    for (ICustomParameter* parameter : parameters) AddParameter(factory, *parameter);
    if (!parameters.empty()) return;
    factory.AddLabel("No custom parameter listeners found \n Add ParameterReceiver to the scene");
    factory.Content()->style.display = false;  // the whole panel
}

DESCRIBE(CustomParameters, ITesterGUIFoldout) {
    MARK(DefaultVisibilityAttribute{false});
}

}  // namespace Quorvane::TesterGUI
