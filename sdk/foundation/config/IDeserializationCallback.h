#pragma once

namespace Quorvane {

/// Is told once all fields of the object have been read.
class IDeserializationCallback {
public:
    virtual void OnDeserialization() = 0;

protected:
    ~IDeserializationCallback() = default;
};

}  // namespace Quorvane
