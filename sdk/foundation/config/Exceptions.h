#pragma once
#include <exception>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/Static.h"
#include "sdk/foundation/config/PropertyTree.h"

namespace Quorvane {

/// What happens to errors that a caller may choose not to get: the setting "throwExceptions" decides.
class Exceptions {
public:
    /// Raised for every error that is not thrown.
    static inline engine::Static<engine::Event<const std::exception&>> WouldThrow;

    /// Follows the setting in the configuration's "diagnostics" group; null: errors are thrown.
    static void Initialize(const std::shared_ptr<PropertyTree>& diagnosticsTree);
    static void Deinitialize();

    /// Throws the error, or logs it and returns.
    template <class Error>
    static void Throw(const Error& error) {
        if (throwExceptions) throw error;
        Report(error);
    }

private:
    static void Report(const std::exception& error);
    static void Follow(const std::string& value);

    static constexpr const char* throwExceptionsPropertyPath = "throwExceptions";
    static inline engine::Static<std::shared_ptr<PropertyTree::Property>> throwExceptionsProperty;
    static inline engine::Static<uint64_t> subscription;
    static inline engine::Static<bool> throwExceptions = false;  // until the first start
};

}  // namespace Quorvane
