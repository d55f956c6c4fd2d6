/*
 * Starts the game as a program and takes it apart again. The constructor prepares memory, settings
 * and scene files, builds the project container and then loads the first scene, from which the
 * boot goes on. The destructor undoes this in a fixed order, scenes before services and services
 * before the container. A failure to start is kept in static state, where it can be read
 * afterwards.
 */
#include "app/startup/GameProgram.h"

#include <malloc.h>

#include <cstdio>

#include "app/bindings/ApplicationInstaller.h"
#include "app/startup/AppInterface.h"
#include "app/startup/Bootstrap.h"
#include "framework/core/ApplicationUtility.h"
#include "framework/core/JobManager.h"
#include "framework/scenes/GameSceneManager.h"
#include "platform/container/SceneContext.h"
#include "platform/device/Application.h"
#include "platform/look/PlainLook.h"
#include "platform/scene/EngineScene.h"
#include "platform/scene/SceneLoop.h"
#include "platform/settings/Settings.h"
#include "platform/template/Template.h"
#include "scenes/base/SceneFiles.h"

namespace game::app {

namespace {

// Pictures pass through many threads. If each of them kept its own store of freed memory, the game would hold
// three times what it uses.
void ShareFreedMemory() {
    // At most two arenas serve all threads. Blocks from 256 KiB up are mapped on their own, so
    // freeing one gives its memory back to the system at once.
    mallopt(M_ARENA_MAX, 2);
    mallopt(M_MMAP_THRESHOLD, 256 * 1024);
}

}  // namespace

std::exception_ptr GameProgram::s_failure;

GameProgram::GameProgram() {
    ShareFreedMemory();
    // The failure is static and would otherwise outlast an earlier GameProgram.
    s_failure = nullptr;
    Application::Begin();
    Settings::Require({"application.version", "hosts.productionEnvironments",
                       "credentials.Encryption_Settings_PRODUCTION", "credentials.Api_SharedSecret",
                       "content.source", "keys.MasterDataCryptKey", "keys.CatalogPassword",
                       "keys.CatalogSaltSuffix", "keys.Default_MapGenerateSeedKey"});
    PlainLook::Install();
    scenes::InstallSceneFiles();
    EngineScene::SetBuildOrder({Bootstrap::SceneName});

    _project = SceneObject::Create("Project");
    EngineScene::KeepAcrossLoads(*_project);
    const auto context = _project->AddComponent<SceneContext>();
    context->Add(New<ProjectInstaller>());
    context->Build(nullptr);
    // Bootstrap reads this container when its scene starts, so it must be set before the load
    // below.
    ApplicationContainer::Set(context->GetContainer());
    EngineScene::Load(0).Forget();
}

GameProgram::~GameProgram() {
    SceneLoop::ApplicationQuit();
    GlobalTask::CancelTask();
    GameSceneManager::Destroy();
    EngineScene::EndAll();  // screens that end still save what was set, so the services go after them
    SingletonHelper::DestroyAndResetAll();
    AppInterface::Destroy();
    JobManager::Destroy();
    // Only now, since the services above may still look things up while they end.
    ApplicationContainer::Set(nullptr);
    EngineScene::EndAll();  // and what the services left
    GameSceneManager::Destroy();
    FrameLoop::EndAllWaits();
    GlobalTask::ResetTask();
    SetTemplateDresser(nullptr);
    SetApplicationQuit(false);
    SceneLoop::ApplicationEnded();
}

// Returns to its caller: the program is only asked to quit.
void GameProgram::Fail(std::exception_ptr failure) {
    s_failure = failure;
    std::fprintf(stderr, "The game can't start: %s\n", MessageOf(failure).c_str());
    Application::Quit();
}

}  // namespace game::app
