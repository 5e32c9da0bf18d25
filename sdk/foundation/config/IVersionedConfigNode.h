#pragma once

namespace Quorvane::Config {

/// Settings whose stored form has changed over time.
class IVersionedConfigNode {
public:
    /// True when the stored form was an older one and has been renewed.
    virtual bool UpgradeVersion() = 0;

protected:
    ~IVersionedConfigNode() = default;
};

}  // namespace Quorvane::Config
