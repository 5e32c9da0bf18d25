#pragma once
#include <string>

#include "engine/scene/Component.h"

/// Tries a table on the web out: sends it a text and logs the answer.
class TestGoogleDoc : public engine::Component {
public:
    std::string address;  ///< of the table's script

    void Send(const std::string& text);
};
