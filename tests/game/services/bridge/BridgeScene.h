#pragma once
#include "engine/core/Journal.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaRemoteValues.h"
#include "engine/net/Http.h"
#include "engine/storage/Files.h"
#include "game/services/bridge/TQPluginsBinding.h"
#include "tests/support/MainScene.h"

/// What remote configuration answers from now on, after so many seconds. Without values the fetch fails.
inline void AnswerRemoteConfig(const engine::Map<std::string, std::string>& values, double seconds = 0) {
    engine::Java::Script(
        "com.quorvane.firebase.remoteconfig.FirebaseRemoteConfigWrapper", "fetch", [=](const engine::JavaCall& call) {
            engine::RunLater(seconds,
                             [=] { call.Answer("FetchSucceeded", engine::RemoteValues(values, !values.IsEmpty())); });
        });
}

/// The server has no promotions: all ads come through the mediation.
inline void AnswerAdRules() {
    std::string units;
    for (const char* unit : {"banner", "interstitial", "rewarded"})
        units += std::string(units.empty() ? "" : ",") + R"({"adUnit": ")" + unit +
                 R"(", "queue": [], "selectorData": {"defaultPattern": "m", "timeoutMs": 45000}})";
    engine::Http::Answer("POST", "https://crosspromo.example.org/api/runtime/queue",
                         {{.body = R"({"queueName": "default", "queues": [)" + units + "]}"}});
}

/// The SDK's settings as players have them, unless the test has its own, and ads.
inline void ProvideGameSettings() {
    AnswerAdRules();
    if (engine::Resources::Find<engine::TextFile>("Core/config")) return;
    const engine::Bytes settings = engine::Files::Read(PROJECT_SOURCES "/content/common/resources/Core/config.json");
    engine::Resources::Provide("Core/config.json", {settings.begin(), settings.end()});
}

/// The main scene with a bridge and UI input; the bridge has started unless told otherwise.
inline void OpenSceneWithBridge(double seconds = 2, MainScene scene = {}) {
    ProvideGameSettings();
    if (!scene.objects.empty()) scene.objects += ", ";
    scene.objects += R"({"name": "Bridge", "components": [{"type": "TQPluginsBinding"}]},
                       {"name": "Input", "components": [{"type": "UiInput"}, {"type": "EventSystemController"}]})";
    scene.Open();
    RunFor(seconds);
}

/// How often analytics got this event.
inline int EventCount(const std::string& name) {
    int count = 0;
    for (const auto& entry : engine::Journal::Since(0, {engine::Journal::Kind::Java}))
        if (entry.text.find("logEvent(\"" + name + "\"") != std::string::npos) ++count;
    return count;
}
