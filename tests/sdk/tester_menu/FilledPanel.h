#pragma once
#include <gtest/gtest.h>

#include "sdk/tester_menu/elements/FoldoutFactory.h"
#include "tests/support/Frames.h"

/// The section of a menu panel after the menu has filled it, without a menu around it.
template <class Panel>
struct FilledPanel {
    Panel panel;
    Quorvane::TesterGUI::Foldouts::FoldoutFactory factory{panel};

    FilledPanel() { panel.FillContent(factory); }

    template <class Kind>
    std::shared_ptr<Kind> Find(const std::string& text) const {
        return FindIn<Kind>(*factory.Content(), text);
    }
    void Press(const std::string& button) const { PressIn(*factory.Content(), button); }
    /// Both steps of a guarded action.
    void Confirm(const std::string& action) const { PressIn(*Find<engine::panels::Foldout>(action), "Confirm"); }

    /// The first element with this text or title.
    template <class Kind>
    static std::shared_ptr<Kind> FindIn(const engine::panels::Element& element, const std::string& text) {
        for (const auto& found : element.FindAll<Kind>())
            if (found->text == text) return found;
        return nullptr;
    }

private:
    static void PressIn(const engine::panels::Element& element, const std::string& button) {
        const auto found = FindIn<engine::panels::Button>(element, button);
        ASSERT_TRUE(found) << "no button " << button;
        found->clicked.Raise();
    }
};
