#pragma once
#include "engine/core/Object.h"
#include "engine/panels/ListView.h"
#include "engine/storage/LineWriter.h"
#include "sdk/tester_menu/console/ConsoleLineHandler.h"
#include "sdk/tester_menu/console/ConsoleMessageFilter.h"
#include "sdk/tester_menu/contract/IElementFactory.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

namespace Quorvane::TesterGUI::Output {

class ConsoleFoldout;

/// The menu's console: it keeps what the log says, filters and shows it, records it to files and replays those.
class OutputPanel : public engine::Object, public Elements::IGetVisualElement {
public:
    /// What all consoles have heard since the last one was made.
    static inline engine::Static<std::shared_ptr<MessageList>> allMessages;

    const std::shared_ptr<ConsoleLineHandlerConfiguration> lineConfig;
    const std::shared_ptr<engine::panels::Element> content;  ///< the buttons above the lines
    engine::Ref<ConsoleFoldout> consoleFoldout;              ///< may be absent
    bool autoScroll = true;                                  ///< new lines come into sight

    /// The factory makes the buttons.
    explicit OutputPanel(IElementFactory& factory);
    /// The latest one.
    static OutputPanel* Current() { return current; }

    /// Begins to listen, unless the menu is switched off.
    void Setup();
    void Teardown();
    void HandleLog(const std::string& message, const std::string& stackTrace, LogType type);
    void OnUpdate();
    void OnVisibilityChanged(bool isMenuVisible) { isVisible = isMenuVisible; }

    std::shared_ptr<engine::panels::Element> GetVisualElement() override { return content; }
    /// The element of the menu that the content lies in.
    void SetConsoleContainer(std::shared_ptr<engine::panels::Element> element) { container = std::move(element); }
    bool IsVisible() const;
    void SetVisible(bool on);

    /// In the next frame.
    void Refresh() { refreshRequested = true; }
    void RefreshItems() { listView->Rebind(); }
    void Clear();
    /// Drops the older half. False when there is too little to drop.
    bool ClearHalf();
    void CopyToClipboard();
    /// Only while the menu is visible.
    void DisplayStatusViaService(const std::string& message);
    /// What is on show.
    std::shared_ptr<MessageList> GetList() const;

    // Filters.

    /// Without texts all messages show.
    void SetFilters(std::vector<std::string> filters, bool inverted);
    void SetFilterEnabled(bool on);
    /// Frames the lines: not all are on show.
    void SetFrameVisible(bool visible);

    // Log files. A replay shows a file in place of what is heard.

    /// Into a new file; with `previous`, what is kept comes first.
    void StartRecordingLog(bool previous);
    void StopRecordingLog();
    /// The app quits, or the SDK stops.
    void Finish();
    bool IsRecording() const { return logWriter != nullptr; }
    void OpenFile(const std::string& path);
    void StartLiveFeed();
    bool IsLive() const { return liveFeed; }

private:
    static inline engine::Static<engine::Ref<OutputPanel>> current;

    std::shared_ptr<MessageList> NewList() const;
    std::shared_ptr<engine::panels::Element> GetConsoleTop(IElementFactory& factory);
    std::shared_ptr<engine::panels::Element> GetAutoScrollToggle(IElementFactory& factory);
    void ToggleConsoleFoldout();
    void SetListView(const std::shared_ptr<MessageList>& list);

    void FilterIncomingMessages() { Filter(*allMessages, *filteredMessages); }
    void FilterFileMessages() { Filter(*fileMessages, *filteredFileMessages); }
    void Filter(const MessageList& all, MessageList& passed) const;

    void Record(const std::string& line);
    void CloseLog();

    ITesterGUIService* Service();

    const std::shared_ptr<ConsoleLineHandler> lineHandler;
    const std::shared_ptr<engine::panels::ListView> listView;
    std::shared_ptr<engine::panels::Element> container;
    engine::Ref<ITesterGUIService> service;

    ConsoleMessageFilter filter;
    const std::shared_ptr<MessageList> filteredMessages;
    const std::shared_ptr<MessageList> filteredFileMessages = std::make_shared<MessageList>(0, 0);
    std::shared_ptr<MessageList> fileMessages = std::make_shared<MessageList>(0, 0);
    std::unique_ptr<engine::LineWriter> logWriter;  ///< while recording

    int messageSequenceNumber = 0;
    bool isVisible = true;
    bool scrollNeeded = false;
    bool refreshRequested = false;
    bool filtersEnabled = false;
    bool liveFeed = true;  ///< else a file is on show
};

}  // namespace Quorvane::TesterGUI::Output
