/*
 * Tells the local file manager which types of record exist and under which storage name each is
 * kept. It is a single pass over a flat list: every line ties one type to one name from
 * Credentials, and the types come from many features, which is why so many headers are included
 * here. The last step differs from the rest, as it deletes a record instead of adding one.
 */
#include "app/startup/LocalRecords.h"

#include "data/user/GameSettings.h"
#include "data/user/UserHolders.h"
#include "framework/settings/Credentials.h"
#include "net/storage/LocalFileManager.h"
#include "remote/account/VersionNoticeData.h"
#include "screens/home/EventStories.h"
#include "screens/power/ExplorerTutorialPlayer.h"
#include "screens/windows/AdSkipGuide.h"
#include "screens/worldmap/DifficultySelection.h"
#include "screens/worldmap/ReDrawClueWindow.h"
#include "ui/common/VignetteSortFilter.h"
#include "usecases/ads/UnreceivedRewards.h"
#include "usecases/common/BatchSelection.h"
#include "usecases/engagement/DigMileageUseCase.h"
#include "usecases/engagement/RouletteData.h"
#include "usecases/gacha/GachaPickUpTimes.h"
#include "usecases/home/FormationUseCase.h"
#include "usecases/home/HomeNotices.h"
#include "usecases/login/InviteUseCases.h"
#include "usecases/login/TitleUseCases.h"
#include "usecases/map/LatestMainDungeon.h"
#include "usecases/settings/InformationUseCases.h"
#include "usecases/training/TrainingBulkRankUpRequester.h"

namespace game::app {

// The using directive lets the records of the use cases stand without a qualifier; those of other
// layers, such as screens, data, remote and ui, carry theirs.
void RegisterLocalRecords(net::LocalFileManager& records) {
    using namespace usecases;
    // The type is the key by which a record is asked for later, as Get at the end of this function
    // shows. A new record therefore needs a type of its own as well as a name of its own.
    records.Register<data::device::AccountInfo>(Credentials::Storage_Account_Info());
    records.Register<ReachLatestMainDungeonData>(Credentials::Storage_Reach_Latest_Main_Dungeon_Data());
    records.Register<screens::ExplorerTrainingTutorialData>(
        Credentials::Storage_ExplorerTrainingTutorial_Data());
    records.Register<RankUpOverLimitData>(Credentials::Storage_RankUpOverLimit_Data());
    records.Register<BatchSelectionModelData>(Credentials::Storage_Batch_Selection_Data());
    records.Register<ui::VignetteSortFilterSettingSaveLoad>(Credentials::Storage_Vignette_Sort_Filter_Data());
    records.Register<data::GameSettingData>(Credentials::Storage_GameSetting_Data());
    records.Register<remote::VersionNoticeData>(Credentials::Storage_VersionNotice_Data());
    records.Register<InformationReadDateTimeData>(Credentials::Storage_Information_Read_DateTime_Data());
    records.Register<TitleInfo>(Credentials::Storage_TitleInfo_Data());
    records.Register<FormationLocalStoreInfo>(Credentials::Storage_FormationInfo_Data());
    records.Register<ShowInviteData>(Credentials::Storage_ShowInvite_Data());
    records.Register<CloudGuideData>(Credentials::Storage_CloudGuide_Data());
    records.Register<screens::EventScenarioData>(Credentials::Storage_EventScenario_Data());
    // The single record and the list below are two types with two names, so each is stored apart
    // from the other.
    records.Register<IAAUnreceivedRewardsData>(Credentials::Storage_AdvertisingVerification_Data());
    records.Register<IAAUnreceivedRewardsDataList>(Credentials::Storage_AdvertisingVerification_Data_List());
    records.Register<DigMileageBeginningDate>(Credentials::Storage_DigMileageBeginningDate_Data());
    records.Register<RouletteSettingsData>(Credentials::Storage_RouletteSkip_Data());
    records.Register<screens::ReDrawWindowData>(Credentials::Storage_ReDrawWindowData());
    records.Register<screens::AdSkipGuideData>(Credentials::Storage_AdSkipGuide_Data());
    records.Register<screens::DifficultySelectionStorageData>(
        Credentials::Storage_DifficultySelection_Data());
    records.Register<GachaTopPickUpTimeDataList>(Credentials::Storage_GachaTopPickUpTime_DataList());
    records.Register<LineInfoData>(Credentials::Storage_LineInfo_Data());
    // Get finds the record by its type, so this must come after its registration. What an earlier
    // run left is deleted here, before this run can read it.
    records.Get<LineInfoData>().Delete();  // it holds for one run
}

}  // namespace game::app
