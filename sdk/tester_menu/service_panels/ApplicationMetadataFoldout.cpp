/*
 * Shows the app's identifiers as values that can be copied: the package id from the device facts,
 * the store identifier from the metadata service and the store id from the configuration. The last
 * two depend on their source. Without the service a label takes the row's place, and without the
 * configuration key the row is left out.
 */
#include "sdk/tester_menu/service_panels/ApplicationMetadataFoldout.h"

#include "engine/core/Describe.h"
#include "engine/device/Device.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/foundation/metadata/ApplicationMetadataConfigNode.h"
#include "sdk/foundation/metadata/IApplicationMetadataService.h"

using Quorvane::Metadata::IApplicationMetadataService;
using Quorvane::Metadata::Configuration::ApplicationMetadataConfigNode;

namespace Quorvane::TesterGUI {

void ApplicationMetadataFoldout::FillContent(IElementFactory& factory) {
    factory.AddCopiableValue("App identifier", engine::Device::facts.packageId);
    if (const auto* service = Core::GetService<IApplicationMetadataService>())
        factory.AddCopiableValue("StoreApplicationIdentifier", service->StoreApplicationIdentifier());
    else
        factory.AddLabel("StoreApplicationIdentifier: No metadata service or value not set");

    const auto config = Core::Config();
    constexpr const char* key = ApplicationMetadataConfigNode::ConfigKey;
    // The key is checked first because the node is dereferenced as soon as it is fetched.
    if (config->ContainsPropertyTreeKey(key))
        factory.AddCopiableValue("AppStore Id (meta)",
                                 config->GetConfigNode<ApplicationMetadataConfigNode>(key)->appStoreId);
}

DESCRIBE(ApplicationMetadataFoldout, ITesterGUIFoldout) {}

}  // namespace Quorvane::TesterGUI
