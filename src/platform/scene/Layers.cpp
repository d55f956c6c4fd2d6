/*
 * Translates between layer numbers, names and masks by scanning one constant table, and sets the
 * layer of a whole tree.
 */
#include "platform/scene/Layers.h"

#include "platform/scene/SceneObject.h"

namespace platform::Layers {

namespace {

struct NamedLayer {
    int layer;
    std::string_view name;
};

// Both lookups read this table, so a layer that is added to the header has no name until it has a
// row here. Names must match exactly, including case and spaces.
constexpr NamedLayer c_layers[] = {
    {Default, "Default"},
    {IgnoreRaycast, "Ignore Raycast"},
    {UI, "UI"},
    {Front3D, "Front3D"},
    {Ground, "Ground"},
    {CutIn, "CutIn"},
    {UIFront3D, "UIFront3D"},
    {Diorama, "Diorama"},
    {Outline, "Outline"},
    {Ship, "Ship"},
    {Player, "Player"},
    {ExcludeRenderTextureTarget, "ExcludeRenderTextureTarget"},
    {Character, "Character"},
    {Obstacle, "Obstacle"},
    {Placement, "Placement"},
    {Selection, "Selection"},
    {GachaPlay, "GachaPlay"},
    {NavigationLink, "NavigationLink"},
    {Navigation, "Navigation"},
};

}  // namespace

int FromName(std::string_view name) {
    for (const auto& entry : c_layers) {
        if (entry.name == name) return entry.layer;
    }
    return -1;
}

std::string_view NameOf(int layer) {
    for (const auto& entry : c_layers) {
        if (entry.layer == layer) return entry.name;
    }
    return {};
}

int MaskOf(std::initializer_list<std::string_view> names) {
    int mask = 0;
    for (const auto name : names) {
        const int layer = FromName(name);
        // Skips -1, which can't be used as a shift. {"UI", "Ground"} gives 1 << 5 | 1 << 7 = 160.
        if (layer >= 0) mask |= MaskOf(layer);
    }
    return mask;
}

void SetTree(SceneObject& root, int layer, const std::function<bool(SceneObject&)>& filter) {
    root.Each([&](SceneObject& object) {
        // An empty filter accepts every object.
        if (!filter || filter(object)) object.SetLayer(layer);
    });
}

}  // namespace platform::Layers
