#include "world/models/DioramaSet.h"

#include "platform/collection/Sort.h"
#include "platform/template/Template.h"

namespace game::world {

static const ComponentType<DioramaAnchorParam> s_dioramaAnchorParam;
static const ComponentType<DioramaSet> s_dioramaSet;

void DioramaAnchorParam::SetData(const data::Diorama& data) {
    const auto place = static_cast<size_t>(Order());
    if (place < data.EElements().size()) _element = data.EElements()[place];
    if (place < data.ETypes().size()) _type = data.ETypes()[place];
}

void DioramaSet::SetMasterData(const data::Diorama& diorama) {
    _masterData = &diorama;
    _anchors = GetSceneObject()->GetComponentsInChildren<DioramaAnchorParam>(true);
    StableSort(_anchors, [](const auto& a, const auto& b) { return a->Order() < b->Order(); });
    for (const auto& anchor : _anchors) {
        if (anchor->Order() < diorama.CharacterAnchorCount + diorama.OrnamentAnchorCount)
            anchor->SetData(diorama);
    }
}

}  // namespace game::world
