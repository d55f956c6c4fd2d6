/*
 * Finds a view's template by name in a repository of addresses and makes a copy of it. The
 * constructor only settles where the repository lies; the first FindView loads it, and
 * InstantiateView goes through FindView.
 */
#include "ui/legacy/UIViewBundle.h"

#include "platform/content/DataAsset.h"
#include "platform/record/Records.h"
#include "platform/template/Template.h"

namespace game::ui::legacy {

RECORDS(UIViewRepository)
static const DataAssetKind<UIViewRepository> s_repository;

std::string UIViewRepository::Find(std::string_view name) const {
    for (const auto& address : components) {
        if (NameOfAddress(address) == name) return address;
    }
    return {};
}

UIViewBundle& UIViewBundle::Main() {
    static auto* main = new UIViewBundle;  // outlives every view
    return *main;
}

UIViewBundle::UIViewBundle(UIViewBundleMode mode, std::string catalogKey)
    : _repositoryAddress(mode == UIViewBundleMode::Resources ? UIViewRepository::DefaultResourcePath
                                                             : std::move(catalogKey)) {}

std::string UIViewBundle::FindView(std::string_view templateName) {
    // The optional tells "not tried" from "tried": a load that gives nothing is remembered too,
    // and later calls return an empty address without another attempt.
    if (!_repository) {
        const auto asset = LoadContent(_repositoryAddress, TypeOf<UIViewRepository>());
        _repository = Ref<UIViewRepository>::Share(Cast<UIViewRepository>(asset));
    }
    return *_repository ? (*_repository)->Find(templateName) : std::string();
}

Ptr<SceneObject> UIViewBundle::InstantiateView(std::string_view templateName) {
    const auto address = FindView(templateName);
    const auto view = address.empty() ? nullptr : Instantiate(address);
    // Thrown for a name that isn't listed, and also when the address yields no object.
    if (!view) throw Exception("UIViewAsset : " + std::string(templateName) + " is not found.");
    return view;
}

}  // namespace game::ui::legacy
