#pragma once

#include "framework/Platform.h"
#include "platform/camera/Material.h"
#include "platform/math/Color.h"
#include "platform/math/Vector2.h"
#include "platform/template/Serialized.h"

namespace game {

// A value of a component, set by its template or an animation, that goes on to a property of a material.
template <class T>
class MaterialValue {
public:
    MaterialValue(std::string_view name, std::string_view property, T value)
        : _value(name, value), _sent(value), _propertyId(PropertyId(property)) {}

    const T& Get() const { return _value; }
    void MarkSent() { _sent = _value; }
    void SendTo(Material& material) const { Set(material, _value.Get()); }
    void SendChangeTo(Material& material) {  // only when it differs from what was sent last
        if (_sent == _value.Get()) return;
        MarkSent();
        SendTo(material);
    }

private:
    void Set(Material& material, float value) const { material.SetFloat(_propertyId, value); }
    void Set(Material& material, const Color& value) const { material.SetColor(_propertyId, value); }
    void Set(Material& material, Vector2 value) const {
        material.SetVector(_propertyId, {value.x, value.y, 0, 0});
    }

    Serialized<T> _value;
    T _sent;
    int _propertyId;
};

}  // namespace game
