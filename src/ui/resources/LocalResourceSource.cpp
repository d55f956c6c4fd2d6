#include "ui/resources/LocalResourceSource.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/task/Waits.h"
#include "ui/common/ElementColors.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

namespace {

constexpr const char* c_elementColors = "Data/ElementColorTable";

// Layouts, each with its getter. All but those of the title are loaded one after the other.
#define TITLE_LAYOUTS(L)                                        \
    L(GetUISplash, "Prefabs/UI/OutGame/Title/UI_Layout_Splash") \
    L(GetUIAttention, "Prefabs/UI/OutGame/Title/UI_Layout_Attention")
#define LAYOUTS(L)                                                                                          \
    L(GetUICacheMonitor, "Prefabs/UI/Common/UI_Cache_Monitor")                                              \
    L(GetUICommonFooter, "Prefabs/UI/Common/UI_Layout_CmnFooter")                                           \
    L(GetUICommonHeader, "Prefabs/UI/Common/UI_Layout_CmnHeader")                                           \
    L(GetUIArkInformation, "Prefabs/UI/OutGame/WorldMap/UI_Layout_ArkInformation")                          \
    L(GetUIDungeonView, "Prefabs/UI/OutGame/WorldMap/UI_Layout_DungeonView")                                \
    L(GetUILandmarkLimitView, "Prefabs/UI/OutGame/WorldMap/UI_Layout_LandmarkView")                         \
    L(GetUIEventView, "Prefabs/UI/OutGame/WorldMap/UI_Layout_EventView")                                    \
    L(GetUIShareDungeonView, "Prefabs/UI/OutGame/WorldMap/UI_Layout_ShareDungeonView")                      \
    L(GetUIHomeContents, "Prefabs/UI/OutGame/WorldMap/UI_Layout_HomeContents")                              \
    L(GetUISurveyPlan, "Prefabs/UI/OutGame/WorldMap/UI_Layout_SurveyPlan")                                  \
    L(GetUIRaidSurveyPlan, "Prefabs/UI/OutGame/WorldMap/UI_Layout_RaidSurveyPlan")                          \
    L(GetUITrainingDrag, "Prefabs/UI/OutGame/Training/UI_Layout_TrainingDrag")                              \
    L(GetUIRankupDrag, "Prefabs/UI/OutGame/Training/UI_Layout_RankupDrag")                                  \
    L(GetUICmnBtnBack, "Prefabs/UI/Common/UI_Layout_CmnBtnBack")                                            \
    L(GetUIResultUILayoutResult, "Prefabs/UI/OutGame/Result/UI_Layout_Result")                              \
    L(GetUIBattleUILayoutBattle, "Prefabs/UI/InGame/Battle/UI_Layout_Battle")                               \
    L(GetUIBattleUILayoutTeamStatus, "Prefabs/UI/InGame/Battle/UI_Layout_TeamStatus")                       \
    L(GetUIBattleAnnounceUILayoutAnnounceStart, "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_AnnounceStart") \
    L(GetUIBattleUILayoutDamageNumParent, "Prefabs/UI/InGame/Battle/UI_Layout_DamageNumParent")             \
    L(GetUIBattleUILayoutDamageNum, "Prefabs/UI/InGame/Battle/UI_Layout_DamageNum")                         \
    L(GetUIBattleUILayoutVarCriticalNum, "Prefabs/UI/InGame/Battle/UI_LayoutVar_CriticalNum")               \
    L(GetUIBattleAnnounceUILayoutCutIn, "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_CutIn")                 \
    L(GetUIBattleUILayoutRaid, "Prefabs/UI/InGame/Raid/UI_Layout_Raid")                                     \
    L(GetUIBattleUILayoutFriendBattle, "Prefabs/UI/InGame/FriendBattle/UI_Layout_FriendBattle")             \
    L(GetUIBattleUILayoutGameStartAnimation,                                                                \
      "Prefabs/UI/InGame/FriendBattle/UI_Layout_AnnounceFriendBattleStart")                                 \
    L(GetUIBattleUILayoutInGameCloud, "Prefabs/UI/InGame/Battle/UI_Layout_Cloud")
#define ADDRESS(getter, address) address,
constexpr const char* c_titleLayouts[] = {
    TITLE_LAYOUTS(ADDRESS) "Prefabs/UI/OutGame/Menu/UI_Layout_Title_Menu"};
constexpr const char* c_layouts[] = {
    LAYOUTS(ADDRESS)  // and what is kept loaded for screens that find it by themselves
    "Prefabs/UI/OutGame/Formation/UI_Parts_CubeIcon",
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_Marketplace",
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_SearchBonus",
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook",
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_CharacterList",
    "Prefabs/UI/InGame/Battle/UI_Parts_StatusIcon"};
#undef ADDRESS

}  // namespace

Task<> LocalResourceSource::LoadResource(const Type& type, std::string address, CancellationToken token) {
    const bool isOurs = address.find("Prefabs/UI/") != address.npos ||
                        address.find("Data/") != address.npos ||
                        address.find("Prefabs/World/") != address.npos;
    if (!isOurs) co_return;
    auto reference = co_await assets::ResourceLoader::GetAssetReference(type, address, token);
    if (reference) _assetReferences.Keep(address, std::move(reference));
}

Task<> LocalResourceSource::LoadForTitle(CancellationToken token) {
    std::vector<Task<>> loads;
    for (const char* address : c_titleLayouts)
        loads.push_back(LoadResource(DescribedType<SceneObject>(), address, token));
    co_await wait::All(std::move(loads));
}

Task<> LocalResourceSource::Load(CancellationToken token) {
    const auto& layout = DescribedType<SceneObject>();
    for (const char* address :
         {"Prefabs/World/Wor_Cloud_01", "Prefabs/World/Wor_Cloud_00", "Prefabs/World/CloudCollider"})
        co_await LoadResource(layout, address, token);
    co_await LoadResource(DescribedType<ElementColorTable>(), c_elementColors, token);
    co_await ElementColorTable::Load(this, false);
    co_await ElementTextColorTable::Load();
    co_await GameUIManager::GetInstance()->LoadSrFrameMaterial();
    for (const char* address : c_layouts) {  // the monitor, for one, needn't be there
        if (co_await assets::ResourceManager::GetInstance()->HasAssetKey(address, nullptr, token))
            co_await LoadResource(layout, address, token);
    }
}

Ptr<ElementColorTable> LocalResourceSource::GetElementColorTable() const {
    return GetResource<ElementColorTable>(c_elementColors);
}

#define GETTER(Name, address) \
    Ptr<SceneObject> LocalResourceSource::Name() const { return GetResource<SceneObject>(address); }
TITLE_LAYOUTS(GETTER)
LAYOUTS(GETTER)
#undef GETTER
#undef LAYOUTS
#undef TITLE_LAYOUTS

}  // namespace game::ui
