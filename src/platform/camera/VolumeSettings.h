#pragma once

#include "platform/scene/Component.h"
#include "platform/template/Serialized.h"

namespace platform {

// Settings of something that is done to the whole picture. Components on active objects wish for values:
// those that differ from the type's own count. What holds for the picture is one current instance of each
// type, blended of all wishes anew in every frame.
class VolumeSettings : public Component {
public:
    // None when the type can't be made by itself.
    static Ptr<VolumeSettings> Current(const Type& type);
    template <class T>
    static Ptr<T> Current() {
        return Cast<T>(Current(DescribedType<T>()));
    }

    float Priority() const { return _priority; }  // higher ones count more
    void SetPriority(float priority) { _priority = priority; }
    float Weight() const { return _weight; }  // 0 to 1
    void SetWeight(float weight) { _weight = weight; }

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    static void BlendAll();

    Serialized<float> _priority{"priority"};
    Serialized<float> _weight{"weight", 1.0f};
};

}  // namespace platform
