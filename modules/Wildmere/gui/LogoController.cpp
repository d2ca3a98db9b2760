#include "modules/Wildmere/gui/LogoController.h"

#include "engine/animation/Easing.h"
#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/ui/Graphic.h"
#include "modules/Wildmere/effects/AudioHub.h"
#include "modules/Wildmere/light/LightController.h"

using namespace engine;
using Toolkit::RoradeVoriz;

namespace Wildmere {

void LogoController::Fields(FieldVisitor& f) {
  f("m_LogoVorna", m_LogoVorna), f("m_LogoWildmere", m_LogoWildmere), f("m_Bird", m_Bird);
}

void LogoController::Show() {
  Owner().SetActive(true);
  isShown_ = true;
  RoradeVoriz::Instance()->AddTouchDelegate({this, &LogoController::OnTouch}, 0);
  StartRoutine(ShowBird());
}

void LogoController::Hide() {
  isShown_ = false;
  touch_ = nullptr;
  RoradeVoriz::Instance()->RemoveTouchDelegate({this, &LogoController::OnTouch});
  StopAllRoutines();
  StartRoutine(HideBird());
}

// One part after the other.
void LogoController::OnFrame() {
  shown_ = MoveTowards(shown_, isShown_ ? 1.2f : 0, Time::DeltaTime() * (isShown_ ? 1 : 2.6f));
  auto show = [](Graphic& part, float share) {
    part.SetRendererColor(Color::White().WithAlpha(share));
    part.Owner().SetLocalScale(0.85f + 0.15f * EaseOut(Easing::kBack, share));
  };
  show(*m_LogoVorna, Clamp01(shown_ / 0.6f));
  show(*m_LogoWildmere, Clamp01((shown_ - 0.5f) / 0.6f));
  if (touch_) {
    timeScrollTarget_ += (touch_->Position.x - lastX_) * 0.1f;
    lastX_ = touch_->Position.x;
  }
  const float before = timeScroll_;
  timeScroll_ = Lerp(timeScroll_, timeScrollTarget_, 2 * Time::DeltaTime());
  if (timeScroll_ != before) LightController::Instance()->ScrollTime(timeScroll_ - before);
}

void LogoController::OnTouch(const Toolkit::TouchList& touches) {
  if (!touch_) {
    touch_ = RoradeVoriz::FilterTouch(touches, Toolkit::STTouchState::Press);
    if (touch_) lastX_ = touch_->Position.x;
  } else if (touch_->Ended()) {
    touch_ = nullptr;
  }
}

Routine LogoController::ShowBird() {
  static constexpr const char* kActs[] = {"Idle", "Look", "Peck"};
  co_await Seconds(0.9f);
  m_Bird->Owner().SetActive(true);
  m_Bird->Play("FlyIn");
  AudioHub::Play("LogoBirdFlyIn");
  co_await Seconds(m_Bird->GetClip("FlyIn")->Length());
  for (int last = -1;;) {
    int next = Random::Range(0, 3);
    if (next == last) next = (next + 1) % 3;
    last = next;
    m_Bird->CrossFade(kActs[next], 0.12f);
    if (next == 2) AudioHub::Play("LogoBirdPick");
    co_await Seconds(m_Bird->GetClip(kActs[next])->Length());
  }
}

Routine LogoController::HideBird() {
  m_Bird->CrossFade("FlyOff", 0.12f);
  AudioHub::Play("LogoBirdFlyOff");
  co_await Seconds(m_Bird->GetClip("FlyOff")->Length());
  Owner().SetActive(false);
}

}  // namespace Wildmere
