#include "screens/status/StatusDetailAssetPreloader.h"

#include "assets/loader/ResourceLoader.h"
#include "framework/settings/UIResources.h"
#include "platform/draw/Sprite.h"
#include "platform/task/Waits.h"
#include "platform/text/Format.h"

namespace game::screens {

static std::vector<std::string> IconPaths() {
    using Resources = UIResources;
    std::vector<std::string> paths;
    const auto add = [&](const char* folder, const std::string& name) { paths.push_back(folder + name); };
    for (int rarity = 0; rarity <= 3; ++rarity) {
        add(Resources::RarityIconPath, Resources::Rarity::GetIconResName(rarity));
        add(Resources::RarityLargeIconPath, Resources::Rarity::GetLargeIconResName(rarity));
        add(Resources::StatusDetailNameBGPath,
            Resources::Rarity::GetResName(Resources::Rarity::NameBG_Format, rarity));
    }
    for (int element = 0; element <= static_cast<int>(EnumElementType::Purple); ++element) {
        add(Resources::ElementIconPath, Format(Resources::Element::IconName_Color_Format,
                                               EnumText(static_cast<EnumElementType>(element))));
    }
    for (int range = 0; range <= 2; ++range)
        add(Resources::RangeIconPath, Format("UI_RangeIcon{0:d2}", range));
    for (int team = 0; team <= 4; ++team) {
        add(Resources::TeamNumIconPath, Format("UI_IconTeamNum{0:d2}", team));
    }
    return paths;
}

Task<> StatusDetailAssetPreloader::PreloadIcons(CancellationToken token) {
    ClearAssetReferences();
    std::vector<Task<>> loads;
    for (auto& path : IconPaths()) loads.push_back(Load(std::move(path), token));
    co_await wait::All(std::move(loads));
}

Task<> StatusDetailAssetPreloader::Load(std::string path, CancellationToken token) {
    const auto reference = co_await assets::ResourceLoader::GetAssetReference<Sprite>(path, token);
    if (reference) _references.push_back(reference);
}

void StatusDetailAssetPreloader::ClearAssetReferences() {
    for (const auto& reference : std::exchange(_references, {})) reference->Release();
}

}  // namespace game::screens
