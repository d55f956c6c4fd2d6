#pragma once

#include <string>
#include <vector>

#include "platform/file/Bytes.h"
#include "platform/object/Object.h"

namespace platform {

// A text or other data as it stands in its file.
class TextAsset final : public Object {
public:
    TextAsset(Bytes data, std::string name) : name(std::move(name)), _data(std::move(data)) {}
    std::string_view Text() const { return TextOf(_data); }
    const Bytes& Data() const { return _data; }

    std::string name;

private:
    Bytes _data;
};

// Configured data with a name: see DataAsset.h. It is shared, never cloned into a scene.
class DataAsset : public Object {
public:
    std::string name;
};

// How assets of a type are made from a file, and which files are theirs: "story/1-1" finds story/1-1.story as
// well.
class AssetKind {
public:
    using Make = Ref<Object> (*)(ByteView file, const std::string& address);

    AssetKind(const Type& type, std::vector<std::string> extensions, Make make);
    static const AssetKind* Find(const Type& type);  // none for a type that has no files
    static std::vector<const Type*> Types();         // those that a file's extension tells

    const std::vector<std::string>& Extensions() const { return _extensions; }
    Ref<Object> Load(ByteView file, const std::string& address) const { return _make(file, address); }

private:
    std::vector<std::string> _extensions;
    Make _make;
};

// The name of an asset that has none of its own: the last part of its address.
std::string NameOfAddress(const std::string& address);

// The name that an asset gives itself; empty for a kind without names.
std::string AssetName(const Object& asset);

}  // namespace platform
