#include "toolkit/pictures/ButtonFeel.h"

#include "engine/audio/AudioClip.h"
#include "engine/core/Fields.h"
#include "engine/ui/RectTransform.h"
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

// A wide row gives way by as much as a round key does, not by a share: its ends stay under the finger.
float ButtonFeel::Squashed() const {
  constexpr float kShare = 0.14f, kMost = 16;
  auto place = Get<RectTransform>();
  float longest = place ? std::max(place->GetRect().width, place->GetRect().height) : 0;
  return 1 - std::min(kShare, kMost / std::max(longest, 1.f));
}

// A spring, stepped once a frame.
void ButtonFeel::OnFrame() {
  float target = held_ ? Squashed() : 1;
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
