#pragma once
#include <source_location>
#include <string>
#include <vector>

namespace Quorvane::FilteredLogger {

/// The categories of a line that a function logs: for `Quorvane::Assets::AssetsService::Initialize` these are
/// "Quorvane", "Quorvane.Assets", "Quorvane.Assets.AssetsService" and the whole. A class outside namespaces has its
/// name only, a function outside classes none.
std::vector<std::string> CallerCategories(const std::source_location& caller);

}  // namespace Quorvane::FilteredLogger
