#include "tools/view/SampleRows.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "platform/scene/SceneObject.h"
#include "platform/template/Template.h"
#include "ui/legacy/UICollectionView.h"
#include "ui/lists/RZUICollectionView.h"

using namespace platform;
using namespace game::ui;

namespace {

constexpr int c_rows = 12;

// "UIPartsTeamBtn": Team, Btn
std::vector<std::string_view> WordsOf(std::string_view name) {
    std::vector<std::string_view> words;
    const auto isUpper = [](char c) { return c >= 'A' && c <= 'Z'; };
    for (size_t start = 0, end = 1; start < name.size(); start = end, ++end) {
        while (end < name.size() && !(isUpper(name[end]) && !isUpper(name[end - 1]))) ++end;
        const auto word = name.substr(start, end - start);
        if (word != "UI" && !word.starts_with("UIP") && word != "Parts" && word != "Cell")
            words.push_back(word);
    }
    return words;
}

// Whoever has the list as a field.
std::string_view OwnerOf(const RZUICollectionView& list) {
    for (auto object = list.GetSceneObject(); object; object = object->Parent()) {
        for (const auto& component : object->Components()) {
            for (auto* member = component->FirstMember(); member; member = member->Next()) {
                if (member->Kind() != MemberKind::Serialized) continue;
                for (const auto& target : static_cast<SerializedField*>(member)->References()) {
                    if (target.GetLife() == list.GetLife()) return component->GetType().Name();
                }
            }
        }
    }
    return {};
}

// The code decides what kind of rows a list has. Their names tell it well enough:
// a UICmnItemList has UICmnItemListCells.
const Type& RowType(const RZUICollectionView& list) {
    static const auto known = [] {
        std::vector<const Type*> types;
        for (const auto* info : TemplateInfo::All()) {
            const auto& type = info->MainType();
            if (type.IsCreatable() && Cast<RZUICollectionViewCell>(type.Create())) types.push_back(&type);
        }
        return types;
    }();
    const auto owner = WordsOf(OwnerOf(list));
    const Type* best = &TypeOf<RZUICollectionViewCell>();
    float most = 0.5f;
    for (const Type* type : known) {
        const auto words = WordsOf(type->Name());
        const auto shared = std::ranges::count_if(
            words, [&](auto word) { return std::ranges::find(owner, word) != owner.end(); });
        const float share = float(2 * shared) / float(words.size() + owner.size());
        if (share >= most) best = type, most = share;
    }
    return *best;
}

class SampleRows final
    : public Object,
      public Implements<IRZUICollectionViewDataSource, legacy::IUICollectionViewDataSource> {
public:
    int NumberOfItemsInSection(RZUICollectionView&, int) override { return c_rows; }
    Ptr<RZUICollectionViewCell> CellForItemAtIndexPath(RZUICollectionView& list, RZUIIndexPath) override {
        return list.DequeueReusableCell(RowType(list));
    }
    int NumberOfItemsInSection(legacy::UICollectionView&, int) override { return c_rows; }
    Ptr<legacy::UICollectionViewCell> CellForItemAtIndexPath(legacy::UICollectionView& list,
                                                             legacy::UIIndexPath) override {
        return list.DequeueReusableCell<legacy::UICollectionViewCell>();
    }
};

}  // namespace

void FillLists(const SceneObject& object) {
    static const auto rows = New<SampleRows>();
    for (const auto& list : object.GetComponentsInChildren<RZUICollectionView>()) list->SetDataSource(rows);
    for (const auto& list : object.GetComponentsInChildren<legacy::UICollectionView>())
        list->SetDataSource(rows);
}
