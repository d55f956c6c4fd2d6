/*
 * Keeps named settings in one list per type and finds them by name. The templates at the top hold
 * the shared logic, and the typed methods hand them the matching list. A lookup runs from the
 * back, so the later entry counts: Merge builds on this by appending, while setting and removing
 * clear away doubles so that no older value shows up again. The types don't know of each other, so
 * setting a name under one type leaves the same name under another in place.
 */
#include "data/definition/ExParam.h"

#include <algorithm>

#include "platform/record/Json.h"
#include "platform/record/Records.h"

namespace game::data {

RECORDS(KV_String, KV_Float, KV_Int, KV_StringArray, KV_FloatArray, KV_IntArray, KVExParam)

namespace {

// Gives FindParam one return shape together with the overload below: a plain value is wrapped, an
// optional list is passed on, and callers never meet an optional inside an optional.
template <class T>
std::optional<T> Found(const T& value) {
    return value;
}
// More specialized than the one above, so it is chosen for list entries. An absent list thereby
// comes out as none, just like a missing name.
template <class T>
std::optional<T> Found(const std::optional<T>& value) {
    return value;
}
template <class Entry>
auto FindParam(const std::vector<Entry>& entries, std::string_view key) -> decltype(Found(Entry::Value)) {
    // Reverse iterators make the last entry of that name the first hit: with a=1, a=2 the answer
    // is 2. If the last entry's list is absent the answer is none, even when an earlier entry has
    // a list.
    const auto found = std::find_if(entries.rbegin(), entries.rend(),
                                    [key](const Entry& entry) { return entry.Key == key; });
    if (found == entries.rend()) return std::nullopt;
    return Found(found->Value);
}

template <class Entry, class T>
std::optional<bool> FindInLists(const std::vector<Entry>& entries, std::string_view key, const T& value) {
    // Stays none until the name turns up, then is false or true, and a true is not taken back.
    // Unlike FindParam this reads every entry: with a=[1], a=[2], asking for 1 gives true although
    // the getter returns [2]. An absent list counts as one without the value.
    std::optional<bool> exists;
    for (const auto& entry : entries) {
        if (entry.Key != key) continue;
        exists = exists.value_or(false) ||
                 (entry.Value && std::ranges::find(*entry.Value, value) != entry.Value->end());
    }
    return exists;
}

template <class Entry>
bool RemoveParam(std::vector<Entry>& entries, std::string_view key) {
    // All doubles go at once; erasing just the last would let an earlier value count again.
    return std::erase_if(entries, [key](const Entry& entry) { return entry.Key == key; }) > 0;
}

template <class Entry, class T>
void SetParam(std::vector<Entry>& entries, const std::string& key, T value) {
    // The first entry takes the new value and keeps its place; later ones must go, since a lookup
    // from the back would meet them first. With a=1, b=5, a=2, setting a to 3 leaves a=3, b=5.
    const auto known = std::ranges::find(entries, key, &Entry::Key);
    if (known == entries.end()) {
        entries.push_back({key, std::move(value)});
    } else {
        known->Value = std::move(value);
        entries.erase(std::remove_if(known + 1, entries.end(), [&](const Entry& e) { return e.Key == key; }),
                      entries.end());
    }
}

template <class Entry>
void Append(std::vector<Entry>& entries, const std::vector<Entry>& more) {
    entries.insert(entries.end(), more.begin(), more.end());
}

}  // namespace

std::optional<KVExParam> KVExParam::FromJson(const std::string& text) {
    if (text.empty()) return std::nullopt;  // as in most rows
    try {
        return ReadJson<KVExParam>(text);
    } catch (const JsonException&) {
        // Only JSON errors become none; other exceptions go on to the caller.
        return std::nullopt;
    }
}

std::string KVExParam::ToJson() const { return WriteJson(*this); }

KVExParam KVExParam::Merge(const KVExParam& other) const {
    // Doubles stay in the lists and are settled at lookup: with n=1 here and n=2 in the other,
    // both are kept and GetParam_Int gives 2. An absent list from the other hides one here from
    // the getter, but the Exists methods still search both.
    auto merged = *this;
    Append(merged.Param_String, other.Param_String);
    Append(merged.Param_Float, other.Param_Float);
    Append(merged.Param_Int, other.Param_Int);
    Append(merged.Param_StringArray, other.Param_StringArray);
    Append(merged.Param_FloatArray, other.Param_FloatArray);
    Append(merged.Param_IntArray, other.Param_IntArray);
    return merged;
}

std::optional<std::string> KVExParam::GetParam_String(std::string_view key) const {
    return FindParam(Param_String, key);
}
std::optional<float> KVExParam::GetParam_Float(std::string_view key) const {
    return FindParam(Param_Float, key);
}
std::optional<int> KVExParam::GetParam_Int(std::string_view key) const { return FindParam(Param_Int, key); }
std::optional<bool> KVExParam::GetParam_IntBool(std::string_view key) const {
    const auto value = GetParam_Int(key);
    // A missing name stays none rather than false; 0 gives false and -1 gives true.
    return value ? std::optional(*value != 0) : std::nullopt;
}
std::optional<std::vector<std::string>> KVExParam::GetParam_StringArray(std::string_view key) const {
    return FindParam(Param_StringArray, key);
}
std::optional<std::vector<float>> KVExParam::GetParam_FloatArray(std::string_view key) const {
    return FindParam(Param_FloatArray, key);
}
std::optional<std::vector<int>> KVExParam::GetParam_IntArray(std::string_view key) const {
    return FindParam(Param_IntArray, key);
}
std::string KVExParam::GetParam_String(std::string_view key, std::string def) const {
    // The default stands in only for a missing name; a stored empty string is returned as it is.
    return GetParam_String(key).value_or(std::move(def));
}

std::optional<bool> KVExParam::GetParam_StringExists(std::string_view key, const std::string& value) const {
    return FindInLists(Param_StringArray, key, value);
}
std::optional<bool> KVExParam::GetParam_FloatExists(std::string_view key, float value) const {
    return FindInLists(Param_FloatArray, key, value);
}
std::optional<bool> KVExParam::GetParam_IntExists(std::string_view key, int value) const {
    return FindInLists(Param_IntArray, key, value);
}

bool KVExParam::HasParam(KVExParamKeyType type, std::string_view key) const {
    const auto has = [key](const auto& entries) {
        return std::ranges::any_of(entries, [key](const auto& entry) { return entry.Key == key; });
    };
    switch (type) {
        case KVExParamKeyType::String:
            return has(Param_String);
        case KVExParamKeyType::Float:
            return has(Param_Float);
        case KVExParamKeyType::Int:
            return has(Param_Int);
        case KVExParamKeyType::StringArray:
            return has(Param_StringArray);
        case KVExParamKeyType::FloatArray:
            return has(Param_FloatArray);
        case KVExParamKeyType::IntArray:
            return has(Param_IntArray);
        default:
            return false;
    }
}

KVExParamKeyType KVExParam::GetParamKeyType(std::string_view key) const {
    using enum KVExParamKeyType;
    // The order decides when a name stands under several types: with both an Int and an IntArray
    // the answer is Int.
    for (const auto type : {String, Float, Int, StringArray, FloatArray, IntArray}) {
        if (HasParam(type, key)) return type;
    }
    return None;
}

void KVExParam::SetParam_String(const std::string& key, std::string value) {
    SetParam(Param_String, key, std::move(value));
}
void KVExParam::SetParam_Float(const std::string& key, float value) { SetParam(Param_Float, key, value); }
void KVExParam::SetParam_Int(const std::string& key, int value) { SetParam(Param_Int, key, value); }
// None can be stored too: HasParam then finds the name while the getter gives none.
// RemoveParam_StringArray is what drops the name itself.
void KVExParam::SetParam_StringArray(const std::string& key, std::optional<std::vector<std::string>> value) {
    SetParam(Param_StringArray, key, std::move(value));
}
void KVExParam::SetParam_FloatArray(const std::string& key, std::optional<std::vector<float>> value) {
    SetParam(Param_FloatArray, key, std::move(value));
}
void KVExParam::SetParam_IntArray(const std::string& key, std::optional<std::vector<int>> value) {
    SetParam(Param_IntArray, key, std::move(value));
}

bool KVExParam::RemoveParam_String(std::string_view key) { return RemoveParam(Param_String, key); }
bool KVExParam::RemoveParam_Float(std::string_view key) { return RemoveParam(Param_Float, key); }
bool KVExParam::RemoveParam_Int(std::string_view key) { return RemoveParam(Param_Int, key); }
bool KVExParam::RemoveParam_StringArray(std::string_view key) { return RemoveParam(Param_StringArray, key); }
bool KVExParam::RemoveParam_FloatArray(std::string_view key) { return RemoveParam(Param_FloatArray, key); }
bool KVExParam::RemoveParam_IntArray(std::string_view key) { return RemoveParam(Param_IntArray, key); }

}  // namespace game::data
