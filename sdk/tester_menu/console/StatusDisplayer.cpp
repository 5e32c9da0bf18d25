/*
 * Finds or adds a label in the status bar, shows each message there at full opacity and then dims
 * it. DisplayStatus resets the phase and schedules Fade, which cancels itself once the phase
 * reaches 1. Without a status bar, messages are dropped.
 */
#include "sdk/tester_menu/console/StatusDisplayer.h"

#include "engine/core/Clock.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using namespace Quorvane::TesterGUI::Styles;

namespace Quorvane::TesterGUI::Output {

StatusDisplayer::StatusDisplayer(panels::Document& document) {
    const auto root = document.Root();
    const auto bar = root ? root->Find(UIObjectNames::StatusBar) : nullptr;
    if (!bar) return;
    statusLabel = bar->Find<panels::Label>();
    if (statusLabel) return;
    statusLabel = std::make_shared<panels::Label>();
    statusLabel->AddClass(UIStyles::statusText);
    bar->Add(statusLabel);
}

StatusDisplayer::~StatusDisplayer() {
    // The scheduled call captures this, so it must not outlive the object.
    if (previousItem) previousItem->Cancel();
}

void StatusDisplayer::DisplayStatus(const std::string& message) {
    if (!statusLabel) return;
    statusLabel->text = message;
    fadePhase = 0;
    // A message that arrives during a fade reuses the running call and only restarts the phase.
    if (!previousItem) previousItem = statusLabel->Schedule([this] { Fade(); }).Every(0);
}

void StatusDisplayer::Fade() {
    fadePhase = std::min(fadePhase + Clock::FrameTime() * fadeSpeed, 1.0f);
    statusLabel->style.color = Lerp(color, Color::White, fadePhase);
    // At phase 0.5 this gives 1 + 0.5 * (0.4 - 1) = 0.7.
    statusLabel->style.opacity = 1 + fadePhase * (targetOpacity - 1);
    if (fadePhase < 1) return;
    previousItem->Cancel();
    previousItem.reset();
}

}  // namespace Quorvane::TesterGUI::Output
