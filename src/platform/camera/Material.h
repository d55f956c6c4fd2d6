#pragma once

#include <map>
#include <string>
#include <string_view>
#include <unordered_map>

#include "platform/math/Color.h"
#include "platform/object/Object.h"
#include "platform/record/Fields.h"

namespace platform {

class Texture;

// The number of a property's name; the same for the whole run.
int PropertyId(std::string_view name);

// As it stands in a file.
struct MaterialData {
    std::string shader;
    std::map<std::string, float> values;
    FIELDS(MaterialData, shader, values)
};

// How something looks: values by name, as its shader reads them. What isn't set reads as 0, black or none.
class Material final : public Object {
public:
    explicit Material(std::string shaderName = {}, std::string name = {})
        : name(std::move(name)), _shaderName(std::move(shaderName)) {}
    Material(const MaterialData& data, std::string name);
    Ref<Material> Copy() const;  // named "NAME (Instance)"
    void TakeValues(const Material& other);
    void Destroy();  // by its owner; whoever still shows it goes back to a plain look

    const std::string& ShaderName() const { return _shaderName; }

    bool Has(int property) const {
        return _floats.contains(property) || _vectors.contains(property) || _textures.contains(property);
    }
    float GetFloat(int property) const;
    void SetFloat(int property, float value) { _floats[property] = value; }
    Vector4 GetVector(int property) const;
    const Vector4* FindVector(int property) const {
        const auto found = _vectors.find(property);
        return found == _vectors.end() ? nullptr : &found->second;
    }
    void SetVector(int property, const Vector4& value) { _vectors[property] = value; }
    Color GetColor(int property) const;
    void SetColor(int property, const Color& value) { _vectors[property] = value.ToVector(); }
    Ptr<Texture> GetTexture(int property) const;
    void SetTexture(int property, Ptr<Texture> texture) { _textures[property] = std::move(texture); }

    bool Has(std::string_view property) const { return Has(PropertyId(property)); }
    float GetFloat(std::string_view property) const { return GetFloat(PropertyId(property)); }
    void SetFloat(std::string_view property, float value) { SetFloat(PropertyId(property), value); }
    Vector4 GetVector(std::string_view property) const { return GetVector(PropertyId(property)); }
    void SetVector(std::string_view property, const Vector4& value) {
        SetVector(PropertyId(property), value);
    }
    Color GetColor(std::string_view property) const { return GetColor(PropertyId(property)); }
    void SetColor(std::string_view property, const Color& value) { SetColor(PropertyId(property), value); }
    Ptr<Texture> GetTexture(std::string_view property) const { return GetTexture(PropertyId(property)); }
    void SetTexture(std::string_view property, Ptr<Texture> texture) {
        SetTexture(PropertyId(property), std::move(texture));
    }

    std::string name;

private:
    std::string _shaderName;
    std::unordered_map<int, float> _floats;
    std::unordered_map<int, Vector4> _vectors;
    std::unordered_map<int, Ptr<Texture>> _textures;
};

// Values that every shader can read.
namespace GlobalShaderValues {
void SetFloat(std::string_view name, float value);
float GetFloat(std::string_view name);
void SetVector(std::string_view name, const Vector4& value);
Vector4 GetVector(std::string_view name);
}  // namespace GlobalShaderValues

}  // namespace platform
