#pragma once
#include "engine/core/Containers.h"
#include "engine/core/Task.h"
#include "sdk/foundation/core/CoreModuleInfo.h"
#include "sdk/tester_menu/contract/ITesterGUIFoldout.h"

namespace Quorvane::ModuleInfo::TesterGUI {

/// The SDK's modules with their versions. On request the module registry says which of them are out of date.
class ModuleInfoFoldout : public Quorvane::TesterGUI::ITesterGUIFoldout {
public:
    std::string Name() const override { return "Core Module Versions"; }
    void FillContent(Quorvane::TesterGUI::IElementFactory& factory) override;

private:
    using Modules = std::vector<Data::CoreModuleData>;
    using Elements = engine::Map<std::string, std::shared_ptr<engine::panels::Element>>;

    /// Works on what was shown when it began, whatever becomes of the panel.
    static engine::Task<> CheckOnline(std::shared_ptr<engine::panels::Button> button, Modules modules,
                                      Elements elements);

    Elements moduleElementDict;  ///< by module id
    std::shared_ptr<engine::panels::Button> updateButton;
    engine::Task<> check;  ///< the latest; done before the first
};

}  // namespace Quorvane::ModuleInfo::TesterGUI
