/*
 * Poses a floating box from a few running values. The pointer handlers only set held_ and up_;
 * OnFrame turns these into one openness, open_, and places the hanging part, the lid and the
 * inside anew from their rest positions, so no error adds up.
 */
#include "modules/Gizmoro/title/LevelBox.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "modules/Gizmoro/sounds/Sounds.h"

using namespace engine;

namespace Gizmoro {

void LevelBox::Fields(FieldVisitor& f) { f("hanging", hanging), f("lid", lid), f("inside", inside); }

void LevelBox::OnStart() {
  lidRest_ = lid->LocalPosition();
  insideRest_ = inside->LocalPosition();
  // A random start keeps several boxes from swaying in step.
  time_ = Random::Range(0.f, 6.f);
}

void LevelBox::OnPointerDown(PointerEvent&) {
  held_ = true;
  AudioManager::Play("switchToggle");
}
void LevelBox::OnPointerClick(PointerEvent&) {
  held_ = false;
  up_ = 1.2f;
  AudioManager::Play("jumping", Random::Range(0.95f, 1.2f));
}

void LevelBox::OnFrame() {
  float seconds = Time::DeltaTime();
  time_ += seconds;
  up_ = std::max(0.f, up_ - seconds);
  // The jump's full opening outranks the 0.35 of a held finger. A frame of 0.02 s covers 12 * 0.02
  // = 24% of the remaining way, and Clamp01 stops a long frame from overshooting.
  open_ += ((up_ > 0 ? 1.f : held_ ? 0.35f : 0.f) - open_) * Clamp01(12 * seconds);
  float hop = up_ > 0 ? std::abs(std::sin(up_ * 9)) * 10 : 0;
  hanging->SetLocalPosition({4 * std::sin(time_ * 0.7f), 7 * std::sin(time_ * 1.3f), 0});
  lid->SetLocalPosition(lidRest_ + Vector3(44, 66, 0) * open_);
  lid->SetLocalEulerAngles({0, 0, -50 * open_});
  inside->SetLocalPosition(insideRest_ + Vector3(0, 62 * open_ + hop, 0));
}

}  // namespace Gizmoro
