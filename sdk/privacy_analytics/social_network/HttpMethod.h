#pragma once

namespace Quorvane::Plugins::Social {

enum class HttpMethod { Get, Post, Delete };

}  // namespace Quorvane::Plugins::Social
