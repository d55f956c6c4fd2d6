#pragma once

namespace platform {

enum class MemberKind { Injected, Serialized, Callable };

// Marks a member that may stay empty: Serialized<ScrollBar> _bar{"bar", Optional};
inline constexpr struct OptionalTag {
} Optional;

// A member that the container or a template fills after construction. It joins the object that is being made,
// in the order of declaration.
class Member {
public:
    Member(const Member&) = delete;
    Member& operator=(const Member&) = delete;

    MemberKind Kind() const { return _kind; }
    Member* Next() const { return _next; }

protected:
    explicit Member(MemberKind kind);
    ~Member() = default;

private:
    MemberKind _kind;
    Member* _next = nullptr;
};

}  // namespace platform
