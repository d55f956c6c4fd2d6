#pragma once

#include "framework/pooling/AutoReleaseObject.h"
#include "platform/container/Inject.h"
#include "platform/object/Implements.h"
#include "screens/routing/IHomeWireFrame.h"
#include "screens/routing/Windows.h"

namespace platform {
template <class T>
class IFactory;
}
namespace game::screens {
class BattlePlanRoutes;
class InformationWindowViewController;
class InviteFriendViewController;
class LoginBonusViewController;
