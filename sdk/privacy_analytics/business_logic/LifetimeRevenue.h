#pragma once
#include <string>

namespace Quorvane::BusinessLogic {

/// A sum that lives as long as the installation.
class LifetimeRevenue {
public:
    /// Under which key it is stored.
    explicit LifetimeRevenue(std::string prefsKey) : prefsKey(std::move(prefsKey)) { GetLifetimeRevenue(); }

    double Revenue() const { return lifetimeRevenue; }
    void Increase(double amount);
    /// Reads it again; 0 when there is none.
    double GetLifetimeRevenue();
    void SaveLifetimeRevenue() const;

private:
    std::string prefsKey;
    double lifetimeRevenue = 0;
};

}  // namespace Quorvane::BusinessLogic
