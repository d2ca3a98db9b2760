#pragma once
// Everything fades behind a veil but the chosen objects, which a second camera draws in front of it.
#include <vector>

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"

namespace Greenvat {

class CameraMask : public engine::Component {
 public:
  // The veil is a template of something flat; it lies before the room and behind the chosen ones.
  static engine::Ref<CameraMask> Create(engine::Camera& camera, const engine::Ref<engine::SceneObject>& veil,
                                        float fadeTime);
  void OnLateFrame() override;
  void OnDestroy() override;
  void AddObjectToMask(engine::SceneObject& object);
  float floor = 0;               // that the veil stands on
  void FadeOut(float fadeTime);  // it is gone afterwards, and all is as before

 private:
  void ShowVeil() const;
  struct Masked {
    engine::Ref<engine::SceneObject> object;
    int layer;
  };
  std::vector<Masked> masked_;
  engine::Ref<engine::Camera> camera_, own_;
  engine::Ref<engine::SceneObject> veil_;
  float whiteness_ = 0, wanted_ = 1, fadeTime_ = 0.3f;
};

}  // namespace Greenvat
