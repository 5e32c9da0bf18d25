#pragma once
#include <functional>

#include "sdk/foundation/web/WebRequest.h"

namespace Quorvane::WebConfigurator {

/// To a path below the server's address, with the time limit of the settings. Without a payload it is a GET. The ids
/// are the path's last parts; with one that would lead to another path there will be no response.
std::shared_ptr<Web::WebRequest> MakeServerRequest(const std::string& path,
                                                   std::shared_ptr<Web::IWebRequestPayload> payload = nullptr,
                                                   const std::vector<std::string>& ids = {});

/// `finished` comes on the main thread. For an address that is none it comes at once and there is no response.
void SendToServer(const std::shared_ptr<Web::WebRequest>& request,
                  std::function<void(const Web::WebRequest&)> finished);

}  // namespace Quorvane::WebConfigurator
