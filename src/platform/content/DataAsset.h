#pragma once

#include <concepts>

#include "platform/content/Asset.h"
#include "platform/object/Type.h"
#include "platform/record/Json.h"
#include "platform/record/Value.h"

// A data asset is a record, and says in its source file that there are files of it:
//
//   struct ElementColorTable final : DataAsset {
//       std::vector<ElementColor> Colors;
//       FIELDS(ElementColorTable, Colors)
//   };
//   RECORDS(ElementColorTable)
//   static const DataAssetKind<ElementColorTable> s_elementColorTable;
//
// Its files are JSON; what one lacks keeps the value of the code. A field Ref<T> refers to another asset by
// its address, or holds a data asset in {}. Where several classes may stand, "type" names the one that does.
namespace platform {

const std::vector<std::string>& DataAssetExtensions();
void WarnOfBrokenAsset(const std::string& name, const Exception& error);

// The asset of an address at once, from wherever the content's files are at the moment; none without a file.
Ref<Object> LoadContent(const std::string& address, const Type& type);
// The asset that a text or {} stands for; none, with a warning, when there is nothing of this type.
Ref<Object> ReadAsset(const Value& stored, const Type& type);
Ref<Object> ReadDataAsset(ByteView file, const std::string& name, const Type& type);

// What a JSON file says; an empty value, with a warning, when it is broken.
template <class T>
T ReadAssetFile(ByteView file, const std::string& name) {
    try {
        return ReadJson<T>(TextOf(file));
    } catch (const Exception& error) {
        WarnOfBrokenAsset(name, error);
        return {};
    }
}

template <std::derived_from<DataAsset> T>
class DataAssetKind final : public AssetKind {
public:
    DataAssetKind()
        : AssetKind(DescribedType<T>(), DataAssetExtensions(), [](ByteView file, const std::string& address) {
              return ReadDataAsset(file, NameOfAddress(address), TypeOf<T>());
          }) {}
};

// With a state of its own.
template <std::derived_from<DataAsset> T>
Ref<T> CopyOf(const T& original) {
    auto copy = New<T>();
    std::vector<const void*> values;
    const auto take = [&](const char*, const auto&... fields) { (values.push_back(&fields), ...); };
    const_cast<T&>(original).EachField(take);
    size_t next = 0;
    const auto give = [&]<class... Fields>(const char*, Fields&... fields) {
        ((fields = *static_cast<const Fields*>(values[next++])), ...);
    };
    copy->EachField(give);
    copy->name = original.name + "(Clone)";
    return copy;
}

template <std::derived_from<Object> T>
struct StoredAs<Ref<T>> {
    using Form = Value;
    static Ref<T> Read(const Value& stored) { return Ref<T>::Share(Cast<T>(ReadAsset(stored, TypeOf<T>()))); }
    static Value Write(const Ref<T>& asset) { return asset ? Value(AssetName(*asset)) : Value(); }
};

}  // namespace platform
