#include "framework/settings/SettingObject.h"

#include "framework/bytes/PackUtility.h"
#include "framework/io/IOUtility.h"
#include "framework/objects/ComponentExtension.h"
#include "framework/objects/ObjectUtility.h"
#include "framework/settings/GameConstants.h"
#include "platform/crypto/Base64.h"
#include "platform/file/JsonFile.h"
#include "platform/record/Records.h"
#include "platform/scene/EngineScene.h"
#include "platform/settings/Settings.h"

namespace game {

struct SettingsFile {
    BuildSettings Build;
    FIELDS(SettingsFile, Build)
};

RECORDS(KeywordData, Keyword_Setting, SSLVerifyInfo, EnvironmentNetworkSetting, EnvironmentKeywordSetting,
        EnvironmentPaymentSetting, EnvironmentSetting, App_Setting, Debug_Setting, Payment_Setting,
        System_Setting, BuildSettings, SettingsFile)

namespace {

Ptr<SettingObject> s_settingObject;

}  // namespace

SettingObject::SettingObject() {
    const auto path = Settings::FilePath();
    if (File::Exists(path)) {
        static_cast<BuildSettings&>(*this) = ReadJsonFile<SettingsFile>(path).Build;
    }
}

Ptr<SettingObject> SettingObject::GetInstance() {
    std::lock_guard guard(TypeOf<SettingObject>().Lock());
    if (s_settingObject) return s_settingObject;
    s_settingObject = FindFirst<SettingObject>();
    if (!s_settingObject) s_settingObject = SceneObject::Create("Settings")->AddComponent<SettingObject>();
    s_settingObject->Setup();
    return s_settingObject;
}

Ptr<SettingObject> SettingObject::Instance() {
    std::lock_guard guard(TypeOf<SettingObject>().Lock());
    return s_settingObject;
}

void SettingObject::OnCreated() {
    const auto instance = GetInstance();
    DestroyDuplicatedBehaviour<SettingObject>(instance);
    EngineScene::KeepAcrossLoads(*GetRoot(instance));
}

std::string SettingObject::ReplaceKeywords(const std::string& text, const Keyword_Setting::Lookup& lookup) {
    return KeywordSetting.Replace(text, Current->KeywordSetting.List, lookup);
}

void SettingObject::Setup() {
    if (!Current) Current.emplace().Name = "[Empty]";
    auto& network = Current->NetworkSetting;
    for (auto* text : {&network.ServerURL, &network.ServerURL_SSL, &network.DownloadURL, &network.VersionURL,
                       &network.AccountFilename}) {
        *text = ReplaceKeywords(*text, &IOUtility::GetKeyword);
    }
}

bool SettingObject::SetEnvironmentFromName(const std::string& name) {
    if (Current && Current->Name == name) return true;
    for (const auto& environment : Environments) {
        if (environment.Name != name) continue;
        Current = environment;
        return true;
    }
    return false;
}

std::string SettingObject::GetAndroidPaymentPublicKey() const {
    if (!Current || Current->PaymentSetting.AndroidPaymentPublicKey.empty()) return {};
    auto key = FromBase64(Current->PaymentSetting.AndroidPaymentPublicKey);
    PackUtility::CryptDataFromKey(false, key, GlobalParam::AndroidPaymentSecureKey());
    return std::string(TextOf(key));
}

}  // namespace game
