#include "sdk/privacy_analytics/web_configurator/ServerRequest.h"

#include <stdexcept>

#include "engine/net/Url.h"
#include "sdk/privacy_analytics/web_configurator/Settings.h"

namespace Quorvane::WebConfigurator {

std::shared_ptr<Web::WebRequest> MakeServerRequest(const std::string& path,
                                                   std::shared_ptr<Web::IWebRequestPayload> payload,
                                                   const std::vector<std::string>& ids) {
    const auto server = Settings<WebConfiguratorConfigNode>()->webRequestConfiguration;
    std::string address = server.requestUrl + path;
    for (const std::string& id : ids) address.append("/").append(engine::Url::Escape(id));
    if (std::ranges::any_of(ids, [](const std::string& id) { return id == "." || id == ".."; })) address.clear();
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
