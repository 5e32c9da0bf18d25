#pragma once

namespace Quorvane {

/// Says whether a patch may change the object in place.
class IExternalUpdateController {
public:
    virtual bool WantsExternalUpdates() const = 0;

protected:
    ~IExternalUpdateController() = default;
};

/// Is told after a patch changed the object in place.
class IExternalUpdateNotifier {
public:
    virtual void NotifyUpdatedExternally() = 0;

protected:
    ~IExternalUpdateNotifier() = default;
};

}  // namespace Quorvane
