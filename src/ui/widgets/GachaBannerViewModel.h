#pragma once

#include <string>

namespace game::ui {

// What a banner of the shells shows.
struct GachaBannerViewModel {
    std::string TitleFramePath;  // of the picture on the banner host
    std::string TitleText;
};
using IGachaBannerViewModel = GachaBannerViewModel;

}  // namespace game::ui
