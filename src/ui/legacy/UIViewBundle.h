#pragma once

#include <optional>

#include "framework/Platform.h"
#include "platform/content/Asset.h"
#include "platform/record/Fields.h"
#include "platform/scene/SceneObject.h"

namespace game::ui::legacy {

// The templates that views are made from.
struct UIViewRepository final : DataAsset {
    static constexpr const char* DefaultResourcePath = "UI/UIViewRepository";
    static constexpr const char* DefaultCatalogKey = "UIViewRepository";

    std::vector<std::string> components;  // their addresses
    FIELDS(UIViewRepository, components)

    std::string Find(std::string_view name) const;  // the first address that ends with the name, or nothing
};

enum class UIViewBundleMode { Resources = 0, ContentCatalog = 1 };  // what names the repository: path or key

// Makes views by the names of their templates. The repository is read when it is first needed.
class UIViewBundle {
public:
    static UIViewBundle& Main();
    explicit UIViewBundle(UIViewBundleMode mode = UIViewBundleMode::Resources,
                          std::string catalogKey = UIViewRepository::DefaultCatalogKey);

    std::string FindView(std::string_view templateName);  // its address; nothing for an unknown one
    Ptr<SceneObject> InstantiateView(std::string_view templateName);  // fails for an unknown one

private:
    std::string _repositoryAddress;
    std::optional<Ref<UIViewRepository>> _repository;
};

}  // namespace game::ui::legacy
