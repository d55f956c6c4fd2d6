#pragma once

#include "battle/mapgen/MapGenTypes.h"
#include "platform/math/Quaternion.h"

namespace game::data::mapgen {
struct FieldObjectList;
}

// Strews small things over a floor. A list may be absent.
namespace game::battle {

struct BasicParam;

class CoinGenerator {
public:
    // Where there is no room for all coins, some become items that are worth several.
    static void GenerateCoin(BasicParam& context, const FieldObjectList* coinList);

    // How many items are needed to make up for so many coins, and how many cells must then stay empty.
    struct ItemCount {
        int multiple = 0;
        int fraction = 0;
    };
    static ItemCount CalcItemMultipleCount(int needArrangementCount, int amountCount);
};

class BreakableGenerator {
public:
    static void GenerateBreakable(BasicParam& context);
};

class DecorationGenerator {
public:
    static void GenerateDecoration(BasicParam& context, const FieldObjectList* fieldObjectList);
};

// Props on the locators of the models that frame the floor.
class LocalDecorationGenerator {
public:
    static void GenerateLocatorDecoration(BasicParam& context, const FieldObjectList* fieldObjectList);
};

// About the vertical axis, by the whole quarter turns in the angle.
Quaternion GetRotationLimit4(float rotation);

}  // namespace game::battle
