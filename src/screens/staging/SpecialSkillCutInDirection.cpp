/*
 * Films a group's models in a scene of their own and shows the picture while a skill runs. Create
 * clones the scene and awaits Setup, which keeps it inactive, makes the layout and loads a set of
 * places chosen by the number of characters. LeaveOutFallen hides the dead and spreads the others
 * so that they fit the upright picture. ShowSpecialSkillCutIn points the camera at a texture,
 * hands that to the layout, begins the skill after a delay and waits for background and skill,
 * while a release guard takes the display down again however the task ends.
 */
#include "screens/staging/SpecialSkillCutInDirection.h"

#include <algorithm>
#include <cmath>

#include "assets/loader/ResourceLoader.h"
#include "framework/settings/AnimationParam.h"
#include "framework/settings/EffectNames.h"
#include "framework/settings/ModelResources.h"
#include "platform/camera/Camera.h"
#include "platform/camera/Renderer.h"
#include "platform/draw/Texture.h"
#include "platform/math/Maths.h"
#include "platform/template/Template.h"
#include "screens/hud/Announcements.h"
#include "ui/animation/AnimationUtility.h"
#include "ui/effects/EffectManager.h"
#include "ui/effects/UIBlur.h"
#include "ui/resources/RemoteResourceInterfaces.h"
#include "world/common/ModelDetails.h"

namespace game::screens {

static constexpr int c_width = 720, c_height = 1280;  // of the picture, which is upright

static const Template<SpecialSkillCutInDirection> s_cutIn{
    SpecialSkillCutInResources::Direction_SpecialSkillCutIn};
static const Template<SpecialSkillCutInCharacterLocation> s_locations[] = {
    Template<SpecialSkillCutInCharacterLocation>("Prefabs/Demo/Demo_Cut_CharacterLoc_01"),
    Template<SpecialSkillCutInCharacterLocation>("Prefabs/Demo/Demo_Cut_CharacterLoc_02"),
    Template<SpecialSkillCutInCharacterLocation>("Prefabs/Demo/Demo_Cut_CharacterLoc_03"),
    Template<SpecialSkillCutInCharacterLocation>("Prefabs/Demo/Demo_Cut_CharacterLoc_04"),
    Template<SpecialSkillCutInCharacterLocation>("Prefabs/Demo/Demo_Cut_CharacterLoc_05")};

// ---- The characters

void SpecialSkillCutInCharacterLocation::Setup(const std::vector<data::CharacterVariant>& characters,
                                               const Ptr<ui::IBattleResourceSource>& resourceSource) {
    // The template's x of each slot is kept, filled or not, because LeaveOutFallen moves the slots
    // later and Measure needs the first values under the same indices.
    for (const auto& slot : _transforms) _places.push_back(slot->LocalPosition().x);
    for (size_t i = 0; i < std::min(characters.size(), _transforms.size()); ++i) {
        const auto model = resourceSource->GetCharacterModel(characters[i].ModelName());
        // A missing model leaves its slot empty, and the others keep their own. _gameObjects can
        // therefore be shorter than the party, and its indices need not be those of the slots.
        if (!model) continue;
        _gameObjects.push_back(Clone(*model, _transforms[i]->GetSceneObject()));
        world::ModelDetails::Show(*_gameObjects.back());
    }
    // Comes after the cloning, so that the layer reaches the models too.
    Layers::SetTree(*GetSceneObject(), Layers::CutIn);
}

// The places are those of narrow ones: wide neighbours stand farther apart, and all are smaller when the
// picture would cut somebody off.
void SpecialSkillCutInCharacterLocation::LeaveOutFallen(const Members& members, float widthPerDistance) {
    constexpr float c_gap = 0.1f, c_usable = 0.95f;  // what is nearer is larger
    // A scale left from an earlier call would falsify the world bounds that Measure reads, so it
    // is reset first.
    GetTransform()->SetLocalScale(Vector3::One);
    std::vector<Figure> standing;
    for (size_t i = 0; i < std::min(members.size(), _transforms.size()); ++i) {
        const bool isStanding = members[i] && !members[i]->IsDead();
        _transforms[i]->GetSceneObject()->SetActive(isStanding);
        if (isStanding) standing.push_back(Measure(i));
    }
    if (standing.empty()) return;
    // The spacing below compares neighbours, so they must be ordered from left to right, which the
    // order of the party need not be.
    std::ranges::sort(standing, {}, &Figure::place);
    std::vector<float> places{0};
    for (size_t i = 1; i < standing.size(); ++i) {
        const auto &left = standing[i - 1], &right = standing[i];
        // Neighbours keep the template's distance unless their widths need more. With places -1, 0
        // and 1, a reach of 0.4 to each side but 0.8 to the right for the first, the distances are
        // 0.8 + 0.4 + 0.1 = 1.3 and 1, so places holds 0, 1.3 and 2.3.
        places.push_back(places.back() +
                         std::max(right.place - left.place, left.toRight + right.toLeft + c_gap));
    }
    // Half the span is taken off each place to centre the row: 0, 1.3 and 2.3 become -1.15, 0.15
    // and 1.15.
    const float middle = places.back() / 2;
    float width = 0;
    for (size_t i = 0; i < standing.size(); ++i) {
        const auto& figure = standing[i];
        auto position = figure.slot->LocalPosition();
        position.x = places[i] - middle;
        figure.slot->SetLocalPosition(position);
        // The picture reaches equally far to both sides, so the farthest edge counts twice. In the
        // example above it is 1.15 + 0.4 = 1.55, which makes a width of 3.1.
        width = std::max({width, 2 * (figure.toLeft - position.x), 2 * (figure.toRight + position.x)});
    }
    // The places hang below the camera's object, so the local z serves as the distance. At z = 4
    // and 0.65 per distance the room is 0.95 * 0.65 * 4 = 2.47, and a width of 3.1 is scaled by
    // about 0.8.
    const float room = c_usable * widthPerDistance * GetTransform()->LocalPosition().z;
    if (width > room) GetTransform()->SetLocalScale(Vector3::One * (room / width));
}

// Finds how far a figure reaches to either side of its slot, over its renderers. World distances
// are later used as local ones, which needs a scene that is neither turned nor scaled.
SpecialSkillCutInCharacterLocation::Figure SpecialSkillCutInCharacterLocation::Measure(size_t index) const {
    const auto slot = _transforms[index];
    Figure figure{slot, _places[index]};
    for (const auto& renderer : slot->GetSceneObject()->GetComponentsInChildren<Renderer>(true)) {
        // Soft and transparent parts don't count, so they may overlap a neighbour or leave the
        // picture.
        if (renderer->IsSoft() || renderer->IsTransparent()) continue;
        const auto bounds = renderer->WorldBounds();
        // Bounds needn't be centred on the slot: with the centre 0.1 to the right and an extent of
        // 0.5, the reach is 0.4 to the left and 0.6 to the right.
        const float offset = bounds.center.x - slot->Position().x;
        figure.toLeft = std::max(figure.toLeft, bounds.extents.x - offset);
        figure.toRight = std::max(figure.toRight, bounds.extents.x + offset);
    }
    return figure;
}

void SpecialSkillCutInCharacterLocation::OnEnabled() {
    for (const auto& character : _gameObjects) AdjustHeadLocation(character);
}

void SpecialSkillCutInCharacterLocation::AdjustHeadLocation(const Ptr<SceneObject>& characterObject) {
    const auto setting = characterObject->GetOrAddComponent<ui::CharacterModelSetting>();
    const auto face = setting->GetBone(ui::CharacterModelSetting::Locator::Face);
    const auto slot = characterObject->GetTransform()->Parent();
    if (!face || !slot) return;
    auto position = slot->LocalPosition();
    // Raises the slot of a small character only: a face at 1.4 lifts it by 0.2, while one at 1.7
    // gives 0, so tall ones are not lowered.
    position.y = std::max(FaceYOffsetThreshold - face->LocalPosition().y, 0.0f);
    slot->SetLocalPosition(position);
}

// ---- The scene

SpecialSkillCutInDirection::SpecialSkillCutInDirection() = default;
SpecialSkillCutInDirection::~SpecialSkillCutInDirection() = default;

// The arguments are taken by value because the task can pause in Setup, when references to the
// caller's objects might no longer hold.
Task<Ptr<SpecialSkillCutInDirection>> SpecialSkillCutInDirection::Create(
    battle::CharacterGroupFlag characterGroupFlag, std::vector<data::CharacterVariant> characterVariants,
    Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource,
    Ptr<ui::IBattleResourceSource> battleResourceSource, Ptr<ui::IUIBlur> uiBlur, Ptr<SceneObject> parent) {
    const auto prefab = battleResourceSource->GetSpecialSkillCutInPrefab();
    const auto scene = prefab ? Clone(*prefab, parent) : nullptr;
    const auto direction = scene ? scene->GetComponent<SpecialSkillCutInDirection>() : nullptr;
    if (!direction) co_return nullptr;
    direction->CharacterGroupFlag = characterGroupFlag;
    direction->_uiBlur = std::move(uiBlur);
    co_await direction->Setup(std::move(characterVariants), globalBattleResourceSource, battleResourceSource);
    co_return direction;
}

Task<> SpecialSkillCutInDirection::Setup(std::vector<data::CharacterVariant> characterVariants,
                                         Ptr<ui::IGlobalBattleResourceSource> globalBattleResourceSource,
                                         Ptr<ui::IBattleResourceSource> battleResourceSource) {
    // Switched off while the places load; ShowSpecialSkillCutIn switches it on.
    GetSceneObject()->SetActive(false);
    _uiLayoutCutIn = UILayoutCutIn::Create(globalBattleResourceSource);
    const auto places = co_await assets::ResourceLoader::InstantiateAsset(
        SpecialSkillCutInResources::GetCharacterLocPath(int(characterVariants.size())),
        _camera->GetSceneObject(), GetCancellationToken());
    _location = places ? places->GetComponent<SpecialSkillCutInCharacterLocation>() : nullptr;
    if (_location) _location->Setup(characterVariants, battleResourceSource);
}

void SpecialSkillCutInDirection::OnDestroyed() {
    CancellationComponent::OnDestroyed();
    // The layout is created apart from this scene, so it is destroyed here explicitly.
    if (_uiLayoutCutIn) Destroy(_uiLayoutCutIn->GetSceneObject());
}

void SpecialSkillCutInDirection::LeaveOutFallen(const SpecialSkillCutInCharacterLocation::Members& members) {
    if (!_location) return;
    // Height seen at a distance of one, from which the picture's proportions give the width: 60
    // degrees make 2 * tan(30°) = 1.155, and times 720 / 1280 that is 0.65.
    const float height = 2 * std::tan(_camera->FieldOfView() / 2 * Maths::Deg2Rad);
    _location->LeaveOutFallen(members, height * c_width / c_height);
}

Task<> SpecialSkillCutInDirection::ShowSpecialSkillCutIn(std::function<Task<>()> onExecuteSkill, bool flip) {
    const auto effects = ui::EffectManager::GetInstance();
    const auto token = GetCancellationToken();
    ui::EffectInfoRef volumeSkillCutIn, effect;
    // Runs on a normal end, an exception and a cancellation alike, hence the checks for what may
    // be gone or was not yet started. The two effect references must be declared before it, so
    // that they still exist when it runs.
    const auto end = OnRelease([&] {
        if (_uiLayoutCutIn) _uiLayoutCutIn->Hide();
        if (IsAlive()) GetSceneObject()->SetActive(false);
        if (volumeSkillCutIn) volumeSkillCutIn->Stop();
        if (effect) effect->Stop();
        if (_camera) _camera->SetTargetTexture(nullptr);
    });

    volumeSkillCutIn = co_await effects->PlayAttach(VolueResources::Volume_SkillCutin, ui::EffectTarget(),
                                                    std::nullopt, token);
    // Made on the first showing and used again for later ones.
    if (!_renderTexture) _renderTexture = New<RenderTexture>(c_width, c_height, "SpecialSkillCutIn");
    _camera->SetTargetTexture(_renderTexture);
    GetSceneObject()->SetActive(true);
    _uiLayoutCutIn->Show(_renderTexture, flip);
    const auto place = _location ? _location->GetSceneObject() : GetSceneObject();
    effect = co_await effects->PlayTarget(EffectNames::Skill_Cutin_000, ui::EffectTarget(place), std::nullopt,
                                          token);
    // The effect's nodes join the layer on which Setup has put the models.
    if (effect) effect->NodeAction([](SceneObject& node) { Layers::SetTree(node, Layers::CutIn); });
    co_await GetAppTask().DelaySecond(_skillExecutionTime);

    const auto blur = _uiBlur->PlayRadialUIBlur();
    if (volumeSkillCutIn) {
        volumeSkillCutIn->Play();
        const auto controller = volumeSkillCutIn->Main_Controller();
        const auto animator = controller ? controller->AnimationDriver() : nullptr;
        if (animator) animator->Play(AnimationParam::AnimatorHash_In);
    }
    // The skill begins here but is awaited only after the background's animation has ended, so the
    // cut-in lasts as long as the longer of the two.
    auto skill = onExecuteSkill();
    co_await GetAppTask().WaitUntil([&] {
        return ui::AnimationUtility::CheckAnimatorPlayEnd(
            _bgAnimator, AnimationParam::AnimationHash_ANM_Demo_Cut_Background_00);
    });
    co_await wait::WithToken(std::move(skill), token);
}

}  // namespace game::screens
