#pragma once
// Makes a canvas button feel alive: it squashes under the finger, springs back, and makes a sound.
#include "engine/core/Math.h"
#include "engine/scene/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class AudioClip;
}

namespace Pictures {

class ButtonFeel : public engine::Component,
                   public engine::IPointerDownHandler,
                   public engine::IPointerUpHandler {
 public:
  void Fields(engine::FieldVisitor& f) override;
  void OnPointerDown(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override { held_ = false; }
  void OnDisable() override;
  void OnFrame() override;

 private:
  float Squashed() const;
  engine::Ref<engine::AudioClip> m_Sound;
  bool held_ = false;
  float scale_ = 1, velocity_ = 0;
};

}  // namespace Pictures
