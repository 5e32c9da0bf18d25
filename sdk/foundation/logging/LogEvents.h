#pragma once
#include "engine/scene/Component.h"

namespace Quorvane::FilteredLogger {

/// Lets events of a scene write to the log.
class LogEvents : public engine::Component {
public:
    void Info(std::string text);
    void Warning(std::string text);
    void Error(std::string text);
};

}  // namespace Quorvane::FilteredLogger
