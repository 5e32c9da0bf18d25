#pragma once
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::Firebase {

/// Ends the app, for the crash reports.
class FirebaseCrashlyticsFoldout : public TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "FirebaseCrashlytics"; }
    void FillContent(TesterGUI::IElementFactory& factory) override;
};

}  // namespace Quorvane::Firebase
