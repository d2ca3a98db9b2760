/*
 * Plays one clip after another: OnFrame counts left_ down, and at zero an idle figure makes a
 * gesture and a busy one goes idle.
 */
#include "modules/Drivlo/title/MenuDriver.h"

#include <utility>

#include "engine/animation/Animation.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Drivlo {

void QVMenuDriver::Rest(float least, float most) { Do("Idle", Random::Range(least, most)); }
void QVMenuDriver::Wait(float seconds) {
  // The running clip isn't touched; calling it idle makes a gesture follow.
  state_ = "Idle";
  left_ = seconds;
}

// For as long as the clip lasts when no time is given.
void QVMenuDriver::Do(const std::string& clip, float seconds) {
  constexpr float kBlend = 0.3f;
  Ref<Animation> figure = Get<Animation>();
  state_ = clip;
  // Ends early by the blend: a clip of 2 s gives way after 1.7.
  left_ = seconds > 0 ? seconds : figure->State(clip)->Length() - kBlend;
  figure->Rewind(clip);
  figure->CrossFade(clip, kBlend);
}
void QVMenuDriver::Select(float seconds) { Do("Select", seconds); }

// An answering wave doesn't set waved_, or the two could go on answering each other. A draw of 0
// is a wave of its own, and n is gesture n - 1.
std::string QVMenuDriver::Next() {
  if (std::exchange(m_Other->waved_, false) && Random::Value() < 0.8f) return m_Wave;
  int drawn = Random::Range(0, static_cast<int>(m_Gestures.size()) + 1);
  if (drawn > 0) return m_Gestures[static_cast<size_t>(drawn - 1)];
  waved_ = true;
  return m_Wave;
}

void QVMenuDriver::OnFrame() {
  left_ -= Time::DeltaTime();
  if (left_ > 0) return;
  if (state_ == "Idle")
    Do(Next(), 0);
  else
    Do("Idle", state_ == "Select" ? 1 : Random::Range(0.5f, 4.0f));
}

}  // namespace Drivlo
