#pragma once

#include "data/master/ConstAccessors.h"
#include "data/master/MasterAccessorInstaller.h"
#include "data/master/MasterTables.h"
#include "data/rows/AllRows.h"
#include "data/user/GameSettings.h"
#include "data/user/UserHolders.h"
#include "data/user/UserManager.h"
#include "framework/localization/Localization.h"
#include "net/api/ServerErrors.h"
#include "net/serialize/TimeProvider.h"
#include "net/storage/LocalFileManager.h"
#include "platform/container/Container.h"
#include "platform/locale/Locales.h"
#include "remote/account/DeviceLinkRemoteLogic.h"
#include "remote/account/UserRemoteLogic.h"
#include "remote/account/VersionNoticeData.h"
#include "scenes/bindings/CommonInstallers.h"
#include "scenes/bindings/SettingInstallers.h"
#include "screens/routing/IWorldMapWireFrame.h"
#include "screens/routing/Windows.h"
#include "screens/title/Downloaders.h"
#include "services/analyzers/MenuAnalyzers.h"
#include "tests/services/support/RecordedServices.h"
#include "tests/ui/widgets/IconStage.h"
#include "ui/audio/IAudioVolumeControl.h"
#include "ui/audio/InValidSystemSePlayer.h"
#include "ui/common/SystemUI_Loading.h"
#include "ui/dialogs/CommonConfirmDialogPlayer.h"
#include "ui/viewkit/ModalPresentationDelegates.h"
#include "ui/viewkit/RZUICanvas.h"
#include "usecases/login/LoginSequencer.h"
#include "usecases/settings/AgeUseCases.h"
#include "usecases/settings/GameSettingUseCase.h"

namespace game::scenes {

// Notes what the menus ask of the program and of the server.
struct Notes {
    static inline std::string told;
    static std::string Take() { return std::exchange(told, {}); }
};

struct MenuProgram final : test::RunningServices {
    void Reboot(std::string, std::string nextLocale) override { Notes::told += "reboot" + nextLocale + " "; }
};

struct MenuSurroundings final
    : Object,
      Implements<ui::IUILoading, ui::IAudioVolumeControl, net::ITimeProvider, services::IMenuAnalyzer,
                 screens::IConnectionEnvRetrySetter, usecases::ILoginCompleteDelegate> {
    void OnLoginComplete(const DateTimeOffset&) override {}
    DateTime now{2026, 6, 15, 12, 0, 0, DateKind::Utc};
    float music = 0.5f, effects = 0.5f;

    Task<AutoReleaseHandle> PlayLoadingAndTouchGuard() override { co_return nullptr; }
    Task<AutoReleaseHandle> PlayLoading() override { co_return nullptr; }
    bool IsValid() const override { return true; }
    DateTime Time() const override { return now; }
    DateTimeOffset TimeOffset() const override { return DateTimeOffset(now); }
    float MasterVolume() const override { return 1; }
    float VoiceVolume() const override { return 1; }
    float BgmVolume() const override { return music; }
    float SeVolume() const override { return effects; }
    void SetMasterVolume(float) override {}
    void SetVoiceVolume(float) override {}
    void SetBgmVolume(float volume) override { music = volume; }
    void SetSeVolume(float volume) override { effects = volume; }
    Task<> RetrySetConnectionEnv() override { return {}; }
    void SendTransferData(data::EnumDeviceLinkAuthType, bool isSuccess, const std::string& error) override {
        Notes::told += isSuccess ? "linked " : "[" + error + "] ";
    }
    void SendDeleteData() override {}
    void SendCheckInformation(const std::string&, const std::string&) override {}
    void SendLoginBonus(const data::UserLoginBonus&) override {}
};

struct MenuPlayer final : remote::UserRemoteLogic {
    std::vector<data::UserStoreProductHistory> bought;

    Task<remote::AgeLimitTypePostDefaultModel> ChangeAgeLimitTypePost(data::EnumAgeLimitType age,
                                                                      CancellationToken) override {
        Notes::told += "age " + std::to_string(static_cast<int>(age)) + " ";
        data::UserStoreInfo info;
        info.Age = static_cast<int>(age);
        co_return {info};
    }
    Task<remote::UserStoreProductHistoriesGetDefaultModel> UserStoreProductHistoriesGet(
        CancellationToken) override {
        Notes::told += "purchases ";
        co_return {bought};
    }
    Task<> UserConfirmTermsPost(CancellationToken) override {
        Notes::told += "terms ";
        return {};
    }
    Task<> UpdateIdToken(std::string idToken, CancellationToken) override {
        Notes::told += "token:" + idToken + " ";
        return {};
    }
};

// Knows one game: "ada" with "lovelace"; "me" is this one.
struct MenuLinks final : remote::DeviceLinkRemoteLogic {
    Task<remote::DeviceLinkPasswordRegisterPostDefaultModel> DeviceLinkPasswordRegisterPost(
        std::string password, CancellationToken) override {
        if (password == "12345678") throw net::DeviceLinkPasswordInvalidException("Too simple");
        co_return {data::EnumDeviceLinkRegisterStatus::Registered, "abc123", password};
    }
    Task<remote::DeviceLinkPasswordLinkConfirmPostDefaultModel> DeviceLinkPasswordLinkConfirmPost(
        std::string id, std::string password, CancellationToken) override {
        if (id == "me") throw net::DeviceLinkTargetIsSameAccountException("You");
        if (id != "ada" || password != "lovelace") throw net::DeviceLinkAuthFailedException("Nobody");
        co_return {data::EnumDeviceLinkRegisterStatus::Registered, data::AccountInfo{"u1", "Ada", 3, 4200}};
    }
    Task<remote::DeviceLinkPasswordLinkPostDefaultModel> DeviceLinkPasswordLinkPost(
        std::string id, std::string password, data::EnumPlatformType, CancellationToken) override {
        Notes::told += "link:" + id + "/" + password + " ";
        co_return {"new"};
    }
    Task<remote::DeviceLinkSocialRevokePostDefaultModel> DeviceLinkSocialRevokeOtherPost(
        data::EnumDeviceLinkAuthType, std::string authToken, CancellationToken) override {
        Notes::told += "untie:" + authToken + " ";
        co_return {};
    }
    Task<remote::DeviceLinkSocialRegisterPostDefaultModel> DeviceLinkSocialRegisterPost(
        data::EnumDeviceLinkAuthType, std::string authToken, std::string, CancellationToken) override {
        Notes::told += "tie:" + authToken + " ";
        co_return {};
    }
};

// The menus with their real looks and routes, over an empty home screen.
class MenuStage : public ui::IconStage {
protected:
    struct Home final : ui::RZUIViewControllerOf<ui::RZUIView> {};

    MenuStage() {
        SelectLanguage("en");
        Notes::told.clear();
        layers = New<ui::StageLayers>(MakePlace("Post"));
        ui::UIKitInitializer::Initialize(nullptr, Ptr<ui::StageLayers>(layers), nullptr);
        auto& bindings = *container;
        bindings.BindInterfaces<ui::StageLayers>().Instance(Ptr<ui::StageLayers>(layers));
        const auto system = Canvas::Create("System")->GetSceneObject()->AddComponent<ui::RZUICanvas>();
        bindings.Bind<ui::RZUICanvas>().Instance(system).WithId("SystemCanvas");
        bindings.Bind<ui::RZUICanvas>().Instance(system);
        bindings.BindInterfaces<ui::InValidSystemSePlayer>().Cached();
        bindings.BindWithInterfaces<MenuSurroundings>().Cached();
        bindings.Bind<services::IAppService>().Instance(Ptr<services::IAppService>(program));
        bindings.Bind<screens::IWorldMapWireFrame>().Instance(Ptr<screens::IWorldMapWireFrame>());
        bindings.Bind<remote::UserRemoteLogic>().Instance(Ptr<remote::UserRemoteLogic>(server));
        bindings.Bind<remote::DeviceLinkRemoteLogic>().Instance(Ptr<remote::DeviceLinkRemoteLogic>(links));
        bindings.Bind<data::UserManager>().Instance(data::UserManager::GetInstance());
        bindings.Bind<ui::ICommonConfirmDialogPlayer, ui::CommonConfirmDialogPlayer>().Transient();
        bindings.BindFactory<ui::CommonDialogViewController>();
        files->SetEnv("test");
        files->Register<data::GameSettingData>("password");
        bindings.Bind<net::LocalFileManager>().Instance(Ptr<net::LocalFileManager>(files));
        bindings
            .BindWithInterfaces<data::GameSettingLocal, usecases::GameSettingUseCase,
                                usecases::PaymentDisableChecker, data::UserStoreInfoStore>()
            .Single();
        bindings.Bind<remote::VersionNoticeDataLocal>().Instance(Ptr<remote::VersionNoticeDataLocal>());
        bindings.Install<data::MasterAccessorInstaller>();
        bindings.Install<CommonInstaller>();
        data::UserManager::GetInstance()->Parameter.emplace();

        home = New<Home>();
        home->View()->GetSceneObject()->SetParent(canvas, false);
    }
    ~MenuStage() override {
        ui::RZUIViewController::DefaultPresentationDelegate = nullptr;
        ui::RZUIViewController::DefaultPresentationStyle = ui::RZUIModalPresentationStyle::OverFullScreen;
        data::UserManager::Destroy();
        SelectLanguage("en");
    }

    static void SelectLanguage(const char* code) {
        Locales::Select(code);
        test::Await(Localization::ReinitializeLocalization({}));
    }
    // Shows it and waits for "text".
    void Open(Ref<ui::RZUIViewController> screen, const char* text) {
        shown = screens::PresentAndWait(home, std::move(screen));
        player.WaitToSee(text);
        player.Wait(0.5f);
    }
    // A window that comes takes no touches.
    void Tap(const char* what) {
        player.Tap(what);
        player.Wait(0.7f);
    }
    void Back() {
        player.PressBack();
        player.Wait(0.7f);
    }
    void Picture(const char* name) { player.TakePicture(std::string("build/pictures/") + name + ".png"); }

    test::OwnFolders folders;
    Ref<Container> container = New<Container>("Test");
    Ref<MenuProgram> program = New<MenuProgram>();
    Ref<MenuPlayer> server = New<MenuPlayer>();
    Ref<MenuLinks> links = New<MenuLinks>();
    Ref<net::LocalFileManager> files = New<net::LocalFileManager>();
    Ref<ui::StageLayers> layers;
    Ref<ui::RZUIViewController> home;
    Task<> shown;
};

}  // namespace game::scenes
