/*
 * Gathers the strings by which the menu's code styles and finds elements, and the colours that it
 * sets itself. One struct has the style classes, the other the element names. A string changed
 * here has to change in the layout resource too, or the two no longer match.
 */
#pragma once
#include "engine/math/Color.h"

/// What the menu's code and its layout resource agree on.
namespace Quorvane::TesterGUI::Styles {

/// Style classes and colours.
struct UIStyles {
    // The spellings follow no single scheme, so copy them exactly. Some are easily mixed up:
    // sliderClass goes on the slider itself and sliderValueClass on the number inside it, while
    // statusBoxActive is added on top of statusBoxInactive and doesn't replace it.
    static constexpr const char *confirmButton = "confirm-button", *cancelButton = "cancel-button",
                                *onClass = "onButton", *offClass = "offButton", *outputPanel = "output-panel",
                                *valueDescriptionClass = "valueDescription", *valueTextClass = "valueText",
                                *valueCopyClass = "valueCopy", *toggleClass = "toggleNested",
                                *dropdownFieldClass = "dropdownField", *sliderClass = "sliderValue",
                                *sliderLabelClass = "sliderLabel", *sliderValueClass = "sliderValueLabel",
                                *valueBoxClass = "valueBox", *rowClass = "rowClass",
                                *statusBoxInactive = "boolStatusBox", *statusBoxActive = "boolStatusBoxActive",
                                *roundedBox = "roundedBox", *logRow = "logRow", *logLabel = "logLabel",
                                *dimText = "dimText", *consoleLine = "consoleLine", *label = "value-label",
                                *toolbarFoldout = "foldout-toolbar", *subFoldout = "sub-foldout",
                                *outputFoldout = "output_foldout", *statusText = "warning", *logContent = "logContent";
    static constexpr float baseBgLuma = 0.14f;
    // Red, green, blue and alpha, from 0 to 1. Errors and exceptions have equal values but
    // separate names, so a new shade for both needs two edits.
    static constexpr engine::Color warningColor{1, 1, 0, 1}, errorColor{1, 0.2f, 0.4f, 1},
        exceptionColor{1, 0.2f, 0.4f, 1}, normalColor{1, 1, 1, 1}, dimColor{0.7f, 0.7f, 0.7f, 0.7f};
};

/// Names of elements in the layout.
struct UIObjectNames {
    // These are names of single elements, not style classes: "OutputPanel" here and "output-panel"
    // above are different things.
    static constexpr const char *Background = "background", *StatusBar = "statusBar",
                                *ConsolePosSliderName = "ConsolePosSlider",
                                *ScreenScaleSliderName = "ScreenScaleSlider", *ToolbarPanelName = "ToolbarPanel",
                                *CloseButtonName = "CloseButton", *OutputPanelName = "OutputPanel",
                                *AppHeaderLabel = "appHeader", *EventSystemActiveWarning = "EventSystemActive";
};

}  // namespace Quorvane::TesterGUI::Styles
