#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI {

/// Facts about the app, the phone and its graphics.
class BasicAppInfoFoldout : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Basic App Info"; }
    void FillContent(IElementFactory& factory) override;

    static std::string FormatMemorySize(int memorySizeInMegabytes);

private:
    static void AddGraphicsInfo(IElementFactory& factory);
};

}  // namespace Quorvane::TesterGUI
