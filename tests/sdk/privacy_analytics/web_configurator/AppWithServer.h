#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/net/Http.h"
#include "sdk/foundation/config/Config.h"
#include "sdk/foundation/config/Json.h"
#include "sdk/foundation/core/Core.h"
#include "sdk/privacy_analytics/consent/ConsentType.h"
#include "sdk/privacy_analytics/web_configurator/WebConfiguratorService.h"
#include "tests/support/Frames.h"

/// An app whose SDK knows a configuration server. Remote values, consents and analytics are scripted.
class AppWithServer : public testing::Test {
public:
    static constexpr const char* address = "https://config.example.org/api/v1/";
    /// For settings: ask at once.
    static constexpr const char* atOnce = R"("waitForConsentBeforeDiffDownload":false)";

protected:
    using RemoteValues = engine::Map<std::string, std::string>;

    /// `settings`: members of the server's settings; `handler`: a class beside the service.
    void Start(const std::string& settings = atOnce, const std::string& handler = "");
    /// A new run of the same app on the same phone.
    void Restart(const std::string& settings = atOnce, const std::string& handler = "");
    static Quorvane::WebConfigurator::WebConfiguratorService& Service() {
        return *Core::GetService<Quorvane::WebConfigurator::WebConfiguratorService>();
    }

    static void AskForConsent(Quorvane::Privacy::ConsentType kind);
    static void Provide(const RemoteValues& values);
    static void Update(const RemoteValues& values);
    /// What the analytics have heard since the last question.
    static std::vector<std::string> Heard();
    /// A setting that diffs change.
    static std::string Trial(const std::string& name = "value") {
        return Core::Config()->GetProperty("trial/" + name)->Value();
    }

    /// Addresses below the server's, in order.
    std::vector<std::string> Asked() const;
    /// The body of the last request.
    std::shared_ptr<Quorvane::PropertyTree> Body() const {
        return Quorvane::Serialization::Json::Json::GetPropertyTreeFromJson(*requests.back().body);
    }

    std::vector<engine::HttpRequest> requests;
    engine::Http::Reply reply{.body = "{}"};  ///< to all of them
};
