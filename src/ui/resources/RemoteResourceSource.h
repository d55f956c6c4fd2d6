#pragma once

#include <functional>

#include "data/master/CharacterAccessors.h"
#include "data/master/PictureBookAccessors.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "ui/resources/AssetTable.h"
#include "ui/resources/RemoteResourceInterfaces.h"

namespace game::ui {

// Holds the downloaded assets of the world map, the dioramas and the picture book until its end, and those of
// one battle at a time.
class RemoteResourceSource final
    : public Object,
      public Implements<IWorldMapResourceSource, IGameResourceSource, IDioramaResourceSource,
                        IBattleResourceSource, IPictureBookResourceSource, IDisposable> {
public:
    ~RemoteResourceSource() override { Dispose(); }
    void Dispose() override;  // a later load fills it again

    Task<> Load(CancellationToken token) override;
    Ptr<SceneObject> GetSearchQuestPrefab(bool isSearchQuest, EnumElementType element) const override;
    Ptr<SceneObject> GetSearchQuestBasePrefab(EnumElementType element) const;
    Ptr<SceneObject> GetRewardQuestBasePrefab(EnumElementType element) const;
    Ptr<SceneObject> GetQuestDiscovererController() const override;
    Ptr<SceneObject> GetOrnamentAnimator() const override;
    Ptr<SceneObject> GetSearchDungeonViewPrefab() const override;
    Ptr<SceneObject> GetFreeQuestPinPrefab() const override;
    Ptr<SceneObject> GetShipRes(EnumElementType element) const override;

    Ptr<SceneObject> GetMovePointFlag00Prefab() const override;
    Ptr<Sprite> GetCharacterIconRank(int rank) const override;
    static std::string GetCharacterIconRankAddress(int rank);

    Ptr<SceneObject> GetChrMovePrefab() const override;
    Ptr<SceneObject> GetDioramaPrefab(const std::string& name) const override;
    Ptr<SceneObject> GetDioramaBasePrefab(EnumElementType element) const override;
    Ptr<SceneObject> GetDioramaCmnBasePrefab() const override;

    bool IsBattleLoadFinished() const override { return _isBattleLoadFinished; }
    bool ValidateBattleResource() const override;
    Task<> Load(std::vector<data::CharacterVariant> leaderCharacters,
                std::vector<std::string> leaderDioramaNames, std::vector<data::CharacterVariant> characters,
                std::vector<data::OrnamentVariant> ornamentVariants) override;
    void Unload() override { CancelAndUnloadBattleAsset(); }
    Ptr<SceneObject> GetBattleCameraPrefab() const override;
    Ptr<CameraAnimationInfoList> GetCameraAnimationListSetting() const override;
    Ptr<SceneObject> GetSkillRangePointPrefab() const override;
    Ptr<SceneObject> GetSkillRangeRing00Prefab() const override;
    Ptr<SceneObject> GetSkillRangeRing01Prefab() const override;
    Ptr<SceneObject> GetSkillRangeRectangle00Prefab() const override;
    Ptr<SceneObject> GetSkillRangeRectangle01Prefab() const override;
    Ptr<SceneObject> GetSkillRangeFan00Prefab() const override;
    Ptr<SceneObject> GetSpecialSkillCutInPrefab() const override;
    Ptr<Sprite> GetCharacterIcon(const std::string& iconName) const override;
    Ptr<SceneObject> GetCharacterModel(const std::string& modelName) const override;

    Task<> LoadVignette(const data::Diorama* diorama, std::vector<const data::Character*> characters,
                        std::vector<const data::Ornament*> ornaments, CancellationToken token) override;
    Task<> LoadIcons(CancellationToken token) override;
    data::Found<data::Character> GetCharacters(const std::vector<std::string>& pictureBookIds) const;
    data::Found<data::Ornament> GetOrnaments(const std::vector<std::string>& pictureBookIds) const;

private:
    using WorkList = std::vector<std::function<Task<>()>>;

    template <class T>
    Ptr<T> GetResourceInternal(std::string_view address) const {
        return _assetReferences.Get<T>(address);
    }
    template <class T>
    Ptr<T> GetBattleResourceInternal(std::string_view address) const {
        return _battleAssetReferences.Get<T>(address);
    }
    template <class T>
    Task<> LoadResourceInternal(std::string address, CancellationToken token) {
        return LoadResourceInternal(DescribedType<T>(), std::move(address), std::move(token));
    }
    Task<> LoadResourceInternal(const Type& type, std::string address, CancellationToken token);
    Task<> LoadIfThere(std::string address, CancellationToken token);  // a template
    Task<> LoadBattleResourceInternal(const Type& type, std::string address, CancellationToken token,
                                      bool ignoreLoadError);
    WorkList CreateLoadCommonTasks(CancellationToken token);  // which have begun
    static Task<> LoadInGroups(WorkList work);
    void CancelAndUnloadBattleAsset();
    std::vector<std::string> GetVignetteItemIds(data::EnumVignetteItemType type,
                                                const std::vector<std::string>& pictureBookIds) const;
    std::vector<std::string> SelectVignetteIds(const std::vector<std::string>& pictureBookIds) const;

    Inject<data::MstPictureBooks> MstPictureBooks;
    Inject<data::MstCharacters> MstCharacters;
    Inject<data::MstOrnaments> MstOrnaments;
    Inject<data::MstPictureBookVignettes> MstPictureBookVignettes;
    Inject<data::MstPictureBookVignetteItems> MstPictureBookVignetteItems;

    AssetTable _assetReferences;
    AssetTable _battleAssetReferences;
    CancellationTokenSource _battleResourceLoadTokenSource;
    bool _isBattleLoadFinished = false;
    std::vector<std::string> _loadErrorPathList;  // of the current battle, in the order their loads ended
};

}  // namespace game::ui
