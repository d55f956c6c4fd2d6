#include "platform/container/Inject.h"

namespace platform {

InjectionPoint::InjectionPoint(const Kind& kind) : Member(MemberKind::Injected), _kind(kind) {}
InjectionPoint::InjectionPoint(const Kind& kind, Identifier id, bool optional)
    : Member(MemberKind::Injected), _kind(kind), _id(id), _optional(optional) {}
InjectionPoint::~InjectionPoint() = default;

void InjectionPoint::Fill(void* address, Life* life, Ref<Object> owner) {
    // Stays until nothing points to it.
    const auto previous = std::exchange(_object, Ptr<Object>::FromLife(life));
    _kind.point(*this, address, life);
    _owned = std::move(owner);
}

}  // namespace platform
