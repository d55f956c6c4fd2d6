#include "screens/tutorial/MissionTapShower.h"

#include <algorithm>

#include "data/master/ConstAccessors.h"
#include "data/master/ProgressionAccessors.h"
#include "data/master/WorldMapAccessors.h"
#include "data/records/Positions.h"
#include "data/rows/EnemyRows.h"
#include "data/rows/ProgressionRows.h"
#include "data/rows/WorldMapRows.h"
#include "data/user/UserDungeons.h"
#include "data/user/UserManager.h"
#include "data/user/UserMissions.h"
#include "framework/localization/Localization.h"
#include "framework/objects/ComponentExtension.h"
#include "platform/record/Json.h"
#include "platform/ui/Canvas.h"
#include "ui/common/UILayers.h"
#include "ui/tutorial/TutorialGuideProvider.h"
#include "ui/viewkit/GameUIManager.h"
#include "ui/viewkit/RZUIView.h"
#include "world/map/MapTouchArea.h"

namespace game::screens {

using GuideKind = data::EnumMissionWorldDisplayGuideType;

static constexpr const char* c_aboveGuide = "Prefabs/UI/Common/UI_Layout_Tapset";
static constexpr const char* c_buttonGuide = "Prefabs/UI/Common/UI_Layout_Tapset_Downward";

MissionTapShower::MissionTapShower() : _suspension(std::make_shared<AutoReleaseProvider<>>(nullptr)) {}

Task<> MissionTapShower::ShowTapUIIfNecessary(CancellationToken token) {
    OnUpdate();
    const auto* mission = _missions->Get(_currentMission->GetCurrentMissionId());
    if (!CanShow(mission) || !mission) co_return;
    const auto guide = FindGuide(*mission);
    if (!guide) co_return;
    co_await Show(*guide, token);
    token.Register([self = Ptr<MissionTapShower>(this), shown = _handler] {
        if (self && shown && self->_handler == shown) self->Dispose();
    });
}

static bool IsMainDungeonGuideMission(const data::Mission* mission) {
    return mission && mission->WorldDisplayGuideType == GuideKind::MainDungeon &&
           !mission->WorldDisplayGuideValue.empty();
}

bool MissionTapShower::CanShow(const data::Mission* mission) const {
    if (_isTapActive) return false;
    if (ShouldShowAliceCursor()) return true;
    const auto isAchieved = _currentMission->IsAchieved();
    if (!isAchieved) return false;
    if (*isAchieved)
        return _userMissionGroups->HasStartedFirstTimeMission() || IsMainDungeonGuideMission(mission);
    return mission && mission->IsNeedTapGuide();
}

bool MissionTapShower::ShouldShowReceiveButtonGuide(const data::Mission& mission) const {
    return _userMissionGroups->HasStartedFirstTimeMission() ||
           (IsMainDungeonGuideMission(&mission) && _currentMission->IsAchieved().value_or(false));
}

// ---- Alice

const data::FixedLocationQuest* MissionTapShower::AliceQuest() const {
    return _mstFixedLocationQuests->Get(
        _mstConst->GetValueString("TUTORIAL_ALICE_FIXED_LOCATION_QUEST_ID", "FixedExploration_000_001_317"));
}

std::shared_ptr<data::UserDungeon> MissionTapShower::FindDungeon(
    const data::FixedLocationQuest& quest) const {
    const auto dungeons = _userDungeons->GetAllDungeons();
    const auto found = std::ranges::find_if(dungeons, [&](const auto& dungeon) {
        return static_cast<int>(dungeon->Type()) == quest.DungeonType &&
               dungeon->WorldMapSectionId == quest.SectionId && dungeon->ModelEnemy().EnemyId == quest.BossId;
    });
    return found == dungeons.end() ? nullptr : *found;
}

bool MissionTapShower::ShouldShowAliceCursor() const {
    const auto user = data::UserManager::GetInstance();
    if (!_map->IsCompleteFreeCloud() || !user->Parameter) return false;
    const auto lastDungeon =
        _mstConst->GetValueString("TUTORIAL_OPEN_ALICE_GUIDANCE_MAIN_DUNGEON_ID", "MD_001_005");
    if (_userDungeons->IsClearMainDungeon(lastDungeon, user->Parameter->DifficultyLevel)) return false;
    const auto* quest = AliceQuest();
    const auto dungeon = quest ? FindDungeon(*quest) : nullptr;
    return dungeon && dungeon->IsPlayable() && !_map->IsValidCloud(data::LtoV3::ToVector3(quest->Position));
}

MissionTapShower::Guide MissionTapShower::FindAlice() const {
    return {.Address = c_aboveGuide, .WorldPosition = data::LtoV3::ToVector3(AliceQuest()->Position)};
}

// ---- What the mission needs

std::optional<MissionTapShower::Guide> MissionTapShower::FindGuide(const data::Mission& mission) const {
    if (ShouldShowAliceCursor()) return FindAlice();
    return ShouldShowReceiveButtonGuide(mission) ? FindReward(mission) : FindTarget(mission);
}

std::optional<MissionTapShower::Guide> MissionTapShower::FindReward(const data::Mission& mission) const {
    Ptr<IGuideMissionItem> item;
    for (const auto& root : FindRootObject()) {
        if (!item) item = root->GetComponentInChildren<IGuideMissionItem>();
    }
    auto button = item ? item->GetReceiveButtonRectTransform() : nullptr;
    if (!button) return {};
    if (const auto base = FindComponent<Rectangle>(button, "Base")) button = base;
    return Guide{.Address = c_buttonGuide,
                 .Target = button,
                 .IsOver = [this, mission] { return !ShouldShowReceiveButtonGuide(mission); },
                 .IsBehindScreens = true};
}

std::optional<MissionTapShower::Guide> MissionTapShower::FindTarget(const data::Mission& mission) const {
    const auto kind = mission.WorldDisplayGuideType.value_or(GuideKind::NotDisplay);
    if (kind == GuideKind::NotDisplay) return {};
    Guide guide{.Message = Localization::Get(mission.WorldDisplayGuideMessageTextId),
                .IsOver = [this] { return _currentMission->IsAchieved().value_or(true); }};
    if (kind == GuideKind::Training) {
        const auto menu = ui::GameUIManager::GetInstance()->GlobalMenuUIPresenter;
        guide.Address = c_buttonGuide;
        guide.Target = menu ? menu->GetButtonRectTransform(ui::GlobalUICategory::Training) : nullptr;
        return guide.Target ? std::optional(guide) : std::nullopt;
    }
    guide.Address = c_aboveGuide;
    guide.WorldPosition = FindPlace(mission);
    return guide.WorldPosition ? std::optional(guide) : std::nullopt;
}

// "[1.5,0,-20]", whose quotes may be escaped; the middle of the map for anything else.
static Vector3 ConvertToXyz(std::string text) {
    std::erase_if(text, [](char letter) { return letter == '\\' || letter == '"'; });
    try {
        return data::LtoV3::ToVector3(ReadJson<std::vector<float>>(text));
    } catch (const Exception&) {
        return {};
    }
}

std::optional<Vector3> MissionTapShower::FindPlace(const data::Mission& mission) const {
    const auto& value = mission.WorldDisplayGuideValue;
    const auto placeOf = [this](const auto& dungeon) {
        return dungeon ? _map->GetDungeonPosition(*dungeon) : std::nullopt;
    };
    switch (*mission.WorldDisplayGuideType) {
        case GuideKind::MainDungeon:
            return placeOf(_userDungeons->GetUserMainDungeon(value));
        case GuideKind::FixedLocationQuest: {
            const auto* quest = _mstFixedLocationQuests->Get(value);
            return quest ? placeOf(FindDungeon(*quest)) : std::nullopt;
        }
        case GuideKind::Landmark:
            return _map->GetLandmarkPosition(value);
        case GuideKind::Position:
            return ConvertToXyz(value);
        default:
            throw ArgumentOutOfRangeException("No guide is known for mission " + mission.Id);
    }
}

// ---- The guide on the screen

// Whatever keeps a guide from coming, the next one may come.
Task<> MissionTapShower::Show(Guide guide, CancellationToken token) {
    _worldMapPosition = guide.WorldPosition;
    _isTapActive = true;
    // What the hand points at gets the tap, though a ship or its balloon may lie over it. Drags move the map.
    std::function<void()> select;
    if (guide.WorldPosition) {
        select = [self = Ptr<MissionTapShower>(this), place = *guide.WorldPosition] {
            if (self) self->_map->SelectAt(place);
        };
    }
    std::shared_ptr<ui::TutorialGuideHandler> handler;
    try {
        handler = co_await _guideIconProvider->AppearWithMessage(guide.Address, guide.Message,
                                                                 {.UIParts = guide.Target,
                                                                  .Offset = GetUIPosition(),
                                                                  .Canvas = _canvasProvider->UI_Canvas(),
                                                                  .OnClick = select},
                                                                 token);
    } catch (...) {
        Dispose();
        if (!guide.IsOver) co_return;  // Alice can wait
        throw;
    }
    if (!_isTapActive) {  // disposed meanwhile
        if (handler) handler->Dispose();
        co_return;
    }
    if (!handler) co_return Dispose();
    _handler = handler;
    _isOver = guide.IsOver;
    PutInPlace(guide);
    const auto area = select ? _handler->TapArea() : nullptr;
    if (area) world::MapTouchArea::PutOn(area->GetSceneObject(), select);
}

void MissionTapShower::PutInPlace(const Guide& guide) {
    if (guide.WorldPosition) {
        _handler->SetParent(_uiLayerRoot->CanvasRoot());
        _handler->SetAsFirstSibling();
    } else if (guide.IsBehindScreens) {
        const auto around = guide.Target->GetSceneObject()->Parent();
        const auto view = around ? around->GetComponentInParent<ui::RZUIView>() : nullptr;
        if (!view) return;
        _handler->SetParent(view->GetSceneObject()->Parent());
        _handler->SetSiblingIndex(view->GetSceneObject()->SiblingIndex() + 1);
    }
}

Vector3 MissionTapShower::GetUIPosition() const {
    const auto canvas = _canvasProvider->UI_Canvas();
    if (!_worldMapPosition || !canvas) return {};
    const auto point = canvas->GetRectangle()->ScreenToLocalPoint(
        _map->WorldToScreenPointFromWorldMapCamera(*_worldMapPosition), canvas->GetCamera());
    return point ? Vector3{point->x, point->y, 0} : Vector3();
}

void MissionTapShower::OnUpdate() {
    if (!_handler) return;
    if (_isOver && _isOver()) return Dispose();
    _handler->UpdateOffset(GetUIPosition());
    const auto menu = ui::GameUIManager::GetInstance()->BtnMenuUIPresenter;
    _handler->SetVisible(menu && !menu->IsHide() && !_suspension->HasEnter());
}

AutoReleaseHandle MissionTapShower::SuspendGuideVisible() { return _suspension->CreateAutoRelease(); }

void MissionTapShower::Dispose() {
    _isTapActive = false;
    _worldMapPosition.reset();
    _isOver = nullptr;
    if (const auto handler = std::exchange(_handler, nullptr)) handler->Dispose();
    _suspension->IncrementGeneration();
}

}  // namespace game::screens
