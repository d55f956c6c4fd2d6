#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>

namespace platform {

class SceneObject;

// The table of layers. Cameras, queries and lights choose objects by a mask with one bit a layer.
namespace Layers {

inline constexpr int Default = 0;
inline constexpr int IgnoreRaycast = 2;
inline constexpr int UI = 5;
inline constexpr int Front3D = 6;  // held models and what stands in front of the screen
inline constexpr int Ground = 7;
inline constexpr int CutIn = 8;
inline constexpr int UIFront3D = 9;
inline constexpr int Diorama = 10;
inline constexpr int Outline = 11;  // what can be tapped or hit has an outline
inline constexpr int Ship = 12;     // and those who wander about with quests
inline constexpr int Player = 13;
inline constexpr int ExcludeRenderTextureTarget = 14;  // not seen in captures
inline constexpr int Character = 15;
inline constexpr int Obstacle = 16;
inline constexpr int Placement = 17;
inline constexpr int Selection = 18;
inline constexpr int GachaPlay = 19;
inline constexpr int NavigationLink = 29;
inline constexpr int Navigation = 30;

inline constexpr int Count = 32;
inline constexpr int All = -1;  // as a mask

constexpr int MaskOf(int layer) { return static_cast<int>(1u << layer); }
constexpr bool Contains(int mask, int layer) { return (mask & MaskOf(layer)) != 0; }

int FromName(std::string_view name);                        // -1 when unknown
std::string_view NameOf(int layer);                         // empty when it has none
int MaskOf(std::initializer_list<std::string_view> names);  // unknown names add nothing

// Puts the object and everything below it on the layer; an object that the filter refuses keeps its own, and
// its children are still asked.
void SetTree(SceneObject& root, int layer, const std::function<bool(SceneObject&)>& filter = nullptr);

}  // namespace Layers
}  // namespace platform
