#pragma once

namespace Quorvane::Config {

/// An object made from the whole configuration that wants to know of each change.
class IPropertyTreeUpdateWatcher {
public:
    virtual void OwnerPropertyTreeUpdated() = 0;

protected:
    ~IPropertyTreeUpdateWatcher() = default;
};

/// The same under its newer name.
class IContainerUpdateWatcher {
public:
    virtual void OwnerContainerUpdated() = 0;

protected:
    ~IContainerUpdateWatcher() = default;
};

}  // namespace Quorvane::Config
