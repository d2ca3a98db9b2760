#include "toolkit/pictures/Popup.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Pictures {

constexpr float kGone = 0.001f;  // what lies below still has a size, and can be laid out

void Popup::Fields(FieldVisitor& f) { f("startsShown", startsShown); }

// A button's own feel leaves it at full size when it goes.
void Popup::Resize() {
  float size = shown_ ? scale_ + 0.25f * std::sin(scale_ * 3.1416f) : scale_;  // a little too far, and back
  size = std::max(size, kGone);
  Owner().SetLocalScale({size, size, 1});
}

void Popup::Show(bool show, float delay) {
  if (show == shown_) return;
  shown_ = show;
  delay_ = delay;
  if (show) Owner().SetActive(true);
}

void Popup::OnFrame() {
  if (delay_ > 0) {
    delay_ -= Time::DeltaTime();
    return;
  }
  if (!IsMoving()) {
    if (!shown_) Owner().SetActive(false);
    return;
  }
  scale_ = MoveTowards(scale_, shown_ ? 1.f : 0.f, Time::DeltaTime() * (shown_ ? 4.f : 7.f));
  Resize();
}

}  // namespace Pictures
