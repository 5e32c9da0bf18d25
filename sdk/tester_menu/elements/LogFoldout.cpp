#include "sdk/tester_menu/elements/LogFoldout.h"

#include "engine/core/Clock.h"
#include "engine/text/Format.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;

namespace Quorvane::TesterGUI::Foldouts {

using Styles::UIStyles;

static constexpr float MinimumLogOpacity = 0.7f;
static constexpr float LogFadeSpeed = 0.6f;  // a second

static Task<> Fade(std::shared_ptr<panels::Foldout> section, CancelToken token) {
    for (float opacity = 1; opacity > MinimumLogOpacity && !token.IsCancelled(); co_await Yield()) {
        section->style.opacity = opacity;
        opacity -= Clock::FrameDuration() * LogFadeSpeed;
    }
}

LogFoldout::LogFoldout(IElementFactory& factory, const std::string& name, bool startOpen)
    : factory(&factory), title(name.empty() ? "Logs" : name), root(factory.GetSubFoldout("")) {
    root->content->AddClass(UIStyles::logContent);
    root->SetValue(startOpen);
    root->style.opacity = MinimumLogOpacity;
    const auto clearButton = factory.GetButton("Clear", [log = Ref<LogFoldout>(this)] {
        if (log) log->Clear();
    });
    clearButton->style.height = 22;
    root->header->Add(clearButton);
    ShowCount();
}

void LogFoldout::Log(const std::string& message) {
    ++logCount;
    AddLine(message);
    DropOldLines();
    ShowCount();
    LightUp();
}

void LogFoldout::AddLine(const std::string& message) {
    const auto text = std::make_shared<panels::Label>(message);
    text->AddClass(UIStyles::logLabel);
    std::shared_ptr<panels::Element> line = text;
    if (LogTimes) {
        const auto time = std::make_shared<panels::Label>(Format("{0:F2}s", Clock::RealTime()));
        time->style.fontSize = 9;
        time->style.width = 40;
        line = std::make_shared<panels::Element>();
        line->style.direction = panels::Direction::Row;
        line->Add(time);
        line->Add(text);
    }
    line->AddClass(UIStyles::logRow);
    root->Add(line);
}

void LogFoldout::DropOldLines() {
    const int first = statusLabel ? 1 : 0;
    while (root->Count() > std::max(Capacity, 0) + first) {
        root->Remove(root->Child(first));
        ++removedCount;
    }
    if (removedCount == 0) return;
    if (!statusLabel) {
        statusLabel = std::make_shared<panels::Label>();
        statusLabel->style.margin.top = statusLabel->style.margin.bottom = 0;
        statusLabel->style.fontSize = 9;
        statusLabel->style.fontStyle = FontStyle::Italic;
        root->Insert(0, statusLabel);
    }
    statusLabel->text = Format("<color=#888888>{0} lines removed</color>", removedCount);
}

void LogFoldout::LightUp() {
    fade.Cancel();
    fade = {};
    if (factory && factory->IsBranchExpanded()) (void)Fade(root, fade.Token());
}

void LogFoldout::Clear() {
    root->Clear();
    statusLabel = nullptr;
    logCount = removedCount = 0;
    ShowCount();
}

}  // namespace Quorvane::TesterGUI::Foldouts
