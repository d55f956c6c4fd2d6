/*
 * Hands out passwords by name through two private helpers: Shared looks one up in the settings,
 * and Own derives one from the installation's key. For Own, the name and the length are both part
 * of the result. Changing either gives a different password, and records written under the old one
 * can't be opened with it.
 */
#pragma once

#include <string>
#include <string_view>

namespace game {

// The game's passwords. Those that the server or the content must know as well stand in the settings file.
// Those of records on this machine are made from a random key of this installation, which only its owner can
// read; without that key the records are lost.
class Credentials {
public:
    // Production and development have separate entries; the caller chooses between them.
    static std::string Encryption_Settings_PRODUCTION() { return Shared("Encryption_Settings_PRODUCTION"); }
    static std::string Encryption_Settings_DEVELOP() { return Shared("Encryption_Settings_DEVELOP"); }
    static std::string Sound_Parameter_Data() { return Shared("Sound_Parameter_Data"); }
    static std::string Ad_Verification() { return Shared("Ad_Verification"); }  // that an ad was watched

    // Each Base64 character carries 6 bits, so these 20 characters hold 120 bits of the hash.
    static std::string Storage_Password() { return Own("Storage_Password", 20); }
    static std::string Storage_Account_Info() { return Own("Storage_Account_Info", 23); }
    // The quoted name must stay as it is even if the function is renamed, since it goes into the
    // hash.
    static std::string Storage_Reach_Latest_Main_Dungeon_Data() {
        return Own("Storage_Reach_Latest_Main_Dungeon_Data", 23);
    }
    static std::string Storage_Batch_Selection_Data() { return Own("Storage_Batch_Selection_Data", 22); }
    static std::string Storage_Vignette_Sort_Filter_Data() {
        return Own("Storage_Vignette_Sort_Filter_Data", 20);
    }
    static std::string Storage_GameSetting_Data() { return Own("Storage_GameSetting_Data", 20); }
    static std::string Storage_VersionNotice_Data() { return Own("Storage_VersionNotice_Data", 20); }
    static std::string Storage_GachaTopPickUpTime_DataList() {
        return Own("Storage_GachaTopPickUpTime_DataList", 20);
    }
    static std::string Storage_Information_Read_DateTime_Data() {
        return Own("Storage_Information_Read_DateTime_Data", 23);
    }
    static std::string Storage_TitleInfo_Data() { return Own("Storage_TitleInfo_Data", 20); }
    static std::string Storage_FormationInfo_Data() { return Own("Storage_FormationInfo_Data", 20); }
    static std::string Storage_LineInfo_Data() { return Own("Storage_LineInfo_Data", 20); }
    static std::string Storage_ShowInvite_Data() { return Own("Storage_ShowInvite_Data", 25); }
    static std::string Storage_CloudGuide_Data() { return Own("Storage_CloudGuide_Data", 29); }
    static std::string Storage_EventScenario_Data() { return Own("Storage_EventScenario_Data", 29); }
    // 32 characters hold 192 bits, which are the first 24 of the hash's 32 bytes.
    static std::string Storage_AdvertisingVerification_Data() {
        return Own("Storage_AdvertisingVerification_Data", 32);
    }
    // The name only adds an ending to the one above, but the hash covers all of it, so the two
    // passwords have nothing in common.
    static std::string Storage_AdvertisingVerification_Data_List() {
        return Own("Storage_AdvertisingVerification_Data_List", 21);
    }
    static std::string Storage_DigMileageBeginningDate_Data() {
        return Own("Storage_DigMileageBeginningDate_Data", 20);
    }
    static std::string Storage_ReDrawWindowData() { return Own("Storage_ReDrawWindowData", 24); }
    static std::string Storage_AdSkipGuide_Data() { return Own("Storage_AdSkipGuide_Data", 32); }
    static std::string Storage_RankUpOverLimit_Data() { return Own("Storage_RankUpOverLimit_Data", 25); }
    // The shortest of them: 18 characters, or 108 bits.
    static std::string Storage_ExplorerTrainingTutorial_Data() {
        return Own("Storage_ExplorerTrainingTutorial_Data", 18);
    }
    static std::string Storage_RouletteSkip_Data() { return Own("Storage_RouletteSkip_Data", 21); }
    static std::string Storage_DifficultySelection_Data() {
        return Own("Storage_DifficultySelection_Data", 20);
    }
    static std::string Storage_Save_Account_Core_Data() { return Own("Storage_Save_Account_Core_Data", 23); }
    // The backup has its own password, so the one for the main record doesn't open it.
    static std::string Storage_Save_Account_Core_Data_Backup() {
        return Own("Storage_Save_Account_Core_Data_Backup", 22);
    }
    static std::string Storage_TitleImageSchedule_DataList() {
        return Own("Storage_TitleImageSchedule_DataList", 20);
    }
    static std::string Storage_TitleImageLatest_Data() { return Own("Storage_TitleImageLatest_Data", 20); }

private:
    // The name is the settings key without its "credentials." in front: "Ad_Verification" is
    // looked up as "credentials.Ad_Verification".
    static std::string Shared(std::string_view name);
    // The length counts characters, not bytes. The 32-byte hash makes 44 Base64 characters, so a
    // greater length adds nothing.
    static std::string Own(std::string_view name, size_t length);
};

}  // namespace game
