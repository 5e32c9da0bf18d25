/*
 * Gives console tests a menu whose console is open and empty, with helpers to read its rows and
 * flip its switches.
 */
#pragma once
#include "sdk/tester_menu/console/OutputPanel.h"
#include "tests/sdk/tester_menu/ShownMenu.h"

/// The menu with an empty console, its panel filled.
struct ShownConsole : ShownMenu {
    // The reference is bound once the base has built the menu. Clearing comes last, so lines
    // logged while opening are gone too.
    explicit ShownConsole(const std::string& settings = "") : ShownMenu(settings), console(*menu->console) {
        Open("Console");
        console.Clear();
    }

    /// What the list shows, from top to bottom.
    std::vector<std::string> Lines() const {
        // Lets the list catch up with new messages before its rows are read.
        RunFrames(2);
        std::vector<std::pair<float, std::string>> rows;
        for (const auto& row : console.content->Find<panels::ListView>()->content->FindAll<panels::Label>())
            if (row->style.display.value_or(true)) rows.emplace_back(row->Area().y, row->text);
        // Sorts by height, as the order of the elements need not be the order on screen.
        std::ranges::sort(rows);
        std::vector<std::string> lines;
        for (const auto& [y, text] : rows) lines.push_back(text);
        return lines;
    }
    void Set(const std::string& toggle, bool on) const { Find<panels::Toggle>(toggle)->SetValue(on); }
    /// The switch of one group.
    void Enable(const std::string& group, bool on = true) const {
        Find<panels::Toggle>("Enabled", Find<panels::Foldout>(group).get())->SetValue(on);
    }

    Quorvane::TesterGUI::Output::OutputPanel& console;
};
