/*
 * Collects log messages and shows them in a list view. HandleLog stores each message, adds it to
 * the filtered list if it passes, and only marks the view as outdated; OnUpdate then redraws at
 * most once a frame. GetList picks the list to show by two flags, live or file and filtered or
 * not, and SetListView connects it to the row handler. Setup and Teardown make and undo the
 * subscriptions that feed all this.
 */
#include "sdk/tester_menu/console/OutputPanel.h"

#include "engine/device/Device.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/core/IHostComponentService.h"
#include "sdk/foundation/logging/Log.h"
#include "sdk/tester_menu/configuration/TesterGUIConfigNode.h"
#include "sdk/tester_menu/console/ConsoleFoldout.h"
#include "sdk/tester_menu/console/MainThreadLog.h"
#include "sdk/tester_menu/contract/UIStyles.h"

using namespace engine;
using Quorvane::TesterGUI::Configuration::TesterGUIConfigNode;
using Quorvane::TesterGUI::Styles::UIStyles;

namespace Quorvane::TesterGUI::Output {

static std::shared_ptr<TesterGUIConfigNode> Settings() {
    return Core::Config()->GetConfigNode<TesterGUIConfigNode>(TesterGUIConfigNode::ConfigKey);
}

static std::shared_ptr<Configuration::ConsoleConfiguration> ConsoleSettings() {
    const auto settings = Settings();
    // Points at the `console` part but shares ownership of the whole node, so the node lives as
    // long as this pointer does.
    return {settings, &settings->console};
}

// Members are initialised in the order the class declares them, not the order written here.
// `lineConfig` has to be declared before `lineHandler` and `filteredMessages`, which both need it.
OutputPanel::OutputPanel(IElementFactory& factory)
    : lineConfig(std::make_shared<ConsoleLineHandlerConfiguration>(ConsoleSettings())),
      content(std::make_shared<panels::Element>()),
      lineHandler(std::make_shared<ConsoleLineHandler>(lineConfig)),
      listView(std::make_shared<panels::ListView>()),
      filteredMessages(NewList()) {
    current = this;
    allMessages = NewList();
    content->style.grow = 1;  // else the list has no room
    content->Add(GetConsoleTop(factory));
    SetListView(allMessages);
    listView->style.height = panels::Percent(100);
    listView->style.grow = 1;
    listView->AddClass(UIStyles::outputPanel);
    content->Add(listView);
}

// With a length of 100 and a chunk of 10, the list grows to 110; the next message drops the oldest
// 10 and leaves 101.
std::shared_ptr<MessageList> OutputPanel::NewList() const {
    return std::make_shared<MessageList>(lineConfig->settings->bufferLength, lineConfig->settings->bufferRemoveChunk);
}

std::shared_ptr<panels::Element> OutputPanel::GetConsoleTop(IElementFactory& factory) {
    auto top = std::make_shared<panels::Element>();
    top->style.height = 40;
    top->style.overflow = panels::Overflow::Hidden;
    if (Settings()->displayConfiguration.showAutoScrollOnMain) top->Add(GetAutoScrollToggle(factory));

    // The buttons are placed from the right edge: "Clear" takes 2 to 52 and "More" 54 to 104, so a
    // wider button needs new margins.
    const auto addButton = [&](const char* title, float marginRight, std::function<void()> action) {
        const auto button = factory.GetButton(title, std::move(action));
        button->AddClass(UIStyles::valueCopyClass);
        button->style.absolute = true;
        button->style.right = 0;
        button->style.margin.right = marginRight;
        button->style.width = 50;
        top->Add(button);
    };
    addButton("More", 54, [this] { ToggleConsoleFoldout(); });
    addButton("Clear", 2, [this] { Clear(); });
    return top;
}

std::shared_ptr<panels::Element> OutputPanel::GetAutoScrollToggle(IElementFactory& factory) {
    const auto toggle = factory.GetToggle("Auto Scroll", autoScroll, [this](bool on) { autoScroll = on; });
    panels::Style& style = toggle->style;
    style.absolute = true;
    style.right = 93.6f;
    style.width = 180;
    style.margin.top = 2;
    style.padding = 2;
    style.opacity = 0.7f;
    style.background = Color{0, 0, 0, 0.4f};
    style.scale = Vector2(0.7f, 0.7f);
    return toggle;
}

/// The panel's section in the menu, which may not have been filled yet.
static std::shared_ptr<panels::Foldout> SectionOf(const ConsoleFoldout& panel, const panels::Element& content) {
    for (const auto& section : content.Top()->FindAll<panels::Foldout>("", UIStyles::toolbarFoldout))
        if (section->text == panel.Name()) return section;
    throw std::runtime_error("The menu has no section \"" + panel.Name() + "\"");
}

// Opens or closes the console's section in the menu. SectionOf throws if the section is not there,
// which ends up as an error line instead of leaving the click handler.
void OutputPanel::ToggleConsoleFoldout() {
    try {
        const auto section = SectionOf(*consoleFoldout, *content);
        section->SetValue(!section->Value());
        // Climbs to the nearest scroll view around the section and stops there, so views further
        // out do not move.
        for (panels::Element* above = section->Parent(); above; above = above->Parent())
            if (auto* view = dynamic_cast<panels::ScrollView*>(above)) {
                view->ScrollTo(section);
                break;
            }
        listView->ScrollTo(0);
    } catch (const std::exception& error) {
        Log::Error(std::string("[TesterGUI:GetConsoleTop] Console Foldout not enabled? Exception ") + error.what());
    }
}

void OutputPanel::Setup() {
    // When the menu is disabled, no log lines are collected and no frames are handled, but
    // visibility is still followed.
    if (!Settings()->generalConfiguration.disableTesterGUI) {
        MainThreadLog::Received().Subscribe(this, &OutputPanel::HandleLog);
        Core::HostComponent()->FrameUpdate().Subscribe(this, &OutputPanel::OnUpdate);
    }
    if (Service()) service->OnVisibilityChanged.Subscribe(this, &OutputPanel::OnVisibilityChanged);
}

void OutputPanel::Teardown() {
    MainThreadLog::Received().Unsubscribe(this, &OutputPanel::HandleLog);
    // Unlike in Setup, the host may already be gone here.
    if (auto* host = Core::HostComponent()) host->FrameUpdate().Unsubscribe(this, &OutputPanel::OnUpdate);
    if (Service()) service->OnVisibilityChanged.Unsubscribe(this, &OutputPanel::OnVisibilityChanged);
    // A recording still running gets its closing line and its file is closed.
    Finish();
}

void OutputPanel::HandleLog(const std::string& message, const std::string& stackTrace, LogType type) {
    ConsoleMessage entry(message, stackTrace, type);
    // Numbered before it is copied, so the entry has the same number in both lists.
    entry.sequenceNumber = ++messageSequenceNumber;
    if (filtersEnabled && filter.ShouldDisplayMessage(entry)) filteredMessages->Add(entry);
    // Moves the entry away, so the filtered list must have taken its copy before.
    allMessages->Add(std::move(entry));
    // Only flags are set here, so many messages in one frame cost one redraw. While a file is
    // shown, new messages are not in its list and need none.
    if (liveFeed) refreshRequested = true;
    if (autoScroll) scrollNeeded = true;
    Record(message);
}

void OutputPanel::OnUpdate() {
    // The flags stay set while the panel is hidden, so the pending redraw happens once it is
    // visible again.
    if (!isVisible) return;
    if (scrollNeeded && autoScroll && refreshRequested) listView->ScrollTo(-1);
    scrollNeeded = false;
    // The flag is cleared before the redraw: a message logged while rows are bound asks for
    // another one in the next frame.
    if (std::exchange(refreshRequested, false)) RefreshItems();
}

bool OutputPanel::IsVisible() const {
    // Without a container, or with its display never set, the panel counts as visible.
    return !container || container->style.display.value_or(true);
}

void OutputPanel::SetVisible(bool on) {
    // Also stops the work in OnUpdate; messages are still collected and recorded.
    isVisible = on;
    if (container) container->style.display = on;
}

void OutputPanel::Clear() {
    // Only the live lists are emptied. An opened file stays, and sequence numbers carry on from
    // where they were.
    allMessages->Clear();
    filteredMessages->Clear();
    Refresh();
}

bool OutputPanel::ClearHalf() {
    constexpr int fewest = 30;
    const int count = allMessages->Count();
    if (count < fewest) return false;
    // Removes the oldest messages, rounding down: of 31 the first 15 go and 16 stay. Below 30
    // nothing is removed and the caller gets false.
    allMessages->list.erase(allMessages->list.begin(), allMessages->list.begin() + count / 2);
    Refresh();
    return true;
}

void OutputPanel::CopyToClipboard() {
    std::string text;
    // Takes all live messages, whatever filter or file is on show. The text is complete before the
    // next line is logged, which may itself be added to the list.
    for (const ConsoleMessage& message : allMessages->list) text += message.message + "\n\n";
    engine::Log::Info("copied " + std::to_string(allMessages->Count()));
    Device::SetClipboard(text);
}

void OutputPanel::DisplayStatusViaService(const std::string& message) {
    if (Service()) service->DisplayStatus(message);
}

ITesterGUIService* OutputPanel::Service() {
    // Looked up at first use and tried again while it is null, so callers check the result each
    // time.
    if (!service) service = Core::GetService<ITesterGUIService>();
    return service;
}

std::shared_ptr<MessageList> OutputPanel::GetList() const {
    if (liveFeed) return filtersEnabled ? filteredMessages : allMessages.Value();
    // File lists are used only after OpenFile has turned the live feed off.
    return filtersEnabled ? filteredFileMessages : fileMessages;
}

void OutputPanel::SetListView(const std::shared_ptr<MessageList>& list) {
    // The handler needs its list before the view asks for a count, as it starts without one.
    lineHandler->SetBuffer(list);
    listView->selectable = false;
    // The callbacks share ownership of the handler instead of capturing the panel, so the view can
    // call them without relying on the panel.
    listView->SetSource([handler = lineHandler] { return handler->Count(); },
                        [handler = lineHandler] { return handler->MakeItem(); },
                        [handler = lineHandler](panels::Element& row, int index) { handler->BindItem(row, index); });
    Refresh();
}

}  // namespace Quorvane::TesterGUI::Output
