#include "ui/resources/RemoteResourceSource.h"

#include <algorithm>

#include "assets/loader/ResourceLoader.h"
#include "data/rows/CharacterRows.h"
#include "data/rows/OrnamentRows.h"
#include "data/rows/PictureBookRows.h"
#include "framework/async/ExceptionHelper.h"
#include "framework/settings/GameConfigParam.h"
#include "framework/settings/ModelResources.h"
#include "framework/settings/UIResources.h"
#include "platform/draw/Sprite.h"
#include "platform/log/Log.h"
#include "platform/task/Waits.h"
#include "ui/effects/CameraAnimationInfoList.h"

namespace game::ui {

namespace {

using IconHelper = UIResources::IconHelper;

constexpr const char* MovePointFlag00Address = "Prefabs/Effects/InGame/Eff_Move_PointFlag_000_CMN";
constexpr const char* QuestDiscovererAddress = "Prefabs/World/QuestDiscovererController";
constexpr const char* OrnamentAnimatorAddress = "Prefabs/Objects/Obj_SpawnItem_base";
constexpr const char* UILayoutSearchDungeonViewAddress =
    "Prefabs/UI/OutGame/WorldMap/UI_Layout_SearchDungeonView";
constexpr const char* FreeQuestPinAddress = "Prefabs/World/Wor_FreeQuestPin";
constexpr const char* SkillRangePointAddress = "Prefabs/Effects/InGame/Eff_Skill_RangePoint_000_CMN";
constexpr const char* SkillRangeRing00Address = "Prefabs/Effects/InGame/Eff_Skill_RangeRing_000_CMN";
constexpr const char* SkillRangeRing01Address = "Prefabs/Effects/InGame/Eff_Skill_RangeRing_001_CMN";
constexpr const char* SkillRangeRectangle00Address =
    "Prefabs/Effects/InGame/Eff_Skill_RangeRectangle_000_CMN";
constexpr const char* SkillRangeRectangle01Address =
    "Prefabs/Effects/InGame/Eff_Skill_RangeRectangle_001_CMN";
constexpr const char* SkillRangeFan00Address = "Prefabs/Effects/InGame/Eff_Skill_RangeFan_000_CMN";

constexpr const char* CharacterFolder = "Prefabs/Characters/";
constexpr const char* ObjectFolder = "Prefabs/Objects/";

// Kept loaded for the screens and the map that load them by address. A world needn't have them all.
constexpr const char* c_worldMapTemplates[] = {
    "Prefabs/UI/OutGame/Status/UI_Layout_Status",
    "Prefabs/World/Wor_Cloud_01",
    "Prefabs/World/Wor_Cloud_00",
    "Prefabs/World/CloudBase",
    "Prefabs/World/CloudCollider",
    "Prefabs/Characters/Base/Chr_t05_SkateMan_base",
    "Prefabs/Objects/ObjM_WoodBox2_base",
    "Prefabs/MapChips/Mcp_Water_Wall06_Yellow",
    "Prefabs/UI/OutGame/Formation/UI_Layout_Formation",
    "Prefabs/UI/OutGame/Formation/UI_Parts_TeamDetails",
    "Prefabs/Dioramas/Drm_MapFormation_000000",
    "Prefabs/Dioramas/Drm_Board_010001",
    "Debug/dragrange",
    "Prefabs/Effects/OutGame/Eff_Formation_LDRChange_000_CMN",
    "Prefabs/Effects/OutGame/Eff_Formation_CHRChange_000_CMN",
    "Prefabs/Effects/OutGame/Eff_Formation_LDRSelect_000_CMN",
    "Prefabs/Effects/OutGame/Eff_Formation_CHRSelect_000_CMN",
};

std::string DioramaBaseAddress(EnumElementType element) {
    return DioramaResources::GetElementResName(DioramaResources::PrefabPath_Box, element);
}
// Only a cancellation gets through.
Task<> WithoutFailure(Task<> load) {
    const auto failure = co_await wait::Outcome(load);
    if (load.IsCanceled()) std::rethrow_exception(failure);
    if (failure) Log::Warning(LogEntry{LogType::Exception, {}, {}, failure}.Text());
}

std::string ShipAddress(EnumElementType element) {
    return WorldMapResources::ResourcePath + WorldMapResources::GetShipResName(element);
}

}  // namespace

void RemoteResourceSource::Dispose() {
    _assetReferences.Release();
    _battleAssetReferences.Release();
}

Task<> RemoteResourceSource::LoadResourceInternal(const Type& type, std::string address,
                                                  CancellationToken token) {
    if (_assetReferences.Has(address)) co_return;
    auto reference = co_await assets::ResourceLoader::GetAssetReference(type, address, token);
    if (reference) _assetReferences.Keep(address, std::move(reference));
}

Task<> RemoteResourceSource::LoadIfThere(std::string address, CancellationToken token) {
    if (co_await assets::ResourceManager::GetInstance()->HasAssetKey(address, nullptr, token))
        co_await LoadResourceInternal<SceneObject>(address, token);
}

// What can't be had is noted and the battle's load goes on, so that the battle is refused instead of awaited.
Task<> RemoteResourceSource::LoadBattleResourceInternal(const Type& type, std::string address,
                                                        CancellationToken token, bool ignoreLoadError) {
    if (_battleAssetReferences.Has(address)) co_return;
    // There is a cut-in for a crew, but not for both crews of a duel together.
    if (ignoreLoadError &&
        !co_await assets::ResourceManager::GetInstance()->HasAssetKey(address, nullptr, token))
        co_return;
    assets::AssetReferenceRef reference;
    try {
        reference = co_await assets::ResourceLoader::GetAssetReference(type, address, token);
    } catch (const OperationCanceledException&) {
        throw;
    } catch (const Exception& error) {
        Log::Warning(address + " can't be loaded for the battle: " + error.Message());
    }
    if (token.IsCancellationRequested()) {  // the set that wanted it has gone
        if (reference) reference->Release();
        token.ThrowIfCancellationRequested();
    }
    if (reference) {
        _battleAssetReferences.Keep(address, std::move(reference));
    } else if (!ignoreLoadError) {
        _loadErrorPathList.push_back(address);
    }
}

Task<> RemoteResourceSource::LoadInGroups(WorkList work) {
    static constexpr size_t c_groupSize = 5;
    for (size_t i = 0; i < work.size(); i += c_groupSize) {
        std::vector<Task<>> group;
        for (size_t j = i; j < std::min(i + c_groupSize, work.size()); ++j) group.push_back(work[j]());
        co_await wait::All(std::move(group));
    }
}

auto RemoteResourceSource::CreateLoadCommonTasks(CancellationToken token) -> WorkList {
    WorkList running;
    const auto load = [&](const Type& type, std::string address) {
        running.push_back([task = LoadResourceInternal(type, std::move(address), token)] { return task; });
    };
    const auto& thing = DescribedType<SceneObject>();
    load(thing, MovePointFlag00Address);
    load(thing, DioramaResources::PrefabPath_CharacterMotions);
    for (int i = 0; i <= static_cast<int>(EnumElementType::Max); ++i) {
        const auto element = static_cast<EnumElementType>(i);
        load(thing, DioramaBaseAddress(element));
        load(thing, ShipAddress(element));
        if (element == EnumElementType::Unknown) continue;  // every quest has one
        load(thing, WorldMapResources::SearchQuestModelPath(element));
        load(thing, WorldMapResources::RewardQuestModelPath(element));
    }
    load(thing, DioramaResources::PrefabPath_CmnBox);
    for (int rank = static_cast<int>(GameConfigParam::Rank::One);
         rank <= static_cast<int>(GameConfigParam::Rank::Five); ++rank)
        load(DescribedType<Sprite>(), GetCharacterIconRankAddress(rank));
    for (const char* address : {QuestDiscovererAddress, OrnamentAnimatorAddress,
                                UILayoutSearchDungeonViewAddress, FreeQuestPinAddress})
        load(thing, address);
    return running;
}

// ---- World map

Task<> RemoteResourceSource::Load(CancellationToken token) {
    co_await wait::MainThread();
    auto work = CreateLoadCommonTasks(token);
    for (const char* address : c_worldMapTemplates)
        work.push_back([=, this] { return LoadIfThere(address, token); });
    for (int rank = 1; rank <= 4; ++rank) {
        const auto address = IconHelper::GetCubeIconAssetPath(UIResources::Rank::GetCubeResName(rank));
        work.push_back([=, this] { return LoadResourceInternal<Sprite>(address, token); });
    }
    co_await LoadInGroups(std::move(work));
}

Ptr<SceneObject> RemoteResourceSource::GetSearchQuestPrefab(bool isSearchQuest,
                                                            EnumElementType element) const {
    return isSearchQuest ? GetSearchQuestBasePrefab(element) : GetRewardQuestBasePrefab(element);
}
Ptr<SceneObject> RemoteResourceSource::GetSearchQuestBasePrefab(EnumElementType element) const {
    return GetResourceInternal<SceneObject>(WorldMapResources::SearchQuestModelPath(element));
}
Ptr<SceneObject> RemoteResourceSource::GetRewardQuestBasePrefab(EnumElementType element) const {
    return GetResourceInternal<SceneObject>(WorldMapResources::RewardQuestModelPath(element));
}
Ptr<SceneObject> RemoteResourceSource::GetQuestDiscovererController() const {
    return GetResourceInternal<SceneObject>(QuestDiscovererAddress);
}
Ptr<SceneObject> RemoteResourceSource::GetOrnamentAnimator() const {
    return GetResourceInternal<SceneObject>(OrnamentAnimatorAddress);
}
Ptr<SceneObject> RemoteResourceSource::GetSearchDungeonViewPrefab() const {
    return GetResourceInternal<SceneObject>(UILayoutSearchDungeonViewAddress);
}
Ptr<SceneObject> RemoteResourceSource::GetFreeQuestPinPrefab() const {
    return GetResourceInternal<SceneObject>(FreeQuestPinAddress);
}
Ptr<SceneObject> RemoteResourceSource::GetShipRes(EnumElementType element) const {
    return GetResourceInternal<SceneObject>(ShipAddress(element));
}

// ---- Everywhere

Ptr<SceneObject> RemoteResourceSource::GetMovePointFlag00Prefab() const {
    return GetResourceInternal<SceneObject>(MovePointFlag00Address);
}
std::string RemoteResourceSource::GetCharacterIconRankAddress(int rank) {
    return IconHelper::GetCharacterIconPath(UIResources::Rank::GetFrameResName(rank));
}
Ptr<Sprite> RemoteResourceSource::GetCharacterIconRank(int rank) const {
    return GetResourceInternal<Sprite>(GetCharacterIconRankAddress(rank));
}

Ptr<SceneObject> RemoteResourceSource::GetChrMovePrefab() const {
    return GetResourceInternal<SceneObject>(DioramaResources::PrefabPath_CharacterMotions);
}
Ptr<SceneObject> RemoteResourceSource::GetDioramaPrefab(const std::string& name) const {
    const std::string address = DioramaResources::ResourcePath + name;
    const auto held = GetResourceInternal<SceneObject>(address);
    return held ? held : GetBattleResourceInternal<SceneObject>(address);
}
Ptr<SceneObject> RemoteResourceSource::GetDioramaBasePrefab(EnumElementType element) const {
    const std::string address = DioramaBaseAddress(element);
    if (const auto held = GetResourceInternal<SceneObject>(address)) return held;
    throw Exception("Not found " + address + " For RemoteResourceSource");
}
Ptr<SceneObject> RemoteResourceSource::GetDioramaCmnBasePrefab() const {
    const std::string address = DioramaResources::PrefabPath_CmnBox;
    if (const auto held = GetResourceInternal<SceneObject>(address)) return held;
    throw Exception(address + " is not exists.");
}

// ---- Battle

Task<> RemoteResourceSource::Load(std::vector<data::CharacterVariant> leaderCharacters,
                                  std::vector<std::string> leaderDioramaNames,
                                  std::vector<data::CharacterVariant> characters,
                                  std::vector<data::OrnamentVariant> ornamentVariants) {
    co_await wait::MainThread();
    CancelAndUnloadBattleAsset();
    const auto token = _battleResourceLoadTokenSource.Token();

    WorkList work;
    for (const auto& common : CreateLoadCommonTasks(token))
        work.push_back([common] { return WithoutFailure(common()); });
    const auto add = [&](const Type& type, std::string address, bool ignoreLoadError = false) {
        work.push_back(
            [=, this, &type] { return LoadBattleResourceInternal(type, address, token, ignoreLoadError); });
    };
    const auto& thing = DescribedType<SceneObject>();
    const auto& sprite = DescribedType<Sprite>();
    add(thing, CameraResources::InGame_BattleCamera);
    add(DescribedType<CameraAnimationInfoList>(), CameraResources::AnimationList_InGameDefault);
    for (const char* address :
         {SkillRangePointAddress, SkillRangeRing00Address, SkillRangeRing01Address,
          SkillRangeRectangle00Address, SkillRangeRectangle01Address, SkillRangeFan00Address,
          SpecialSkillCutInResources::Direction_SpecialSkillCutIn})
        add(thing, address);
    for (const auto& name : leaderDioramaNames) add(thing, DioramaResources::ResourcePath + name);
    for (const auto* party : {&leaderCharacters, &characters}) {
        for (const auto& each : *party) add(sprite, IconHelper::GetCharacterIconPath(each.IconName()));
    }
    for (const auto* party : {&leaderCharacters, &characters}) {
        for (const auto& each : *party) add(thing, CharacterFolder + each.ModelName());
    }
    add(thing, SpecialSkillCutInResources::GetCharacterLocPath(static_cast<int>(characters.size())), true);
    for (const auto& each : ornamentVariants) add(thing, ObjectFolder + each.ModelName());

    co_await LoadInGroups(std::move(work));
    token.ThrowIfCancellationRequested();
    _isBattleLoadFinished = true;
}

void RemoteResourceSource::CancelAndUnloadBattleAsset() {
    _isBattleLoadFinished = false;
    std::exchange(_battleResourceLoadTokenSource, CancellationTokenSource()).Cancel();
    _battleAssetReferences.Release();
    _loadErrorPathList.clear();
}

bool RemoteResourceSource::ValidateBattleResource() const {
    if (_loadErrorPathList.empty()) return true;
    std::string report = "Not found BattleResource For RemoteResourceSource.\n";
    for (const auto& address : _loadErrorPathList) report += address + "\n";
    CrashReporter::Log(report);
    return false;
}

Ptr<SceneObject> RemoteResourceSource::GetBattleCameraPrefab() const {
    return GetBattleResourceInternal<SceneObject>(CameraResources::InGame_BattleCamera);
}
Ptr<CameraAnimationInfoList> RemoteResourceSource::GetCameraAnimationListSetting() const {
    return GetBattleResourceInternal<CameraAnimationInfoList>(CameraResources::AnimationList_InGameDefault);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangePointPrefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangePointAddress);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangeRing00Prefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangeRing00Address);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangeRing01Prefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangeRing01Address);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangeRectangle00Prefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangeRectangle00Address);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangeRectangle01Prefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangeRectangle01Address);
}
Ptr<SceneObject> RemoteResourceSource::GetSkillRangeFan00Prefab() const {
    return GetBattleResourceInternal<SceneObject>(SkillRangeFan00Address);
}
Ptr<SceneObject> RemoteResourceSource::GetSpecialSkillCutInPrefab() const {
    return GetBattleResourceInternal<SceneObject>(SpecialSkillCutInResources::Direction_SpecialSkillCutIn);
}
Ptr<Sprite> RemoteResourceSource::GetCharacterIcon(const std::string& iconName) const {
    return GetBattleResourceInternal<Sprite>(IconHelper::GetCharacterIconPath(iconName));
}
Ptr<SceneObject> RemoteResourceSource::GetCharacterModel(const std::string& modelName) const {
    return GetBattleResourceInternal<SceneObject>(CharacterFolder + modelName);
}

// ---- Picture book. One after the other, so that what is named twice is asked for once.

Task<> RemoteResourceSource::LoadVignette(const data::Diorama* diorama,
                                          std::vector<const data::Character*> characters,
                                          std::vector<const data::Ornament*> ornaments,
                                          CancellationToken token) {
    if (!diorama) co_return;
    std::vector<std::string> addresses{DioramaResources::ResourcePath + diorama->PrefabName};
    for (const auto* each : characters) {
        if (each) addresses.push_back(CharacterFolder + each->ModelName);
    }
    for (const auto* each : ornaments) {
        if (each) addresses.push_back(ObjectFolder + each->ModelName);
    }
    for (const auto& address : addresses) co_await LoadResourceInternal<SceneObject>(address, token);
}

Task<> RemoteResourceSource::LoadIcons(CancellationToken token) {
    std::vector<std::string> ids, addresses;
    for (const auto& book : MstPictureBooks->GetAll()) ids.push_back(book.Id);
    for (const auto* each : GetCharacters(ids)) {
        if (each && !each->IsEmpty()) addresses.push_back(IconHelper::GetCharacterIconPath(each->ModelName));
    }
    for (const auto* each : GetOrnaments(ids)) {
        if (each && !each->IsEmpty()) addresses.push_back(IconHelper::GetOrnamentIconPath(each->ModelName));
    }
    for (const auto& address : addresses) co_await LoadResourceInternal<Sprite>(address, token);
}

std::vector<std::string> RemoteResourceSource::SelectVignetteIds(
    const std::vector<std::string>& pictureBookIds) const {
    std::vector<std::string> ids;
    for (const auto* vignette : MstPictureBookVignettes->GetFilteredByPictureBookIds(pictureBookIds))
        ids.push_back(vignette->Id);
    return ids;
}
std::vector<std::string> RemoteResourceSource::GetVignetteItemIds(
    data::EnumVignetteItemType type, const std::vector<std::string>& pictureBookIds) const {
    std::vector<std::string> ids;
    const auto vignetteIds = SelectVignetteIds(pictureBookIds);
    for (const auto* item : MstPictureBookVignetteItems->GetFilteredByVignetteIds(type, vignetteIds)) {
        if (std::ranges::find(ids, item->VignetteItemId) == ids.end()) ids.push_back(item->VignetteItemId);
    }
    return ids;
}
data::Found<data::Character> RemoteResourceSource::GetCharacters(
    const std::vector<std::string>& pictureBookIds) const {
    return MstCharacters->GetFilteredByCharacterIds(
        GetVignetteItemIds(data::EnumVignetteItemType::Character, pictureBookIds));
}
data::Found<data::Ornament> RemoteResourceSource::GetOrnaments(
    const std::vector<std::string>& pictureBookIds) const {
    return MstOrnaments->GetFilteredByOrnamentIds(
        GetVignetteItemIds(data::EnumVignetteItemType::Ornament, pictureBookIds));
}

}  // namespace game::ui
