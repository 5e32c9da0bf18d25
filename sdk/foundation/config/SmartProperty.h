#pragma once
#include <typeinfo>
#include <utility>

#include "engine/core/ValueTypes.h"
#include "sdk/foundation/config/LazyEvent.h"

namespace Quorvane {

/// An observable value seen without its type.
class ISmartProperty {
public:
    virtual ~ISmartProperty() = default;

    virtual engine::Value ContentObject() const = 0;
    /// Throws std::bad_cast for a value of another type.
    virtual void SetContentObject(const engine::Value& value) = 0;

    LazyEvent<ISmartProperty&> SmartPropertyValueChanged;
};

/// A value that announces its changes.
template <class T>
class SmartProperty : public ISmartProperty {
public:
    LazyEvent<const T&> ValueChanged;
    LazyEvent<const T&, const T&> ValueChangedFrom;  ///< new value, previous value

    SmartProperty() = default;
    SmartProperty(T value) : storedValue(std::move(value)) {}

    const T& Value() const { return storedValue; }
    operator const T&() const { return storedValue; }

    void SetValue(T value) {
        if (value == storedValue) return;
        const T oldValue = std::exchange(storedValue, std::move(value));
        SendUpdateEvent(oldValue);
    }
    /// Replaces the value without a word; false when it was equal.
    bool Update(const T& value) {
        if (value == storedValue) return false;
        storedValue = value;
        return true;
    }
    /// Announces the value as changed from an older one.
    void SendUpdateEvent(const T& oldValue) {
        ValueChange();
        ValueChanged.Raise(storedValue);
        ValueChangedFrom.Raise(storedValue, oldValue);
        SmartPropertyValueChanged.Raise(*this);
    }

    engine::Value ContentObject() const override { return engine::Value::Of(storedValue); }
    void SetContentObject(const engine::Value& value) override {
        if (!value || value.Type().cpp != typeid(T)) throw std::bad_cast();
        SetValue(*static_cast<const T*>(value.Data()));
    }

protected:
    /// Runs before any handler.
    virtual void ValueChange() {}

private:
    T storedValue{};
};

}  // namespace Quorvane
