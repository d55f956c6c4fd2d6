/*
 * Registers three component types and gives two of them their effect on the whole scene object:
 * switched off on creation until ActiveAll, or destroyed at once when the application quits.
 */
#include "framework/core/LifeComponents.h"

#include "platform/scene/EngineScene.h"
#include "platform/template/Template.h"

namespace game {

namespace {

const ComponentType<AwakeInactive> s_awakeInactive;
const ComponentType<DestroyOnQuit> s_destroyOnQuit;
const ComponentType<QuitDetector> s_quitDetector;

}  // namespace

void AwakeInactive::ActiveAll() {
    for (const auto& each : FindAll<AwakeInactive>(true)) each->GetSceneObject()->SetActive(true);
}

void AwakeInactive::OnCreated() { GetSceneObject()->SetActive(false); }

void DestroyOnQuit::OnApplicationQuit() { DestroyNow(GetSceneObject()); }

}  // namespace game
