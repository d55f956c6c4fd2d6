#pragma once

#include "data/records/Enumerations.h"
#include "platform/container/Inject.h"

namespace game::data {

class MstConst;

// How many characters and how many ornaments fit in. A member of whatever a container makes.
struct InventoryLimit {
    int Of(EnumPurchaseInventoryType type) const;
    int WithAllExtensions(EnumPurchaseInventoryType type) const;

private:
    int With(int extensions, EnumPurchaseInventoryType type) const;

    Inject<MstConst> _mstConst;
};

}  // namespace game::data
