#pragma once

#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "framework/Platform.h"
#include "platform/collection/HashSet.h"

// Scripts, gimmicks and skills name battle objects by free labels.
namespace game::data {

// Labels in one text stand between blanks, "|" and ",".
struct ObjectLabelHelper {
    static constexpr std::string_view LabelSeparator = " |,";

    static std::vector<std::string> SplitLabel(std::string_view label);
    static bool HasLabelSeparator(std::string_view label) {
        return label.find_first_of(LabelSeparator) != std::string_view::npos;
    }
};

// Names one or several labels; an object that has any of them is meant.
class ObjectLabelParam {
public:
    ObjectLabelParam() = default;
    // Without splitting, the text is one label, separators and all.
    ObjectLabelParam(std::string label, bool split);
    explicit ObjectLabelParam(std::vector<std::string> labels) : _labels(std::move(labels)) {}

    bool HasLabel() const { return !_labels.empty(); }
    std::span<const std::string> Enumerate() const { return _labels; }

private:
    std::vector<std::string> _labels;
};

// The labels that one object carries.
class ObjectLabel {
public:
    ObjectLabel() = default;
    explicit ObjectLabel(std::string_view label) { AddLabel(label); }
    explicit ObjectLabel(const ObjectLabelParam& label) { AddLabel(label); }

    bool IsEmpty() const { return _labels.IsEmpty(); }
    const HashSet<std::string>& Enumerate() const { return _labels; }

    bool AddLabel(std::string_view label);  // splits the text; false for an empty one
    void AddLabel(const std::vector<std::string>& labels);
    void AddLabel(const ObjectLabelParam& label);  // each as it is
    void Clear() { _labels.Clear(); }

    bool HasLabel(std::string_view label) const { return _labels.Contains(label); }
    bool HasLabel(const ObjectLabelParam& label) const;

private:
    HashSet<std::string> _labels;
};

// Tells apart what was made at run time from one row.
using DynamicId = std::string;

// "E001@3"; the id itself when one of the two is empty.
std::string GetIdWithDynamic(const DynamicId& dynamicId, const std::string& id);

}  // namespace game::data
