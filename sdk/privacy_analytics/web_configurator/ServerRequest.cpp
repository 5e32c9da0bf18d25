#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"

#include <stdexcept>

#include "sdk/privacy_analytics/web_configurator/Settings.h"

namespace Quorvane::WebConfigurator {

std::shared_ptr<Web::WebRequest> MakeServerRequest(const std::string& path,
                                                   std::shared_ptr<Web::IWebRequestPayload> payload) {
    const auto server = Settings<WebConfiguratorConfigNode>()->webRequestConfiguration;
    const std::string address = server.requestUrl + path;
    const auto request = payload ? std::make_shared<Web::WebRequest>(address, std::move(payload))
                                 : std::make_shared<Web::WebRequest>(address);
    request->Timeout = server.timeoutSeconds * 1000;
    return request;
}

void SendToServer(const std::shared_ptr<Web::WebRequest>& request,
                  std::function<void(const Web::WebRequest&)> finished) {
    request->DispatchEventsInMainThread = true;
    try {
        request->Send([request = request.get(), finished] { finished(*request); });
    } catch (const std::invalid_argument&) {
        finished(*request);
    }
}

}  // namespace Quorvane::WebConfigurator
