/*
 * Keeps cloud cells by column and row, where a cell without a record counts as covered, and merges
 * what the client opens with what the server reports.
 */
#include "data/user/UserClouds.h"

#include <set>

namespace game::data {

bool UserCloudSheetData::IsValidCloud(int w, int h) const {
    const auto sheet = _sheets.Get(UserCloudSheet::CreateUniqueId(w, h));
    return !sheet || sheet->IsCovered;
}

void UserCloudSheetData::InvalidCloud(int w, int h) {
    // A cell that is already open keeps its record, so one opened by the server doesn't turn
    // dirty.
    if (IsValidCloud(w, h)) _sheets.Set(UserCloudSheet::CreateUniqueId(w, h), {w, h, false, true});
}

bool UserCloudSheetData::IsDirtyCloud() const {
    return _sheets.First([](const UserCloudSheet& sheet) { return sheet.Dirty; }) != nullptr;
}

void UserCloudSheetData::ApplyHiddenCloud(const std::vector<UserCloud>& userClouds) {
    for (const auto& [w, h] : userClouds) {
        if (IsValidCloud(w, h)) _sheets.Set(UserCloudSheet::CreateUniqueId(w, h), {w, h, false, false});
    }
}

void UserCloudSheetData::UpdateHideCloud(const std::vector<UserCloud>& userClouds) {
    if (userClouds.empty()) return;
    std::set<std::pair<int, int>> open;
    for (const auto& cloud : userClouds) open.emplace(cloud.GridX, cloud.GridY);
    // The records are shared, so this writes into the store. Listed cells without a record aren't
    // added, and Dirty stays as it is.
    for (const auto& sheet : _sheets.GetAll())
        sheet->IsCovered = !open.contains({sheet->SheetW, sheet->SheetH});
}

}  // namespace game::data
