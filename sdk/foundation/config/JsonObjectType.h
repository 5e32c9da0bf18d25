#pragma once

namespace Quorvane::Serialization::Json {

enum class JsonObjectType { String, Object, Number, Boolean, Array, Null };

}  // namespace Quorvane::Serialization::Json
