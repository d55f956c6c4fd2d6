#pragma once

#include "framework/Platform.h"
#include "platform/math/Vector3.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace game::ui {

// The mark of a rank.
class UIStatusRank final : public Component {
public:
    void Setup(int rank = 1);  // below 1 there is none
    Vector3 GetRankPosition(int rank) const;

private:
    Ptr<SceneObject> MarkOf(int rank) const;

    Serialized<std::vector<SceneObject>> _rankObjects{"rankObjects"};  // from rank 1 on
};

}  // namespace game::ui
