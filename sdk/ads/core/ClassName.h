#pragma once
#include <memory>

#include "engine/core/Object.h"
#include "engine/core/Types.h"

namespace Quorvane::Advertisements {

/// Short name of an object's own class, for log lines; "null" for none.
template <class T>
std::string ClassName(const T* object) {
    return object ? engine::Types::Of(typeid(*object)).name : "null";
}
template <class T>
std::string ClassName(const std::shared_ptr<T>& object) {
    return ClassName(object.get());
}

/// Tells apart objects of one class in log lines.
template <class T>
std::string HashOf(const std::shared_ptr<T>& object) {
    const auto* known = dynamic_cast<const engine::Object*>(object.get());
    return known ? std::to_string(known->Id()) : "null";
}

}  // namespace Quorvane::Advertisements
