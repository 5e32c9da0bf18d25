#pragma once
#include <functional>
#include <string_view>
#include <utility>

#include "engine/core/Event.h"
#include "engine/math/Numbers.h"
#include "engine/scene/Scenes.h"

namespace Quorvane {

/// Lets a routine wait for an operation of the engine and tells how far that has come. Whoever wants to hear it
/// subscribes before the wait:
///     WaitForSceneUnload closing("Arena");
///     closing.ProgressChangedTo.Subscribe(this, &Curtain::Draw);
///     co_await closing;
class AsyncOperationYieldInstruction {
public:
    engine::Event<float> ProgressChangedTo;  ///< 0..1

    template <class Operation>
    explicit AsyncOperationYieldInstruction(Operation operation)
        : ask([operation] { return std::pair(operation.IsDone(), operation.Progress()); }) {}

    /// The waiting routine asks once a frame.
    bool IsDone() const {
        const auto [isDone, now] = ask();
        if (!engine::Approximately(progress, now)) ProgressChangedTo.Raise(progress = now);
        return isDone;
    }

private:
    std::function<std::pair<bool, float>()> ask;
    mutable float progress = 0;  // as last told
};

/// Loads a scene in place of the open ones: only an object that is kept lives to see the end.
class WaitForSceneLoad : public AsyncOperationYieldInstruction {
public:
    explicit WaitForSceneLoad(std::string_view sceneName)
        : AsyncOperationYieldInstruction(engine::Scenes::Load(sceneName)) {}
};

/// Closes the newest open scene of that name.
class WaitForSceneUnload : public AsyncOperationYieldInstruction {
public:
    explicit WaitForSceneUnload(std::string_view sceneName)
        : AsyncOperationYieldInstruction(Closing{engine::Scenes::Find(sceneName)}) {
        engine::Scenes::Close(sceneName);
    }

private:
    struct Closing {
        engine::SceneRef scene;
        bool IsDone() const { return !scene.IsOpen(); }
        float Progress() const { return IsDone() ? 1 : 0; }
    };
};

}  // namespace Quorvane
