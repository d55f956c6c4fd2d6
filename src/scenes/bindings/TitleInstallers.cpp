/*
 * Fills the containers of the title scene, the membership form, the splash and the login to
 * outside accounts. TitleInstaller binds what the title page draws on and names TitleViewInstaller
 * as that page's installer; the form's scene and the splash pair a page factory with a page
 * installer in the same way. The two installers that lie in scenes hand over objects serialized
 * there, while TitleInstaller takes its longer-lived services from the app service and a global
 * instance.
 */
#include "scenes/bindings/TitleInstallers.h"

#include "net/api/NetworkManager.h"
#include "platform/template/Template.h"
#include "remote/home/InformationRemoteLogic.h"
#include "remote/home/InformationRequester.h"
#include "scenes/bindings/SettingInstallers.h"
#include "scenes/title/TitleSceneWireFrame.h"
#include "screens/title/MembershipFormPresenter.h"
#include "screens/title/PlatformLoginSequencer.h"
#include "screens/title/SplashScreen.h"
#include "screens/title/TitleScreen.h"
#include "screens/windows/InformationWindow.h"
#include "services/IAppService.h"
#include "services/analytics/AnalyticsCenter.h"
#include "services/crash/CrashReportCenter.h"
#include "ui/viewkit/UIViewControllerBlockControl.h"
#include "usecases/login/MembershipFormUseCase.h"

namespace game::scenes {

static const Template<TitleSceneInstaller> s_titleScene{"Scenes/Title/Title"};
static const Template<IntroductionTutorial_MembershipFormInstaller> s_membershipFormScene{
    "Scenes/InGame/IntroductionTutorial_MembershipForm"};

void TitleInstaller::InstallBindings() {
    // They outlive the scene, which would end them with itself if it knew that it could.
    Bind<services::CrashReportCenter>().Instance(_appService->CrashReportCenter()).IfNotBound();
    // The same object as above, bound again under its interface, so that both types lead to one
    // center.
    Bind<ICrashReportCenter>()
        .Instance(Ptr<ICrashReportCenter>(_appService->CrashReportCenter()))
        .IfNotBound();
    Bind<services::AnalyticsCenter>().Instance(_appService->AnalyticsCenter()).IfNotBound();
    // The manager exists apart from the container, which is handed that instance instead of making
    // a second one.
    BindWithInterfaces<net::NetworkManager>().Instance(net::NetworkManager::GetInstance()).IfNotBound();
    Bind<screens::ITitleSceneWireFrame, TitleSceneWireFrame>().Single();
    // These four serve the information window. HomeInstaller binds the same ones for the home,
    // there with IfNotBound.
    Bind<usecases::InformationReadDateTimeStorage>().Cached();
    Bind<usecases::InformationWindowUseCase>().Cached();
    Bind<remote::InformationRemoteLogic>().Cached();
    Bind<remote::InformationRequester>().Cached();
    BindPageFactory<screens::TitleViewController, TitleViewInstaller>();
    BindFactory<screens::InformationWindowViewController>();
    Install<TitleMenuInstaller>();
    Install<DataLinkInstaller>();
}

void TitleViewInstaller::InstallBindings() {
    using namespace screens;
    // The control is a template over the page's controller, so a page binds its own. It is bound
    // by its interfaces, which spares its users the template type.
    BindInterfaces<ui::UIViewControllerBlockControl<TitleViewController>>().Single();
    Bind<usecases::TitleUseCase>().Single();
    BindWithInterfaces<TitlePresenter>().Single();
    BindWithInterfaces<TitleViewController>().Single();
}

void TitleSceneInstaller::InstallBindings() {
    // The id tells this camera from others bound under the same type, such as the form's
    // "MembershipFormCamera".
    Bind<Camera>().Instance(Ptr<Camera>(_sceneCamera)).WithId("TitleCamera");
}

void IntroductionTutorial_MembershipFormInstaller::InstallBindings() {
    using namespace screens;
    _canvas->SetCamera(_sceneCamera);
    // One player stands behind both interfaces bound below, so the timeline and the notice of a
    // page flip come from the same object.
    const Ptr<MembershipTimelinePlayer> timelinePlayer = _timelinePlayer;
    Bind<Camera>().Instance(Ptr<Camera>(_sceneCamera)).WithId("MembershipFormCamera");
    Bind<IMembershipTimelinePlayer>().Instance(Ptr<IMembershipTimelinePlayer>(timelinePlayer));
    Bind<IMembershipFormPageFlipNotifier>().Instance(Ptr<IMembershipFormPageFlipNotifier>(timelinePlayer));
    // These four need no id, unlike the camera, since the type alone tells them apart.
    Bind<UILayoutResourcesDLBookChange>().Instance(Ptr<UILayoutResourcesDLBookChange>(_bookChange));
    Bind<UILayoutResourcesDLBookContents>().Instance(Ptr<UILayoutResourcesDLBookContents>(_bookContents));
    Bind<UILayoutResourcesDLNext>().Instance(Ptr<UILayoutResourcesDLNext>(_next));
    Bind<UILayoutResourcesDLMembership>().Instance(Ptr<UILayoutResourcesDLMembership>(_membership));
    BindPageFactory<MembershipFormViewController, MembershipFormPageInstaller>();
}

void MembershipFormPageInstaller::InstallBindings() {
    using namespace screens;
    BindInterfaces<ui::UIViewControllerBlockControl<MembershipFormViewController>>().Single();
    Bind<usecases::MembershipFormUseCase>().Single();
    BindWithInterfaces<MembershipFormPresenter>().Single();
    BindWithInterfaces<MembershipFormViewController>().Single();
}

void SplashPageFactoryInstaller::InstallBindings() {
    Bind<usecases::SplashUseCase>().Cached();
    BindPageFactory<screens::SplashViewController, SplashPageInstaller>();
}

void SplashPageInstaller::InstallBindings() {
    using namespace screens;
    BindWithInterfaces<ui::UIViewControllerBlockControl<SplashViewController>>().Cached();
    BindWithInterfaces<SplashPresenter>().Cached();
    BindWithInterfaces<SplashViewController>().Single();
}

void PlatformLoginSequenceInstaller::InstallBindings() {
    using namespace services;
    BindWithInterfaces<screens::PlatformLoginSequencer>().Single();
    // No platform is chosen here: the Apple and Google logins are bound together, whatever the
    // device.
    BindWithInterfaces<AppleSignInWithApplePlatformLogin, AppleGameCenterPlatformLogin, GooglePlatformLogin>()
        .Cached();
    Bind<usecases::PlatformLoginUseCase>().Single();
}

void CollaborationTitleInstaller::InstallBindings() {
    Bind<usecases::CollaborationTitleUseCase>().Single();
    Bind<usecases::TitleBGMStrategyUseCase>().Single();
    Bind<usecases::TitleBGMStrategyFactory>().Single();
    Bind<screens::CollaborationTitleController>().Single();
    Bind<screens::TitleBGMStrategyController>().Single();
}

}  // namespace game::scenes
