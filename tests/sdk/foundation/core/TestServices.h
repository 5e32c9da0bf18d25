#pragma once
#include "sdk/foundation/core/AsyncCoreService.h"
#include "sdk/foundation/core/DeclaredServices.h"
#include "sdk/foundation/core/IRemoteConfigHandler.h"

/// Services that only run when a test's configuration names them in place of one that nobody implements.
namespace Trial {

using Quorvane::AsyncCoreService;
using Quorvane::CoreService;

template <class Interface>
class Idle : public CoreService<Interface> {
protected:
    void OnInitialize() override {}
    void OnDeinitialize() override {}
};

class Clock : public Idle<Quorvane::IDateTimeProviderService> {};
/// Needs the states, which need it.
class CircularData : public Idle<Quorvane::Data::IDataService> {};
class CircularStates : public Idle<Quorvane::States::IStateService> {};
/// Needs something that is not there.
class NeedyAudio : public Idle<Quorvane::Audio::IAudioService> {};

template <class Interface>
class Throwing : public Idle<Interface> {
protected:
    void OnInitialize() override { throw std::runtime_error("no luck"); }
};
class ThrowingAudio : public Throwing<Quorvane::Audio::IAudioService> {};
class ThrowingClock : public Throwing<Quorvane::IDateTimeProviderService> {};

/// Says when it is started and stopped only when the test lets it; holds a remote parameter.
class SlowPlugins : public AsyncCoreService<Quorvane::Plugins::IPluginsService> {
public:
    std::function<void(bool)> started;
    std::function<void()> stopped;

    std::string GetRemoteParameter(const std::string& name, const std::string& defaultValue) const override {
        return name == "CORE_CONFIG_DIFF" ? R"({"activityConfig":{"key":"patched"}})" : defaultValue;
    }

    void LogEvent(const std::string& name) override { events.push_back(name); }

    std::vector<std::string> events;

protected:
    void OnInitialize(std::function<void(bool)> callback) override { started = std::move(callback); }
    void OnDeinitialize(std::function<void()> callback) override { stopped = std::move(callback); }
};

/// Lets the services start when the test says so.
class PatientHandler : public Quorvane::Initialization::IRemoteConfigHandler {
public:
    static inline std::function<void()> downloaded;
    static inline bool isStopped = false;

    bool IsAwaitable() const override { return true; }
    void Initialize(std::function<void()> callback) override { downloaded = std::move(callback); }
    void Deinitialize(std::function<void()> callback) override {
        isStopped = true;
        callback();
    }
};

}  // namespace Trial
