#include "ui/resources/LocalResourceSource.h"

#include "assets/loader/ResourceLoader.h"
#include "platform/task/Waits.h"
#include "ui/common/ElementColors.h"
#include "ui/viewkit/GameUIManager.h"

namespace game::ui {

namespace {

constexpr const char* DataElementcolortable = "Data/ElementColorTable";
constexpr const char* PrefabsUICommonUICacheMonitorPath = "Prefabs/UI/Common/UI_Cache_Monitor";
constexpr const char* PrefabsUICommonUILayoutCmnfooter = "Prefabs/UI/Common/UI_Layout_CmnFooter";
constexpr const char* PrefabsUICommonUILayoutCmnheader = "Prefabs/UI/Common/UI_Layout_CmnHeader";
constexpr const char* PrefabsUICommonUILayoutCmnBtnBack = "Prefabs/UI/Common/UI_Layout_CmnBtnBack";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutArkinformation =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_ArkInformation";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutDungeonview =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_DungeonView";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutLandmarkView =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_LandmarkView";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutEventview =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_EventView";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutShareDungeonview =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_ShareDungeonView";
constexpr const char* PrefabsUIOutgameWorldmapUILayoutHomecontents =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_HomeContents";
constexpr const char* PrefabsUIOutGameWorldMapUILayoutSurveyPlan =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_SurveyPlan";
constexpr const char* PrefabsUIOutGameWorldMapUILayoutRaidSurveyPlan =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_RaidSurveyPlan";
constexpr const char* PrefabsUIOutGameTrainingUILayoutTrainingDrag =
    "Prefabs/UI/OutGame/Training/UI_Layout_TrainingDrag";
constexpr const char* PrefabsUIOutGameTrainingUILayoutRankupDrag =
    "Prefabs/UI/OutGame/Training/UI_Layout_RankupDrag";
constexpr const char* PrefabsUIFormationUIPartsCubeIcon = "Prefabs/UI/OutGame/Formation/UI_Parts_CubeIcon";
constexpr const char* PrefabsUIResultUILayoutResult = "Prefabs/UI/OutGame/Result/UI_Layout_Result";
constexpr const char* PrefabsUIMarketplaceUILayoutMarketplace =
    "Prefabs/UI/OutGame/Marketplace/UI_Layout_Marketplace";
constexpr const char* PrefabsUIPictureBookUILayoutSearchBonus =
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_SearchBonus";
constexpr const char* PrefabsUIPictureBookUILayoutPictureBook =
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook";
constexpr const char* PrefabsUIPictureBookUILayoutPictureBookCharacterList =
    "Prefabs/UI/OutGame/PictorialBook/UI_Layout_PictureBook_CharacterList";
constexpr const char* PrefabsUIInGameBattleUILayoutBattle = "Prefabs/UI/InGame/Battle/UI_Layout_Battle";
constexpr const char* PrefabsUIInGameBattleUILayoutTeamStatus =
    "Prefabs/UI/InGame/Battle/UI_Layout_TeamStatus";
constexpr const char* PrefabsUIInGameBattleAnnounceUILayoutAnnounceStart =
    "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_AnnounceStart";
constexpr const char* PrefabsUIInGameBattleUILayoutDamageNumParent =
    "Prefabs/UI/InGame/Battle/UI_Layout_DamageNumParent";
constexpr const char* PrefabsUIInGameBattleUILayoutDamageNum = "Prefabs/UI/InGame/Battle/UI_Layout_DamageNum";
constexpr const char* PrefabsUIInGameBattleUILayoutVarCriticalNum =
    "Prefabs/UI/InGame/Battle/UI_LayoutVar_CriticalNum";
constexpr const char* PrefabsUIInGameBattleAnnounceUILayoutCutIn =
    "Prefabs/UI/InGame/BattleAnnounce/UI_Layout_CutIn";
constexpr const char* PrefabsUIInGameBattleUILayoutRaid = "Prefabs/UI/InGame/Raid/UI_Layout_Raid";
constexpr const char* PrefabsUIInGameBattleUILayoutFriendBattle =
    "Prefabs/UI/InGame/FriendBattle/UI_Layout_FriendBattle";
constexpr const char* PrefabsUIInGameBattleAnnounceUILayoutAnnounceFriendStart =
    "Prefabs/UI/InGame/FriendBattle/UI_Layout_AnnounceFriendBattleStart";
constexpr const char* PrefabsUIInGameBattleUIPartsStatusIcon = "Prefabs/UI/InGame/Battle/UI_Parts_StatusIcon";
constexpr const char* PrefabsUIInGameBattleUILayoutInGameCloud = "Prefabs/UI/InGame/Battle/UI_Layout_Cloud";
constexpr const char* PrefabsUISplashUILayoutSplash = "Prefabs/UI/OutGame/Title/UI_Layout_Splash";
constexpr const char* PrefabsUIAttentionUILayoutAttention = "Prefabs/UI/OutGame/Title/UI_Layout_Attention";
constexpr const char* PrefabsUICommonUILayoutTitleMenu = "Prefabs/UI/OutGame/Menu/UI_Layout_Title_Menu";

// One after the other. Those without a getter are kept loaded for their screens.
constexpr const char* c_layouts[] = {
    PrefabsUICommonUICacheMonitorPath,
    PrefabsUICommonUILayoutCmnfooter,
    PrefabsUICommonUILayoutCmnheader,
    PrefabsUIOutgameWorldmapUILayoutArkinformation,
    PrefabsUIOutgameWorldmapUILayoutDungeonview,
    PrefabsUIOutgameWorldmapUILayoutLandmarkView,
    PrefabsUIOutgameWorldmapUILayoutEventview,
    PrefabsUIOutgameWorldmapUILayoutShareDungeonview,
    PrefabsUIOutgameWorldmapUILayoutHomecontents,
    PrefabsUIOutGameWorldMapUILayoutSurveyPlan,
    PrefabsUIOutGameWorldMapUILayoutRaidSurveyPlan,
    PrefabsUIOutGameTrainingUILayoutTrainingDrag,
    PrefabsUIOutGameTrainingUILayoutRankupDrag,
    PrefabsUICommonUILayoutCmnBtnBack,
    PrefabsUIFormationUIPartsCubeIcon,
    PrefabsUIResultUILayoutResult,
    PrefabsUIMarketplaceUILayoutMarketplace,
    PrefabsUIPictureBookUILayoutSearchBonus,
    PrefabsUIPictureBookUILayoutPictureBook,
    PrefabsUIPictureBookUILayoutPictureBookCharacterList,
    PrefabsUIInGameBattleUILayoutBattle,
    PrefabsUIInGameBattleUILayoutTeamStatus,
    PrefabsUIInGameBattleAnnounceUILayoutAnnounceStart,
    PrefabsUIInGameBattleUILayoutDamageNumParent,
    PrefabsUIInGameBattleUILayoutDamageNum,
    PrefabsUIInGameBattleUILayoutVarCriticalNum,
    PrefabsUIInGameBattleAnnounceUILayoutCutIn,
    PrefabsUIInGameBattleUILayoutRaid,
    PrefabsUIInGameBattleUILayoutFriendBattle,
    PrefabsUIInGameBattleAnnounceUILayoutAnnounceFriendStart,
    PrefabsUIInGameBattleUIPartsStatusIcon,
    PrefabsUIInGameBattleUILayoutInGameCloud,
};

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
    for (const char* address : {PrefabsUISplashUILayoutSplash, PrefabsUIAttentionUILayoutAttention,
                                PrefabsUICommonUILayoutTitleMenu})
        loads.push_back(LoadResource(DescribedType<SceneObject>(), address, token));
    co_await wait::All(std::move(loads));
}

Task<> LocalResourceSource::Load(CancellationToken token) {
    const auto& layout = DescribedType<SceneObject>();
    for (const char* address :
         {"Prefabs/World/Wor_Cloud_01", "Prefabs/World/Wor_Cloud_00", "Prefabs/World/CloudCollider"})
        co_await LoadResource(layout, address, token);
    co_await LoadResource(DescribedType<ElementColorTable>(), DataElementcolortable, token);
    co_await ElementColorTable::Load(this, false);
    co_await ElementTextColorTable::Load();
    co_await GameUIManager::GetInstance()->LoadSrFrameMaterial();
    for (const char* address : c_layouts) co_await LoadResource(layout, address, token);
}

Ptr<ElementColorTable> LocalResourceSource::GetElementColorTable() const {
    return GetResource<ElementColorTable>(DataElementcolortable);
}

#define LAYOUT_GETTER(Name, address) \
    Ptr<SceneObject> LocalResourceSource::Name() const { return GetResource<SceneObject>(address); }
LAYOUT_GETTER(GetUICacheMonitor, PrefabsUICommonUICacheMonitorPath)
LAYOUT_GETTER(GetUICommonFooter, PrefabsUICommonUILayoutCmnfooter)
LAYOUT_GETTER(GetUICommonHeader, PrefabsUICommonUILayoutCmnheader)
LAYOUT_GETTER(GetUIArkInformation, PrefabsUIOutgameWorldmapUILayoutArkinformation)
LAYOUT_GETTER(GetUIDungeonView, PrefabsUIOutgameWorldmapUILayoutDungeonview)
LAYOUT_GETTER(GetUIEventView, PrefabsUIOutgameWorldmapUILayoutEventview)
LAYOUT_GETTER(GetUIShareDungeonView, PrefabsUIOutgameWorldmapUILayoutShareDungeonview)
LAYOUT_GETTER(GetUIHomeContents, PrefabsUIOutgameWorldmapUILayoutHomecontents)
LAYOUT_GETTER(GetUISurveyPlan, PrefabsUIOutGameWorldMapUILayoutSurveyPlan)
LAYOUT_GETTER(GetUIRaidSurveyPlan, PrefabsUIOutGameWorldMapUILayoutRaidSurveyPlan)
LAYOUT_GETTER(GetUITrainingDrag, PrefabsUIOutGameTrainingUILayoutTrainingDrag)
LAYOUT_GETTER(GetUIRankupDrag, PrefabsUIOutGameTrainingUILayoutRankupDrag)
LAYOUT_GETTER(GetUICmnBtnBack, PrefabsUICommonUILayoutCmnBtnBack)
LAYOUT_GETTER(GetUISplash, PrefabsUISplashUILayoutSplash)
LAYOUT_GETTER(GetUIAttention, PrefabsUIAttentionUILayoutAttention)
LAYOUT_GETTER(GetUILandmarkLimitView, PrefabsUIOutgameWorldmapUILayoutLandmarkView)
LAYOUT_GETTER(GetUIBattleUILayoutBattle, PrefabsUIInGameBattleUILayoutBattle)
LAYOUT_GETTER(GetUIBattleUILayoutTeamStatus, PrefabsUIInGameBattleUILayoutTeamStatus)
LAYOUT_GETTER(GetUIBattleAnnounceUILayoutAnnounceStart, PrefabsUIInGameBattleAnnounceUILayoutAnnounceStart)
LAYOUT_GETTER(GetUIBattleUILayoutDamageNumParent, PrefabsUIInGameBattleUILayoutDamageNumParent)
LAYOUT_GETTER(GetUIBattleUILayoutDamageNum, PrefabsUIInGameBattleUILayoutDamageNum)
LAYOUT_GETTER(GetUIBattleUILayoutVarCriticalNum, PrefabsUIInGameBattleUILayoutVarCriticalNum)
LAYOUT_GETTER(GetUIBattleAnnounceUILayoutCutIn, PrefabsUIInGameBattleAnnounceUILayoutCutIn)
LAYOUT_GETTER(GetUIBattleUILayoutRaid, PrefabsUIInGameBattleUILayoutRaid)
LAYOUT_GETTER(GetUIBattleUILayoutFriendBattle, PrefabsUIInGameBattleUILayoutFriendBattle)
LAYOUT_GETTER(GetUIBattleUILayoutGameStartAnimation, PrefabsUIInGameBattleAnnounceUILayoutAnnounceFriendStart)
LAYOUT_GETTER(GetUIResultUILayoutResult, PrefabsUIResultUILayoutResult)
LAYOUT_GETTER(GetUIBattleUILayoutInGameCloud, PrefabsUIInGameBattleUILayoutInGameCloud)
#undef LAYOUT_GETTER

}  // namespace game::ui
