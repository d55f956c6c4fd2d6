/*
 * Cuts label texts into single labels, fills an object's label set from them and tests that set
 * against the labels asked for. A text is split either when an ObjectLabelParam is built or when
 * it is added to an ObjectLabel as text.
 */
#include "data/definition/ObjectLabel.h"

#include <algorithm>

namespace game::data {

std::vector<std::string> ObjectLabelHelper::SplitLabel(std::string_view label) {
    std::vector<std::string> labels;
    // Skipping whole runs of separators means no empty label arises: " a|,b " gives "a" and "b".
    // After the last label find_first_of returns npos, which min turns into the text's length.
    for (size_t at = 0; (at = label.find_first_not_of(LabelSeparator, at)) != std::string_view::npos;) {
        const auto end = std::min(label.find_first_of(LabelSeparator, at), label.size());
        labels.emplace_back(label.substr(at, end - at));
        at = end;
    }
    return labels;
}

ObjectLabelParam::ObjectLabelParam(std::string label, bool split) {
    if (split && ObjectLabelHelper::HasLabelSeparator(label)) {
        _labels = ObjectLabelHelper::SplitLabel(label);
    } else if (!label.empty()) {
        _labels.push_back(std::move(label));
    }
}

bool ObjectLabel::AddLabel(std::string_view label) {
    for (auto& each : ObjectLabelHelper::SplitLabel(label)) _labels.Add(std::move(each));
    return !label.empty();
}

void ObjectLabel::AddLabel(const std::vector<std::string>& labels) {
    for (const auto& label : labels) AddLabel(std::string_view(label));
}

void ObjectLabel::AddLabel(const ObjectLabelParam& label) {
    // No splitting here, so a label kept whole as "a b" is stored as "a b" and is found again
    // under that text.
    for (const auto& each : label.Enumerate()) {
        if (!each.empty()) _labels.Add(each);
    }
}

bool ObjectLabel::HasLabel(const ObjectLabelParam& label) const {
    // A param without labels matches no object.
    return std::ranges::any_of(label.Enumerate(), [this](const auto& each) { return HasLabel(each); });
}

std::string GetIdWithDynamic(const DynamicId& dynamicId, const std::string& id) {
    return id.empty() || dynamicId.empty() ? id : id + "@" + dynamicId;
}

}  // namespace game::data
