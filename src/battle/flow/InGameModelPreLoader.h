#pragma once

#include "assets/loader/ResourceContent.h"
#include "platform/object/Implements.h"

namespace game::battle {

// Loads what appears in the middle of a battle, and keeps it until Dispose.
struct IInGameModelPreLoader : Implements<IDisposable> {
    virtual Task<> PreLoad(std::string path, CancellationToken cancellationToken) = 0;
};

class InGameModelPreLoader final : public Object, public Implements<IInGameModelPreLoader> {
public:
    Task<> PreLoad(std::string path, CancellationToken cancellationToken) override;
    void Dispose() override;

private:
    std::vector<assets::ResourceContentRef<SceneObject>> _contents;
};

}  // namespace game::battle
