#include "toolkit/pictures/ButtonFeel.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "framework/play/sounds/AudioManager.h"

using namespace engine;

namespace Pictures {

void ButtonFeel::Fields(FieldVisitor& f) { f("m_Sound", m_Sound); }

void ButtonFeel::OnPointerDown(PointerEvent&) {
  held_ = true;
  if (Ref<MirelAudio::AudioManager> audio = MirelAudio::AudioManager::Instance(); audio && m_Sound)
    audio->Play(m_Sound);
}

void ButtonFeel::OnDisable() {
  held_ = false;
  scale_ = 1;
  velocity_ = 0;
  Owner().SetLocalScale(1);
}

// A spring, stepped once a frame.
void ButtonFeel::OnFrame() {
  float target = held_ ? 0.86f : 1;
  if (scale_ == target && velocity_ == 0) return;
  velocity_ = velocity_ * 0.72f + (target - scale_) * 0.22f;
  scale_ += velocity_;
  if (std::abs(velocity_) < 0.0005f && std::abs(scale_ - target) < 0.0005f) {
    scale_ = target;
    velocity_ = 0;
  }
  Owner().SetLocalScale({scale_, scale_, 1});
}

}  // namespace Pictures
