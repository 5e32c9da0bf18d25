#pragma once
#include <string>
#include <vector>

#include "engine/core/Journal.h"

/// The calls to a class of the phone since a mark, as the journal writes them, without the name of the class.
inline std::vector<std::string> PhoneCalls(const std::string& className, uint64_t mark = 0) {
    std::vector<std::string> calls;
    for (const auto& entry : engine::Journal::Since(mark, {engine::Journal::Kind::Java}))
        if (entry.text.starts_with(className + ".")) calls.push_back(entry.text.substr(className.size() + 1));
    return calls;
}
