#pragma once
// A flash, and what the main camera sees slides in as a photo; it is in the gallery by then. A tap puts it
// away.
#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class Graphic;
class RawImage;
class Texture;
}  // namespace engine

namespace Pictures {

class PhotoFrame : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Event<> willTake, didClose;  // controls go before it is taken, and come back
  bool IsBusy() const { return busy_; }
  void Take();
  void ClosePhoto() { closes_ = true; }

 private:
  engine::Routine TakePhoto();
  engine::Routine Slide(float from, float to);
  void StampLogo(engine::Texture& photo) const;
  engine::Ref<engine::SceneObject> frame;
  engine::Ref<engine::RawImage> photoPlane;
  engine::Ref<engine::Graphic> fadePlane;
  engine::Ref<engine::Texture> logo;
  engine::Ref<engine::AudioClip> sound;
  bool busy_ = false, closes_ = false;
};

}  // namespace Pictures
