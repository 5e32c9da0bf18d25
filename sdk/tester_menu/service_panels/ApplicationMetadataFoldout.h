#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::TesterGUI {

/// The names that the app has in its stores.
class ApplicationMetadataFoldout : public ITesterGUIFoldout {
public:
    std::string Name() const override { return "Application Metadata"; }
    void FillContent(IElementFactory& factory) override;
};

}  // namespace Quorvane::TesterGUI
