#pragma once

/// The pages of the store.
class StoreTabs {
public:
    static bool IsAnyTutorialShownOrTrying() { return false; }
};
