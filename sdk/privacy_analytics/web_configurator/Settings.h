#pragma once
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/web_configurator/RemoteDiffConfigNode.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorConfigNode.h"

namespace Quorvane::WebConfigurator {

/// A settings object as it is now: `Settings<RemoteDiffConfigNode>()->diffUuid`.
template <class Node>
std::shared_ptr<Node> Settings() {
    return Core::Config()->GetConfigNode<Node>(Node::ConfigKey);
}

using Configuration::RemoteDiffConfigNode;
using Configuration::WebConfiguratorConfigNode;

}  // namespace Quorvane::WebConfigurator
