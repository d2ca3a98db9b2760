#pragma once
// A flash, and what the main camera sees slides in as a photo; it is in the gallery by then. A tap puts it
// away.
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class Camera;
class Graphic;
class RawImage;
class Texture;
}  // namespace engine

namespace Pictures {

class PhotoFrame : public engine::Component {
 public:
  void Fields(engine::FieldVisitor& f) override;
  engine::Event<> willTake, didClose;       // controls go before it is taken, and come back
  engine::Event<> willCapture, didCapture;  // right before and after the picture is taken
  engine::Event<> willClose;
  void SetCamera(engine::Ref<engine::Camera> camera) { screenShotCamera = std::move(camera); }
  bool IsBusy() const { return busy_; }
  void Take();
  void ClosePhoto() { closes_ = true; }

 private:
  engine::Routine TakePhoto();
  engine::Routine Flash();
  void Capture();
  engine::Routine Slide(float from, float to);
  engine::Routine FadeTo(engine::Color color, float timerDuration);
  void StampLogo(engine::Texture& photo) const;
  static void Keep(const engine::Ref<engine::Texture>& photo);
  engine::Ref<engine::SceneObject> frame;
  engine::Ref<engine::RawImage> photoPlane;
  engine::Ref<engine::Graphic> fadePlane;
  engine::Ref<engine::Texture> logo;
  engine::Ref<engine::AudioClip> sound;
  engine::Ref<engine::Camera> screenShotCamera;  // none: the main one
  float fadeSpeed = 0.35f;                       // seconds, when it is put away
  engine::Vector2 logoMargin{20, 20};            // pixels of the photo
  bool flashes = false;                          // white at once, and the photo slides out of it
  bool busy_ = false, closes_ = false;
};

}  // namespace Pictures
