/*
 * Turns the plan of a generated floor into scene objects. The models are loaded first; then each
 * placement is walked cell by cell, and every valid cell gets an instance of its own with a
 * position, a rotation and a range. Decorations are finished on the spot, while the set-ups of
 * coins, breakables and clear items are collected and awaited together after the last placement.
 * Coins and breakables also get a group object as parent, which is registered with the manager for
 * hiding.
 */
#include "assets/loader/ResourceLoader.h"
#include "battle/field/FieldBreakable.h"
#include "battle/field/FieldItem.h"
#include "battle/field/FieldObjectManager.h"
#include "battle/mapgen/Installations.h"
#include "battle/mapgen/Terrain.h"

// What the floor's plan lists becomes objects.
namespace game::battle {

using SettingRef = std::shared_ptr<const IndividualSetting>;

// Creates the objects of one floor, placement by placement, and collects their set-ups.
class FieldObjectManager::Layout {
public:
    // The layout keeps only references, so the manager, the terrain and the models must outlive
    // it. In GenerateFromGeneratedParam the last two stay in the coroutine's frame until the end.
    Layout(FieldObjectManager& manager, const Terrain& terrain, const Models& models)
        : _manager(manager), _terrain(terrain), _models(models) {}

    void Create(const InstallationFieldObject& placement);
    std::vector<Task<>> Creations;

private:
    Model Find(const std::string& path) const {
        // Null stands both for a path that was never requested and for a model that failed to
        // load; callers treat the two alike.
        const Model* model = _models.Find(path);
        return model ? *model : nullptr;
    }
    // Calls f with the object's parameters and the cell's number and setting, row by row.
    template <class F>
    void CreateFieldObject(const InstallationFieldObject& placement, const char* name, F&& f);
    void CreateCoinGroup(const InstallationFieldObject& placement);
    void CreateFieldBreakableGroup(const InstallationFieldObject& placement);
    template <class Group>
    Ptr<SceneObject> CreateGroup(const char* name, const InstallationFieldObject& placement);

    FieldObjectManager& _manager;
    const Terrain& _terrain;
    const Models& _models;
};

Task<> FieldObjectManager::GenerateFromGeneratedParam(GeneratedInfo generatedInfo) {
    // A floor that wasn't generated has no plan to lay out; its objects are found in the scene by
    // Initialize.
    if (!generatedInfo.IsGeneratedMap()) co_return;
    const auto design = generatedInfo.DesignInfo;
    const auto models = co_await LoadModels(design.Installations);
    Layout layout(*this, *design.Terrain, models);
    for (const auto& placement : design.Installations->EnumerateFieldObject()) layout.Create(placement);
    co_await GetAppTask().WhenAll(std::move(layout.Creations));
}

// Each once, all at the same time.
Task<FieldObjectManager::Models> FieldObjectManager::LoadModels(
    std::shared_ptr<const Installations> installations) {
    std::vector<std::string> paths;
    std::vector<Task<Model>> loads;
    const auto load = [&](const std::string& path) {
        // A path that is already listed is skipped, which keeps paths and loads the same length
        // and in the same order. The loop after the wait relies on this to pair paths[i] with
        // loaded[i].
        if (std::ranges::find(paths, path) != paths.end()) return;
        paths.push_back(path);
        loads.push_back(assets::ResourceLoader::GetAsset<SceneObject>(path, GetCancellationToken()));
    };
    for (const auto& placement : installations->EnumerateFieldObject()) {
        load(placement.FieldObject->Path);
        for (const auto& setting : placement.IndividualSettings) {
            // The same conditions decide later whether a cell's own model is used, so nothing is
            // loaded for cells that stay empty.
            if (setting && !setting->IsInvalid && !setting->ModelPath.empty()) load(setting->ModelPath);
        }
    }
    const auto loaded = co_await GetAppTask().WhenAll(std::move(loads));
    Models models;
    for (size_t i = 0; i < paths.size(); ++i) models.Set(paths[i], loaded[i]);
    co_return models;
}

void FieldObjectManager::Layout::Create(const InstallationFieldObject& placement) {
    const auto& path = placement.FieldObject->Path;
    // A placement whose main model is missing is dropped whole, even if single cells have models
    // of their own. CreateFieldObject can therefore count on the main model.
    if (!Find(path)) {
        Log::Warning(path + "のFiledObjectのリソースが見つかりませんでした");
        return;
    }
    switch (placement.FieldObject->Type) {
        case mapgen::FieldObjectType::Coin:
            CreateCoinGroup(placement);
            break;
        case mapgen::FieldObjectType::Breakable:
            CreateFieldBreakableGroup(placement);
            break;
        case mapgen::FieldObjectType::Decoration:
            // A decoration is only put under the root and placed. It gets no controller, so it
            // doesn't appear among the manager's objects and there is no task to wait for.
            CreateFieldObject(placement, "Decoration", [&](FieldObjectCreateParam param, int, SettingRef) {
                _manager.CreateFieldObject_Decoration(param);
            });
            break;
        case mapgen::FieldObjectType::GameClearItem:
            CreateFieldObject(placement, "", [&](FieldObjectCreateParam param, int, SettingRef) {
                Creations.push_back(
                    wait::WithoutResult(_manager.CreateFieldObject_GameClearItem(std::move(param))));
            });
            break;
        default:
            break;
    }
}

template <class F>
void FieldObjectManager::Layout::CreateFieldObject(const InstallationFieldObject& placement, const char* name,
                                                   F&& f) {
    const auto& object = *placement.FieldObject;
    const bool isCoin = object.Type == mapgen::FieldObjectType::Coin;
    const auto model = Find(object.Path);
    // The index counts cells row by row: with a width of 3, the cell x = 1, y = 1 has index 4. It
    // is raised in the loop header, so a skipped cell still uses up its number and the later
    // settings stay with their cells.
    for (int index = 0, y = 0; y < placement.Size.y; ++y) {
        for (int x = 0; x < placement.Size.x; ++x, ++index) {
            // Only coins have settings per cell. A list shorter than the area is allowed: the
            // cells beyond its end get null and are laid out with the defaults.
            const auto setting = isCoin && static_cast<size_t>(index) < placement.IndividualSettings.size()
                                     ? placement.IndividualSettings[index]
                                     : nullptr;
            if (setting && setting->IsInvalid) continue;
            const auto ownModel = setting ? Find(setting->ModelPath) : nullptr;
            // The cell's own model wins; if it has none or it couldn't be loaded, the placement's
            // model takes its place.
            const auto instance = (ownModel ? ownModel : model)->Instantiate();
            // With an empty name the instance keeps the one it has.
            if (*name) instance->SetName(name);
            FieldObjectCreateParam param;
            param.Object = instance;
            param.Position = _terrain.MapPositionToWorld(
                {placement.Position.x + static_cast<float>(x), placement.Position.y + static_cast<float>(y)},
                object.OffsetPosition);
            param.Rotation = placement.Rotation;
            // A range of zero or less in the plan leaves the default of FieldObjectCreateParam,
            // which is 3.
            if (object.Range > 0) param.Range = object.Range;
            f(std::move(param), index, setting);
        }
    }
}

template <class Group>
Ptr<SceneObject> FieldObjectManager::Layout::CreateGroup(const char* name,
                                                         const InstallationFieldObject& placement) {
    const auto object = SceneObject::Create(name);
    const auto group = object->template AddComponent<Group>();
    group->SetHideValueObject(placement.Hide);
    // SetupGroupHideController goes through this list later, so groups must be created before
    // InitializeAfterFixedMap is called.
    _manager._hideGroupControllers.push_back(group);
    object->SetParent(_manager._dynamicFieldObjectRoot);
    return object;
}

void FieldObjectManager::Layout::CreateCoinGroup(const InstallationFieldObject& placement) {
    if (placement.IsInvalid()) return;
    const auto group = CreateGroup<CoinGroupController>("CoinGroup", placement);
    CreateFieldObject(placement, "Coin", [&](FieldObjectCreateParam param, int, SettingRef setting) {
        Creations.push_back(wait::WithoutResult(
            _manager.CreateFieldObject_Coin(std::move(param), group, std::move(setting))));
    });
}

// One of them keeps the drop.
void FieldObjectManager::Layout::CreateFieldBreakableGroup(const InstallationFieldObject& placement) {
    const auto group = CreateGroup<FieldBreakableGroupController>("BreakableGroup", placement);
    // One copy without the drop is shared by all cells but one, instead of a copy for each cell.
    const auto empty =
        std::make_shared<const mapgen::FieldObject>(placement.FieldObject->CloneClearItemDrop());
    CreateFieldObject(placement, "Breakable", [&](FieldObjectCreateParam param, int index, SettingRef) {
        // With a DropItemIndex of 2, the third cell keeps the drop. An index outside the area
        // matches no cell, and then nobody has it.
        param.FieldObject = index == placement.DropItemIndex ? placement.FieldObject : empty;
        Creations.push_back(_manager.CreateGroupBreakable(std::move(param), group, placement.Hide));
    });
}

// ---- Single objects

Task<Ptr<FieldItemController>> FieldObjectManager::CreateFieldObject_Coin(FieldObjectCreateParam param,
                                                                          Ptr<SceneObject> parent,
                                                                          SettingRef setting) {
    param.ObjectType = FieldObjectType::Coin;
    const auto coin = co_await CreateController<FieldItemController>(std::move(param));
    // The coin is first created under the manager's root and moves to its group only when it is
    // initialised. The amount is set only here; a coin without a parent keeps the Amount it
    // started with.
    if (parent) {
        coin->GetSceneObject()->SetParent(parent, false);
        co_await coin->SetupItemAmount(setting ? setting->AcquisitionCount : 1);
    }
    co_return coin;
}

Task<Ptr<FieldBreakableController>> FieldObjectManager::CreateFieldObject_Breakable(
    FieldObjectCreateParam param, Ptr<SceneObject> parent) {
    param.ObjectType = FieldObjectType::Breakable;
    const auto breakable = co_await CreateController<FieldBreakableController>(std::move(param));
    if (parent) breakable->GetSceneObject()->SetParent(parent, false);
    co_return breakable;
}

Task<> FieldObjectManager::CreateGroupBreakable(FieldObjectCreateParam param, Ptr<SceneObject> group,
                                                HideValueObject hideValueObject) {
    const auto breakable = co_await CreateFieldObject_Breakable(std::move(param), std::move(group));
    // The value is set only after the breakable has been initialised and registered, so code that
    // runs during its set-up doesn't see it yet.
    breakable->HideValueObject = hideValueObject;
}

// The model lies below an object of its own.
Task<Ptr<GameClearItemController>> FieldObjectManager::CreateFieldObject_GameClearItem(
    FieldObjectCreateParam param) {
    const auto item = SceneObject::Create("GameClearItem");
    // The model must be hung below the new object before param.Object is replaced, as param holds
    // the way to it. From then on, position, rotation and controller go to the outer object.
    param.Object->SetParent(item, false);
    param.Object = item;
    param.ObjectType = FieldObjectType::GameClearItem;
    return CreateController<GameClearItemController>(std::move(param));
}

}  // namespace game::battle
