/*
 * Lists the popup layouts in a dropdown and writes the tester's choice into the config node; no
 * popup is opened from here.
 */
#include "sdk/tester_menu/service_panels/UsercentricsFoldout.h"

#include "engine/core/Describe.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/consent/UsercentricsConfigNode.h"

namespace Quorvane::Privacy::Usercentrics::TesterGUIFoldouts {

using Configuration::UsercentricsConfigNode;
using Configuration::UsercentricsPopupLayout;

void UsercentricsFoldout::FillContent(TesterGUI::IElementFactory& factory) {
    const auto node = Core::Config()->GetConfigNode<UsercentricsConfigNode>(UsercentricsConfigNode::ConfigKey);
    std::vector<std::string> layouts;
    // The names come from the description of the enum, so a layout added there appears without a
    // change here.
    for (const auto& layout : engine::EnumType::Of(typeid(UsercentricsPopupLayout))->members)
        layouts.push_back(layout.name);
    const auto choose = [node](const std::string& name) {
        // A name that matches no layout leaves the node as it was, the forced display included.
        const auto layout = engine::Parse<UsercentricsPopupLayout>(name);
        if (!layout) return;
        node->forcePopupDisplay = true;
        node->popupLayout = *layout;
    };
    factory.AddDropdownField("Popup layout", choose, layouts, engine::NameOf(node->popupLayout));
}

DESCRIBE(UsercentricsFoldout, TesterGUI::ITesterGUIFoldout) {}

}  // namespace Quorvane::Privacy::Usercentrics::TesterGUIFoldouts
