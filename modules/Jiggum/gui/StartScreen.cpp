/*
 * Animates the title from timers alone. OnFrame works out each letter's size from the time since
 * the screen was enabled, and its height from a bounce timer that starts over every few seconds.
 * OnEnable sets both to zero, so the entrance plays again and the first bounce goes with it. The
 * pupils have a timer of their own and drift towards a shared random point.
 */
#include "modules/Jiggum/gui/StartScreen.h"

#include <cmath>

#include "engine/core/Fields.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"

using namespace engine;

namespace Jiggum {

static constexpr float kWaits[] = {0.2f, 0.4f, 0.25f, 0.35f, 0.65f, 0.55f};  // of each letter
static constexpr float kJump = 0.75f, kHeight = 26, kSmallest = 0.3f, kBetweenBounces = 5, kBetweenLooks = 3,
                       kFarLook = 5;

void StartScreen::Fields(FieldVisitor& f) { f("m_Letters", m_Letters), f("m_Pupils", m_Pupils); }

void StartScreen::OnFrame() {
  const float seconds = Time::DeltaTime();
  time_ += seconds;
  bounceTimer_ += seconds;
  if (bounceTimer_ >= kBetweenBounces) bounceTimer_ = 0;
  for (size_t i = 0; i < m_Letters.size(); ++i) {
    // Both clamp to 0 before the letter's wait is over and to 1 after its jump, so it rests in
    // between.
    const float wait = kWaits[i % std::size(kWaits)], shown = Clamp01((time_ - wait) / kJump),
                jump = Clamp01((bounceTimer_ - wait) / kJump);
    const float size = kSmallest + (1 - kSmallest) * SmoothStep(0, 1, shown);
    m_Letters[i]->Owner().SetLocalScale(shown <= 0 ? 0.001f : size);
    // Two hops, the second one lower: a quarter through, the height is 26 * 0.75 = 19.5, at three
    // quarters 6.5, and 0 at the end.
    m_Letters[i]->SetAnchoredPosition(
        {m_Letters[i]->AnchoredPosition().x, kHeight * std::abs(std::sin(jump * 2 * kPi)) * (1 - jump)});
  }
  LookAround();
}

void StartScreen::LookAround() {
  eyeTimer_ += Time::DeltaTime();
  if (eyeTimer_ >= kBetweenLooks) {
    eyeTimer_ = 0;
    look_ = Random::InsideCircle() * kFarLook;
  }
  for (const Ref<RectTransform>& pupil : m_Pupils)
    pupil->SetAnchoredPosition(pupil->AnchoredPosition() +
                               (look_ - pupil->AnchoredPosition()) * Clamp01(Time::DeltaTime() * 9));
}

}  // namespace Jiggum
