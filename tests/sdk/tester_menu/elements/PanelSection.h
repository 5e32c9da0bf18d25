#pragma once
#include "sdk/tester_menu/elements/FoldoutFactory.h"
#include "tests/engine/panels/Panel.h"

/// The open section of a panel "Cars" on the screen.
struct PanelSection : Panel {
    struct Cars : Quorvane::TesterGUI::ITesterGUIFoldout {
        std::string Name() const override { return "Cars"; }
        void FillContent(Quorvane::TesterGUI::IElementFactory&) override {}
    };

    PanelSection() {
        document->Root()->Add(factory.Content());
        factory.SetExpanded(true);
    }

    /// Presses the button with this text.
    void Press(const std::string& text) {
        RunFrames(1);
        for (const auto& button : document->Root()->FindAll<panels::Button>())
            if (button->text == text) return Click(*button);
        FAIL() << "no button " << text;
    }

    Quorvane::TesterGUI::Foldouts::FoldoutFactory factory{Cars()};
};
