#include "platform/camera/Material.h"

#include <map>

#include "platform/draw/Texture.h"
#include "platform/record/Records.h"

namespace platform {

RECORDS(MaterialData)

namespace {

template <class Values>
auto ValueOr(const Values& values, int property, typename Values::mapped_type otherwise) {
    const auto found = values.find(property);
    return found == values.end() ? otherwise : found->second;
}

Material& GlobalMaterial() {
    static const Ref<Material> values = New<Material>();
    return *values;
}

}  // namespace

int PropertyId(std::string_view name) {
    static std::map<std::string, int, std::less<>> ids;
    const auto found = ids.find(name);
    return found != ids.end() ? found->second : ids.emplace(name, int(ids.size()) + 1).first->second;
}

Material::Material(const MaterialData& data, std::string name) : Material(data.shader, std::move(name)) {
    for (const auto& [property, value] : data.values) SetFloat(property, value);
}

Ref<Material> Material::Copy() const {
    auto copy = New<Material>(_shaderName, name + " (Instance)");
    copy->TakeValues(*this);
    return copy;
}

void Material::TakeValues(const Material& other) {
    _floats = other._floats;
    _vectors = other._vectors;
    _textures = other._textures;
}

void Material::Destroy() {
    _textures.clear();
    MarkDestroyed();
}

float Material::GetFloat(int property) const { return ValueOr(_floats, property, 0); }
Vector4 Material::GetVector(int property) const { return ValueOr(_vectors, property, {}); }
Color Material::GetColor(int property) const {
    const Vector4 v = GetVector(property);
    return {v.x, v.y, v.z, v.w};
}
Ptr<Texture> Material::GetTexture(int property) const { return ValueOr(_textures, property, nullptr); }

void GlobalShaderValues::SetFloat(std::string_view name, float value) {
    GlobalMaterial().SetFloat(name, value);
}
float GlobalShaderValues::GetFloat(std::string_view name) { return GlobalMaterial().GetFloat(name); }
void GlobalShaderValues::SetVector(std::string_view name, const Vector4& value) {
    GlobalMaterial().SetVector(name, value);
}
Vector4 GlobalShaderValues::GetVector(std::string_view name) { return GlobalMaterial().GetVector(name); }

}  // namespace platform
