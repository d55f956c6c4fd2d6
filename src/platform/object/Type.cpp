/*
 * Gives C++ types readable names and finds their descriptions again. NewType cuts the full name
 * out of a function's pretty name, and the Type constructor derives the short name from it.
 * RememberType enters both in one table behind a lock, which FindType and AllTypes read.
 */
#include "platform/object/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdlib>
#include <memory>
#include <unordered_map>

#include "platform/object/AllTypes.h"
#include "platform/object/Object.h"

namespace platform {

Type::Type(std::string fullName) : _fullName(std::move(fullName)) {
    // The short name follows the last "::" that does not stand inside template arguments.
    int depth = 0;
    size_t start = 0;
    // For "game::Box<ui::Pad>" start becomes 6 at the outer "::", the inner one is skipped at
    // depth 1, and the short name is "Box<ui::Pad>".
    for (size_t i = 0; i + 1 < _fullName.size(); ++i) {
        if (_fullName[i] == '<') ++depth;
        if (_fullName[i] == '>') --depth;
        if (depth == 0 && _fullName[i] == ':' && _fullName[i + 1] == ':') start = i + 2;
    }
    _name = std::string_view(_fullName).substr(start);
}

Ref<Object> Type::Create() const {
    if (!_create) throw InvalidOperationException("Type can't be created without arguments: " + _fullName);
    return _create();
}

std::string Demangle(const char* name) {
    int status = 0;
    std::unique_ptr<char, void (*)(void*)> text(abi::__cxa_demangle(name, nullptr, nullptr, &status),
                                                std::free);
    // The demangled buffer comes from malloc, hence std::free; a name that can't be demangled is
    // returned as it came.
    return status == 0 ? text.get() : name;
}

Type& NewType(std::string_view function) {
    const auto start = function.find("T = ") + 4;
    // Searching for the last bracket keeps array types whole: "[T = int[3]]" gives "int[3]".
    return *new Type(std::string(function.substr(start, function.rfind(']') - start)));
}

namespace {

struct TypeNames {
    std::mutex lock;
    std::unordered_map<std::string_view, const Type*> byName;
};
TypeNames& AllTypeNames() {
    static auto* names = new TypeNames;  // types are asked for until the very end of the process
    return *names;
}

}  // namespace

const Type* FindType(std::string_view name) {
    auto& names = AllTypeNames();
    std::lock_guard guard(names.lock);
    const auto found = names.byName.find(name);
    return found == names.byName.end() ? nullptr : found->second;
}

std::vector<const Type*> AllTypes() {
    std::vector<const Type*> types;
    {
        auto& names = AllTypeNames();
        std::lock_guard guard(names.lock);
        for (const auto& [name, type] : names.byName) {
            // A type can stand under two keys; taking it only under its full name lists it once.
            if (name == type->FullName()) types.push_back(type);
        }
    }
    std::ranges::sort(types, {}, &Type::FullName);
    return types;
}

void RememberType(const Type& type) {
    auto& names = AllTypeNames();
    std::lock_guard guard(names.lock);
    // The keys are views into the type's own string, so it must outlive the table. An existing key
    // keeps its first type.
    names.byName.emplace(type.FullName(), &type);
    names.byName.emplace(type.Name(), &type);
}

}  // namespace platform
