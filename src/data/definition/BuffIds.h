#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"

namespace game::data {

// Every different text once, for ever, so that two of them are equal exactly when their addresses are.
const std::string* InternText(std::string_view text);

// Shows a list through a conversion, as it is when it is walked. It refers to the list.
template <class T, class Convert>
class ConvertedList {
public:
    ConvertedList(const std::vector<T>& list, Convert) : _list(list) {}

    struct Iterator {
        const T* at;
        decltype(auto) operator*() const { return Convert()(*at); }
        Iterator& operator++() { return ++at, *this; }
        bool operator==(const Iterator&) const = default;
    };
    Iterator begin() const { return {_list.data()}; }
    Iterator end() const { return {_list.data() + _list.size()}; }

private:
    const std::vector<T>& _list;
};

// A text that names one kind of thing, as small as a pointer. Making one looks the text up; copies and
// comparisons cost nothing. An absent text is the empty one.
template <class Kind>
class TextId {
public:
    static const TextId Empty;

    constexpr TextId() = default;
    explicit TextId(std::string_view text) : _text(text.empty() ? nullptr : InternText(text)) {}

    const std::string& Raw() const { return _text ? *_text : NoText(); }
    bool IsEmpty() const { return !_text; }
    bool operator==(const TextId&) const = default;
    int GetHashCode() const { return static_cast<int>(std::hash<const void*>()(_text) >> 4); }

    // Lists of texts as ids, and back.
    static std::vector<TextId> ToArray(const std::vector<std::string>& texts) {
        return {texts.begin(), texts.end()};
    }
    static std::vector<std::string> ToRawArray(const std::vector<TextId>& ids) {
        std::vector<std::string> texts;
        for (const auto& text : ToRawEnumerable(ids)) texts.push_back(text);
        return texts;
    }
    static auto ToEnumerable(const std::vector<std::string>& texts) {
        return ConvertedList(texts, [](const std::string& text) { return TextId(text); });
    }
    static auto ToRawEnumerable(const std::vector<TextId>& ids) {
        return ConvertedList(ids, [](const TextId& id) -> const std::string& { return id.Raw(); });
    }

private:
    static const std::string& NoText() {
        static const std::string s_none;
        return s_none;
    }
    const std::string* _text = nullptr;
};

template <class Kind>
inline constexpr TextId<Kind> TextId<Kind>::Empty{};

using BuffId = TextId<struct BuffIdKind>;                  // a row
using BuffUniqueId = TextId<struct BuffUniqueIdKind>;      // one registered buff
using BuffGroup = TextId<struct BuffGroupKind>;            // buffs that overwrite each other
using BuffEffectType = TextId<struct BuffEffectTypeKind>;  // the quantity that a buff changes
using BuffCreateId = TextId<struct BuffCreateIdKind>;      // the kind of container that is made
using BuffKey = TextId<struct BuffKeyKind>;                // a keyword by which buffs are filtered
using BuffVFXId = TextId<struct BuffVFXIdKind>;            // a row of the buffs' effects

}  // namespace game::data
