#pragma once
#include "engine/core/Journal.h"
#include "engine/device/DeviceThread.h"
#include "engine/device/JavaRemoteValues.h"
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

/// The main scene with a bridge and UI input; the bridge has started unless told otherwise.
inline void OpenSceneWithBridge(double seconds = 2, MainScene scene = {}) {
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
