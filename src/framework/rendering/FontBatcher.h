#pragma once

#include <vector>

#include "framework/Platform.h"
#include "platform/collection/HashMap.h"
#include "platform/object/Implements.h"
#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {
class Label;
}

namespace game {

struct IFontBatcher {
    virtual ~IFontBatcher() = default;
    virtual void Batch() = 0;
    virtual void UnBatch() = 0;
};

// Puts texts of one font side by side below one parent, where they are drawn together, and back again. They
// stay where they are seen.
class FontBatcher final : public Component, public Implements<IFontBatcher> {
public:
    void Batch() override;
    void UnBatch() override;  // to the parents from before the first Batch

private:
    void SetupFontParentList();

    Serialized<Transform> _contents{"contents"};
    Serialized<std::vector<platform::Label>> _fonts{"fonts"};
    HashMap<Ptr<platform::Label>, Ptr<Transform>> _fontParentCacheList;
};

}  // namespace game
