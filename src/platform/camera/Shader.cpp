#include "platform/camera/Shader.h"

#include <map>

namespace platform {

namespace {

std::map<std::string, const Shader*, std::less<>>& AllShaders() {
    static auto* all = new std::map<std::string, const Shader*, std::less<>>;  // filled by static objects
    return *all;
}

}  // namespace

Shader::Shader(std::string_view name, Corner corner) : _name(name), _corner(corner) {
    AllShaders()[_name] = this;
}

const Shader* Shader::Find(std::string_view name) {
    const auto found = AllShaders().find(name);
    return found == AllShaders().end() ? nullptr : found->second;
}

}  // namespace platform
