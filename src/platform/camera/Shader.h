#pragma once

#include <string>
#include <string_view>

namespace platform {

class Material;
struct MeshVertex;

// What the materials of a name do to a mesh graphic's corners when it is drawn; they may move, colour or hide
// them. Made once, as a static object:
//   static const Shader s_storyText{"StoryTeller/StoryText", &HideUnread};
class Shader final {
public:
    using Corner = void (*)(const Material& material, MeshVertex& corner);

    explicit Shader(std::string_view name, Corner corner = nullptr);
    static const Shader* Find(std::string_view name);  // none when nobody has made it

    const std::string& Name() const { return _name; }
    void Apply(const Material& material, MeshVertex& corner) const {
        if (_corner) _corner(material, corner);
    }

private:
    std::string _name;
    Corner _corner;
};

}  // namespace platform
