#pragma once

namespace engine {

/// What a new process life clears, in this order. `NewPhone` comes only with a new phone: it drops all that is stored.
enum class RestartStage { Scenes, Queues, Services, Device, NewPhone };

/// The whole of a running program.
class World {
public:
    /// A new process life in a test: scenes closed, queues emptied, clock at 0, statics at their first values.
    /// The settings store stays.
    static void Restart();

    /// A new phone as well: nothing is stored. Every test begins with it.
    static void StartAfresh();

    static void Hook(RestartStage stage, const char* name, void (*work)());
};

}  // namespace engine

#define ENGINE_RESTART_NAME(line) ENGINE_RESTART_NAME_NOW(line)
#define ENGINE_RESTART_NAME_NOW(line) restartHook##line
#define RESTART_HOOK(stage, function)                                     \
    [[maybe_unused]] static const bool ENGINE_RESTART_NAME(__COUNTER__) = \
        (::engine::World::Hook(stage, #function, &function), true)
