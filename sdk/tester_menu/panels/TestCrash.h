#pragma once

namespace Quorvane::TesterGUI {

/// As if the phone's main thread had failed: the app ends and crash reporting hears of it.
void RaiseTestCrash();

}  // namespace Quorvane::TesterGUI
