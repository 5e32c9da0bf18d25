/*
 * Holds the buttons that FillContent creates, so that later clicks can enable or disable them
 * along with the console's state. The other private methods count on FillContent having set the
 * service, the console and the buttons.
 */
#pragma once
#include "engine/core/Object.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"
#include "sdk/tester_menu/contract/ITesterGUIService.h"

namespace Quorvane::TesterGUI::Output {

class OutputPanel;

/// Records the console to files and shows such files in the console.
class ConsoleLogReplayFoldout : public ITesterGUIFoldout, public engine::Object {
public:
    std::string Name() const override { return "Console Log Files"; }
    void FillContent(IElementFactory& factory) override;

private:
    void StartRecording(bool previous);
    void StopRecording();
    void ShowRecording(bool isRecording);
    void AddFiles(IElementFactory& factory);
    void ShowFile(const std::string& path);

    engine::Ref<ITesterGUIService> service;
    engine::Ref<OutputPanel> console;
    // Null until FillContent gets past its early return; ShowRecording uses the first four without
    // a check.
    std::shared_ptr<engine::panels::Button> recordAll, record, stop, marker, live;
};

}  // namespace Quorvane::TesterGUI::Output
