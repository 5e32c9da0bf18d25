#pragma once
#include <exception>
#include <string>

#include "sdk/foundation/core/ICoreService.h"

namespace Quorvane::Firebase {

/// What the maker learns of a crash.
class IFirebaseCrashlyticsService : public ICoreService {
public:
    virtual void SetCustomKey(const std::string& key, const std::string& value) = 0;
    virtual void SetCustomKey(const std::string& key, int value) = 0;
    virtual void SetCustomKey(const std::string& key, float value) = 0;
    virtual void SetCustomKey(const std::string& key, bool value) = 0;
    void SetCustomKey(const std::string& key, const char* value) { SetCustomKey(key, std::string(value)); }
    virtual void LogMessage(const std::string& message) = 0;
    virtual void SetUserId(const std::string& identifier) = 0;
    /// Sends nothing; the form with a text does.
    virtual void LogException(const std::exception& error) = 0;
    virtual void LogException(const std::string& errorMessage) = 0;
    virtual void SetCrashlyticsCollectionEnabled(bool enabled) = 0;
};

}  // namespace Quorvane::Firebase
