#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "platform/object/Member.h"

namespace platform {

// A method that animations and timelines call by its name:
//   Callable _zoom{"PlayCameraZoomFromTimeline", [this] { PlayCameraZoomFromTimeline(); }};
class Callable final : public Member {
public:
    Callable(std::string_view name, std::function<void()> call)
        : Member(MemberKind::Callable),
          _name(name),
          _call([call = std::move(call)](const std::string&) { call(); }) {}
    Callable(std::string_view name, std::function<void(const std::string& argument)> call)
        : Member(MemberKind::Callable), _name(name), _call(std::move(call)) {}

    std::string_view Name() const { return _name; }
    void Call(const std::string& argument) const { _call(argument); }

private:
    std::string_view _name;  // a literal
    std::function<void(const std::string&)> _call;
};

}  // namespace platform
