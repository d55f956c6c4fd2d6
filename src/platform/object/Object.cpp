/*
 * Carries an object from its making to its end. A Construction records the memory being filled on
 * this thread, the Object constructor claims it, and Member constructors then find it by their own
 * address and chain themselves to that object. When the last owner lets go, Life deletes the
 * object, but the Life itself stays until its last watcher leaves.
 */
#include "platform/object/Object.h"

#include <vector>

#include "platform/object/Member.h"
#include "platform/record/Nullable.h"
#include "platform/task/Living.h"

namespace platform {

namespace {

std::atomic<int> s_lastId{0}, s_ended{0};
thread_local Construction* s_construction = nullptr;

}  // namespace

struct Object::Kept {
    std::vector<Ref<Object>> objects;
};

void Life::End() {
    alive = false;
    // Tasks started and references shared by a destructor must not end the object a second time.
    owners.store(1u << 30, std::memory_order_relaxed);
    // The destructor gives up the object's own watch, which may delete this Life, so nothing here
    // may touch it afterwards.
    delete object;
}

Object::Object() : _life(new Life{this, nullptr, {1}, {1}, ++s_lastId}) {
    auto* construction = Construction::Around(this);
    // The first Object built in the memory claims it; one embedded as a member finds it taken and
    // stays without a type.
    if (construction && !construction->_object) {
        construction->_object = this;
        _life->type = &construction->_type;
    }
}

Object::~Object() {
    _life->alive = false;
    _life->object = nullptr;
    _life->Unwatch();
    if (_home) _home->Unwatch();
    delete _kept;
    s_ended.fetch_add(1, std::memory_order_relaxed);
}

int LivingObjects() { return s_lastId - s_ended; }

const Type& Object::GetType() const {
    if (!_life->type) {
        static const Type& unknown = TypeOf<Object>();
        return unknown;
    }
    return *_life->type;
}

void Object::Keep(Ref<Object> other) {
    if (!_kept) _kept = new Kept;
    _kept->objects.push_back(std::move(other));
}

void Object::SetHome(Home& home) {
    auto* life = home.GetLife();
    life->Watch();
    if (_home) _home->Unwatch();
    _home = life;
}

Home* Object::GetHome() const { return _home && _home->object ? static_cast<Home*>(_home->object) : nullptr; }

void ThrowNullReference(const Type& type) { ThrowNullReference(type, nullptr); }
void ThrowNullReference(const Type& type, const Life* life) {
    const auto name = std::string(type.FullName());
    if (life) throw EndedReferenceException("It has ended: " + name);
    throw NullReferenceException("Object reference not set to an instance of an object: " + name);
}

Construction::Construction(size_t size, const Type& type)
    : _outer(s_construction),
      _memory(static_cast<std::byte*>(::operator new(size))),
      _size(size),
      _type(type) {
    s_construction = this;
}

Construction::~Construction() {
    s_construction = _outer;
    // When the constructor threw, no object exists to delete, so the raw memory is freed here.
    if (!_succeeded) ::operator delete(_memory, _size);
}

Construction* Construction::Around(const void* address) {
    const auto* place = static_cast<const std::byte*>(address);
    for (auto* c = s_construction; c; c = c->_outer) {
        // The end is exclusive: 64 bytes at address 1000 cover 1000 to 1063.
        if (place >= c->_memory && place < c->_memory + c->_size) return c;
    }
    return nullptr;
}

Member::Member(MemberKind kind) : _kind(kind) {
    auto* construction = Construction::Around(this);
    // Outside New, or before the Object base has been built, a member joins no chain.
    if (!construction || !construction->_object) return;
    if (construction->_lastMember) {
        construction->_lastMember->_next = this;
    } else {
        construction->_object->_firstMember = this;
    }
    construction->_lastMember = this;
}

}  // namespace platform
