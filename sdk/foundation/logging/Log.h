#pragma once
#include <memory>

#include "engine/core/Object.h"
#include "engine/core/Static.h"
#include "engine/text/Format.h"
#include "sdk/foundation/logging/Message.h"
#include "sdk/foundation/logging/Severity.h"

namespace Quorvane {

namespace FilteredLogger {
class Logger;
class ILoggerOutputConfig;
}  // namespace FilteredLogger

/// The SDK's log: a line goes to the outputs whose settings take it. Any thread.
///
///     Log::Info("[Assets] ready");
///     Log::WarningFormat("[Assets] {0} of {1} files", done, all);
///     Log::Info([&] { return Describe(request); });   // only called when somebody takes the line
///
/// A priority (0 without one) and the engine object in question may be given: Log::Error("text", 5, this),
/// Log::ErrorFormat(5, this, "text {0}", value).
class Log {
    using Severity = FilteredLogger::Severity;
    using Message = FilteredLogger::Message;
    using MessageFormat = FilteredLogger::MessageFormat;

    template <Severity severity>
    struct Writer {
        void operator()(const Message& message, uint32_t priority = 0) const {
            Write(severity, priority, nullptr, message);
        }
        void operator()(const Message& message, uint32_t priority, const engine::Object* context) const {
            Write(severity, priority, context, message);
        }
        template <std::derived_from<engine::Object> Context>
        void operator()(const Message& message, const Context* context) const {
            Write(severity, 0, context, message);
        }
    };

    template <Severity severity>
    struct FormatWriter {
        template <class... Args>
        void operator()(const MessageFormat& format, const Args&... args) const {
            (*this)(0u, static_cast<const engine::Object*>(nullptr), format, args...);
        }
        template <class... Args>
        void operator()(uint32_t priority, const MessageFormat& format, const Args&... args) const {
            (*this)(priority, static_cast<const engine::Object*>(nullptr), format, args...);
        }
        template <std::derived_from<engine::Object> Context, class... Args>
        void operator()(const Context* context, const MessageFormat& format, const Args&... args) const {
            (*this)(0u, context, format, args...);
        }
        template <std::derived_from<engine::Object> Context, class... Args>
        void operator()(uint32_t priority, const Context* context, const MessageFormat& format,
                        const Args&... args) const {
            if constexpr (sizeof...(Args) == 0)
                Write(severity, priority, context, Message(format.text, format.caller));
            else
                Write(severity, priority, context,
                      Message([&] { return engine::Format(format.text, args...); }, format.caller));
        }
    };

public:
    static constexpr Writer<Severity::Info> Info{};
    static constexpr Writer<Severity::Warning> Warning{};
    static constexpr Writer<Severity::Error> Error{};
    static constexpr FormatWriter<Severity::Info> InfoFormat{};
    static constexpr FormatWriter<Severity::Warning> WarningFormat{};
    static constexpr FormatWriter<Severity::Error> ErrorFormat{};

    /// Whether a line of the calling function would be shown, by the default output's settings or by those given.
    static bool CanDisplayLog(Severity severity, std::source_location caller = std::source_location::current());
    static bool CanDisplayLog(uint32_t priority, Severity severity,
                              std::source_location caller = std::source_location::current());
    static bool CanDisplayLog(const FilteredLogger::ILoggerOutputConfig& outputConfig, Severity severity,
                              std::source_location caller = std::source_location::current());
    static bool CanDisplayLog(const FilteredLogger::ILoggerOutputConfig& outputConfig, uint32_t priority,
                              Severity severity, std::source_location caller = std::source_location::current());

    static void AddConfig(const std::shared_ptr<FilteredLogger::ILoggerOutputConfig>& config);
    static void RemoveConfig(const std::shared_ptr<FilteredLogger::ILoggerOutputConfig>& config);

    /// Whether category rules are looked at.
    static bool AutogenerateCategories();
    static void SetAutogenerateCategories(bool on);

    /// False while the first line makes the logger: what is logged then goes straight to the engine's log.
    static bool IsCreated() { return !IsConstructing; }

private:
    static void Write(Severity severity, uint32_t priority, const engine::Object* context, const Message& message);
    /// Null while it is being made.
    static std::shared_ptr<FilteredLogger::Logger> GetLogger();

    static inline engine::Static<std::shared_ptr<FilteredLogger::Logger>> Logger;
    static inline engine::Static<bool> IsConstructing = false;
};

}  // namespace Quorvane
