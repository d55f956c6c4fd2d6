#include "platform/content/Asset.h"

#include <algorithm>
#include <map>

#include "platform/animation/AnimationClip.h"
#include "platform/audio/AudioClip.h"
#include "platform/camera/Material.h"
#include "platform/content/DataAsset.h"
#include "platform/content/SpriteFile.h"
#include "platform/draw/Sprite.h"
#include "platform/file/Path.h"
#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"

namespace platform {

namespace {

std::map<const Type*, const AssetKind*>& AssetKinds() {
    static auto* kinds = new std::map<const Type*, const AssetKind*>;  // filled by static objects
    return *kinds;
}

const std::vector<std::string> s_pictureExtensions{".png", ".jpg", ".jpeg", ".svg"};
const AssetKind s_texture(DescribedType<Texture>(), s_pictureExtensions,
                          [](ByteView file, const std::string& address) -> Ref<Object> {
                              return Texture::FromContent(file, NameOfAddress(address));
                          });
const AssetKind s_sprite(DescribedType<Sprite>(), s_pictureExtensions,
                         [](ByteView file, const std::string& address) -> Ref<Object> {
                             return MakeSprite(Texture::FromContent(file, NameOfAddress(address)), address);
                         });
const AssetKind s_audio(DescribedType<AudioClip>(), {".wav", ".ogg"},
                        [](ByteView file, const std::string& address) -> Ref<Object> {
                            return AudioClip::FromContent(file, NameOfAddress(address));
                        });
const AssetKind s_animation(DescribedType<AnimationClip>(), {".anim"},
                            [](ByteView file, const std::string& address) -> Ref<Object> {
                                const auto name = NameOfAddress(address);
                                return New<AnimationClip>(ReadAssetFile<AnimationData>(file, name), name);
                            });
const AssetKind s_material(DescribedType<Material>(), DataAssetExtensions(),
                           [](ByteView file, const std::string& address) -> Ref<Object> {
                               const auto name = NameOfAddress(address);
                               return New<Material>(ReadAssetFile<MaterialData>(file, name), name);
                           });
const AssetKind s_text(DescribedType<TextAsset>(), {".txt", ".json", ".story", ".script", ".bytes"},
                       [](ByteView file, const std::string& address) -> Ref<Object> {
                           return New<TextAsset>(Bytes(file.begin(), file.end()), NameOfAddress(address));
                       });

}  // namespace

AssetKind::AssetKind(const Type& type, std::vector<std::string> extensions, Make make)
    : _extensions(std::move(extensions)), _make(make) {
    AssetKinds()[&type] = this;
}

const AssetKind* AssetKind::Find(const Type& type) {
    const auto found = AssetKinds().find(&type);
    return found == AssetKinds().end() ? nullptr : found->second;
}

std::vector<const Type*> AssetKind::Types() {
    std::vector<const Type*> types;
    for (const auto& [type, kind] : AssetKinds()) {
        if (kind->Extensions() != DataAssetExtensions()) types.push_back(type);
    }
    std::sort(types.begin(), types.end(), [](const Type* a, const Type* b) { return a->Name() < b->Name(); });
    return types;
}

std::string NameOfAddress(const std::string& address) {
    const auto sprite = SpriteAddress::Parse(address);
    return std::string(sprite ? sprite->sprite : Path::NameOnly(address));
}

std::string AssetName(const Object& asset) {
    if (const auto* object = dynamic_cast<const SceneObject*>(&asset)) return object->Name();
    if (const auto* texture = dynamic_cast<const Texture*>(&asset)) return texture->name;
    if (const auto* sprite = dynamic_cast<const Sprite*>(&asset)) return sprite->name;
    if (const auto* clip = dynamic_cast<const AudioClip*>(&asset)) return clip->name;
    if (const auto* clip = dynamic_cast<const AnimationClip*>(&asset)) return clip->name;
    if (const auto* material = dynamic_cast<const Material*>(&asset)) return material->name;
    if (const auto* text = dynamic_cast<const TextAsset*>(&asset)) return text->name;
    if (const auto* data = dynamic_cast<const DataAsset*>(&asset)) return data->name;
    return {};
}

}  // namespace platform
