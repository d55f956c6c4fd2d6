#pragma once

#include <algorithm>
#include <optional>
#include <string>
#include <vector>

#include "framework/Platform.h"
#include "platform/record/Enum.h"
#include "platform/record/Fields.h"

// Typed settings under names: what designers attach to a row without a column for each, and what events and
// scripts hand to each other.
namespace game::data {

ENUM(KVExParamKeyType, None, String, Float, Int, StringArray, FloatArray, IntArray);

struct KV_String {
    std::string Key;
    std::string Value;
    FIELDS(KV_String, Key, Value)
};
struct KV_Float {
    std::string Key;
    float Value = 0;
    FIELDS(KV_Float, Key, Value)
};
struct KV_Int {
    std::string Key;
    int Value = 0;
    FIELDS(KV_Int, Key, Value)
};
struct KV_StringArray {
    std::string Key;
    std::optional<std::vector<std::string>> Value;
    FIELDS(KV_StringArray, Key, Value)
};
struct KV_FloatArray {
    std::string Key;
    std::optional<std::vector<float>> Value;
    FIELDS(KV_FloatArray, Key, Value)
};
struct KV_IntArray {
    std::string Key;
    std::optional<std::vector<int>> Value;
    FIELDS(KV_IntArray, Key, Value)
};

// A name may stand there several times and under several types: the last one of the asked type counts. One
// may stand for a list that is absent.
struct KVExParam {
    std::vector<KV_String> Param_String;
    std::vector<KV_Float> Param_Float;
    std::vector<KV_Int> Param_Int;
    std::vector<KV_StringArray> Param_StringArray;
    std::vector<KV_FloatArray> Param_FloatArray;
    std::vector<KV_IntArray> Param_IntArray;

    static std::optional<KVExParam> FromJson(const std::string& text);  // none when it can't be read
    std::string ToJson() const;
    KVExParam Merge(const KVExParam& other) const;  // where both have a name, the other's counts

    std::optional<std::string> GetParam_String(std::string_view key) const;
    std::optional<float> GetParam_Float(std::string_view key) const;
    std::optional<int> GetParam_Int(std::string_view key) const;
    std::optional<bool> GetParam_IntBool(std::string_view key) const;  // a number other than 0
    std::optional<std::vector<std::string>> GetParam_StringArray(std::string_view key) const;
    std::optional<std::vector<float>> GetParam_FloatArray(std::string_view key) const;
    std::optional<std::vector<int>> GetParam_IntArray(std::string_view key) const;

    std::string GetParam_String(std::string_view key, std::string def) const;
    float GetParam_Float(std::string_view key, float def) const { return GetParam_Float(key).value_or(def); }
    int GetParam_Int(std::string_view key, int def) const { return GetParam_Int(key).value_or(def); }
    bool GetParam_IntBool(std::string_view key, bool def) const {
        return GetParam_IntBool(key).value_or(def);
    }

    // Whether any list of that name holds the value; none without such a list.
    std::optional<bool> GetParam_StringExists(std::string_view key, const std::string& value) const;
    std::optional<bool> GetParam_FloatExists(std::string_view key, float value) const;
    std::optional<bool> GetParam_IntExists(std::string_view key, int value) const;

    bool HasParam(KVExParamKeyType type, std::string_view key) const;  // also for an absent list
    KVExParamKeyType GetParamKeyType(std::string_view key) const;      // the first type that has the name

    // Whether the list has so many elements, at least one, and these are valid.
    template <class T, class Valid>
    static bool IsValidArray(const std::vector<T>& array, int length, const Valid& valid) {
        const auto count = std::max(length, 1);
        return std::ssize(array) >= count && std::all_of(array.begin(), array.begin() + count, valid);
    }

    void SetParam_String(const std::string& key, std::string value);
    void SetParam_Float(const std::string& key, float value);
    void SetParam_Int(const std::string& key, int value);
    void SetParam_IntBool(const std::string& key, bool value) { SetParam_Int(key, value ? 1 : 0); }
    void SetParam_StringArray(const std::string& key, std::vector<std::string> value) {
        SetParam_StringArray(key, std::optional(std::move(value)));
    }
    void SetParam_FloatArray(const std::string& key, std::vector<float> value) {
        SetParam_FloatArray(key, std::optional(std::move(value)));
    }
    void SetParam_IntArray(const std::string& key, std::vector<int> value) {
        SetParam_IntArray(key, std::optional(std::move(value)));
    }
    void SetParam_StringArray(const std::string& key, std::optional<std::vector<std::string>> value);
    void SetParam_FloatArray(const std::string& key, std::optional<std::vector<float>> value);
    void SetParam_IntArray(const std::string& key, std::optional<std::vector<int>> value);

    // False when there was none.
    bool RemoveParam_String(std::string_view key);
    bool RemoveParam_Float(std::string_view key);
    bool RemoveParam_Int(std::string_view key);
    bool RemoveParam_StringArray(std::string_view key);
    bool RemoveParam_FloatArray(std::string_view key);
    bool RemoveParam_IntArray(std::string_view key);
    void ClearAll() { *this = {}; }

    FIELDS(KVExParam, Param_String, Param_Float, Param_Int, Param_StringArray, Param_FloatArray,
           Param_IntArray)
};

}  // namespace game::data
