#pragma once
#include <string>
#include <vector>

#include "engine/core/Static.h"
#include "engine/scene/Component.h"

/// What the tellers of a test have told, in order.
extern engine::Static<std::vector<std::string>> story;

/// Tells its callbacks with the name of its object: "Main.create". Tests hang more into them with `also`.
class Teller : public engine::Component {
public:
    engine::Ref<engine::SceneObject> door;
    std::function<void(std::string_view callback)> also;

    void OnCreate() override { Tell("create"); }
    void OnEnable() override { Tell("enable"); }
    void OnStart() override { Tell("start"); }
    void OnUpdate() override { Tell("update"); }
    void OnDisable() override { Tell("disable"); }
    void OnDestroy() override { Tell("destroy"); }
    void Call() { Tell("call"); }

private:
    void Tell(const std::string& callback) {
        story.push_back(ObjectName() + "." + callback);
        if (also) also(callback);
    }
};

inline Teller* MakeTeller(std::string_view name, engine::SceneObject* parent = nullptr) {
    return engine::SceneObject::Create(name, parent)->Add<Teller>();
}

/// What was told since the last time.
inline std::vector<std::string> Told() {
    return std::exchange(story.Value(), {});
}
