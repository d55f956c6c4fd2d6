/*
 * Declares a shared base that finds habitats and two thin getters on top of it, one for characters
 * and one for ornaments. Each GetHabit passes its item type and its own fallbacks to HabitOf,
 * which puts the result together. The area lookup stays private to the base, so both kinds follow
 * the same rules.
 */
#pragma once

#include "platform/object/Implements.h"
#include "usecases/common/DetailEntryModelCreator.h"

namespace game::data {
class MstAreaList;
class MstOverrideVignetteItemDiscoveryData;
class MstPictureBookContents;
class MstVignetteItemDiscoveryDataList;
struct AreaList;
}  // namespace game::data

namespace game::usecases {

class VignetteItemDiscoveredAreaGetter;

// Where characters and ornaments live: the area's name and icon, and how to find them there.
class VignetteHabitGetter : public Object {
public:
    // Empty where nothing is known.
    std::string GetHabitText(const std::string& itemId, const std::string& areaId) const;
    // Picks the area just as GetHabitText does, so the same ids give a matching pair.
    std::string GetHabitIcon(const std::string& itemId, const std::string& areaId) const;
    static data::HabitResult UnknownHabit();  // of somebody who opens new waters

protected:
    // usualTextId is localized and usualIcon taken as it is, each where the lookup gave an empty
    // string.
    data::HabitResult HabitOf(data::EnumVignetteItemType itemType, const std::string& itemId,
                              const std::string& areaId, const std::string& usualTextId,
                              const std::string& usualIcon) const;

private:
    bool IsFromNowhere(const std::string& itemId) const;
    // Null when no area is found, which the callers turn into an empty string.
    const data::AreaList* HomeOf(const std::string& itemId, const std::string& areaId) const;

    // The override table below is asked only when this one has no entry and no area was given.
    Inject<data::MstVignetteItemDiscoveryDataList> _mstVignetteItemDiscoveryDataList;
    Inject<data::MstOverrideVignetteItemDiscoveryData> _mstOverrideVignetteItemDiscoveryData;
    Inject<data::MstAreaList> _mstAreaList;
    Inject<data::MstPictureBookContents> _mstPictureBookContents;
    Inject<VignetteItemDiscoveredAreaGetter> _discoveredAreaGetter;
};

class CharacterHabitGetter final : public Implements<VignetteHabitGetter, ICharacterHabitGetter> {
public:
    data::HabitResult GetHabit(const std::string& characterId, const std::string& areaId) override;
};

class OrnamentHabitGetter final : public Implements<VignetteHabitGetter, IOrnamentHabitGetter> {
public:
    data::HabitResult GetHabit(const std::string& ornamentId, const std::string& areaId) override;

private:
    // Read for the fallbacks alone.
    Inject<data::MstOrnaments> _mstOrnaments;
};

}  // namespace game::usecases
