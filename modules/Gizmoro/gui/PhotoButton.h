#pragma once
// A flash, and the island slides in as a photo; it is in the gallery by then. A tap puts it away.
#include "engine/scene/Component.h"

namespace engine {
class Graphic;
class RawImage;
class Texture;
}  // namespace engine

namespace Gizmoro {

class MainSceneMenu2;

class PhotoButton : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnClick();
  void ClosePhoto() { closes_ = true; }

 private:
  engine::Routine TakePhoto();
  engine::Routine Slide(float from, float to);
  void StampLogo(engine::Texture& photo) const;
  engine::Ref<MainSceneMenu2> menu;
  engine::Ref<engine::SceneObject> frame;
  engine::Ref<engine::RawImage> photoPlane;
  engine::Ref<engine::Graphic> fadePlane;
  engine::Ref<engine::Texture> logo;
  bool busy_ = false, closes_ = false;
};

}  // namespace Gizmoro
